import { RARITY_SELL } from '../../art/rarity'
import { SPECIES } from '../../art/species'
import { clamp, own } from '../../core/numbers'
import { draw } from '../../core/random'
import { HOUR, MIN, now, todayStr } from '../../core/time'
import { md } from '../../state/difficulty'
import { activePet, S } from '../../state/game-state'
import { onceReleased } from '../../state/playing'
import type { PetRecord } from '../../state/records'
import { during, markDirty, save } from '../../state/save'
import { migrationState } from '../../state/schema'
import { inWorkWin } from './daytime'
import { MOST_EGGS, makeInventoryEgg } from './eggs'
import { petActivityRunning } from './energy'
import { tell } from './events'
import { ageDays } from './needs'
import { addCoins } from './purse'
import { stageFor } from './stages'
import { expPetAway } from './trip'

/** How long a neglected pet can still be saved. */
export const GRIM_TIME = 15 * MIN
export const SAFE_HEALTH = 18
const OLD_FROM = 330
export const FAREWELL_FROM = 365

/** The shadow cloud over a pet; it knows its pet by id, since places in the family change. Never saved. */
interface Grim {
  petId: string
  since: number
}

export let grim: Grim | null = null

export const grimPet = (): PetRecord | null => S?.pets.find(pet => pet.id === grim?.petId) ?? null

/** Medicine helps the ill and the nauseous, and any pet under the shadow, whatever brought it there. */
export const needsMedicine = (pet: PetRecord) =>
  pet.sick || (pet.nutrition?.nauseaLevel ?? 0) > 0 || grimPet() === pet

function endGrim(): void {
  grim = null
  tell({ what: 'shadow-left' })
}

export function startGrim(pet: PetRecord, since = now()): void {
  grim = { petId: pet.id, since }
  tell({ what: 'shadow-came', pet })
}

let lastTick = 0

/** The shadow comes to a pet without health or long ill, waits while a game is open, and leaves a pet that recovers. */
export function grimTick(gameIsOpen: boolean): void {
  const time = now()
  const passed = lastTick ? clamp(time - lastTick, 0, 12 * HOUR) : 1000
  lastTick = time
  if (grim && gameIsOpen) grim.since += passed
  const active = activePet()
  const { death, sickH } = md()
  if (!grim && active && death && !inWorkWin()) {
    if (active.hp <= 0 || (active.sick && time - active.sickSince > sickH * HOUR)) startGrim(active)
  }
  if (!grim) return
  const pet = grimPet()
  if (!pet) endGrim()
  else if (!pet.sick && pet.hp > SAFE_HEALTH) {
    endGrim()
    tell({ what: 'rescued', pet })
  } else if (time - grim.since > GRIM_TIME) doDeath(S.pets.indexOf(pet))
  else tell({ what: 'shadow-waits' })
}

/** Takes a pet out of the family; the active pet stays the active one wherever it now stands. */
function leaveFamily(idx: number): void {
  S.pets.splice(idx, 1)
  if (idx < S.activeIdx) S.activeIdx--
  S.activeIdx = clamp(S.activeIdx, 0, Math.max(0, S.pets.length - 1))
}

/** The pet dies. A comfort egg follows while there is room for one. */
export function doDeath(idx: number): void {
  const pet = S.pets[idx]
  if (!pet) return
  const since = grim?.petId === pet.id ? grim.since : null
  const kind = since === null ? 'old-age' : 'grim'
  during({ action: 'pet-death', petId: pet.id, kind, since }, () => die(pet, idx))
}

function die(pet: PetRecord, idx: number): void {
  if (grim?.petId === pet.id) endGrim()
  const entry = { name: pet.name, species: pet.species, days: Math.max(1, ageDays(pet)), diedAt: now() }
  S.memorial.push(entry)
  leaveFamily(idx)
  S.gen = (S.gen || 1) + 1
  if (S.eggs.length < MOST_EGGS) S.eggs.push(makeInventoryEgg({ type: 'normal', placedAt: now(), warmed: 0 }))
  markDirty()
  save()
  tell({ what: 'died', pet, entry })
}

const mayLeave = (pet: PetRecord) =>
  S.pets.includes(pet) &&
  S.mode === 'hard' &&
  stageFor(pet) === 'senior' &&
  ageDays(pet) >= FAREWELL_FROM &&
  pet.oldRoll === todayStr()

/** Very old pets of the hard mode may say farewell, at most once a day. */
export function oldAge(gameIsOpen: boolean): void {
  const pet = activePet()
  if (S.mode !== 'hard' || pet?.stage !== 'senior') return
  const days = ageDays(pet)
  if (days >= OLD_FROM && !pet.oldWarned) {
    pet.oldWarned = true
    markDirty()
    tell({ what: 'old', pet })
  }
  const day = todayStr()
  if (days < FAREWELL_FROM || grim || gameIsOpen || pet.oldRoll === day) return
  pet.oldRoll = day
  markDirty()
  if (draw('care.index_html.494910') >= 0.3) return
  tell({ what: 'last-cuddle', pet })
  const leave = () => {
    const same = S.pets.find(other => other.id === pet.id)
    if (!same || !mayLeave(same)) return
    if (petActivityRunning()) {
      same.oldRoll = null
      markDirty()
    } else doDeath(S.pets.indexOf(same))
  }
  setTimeout(() => onceReleased(leave), 6500)
}

export const petSellValue = (pet: Pick<PetRecord, 'species'>) =>
  Math.round((own(RARITY_SELL, own(SPECIES, pet.species)?.rar) ?? 0) / 2)

/** Finds a pet a new home, for coins; null when it can't go. */
export function sellPet(idx: number): number | null {
  const pet = S.pets[idx]
  if (!pet || S.pets.length < 2) return null
  if (expPetAway(pet)) {
    tell({ what: 'away' })
    return null
  }
  const value = petSellValue(pet)
  leaveFamily(idx)
  migrationState(S)
  addCoins(value)
  markDirty()
  save()
  return value
}
