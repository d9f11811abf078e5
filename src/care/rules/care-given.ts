import { HOUR } from '../../core/time'
import type { PetRecord } from '../../state/records'

// What a pet was given, told from its record before and after: tasks and the garden's journal both count it.

/** Enough was missing, and enough came back. */
export const helped = (from: number, to: number) => from < 80 && to >= from + 5

export const swept = (before: PetRecord, after: PetRecord) =>
  Array.isArray(before.poops) && Array.isArray(after.poops) && after.poops.length < before.poops.length

export const sleepsTired = (pet: PetRecord) => pet.sleeping && pet.ene < 70

/** It has woken up rested; `tired` says that it had gone to sleep so. */
export const rested = (before: PetRecord, after: PetRecord, tired: boolean, time: number) =>
  before.sleeping &&
  !after.sleeping &&
  after.ene >= 70 &&
  (tired || (before.sleepSince > 0 && time - before.sleepSince >= 4 * HOUR))
