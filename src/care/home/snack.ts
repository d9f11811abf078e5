import { $, h } from '../../core/dom'
import { wantsLessMotion } from '../../core/motion'
import { itemIcon } from '../../economy/item-icon'
import { group } from './pet-parts'
import './snack.css'

/** Parts of the time for which the pet eats; what is left is for chewing. */
const [FLIGHT, MEAL] = [0.22, 0.63]
const CRUMBS = 520
/** How much of the food is gone before each bite, in percent of its height. */
const BITES = [0, 34, 64]

/** What is left below the marks of the teeth. */
function rest(gone: number): string {
  const edge = Array.from({ length: 13 }, (_, i) => {
    const tooth = Math.abs(Math.sin((i * Math.PI) / 4))
    return `${((100 * i) / 12).toFixed(1)}% ${gone ? (gone - 12 + 12 * tooth).toFixed(1) : 0}%`
  })
  return `polygon(${edge.join()}, 100% 100%, 0% 100%)`
}

/** Three bites, each with its crumbs. */
function eat(snack: HTMLElement, lasts: number): void {
  // Each bite pulls a little, then the teeth are through
  const bites = BITES.flatMap((gone, i): Keyframe[] => {
    const [clipPath, from, to] = [rest(gone), i / BITES.length, (i + 1) / BITES.length]
    return [
      { clipPath, translate: `0 ${-0.6 * gone}%`, offset: from },
      { clipPath, translate: `0 ${-0.6 * gone}%`, offset: from + 0.14, easing: 'ease-in' },
      { clipPath, translate: `0 ${-0.6 * gone - 10}%`, offset: to },
    ]
  })
  const food = snack.firstElementChild!
  food.animate(bites, lasts).onfinish = () => food.remove()
  for (let i = 1; i <= BITES.length; i++) {
    const crumbs = h('b')
    snack.append(crumbs)
    const turn = `rotate(${60 * i}deg)`
    const fall = crumbs.animate(
      [
        { opacity: 1, transform: `translateY(-40%) scale(0.5, 0.6) ${turn}`, easing: 'ease-in' },
        { opacity: 1, transform: `translateY(30%) scale(1.25) ${turn}`, offset: 0.6 },
        { opacity: 0, transform: `translateY(110%) scale(1.4) ${turn}` },
      ],
      { duration: CRUMBS, delay: (i / BITES.length) * lasts },
    )
    if (i === BITES.length) fall.onfinish = () => snack.remove()
  }
}

/** The food flies from its tile to the mouth, and goes in three bites, while the pet eats for so many milliseconds. */
export function serve(id: string, lasts: number): void {
  const from = $(`#dlg [data-f="${CSS.escape(id)}"] > :is(svg, img)`)?.getBoundingClientRect()
  const wrap = $('#petwrap')
  const pet = wrap?.getBoundingClientRect()
  if (!from || !wrap || !pet?.width || wantsLessMotion()) return
  const snack = h('i', { cls: 'snack', 'aria-hidden': 'true' }, `<span>${itemIcon(id, 52)}</span>`)
  /** Below the mouth of a pet that is so wide. */
  const hold = (left: number, top: number, wide: number): [number, number, number] => {
    const size = 0.3 * wide
    const mouth = (Number(group('mouthg')?.dataset.my ?? 120) / 200) * wide
    const [x, y] = [left + wide / 2, top + mouth + 0.42 * size]
    Object.assign(snack.style, { left: `${x}px`, top: `${y}px`, width: `${size}px`, height: `${size}px` })
    return [x, y, size]
  }
  const [x, y, size] = hold(pet.left, pet.top, pet.width)
  document.body.append(snack)
  const [dx, dy] = [from.x + from.width / 2 - x, from.y + from.height / 2 - y]
  const high = Math.min(-0.5 * size, 0.2 * dy)
  const flight = snack.animate(
    [
      {
        transform: `translate(${dx}px, ${dy}px) scale(${from.width / size})`,
        easing: 'cubic-bezier(0.3, 0, 0.6, 1)',
      },
      { transform: `translate(${0.35 * dx}px, ${high}px) scale(1.25)`, offset: 0.7, easing: 'ease-in' },
      { transform: 'none' },
    ],
    FLIGHT * lasts,
  )
  flight.onfinish = () => {
    hold(0, 0, wrap.offsetWidth)
    // From now on it moves with the pet, until that is drawn with a full mouth no more
    wrap.append(snack)
    eat(snack, MEAL * lasts)
  }
}
