export const MIN = 60_000
export const HOUR = 60 * MIN
export const DAY = 24 * HOUR

/** Every time in the saved state is a whole number of milliseconds, taken from here. */
export const now = () => Date.now()

/** As on a clock: 7 is 07. */
export const two = (n: number) => String(n).padStart(2, '0')

/** The local calendar date, 2026-03-07: the key of every once-per-day rule. */
export function todayStr(time = now()): string {
  const date = new Date(time)
  return `${String(date.getFullYear()).padStart(4, '0')}-${two(date.getMonth() + 1)}-${two(date.getDate())}`
}

/** The local date in words, Sat Mar 07 2026: the day of the garden and of the well. */
export const dayInWords = (time = now()) => new Date(time).toDateString()

export function fmtDur(ms: number): string {
  if (ms < MIN) return `${Math.max(1, Math.round(ms / 1000))}s`
  if (ms < HOUR) return `${Math.round(ms / MIN)}min`
  if (ms < DAY) return `${(ms / HOUR).toFixed(1).replace(/\.0$/, '')}h`
  return `${Math.floor(ms / DAY)}d ${Math.round((ms % DAY) / HOUR)}h`
}
