/*
 * Paints one picture of a climb onto the canvas, reading the state the rules left behind.
 * `drawClimb` is the way in: it works out scale and camera, turns heights that grow upwards into
 * canvas rows that grow downwards, and paints from back to front, so that pet and sparks lie over
 * everything else. The helpers try a painted picture first and fall back to plain shapes while it
 * cannot be drawn. They share `sharp`, which has to be set for the current canvas before
 * `drawThing` is used.
 */
import { PetArt } from '../../art/painted/pictures'
import { $, h } from '../../core/dom'
import { clamp } from '../../core/numbers'
import { petPicture } from '../pet-pictures'
import type { GameRun } from '../run'
import { drawPrepared } from '../sprites'
import type { ClimbRun } from './climb'
import { CLIMB_ROLES004, type Enemy, type Platform, type Role } from './climb-course'
import type { Climb } from './climb-rules'

type Ctx = CanvasRenderingContext2D

/**
 * Indexed by `climb.zone`, which the rules cap at 4, so five pairs are needed. The first colour
 * tops the fallback sky, the second colours platforms that have none of their own in `PLAIN`.
 */
const ZONES = [
  ['#355B46', '#87BA67'],
  ['#244A3C', '#61975D'],
  ['#285E78', '#86C9D5'],
  ['#394E72', '#D7E8F3'],
  ['#493A75', '#D6B8F1'],
] as const

const PLAIN: Partial<Record<Role, string>> = {
  spring: '#E7C65B',
  crumble: '#9C8062',
  moving: '#69C2D3',
  conveyor: '#B88ED6',
  trap: '#D76D67',
  wide: '#86B96E',
}
const BODIES: Record<Enemy['kind'], string> = {
  patrol: '#E48A74',
  blocker: '#8B78B5',
  thrower: '#D6A856',
  flyer: '#72BFD0',
}

const TALL = 'game-pfotenaufstieg-ascent-043'
/**
 * 2080, the height at which the fifth and last zone begins; from there on the painting no longer
 * moves.
 */
const TOP = 4 * 520
const HIGH = 12

/** The tall painting lies below the canvas: it only has to be moved, never drawn again. */
function skyBelow(): HTMLElement | undefined {
  const layer = $('#climb-sky')
  if (layer) return layer
  const sky = PetArt.image(TALL)
  const place = $('#gamearea > .gamebackdrop')
  // Until the picture has loaded there is nothing to place; the next call simply asks again.
  if (!place || !sky?.complete || !sky.naturalWidth) return
  const taller = sky.naturalHeight / sky.naturalWidth
  // Answers nothing this time, so one more sky is painted on the canvas; the next call finds the
  // element by its id.
  place.append(h('img', { id: 'climb-sky', src: sky.src, alt: '', style: `--taller:${taller}` }))
}

/** The painting shows its foot at the start and its sky at the top. */
function drawSky(ctx: Ctx, { zone, maxY }: Climb, W: number, H: number): void {
  const sky = skyBelow()
  if (sky) {
    // A share from 1 at the start to 0 at `TOP`: at a height of 1040 it is 0.5000. Cut to four
    // decimals, it stays the same text for tiny changes, and the style is left alone then.
    const below = (1 - clamp(maxY / TOP, 0, 1)).toFixed(4)
    if (sky.dataset.below !== below) {
      sky.dataset.below = below
      sky.style.translate = `-50% calc((100cqh - 100%) * ${below})`
    }
    return
  }
  const light = ctx.createLinearGradient(0, 0, 0, H)
  light.addColorStop(0, ZONES[zone][0])
  light.addColorStop(1, '#171322')
  ctx.fillStyle = light
  ctx.fillRect(0, 0, W, H)
  PetArt.cover(ctx, 'game-pfotenaufstieg-scene', 0, 0, W, H)
}

/** Without its picture a platform is a bar that shows by its marks what it does. */
function drawBar(ctx: Ctx, { x, w, type, dir = 1, trapSide = 1 }: Platform, y: number, colour: string): void {
  ctx.fillStyle = PLAIN[type] ?? colour
  ctx.beginPath()
  ctx.roundRect(x, y, w, HIGH, 6)
  ctx.fill()
  ctx.strokeStyle = '#FFF6'
  ctx.lineWidth = 2
  ctx.beginPath()
  ctx.moveTo(x + 8, y + 3)
  ctx.lineTo(x + 0.4 * w, y + 3)
  if (type === 'crumble') {
    ctx.moveTo(x + 0.35 * w, y)
    ctx.lineTo(x + 0.48 * w, y + HIGH)
  }
  // Continues the highlight as a zigzag, 6 to either side of the middle and 3 higher with every
  // point, up to 12 above the bar.
  if (type === 'spring') for (let i = 0; i < 5; i++) ctx.lineTo(x + w / 2 + (i % 2 ? 6 : -6), y - 3 * i)
  ctx.stroke()
  ctx.fillStyle = '#FFFB'
  if (type === 'conveyor')
    for (let at = 10; at < w - 8; at += 22) ctx.fillText(dir < 0 ? '‹' : '›', x + at, y + 10)
  if (type !== 'trap') return
  // The spikes cover 38 % of the width, the same share in which `land` hurts. On a bar 100 wide
  // with spikes on the right they start at 62, and three of them fit.
  const from = trapSide < 0 ? x : x + 0.62 * w
  for (let at = 0; at < 0.38 * w - 9; at += 10) {
    ctx.beginPath()
    ctx.moveTo(from + at, y)
    ctx.lineTo(from + at + 5, y - 9)
    ctx.lineTo(from + at + 10, y)
    ctx.fill()
  }
}

/** Platforms are painted in steps of so many pixels of width. */
const STEP = 4

function drawPlatform(ctx: Ctx, platform: Platform, y: number, colour: string, scale: number): void {
  const { x, w, type, dir = 1, trapSide = 1, active, warning } = platform
  // Faint while it does not carry, half clear when it is about to vanish or has just come back.
  if (type === 'phase') ctx.globalAlpha = active ? (warning ? 0.55 : 1) : 0.25
  const mirrored = (type === 'conveyor' && dir < 0) || (type === 'trap' && trapSide > 0)
  // Rounding leaves few different sizes to prepare. A width of 83 is painted as 84, and `left`
  // moves half a pixel outwards to keep the middle in place.
  const width = Math.round(w / STEP) * STEP
  const paint = (paper: Ctx, wide: number, high: number) => {
    // Maps x to `wide - x`, so the mirrored strip still fills the paper from 0 to `wide`.
    if (mirrored) paper.setTransform(-1, 0, 0, 1, wide, 0)
    return PetArt.strip(paper, 'game-platform-atlas', 0, 0, wide, high, CLIMB_ROLES004.indexOf(type))
  }
  const left = x + (w - width) / 2
  // The picture is prepared separately for both directions, hence `mirrored` in its name. Spikes
  // are added to a painted trap here, while `drawBar` draws its own.
  if (!drawPrepared(ctx, `${type} ${mirrored}`, left, y, width, HIGH, paint, scale))
    drawBar(ctx, platform, y, colour)
  else if (type === 'trap')
    PetArt.strip(ctx, 'game-climb-spikes', trapSide < 0 ? x : x + 0.62 * w, y - 9, 0.38 * w, 9)
  // Undoes the fading of phase platforms, which would otherwise pass to whatever is painted next.
  ctx.globalAlpha = 1
}

/** Pixels of the buffer for one of the page: the canvas is scaled by it. */
let sharp = 1

/** A painted picture, as sharp as the screen; false until it is there. */
const drawThing = (ctx: Ctx, id: string, x: number, y: number, w: number, h: number): boolean =>
  drawPrepared(
    ctx,
    id,
    x,
    y,
    w,
    h,
    (paper, width, height) => PetArt.cutout(paper, id, 0, 0, width, height),
    sharp,
  )

function drawEnemy(ctx: Ctx, { kind, x, t }: Enemy, y: number): void {
  const flies = kind === 'flyer'
  // As large as it is felt
  const [w, high] = flies ? [38, 26] : [40, 34]
  // For a flyer `y` is its middle, for the others it is the ground under their feet.
  const top = flies ? y - high / 2 : y - high
  // They live: walkers bob, flyers tilt
  const bob = kind === 'patrol' ? Math.abs(Math.sin(9 * t)) * 2 : flies ? 0 : Math.sin(3 * t) * 0.8
  if (drawThing(ctx, `game-climb-enemy-${kind}`, x - w / 2, top - bob, w, high)) return
  ctx.fillStyle = BODIES[kind]
  ctx.beginPath()
  if (flies) ctx.ellipse(x, y, w / 2, high / 2, 0, 0, 2 * Math.PI)
  else ctx.roundRect(x - w / 2, top, w, high, 10)
  ctx.fill()
  ctx.fillStyle = '#2B2436'
  for (const side of [-4, 5]) ctx.fillRect(x + side - 1, y - 14, 3, 3)
}

function drawTrap(ctx: Ctx, trap: Climb['traps'][number], y: number): void {
  const { x, t } = trap
  if (trap.kind === 'falling') {
    ctx.save()
    ctx.translate(x, y)
    ctx.rotate(Math.sin(2 * t) * 0.25)
    if (!drawThing(ctx, 'game-prop-block', -9, -9, 18, 18)) {
      ctx.fillStyle = '#D9A44A'
      ctx.fillRect(-8, -8, 16, 16)
    }
    ctx.restore()
    return
  }
  // The wind leans to where it blows
  ctx.save()
  ctx.translate(x, y)
  // The slant follows sin(3t), the same wave that turns the push round in `updateTraps`, so
  // picture and push change together.
  ctx.transform(1, 0, 0.22 * Math.sin(3 * t), 1, 0, 0)
  // 52 by 84 around its point, which is just the box in which `updateTraps` lets the wind be felt.
  if (!drawThing(ctx, 'game-climb-gust', -trap.w / 2, -42, trap.w, 84)) {
    ctx.strokeStyle = '#BFE4F2AA'
    ctx.lineWidth = 3
    ;[14, 18, 22].forEach((r, i) => {
      ctx.beginPath()
      ctx.arc(0, 10 * (i - 1), r, 0.2 * Math.PI, 1.4 * Math.PI)
      ctx.stroke()
    })
  }
  ctx.restore()
}

function drawPet(ctx: Ctx, { data, state, win }: GameRun<ClimbRun>, y: number): void {
  const { climb, look } = data
  const { player, time } = climb
  // Out of 1.1 protected seconds after a hit the first 0.7 look surprised; the 0.18 after a stomp
  // stay below this mark.
  const hurt = player.invuln > 0.4
  const pet = petPicture(
    state === 'over' ? (win ? 'excited' : 'cry') : hurt ? 'surprised' : look.joy ? 'excited' : 'happy',
  )
  const x = player.x + player.w / 2
  const walks = player.grounded && Math.abs(player.vx) > 4
  // Rising at 540 would give 0.21 and is held at 0.16. With the spring at rest the pet is then
  // 1.16 times as high and about 0.89 times as wide.
  const stretch = player.grounded ? 0 : clamp(player.vy / 2600, -0.1, 0.16)
  const squash = look.squash[0] - stretch
  ctx.save()
  // Blinks while protected, changing twelve times a second.
  ctx.globalAlpha = player.invuln > 0 && Math.floor(player.invuln * 12) % 2 === 0 ? 0.35 : 1
  ctx.fillStyle = '#0003'
  ctx.beginPath()
  ctx.ellipse(x, y + 1, 17, 3, 0, 0, 2 * Math.PI)
  ctx.fill()
  // The origin goes to the feet, so leaning and squashing leave them on the ground.
  ctx.translate(x, y - (walks ? Math.abs(Math.sin(11 * time)) * 4 : 0))
  ctx.rotate(0.3 * look.lean[0] + (walks ? 0.09 * Math.sin(11 * time) : 0))
  ctx.scale((player.dir < 0 ? -1 : 1) * (1 + 0.7 * squash), 1 - squash)
  if (pet) ctx.drawImage(pet, -30, -62, 60, 64.5)
  else {
    ctx.fillStyle = '#F6E7D4'
    ctx.beginPath()
    ctx.ellipse(0, -27, 22, 27, 0, 0, 2 * Math.PI)
    ctx.fill()
  }
  ctx.restore()
}

export function drawClimb(run: GameRun<ClimbRun>, ctx: Ctx, canvas: HTMLCanvasElement): void {
  const { climb, look } = run.data
  // A buffer 720 wide shown at 360 gives 2. Without a layout `clientWidth` is 0, and the pixel
  // ratio, at most 2, takes its place.
  const scale = canvas.width / (canvas.clientWidth || canvas.width / Math.min(devicePixelRatio, 2))
  const [W, H] = [canvas.width / scale, canvas.height / scale]
  sharp = scale
  // By whole pixels, so that nobody trembles on a platform while it moves
  const camera = Math.round((climb.camera - 0.62 * H) * scale) / scale
  // Puts `climb.camera` at 38 % from the top. With H = 600 and a camera height of 110, height 0
  // lands on row 338.
  const at = (height: number) => H - (height - camera)
  ctx.clearRect(0, 0, canvas.width, canvas.height)
  ctx.save()
  ctx.scale(scale, scale)
  drawSky(ctx, climb, W, H)
  ctx.font = 'bold 13px sans-serif'
  for (const platform of climb.platforms) {
    const y = at(platform.y)
    if (!platform.broken && y > -40 && y < H + 40) drawPlatform(ctx, platform, y, ZONES[climb.zone][1], scale)
  }
  for (const trap of climb.traps) drawTrap(ctx, trap, at(trap.y))
  // The rules keep standing enemies 18 above their platform; taking that off gives the row of
  // their feet.
  for (const enemy of climb.enemies) drawEnemy(ctx, enemy, at(enemy.y - (enemy.kind === 'flyer' ? 0 : 18)))
  for (const { x, y } of climb.shots) {
    if (drawThing(ctx, 'game-climb-projectile', x - 5, at(y) - 5, 10, 10)) continue
    ctx.fillStyle = '#E0A344'
    ctx.beginPath()
    ctx.arc(x, at(y), 5, 0, 2 * Math.PI)
    ctx.fill()
  }
  for (const { x, y, taken, id } of climb.pickups) {
    if (taken) continue
    const r = 8 + Math.sin(4 * climb.time + id)
    if (drawThing(ctx, 'game-climb-pickup', x - 8, at(y) - r, 16, 16)) continue
    ctx.fillStyle = '#FFE27A'
    ctx.beginPath()
    ctx.arc(x, at(y), 6, 0, 2 * Math.PI)
    ctx.fill()
  }
  drawPet(ctx, run, at(climb.player.y))
  look.sparks.draw(ctx, W, H)
  ctx.restore()
}
