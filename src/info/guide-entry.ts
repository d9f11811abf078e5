import { plain } from '../core/dom'
import { LANG, type Language, t } from '../core/texts'
import { HOUR, MIN } from '../core/time'
import type { Picture } from './guide-pictures'

/**
 * Numbers of the game's own tables, by the mark that stands for them in the texts: `{price}`. Any other mark is a key of
 * the text table, so that buttons are called what stands on them.
 */
type Facts = () => Readonly<Record<string, string | number>>

/** Something that the guide explains, with as many texts as it has parts. A new line in a text is a new line there. */
interface Explained<Texts> {
  facts?: Facts
  de: Texts
  en: Texts
}

export interface GuideChapter extends Explained<readonly [title: string, intro: string, detail: string]> {
  id: string
  icon: string
  /** What one sees first. */
  scene: Picture
  /** A picture for each line of the detail. */
  signs: readonly Picture[]
  /** What else players call it, so that the search finds it. */
  words: Record<Language, string>
}

export type GameHelp = Explained<
  readonly [goalAndEnding: string, controls: string, rulesAndTips: string, modeAndRoles: string]
>

/** The texts in the player's language, with the numbers that hold now. */
export function readable<Texts extends readonly string[]>(entry: Explained<Texts>): string[] {
  const facts = entry.facts?.() ?? {}
  const inWords = (_mark: string, name: string) =>
    Object.hasOwn(facts, name) ? facts[name].toLocaleString(LANG) : plain(t(name))
  return entry[LANG].map(text => text.replace(/\{(\w+)\}/g, inWords))
}

const SPANS = [
  [HOUR, { de: ['Stunde', 'Stunden'], en: ['hour', 'hours'] }],
  [MIN, { de: ['Minute', 'Minuten'], en: ['minute', 'minutes'] }],
  [1000, { de: ['Sekunde', 'Sekunden'], en: ['second', 'seconds'] }],
] as const

/** How long something takes, in whole words. */
export function span(ms: number): string {
  const [unit, words] = SPANS.find(([unit]) => ms >= unit && ms % unit === 0) ?? SPANS[2]
  const amount = Math.round(ms / unit)
  return `${amount.toLocaleString(LANG)} ${words[LANG][Number(amount !== 1)]}`
}
