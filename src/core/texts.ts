import { esc } from './dom'
import { own } from './numbers'

export type Language = 'de' | 'en'

/** A text in both languages, as table rows carry it. */
export interface Pair {
  de: string
  en: string
}

export const pair = (de: string, en: string): Pair => ({ de, en })

type Values = Record<string, string | number>

export const L: Record<Language, Record<string, string>> = { de: {}, en: {} }

export let LANG: Language = 'de'

export function setLanguage(language: unknown): void {
  LANG = language === 'en' ? 'en' : 'de'
  if (typeof document !== 'undefined') document.documentElement.lang = LANG
}

/** The text of a key in the current language, else in German, else the key; keys and values come out escaped. */
export function t(key: string, values: Values = {}): string {
  const text = own(L[LANG], key) || own(L.de, key) || esc(key)
  return text.replace(/\{(\w+)\}/g, (mark, name) => (Object.hasOwn(values, name) ? esc(values[name]) : mark))
}

/** The current language's side of a pair. */
export const tx = (pair?: Partial<Pair> | null): string => pair?.[LANG] || pair?.de || pair?.en || ''

/** The beginning of a text, as long as it may be: no sign is cut in half, and lone halves stay away. */
export const shortened = (text: string, most: number): string =>
  text.slice(0, most).replace(/[\ud800-\udfff]/gu, '')

/** A number with so many digits behind its comma. */
export const decimal = (value: number, digits: number): string =>
  value.toFixed(digits).replace('.', LANG === 'en' ? '.' : ',')

/** A number of days in words. */
export function dTxt(days: number): string {
  if (LANG === 'en') return days === 1 ? '1 day' : `${days} days`
  return days === 1 ? '1 Tag' : `${days} Tage`
}

/** A moment as people write it. */
export const dateAndTime = (time: number): string =>
  new Date(time).toLocaleString(LANG === 'en' ? 'en-GB' : 'de-DE', {
    dateStyle: 'medium',
    timeStyle: 'short',
  })

/** Adds rows of key, German and English to the table. */
export function addTextRows(rows: readonly (readonly [key: string, de: string, en: string])[]): void {
  for (const [key, de, en] of rows) {
    L.de[key] = de
    L.en[key] = en
  }
}

/** Adds a module's own texts to the table. */
export function addTexts(texts: Record<Language, Record<string, string>>): void {
  Object.assign(L.de, texts.de)
  Object.assign(L.en, texts.en)
}
