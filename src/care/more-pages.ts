/*
 * Draws the pages behind "more" that tell of the player's pets, numbers and help, and registers
 * them together with album, milestones and achievements. Each drawer gets an element, replaces its
 * content with one HTML string and only then binds buttons or adds pictures, since those need the
 * new nodes. Statistics and help also seat the active pet on their first card.
 */
import { ic } from '../art/icons/interface'
import { PetArt } from '../art/painted/pictures'
import { petSVG } from '../art/pet/pet'
import { SPECIES } from '../art/species'
import { sfx } from '../audio/graph'
import { esc } from '../core/dom'
import { isPlainMap, numberOr, own } from '../core/numbers'
import { dTxt, t, tx } from '../core/texts'
import { creditsDialog } from '../shell/pages/credits'
import { addPage, bindBack } from '../shell/pages/more'
import { closePortrait } from '../shell/portrait-frame'
import { releaseIdentityV1 } from '../shell/release'
import { activePet, S } from '../state/game-state'
import { album } from './album'
import { achievements, milestones } from './goals'
import { heading, holdingStill } from './more-parts'
import { ageDays } from './rules/needs'
import './more-pages.css'

/** Where players reach the makers; the build sets it. */
const CONTACT: string = import.meta.env.VITE_CONTACT_EMAIL ?? ''

/** The active pet sits on the edge of the first card and reads along. */
function perch(element: HTMLElement): void {
  // Without an active pet a 'mopsi' kid takes the seat, so the page is never without a reader.
  const { species = 'mopsi', stage = 'kid', form, gold, acc = [] } = activePet() ?? {}
  const drawing = petSVG({ species, stage, form, gold, acc, emotion: 'happy', uid: 'perch' })
  element
    .querySelector('.card')!
    .insertAdjacentHTML('beforebegin', `<div class="perched" aria-hidden="true">${drawing}</div>`)
  // Needs the drawing to be in the page already, which is why it follows the insertion.
  closePortrait(element.querySelector<SVGSVGElement>('.perched svg')!)
}

/** Those who have gone sleep on a meadow at night, each below a star. */
function memorial(element: HTMLElement): void {
  // Entries that are no plain maps are dropped before counting, so the index gives each remaining
  // drawing its own uid: mem0, mem1 and so on.
  const sleepers = S.memorial.filter(isPlainMap).map(({ name, species, days }, i) => {
    const drawing = petSVG({ species, stage: 'adult', emotion: 'sleeping', uid: `mem${i}` })
    // A species missing from the table has no kind; filter(Boolean) below then leaves out the line
    // together with its break.
    const kind = tx(own(SPECIES, species)?.kind)
    return `<article class="memory">${ic('fxsparkle')}<span>${holdingStill(drawing)}</span><b>${esc(name)}</b><small>${[kind, t('memorial_days', { d: dTxt(numberOr(days, 0)) })].filter(Boolean).join('<br>')}</small></article>`
  })
  const meadow = sleepers.join('') || `<p>${t('memorial_none')}</p>`
  element.innerHTML = `${heading('fxsparkle', t('memorial_title'))}<section class="star-meadow"><div style="background-image:url('${PetArt.url('background-nightsky')}')"></div>${meadow}</section>`
}

function statistics(element: HTMLElement): void {
  const pet = activePet()
  // A counter that was never raised is missing from S.stats and shows as 0.
  const stat = (name: string) => esc(S.stats[name] ?? 0)
  // Each row holds icon, text key and finished HTML, so values are escaped here and not when the
  // rows are joined. Distance is petDist divided by 16: a count of 40 reads as 2.5 m.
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
  // perch() looks for the first .card, so it can only run once the page is written.
  perch(element)
}

/** One for each paragraph of the help text. */
const HELP_ICONS = ['joy', 'fxheartbang', 'med', 'egg', 'moon', 'food']

function help(element: HTMLElement): void {
  element.innerHTML = `${heading('lamp', t('help_title'))}<div class="card reading help-text">${t('help_body')}</div>`
  // Icons go by position: the first paragraph gets 'joy', the sixth 'food'. A help text with more
  // paragraphs needs more entries in HELP_ICONS, in every language.
  element.querySelectorAll('.help-text p').forEach((paragraph, i) => {
    paragraph.insertAdjacentHTML('afterbegin', ic(HELP_ICONS[i]))
  })
  perch(element)
}

/**
 * Title and text are text keys; `more` is finished HTML that goes in as it is.
 */
const paragraph = (title: string, text: string, more = '') =>
  `<section class="card reading"><h2>${t(title)}</h2><p>${t(text)}</p>${more}</section>`

function about(element: HTMLElement): void {
  const drawing = petSVG({ species: 'zahni', stage: 'baby', emotion: 'excited', uid: 'about' })
  element.innerHTML = `${heading('paw', t('about_title'))}
    <div class="card about-card">${drawing}<b>Zibbo</b><span class="pill lilac">${esc(releaseIdentityV1().display)} · ${t('about_studio')}</span></div>
    ${paragraph('about_privacy_t', 'about_privacy')}
    ${paragraph('about_perm_t', 'about_perm')}
    ${paragraph('about_ai_t', 'about_ai_d', `<button type="button" id="bt-credits" class="btn lilac">${t('about_ai_btn')}</button>`)}
    <section class="card reading"><h2>${t('about_contact_t')}</h2><p>Vortel Studio${CONTACT && `<br><a href="mailto:${esc(CONTACT)}">${esc(CONTACT)}</a>`}</p></section>`
  // Bound after the drawing, because the button comes into being with it.
  element.querySelector<HTMLElement>('#bt-credits')!.onclick = () => {
    sfx('click')
    creditsDialog()
  }
}

/**
 * The keys are the names under which the pages are registered, so renaming one changes the page's
 * address for whoever opens it.
 */
const PAGES = { album, milestones, memorial, ach: achievements, stats: statistics, help, about }

export function install(): void {
  for (const [page, draw] of Object.entries(PAGES)) {
    // bindBack comes second, because drawing replaces everything inside the element.
    addPage(page, element => {
      draw(element)
      bindBack(element)
    })
  }
}
