/*
 * Paints one frame of the bomb garden from the rules' state and from `GardenLook`, which holds the
 * pets' places on screen, the quake and the sparks. `drawBombGarden` measures the board, copies
 * the garden from a canvas kept between frames, then moves the origin to the first cell and draws
 * warnings, bombs, flames and pets from back to front. The helpers after that move count in cells
 * from this origin. The kept canvas in `layer` is the only state here. Where a picture cannot be
 * drawn yet, plain shapes stand in.
 */
import { PetArt } from '../../art/painted/pictures'
import { wantsLessMotion } from '../../core/motion'
import { clamp } from '../../core/numbers'
import { type Pair, tx } from '../../core/texts'
import { drawGameBackdrop } from '../backdrops'
import { paintBadge, paintRimmed } from '../duo/match-drawing'
import type { GameRun } from '../run'
import { drawPrepared, drawSprite } from '../sprites'
import type { GardenLook, Walker } from './bomb-garden'
import {
  type Bomb,
  type BombState,
  blast,
  cell as cellAt,
  FLOOR,
  HEIGHT,
  isClosed,
  WALL,
  WIDTH,
} from './bomb-garden-rules'
import { drawPlayer, unitOf } from './room-drawing'
import { ownSeat, writeStatus } from './room-games'

type Ctx = CanvasRenderingContext2D

/**
 * As a Pair it carries its own name in both languages, which the status line prints.
 */
interface Theme extends Pair {
  /** Its place, its walls and its cushions. */
  art: readonly [scene: string, wall: string, cushion: string]
  /**
   * The two tones of the checkerboard.
   */
  ground: readonly [string, string]
  edge: string
  soft: string
  /**
   * Laid over the whole scene before the board; the last two digits are its opacity, so 33 is a
   * fifth.
   */
  wash: string
}

/**
 * Indexed by the state's `variant`, which the rules keep from 0 to 2, in the same order as their
 * DENSITY.
 */
export const THEMES: readonly Theme[] = [
  {
    de: 'Waldkissen',
    en: 'Forest cushions',
    art: ['game-bombengarten-woodland-scene', 'game-bomb044-forest-crate', 'game-bomb044-forest-cushion'],
    ground: ['#C4DB9E', '#B5CF8E'],
    edge: '#8A6440',
    soft: '#7DB56B',
    wash: '#FFFBE822',
  },
  {
    de: 'Strandpolster',
    en: 'Beach pillows',
    art: ['game-bombengarten-beach-scene', 'game-bomb044-reef-stone', 'game-bomb044-reef-cushion'],
    ground: ['#F6E6BE', '#EDD9A9'],
    edge: '#B5825F',
    soft: '#E9A79A',
    wash: '#FFFBE822',
  },
  {
    de: 'Sternengarten',
    en: 'Star garden',
    art: ['game-bombengarten-moon-scene', 'game-bomb044-moon-stone', 'game-bomb044-moon-cushion'],
    ground: ['#474C8C', '#3E437F'],
    edge: '#2C2F63',
    soft: '#8FB4DE',
    wash: '#0D103A33',
  },
]

const BADGES = ['#386e55', '#b7654e', '#70639b', '#39738b']
const ATLAS = 'game-bomb-atlas'
/**
 * Must equal the FLAME_LIFE of the rules, which set `until` with it; otherwise flames would start
 * half faded or linger at full strength.
 */
const FLAME_LIFE = 0.55
/** Seconds in which a pet that was hit fades. */
export const FADE = 0.65
/** Seconds before its burst in which a bomb shows how far it will reach. */
const GLOWS = 1.1
/**
 * The timetable of `shrink` in the rules: the first ring at 120 seconds, another every 6. The
 * warning is only right while both agree.
 */
const SHRINKS = { from: 120, every: 6 }

const STATUS = {
  you: { de: 'Du', en: 'You' },
  playing: { de: 'Aktiv', en: 'Playing' },
  shrinks: { de: 'Garten schrumpft!', en: 'Garden shrinking!' },
}

/**
 * The top left corner of the first cell and the side of a cell, all whole pixels.
 */
interface Board {
  x: number
  y: number
  cell: number
}

/** Where the garden lies: above the controls, or between them on a wide page. In pixels of the buffer. */
export function boardOf(W: number, H: number): Board {
  const u = Math.min(globalThis.devicePixelRatio || 1, 2)
  const wide = W > 1.2 * H
  // A page 390 by 844 at ratio 1 is not wide: the width allows 28 pixels a cell, the height 51, so
  // a cell gets 28 and the board starts at x 13, y 194.
  const [top, bottom] = wide ? [4 * u, 4 * u] : [58 * u, 206 * u]
  const field = wide ? Math.max(80 * u, W - 2 * 176 * u) : W
  // Whole pixels, so that no seam shows between the cells
  const cell = Math.max(
    1,
    Math.floor(Math.min((field - 24 * u) / WIDTH, (H - top - bottom - 16 * u) / HEIGHT)),
  )
  const spare = H - top - bottom - HEIGHT * cell
  // At least 8 units stay free above the board, so its frame of 7 fits.
  return { x: Math.round((W - WIDTH * cell) / 2), y: Math.round(top + Math.max(8 * u, spare / 2)), cell }
}

/**
 * Everything stays inside the cell, shadow included, because single cells are repainted later and
 * must not leave traces on their neighbours.
 */
function paintCell(ctx: Ctx, theme: Theme, kind: number, x: number, y: number, cell: number): void {
  const [left, top] = [x * cell, y * cell]
  ctx.fillStyle = theme.ground[(x + y) % 2]
  ctx.fillRect(left, top, cell, cell)
  // The ground is opaque and has just covered whatever stood here, which is all a burst cushion
  // needs.
  if (kind === FLOOR) return
  ctx.fillStyle = '#1F2A1F40'
  ctx.beginPath()
  ctx.roundRect(left + 0.08 * cell, top + 0.12 * cell, 0.9 * cell, 0.86 * cell, 0.2 * cell)
  ctx.fill()
  const size = 0.94 * cell
  const inset = (cell - size) / 2
  if (PetArt.cutout(ctx, theme.art[kind === WALL ? 1 : 2], left + inset, top + 0.01 * cell, size, size))
    return
  ctx.fillStyle = kind === WALL ? theme.edge : theme.soft
  ctx.beginPath()
  ctx.roundRect(left + inset, top + inset, size, size, (kind === WALL ? 0.12 : 0.32) * cell)
  ctx.fill()
}

/** The garden in its place; only cells in which something has burst are painted anew. */
let layer: { key: string; picture: HTMLCanvasElement; board: number[] } | null = null

function paintGarden(ctx: Ctx, theme: Theme, { x, y, cell }: Board, { W, H, u }: Page): void {
  if (!PetArt.cover(ctx, theme.art[0], 0, 0, W, H)) drawGameBackdrop(ctx, W, H, 'bombengarten')
  ctx.fillStyle = theme.wash
  ctx.fillRect(0, 0, W, H)
  const rim = 7 * u
  const [w, h] = [WIDTH * cell + 2 * rim, HEIGHT * cell + 2 * rim]
  ctx.fillStyle = '#1F1C2E8C'
  ctx.beginPath()
  ctx.roundRect(x - rim, y - rim, w, h, 14 * u)
  ctx.fill()
  ctx.fillStyle = theme.edge
  ctx.beginPath()
  ctx.roundRect(x - rim + 2 * u, y - rim + 2 * u, w - 4 * u, h - 4 * u, 12 * u)
  ctx.fill()
}

interface Page {
  W: number
  H: number
  u: number
}

function drawGarden(ctx: Ctx, s: BombState, at: Board, page: Page): void {
  const theme = THEMES[s.variant]
  // Counting the loaded pictures in the key has the garden painted again as soon as another one
  // arrives.
  const painted = theme.art.filter(id => PetArt.image(id)?.complete).length
  const key = `${page.W} ${page.H} ${s.variant} ${painted}`
  if (layer?.key !== key) {
    const picture = layer?.picture ?? document.createElement('canvas')
    // Setting the size also clears the canvas, so the old one can serve again.
    Object.assign(picture, { width: page.W, height: page.H })
    // An empty board differs from every kind, so the loop below paints all cells once.
    layer = { key, picture, board: [] }
    paintGarden(picture.getContext('2d')!, theme, at, page)
  }
  const { picture, board } = layer
  const paper = picture.getContext('2d')!
  paper.setTransform(1, 0, 0, 1, at.x, at.y)
  s.board.forEach((kind, i) => {
    // Catches cushions that turned to floor as well as cells that the walls have taken.
    if (board[i] === kind) return
    board[i] = kind
    paintCell(paper, theme, kind, i % WIDTH, Math.floor(i / WIDTH), at.cell)
  })
  paper.setTransform(1, 0, 0, 1, 0, 0)
  ctx.drawImage(picture, 0, 0)
}

/** Gives its memory back. */
export function forgetGarden(): void {
  layer = null
}

/** Cells that the walls take next blush before they do. */
function drawWarning(ctx: Ctx, { time, ring, board, over }: BombState, cell: number): void {
  // With no ring taken yet this is 120, so the cells blush from 117 on; after the first ring it is
  // 126.
  const next = SHRINKS.from + SHRINKS.every * ring
  if (over || ring >= 5 || time < next - 3) return
  ctx.fillStyle = '#F2705F'
  ctx.globalAlpha = 0.28 + 0.2 * Math.sin(9 * time)
  for (let y = 0; y < HEIGHT; y++) {
    for (let x = 0; x < WIDTH; x++) {
      if (board[cellAt(x, y)] === WALL || !isClosed(x, y, ring + 1)) continue
      ctx.fillRect(x * cell, y * cell, cell, cell)
    }
  }
  ctx.globalAlpha = 1
}

/** Before a bomb bursts, the cells that it reaches glow: nobody has to count them. */
function drawReach(ctx: Ctx, { board, time, over }: BombState, bomb: Bomb, cell: number): void {
  // Stays 0 until 1.1 seconds before the burst; with 0.55 left it is 0.5, which gives an opacity
  // of 0.35.
  const near = clamp(1 - (bomb.at - time) / GLOWS, 0, 1)
  if (over || !near) return
  const size = 0.84 * cell
  const inset = (cell - size) / 2
  ctx.fillStyle = '#FF8A4C'
  ctx.globalAlpha = 0.2 + 0.3 * near
  ctx.beginPath()
  // The same `blast` that `explode` uses, on the board as it is now, so the glow ends at walls and
  // cushions like the burst.
  for (const [x, y] of blast(board, bomb)) {
    ctx.roundRect(x * cell + inset, y * cell + inset, size, size, 0.24 * cell)
  }
  ctx.fill()
  ctx.globalAlpha = 1
}

/** Until the player has moved, an arrow says which pet is led. */
function drawHere(ctx: Ctx, { x, y }: Walker, time: number, cell: number): void {
  const hop = wantsLessMotion() ? 0 : 0.16 * cell * Math.abs(Math.sin(4 * time))
  const [cx, tip, wide] = [(x + 0.5) * cell, (y - 0.5) * cell - hop, 0.42 * cell]
  ctx.fillStyle = '#FFE08A'
  ctx.strokeStyle = '#2A2637'
  ctx.lineWidth = 0.1 * cell
  ctx.lineJoin = 'round'
  ctx.beginPath()
  ctx.moveTo(cx - wide, tip - 0.62 * cell)
  ctx.lineTo(cx + wide, tip - 0.62 * cell)
  ctx.lineTo(cx, tip)
  ctx.closePath()
  // Stroked before it is filled, so only the outer half of the line shows.
  ctx.stroke()
  ctx.fill()
}

function drawPowerup(
  ctx: Ctx,
  { x, y, kind }: BombState['powerups'][number],
  time: number,
  cell: number,
): void {
  const size = 0.72 * cell
  // The column shifts the phase, so gifts side by side do not bob in step.
  const float = wantsLessMotion() ? 0 : 0.05 * cell * Math.sin(4 * time + x)
  const [cx, cy] = [(x + 0.5) * cell, (y + 0.5) * cell + float]
  // The key names only the kind, so the painter may depend on nothing else but the size.
  drawPrepared(ctx, `gift ${kind}`, cx - size / 2, cy - size / 2, size, size, (paper, width) => {
    const range = kind === 'range'
    const soft = paper.createLinearGradient(0, 0, 0, width)
    soft.addColorStop(0, range ? '#B79BE6' : '#E0A868')
    soft.addColorStop(1, range ? '#7A5FB8' : '#A8703C')
    paper.fillStyle = soft
    paper.strokeStyle = '#FFF6E8'
    paper.lineWidth = 0.07 * width
    paper.beginPath()
    paper.roundRect(0.05 * width, 0.05 * width, 0.9 * width, 0.9 * width, 0.26 * width)
    paper.fill()
    paper.stroke()
    paper.lineCap = paper.lineJoin = 'round'
    paper.lineWidth = 0.1 * width
    paper.translate(width / 2, width / 2)
    // From here one unit is the whole width, for the path as well as for the line.
    paper.scale(width, width)
    paper.lineWidth = 0.1
    paper.stroke(
      new Path2D(
        range ? 'M-.28 0H.28M-.16-.13-.29 0-.16 .13M.16-.13 .29 0 .16 .13' : 'M-.23 0H.23M0-.23V.23',
      ),
    )
    return true
  })
}

/**
 * Centred on the origin, so the caller translates first. Frames 0 to 3 are the bomb, 4 to 7 the
 * flame; on false the caller draws a circle instead.
 */
const drawFrame = (ctx: Ctx, frame: number, size: number): boolean =>
  drawPrepared(ctx, `${ATLAS} ${frame}`, -size / 2, -size / 2, size, size, (paper, width, height) =>
    PetArt.draw(paper, ATLAS, 0, 0, width, height, clamp(frame, 0, 7)),
  )

function drawBomb(ctx: Ctx, bomb: Bomb, time: number, cell: number): void {
  // The 2 here and below is the FUSE of the rules, the seconds from laying to bursting.
  const left = clamp(bomb.at - time, 0, 2)
  const still = wantsLessMotion()
  ctx.save()
  ctx.translate((bomb.x + 0.5) * cell, (bomb.y + 0.5) * cell)
  ctx.lineWidth = 0.1 * cell
  ctx.lineCap = 'round'
  ctx.strokeStyle = left < 0.6 ? '#FF7A5C' : '#FFF3B8CC'
  ctx.beginPath()
  // The ring runs down with the fuse: a full circle at 2 seconds, half of one at 1.
  ctx.arc(0, 0, 0.47 * cell, -Math.PI / 2, -Math.PI / 2 + Math.PI * left)
  ctx.stroke()
  // It plops down, breathes, and swells before it bursts
  const fresh = clamp((2 - left) * 6, 0, 1)
  // The swelling sets in 0.35 seconds before the burst and reaches 22 percent.
  const pulse = still ? 0 : 0.035 * Math.sin(10 * time) + 0.22 * clamp(1 - left / 0.35, 0, 1)
  // `fresh` runs from 0 to 1 in a sixth of a second. Halfway, the sine widens the bomb from 0.5 to
  // 0.75.
  const drop = still ? 1 : fresh + 0.25 * Math.sin(Math.PI * fresh)
  ctx.scale(drop * (1 + pulse), (2 * fresh - drop || drop) * (1 + pulse))
  // Each frame lasts half a second; the minimum keeps the last one when the fuse has run out.
  if (!drawFrame(ctx, Math.min(3, Math.floor((2 - left) * 2)), 1.08 * cell)) {
    ctx.fillStyle = '#8670B0'
    ctx.beginPath()
    ctx.arc(0, 0, 0.4 * cell, 0, 2 * Math.PI)
    ctx.fill()
  }
  // Shows 2, then 1, and never 0, even in the moment of the burst.
  const count = Math.max(1, Math.ceil(left))
  const size = 0.62 * cell
  drawPrepared(ctx, `fuse ${count}`, -size / 2, -0.12 * cell, size, size, (paper, width) =>
    paintRimmed(paper, width, count, { fill: '#FFF6D8', edge: '#2E2447', high: 0.74, line: 0.2 }),
  )
  ctx.restore()
}

function drawFlame(ctx: Ctx, { x, y, until }: BombState['flames'][number], time: number, cell: number): void {
  const part = clamp(1 - (until - time) / FLAME_LIFE, 0, 1)
  const still = wantsLessMotion()
  ctx.globalAlpha = 0.72 * (1 - part)
  ctx.fillStyle = '#FFC56B'
  ctx.fillRect(x * cell, y * cell, cell, cell)
  ctx.globalAlpha = 1
  ctx.save()
  ctx.translate((x + 0.5) * cell, (y + 0.5) * cell)
  // Swells from 0.8 to 1.25 at about a third of its life, then falls back to 0.8 and stays there.
  const grown = still ? 1 : 0.8 + 0.45 * Math.sin(Math.PI * Math.min(1, 1.6 * part))
  ctx.scale(grown, grown)
  if (!drawFrame(ctx, still ? 4 : 4 + Math.min(3, Math.floor(4 * part)), 1.16 * cell)) {
    ctx.fillStyle = '#FFE9A8'
    ctx.beginPath()
    ctx.arc(0, 0, 0.45 * cell * (1 - part), 0, 2 * Math.PI)
    ctx.fill()
  }
  ctx.restore()
}

function drawPet(ctx: Ctx, run: GameRun<BombState>, look: GardenLook, seat: number, cell: number): void {
  const { players, winner, over } = run.data
  const { alive } = players[seat]
  // The place comes from the look, not from the player's cell in the rules.
  const { x, y, phase, moving, facing, out } = look.walkers[seat]
  const [cx, foot] = [(x + 0.5) * cell, (y + 0.9) * cell]
  const still = wantsLessMotion()
  const part = clamp(out / FADE, 0, 1)
  // Without a survivor `winner` is null and matches no seat, so nobody cheers.
  const wins = over && winner === seat
  // Fades from 0.83 to 0.18 within FADE and then stays faintly visible.
  ctx.globalAlpha = alive ? 1 : 0.83 - 0.65 * part
  drawPlayer(ctx, cx, foot, 1.22 * cell, seat, {
    moving,
    phase,
    facing,
    mood: wins ? 'cheer' : alive ? undefined : 'sad',
    above: wins && !still ? 0.4 * cell * Math.abs(Math.sin(7 * look.over)) : 0,
    squash: !alive && !still ? 0.25 * Math.sin(Math.PI * part) : 0,
  })
  if (!alive && part < 1 && !still) {
    ctx.strokeStyle = '#FFF6D8'
    ctx.lineWidth = 0.1 * cell
    ctx.beginPath()
    ctx.arc(cx, foot - 0.4 * cell, (0.4 + 0.8 * part) * cell, 0, 2 * Math.PI)
    ctx.stroke()
  }
  ctx.globalAlpha = alive ? 1 : 0.18
  const own = seat === ownSeat(run)
  const size = 0.46 * cell
  // Whether the seat is one's own belongs in the key, because the rim changes colour with it.
  drawPrepared(ctx, `badge ${seat} ${own}`, cx + 0.2 * cell, foot - 1.36 * cell, size, size, (paper, width) =>
    paintBadge(paper, width, seat + 1, {
      fill: BADGES[seat],
      ink: '#FFFFFF',
      line: 0.1,
      edge: own ? '#FFD766' : '#FFF6E8',
    }),
  )
  ctx.globalAlpha = 1
}

/** Small plants on the frame, where nobody walks. */
function drawSprouts(ctx: Ctx, cell: number): void {
  for (const column of [2, 7, 11]) {
    const size = 0.9 * cell
    // Reaches a quarter of its size into the bottom row, which is wall from the start.
    drawSprite(
      ctx,
      'map-detail044-fern-mushrooms',
      column * cell,
      HEIGHT * cell - 0.25 * size,
      size,
      0.73 * size,
    )
  }
}

export function drawBombGarden(
  run: GameRun<BombState>,
  look: GardenLook,
  ctx: Ctx,
  { width: W, height: H }: HTMLCanvasElement,
): void {
  const s = run.data
  const u = unitOf(run)
  const board = boardOf(W, H)
  const { cell } = board
  const theme = THEMES[s.variant]
  ctx.save()
  if (look.quake && !wantsLessMotion()) {
    ctx.translate(
      18 * u * look.quake * Math.sin(75 * look.quake),
      14 * u * look.quake * Math.cos(57 * look.quake),
    )
  }
  // Before the origin moves, since the kept canvas covers the whole page.
  drawGarden(ctx, s, board, { W, H, u })
  ctx.translate(board.x, board.y)
  if (s.variant === 0) drawSprouts(ctx, cell)
  drawWarning(ctx, s, cell)
  for (const powerup of s.powerups) drawPowerup(ctx, powerup, s.time, cell)
  // All glows come before the first bomb, so none covers a neighbour's fuse.
  for (const bomb of s.bombs) drawReach(ctx, s, bomb, cell)
  for (const bomb of s.bombs) drawBomb(ctx, bomb, s.time, cell)
  for (const flame of s.flames) drawFlame(ctx, flame, s.time, cell)
  // Pets lower on the board are drawn later and overlap those behind them. `map` makes a new list,
  // so the seats keep their order.
  const order = s.players.map((_, seat) => seat).sort((a, b) => look.walkers[a].y - look.walkers[b].y)
  for (const seat of order) drawPet(ctx, run, look, seat, cell)
  if (!look.moved && !s.over) drawHere(ctx, look.walkers[ownSeat(run)], s.time, cell)
  ctx.restore()
  // After the restore, so the sparks neither shake nor start at the board's corner.
  look.sparks.draw(ctx, W, H)
  const playing = s.players.filter(({ alive }) => alive).length
  // Six seconds before the first walls close in, three before the cells blush.
  const shrinks = s.time >= 114 ? ` · ${tx(STATUS.shrinks)}` : ''
  const { you, playing: active } = STATUS
  writeStatus(
    run,
    `${tx(theme)}\n${tx(you)}: ${ownSeat(run) + 1} · ${tx(active)}: ${playing} · ${Math.floor(s.time)}\u00a0s${shrinks}`,
    // Beside the garden there is no room for two names in a line
    W > 1.2 * H ? '\n' : undefined,
  )
}
