/*
 * Shows a match from joining until it begins, is left or ends. Joining reads the match, draws the
 * waiting view, remembers it as the one shown and only then connects. From there the events of the
 * transport drive everything: snapshots hand the match over to whoever plays it, confirm readiness
 * and update faces and status line, while a result leads back to the lobby. The remembered match
 * is the shared state; it is dropped whenever the view changes, and events that find none leave
 * the panel alone.
 */
import { petSVG } from '../../art/pet/pet'
import { h } from '../../core/dom'
import { isPlainMap, type PlainMap } from '../../core/numbers'
import { slot } from '../../core/seams'
import { type Pair, tx } from '../../core/texts'
import { isGame } from '../../games/catalogue'
import { gameIcon } from '../../games/game-page'
import { safeProfile } from '../../multi/room-protocol'
import { fitPortrait } from '../../shell/portrait-frame'
import { PetOnlineTransport } from '../channel'
import { paragraph } from '../controls'
import { gameName } from '../game-name'
import { type OnlineEvent, OnlineFailure, PetOnlineIdentity } from '../identity'
import { isPlayedHere } from '../matches/links'
import { button, message, panel, reset, run, section, tellNotice, viewLeft, views, watchView } from './frame'

const TEXTS = {
  title: { de: 'Deine Partie', en: 'Your match' },
  wait: {
    de: 'Warte einen Moment: Es geht von selbst los, sobald alle da sind.',
    en: 'Wait a moment: it starts by itself as soon as everybody is here.',
  },
  leave: { de: 'Partie verlassen', en: 'Leave match' },
  over: { de: 'Diese Partie ist bereits beendet.', en: 'This match has already ended.' },
  ended: { de: 'Die Partie wurde beendet.', en: 'The match has ended.' },
  again: { de: 'Verbinde deine Partie erneut …', en: 'Reconnecting your match …' },
  away: {
    de: 'Partie pausiert. Bei deiner Rückkehr wird erneut verbunden.',
    en: 'Match paused. Reconnecting when you return.',
  },
  waits: {
    de: 'Verbindung unterbrochen. Die Partie wartet.',
    en: 'Connection interrupted. The match is waiting.',
  },
  soon: { de: 'Gleich geht es los …', en: 'Starting soon …' },
  ready: { de: 'Warte auf die Bereitschaftsbestätigungen.', en: 'Waiting for ready confirmations.' },
  connected: { de: 'Online verbunden', en: 'Online connected' },
} satisfies Record<string, Pair>

/** Takes a match over as soon as it begins; the matches over the internet fill it. */
export const takeMatch = slot(async (_snapshot: OnlineEvent): Promise<unknown> => false)

/** Tells the player why a match could not begin; the matches over the internet fill it. */
export const matchFailed = slot((_failure: unknown): void => {})

/** The match that the panel shows, until it begins. */
let shown: { matchId: string; mode: string; saidReady: boolean; faces: HTMLElement } | null = null

/**
 * Without an id it asks whether any match is shown, with one whether it is that match.
 */
export const matchIsShown = (matchId?: string): boolean =>
  shown !== null && (matchId === undefined || shown.matchId === matchId)

/** What the server knows of a match; nothing of one that it has forgotten. */
async function read(matchId: string): Promise<PlainMap> {
  try {
    const { match } = await PetOnlineIdentity.request(
      'GET',
      `/v1/online/matches/${encodeURIComponent(matchId)}`,
    )
    return isPlainMap(match) ? match : {}
  } catch (failure) {
    // A match that the server doesn't find counts as aborted, so `join` reports it as over. Other
    // failures go on to the caller.
    if (failure instanceof OnlineFailure && failure.status === 404) return { status: 'aborted' }
    throw failure
  }
}

/** Shows a match and joins it. Until it is known to stand, the view before stays: from there it can be tried again. */
async function join(matchId: string): Promise<void> {
  const isShown = watchView()
  const { status, mode } = await read(matchId)
  if (!isShown()) return
  if (status === 'ended' || status === 'aborted') {
    message(tx(TEXTS.over))
    return
  }
  // Must come before the two steps that follow from it: it takes the class `is-match` away, and it
  // fires `viewLeft`, whose listener sets `shown` to null. Done later, it would undo both.
  reset()
  panel?.root.classList.add('is-match')
  const card = section(tx(TEXTS.title))
  card.querySelector('h2')!.append(nameplate(mode))
  card.append(paragraph(tx(TEXTS.wait)))
  const faces = h('div', { cls: 'online-faces' })
  // Set before connecting, so that the first snapshot already finds the match it belongs to.
  shown = { matchId, mode: String(mode), saidReady: false, faces }
  const leave = async () => {
    await PetOnlineTransport.leave()
    await views.play()
  }
  card.append(faces, button(tx(TEXTS.leave), leave, 'ghost'))
  PetOnlineTransport.connect(matchId)
}

/** The game as the hall shows it. */
function nameplate(mode: unknown): HTMLElement {
  // A mode that isn't in the catalogue gets its name without an icon.
  const plate = h('span', { cls: 'online-game' }, isGame(mode) ? gameIcon(mode) : '')
  plate.append(gameName(mode))
  return plate
}

/** It is over before it has begun: whoever waited can look for another one. */
function goBack(game: string): void {
  // The lobby begins with a reset, which wipes a plain message; a notice is put back for as long
  // as it lasts. `run` shows a failure of the lobby in the status line, so nobody has to wait for
  // it here.
  tellNotice(tx(TEXTS.ended))
  void run(() => views.play(undefined, game))
}

/** Who is here already, and who is still on the way. */
function drawFaces(faces: HTMLElement, roster: unknown): void {
  const rows = Array.isArray(roster) ? roster.filter(isPlainMap) : []
  // Snapshots may repeat the same roster, so the portraits are drawn again only when a name, a
  // connection or the order changes. If `[["A",true],["B",false]]` turns into one with B
  // connected, all faces are rebuilt.
  const mark = JSON.stringify(rows.map(({ nickname, connected }) => [nickname, connected]))
  if (faces.dataset.drawn === mark) return
  faces.dataset.drawn = mark
  faces.replaceChildren(
    ...rows.map(({ nickname, connected, pet }, seat) => {
      const { species, appearance } = isPlainMap(pet) ? pet : { species: 'mopsi', appearance: {} }
      // The appearance is spread first, so that the species and the fixed name win over fields of
      // the same name in it. The real nickname stays out of the markup and is set as text below.
      // If no profile results, a plain `mopsi` is drawn.
      const looks = safeProfile({ ...(isPlainMap(appearance) ? appearance : {}), species, name: 'x' })
      const face = h('figure', connected ? {} : { cls: 'is-away' })
      face.innerHTML = petSVG({
        ...(looks ?? { species: 'mopsi', stage: 'kid' }),
        emotion: connected ? 'happy' : 'sleeping',
        uid: `seat-${seat}`,
      })
      const name = h('figcaption')
      name.textContent = String(nickname)
      face.append(name)
      return face
    }),
  )
  for (const drawing of faces.querySelectorAll('svg')) fitPortrait(drawing)
}

function receiveSnapshot(event: OnlineEvent): void {
  // Comes before the check for the panel, because a match can be taken over while the panel is
  // closed or shows something else. While the player is leaving, it isn't taken over any more.
  if (isPlayedHere(event.execution) && !PetOnlineTransport.isLeaving) takeMatch(event).catch(matchFailed)
  if (!panel || !shown || shown.matchId !== event.matchId) return
  const { status, ready, paused, roster } = event
  // Keeps what `ready` returned: after false the next snapshot tries again, after true it isn't
  // said a second time.
  if (status === 'offered' && ready !== true && !shown.saidReady) shown.saidReady = PetOnlineTransport.ready()
  drawFaces(shown.faces, roster)
  // A pause outranks the status. A status other than these two finds no text and counts as
  // connected.
  const text = { countdown: TEXTS.soon, offered: TEXTS.ready }[String(status)]
  message(tx(paused === true ? TEXTS.waits : (text ?? TEXTS.connected)))
}

export function install(): void {
  views.match.fill(join)
  viewLeft.on(() => {
    shown = null
  })
  PetOnlineTransport.on(event => {
    if (event.type === 'snapshot') receiveSnapshot(event)
    if (!panel || !shown) return
    // The mode is read before `shown` is cleared, as the way back needs it. Clearing it at once
    // means that a repeated result finds nothing and doesn't lead back twice.
    if (event.type === 'result' && event.matchId === shown.matchId) {
      const { mode } = shown
      shown = null
      // Whoever leaves it finds back alone
      if (!PetOnlineTransport.isLeaving) goBack(mode)
    }
    // Only `connecting` speaks of a new connection; every other state is told as a pause.
    if (event.type === 'state') message(tx(event.state === 'connecting' ? TEXTS.again : TEXTS.away))
  })
}
