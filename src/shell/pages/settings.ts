/*
 * Builds the settings page out of cards, each a pair of functions: one returns markup from the
 * state `S`, the other binds its controls. `install` registers the cards and the page; `draw`
 * writes the markup before it binds, because binding looks the elements up in it. Handlers change
 * `S` first, then mark it dirty and save. The volume and latitude sliders take effect while they
 * move but save only on release.
 */
import { ic } from '../../art/icons/interface'
import { bindMix, mixCard } from '../../audio/mix-settings'
import { applyVol, homeMusic, sfx, stopMusic } from '../../audio/sound'
import { $, $$ } from '../../core/dom'
import { LANG, type Language, t } from '../../core/texts'
import { SUN } from '../../sky/sun'
import { isMode } from '../../state/difficulty'
import { S } from '../../state/game-state'
import { markDirty, save } from '../../state/save'
import { migrationState } from '../../state/schema'
import { toast } from '../toasts'
import { clockTime } from '../top-bar'
import { cardPlaces } from './card-places'
import { bindCompanion, companionCard } from './companion-settings'
import { difficultyCard, MODES } from './difficulty'
import { addPage, backRow, bindBack, drawMore, setLang } from './more'
import { bindSave, saveCard } from './save-settings'
import { bindSlider, bindSwitch, card, settingRow, slider, switchButton } from './setting-rows'
import './settings.css'

/**
 * Degrees used while `S.lat` is unset.
 */
const LATITUDE = 51
const HALF_HOURS = 48

const WORK = {
  de: {
    title: 'Arbeitsmodus',
    about:
      'In diesem Fenster ruft dein Tier nicht, es zählt kein Pflegefehler und niemand stirbt. Es wird trotzdem hungrig, kein Freifahrtschein.',
    on: 'Arbeitsfenster aktiv',
    von: 'Von',
    bis: 'Bis',
  },
  en: {
    title: 'Work mode',
    about:
      'Inside this window your pet will not call, no care mistakes count and nobody dies. It still gets hungry, no free ride.',
    on: 'Work window active',
    von: 'From',
    bis: 'Until',
  },
}

/**
 * The volume is kept from 0 to 1 while the slider counts from 0 to 100. Rounding is needed because
 * 0.29 * 100 gives 28.999999999999996.
 */
const soundCard = () => {
  const { on, music, vol, haptics } = S.sound
  return card(
    'sound',
    settingRow(t('set_sound'), switchButton('sw-sound', on), { icon: 'speaker' }) +
      settingRow(t('set_music'), switchButton('sw-music', music), { icon: 'fxnote' }) +
      settingRow(t('set_vol'), slider('rg-vol', 0, 100, Math.round(vol * 100)), { icon: 'chart' }) +
      settingRow(t('set_haptic'), switchButton('sw-haptic', haptics), { icon: 'buzz' }),
  )
}

function bindSound(root: HTMLElement): void {
  bindSwitch(root, 'sw-sound', on => {
    S.sound.on = on
  })
  bindSwitch(root, 'sw-music', on => {
    S.sound.music = on
    if (on) homeMusic()
    else stopMusic()
  })
  bindSwitch(root, 'sw-haptic', on => {
    S.sound.haptics = on
  })
  // Runs for each step of a drag, so it only marks the state dirty. The release saves once and
  // plays a sound at the new volume.
  const move = (value: number) => {
    S.sound.vol = value / 100
    applyVol()
    markDirty()
  }
  bindSlider(root, 'rg-vol', move, () => {
    sfx('coin')
    save()
  })
}

const languageButton = (language: Language, name: string) =>
  `<button type="button" id="lg-${language}" class="btn ${language === LANG ? 'mint' : 'ghost'}" lang="${language}" aria-pressed="${language === LANG}">${name}</button>`

const languageCard = () =>
  card(
    'language',
    `<h2>${t('set_lang')}</h2><div class="button-row">${languageButton('de', 'Deutsch')}${languageButton('en', 'English')}</div>`,
  )

function bindLanguage(root: HTMLElement): void {
  for (const language of ['de', 'en'] as const) {
    root.querySelector<HTMLElement>(`#lg-${language}`)!.onclick = () => setLang(language)
  }
}

// Difficulty: chosen once, in the first steps; only a save that has no lock yet may still change it

const modeName = () => t(MODES.find(([id]) => id === S.mode)![2])

/**
 * A save without a lock gets the choice; a locked one gets a plain label with no buttons.
 */
const difficulty = () =>
  S.modeLock?.locked
    ? card(
        'difficulty',
        `<div class="setrow"><div class="lab">${t('mode_locked')}</div><span class="pill lilac" data-mode-locked="${S.mode}">${modeName()}</span></div><p>${t('mode_locked_d')}</p>`,
      )
    : card(
        'difficulty',
        `<h2>${t('set_mode')}</h2><p>${t('set_mode_d')}</p>${MODES.map(mode => difficultyCard(mode, mode[0] === S.mode)).join('')}`,
      )

/**
 * Searches the screen rather than a passed root, so the page must already be in the document. The
 * locked card has no `data-md`, which leaves the loop empty.
 */
function bindDifficulty(): void {
  for (const button of $$('#scr-more [data-md]')) {
    button.onclick = () => {
      const mode = button.dataset.md!
      // The attribute is a plain string, so `isMode` has to confirm it before it enters the state.
      // A tap on the current mode ends here without saving or a sound.
      if (mode === S.mode || !isMode(mode)) return
      // Must come before the toast, because `modeName` reads the mode from `S`.
      S.mode = mode
      markDirty()
      save()
      sfx('sparkle')
      toast(t('mode_changed', { m: modeName() }), 'gear')
      // Drawing again moves the mark to the newly chosen card.
      drawMore()
    }
  }
}

/**
 * A slot is half an hour: slot 17 becomes 8.5 hours, and the last one, 47, becomes 23.5.
 */
const slotTime = (slot: number) => clockTime(slot / 2)

const slotChoice = (id: 'von' | 'bis') => {
  const options = Array.from(
    { length: HALF_HOURS },
    (_, slot) =>
      `<option value="${slot}"${slot === S.work[id] ? ' selected' : ''}>${slotTime(slot)}</option>`,
  )
  return `<label>${WORK[LANG][id]}<select id="wk-${id}">${options.join('')}</select></label>`
}

const workRows = () =>
  `<div id="work-rows"><b>🕗 ${WORK[LANG].title}</b><p>${WORK[LANG].about}</p>
    <label class="tick"><input type="checkbox" id="wk-on"${S.work.on ? ' checked' : ''}>${WORK[LANG].on}</label>
    <div class="button-row">${slotChoice('von')}${slotChoice('bis')}</div></div>`

/**
 * The strip and the line of sun times start empty; `setLatitude` fills them during binding.
 */
const worldCard = () =>
  card(
    'world',
    `<h2>${ic('globe', 'icx')} ${t('set_world')}</h2><p>${t('set_world_d')}</p>
    ${settingRow(t('set_lat'), slider('rg-lat', 35, 65, S.lat ?? LATITUDE), { hint: t('set_lat_d') })}
    ${workRows()}<div id="day-strip" aria-hidden="true"></div><p id="sun-times"></p>`,
  )

/**
 * Stores the latitude before `SUN.upd`, which is not handed the value, then shows the resulting
 * times.
 */
function setLatitude(value: number): void {
  S.lat = value
  const { sunrise, sunset, hr, night } = SUN.upd(true)
  const strip = $('#day-strip')
  strip?.classList.toggle('night', night)
  // Hours become a share of the day: a sunrise at 6 sets `--sunrise` to 25.0%.
  for (const [name, hour] of Object.entries({ sunrise, sunset, hr })) {
    strip?.style.setProperty(`--${name}`, `${((hour / 24) * 100).toFixed(1)}%`)
  }
  const line = $('#sun-times')
  const times = [t('sunrise_at', { x: clockTime(sunrise) }), t('sunset_at', { x: clockTime(sunset) })]
  if (line) line.textContent = [`${value}°`, ...times].join(' · ')
}

function bindWorld(root: HTMLElement): void {
  // Fills the strip and the times for the first view. If no latitude was set, this also puts 51
  // into `S.lat`, without marking the state dirty.
  setLatitude(S.lat ?? LATITUDE)
  bindSlider(root, 'rg-lat', setLatitude, () => {
    markDirty()
    save()
  })
  const change = (id: string, write: (field: HTMLInputElement) => void) => {
    const field = root.querySelector<HTMLInputElement>(`#${id}`)!
    field.onchange = () => {
      write(field)
      markDirty()
      save()
    }
  }
  change('wk-on', ({ checked }) => {
    S.work.on = checked
  })
  for (const id of ['von', 'bis'] as const) {
    change(`wk-${id}`, ({ value }) => {
      // The value of a select is a string, while `slotChoice` compares slots strictly with
      // numbers; unconverted, no option would be marked as selected.
      S.work[id] = Number(value)
    })
  }
}

/** Where a card stands, from top to bottom. */
const cards = cardPlaces([
  'notes',
  'profiles',
  'update',
  'play mode',
  'sound',
  'mix',
  'language',
  'difficulty',
  'companion',
  'world',
  'save',
  'consent',
])

/** Adds a card to the settings. */
export const addSettingsCard = cards.add

function draw(element: HTMLElement): void {
  migrationState(S)
  element.innerHTML = `${backRow()}<h1 class="h1">${ic('gear', 'icx')} ${t('set_title')}</h1>${cards.html()}`
  bindBack(element)
  cards.bind(element)
}

/**
 * The order of these calls does not set the order on the page; the list given to `cardPlaces`
 * does. `addPage` also adds the menu row, since `settings` has an entry there.
 */
export function install(): void {
  addSettingsCard('sound', { html: soundCard, bind: bindSound })
  addSettingsCard('mix', { html: mixCard, bind: bindMix })
  addSettingsCard('language', { html: languageCard, bind: bindLanguage })
  addSettingsCard('difficulty', { html: difficulty, bind: bindDifficulty })
  addSettingsCard('companion', { html: companionCard, bind: bindCompanion })
  addSettingsCard('world', { html: worldCard, bind: bindWorld })
  addSettingsCard('save', { html: saveCard, bind: bindSave })
  addPage('settings', draw)
}
