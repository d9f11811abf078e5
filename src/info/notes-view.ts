/*
 * Brings release notes into one form, an intro and titled sections, and draws them. They come
 * either from the notes within the game, by version, or from a plain text that `parse` takes
 * apart. `plain` writes the form that `parse` reads, so the two must change together.
 */
import { h } from '../core/dom'
import { own } from '../core/numbers'
import type { Language } from '../core/texts'
import { ZibboNotes007 } from './patch-notes'
import { LONGEST_NOTES } from './update-state'
import './notes-view.css'

/** Notes as they are shown, wherever they come from. */
export interface Notes {
  intro: string
  /**
   * The title is empty when entries come before any heading.
   */
  sections: { title: string; entries: string[] }[]
}

/**
 * White space after the sign is required, so a line such as `-no bullet` is ordinary text.
 */
const BULLET = /^[•-]\s+(?=\S)/

/** The notes of a release that the game brings along. */
export function sections(version: unknown, language?: unknown): Notes | null {
  const { releaseVersions, previous, intro, sections: newest } = ZibboNotes007
  if (!releaseVersions.includes(version as string)) return null
  // Anything but `en` reads as German, also a missing language.
  const lang: Language = language === 'en' ? 'en' : 'de'
  // A listed version without rows of its own in `previous` gets the newest sections.
  const rows = own(previous, version) ?? newest
  return {
    intro: version === releaseVersions[0] ? intro[lang] : '',
    sections: rows.map(({ title, entries }) => ({
      title: title[lang],
      entries: entries.map(entry => entry[lang]),
    })),
  }
}

/** The same as one plain text. */
export function plain(version: unknown, language?: unknown): string {
  const notes = sections(version, language)
  if (!notes) return ''
  // Title `New` with entries a and b becomes three lines: `New`, `• a`, `• b`. Blocks are then
  // parted by an empty line, and an empty intro is dropped.
  const blocks = notes.sections.map(({ title, entries }) =>
    [title, ...entries.map(entry => `• ${entry}`)].join('\n'),
  )
  return [notes.intro, ...blocks].filter(Boolean).join('\n\n')
}

/** Finds headings and entries in a text, as the update server sends it. */
export function parse(text: unknown): Notes | null {
  if (typeof text !== 'string' || text.length > LONGEST_NOTES) return null
  // With empty lines gone, the next line in the list is the next one with text, which the search
  // for headings below relies on.
  const lines = text
    .split(/\r\n|\r|\n/)
    .map(line => line.trim())
    .filter(Boolean)
  const intro: string[] = []
  const found: Notes['sections'] = []
  // The order decides: a bullet is an entry, a line right before a bullet is a heading, and other
  // lines join the last section or, before the first one, the intro.
  lines.forEach((line, i) => {
    const section = found.at(-1)
    if (BULLET.test(line)) {
      // A bullet before any heading opens a section without a title.
      const open = section ?? { title: '', entries: [] }
      if (!section) found.push(open)
      open.entries.push(line.replace(BULLET, ''))
    } else if (/^[•-]\s/.test(lines[i + 1] ?? '')) found.push({ title: line, entries: [] })
    else if (section) section.entries.push(line)
    else intro.push(line)
  })
  return { intro: intro.join('\n\n'), sections: found }
}

interface Options {
  version?: string
  language?: unknown
  /** Shown in place of the game's own notes. */
  text?: unknown
}

/** Draws notes into an element; false when there are none. */
export function renderNotes(host: HTMLElement, { version = '', language, text }: Options): boolean {
  // Any string goes before the game's own notes, even an empty one.
  const notes = typeof text === 'string' ? parse(text) : sections(version, language)
  // Emptied before the check, so that old notes don't remain when there are none to show.
  host.replaceChildren()
  host.classList.add('notes007')
  host.dataset.notesVersion = version
  if (!notes) return false
  const add = (parent: HTMLElement, tag: 'p' | 'h3' | 'li' | 'ul' | 'section', words = '') => {
    const element = h(tag)
    // Set as text, so markup within notes appears as written and is not run.
    element.textContent = words
    parent.append(element)
    return element
  }
  if (notes.intro) add(host, 'p', notes.intro).classList.add('notes007-intro')
  for (const { title, entries } of notes.sections) {
    const section = add(host, 'section')
    if (title) add(section, 'h3', title)
    const list = add(section, 'ul')
    for (const entry of entries) add(list, 'li', entry)
  }
  return true
}

/**
 * Worked out once on loading and in both languages, so it does not depend on the language chosen
 * later.
 */
const remoteSummary = { de: plain('0.6.3', 'de'), en: plain('0.6.3', 'en') }

export const published = {
  ZibboNotes007: { ...ZibboNotes007, remoteSummary },
  PetNotesView04: { sections, plain, parse, render: renderNotes },
}
