import { d1 } from '../drawing'
import { BUILDOF } from '../stages'
import { shoulder } from './outlines'
import type { Figure, Point } from './types'

export interface Limbs {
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

export function limbs(figure: Figure): Limbs {
  const { u, id, ghost, shape, pal, bW, bH, bY } = figure
  const { armS, legS, thick } = BUILDOF(id)
  const length = 0.4 * bH * armS
  const stroke = (d: string, width: number) =>
    `<path d="${d}" stroke="${pal.dark}" stroke-width="${d1(width * thick)}" stroke-linecap="round" fill="none"/>`
  const arms = SIDES.map(({ name, s }) => {
    const { x, y } = shoulder(figure, s)
    const bend = `M${d1(x)} ${d1(y)}Q${d1(x + s * 0.62 * length)} ${d1(y + 0.42 * length)} ${d1(x + s * 0.4 * length)} ${d1(y + length)}`
    return `<g id="${u}-arm${name}" data-px="${d1(x)}" data-py="${d1(y)}">${stroke(bend, 13.5)}</g>`
  })
  const legs = SIDES.map(({ name, s }) => {
    const [x, y] = [100 + s * 0.19 * bW, bY + 0.16 * bH]
    const foot = { x: 100 + s * 0.26 * bW, y: bY + 0.42 * bH }
    return (
      `<g id="${u}-leg${name}" data-px="${d1(x)}" data-py="${d1(y)}">` +
      stroke(`M${d1(x)} ${d1(y)}L${d1(foot.x)} ${d1(foot.y)}`, 13 * legS) +
      `<ellipse cx="${foot.x}" cy="${foot.y}" rx="${15 * shape.feet}" ry="${8 * shape.feet}" fill="${pal.dark}"/></g>`
    )
  })
  const right = shoulder(figure, 1)
  return {
    legs: ghost ? '' : legs.join(''),
    arms: arms.join(''),
    hand: { x: right.x + 0.16 * length, y: right.y + length },
  }
}

/** Grey whiskers and a grey tuft: faint on a mature pet, full on a senior. */
export function ageMarks({ stage, hR, hY }: Figure): string {
  const age = { senior: 1, mature: 0.5 }[stage]
  return age
    ? `<g fill="#E8E2DA" opacity="${0.95 * age}"><circle cx="100" cy="${hY - 0.94 * hR}" r="${7 * age}"/></g>`
    : ''
}
