/*
 * Lets the player find pairs of animals among hidden cards with a limited number of moves. A seed
 * gives the deck; flip turns cards until the board is locked, and after a pause for looking,
 * compare scores the two open cards, settles them and decides whether the run is over. The rules
 * of turning and settling come from memory-rules, while this code adds the limit, the score and
 * the ending. The state is in run.data, and render shows it after each change.
 */
import { SPECIES_IDS } from '../../art/species'
import { sfx } from '../../audio/sound'
import { $ } from '../../core/dom'
import { draw, fisherYates } from '../../core/random'
import { mulberry32 } from '../../core/seeded'
import { S } from '../../state/game-state'
import { cardGrid, cheerPair, movesText, onCard, showCards } from '../memory-cards'
import {
  isPair,
  type MemoryBoard,
  type MemoryCard,
  MISS_SEEN,
  newCards,
  PAIR_SEEN,
  settleCards,
  turnCard,
} from '../memory-rules'
import { preparePlush } from '../plush-pictures'
import { endRun, setScore } from '../result'
import { byChance, GAMEIMPL, type GameEngine, type GameRun, waitInPlay } from '../run'

interface PairFinder extends MemoryBoard {
  maxMoves: number
  perfect?: boolean
}

type Run = GameRun<PairFinder>

export const pairsFor = (hard: boolean) => (hard ? 8 : 6)
/**
 * 18 moves for six pairs, 22 for eight. The score is counted from this number too, so changing it
 * shifts both.
 */
export const mostMoves = (pairs: number) => 2 * pairs + 6

/** The cards for a seed: the same ones, in the same order, every time. */
function deck(seed: number, hard = S.mode === 'hard'): { cards: MemoryCard[]; pairs: number } {
  // Both shuffles draw from this one generator, species first and cards second. Another order, or
  // one more draw in between, would give every seed a different deck.
  const random = mulberry32(seed >>> 0)
  const pairs = pairsFor(hard)
  const species = fisherYates([...SPECIES_IDS], random).slice(0, pairs)
  return { cards: fisherYates(newCards(species.flatMap(sp => [sp, sp])), random), pairs }
}

function init(run: Run, root: HTMLElement): void {
  const { cards, pairs } = deck(byChance(run, () => Math.floor(draw() * 4294967295)))
  run.data = { cards, pairs, open: [], moves: 0, lock: false, found: 0, maxMoves: mostMoves(pairs) }
  setScore(0, `<span id="g-mv">${movesText(0)}</span>`)
  root.innerHTML = cardGrid(cards, pairs === 8 ? 4 : 3)
  onCard(i => flip(run, i, root))
}

/** The player turns a card. */
function flip(run: Run, i: number, root: HTMLElement): void {
  const { data } = run
  if (run.state !== 'play' || !turnCard(data, i)) return
  sfx('pop')
  render(run, root)
  // After the first card the board isn't locked yet, and there is nothing to compare.
  if (!data.lock) return
  $('#g-mv')?.replaceChildren(movesText(data.moves))
  waitInPlay(run, () => compare(run, root), isPair(data) ? PAIR_SEEN : MISS_SEEN)
}

function compare(run: Run, root: HTMLElement): void {
  const { data } = run
  // Asked before settleCards changes the board, and kept for the steps after it.
  const found = isPair(data)
  if (found) cheerPair(data.open)
  settleCards(data)
  render(run, root)
  // The score is worked out anew at each pair, not added up. With six pairs, a first pair in move
  // 1 gives 2 * 17 + 2 = 36, a second in move 2 gives 2 * 16 + 4 = 36 again; each miss takes off
  // 2, which shows at the next pair.
  if (found) {
    sfx('catch')
    // A relay allows fewer moves, and still counts from the usual number: the two legs couldn't reach their goal otherwise
    setScore(Math.max(0, 2 * (mostMoves(data.pairs) - data.moves)) + 2 * data.found)
  }
  // Finding everything is checked first, so the last allowed move can still win. Perfect leaves
  // room for one miss: 7 moves for six pairs.
  if (data.found === data.pairs) {
    data.perfect = data.moves <= data.pairs + 1
    endRun(true)
  } else if (data.moves >= data.maxMoves) endRun(false)
}

const render = ({ data }: Run, root: HTMLElement) => showCards(data.cards, root)

/** All friends are together again, and hop for joy. */
function epilogue({ win }: Run, _dt: number, passed: number): void {
  if (!passed && win) $('#gamedom .memory-cards')?.classList.add('won')
}

const engine: GameEngine<PairFinder> & Record<string, unknown> = {
  prepare: () => preparePlush('card'),
  init,
  flip,
  render,
  deck,
  epilogue,
  facts: ({ perfect }) => ({ perfect }),
  terminal: ({ pairs, cards, found, moves, maxMoves, open, lock }) => ({
    pairs,
    count: cards.length,
    done: cards.filter(card => card.done).length,
    found,
    moves,
    maxMoves,
    open: open.length,
    locked: lock,
  }),
}

export function install(): void {
  GAMEIMPL.memory = engine
}
