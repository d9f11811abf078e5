import type { Side } from '../sides'

export interface StarChain {
  /** The tones so far: stars 0 to 3. */
  seq: number[]
  /** How much of it has been repeated. */
  inp: number
  phase: 'add' | 'show' | 'input' | 'over'
  /** Who adds, or repeats. */
  turn: Side
  /** The star that shines while the chain is shown, or that was wrong; -1 for none. */
  lit: number
  /** The chain as it is shown; times in milliseconds. */
  play?: { round: number; elapsed: number; gap: number; note: number }
}

export const newChain = (): StarChain => ({ seq: [], inp: 0, phase: 'add', turn: 0, lit: -1 })

const QUICKEST = 260
const BEFORE = 600
/** How much of its time a star shines. */
const SHINES = 0.6

/** Milliseconds between two tones; a long chain gets quicker. */
export const gapOf = (length: number, first = 550): number =>
  Math.max(QUICKEST, first - 30 * Math.max(0, length - 5))

/** What a touched star has done; false, and nothing changes, where it isn't asked for. */
export function pressStar(chain: StarChain, i: number): 'added' | 'right' | 'whole' | 'wrong' | false {
  const { seq, phase } = chain
  if (![0, 1, 2, 3].includes(i) || (phase !== 'add' && phase !== 'input')) return false
  if (phase === 'add') {
    seq.push(i)
    chain.turn = chain.turn ? 0 : 1
    return 'added'
  }
  if (seq[chain.inp] !== i) {
    chain.phase = 'over'
    return 'wrong'
  }
  chain.inp++
  if (chain.inp < seq.length) return 'right'
  chain.phase = 'add'
  return 'whole'
}

export function beginShow(chain: StarChain): void {
  const round = chain.seq.length
  Object.assign(chain, { phase: 'show', inp: 0, lit: -1 })
  chain.play = { round, elapsed: 0, gap: gapOf(round), note: -1 }
}

/** Shows the chain on; after its last star it is to be repeated. */
export function moveShow(chain: StarChain, ms: number): void {
  const { seq, phase, play } = chain
  if (phase !== 'show' || !play) return
  play.elapsed += ms
  const time = play.elapsed - BEFORE
  play.note = Math.floor(time / play.gap)
  const shines = time >= 0 && time - play.note * play.gap < SHINES * play.gap
  chain.lit = shines ? (seq[play.note] ?? -1) : -1
  if (time >= seq.length * play.gap) Object.assign(chain, { phase: 'input', inp: 0, lit: -1 })
}
