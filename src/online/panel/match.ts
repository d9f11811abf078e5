import { petSVG } from '../../art/pet/pet'
import { h } from '../../core/dom'
import { isPlainMap } from '../../core/numbers'
import { slot } from '../../core/seams'
import { type Pair, tx } from '../../core/texts'
import { safeProfile } from '../../multi/room-protocol'
import { PetOnlineTransport } from '../channel'
import { type OnlineEvent, PetOnlineIdentity } from '../identity'
import { button, message, panel, reset, section, view, viewLeft, views } from './frame'

const TEXTS = {
  title: { de: 'Deine Partie', en: 'Your match' },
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

/** Matches that phones play with each other, and fights that the server decides. */
const PLAYED_HERE = ['handset-relay-v1', 'ranked-arena-04-v1']

/** Takes a match over as soon as it begins; the matches over the internet fill it. */
export const takeMatch = slot(async (_snapshot: OnlineEvent): Promise<unknown> => false)

/** Tells the player why a match could not begin; the matches over the internet fill it. */
export const matchFailed = slot((_failure: unknown): void => {})

/** The match that the panel shows, until it begins. */
let shown: { matchId: string; saidReady: boolean; faces: HTMLElement } | null = null

export const matchIsShown = (matchId?: string): boolean =>
  shown !== null && (matchId === undefined || shown.matchId === matchId)

async function join(matchId: string): Promise<void> {
  const own = reset()
  const { match } = await PetOnlineIdentity.request(
    'GET',
    `/v1/online/matches/${encodeURIComponent(matchId)}`,
  )
  if (view !== own || !panel) return
  const status = isPlainMap(match) ? match.status : ''
  if (status === 'ended' || status === 'aborted') {
    message(tx(TEXTS.over))
    return
  }
  panel.root.classList.add('is-match')
  const card = section(tx(TEXTS.title))
  const faces = h('div', { cls: 'online-faces' })
  shown = { matchId, saidReady: false, faces }
  const leave = async () => {
    await PetOnlineTransport.leave()
    await views.play()
  }
  card.append(faces, button(tx(TEXTS.leave), leave, 'ghost'))
  PetOnlineTransport.connect(matchId)
}

/** Who is here already, and who is still on the way. */
function drawFaces(faces: HTMLElement, roster: unknown): void {
  const rows = Array.isArray(roster) ? roster.filter(isPlainMap) : []
  const mark = JSON.stringify(rows.map(({ nickname, connected }) => [nickname, connected]))
  if (faces.dataset.drawn === mark) return
  faces.dataset.drawn = mark
  faces.replaceChildren(
    ...rows.map(({ nickname, connected, pet }, seat) => {
      const { species, appearance } = isPlainMap(pet) ? pet : { species: 'mopsi', appearance: {} }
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
}

function receiveSnapshot(event: OnlineEvent): void {
  if (PLAYED_HERE.includes(String(event.execution)) && !PetOnlineTransport.isLeaving)
    takeMatch(event).catch(matchFailed)
  if (!panel || !shown || shown.matchId !== event.matchId) return
  const { status, ready, paused, roster } = event
  if (status === 'offered' && ready !== true && !shown.saidReady) shown.saidReady = PetOnlineTransport.ready()
  drawFaces(shown.faces, roster)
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
    if (event.type === 'result' && event.matchId === shown.matchId) {
      message(tx(TEXTS.ended))
      shown = null
    }
    if (event.type === 'state') message(tx(event.state === 'connecting' ? TEXTS.again : TEXTS.away))
  })
}
