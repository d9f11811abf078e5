import { ic } from '../art/icons/interface'
import { PetArt } from '../art/painted/pictures'
import { petSVG } from '../art/pet/pet'
import { SPECIES, SPECIES_IDS } from '../art/species'
import { speechLines } from '../art/species-lines'
import { STAGEP } from '../art/stages'
import { sfx, voice } from '../audio/graph'
import { $$, esc } from '../core/dom'
import { isPlainMap, numberOr, own } from '../core/numbers'
import { pick } from '../core/random'
import { dTxt, LANG, t, tx } from '../core/texts'
import { ACH, type Achievement } from '../economy/achievements'
import { dlg } from '../shell/dialog'
import { ackBadge, syncBadges } from '../shell/more-badges'
import { creditsDialog } from '../shell/pages/credits'
import { addPage, backRow, bindBack, drawMore } from '../shell/pages/more'
import { confetti } from '../shell/particles'
import { closePortrait, fitPortrait } from '../shell/portrait-frame'
import { rarityPill } from '../shell/rarity-pill'
import { releaseIdentityV1 } from '../shell/release'
import { unit } from '../shell/unit'
import { vib } from '../shell/vibration'
import { activePet, S } from '../state/game-state'
import { markDirty, save } from '../state/save'
import { achVal, ageDays } from './rules/needs'
import { PetIndex } from './rules/pet-index'
import { addCoins, addStars } from './rules/purse'
import './more-pages.css'

/** Where players reach the makers; the build sets it. */
const CONTACT: string = import.meta.env.VITE_CONTACT_EMAIL ?? ''

const heading = (icon: string, title: string, below = '') =>
  `${backRow()}<h1 class="h1">${ic(icon, 'icx')} ${title}${below && `<small>${below}</small>`}</h1>`

const reward = ({ coins, stars }: { coins?: number; stars?: number }) =>
  [coins && `${coins} ${unit('coin')}`, stars && `${stars} ${unit('star')}`].filter(Boolean).join(' ')

/** The active pet sits on the edge of the first card and reads along. */
function perch(element: HTMLElement): void {
  const { species = 'mopsi', stage = 'kid', form, gold, acc = [] } = activePet() ?? {}
  const drawing = petSVG({ species, stage, form, gold, acc, emotion: 'happy', uid: 'perch' })
  element
    .querySelector('.card')!
    .insertAdjacentHTML('beforebegin', `<div class="perched" aria-hidden="true">${drawing}</div>`)
  closePortrait(element.querySelector<SVGSVGElement>('.perched svg')!)
}

// Album

const seen = (id: string) => S.album.seen.includes(id)

/** Many pets on one page hold still: each that twinkles would have the whole page painted over and over. */
const holdingStill = (drawing: string) => drawing.replace(/<animate\w*\b[^>]*(?:\/>|>\s*<\/animate\w*>)/g, '')

function albumCell(id: string): string {
  const state = S.album.hatched.includes(id) ? 'hatched' : seen(id) ? 'discovered' : 'locked'
  const best = state === 'hatched' ? PetIndex.petForSpecies(id) : null
  const { name, rar } = SPECIES[id]
  const drawing = petSVG({
    species: id,
    stage: best?.stage ?? 'baby',
    form: best?.form,
    emotion: 'happy',
    uid: `alb-${id}`,
  })
  const inside = `<span class="album-pet">${holdingStill(drawing)}</span><b>${seen(id) ? tx(name) : t('album_unknown')}</b>${rarityPill(rar)}<small>${t(`album_${state}`)}</small>`
  return `<button type="button" class="card album-cell" data-index-species="${id}" data-index-state="${state}"${seen(id) ? '' : ' aria-disabled="true" data-unknown'}>${inside}</button>`
}

const said = (line: string) => tx({ de: `„${line}“`, en: `“${line}”` })

function speciesDialog(id: string): void {
  const { name, kind, rar, desc } = SPECIES[id]
  const best = PetIndex.petForSpecies(id)
  const stage = own(STAGEP, best?.stage) ? best!.stage : 'adult'
  voice(id, 'happy')
  const facts = best && [
    ['index_form', best.form ? esc(PetIndex._formName(best.form, LANG)) : '-'],
    ['index_stage', t(`stage_${stage}`)],
    ['index_size', `${esc(best.size)} g`],
    ['index_bond', `Lv ${esc(best.bond)}`],
  ]
  const lines = speechLines(id, LANG)
  dlg({
    title: `${tx(name)} · ${tx(kind)}`,
    html: `<div class="album-portrait">${petSVG({ species: id, stage, form: best?.form, emotion: 'happy', uid: 'albdlg' })}</div>
      ${rarityPill(rar)}
      ${facts ? `<dl class="card facts-list">${facts.map(([key, value]) => `<div><dt><b>${t(key)}:</b></dt><dd>${value}</dd></div>`).join('')}</dl>` : ''}
      <p class="dlg-text">${tx(desc)}</p>${lines.length ? `<p class="dlg-text"><i>${said(esc(pick(lines)))}</i></p>` : ''}`,
    btns: [{ label: t('close'), cls: 'ghost' }],
  })
}

function album(element: HTMLElement): void {
  PetIndex.sync()
  ackBadge('album')
  const found = new Set(S.album.seen).size
  element.innerHTML = `${heading('book', t('album_title'), t('album_sub', { a: found, b: SPECIES_IDS.length }))}
    <div class="album-grid">${SPECIES_IDS.map(albumCell).join('')}</div>`
  for (const svg of $$<SVGSVGElement>('#scr-more .album-pet > svg')) fitPortrait(svg)
  for (const cell of $$('#scr-more [data-index-species]:not([data-unknown])')) {
    cell.onclick = () => speciesDialog(cell.dataset.indexSpecies!)
  }
}

// Milestones and achievements

type GoalState = 'ready' | 'done' | 'locked'

const GOAL_ICONS: Record<GoalState, string> = { done: 'check', ready: 'gift', locked: 'trophy' }

interface Goal {
  id: string
  state: GoalState
  name: string
  about: string
  /** How far it is, 0 to 1. */
  share?: number
}

const goalCard = ({ id, state, name, about, share }: Goal) =>
  `<article class="card row goal ${state}">${ic(GOAL_ICONS[state])}<div><b>${name}</b><small>${about}</small>${
    share === undefined
      ? ''
      : `<span class="progress"><i style="width:${Math.round(share * 100)}%"></i></span>`
  }</div>${state === 'ready' ? `<button type="button" class="btn mint" data-claim="${esc(id)}" aria-label="${t('ach_claim')}: ${name}">${t('ach_claim')}</button>` : ''}</article>`

function bindClaims(claim: (id: string) => boolean): void {
  for (const button of $$('#scr-more [data-claim]')) {
    button.onclick = () => {
      if (claim(button.dataset.claim!)) drawMore()
    }
  }
}

const MILESTONE_STATES: Record<GoalState, string> = {
  done: 'ach_done',
  ready: 'index_ready',
  locked: 'index_locked',
}

function milestones(element: HTMLElement): void {
  PetIndex.sync()
  ackBadge('milestone')
  const cards = PetIndex.milestones().map(stone => {
    const about = [tx(stone.detail), t(MILESTONE_STATES[stone.state]), reward(stone.reward)].join(' · ')
    return goalCard({ id: stone.id, state: stone.state, name: esc(tx(stone.name)), about })
  })
  element.innerHTML = `${heading('trophy', t('index_title'), t('index_sub'))}${cards.join('')}`
  bindClaims(PetIndex.claim)
}

const ORDER: GoalState[] = ['ready', 'locked', 'done']
const stateOf = ({ id }: Achievement): GoalState => own(S.ach, id) ?? 'locked'

function claimAchievement(id: string): boolean {
  const goal = ACH.find(other => other.id === id)
  if (!goal || stateOf(goal) !== 'ready') return false
  S.ach[id] = 'done'
  if (goal.rw.coins) addCoins(goal.rw.coins)
  if (goal.rw.stars) addStars(goal.rw.stars)
  markDirty()
  save()
  sfx('win')
  confetti(50)
  vib([20, 40, 20])
  syncBadges()
  return true
}

function achievements(element: HTMLElement): void {
  ackBadge('achievement')
  const sorted = ORDER.flatMap(state => ACH.filter(goal => stateOf(goal) === state))
  const cards = sorted.map(goal =>
    goalCard({
      id: goal.id,
      state: stateOf(goal),
      name: tx(goal.name),
      about: `${tx(goal.d)} · ${reward(goal.rw)}`,
      share: Math.max(0, Math.min(numberOr(achVal(goal), 0), goal.c)) / goal.c,
    }),
  )
  element.innerHTML = `${heading('trophy', t('ach_title'))}${cards.join('')}`
  bindClaims(claimAchievement)
}

// Memorial

/** Those who have gone sleep on a meadow at night, each below a star. */
function memorial(element: HTMLElement): void {
  const sleepers = S.memorial.filter(isPlainMap).map(({ name, species, days }, i) => {
    const drawing = petSVG({ species, stage: 'adult', emotion: 'sleeping', uid: `mem${i}` })
    const kind = tx(own(SPECIES, species)?.kind)
    return `<article class="memory">${ic('fxsparkle')}<span>${holdingStill(drawing)}</span><b>${esc(name)}</b><small>${[kind, t('memorial_days', { d: dTxt(numberOr(days, 0)) })].filter(Boolean).join('<br>')}</small></article>`
  })
  const meadow = sleepers.join('') || `<p>${t('memorial_none')}</p>`
  element.innerHTML = `${heading('fxsparkle', t('memorial_title'))}<section class="star-meadow"><div style="background-image:url('${PetArt.url('background-nightsky')}')"></div>${meadow}</section>`
}

// Statistics

function statistics(element: HTMLElement): void {
  const pet = activePet()
  const stat = (name: string) => esc(S.stats[name] ?? 0)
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

// Help and about

/** One for each paragraph of the help text. */
const HELP_ICONS = ['joy', 'fxheartbang', 'med', 'egg', 'moon', 'food']

function help(element: HTMLElement): void {
  element.innerHTML = `${heading('lamp', t('help_title'))}<div class="card reading help-text">${t('help_body')}</div>`
  element.querySelectorAll('.help-text p').forEach((paragraph, i) => {
    paragraph.insertAdjacentHTML('afterbegin', ic(HELP_ICONS[i]))
  })
  perch(element)
}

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
  element.querySelector<HTMLElement>('#bt-credits')!.onclick = () => {
    sfx('click')
    creditsDialog()
  }
}

const PAGES = { album, milestones, memorial, ach: achievements, stats: statistics, help, about }

export function install(): void {
  for (const [page, draw] of Object.entries(PAGES)) {
    addPage(page, element => {
      draw(element)
      bindBack(element)
    })
  }
}
