/*
 * Paints the harvest of two sides on one canvas, side 0 in the upper half and side 1 in the lower,
 * and keeps the feelings and effects that go with it. These live in `look`, which `newLook` must
 * fill before anything else here runs. Catches and the final cheer push springs, moods and sparks
 * into it, and `swingHarvest` lets them run on with time. `drawHarvest` then reads them together
 * with the run's data, painting from back to front.
 */
import { PetArt } from '../../art/painted/pictures'
import { wantsLessMotion } from '../../core/motion'
import { clamp } from '../../core/numbers'
import { drawGameBackdrop } from '../backdrops'
import { canvasUnit } from '../canvas'
import {
  type Carrier,
  drawBasket,
  drawCarried,
  drawFalling,
  drawFallingShadow,
  inBasket,
  JUICE,
  newCarrier,
  SOOT,
  swingCarrier,
} from '../falling'
import { drawHud, drawSeconds, type GamePalette, gamePalette } from '../hud'
import type { Mood } from '../pet-pictures'
import type { GameRun } from '../run'
import { type Side, sideName } from '../sides'
import { Sparks } from '../sparks'
import { drawSolid } from '../sprites'
import { BASKET, type HarvestItem, type HarvestState } from './harvest-rules'
import { petOf } from './match-drawing'

type Ctx = CanvasRenderingContext2D

/** How the harvest looks and feels. No rule reads it, and it stays on this phone. */
interface Look {
  gpal: GamePalette
  /**
   * Sparks take their places as shares of the whole canvas, not of a zone.
   */
  sparks: Sparks
  carriers: [Carrier, Carrier]
  /** The held arrow keys by side: -1, 0 or 1. */
  steer: [number, number]
  /** Seconds that a quake still lasts, by side. */
  quake: [number, number]
  /** What fell, and the hearts, in the picture before. */
  items: readonly HarvestItem[]
  lives: number
}

/**
 * Unset until `newLook` has run, and replaced as a whole by the next call, so read it afresh
 * instead of keeping a reference.
 */
export let look: Look

export function newLook({ lives }: HarvestState): void {
  look = {
    gpal: gamePalette(),
    sparks: new Sparks(),
    steer: [0, 0],
    quake: [0, 0],
    items: [],
    lives,
    carriers: [newCarrier(0.5), newCarrier(0.5)],
  }
}

const SIDES = [0, 1] as const
const WOOL = ['#C9D6C0', '#8FA98F']
const CONFETTI = ['#FF9AA2', '#FFD97D', '#A8E6CF', '#9AD0EC']

/** Something has landed in a basket: the basket gives way, and the catch is told where it happened. */
export function harvested({ combo }: HarvestState, item: HarvestItem, points: number): void {
  const { kind, sub, x, zone } = item
  const { carriers, sparks, gpal, quake } = look
  // An item's y is a share of its zone, while sparks count down the whole canvas: 0.9 becomes 0.45
  // in zone 0 and 0.95 in zone 1.
  const y = (zone + item.y) / 2
  const carrier = carriers[zone]
  // Zero points mean that a heart was lost. The basket is then pushed the opposite way from a good
  // catch, and its zone shakes for 0.35 seconds.
  if (!points) {
    carrier.fright = 0.8
    carrier.squash[1] -= 7
    quake[zone] = 0.35
    sparks.burst(x, y, kind === 'bomb' ? SOOT : WOOL, 14, 0.6)
    return
  }
  // `combo` must already include this catch: at the fifth it stands at 5, and the other side's pet
  // rejoices too.
  carrier.squash[1] += 5
  carrier.joy = 0.5
  // Every fifth in a row is a feast for both
  if (combo % 5 === 0) carriers[1 - zone].joy = 0.5
  if (kind !== 'gold') sparks.burst(x, y, JUICE[sub], 4 + 4 * points, 0.4)
  // A plain +1 is in ink; +3 and +5 are in gold, and the last number grows with them from 0.05 to
  // 0.07 and 0.09.
  sparks.say(x, y - 0.04, `+${points}`, points > 1 ? gpal.gold : gpal.ink, 0.04 + 0.01 * points)
}

/** Both hop, `passed` seconds after the harvest was brought in. */
export function cheer({ bx }: HarvestState, dt: number, passed: number): void {
  for (const side of SIDES) {
    const carrier = look.carriers[side]
    carrier.joy = 1
    // The confetti flies in one call only, so the first call has to pass exactly 0.
    if (passed === 0) look.sparks.burst(bx[side], (side + 0.8) / 2, CONFETTI, 20, 0.8)
    // True in the one picture in which the remainder has just started again, provided `passed`
    // grows by `dt` from call to call. Side 0 hops at 0, 0.45 and 0.9 seconds, side 1 at 0.25 and
    // 0.7, so they take turns.
    if ((passed + 0.2 * side) % 0.45 < dt) carrier.squash[1] += 4
  }
}

export function swingHarvest({ bx }: HarvestState, dt: number): void {
  for (const side of SIDES) {
    swingCarrier(look.carriers[side], bx[side], dt)
    look.quake[side] = Math.max(0, look.quake[side] - dt)
  }
  look.sparks.tick(dt)
}

/** The field, with the ground on which each of the two stands. */
function drawField(ctx: Ctx, W: number, H: number): void {
  const isThere = drawSolid(ctx, 'harvest-field', 0, 0, W, H, paper => {
    // Without the scene nothing more is painted on this paper, and the false lets the plain
    // backdrop step in below.
    if (!PetArt.cover(paper, 'game-harvest2-scene', 0, 0, W, H)) return false
    const half = H / 2
    for (const side of SIDES) {
      const wash = paper.createLinearGradient(0, side * half, 0, (side + 1) * half)
      wash.addColorStop(0, side ? '#E9DDFF44' : '#FFFFFF22')
      wash.addColorStop(1, side ? '#B79BE03A' : '#8FD6B43A')
      paper.fillStyle = wash
      paper.fillRect(0, side * half, W, half)
      paper.save()
      paper.beginPath()
      paper.rect(0, side * half, W, half)
      // The mounds have their centres below the zone's lower edge; unclipped, the upper one would
      // spill into the lower field.
      paper.clip()
      for (const [colour, rise] of [
        ['#5F9A52', 0.14],
        ['#7DB763', 0.11],
      ] as const) {
        paper.fillStyle = colour
        paper.beginPath()
        // The centre lies at 1.06 zone heights, so the top comes out at 1 minus `rise`: 0.86 for
        // the darker mound, 0.89 for the lighter one before it.
        paper.ellipse(W / 2, (side + 1.06) * half, 0.78 * W, (rise + 0.06) * half, 0, 0, 2 * Math.PI)
        paper.fill()
      }
      paper.restore()
    }
    // A fence rail parts the fields
    const rail = Math.max(5, 0.014 * H)
    paper.fillStyle = '#8A6440'
    paper.fillRect(0, half - rail / 2, W, rail)
    paper.fillStyle = '#E8CFA0'
    paper.fillRect(0, half - rail / 2, W, 0.6 * rail)
    return true
  })
  if (!isThere) drawGameBackdrop(ctx, W, H, 'harvest2')
}

/**
 * The result goes before all else and is the same for both sides, as they win or lose together.
 * During play fright hides joy.
 */
function moodOf({ state, win }: GameRun<HarvestState>, side: Side): Mood {
  if (state === 'over') return win ? 'excited' : 'cry'
  const { fright, joy } = look.carriers[side]
  return fright > 0 ? 'surprised' : joy > 0 ? 'excited' : 'happy'
}

/** On a lying phone a basket is low, so that one sees what falls. */
const MOST_BASKET = 0.36

/**
 * `H` is the height of one zone here, but `W` the width of the whole canvas.
 */
function drawZone(ctx: Ctx, run: GameRun<HarvestState>, side: Side, W: number, H: number): void {
  const { bx, items } = run.data
  const carrier = look.carriers[side]
  const quake = wantsLessMotion() ? 0 : look.quake[side]
  const width = BASKET * W
  // Shrinks the basket when it would be taller than 0.36 of the zone. With `W` 1000 and `H` 200
  // the width is 160 and the height 89.6 against 72 allowed, so `flat` is about 0.8 and `wide`
  // about 129.
  const flat = Math.min(1, (MOST_BASKET * H) / (0.56 * width))
  const size = Math.min(0.045 * W, 0.12 * H)
  const wide = width * flat
  // It stands on the ground of its zone, however low that is
  const stands = Math.min(H, (0.985 * H - 0.28 * wide) / 0.9)
  const swinging = (paint: () => void) => inBasket(ctx, carrier, bx[side] * W, stands, wide, paint)
  ctx.save()
  // The time left of the quake sets both the swing and its size, so the shaking dies away by
  // itself. From here on y counts from the top of the zone.
  ctx.translate(0.02 * W * quake * Math.sin(60 * quake), side * H)
  ctx.beginPath()
  // Three widths leave room for the sideways shake; up and down the clip ends with the zone, so
  // nothing hangs into the other one.
  ctx.rect(-W, 0, 3 * W, H)
  ctx.clip()
  const mine = items.filter(({ zone }) => zone === side)
  for (const item of mine) drawFallingShadow(ctx, item, W, H, size)
  const pet = petOf(run, side, moodOf(run, side))
  // The pet comes before the falling things and the basket after them, so a catch passes in front
  // of the pet and sinks behind the rim.
  swinging(() => drawCarried(ctx, pet, carrier, 1.25 * H, wide))
  for (const item of mine) drawFalling(ctx, item, W, H, size)
  swinging(() => {
    // Stretches the lowered basket back to its full `BASKET` width, so that only its height has
    // shrunk and it still shows where things are caught.
    ctx.scale(1 / flat, 1)
    drawBasket(ctx, wide)
  })
  ctx.restore()
}

function drawSigns(ctx: Ctx, { timeLeft, combo }: HarvestState, W: number, H: number): void {
  const { gpal, carriers } = look
  const d = canvasUnit()
  const font = clamp(0.05 * Math.min(W, H), 13 * d, 24 * d)
  const edge = 8 * d
  for (const side of SIDES) {
    drawHud(ctx, sideName(side), edge, (side * H) / 2 + edge, 0.85 * font, gpal, 'left')
  }
  drawSeconds(ctx, timeLeft, W - edge, edge, font, gpal, 'right')
  // The combo sign has to stay last, since this return skips whatever follows it.
  if (combo < 3) return
  const joy = Math.max(carriers[0].joy, carriers[1].joy)
  // A copy, so that the shared palette keeps its own ink.
  const golden = { ...gpal, ink: gpal.gold }
  drawHud(ctx, `Combo ×${combo}`, W - edge, H / 2 + edge, font * (0.95 + 0.3 * joy), golden, 'right')
}

export function drawHarvest(run: GameRun<HarvestState>, ctx: Ctx, canvas: HTMLCanvasElement): void {
  const { width: W, height: H } = canvas
  drawField(ctx, W, H)
  for (const side of SIDES) drawZone(ctx, run, side, W, H / 2)
  look.sparks.draw(ctx, W, H)
  drawSigns(ctx, run.data, W, H)
}
