/*
 * Runs the index against the played state S, which is set up anew before each test, and against a
 * separate copy. The tests follow facts from pets through sync into milestones, claims and
 * portraits, and read the told badges from a shared list.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { SPECIES, SPECIES_IDS } from '../../art/species'
import { type GameState, S } from '../../state/game-state'
import { indexState, milestonesOf, newBadges, PetIndex } from './pet-index'
import { family } from './test-family'

/**
 * The listener stays registered for the whole run, so the list is emptied in place before each
 * test; a new array would not be the one it fills.
 */
const news: string[][] = []
newBadges.on(list => news.push(list))

beforeEach(() => {
  family('standard', { species: 'mopsi', bondLvl: 1, weight: 900.4 })
  news.length = 0
})

const stateOf = (id: string) => PetIndex.milestones().find(stone => stone.id === id)?.state

test('an older, flat index is taken over, and anything else starts empty', () => {
  // Three older spellings at once: a list of keys, a wrapped flag and milestones as objects. The
  // plural bonds is read too, and the locked milestone c vanishes.
  const old = {
    species: ['mopsi'],
    forms: { shiny: { value: true } },
    bonds: { p1: '7.4', p2: 'x' },
    milestones: { a: { state: 'ready' }, b: 'done', c: 'locked' },
  }
  S.petIndex = old as never
  expect(PetIndex.ensure()).toEqual({
    v: 1,
    facts: {
      species: { mopsi: { discovered: true, hatched: false } },
      forms: { shiny: true },
      stages: {},
      bond: { p1: 7, p2: 0 },
      pets: {},
    },
    milestones: { a: 'ready', b: 'done' },
  })
  S.petIndex = [] as never
  expect(PetIndex.ensure()).toEqual(PetIndex.blank())
})

test('the first pet fills album and index, and only what is new is told', () => {
  // The unknown species falls out, and the living mopsi enters both lists, since a pet in the
  // family counts as hatched.
  S.album = { seen: ['dragon-of-old', 'mopsi'], hatched: [] }
  expect(PetIndex.sync()).toMatchObject({ changed: true, newAlbum: true, newMilestone: true })
  expect([S.album, S.stats.albumCount]).toEqual([{ seen: ['mopsi'], hatched: ['mopsi'] }, 1])
  // Undiscovered species get an entry as well, with both flags false.
  expect(Object.keys(PetIndex.ensure()!.facts.species)).toEqual(SPECIES_IDS)
  expect(PetIndex.sync()).toMatchObject({ changed: false, newAlbum: false, newMilestone: false })
  // The second sync finds nothing new but still calls the event, with an empty list.
  expect(news).toEqual([['album', 'milestone'], []])
})

test('facts outlive the pet they came from', () => {
  Object.assign(S.pets[0], { id: 'a.b', name: 'Momo', bondLvl: 25 })
  PetIndex.sync()
  // The best bond stays at 25, so the goals up to 25 remain ready, while the portrait below
  // follows the fall to 3.
  S.pets[0].bondLvl = 3
  PetIndex.sync()
  S.pets = []
  PetIndex.sync()
  // The dot in the pet id appears as _2e within the milestone id.
  const goals = [5, 10, 25, 50].map(goal => stateOf(`bond-a_2eb-${goal}`))
  expect(goals).toEqual(['ready', 'ready', 'ready', 'locked'])
  expect(PetIndex.petForSpecies('mopsi')).toMatchObject({ name: 'Momo', bond: 3, size: 900 })
  expect(PetIndex.petForSpecies(SPECIES_IDS.find(id => id !== 'mopsi')!)).toBeNull()
})

test('of two equally dear pets the first one stands for the species', () => {
  // Both pets have level 1, and no sync is needed because living pets are read directly.
  S.pets.push({ ...S.pets[0], id: 'p2', name: 'Zweite' })
  expect(PetIndex.petForSpecies('mopsi')?.name).toBe(S.pets[0].name)
  S.pets[1].bondLvl = 2
  expect(PetIndex.petForSpecies('mopsi')?.name).toBe('Zweite')
})

test('the catalogue keeps its order and counts every species', () => {
  const ids = PetIndex.defs().map(({ id }) => id)
  expect(ids.slice(0, 11)).toEqual([
    'species-first',
    'species-six',
    'species-all',
    'form-grumpy',
    'form-normal',
    'form-shiny',
    'stage-kid',
    'stage-teen',
    'stage-adult',
    'stage-mature',
    'stage-senior',
  ])
  expect(PetIndex.defs()[2].detail.en).toBe(`Discover all ${SPECIES_IDS.length} species`)
})

test('a milestone pays once', () => {
  PetIndex.sync()
  // A balance that is no number counts as 0, so a reward of 50 leaves exactly 50.
  Object.assign(S, { coins: 'many' })
  expect([PetIndex.claim('species-first'), PetIndex.claim('species-first')]).toEqual([true, false])
  expect([S.coins, S.stats.coinsEarned, stateOf('species-first')]).toEqual([50, 50, 'done'])
  expect([PetIndex.claim('species-all'), PetIndex.claim('nothing'), S.stars]).toEqual([false, false, 0])
})

test('a state that is not being played keeps its own index', () => {
  // Without moreBadges the copy shows that the badge map is created when there is news.
  const other = { ...structuredClone(S), lang: 'en', moreBadges: undefined } as unknown as GameState
  other.pets[0].name = ''
  const write = vi.fn()
  indexState(other, SPECIES, write)
  // One write for the copy, no event on the page, and the played album is still empty.
  expect([write.mock.calls.length, news.length, S.album.seen]).toEqual([1, 0, []])
  expect(other.moreBadges).toEqual({ album: true, milestone: true })
  expect(other.petIndex.facts.pets['pet-0'].name).toBe(SPECIES.mopsi.name.en)
  expect(milestonesOf(other, SPECIES)[0]).toEqual({
    id: 'species-first',
    ready: true,
    reward: { coins: 50 },
  })
  // Outside the played state no id is made up; indexing stops with an error instead.
  other.pets[0].id = ''
  expect(() => indexState(other, SPECIES)).toThrow('PET_ID_REQUIRED')
})
