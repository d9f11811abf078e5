/*
 * Answers what a live match asks of a phone with the real thing: the browser's timers, the
 * player's saved state and the games as the app runs them. The pet's profile and the payment are
 * put together here, and a payment is entered in the saved state, so that a result that comes
 * again pays nothing.
 */
import { abortGame } from '../../care/illness-guard'
import { refuseIll } from '../../care/rules/illness'
import { rewarded } from '../../care/rules/purse'
import { now } from '../../core/time'
import { matchKey, matchOutcome, payMatch } from '../../economy/awards/matches'
import { GAMES } from '../../games/catalogue'
import { closeGame, launchGame, startRun } from '../../games/games'
import { goOn, pauseRun } from '../../games/lifecycle'
import { setScore } from '../../games/result'
import { cur } from '../../games/run'
import { setCross } from '../../state/difficulty'
import { activePet, S } from '../../state/game-state'
import { isPlaying } from '../../state/playing'
import { save } from '../../state/save'
import { saveStore } from '../../state/save-port'
import { validMode } from './match'
import type { LivePhone } from './phone'
import { readProfile } from './profile'
import { liveScreen } from './screen'
import type { LiveResult } from './types'

function profile() {
  const pet = activePet()
  if (!pet) return readProfile({})
  // A pet without talents counts as having 3 in each; the default covers a missing `tal`, not one
  // with gaps.
  const { klv: k, tal: { atk, def, spd } = { atk: 3, def: 3, spd: 3 } } = pet
  return readProfile({ ...pet, k, tl: [atk, def, spd] })
}

/** Each match pays each player once, however often its result comes. */
function book(result: LiveResult, seat: 0 | 1): number | null {
  const key = matchKey({ family: 'legacy', seat, original: result })
  if (Object.hasOwn(S.tx.matches, key)) return null
  // Payment and entry both come before the one save, so that they are kept together.
  const coins = rewarded([activePet()], () => payMatch(S, result, seat, now()))
  S.tx.matches[key] = { at: now(), outcome: matchOutcome(result, seat), hash: result.resultHash }
  save()
  return coins
}

/** The phone in the player's hand. */
export const thisPhone: LivePhone = {
  now,
  later(action, ms) {
    const timer = setTimeout(action, ms)
    return () => clearTimeout(timer)
  },
  isHidden: () => document.hidden,
  isReady: isPlaying,
  mode: () => validMode(S.mode),
  nickname: () => saveStore.nickname(S, S.lang),
  profile,
  refusesIll: game => GAMES[game].petBound && refuseIll(activePet()),
  // Reads `cur` at each call, because another run may have taken its place since.
  run: () => cur,
  open: game => (launchGame(game, 'live') ? cur : null),
  start: startRun,
  close: peerIll => void (peerIll ? abortGame(cur, true) : closeGame()),
  pause: pauseRun,
  playOn: goOn,
  playAt: setCross,
  setScore,
  ...liveScreen,
  book,
  showResult: liveScreen.showEnd,
}
