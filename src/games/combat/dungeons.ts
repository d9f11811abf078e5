import { own } from '../../core/numbers'
import { mulberry32 } from '../../core/seeded'
import type { Pair } from '../../core/texts'
import { addFields, counts, like } from '../../state/fields'
import { oneOf } from './chance'
import { type ElementId, petEl } from './kernel'

export interface Dungeon {
  id: string
  name: Pair
  /** The level of its pets at depth 1. */
  base: number
  /** Who lives in its ordinary rooms. */
  pool: readonly string[]
  boss: string
  /** The battle level that opens it. */
  need?: number
}

export type ModId = 'sturm' | 'dornen' | 'nebel' | 'wut' | 'zaeh'

export interface DepthProgress {
  /** Runs that were won. */
  runs: number
  /** The greatest depth reached in each dungeon. */
  best: Record<string, number>
  /** The week in which the weekly boss was last met, and whether it was beaten. */
  wk: string
  wkDone: boolean
  /** Rare eggs found. */
  lmFound: number
}

declare module '../../state/game-state' {
  interface GameState {
    tiefen: DepthProgress
    /** Fights of the depths go fast. */
    tfFast?: boolean
  }
}

export const DGS: readonly Dungeon[] = [
  {
    id: 'scheune',
    name: { de: 'Alte Scheune', en: 'Old barn' },
    base: 6,
    pool: ['mopsi', 'grummel', 'wuschel'],
    boss: 'grummel',
  },
  {
    id: 'wurzel',
    name: { de: 'Wurzelhöhle', en: 'Root cave' },
    base: 16,
    pool: ['grummel', 'boo', 'luni'],
    boss: 'nyx',
    need: 12,
  },
  {
    id: 'grotte',
    name: { de: 'Muschelgrotte', en: 'Shell grotto' },
    base: 28,
    pool: ['glibbi', 'prisma', 'flauschi'],
    boss: 'prisma',
    need: 24,
  },
  {
    id: 'glutkam',
    name: { de: 'Glutkammer', en: 'Ember chamber' },
    base: 42,
    pool: ['zahni', 'kraxx', 'vulki'],
    boss: 'vulki',
    need: 38,
  },
]

/** The rules that the weekly boss brings. */
export const ELITEMODS: Readonly<Record<ModId, { name: Pair; icon: string }>> = {
  sturm: { name: { de: 'Sturm (Gegner schneller)', en: 'Storm (foes faster)' }, icon: 'storm' },
  dornen: { name: { de: 'Dornen (Rückstoß)', en: 'Thorns (recoil)' }, icon: 'gemshard' },
  nebel: { name: { de: 'Nebel (mehr Ausweichen)', en: 'Fog (more dodging)' }, icon: 'fog' },
  wut: { name: { de: 'Wut (alle stärker)', en: 'Fury (everyone stronger)' }, icon: 'fxanger' },
  zaeh: { name: { de: 'Zäh (Gegner zäher)', en: 'Tough (foes sturdier)' }, icon: 'shield' },
}

/** What can be found down there, in the order in which it is shown. */
export const MATS: Readonly<Record<string, { name: Pair; icon: string }>> = {
  faden: { name: { de: 'Stoffrest', en: 'Fabric scrap' }, icon: 'thread' },
  feder: { name: { de: 'Feder', en: 'Feather' }, icon: 'feather' },
  splitter: { name: { de: 'Splitter', en: 'Shard' }, icon: 'gemshard' },
  honig: { name: { de: 'Honig', en: 'Honey' }, icon: 'honeyjar' },
  schraube: { name: { de: 'Schraube', en: 'Screw' }, icon: 'bolt' },
  nuss: { name: { de: 'Nuss', en: 'Nut' }, icon: 'nut' },
  funke: { name: { de: 'Glutfunke', en: 'Ember spark' }, icon: 'spark' },
  perle: { name: { de: 'Perle', en: 'Pearl' }, icon: 'pearl' },
}

/** The element that most of a dungeon's pets have; of equally many the one met first. */
export function dgDominant({ pool }: Dungeon): ElementId {
  const elements = pool.map(petEl)
  const howMany = (el: ElementId) => elements.filter(other => other === el).length
  return elements.reduce((most, el) => (howMany(el) > howMany(most) ? el : most))
}

export const isLocked = ({ need = 0 }: Dungeon, battleLevel: number): boolean => battleLevel < need

/** The depth that the next run goes to; the weekly boss never waits at the first. */
export function nextDepth({ id }: Dungeon, { best }: DepthProgress, elite = false): number {
  const next = (own(best, id) ?? 0) + 1
  return elite ? Math.max(2, next) : next
}

export const levelAt = ({ base }: Dungeon, depth: number): number => base + (depth - 1) * 10

/** Where the weekly boss waits. */
export const eliteDungeon = ({ best }: DepthProgress): Dungeon =>
  DGS.find(({ id }) => id === (own(best, 'glutkam') ? 'glutkam' : 'scheune')) ?? DGS[0]

/** Two different rules for everybody in the same week. */
export function eliteMods(week: string): ModId[] {
  const random = mulberry32(Number(week.replace(/\D/g, '')) || 1)
  const left = Object.keys(ELITEMODS) as ModId[]
  return [1, 2].map(() => {
    const mod = oneOf(random, left)
    left.splice(left.indexOf(mod), 1)
    return mod
  })
}

export const weeklyBossDone = ({ wk, wkDone }: DepthProgress, week: string): boolean => wk === week && wkDone

const fresh = (): DepthProgress => ({ runs: 0, best: {}, wk: '', wkDone: false, lmFound: 0 })

export function install(): void {
  addFields({
    tiefen: {
      fresh,
      repair: found => {
        const progress = like(found, fresh())
        return { ...progress, best: counts(progress.best) }
      },
      shared: 45,
    },
    tfFast: { repair: found => (typeof found === 'boolean' ? found : undefined), shared: 84 },
  })
}
