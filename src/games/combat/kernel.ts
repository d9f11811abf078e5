import { clamp, own } from '../../core/numbers'

export type ElementId = 'blatt' | 'welle' | 'glut' | 'licht' | 'schatten'

export interface Talents {
  atk: number
  def: number
  spd: number
}

export interface BattleValues extends Talents {
  el: ElementId
  hp: number
}

export type StatusId = 'atkdown' | 'spddown' | 'phase' | 'wut' | 'gift' | 'stun' | 'schild'

export interface StatusMark {
  id: StatusId
  /** Ticks that are left; a mark without it stays. */
  dur?: number
}

/** One side of a fight: a snapshot, so that no blow reaches the pet itself. */
export interface Fighter extends BattleValues {
  max: number
  /** The owner's turns until a move is ready again; a move that isn't in here is ready. */
  cd: Record<string, number>
  status?: StatusMark[]
  fokus: number
  /** The share of incoming damage that is held off until the fighter acts again. */
  block: number
  /** The fighter loses its next turn. */
  charm: boolean
  atkBoost?: number
  /** The values a fighter went in with; where they are known, no effect halves or doubles them. */
  atk0?: number
  def0?: number
  spd0?: number
}

/** A fighter of the arena, which fights with the moves of its species. */
export interface ArenaFighter extends Fighter {
  species: string
  /** The battle level it fights at. */
  klv: number
}

export const ELEMENTS: readonly ElementId[] = ['blatt', 'welle', 'glut', 'licht', 'schatten']

/** What an element is strong against: three chase each other in a ring, light and shadow face each other. */
export const ELSTARK: Record<ElementId, ElementId> = {
  blatt: 'welle',
  welle: 'glut',
  glut: 'blatt',
  licht: 'schatten',
  schatten: 'licht',
}

/** The icon of each element. */
export const ELICON: Record<ElementId, string> = {
  blatt: 'fxleaf1',
  welle: 'fxdrop',
  glut: 'fxflame',
  licht: 'fxsparkle',
  schatten: 'moon',
}

/** An element is a fighting class as well; these are the keys of their names. */
export const KLASSE: Record<ElementId, string> = {
  glut: 'klasse_glut',
  blatt: 'klasse_blatt',
  licht: 'klasse_licht',
  welle: 'klasse_welle',
  schatten: 'klasse_schatten',
}

/** How much a class makes of a level in attack, defence and speed. */
export const PROFIL: Record<ElementId, { a: number; d: number; s: number }> = {
  glut: { a: 1.25, d: 0.85, s: 1 },
  blatt: { a: 0.9, d: 1.25, s: 0.85 },
  licht: { a: 0.9, d: 0.85, s: 1.3 },
  welle: { a: 1, d: 1, s: 1 },
  schatten: { a: 1.15, d: 0.85, s: 1.1 },
}

export const ELMAP: Readonly<Record<string, ElementId>> = {
  mopsi: 'blatt',
  grummel: 'blatt',
  glibbi: 'welle',
  prisma: 'welle',
  donni: 'welle',
  zahni: 'glut',
  kraxx: 'glut',
  vulki: 'glut',
  flauschi: 'licht',
  wuschel: 'licht',
  funki: 'licht',
  quarzi: 'licht',
  traumi: 'licht',
  boo: 'schatten',
  luni: 'schatten',
  nyx: 'schatten',
  schlupfi: 'schatten',
}

/** The worlds that may stand behind a fight. */
export const KAMPFWELTEN = ['meadow', 'lichtung', 'bucht'] as const

export const HIGHEST_LEVEL = 10_000

/** A species nobody knows yet still belongs to some element, always the same. */
export const petEl = (species?: string | null): ElementId =>
  own(ELMAP, species) ?? ELEMENTS[(species ?? '').length % ELEMENTS.length]

export function elMul(attacker?: ElementId | null, defender?: ElementId | null): number {
  if (!attacker || !defender) return 1
  if (ELSTARK[attacker] === defender) return 1.3
  return ELSTARK[defender] === attacker ? 0.78 : 1
}

const AVERAGE: Talents = { atk: 3, def: 3, spd: 3 }

export function kstats(species: string, level: number, talents?: Talents | null): BattleValues {
  const el = petEl(species)
  const { a, d, s } = PROFIL[el]
  const tal = talents ?? AVERAGE
  const base = 8 + level * 0.85
  return {
    el,
    atk: Math.round(base * a + tal.atk * 1.5),
    def: Math.round(base * d + tal.def * 1.5),
    spd: Math.round(base * s + tal.spd * 1.5),
    hp: Math.round(42 + level * 1.6 + tal.def * 2),
  }
}

/** How much stronger a pet fights for someone it loves: up to a fifth. */
export const bondBonus = (bondLevel?: number): number => 1 + ((clamp(bondLevel || 1, 1, 50) - 1) / 49) * 0.2

/** What a pet's fighting values follow from. */
export interface Duellist {
  species: string
  klv: number
  tal?: Talents
  /** Missing for whoever isn't helped by a bond. */
  bondLvl?: number
}

export type DuelValues = BattleValues & { klv: number }

/** What a pet fights with; its bond adds to everything but the hit points. */
export function fightValues({ species, klv, tal, bondLvl }: Duellist): DuelValues {
  const { el, atk, def, spd, hp } = kstats(species, klv, tal)
  const bonus = bondBonus(bondLvl)
  const [strength, cover, speed] = [atk, def, spd].map(value => Math.round(value * bonus))
  return { el, atk: strength, def: cover, spd: speed, klv, hp }
}

/** A fighter at its start: well, ready, and with nothing on it. */
export const atStart = <T extends { hp: number }>(values: T) => ({
  ...values,
  max: values.hp,
  charm: false,
  fokus: 0,
  block: 0,
  cd: {} as Record<string, number>,
})

/** So many levels the stronger side of a fair fight may be ahead. */
export const duellDeckel = 3

/** What both sides of a duel fight with; only side A is helped by its bond. */
export function legacyStats(mine: Duellist, theirs: Duellist, capped: boolean): [DuelValues, DuelValues] {
  const most = capped ? Math.min(mine.klv, theirs.klv) + duellDeckel : HIGHEST_LEVEL
  const values = (pet: Duellist, bondLvl?: number) =>
    fightValues({ ...pet, klv: Math.min(pet.klv, most), bondLvl })
  return [values(mine, mine.bondLvl), values(theirs)]
}

/** The battle experience that leads from a level to the next. */
export const kxpFor = (level: number): number => Math.round(1.5 * level ** 0.75)

/** Spends gathered experience on levels, as far as it reaches. */
export function climb(level: number, kxp: number): { klv: number; kxp: number } {
  while (level < HIGHEST_LEVEL && kxp >= kxpFor(level)) kxp -= kxpFor(level++)
  return { klv: level, kxp }
}
