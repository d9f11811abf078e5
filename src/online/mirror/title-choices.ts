import { isPlainMap, type PlainMap } from '../../core/numbers'
import { need } from '../identity'

/** Where a save keeps what was chosen on the title screen, until the journal has it. */
export const TITLE_CHOICES = '_onlineTitlePreferences0111'

export interface TitleChoices {
  lang?: 'de' | 'en'
  music?: boolean
}

export const isLanguage = (value: unknown): value is 'de' | 'en' => value === 'de' || value === 'en'

/** The choices that wait in a state; null when none do. */
export function readTitleChoices({ [TITLE_CHOICES]: found }: PlainMap): TitleChoices | null {
  if (found === undefined) return null
  const isSound =
    isPlainMap(found) &&
    Object.keys(found).length > 0 &&
    Object.entries(found).every(([name, value]) =>
      name === 'lang' ? isLanguage(value) : name === 'music' && typeof value === 'boolean',
    )
  need(isSound, 'SYNC_TITLE_PREFERENCES')
  return found as TitleChoices
}
