import { sfx } from '../audio/sound'
import { battleScar } from '../care/rules/needs'
import { addBond, addCoins } from '../care/rules/purse'
import { clamp } from '../core/numbers'
import { t } from '../core/texts'
import { countDuel } from '../economy/awards/match-ends'
import type { Outcome } from '../economy/awards/matches'
import { RELAY_GOAL } from '../economy/awards/solo-results'
import type { FriendRound, RoundKind } from '../games/code-offer'
import { markeDuel } from '../games/combat/arena-end'
import { grantKxp } from '../games/combat/battle-level'
import { DUEL_KXP } from '../games/combat/league'
import { giveExtraCoins } from '../games/rewards'
import type { GameRun } from '../games/run'
import { diary } from '../garden/diary'
import { codeDialog } from '../shell/codes'
import { dlg } from '../shell/dialog'
import { confetti } from '../shell/particles'
import { gmodeName } from '../state/difficulty'
import { activePet, S } from '../state/game-state'
import { onceReleased } from '../state/playing'
import { headed, relayText } from './relay-texts'
import { writeRound } from './round-codes'
import { nameOnCodes } from './visit-codes'

/** So long the end of a round is seen before its dialog comes, in milliseconds. */
const SEEN = 900
const DUEL_PRIZE = 25
const DRAW_PRIZE = 15

/** The pet likes to have played, also when nothing came of it. */
function please(): void {
  const pet = activePet()
  if (!pet) return
  pet.joy = clamp(pet.joy + 14, 0, 100)
  addBond(pet, 3)
}

/** Once the end of the round was seen, and is stored: what says that it isn't would take the place of a code for good. */
const soon = (act: () => void) => setTimeout(() => onceReleased(act), SEEN)

/** After a moment the player reads how it went between the two. */
function tell(kind: RoundKind, scores: string, message: string): void {
  const html = `<b class="code-scores">${scores}</b><p class="dlg-text">${message}</p>`
  soon(() => dlg({ title: headed(kind), html, btns: [{ label: t('ok'), cls: 'mint' }] }))
}

export const roundCode = (kind: RoundKind, seed: number, s: number): string =>
  writeRound(kind, { seed, s, n: nameOnCodes(activePet()), m: gmodeName() })

/** The round is over: here is its code for a friend. */
export function offerRound(kind: RoundKind, seed: number, s: number): void {
  const code = roundCode(kind, seed, s)
  const words = relayText(kind, 'yourcode', { s })
  soon(() => codeDialog(headed(kind), words, code, { precious: true }))
}

function settleDuel(run: GameRun, { s: b, n }: FriendRound): void {
  const a = run.score
  const pet = activePet()
  const p = pet?.name ?? 'Du'
  const scores = { a: Math.max(a, b), b: Math.min(a, b) }
  const end = (outcome: Outcome, prize: number, message: string) => {
    addCoins(giveExtraCoins(run, prize, outcome))
    sfx(outcome === 'loss' ? 'lose' : 'win')
    tell('duel', `${a} : ${b}`, message)
  }
  if (a === b) {
    end('draw', DRAW_PRIZE, t('fd_draw', { a, b }))
    diary('duel', { p, ...scores })
    return
  }
  countDuel(S, a > b)
  battleScar(pet, a > b)
  if (a > b) {
    end('win', DUEL_PRIZE, t('fd_win', { a, b, n }))
    diary('duel', { p, ...scores })
    confetti(70)
    if (pet && markeDuel()) grantKxp(pet, DUEL_KXP)
  } else {
    end('loss', DUEL_PRIZE, t('g_fail'))
    diary('duel_lose', { p: n, ...scores })
    please()
  }
}

function settleRelay(run: GameRun, { s, n }: FriendRound): void {
  const team = run.score + s
  const won = team >= RELAY_GOAL
  const bonus = clamp(Math.round(team * 0.6), 10, 80)
  addCoins(giveExtraCoins(run, bonus, won ? 'coop' : 'loss'))
  please()
  sfx('win')
  if (won) confetti(70)
  tell('relay', `${team} / ${RELAY_GOAL}`, won ? t('kr_win', { n, team }) : t('g_fail'))
}

/** Pays what a round against a friend's brings besides. */
export const settleRound: Record<RoundKind, (run: GameRun, opponent: FriendRound) => void> = {
  duel: settleDuel,
  relay: settleRelay,
}
