import { ic } from '../../art/icons/interface'
import { petSVG } from '../../art/pet/pet'
import { sfx } from '../../audio/graph'
import { battleScar } from '../../care/rules/needs'
import { addBond, addCoins, addMarken } from '../../care/rules/purse'
import { $ } from '../../core/dom'
import { clamp, numberOr } from '../../core/numbers'
import { t } from '../../core/texts'
import { questEvent } from '../../garden/deeds'
import { diary } from '../../garden/diary'
import { weekKey } from '../../garden/weekly-quests'
import { confetti } from '../../shell/particles'
import { fitPortrait } from '../../shell/portrait-frame'
import { count } from '../../state/counters'
import { activePet, S } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { markDirty, save } from '../../state/save'
import { endMatch, matchPrize } from '../duo/pack'
import { runEnded, showResult } from '../result'
import { gameAwardCoins004, gameOutcomeTitle004 } from '../rewards'
import { cur, type GameRun, gameWait006 } from '../run'
import { settled } from '../settlement'
import { type ArenaRun, fightOf, isBossFight } from './arena-engine'
import type { ArenaFight, ArenaPet } from './arena-fight'
import { tell } from './arena-show'
import { grantKxp } from './battle-level'
import { countFight, DUEL_KXP, freshLeagues, leagueOf, takeDuelToken } from './league'
import type { Side } from './turns'

/** So much more a fight with partners brings. */
const TEAM = 1.5
/** The winner cheers, and then the card comes. */
export const CARD = 1300

/** Grants one of the week's duel tokens; false when all were won. */
export function markeDuel(): boolean {
  const won = takeDuelToken(S.duelMk, weekKey())
  if (won) addMarken(1)
  return won
}

/** The own pets that have fought; a random ally is nobody's. */
function ownPets({ teamA }: ArenaFight): PetRecord[] {
  if (!teamA) return [activePet()].filter(pet => pet !== null)
  return [...new Set(teamA.flatMap(({ petIdx = -1 }) => S.pets[petIdx] ?? []))]
}

function countDuel(won: boolean): void {
  const { stats } = S
  stats.duelWins = numberOr(stats.duelWins, 0) + Number(won)
  stats.duelStreak = won ? numberOr(stats.duelStreak, 0) + 1 : 0
  stats.duelStreakMax = Math.max(numberOr(stats.duelStreakMax, 0), stats.duelStreak)
}

/** Everything that a fight changes for good. */
function pay(run: GameRun, fight: ArenaFight, won: boolean, { name, hp }: ArenaPet): number {
  const coins = gameAwardCoins004(run, matchPrize('arena', fight.teamA ? TEAM : 1), won ? 'win' : 'loss')
  if (!isBossFight(fight)) {
    S.arenaLiga ??= freshLeagues()
    countFight(S.arenaLiga, leagueOf(fight.ligaOffen), won)
  }
  countDuel(won)
  addCoins(coins)
  count(S, 'games')
  questEvent('game')
  const token = won && markeDuel()
  for (const pet of ownPets(fight)) {
    pet.joy = clamp(pet.joy + 14, 0, 100)
    addBond(pet, 3)
    if (token) grantKxp(pet, DUEL_KXP)
  }
  battleScar(activePet(), won)
  diary(won ? 'duel' : 'duel_lose', { p: name, a: hp, b: 0 })
  markDirty()
  save()
  return coins
}

/** The winner cheers on the card. */
function showCard(
  run: ArenaRun,
  won: boolean,
  { species, stage, acc, gold, form }: ArenaPet,
  coins: number,
): void {
  run.state = 'over'
  sfx(won ? 'win' : 'lose')
  if (won) confetti(70)
  const pill = `<span class="pill">+${coins} ${t('unit_coin')} ${ic('coin', 'icx')}</span>`
  showResult(run as GameRun, gameOutcomeTitle004(won ? 'win' : 'loss', ''), pill)
  const hero = $('#gamearea > .game-result .hero')
  if (!hero) return
  hero.innerHTML = petSVG({ species, stage, acc, gold, form, emotion: 'excited', uid: 'gres' })
  fitPortrait(hero.querySelector('svg')!)
}

const book = settled('arena', (run, side: Side) => {
  const fight = fightOf(run as ArenaRun)!
  const winner = fight[side]
  const won = side === 'A'
  run.win = won
  const coins = pay(run, fight, won, winner)
  gameWait006(run, () => showCard(run as ArenaRun, won, winner, coins), CARD)
  return true
})

/** Shows, once, how a fight ends; what it brings is another's matter. */
export function showEnd(run: ArenaRun, root: HTMLElement, winner: Side): boolean {
  const fight = fightOf(run)
  if (run !== cur || fight?.stage !== 'fight') return false
  fight.stage = 'over'
  tell(run, root, { kind: 'ends', winner })
  return true
}

/** Two phones agree on the result when both have seen the end. */
function agree(run: GameRun, { A, B }: ArenaFight): void {
  const winner = A.hp === B.hp ? null : A.hp > B.hp ? 0 : 1
  gameWait006(run, () => endMatch(run, { winner, scores: [A.hp, B.hp], draw: '' }), CARD)
}

/** Ends the fight and pays, once, however many ends are called. */
export function finish(run: ArenaRun, root: HTMLElement, side: Side): boolean {
  if (!showEnd(run, root, side)) return false
  if (run.matchMode !== 'live') return book(run as GameRun, side)
  agree(run as GameRun, fightOf(run)!)
  return true
}

export function install(): void {
  // The other game that two pets play against each other
  runEnded.on(({ id, win }) => {
    if (id === 'duel' && win) markeDuel()
  })
}
