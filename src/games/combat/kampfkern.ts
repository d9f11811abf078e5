/*
 * Gathers the fight rules of the kernel, move, damage and turn modules into one object. Its
 * members are handed on unchanged, except for the icon getter and two wrappers that settle where
 * chance comes from.
 */
import { ic } from '../../art/icons/interface'
import { draw, type RandomSource } from '../../core/random'
import { dmgFormel } from './damage'
import * as kernel from './kernel'
import { BOSSMOVE, chooseMove, ELMOVES, REMPLER } from './moves'
import { CTB_CAP, CTB_TH, ctbEffPair, ctbQueue } from './turns'

/** The rules of fights for who calls them by name: they draw from the game's own chance. */
export const KAMPFKERN = {
  kstats: kernel.kstats,
  elMul: kernel.elMul,
  petEl: kernel.petEl,
  kxpFor: kernel.kxpFor,
  PROFIL: kernel.PROFIL,
  ELSTARK: kernel.ELSTARK,
  ELMAP: kernel.ELMAP,
  // Asks `ic` for the icons at each read, not while the module loads, so two reads give two
  // separate objects.
  get ELICON() {
    return Object.fromEntries(kernel.ELEMENTS.map(el => [el, ic(kernel.ELICON[el], 'icx')]))
  },
  ELMOVES,
  BOSSMOVE,
  REMPLER,
  CTB_TH,
  CTB_CAP,
  ctbEffPair,
  ctbQueue,
  dmgFormel: (
    attacker: kernel.Fighter,
    defender: kernel.Fighter,
    move: { pw?: number },
    mods?: unknown,
    sure = false,
    random: RandomSource = draw,
  ) => dmgFormel(attacker, defender, move, mods, sure, random),
  KLASSE: kernel.KLASSE,
  // Takes no generator: unlike `dmgFormel`, a caller can't replace `draw` here.
  chooseMove: (
    pool: readonly { pw?: number; heal?: unknown }[],
    health: number,
    own: kernel.ElementId,
    foe: kernel.ElementId,
  ) => chooseMove(pool, health, own, foe, draw),
  bondBonus: kernel.bondBonus,
}
