import { clamp, isFiniteNumber, isPlainMap, numberOr, own, type PlainMap } from '../core/numbers'
import { addFields } from '../state/fields'
import type { GameState } from '../state/game-state'
import { GEB } from '../world/model/catalogue'
import { repairWorlds, type WorldState } from '../world/model/world-state'

/** Homes of old with the price they once had; they gave way to worlds with grounds of their own. */
const PRICES: Readonly<Record<string, number>> = {
  beach: 150,
  forest: 150,
  nightsky: 200,
  candyland: 250,
  lava: 250,
  space: 300,
  mushroom: 300,
  cozy: 350,
  clouds9: 400,
  winter: 350,
  oasis: 400,
}
/** The volcano cave is still sold, as the way to a destination. */
export const TRIP_BG = 'lava'
const GIVEN_BACK = Object.keys(PRICES).filter(id => id !== TRIP_BG)

const CAVE_DWELLERS = ['vulki', 'nyx', 'kraxx']

/** Whether the way to the volcano is still closed. */
export const isCaveClosed = ({ album }: GameState) => !CAVE_DWELLERS.some(id => album.hatched.includes(id))

/** Never shown among the goods, and never sold. */
export const isHidden = (id: string) => id === 'brutplatz' || GIVEN_BACK.includes(id)

/** What the shop would ask for it today. */
const refundOf = (id: string) => Math.max(5, Math.ceil((PRICES[id] * 3) / 5) * 5)

const MARK = 'migration063:legacy-bg'
export const REFUND_NOTE = `${MARK}:notice:`
const AREAS = ['hof', 'garten', 'innen']

/** No building has more levels than the storage; a bent save must not have millions of them counted up. */
const levelOf = (entry: unknown) =>
  isFiniteNumber(entry) ? clamp(Math.floor(entry), 0, GEB.lager.stufen) : Number(Boolean(entry))

/** What the first levels of a building have cost. */
function paidFor(building: string, levels: number): number {
  const base = own(GEB as Readonly<Record<string, { cost?: number }>>, building)?.cost ?? 0
  return Array.from({ length: levels }, (_, i) => Math.round(base * 2.1 ** i)).reduce(
    (sum, part) => sum + part,
    0,
  )
}

interface Moved {
  coins: number
  buildings: number
  decorations: number
}

/** Buildings move to the meadow, where the better one of each kind stays; decorations go into storage. */
function moveHome(w: WorldState, world: string, pays: boolean, moved: Moved): void {
  w.built.meadow ??= { haus: 1, kueche: 1 }
  const home = w.built.meadow as Record<string, unknown>
  for (const [building, entry] of pays ? Object.entries(own(w.built, world) ?? {}) : []) {
    const [there, here] = [levelOf(entry), levelOf(own(home, building))]
    moved.coins += paidFor(building, Math.min(there, here))
    if (there <= here) continue
    home[building] = there
    moved.buildings++
  }
  delete w.built[world]
  for (const area of AREAS) {
    const key = `${world}|${area}`
    for (const { t } of pays ? (own(w.place, key) ?? []).filter(isPlainMap) : []) {
      if (typeof t !== 'string' || !t) continue
      w.inv[t] = (own(w.inv, t) ?? 0) + 1
      moved.decorations++
    }
    delete w.place[key]
  }
}

const hasWorld = (w: unknown, id: string) =>
  isPlainMap(w) &&
  (own(isPlainMap(w.built) ? w.built : {}, id) !== undefined ||
    AREAS.some(area => own(isPlainMap(w.place) ? w.place : {}, `${id}|${area}`) !== undefined))

/** Gives back, once, what the retired homes have cost, and brings the pets to the meadow. */
export function retireBackgrounds(state: GameState): void {
  const owned = GIVEN_BACK.filter(id => own(state.owned, id))
  const homeless = Object.hasOwn(PRICES, state.bg)
  const worlds = Object.keys(PRICES).filter(id => hasWorld(state.w, id))
  if (state.onboarded !== true || !(owned.length || homeless || worlds.length)) return
  const marks: string[] = Array.isArray(state.redeemed) ? state.redeemed : []
  const pays = !marks.includes(MARK)
  const moved = { coins: 0, buildings: 0, decorations: 0 }
  for (const id of owned) {
    if (pays) moved.coins += refundOf(id)
    delete state.owned[id]
  }
  if (worlds.length) for (const id of worlds) moveHome(repairWorlds(state), id, pays, moved)
  if (homeless) {
    state.bg = 'meadow'
    if (state.w) Object.assign(state.w, { area: 'hof', edit: false })
  }
  if (!pays) return
  state.coins = Math.max(0, Math.round(numberOr(state.coins, 0))) + moved.coins
  const { coins, decorations, buildings } = moved
  const numbers = [coins, Number(homeless), decorations, buildings, own(state.owned, TRIP_BG) ? 1 : 0]
  state.redeemed = [...marks, MARK, REFUND_NOTE + numbers.join(':')]
}

export function install(): void {
  addFields({
    bg: {
      upkeep: (_found, state) => {
        if (isPlainMap((state as unknown as PlainMap).owned)) retireBackgrounds(state)
        return state.bg
      },
    },
  })
}
