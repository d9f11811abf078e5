/*
 * Rebuilds a pet profile field by field from an untyped map, so that nothing from the given object
 * gets through unread. A field that doesn't fit falls back to a default or is brought into its
 * range, and `ai` is false whatever was given.
 */
import { SPECIES } from '../../art/species'
import { PET_NAME_LENGTH } from '../../care/rules/pet'
import { clamp, numberOr, own, type PlainMap } from '../../core/numbers'
import { shortened } from '../../core/texts'
import type { Stage } from '../../state/records'
import type { LiveProfile } from './types'

export const STAGES = ['baby', 'kid', 'teen', 'adult', 'mature', 'senior'] as const satisfies Stage[]
const isStage = (value: unknown): value is Stage => (STAGES as readonly unknown[]).includes(value)
const MOST_CLOTHES = 6

/**
 * Cuts the fraction first, then applies the range: a `k` of 1000.7 becomes 999, a talent of -2
 * becomes 0.
 */
const whole = (value: unknown, low: number, high: number) =>
  clamp(Math.trunc(numberOr(value, low)), low, high)
const isId = (value: unknown) => typeof value === 'string' && /^[\w-]{1,48}$/.test(value)

/** A pet with nothing in it but what the game knows, wherever it comes from. */
export function readProfile({ species, stage, name, acc, gold, k, tl, bondLvl }: PlainMap): LiveProfile {
  // Without a list each talent is 3; a list that is too short is filled up with 0, so [5] becomes
  // [5, 0, 0].
  const talents = Array.isArray(tl) ? tl : [3, 3, 3]
  return {
    species: own(SPECIES, species) ? (species as string) : 'mopsi',
    stage: isStage(stage) ? stage : 'kid',
    name: (typeof name === 'string' && shortened(name, PET_NAME_LENGTH)) || '?',
    acc: Array.isArray(acc) ? acc.filter(isId).slice(0, MOST_CLOTHES) : [],
    gold: gold === true,
    k: whole(k, 1, 999),
    tl: [0, 1, 2].map(i => whole(talents[i], 0, 6)),
    bondLvl: whole(bondLvl, 1, 100),
    ai: false,
  }
}
