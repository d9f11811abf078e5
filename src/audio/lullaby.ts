import { SPECIES } from '../art/species'
import { tell } from '../care/rules/events'
import { clamp, own } from '../core/numbers'
import { op } from '../core/seams'
import { scr } from '../shell/ui'
import { activePet, S } from '../state/game-state'
import type { PetRecord } from '../state/records'
import { engine, ensure, resume } from './engine'
import { box } from './voices'

const DOWN = [0, -2, -4, -7, -12]

/** Five notes of the music box that sink from near a pitch in hertz; the walk to bed may hold them back. */
export const lullaby = op((hertz?: number): void => {
  if (!ensure()) return
  resume()
  const first = Math.round(69 + 12 * Math.log2((hertz || 520) / 440)) - 12
  DOWN.forEach((step, i) => {
    box(engine.ctx!.currentTime + 0.5 * i, clamp(first + step, 48, 84), 0.13, engine.fx!)
  })
})

const profile = () => `${S?.profiles007?.activeId}|${S?.profiles007?.epoch}`

/** Half a second after a pet has fallen asleep, if it still does and the player is there. */
function sing({ id, sleepSince }: PetRecord): void {
  const player = profile()
  setTimeout(() => {
    const pet = activePet()
    const sleepsOn = pet?.id === id && pet.sleeping && pet.sleepSince === sleepSince && profile() === player
    if (sleepsOn && scr === 'home' && !document.hidden) lullaby(own(SPECIES, pet.species)?.voice)
  }, 500)
}

export function install(): void {
  tell.on(event => {
    if (event.what === 'asleep') sing(event.pet)
  })
}
