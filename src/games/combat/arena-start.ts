import { refuseIll } from '../../care/rules/illness'
import { newPet } from '../../care/rules/pet'
import { draw } from '../../core/random'
import { tx } from '../../core/texts'
import { activePet, S } from '../../state/game-state'
import { cur } from '../run'
import { type ArenaRun, engineOf } from './arena-engine'
import { type ArenaFight, type Champion, newDuel, newTeamFight, type Opponent } from './arena-fight'
import { announce } from './arena-turns'
import { newBossFight } from './boss'

const own = (): Champion => ({
  pet: activePet() ?? { ...newPet('mopsi', '?'), stage: 'kid' },
  petIdx: S.activeIdx,
})

/** A partner by its place in the family; whoever has gone meanwhile leaves its place to the active pet. */
const partner = (petIdx: number): Champion => {
  const pet = S.pets[petIdx]
  return pet ? { pet, petIdx } : own()
}

function enter(run: ArenaRun, root: HTMLElement, fight: ArenaFight): void {
  run.data = fight
  engineOf(run).render(run, root)
}

/** One against one. */
export function beginDuel(run: ArenaRun, root: HTMLElement, opponent: Opponent, open: boolean): void {
  enter(run, root, newDuel(own(), opponent, open, draw))
  announce(run, root)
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
  enter(run, root, newTeamFight([own(), partner(petIdx)], opponents, open, draw))
  announce(run, root)
}

const appears = (n: string) =>
  tx({ de: `${n} taucht auf — zu zweit gegen einen!`, en: `${n} appears — two against one!` })

/** Two against a boss; a random ally has no place in the family. */
export function beginBoss(run: ArenaRun, root: HTMLElement, petIdx: number, open: boolean): void {
  if (!accompanied(run, petIdx)) return
  const fight = newBossFight(own(), petIdx < 0 ? null : partner(petIdx), open, draw)
  enter(run, root, fight)
  engineOf(run).banner(run, root, appears(fight.B.name))
}
