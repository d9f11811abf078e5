import { hashText } from '../core/hash'
import { own } from '../core/numbers'
import { soundGraph } from './engine'
import { type FoleyId, foley } from './foley'
import { frequency, type NoteSpec } from './notes'
import { GAME_SCORES, type GameGroup, isElectric } from './tracks'

export type GameCueKind = 'action' | 'error' | 'start' | 'result'

export interface CueOptions {
  /** Tells apart the players of one game who act at the same moment. */
  lane?: number
}

/** What an action sounds like whose name says it, */
const BY_ACTION: Record<string, FoleyId> = { land: 'land', jump: 'jump', whoosh: 'throw', shuffle: 'paper' }

/** and else, by the kind of game. */
const BY_GROUP: Partial<Record<GameGroup, FoleyId>> = {
  stack: 'wood',
  pair: 'cloth',
  tap: 'squeak',
  catch: 'catch',
  aim: 'throw',
  path: 'step',
  listen: 'sparkle',
  run: 'jump',
  rise: 'jump',
}

/** A moment of a minigame, tuned to the game; a game without a score of its own has none. */
export function gameNotes(id: string, kind: GameCueKind, action = ''): NoteSpec[] {
  const score = own(GAME_SCORES, id)
  if (!score) return []
  const { group, root } = score
  const variant = (hashText(id) % 5) - 2
  if (kind === 'error') return foley('invalid', variant)
  if (kind === 'action') {
    const name = own(BY_ACTION, action) ?? (id === 'cards' ? 'paper' : (BY_GROUP[group] ?? 'cloth'))
    return foley(name, variant)
  }
  const type = isElectric(group) ? 'square' : group === 'listen' ? 'sine' : 'triangle'
  return (kind === 'start' ? [0, 7] : [0, 4, 7, 12]).map((step, i) => ({
    at: 0.085 * i,
    type,
    f: frequency(root + 12 + step),
    d: i === 3 ? 0.38 : 0.11,
    v: type === 'square' ? 0.065 : 0.1,
  }))
}

/** Plays a moment of a minigame. */
export function minigameCue(
  id: string,
  kind: GameCueKind,
  action?: string,
  options?: CueOptions,
): number | false {
  const lane = Number.isInteger(options?.lane) ? `:${options!.lane}` : ''
  const key = `m:${id}:${kind}:${action ?? 'generic'}${lane}`
  return soundGraph()?.cue('minigames', key, gameNotes(id, kind, action)) ?? false
}
