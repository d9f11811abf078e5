/*
 * Takes a language and sound settings from a page, checks them and the profile they belong to, and
 * puts them into the game's state. The order matters: checks come before any change, and the page
 * is told after the save. Each failed step throws its own code.
 */
import { hasExactly, isFiniteNumber, isPlainMap, type PlainMap } from '../../core/numbers'
import { setLanguage } from '../../core/texts'
import { S } from '../../state/game-state'
import { markDirty, save } from '../../state/save'
import { need } from '../identity'
import { isLanguage } from './title-choices'

const SWITCHES = ['on', 'music', 'haptics', 'mono', 'quiet']
const LEVELS = ['vol', 'musicVol', 'ambienceVol', 'fxVol']

/**
 * A missing or extra name fails as well as a wrong type; levels run from 0 to 1, both included.
 */
const isSound = (sound: unknown): sound is typeof S.sound =>
  isPlainMap(sound) &&
  hasExactly(sound, ...SWITCHES, ...LEVELS) &&
  SWITCHES.every(name => typeof sound[name] === 'boolean') &&
  LEVELS.every(name => isFiniteNumber(sound[name]) && sound[name] >= 0 && sound[name] <= 1)

/** A page of the profile that plays. */
interface Page {
  binding: { profileId: string; profileEpoch: number }
  applyPreferences(preferences: PlainMap): void
}

/** Keeps the language and the sound that were chosen on a page of their own, and tells that page. */
export function persistPresentation({ lang, sound }: PlainMap, page: Page): void {
  need(isLanguage(lang) && isSound(sound), 'PREFERENCES_INVALID')
  const { profileId, profileEpoch } = page.binding
  const { activeId, epoch } = S.profiles007 ?? {}
  need(profileId === activeId && profileEpoch === epoch, 'PROFILE_CHANGED')
  S.lang = lang
  // The state and the page get a copy each, so neither changes the other's.
  S.sound = { ...sound }
  setLanguage(lang)
  markDirty()
  need(save() !== false, 'PREFERENCES_SAVE')
  page.applyPreferences({ lang, sound: { ...sound } })
}
