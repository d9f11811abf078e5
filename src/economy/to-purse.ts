/*
 * Sends small icons flying from an element to the purse chips as a sign of what was given. It
 * changes no balance: flyToPurse picks how many icons each kind gets and when they start, and fly
 * animates each one and takes it away again.
 */
import { ic } from '../art/icons/interface'
import { $, h } from '../core/dom'
import { wantsLessMotion } from '../core/motion'
import { clamp } from '../core/numbers'
import './to-purse.css'

type Gain = 'coins' | 'stars' | 'marken'

/** The sign of each gain, and how many of them are seen at most. */
const SIGNS: readonly [gain: Gain, icon: string, most: number][] = [
  ['stars', 'star', 2],
  ['marken', 'ticket', 2],
  ['coins', 'coin', 7],
]

const FLIGHT = 780
const GAP = 70

function fly(icon: string, from: DOMRect, to: Element, delay: number): void {
  const sign = h('i', { cls: 'to-purse', 'aria-hidden': 'true' }, ic(icon))
  const goal = to.getBoundingClientRect()
  const [x, y] = [from.left + from.width / 2, from.top + from.height / 2]
  const [dx, dy] = [goal.left + 20 - x, goal.top + goal.height / 2 - y]
  Object.assign(sign.style, { left: `${x}px`, top: `${y}px` })
  document.body.append(sign)
  // Icons fan out by turns: the first swings 24 px to the left, the next, at a delay of 70, about
  // 30 px to the right. This works because delay is a multiple of GAP.
  const spread = x + ((delay / GAP) % 2 ? 1 : -1) * (24 + delay / 12)
  const aside = clamp(spread, 24, innerWidth - 24) - x
  const flight = sign.animate(
    [
      { transform: 'scale(0.4)', opacity: 0, easing: 'ease-out' },
      { transform: `translate(${aside}px, 26px) scale(1.35)`, opacity: 1, offset: 0.34, easing: 'ease-in' },
      { transform: `translate(${dx}px, ${dy}px) scale(0.8)`, opacity: 1 },
    ],
    { duration: FLIGHT, delay, fill: 'both' },
  )
  // The fill holds the icon at the chip after landing, so it has to be removed here.
  flight.onfinish = () => {
    sign.remove()
    to.animate([{ scale: 1 }, { scale: 1.14 }, { scale: 1 }], 180)
  }
}

/** What was given is seen on its way into the purse. */
export function flyToPurse(from: Element | null, gains: Readonly<Partial<Record<Gain, number>>>): void {
  const start = from?.getBoundingClientRect()
  if (!start?.width || wantsLessMotion()) return
  let delay = 0
  for (const [gain, icon, most] of SIGNS) {
    const chip = $(`#chip-${gain}`)
    if (!chip?.checkVisibility()) continue
    // The delay runs on across the kinds, so two stars and then a coin start at 0, 70 and 140 ms.
    for (let i = 0; i < Math.min(most, gains[gain] ?? 0); i++, delay += GAP) fly(icon, start, chip, delay)
  }
}
