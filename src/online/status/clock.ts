import { LANG, type Pair, pair, tx } from '../../core/texts'
import { two } from '../../core/time'

const DAY = 86_400_000

const WORDS = {
  today: { de: 'Heute', en: 'Today' },
  tomorrow: { de: 'Morgen', en: 'Tomorrow' },
  yesterday: { de: 'gestern', en: 'yesterday' },
} satisfies Record<string, Pair>

/** Hour and minute as the phone's clock shows them. */
export function hm(time: number): string {
  const date = new Date(time)
  return `${two(date.getHours())}:${two(date.getMinutes())}`
}

/** Today, tomorrow, yesterday, or the date. */
export function dayWord(time: number, now: number): string {
  const day = new Date(time).toDateString()
  const is = (other: number) => day === new Date(other).toDateString()
  if (is(now)) return tx(WORDS.today)
  if (is(now + DAY)) return tx(WORDS.tomorrow)
  if (is(now - DAY)) return tx(WORDS.yesterday)
  const format = { day: 'numeric', month: 'numeric' } as const
  return new Date(time).toLocaleDateString(LANG === 'en' ? 'en-GB' : 'de-DE', format)
}

/** A text with its values; whoever puts it into markup escapes it. */
export const filled = (text: Pair, values: Record<string, string | number>): string =>
  tx(text).replace(/\{(\w+)\}/g, (mark, name) => (Object.hasOwn(values, name) ? String(values[name]) : mark))

export const until = (time: number): Pair =>
  pair(`voraussichtlich bis ${hm(time)}`, `expected until ${hm(time)}`)
