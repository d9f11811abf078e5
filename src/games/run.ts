import { inTheDepths, openRun } from '../audio/surroundings'
import { petActivityRunning } from '../care/rules/energy'
import { gameIsOpen } from '../care/rules/simulation'
import type { PlainMap } from '../core/numbers'
import { type RandomSource, withRandom } from '../core/random'
import { op } from '../core/seams'
import { toastsHeld } from '../shell/toasts'
import type { Action } from './actions'
import type { GameId } from './catalogue'
import type { CodeOffer } from './code-offer'
import type { Side } from './sides'

/** `ranked`: the server decides, and the game only shows it. */
export type MatchMode = 'solo' | 'ai' | 'live' | 'room007' | 'ranked' | 'test-harness'

/** One round of a game, from its start card to its result. A room that marks runs declares its marks beside its rules. */
export interface GameRun<Data extends object = object> {
  id: GameId
  /** Written by `setScore`. */
  score: number
  state: 'intro' | 'play' | 'paused' | 'over'
  /**
   * What the engine knows of the round; it puts its own here when the round begins. In games for two it is plain data,
   * which another phone can be told: no functions, no clock but the round's own, nothing that must stay the same object.
   */
  data: Data
  /** How the round looks on this phone; no rule reads it, and nobody else is told. */
  look?: object
  impl?: GameEngine
  /** True: won, false: lost, null: a draw. */
  win?: boolean | null
  matchMode?: MatchMode
  /** Where the round's chance comes from when others play the same one: whatever happens around it draws elsewhere. */
  chance?: RandomSource
  /** It is played from the seed of this offer. */
  codeOffer?: CodeOffer
  /** Under this name the round is booked, once. */
  runId?: string
}

/** Draws for the rules of a round. */
export const byChance = <T>({ chance }: GameRun, draws: () => T): T =>
  chance ? withRandom(chance, draws) : draws()

export type PointerKind = 'down' | 'move' | 'up'

/** What of a round its reward depends on, besides the score. */
export interface RoundFacts {
  perfect?: boolean
  collectsRemaining?: number
  errors?: number
  hits?: number
  total?: number
  landings?: number
  goldCount?: number
}

/** How a game is played. Everything but `init` is optional. */
export interface GameEngine<Data extends object = object, Deed extends Action = Action> {
  /** The painted pictures that it draws on the canvas; they are loaded while the start card is read. */
  art?: readonly string[]
  /** The start card is being read: time to draw what the round will need at once. */
  prepare?(): void
  /** Sets up the round; `root` is where games of elements build. */
  init(run: GameRun<Data>, root: HTMLElement): void
  /** What a side does, whoever it is: a finger, a key, the computer or a partner's phone. True when it counted. */
  act?(run: GameRun<Data>, side: Side, action: Deed): boolean
  /** Whether the computer plays a side; without this it has side 1 of every match against it. */
  isComputers?(run: GameRun<Data>, side: Side): boolean
  /** Moves the round on by its rules, `dt` seconds at most 0.05. */
  tick?(run: GameRun<Data>, dt: number): void
  /**
   * Moves only the picture, what swings, flies and glides, and sounds what is new in it. It comes after `tick`, and goes
   * on until the result card is there.
   */
  move?(run: GameRun<Data>, dt: number): void
  /** What each side of a finished match has reached, in words: every result card says it, also a second phone's. */
  tally?(data: Data): string
  /** So long is the finished game seen before the result card comes, in milliseconds. */
  seen?: number
  /** What is special about the picture after the end: the pet cheers, or despairs. `passed` seconds since the end. */
  epilogue?(run: GameRun<Data>, dt: number, passed: number): void
  /**
   * The next three are for a second phone, which knows the round only from what the first one tells. Between two
   * messages, what runs runs on and what falls falls on; nothing is decided.
   */
  coast?(data: Data, dt: number): void
  /** Does to the data what `act` will do on the first phone, so that nobody has to wait for the own finger. */
  foresee?(data: Data, side: Side, action: Deed): void
  /** The data came anew: a game of elements shows what is different. Others see it with the next picture. */
  follow?(run: GameRun<Data>): void
  /** Draws the round; the canvas may have another size every time. */
  draw?(run: GameRun<Data>, ctx: CanvasRenderingContext2D, canvas: HTMLCanvasElement): void
  /** Every touch counts, however many fingers are down; else the game follows the first one until it is gone. */
  taps?: true
  /** A finger or the mouse on the canvas, in pixels of the page from its upper left corner. */
  pointer?(kind: PointerKind, x: number, y: number, run: GameRun<Data>): void
  /** A key of the keyboard, by its `code`; true when the game has a use for it. */
  key?(code: string, down: boolean, run: GameRun<Data>): boolean
  /** Lets go of everything that is held: the round pauses, or the player is away. */
  release?(run: GameRun<Data>): void
  /** The game closes: whatever it listens to outside of its elements ends here. */
  dispose?(run: GameRun<Data>): void
  /** Ends a round that was only practice (`practice` in its data), in place of the result that pays. */
  finishPractice?(run: GameRun<Data>, win?: boolean | null): boolean
  /** What the reward asks for, besides the score. */
  facts?(data: Data): RoundFacts
  /** The last picture in numbers, for whoever looks into the result later: every game has it that one plays alone. */
  terminal?(data: Data): PlainMap
}

/** The games that can be played, by their names in the catalogue. */
export const GAMEIMPL: Partial<Record<GameId, GameEngine>> = {}

/** What a round is played with; an online match may bring an engine with values and chance of its own. */
export const engineFor = op((id: GameId): GameEngine | undefined => GAMEIMPL[id])

/** How the next opened game is to be played; whoever launches a match sets it while it opens the game. */
export let nextMatchMode: MatchMode | '' = ''

export function setNextMatchMode(mode: MatchMode | ''): void {
  nextMatchMode = mode
}

/** The open run; null while no game is open. */
export let cur: GameRun | null = null

export function setCur(run: GameRun | null): void {
  cur = run
}

let passed = 0
let before = 0
let counts = false

/**
 * The one clock of all games, in milliseconds: it stands while the open run is paused or the page hidden. Whoever
 * changes one of both asks for the time at once.
 */
export function playTime(): number {
  const time = performance.now()
  if (counts) passed += time - before
  before = time
  counts = cur !== null && cur.state !== 'paused' && !document.hidden
  return passed
}

/** Longest and shortest time between two looks at a waiting action, in milliseconds. */
const LOOKS = [8, 35] as const

/** Does something after `ms` milliseconds of that clock, unless it has lost its sense by then. */
export function afterPlay(ms: number, isWanted: () => boolean, action: () => void): { cancel(): void } {
  const due = playTime() + ms
  let timer = 0
  const look = () => {
    if (!isWanted()) return
    const left = due - playTime()
    // What was due when the player paused comes when play goes on
    if (left <= 0 && counts) action()
    else timer = window.setTimeout(look, Math.max(LOOKS[0], Math.min(LOOKS[1], left)))
  }
  look()
  return { cancel: () => clearTimeout(timer) }
}

/** The same for a round: never, once the run has ended, was closed or has begun anew. */
export function waitInPlay(run: GameRun, action: () => void, ms: number): { cancel(): void } {
  const { data } = run
  return afterPlay(ms, () => run === cur && run.data === data && run.state !== 'over', action)
}

export function install(): void {
  openRun.fill(() => cur)
  gameIsOpen.fill(() => cur !== null)
  petActivityRunning.fill(() => cur !== null || inTheDepths())
  // On the start card a notice explains what just happened; later it would lie over the game
  toastsHeld.fill(() => cur !== null && cur.state !== 'intro')
  document.addEventListener('visibilitychange', playTime)
}
