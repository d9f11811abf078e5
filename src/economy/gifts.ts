import { PET_NAME_LENGTH } from '../care/rules/pet'
import { shortened, tx } from '../core/texts'
import { now } from '../core/time'
import { CODEC } from '../multi/codec'
import { addFields } from '../state/fields'
import { type GameState, S } from '../state/game-state'
import { ITEMS } from './items'

declare module '../state/game-state' {
  interface GameState {
    /** The marks of codes that were used, and of notices that were read. */
    redeemed?: string[]
  }
}

/** What can be packed: food, care and seeds. */
export const GIFT_OK: readonly string[] =
  'apple carrot salad melon sushi meat pizza burger cookie cake candy strawberry magic soap bath med vita seed_carrot seed_apple seed_berry seed_magic'.split(
    ' ',
  )

const PREFIX = 'PETGIFT.'
export const MOST_GIFTS = 3
const TIMES = 1e10

const SPEC = [
  { k: 'items', t: 'sa' },
  { k: 'n', t: 's' },
  { k: 'ts', t: 'u' },
] as const

export function giftCode(items: string[], sender: string, time = now()): string {
  const name = shortened(sender, PET_NAME_LENGTH) || '?'
  return (
    PREFIX +
    CODEC.enc([
      { t: 'sa', v: items },
      { t: 's', v: name },
      { t: 'u', v: time % TIMES },
    ])
  )
}

/** Under this mark a code is remembered. */
export function markOf(code: string): string {
  let h = 0
  for (let i = 0; i < code.length; i++) h = (h * 31 + code.charCodeAt(i)) | 0
  return h.toString(36)
}

/** Takes what is to be given out of the pantry; false when something of it is no longer there. */
export function packGift(state: GameState, items: string[], code = ''): boolean {
  const fits = items.length > 0 && items.length <= MOST_GIFTS && items.every(id => GIFT_OK.includes(id))
  if (!fits || items.some(id => !(state.inv[id] > 0))) return false
  for (const id of items) state.inv[id]--
  if (code) state.unlocks = { ...state.unlocks, packedGift: code }
  return true
}

/** The code of a gift whose things are packed and that was never put away: no reload costs them. */
export function waitingGift(): string {
  const code = S.unlocks?.packedGift
  return typeof code === 'string' && readGift(code) ? code : ''
}

export interface Gift {
  sender: string
  items: string[]
  mark: string
}

/** What a code holds, or nothing when it is none. */
export function readGift(text: string): Gift | null {
  const code = text.trim()
  if (!code.startsWith(PREFIX)) return null
  try {
    const { items, n, ts } = CODEC.dec(code.slice(PREFIX.length), SPEC)
    const sound =
      items.length > 0 &&
      items.length <= MOST_GIFTS &&
      items.every(id => GIFT_OK.includes(id)) &&
      n.length > 0 &&
      n.length <= PET_NAME_LENGTH &&
      ts < TIMES
    return sound ? { sender: n, items, mark: markOf(code) } : null
  } catch {
    return null
  }
}

export const isUnpacked = ({ mark }: Gift, state: GameState = S) => state.redeemed?.includes(mark) ?? false

/** Puts a gift into the pantry, once for each profile. */
export function unpackGift(state: GameState, gift: Gift): boolean {
  if (isUnpacked(gift, state)) return false
  state.redeemed = [...(state.redeemed ?? []), gift.mark]
  for (const id of gift.items) state.inv[id] = (state.inv[id] ?? 0) + 1
  return true
}

export const itemNames = (ids: string[]) => ids.map(id => tx(ITEMS[id].name)).join(', ')

export function install(): void {
  addFields({
    redeemed: {
      repair: found =>
        Array.isArray(found) ? found.filter((mark): mark is string => typeof mark === 'string') : undefined,
      shared: 80,
    },
  })
}
