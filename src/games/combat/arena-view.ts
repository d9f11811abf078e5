import { ic } from '../../art/icons/interface'
import { litForMirror } from '../../art/pet/mirror'
import { petSVG } from '../../art/pet/pet'
import { esc, h } from '../../core/dom'
import { clamp } from '../../core/numbers'
import { t, tx } from '../../core/texts'
import { nameMeter } from '../../shell/meter'
import type { Emotion } from '../../shell/moment'
import { type ArenaRun, engineOf, fightOf, isBossFight, seenAs } from './arena-engine'
import { type ArenaFight, type ArenaPet, fighterAt, inPlay, type Who } from './arena-fight'
import type { BossFight } from './boss'
import { FULL_FOCUS } from './damage'
import { battleLayout } from './fight-layout'
import { ELICON, KLASSE } from './kernel'
import { type Direction, type MotionId, playMotion } from './motions'
import { STATUS_T } from './statuses'
import type { FightSide } from './turns'
import './arena.css'

/** One fighter on the field: the id of its box, the uid of its drawing, and its mood while it is well. */
interface Place {
  who: Who
  /** Where it stands on this phone. */
  seen: FightSide
  box: string
  prefix: string
  fighter: ArenaPet
  mood: Emotion
  /** It waits behind the other one. */
  waits?: boolean
}

const isDown = ({ hp }: ArenaPet) => hp <= 0

/** Who stands on the field, the opponent first. */
function placesOf(run: ArenaRun, fight: ArenaFight | BossFight): Place[] {
  const boss = isBossFight(fight)
  const stands = (who: Who, box: string, prefix: string, waits?: true): Place => {
    const seen = seenAs(run, who.side)
    const mood = seen === 'B' ? (boss ? 'angry' : 'neutral') : waits ? 'neutral' : 'happy'
    return { who, seen, box, prefix, mood, waits, fighter: fighterAt(fight, who) }
  }
  const own = inPlay(fight, 'A')
  const both = [stands(inPlay(fight, 'B'), 'ar-B', 'arB'), stands(own, 'ar-A', 'arA')]
  if (!boss) return both[0].seen === 'B' ? both : both.reverse()
  return [...both, stands({ side: 'A', at: 1 - own.at }, 'ar-A2', 'arAoth', true)]
}

/** The pictures of a fight, by their looks: who fights beside a partner changes places each turn. */
const pictures = new WeakMap<ArenaRun, Map<string, HTMLElement>>()

function pictureOf(run: ArenaRun, { seen, fighter, prefix, mood }: Place): HTMLElement {
  const { species, stage, acc, gold, form } = fighter
  const looks = { species, stage, acc, gold, form, emotion: isDown(fighter) ? 'sleeping' : mood, uid: prefix }
  const known = pictures.get(run) ?? new Map<string, HTMLElement>()
  pictures.set(run, known)
  const key = JSON.stringify(looks)
  // The own side is shown as in a mirror
  const lit = seen === 'A' ? litForMirror : String
  const picture = known.get(key) ?? h('div', {}, lit(petSVG(looks)))
  known.set(key, picture)
  return picture
}

const classLine = ({ el }: ArenaPet) => `<small>${ic(ELICON[el], 'icx')}${t(KLASSE[el])}</small>`

function card({ fighter, who, waits }: Place, boss: boolean): string {
  const crown = boss && who.side === 'B' ? ic('crown', 'icx') : ''
  return `<div class="fight-card"><b>${crown}<span>${esc(fighter.name)}</span></b>
    ${waits ? '' : classLine(fighter)}<div class="fight-bar"><i></i><i></i></div><div class="fight-marks"></div></div>`
}

const nameOf = ({ side, at }: Who) => `${side}${at}`

const combatant = (place: Place, boss: boolean) =>
  `<div class="combatant side-${place.seen}${place.waits ? ' waits' : ''}${boss ? ' with-boss' : ''}" data-who="${nameOf(place.who)}">
    <i class="arena-contact-shadow"></i><div class="fight-figure" id="${place.box}"></div>
    ${card(place, boss)}</div>`

const holders = (root: ParentNode) => [...root.querySelectorAll<HTMLElement>('.combatant')]

const places = (root: ParentNode) =>
  new Map(holders(root).map(holder => [holder.dataset.who, holder.getBoundingClientRect()]))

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
  const now = placesOf(run, fight)
  const fighters = now.map(place => combatant(place, boss))
  const size = root.querySelector('.arena-fight-scene')?.getAttribute('style') ?? ''
  root.innerHTML = `<section class="arena-fight-scene" style="${size}"><div class="arena-map"></div><small class="arena-place"></small>
    <div id="ar-flash"></div>${fighters.join('')}<div id="ar-fx"></div>
    <p id="ar-log" role="status"><span id="ar-logt"></span></p>
    <div class="fight-panel"><div id="ar-queue"></div><div id="ar-moves"></div></div></section>`
  holders(root).forEach((holder, i) => {
    holder.querySelector('.fight-figure')!.append(pictureOf(run, now[i]))
  })
  const engine = engineOf(run)
  engine.refreshBars(run, root)
  engine.renderMoves(run, root)
  battleLayout(run, root)
  // Whoever measures the new picture meets everybody in place
  queueMicrotask(() => {
    const all = holders(root).map(holder => ({ holder, to: holder.getBoundingClientRect() }))
    for (const { holder, to } of all) move(holder, before.get(holder.dataset.who), to)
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

/** Bars belong to whoever is drawn; in the fight the next one may have taken its place already. */
export function refreshBars(run: ArenaRun, root: HTMLElement): void {
  const fight = fightOf(run)
  if (!fight) return
  for (const holder of holders(root)) {
    const [side, at] = holder.dataset.who!
    const fighter = fighterAt(fight, { side: side as FightSide, at: Number(at) })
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
const boxOf = (root: ParentNode, side: FightSide) => root.querySelector<HTMLElement>(`#ar-${side}`)

/** Moves a fighter forward, or back, as it stands on this phone. */
export function moveFighter(root: ParentNode, side: FightSide, motion: MotionId, way: Direction = 1) {
  const box = boxOf(root, side)
  return playMotion(box, motion, box?.closest('.side-A') ? way : (-way as Direction))
}

/** Whether a fighter stands beside its partner, whose turn it is. */
export const isWaiting = (fight: ArenaFight | BossFight, { side, at }: Who) =>
  isBossFight(fight) && at !== inPlay(fight, side).at
