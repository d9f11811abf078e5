import { $, h } from '../core/dom'
import { wantsLessMotion } from '../core/motion'

/** Where the shell stood in the nest, and the light that has broken out of it. */
let shell: DOMRect | null = null
let light: HTMLElement | null = null

export function putOutLight(): void {
  light?.remove()
  light = null
  shell = null
}

/** Light wells up out of the shell as it opens, `wait` milliseconds from now, until it hides it; then it waits for the newborn. */
export function lightUp(wait: number): void {
  const egg = $('#bp-egg')?.getBoundingClientRect()
  putOutLight()
  if (!egg || wantsLessMotion()) return
  shell = egg
  light = h('div', { cls: 'first-light', 'aria-hidden': 'true' }, '<i></i>')
  Object.assign(light.style, { left: `${egg.x + egg.width / 2}px`, top: `${egg.y + egg.height / 2}px` })
  light.style.setProperty('--egg', `${egg.height}px`)
  document.body.append(light)
  light.firstElementChild!.animate(
    [
      { opacity: 0, transform: 'translateY(-18%) scale(0.15)' },
      { opacity: 0.8, transform: 'translateY(-12%) scale(0.5)', offset: 0.25, easing: 'ease-in' },
      { opacity: 1, transform: 'scale(1)', offset: 0.5, easing: 'ease-out' },
      { opacity: 1, transform: 'scale(1.1)' },
    ],
    { delay: wait, duration: 1050, fill: 'both' },
  )
}

/** The card begins where the shell was, as large as it was; the light fades over it, and it glides to its place. */
export function comeOutOfLight(card: HTMLElement): void {
  const half = card.querySelector('.hatch-shell')?.getBoundingClientRect()
  const [from, glow] = [shell, light]
  light = null
  shell = null
  if (!glow) return
  // Not the part that grows: a second animation would set the first one back for a moment
  const fading = glow.animate([{ opacity: 1 }, { opacity: 0, transform: 'scale(1.4)' }], {
    delay: 250,
    duration: 700,
    easing: 'ease-in-out',
    fill: 'forwards',
  })
  fading.onfinish = () => glow.remove()
  if (!from || !half?.width) return
  const place = card.getBoundingClientRect()
  // The shell fills a good part of its picture
  const [x, y] = [half.x + half.width / 2, half.y + 0.46 * half.height]
  const start = `translate(${from.x + from.width / 2 - x}px, ${from.y + from.height / 2 - y}px) scale(${(from.height - 16) / (0.88 * half.height)})`
  card.classList.add('from-nest')
  card.style.transformOrigin = `${x - place.x}px ${y - place.y}px`
  card.animate(
    [
      { transform: start },
      { transform: start, offset: 0.36, easing: 'cubic-bezier(0.4, 0, 0.2, 1)' },
      { transform: 'none' },
    ],
    1400,
  )
}
