import { h } from '../../core/dom'
import { wantsLessMotion } from '../../core/motion'
import { backHTML } from './face'

export interface Flight {
  from: DOMRect
  to: DOMRect
  /** The front as markup; without one only the back is ever seen. */
  front?: string
  /** Which side is up at the start; it is the front at the end, when there is one. */
  faceDown?: boolean
  ms: number
  delay?: number
  /** How far it leans when it has landed, in degrees. */
  lean?: number
  landed?(): void
}

/** One card's way over the table: it is lifted, turned in the air, and drops. */
export function fly(table: HTMLElement, flight: Flight): void {
  const { from, to, front, faceDown, ms, delay = 0, lean = 0, landed } = flight
  if (wantsLessMotion()) {
    landed?.()
    return
  }
  const home = table.getBoundingClientRect()
  const card = h('div', {
    cls: 'flying-card',
    'aria-hidden': 'true',
    style: `left:${to.left - home.left}px;top:${to.top - home.top}px;width:${to.width}px;height:${to.height}px`,
  })
  card.innerHTML = `<i></i><span>${front ? `<b>${front}</b>` : ''}<u>${backHTML()}</u></span>`
  table.append(card)
  const [x, y] = [
    from.left + from.width / 2 - to.left - to.width / 2,
    from.top + from.height / 2 - to.top - to.height / 2,
  ]
  const size = from.width / to.width
  const high = to.height * 0.2
  const at = (part: number, up: number, scale: number, turn: number) =>
    `translate(${(x * part).toFixed(1)}px,${(y * part - up).toFixed(1)}px) rotate(${turn.toFixed(1)}deg) scale(${scale.toFixed(3)})`
  const tilt = Math.max(-14, Math.min(14, -x / 12))
  const options = { duration: ms, delay, fill: 'both' as const }
  const moved = card.animate(
    [
      { transform: at(1, 0, size, 0), easing: 'cubic-bezier(.3,0,.5,1)' },
      {
        transform: at(0.86, high * 0.7, size * 1.12, tilt * 0.5),
        offset: 0.2,
        easing: 'cubic-bezier(.4,0,.5,1)',
      },
      { transform: at(0.04, high, 1.2, lean + tilt * 0.4), offset: 0.74, easing: 'cubic-bezier(.7,0,1,.8)' },
      { transform: at(0, 0, 0.97, lean), offset: 0.93 },
      { transform: at(0, 0, 1, lean) },
    ],
    options,
  )
  const shade = card.querySelector('i')!
  shade.animate(
    [
      { transform: 'none', opacity: 0.2 },
      { transform: 'translate(8%,22%) scale(.96)', opacity: 0.5, offset: 0.3 },
      { transform: 'translate(8%,22%) scale(.96)', opacity: 0.5, offset: 0.74 },
      { transform: 'none', opacity: 0.2, offset: 0.93 },
      { transform: 'none', opacity: 0.2 },
    ],
    options,
  )
  const [first, last] = [faceDown || !front ? 180 : 0, front ? 0 : 180]
  card
    .querySelector('span')!
    .animate(
      [
        { transform: `rotateY(${first}deg)` },
        { transform: `rotateY(${first}deg)`, offset: 0.24 },
        { transform: `rotateY(${last}deg)`, offset: 0.66 },
        { transform: `rotateY(${last}deg)` },
      ],
      options,
    )
  moved.onfinish = () => {
    landed?.()
    card.remove()
  }
}

/** Stops what flies, or lets it go on. */
export function holdFlights(table: Element, hold: boolean): void {
  for (const card of table.querySelectorAll('.flying-card')) {
    for (const animation of card.getAnimations({ subtree: true })) {
      if (hold) animation.pause()
      else animation.play()
    }
  }
}
