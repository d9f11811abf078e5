/** A child taps twice or four times before it has read anything. */
const RESTS = 600
const RECENT = 1500
const AROUND = 34
const EDGE = 8

const finger = { x: 0, y: 0, at: Number.NEGATIVE_INFINITY }

function remember({ clientX: x, clientY: y }: PointerEvent): void {
  Object.assign(finger, { x, y, at: performance.now() })
}

/** Whether something has come up under the finger that has just tapped. */
export function isUnderFinger(answer: Element): boolean {
  const { x, y, at } = finger
  if (performance.now() - at > RECENT) return false
  const { left, right, top, bottom } = answer.getBoundingClientRect()
  return x > left - AROUND && x < right + AROUND && y > top - AROUND && y < bottom + AROUND
}

/** Moves a dialog so that an answer in it doesn't come up under the finger that has just tapped; without one, the answer itself. */
export function clearOfFinger(answer: HTMLElement, dialog?: HTMLElement): void {
  if (!isUnderFinger(answer)) return
  const { top, bottom } = answer.getBoundingClientRect()
  const { y } = finger
  const [down, up] = [Math.round(y + AROUND - top), Math.round(y - AROUND - bottom)]
  if (!dialog) {
    answer.style.marginTop = `${down}px`
    return
  }
  const room = dialog.getBoundingClientRect()
  const way = (down < -up ? [down, up] : [up, down]).find(
    by => room.top + by >= EDGE && room.bottom + by <= innerHeight - EDGE,
  )
  // On a low page it changes places with its neighbour
  if (way === undefined) answer.style.order = answer.previousElementSibling ? '-1' : '1'
  else dialog.style.translate = `0 ${way}px`
}

/** From when on an answer takes taps. */
const awake = new WeakMap<Element, number>()

/** An answer that can't be taken back takes no tap in its first moments. */
export function restAtFirst(answer: HTMLElement): void {
  answer.classList.add('resting')
  awake.set(answer, Number.POSITIVE_INFINITY)
  setTimeout(() => {
    answer.classList.remove('resting')
    awake.set(answer, performance.now())
  }, RESTS)
}

/** A key reaches also what rests, and on a busy phone a tap arrives late: what counts is when it was made. */
function refuseEarly(event: MouseEvent): void {
  const button = (event.target as Element).closest?.('button')
  if (button && event.isTrusted && event.timeStamp < (awake.get(button) ?? 0))
    event.stopImmediatePropagation()
}

export function install(): void {
  for (const moment of ['pointerdown', 'pointerup'] as const) {
    addEventListener(moment, remember, { capture: true, passive: true })
  }
  addEventListener('click', refuseEarly, { capture: true })
}
