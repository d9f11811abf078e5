import { ri } from '../../core/random'

/** A game of five rounds: which way will the pet look? */
export interface Look {
  round: number
  wins: number
  /** A guess is being answered. */
  busy: boolean
  /** Whose guess it is, for two. */
  turn?: 0 | 1
  /** Right guesses that it takes. */
  required?: number
  /** Where the pet will look: 0 left, 1 right. It is settled before anybody guesses. */
  target?: 0 | 1
  targetLockedAt?: number
  /** The rounds so far: guessed right or not. */
  past?: boolean[]
  /** On a second phone, which doesn't know the answer: what can be seen of the pet. */
  visual?: Visual
}

export interface Visual {
  pose: 'idle' | 'left' | 'right'
  message: 'ask' | 'thinking' | 'correct' | 'miss'
}

export const ROUNDS = 5

export const newLook = (): Look => ({ round: 1, wins: 0, busy: false })

function choose(look: Look, clock: number): void {
  look.target = ri(0, 1) as 0 | 1
  look.targetLockedAt = clock
}

/** How many guesses must be right; `level` is 0 to 2. */
export const neededGuesses = (level: number) => 2 + level

export function beginLook(look: Look, level: number, clock: number): void {
  look.required = neededGuesses(level)
  look.past = []
  choose(look, clock)
}

/** One guess a round counts. */
export function takeGuess(look: Look): boolean {
  if (look.busy) return false
  look.busy = true
  return true
}

/** The pet looks: was the guess right? */
export function revealLook(look: Look, direction: number): boolean {
  const isRight = direction === look.target
  look.past?.push(isRight)
  if (isRight) look.wins++
  return isRight
}

/** Leads on to the next question; false when there is none. */
export function nextLook(look: Look, forTwo: boolean, clock: number): boolean {
  look.round++
  if (forTwo) look.turn = look.turn ? 0 : 1
  if (look.round > ROUNDS) return false
  choose(look, clock)
  look.busy = false
  return true
}

/** What everybody may see: the answer only once it is shown. */
export function visualOf({ busy, past = [], round, target }: Look): Visual {
  if (!busy) return { pose: 'idle', message: 'ask' }
  if (past.length < round) return { pose: 'idle', message: 'thinking' }
  return { pose: target ? 'right' : 'left', message: past[round - 1] ? 'correct' : 'miss' }
}

export const hasWon = ({ wins, required }: Look) => wins >= required!
