import { isFiniteNumber, isPlainMap } from './numbers'

/** Looks at something that comes from outside. Larger ones are put together from smaller ones. */
export type Check = (value: unknown) => boolean

export const isYesNo: Check = value => typeof value === 'boolean'

export const whole =
  (from: number, to: number): Check =>
  value =>
    Number.isInteger(value) && within(from, to)(value)

export const within =
  (from: number, to: number): Check =>
  value =>
    isFiniteNumber(value) && value >= from && value <= to

export const text =
  (longest: number): Check =>
  value =>
    typeof value === 'string' && value.length <= longest

export const oneOf =
  (...known: unknown[]): Check =>
  value =>
    known.includes(value)

export const orNull =
  (check: Check): Check =>
  value =>
    value === null || check(value)

/** It may be missing. */
export const maybe =
  (check: Check): Check =>
  value =>
    value === undefined || check(value)

export const listOf =
  (check: Check, least = 0, most = 200): Check =>
  value =>
    Array.isArray(value) && value.length >= least && value.length <= most && value.every(check)

/** A map in which these fields are sound; the compiler asks for every one of the type. */
export const mapOf =
  <T>(fields: Readonly<Record<keyof T, Check>>): Check =>
  value =>
    isPlainMap(value) && Object.entries<Check>(fields).every(([key, check]) => check(value[key]))

/** Deeper than this nothing of ours is nested; copying or comparing what has thousands of levels would fail. */
const DEEPEST = 32

export const isShallow = (value: unknown, levels = DEEPEST): boolean =>
  typeof value !== 'object' ||
  value === null ||
  (levels > 0 && Object.values(value).every(inner => isShallow(inner, levels - 1)))
