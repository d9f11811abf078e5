import { petSVG } from '../art/pet/pet'
import * as family from '../care/rules/family'
import { $ } from '../core/dom'
import { SUN } from '../sky/sun'
import { activePet, setState } from '../state/game-state'
import { load } from '../state/load'
import * as schema from '../state/schema'
import '../shell/style.css'
import './portrait.css'

/** The active pet outside the game: awake, or asleep when it sleeps at home. */
function showPortrait(): void {
  setState(load())
  const pet = activePet()
  document.body.dataset.time = SUN.upd().night ? 'night' : 'day'
  if (!pet) return
  const { species, stage, form, gold, acc, narben, sleeping, sick } = pet
  const emotion = sleeping ? 'sleeping' : sick ? 'sick' : 'happy'
  $('#pet')!.innerHTML = petSVG({ species, stage, form, gold, acc, narben, emotion, uid: 'companion' })
  $('#name')!.textContent = pet.name
}

/** The game writes while this page is away. */
export function watchGame(): void {
  schema.install()
  family.install()
  showPortrait()
  addEventListener('storage', showPortrait)
  document.addEventListener('visibilitychange', () => document.hidden || showPortrait())
}
