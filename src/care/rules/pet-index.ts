import { SPECIES, SPECIES_IDS } from '../../art/species'
import { isPlainMap, numberOr, own, type PlainMap } from '../../core/numbers'
import { op } from '../../core/op'
import { L, type Language, type Pair, tx } from '../../core/texts'
import { now } from '../../core/time'
import { type BadgeSource, type GameState, S } from '../../state/game-state'
import { repairLoaded } from '../../state/load'
import type { Form, PetRecord, Stage } from '../../state/records'
import { markDirty, save } from '../../state/save'

/** A pet as it was last seen; it stays when the pet has gone. */
export interface PetPortrait {
  species: string
  name: string
  form: Form | null
  stage: Stage
  size: number
  bond: number
}

export interface PetFacts {
  species: Record<string, { discovered: boolean; hatched: boolean }>
  forms: Record<string, boolean>
  stages: Record<string, boolean>
  bond: Record<string, number>
  pets: Record<string, PetPortrait>
}

export interface PetIndexRecord {
  v: 1
  facts: PetFacts
  milestones: Record<string, 'ready' | 'done'>
}

interface Reward {
  coins?: number
  stars?: number
}

export interface Milestone {
  id: string
  kind: 'species' | 'form' | 'stage' | 'bond'
  ready: boolean
  name: Pair
  detail: Pair
  reward: Reward
}

/** A badge on the More entry of the navigation; the shell shows it. */
export const raiseBadge = op((_source: BadgeSource) => {})

/** What a claimed milestone sets off on the page. */
export const celebrateMilestone = op(() => {})

const blank = (): PetIndexRecord => ({
  v: 1,
  facts: { species: {}, forms: {}, stages: {}, bond: {}, pets: {} },
  milestones: {},
})

/** A map from a map or from a list of keys; anything else is empty. */
function toMap<T>(value: unknown, convert: (entry: unknown) => T): Record<string, T> {
  if (Array.isArray(value)) {
    return Object.fromEntries(
      value.filter(entry => entry != null).map(entry => [String(entry), convert(entry)]),
    )
  }
  if (!isPlainMap(value)) return {}
  return Object.fromEntries(Object.entries(value).map(([key, entry]) => [key, convert(entry)]))
}

const toSpecies = (entry: unknown) =>
  isPlainMap(entry)
    ? { discovered: Boolean(entry.discovered), hatched: Boolean(entry.hatched) }
    : { discovered: Boolean(entry), hatched: false }

const toFlag = (entry: unknown) =>
  isPlainMap(entry) && 'value' in entry ? Boolean(entry.value) : Boolean(entry)
const toBond = (entry: unknown) => Math.max(0, Math.round(numberOr(Number(entry), 0)))
const toPortrait = (entry: unknown) => (isPlainMap(entry) ? { ...entry } : {}) as unknown as PetPortrait

function toMilestones(value: unknown): PetIndexRecord['milestones'] {
  const states = Object.entries(isPlainMap(value) ? value : {}).map(([id, entry]) => [
    id,
    isPlainMap(entry) ? entry.state : entry,
  ])
  return Object.fromEntries(states.filter(([, state]) => state === 'ready' || state === 'done'))
}

const inShape = new WeakSet<object>()

/** The index of a state, in today's form; an older, flat one is taken over. */
function ensure(state: GameState | null = S): PetIndexRecord | null {
  if (!state) return null
  if (isPlainMap(state.petIndex) && inShape.has(state.petIndex))
    return state.petIndex as unknown as PetIndexRecord
  const index: PlainMap = isPlainMap(state.petIndex) ? state.petIndex : {}
  const facts: PlainMap = isPlainMap(index.facts) ? index.facts : {}
  const field = (...names: string[]) =>
    names.map(name => facts[name]).find(value => value != null) ??
    names.map(name => index[name]).find(value => value != null)
  const repaired: PetIndexRecord = {
    v: 1,
    facts: {
      species: toMap(field('species'), toSpecies),
      forms: toMap(field('forms'), toFlag),
      stages: toMap(field('stages'), toFlag),
      bond: toMap(field('bond', 'bonds'), toBond),
      pets: toMap(field('pets'), toPortrait),
    },
    milestones: toMilestones(index.milestones),
  }
  state.petIndex = repaired as unknown as GameState['petIndex']
  inShape.add(repaired)
  return repaired
}

const idPart = (value: unknown) =>
  String(value).replace(/[^\w-]/g, sign => `_${sign.charCodeAt(0).toString(16)}`)

const word = (key: string, id: string, language: Language) => own(L[language], `${key}_${id}`) || id
const formName = (form: string, language: Language) =>
  form === 'normal' ? 'normal' : word('form', form, language)

const FORMS = ['grumpy', 'normal', 'shiny']
const STAGES = ['kid', 'teen', 'adult', 'mature', 'senior']
const BOND_GOALS: [number, Reward][] = [
  [5, { coins: 60 }],
  [10, { coins: 130 }],
  [25, { coins: 200 }],
  [50, { stars: 2 }],
]

const pair = (write: (language: Language) => string): Pair => ({ de: write('de'), en: write('en') })
const reached = (flags: Record<string, boolean>) => Object.keys(flags).filter(key => flags[key])

function defs(): Milestone[] {
  const index = ensure()
  if (!index) return []
  const { species, forms, stages, bond, pets } = index.facts
  const found = SPECIES_IDS.filter(id => species[id]?.discovered).length
  const all = SPECIES_IDS.length
  const speciesStone = (id: string, goal: number, name: Pair, detail: Pair, reward: Reward): Milestone => ({
    id: `species-${id}`,
    kind: 'species',
    ready: goal > 0 && all >= goal && found >= goal,
    name,
    detail,
    reward,
  })
  const formIds = [...new Set([...FORMS, ...reached(forms)])].sort()
  const stageIds = [...new Set([...STAGES, ...reached(stages)])].filter(id => id !== 'baby')
  return [
    speciesStone(
      'first',
      1,
      { de: 'Erste Art', en: 'First species' },
      { de: 'Eine Art entdeckt', en: 'Discover one species' },
      { coins: 50 },
    ),
    speciesStone(
      'six',
      6,
      { de: 'Kleine Sammlung', en: 'Growing collection' },
      { de: '6 Arten entdeckt', en: 'Discover 6 species' },
      { coins: 200 },
    ),
    speciesStone(
      'all',
      all,
      { de: 'Album vollständig', en: 'Collection complete' },
      { de: `Alle ${all} Arten entdeckt`, en: `Discover all ${all} species` },
      { stars: 3 },
    ),
    ...formIds.map(
      (id): Milestone => ({
        id: `form-${idPart(id)}`,
        kind: 'form',
        ready: Boolean(forms[id]),
        name: pair(language => `${language === 'de' ? 'Neue Form' : 'New form'}: ${formName(id, language)}`),
        detail: { de: 'Eine neue Entwicklung festgehalten', en: 'Record a new evolution' },
        reward: { stars: 1 },
      }),
    ),
    ...stageIds.map(
      (id, i): Milestone => ({
        id: `stage-${idPart(id)}`,
        kind: 'stage',
        ready: Boolean(stages[id]),
        name: pair(
          language => `${language === 'de' ? 'Lebensstufe' : 'Life stage'}: ${word('stage', id, language)}`,
        ),
        detail: { de: 'Gemeinsam weitergewachsen', en: 'Grow another step together' },
        reward: { coins: 80 + 30 * i },
      }),
    ),
    ...Object.keys(bond)
      .sort()
      .flatMap(id =>
        BOND_GOALS.map(
          ([goal, reward]): Milestone => ({
            id: `bond-${idPart(id)}-${goal}`,
            kind: 'bond',
            ready: bond[id] >= goal,
            name: pair(
              language => `${pets[id]?.name || id} · ${language === 'de' ? 'Bindung' : 'Bond'} ${goal}`,
            ),
            detail: { de: 'Persönlicher Bindungsmeilenstein', en: 'Personal bond milestone' },
            reward,
          }),
        ),
      ),
  ]
}

const sameJson = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b)

/** Brings the album's lists up to date with the family; true when one has changed. */
function syncAlbum(): boolean {
  if (!isPlainMap(S.album)) S.album = { seen: [], hatched: [] }
  const mine = S.pets.map(pet => pet?.species)
  let changed = false
  for (const list of ['seen', 'hatched'] as const) {
    const old: unknown = S.album[list]
    const known = new Set([...(Array.isArray(old) ? old : []), ...mine])
    const next = SPECIES_IDS.filter(id => known.has(id))
    if (sameJson(next, old)) continue
    S.album[list] = next
    changed = true
  }
  if (isPlainMap(S.stats) && S.stats.albumCount !== S.album.seen.length) {
    S.stats.albumCount = S.album.seen.length
    changed = true
  }
  return changed
}

function syncSpecies(facts: PetFacts): { changed: boolean; news: boolean } {
  let changed = false
  let news = false
  for (const id of SPECIES_IDS) {
    const old = own(facts.species, id)
    const discovered = Boolean(old?.discovered) || S.album.seen.includes(id)
    const hatched = Boolean(old?.hatched) || S.album.hatched.includes(id)
    if (old && old.discovered === discovered && old.hatched === hatched) continue
    facts.species[id] = { discovered, hatched }
    changed = true
    news ||= discovered || hatched
  }
  return { changed, news }
}

const bondOf = (pet: PetRecord) => Math.max(1, Math.round(numberOr(Number(pet.bondLvl), 1)))

function syncPet(facts: PetFacts, pet: PetRecord, place: number): boolean {
  let changed = false
  const set = <T>(map: Record<string, T>, key: string, value: T) => {
    map[key] = value
    changed = true
  }
  if (!pet.id) {
    pet.id = `p${now()}${place}`
    changed = true
  }
  const stage = pet.stage || 'baby'
  const form = pet.form ?? null
  const bond = bondOf(pet)
  if (!facts.stages[stage]) set(facts.stages, stage, true)
  if (form && !facts.forms[form]) set(facts.forms, form, true)
  if (bond > (own(facts.bond, pet.id) ?? 0)) set(facts.bond, pet.id, bond)
  const portrait: PetPortrait = {
    species: pet.species,
    name: String(pet.name || tx(SPECIES[pet.species].name)),
    form,
    stage,
    size: Math.round(numberOr(pet.weight, 0)),
    bond,
  }
  if (!sameJson(portrait, own(facts.pets, pet.id))) set(facts.pets, pet.id, portrait)
  return changed
}

/** Writes down what the player has achieved with pets. Facts only ever grow. */
const sync = op(() => {
  const index = ensure()
  if (!index) return null
  const { facts, milestones } = index
  let changed = syncAlbum()
  const species = syncSpecies(facts)
  changed ||= species.changed
  S.pets.forEach((pet, i) => {
    if (pet && own(SPECIES, pet.species) && syncPet(facts, pet, i)) changed = true
  })
  const fresh = defs().filter(({ id, ready }) => ready && !milestones[id])
  for (const { id } of fresh) milestones[id] = 'ready'
  changed ||= fresh.length > 0
  if (changed) markDirty()
  if (species.news) raiseBadge('album')
  if (fresh.length) raiseBadge('milestone')
  if (changed) save()
  return { changed, newAlbum: species.news, newMilestone: fresh.length > 0, facts, milestones }
})

const milestones = () => {
  const states = ensure()?.milestones ?? {}
  return defs().map(stone => ({ ...stone, state: states[stone.id] ?? ('locked' as const) }))
}

const closest = <T>(list: T[], bond: (entry: T) => number): T | undefined =>
  list.reduce<T | undefined>(
    (best, entry) => (best === undefined || bond(entry) > bond(best) ? entry : best),
    undefined,
  )

/** The pet that stands for a species in the album: the dearest living one, else the dearest remembered one. */
function petForSpecies(species: string): PetPortrait | null {
  const pet = closest(
    (S?.pets ?? []).filter(other => other.species === species),
    other => other.bondLvl || 0,
  )
  if (pet) {
    const { name, form, stage, weight } = pet
    return {
      species,
      name,
      form: form ?? null,
      stage: stage || 'baby',
      size: Math.round(numberOr(weight, 0)),
      bond: bondOf(pet),
    }
  }
  const remembered = Object.values(ensure()?.facts.pets ?? {}).filter(other => other.species === species)
  return closest(remembered, other => other.bond || 0) ?? null
}

/** Pays a milestone, once: it counts as done before anything is paid. */
function claim(id: string): boolean {
  const index = ensure()
  const stone = defs().find(other => other.id === id)
  if (!index || !stone?.ready || index.milestones[id] !== 'ready') return false
  index.milestones[id] = 'done'
  const { coins = 0, stars = 0 } = stone.reward
  S.coins = Math.max(0, numberOr(S.coins, 0) + coins)
  S.stars = Math.max(0, numberOr(S.stars, 0) + stars)
  if (coins) S.stats.coinsEarned = numberOr(S.stats.coinsEarned, 0) + coins
  markDirty()
  save()
  celebrateMilestone()
  return true
}

export const PetIndex = {
  blank,
  ensure,
  defs,
  sync,
  milestones,
  petForSpecies,
  claim,
  _map: toMap,
  _idPart: idPart,
  _formName: formName,
}

export function install(): void {
  repairLoaded.layer(inner => state => {
    inner(state)
    ensure(state)
  })
}
