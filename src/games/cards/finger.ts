/** So far a finger pulls a card up until it is thrown, in pixels. */
const THROWN = 26

/**
 * Lets a finger feel its way through a hand of covered cards: the card under it rises, and is chosen when the finger
 * leaves the glass, or throws it upwards. Whoever slides down out of the hand chooses nothing.
 */
export function follow(hand: HTMLElement, choose: (index: number) => void): void {
  let held: HTMLElement | null = null
  let pointer = -1
  let from = 0

  const hold = (card: HTMLElement | null) => {
    if (held === card) return
    held?.classList.remove('held')
    held?.style.removeProperty('--pull')
    held = card
    held?.classList.add('held')
  }
  const under = ({ clientX, clientY }: PointerEvent) =>
    document.elementFromPoint(clientX, clientY)?.closest<HTMLElement>('[data-ci]') ?? null
  const isIn = (card: HTMLElement | null) => (card && hand.contains(card) ? card : null)

  hand.addEventListener('pointerdown', event => {
    if (pointer >= 0 || event.button) return
    const card = isIn(under(event))
    if (!card) return
    pointer = event.pointerId
    from = event.clientY
    hand.setPointerCapture(pointer)
    hold(card)
  })
  hand.addEventListener('pointermove', event => {
    if (event.pointerId !== pointer) return
    const up = from - event.clientY
    // A card that is pulled out stays in the fingers; inside the hand the next one takes its place
    if (up < THROWN)
      hold(isIn(under(event)) ?? (event.clientY > hand.getBoundingClientRect().bottom ? null : held))
    held?.style.setProperty('--pull', `${Math.min(0, -up).toFixed(0)}px`)
  })
  hand.addEventListener('pointerup', event => {
    if (event.pointerId !== pointer) return
    pointer = -1
    const chosen = held
    if (chosen) choose(Number(chosen.dataset.ci))
    hold(null)
  })
  hand.addEventListener('pointercancel', () => {
    pointer = -1
    hold(null)
  })
  // The keyboard and helping devices send a click without a finger
  hand.addEventListener('click', event => {
    const card = (event.target as Element).closest<HTMLElement>('[data-ci]')
    if (card && !event.detail) choose(Number(card.dataset.ci))
  })
}
