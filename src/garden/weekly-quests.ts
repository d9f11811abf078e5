import { isPlainMap } from '../core/numbers'
import { event } from '../core/seams'
import type { Pair } from '../core/texts'
import { DAY, now } from '../core/time'
import { addFields } from '../state/fields'
import { type GameState, S } from '../state/game-state'
import { markDirty } from '../state/save'
import { type Deed, questEvent } from './deeds'

interface QuestDef extends Pair {
  id: string
  goal: number
  ev: Deed
  /** The stars it pays. */
  rw: number
}

const quest = (id: string, goal: number, ev: Deed, de: string, en: string): QuestDef => ({
  id,
  goal,
  ev,
  rw: 1,
  de,
  en,
})

/** Their order is part of the draw. */
const QUEST_DEFS: readonly QuestDef[] = [
  quest('feed10', 10, 'feed', 'Füttere 10 Mahlzeiten', 'Serve 10 meals'),
  quest('boop25', 25, 'boop', 'Verteile 25 Boops', 'Give 25 boops'),
  quest('game6', 6, 'game', 'Spiele 6 Runden (egal was)', 'Play 6 rounds (any game)'),
  quest('memory3', 3, 'game:memory', '3× Paar-Finder spielen', 'Play Pair Finder 3×'),
  quest('fruit2', 2, 'game:fruit', '2× Frucht-Regen spielen', 'Play Fruit Rain 2×'),
  quest('exp2', 2, 'exp', '2 Ausflüge abschließen', 'Finish 2 trips'),
  quest('harvest3', 3, 'harvest', '3× im Beet ernten', 'Harvest 3 times'),
  quest('clean5', 5, 'clean', '5× putzen/aufräumen', 'Clean up 5 times'),
  quest('buy3', 3, 'buy', '3 Einkäufe im Shop', 'Buy 3 things in the shop'),
  quest('pet400', 400, 'petdist', 'Ausgiebig streicheln (Balken voll)', 'Pet a lot (fill the bar)'),
]

export interface Quest {
  id: string
  prog: number
  claimed: boolean
}

declare module '../state/game-state' {
  interface GameState {
    week?: { key: string; q: Quest[] } | null
  }
}

export const QUEST_COINS = 30

export const questDef = ({ id }: Quest) => QUEST_DEFS.find(def => def.id === id)

/** It changes right after the midnight that begins a Saturday, and with the year. */
export function weekKey(time = now()): string {
  const year = new Date(time).getFullYear()
  const newYear = new Date(year, 0, 1)
  const days = (time - newYear.getTime()) / DAY
  return `${year}-W${Math.ceil((days + newYear.getDay() + 1) / 7)}`
}

/**
 * Three quests of a week, the same for everybody. Each product is rounded to what a number can hold before it is cut:
 * exact whole numbers would draw other quests than all other phones.
 */
export function drawQuests(key: string): Quest[] {
  let h = 0
  for (const sign of key) h = (h * 31 + sign.charCodeAt(0)) % 2 ** 32
  const pool = QUEST_DEFS.map(({ id }) => id)
  return Array.from({ length: 3 }, () => {
    h = (h * 1103515245 + 12345) % 2 ** 32
    const [id] = pool.splice(h % pool.length, 1)
    return { id, prog: 0, claimed: false }
  })
}

export const isComplete = (entry: Quest) => {
  const def = questDef(entry)
  return def !== undefined && !entry.claimed && entry.prog >= def.goal
}

/** A quest has reached its goal. */
export const questReady = event()
/** A new week has begun; the finished quests of the old one want to be paid. */
export const weekBegan = event<(finished: Quest[]) => void>()

/** The quests of this week, drawn when it begins. */
export function ensureWeek(): Quest[] {
  const key = weekKey()
  if (S.week?.key === key) return S.week.q
  const finished = S.week?.q.filter(isComplete) ?? []
  for (const done of finished) done.claimed = true
  S.week = { key, q: drawQuests(key) }
  markDirty()
  weekBegan(finished)
  return S.week.q
}

/** Takes the reward of a quest once; answers what it was, or nothing. */
export function claimQuest(index: number): QuestDef | undefined {
  const entry = ensureWeek()[index]
  if (!entry || !isComplete(entry)) return
  entry.claimed = true
  markDirty()
  return questDef(entry)
}

/** Counts a deed for quests; answers those that it has moved on. */
export function countForQuests(quests: Quest[], deed: string, amount = 1): Quest[] {
  return quests.filter(entry => {
    const def = questDef(entry)
    if (def?.ev !== deed || entry.claimed || entry.prog >= def.goal) return false
    entry.prog = Math.min(def.goal, entry.prog + (deed === 'petdist' ? amount || 1 : 1))
    return true
  })
}

function countDeed(deed: Deed, amount?: number): void {
  if (!S?.onboarded) return
  const moved = countForQuests(ensureWeek(), deed, amount)
  if (moved.length) markDirty()
  if (moved.some(isComplete)) questReady()
}

function repairWeek(found: unknown): GameState['week'] {
  if (!isPlainMap(found) || typeof found.key !== 'string' || !Array.isArray(found.q)) return null
  const q = found.q.filter(isPlainMap).map(entry => {
    const id = String(entry.id)
    const goal = QUEST_DEFS.find(def => def.id === id)?.goal ?? 0
    return { id, prog: Math.min(goal, Math.max(0, Number(entry.prog) || 0)), claimed: entry.claimed === true }
  })
  return { key: found.key, q: q.slice(0, 3) }
}

export function install(): void {
  addFields({ week: { repair: repairWeek, shared: 65 } })
  questEvent.on(countDeed)
}
