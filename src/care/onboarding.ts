/*
 * Leads a new player through language, difficulty and starter pages, then writes the new game.
 * Each page replaces the markup in `#boarding`, binds its own buttons and leaves its choice in the
 * shared `sel`, except the starter, which goes straight to `finish`. `finish` copies `sel` into
 * `S`, lays the first egg and opens the game screens. It turns back to the difficulty page unless
 * `modeConfirmed` is set, so that page has to come before the starter page.
 */
import { ic } from '../art/icons/interface'
import { petSVG } from '../art/pet/pet'
import { SPECIES } from '../art/species'
import { sfx } from '../audio/sound'
import { $, $$ } from '../core/dom'
import { event } from '../core/seams'
import { LANG, type Language, setLanguage, t, tx } from '../core/texts'
import { now } from '../core/time'
import { EGG_TIME } from '../economy/egg-types'
import { cover, PLACES_BELOW, uncover } from '../shell/cover'
import { confirmDlg } from '../shell/dialog'
import { difficultyCard, MODES } from '../shell/pages/difficulty'
import { facePortrait } from '../shell/portrait-frame'
import { dialogPicture } from '../shell/postcard'
import { buildBars, show } from '../shell/screens'
import { startBoarding } from '../shell/start'
import { toast } from '../shell/toasts'
import { scr } from '../shell/ui'
import { isMode, MODE } from '../state/difficulty'
import { type ModeId, S } from '../state/game-state'
import { entered } from '../state/playing'
import { markDirty, save } from '../state/save'
import { AUTO_BOARD } from '../state/schema'
import { makeInventoryEgg, selectInventoryEgg } from './rules/eggs'
import { petActivityRunning } from './rules/energy'
import './onboarding.css'

export const STARTERS = ['mopsi', 'grummel', 'zahni']
/**
 * Coins in the new purse; the toast at the end of `finish` names the same number.
 */
export const GIFT = 120

/** The choices so far. */
const sel = { lang: 'de' as Language, mode: 'standard' as ModeId, modeConfirmed: false }

/** One page of the first steps. */
function page(html: string): void {
  const layer = $('#boarding')
  if (!layer) return
  layer.innerHTML = `<div class="boarding-page">${html}</div>`
  // The button that led here has gone with its page
  const heading = layer.querySelector('h1')!
  // A heading takes no focus by itself. With -1 a script may focus it while it stays out of the
  // Tab order. Markup given to `page` therefore needs an `h1`.
  heading.tabIndex = -1
  heading.focus({ preventScroll: true })
}

/**
 * Takes a bare attribute name, used both to find the buttons and to read their value. Call it
 * after `page`, because new markup brings new elements without handlers.
 */
function onEach(selector: string, act: (value: string) => void): void {
  for (const button of $$(`#boarding [${selector}]`)) {
    button.onclick = () => act(button.getAttribute(selector)!)
  }
}

/**
 * `uid` keeps drawings apart: the confirm dialog passes 'chosen' because the card of the same
 * species still stands on the page behind it.
 */
const baby = (species: string, emotion: string, uid = `ob-${species}`) =>
  petSVG({ species, stage: 'baby', emotion, uid })

function languagePage(): void {
  page(`<div class="boarding-pet">${baby('mopsi', 'excited')}</div>
    <h1>${ic('paw', 'icx')} ${t('ob_hi')}</h1><p>${t('ob_hi_sub')}</p><p>${t('ob_lang')}</p>
    <button type="button" class="btn mint" data-language="de">🇩🇪 Deutsch</button>
    <button type="button" class="btn lilac" data-language="en">🇬🇧 English</button>`)
  onEach('data-language', language => {
    sel.lang = language as Language
    // Has to come before `difficultyPage`, whose texts are looked up once, while its markup is
    // built.
    setLanguage(language)
    sfx('pop')
    difficultyPage()
  })
}

/** The page on which the difficulty is chosen; others add their ways to it. */
export const difficultyShown = event<(page: HTMLElement) => void>()

function difficultyPage(): void {
  // Showing this page withdraws an earlier confirmation, so `finish` refuses until a difficulty
  // has been chosen again.
  sel.modeConfirmed = false
  page(`<h1>${t('ob_mode')}</h1><p>${t('set_mode_d')}</p>${MODES.map(mode => difficultyCard(mode)).join('')}`)
  onEach('data-md', id => {
    if (!isMode(id)) return
    sfx('pop')
    const choose = () => {
      sel.mode = id
      sel.modeConfirmed = true
      starterPage()
    }
    // In a `MODES` entry, place 0 is the id and place 2 the text key of the name. The `!` relies
    // on `MODES` listing each id that `isMode` accepts.
    const name = t(MODES.find(mode => mode[0] === id)![2])
    if (AUTO_BOARD) choose()
    else confirmDlg(t('mode_once_title'), t('mode_once_body', { m: name }), choose, true)
  })
  // Told last, when the cards are already bound: buttons that a listener adds get no handler from
  // `onEach` and must bring their own.
  const shown = $('#boarding .boarding-page')
  if (shown) difficultyShown(shown)
}

function starterPage(): void {
  const card = (id: string) => {
    const { name, kind, desc } = SPECIES[id]
    return `<button type="button" class="card choice starter" data-starter="${id}">${baby(id, 'happy')}<span><b>${tx(name)}</b><small>${tx(kind)} · ${tx(desc)}</small></span></button>`
  }
  page(`<h1>${ic('egg', 'icx')} ${t('ob_egg')}</h1><p>${t('ob_egg_sub')}</p>${STARTERS.map(card).join('')}`)
  for (const drawing of $$<SVGSVGElement>('#boarding .starter > svg')) facePortrait(drawing)
  onEach('data-starter', id => {
    // `finish` takes the species as it comes, so the list is checked here.
    if (!STARTERS.includes(id)) return
    if (AUTO_BOARD) finish(id)
    else
      confirmDlg(
        t('starter_confirm_title'),
        t('starter_confirm_body', { n: tx(SPECIES[id].name) }),
        () => finish(id),
        false,
        dialogPicture(baby(id, 'excited', 'chosen')),
      )
  })
}

/** A hint is dropped when the player is busy elsewhere. */
function tip(after: number, text: string, icon: string): void {
  // Screen and activity are looked at when the time is up, not when the tip is planned. A tip that
  // finds the player busy is not tried again.
  setTimeout(() => {
    if ((scr === 'home' || scr === 'brutplatz') && !petActivityRunning()) toast(text, icon)
  }, after)
}

/** Writes the new game: the difficulty for good, a small gift, and the egg that already lies in the nest. */
export function finish(species: string): boolean {
  // Also catches a direct call that skipped the pages: nothing is written yet, and the player
  // lands on the difficulty page.
  if (!sel.modeConfirmed || !isMode(sel.mode)) {
    difficultyPage()
    return false
  }
  const time = now()
  sfx('fanfare')
  // Overwrites just these fields; whatever else `S` holds stays as it was. `eggs` is emptied
  // first, so the starter egg will be the sole one.
  Object.assign(S, {
    mode: sel.mode,
    modeLock: { locked: true, value: sel.mode, at: time },
    modeLocked: true,
    modeLockedAt: time,
    lang: sel.lang,
    onboarded: true,
    coins: GIFT,
    inv: { apple: 3, cookie: 1, soap: 1 },
    eggs: [],
  })
  setLanguage(sel.lang)
  // `warmed` begins 75,000 short of a normal egg's full time, so the first hatching is near
  // instead of a whole brooding away.
  const egg = makeInventoryEgg({
    type: 'normal',
    placedAt: time,
    forceSp: species,
    warmed: EGG_TIME.normal - 75_000,
  })
  // The egg must lie in `S.eggs` before it is selected, because the selection is handed nothing
  // but its id.
  S.eggs = [egg]
  selectInventoryEgg(egg.id, false)
  markDirty()
  save()
  $('#boarding')?.classList.add('hidden')
  uncover('boarding')
  $('#topbar')?.classList.remove('hidden')
  $('#nav')?.classList.remove('hidden')
  buildBars()
  show('brutplatz')
  toast(t('starter_gift', { c: GIFT }), 'coin')
  // The three delays run from the same moment, so the tips are due 3.5, 8 and 13 seconds from now,
  // not one after the other.
  tip(3500, t('ob_tip1'), 'heart')
  tip(8000, t('ob_tip2'), 'hp')
  tip(13_000, t('tut_call', { m: MODE[sel.mode].callMin }), 'help')
  return true
}

export function start(): void {
  // Changes `sel` in place, since `published` hands out this very object; a new one would leave
  // outside readers with the old choices.
  Object.assign(sel, { mode: 'standard', modeConfirmed: false })
  $('#boarding')?.classList.remove('hidden')
  cover('boarding', PLACES_BELOW)
  $('#topbar')?.classList.add('hidden')
  $('#nav')?.classList.add('hidden')
  // Someone with a nickname and an active profile skips the language page. `sel.lang` must then
  // take the language in use, or `finish` would write the preset 'de'.
  if (entered && S.playerNickname && S.profiles007?.activeId) {
    sel.lang = LANG
    difficultyPage()
  } else languagePage()
}

export const published = {
  Boarding: { sel, STARTERS, start, step0: languagePage, step1: difficultyPage, step2: starterPage, finish },
}

export function install(): void {
  startBoarding.fill(start)
}
