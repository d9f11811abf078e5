/*
 * Links two phones over a shared channel and feeds camera pictures to the page. One side hosts
 * with a `sid` and `nonce`, the other calls out the same pair, and a welcome makes both connected;
 * from then on texts pile up until they are polled. The state, the peer and the search timer
 * change together, mostly through `become`. The camera is separate and sends its next frame only
 * after the last was acknowledged.
 */
import { uuid } from '../src/core/ids'
import type { Air } from './nearby'

interface Signal {
  from: string
  to: string
  kind: 'join' | 'welcome' | 'refused' | 'text' | 'gone'
  [more: string]: unknown
}

/** Nobody has answered by then: there is no host. */
const LONGEST_SEARCH = 3000

/** The phone's radio between two phones. Every call answers at once; what comes later is polled. */
export function liveRadio(air: Air) {
  const own = uuid()
  const bluetoothAlias = own.replaceAll('-', '').slice(0, 12)
  let session = { sid: '', nonce: '' }
  let state = 'disconnected'
  let error = ''
  let peer = ''
  let letters: unknown[] = []
  let search = 0

  const send = (to: string, kind: Signal['kind'], more = {}) =>
    air.postMessage(JSON.stringify({ from: own, to, kind, ...more }))
  const become = (next: string, why = '') => {
    // Any change of state ends the search, so an old timeout can't turn a connection into an
    // error.
    clearTimeout(search)
    state = next
    error = why
  }
  const meet = (other: string) => {
    peer = other
    become('connected')
  }

  const heard: Record<Signal['kind'], (signal: Signal) => void> = {
    join({ from, sid, nonce }) {
      // A call for another session gets no answer, as its real host may be listening on the same
      // channel.
      if (sid !== session.sid || nonce !== session.nonce) return
      // Once a peer is in, the state is 'connected', so a second caller with the right pair is
      // turned away here.
      if (state !== 'hosting') send(from, 'refused')
      else {
        meet(from)
        send(from, 'welcome')
      }
    },
    welcome: ({ from }) => state === 'discovering' && meet(from),
    refused: () => become('error', 'third_peer_rejected'),
    text: ({ from, text }) => from === peer && letters.push(text),
    gone({ from }) {
      if (from !== peer) return
      // The letters stay: what came before the peer left can still be polled.
      peer = ''
      become('disconnected', 'peer_disconnected')
    },
  }
  air.onmessage = ({ data }) => {
    const signal = JSON.parse(data) as Signal
    // An empty `to` is meant for everyone; this is how a joiner reaches a host whose id it doesn't
    // know yet.
    if (signal.from !== own && (signal.to === own || signal.to === '')) heard[signal.kind](signal)
  }

  const status = () =>
    JSON.stringify({
      schema: 2,
      state,
      error,
      connected: state === 'connected',
      codeReady: state === 'hosting',
      transport: 'wifi-direct',
      bluetoothAlias,
      bluetoothPsm: 200,
      wifiEnabled: true,
      bluetoothEnabled: true,
      locationEnabled: true,
      nearbyGranted: true,
    })

  const close = () => {
    // This must go out before `peer` is emptied, or the other side would not learn of the end.
    if (peer) send(peer, 'gone')
    peer = ''
    letters = []
    become('disconnected')
  }
  addEventListener('pagehide', close)

  return {
    liveHost(sid: string, nonce: string) {
      close()
      session = { sid, nonce }
      become('hosting')
      return status()
    },
    liveJoin(target: string) {
      close()
      const { sid, nonce } = JSON.parse(target)
      become('discovering')
      send('', 'join', { sid, nonce })
      // Set after `become`, which would clear it. The last two arguments are handed to `become`
      // when the time is up.
      search = window.setTimeout(become, LONGEST_SEARCH, 'error', 'connect_timeout')
      return true
    },
    liveSend(text: string) {
      if (peer) send(peer, 'text', { text })
      return peer !== ''
    },
    liveClose: close,
    liveStatus: status,
    livePoll: () => (letters.length ? JSON.stringify(letters.splice(0)) : ''),
    liveClipboardText: () => '',
    openLiveSettings: () => true,
  }
}

/** The app's own camera. What lies before it is put there with `phone.show(picture)`, by the picture's address. */
export function qrCamera() {
  let before = ''
  let isSeen = true
  let timer = 0
  // The page's function is looked up at each call, so it has to exist by the time a frame or state
  // is told.
  const tell = (name: string, ...told: unknown[]) =>
    (window as unknown as Record<string, (...given: unknown[]) => void>)[name](...told)

  async function picture(): Promise<string> {
    const canvas = document.createElement('canvas')
    canvas.width = canvas.height = 480
    const ctx = canvas.getContext('2d')!
    ctx.fillStyle = '#998'
    ctx.fillRect(0, 0, 480, 480)
    if (before) {
      const image = new Image()
      image.src = before
      await image.decode()
      // The picture keeps a border of 60 pixels on each side: 60 + 360 + 60 = 480.
      ctx.drawImage(image, 60, 60, 360, 360)
    }
    return canvas.toDataURL('image/jpeg', 0.8).split(',')[1]
  }

  return {
    show(address: string) {
      before = address
    },
    camera: {
      startQrCamera007(id: string) {
        isSeen = true
        timer = window.setInterval(async () => {
          if (!isSeen) return
          // Lowered before the picture is drawn, so that a slow drawing doesn't let the next tick
          // start another.
          isSeen = false
          tell('__nativeQrFrame007', id, await picture())
        }, 200)
        // Told from a timer, so the page has the return value before it hears 'ready'.
        setTimeout(() => tell('__nativeQrState007', id, 'ready', '{}'))
        return true
      },
      stopQrCamera007: () => clearInterval(timer),
      ackQrCamera007() {
        isSeen = true
      },
    },
  }
}
