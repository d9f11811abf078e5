/*
 * Turns the untyped body of a request into a Wish, or refuses it with a code. readWish checks the
 * fields one after another, so the first fault decides which code the phone hears; the ids and the
 * pet come last, while the answer is being built. shownWish goes the other way and cuts a wish
 * down to what others may see.
 */
import { isCount, isPlainMap, type PlainMap } from '../../src/core/numbers'
import { ArenaRules011 } from '../../src/games/combat/online-rules'
import { isMode } from '../../src/multi/room-protocol'
import type { Ground } from './ground'
import { isRoomGame, MODES } from './offer'
import type { Wish } from './records'
import { refuse, text } from './refusal'

const bad = () => refuse('OPTIONS_INVALID')

const ids = (value: unknown, pattern: RegExp) =>
  typeof value === 'string' && pattern.test(value) ? value : bad()

/** The arena's own rules look at a pet that fights. */
function petFor(mode: string, given: unknown): PlainMap {
  // The rules run for every mode, but outside the arena only as a check: their result is dropped
  // and the pet goes on as given. Whatever they throw becomes the refusal code.
  if (!isPlainMap(given) || !isPlainMap(given.appearance)) return bad()
  try {
    const fit = ArenaRules011.normalizeLegacyPet(given)
    return mode === 'arena' ? { ...fit, appearance: given.appearance } : given
  } catch (error) {
    return refuse((error as Error).message)
  }
}

/** A wish as it came over the line, every part of it looked at. */
export function readWish(server: Ground, given: unknown): Wish {
  if (!isPlainMap(given) || !isPlainMap(given.local)) return bad()
  const { mode, ranked, players, variant, selection, difficulty, ruleVersion, local } = given
  // Looked at before the other options, so an outdated phone hears UPDATE_REQUIRED even if its
  // mode is unknown here too.
  if (ruleVersion !== server.ruleVersion) refuse('UPDATE_REQUIRED', 409)
  if (!MODES.includes(text(mode, 32)) || !isMode(difficulty)) bad()
  if (typeof ranked !== 'boolean' || !['chosen', 'versus', 'coop'].includes(text(selection, 8))) bad()
  if (ranked && mode !== 'arena') refuse('RANKED_MODE')
  if (!isCount(variant) || variant > 2 || local.protocol !== 'local-save-04-v1') return bad()
  if (mode === 'arena' && variant === 2) refuse('TOURNAMENT_NOT_AVAILABLE')
  if (!isCount(players) || players < 2 || players > 4) return refuse('PLAYER_COUNT')
  // Only a chosen game is held to its size here; for versus and coop, gameFor drops the games that
  // are too small.
  if (players > 2 && selection === 'chosen' && !isRoomGame(String(mode))) refuse('PLAYER_COUNT')
  return {
    mode: String(mode),
    ranked: Boolean(ranked),
    players,
    variant,
    selection: String(selection),
    entry: {
      profileId: ids(local.profileId, /^\w{1,64}$/),
      lineId: ids(local.lineId, /^[0-9a-f-]{36}$/),
      petId: ids(local.petId, /^.{1,80}$/),
      pet: petFor(String(mode), local.pet),
      difficulty: String(difficulty),
    },
  }
}

/** What others see of a wish: nothing of the phone it comes from. */
export const shownWish = (server: Ground, { entry, ...wish }: Wish) => ({
  ...wish,
  difficulty: entry.difficulty,
  ruleVersion: server.ruleVersion,
})
