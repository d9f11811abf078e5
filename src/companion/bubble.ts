import { $ } from '../core/dom'
import { clamp } from '../core/numbers'

/** The page's element around the pet: its box, or the whole small window. */
export const petHost = () => $('#host') ?? document.body

const SPACE = 12
/** The tail of the bubble, and how far it stays from the bubble's corners. */
const CORNER = 30

const headTop = () =>
  ($('#bud-headg') ?? $('#bud-rig') ?? $('#buddy')!).getBoundingClientRect().top -
  petHost().getBoundingClientRect().top

/** As wide as its words: lines of even length would else leave room at both sides. */
function hug(bubble: HTMLElement): void {
  bubble.style.width = ''
  const words = bubble.firstElementChild as HTMLElement | null
  if (words) bubble.style.width = `${words.offsetWidth + 33}px`
}

/** How far words of that half width go aside: no part leaves the page or hides the clock. */
function asideFor(half: number): number {
  const around = petHost().getBoundingClientRect()
  const middle = around.left + around.width / 2
  const clock = $('#clock')?.getBoundingClientRect()
  if (clock && around.top + headTop() < clock.bottom + 60) {
    const left = clock.left - SPACE - half - middle
    const right = clock.right + SPACE + half - middle
    // On an upright phone long words have room on neither side
    const room = innerWidth / 2 - half
    const [nearest] = [left, right]
      .filter(aside => Math.abs(middle + aside - innerWidth / 2) < room)
      .sort((a, b) => Math.abs(a) - Math.abs(b))
    if (left < 0 && right > 0 && nearest !== undefined) return nearest
  }
  return Math.max(0, half + 8 - middle) - Math.max(0, middle + half + 8 - innerWidth)
}

/**
 * Lets words hang just over the head, and the answers under them. They keep their place in the layout; on a lying phone
 * they make room for the clock.
 */
export function hang(): void {
  const host = petHost()
  const bubble = $('#bub')!
  const row = $('#qarow')
  hug(bubble)
  const below = bubble.offsetTop + bubble.offsetHeight + 10
  if (row && host.id) row.style.top = `${below}px`
  const lowest = row ?? bubble
  const under = row ? below - row.offsetTop : 0
  const aside = asideFor(Math.max(bubble.offsetWidth, lowest.offsetWidth) / 2)
  const drop = Math.max(0, headTop() - lowest.offsetTop - under - lowest.offsetHeight - SPACE)
  const reach = Math.max(0, bubble.offsetWidth / 2 - CORNER)
  const places = { aside, drop, under, tail: clamp(-aside, -reach, reach) }
  for (const [name, value] of Object.entries(places))
    host.style.setProperty(`--${name}`, `${Math.round(value)}px`)
}

/** The small window has another size, and the pet stands elsewhere in it. */
export function rehang(): void {
  if ($('#bub.on')) hang()
}

let hungAt = 0

/** Who talks while walking or falling past the clock: the words find their way around it, and back. */
export function carryWords(time: number): void {
  if (time - hungAt < 150 || !$('#clock') || !$('#bub.on')) return
  hungAt = time
  hang()
}

let hiding = 0

export function hideWords(): void {
  clearTimeout(hiding)
  $('#bub')!.classList.remove('on')
}

/** Shows words for so many milliseconds, or until others come. */
export function showWords(text: string, ms = 0): void {
  clearTimeout(hiding)
  const bubble = $('#bub')!
  const words = document.createElement('span')
  words.textContent = text
  bubble.replaceChildren(words)
  bubble.classList.add('on')
  hang()
  if (ms) hiding = window.setTimeout(hideWords, ms)
}
