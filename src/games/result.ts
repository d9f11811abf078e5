import { ic } from '../art/icons/interface'
import { petSVG } from '../art/pet/pet'
import { gameEnd } from '../audio/graph'
import { playEmote } from '../care/home/emote-moments'
import { resolvePendingForcedSleep } from '../care/rules/energy'
import { Nutrition } from '../care/rules/nutrition'
import { addCoins, addStars } from '../care/rules/purse'
import { $, esc, h } from '../core/dom'
import { clamp, isFiniteNumber, numberOr } from '../core/numbers'
import { event, op, slot } from '../core/seams'
import { addTexts, t, tx } from '../core/texts'
import { todayStr } from '../core/time'
import { confetti } from '../shell/particles'
import { fitPortrait } from '../shell/portrait-frame'
import { toast } from '../shell/toasts'
import { isSummer } from '../sky/season'
import { count } from '../state/counters'
import { type Difficulty, gmode, gmodeName, md } from '../state/difficulty'
import { activePet, S } from '../state/game-state'
import { markDirty, save } from '../state/save'
import { GAMES, type GameId, prizeOf } from './catalogue'
import { bestPill, bestScore, gameIcon } from './game-page'
import { closeGame, replay006 } from './games'
import { playEpilogue, stopLoop } from './lifecycle'
import { gameResultHold006 } from './result-hold'
import {
  applyGamePetEffects,
  gameAwardCoins004,
  gameCoinReward,
  gameOutcomeCoins,
  gameOutcomeTitle004,
  type Outcome,
  rewardRaised,
} from './rewards'
import { cur, type GameRun } from './run'
import { bookRun } from './settlement'

declare module './run' {
  interface GameRun {
    /** What the round was worth, before everything that limits coins. */
    _rewardRaw?: number
  }
}

export interface GameResultInfo {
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
/** Coins for a point are held between these; a perfect round brings some more. */
const [LEAST, MOST, PERFECT] = [2, 90, 15]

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

function isPerfect(run: GameRun): boolean {
  return run.impl?.perfect?.(run) ?? run.score >= prizeOf(run.id).perfectFrom
}

/** What the score is worth in coins, before everything that limits them. */
export function rawPrize({ id, score }: GameRun, { pay }: Difficulty): number {
  return score > 0 ? Math.round(clamp(score * prizeOf(id).factor * pay, LEAST, MOST)) : 0
}

/** Every second game that is played perfectly for the first time on its day brings a star. */
function countPerfect(id: GameId): { star?: boolean; starProgress?: boolean } {
  count(S, 'perfects')
  const date = todayStr()
  if (S.perfDay?.date !== date) S.perfDay = { date, g: {} }
  if (S.perfDay.g[id]) return {}
  S.perfDay.g[id] = 1
  if (!S.perfectStarCarry0032) {
    S.perfectStarCarry0032 = 1
    return { starProgress: true }
  }
  S.perfectStarCarry0032 = 0
  addStars(1)
  return { star: true }
}

function keepBest({ id, score }: GameRun): boolean {
  if (!(score > bestScore(id))) return false
  S.best[id] = { ...S.best[id], [S.mode]: score }
  return true
}

/** Tells later, when the game is left, why there were more coins than usual. */
function explainBonuses(
  run: GameRun,
  coins: number,
  summer: number,
  perfect: number,
  outcome: Outcome,
): void {
  const raw = run._rewardRaw!
  const bonus = summer && coins - gameOutcomeCoins(gameCoinReward(run.id, raw), outcome)
  if (bonus > 0) setTimeout(() => toast(`☀ +${bonus} ${tx(SUMMER)}`, 'sun'), 700)
  if (gmodeName() === S.mode) return
  const own = rawPrize(run, md()) + perfect
  const usual = gameOutcomeCoins(gameCoinReward(run.id, own + (summer && Math.round(own * 0.1))), outcome)
  if (coins > usual) setTimeout(() => toast(t('cross_loot', { c: coins - usual }), 'star'), 1500)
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
  const wasPerfect = isPerfect(run)
  const perfect = wasPerfect ? PERFECT : 0
  const stars = wasPerfect ? countPerfect(run.id) : {}
  const raw = rawPrize(run, gmode()) + perfect
  run._rewardRaw = raw
  const summer = isSummer() ? Math.round(raw * 0.1) : 0
  const coins = gameAwardCoins004(run, gameCoinReward(run.id, raw + summer), outcome)
  explainBonuses(run, coins, summer, perfect, outcome)
  const nb = keepBest(run)
  addCoins(coins)
  applyGamePetEffects(run.id, activePet())
  resolvePendingForcedSleep()
  count(S, 'games')
  const shown = presentResult(run, { coins, outcome, nb, ...stars })
  runEnded(run)
  bookRun(run)
  markDirty()
  save()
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

const rewardText = ({ id }: GameRun, coins: number) =>
  t('g_reward', { c: coins, j: GAMES[id].petEffects.joy })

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
  const card = h(
    'section',
    { cls: `gcard game-result ${lost ? 'lose' : 'win'}`, tabindex: -1 },
    `${hero(run, lost)}<h2>${esc(title)}</h2>${inside}
      <div class="button-row"><button type="button" class="btn ghost" id="g-bk">${t('g_back')}</button>
        <button type="button" class="btn mint" id="g-ag">${t('g_again')}</button></div>`,
  )
  $('#gamearea')?.append(card)
  const drawing = card.querySelector<SVGSVGElement>('.hero > svg')
  if (drawing) fitPortrait(drawing)
  card.querySelector<HTMLElement>('#g-bk')!.onclick = () => closeGame()
  card.querySelector<HTMLElement>('#g-ag')!.onclick = () => replay006(run.id)
  gameResultHold006(card, run, seen)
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
    gameOutcomeTitle004(outcome, t('g_over')),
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
