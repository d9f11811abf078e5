import { wantsLessMotion } from '../../core/motion'
import { clamp, own } from '../../core/numbers'
import { slot } from '../../core/seams'
import { screenLeft } from '../../shell/screens'
import { scr } from '../../shell/ui'
import { activePet, S } from '../../state/game-state'
import { gameClosed } from '../games'
import { runPaused } from '../lifecycle'
import { runEnded } from '../result'
import { cur } from '../run'
import { effectAnchor, rigOf } from './anchors'
import {
  coloursOf,
  drawAnticipation,
  drawResult,
  type Recipe,
  type Result,
  type ResultKind,
  type Spot,
} from './effect-drawing'
import { MOVES, type Move } from './moves'
import { drawShapes, shape } from './shapes'

/** The depth run whose page is on the screen; effects of any other run end. The depths fill it. */
export const depthOnScreen = slot((): object | null => null)

export interface Action {
  /** The run that is played, or the pet at home: with it the effect ends. */
  owner: object
  /** Where both fighters are drawn. */
  dom: ParentNode
  /** The uids of the drawings; without a target the actor is its own. */
  actor: string
  target?: string
  moveId?: string
  element?: string
  /** When it lands, in milliseconds from now. */
  impactMs?: number
  /** What the move does, where its id isn't in the arena's table. */
  move?: { heal?: unknown; hits?: number; pw?: number }
}

export interface Outcome extends Partial<Omit<Result, 'kind' | 'status'>> {
  owner: object
  kind?: string
  /** The status that was given, and the uid of whom it was given to. */
  status?: unknown
  statusTarget?: string
}

interface Effect {
  id: number
  action: Action & { target: string }
  recipe: Recipe
  impact: number
  box: HTMLElement
  overlay: Element
  profile: string
  start: number
  end: number
  quiet: boolean
  motions: Animation[]
  spots: Map<string, Spot>
  resolved?: number
  result: Result
  marked: string
}

const [SOONEST, LATEST, USUAL] = [40, 500, 175]
const UNRESOLVED = 1100
const SHOWN = 760
const SHOWN_QUIETLY = 240
const PROJECTILES = ['flame', 'splash', 'notes', 'stars', 'sparkle']
const KINDS: readonly string[] = [
  'hit',
  'heal',
  'miss',
  'block',
  'status',
  'knockout',
  'switch',
] satisfies ResultKind[]

const running = new Map<object, Effect>()
let serial = 0
let frame = 0

const statistics = { started: 0, resolved: 0, cleaned: 0, frames: 0, kinds: {} as Record<string, number> }
const recent: object[] = []

function note(entry: object): void {
  recent.push(entry)
  if (recent.length > 64) recent.shift()
}

/** What a move looks like. */
export function recipe(id: string, table: Readonly<Record<string, Partial<Move>>> = MOVES): Recipe {
  const { t: type = 'hit', fx = 'boop' } = own<Partial<Move>>(table, id) ?? {}
  return {
    id,
    type,
    fx,
    healing: type === 'heal' || id === 'sammeln',
    projectile: PROJECTILES.includes(fx) && type !== 'heal',
    multiple: type === 'multi',
    strong: type === 'strong',
    charm: type === 'charm',
  }
}

const profileNow = () => `${S?.profiles007?.activeId}|${S?.profiles007?.epoch}`

function ownerLives(owner: object, actor: string): boolean {
  if (actor === 'hm') return scr === 'home' && owner === activePet()
  if (owner === cur) return cur.state === 'play' || cur.state === 'over'
  return owner === depthOnScreen()
}

const isValid = ({ box, profile, action }: Effect) =>
  box.isConnected && !document.hidden && profile === profileNow() && ownerLives(action.owner, action.actor)

const rigFor = ({ dom }: Action, prefix: string) => rigOf(dom, prefix) ?? rigOf(document, prefix)

/** The chest of a fighter, in the pixels of the effect's box. */
function measure({ action, box }: Effect, prefix: string): Spot | null {
  const rig = rigFor(action, prefix)?.getBoundingClientRect()
  const area = box.getBoundingClientRect()
  if (!rig?.width || !area.width) return null
  // At home the scene may be seen close by
  const near = area.width / (box.clientWidth || area.width)
  const anchor = (prefix.startsWith('ar') && effectAnchor(action.dom, prefix.slice(2), 'effect')) || {
    x: (rig.left + rig.width / 2 - area.left) / near,
    y: (rig.top + 0.45 * rig.height - area.top) / near,
  }
  return { ...anchor, r: clamp(rig.width / near / 4, 12, 38), ground: (rig.bottom - area.top) / near }
}

/** Measured once, where the fighters stand: measuring costs more than all the drawing. */
function spot(effect: Effect, prefix: string): Spot | null {
  const known = effect.spots.get(prefix)
  if (known) return known
  const measured = measure(effect, prefix)
  if (measured) effect.spots.set(prefix, measured)
  return measured
}

type Step = readonly [x: number, y: number, offset?: number]

/** Moves the whole drawing of a pet: it is short, and ends with the effect. */
function sway(effect: Effect, prefix: string, steps: readonly Step[] | 'pulse', duration: number): void {
  const drawing = rigFor(effect.action, prefix)?.closest('svg')
  if (!drawing || effect.quiet) return
  const frames: Keyframe[] =
    steps === 'pulse'
      ? [{ opacity: 1 }, { opacity: 0.6 }, { opacity: 1 }]
      : steps.map(([x, y, offset]) => ({ transform: `translate(${x}px, ${y}px)`, offset }))
  effect.motions.push(drawing.animate(frames, { duration, easing: 'ease-out' }))
}

/** Towards the right or the left, whichever way the target is. */
function directionOf(effect: Effect): number {
  const { actor, target } = effect.action
  return (spot(effect, target)?.x ?? 0) > (spot(effect, actor)?.x ?? 0) ? 1 : -1
}

/** Shows that an action begins: false when there is nobody to show it on. */
export function begin(action: Action): number | false {
  const { owner, dom, actor, moveId = '', move, impactMs = USUAL } = action
  if (!owner || !dom || !actor) return false
  const box = actor === 'hm' ? document.querySelector('#stage') : dom.querySelector('#ar-fx, #tf-fx')
  if (!(box instanceof HTMLElement) || !box.isConnected || !rigFor(action, actor)) return false
  clear(owner, 'next-action')
  const svg = document.createElementNS('http://www.w3.org/2000/svg', 'svg')
  svg.setAttribute('aria-hidden', 'true')
  svg.dataset.combat044 = ''
  svg.setAttribute('viewBox', `0 0 ${box.clientWidth} ${box.clientHeight}`)
  box.append(svg)
  const made = recipe(moveId)
  made.healing ||= Boolean(move?.heal)
  made.multiple ||= (move?.hits ?? 0) > 1
  made.strong ||= (move?.pw ?? 0) >= 1.5
  const start = performance.now()
  const effect: Effect = {
    id: ++serial,
    recipe: made,
    box,
    overlay: svg,
    start,
    end: start + UNRESOLVED,
    motions: [],
    action: { ...action, target: action.target ?? actor },
    impact: clamp(impactMs, SOONEST, LATEST),
    profile: profileNow(),
    quiet: wantsLessMotion(),
    result: { kind: 'hit', hits: 1, critical: false, blocked: false, status: '', knockout: false },
    marked: action.target ?? actor,
    spots: new Map(),
  }
  running.set(owner, effect)
  statistics.started++
  note({ event: 'begin', id: effect.id, moveId, actor })
  const d = directionOf(effect)
  sway(
    effect,
    actor,
    [
      [0, 0],
      [-4 * d, 2, 0.22],
      [7 * d, -2, 0.52],
      [0, 0],
    ],
    560,
  )
  frame ||= requestAnimationFrame(paint)
  return effect.id
}

/** Shows what came of the action that its owner has begun. */
export function resolve(outcome: Outcome): boolean {
  const effect = running.get(outcome.owner)
  if (!effect || !isValid(effect)) return false
  const { status, statusTarget = '', hits = 1 } = outcome
  const { actor, target } = effect.action
  const kind = (KINDS.includes(outcome.kind ?? '') ? outcome.kind : 'hit') as ResultKind
  effect.result = {
    kind,
    hits: clamp(Math.floor(hits) || 1, 1, 6),
    critical: Boolean(outcome.critical),
    blocked: Boolean(outcome.blocked),
    status: typeof status === 'string' ? status : status ? 'status' : '',
    knockout: Boolean(outcome.knockout),
  }
  effect.marked = [actor, target].includes(statusTarget) ? statusTarget : target
  effect.resolved = performance.now()
  effect.end = effect.resolved + (effect.quiet ? SHOWN_QUIETLY : SHOWN)
  statistics.resolved++
  statistics.kinds[kind] = (statistics.kinds[kind] ?? 0) + 1
  const d = directionOf(effect)
  if (kind === 'miss')
    sway(
      effect,
      target,
      [
        [0, 0],
        [10 * d, -3, 0.35],
        [0, 0],
      ],
      360,
    )
  else if (kind === 'hit')
    sway(
      effect,
      target,
      [
        [0, 0],
        [4 * d, 1, 0.2],
        [0, 0],
      ],
      360,
    )
  // At home it would flicker under the hand that strokes it
  else if (actor !== 'hm') sway(effect, kind === 'heal' ? actor : target, 'pulse', 360)
  return true
}

/** Shows something that happens at once. */
export function cue(action: Action & Omit<Outcome, 'owner'>): number | false {
  const { actor, owner, moveId = 'boop', kind = 'switch' } = action
  const id = begin({ ...action, moveId, impactMs: SOONEST })
  if (id) resolve({ ...action, kind })
  // The ring never lies over the face of a pet that eats
  const overlay = actor === 'hm' && kind === 'switch' && running.get(owner)?.overlay
  if (overlay) {
    document.querySelector('#petwrap')?.before(overlay)
    overlay.classList.add('behind')
  }
  return id
}

function drop(effect: Effect, reason: string): void {
  effect.overlay.remove()
  for (const motion of effect.motions) motion.cancel()
  running.delete(effect.action.owner)
  statistics.cleaned++
  note({ event: 'clear', id: effect.id, reason })
}

/** Takes the effects of an owner away, or all of them. */
export function clear(owner?: object | null, reason = 'clear'): void {
  for (const effect of [...running.values()]) {
    if (!owner || effect.action.owner === owner) drop(effect, reason)
  }
}

function drawEffect(effect: Effect, time: number): void {
  const { action, recipe, overlay, result, resolved, impact, quiet } = effect
  const [from, to, marked] = [action.actor, action.target, effect.marked].map(prefix => spot(effect, prefix))
  if (!from || !to || !marked) return
  const colours = coloursOf(action.element)
  const lasts = quiet ? SHOWN_QUIETLY : SHOWN
  const q = clamp((time - effect.start) / impact, 0, 1)
  const drawing = resolved
    ? drawResult({ result, from, to, marked, ms: time - resolved, lasts, colours, quiet })
    : drawAnticipation(recipe, from, to, q, colours, quiet)
  const phase = resolved ? result.kind : 'anticipation'
  drawShapes(overlay, [shape('g', { 'data-phase': phase }, drawing)])
  statistics.frames++
}

function paint(): void {
  const time = performance.now()
  for (const effect of [...running.values()]) {
    if (!isValid(effect)) drop(effect, 'context')
    else if (time > effect.end) drop(effect, 'finished')
    else drawEffect(effect, time)
  }
  frame = running.size ? requestAnimationFrame(paint) : 0
}

const diagnostics = () => ({
  active: running.size,
  pending: frame !== 0,
  statistics: structuredClone(statistics),
  recent: structuredClone(recent),
})

/** Draws what has been decided already: nothing here can change a fight. */
export const combatPresentation = { begin, resolve, cue, clear, recipe, diagnostics }

export function install(): void {
  runPaused.on(run => clear(run, 'pause'))
  runEnded.on(run => clear(run, 'end'))
  gameClosed.on(run => clear(run, 'close'))
  screenLeft.on(() => clear(null, 'screen'))
  for (const type of ['pagehide', 'blur', 'resize']) {
    addEventListener(type, () => clear(null, 'lifecycle'))
  }
  document.addEventListener('visibilitychange', () => document.hidden && clear(null, 'lifecycle'))
}
