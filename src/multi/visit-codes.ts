import { SPECIES_IDS } from '../art/species'
import { STAGEP } from '../art/stages'
import { own } from '../core/numbers'
import { ITEMS } from '../economy/items'
import { HIGHEST_LEVEL } from '../games/combat/kernel'
import { isMode } from '../state/difficulty'
import type { Stage } from '../state/records'
import { dec, VISIT_SPEC } from './codec'

/** A friend's pet, as its code tells of it. */
export interface VisitCode {
  s: string
  st: Stage
  n: string
  a: string[]
  f: string | null
  g: boolean
  /** The difficulty that it is used to. */
  m: string
  k: number
  tl: number[]
}

const PREFIX = 'PETVISIT.'
const LONGEST_NAME = 14
const MOST_CLOTHES = 6
const FORMS: readonly unknown[] = [null, 'normal', 'shiny', 'grumpy']

const within = (value: number, from: number, to: number) => value >= from && value <= to

const isSound = ({ s, st, n, a, f, m, k, tl }: ReturnType<typeof dec<typeof VISIT_SPEC>>) =>
  SPECIES_IDS.includes(s) &&
  Object.hasOwn(STAGEP, st) &&
  within(n.length, 1, LONGEST_NAME) &&
  a.length <= MOST_CLOTHES &&
  a.every(id => own(ITEMS, id)?.cat === 'acc') &&
  FORMS.includes(f) &&
  isMode(m) &&
  within(k, 1, HIGHEST_LEVEL) &&
  tl.length === 3 &&
  tl.every(talent => within(talent, 0, 6))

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
