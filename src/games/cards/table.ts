import { PetArt } from '../../art/painted/pictures'
import { esc, h } from '../../core/dom'
import { wantsLessMotion } from '../../core/motion'
import { clamp } from '../../core/numbers'
import { LANG, t, tx } from '../../core/texts'
import { backHTML, cardHTML, colourName, publicBacks, signHTML, valueHTML } from './face'
import { follow } from './finger'
import { fly } from './flight'
import { layHand } from './hand-layout'
import {
  type Card,
  COLS,
  type Colour,
  canPlay,
  cardKey,
  isCounter,
  isWild,
  owesCards,
  type Table,
} from './rules'
import { closeChooser } from './wish'
import './cards.css'

/** What lies open on the table, and whose turn it is. */
export type Open = Pick<Table, 'top' | 'wish' | 'cur' | 'turnId' | 'turnPhase' | 'pendingDraw'>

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
export interface Deeds {
  draw(turnId: number): void
  play(index: number, turnId: number): void
}

const CARDS = { de: 'Karten', en: 'cards' }
const CARD = { de: 'Karte', en: 'card' }
const COUNTER = {
  de: ['Mit ', ' kontern oder ', ' Karten ziehen.'],
  en: ['Counter with ', ' or draw ', ' cards.'],
}
const MATCH = {
  de: 'Farbe, Zahl oder Symbol passend ablegen · +2 und +4 nie mischen.',
  en: 'Match colour, number or symbol · never mix +2 and +4.',
}
/** Cards that stay to be seen under the top one. */
const UNDER = 3

export const cardsText = (count: number) => `${count} ${tx(count === 1 ? CARD : CARDS)}`

/** What may be done in this turn. */
export function ruleHint(open: Open): string {
  if (!owesCards(open)) return tx(MATCH)
  const [before, between, after] = COUNTER[LANG]
  return `${before}${open.top.v}${between}${open.pendingDraw}${after}`
}

const MIXED = { de: '+2 und +4 passen nie aufeinander.', en: '+2 and +4 never go on each other.' }
const NEEDED = { de: ['Hier passt nur ', ' oder '], en: ['Only ', ' or '] }
const FITS = { de: '.', en: ' fits here.' }

/** Why a card can't be played now. */
export function whyNot(open: Open, card: Card): string {
  if (owesCards(open)) return ruleHint(open)
  if (isCounter(card) && isCounter(open.top)) return tx(MIXED)
  const colour = isWild(open.top) ? open.wish : (open.top.c as Colour)
  const [only, or] = NEEDED[LANG]
  return only + (colour ? colourName(colour) : '') + (isWild(open.top) ? '' : or + open.top.v) + tx(FITS)
}

/** What fits on the top card, as signs: its colour or its value. */
function fitting(open: Open): string {
  const { top, wish } = open
  if (owesCards(open)) return valueHTML(top.v)
  if (isWild(top)) return wish ? `${signHTML(wish)}<b>${colourName(wish)}</b>` : ''
  return signHTML(top.c as Colour) + valueHTML(top.v)
}

const THUMP = [{ transform: 'scale(1)' }, { transform: 'scale(.95)' }, { transform: 'scale(1)' }]
const SHAKE = [0, -7, 7, -5, 5, 0].map(x => ({ translate: `${x}px` }))

/** How crookedly a card is laid; the same card of the same turn always alike. */
const leanOf = (key: string) => ([...key].reduce((sum, sign) => sum * 7 + sign.charCodeAt(0), 3) % 19) - 9

const pictureOf = (name: string) => new URL(PetArt.url(name), document.baseURI).href

const write = (element: HTMLElement, text: string) => {
  if (element.textContent !== text) element.textContent = text
}

const markup = new WeakMap<HTMLElement, string>()
const draw = (element: HTMLElement, html: string) => {
  if (markup.get(element) === html) return
  markup.set(element, html)
  element.innerHTML = html
}

interface Held {
  key: string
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
  resized: ResizeObserver

  constructor(place: HTMLElement, deeds: Deeds) {
    this.deeds = deeds
    this.root = h(
      'div',
      { cls: 'card-table' },
      `<p class="card-banner" role="status" data-part="banner"></p><div data-part="rivals"></div>
      <div class="felt" style="background-image:url('${pictureOf('game-cards-felt')}')">
        <div class="draw"><button type="button" id="uno-drawpile" data-part="pile"><span>${backHTML()}</span><b></b></button>
          <span class="owed" data-part="owed"></span></div>
        <div class="discard"><div data-part="discard"></div><span class="card-fits" data-part="fits"></span></div></div>
      <div class="me"><img alt="" data-part="own">
        <p class="whose"><b data-part="turn" data-card-turn-label></b> <small data-card-hand-label data-part="label"></small></p>
        <p class="card-hint" role="status" data-part="hint"></p>
        <span id="uno-turn-timer" role="timer" data-part="timer"></span></div>
      <div class="card-own-hand" data-part="hand"><div data-part="fan"></div></div>`,
    )
    this.root.style.backgroundImage = `url('${pictureOf('game-cards-table')}')`
    const parts = [...this.root.querySelectorAll<HTMLElement>('[data-part]')]
    this.parts = Object.fromEntries(parts.map(part => [part.dataset.part, part])) as typeof this.parts
    place.replaceChildren(this.root)
    this.parts.pile.onclick = () => this.deeds.draw(this.sight.open.turnId)
    follow(this.parts.hand, index => this.choose(index))
    this.resized = new ResizeObserver(() => this.measure())
    this.resized.observe(this.root)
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
    this.sight = sight
    closeChooser(this.root, sight.open.turnId)
    this.showRivals()
    if (flying !== 'top') this.showTop(sight.open.top)
    this.showTurn()
    this.showHand()
    if (flying !== 'new') for (const element of this.fresh()) element.classList.remove('fresh')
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

  /** Lays a card on top; what lay there stays under it. */
  showTop(card: Card): void {
    const { discard } = this.parts
    const key = `${cardKey(card)} ${this.sight.open.turnId}`
    const last = discard.lastElementChild as HTMLElement | null
    if (last && last.dataset.key === cardKey(card)) return
    const top = h('div', { cls: 'laid' }, cardHTML(card, false, undefined, true))
    top.dataset.key = cardKey(card)
    top.style.setProperty('--lean', `${last ? leanOf(key) : 4}deg`)
    discard.append(top)
    while (discard.childElementCount > UNDER) discard.firstElementChild!.remove()
    this.showFitting()
  }

  showFitting(): void {
    const { open } = this.sight
    const { fits } = this.parts
    draw(fits, fitting(open))
    fits.style.setProperty('--tone', COLS[isWild(open.top) ? (open.wish ?? 'r') : (open.top.c as Colour)])
  }

  /** A flying card has reached the pile. */
  land(card: Card): void {
    this.showTop(card)
    if (!wantsLessMotion()) this.parts.discard.animate(THUMP, { duration: 240, easing: 'ease-out' })
  }

  nextLean = (card: Card) => leanOf(`${cardKey(card)} ${this.sight.open.turnId}`)

  /** A wished colour spreads from the pile, in its own shape. */
  bloom(colour: Colour): void {
    if (wantsLessMotion()) return
    const sign = h('i', { cls: 'card-bloom' }, signHTML(colour))
    this.parts.discard.after(sign)
    setTimeout(() => sign.remove(), 700)
  }

  /** The cards that are new in the hand, before they have flown there. */
  fresh = () => this.held.map(({ element }) => element).filter(({ classList }) => classList.contains('fresh'))

  placeOfPile = () => this.parts.pile.firstElementChild!.getBoundingClientRect()
  placeOfTop = () => this.parts.discard.getBoundingClientRect()

  placeOfCard(card: Card): DOMRect {
    const same = this.held.filter(({ key }) => key === cardKey(card)).map(({ element }) => element)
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

  /** The first cards come from the pile, one after another. */
  deal(): void {
    const from = this.placeOfPile()
    this.held.forEach(({ element }, i) => {
      element.classList.add('fresh')
      const landed = () => element.classList.remove('fresh')
      const front = element.innerHTML
      const to = element.getBoundingClientRect()
      fly(this.root, { from, to, front, faceDown: true, ms: 480, delay: 75 * i, landed })
    })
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
    pile.style.setProperty('--thick', String(Math.min(6, Math.ceil(deckCount / 7))))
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
    timer.style.setProperty('--left', String(turnMs / 45000))
  }

  /** Keeps the elements of the cards that stay: they move together, and only new ones are drawn. */
  showHand(): void {
    const { hand, open, active } = this.sight
    const free = [...this.held]
    this.held = hand.map((card, index) => {
      const key = cardKey(card)
      const at = free.findIndex(held => held.key === key)
      const held = at < 0 ? this.take(card, key) : free.splice(at, 1)[0]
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

  take(card: Card, key: string): Held {
    const element = h('div', {}, cardHTML(card, false, 0)).firstElementChild as HTMLElement
    element.classList.add('fresh')
    this.parts.fan.append(element)
    return { key, element }
  }

  lay(): void {
    const { hand, fan } = this.parts
    const isWide = this.root.clientWidth > this.root.clientHeight
    const { places, width, height } = layHand(this.held.length, hand.clientWidth, isWide ? 1 : 3, this.card)
    Object.assign(fan.style, { width: `${width}px`, height: `${height}px` })
    hand.classList.toggle('scrolls', width > hand.clientWidth + 1)
    places.forEach(({ x, y, lean }, i) => {
      const { style } = this.held[i].element
      style.transform = `translate(${x.toFixed(1)}px,${y.toFixed(1)}px) rotate(${lean.toFixed(1)}deg)`
      style.zIndex = String(i)
    })
  }

  measure(): void {
    const { clientWidth: width, clientHeight: height } = this.root
    if (!width || !this.sight) return
    const isWide = width > height
    const size = isWide
      ? clamp(height * 0.235, 50, 124)
      : clamp(Math.min(width * 0.235, height * 0.125), 52, 124)
    this.card = { width: size, height: size * 1.46 }
    this.root.classList.toggle('wide', isWide)
    this.root.style.setProperty('--card', `${size.toFixed(1)}px`)
    this.lay()
  }
}
