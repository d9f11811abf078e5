/*
 * Draws the card of sound settings as HTML and then wires its controls. Drawing comes first,
 * because binding finds the sliders by id and the switches by data attribute in the finished
 * markup. Both kinds of control end in one change function, which writes to the shared settings
 * record and adjusts the running sound.
 */
import { t } from '../core/texts'
import { bindSlider, settingRow } from '../shell/pages/setting-rows'
import { markDirty, save } from '../state/save'
import { applyVol } from './engine'
import { audioState } from './levels'
import './mix-settings.css'

const SLIDERS = [
  ['musicVol', 'audio_music004'],
  ['ambienceVol', 'audio_ambience004'],
  ['fxVol', 'audio_fx004'],
] as const

const SWITCHES = [
  ['mono', 'audio_mono004'],
  ['quiet', 'audio_quiet004'],
] as const

/** The card on which players mix music, surroundings and effects. */
export function mixCard(): string {
  const sound = audioState()
  const rows = [
    ...SLIDERS.map(([field, text]) =>
      settingRow(
        t(text),
        `<input type="range" id="audio-${field}" data-audio-range="${field}" min="0" max="1" step="0.05" value="${sound[field]}">`,
      ),
    ),
    ...SWITCHES.map(([field, text]) =>
      settingRow(
        t(text),
        `<button type="button" class="switch${sound[field] ? ' on' : ''}" role="switch" aria-checked="${sound[field]}" data-audio-toggle="${field}"></button>`,
      ),
    ),
  ]
  return `<section class="card setcard" data-audio004="1"><h2>${t('audio_title004')}</h2>${rows.join('')}</section>`
}

/** Every move is heard at once. */
export function bindMix(root: HTMLElement): void {
  // The record is fetched anew for each change, so a value lands in the state of that moment, not
  // in one captured at binding.
  const change = (field: keyof ReturnType<typeof audioState>, value: number | boolean) => {
    Object.assign(audioState(), { [field]: value })
    markDirty()
    applyVol()
  }
  for (const [field] of SLIDERS) bindSlider(root, `audio-${field}`, value => change(field, value), save)
  for (const button of root.querySelectorAll<HTMLElement>('[data-audio-toggle]')) {
    // Assigning onclick replaces an earlier handler, so binding the same buttons twice doesn't
    // flip a switch twice.
    button.onclick = () => {
      // The returned new state feeds the class, the aria attribute and the setting, which keeps
      // the three in step.
      const on = button.classList.toggle('on')
      button.setAttribute('aria-checked', String(on))
      change(button.dataset.audioToggle as 'mono' | 'quiet', on)
    }
  }
}
