/** So far a finger moves until it is clear what it wants, in pixels. */
const MEANT = 16

/**
 * Lets a finger feel its way through a hand of cards that cover each other. The card under it rises; whoever slides
 * along gets the next one, whoever pulls upwards keeps it. The card is chosen when the finger leaves the glass, and
 * none when it does so below the hand.
 */
export function follow(hand: HTMLElement, choose: (index: number) => void): void {
  let held: HTMLElement | null = null
  let pointer = -1
  let from = [0, 0]
  let way: 'pull' | 'slide' | '' = ''

  const hold = (card: HTMLElement | null) => {
    if (held === card) return
    held?.classList.remove('held')
    held?.style.removeProperty('--pull')
    held = card
    held?.classList.add('held')
  }
  /** The card that is seen there when none is held: of those that cover each other, the last. */
  const under = ({ clientX, clientY }: PointerEvent): HTMLElement | null => {
    const there = document.elementsFromPoint(clientX, clientY) as HTMLElement[]
    const cards = there.filter(element => element.dataset.ci && hand.contains(element))
    return cards.sort((a, b) => Number(b.dataset.ci) - Number(a.dataset.ci))[0] ?? null
  }
  const letGo = () => {
    pointer = -1
    hold(null)
  }

  hand.addEventListener('pointerdown', event => {
    const card = under(event)
    if (pointer >= 0 || event.button || !card) return
    pointer = event.pointerId
    from = [event.clientX, event.clientY]
    way = ''
    hand.setPointerCapture(pointer)
    hold(card)
  })
  hand.addEventListener('pointermove', event => {
    if (event.pointerId !== pointer) return
    const [side, up] = [event.clientX - from[0], from[1] - event.clientY]
    if (!way && Math.hypot(side, up) > MEANT) way = up > Math.abs(side) ? 'pull' : 'slide'
    const isBelow = event.clientY > hand.getBoundingClientRect().bottom
    if (isBelow) hold(null)
    else if (way === 'slide') hold(under(event) ?? held)
    if (way === 'pull') held?.style.setProperty('--pull', `${Math.min(0, -up).toFixed(0)}px`)
  })
  hand.addEventListener('pointerup', event => {
    if (event.pointerId !== pointer) return
    if (held) choose(Number(held.dataset.ci))
    letGo()
  })
  hand.addEventListener('pointercancel', letGo)
  // The keyboard and helping devices send a click without a finger
  hand.addEventListener('click', event => {
    const card = (event.target as Element).closest<HTMLElement>('[data-ci]')
    if (card && !event.detail) choose(Number(card.dataset.ci))
  })
}
