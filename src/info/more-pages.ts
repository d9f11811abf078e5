/*
 * Draws pages of the More menu and registers them under their ids. The pages drawn here replace
 * their whole content with new markup, and only then work on the elements in it, such as fitting
 * pet drawings, adding icons or binding the way back. Pet, memorial and counters are read from the
 * game state at each drawing.
 */
import { ic } from '../art/icons/interface'
import { PetArt } from '../art/painted/pictures'
import { petSVG } from '../art/pet/pet'
import { SPECIES } from '../art/species'
import { ageDays } from '../care/rules/needs'
import { esc } from '../core/dom'
import { isPlainMap, numberOr, own } from '../core/numbers'
import { event } from '../core/seams'
import { dTxt, t, tx } from '../core/texts'
import { addPage, bindBack } from '../shell/pages/more'
import { closePortrait, fitPortrait } from '../shell/portrait-frame'
import { activePet, S } from '../state/game-state'
import { album } from './album'
import { achievements, milestones } from './goals'
import { heading, holdingStill } from './more-parts'
import './more-pages.css'

/** The active pet sits on the edge of the first card and reads along. */
function perch(element: HTMLElement): void {
  // Without an active pet a young `mopsi` sits there, so the page has its reader in any case.
  const { species = 'mopsi', stage = 'kid', form, gold, acc = [] } = activePet() ?? {}
  const drawing = petSVG({ species, stage, form, gold, acc, emotion: 'happy', uid: 'perch' })
  // Needs a `.card` in the page, so callers write their markup first. The pet is decoration and
  // hidden from screen readers.
  element
    .querySelector('.card')!
    .insertAdjacentHTML('beforebegin', `<div class="perched" aria-hidden="true">${drawing}</div>`)
  closePortrait(element.querySelector<SVGSVGElement>('.perched svg')!)
}

/** Those who have gone sleep on a meadow at night, each below a star. */
function memorial(element: HTMLElement): void {
  // Entries that are no plain maps are left out before counting. The number makes a `uid` for each
  // drawing, `mem0`, `mem1` and so on, so that those on one page stay apart.
  const sleepers = S.memorial.filter(isPlainMap).map(({ name, species, days }, i) => {
    const drawing = petSVG({ species, stage: 'adult', emotion: 'sleeping', uid: `mem${i}` })
    // If this is empty, `filter(Boolean)` drops it below, and no line break stands before the
    // days.
    const kind = tx(own(SPECIES, species)?.kind)
    return `<article class="memory">${ic('fxsparkle')}<span>${holdingStill(drawing)}</span><b>${esc(name)}</b><small>${[kind, t('memorial_days', { d: dTxt(numberOr(days, 0)) })].filter(Boolean).join('<br>')}</small></article>`
  })
  const meadow = sleepers.join('') || `<p>${t('memorial_none')}</p>`
  element.innerHTML = `${heading('fxsparkle', t('memorial_title'))}<section class="star-meadow"><div style="background-image:url('${PetArt.url('background-nightsky')}')"></div>${meadow}</section>`
  // Fitting works on elements, so it has to wait until the markup is in place.
  for (const svg of element.querySelectorAll<SVGSVGElement>('.memory span svg')) fitPortrait(svg)
}

function statistics(element: HTMLElement): void {
  const pet = activePet()
  // A counter that does not exist yet shows as 0.
  const stat = (name: string) => esc(S.stats[name] ?? 0)
  // Icon, text key and finished markup for each row. The value is inserted below as it is, so it
  // must be escaped or a formatted number here. Distances are divided by 16: 400 becomes `25.0 m`.
  const rows = [
    ['fxhourglass', 'sx_age', pet ? dTxt(ageDays(pet)) : '-'],
    ['heart', 'bond', pet ? `Lv ${esc(pet.bondLvl)}` : '-'],
    ['mode_std', 'weight', pet ? `${Math.round(pet.weight)} g` : '-'],
    ['gamepad', 'sx_games', stat('games')],
    ['coin', 'sx_coins', stat('coinsEarned')],
    ['paw', 'sx_boops', stat('boops')],
    ['food', 'sx_feeds', stat('feeds')],
    ['broom', 'sx_cleans', stat('cleans')],
    ['egg', 'sx_pets', stat('hatches')],
    ['sun', 'sx_streak', `${esc(S.daily.streak)} ${ic('fxflame', 'icx')}`],
    ['feather', 'sx_dist', `${(numberOr(S.stats.petDist, 0) / 16).toFixed(1)} m`],
  ]
  element.innerHTML = `${heading('chart', t('stats_title'))}<dl class="card facts-list">${rows
    .map(([icon, key, value]) => `<div><dt>${ic(icon)}${t(key)}</dt><dd><b>${value}</b></dd></div>`)
    .join('')}</dl>`
  perch(element)
}

/** One for each paragraph of the help text. */
const HELP_ICONS = ['joy', 'fxheartbang', 'med', 'egg', 'moon', 'food']

/** The page with the first words of help is drawn; further help goes below. */
export const helpDrawn = event<(page: HTMLElement) => void>()

function help(element: HTMLElement): void {
  element.innerHTML = `${heading('lamp', t('help_title'))}<div class="card reading help-text">${t('help_body')}</div>`
  // Paragraphs and icons meet by position, so a change to the paragraphs of `help_body` needs the
  // same change in `HELP_ICONS`.
  element.querySelectorAll('.help-text p').forEach((paragraph, i) => {
    paragraph.insertAdjacentHTML('afterbegin', ic(HELP_ICONS[i]))
  })
  perch(element)
  // Comes last, so that what a listener appends ends up below the card and the pet.
  helpDrawn(element)
}

/**
 * The keys are the ids under which the pages are registered; `ach` and `stats` differ from their
 * functions' names.
 */
const PAGES = { album, milestones, memorial, ach: achievements, stats: statistics, help }

export function install(): void {
  for (const [page, draw] of Object.entries(PAGES)) {
    addPage(page, element => {
      // Drawing first: it writes the back row anew, and a binding made earlier would belong to a
      // replaced element.
      draw(element)
      bindBack(element)
    })
  }
}
