import { $, $$, esc, h } from '../core/dom'
import { clamp, type PlainMap } from '../core/numbers'
import { tx } from '../core/texts'
import { ctx, gameCanvas } from '../games/canvas'
import { whenIdle } from '../games/cards/room-view'
import { closeGame, launchGame, startRun } from '../games/games'
import { pauseCard, pauseRun, resumeRun, stopCountdown } from '../games/lifecycle'
import { endRun, setScore } from '../games/result'
import { roomLine } from '../games/rooms/room-games'
import type { GameRun } from '../games/run'
import { keepFocus } from '../shell/keep-focus'
import { setCross } from '../state/difficulty'
import { S } from '../state/game-state'
import { gameReleased, isHeld } from '../state/playing'
import { nearbyChanged } from './nearby'
import { asRoom, closeRoom, onlineOwnsRoom, playedRoom, room, roomRun, showCountdown } from './room'
import {
  button,
  closePanel,
  hostGoneText,
  hostIsGone,
  panelIsOpen,
  pauseActs,
  press,
  renderPanel,
  updateResume,
} from './room-panel'
import type { RoomEvent } from './room-phone'
import type { RoomProfile, RoomResult } from './room-protocol'
import { seatsOf } from './room-views'

const PAUSED = { de: 'Alle Pfoten pausieren', en: 'All paws paused' }
const WAITING = {
  de: 'Warten auf verbundene Handys im Vordergrund. Der Host setzt fort.',
  en: 'Waiting for connected phones in the foreground. The host resumes.',
}
const MISSING = { de: 'Gerade nicht da: ', en: 'Not here right now: ' }
const BACK = { de: 'Zur Pfotenrunde', en: 'Back to paw room' }

const NOBODY: RoomProfile = {
  name: 'Pet',
  species: 'mopsi',
  stage: 'baby',
  acc: [],
  gold: false,
  mode: 'standard',
}

/** The match of this room, as the games draw it. */
const line = {
  get view() {
    return room.view as never
  },
  get seat() {
    // The host may tell of more phones than play
    return clamp(room.ownIndex(), 0, seatsOf(room.view as PlainMap) - 1)
  },
  get players() {
    return room.players.map(({ profile }) => profile ?? NOBODY)
  },
  input: (action: object) => room.input(action),
}

/** Opens the game of a match that has just begun, in place of whatever is open. */
function launch(): void {
  closePanel()
  const { game, matchId, roomId, playerId, mode } = room
  const plays = asRoom(() => {
    closeGame()
    const run = launchGame(game, 'room007') && roomRun()
    if (!run) return false
    Object.assign(run, { matchId, runId: `room007:${roomId}:${matchId}:${playerId}` })
    setCross(mode)
    return startRun()
  }, true)
  // A pet that sleeps or is too tired can't play; the others shouldn't wait for it
  if (!plays) room.abort()
  else if (room.state === 'paused') {
    pause()
    showHeld(roomRun()!)
  } else showCountdown()
}

/** A card that still says the same stays as it is: a finger may lie on it. */
let pauseDrawn = ''

/** The card over the game says why all wait, and for whom; without the host there is nothing to wait for. */
function drawPause(): void {
  const card = $('#g-pcard')
  if (!card || !roomRun()) return
  const gone = hostIsGone()
  const said = gone ? esc(hostGoneText()) : tx(WAITING)
  const html = `<h2>${tx(PAUSED)}</h2><p>${said}</p><p class="missing"></p>${pauseActs()}`
  const draw = () => {
    card.innerHTML = html
  }
  if (html !== pauseDrawn || !card.childElementCount) keepFocus(card, draw)
  pauseDrawn = html
  const missing = gone ? [] : room.players.filter(({ connected, hidden }) => !connected || hidden)
  const names = missing.map(({ profile }) => profile?.name).join(', ')
  card.querySelector('.missing')!.textContent = names && tx(MISSING) + names
  updateResume()
}

/** Who comes back into a pause sees where the match stands, as its pictures arrive. */
function showHeld(run: GameRun, times = 12): void {
  if (run !== roomRun() || run.state !== 'paused' || !times) return
  if (ctx) run.impl?.draw?.(run, ctx, gameCanvas()!)
  setTimeout(showHeld, 250, run, times - 1)
}

function pause(): void {
  if (!roomRun() || roomRun()?.state === 'over') return
  asRoom(() => pauseRun(room.pauseReason === 'player' || !room.pauseReason ? 'user' : room.pauseReason))
  if (!$('#g-pcard')) {
    const card = h('div', { cls: 'gcard', id: 'g-pcard' })
    card.onclick = press
    $('#gamearea')?.append(card)
  }
  drawPause()
}

function resume(): void {
  const run = roomRun()
  if (!run) return
  // Who still looks at the room would miss the game
  closePanel()
  $('#g-pcard')?.remove()
  if (run.state !== 'paused' || run._resumeTimer003) return
  asRoom(resumeRun)
  // The room counts down for all
  $('#g-countdown003')?.remove()
}

/** So long whoever hears late how the match ended can look at it, in milliseconds. */
const SEEN = 4000
let shownAt = 0

function abort(): void {
  // The others have gone on before the last moves were seen here: the prize stays
  showEnd()
  const run = roomRun()
  const looks = run?.state === 'over' && !panelIsOpen()
  const left = looks ? shownAt + SEEN - performance.now() : 0
  if (left > 0) {
    setTimeout(() => run === roomRun() && abort(), left)
    return
  }
  if (run) asRoom(closeGame)
  renderPanel()
}

const isBooked = ({ runId }: GameRun) => runId !== undefined && Object.hasOwn(S.tx.matches, runId)

function showOutcome(run: GameRun, score: number, win: boolean | null, data: object): void {
  if (run !== roomRun() || run._settled003) return
  // This phone came back after it had been paid
  if (isBooked(run)) {
    asRoom(closeGame)
    renderPanel()
    return
  }
  asRoom(() => {
    stopCountdown(run)
    $('#g-pcard')?.remove()
    Object.assign(run, { data, state: 'play' })
    setScore(score)
    endRun(win)
  })
  shownAt = performance.now()
  const card = $$('#gamearea .gcard').at(-1)
  for (const old of card?.querySelectorAll('button') ?? []) old.remove()
  card?.append(button(tx(BACK), 'mint', renderPanel))
}

/** Shows the outcome that still waits for the last moves of a table of cards. */
let showEnd = () => {}

/** How the match ended; a table of cards first shows its last moves. */
function result({ score, winner }: RoomResult): void {
  const run = roomRun()
  if (!run || run.matchId !== room.matchId) return
  const data = room.view as object
  const win = winner === null ? null : winner === room.ownIndex()
  const show = () => showOutcome(run, score, win, data)
  if (run.id !== 'cards') {
    show()
    return
  }
  showEnd = show
  whenIdle(run).then(show, () => {})
}

const HEARD: Partial<Record<RoomEvent, (data: never) => void>> = {
  start: launch,
  pause,
  resume,
  abort,
  result,
}

/** What the room tells this phone. Whoever carries the room's texts may pass things on later. */
export function uiEvent(type: RoomEvent | 'connection-status', data?: unknown): void {
  if (type !== 'connection-status') HEARD[type]?.(data as never)
  if (type === 'snapshot') return
  if (panelIsOpen() && type !== 'result' && type !== 'connection-status') renderPanel()
  updateResume()
  drawPause()
}

/** The others wait for whoever looks at another app; the phone may say so before the page is hidden, or long after. */
export function tellPresence(): void {
  if (room.roomId) room.presence(document.hidden || isHeld())
}

/** In the match of a room a player asks; what happens is up to the room. */
function layers(): void {
  closeGame.layer(inner => () => {
    const run = playedRoom()
    const isHeard = !run || run.state === 'over' || room.abort()
    const closed = inner()
    // A guest that the host can't hear any more goes alone
    if (!isHeard && !onlineOwnsRoom()) closeRoom()
    return closed
  })
  pauseCard.layer(inner => () => {
    const run = playedRoom()
    if (!run) return inner()
    run.impl?.release?.(run)
    if (run.state === 'play') room.pause('player')
  })
  pauseRun.layer(inner => reason => {
    const run = playedRoom()
    if (!run) return inner(reason)
    run.impl?.release?.(run)
    tellPresence()
    if (run.state === 'play') room.pause(reason === 'background' ? 'background' : 'player')
  })
  resumeRun.layer(inner => () => (playedRoom() ? room.resume() : inner()))
  endRun.layer(inner => win => !playedRoom() && inner(win))
}

export function install(): void {
  room.io.event = uiEvent
  nearbyChanged.on(drawPause)
  roomLine.fill(() => (room.view ? line : null))
  layers()
  document.addEventListener('visibilitychange', tellPresence)
  gameReleased.on(tellPresence)
}
