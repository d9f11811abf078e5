import { uuid } from '../core/ids'
import { own, type PlainMap } from '../core/numbers'

type Facts = PlainMap

/**
 * Why something is saved. Those who note a player's progress read it, and the phone decides by it which steps are
 * stored all together or not at all; the stored record is the same without it.
 */
export type SaveCause =
  | { action: 'pet-touch'; kind: 'tickle' | 'stroke' | 'boop' }
  | { action: 'toy-use'; item: string }
  | { action: 'question-answer'; question: string; answer: string }
  | { action: 'capsule-open'; quantity: number }
  | { action: 'costume-buy' | 'material-exchange' | 'emote-buy'; item: string }
  | { action: 'expedition-start'; destination: string }
  | { action: 'expedition-finish'; recalled: boolean }
  | { action: 'festival-claim'; period: string }
  | { action: 'weekly-claim' | 'ticket-trade'; index: number }
  | { action: 'gift-redeem' | 'visit-code' | 'festival-partner'; code: string }
  | { action: 'gift-pack'; items: string[] }
  | { action: 'calendar-check' | 'photo-event' }
  | { action: 'ambient-award'; kind: 'wish' | 'easter'; day: string; createdAt: number }
  | { action: 'wild-return'; since: number }
  | { action: 'pet-death'; petId: string; kind: 'grim' | 'old-age'; since: number | null }
  | ({ action: 'solo-start'; game: string; runId: string; startGames: number } & (
      | { playMode: 'code'; context: Facts }
      | { playMode: 'ai' | 'solo' }
    ))
  | { action: 'solo-award'; game: string; runId: string; result: object }
  | { action: 'depth-finish'; runId: string }
  | { action: 'purchase'; item: string; quantity: number }
  | { action: 'daily-claim'; day: number }
  | { action: 'garden044'; kind: string; operationId: string }
  | { action: 'buddy-feed'; item: string; petId: string }
  | { action: 'buddy-boop'; petId: string }
  | { action: 'buddy-answer'; petId: string; question: string; answer: string }

export type CauseAction = SaveCause['action']

/** Under which name a cause carries the id that tells it from all others of its kind; most are operations. */
const IDS: Partial<Record<CauseAction, string>> = {
  'pet-touch': 'gestureId',
  'toy-use': 'interactionId',
  'question-answer': 'interactionId',
}

/** What goes with a run, a purchase or the companion's deeds names itself. */
const NAMED = /^(solo|depth|buddy)-|^(purchase|daily-claim|garden044)$/

/** The cause as the watchers of writes get it, with an id of its own. */
export function named(cause: SaveCause): Facts {
  if (NAMED.test(cause.action)) return { ...cause }
  return { ...cause, [own(IDS, cause.action) ?? 'operationId']: uuid() }
}
