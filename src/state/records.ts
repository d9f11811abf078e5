/** The records inside the saved state that several rooms of the game share. All of them are plain data. */

export type Stage = 'baby' | 'kid' | 'teen' | 'adult' | 'mature' | 'senior'
export const FORMS = ['shiny', 'normal', 'grumpy'] as const
export type Form = (typeof FORMS)[number]
export const CARE_CALLS = ['sick', 'hungry', 'poop', 'dirty', 'bored', 'tired'] as const
export type CareCall = (typeof CARE_CALLS)[number]
export type WeightState = 'emaciated' | 'thin' | 'normal' | 'chubby' | 'obese'
export type FoodPreference = 'favorite' | 'neutral' | 'dislike'

export interface PoopRecord {
  variant: string
  conditionId: string
  styleId: string
  styleSeed: number
  /** Place inside the ground box, 0 to 1 from its left and top edge. */
  x: number
  y: number
  size: number
  rotation: number
  ts: number
  food: string
  sick: boolean
}

export interface FoodProfile {
  id: string
  seed: number
  favorite: string[]
  dislike: string[]
}

interface FoodHistoryEntry {
  at: number
  food: string
  reaction: FoodPreference
  risk: number
  nausea: boolean
  nauseaLevel: number
  weight: number
  sat: number
}

export interface PetNutrition {
  profile: FoodProfile
  history: FoodHistoryEntry[]
  nauseaLevel: number
  overfeedCount: number
  weightState: WeightState
  lastReaction: FoodPreference | 'nausea' | 'sick' | ''
  lastFood: string
  lastFoodAt: number
}

export interface PetRecord {
  id: string
  species: string
  name: string
  born: number
  /** The needs, 0 to 100: fullness, joy, energy, cleanliness, health. */
  sat: number
  joy: number
  ene: number
  cle: number
  hp: number
  /** Grams. */
  weight: number
  bond: number
  bondLvl: number
  sick: boolean
  sickSince: number
  vitaUntil: number
  poops: PoopRecord[]
  /** When the next dropping falls; 0 while none is pending. */
  poopAt: number
  sleeping: boolean
  autoSlept: boolean
  sleepSince: number
  sleepReason: '' | 'manual' | 'night' | 'forced' | 'pending'
  forcedSleep: boolean
  pendingForcedSleep: boolean
  mistakes: number
  call: CareCall | null
  callSince: number
  stage: Stage
  form: Form | null
  acc: string[]
  chubby: boolean
  lastLine: number
  diet: number
  narben: { id: string; ts: number }[]
  lossStreak: number
  klv: number
  kxp: number
  tal: { atk: number; def: number; spd: number }
  role: 'haupt' | 'geparkt'
  nutrition?: PetNutrition
  /** Its bed in the house, and the room it is in. */
  bedId?: string
  houseBed?: string
  room?: string
  gold?: boolean
  wasAdult?: boolean
  oldWarned?: boolean
  oldRoll?: string | null
  parkPoopCareH?: number
  /** Dates that lie ahead of the clock: one of them was wrong. */
  ahead?: { born?: number; sickSince?: number }
  _offerActive?: boolean
  _easyWarn?: boolean
}

export type EggType = 'normal' | 'glitter' | 'rainbow' | 'legendary' | 'mythic'

export interface EggIncubation {
  v: 1
  /** The egg lies in the nest and its time counts. */
  active: boolean
  elapsed: number
  /** Up to when `elapsed` is counted. */
  at: number
}

export interface InventoryEgg {
  id: string
  type: EggType
  placedAt: number
  warmed: number
  _floor: number
  bias: 'plush' | 'wild' | null
  forceSp?: string
  forceRar?: 'l' | 'm'
  incubation: EggIncubation
}

export interface MemorialEntry {
  name: string
  species: string
  days: number
  diedAt: number
}

/** A pet that is visiting, from a friend's code or out of the wild. */
export interface Visit {
  type: 'friend' | 'wild'
  sp: string
  st: Stage
  n: string
  a: string[]
  f: Form | null
  g: boolean
  until: number
}

export interface ProfileSlot {
  id: string
  nickname: string
  /** The state of an inactive profile; null for the active one, whose state is the top level. */
  save: Record<string, unknown> | null
}

export interface Profiles {
  schema: 1
  epoch: number
  activeId: string
  slots: (ProfileSlot | null)[]
}
