import { sfx } from '../audio/sound'
import { $ } from '../core/dom'
import { ri } from '../core/random'
import { op } from '../core/seams'
import { mulberry32 } from '../core/seeded'
import { t } from '../core/texts'
import { judgeCode } from '../economy/awards/solo-results'
import { markOf } from '../economy/gifts'
import { type CodeOffer, contextOf, type RoundKind } from '../games/code-offer'
import { gameClosed, openGame, startRun } from '../games/games'
import { judge, runEnded } from '../games/result'
import { cur, type GameRun } from '../games/run'
import { closeDlg, dialogIsOpen } from '../shell/dialog'
import { show } from '../shell/screens'
import { toast } from '../shell/toasts'
import { clearCross, setCross } from '../state/difficulty'
import { S } from '../state/game-state'
import { isPlaying } from '../state/playing'
import { markDirty } from '../state/save'
import { RELAY_SIGNS, relayText } from './relay-texts'
import { ROUNDS, readRound } from './round-codes'
import { offerRound, settleRound } from './round-results'

/** What the next round of the fruit game and of the memory game is played for. */
export const offers: Record<RoundKind, CodeOffer | null> = { duel: null, relay: null }

/** So long the start card is seen, in milliseconds. */
const CARD = 350
const CROSS_NEWS = 1200
const DUEL_SECONDS = 45

const isUsed = (mark?: string) => mark !== undefined && (S.redeemed?.includes(mark) ?? false)

/** Whatever lies over the hall gives way. */
function goToHall(): void {
  if (dialogIsOpen()) closeDlg()
  show('games')
}

/** Opens the game for an offer, and begins after a moment. False when the pet can't play now. */
function play(offer: CodeOffer): boolean {
  const { kind } = offer
  const { game } = ROUNDS[kind]
  offers[kind] = offer
  const isOpen = openGame(game)
  const run = cur
  if (!isOpen || run?.id !== game || run.state !== 'intro') {
    offers[kind] = null
    return false
  }
  setTimeout(() => {
    if (cur === run && run.state === 'intro' && offers[kind] === offer) $('#g-start')?.click()
  }, CARD)
  return true
}

/** Plays a round for a friend; its code comes at the end. */
export function newRound(kind: RoundKind): boolean {
  goToHall()
  return play({ kind, seed: ri(0, 999_999_999), opp: null })
}

function refuse(text: string): false {
  toast(text, 'help')
  sfx('bad')
  return false
}

/** Takes up a friend's round, once for each profile. */
export const acceptRound = op((kind: RoundKind, text: string): boolean => {
  if (!isPlaying() || (cur && cur.state !== 'over')) return false
  const opp = readRound(kind, text)
  if (!opp) return refuse(relayText(kind, 'bad'))
  const _handsetCode = text.trim()
  const _pendingHash042 = markOf(_handsetCode)
  if (isUsed(_pendingHash042)) return refuse(t('gift_used'))
  goToHall()
  const cross = kind === 'duel' ? setCross(opp.m) : null
  if (!play({ kind, seed: opp.seed, opp, _handsetCode, _pendingHash042 })) {
    clearCross()
    return false
  }
  // Said on the start card: opening the game clears what was said before
  toast(t(kind === 'duel' ? 'fd_beat' : 'kr_got', { n: opp.n, s: opp.s }), RELAY_SIGNS[kind].notice)
  if (cross?.raised) setTimeout(() => toast(t('cross_up', { m: t(`md_${cross.use}`) }), 'star'), CROSS_NEWS)
  return true
})

/** A round for a code is shorter than usual. */
function shorten({ data }: GameRun, kind: RoundKind): void {
  const rules = data as { timeLeft: number; maxMoves: number }
  if (kind === 'duel') rules.timeLeft = DUEL_SECONDS
  else rules.maxMoves = Math.ceil(rules.maxMoves / 2)
}

/** What the open game is to be played for. */
export const offerFor = ({ id }: GameRun) =>
  Object.values(offers).find(offer => offer && ROUNDS[offer.kind].game === id)

/** Begins the open round from the seed of its offer. */
function begin(run: GameRun, offer: CodeOffer, start: () => boolean): boolean {
  if (run.state !== 'intro' || isUsed(offer._pendingHash042)) return false
  Object.assign(run, { codeOffer: offer, chance: mulberry32(offer.seed) })
  if (!start() || cur !== run) {
    delete run.chance
    delete run.codeOffer
    return false
  }
  shorten(run, offer.kind)
  if (offer._pendingHash042 !== undefined) {
    S.redeemed = [...(S.redeemed ?? []), offer._pendingHash042]
    delete offer._pendingHash042
    markDirty()
  }
  return true
}

export function install(): void {
  startRun.layer(inner => () => {
    const offer = cur && offerFor(cur)
    return offer ? begin(cur!, offer, inner) : inner()
  })
  judge.fill((run, win) => judgeCode(run.score, win, contextOf(run.codeOffer)))
  runEnded.on(run => {
    const offer = run.codeOffer
    if (!offer) return
    offers[offer.kind] = null
    if (offer.opp) settleRound[offer.kind](run, offer.opp)
    else offerRound(offer.kind, offer.seed, run.score)
  })
  // Whoever leaves before the end has given the round up
  gameClosed.on(() => Object.assign(offers, { duel: null, relay: null }))
}
