import { $, $$ } from '../../core/dom'
import { addTexts, t } from '../../core/texts'
import type { GameActions } from '../actions'
import { GAMEIMPL, type GameRun } from '../run'
import { mayMove, playMove, type Side, sideName } from '../sides'
import { leftRight } from '../solo/left-right'
import { installLookCore, type LookGame, showAnswer, showThinking } from '../solo/look-core'
import { type Look, ROUNDS, takeGuess, visualOf } from '../solo/look-rules'
import { passTo } from './pass'
import './left-right.css'

type Run = GameRun<Look>
type Guess = GameActions['lr2']

const alone = leftRight(({ data }) => t('lr2_ask', { n: sideName(data.turn ?? 0) }))

/** Two guess in turns, for one score. */
const engine: LookGame = {
  ...alone,

  init(run, root) {
    alone.init(run, root)
    run.data.turn = 0
  },

  render(run, root) {
    alone.render(run, root)
    const turn = run.data.turn ?? 0
    root.querySelector<HTMLElement>('.left-right')!.dataset.turn = String(turn)
    for (const arrow of $$<HTMLButtonElement>('#gamedom [data-d]')) arrow.disabled = !mayMove(run, turn)
  },

  passScreen(run, root, player) {
    passTo(run, root, player, () => engine.render(run, root))
  },

  follow,
  foresee,
}

/** The round as the page of a second phone shows it. */
let shown = ''

/** Shows on a second phone what the first has told: whose question it is, that the pet thinks, and where it looks. */
function follow(run: Run): void {
  const { round, turn, visual } = run.data
  // The last answer stays until the result comes
  if (round > ROUNDS) return
  const { pose, message } = visual ?? visualOf(run.data)
  const [before] = shown.split(' ')
  const now = `${round} ${turn} ${message}`
  if (now === shown) return
  shown = now
  if (before !== String(round)) {
    $('#g-rd')?.replaceChildren(`${t('g_round', { r: round })}/${ROUNDS}`)
    engine.render(run, $('#gamedom')!)
  }
  if (message === 'thinking') showThinking()
  else if (message !== 'ask') showAnswer(round, pose, message === 'correct')
}

function foresee(look: Look, side: Side): void {
  if (look.turn === side && takeGuess(look)) look.visual = visualOf(look)
}

/** The rounds of the game alone, with guesses that may come from another phone. */
function playTogether(): void {
  const { guess } = engine
  engine.act = (run, side, { dir }: Guess) => {
    if (run.data.turn !== side || run.data.busy) return false
    guess!(run, dir, $('#gamedom')!)
    return true
  }
  engine.guess = (run, dir) => void playMove(run, run.data.turn ?? 0, { kind: 'guess', dir })
}

export function install(): void {
  addTexts({
    de: { lr2_ask: '{n}, wohin schaue ich gleich?' },
    en: { lr2_ask: '{n}, where will I look?' },
  })
  installLookCore(engine, true)
  playTogether()
  GAMEIMPL.lr2 = engine
}
