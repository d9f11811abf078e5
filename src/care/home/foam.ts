import { STAGEP } from '../../art/stages'
import { $, h } from '../../core/dom'
import { wantsLessMotion } from '../../core/motion'
import { own } from '../../core/numbers'
import { barsEnd, comeNear, SPACE, stepBack } from './close-up'
import './foam.css'

/** Puffs on crown, cheeks and belly: how far from the middle of head or body, in its radii, and how wide. The face stays free. */
const HEAD = [
  [0, -1, 0.85],
  [-0.6, -0.8, 0.7],
  [0.62, -0.78, 0.74],
  [-1, -0.1, 0.6],
  [1, -0.02, 0.56],
]
const BODY = [
  [-0.7, -0.1, 0.62],
  [0.72, 0, 0.66],
  [-0.1, 0.35, 0.72],
  [0.45, 0.75, 0.5],
]
const DROPS = [38, 66, 50, 28, 75, 58, 44]

const BATH = 2100

/** Foam grows all over the pet that was washed, and water rinses it off. */
export function lather(stage: string): void {
  const wrap = $('#petwrap')
  if (!wrap || wantsLessMotion()) return
  const { headY, headR, bodyY, bodyW, bodyH } = own(STAGEP, stage) ?? STAGEP.adult
  const puff = (x: number, y: number, size: number, i: number) =>
    `<i style="left:${x / 2}%;top:${y / 2.15}%;--size:${size / 2}%;--at:${i * 60}ms"></i>`
  const puffs = [
    ...HEAD.map(([x, y, size]) => [100 + x * headR, headY + y * headR, size * headR]),
    ...BODY.map(([x, y, size]) => [100 + (x * bodyW) / 2, bodyY + (y * bodyH) / 2, size * headR]),
  ].map(([x, y, size], i) => puff(x, y, size, i))
  const drops = DROPS.map((x, i) => `<b style="left:${x}%;top:${30 + 11 * (i % 3)}%;--at:${i * 70}ms"></b>`)
  const foam = h('div', { cls: 'foam', 'aria-hidden': 'true' }, puffs.join('') + drops.join(''))
  wrap.append(foam)
  // One bends down to the pet, which keeps still in its bath, unless it has asked something or is ill
  const near =
    !$('#bubble[data-sticky], #qachips') &&
    comeNear(({ left, right, bottom }) => ({ left, right, top: barsEnd(), bottom: bottom + SPACE }), BATH)
  setTimeout(() => {
    foam.remove()
    if (near) stepBack(near)
  }, BATH)
}
