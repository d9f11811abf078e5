/*
 * Keeps a record of care, answers and rounds inside the game's state and turns it into twelve
 * goals with badges and eggs. Before a write, the hook set up by install compares the new state
 * with the old one and puts its notes into the new one, so they are stored with it. When goals are
 * read, the notes are joined with facts from elsewhere in the state, and badges and eggs are
 * decided on the resulting rows. A journal with another schema is left alone: the hook, the
 * reading and the badge claim check for it, because ensure throws on it.
 */
import { helped, rested, sleepsTired, swept } from '../care/rules/care-given'
import { isCount, isPlainMap, own, type PlainMap } from '../core/numbers'
import type { Pair } from '../core/texts'
import { now } from '../core/time'
import { currentTasks } from '../garden/journal'
import { beforeWrite } from '../garden/observer'
import { addFields, like } from '../state/fields'
import type { GameState } from '../state/game-state'
import type { PetRecord } from '../state/records'
import { DEKO } from '../world/model/decorations'
import type { ChoiceKind } from './login-calendar'
import { type GamePerformance, performanceOf } from './performance'

/** What a player has managed, noted whenever the game is stored. */
interface TaskJournal {
  schema: 1
  care: Partial<Record<Need, true>>
  questions: Record<string, true>
  games: { memory: number; perfectMemory: number; route: number }
  /** The rounds counted so far, with the number of rounds played by then. */
  events: Record<string, number>
  claims: Record<string, true>
  /** Pets that went to bed tired. */
  sleepNeeds: Record<string, true>
}

const NEEDS = ['feed', 'clean', 'rest'] as const
type Need = (typeof NEEDS)[number]

const DUNGEONS = ['scheune', 'wurzel', 'grotte', 'glutkam']
const STAGES = ['baby', 'kid', 'teen', 'adult']
const MOST_EVENTS = 192
/**
 * Three perfect rounds are the highest memory goal in FAMILIES; a higher goal would need a higher
 * cap here.
 */
const MOST_PAIRS = 3

const count = (value: unknown): number => (isCount(value) ? value : 0)

/** The journal of a state, made or mended. One that a newer game has written is none of this one's business. */
export function ensure(state: object): TaskJournal {
  const holder = state as { unlocks?: PlainMap }
  if (!isPlainMap(holder.unlocks)) holder.unlocks = {}
  const unlocks = holder.unlocks
  if (!isPlainMap(unlocks.tasks042))
    unlocks.tasks042 = { schema: 1, games: { memory: 0, perfectMemory: 0, route: 0 } }
  const journal = unlocks.tasks042 as PlainMap
  // Stops before a form this code doesn't know is touched. Callers that may meet one ask isNewer
  // first.
  if (journal.schema !== 1) throw new Error('TASKS042_SCHEMA')
  // Each part is mended by itself, so one damaged part costs nothing of the others. A new journal
  // gets its empty parts here too.
  for (const part of ['care', 'questions', 'games', 'events', 'claims', 'sleepNeeds'])
    if (!isPlainMap(journal[part])) journal[part] = {}
  return journal as unknown as TaskJournal
}

const rose = (stat: string, next: GameState, before: GameState) =>
  count(next.stats?.[stat]) > count(before.stats?.[stat])

/**
 * A counter and the pet must agree: the statistic tells that a meal or bath took place, the pet's
 * values whether it did any good.
 */
function noteCare(journal: TaskJournal, pet: PetRecord, old: PetRecord, next: GameState, before: GameState) {
  if (rose('feeds', next, before) && helped(old.sat, pet.sat)) journal.care.feed = true
  if (rose('cleans', next, before) && (helped(old.cle, pet.cle) || swept(old, pet))) journal.care.clean = true
  // The tired start is remembered across writes, since by the time of waking the old state may no
  // longer show it.
  if (sleepsTired(pet) || sleepsTired(old)) journal.sleepNeeds[pet.id] = true
  if (rested(old, pet, Boolean(own(journal.sleepNeeds, pet.id)), now())) journal.care.rest = true
  // The mark goes after rested has read it; removed earlier, a tired pet's waking would look like
  // that of any other.
  if (!pet.sleeping) delete journal.sleepNeeds[pet.id]
}

/** The boards of the route game and the most steps that count, by difficulty. */
const ROUTES: Record<string, [size: number, most: number | null]> = {
  easy: [4, null],
  standard: [5, 14],
  hard: [6, 18],
}

/**
 * Checks the end of a round against the board its mode prescribes; an unknown mode is held to the
 * standard one. There, size 5 puts the goal at 24, and 14 steps pass while 15 do not. Easy has no
 * step limit, but its budget must then be null as well.
 */
function solvedRoute(mode: string, end: PlainMap): boolean {
  const [size, most] = own(ROUTES, mode) ?? ROUTES.standard
  const there = end.size === size && end.goal === size * size - 1 && end.pos === end.goal
  const steps = count(end.steps)
  return there && end.remaining === 0 && end.budget === most && steps > 0 && (most === null || steps <= most)
}

function noteRound(journal: TaskJournal, next: GameState, before: GameState, cause: PlainMap): void {
  const { runId, game } = cause
  if (cause.action !== 'solo-award' || typeof runId !== 'string' || runId.length > 100) return
  if (Object.hasOwn(journal.events, runId) || !rose('games', next, before)) return
  // The id is noted before the result is looked at, so a lost round uses it up as well. The number
  // of games stored with it serves as its age when the oldest entries are dropped.
  journal.events[runId] = count(next.stats.games)
  const result: PlainMap = isPlainMap(cause.result) ? cause.result : {}
  const end: PlainMap = isPlainMap(result.terminal) ? result.terminal : {}
  const { games } = journal
  if (result.win === true && game === 'memory') {
    const pairs = count(end.pairs)
    const moves = count(end.moves)
    // Each pair takes at least one move, so fewer moves than pairs can't be a finished round. With
    // 8 pairs, 9 moves count as a completion, and 8 as a perfect one too.
    if (pairs > 0 && end.found === pairs && end.done === end.count && moves >= pairs) {
      games.memory = Math.min(MOST_PAIRS, count(games.memory) + 1)
      if (moves === pairs) games.perfectMemory = Math.min(MOST_PAIRS, count(games.perfectMemory) + 1)
    }
  }
  if (result.win === true && game === 'pfotenlotse' && solvedRoute(next.mode, end)) games.route = 1
  const kept = Object.entries(journal.events).sort(([, a], [, b]) => b - a)
  journal.events = Object.fromEntries(kept.slice(0, MOST_EVENTS))
}

const petsOf = ({ pets }: GameState) => (Array.isArray(pets) ? pets.filter(isPlainMap) : []) as PetRecord[]

/** Notes in the state that is about to be stored what has happened since the last time. */
export function observe(next: GameState, before: GameState, cause: PlainMap = {}): void {
  // The write that completes the onboarding is left out too, as its old state isn't onboarded yet.
  if (!next.onboarded || !before.onboarded) return
  const journal = ensure(next)
  const question = cause.question ?? cause.questionId
  const answered =
    (cause.action === 'question-answer' || cause.action === 'buddy-answer') &&
    typeof question === 'string' &&
    question.length <= 64
  for (const pet of petsOf(next)) {
    // Pets are matched by id, not by their place in the list; a new one has no earlier values and
    // is skipped.
    const old = petsOf(before).find(({ id }) => id === pet.id)
    if (!old || (pet as { dead?: boolean }).dead) continue
    noteCare(journal, pet, old, next, before)
    if (answered && (pet.bond > old.bond || pet.joy > old.joy)) journal.questions[question] = true
  }
  // Pets that have left would otherwise keep their mark, since the loop above visits just those
  // still there.
  for (const id of Object.keys(journal.sleepNeeds))
    if (!petsOf(next).some(pet => pet.id === id)) delete journal.sleepNeeds[id]
  noteRound(journal, next, before, cause)
}

interface Goal extends Pair {
  value: number
  needed: number
}

export interface JournalRow {
  id: string
  family: Family
  tier: 0 | 1
  goals: Goal[]
  /**
   * Follows the present facts and can turn false again, say when a decoration is put away; claimed
   * stays.
   */
  ready: boolean
  claimed: boolean
  name: Pair
}

/** Everything the goals count, read from a state. */
function facts(state: GameState, performance: GamePerformance | null, decorations: Record<string, unknown>) {
  const journal = ensure(state)
  const depths = state.tiefen?.best
  const seen = state.petIndex?.facts?.stages
  const grown = petsOf(state).map(pet => pet.stage as string)
  // One entry is one area. Types missing from the given decorations are dropped, so lists of [a,
  // a, b] and [a] give two types and two areas, while a list of unknown types alone gives none.
  const areas = Object.entries(state.w?.place ?? {})
    .filter(([place, list]) => /\|(hof|garten)$/.test(place) && Array.isArray(list))
    .map(([, list]) => (list as unknown[]).filter(isPlainMap).map(({ t }) => t))
    .map(types => types.filter(type => typeof type === 'string' && Boolean(own(decorations, type))))
  return {
    variety: performance?.variety ?? 0,
    mastery: performance?.mastery ?? 0,
    pairs: count(journal.games.memory),
    perfectPairs: count(journal.games.perfectMemory),
    route: count(journal.games.route),
    needs: NEEDS.filter(need => journal.care[need] === true).length,
    questions: Object.values(journal.questions).filter(mark => mark === true).length,
    depths: DUNGEONS.filter(place => count(own(depths ?? {}, place)) >= 1).length,
    stages: STAGES.filter(stage => own(seen ?? {}, stage) || grown.includes(stage)).length,
    types: new Set(areas.flat()).size,
    areas: areas.filter(types => types.length > 0).length,
  }
}

type Fact = keyof ReturnType<typeof facts>
type Row = [de: string, en: string, ...goals: [fact: Fact, needed: number, de: string, en: string][]]

/**
 * The family's name and the place of the row within it form the id of a stored claim, such as
 * care-0. Renaming a family or swapping its rows would tie old claims to other goals or to none.
 */
const FAMILIES = {
  skill: [
    [
      'Spielentdecker',
      'Game explorer',
      ['variety', 3, 'verschiedene Spiele', 'different games'],
      ['mastery', 1, 'Leistungsziel', 'score goal'],
    ],
    [
      'Meisterpfote',
      'Master paw',
      ['variety', 10, 'verschiedene Spiele', 'different games'],
      ['mastery', 6, 'Leistungsziele', 'score goals'],
    ],
  ],
  planning: [
    ['Paarfreund', 'Pair finder', ['pairs', 1, 'Memory-Abschluss', 'Memory completion']],
    [
      'Kluge Pfote',
      'Clever paw',
      ['perfectPairs', 3, 'Memory ohne Fehlpaar', 'Memory without a mismatch'],
      [
        'route',
        1,
        'Pfotenlotse: alle Zeichen bis ins Ziel; Zuglimit des Modus beachten',
        'Paw Guide: all tokens and reach the goal within the mode limit',
      ],
    ],
  ],
  care: [
    ['Fürsorglich', 'Caring friend', ['needs', 1, 'erfülltes Bedürfnis', 'fulfilled need']],
    [
      'Herzensfreund',
      'Dear companion',
      ['needs', 3, 'Bedürfnisse: Futter, Sauberkeit, Ruhe', 'needs: food, cleanliness, rest'],
      [
        'questions',
        1,
        'beantwortete Frage mit positiver Reaktion',
        'question answered with a positive response',
      ],
    ],
  ],
  explore: [
    ['Höhlenfreund', 'Cave explorer', ['depths', 1, 'abgeschlossenes Tiefengebiet', 'completed depth area']],
    [
      'Tiefenforscher',
      'Depths explorer',
      ['depths', 4, 'abgeschlossene Tiefengebiete', 'completed depth areas'],
    ],
  ],
  collection: [
    ['Wachstumsalbum', 'Growing album', ['stages', 2, 'Lebensstufen entdeckt', 'life stages discovered']],
    [
      'Lebensalbum',
      'Life album',
      ['stages', 4, 'Lebensstufen: Baby, Kind, Teenie, Erwachsen', 'life stages: baby, kid, teen, adult'],
    ],
  ],
  garden: [
    [
      'Gartengestalter',
      'Garden designer',
      ['types', 3, 'verschiedene aufgestellte Dekotypen', 'different placed decoration types'],
    ],
    [
      'Gartenkünstler',
      'Garden artist',
      ['types', 6, 'verschiedene aufgestellte Dekotypen', 'different placed decoration types'],
      ['areas', 2, 'eingerichtete Bereiche', 'decorated areas'],
    ],
  ],
} satisfies Record<string, [Row, Row]>

export type Family = keyof typeof FAMILIES

/** The twelve goals of a state, and how far each is. */
export function progress(
  state: GameState,
  performance: GamePerformance | null = null,
  decorations: Record<string, unknown> = {},
): JournalRow[] {
  const known = facts(state, performance, decorations)
  const { claims } = ensure(state)
  return Object.entries(FAMILIES).flatMap(([family, tiers]) =>
    (tiers as [Row, Row]).map(([de, en, ...rows], tier): JournalRow => {
      const id = `${family}-${tier}`
      const goals = rows.map(([fact, needed, german, english]) => ({
        value: known[fact],
        needed,
        de: german,
        en: english,
      }))
      return {
        id,
        family: family as Family,
        tier: tier as 0 | 1,
        goals,
        ready: goals.every(({ value, needed }) => value >= needed),
        claimed: own(claims, id) === true,
        name: { de, en },
      }
    }),
  )
}

/** A journal of a newer game stays as it is; this game can't read it. */
function isNewer({ unlocks }: Pick<GameState, 'unlocks'>): boolean {
  const journal = unlocks?.tasks042
  // Whatever isn't 1 counts as newer here. A broken number has been set to 1 by repairJournal on
  // loading, so what remains is a higher one.
  return isPlainMap(journal) && journal.schema !== 1
}

/** The goals as they stand now, without what only a newer game can read. */
export function current(state: GameState): JournalRow[] {
  // Works on a copy with the journal taken out: ensure then makes an empty one in the copy, and
  // the stored one stays untouched.
  const readable = isNewer(state) ? { ...state, unlocks: { ...state.unlocks, tasks042: undefined } } : state
  return progress(readable, performanceOf(state), DEKO)
}

/**
 * A claimed goal keeps counting even if its facts have fallen back since.
 */
const reached = (rows: JournalRow[], tier: number) =>
  rows.filter(row => row.tier === tier && (row.ready || row.claimed)).length

/**
 * The legendary egg asks for four of the six first-tier goals, the mystic one for all six and four
 * of the second tier; other kinds are never ready.
 */
export function eggReady(_state: GameState, kind: string, rows: JournalRow[]): boolean {
  if (kind === 'legendary') return reached(rows, 0) >= 4
  return kind === 'mystic' && reached(rows, 0) === 6 && reached(rows, 1) >= 4
}

export function claimBadge(state: GameState, id: string, rows: JournalRow[]): boolean {
  const row = rows.find(other => other.id === id)
  // The rows decide, so they must be read anew after each claim. isNewer stands before ensure,
  // which would throw.
  if (!row?.ready || row.claimed || isNewer(state)) return false
  ensure(state).claims[id] = true
  return true
}

/** Opens the choice of an egg; the calendar's own dialog completes it. */
export function claimEgg(state: GameState, kind: ChoiceKind, rows: JournalRow[]): boolean {
  const calendar = state.login120
  // One waiting egg blocks the next, of whatever kind, and a kind found in lifetime isn't given
  // again.
  if (!calendar || calendar.pendingEgg || own(calendar.lifetime, kind) || !eggReady(state, kind, rows))
    return false
  calendar.pendingEgg = { kind, day: `tasks042-${kind}` }
  return true
}

/** What never was the number of a journal's form is none. */
function repairJournal(found: unknown): GameState['unlocks'] {
  const unlocks = like(found, {} as PlainMap)
  const journal = unlocks.tasks042
  // Whole numbers above 1 are kept as the mark of a newer game; '<b>', 0 or 1.5 become 1, and the
  // rest of the journal is left as it is.
  if (isPlainMap(journal) && !(Number.isSafeInteger(journal.schema) && Number(journal.schema) > 1))
    journal.schema = 1
  return unlocks
}

export const published = {
  PetTasks042: { ensure, observe, progress, eggReady, claimBadge, claimEgg, current },
}

export function install(): void {
  addFields({ unlocks: { repair: repairJournal } })
  currentTasks.fill(state => current(state as GameState))
  beforeWrite.on((next, before, cause) => {
    // Without this check ensure would throw in the middle of a write.
    if (!isNewer(next as GameState)) observe(next as GameState, before as GameState, cause)
  })
}
