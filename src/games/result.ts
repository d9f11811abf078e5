import { ic } from '../art/icons/interface'
import { petSVG } from '../art/pet/pet'
import { gameEnd } from '../audio/sound'
import { playEmote } from '../care/home/emote-moments'
import { resolvePendingForcedSleep } from '../care/rules/energy'
import { Nutrition } from '../care/rules/nutrition'
import { rewarded } from '../care/rules/purse'
import { $, esc, h } from '../core/dom'
import { isFiniteNumber, numberOr } from '../core/numbers'
import { event, op, slot } from '../core/seams'
import { addTexts, t, tx } from '../core/texts'
import { now } from '../core/time'
import {
  type Outcome,
  outcomeCoins,
  payRound,
  type Round,
  type RoundPay,
  rawPrize,
  treatPet,
} from '../economy/awards/matches'
import { roundFacts } from '../economy/awards/solo-results'
import { confetti } from '../shell/particles'
import { fitPortrait } from '../shell/portrait-frame'
import { toast } from '../shell/toasts'
import { unit } from '../shell/unit'
import { count } from '../state/counters'
import { gmodeName } from '../state/difficulty'
import { activePet, S } from '../state/game-state'
import { markDirty, save } from '../state/save'
import { GAMES } from './catalogue'
import { bestPill, gameIcon } from './game-page'
import { closeGame, playAgain } from './games'
import { playEpilogue, stopLoop } from './lifecycle'
import { holdResult } from './result-hold'
import { gameCoinReward, noteAward, outcomeTitle, rewardRaised } from './rewards'
import { cur, type GameRun } from './run'
import { bookRun, payInOneStep } from './settlement'

interface GameResultInfo {
  coins: number
  outcome: Outcome
  /** A new best score. */
  nb?: boolean
  star?: boolean
  /** The first half of a star. */
  starProgress?: boolean
}

const POP = [{ scale: '1' }, { scale: '1.28' }, { scale: '1' }]
const FLOATS_FOR = 750

const COMFORT = {
  de: 'Gut gespielt! Das nächste Mal klappt es.',
  en: 'Well played! You’ll make it next time.',
}
const SUMMER = { de: 'Sommer-Bonus', en: 'summer bonus' }

/** Shows the score, and beside it `extra`, as markup, when it is given. */
export function setScore(value: number, extra?: string | null): void {
  const run = cur
  if (!run) return
  const change = numberOr(value, 0) - numberOr(run.score, 0)
  run.score = value
  // Its distance grows with every picture; it is told at the end
  if (run.id === 'race' && run.state !== 'over') return
  const pill = $('#g-score')
  pill?.querySelector('b')?.replaceChildren(String(isFiniteNumber(value) ? value : 0))
  if (change) {
    pill?.animate(POP, 350)
    if (run.state === 'play') floatChange(change)
  }
  const more = $('#g-extra')
  if (extra === undefined || extra === null || !more) return
  more.innerHTML = extra
  more.classList.remove('hidden')
}

function floatChange(change: number): void {
  const label = h('b', { cls: change < 0 ? 'g-change bad' : 'g-change' }, `${change > 0 ? '+' : ''}${change}`)
  $('#gamearea')?.append(label)
  label.onanimationend = () => label.remove()
  setTimeout(() => label.remove(), FLOATS_FOR)
}

/** Who plays against the score of another phone knows better who has won. */
export const judge = slot((_run: GameRun, win?: boolean | null) => win)

const outcomeOf = (win?: boolean | null): Outcome => {
  if (win === null) return 'draw'
  return win === undefined ? 'score' : win ? 'win' : 'loss'
}

/** Tells later, when the game is left, why there were more coins than usual. */
function explainBonuses(round: Round, { coins, raw, perfect, summer }: RoundPay): void {
  const { id, outcome } = round
  const usually = (worth: number) => outcomeCoins(gameCoinReward(id, worth), outcome)
  const bonus = summer && coins - usually(raw)
  if (bonus > 0) setTimeout(() => toast(`☀ +${bonus} ${tx(SUMMER)}`, 'sun'), 700)
  if (round.difficulty === S.mode) return
  const own = rawPrize({ ...round, difficulty: S.mode }) + perfect
  const more = coins - usually(own + (summer && Math.round(own * 0.1)))
  if (more > 0) setTimeout(() => toast(t('cross_loot', { c: more }), 'star'), 1500)
}

/** A round has ended and was paid; what belongs to it, such as a challenge, may pay more now. */
export const runEnded = event<(run: GameRun) => void>()

/**
 * Ends the open round: true for won, false for lost, null for a draw, nothing where only the score counts. It pays
 * once; whoever calls again gets false.
 */
export const endRun = op((given?: boolean | null): boolean => {
  const run = cur
  if (!run || run.state === 'over' || run._settled003) return false
  if ((run.data as { practice?: boolean }).practice && run.impl?.finishPractice) {
    return run.impl.finishPractice(run, given)
  }
  const win = judge(run, given)
  Object.assign(run, { state: 'over', win, _extraGameCoins004: 0, _extraGameWinCoins004: 0 })
  stopLoop()
  const outcome = outcomeOf(win)
  const { id, score } = run
  const round = { id, score, outcome, difficulty: gmodeName(), data: roundFacts(run) }
  const pet = activePet()
  let shown = false
  payInOneStep(run, given, () => {
    const paid = rewarded([pet], () => {
      const pay = payRound(S, round, now())
      treatPet(S, pet, id)
      count(S, 'games')
      return pay
    })
    noteAward(run, paid, outcome)
    explainBonuses(round, paid)
    resolvePendingForcedSleep()
    shown = presentResult(run, { ...paid, outcome })
    runEnded(run)
    bookRun(run)
    markDirty()
    return save()
  })
  return shown
})

function hero({ id }: GameRun, lost: boolean): string {
  const pet = activePet()
  if (!GAMES[id].petBound || !pet) return gameIcon(id)
  const { species, stage, form, acc, gold } = pet
  const emotion = lost ? 'cry' : 'excited'
  const weightState = Nutrition.weightState(pet)
  return `<div class="hero">${petSVG({ species, stage, form, acc, gold, weightState, emotion, uid: 'gres' })}</div>`
}

const ONE_COIN = { de: '+1 Münze', en: '+1 coin' }

/** What a round has brought; nobody reads of nothing. */
function rewardText({ id }: GameRun, coins: number): string {
  const { joy } = GAMES[id].petEffects
  const [paid, glad] = t('g_reward', { c: coins, j: joy }).split(' · ')
  return [coins === 1 ? tx(ONE_COIN) : coins && paid, joy && glad].filter(Boolean).join(' · ')
}

/** What a match has brought; nobody reads of nothing. */
export const paidPill = (coins: number | null): string =>
  coins ? `<span class="pill">+${coins} ${unit('coin')}</span>` : ''

/** The result card is on the screen. */
export const resultShown = event<(run: GameRun, card: HTMLElement) => void>()

/**
 * The card at the end: who played, a title, what came of it as markup, and the ways on. The finished game is seen for
 * `seen` milliseconds before.
 */
export function showResult(
  run: GameRun,
  title: string,
  inside: string,
  lost = run.win === false,
  seen?: number,
): void {
  const comfort = lost ? `<p>${tx(COMFORT)}</p>` : ''
  const tally = esc(run.impl?.tally?.(run.data) ?? '')
  const card = h(
    'section',
    { cls: `gcard game-result ${lost ? 'lose' : 'win'}`, tabindex: -1 },
    `${hero(run, lost)}<h2>${esc(title)}</h2>${comfort}${tally && `<p>${tally}</p>`}${inside}
      <div class="button-row"><button type="button" class="btn ghost" id="g-bk">${t('g_back')}</button>
        <button type="button" class="btn mint" id="g-ag">${t('g_again')}</button></div>`,
  )
  $('#gamearea')?.append(card)
  const drawing = card.querySelector<SVGSVGElement>('.hero > svg')
  if (drawing) fitPortrait(drawing)
  card.querySelector<HTMLElement>('#g-bk')!.onclick = () => closeGame()
  card.querySelector<HTMLElement>('#g-ag')!.onclick = () => playAgain(run.id)
  holdResult(card, run, seen)
  playEpilogue(run)
  resultShown(run, card)
}

/** Shows how the round went. */
export function presentResult(run: GameRun, info: GameResultInfo): boolean {
  const { coins, outcome, nb, star, starProgress } = info
  if (run !== cur) return false
  run.state = 'over'
  stopLoop()
  if (run.id === 'race') setScore(run.score)
  const lost = outcome === 'loss'
  gameEnd(run.id, run.win ?? undefined)
  if (!lost) playEmote('tanz')
  // A match keeps the better side's score: whoever has lost doesn't celebrate it
  const isRecord = nb && !(lost && GAMES[run.id].cat === 'vs')
  if (isRecord || star) confetti(60)
  const best = isRecord ? `<span class="pill newbest">${t('g_newbest')}</span>` : bestPill(run.id)
  const stars = star ? t('g_perfect') : starProgress ? t('g_star_progress0032') : ''
  const gold = run._snakeGoldCoins004 ? t('snake_gold_award', { c: run._snakeGoldCoins004 }) : ''
  showResult(
    run,
    outcomeTitle(outcome, t('g_over')),
    `<b class="final">${esc(isFiniteNumber(run.score) ? run.score : 0)}</b>${best}
      ${stars && `<span class="pill star">${ic('star', 'icx')} ${stars}</span>`}
      <p id="g-reward">${rewardText(run, coins)}</p>${gold && `<span class="pill">${gold}</span>`}`,
    lost,
    run.impl?.seen,
  )
  return true
}

export function install(): void {
  rewardRaised.on((run, coins) => $('#g-reward')?.replaceChildren(rewardText(run, coins)))
  addTexts({
    de: { snake_gold_award: 'Darin enthalten: Goldtaler-Bonus +{c} Münzen' },
    en: { snake_gold_award: 'Included: gold coin bonus +{c} coins' },
  })
}
