import { SPECIES } from '../art/species'
import { isShallow } from '../core/checks'
import { randomHex } from '../core/ids'
import { hasExactly, isPlainMap, own, type PlainMap } from '../core/numbers'
import { isWholeWithin } from '../games/rooms/kernel'
import type { ModeId } from '../state/game-state'
import { normalizeNickname } from '../state/nickname'

export const PROTOCOL = 7
export const CAPABILITY = 'zibbo-room007-v1'
export const GAMES = ['petpong', 'cards', 'bombengarten', 'pfotenflitz'] as const
export type RoomGame = (typeof GAMES)[number]

/** Longer texts are neither sent nor read. */
export const LONGEST_TEXT = 16_000
export const MOST_PLAYERS = 4
const MOST_CLOTHES = 16

/** From the easiest to the hardest. */
export const MODES: readonly ModeId[] = ['easy', 'standard', 'hard']
const STAGES = ['baby', 'kid', 'teen', 'adult', 'mature', 'senior', 'egg']

/** What the others see of a player: a name and a pet. */
export interface RoomProfile {
  name: string
  species: string
  stage: string
  acc: string[]
  form?: string
  gold: boolean
  mode: ModeId
}

/** A player's seat is the place in the roster; the host has the first. */
export interface RoomPlayer {
  id: string
  profile: RoomProfile | null
  ready: boolean
  connected: boolean
  hidden: boolean
}

export interface RoomResult {
  /** Room and match; all seats share it. */
  receipt: string
  game: RoomGame
  winner: number | null
  /** The points of the seat that this record is for. */
  score: number
}

export interface RoomEnvelope {
  protocol: number
  capability: string
  roomId: string
  matchId: string
  epoch: number
  playerId: string
  seq: number
  type: string
  payload: PlainMap
}

const ENVELOPE_KEYS: (keyof RoomEnvelope)[] = [
  'protocol',
  'capability',
  'roomId',
  'matchId',
  'epoch',
  'playerId',
  'seq',
  'type',
  'payload',
]

const isText = (value: unknown, longest: number): value is string =>
  typeof value === 'string' && value.length <= longest
export const isRoomGame = (value: unknown): value is RoomGame => (GAMES as readonly unknown[]).includes(value)
export const isMode = (value: unknown): value is ModeId => (MODES as unknown[]).includes(value)
export const isVariant = (value: unknown): value is number => isWholeWithin(value, 0, 2)

const isId = (value: unknown): value is string => typeof value === 'string' && /^[\w-]{1,48}$/.test(value)

/** The envelope that a text holds, when its form is sound; whether it may be heard is up to the engine. */
export function readEnvelope(text: unknown): RoomEnvelope | null {
  if (!isText(text, LONGEST_TEXT)) return null
  let given: unknown
  try {
    given = JSON.parse(text)
  } catch {
    return null
  }
  if (!isPlainMap(given) || !hasExactly(given, ...ENVELOPE_KEYS)) return null
  const { protocol, capability, seq, type, matchId, payload } = given
  const ours = protocol === PROTOCOL && capability === CAPABILITY && Number.isSafeInteger(seq)
  if (!ours || !isPlainMap(payload) || !isText(type, 32) || !isText(matchId, 128)) return null
  if (!isShallow(payload)) return null
  return given as unknown as RoomEnvelope
}

/** A profile with nothing in it but what the game knows, or null. */
export function safeProfile(value: unknown): RoomProfile | null {
  if (!isPlainMap(value)) return null
  const { name, acc, form, mode } = value
  const species = String(value.species || 'mopsi')
  const stage = String(value.stage || 'baby')
  if (!name || normalizeNickname(name) !== name) return null
  if (!own(SPECIES, species) || !STAGES.includes(stage)) return null
  return {
    name: name as string,
    species,
    stage,
    acc: Array.isArray(acc) ? acc.filter(isId).slice(0, MOST_CLOTHES) : [],
    ...(isId(form) && { form }),
    gold: value.gold === true,
    mode: isMode(mode) ? mode : 'standard',
  }
}

function readPlayer(entry: unknown): RoomPlayer | null {
  if (!isPlainMap(entry) || !isText(entry.id, 80)) return null
  const { id, ready, connected, hidden } = entry
  const profile = entry.profile === null ? null : safeProfile(entry.profile)
  const flags = [ready, connected, hidden].every(flag => typeof flag === 'boolean')
  if (!flags || (!profile && entry.profile !== null)) return null
  return { id, profile, ready, connected, hidden } as RoomPlayer
}

/** The roster as the host tells it, when `playerId` is in it and every entry is sound. */
export function readRoster(list: unknown, playerId: string): RoomPlayer[] | null {
  if (!Array.isArray(list) || list.length > MOST_PLAYERS) return null
  const players = list.map(readPlayer)
  const ids = new Set(players.map(player => player?.id))
  return players.every(player => player !== null) && ids.size === list.length && ids.has(playerId)
    ? players
    : null
}

/** An id that nobody can guess. */
export function token(): string {
  if (!globalThis.crypto?.getRandomValues) throw new Error('secure_random_unavailable')
  return randomHex(16)
}
