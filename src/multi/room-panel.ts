import { $, esc, h } from '../core/dom'
import { own } from '../core/numbers'
import { type Pair, tx } from '../core/texts'
import { now } from '../core/time'
import { cardFace } from '../games/cards/portraits'
import { closeGame } from '../games/games'
import { SEAT_LIGHTS } from '../games/rooms/room-drawing'
import { closeOnBack } from '../shell/back-key'
import { dlg } from '../shell/dialog'
import { keepFocus } from '../shell/keep-focus'
import { canReconnect, nearby, nearbyChanged } from './nearby'
import * as local from './nearby-panel'
import { asRoom, closeRoom, leaveRoom, onlineOwnsRoom, room, roomRun } from './room'
import type { RoomPlayer } from './room-protocol'
import './room-panel.css'

const TEXTS = {
  onlineLabel: { de: 'Spielraum im Internet', en: 'Online game room' },
  label: { de: 'Lokaler Spielraum', en: 'Local game room' },
  title: { de: 'Pfotenrunde · 2–4 Handys', en: 'Paw room · 2–4 phones' },
  online: {
    de: 'Diese Partie läuft über das Internet. Jede Person spielt auf ihrem eigenen Handy.',
    en: 'This match is connected over the internet. Each person plays on their own phone.',
  },
  nearby: {
    de: 'Jede Person spielt auf ihrem eigenen Handy. Ihr braucht nur dasselbe WLAN oder einen Hotspot, kein Internet.',
    en: 'Each person plays on their own phone. All you need is the same Wi-Fi or a hotspot, no internet.',
  },
  connecting: { de: 'Verbindung …', en: 'Connecting …' },
  you: { de: 'du', en: 'you' },
  lost: { de: 'Getrennt', en: 'Disconnected' },
  away: { de: 'Gerade woanders', en: 'Elsewhere' },
  ready: { de: 'Bereit', en: 'Ready' },
  notReady: { de: 'Noch nicht bereit', en: 'Not ready' },
  back: { de: 'Zur Partie', en: 'Back to match' },
  outcome: { de: 'Zum Ergebnis', en: 'Back to the result' },
  rematch: { de: 'Nächste Partie', en: 'Next match' },
  waits: {
    de: 'Gleich geht es weiter: Der Host bereitet die nächste Partie vor.',
    en: 'More in a moment: the host is preparing the next match.',
  },
  missed: {
    de: 'Die anderen warten auf dich. Tippe auf „Neu verbinden“.',
    en: 'The others are waiting for you. Tap “Reconnect”.',
  },
  returning: { de: 'Du klopfst noch einmal an …', en: "You're knocking again …" },
  paused: {
    de: 'Die Partie ist für alle pausiert. Der Host kann fortsetzen, sobald alle Handys verbunden und wieder im Vordergrund sind.',
    en: 'The match is paused for everyone. The host can resume once all phones are connected and in the foreground.',
  },
  resume: { de: 'Fortsetzen', en: 'Resume' },
  open: { de: 'Raum öffnen', en: 'Open room' },
  abort: { de: 'Partie abbrechen', en: 'Abort match' },
  playOn: { de: 'Weiterspielen', en: 'Keep playing' },
  abortAsk: { de: 'Partie abbrechen?', en: 'Abort match?' },
  abortText: {
    de: 'Die Partie endet für alle Mitspieler ohne Belohnung.',
    en: 'The match ends for all players without rewards.',
  },
  leave: { de: 'Raum verlassen', en: 'Leave room' },
  close: { de: 'Schließen', en: 'Close' },
}

declare global {
  interface Window {
    /** When this phone's player has ended a match for all; the server's word of it needs no notice then. */
    __petLocalAbort05?: number
  }
}

const panel = () => $('#room007-panel')
export const panelIsOpen = () => panel() !== null

/** The parts of the panel, from top to bottom. Only those that have changed are drawn anew: a finger may lie on the others. */
const PARTS = ['head', 'step', 'error', 'knock', 'roster', 'invite', 'enter', 'game', 'acts'] as const
const drawn = new Map<(typeof PARTS)[number], string>()

export function closePanel(): void {
  panel()?.remove()
  drawn.clear()
}

export function button(text: string, cls: string, act: () => void): HTMLButtonElement {
  const made = h('button', { type: 'button', cls: `btn ${cls}` }, esc(text)) as HTMLButtonElement
  made.onclick = act
  return made
}

/** Goes on for all; `updateResume` wakes it as soon as all are there. */
const resumeButton = () => local.button('resume', TEXTS.resume, 'mint', ' data-room-resume disabled')

export function updateResume(): void {
  for (const made of document.querySelectorAll<HTMLButtonElement>('[data-room-resume]')) {
    made.disabled = !room.canResume()
  }
}

/** A guest of the phones around waits for somebody whose line is gone; its own may be as well. */
const mayReconnect = (): boolean =>
  !onlineOwnsRoom() &&
  !room.host &&
  room.state === 'paused' &&
  room.pauseReason === 'connection' &&
  !(room.players.length && room.players.every(({ connected }) => connected)) &&
  canReconnect()

/** Without its host there is no match, and maybe no room any more. */
export const hostIsGone = (): boolean => mayReconnect() && !room.players[0]?.connected

export function hostGoneText(): string {
  if (nearby.returning) return tx(TEXTS.returning)
  if (nearby.error) return tx(nearby.error)
  const name = room.players[0]?.profile?.name ?? 'Host'
  return tx({
    de: `Die Verbindung zu ${name} ist weg. Versuche es noch einmal oder verlass den Raum.`,
    en: `The connection to ${name} is gone. Try again or leave the room.`,
  })
}

function statusOf({ connected, hidden, ready }: RoomPlayer): ['lost' | 'ready' | '', string] {
  if (!connected) return ['lost', tx(TEXTS.lost)]
  if (hidden) return ['lost', tx(TEXTS.away)]
  return ready || room.state !== 'lobby' ? ['ready', `✓ ${tx(TEXTS.ready)}`] : ['', tx(TEXTS.notReady)]
}

function roster(): string {
  const rows = room.players.map((player, seat) => {
    const { id, profile } = player
    const [cls, status] = statusOf(player)
    const name = profile ? esc(profile.name) : tx(TEXTS.connecting)
    const own = id === room.playerId ? ` · ${tx(TEXTS.you)}` : ''
    const mood = cls === 'ready' ? 'excited' : cls === 'lost' ? 'sad' : 'happy'
    const face = profile ? `<img src="${esc(cardFace(profile, mood))}" alt="">` : ''
    return `<li class="${cls}" style="--seat:${SEAT_LIGHTS[seat]}"><i>${face}</i>
      <b>${seat + 1}. ${name}${own}</b><small>${status}</small></li>`
  })
  return rows.length ? `<ol>${rows.join('')}</ol>` : ''
}

/** Ends the match for all, once the player is sure. */
function askToAbort(then = () => {}): void {
  const abort = () => {
    window.__petLocalAbort05 = now()
    // Over the internet it ends for all when one leaves, even if the others can't be reached
    if (onlineOwnsRoom()) leaveRoom()
    // Without its host there is nothing to wait for in this room
    else if (!room.abort()) closeRoom()
    then()
  }
  dlg({
    title: tx(TEXTS.abortAsk),
    text: tx(TEXTS.abortText),
    btns: [
      // The usual word for no would read like a yes here
      { label: tx(TEXTS.playOn), cls: 'ghost' },
      { label: tx(TEXTS.abort), answer: 'final', cb: abort },
    ],
  })
}

function leave(): void {
  if (onlineOwnsRoom()) leaveRoom()
  // Nobody should wait for a phone that has left for good
  else if (isOn() && !hostIsGone()) askToAbort(closeRoom)
  else closeRoom()
}

/** Before there is a room, or when it may be gone, closing the panel gives up on it. */
function close(): void {
  if (['idle', 'creating', 'joining'].includes(room.state) || (hostIsGone() && !isOn())) leave()
  closePanel()
}

const ACTS: Readonly<Record<string, (word: string) => void>> = {
  ...local.NEARBY_ACTS,
  close,
  back: closePanel,
  open: renderPanel,
  resume() {
    if (room.resume()) closePanel()
  },
  abort: () => askToAbort(),
  rematch() {
    if (room.rematch() && roomRun()) asRoom(closeGame)
  },
  leave,
}

/** A match that has begun and has no result yet. */
const isOn = () => room.runs() || (room.state === 'paused' && room.view !== null && !room.result)

function step(online: boolean): Pair | string {
  if (hostIsGone()) return esc(hostGoneText())
  if (isOn()) return room.state === 'paused' ? TEXTS.paused : online ? TEXTS.online : TEXTS.nearby
  if (room.state === 'result') return room.host ? '' : TEXTS.waits
  if (room.state === 'idle') return canReconnect() && !nearby.error ? TEXTS.missed : TEXTS.nearby
  return local.nextStep()
}

function acts(): string {
  if (hostIsGone()) return local.reconnectButton()
  const reconnect = mayReconnect() ? local.reconnectButton('ghost') : ''
  if (isOn()) {
    const next = room.host && room.state === 'paused' ? resumeButton() : ''
    return `${next}${local.button('back', TEXTS.back, next ? '' : 'mint')}${reconnect}
      ${local.button('abort', TEXTS.abort, 'ghost')}`
  }
  if (room.state !== 'result') return local.lobbyActs()
  return `${room.host ? local.button('rematch', TEXTS.rematch, 'mint') : ''}${local.button('back', TEXTS.outcome, '')}`
}

/** Once nobody has opened the door, leaving is what comes next. */
const leaveButton = () => local.button('leave', TEXTS.leave, hostIsGone() && nearby.error ? 'mint' : 'ghost')

/** What can be done while the match is held, for the card that lies over the game. */
export function pauseActs(): string {
  if (hostIsGone()) return local.reconnectButton() + leaveButton()
  const open = local.button('open', TEXTS.open, 'ghost')
  return open + (room.host ? resumeButton() : '') + (mayReconnect() ? local.reconnectButton('ghost') : '')
}

function markup(online: boolean): Record<(typeof PARTS)[number], string> {
  const said = step(online)
  return {
    head: `<h2>${tx(TEXTS.title)}</h2><button type="button" class="chip" data-act="close" aria-label="${tx(TEXTS.close)}">×</button>`,
    step: said && `<p>${typeof said === 'string' ? said : tx(said)}</p>`,
    error: nearby.error && !hostIsGone() ? `<p>${tx(nearby.error)}</p>` : '',
    knock: local.knocking(),
    roster: roster(),
    invite: local.invite(),
    enter: local.entrance(),
    game: local.choice(),
    acts: room.state === 'idle' ? '' : acts() + leaveButton(),
  }
}

/** A button of the room was pressed, in the panel or on the card over the game. */
export function press({ target }: MouseEvent): void {
  const pressed = (target as Element).closest<HTMLElement>('[data-act]')
  const [act, ...word] = pressed?.dataset.act?.split(' ') ?? []
  own(ACTS, act)?.(word.join(' '))
}

function frame(online: boolean): HTMLElement {
  const label = tx(online ? TEXTS.onlineLabel : TEXTS.label)
  const layer = h(
    'section',
    { id: 'room007-panel', role: 'dialog', 'aria-modal': 'true', 'aria-label': label, tabindex: '-1' },
    `<div class="card">${PARTS.map(part => `<div class="${part}"${part === 'step' ? ' role="status"' : ''}></div>`).join('')}</div>`,
  )
  layer.onclick = press
  drawn.clear()
  $('#app')!.append(layer)
  return layer
}

/** Shows who plays, and what comes next. An online room without a running match leads back to where players meet. */
export function renderPanel(): void {
  const online = onlineOwnsRoom()
  if (online && !isOn()) {
    closePanel()
    leaveRoom()
    return
  }
  const before = panel()
  const layer = before ?? frame(online)
  const waits = !before || document.activeElement === layer
  keepFocus(layer, () => {
    for (const [part, html] of Object.entries(markup(online)) as [(typeof PARTS)[number], string][]) {
      if (drawn.get(part) === html) continue
      drawn.set(part, html)
      layer.querySelector(`.card > .${part}`)!.innerHTML = html
    }
  })
  updateResume()
  if (waits || document.activeElement === document.body) focusNext(layer)
}

/** The keyboard is where it goes on; while there is only waiting, no key may leave the room. */
function focusNext(layer: HTMLElement): void {
  const next =
    layer.querySelector<HTMLElement>('.btn.mint:not(:disabled)') ??
    layer.querySelector<HTMLElement>('.btn:not(:disabled, [data-act=leave])')
  ;(next ?? layer).focus({ preventScroll: true })
}

export function install(): void {
  closeOnBack('room panel', { isOpen: panelIsOpen, close })
  nearbyChanged.on(() => {
    if (panelIsOpen()) renderPanel()
  })
}
