import { SPECIES, SPECIES_IDS } from '../art/species'
import { MOST_EGGS, makeInventoryEgg } from '../care/rules/eggs'
import { clamp, isPlainMap, type PlainMap } from '../core/numbers'
import { tx } from '../core/texts'
import { DAY, now, todayStr } from '../core/time'
import { earnCoins } from '../state/counters'
import { addFields, ifLike, like } from '../state/fields'
import { type GameState, S } from '../state/game-state'
import type { EggType } from '../state/records'
import { AUTO_BOARD } from '../state/schema'
import { clockBehind } from './clock-guard'
import { ITEMS } from './items'

export type ChoiceKind = 'legendary' | 'mystic'

declare module '../state/game-state' {
  interface GameState {
    /** The calendar of 120 days: the last claimed day, and an egg that waits to be chosen. */
    login120?: {
      day: number
      lastClaim: string
      claims: Record<string, number>
      lifetime: Partial<Record<ChoiceKind | 'jubilee', boolean>>
      /** `day` is the word that names the choice once and for all. */
      pendingEgg: { kind: ChoiceKind; day: string } | null
      complete: boolean
    }
    /** Days claimed in a row. */
    daily: { last: string; streak: number; claimed: string }
    /** An older calendar, at which the one of today begins. */
    cal?: { day: number; last: string }
  }
}

export const LAST_DAY = 120
const BLOCK = 60

/** What a day pays. The two halves are alike, the second a little richer. */
export function calendarReward(day: number): { coins: number; stars: number; marken: number } {
  const second = day > BLOCK ? 1 : 0
  const index = ((day - 1) % BLOCK) + 1
  return {
    coins: 10 + 3 * Math.floor((index - 1) / 7) + 4 * second,
    stars: index % 14 ? 0 : 1,
    marken: index % 7 ? 0 : 1,
  }
}

/** Whether today's claim may be offered. */
export function dailyCheck(): boolean {
  const calendar = S?.login120
  return Boolean(
    calendar && !AUTO_BOARD && !clockBehind() && !calendar.complete && calendar.lastClaim !== todayStr(),
  )
}

/** The day that can be claimed next. */
export const nextDay = (state: GameState = S): number => Math.min(LAST_DAY, state.login120!.day + 1)

/** A day missed begins the series anew; a series that an older game has booked today goes on as it is. */
function raiseStreak(state: GameState): void {
  const today = todayStr()
  const { last, claimed, streak } = state.daily
  const before = last || claimed
  const series = Number.isSafeInteger(streak) && streak > 0 ? streak : 0
  // Noon lies in yesterday's date also where a day has 23 hours
  const yesterday = todayStr(new Date(now()).setHours(12, 0, 0, 0) - DAY)
  const next = before === yesterday ? series + 1 : before === today ? Math.max(1, series) : 1
  state.daily = { last: today, claimed: today, streak: next }
  state.stats.streakMax = Math.max(state.stats.streakMax ?? 0, next)
}

/** Pays one day into a state; false, and nothing changed, when it can't be claimed now. */
export function claimDay(state: GameState, day: number): boolean {
  const calendar = state.login120!
  const open = !calendar.complete && !calendar.pendingEgg && calendar.day + 1 === day
  if (!open || calendar.lastClaim === todayStr() || clockBehind(state)) return false
  raiseStreak(state)
  Object.assign(calendar, { day, lastClaim: todayStr(), claims: { ...calendar.claims, [day]: 1 } })
  const { coins, stars, marken } = calendarReward(day)
  earnCoins(state, coins)
  state.stars += stars
  state.marken += marken
  if (day === LAST_DAY) {
    calendar.complete = true
    calendar.lifetime.jubilee = true
    state.owned.jubilaeum120 = 1
    state.ach.login120 = 'done'
  }
  return true
}

export interface EggOption {
  id: string
  label: string
  egg: { type: EggType; forceSp?: string }
}

/** The eggs among which an earned choice lets one choose. */
export const eggChoiceOptions = (kind: string): EggOption[] =>
  kind === 'legendary'
    ? ['egg_n', 'egg_g', 'egg_r', 'egg_l'].map(id => ({
        id,
        label: tx(ITEMS[id].name),
        egg: { type: ITEMS[id].egg! },
      }))
    : SPECIES_IDS.filter(id => SPECIES[id].rar === 'm').map(id => ({
        id,
        label: tx(SPECIES[id].name),
        egg: { type: 'mythic', forceSp: id },
      }))

/** A choice waits until there is room for its egg. */
export const eggsWait = (state: GameState = S) => state.eggs.length >= MOST_EGGS

/** Lays the chosen egg into the inventory; false when no choice is open any more. */
export function takeEgg(state: GameState, { egg }: EggOption): boolean {
  const calendar = state.login120!
  const pending = calendar.pendingEgg
  if (!pending || eggsWait(state)) return false
  state.eggs.push(makeInventoryEgg({ ...egg, warmed: 0, bias: null, placedAt: now() }, state))
  calendar.pendingEgg = null
  calendar.lifetime[pending.kind] = true
  return true
}

const text = (value: unknown) => (typeof value === 'string' ? value : '')
const whole = (value: unknown) => Math.floor(Number(value)) || 0

const soundChoice = (value: unknown): value is { kind: ChoiceKind; day: string } =>
  isPlainMap(value) && (value.kind === 'legendary' || value.kind === 'mystic') && Boolean(text(value.day))

/** The calendar goes on where the older ones of the same save stopped. */
function keepCalendar(found: unknown, { cal, daily }: GameState): GameState['login120'] {
  const older = {
    day: Math.max(whole(cal?.day), whole(daily?.streak)),
    lastClaim: text(cal?.last) || text(daily?.claimed),
  }
  const calendar: PlainMap = isPlainMap(found) ? found : older
  const day = clamp(whole(calendar.day), 0, LAST_DAY)
  return {
    ...calendar,
    day,
    lastClaim: text(calendar.lastClaim),
    claims: like(calendar.claims, {}),
    lifetime: like(calendar.lifetime, {}),
    pendingEgg: soundChoice(calendar.pendingEgg) ? calendar.pendingEgg : null,
    complete: day >= LAST_DAY || calendar.complete === true,
  }
}

export const published = { dailyCheck, Zibbo003: { calendarReward } }

export function install(): void {
  addFields({
    daily: { fresh: () => ({ last: '', streak: 0, claimed: '' }), shared: 39 },
    cal: { repair: ifLike({ day: 0, last: '' }), shared: 68 },
    login120: { upkeep: keepCalendar, shared: 49 },
  })
}
