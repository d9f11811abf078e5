/*
 * Bundles the garden's catalogue, the upkeep of its state, its journal and its actions under one
 * name. Nothing is computed here: the entries are the very tables and functions of their modules.
 */
import * as actions from './actions'
import * as catalogue from './catalogue'
import * as journal from './journal'
import * as model from './model'

/** The rules of the garden. */
const PetGarden044 = Object.freeze({
  catalog: catalogue.catalog,
  foods: catalogue.foods,
  seedIds: catalogue.seedIds,
  shopSeedIds: catalogue.shopSeedIds,
  newIds: catalogue.newIds,
  baseFoods: catalogue.baseFoods,
  destinations: catalogue.destinations,
  dungeons: catalogue.dungeons,
  coopModes: catalogue.coopModes,
  adjacentPairs: catalogue.adjacentPairs,
  breedingRecipes: catalogue.breedingRecipes,
  recipes: catalogue.recipes,
  outfitGroups: catalogue.outfitGroups,
  decorIds: catalogue.decorIds,
  contentIds: catalogue.contentIds,
  migrate: model.migrate,
  repair: model.repair,
  validate: model.validate,
  requirements: journal.requirements,
  acquisition: journal.acquisition,
  contentRequirements: journal.contentRequirements,
  contentAccess: journal.contentAccess,
  contentLabel: journal.contentLabel,
  progress: journal.progress,
  registerCatalog: journal.registerCatalog,
  observe: journal.observe,
  applyConfirmedCoop: journal.applyConfirmedCoop,
  stage: actions.stage,
  mutate: actions.mutate,
})

/**
 * Freezing goes one level deep: no entry of PetGarden044 can be swapped or added, but a table
 * behind an entry, such as catalog, is not frozen by it.
 */
export const published = { PetGarden044 }
