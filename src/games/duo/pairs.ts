/*
 * Runs a duel in which two sides solve the same grid of cards one after the other. The pass screen
 * starts a round, flip sends a move through playMove, and act turns the card and has two open ones
 * compared after a pause. A solved grid leads to the pass screen of side 1, and after that side to
 * finish. The steps call each other through the engine object, so a method replaced there is the
 * one that runs. What the page has shown is kept in seen, so render can be repeated and reacts
 * only to changes.
 */
import { sfx } from '../../audio/sound'
import { $, $$, esc } from '../../core/dom'
import { draw } from '../../core/random'
import { addTexts, decimal, t } from '../../core/texts'
import { confetti } from '../../shell/particles'
import type { GameActions } from '../actions'
import { arrowFocus } from '../arrow-focus'
import { cardGrid, cheerPair, movesText, onCard, showCards } from '../memory-cards'
import { isPair, type MemoryBoard, MISS_SEEN, PAIR_SEEN, settleCards, turnCard } from '../memory-rules'
import { preparePlush } from '../plush-pictures'
import { GAMEIMPL, type GameEngine, type GameRun, playTime, waitInPlay } from '../run'
import { ownSide, playMove, type Side, sideName } from '../sides'
import { endMatch } from './match'
import { deck, newRound, type RoundResult, resultOf, winnerOf } from './pairs-rules'
import { passTo } from './pass'
import './pairs.css'

/**
 * The state of the duel. res is filled in the order of the sides, so res[0] is there before side 1
 * begins.
 */
export interface PairsDuel {
  /** The grid, the same for both. */
  seed: number
  /** Who solves it now. */
  player: Side
  /** What those who are done have needed. */
  res: RoundResult[]
  /**
   * The grid being solved and the play time at its start; absent until the first round starts, and
   * a new object for each round.
   */
  r?: MemoryBoard & { t0: number }
}

type Run = GameRun<PairsDuel>
type Flip = GameActions['pairs2']

const BOWS = ['#c79bf0', '#7cc4ee']

/** Each side has a ghost of the attic; whose turn it is floats, the other one looks on. */
const ghost = (side: Side) =>
  `<svg class="ghost" data-side="${side}" viewBox="0 0 64 74" aria-hidden="true">
    <path d="M6 66V30a26 26 0 0 1 52 0v36q-5 7-11 0-5-6-10 0-5 7-10 0-5-6-10 0-6 7-11 0Z" fill="#f3eeff"/>
    <path d="M58 30v36q-5 7-11 0-3-4-6-2.6Q52 46 47 12q11 6 11 18Z" fill="#cfc2ea" opacity=".75"/>
    <path d="M13 34q0-17 14-22" fill="none" stroke="#fff" stroke-width="4" stroke-linecap="round"/>
    <ellipse cx="23" cy="33" rx="4" ry="5.5" fill="#3c3262"/><ellipse cx="41" cy="33" rx="4" ry="5.5" fill="#3c3262"/>
    <circle cx="24.3" cy="31" r="1.5" fill="#fff"/><circle cx="42.3" cy="31" r="1.5" fill="#fff"/>
    <path d="M28 41q4 4 8 0" fill="none" stroke="#3c3262" stroke-width="2" stroke-linecap="round"/>
    <ellipse cx="16" cy="41" rx="4" ry="2.5" fill="#f7b3a4" opacity=".7"/><ellipse cx="48" cy="41" rx="4" ry="2.5" fill="#f7b3a4" opacity=".7"/>
    <path d="M32 54 19 47v14ZM32 54l13-7v14Z" fill="${BOWS[side]}" stroke="#4a3a70" stroke-opacity=".25" stroke-width="1.5" stroke-linejoin="round"/><circle cx="32" cy="54" r="4" fill="${BOWS[side]}" stroke="#4a3a70" stroke-opacity=".35" stroke-width="1.5"/>
  </svg>`

function init(run: Run, root: HTMLElement): void {
  // Cut to a whole number and kept for the whole duel, since both rounds lay their cards from it.
  run.data = { seed: (draw() * 1e9) >>> 0, player: 0, res: [] }
  engine.passScreen(run, root)
}

function passScreen(run: Run, root: HTMLElement): void {
  passTo(run, root, run.data.player, () => {
    sfx('pop')
    engine.startRound(run, root)
  })
}

function startRound(run: Run, root: HTMLElement): void {
  run.data.r = { ...newRound(run.data.seed), t0: playTime() }
  build(run, root)
}

/** Who has solved the grid on the page so far, card by card; a second phone is told the same several times. */
let seen: { player: Side; up: boolean[]; done: boolean[] } = { player: 0, up: [], done: [] }

function build(run: Run, root: HTMLElement): void {
  const { player, res, r } = run.data
  const [first] = res
  const { cards } = r!
  // Set before render is called below, which would otherwise find another player or card count and
  // build again without end. All cards count as hidden, so any that are already up are shown as
  // new.
  seen = { player, up: cards.map(() => false), done: cards.map(() => false) }
  root.innerHTML = `<div class="pairs-duel" data-player="${player}">
    <header>${ghost(0)}<h2 id="pm-sc"></h2>${ghost(1)}</header>${cardGrid(cards, 3)}
    ${first ? `<p class="to-beat">${esc(sideName(0))}: ${movesText(first.moves)}</p>` : ''}</div>`
  // Only a page that looks on gets the floating ghost; without it followGhost does nothing.
  if (player !== ownSide(run)) {
    $('.memory-cards')!.insertAdjacentHTML('beforeend', `<div class="paws">${ghost(player)}</div>`)
  }
  onCard(i => engine.flip(run, i))
  render(run, root)
}

/** Who solves the same grid later doesn't see what the first one finds. */
const isSecret = (run: Run) => run.data.player < ownSide(run)

/** The cards as they lie, and what has happened since the last time. */
function render(run: Run, root: HTMLElement): void {
  const { player, r } = run.data
  if (!r) return
  // A new player or another number of cards means a new round, so the page is built afresh instead
  // of compared with the old one.
  if (seen.player !== player || seen.up.length !== r.cards.length) {
    build(run, root)
    return
  }
  const before = seen
  // A card that is done counts as up, so a pair that closes isn't taken for newly turned cards.
  seen = { player, up: r.cards.map(({ open, done }) => open || done), done: r.cards.map(({ done }) => done) }
  const turned = seen.up.findIndex((isUp, i) => isUp && !before.up[i])
  const found = seen.done.flatMap((done, i) => (done && !before.done[i] ? [i] : []))
  if (turned >= 0) {
    sfx('pop')
    // While the round is secret the ghost floats to a random card, so that it shows a move but not
    // which card was turned.
    followGhost(isSecret(run) ? Math.floor(Math.random() * r.cards.length) : turned)
  }
  if (found.length && !isSecret(run)) {
    cheerPair(found)
    sfx('catch')
  }
  $('#pm-sc')?.replaceChildren(`${sideName(player)} · ${movesText(r.moves)}`)
  // In a secret round the cards on the page stay as they were built, though the heading goes on
  // counting moves.
  if (!isSecret(run)) showCards(r.cards, root)
}

/**
 * turnCard both decides and turns, so a true answer means that the state has already changed. The
 * wrong side, a round not yet started or a card that can't be turned gives false.
 */
const foresee = ({ player, r }: PairsDuel, side: Side, { index }: Flip): boolean =>
  side === player && r !== undefined && turnCard(r, index)

/** Who solves the grid turns a card. */
function act(run: Run, side: Side, action: Flip): boolean {
  const root = $('#gamedom')!
  if (!foresee(run.data, side, action)) return false
  render(run, root)
  const r = run.data.r!
  // The lock comes with the second open card. The pause leaves both to be seen, for a time that
  // depends on whether they match, before compare settles them.
  if (r.lock) waitInPlay(run, () => compare(run, root), isPair(r) ? PAIR_SEEN : MISS_SEEN)
  return true
}

/** One sees the other side's ghost float to the card that it turns. */
function followGhost(i: number): void {
  const card = $(`.memory-cards [data-c="${i}"]`)
  const paws = $('.pairs-duel .paws')
  if (!card || !paws) return
  const { offsetLeft, offsetTop, offsetWidth, offsetHeight } = card
  // The ghost's place is right of and below the card's middle: a card at 100 that is 50 wide puts
  // it at 134.
  paws.style.transform = `translate(${offsetLeft + 0.68 * offsetWidth}px, ${offsetTop + 0.62 * offsetHeight}px)`
  paws.classList.add('shown')
}

function compare(run: Run, root: HTMLElement): void {
  const r = run.data.r!
  // Settling comes before the check, since it is what counts the move and the pair just found.
  settleCards(r)
  render(run, root)
  if (r.found === r.pairs) engine.roundDone(run, root)
}

function roundDone(run: Run, root: HTMLElement): void {
  const { data } = run
  // playTime counts in milliseconds, the result in seconds.
  data.res[data.player] = resultOf(data.r!, (playTime() - data.r!.t0) / 1000)
  if (data.player) {
    engine.finish(run)
    return
  }
  waitInPlay(
    run,
    () => {
      // The player changes before the pass screen, which reads from it whom to call and, through
      // build, whose ghost to show.
      data.player = 1
      engine.passScreen(run, root)
    },
    900,
  )
}

/**
 * Keeps the parts of one side's result on one line; a break can then come only around the dash
 * between the sides.
 */
const NO_BREAK = '\u00a0'

const tally = ({ res }: PairsDuel): string =>
  res
    .map(({ moves, time }, side) =>
      `${sideName(side as Side)}: ${movesText(moves)}, ${decimal(time, 1)}s`.replaceAll(' ', NO_BREAK),
    )
    .join(' — ')

/**
 * Needs the results of both sides, so roundDone calls it only after side 1.
 */
function finish(run: Run): void {
  const { res } = run.data
  const winner = winnerOf(res)
  // endMatch gives false for a run that is already over or no longer current, and then neither
  // sound nor confetti comes.
  if (!endMatch(run, { winner, scores: [res[0].score, res[1].score], draw: t('pairs2_draw') })) return
  sfx(winner === null ? 'lose' : 'win')
  confetti(60)
}

/** The arrows lead to a hidden card, and Enter turns it. */
const key = (code: string, down: boolean) =>
  down && arrowFocus(code, $$('.memory-cards button:enabled:not(.faceup)'))

const engine = {
  prepare: () => preparePlush('card'),
  key,
  init,
  act,
  deck,
  passScreen,
  startRound,
  render,
  roundDone,
  finish,
  tally,
  flip: (run: Run, index: number) => playMove(run, run.data.player, { kind: 'flip', index }),
  foresee: (data: PairsDuel, side: Side, action: Flip) => void foresee(data, side, action),
  // Draws what the first phone has told; the same state told twice makes no second sound, because
  // seen already holds it.
  follow: (run: Run) => render(run, $('#gamedom')!),
}

export function install(): void {
  addTexts({ de: { pairs2_draw: 'Gleichstand!' }, en: { pairs2_draw: 'Draw!' } })
  GAMEIMPL.pairs2 = engine as GameEngine<PairsDuel>
}
