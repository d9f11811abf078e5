import { painting } from '../../art/painted/pictures'
import { sfx } from '../../audio/sound'
import { $, esc, h } from '../../core/dom'
import { wantsLessMotion } from '../../core/motion'
import { clamp } from '../../core/numbers'
import { t } from '../../core/texts'
import { backHTML, cardHTML, publicBacks } from './face'
import { follow } from './finger'
import { fly } from './flight'
import { layHand } from './hand-layout'
import { cardsText, fitting, type Open, ruleHint, whyNot } from './hints'
import { type Card, COLS, type Colour, canPlay, cardKey, isWild, owesCards, TURN_MS } from './rules'
import { closeChooser } from './wish'
import './cards.css'

export interface Rival {
  seat: number
  name: string
  count: number
  /** The address of the picture of its face. */
  face?: string
  /** What stands in the place of its cards, as markup: it has finished. */
  rest?: string | false
}

/** The table as one player sees it. */
export interface Sight {
  open: Open
  hand: readonly Card[]
  deckCount: number
  rivals: readonly Rival[]
  /** This player may act now. */
  active: boolean
  /** Who is to move, in words. */
  turn: string
  /** Whose hand it is, in words; at the table of one phone the turn says it already. */
  own: string
  ownFace?: string
  turnMs: number
  /** News for everybody, as markup. */
  banner?: string
}

/** What the player does at the table, each in the turn that was seen. */
interface Deeds {
  draw(turnId: number): void
  play(index: number, turnId: number): void
}

/** Cards that stay to be seen under the top one. */
const UNDER = 3

/** How long a card flies from the pile, and how much later the next one starts, in milliseconds. */
const DEALT = 470
const BETWEEN = 70

const THUMP = [{ transform: 'scale(1)' }, { transform: 'scale(.95)' }, { transform: 'scale(1)' }]
const SHAKE = [0, -7, 7, -5, 5, 0].map(x => ({ translate: `${x}px` }))

const lay = (element: HTMLElement | null | undefined, name: string) => {
  if (element) element.style.backgroundImage = painting(name)
}

/** The empty table, seen around the start card. */
export function showPlace(): void {
  const place = $('#gamearea > .gamebackdrop')
  lay(place, 'game-cards-table')
  lay(place?.querySelector<HTMLElement>('.gb-mid'), 'game-cards-felt')
}

const write = (element: HTMLElement, text: string) => {
  if (element.textContent !== text) element.textContent = text
}

const markup = new WeakMap<HTMLElement, string>()
const draw = (element: HTMLElement, html: string) => {
  if (markup.get(element) === html) return
  markup.set(element, html)
  element.innerHTML = html
}

/** A card of the hand, and the button that shows it. */
interface Held {
  card: Card
  element: HTMLElement
}

/** The card table on the screen. It stays the same element from the deal to the end, and only changes what differs. */
export class CardTable {
  readonly root: HTMLElement
  readonly deeds: Deeds
  readonly parts: Record<
    | 'banner'
    | 'rivals'
    | 'pile'
    | 'discard'
    | 'fits'
    | 'turn'
    | 'timer'
    | 'owed'
    | 'hint'
    | 'own'
    | 'label'
    | 'hand'
    | 'fan',
    HTMLElement
  >
  sight!: Sight
  held: Held[] = []
  card = { width: 72, height: 105 }

  constructor(place: HTMLElement, deeds: Deeds) {
    this.deeds = deeds
    this.root = h(
      'div',
      { cls: 'card-table' },
      `<p class="card-banner" role="status" data-part="banner"></p><div data-part="rivals"></div>
      <div class="felt">
        <div class="draw"><button type="button" id="uno-drawpile" data-part="pile"><span>${backHTML()}</span><b></b></button>
          <span class="owed" data-part="owed"></span></div>
        <div class="discard"><div data-part="discard" aria-live="polite"></div><span class="card-fits" data-part="fits"></span></div></div>
      <div class="me"><img alt="" data-part="own">
        <p class="whose"><b data-part="turn" data-card-turn-label></b> <small data-card-hand-label data-part="label"></small></p>
        <p class="card-hint" role="status" data-part="hint"></p>
        <span id="uno-turn-timer" role="timer" data-part="timer"></span></div>
      <div class="card-own-hand" data-part="hand"><div data-part="fan"></div></div>`,
    )
    lay(this.root, 'game-cards-table')
    lay(this.root.querySelector<HTMLElement>('.felt'), 'game-cards-felt')
    const parts = [...this.root.querySelectorAll<HTMLElement>('[data-part]')]
    this.parts = Object.fromEntries(parts.map(part => [part.dataset.part, part])) as typeof this.parts
    place.replaceChildren(this.root)
    this.parts.pile.onclick = () => this.deeds.draw(this.sight.open.turnId)
    follow(this.parts.hand, index => this.choose(index))
    this.measure()
    new ResizeObserver(() => this.measure()).observe(this.root)
  }

  /** A card of the hand was tapped, or thrown. */
  choose(index: number): void {
    const { active, open, hand } = this.sight
    if (!active || !hand[index]) return
    if (canPlay(open, hand[index])) this.deeds.play(index, open.turnId)
    else this.refuse(index)
  }

  /** The card shakes its head, and what lies on the table shows what it would take. */
  refuse(index: number): void {
    const { open, hand } = this.sight
    this.say(whyNot(open, hand[index]), 'no')
    for (const element of [this.held[index].element.firstElementChild!, this.parts.fits]) {
      const by = element === this.parts.fits ? [{ scale: 1 }, { scale: 1.25 }, { scale: 1 }] : SHAKE
      element.animate(by, { duration: 380, easing: 'ease-in-out' })
    }
  }

  /** A line about what happens; without one, the rules of this turn. */
  say(text?: string, kind = ''): void {
    const { hint } = this.parts
    write(hint, text ?? ruleHint(this.sight.open))
    hint.dataset.kind = kind
  }

  /** Shows the table; what still has to fly there, the top card or the new ones of the hand, waits for it. */
  show(sight: Sight, flying: 'top' | 'new' | '' = ''): void {
    // The match goes on; a tap is meant for what was seen
    this.sight = { ...sight, open: { ...sight.open } }
    closeChooser(this.root, sight.open.turnId)
    this.showRivals()
    if (flying !== 'top') this.showTop()
    this.showTurn()
    this.showHand()
    if (flying !== 'new') for (const { element } of this.fresh()) element.classList.remove('fresh')
    this.say()
  }

  showRivals(): void {
    const { rivals, open, banner = '' } = this.sight
    const few = rivals.length === 1
    const shown = rivals.map(({ seat, name, count, face, rest }) => {
      const picture = face ? `<img src="${esc(face)}" alt="">` : ''
      const label = few
        ? `${esc(name)} <small>${cardsText(count)}</small>`
        : `<span>${esc(name)}</span>${rest ? '' : `: ${count}`}`
      return `<div class="rival${seat === open.cur ? ' turn' : ''}${rest ? ' done' : ''}" data-seat="${seat}">${picture}<b>${label}</b>${rest ? `<small>${rest}</small>` : publicBacks(count)}</div>`
    })
    draw(this.parts.rivals, shown.join(''))
    this.parts.rivals.dataset.count = String(rivals.length)
    draw(this.parts.banner, banner)
  }

  showTop(): void {
    const { open } = this.sight
    const { fits, discard } = this.parts
    const last = discard.lastElementChild as HTMLElement | null
    if (last?.dataset.key !== cardKey(open.top)) this.putOnTop(open.top)
    draw(fits, fitting(open))
    fits.style.setProperty('--tone', COLS[isWild(open.top) ? (open.wish ?? 'r') : (open.top.c as Colour)])
  }

  /** Lays a card on the others; some of them can still be seen. */
  putOnTop(card: Card): void {
    const { discard } = this.parts
    const laid = h('div', { cls: 'laid' }, cardHTML(card, false, undefined, true))
    laid.dataset.key = cardKey(card)
    laid.style.setProperty('--lean', `${this.leanOf(card)}deg`)
    discard.append(laid)
    while (discard.childElementCount > UNDER) discard.firstElementChild!.remove()
  }

  /** A flying card has reached the pile. */
  land(card: Card): void {
    this.putOnTop(card)
    this.showTop()
    sfx('land')
    if (!wantsLessMotion()) this.parts.discard.animate(THUMP, { duration: 240, easing: 'ease-out' })
  }

  /** How crookedly a card is laid in this turn, in degrees. */
  leanOf(card: Card): number {
    const key = [...`${cardKey(card)} ${this.sight.open.turnId}`]
    return (key.reduce((sum, sign) => sum * 7 + sign.charCodeAt(0), 3) % 19) - 9
  }

  /** What a card does spreads from the pile as its sign. */
  bloom(sign: string): void {
    if (!sign || wantsLessMotion()) return
    const bloom = h('i', { cls: 'card-bloom' }, sign)
    this.parts.discard.after(bloom)
    setTimeout(() => bloom.remove(), 700)
  }

  /** The cards that are new in the hand, before they have flown there. */
  fresh = () => this.held.filter(({ element }) => element.classList.contains('fresh'))

  placeOfPile = () => this.parts.pile.firstElementChild!.getBoundingClientRect()
  placeOfTop = () => this.parts.discard.getBoundingClientRect()

  placeOfCard(card: Card): DOMRect {
    const same = this.held.filter(held => cardKey(held.card) === cardKey(card)).map(({ element }) => element)
    const chosen = same.find(({ classList }) => classList.contains('held')) ?? same[0]
    return (chosen?.firstElementChild ?? this.parts.hand).getBoundingClientRect()
  }

  placeOfRival(seat: number): DOMRect {
    const rival = this.parts.rivals.querySelector(`[data-seat="${seat}"]`)
    return (
      rival?.querySelector('.card-backs i:last-child') ??
      rival ??
      this.parts.rivals
    ).getBoundingClientRect()
  }

  /** Cards of the hand come from the pile, one after another. */
  deal(cards = this.held): void {
    const from = this.placeOfPile()
    cards.forEach(({ card, element }, i) => {
      element.classList.add('fresh')
      fly(this.root, {
        from,
        to: element.getBoundingClientRect(),
        faceDown: true,
        front: cardHTML(card, false, undefined, true),
        ms: DEALT,
        delay: BETWEEN * i,
        landed: () => element.classList.remove('fresh'),
      })
    })
  }

  /** Another player draws. */
  dealTo(seat: number, count: number): void {
    const [from, to] = [this.placeOfPile(), this.placeOfRival(seat)]
    for (let i = 0; i < count; i++) fly(this.root, { from, to, ms: DEALT, delay: BETWEEN * i })
  }

  /** Whose turn it is, how long, and what is owed. */
  showTurn(): void {
    const { open, deckCount, active, turn, own, ownFace, hand } = this.sight
    const { pile, owed, label, own: face } = this.parts
    const owes = owesCards(open)
    write(this.parts.turn, turn)
    this.root.dataset.turn = active ? 'mine' : 'other'
    this.showTime()
    owed.hidden = !owes
    write(owed, owes ? t('uno_penalty', { n: open.pendingDraw }) : '')
    write(pile.querySelector('b')!, String(deckCount))
    pile.style.setProperty('--thick', String(Math.min(1, deckCount / 24)))
    const canFit = hand.some(card => canPlay(open, card))
    pile.classList.toggle('due', active && !canFit)
    pile.ariaLabel = owes ? t('uno_take', { n: open.pendingDraw }) : t('uno_drawlbl')
    pile.toggleAttribute('disabled', !active)
    draw(
      label,
      own
        ? `${esc(own)} · ${cardsText(hand.length)}`
        : `<span class="unseen">${esc(turn)} · </span>${cardsText(hand.length)}`,
    )
    face.hidden = !ownFace
    if (ownFace && face.getAttribute('src') !== ownFace) face.setAttribute('src', ownFace)
  }

  showTime(turnMs = this.sight.turnMs): void {
    const { timer } = this.parts
    const { active } = this.sight
    const left = Math.max(0, Math.ceil(turnMs / 1000))
    const text = String(left)
    timer.hidden = !active
    if (timer.textContent === text) return
    timer.innerHTML = `<b>${text}</b>`
    timer.ariaLabel = t('uno_timer', { n: left })
    timer.classList.toggle('soon', left <= 10)
    timer.style.setProperty('--left', String(turnMs / TURN_MS))
  }

  /** Keeps the elements of the cards that stay: they move together, and only new ones are drawn. */
  showHand(): void {
    const { hand, open, active } = this.sight
    const free = [...this.held]
    this.held = hand.map((card, index) => {
      const at = free.findIndex(held => cardKey(held.card) === cardKey(card))
      const held = at < 0 ? this.take(card) : free.splice(at, 1)[0]
      const { element } = held
      element.dataset.ci = String(index)
      const fits = active && canPlay(open, card)
      element.classList.toggle('fits', fits)
      element.ariaDisabled = fits ? null : 'true'
      return held
    })
    for (const { element } of free) element.remove()
    this.lay()
  }

  take(card: Card): Held {
    const element = h('div', {}, cardHTML(card, false, 0)).firstElementChild as HTMLElement
    element.classList.add('fresh')
    return { card, element }
  }

  lay(): void {
    const { hand, fan } = this.parts
    const isWide = this.root.classList.contains('wide')
    const { places, width, height } = layHand(this.held.length, hand.clientWidth, isWide ? 1 : 3, this.card)
    Object.assign(fan.style, { width: `${width}px`, height: `${height}px` })
    hand.classList.toggle('scrolls', width > hand.clientWidth + 1)
    places.forEach(({ x, y, lean }, i) => {
      const { element } = this.held[i]
      const { style } = element
      style.transform = `translate(${x.toFixed(1)}px,${y.toFixed(1)}px) rotate(${lean.toFixed(1)}deg)`
      style.zIndex = String(i)
      // A new card is in its place from the start; only the others move
      if (!element.isConnected) fan.append(element)
    })
  }

  measure(): void {
    const { clientWidth: width, clientHeight: height } = this.root
    if (!width) return
    const large = clamp(height * 0.235, 50, 124)
    // Faces and words need room beside the felt; on a low page there is none above it
    const isWide = width > height && (height < 400 || width - large * 4.4 > 280)
    const size = isWide ? large : clamp(Math.min(width * 0.235, height * 0.125), 52, 124)
    this.card = { width: size, height: size * 1.46 }
    this.root.classList.toggle('wide', isWide)
    this.root.style.setProperty('--card', `${size.toFixed(1)}px`)
    this.lay()
  }
}
