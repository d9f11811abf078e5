/*
 * Turns the family's pet records into plain values that a drawing of the house can use: a bed for
 * each pet that fits, the strength of the lights, and the points around the front door. Beds
 * follow the order of the family, lights follow daylight and sleepers, and the door follows the
 * stand of the house in its world. Nothing is written back to the pets.
 */
import { Nutrition } from '../../care/rules/nutrition'
import { expPetAway } from '../../care/rules/trip'
import { clamp } from '../../core/numbers'
import { SUN } from '../../sky/sun'
import type { PetRecord, WeightState } from '../../state/records'
import { BED_CAPACITY, BED_SKINS, DOOR_STATES } from '../model/catalogue'
import type { Box, Point } from '../model/geometry'
import { spotForWorld } from '../model/stands'
import { curW, type DoorState, doorState } from '../model/world-state'
import { exteriorDoor } from './painted-layers'
import { type BedAnchor, type RoomLayout, roomLayout } from './room-layout'

declare module '../../state/records' {
  interface PetRecord {
    bedId?: string
    houseBed?: string
    bedSkin?: string
    houseBedSkin?: string
  }
}

/** One bed of the house with what must be known to draw its sleeper. */
export interface HouseBed {
  slot: number
  slotId: string
  anchor: BedAnchor
  bedId: string
  ownerId: string
  skin: (typeof BED_SKINS)[number]
  sleeping: boolean
  name: string
  species: string
  stage: string
  form: string | null
  gold: boolean
  acc: string[]
  narben: unknown[]
  dirty: boolean
  weightState: WeightState
  renderUid: string
}

/**
 * An unset or empty bedSkin falls through to houseBedSkin, and a wish that is not in BED_SKINS
 * becomes 'standard'.
 */
export const bedSkin = (pet: PetRecord) => {
  const wish = pet.bedSkin || pet.houseBedSkin
  return BED_SKINS.find(skin => skin === wish) ?? 'standard'
}

/** Each pet has the bed of its place in the family, so the same family always finds the same beds. */
export function bedsInside(pets: readonly PetRecord[], layout?: RoomLayout): HouseBed[] {
  // A layout handed in needs a bed for each pet up to BED_CAPACITY, as beds[slot].id throws on a
  // missing one. Pets beyond the capacity get no bed.
  const { beds } = (layout ?? roomLayout(pets.length)).anchors
  return pets.slice(0, BED_CAPACITY).map((pet, slot): HouseBed => {
    const ownerId = pet.id || `pet-${slot + 1}`
    // The lists are copied, so adding to a bed's list leaves the pet's own alone. renderUid
    // carries the slot because cleaning can make two ids equal: a.b and a_b both become a_b.
    return {
      slot,
      slotId: beds[slot].id,
      anchor: beds[slot],
      bedId: pet.bedId || pet.houseBed || `bed-${ownerId}`,
      ownerId,
      skin: bedSkin(pet),
      sleeping: Boolean(pet.sleeping) && !expPetAway(pet),
      name: pet.name || `Pet ${slot + 1}`,
      species: pet.species || 'pet',
      stage: pet.stage || 'adult',
      form: pet.form ?? null,
      gold: Boolean(pet.gold),
      acc: [...(pet.acc ?? [])],
      narben: [...(pet.narben ?? [])],
      dirty: pet.cle < 30,
      weightState: Nutrition.weightState(pet),
      renderUid: `bedpet${slot}_${ownerId.replace(/[^\w-]/g, '_').slice(0, 28)}`,
    }
  })
}

export interface HouseLight {
  state: 'day-off' | 'day-sleep' | 'night-on' | 'sleep-dim'
  k: number
  anySleeping: boolean
  activeSleeping: boolean
  /** The lamp of the room, and the lights at the beds. */
  mainOpacity: number
  bedOpacity: number
}

const LIGHTS: Readonly<Record<HouseLight['state'], [main: number, bed: number]>> = {
  'day-off': [0.04, 0.06],
  'day-sleep': [0.24, 0.76],
  'night-on': [0.88, 0.42],
  'sleep-dim': [0.22, 0.62],
}

/** The lamp burns at night, and low while somebody sleeps. */
export function houseLight(
  pets: readonly PetRecord[],
  activeIndex: number,
  daylight = SUN.upd().k,
): HouseLight {
  // A reading that is not a number counts as 0, the darkest value.
  const k = clamp(Number(daylight) || 0, 0, 1)
  const anySleeping = pets.some(pet => pet.sleeping)
  // At k 0.7 with a sleeper this gives day-sleep, so lamp 0.24 and beds 0.76; at 0.5 with nobody
  // asleep, night-on with 0.88 and 0.42.
  const state = k >= 0.62 ? (anySleeping ? 'day-sleep' : 'day-off') : anySleeping ? 'sleep-dim' : 'night-on'
  const [mainOpacity, bedOpacity] = LIGHTS[state]
  const activeSleeping = Boolean(pets[activeIndex]?.sleeping)
  return { state, k, anySleeping, activeSleeping, mainOpacity, bedOpacity }
}

interface DoorLayout {
  welt: string
  state: DoorState
  states: DoorState[]
  outside: { threshold: Point; approach: Point; leafBounds: Box; doorClear: Box }
  inside: { threshold: Point; approach: Point; doorClear: Box }
}

/** Where the pet passes the front door, outside and inside. */
export function doorLayout(welt = curW()): DoorLayout {
  const { x, y, s } = spotForWorld('haus', welt)
  const leaf = exteriorDoor(welt) ?? { x: -16, y: -48, w: 32, h: 48 }
  // The leaf is measured from the foot of the house in unscaled units. With the fallback leaf, x
  // 100, y 500 and s 2, it spans 68 to 164 minus 32, that is 68 to 132, and 404 to 500, so the
  // threshold is (100, 500).
  const leafBounds = { x: x + leaf.x * s, y: y + leaf.y * s, w: leaf.w * s, h: leaf.h * s }
  const threshold = { x: leafBounds.x + leafBounds.w / 2, y: leafBounds.y + leafBounds.h }
  const { anchors, zones } = roomLayout()
  return {
    welt,
    state: doorState(),
    states: [...DOOR_STATES],
    outside: {
      threshold,
      approach: { x: threshold.x, y: threshold.y + 50 * s },
      leafBounds,
      doorClear: {
        x: threshold.x - 34 * s,
        y: leafBounds.y - 6 * s,
        w: 68 * s,
        h: leafBounds.h + 62 * s,
      },
    },
    inside: { threshold: anchors.doorInside, approach: anchors.entryInside, doorClear: zones.doorClear },
  }
}
