import { sfx } from '../audio/sound'
import { addBond, addCoins } from '../care/rules/purse'
import { $, h } from '../core/dom'
import { ri, rnd } from '../core/random'
import { tx } from '../core/texts'
import { now, todayStr } from '../core/time'
import { diary } from '../garden/diary'
import { confetti } from '../shell/particles'
import { bubble } from '../shell/speech-bubble'
import { toast } from '../shell/toasts'
import { count } from '../state/counters'
import { activePet, S } from '../state/game-state'
import { during, markDirty } from '../state/save'
import { seconds } from './weather'

const SHOWN = 2500

const WISHED = { de: 'Heute schon gewünscht', en: 'Already wished today' }
const GRANTED = { de: 'Wunsch frei! +', en: 'Wish granted! +' }

const PICTURE =
  '<svg viewBox="0 0 64 64"><path d="M44 10L20 34" stroke="#FFF6D0" stroke-width="3" stroke-linecap="round" opacity=".8"/><circle cx="46" cy="9" r="9" fill="#FFF8E0" opacity=".35"/><circle cx="46" cy="9" r="4.5" fill="#FFF8E0"/></svg>'

/** In pixels, from where it appears to where it has faded: so far `shoot` in weather-layers.css moves it. */
const [LEFT, DOWN] = [140, 190]

/** Head and tail of the picture. */
const ENDS = [
  [46, 9],
  [20, 34],
]

/** A place in the sky from which it falls past all bars and buttons; none while something lies over the whole sky. */
function freePlace() {
  const stage = $('#stage')!
  const { left, top, width, height } = stage.getBoundingClientRect()
  const isInSight = (x: number, y: number) =>
    ENDS.every(([dx, dy]) => stage.contains(document.elementFromPoint(left + x + dx, top + y + dy)))
  for (let i = 0; i < 30; i++) {
    const [x, y] = [rnd(0.2, 0.7) * width, rnd(0.06, 0.26) * height]
    if ([0, 0.5, 1].every(k => isInSight(x - k * LEFT, y + k * DOWN))) return { x, y }
  }
}

const star = { element: null as HTMLElement | null, nextAt: 0, leaves: 0 }

export function clearStar(): void {
  clearTimeout(star.leaves)
  star.element?.remove()
  star.element = null
}

/** One wish a day comes true. */
function wish(day: string): void {
  clearStar()
  if (S.wishDay === day) {
    bubble(tx(WISHED), 2600)
    return
  }
  S.wishDay = day
  const coins = 25 + ri(0, 25)
  addCoins(coins)
  count(S, 'wishes')
  addBond(activePet(), 6)
  sfx('sparkle')
  confetti(50)
  toast(`${tx(GRANTED)}${coins}`, 'coin')
  diary('wish')
  markDirty()
}

/** On clear nights a star falls from time to time. */
export function shootStar(): void {
  if (!star.nextAt) star.nextAt = seconds(20, 60)
  if (star.element || now() < star.nextAt) return
  star.nextAt = seconds(45, 130)
  const place = freePlace()
  if (!place) return
  const day = todayStr()
  const createdAt = now()
  star.element = h('div', { cls: 'passing shootstar', style: `left:${place.x}px;top:${place.y}px` }, PICTURE)
  star.element.onpointerdown = event => {
    event.stopPropagation()
    during({ action: 'ambient-award', kind: 'wish', day, createdAt }, () => wish(day))
  }
  $('#wx')?.append(star.element)
  star.leaves = window.setTimeout(clearStar, SHOWN)
}
