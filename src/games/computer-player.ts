import { $, $$ } from '../core/dom'
import { clamp, own } from '../core/numbers'
import { draw, pick, rnd } from '../core/random'
import { addTexts, t } from '../core/texts'
import { now } from '../core/time'
import { S } from '../state/game-state'
import type { Action } from './actions'
import { GAMES } from './catalogue'
import { type Board, c4Choice } from './computer-four'
import { gameClosed, gameStarted } from './games'
import { cur, type GameEngine, type GameRun, playTime, waitInPlay } from './run'
import { actFor, hands } from './sides'

/** How well the computer plays. */
export interface Skill {
  /** Milliseconds that it needs. */
  delay: number
  /** How often it errs. */
  error: number
  /** How much it keeps in mind. */
  memory: number
}

const SKILLS: Readonly<Record<string, Skill>> = {
  easy: { delay: 720, error: 0.28, memory: 2 },
  standard: { delay: 380, error: 0.14, memory: 4 },
  hard: { delay: 180, error: 0.05, memory: 8 },
}

/** By the player's own difficulty, whatever a partner's is. */
export const skill = (): Skill => own(SKILLS, S.mode) ?? SKILLS.standard

/** Between two looks at the game, in milliseconds. */
const LOOK = 90
const SETTLED = 40

/** Who is out against the computer sees the rest of the match in a rush: so many times faster. */
export const rush = ({ matchMode }: GameRun, isOut: boolean) => (matchMode === 'ai' && isOut ? 4 : 1)

let timer = 0
let last = 0

/** Between two of its moves the computer takes its time. */
function ready(slower = 1): boolean {
  const time = now()
  if (time - last < skill().delay * slower) return false
  last = time
  return true
}

/**
 * What it keeps in mind during a match: the round it has answered, what it has noticed, the cards it saw last,
 * since when it was to take over, and how slowly it builds.
 */
const emptyMind = () => ({
  answered: 0,
  seen: new WeakMap<object, Plan>(),
  cards: [] as number[],
  handOver: 0,
  pace: 1,
})
let mind = emptyMind()

type Player<Data extends object, Engine extends object = object> = (
  run: GameRun<Data>,
  engine: GameEngine<Data> & Engine,
  root: HTMLElement,
) => void

/** Moves for the side of the computer. */
const play = (run: GameRun, action: Action) => actFor(() => run.impl!.act!(run, 1, action))

/** Nobody is equally quick every time: at worst it needs so many times its best. */
const SLOWEST = 2.5
/** Before it can answer a colour it has to see it, like everybody: else nobody would win on hard. */
const SEES = 150

/** It answers a colour as a rival would, and counts from the moment at which the colour appears. */
const duel: Player<{ phase: string; round: number; target: number; shownAt: number }> = run => {
  const { phase, round, target, shownAt } = run.data
  if (phase !== 'go' || mind.answered === round) return
  mind.answered = round
  const { delay, error } = skill()
  const color = draw() < error ? (target + 1) % 3 : target
  const press = () => {
    if (run.data.phase === 'go' && run.data.round === round) play(run, { kind: 'press', color })
  }
  waitInPlay(run, press, SEES + delay * rnd(1, SLOWEST) - (playTime() - shownAt))
}

const c4: Player<{ turn: number; g: Board }, { rests(): boolean }> = (run, engine) => {
  if (run.data.turn !== 2 || !engine.rests() || !ready()) return
  const col = c4Choice(run.data, skill())
  if (col !== undefined) play(run, { kind: 'drop', col })
}

const race: Player<object, { aiStep(run: GameRun, profile: Skill): unknown }> = (run, engine) =>
  void engine.aiStep(run, skill())

const cards: Player<
  { cur: number; over?: boolean; _aiBusy004?: boolean },
  { aiReady(run: GameRun, profile: Skill): boolean; aiTurn(run: GameRun, profile: Skill): unknown }
> = (run, engine) => {
  const { cur: turn, over, _aiBusy004: busy } = run.data
  if (turn === 1 && !over && !busy && engine.aiReady(run, skill())) engine.aiTurn(run, skill())
}

/** When it will go for a falling thing; never, when it overlooks it. */
interface Plan {
  at: number
}

/** It moves its basket under the lowest thing that it has noticed. */
const fangduell: Player<{ items: { x: number; y: number; lane: number; kind: string }[]; bx: number[] }> = ({
  data,
}) => {
  const { delay, error } = skill()
  const time = now()
  const noticed = data.items.filter(item => {
    if (item.lane !== 1 || item.kind === 'bomb' || item.y < 0 || item.y > 0.94) return false
    let plan = mind.seen.get(item)
    if (!plan) {
      plan = { at: draw() < error ? Infinity : time + delay }
      mind.seen.set(item, plan)
    }
    return plan.at <= time
  })
  if (!noticed.length) return
  const lowest = noticed.reduce((low, item) => (item.y > low.y ? item : low))
  data.bx[1] = clamp(lowest.x, 0.54, 0.96)
}

const FLIGHT = 0.85

interface Throw {
  phase: string
  player: number
  r: { tx: number; ty: number; wind: number; left: number; ball: unknown }
}

const wurfbude: Player<
  Throw,
  { LX: number; LY: number; G: number; SCALE: number; rests(): boolean; startSecond(run: GameRun): void }
> = (run, engine) => {
  const { phase, player, r } = run.data
  if (!engine.rests()) return
  if (phase === 'pass') {
    if (ready()) engine.startSecond(run)
    return
  }
  if (player !== 1 || r.ball || r.left <= 0 || !ready()) return
  const { LX, LY, G, SCALE } = engine
  const aim = (from: number, to: number, pull: number) => {
    const speed = (to - from - 0.5 * pull * FLIGHT ** 2) / FLIGHT
    return clamp(from + speed / SCALE + rnd(-0.5, 0.5) * skill().error * 1.2, 0.02, 0.98)
  }
  play(run, { kind: 'throw', x0: LX, y0: LY, x: aim(LX, r.tx, r.wind), y: aim(LY, r.ty, G) })
}

interface Block {
  x: number
  w: number
}

const turmbau: Player<{ lanes: { blocks: Block[]; cur?: Block; dead: boolean }[] }> = run => {
  const lane = run.data.lanes[1]
  const top = lane?.blocks.at(-1)
  // Looking as regularly as the block swings, it would build without end
  if (!lane?.cur || lane.dead || !top || !ready(mind.pace / rush(run, run.data.lanes[0].dead))) return
  mind.pace = rnd(1, SLOWEST)
  const middle = ({ x, w }: Block) => x + w / 2
  if (Math.abs(middle(lane.cur) - middle(top)) < 0.025 + 0.12 * skill().error) {
    play(run, { kind: 'drop' })
  }
}

interface Pairs {
  player: number
  r: { cards: { sp: string; open: boolean; done: boolean }[]; open: number[]; lock: boolean }
}

/** The card between two rounds can be read before the computer takes over. */
const READS = 1500

/** It remembers only the cards that it saw last. */
const pairs2: Player<Pairs> = (run, _engine, root) => {
  if (run.data.player !== 1) return
  const buttons = () => [...root.querySelectorAll<HTMLButtonElement>('[data-c]')]
  const handOver = $('#pm-go')
  if (handOver) {
    mind.handOver ||= now()
    if (now() - mind.handOver < READS || !ready()) return
    handOver.click()
    for (const button of buttons()) button.disabled = true
    return
  }
  const { cards: all, open, lock } = run.data.r
  if (lock || !ready()) return
  const remember = (i: number) => {
    if (!all[i].open && !all[i].done) return
    mind.cards = [...mind.cards.filter(known => known !== i), i].slice(-skill().memory)
  }
  for (const i of open) remember(i)
  const hidden = all.flatMap((card, i) => (card.open || card.done ? [] : [i]))
  const partner =
    open.length === 1
      ? mind.cards.find(i => i !== open[0] && hidden.includes(i) && all[i].sp === all[open[0]].sp)
      : undefined
  const unknown = hidden.filter(i => !mind.cards.includes(i))
  const chosen = partner ?? pick(unknown.length ? unknown : hidden)
  if (chosen === undefined) return
  play(run, { kind: 'flip', index: chosen })
  remember(chosen)
  for (const button of buttons()) button.disabled = true
}

const PLAYERS = { duel, c4, race, cards, fangduell, wurfbude, turmbau, pairs2 } as Readonly<
  Record<string, Player<object>>
>

/** One look at the match, and what comes of it. */
function step(): void {
  const run = cur
  const root = $('#gamedom')
  if (run?.state !== 'play' || run.matchMode !== 'ai' || !run.impl || !root) return
  own(PLAYERS, run.id)?.(run, run.impl, root)
}

/** The other side of the table is not for the player's fingers. */
function restrict(run: GameRun): void {
  if (run.id !== 'duel') return
  for (const button of $$('#gamedom [data-du^="2-"]')) {
    button.style.pointerEvents = 'none'
    button.ariaLabel = t('ai_label')
  }
  const label = $('#gamedom #du-s2')?.parentElement
  const score = $('#gamedom #du-s2')
  if (label && score) label.replaceChildren(`${t('ai_label')} · `, score)
}

function clear(): void {
  clearInterval(timer)
  timer = 0
  mind = emptyMind()
}

/** Sits down at a match against the computer. */
function attach(): void {
  clear()
  if (cur?.matchMode !== 'ai' || GAMES[cur.id].cat !== 'vs') return
  restrict(cur)
  timer = window.setInterval(step, LOOK)
}

export const computerPlayer = {
  get timer() {
    return timer
  },
  get last() {
    return last
  },
  get acting() {
    return hands.acting
  },
  set acting(on) {
    hands.acting = on
  },
  profile: skill,
  clear,
  attach,
  restrict,
  ready,
  c4Choice,
  step,
}

export function install(): void {
  addTexts({ de: { ai_label: 'KI' }, en: { ai_label: 'AI' } })
  gameStarted.on(run => {
    setTimeout(() => {
      if (cur === run) attach()
    }, SETTLED)
  })
  gameClosed.on(clear)
}
