import { $, esc, h } from '../core/dom'
import { tx } from '../core/texts'
import { now } from '../core/time'
import { closeOnBack } from '../shell/back-key'
import { confirmDlg } from '../shell/dialog'
import { leaveRoom, room } from './room'
import './room-panel.css'

const TEXTS = {
  label: { de: 'Spielraum im Internet', en: 'Online game room' },
  title: { de: 'Pfotenrunde · 2–4 Handys', en: 'Paw room · 2–4 phones' },
  online: {
    de: 'Diese Partie läuft über das Internet. Jede Person spielt auf ihrem eigenen Handy.',
    en: 'This match is connected over the internet. Each person plays on their own phone.',
  },
  connecting: { de: 'Verbindung …', en: 'Connecting …' },
  you: { de: 'du', en: 'you' },
  lost: { de: 'Getrennt', en: 'Disconnected' },
  ready: { de: 'Bereit', en: 'Ready' },
  notReady: { de: 'Noch nicht bereit', en: 'Not ready' },
  back: { de: 'Zur Partie', en: 'Back to match' },
  paused: {
    de: 'Die Partie ist für alle pausiert. Der Host kann fortsetzen, sobald alle Handys verbunden und wieder im Vordergrund sind.',
    en: 'The match is paused for everyone. The host can resume once all phones are connected and in the foreground.',
  },
  resume: { de: 'Fortsetzen', en: 'Resume' },
  abort: { de: 'Partie abbrechen', en: 'Abort match' },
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
const closePanel = () => panel()?.remove()

export function button(text: string, cls: string, act: () => void): HTMLButtonElement {
  const made = h('button', { type: 'button', cls: `btn ${cls}` }, esc(text)) as HTMLButtonElement
  made.onclick = act
  return made
}

/** Goes on for all, as soon as all are there; `after` follows when it does. */
export function resumeControl(after: () => void = () => {}): HTMLButtonElement {
  const made = button(tx(TEXTS.resume), 'mint', () => {
    if (room.resume()) after()
  })
  made.dataset.roomResume = ''
  made.disabled = !room.canResume()
  return made
}

export function updateResume(): void {
  for (const made of document.querySelectorAll<HTMLButtonElement>('[data-room-resume]')) {
    made.disabled = !room.canResume()
  }
}

function roster(): HTMLElement {
  const rows = room.players.map(({ id, profile, connected, ready }, seat) => {
    const name = profile ? esc(profile.name) : tx(TEXTS.connecting)
    const own = id === room.playerId ? ` · ${tx(TEXTS.you)}` : ''
    const status = connected ? (ready ? `✓ ${tx(TEXTS.ready)}` : tx(TEXTS.notReady)) : tx(TEXTS.lost)
    return `<li><b>${seat + 1}. ${name}${own}</b><small>${status}</small></li>`
  })
  return h('ol', {}, rows.join(''))
}

function askToAbort(): void {
  confirmDlg(
    tx(TEXTS.abortAsk),
    tx(TEXTS.abortText),
    () => {
      window.__petLocalAbort05 = now()
      room.abort()
    },
    true,
  )
}

/** Shows who plays, and how to go on or to leave. Without a running match it leads back to where players meet. */
export function renderPanel(): void {
  const isPaused = room.state === 'paused'
  if (!room.runs() && !isPaused) {
    closePanel()
    leaveRoom()
    return
  }
  const column = h(
    'div',
    { cls: 'card' },
    `<header><h2>${tx(TEXTS.title)}</h2><button type="button" class="chip" aria-label="${tx(TEXTS.close)}">×</button></header>
      <p>${tx(TEXTS.online)}</p>`,
  )
  column.querySelector<HTMLElement>('.chip')!.onclick = closePanel
  column.append(roster(), button(tx(TEXTS.back), 'mint', closePanel))
  if (isPaused) {
    column.append(h('p', {}, tx(TEXTS.paused)))
    if (room.host) column.append(resumeControl(closePanel))
  }
  column.append(
    button(tx(TEXTS.abort), 'ghost', askToAbort),
    button(tx(TEXTS.leave), 'ghost', () => leaveRoom()),
  )
  const layer =
    panel() ??
    h('section', { id: 'room007-panel', role: 'dialog', 'aria-modal': 'true', 'aria-label': tx(TEXTS.label) })
  const isNew = !layer.isConnected
  layer.replaceChildren(column)
  if (!isNew) return
  document.body.append(layer)
  column.querySelector<HTMLElement>('.btn')?.focus({ preventScroll: true })
}

export function install(): void {
  closeOnBack('room panel', { isOpen: panelIsOpen, close: closePanel })
}
