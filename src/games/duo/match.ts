import { playEmote } from '../../care/home/emote-moments'
import { rewarded } from '../../care/rules/purse'
import { op, slot } from '../../core/seams'
import { addTexts } from '../../core/texts'
import { now } from '../../core/time'
import { payPrize } from '../../economy/awards/match-ends'
import { questEvent } from '../../garden/deeds'
import { gmodeName } from '../../state/difficulty'
import { activePet, S } from '../../state/game-state'
import { save } from '../../state/save'
import type { Looks } from '../gait-sprites'
import { stopLoop } from '../lifecycle'
import { ensureRivalImg } from '../pet-pictures'
import { paidPill, presentResult, showResult } from '../result'
import { noteAward, outcomeTitle } from '../rewards'
import { cur, type GameRun, nextMatchMode } from '../run'
import { settled } from '../settlement'
import { hands, ownSide, ownsSide, type Side } from '../sides'

/** How a match for two has ended. */
interface MatchEnd {
  /** Who has won; null for a draw. */
  winner: Side | null
  /** What each side has reached. */
  scores: readonly [number, number]
  /** The title of a draw. */
  draw: string
  /** For how many milliseconds the finished game is looked at before the card comes. */
  seen?: number
}

function pay(run: GameRun, { winner, draw, seen }: MatchEnd): boolean {
  const outcome = winner === null ? 'draw' : winner === 0 ? 'win' : 'loss'
  const match = { id: run.id, outcome, difficulty: gmodeName() } as const
  const paid = rewarded([activePet()], () => payPrize(S, match, now()))
  noteAward(run, paid, outcome)
  questEvent('game')
  save()
  if (run.win !== false) playEmote('tanz')
  showResult(run, outcomeTitle(outcome, draw), paidPill(paid.coins), run.win === false, seen)
  return true
}

/** Ends a match that has a prize of its own. It pays and counts once; whoever calls again gets false. */
export const endMatch = op((run: GameRun, end: MatchEnd): boolean => {
  if (run !== cur || run.state === 'over') return false
  const { winner } = end
  Object.assign(run, { state: 'over', win: winner === null ? null : winner === 0 })
  stopLoop()
  return settled(run.id, pay)(run, end)
})

/** Ends a run that two have made together, without a prize of its own. */
export const endTogether = op((run: GameRun, score: number): boolean => {
  if (run !== cur || run.state === 'over') return false
  run.score = score
  return presentResult(run, { coins: 0, outcome: 'score' })
})

/**
 * Whom a touch moves that lies on `touched`: in a match on two phones always one's own side, and `anywhere` also
 * against the computer. Null when it moves nobody.
 */
export function movedSide(run: GameRun, touched: Side, anywhere = false): Side | null {
  if (hands.acting) return touched
  if (run.matchMode === 'live' || (anywhere && run.matchMode === 'ai')) return ownSide(run)
  return ownsSide(run, touched) ? touched : null
}

/** A pet that plays, wherever it comes from. */
export interface MatchPet extends Looks {
  id?: string
  name: string
}

/** The pets of a match on two phones, by side; the live session fills it. */
export const livePets = slot((): readonly [MatchPet, MatchPet] | null => null)

/** The partner's pet, in a match on two phones. */
export const partnerPet = (run: GameRun): MatchPet | undefined => livePets()?.[ownSide(run) ? 0 : 1]

/** Draws the pet of the other side: while the start card is read, or when the round begins and a partner is known. */
export function prepareRival(run?: GameRun): void {
  const partner = run && partnerPet(run)
  if (partner || (!run && nextMatchMode !== 'live')) void ensureRivalImg(partner)
}

export function install(): void {
  addTexts({
    de: { p1: 'Spieler 1', p2: 'Spieler 2', vs_draw: 'Gleichstand!' },
    en: { p1: 'Player 1', p2: 'Player 2', vs_draw: 'Draw!' },
  })
}
