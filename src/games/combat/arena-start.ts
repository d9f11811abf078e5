import { refuseIll } from '../../care/rules/illness'
import { newPet } from '../../care/rules/pet'
import { tx } from '../../core/texts'
import { activePet, S } from '../../state/game-state'
import { cur } from '../run'
import { type ArenaRun, engineOf } from './arena-engine'
import { type ArenaFight, type Champion, newDuel, newTeamFight, type Opponent } from './arena-fight'
import { tell } from './arena-show'
import { newBossFight } from './boss'

/** The active pet, or one that stands in for it. */
export const champion = (): Champion => ({
  pet: activePet() ?? { ...newPet('mopsi', '?'), stage: 'kid' },
  petIdx: S.activeIdx,
})

/** A partner by its place in the family; whoever has gone meanwhile leaves its place to the active pet. */
const partner = (petIdx: number): Champion => {
  const pet = S.pets[petIdx]
  return pet ? { pet, petIdx } : champion()
}

function enter(run: ArenaRun, root: HTMLElement, fight: ArenaFight): void {
  run.data = fight
  engineOf(run).render(run, root)
}

/** One against one. */
export function beginDuel(run: ArenaRun, root: HTMLElement, opponent: Opponent, open: boolean): void {
  const engine = engineOf(run)
  enter(run, root, newDuel(engine.champion(), opponent, open, engine.random, engine.values))
  tell(run, root, { kind: 'turn' })
}

/** Whoever fights at the pet's side must be well, and stay so. */
function accompanied(run: ArenaRun, petIdx: number): boolean {
  const second = S.pets[petIdx] ?? null
  if (run !== cur || refuseIll(second)) return false
  const ids = [activePet()?.id, second?.id].filter(id => id !== undefined)
  Object.assign(run, { _healthPetIds006: ids })
  return true
}

/** Two against two. */
export function beginTeam(
  run: ArenaRun,
  root: HTMLElement,
  petIdx: number,
  opponents: readonly [Opponent, Opponent],
  open: boolean,
): void {
  if (!accompanied(run, petIdx)) return
  const engine = engineOf(run)
  const own = [engine.champion(), partner(petIdx)] as const
  enter(run, root, newTeamFight(own, opponents, open, engine.random, engine.values))
  tell(run, root, { kind: 'turn' })
}

const appears = (n: string) =>
  tx({ de: `${n} taucht auf — zu zweit gegen einen!`, en: `${n} appears — two against one!` })

/** Two against a boss; a random ally has no place in the family. */
export function beginBoss(run: ArenaRun, root: HTMLElement, petIdx: number, open: boolean): void {
  if (!accompanied(run, petIdx)) return
  const engine = engineOf(run)
  const second = petIdx < 0 ? null : partner(petIdx)
  const fight = newBossFight(engine.champion(), second, open, engine.random)
  enter(run, root, fight)
  engine.banner(run, root, appears(fight.B.name))
}
