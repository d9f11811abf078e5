/*
 * Derives album, facts and milestones from the pets of a state and pays claimed milestones.
 * keepIndex holds the rules, and a Keeper supplies the state, texts, ids, badges and saving; one
 * keeper serves the played state, and keepFor builds others for any given state. sync runs from
 * pets to album to facts to milestones, and each step reads what the one before has written. A
 * milestone goes from locked to ready in sync and from ready to done in claim, so claim pays
 * nothing that sync has not marked.
 */
import { SPECIES } from '../../art/species'
import { isPlainMap, isSame, numberOr, own } from '../../core/numbers'
import { event } from '../../core/seams'
import { L, LANG, type Language } from '../../core/texts'
import { now } from '../../core/time'
import { count } from '../../state/counters'
import { addFields } from '../../state/fields'
import { type BadgeSource, type GameState, S } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { markDirty, save, saveWithDeed } from '../../state/save'
import { formName, idPart, milestonesFor, type Names } from './milestones'
import { blankIndex, type PetFacts, type PetPortrait, repairIndex, toMap } from './pet-facts'

/** Raises badges of the More menu for what is new, and shows all that wait; the shell fills it. */
export const newBadges = event<(news: BadgeSource[]) => void>()

/** What a claimed milestone sets off on the page. */
export const milestoneReached = event()

/** A state whose index is kept, and what can be done where it is kept. */
interface Keeper extends Names {
  /**
   * Asked anew on each use, so a keeper follows a state that is replaced later.
   */
  state(): GameState | null
  language(): Language
  /** An id for a pet that came without one. */
  newId(place: number): string
  /**
   * Called before the badges and the save, and only when sync has altered something.
   */
  changed(): void
  newBadges(news: BadgeSource[]): void
  save(): void
}

/**
 * A missing or unreadable level, and also 0, counts as 1.
 */
const bondOf = (pet: PetRecord) => Math.max(1, Math.round(numberOr(Number(pet.bondLvl), 1)))

/** Writes down what the player has achieved with pets. Facts only ever grow. */
function keepIndex(keeper: Keeper) {
  const speciesIds = () => Object.keys(keeper.species)
  const ensure = (state: GameState | null = keeper.state()) => repairIndex(state)

  const defs = () => {
    const index = ensure()
    return index ? milestonesFor(index.facts, keeper) : []
  }

  /** Brings the album's lists up to date with the family; true when one has changed. */
  function syncAlbum(state: GameState): boolean {
    // syncSpecies calls includes on both lists, so the album must have its shape before that runs.
    if (!isPlainMap(state.album)) state.album = { seen: [], hatched: [] }
    const mine = state.pets.map(pet => pet?.species)
    let changed = false
    for (const list of ['seen', 'hatched'] as const) {
      const old: unknown = state.album[list]
      const known = new Set([...(Array.isArray(old) ? old : []), ...mine])
      // Filtering the catalogue rather than the list gives a fixed order, removes duplicates and
      // drops unknown ids: ['dragon-of-old', 'mopsi'] becomes ['mopsi'].
      const next = speciesIds().filter(id => known.has(id))
      if (isSame(next, old)) continue
      state.album[list] = next
      changed = true
    }
    if (isPlainMap(state.stats) && state.stats.albumCount !== state.album.seen.length) {
      state.stats.albumCount = state.album.seen.length
      changed = true
    }
    return changed
  }

  function syncSpecies({ album }: GameState, facts: PetFacts): { changed: boolean; news: boolean } {
    let changed = false
    let news = false
    for (const id of speciesIds()) {
      const old = own(facts.species, id)
      // The old flag is kept by the or, so a species that leaves the album stays discovered in the
      // facts.
      const discovered = Boolean(old?.discovered) || album.seen.includes(id)
      const hatched = Boolean(old?.hatched) || album.hatched.includes(id)
      if (old && old.discovered === discovered && old.hatched === hatched) continue
      facts.species[id] = { discovered, hatched }
      changed = true
      // A first entry with both flags false is a change to save but no news for the player.
      news ||= discovered || hatched
    }
    return { changed, news }
  }

  function syncPet(facts: PetFacts, pet: PetRecord, place: number): boolean {
    let changed = false
    const set = <T>(map: Record<string, T>, key: string, value: T) => {
      map[key] = value
      changed = true
    }
    // The id comes first because bond and portrait are filed under it.
    if (!pet.id) {
      pet.id = keeper.newId(place)
      changed = true
    }
    const stage = pet.stage || 'baby'
    const form = pet.form ?? null
    const bond = bondOf(pet)
    if (!facts.stages[stage]) set(facts.stages, stage, true)
    if (form && !facts.forms[form]) set(facts.forms, form, true)
    // Only a higher level is written: 25 followed by 3 stays 25, which keeps bond milestones
    // reached.
    if (bond > (own(facts.bond, pet.id) ?? 0)) set(facts.bond, pet.id, bond)
    const portrait: PetPortrait = {
      species: pet.species,
      name: String(pet.name || keeper.species[pet.species].name[keeper.language()]),
      form,
      stage,
      size: Math.round(numberOr(pet.weight, 0)),
      bond,
    }
    // The portrait is replaced by the latest look, including a lower bond, so it is not a record
    // of the best.
    if (!isSame(portrait, own(facts.pets, pet.id))) set(facts.pets, pet.id, portrait)
    return changed
  }

  function sync() {
    const state = keeper.state()
    const index = ensure()
    if (!state || !index) return null
    const { facts, milestones } = index
    let changed = syncAlbum(state)
    const species = syncSpecies(state, facts)
    changed ||= species.changed
    state.pets.forEach((pet, i) => {
      // syncPet stands in the condition so that it runs for each known pet; behind changed ||= it
      // would be skipped after the first change. The species check also protects the name lookup
      // inside it.
      if (pet && own(keeper.species, pet.species) && syncPet(facts, pet, i)) changed = true
    })
    // This has to follow the facts above. defs fetches the index again and gets the same object,
    // so it sees what was just written. Milestones already ready or done are passed over.
    const fresh = defs().filter(({ id, ready }) => ready && !milestones[id])
    for (const { id } of fresh) milestones[id] = 'ready'
    changed ||= fresh.length > 0
    if (changed) keeper.changed()
    const news: BadgeSource[] = []
    if (species.news) news.push('album')
    if (fresh.length) news.push('milestone')
    // Told even when empty, and before saving, because a keeper may write the badges into the
    // state that is about to be saved.
    keeper.newBadges(news)
    if (changed) keeper.save()
    return { changed, newAlbum: species.news, newMilestone: fresh.length > 0, facts, milestones }
  }

  return {
    blank: blankIndex,
    ensure,
    defs,
    sync,
    _map: toMap,
    _idPart: idPart,
    _formName: (form: string, language: Language) => formName(keeper, form, language),
  }
}

const page = keepIndex({
  state: () => S,
  species: SPECIES,
  language: () => LANG,
  // A word that is missing or empty falls back to the bare id.
  word: (kind, id, language) => own(L[language], `${kind}_${id}`) || id,
  // The place keeps ids apart when several pets get one at the same moment.
  newId: place => `p${now()}${place}`,
  changed: markDirty,
  newBadges,
  save: saveWithDeed,
})
const { ensure, defs } = page

const milestones = () => {
  const states = ensure()?.milestones ?? {}
  // A milestone without a stored state shows as locked, even if its condition is met, until sync
  // has run.
  return defs().map(stone => ({ ...stone, state: states[stone.id] ?? ('locked' as const) }))
}

/**
 * The strict comparison lets the first of equals win: levels 1 and 1 give the first entry, 1 and 2
 * the second. An empty list gives undefined.
 */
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
  // Reached when no living pet has this species; portraits of pets that have gone are still here.
  const remembered = Object.values(ensure()?.facts.pets ?? {}).filter(other => other.species === species)
  return closest(remembered, other => other.bond || 0) ?? null
}

/** Pays a milestone, once: it counts as done before anything is paid. */
function claim(id: string): boolean {
  const index = ensure()
  const stone = defs().find(other => other.id === id)
  // Both must hold: the facts fulfil the milestone, and its stored state is ready. A second claim
  // finds done and gets false.
  if (!index || !stone?.ready || index.milestones[id] !== 'ready') return false
  index.milestones[id] = 'done'
  const { coins = 0, stars = 0 } = stone.reward
  S.coins = Math.max(0, numberOr(S.coins, 0) + coins)
  S.stars = Math.max(0, numberOr(S.stars, 0) + stars)
  if (coins) count(S, 'coinsEarned', coins)
  markDirty()
  // Saved before the event, so a listener that throws cannot keep the reward from being stored.
  save()
  try {
    milestoneReached()
  } catch {
    // The reward stands, also when the confetti sticks
  }
  newBadges([])
  return true
}

export const PetIndex = { ...page, milestones, petForSpecies, claim }

type SpeciesNames = Names['species']

/** The same index for a state that is not the one being played, such as one whose reward arrives late. */
function keepFor(state: GameState, species: SpeciesNames, write = () => {}) {
  return keepIndex({
    state: () => state,
    species,
    // Any language other than en is read as German.
    language: () => (state.lang === 'en' ? 'en' : 'de'),
    word: (_kind, id) => id,
    newId() {
      throw new Error('PET_ID_REQUIRED')
    },
    changed() {},
    newBadges(news) {
      // The map is made only when there is news, and existing badges stay; nothing here clears
      // one.
      if (news.length && !isPlainMap(state.moreBadges)) state.moreBadges = {} as GameState['moreBadges']
      for (const source of news) state.moreBadges[source] = true
    },
    save: write,
  })
}

/**
 * Changes the given state in place and returns that same object; write is called only if something
 * changed.
 */
export function indexState(state: GameState, species: SpeciesNames, write?: () => void): GameState {
  keepFor(state, species, write).sync()
  return state
}

/**
 * Texts are left out because this keeper's words are bare ids. ready comes from the facts alone,
 * so a milestone already claimed still reports true. No sync is done, but an index out of shape is
 * repaired on the state.
 */
export const milestonesOf = (state: GameState, species: SpeciesNames) =>
  keepFor(state, species)
    .defs()
    .map(({ id, ready, reward }) => ({ id, ready, reward }))

/**
 * A function, so that no two states share the same lists.
 */
const noAlbum = (): GameState['album'] => ({ seen: [], hatched: [] })

export const published = { PetIndex }

export function install(): void {
  // The found value is ignored because repairIndex reads and replaces the index on the state
  // itself.
  addFields({
    album: { fresh: noAlbum, shared: 34 },
    petIndex: { fresh: blankIndex, repair: (_found, state) => repairIndex(state)!, shared: 38 },
  })
}
