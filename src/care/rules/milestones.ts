/*
 * Turns the facts about a player's pets into one flat list of milestones, each with its texts in
 * both languages, its reward and whether it is reached. It keeps no state and pays nothing: the
 * list is built anew on each call from the facts and the given names. Species come first, then
 * forms, life stages and the bond with each pet. The ids are put together from the facts, so a
 * change in how they are built gives the same milestone another id.
 */
import type { Language, Pair } from '../../core/texts'
import type { PetFacts } from './pet-facts'

/**
 * Each milestone below sets one of the two, coins or stars.
 */
interface Reward {
  coins?: number
  stars?: number
}

interface Milestone {
  id: string
  kind: 'species' | 'form' | 'stage' | 'bond'
  /**
   * Reached according to the facts; whether the reward was already claimed is not known here.
   */
  ready: boolean
  name: Pair
  detail: Pair
  reward: Reward
}

/** Where the names in milestones come from. */
export interface Names {
  /**
   * Its keys are the whole collection: they set the goal of the last species milestone, and a
   * discovered species that is missing here doesn't count.
   */
  species: Readonly<Record<string, { name: Pair }>>
  /** What a form or a life stage is called. */
  word(kind: 'form' | 'stage', id: string, language: Language): string
}

/**
 * Makes any value fit for an id: each sign other than a letter from a to z, digit, underscore or
 * hyphen becomes an underscore and its hex code, so 'a b' turns into 'a_20b'.
 */
export const idPart = (value: unknown) =>
  String(value).replace(/[^\w-]/g, sign => `_${sign.charCodeAt(0).toString(16)}`)

const FORMS = ['grumpy', 'normal', 'shiny']
/**
 * The order sets the pay, 80 coins and 30 more per place: kid 80, teen 110, up to senior 200.
 * Other reached stages are appended, which leaves these amounts alone.
 */
const STAGES = ['kid', 'teen', 'adult', 'mature', 'senior']
/**
 * Each goal becomes part of a milestone id, and each pet in the bond facts gets all of these rows.
 */
const BOND_GOALS: [number, Reward][] = [
  [5, { coins: 60 }],
  [10, { coins: 130 }],
  [25, { coins: 200 }],
  [50, { stars: 2 }],
]

const inBoth = (write: (language: Language) => string): Pair => ({ de: write('de'), en: write('en') })
/**
 * The keys whose flag is set; a key with false is left out.
 */
const reached = (flags: Record<string, boolean>) => Object.keys(flags).filter(key => flags[key])

export const formName = (names: Names, form: string, language: Language) =>
  form === 'normal' ? 'normal' : names.word('form', form, language)

/** All milestones there are for these facts, in the order of their page. */
export function milestonesFor(facts: PetFacts, names: Names): Milestone[] {
  const { species, forms, stages, bond, pets } = facts
  const ids = Object.keys(names.species)
  const found = ids.filter(id => species[id]?.discovered).length
  const all = ids.length
  // The test for a goal above 0 matters when there are no species: the goal of the whole
  // collection is then 0 and would be met at once.
  const speciesStone = (id: string, goal: number, name: Pair, detail: Pair, reward: Reward): Milestone => ({
    id: `species-${id}`,
    kind: 'species',
    ready: goal > 0 && all >= goal && found >= goal,
    name,
    detail,
    reward,
  })
  // The known forms are listed even before they are reached; the set keeps a reached one from
  // appearing twice.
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
        name: inBoth(
          language => `${language === 'de' ? 'Neue Form' : 'New form'}: ${formName(names, id, language)}`,
        ),
        detail: { de: 'Eine neue Entwicklung festgehalten', en: 'Record a new evolution' },
        reward: { stars: 1 },
      }),
    ),
    ...stageIds.map(
      (id, i): Milestone => ({
        id: `stage-${idPart(id)}`,
        kind: 'stage',
        ready: Boolean(stages[id]),
        name: inBoth(
          language =>
            `${language === 'de' ? 'Lebensstufe' : 'Life stage'}: ${names.word('stage', id, language)}`,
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
            name: inBoth(
              language => `${pets[id]?.name || id} · ${language === 'de' ? 'Bindung' : 'Bond'} ${goal}`,
            ),
            detail: { de: 'Persönlicher Bindungsmeilenstein', en: 'Personal bond milestone' },
            reward,
          }),
        ),
      ),
  ]
}
