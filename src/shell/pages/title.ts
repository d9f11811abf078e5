/*
 * Runs the welcome page from its opening to the hand-over to the profiles. `ready` shows it unless
 * the profile store skips it; `showWelcome` builds the markup, binds the buttons, fills in the
 * texts and then fits the picture, and `closeWelcome` takes it down before the store goes on.
 * `title` holds the open page and is null while it is closed, which is also the guard against
 * opening or closing twice. A choice of language or music takes effect at once, but is saved here
 * only for an onboarded player; `profilePreferences` offers it to the profile that follows.
 */
import { petSVG } from '../../art/pet/pet'
import { applyVol, ensure, play, resume, stopMusic } from '../../audio/sound'
import { $, $$, h } from '../../core/dom'
import { LANG, type Language, type Pair, setLanguage, t, tx } from '../../core/texts'
import { activePet, S } from '../../state/game-state'
import { profileStore, titleChoices } from '../../state/profiles'
import { markDirty, save } from '../../state/save'
import { closeOnBack } from '../back-key'
import { cover, uncover } from '../cover'
import { applyPalette } from '../palette'
import { fitPortrait } from '../portrait-frame'
import { releaseIdentityV1 } from '../release'
import { buildBars } from '../screens'
import { TITLE_HILL, titleLandscape } from './title-landscape'
import './title.css'

const TEXTS = {
  welcome: { de: 'Ein kleiner Ort für große Freundschaften.', en: 'A little place for big friendships.' },
  hello: { de: 'Schön, dass du da bist.', en: 'It’s lovely to see you.' },
  beta: {
    de: 'Du spielst die Beta. Zibbo wächst mit jeder gemeinsamen Runde.',
    en: 'You are playing the beta. Zibbo grows with every round together.',
  },
  start: { de: 'Profil wählen', en: 'Choose a profile' },
} satisfies Record<string, Pair>

const MUSIC = { de: 'Musik', en: 'Music' }
const ON = { de: 'An', en: 'On' }
const OFF = { de: 'Aus', en: 'Off' }
const MUTED = { de: 'Ton aus', en: 'Sound muted' }

const TRACK = 'welcome007'

let title: HTMLElement | null = null
/**
 * These two flags tell a real choice from a mere default. Closing the page does not reset them, so
 * a choice still counts after it.
 */
let languageChosen = false
let musicChosen = false

/** The installed version in words. */
function releaseLabel(): string {
  const { verified, display } = releaseIdentityV1()
  return verified ? display : t('version_unverified')
}

/**
 * Music and sound are separate switches: with music on and sound off the English label reads
 * "Music · On · Sound muted".
 */
const musicLabel = () =>
  `${tx(MUSIC)} · ${tx(S.sound.music ? ON : OFF)}${S.sound.on ? '' : ` · ${tx(MUTED)}`}`

function portrait(side: 'left' | 'middle' | 'right', species: string, stage: string): string {
  const pet = activePet()
  // The pet's accessories appear on whichever friend is of its species; without a pet the list is
  // empty.
  const acc = pet?.species === species ? pet.acc : []
  const drawing = petSVG({ species, stage, emotion: 'happy', acc, uid: `title-${side}` })
  return `<div class="title-pet ${side}">${drawing}</div>`
}

function content(): string {
  const pet = activePet()
  // Also closes the opening tag, so the places that use it must leave out their own `>`. The key
  // stays in `data-text` for `renewTexts`.
  const text = (key: keyof typeof TEXTS) => `data-text="${key}">${tx(TEXTS[key])}`
  return `${titleLandscape()}
    <div class="title-card">
      <div class="title-languages" role="group" aria-label="Sprache / Language">
        <button type="button" data-lang="de">Deutsch</button><button type="button" data-lang="en">English</button>
      </div>
      <div class="title-brand">
        <small>VORTEL STUDIO</small>
        <h1 class="title-logo" aria-label="Zibbo">${[...'Zibbo'].map(letter => `<span aria-hidden="true">${letter}</span>`).join('')}</h1>
        <p ${text('welcome')}</p>
      </div>
      <div class="title-scene" aria-hidden="true">${TITLE_HILL}
        ${portrait('left', 'flauschi', 'kid')}${portrait('right', 'zahni', 'kid')}
        ${portrait('middle', pet?.species ?? 'mopsi', pet?.stage ?? 'kid')}
      </div>
      <div class="title-actions">
        <p class="title-hello" ${text('hello')}</p>
        <button type="button" id="title-start" class="btn mint" ${text('start')}</button>
        <small ${text('beta')}</small>
        <footer><span id="title-version"></span><button type="button" id="title-music"></button></footer>
      </div>
    </div>`
}

/**
 * Changes the texts in place, because a rebuilt page would lose its click handlers and fitted
 * portraits. The version and the music button are empty until this has run.
 */
function renewTexts(): void {
  if (!title) return
  for (const element of title.querySelectorAll<HTMLElement>('[data-text]')) {
    element.textContent = tx(TEXTS[element.dataset.text as keyof typeof TEXTS])
  }
  for (const button of title.querySelectorAll<HTMLElement>('[data-lang]')) {
    button.setAttribute('aria-pressed', String(button.dataset.lang === LANG))
  }
  $('#title-version')!.textContent = releaseLabel()
  const music = $('#title-music')!
  music.textContent = musicLabel()
  music.setAttribute('aria-pressed', String(S.sound.music))
}

function playMusic(): void {
  // Asks for the player's switches first, so `ensure` is not called while sound or music is off.
  if (!S.sound.on || !S.sound.music || !ensure()) return
  resume()
  play(TRACK)
}

function chooseLanguage(language: Language): void {
  languageChosen = true
  S.lang = language
  // Must come before `renewTexts`, which reads the texts and `LANG` in the language now set.
  setLanguage(language)
  if (S.onboarded) {
    markDirty()
    save()
    buildBars()
  }
  renewTexts()
  // Lines differ in length between the languages, so the free height has to be measured again.
  fitScene()
}

function toggleMusic(): void {
  musicChosen = true
  S.sound.music = !S.sound.music
  applyVol()
  // A tap has already run `playMusic` through `pointerdown`, but with the old setting. So music
  // that was just switched on has to be started here, and music that was switched off has to be
  // stopped.
  if (S.sound.on && S.sound.music) playMusic()
  else stopMusic()
  if (S.onboarded) {
    markDirty()
    save()
  }
  renewTexts()
}

function fitPortraits(root: ParentNode): void {
  for (const svg of root.querySelectorAll<SVGSVGElement>('.title-pet > svg')) fitPortrait(svg)
}

/** Shrinks the three friends until the whole title fits without scrolling. */
function fitScene(): void {
  const scene = title?.querySelector<HTMLElement>('.title-scene')
  // A page without a layout has no height, and measuring it would give a false overflow.
  if (!title?.clientHeight || !scene) return
  // Back to the natural height first; otherwise a scene once shrunk could not grow again in a
  // taller window.
  scene.style.height = ''
  const overflow = title.scrollHeight - title.clientHeight
  // A scene of 220 with 50 too much becomes 170px. With 180 too much, 40 would remain, so the
  // lower limit of 64 holds and the page still overflows.
  if (overflow > 0) scene.style.height = `${Math.max(64, Math.floor(scene.clientHeight - overflow))}px`
}

export function showWelcome(): void {
  if (title || !S) return
  cover('title')
  title = h('section', { id: 'welcome007', 'aria-label': 'Zibbo' }, content())
  document.body.append(title)
  for (const button of $$('#welcome007 [data-lang]')) {
    button.onclick = () => chooseLanguage(button.dataset.lang as Language)
  }
  $('#title-start')!.onclick = closeWelcome
  $('#title-music')!.onclick = toggleMusic
  title.addEventListener('pointerdown', event => {
    // Keeps the press from listeners further up the page; the click that follows is an event of
    // its own and still arrives.
    event.stopPropagation()
    playMusic()
  })
  addEventListener('resize', fitScene)
  renewTexts()
  // The drawings are measured, so the page must already be in the document.
  fitPortraits(title)
  fitScene()
  // Fonts that arrive late change the height of the text. If the page has closed by then,
  // `fitScene` finds no title and returns.
  document.fonts?.ready.then(fitScene)
}

function closeWelcome(): void {
  if (!title) return
  title.remove()
  // Cleared before the store is told, so that `isWelcomeOpen` is already false for whatever comes
  // next.
  title = null
  removeEventListener('resize', fitScene)
  uncover('title')
  stopMusic()
  profileStore.onWelcomeContinue()
}

export const isWelcomeOpen = () => title !== null

/** What the player chose here, for the profile that is entered next. */
const profilePreferences = () => ({
  language: languageChosen ? LANG : null,
  music: musicChosen ? S.sound.music : null,
})

export const published = {
  Presentation007: {
    version: 1,
    fitPortraits,
    fitScene,
    showWelcome,
    closeWelcome,
    isWelcomeOpen,
    profilePreferences,
    palette: applyPalette,
  },
}

export function install(): void {
  // Hands over the function, not its result, so the choices can be read after the player has made
  // them.
  titleChoices.fill(profilePreferences)
}

export function ready(): void {
  closeOnBack('title', { isOpen: isWelcomeOpen, close: closeWelcome })
  document.addEventListener('visibilitychange', () => {
    // Starts the track again on return to the tab, if the page is still open.
    if (!document.hidden && isWelcomeOpen()) playMusic()
  })
  applyPalette()
  if (!profileStore.skipWelcome) showWelcome()
  else if (profileStore.showPickerOnLoad) profileStore.onWelcomeContinue()
  // The page has shown the title's colours so far
  document.documentElement.classList.remove('begins')
}
