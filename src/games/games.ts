import { PetArt } from '../art/painted/pictures'
import {
  gameClosed as hushGame,
  gameStarted as playGameMusic,
  sfx,
  gameOpened as stillWorld,
} from '../audio/sound'
import { poseHomePet } from '../care/home/pose'
import { syncRoles } from '../care/roles'
import { ENERGY, resolvePendingForcedSleep } from '../care/rules/energy'
import { $, $$ } from '../core/dom'
import { randomHex } from '../core/ids'
import { clamp } from '../core/numbers'
import { event, op, slot } from '../core/seams'
import { t } from '../core/texts'
import { now } from '../core/time'
import { closeOnBack } from '../shell/back-key'
import { cover, PLACES_BELOW, uncover } from '../shell/cover'
import { closeDlg, dlg } from '../shell/dialog'
import { homeRefresh } from '../shell/home-refresh'
import { stopEffects } from '../shell/particles'
import { screenLeft } from '../shell/screens'
import { bubbleUnstick } from '../shell/speech-bubble'
import { toast } from '../shell/toasts'
import { topbar } from '../shell/top-bar'
import { scr } from '../shell/ui'
import type { SaveCause } from '../state/causes'
import { clearCross } from '../state/difficulty'
import { activePet, S } from '../state/game-state'
import { during, markDirty } from '../state/save'
import { fitCanvas, prepareCanvas, startCanvas } from './canvas'
import { type Category, GAMES, type GameId, gameArt, isGame } from './catalogue'
import { gameControls } from './controls'
import { fitGrid, gridWache } from './fit-grid'
import { gamePage } from './game-page'
import { pauseCard, pauseRun, startLoop, stopCountdown, stopLoop } from './lifecycle'
import { gameOrientation } from './orientation'
import { ensurePetImg } from './pet-pictures'
import {
  cur,
  engineFor,
  type GameRun,
  type MatchMode,
  nextMatchMode,
  playTime,
  setCur,
  setNextMatchMode,
} from './run'
import { isOwnRound } from './settlement'
import { forgetSprites } from './sprites'
import './games.css'

const USUAL_MODE: Record<Category, MatchMode> = { solo: 'solo', vs: 'ai', koop: 'live' }

/** The start card of a game is on the screen. */
export const gameOpened = event<(run: GameRun, card: HTMLElement) => void>()
/** A round has begun. */
export const gameStarted = event<(run: GameRun) => void>()
/** The game is gone from the screen; a run that is not over was given up. */
export const gameClosed = event<(run: GameRun) => void>()

/** The online match that is being played, by its name; empty without one. The online rooms fill it. */
export const onlineMatchId = slot(() => '')

/** Why the active pet can't play now: what is said, and its icon. */
export function refusal(id: GameId): [string, string] | undefined {
  if (!GAMES[id].petBound) return
  const pet = activePet()
  if (!pet) return [t('g_no_pet_bound'), 'paw']
  if (pet.ene <= ENERGY.CRITICAL) return [t('g_tired', { n: pet.name }), 'moon']
  if (pet.sleeping) return [t('sleep_now', { n: pet.name }), 'moon']
}

function clearScreen(): void {
  $('#toasts')?.replaceChildren()
  for (const floating of $$('.floaty')) floating.remove()
  stopEffects()
}

/** Whatever a run has held or listened to ends with it. */
function letGo(run: GameRun): void {
  run.impl?.release?.(run)
  run.impl?.dispose?.(run)
  stopCountdown(run)
}

/** Opens a game to its start card. Layers may refuse, or lead elsewhere. True when the card is there. */
export const openGame = op((id: GameId): boolean => {
  if (!isGame(id)) return false
  clearScreen()
  const reason = refusal(id)
  if (reason) {
    toast(...reason)
    return false
  }
  gameOrientation.prepare(id)
  bubbleUnstick()
  if (cur) letGo(cur)
  const run: GameRun = { id, score: 0, state: 'intro', data: {} }
  setCur(run)
  showPage(id)
  prepare(run)
  stillWorld()
  const card = $('#g-card')!
  gameControls.decorateIntro(run)
  gameOpened(run, card)
  return true
})

/** The pictures are kept for the next round of the same game. */
let pictured: GameId | '' = ''

function dropPictures(): void {
  pictured = ''
  forgetSprites()
}

/** What the round will draw is made ready while the start card is read. */
function prepare(run: GameRun): void {
  const { id } = run
  if (pictured !== id) dropPictures()
  pictured = id
  const engine = engineFor(id)
  for (const picture of engine?.art ?? []) {
    PetArt.load(picture).then(image => image?.decode().catch(() => {}))
  }
  if (GAMES[id].canvas) {
    prepareCanvas(run)
    ensurePetImg()
  }
  engine?.prepare?.()
}

/** Fills the page of a game, with its start card. */
export function showPage(id: GameId): void {
  const page = $('#game')!
  const { scene, a, b } = gameArt(id)
  Object.assign(page.dataset, { game: id, cat: GAMES[id].cat, scene })
  page.style.setProperty('--game-a', a)
  page.style.setProperty('--game-b', b)
  page.innerHTML = gamePage(id)
  page.classList.add('on')
  document.body.classList.add('game-open')
  cover('game', PLACES_BELOW)
  $('#g-quit')!.onclick = askToQuit
  const pause = $('#g-pause')!
  const pauseNow = () => {
    if (cur?.state === 'play') pauseCard()
  }
  pause.onclick = pauseNow
  // While one finger plays, the browser makes no click of a second one
  pause.onpointerdown = event => {
    if (event.isPrimary) return
    event.preventDefault()
    pauseNow()
  }
  const start = $('#g-start')!
  start.onclick = () => {
    sfx('pop')
    startRun()
  }
  start.focus({ preventScroll: true })
  watchArea()
}

/** The game area got another size, or the page says that it lies on its side now. */
let resized: ResizeObserver | undefined
let turned: MutationObserver | undefined

function watchArea(): void {
  stopWatching()
  resized = new ResizeObserver(() => {
    fitCanvas()
    fitGrid()
  })
  resized.observe($('#gamearea')!)
  turned = new MutationObserver(fitGrid)
  turned.observe(document.body, { attributeFilter: ['class'] })
}

function stopWatching(): void {
  resized?.disconnect()
  turned?.disconnect()
}

function askToQuit(): void {
  if (cur?.state !== 'play' && cur?.state !== 'paused') {
    closeGame()
    return
  }
  pauseRun('user')
  dlg({
    title: t('g_quit'),
    text: t('g_quit_d'),
    dismiss: false,
    btns: [
      { label: t('conf_no'), cls: 'ghost' },
      { label: t('conf_yes'), cls: 'danger', cb: () => closeGame() },
    ],
  })
}

/** Whether the game of a match with others has begun on this phone, maybe before the app was closed. */
export const wasBegun = (match: string): boolean => Object.hasOwn(S._localMatches04 ?? {}, match)

/** The pet gives its energy, for a match with others only once: who comes back to it has paid. */
function takeEnergy({ id, matchId }: GameRun): void {
  const pet = activePet()
  const { petBound, energyCost } = GAMES[id]
  const match = onlineMatchId() || matchId
  if (match && wasBegun(match)) return
  if (petBound && pet) pet.ene = clamp(pet.ene - energyCost, 0, 100)
  if (match) S._localMatches04 = { ...S._localMatches04, [match]: { petId: pet?.id ?? '', at: now() } }
  markDirty()
}

function startOf({ id, matchMode, runId = '', codeOffer }: GameRun): SaveCause {
  const start = { action: 'solo-start', game: id, runId, startGames: S.stats.games } as const
  if (!codeOffer) return { ...start, playMode: matchMode === 'ai' ? 'ai' : 'solo' }
  const { kind, seed, _handsetCode: code = null } = codeOffer
  return { ...start, playMode: 'code', context: { kind, seed, code } }
}

/** Begins the round of the open game. False when it can't begin yet. */
export const startRun = op((): boolean => {
  const run = cur
  if (run?.state !== 'intro') return false
  const { petBound, cat, canvas, dom } = GAMES[run.id]
  const engine = engineFor(run.id)
  if (!engine) return false
  if (petBound && !activePet()) {
    closeGame()
    toast(t('g_no_pet_bound'), 'paw')
    return false
  }
  if (!gameOrientation.enter()) {
    toast(t('orientation_wait'), 'help')
    return false
  }
  run.matchMode ??= nextMatchMode || USUAL_MODE[cat]
  run.runId ??= `run:${run.id}:${now()}:${randomHex(5)}`
  const begin = () => takeEnergy(run)
  if (!isOwnRound(run)) begin()
  else if (!during(startOf(run), begin).ok) {
    closeGame()
    return false
  }
  $('#g-card')?.remove()
  run.state = 'play'
  playTime()
  run.impl = engine
  if (canvas) startCanvas()
  $('#gamearea')!.classList.toggle('of-elements', dom)
  try {
    engine.init(run, $('#gamedom')!)
  } catch (error) {
    // Nobody is left before a game that can't begin; half made, it has nothing to let go of
    run.impl = undefined
    closeGame()
    throw error
  }
  fitGrid()
  gridWache()
  startLoop(run)
  playGameMusic(run.id)
  gameStarted(run)
  return true
})

/** A home whose pet was lent to a game gets its own pet back. */
export function restoreMainPet(): void {
  if (activePet()?.role !== 'geparkt') return
  const main = S.pets.findIndex(pet => pet?.role === 'haupt')
  if (main < 0) return
  S.activeIdx = main
  syncRoles(S)
  markDirty()
}

/** Draws what lies below a game once nobody plays: between two rounds it isn't seen. */
export function whenIdle(draw: () => void): void {
  requestAnimationFrame(() => {
    if (!cur) draw()
  })
}

/** Leaves the game, whatever its round is doing. */
export const closeGame = op((): boolean => {
  const run = cur
  stopLoop()
  if (run) letGo(run)
  setCur(null)
  // With it comes what has waited until nothing lies over the home, such as a new stage
  closeDlg()
  stopWatching()
  resolvePendingForcedSleep()
  clearCross()
  const page = $('#game')!
  page.classList.remove('on')
  page.replaceChildren()
  document.body.classList.remove('game-open')
  uncover('game')
  gameOrientation.restore()
  hushGame()
  restoreMainPet()
  if (scr === 'home') homeRefresh(true)
  whenIdle(topbar)
  if (run) gameClosed(run)
  if (run?.state === 'over') poseHomePet(run.win ? 'atk' : 'hit')
  return true
})

/** Opens a game that is played in this way. */
export function launchGame(id: GameId, mode: MatchMode | ''): boolean {
  setNextMatchMode(mode)
  try {
    if (!openGame(id) || cur?.id !== id) return false
    if (mode) cur.matchMode = mode
    return true
  } finally {
    setNextMatchMode('')
  }
}

/** Another round of the open game, in the same way. */
export function playAgain(id: GameId): boolean {
  if (cur?.id !== id) return false
  const { matchMode = '', variant043 } = cur
  closeGame()
  if (!launchGame(id, matchMode)) return false
  // Again on the chosen course
  if (variant043) Object.assign(cur!, { variant043 })
  const start = $('#g-start')
  start?.click()
  return Boolean(start)
}

/** The held keys that the game has taken. */
const taken = new Set<string>()

/** Whoever has walked to a button presses that. */
const pressesButton = (code: string) =>
  /^(Space|Enter)$/.test(code) && $('#game :is(button, a, input, select):focus-visible') !== null

/** Keys go to the game that is played; what it has no use for stays the page's own. */
function onKey(event: KeyboardEvent): void {
  const { type, repeat } = event
  // The number pad has an Enter of its own
  const code = event.code.replace('NumpadEnter', 'Enter')
  if (!taken.has(code) && pressesButton(code)) return
  const run = cur
  const isDown = type === 'keydown'
  // A key that is let go always counts: else the pet would walk on for ever
  if (run?.state !== 'play' || (isDown && (event.ctrlKey || event.metaKey || event.altKey))) {
    taken.clear()
    return
  }
  if (code === 'Escape' && isDown) pauseCard()
  else if (repeat) {
    if (!taken.has(code)) return
  } else {
    taken.delete(code)
    if (!run.impl?.key?.(code, isDown, run)) return
    if (isDown) taken.add(code)
  }
  event.preventDefault()
}

export function install(): void {
  screenLeft.on(() => {
    if (cur) closeGame()
    dropPictures()
  })
  closeOnBack('game', {
    isOpen: () => cur !== null,
    close: () => (cur?.state === 'play' ? pauseCard() : void closeGame()),
  })
  document.addEventListener('keydown', onKey)
  document.addEventListener('keyup', onKey)
}
