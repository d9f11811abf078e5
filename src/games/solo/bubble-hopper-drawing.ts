/*
 * Paints one picture of the bubble game from the run's data, and changes none of it. The layers go
 * from back to front: backdrop, drifting rings, columns, pet, sparks, and before the first tap a
 * hint with an arrow. Places in the data are shares of the canvas, so they are multiplied by its
 * width or height here, while sizes follow the width alone and keep bubbles round.
 */
import { PetArt } from '../../art/painted/pictures'
import { clamp } from '../../core/numbers'
import { LANG } from '../../core/texts'
import { drawGameBackdrop } from '../backdrops'
import { drawHud } from '../hud'
import { petPicture } from '../pet-pictures'
import type { GameRun } from '../run'
import { drawPicture, drawPrepared, drawSprite } from '../sprites'
import { drawWayArrow } from '../way-arrows'
import type { BubbleHopper, Pillar } from './bubble-hopper'

type Ctx = CanvasRenderingContext2D

const TAP = { de: 'Tippen zum Fliegen!', en: 'Tap to fly!' }

/** Where the pet swims. */
export const PET_X = 0.3
/** Sizes are shares of the canvas' width. */
const PET = 0.17
const BUBBLE = 0.13
const TINTS = ['#9C7BD0B3', '#6F9CD6B3', '#C57FB4B3']

/** Rings that drift up behind everything: place, size, pace. */
const RINGS = [
  [0.12, 0.1, 0.05, 0.021],
  [0.34, 0.55, 0.03, 0.034],
  [0.58, 0.3, 0.07, 0.015],
  [0.79, 0.8, 0.04, 0.027],
  [0.93, 0.45, 0.025, 0.04],
]

function drawRings(ctx: Ctx, t: number, dist: number, W: number, H: number): void {
  ctx.strokeStyle = '#DFF4FF47'
  ctx.lineWidth = Math.max(2, 0.005 * W)
  for (const [x, y, r, pace] of RINGS) {
    // Adding 1.2 and taking the remainder again keeps the place positive once `dist` has grown.
    // For x 0.12 and dist 1, -0.28 becomes 0.92, drawn at 0.82 of the width. The extra 0.2 lets
    // rings wrap outside the picture.
    const left = (((x - dist * 0.4) % 1.2) + 1.2) % 1.2
    const up = (((y - t * pace) % 1.1) + 1.1) % 1.1
    ctx.beginPath()
    ctx.arc((left - 0.1) * W, (up - 0.05) * H, r * W, 0, 2 * Math.PI)
    ctx.stroke()
  }
}

/** A bubble of a column, with some colour in it, so that nobody takes it for open water. */
function drawBubble(ctx: Ctx, x: number, y: number, size: number, tint: string): void {
  const left = x - size / 2
  const top = y - size / 2
  // The tint is part of the name, because each tint makes a different picture.
  drawPrepared(ctx, `bubble ${tint}`, left, top, size, size, (paper, side) => {
    paper.fillStyle = tint
    paper.arc(side / 2, side / 2, side * 0.47, 0, 2 * Math.PI)
    paper.fill()
    return PetArt.cutout(paper, 'game-prop-bubble', 0, 0, side, side)
  })
}

/** Every column has colours of its own, and keeps them. */
const tintOf = (gy: number, row: number) => TINTS[(row + Math.floor(gy * 97)) % TINTS.length]

/** Bubbles stacked away from the opening, up and down; the column trembles when it was passed. */
function drawPillar(ctx: Ctx, { x, gy, passed }: Pillar, data: BubbleHopper, W: number, H: number): void {
  const size = BUBBLE * W
  const step = size * 0.82
  // A passed column swings widest at first and calms down as joy runs out. The sway is only drawn;
  // the test for a collision uses the plain `x`.
  const tremble = passed ? 0.05 * data.look.joy : 0.006
  for (const way of [-1, 1]) {
    // With `gy` 0.5 and a gap of 0.3 the edges lie at 0.35 and 0.65 of the height.
    const edge = (gy + (way * data.gap) / 2) * H
    const rows = Math.ceil((way < 0 ? edge : H - edge) / step)
    // Drawn from the far end inwards, so the slightly larger bubble at the opening lies on top of
    // its neighbours.
    for (let row = rows; row >= 0; row--) {
      const sway = tremble * Math.sin(data.t * 3 + row * 0.9 + 9 * gy) * W
      const grown = row ? 1 : 1.14
      drawBubble(ctx, x * W + sway, edge + way * (size * 0.42 + row * step), size * grown, tintOf(gy, row))
    }
  }
}

function drawPet(ctx: Ctx, run: GameRun<BubbleHopper>, W: number, H: number): void {
  const { y, vy, look, started } = run.data
  const mood = run.state === 'over' ? (run.win ? 'surprised' : 'cry') : look.joy > 0 ? 'excited' : 'happy'
  const pet = petPicture(mood)
  const size = PET * W
  ctx.save()
  ctx.translate(PET_X * W, y * H)
  // A beat of the fins gives -0.52 and so tilts the pet by -0.26 radians; sinking tilts it the
  // other way, up to 0.5.
  if (started) ctx.rotate(clamp(vy * 0.5, -0.4, 0.5))
  // What is lost in height is added in width. It comes after the move to the pet's place, so the
  // pet is squashed about its own centre.
  ctx.scale(1 + look.squash[0], 1 - look.squash[0])
  if (pet) drawPicture(ctx, pet, -size / 2, -size * 0.56, size, size * 1.075)
  const around = size * 1.36
  // The sprite is drawn by the condition itself; when that answers false, a plain ring takes its
  // place. A burst bubble gets neither.
  if (!look.burst && !drawSprite(ctx, 'game-prop-bubble', -around / 2, -around / 2, around, around)) {
    ctx.strokeStyle = '#DFF4FF'
    ctx.lineWidth = 0.006 * W
    ctx.beginPath()
    ctx.arc(0, 0, around / 2, 0, 2 * Math.PI)
    ctx.stroke()
  }
  ctx.restore()
}

export function drawBubbleHopper(run: GameRun<BubbleHopper>, ctx: Ctx, canvas: HTMLCanvasElement): void {
  const { data } = run
  const { width: W, height: H } = canvas
  drawGameBackdrop(ctx, W, H, 'bubble')
  drawRings(ctx, data.t, data.dist, W, H)
  for (const pillar of data.pillars) drawPillar(ctx, pillar, data, W, H)
  drawPet(ctx, run, W, H)
  data.look.sparks.draw(ctx, W, H)
  if (data.started || run.state === 'over') return
  const bob = 0.008 * H * Math.sin(data.t * 1.5)
  drawHud(ctx, TAP[LANG], W / 2, H / 4 + bob, 0.055 * W, data.gpal)
  // Before the start `t` runs at twice the pace of the clock, so half of it is plain seconds.
  drawWayArrow(ctx, 'up', PET_X * W, data.y * H - 0.14 * W, 0.09 * W, data.t / 2)
}
