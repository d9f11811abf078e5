/*
 * Draws what an action in a fight looks like at one moment, as a list of shapes. Nothing is
 * remembered between calls: the caller gives the progress, and the same progress gives the same
 * picture. drawAnticipation covers the time before the contact and drawResult the time after it;
 * both pick from the small drawing helpers by the kind of action. Places come in as spots whose
 * `r` scales most of the effects, and y grows downwards, so rising means subtracting. With `quiet`
 * set, flying, rising and staggered parts are left out.
 */
import { clamp, lerp, own } from '../../core/numbers'
import { tx } from '../../core/texts'
import type { Anchor } from './anchors'
import { type Shape, shape } from './shapes'

/** How an action ends, as far as it is seen. */
export type ResultKind = 'hit' | 'heal' | 'miss' | 'block' | 'status' | 'knockout' | 'switch'

/** What an action looks like on its way. */
export interface Recipe {
  id: string
  type: string
  fx: string
  healing: boolean
  projectile: boolean
  multiple: boolean
  strong: boolean
  charm: boolean
}

/** What came of it. */
export interface Result {
  kind: ResultKind
  /**
   * The number of bursts; with 0 a hit shows no sparks.
   */
  hits: number
  critical: boolean
  /**
   * Puts the shield before the target even if the kind is a plain hit.
   */
  blocked: boolean
  status: string
  knockout: boolean
}

export interface Spot extends Anchor {
  /** How far the effect reaches around it. */
  r: number
  /** The height at which the fighter stands. */
  ground: number
}

/** Strokes and fills, and the light on them. */
const PALETTE: Readonly<Record<string, readonly [string, string]>> = {
  glut: ['#f9ad6c', '#fff0be'],
  welle: ['#7ecbd6', '#e1f7ee'],
  blatt: ['#a6cf88', '#edf0be'],
  licht: ['#f0d276', '#fff4ce'],
  schatten: ['#b5a0d2', '#ede4fb'],
}

/**
 * An unknown or missing element gets the colours of `blatt`, so callers always have a pair.
 */
export const coloursOf = (element?: string) => own(PALETTE, element) ?? PALETTE.blatt

type Colours = readonly [string, string]
/** Strokes and fills fade by themselves: with one opacity for all of it, a shape is painted apart first. */
const ring = ({ x, y }: Anchor, r: number, stroke: string, width: number, opacity: number) =>
  shape('circle', { cx: x, cy: y, r, fill: 'none', stroke, 'stroke-width': width, 'stroke-opacity': opacity })

/**
 * `more` is spread last, so it can also replace the values set before it.
 */
const ball = ({ x, y }: Anchor, r: number, fill: string, more: Shape['marks'] = {}) =>
  shape('circle', { cx: x, cy: y, r, fill, ...more })

/**
 * Without `fill: 'none'` an SVG path would be filled in black between its ends.
 */
const line = (d: string, stroke: string, width: number, opacity: number) =>
  shape('path', {
    d,
    fill: 'none',
    stroke,
    'stroke-width': width,
    'stroke-linecap': 'round',
    'stroke-opacity': opacity,
  })

/**
 * One decimal is fine enough for the eye and keeps the path text short.
 */
const at = ({ x, y }: Anchor) => `${x.toFixed(1)} ${y.toFixed(1)}`

/** The way of something thrown: it rises the more, the farther it flies. */
function thrown(from: Spot, to: Spot, share: number): Anchor {
  // The sine is 0 at both ends and 1 halfway. Over a distance of 100 the peak is 18; from about
  // 211 on it stays at 38.
  const rise = Math.sin(share * Math.PI) * Math.min(38, 0.18 * Math.abs(to.x - from.x))
  return { x: lerp(from.x, to.x, share), y: lerp(from.y, to.y, share) - rise }
}

function missile(from: Spot, to: Spot, q: number, [c1, c2]: Colours): Shape[] {
  // The first quarter belongs to the thrower's preparation. The rest is stretched to 0 to 1, so q
  // = 0.625 is half of the flight.
  if (q < 0.25) return []
  const place = thrown(from, to, (q - 0.25) / 0.75)
  const top = Math.min(from.y, to.y) - 35
  // The trail ends where the missile is now, and its bend lies midway between there and the start,
  // so it grows along with the flight.
  const trail = line(`M${at(from)}Q${(from.x + place.x) / 2} ${top} ${at(place)}`, c1, 5, 0.25)
  const light = ball({ x: place.x - 2, y: place.y - 2 }, 2, c2)
  return [
    trail,
    ball(place, 11, c1, { 'fill-opacity': 0.35 }),
    ball(place, 6, c1, { stroke: c2, 'stroke-width': 2 }),
    light,
  ]
}

function swipe(from: Spot, to: Spot, q: number, [c1, c2]: Colours): Shape[] {
  if (q < 0.35) return []
  // Grows from 0 to 0.36: the swipe ends a good third of the way to the target instead of touching
  // it.
  const share = 0.36 * ((q - 0.35) / 0.65)
  const tip = { x: lerp(from.x, to.x, share), y: lerp(from.y, to.y, share) }
  // The control point lies 0.8 r above the higher end, which arches the stroke upwards.
  const bend = `${((from.x + tip.x) / 2).toFixed(1)} ${(Math.min(from.y, tip.y) - 0.8 * from.r).toFixed(1)}`
  const d = `M${from.x.toFixed(1)} ${(from.y - 0.5 * from.r).toFixed(1)}Q${bend} ${at(tip)}`
  // The same path twice: a wide stroke in the colour, and a thin light one on top as its gleam.
  return [line(d, c1, 4, 0.75), line(d, c2, 1.5, 0.8)]
}

/** Before the contact: `q` runs from 0 to 1. */
export function drawAnticipation(
  { healing, projectile }: Recipe,
  from: Spot,
  to: Spot,
  q: number,
  colours: Colours,
  quiet: boolean,
): Shape[] {
  const [c1] = colours
  // One still ring that ignores `q`, so nothing moves before the contact.
  if (quiet) return [ring(from, 0.7 * from.r, c1, 3, 0.6)]
  const shadow = { cx: from.x, cy: from.ground, rx: (0.45 + 0.2 * q) * from.r, ry: 3 }
  const ground = shape('ellipse', { ...shadow, fill: c1, 'fill-opacity': 0.55 })
  // Healing is asked first, so a healing move never throws anything, even if it is marked as a
  // projectile. Its ring grows from 0.8 to 1 r while it becomes clearer.
  if (healing) return [ground, ring(from, (0.8 + 0.2 * q) * from.r, c1, 4, 0.4 + 0.4 * q)]
  return [ground, ...(projectile ? missile : swipe)(from, to, q, colours)]
}

const GLYPHS: Readonly<Record<string, string>> = { stun: 'Z', schild: '○', gift: '·' }

function statusMarker({ x, y, r }: Spot, status: string, [c1, c2]: Colours, fade: number): Shape {
  // Beside the head, so that it covers no eye
  const place = { x: x + 1.6 * r, y: y - 1.4 * r }
  // Text hangs on its baseline, so 5 units down bring a sign of size 14 to the middle of the disc.
  const text = {
    x: place.x,
    y: place.y + 5,
    fill: c2,
    'font-size': 14,
    'font-weight': 700,
    'text-anchor': 'middle',
  }
  const disc = ball(place, 10, '#1f3a2d', { stroke: c1, 'stroke-width': 2 })
  // Doubling keeps the sign fully visible for the first half of the time; it fades only in the
  // second. A status without a glyph of its own gets the arrow.
  return shape('g', { opacity: Math.min(1, 2 * fade) }, [
    disc,
    shape('text', text, own(GLYPHS, status) ?? '↓'),
  ])
}

const MISSED = { de: 'Daneben', en: 'Miss' }

function missed({ x, y, r }: Spot, q: number, [, c2]: Colours, quiet: boolean): Shape {
  const words = { 'font-size': 15, 'font-weight': 700, 'text-anchor': 'middle', fill: c2 }
  // The dark outline is painted before the fill, so it doesn't eat into the letters. The word
  // stays solid for two thirds of the time and then fades.
  const rim = {
    stroke: '#2a2230',
    'stroke-width': 3,
    'paint-order': 'stroke',
    opacity: Math.min(1, 3 * (1 - q)),
  }
  return shape('text', { x, y: y - 1.4 * r - (quiet ? 0 : 8 * q), ...words, ...rim }, tx(MISSED))
}

function healed(spot: Spot, q: number, [c1, c2]: Colours, quiet: boolean): Shape[] {
  const { x, y, r } = spot
  const opacity = 1 - q
  const drops = [-0.9, -0.45, 0, 0.45, 0.9].map((share, i) => {
    // Every second drop starts lower and is smaller, so that they don't rise as one row. Over the
    // whole time they climb 45 units.
    const place = { x: x + share * r, y: y + (i % 2 ? 0.9 : 0.5) * r - (quiet ? 0 : 45 * q) }
    return ball(place, i % 2 ? 3 : 4, i % 2 ? c2 : c1, { 'fill-opacity': opacity })
  })
  return [ring(spot, (0.65 + 0.7 * q) * r, c1, 4, opacity), ...drops]
}

/** It stands before the whole fighter. */
function shield({ x, y, r: chest }: Spot, fade: number): Shape {
  // The spot's radius covers the chest only, hence the doubling. With r = 20 the shield reaches
  // from 44 above the centre to 50 below it.
  const r = 2 * chest
  const [w, top, low] = [1.05 * r, y - 1.1 * r, y + 1.25 * r]
  // Runs from the top down the right side to the tip, then back up the left side with the same
  // numbers mirrored.
  const d = `M${x} ${top}Q${x + 0.6 * w} ${top + 0.24 * r} ${x + w} ${top + 0.2 * r}Q${x + w} ${y + 0.7 * r} ${x} ${low}Q${x - w} ${y + 0.7 * r} ${x - w} ${top + 0.2 * r}Q${x - 0.6 * w} ${top + 0.24 * r} ${x} ${top}Z`
  return shape('path', {
    d,
    fill: '#eef6ff',
    'fill-opacity': 0.18,
    stroke: '#eef6ff',
    'stroke-width': 3,
    'stroke-linejoin': 'round',
    opacity: fade,
  })
}

/** One burst after another, each a little beside the last. */
function sparks(
  spot: Spot,
  ms: number,
  { hits, critical }: Result,
  [c1, c2]: Colours,
  quiet: boolean,
): Shape[] {
  const drawing: Shape[] = []
  for (let i = 0; i < hits; i++) {
    // Burst i starts 85 ms after the one before and lasts 380, so a third one runs from 170 to
    // 550. In quiet mode all start together and last 240.
    const q = (ms - (quiet ? 0 : 85 * i)) / (quiet ? 240 : 380)
    // This burst hasn't begun yet or is already over; others may still be seen.
    if (q < 0 || q > 1) continue
    // 2.1 radians are about 120 degrees, so three bursts spread around the centre of the target.
    const angle = 2.1 * i
    const centre = {
      x: spot.x + 0.35 * spot.r * Math.cos(angle),
      y: spot.y + 0.35 * spot.r * Math.sin(angle),
    }
    drawing.push(ring(centre, (critical ? 10 : 7) + 17 * q, c1, critical ? 4 : 3, 1 - q))
    // Five sparks, 72 degrees apart, fly from 6 to 24 units out while they shrink to half their
    // size and fade.
    for (let ray = 0; ray < 5; ray++) {
      const way = angle + (ray * 2 * Math.PI) / 5
      const far = lerp(6, 24, q)
      const spark = { x: centre.x + far * Math.cos(way), y: centre.y + far * Math.sin(way) }
      drawing.push(ball(spark, (critical ? 3.4 : 2.4) * (1 - 0.5 * q), c2, { 'fill-opacity': 1 - q }))
    }
  }
  return drawing
}

function dust({ x, ground, r }: Spot, q: number, quiet: boolean): Shape[] {
  // Measured from the ground instead of the centre, so the cloud lies at the fighter's feet. It
  // starts at 0.6 opacity and thins out evenly.
  const opacity = 0.6 * (1 - q)
  const cloud = {
    cx: x,
    cy: ground + 0.3 * q * r,
    rx: (0.8 + 0.7 * q) * r,
    ry: 5,
    fill: '#e9dcc4',
    'fill-opacity': opacity,
  }
  const puffs = [-0.7, 0, 0.7].map(share =>
    ball({ x: x + share * r, y: ground - 0.1 * r - (quiet ? 0 : 20 * q) }, 5 + 4 * q, '#f3e9d6', {
      'fill-opacity': opacity,
    }),
  )
  return [shape('ellipse', cloud), ...puffs]
}

interface ResultView {
  result: Result
  from: Spot
  to: Spot
  /** Where the sign of a status stands. */
  marked: Spot
  /** Milliseconds since the contact, and how long it is seen. */
  ms: number
  lasts: number
  colours: Colours
  quiet: boolean
}

/** After the contact. */
export function drawResult({ result, from, to, marked, ms, lasts, colours, quiet }: ResultView): Shape[] {
  const { kind, status, blocked, knockout } = result
  // Held at 1 once the time is up, so nothing grows on or gets a negative opacity. The sparks take
  // the raw milliseconds, because each burst has its own clock.
  const q = clamp(ms / lasts, 0, 1)
  // The sign joins any kind of result, so a hit that also brings a status shows both.
  const sign = status || kind === 'status' ? [statusMarker(marked, status, colours, 1 - q)] : []
  if (kind === 'miss') return [...sign, missed(to, q, colours, quiet)]
  // Healing is drawn on the one who acts; the other results here appear at the target.
  if (kind === 'heal') return [...sign, ...healed(from, q, colours, quiet)]
  if (kind === 'switch') return [...sign, ring(to, (0.6 + q) * to.r, colours[1], 4, 1 - q)]
  // These can come together: a blocked hit that fells the target shows shield, sparks and dust, in
  // this order from back to front.
  return [
    ...sign,
    ...(blocked || kind === 'block' ? [shield(to, 1 - q)] : []),
    ...(kind === 'hit' ? sparks(to, ms, result, colours, quiet) : []),
    ...(knockout || kind === 'knockout' ? dust(to, q, quiet) : []),
  ]
}
