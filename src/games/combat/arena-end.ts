import { petSVG } from '../../art/pet/pet'
import { sfx } from '../../audio/sound'
import { rewarded } from '../../care/rules/purse'
import { $, plain } from '../../core/dom'
import { t } from '../../core/texts'
import { now } from '../../core/time'
import {
  earnDuelToken,
  type FightEnd,
  fighters,
  honourFight,
  payPrize,
} from '../../economy/awards/match-ends'
import { questEvent } from '../../garden/deeds'
import { confetti } from '../../shell/particles'
import { fitPortrait } from '../../shell/portrait-frame'
import { gmodeName } from '../../state/difficulty'
import { S } from '../../state/game-state'
import { save } from '../../state/save'
import { endMatch } from '../duo/match'
import { paidPill, runEnded, showResult } from '../result'
import { noteAward, outcomeTitle } from '../rewards'
import { cur, type GameRun, waitInPlay } from '../run'
import { settled } from '../settlement'
import { type ArenaRun, engineOf, fightOf, isBossFight } from './arena-engine'
import type { ArenaFight, ArenaPet } from './arena-fight'
import { tell } from './arena-show'
import type { FightSide } from './turns'

/** The winner cheers, and then the card comes. */
export const CARD = 1300

/** Grants one of the week's duel tokens; false when all were won. */
export const markeDuel = (): boolean => rewarded([], () => earnDuelToken(S, now()))

/** Everything that a fight changes for good. */
function pay(run: GameRun, fight: ArenaFight, won: boolean, { name, hp }: ArenaPet): number {
  const { teamA, ligaOffen } = fight
  const end: FightEnd = {
    won,
    boss: isBossFight(fight),
    open: ligaOffen,
    winner: { name, hp },
    team: teamA?.map(({ petIdx }) => petIdx),
  }
  const outcome = won ? 'win' : 'loss'
  const match = { id: 'arena', outcome, difficulty: gmodeName(), team: Boolean(teamA) } as const
  const paid = rewarded(fighters(S, end), () => {
    honourFight(S, end, now())
    return payPrize(S, match, now())
  })
  noteAward(run, paid, outcome)
  questEvent('game')
  save()
  return paid.coins
}

/** The winner cheers on the card. Of two who share the phone, it names the one who has won. */
function showCard(
  run: ArenaRun,
  won: boolean,
  { name, species, stage, acc, gold, form }: ArenaPet,
  coins: number,
): void {
  run.state = 'over'
  const isShared = engineOf(run).playerOf(run, 'B') === 'second'
  const title = isShared ? plain(t('c4_win', { n: name })) : outcomeTitle(won ? 'win' : 'loss', '')
  const lost = !won && !isShared
  sfx(lost ? 'lose' : 'win')
  if (!lost) confetti(70)
  showResult(run as GameRun, title, paidPill(coins), lost)
  const hero = $('#gamearea > .game-result .hero')
  if (!hero) return
  hero.innerHTML = petSVG({ species, stage, acc, gold, form, emotion: 'excited', uid: 'gres' })
  fitPortrait(hero.querySelector('svg')!)
}

const book = settled('arena', (run, side: FightSide) => {
  const fight = fightOf(run as ArenaRun)!
  const winner = fight[side]
  const won = side === 'A'
  const coins = pay(run, fight, won, winner)
  waitInPlay(run, () => showCard(run as ArenaRun, won, winner, coins), CARD)
  return true
})

/** Shows, once, how a fight ends; what it brings is another's matter. Nobody falls in a draw. */
export function showEnd(run: ArenaRun, root: HTMLElement, winner: FightSide | null): boolean {
  const fight = fightOf(run)
  if (run !== cur || fight?.stage !== 'fight') return false
  fight.stage = 'over'
  if (winner) tell(run, root, { kind: 'ends', winner })
  else engineOf(run).renderMoves(run, root)
  return true
}

/** Two phones go by the health that is left, not by its share. */
const healthier = ({ A, B }: ArenaFight): FightSide | null => (A.hp === B.hp ? null : A.hp > B.hp ? 'A' : 'B')

/** They agree on the result when both have seen the end. */
function agree(run: GameRun, { A, B }: ArenaFight, side: FightSide | null): void {
  const winner = side && (side === 'A' ? 0 : 1)
  waitInPlay(run, () => endMatch(run, { winner, scores: [A.hp, B.hp], draw: '' }), CARD)
}

/** Ends the fight and pays, once, however many ends are called. */
export function finish(run: ArenaRun, root: HTMLElement, side: FightSide): boolean {
  const shared = run.matchMode === 'live' && fightOf(run)
  const winner = shared ? healthier(shared) : side
  if (!showEnd(run, root, winner)) return false
  if (shared) {
    agree(run as GameRun, shared, winner)
    return true
  }
  run.win = side === 'A'
  return book(run as GameRun, side)
}

export function install(): void {
  // The other game that two pets play against each other
  runEnded.on(({ id, win }) => {
    if (id === 'duel' && win) markeDuel()
  })
}
