/** `v` held between `a` and `b`; what is no number passes through. */
export const clamp = (v: number, a: number, b: number) => (v < a ? a : Math.min(v, b))

/** At most two decimals, without idle zeros. */
export const d2 = (value: number) => Math.round(value * 100) / 100

export const lerp = (a: number, b: number, t: number) => a + (b - a) * t

export const isFiniteNumber = (value: unknown): value is number =>
  typeof value === 'number' && Number.isFinite(value)

/** `value` when it is a finite number, else `other`. */
export const numberOr = (value: unknown, other: number): number => (isFiniteNumber(value) ? value : other)

/** A whole number from 0 that is exact. */
export const isCount = (value: unknown): value is number =>
  Number.isSafeInteger(value) && (value as number) >= 0

/** How many bytes a text takes when it is stored or sent. */
export const byteLength = (text: string): number => new TextEncoder().encode(text).length

export type PlainMap = Record<string, unknown>

export const isPlainMap = (value: unknown): value is PlainMap =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** The own entry of a table; names from outside never reach inherited members. */
export const own = <T>(table: Readonly<Record<string, T>>, key: unknown): T | undefined =>
  typeof key === 'string' && Object.hasOwn(table, key) ? table[key] : undefined

/** Whether a map from outside has these keys and no others. */
export const hasExactly = (map: PlainMap, ...keys: string[]): boolean =>
  Object.keys(map).length === keys.length && keys.every(key => Object.hasOwn(map, key))

/** Whether two values say the same as JSON, in whatever order their keys came. */
export function isSame(one: unknown, other: unknown): boolean {
  if (one === other) return true
  if (Array.isArray(one) && Array.isArray(other))
    return one.length === other.length && one.every((value, i) => isSame(value, other[i]))
  if (!isPlainMap(one) || !isPlainMap(other)) return false
  const keys = new Set([...Object.keys(one), ...Object.keys(other)])
  return [...keys].every(key => isSame(own(one, key), own(other, key)))
}
