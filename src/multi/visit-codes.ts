import { SPECIES_IDS } from '../art/species'
import { STAGEP } from '../art/stages'
import { PET_NAME_LENGTH } from '../care/rules/pet'
import { clamp, numberOr, own } from '../core/numbers'
import { shortened } from '../core/texts'
import { ITEMS } from '../economy/items'
import { HIGHEST_LEVEL } from '../games/combat/kernel'
import { gmodeName, isMode } from '../state/difficulty'
import { activePet, type ModeId } from '../state/game-state'
import { FORMS, type Form, type PetRecord, type Stage } from '../state/records'
import { dec, enc, VISIT_SPEC } from './codec'

/** A friend's pet, as its code tells of it. */
export interface VisitCode {
  s: string
  st: Stage
  n: string
  a: string[]
  f: Form | null
  g: boolean
  /** The difficulty that it is used to. */
  m: ModeId
  k: number
  tl: number[]
}

const PREFIX = 'PETVISIT.'
const MOST_CLOTHES = 6
const MOST_TALENT = 6
const isForm = (form: unknown) => form === null || FORMS.includes(form as Form)

const isClothing = (id: string) => own(ITEMS, id)?.cat === 'acc'
const within = (value: number, from: number, to: number) => value >= from && value <= to

const isSound = ({ s, st, n, a, f, m, k, tl }: ReturnType<typeof dec<typeof VISIT_SPEC>>) =>
  SPECIES_IDS.includes(s) &&
  Object.hasOwn(STAGEP, st) &&
  within(n.length, 1, PET_NAME_LENGTH) &&
  a.length <= MOST_CLOTHES &&
  a.every(isClothing) &&
  isForm(f) &&
  isMode(m) &&
  within(k, 1, HIGHEST_LEVEL) &&
  tl.length === 3 &&
  tl.every(talent => within(talent, 0, MOST_TALENT))

/** The code of a visit; each has exactly one. */
export const writeVisit = (visit: VisitCode): string =>
  PREFIX + enc(VISIT_SPEC.map(({ k, t }) => ({ t, v: visit[k] })))

/** A pet's name as codes carry it; without a pet or a name a question mark. */
export const nameOnCodes = (pet: PetRecord | null): string =>
  shortened(pet?.name ?? '', PET_NAME_LENGTH) || '?'

/** With this code the active pet can visit a friend; the empty text when there is none. */
export function visitCode(pet = activePet()): string {
  if (!pet) return ''
  const { species: s, stage: st, form, gold: g = false, klv, tal } = pet
  const a = pet.acc.filter(isClothing).slice(0, MOST_CLOTHES)
  const f = isForm(form) ? form : null
  const k = clamp(Math.trunc(klv), 1, HIGHEST_LEVEL)
  const tl = [tal.atk, tal.def, tal.spd].map(talent => clamp(Math.trunc(numberOr(talent, 0)), 0, MOST_TALENT))
  return writeVisit({ s, st, n: nameOnCodes(pet), a, f, g, m: gmodeName(), k, tl })
}

/** Reads a visit code; nothing when it is none, or tells of a pet that can't be. */
export function parseVisit(text: string): VisitCode | null {
  const code = text.trim()
  if (!code.startsWith(PREFIX)) return null
  try {
    const visit = dec(code.slice(PREFIX.length), VISIT_SPEC)
    return isSound(visit) ? (visit as VisitCode) : null
  } catch {
    return null
  }
}
