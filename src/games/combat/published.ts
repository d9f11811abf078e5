/*
 * Gathers the combat parts into one object under the names they are published by; PETDBG is there
 * only with DEBUG, as spreading false adds no key.
 */
import { DEBUG } from '../../core/dom'
import { markeDuel } from './arena-end'
import { grantKxp } from './battle-level'
import { combatPresentation } from './effects'
import { PetBattleArt } from './fight-layout'
import { KAMPFKERN } from './kampfkern'
import { ArenaRules011 } from './online-rules'
import { DEPTH_TOOLS, TIEFEN } from './tiefen'

export const published = {
  ArenaRules011,
  KAMPFKERN,
  PetBattleArt,
  PetCombatPresentation044: combatPresentation,
  TIEFEN,
  grantKxp,
  markeDuel,
  ...(DEBUG && { PETDBG: DEPTH_TOOLS }),
}
