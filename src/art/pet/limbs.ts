/*
 * Builds arms and legs as SVG groups and adds grey marks of age to the head. A limb is a curved
 * stroke from shoulder or hip to hand or foot, painted dark first and then narrower in the body's
 * colour, with palm or shoe and coat on top. The ghost gets floating arms in the head's paint and
 * no legs. Ids are made from the figure's `u`, the kind of limb and its side, and the groups carry
 * their pivot as data.
 */
import { own } from '../../core/numbers'
import { d1, path } from '../drawing'
import { BUILDOF } from '../stages'
import { coat, deep } from './coat'
import { ghostSize, shoulder } from './outlines'
import type { Figure, Point } from './types'

interface Limbs {
  /** The groups `-legL` and `-legR`; '' for the ghost. */
  legs: string
  /** The groups `-armL` and `-armR`. */
  arms: string
  /** The right hand, where things are held. */
  hand: Point
}

const SIDES = [
  { name: 'L', s: -1 },
  { name: 'R', s: 1 },
]

/**
 * The colour is this much narrower than the dark stroke below it, so half of it, 1.7, shows on
 * either side before `thick` is applied.
 */
const RIM = 3.4

const stroke = (d: string, colour: string, width: number, opacity = 1) =>
  `<path d="${d}" stroke="${colour}" stroke-width="${d1(width)}" stroke-linecap="round" fill="none"${opacity < 1 ? ` opacity="${opacity}"` : ''}/>`

const oval = (x: number, y: number, rx: number, ry: number, fill: string, opacity = 1) =>
  `<ellipse cx="${d1(x)}" cy="${d1(y)}" rx="${d1(rx)}" ry="${d1(ry)}" fill="${fill}"${opacity < 1 ? ` opacity="${opacity}"` : ''}/>`

/**
 * The pivot is the shoulder or hip, written out so that a reader of the SVG can turn the limb
 * about its joint.
 */
const group = (id: string, pivot: Point, inside: string) =>
  `<g id="${id}" data-px="${d1(pivot.x)}" data-py="${d1(pivot.y)}">${inside}</g>`

/** A limb in the body's colour with a dark rim. */
const capsule = (figure: Figure, d: string, width: number, thick: number) =>
  stroke(d, figure.pal.dark, width * thick) + stroke(d, `url(#${figure.u}-bg)`, (width - RIM) * thick)

/** A hand or a foot; its toes reach so far up from the lower edge. */
interface Paw extends Point {
  rx: number
  ry: number
  /**
   * A share of `ry`: at 0.7 the toe lines start 0.3 of `ry` below the paw's middle.
   */
  toes: number
}

/** The coat of a limb: it grows out of the body without a rim, and ends in a soft paw with toes. */
function furred(figure: Figure, root: Point, d: string, width: number, paw: Paw): string {
  const { x, y, rx, ry, toes } = paw
  const toe = (side: number) =>
    path`M${x + side * 0.3 * rx} ${y + (1 - toes) * ry}Q${x + side * 0.42 * rx} ${y + 0.7 * ry} ${x + side * 0.34 * rx} ${y + 0.9 * ry}`
  // The joint comes first, so that the limb's stroke covers it where they overlap, then the paw
  // and its toes.
  return coat(
    figure,
    paint =>
      oval(root.x, root.y, 0.62 * width, 0.62 * width, paint('joint')) +
      stroke(d, paint(root.x < 100 ? 'limbL' : 'limbR'), width) +
      oval(x, y, rx - 0.5, ry - 0.5, paint('paw')) +
      stroke(toe(-1) + toe(1), deep(figure.pal.dark), 1.1, 0.7),
  )
}

/** How far an arm reaches from its shoulder, to the bend and to the hand, in arm lengths. */
const REACH = { hanging: [0.62, 0.42, 0.4, 1], floating: [0.74, 0.1, 0.96, 0.44] }

function arm(figure: Figure, name: string, s: number): string {
  const { u, id, ghost, pal, bH, hR, hY } = figure
  const { armS, thick } = BUILDOF(id)
  // The ghost's arm is measured by its figure, the others by body height; `armS` stretches both.
  const length = (ghost ? 0.46 * ghostSize(hR, hY).G : 0.4 * bH) * armS
  const [bendX, bendY, handX, handY] = ghost ? REACH.floating : REACH.hanging
  const { x, y } = shoulder(figure, s)
  const hand = { x: x + s * handX * length, y: y + handY * length }
  // At a length of 20 a hanging right arm bends towards (12.4, 8.4) from the shoulder and ends at
  // (8, 20): out first, then back in.
  const bend = path`M${x} ${y}Q${x + s * bendX * length} ${y + bendY * length} ${hand.x} ${hand.y}`
  if (ghost) {
    const skin = `url(#${u}-headbg)`
    const limb = stroke(bend, pal.dark, 12.5 * thick, 0.92) + stroke(bend, skin, 9.4 * thick, 0.96)
    const palm =
      oval(hand.x, hand.y, 7 * thick, 6.2 * thick, pal.dark, 0.92) +
      oval(hand.x, hand.y - 0.8, 5.3 * thick, 4.6 * thick, skin, 0.96)
    return group(`${u}-arm${name}`, { x, y }, limb + palm)
  }
  // The lighter palm is smaller and sits 0.8 higher, so the dark rim is thicker below: about 2.5
  // against 0.9 above at a `thick` of 1.
  const [rx, ry] = [7.4 * thick, 6.6 * thick]
  const palm =
    oval(hand.x, hand.y, rx, ry, pal.dark) +
    oval(hand.x, hand.y - 0.8, 5.6 * thick, 4.9 * thick, `url(#${u}-bg)`)
  // `capsule` multiplies by `thick` itself, whereas `furred` expects the finished width.
  const fur = furred(figure, { x, y }, bend, 13.5 * thick, { ...hand, rx, ry, toes: 0.7 })
  return group(`${u}-arm${name}`, { x, y }, capsule(figure, bend, 13.5, thick) + palm + fur)
}

function leg(figure: Figure, name: string, s: number): string {
  const { u, id, shape, pal, bW, bH, bY } = figure
  const { legS, thick } = BUILDOF(id)
  // Hip and foot follow the body's size; `legS` changes just the leg's thickness, not its length.
  const hip = { x: 100 + s * 0.19 * bW, y: bY + 0.16 * bH }
  const foot = { x: 100 + s * 0.26 * bW, y: bY + 0.4 * bH }
  const bend = path`M${hip.x} ${hip.y}Q${hip.x + s * 0.05 * bW} ${hip.y + 0.55 * (foot.y - hip.y)} ${foot.x} ${foot.y}`
  // Slightly lower than the foot, so that more of the dark sole shows underneath.
  const sole = { x: foot.x, y: bY + 0.42 * bH, rx: 15 * shape.feet, ry: 8 * shape.feet }
  const shoe =
    oval(sole.x, sole.y, sole.rx, sole.ry, pal.dark) +
    oval(foot.x, foot.y, 11 * shape.feet, 5.5 * shape.feet, `url(#${u}-bg)`)
  const fur = furred(figure, hip, bend, 13 * legS * thick, { ...sole, toes: 0.8 })
  return group(`${u}-leg${name}`, hip, capsule(figure, bend, 13 * legS, thick) + shoe + fur)
}

export function limbs(figure: Figure): Limbs {
  const { id, ghost, bH, hR, hY } = figure
  const { armS } = BUILDOF(id)
  const { x, y } = shoulder(figure, 1)
  const length = (ghost ? 0.46 * ghostSize(hR, hY).G : 0.4 * bH) * armS
  return {
    legs: ghost ? '' : SIDES.map(({ name, s }) => leg(figure, name, s)).join(''),
    arms: SIDES.map(({ name, s }) => arm(figure, name, s)).join(''),
    hand: ghost ? { x: x + 0.96 * length, y: y + 0.44 * length } : { x: x + 0.16 * length, y: y + length },
  }
}

/**
 * Strength of the marks; a stage that is not listed gets none.
 */
const AGE: Record<string, number> = { senior: 1, mature: 0.5 }

/** Grey whiskers and a grey tuft: faint on a mature pet, full on a senior. */
export function ageMarks({ stage, hR, hY }: Figure): string {
  const age = own(AGE, stage)
  if (!age) return ''
  // The start is in head radii, bend and end are pixels from there. At a radius of 55 and a middle
  // at 90 the upper right whisker runs from (152.8, 105.4) to (172.8, 107.4).
  const whisker = (s: number, out: number, low: number, bend: [number, number], end: [number, number]) => {
    const [x, y] = [100 + s * out * hR, hY + low * hR]
    return path`M${x} ${y}Q${x + s * bend[0]} ${y + bend[1]} ${x + s * end[0]} ${y + end[1]}`
  }
  const whiskers = [-1, 1]
    .map(
      s =>
        `<path d="${whisker(s, 0.96, 0.28, [12, -2], [20, 2])}${whisker(s, 0.94, 0.44, [11, 2], [18, 8])}"/>`,
    )
    .join('')
  // The circles shrink with the strength: the middle one has a radius of 7 on a senior and 3.5 on
  // a mature pet.
  const tuft = [
    [100, 0.94, 7],
    [91, 0.88, 5],
    [109, 0.88, 5],
  ].map(([x, high, r]) => `<circle cx="${x}" cy="${d1(hY - high * hR)}" r="${d1(r * age)}"/>`)
  return `<g stroke="#C9C2BC" stroke-width="2.2" stroke-linecap="round" fill="none" opacity="${(0.9 * age).toFixed(2)}">${whiskers}</g><g fill="#E8E2DA" opacity="${(0.95 * age - 0.001).toFixed(2)}">${tuft.join('')}</g>`
}
