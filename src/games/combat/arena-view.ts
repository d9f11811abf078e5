import { ic } from '../../art/icons/interface'
import { petSVG } from '../../art/pet/pet'
import { esc, h } from '../../core/dom'
import { clamp } from '../../core/numbers'
import { t, tx } from '../../core/texts'
import { nameMeter } from '../../shell/meter'
import type { Emotion } from '../../shell/moment'
import { type ArenaRun, engineOf, fightOf, isBossFight } from './arena-engine'
import type { ArenaFight, ArenaPet } from './arena-fight'
import type { BossFight } from './boss'
import { FULL_FOCUS } from './damage'
import { battleLayout } from './fight-layout'
import { ELICON, KLASSE } from './kernel'
import { STATUS_T } from './statuses'
import type { Side } from './turns'
import './arena.css'

/** One fighter on the field: the id of its box, the uid of its drawing, and its mood while it is well. */
interface Place {
  side: Side
  box: string
  prefix: string
  fighter: ArenaPet
  mood: Emotion
  /** It waits behind the other one. */
  waits?: boolean
}

const isDown = ({ hp }: ArenaPet) => hp <= 0

/** Who stands on the field, the opponent first. */
function placesOf(fight: ArenaFight | BossFight): Place[] {
  const boss = isBossFight(fight)
  const foe: Place = {
    side: 'B',
    box: 'ar-B',
    prefix: 'arB',
    fighter: fight.B,
    mood: boss ? 'angry' : 'neutral',
  }
  const own: Place = { side: 'A', box: 'ar-A', prefix: 'arA', fighter: fight.A, mood: 'happy' }
  if (!boss) return [foe, own]
  const partner = fight.teamA.find(fighter => fighter !== fight.A)!
  return [
    foe,
    own,
    { ...own, box: 'ar-A2', prefix: 'arAoth', fighter: partner, mood: 'neutral', waits: true },
  ]
}

/** The pictures of a fighter, by where it stands and how it is: who fights beside a partner changes places each turn. */
const pictures = new WeakMap<ArenaPet, Map<string, HTMLElement>>()

function pictureOf({ fighter, prefix, mood }: Place): HTMLElement {
  const emotion = isDown(fighter) ? 'sleeping' : mood
  const known = pictures.get(fighter) ?? new Map<string, HTMLElement>()
  pictures.set(fighter, known)
  const key = `${prefix} ${emotion}`
  const { species, stage, acc, gold, form } = fighter
  const picture =
    known.get(key) ?? h('div', {}, petSVG({ species, stage, acc, gold, form, emotion, uid: prefix }))
  known.set(key, picture)
  return picture
}

const classLine = ({ el }: ArenaPet) => `<small>${ic(ELICON[el], 'icx')}${t(KLASSE[el])}</small>`

function card({ fighter, side, waits }: Place, boss: boolean): string {
  const crown = boss && side === 'B' ? ic('crown', 'icx') : ''
  return `<div class="fight-card"><b>${crown}<span>${esc(fighter.name)}</span></b>
    ${waits ? '' : classLine(fighter)}<div class="fight-bar"><i></i><i></i></div><div class="fight-marks"></div></div>`
}

const combatant = (place: Place, boss: boolean) =>
  `<div class="combatant side-${place.side}${place.waits ? ' waits' : ''}${boss ? ' with-boss' : ''}">
    <i class="arena-contact-shadow"></i><div class="fight-figure" id="${place.box}"></div>
    ${card(place, boss)}</div>`

/** Who is drawn in a box; in the fight the next one may have taken its place already. */
const drawn = new WeakMap<Element, ArenaPet>()

const holders = (root: ParentNode) => [...root.querySelectorAll<HTMLElement>('.combatant')]

const places = (root: ParentNode) =>
  new Map(holders(root).map(holder => [drawn.get(holder), holder.getBoundingClientRect()]))

/** Whoever was on the field before goes to its new place, whoever is new hops in. */
function move(holder: HTMLElement, before: DOMRect | undefined, { left, top, width }: DOMRect): void {
  const side = holder.matches('.side-A') ? -1 : 1
  const from = before
    ? `translate(${before.left - left}px, ${before.top - top}px) scale(${before.width / width})`
    : `translate(${side * 90}px, 0)`
  const hop = { offset: 0.5, transform: `translate(${side * 30}px, -26px)`, opacity: 1 }
  const frames = [
    { transform: from, opacity: before ? 1 : 0 },
    ...(before ? [] : [hop]),
    { transform: 'none' },
  ]
  if (!before || Math.abs(before.left - left) > 2)
    holder.animate(frames, { duration: 380, easing: 'ease-out' })
}

/** Draws the fight anew. */
export function render(run: ArenaRun, root: HTMLElement): void {
  const fight = fightOf(run)
  if (!fight) return
  const before = places(root)
  const boss = isBossFight(fight)
  const now = placesOf(fight)
  const fighters = now.map(place => combatant(place, boss))
  const size = root.querySelector('.arena-fight-scene')?.getAttribute('style') ?? ''
  root.innerHTML = `<section class="arena-fight-scene" style="${size}"><div class="arena-map"></div><small class="arena-place"></small>
    <div id="ar-flash"></div>${fighters.join('')}<div id="ar-fx"></div>
    <p id="ar-log" role="status"><span id="ar-logt"></span></p>
    <div class="fight-panel"><div id="ar-queue"></div><div id="ar-moves"></div></div></section>`
  holders(root).forEach((holder, i) => {
    drawn.set(holder, now[i].fighter)
    holder.querySelector('.fight-figure')!.append(pictureOf(now[i]))
  })
  const engine = engineOf(run)
  engine.refreshBars(run, root)
  engine.renderMoves(run, root)
  battleLayout(run, root)
  // Whoever measures the new picture meets everybody in place
  queueMicrotask(() => {
    const all = holders(root).map(holder => ({ holder, to: holder.getBoundingClientRect() }))
    for (const { holder, to } of all) move(holder, before.get(drawn.get(holder)), to)
  })
}

/** Says what happens; names stand there as they were typed. */
export function banner(_run: ArenaRun, root: HTMLElement, text: string): void {
  const carrier = root.querySelector('#ar-logt')
  if (!carrier) return
  carrier.textContent = text
  carrier.animate([{ transform: 'scale(.94)', opacity: 0.4 }, {}], { duration: 160, easing: 'ease-out' })
}

const HELD = { de: 'Verknuddelt', en: 'Cuddled' }
const COVERED = { de: 'Deckung', en: 'Cover' }

const mark = (icon: string, name: string, count: number | '' = '') =>
  `<span role="img" aria-label="${esc(name)}" title="${esc(name)}">${ic(icon)}${count}</span>`

/** What lies on a fighter: a sign for each, and for how long. */
function marks(fighter: ArenaPet): string {
  const { status = [], fokus, block, charm } = fighter
  return [
    ...(fokus ? [mark('fxsparkle', t('tf_fokus', { f: fokus }), fokus)] : []),
    ...(block ? [mark('shield', tx(COVERED))] : []),
    ...(charm ? [mark('charm', tx(HELD))] : []),
    ...status.map(({ id, dur }) => mark(STATUS_T[id].icon, tx(STATUS_T[id].name), dur ?? '')),
  ].join('')
}

const LOW = 0.35
const HEALTH = { de: 'Leben von', en: 'Health of' }

export function refreshBars(_run: ArenaRun, root: HTMLElement): void {
  for (const holder of holders(root)) {
    const fighter = drawn.get(holder)
    if (!fighter) continue
    const bar = holder.querySelector('.fight-bar')!
    const share = clamp(fighter.hp / Math.max(1, fighter.max), 0, 1)
    // A little farther than empty, so that no edge of it is left to be seen
    for (const fill of bar.children)
      (fill as HTMLElement).style.translate = `${(101 * share - 101).toFixed(1)}%`
    bar.classList.toggle('low', share < LOW)
    nameMeter(bar, `${tx(HEALTH)} ${fighter.name}`, Math.round(100 * share))
    holder.classList.toggle('full-focus', fighter.fokus >= FULL_FOCUS)
    holder.querySelector('.fight-marks')!.innerHTML = marks(fighter)
  }
}

/** The box that moves when a side acts or is hit. */
export const boxOf = (root: ParentNode, side: Side) => root.querySelector<HTMLElement>(`#ar-${side}`)

/** Whether a fighter stands beside its partner, whose turn it is. */
export const isWaiting = (fight: ArenaFight | BossFight, fighter: ArenaPet) =>
  isBossFight(fight) && fighter !== fight.A && fighter !== fight.B

/** Whether somebody at this phone plays the side whose turn it is. */
export const isPlayable = ({ turn, B }: ArenaFight) => turn === 'A' || !B.ai
