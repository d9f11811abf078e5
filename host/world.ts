/*
 * Loads the stored world once, builds the server and the road on it, and serves each window
 * through its own message port. Every message is carried out and then asks for a store; a timer
 * ticks the server in between. Ticks store nothing themselves, so what they change is written
 * after the next message.
 */
import { RULE_VERSION } from '../src/online/rule-version'
import { openLink } from './server/accounts'
import type { Plug } from './server/lines'
import { announce } from './server/notices'
import { newWorld } from './server/records'
import { OpenRoad } from './server/road'
import { GameServer } from './server/server'
import type { FromWorld, ToWorld } from './world-port'

/**
 * The world that all windows of a browser share: one game server, and the road to it. It runs in a shared worker, and
 * goes on where it was when the last window closes and another opens.
 */

const KEPT = 'world'

const wish = <T>(request: IDBRequest<T>) =>
  new Promise<T>((done, failed) => {
    request.onsuccess = () => done(request.result)
    request.onerror = () => failed(request.error)
  })

async function openShelf(): Promise<IDBDatabase> {
  // Opened without a version, so the upgrade runs only when the database is first made; another
  // store would need a version number.
  const opening = indexedDB.open('zibbo-host')
  opening.onupgradeneeded = () => opening.result.createObjectStore(KEPT)
  return wish(opening)
}

const shelf = openShelf()
/**
 * A new transaction each time, since IndexedDB ends one by itself once no request is pending.
 */
const onShelf = async (mode: IDBTransactionMode) => (await shelf).transaction(KEPT, mode).objectStore(KEPT)

async function build() {
  const kept = await wish((await onShelf('readonly')).get(KEPT))
  // On the first run nothing is kept and the new world stands; later its empty fields only fill in
  // what the stored copy lacks.
  const world = { ...newWorld(), ...kept?.world }
  const tokens: Map<string, string> = kept?.tokens ?? new Map()
  const server = new GameServer({ world, ruleVersion: RULE_VERSION })
  return { world, tokens, server, road: new OpenRoad(server, tokens) }
}

const built = build()
setInterval(async () => (await built).server.tick(), 250)

let isStoring = false

/** Stores everything a moment later, once for all that happens until then. */
function store(): void {
  if (isStoring) return
  isStoring = true
  setTimeout(async () => {
    // Cleared before the write, so a message that comes during it plans another. Messages at 0, 40
    // and 90 ms share one write at 100.
    isStoring = false
    const { world, tokens } = await built
    await wish((await onShelf('readwrite')).put({ world, tokens }, KEPT))
  }, 100)
}

/** In this world everybody opens a letter at once, and takes the password already typed. */
function openLetters(server: GameServer, password: string): number {
  return [...server.world.letters].filter(({ link }) => openLink(server, link, password)).length
}

async function serve(port: MessagePort): Promise<void> {
  const { server, road } = await built
  const plugs = new Map<number, Plug>()
  const tell = (message: FromWorld) => port.postMessage(message)
  const leave = () => {
    for (const plug of plugs.values()) plug.close()
  }
  // Messages sent while the world was loading wait in the port until this handler is set.
  port.onmessage = ({ data }: MessageEvent<ToWorld>) => {
    // The window holds this lock as long as it lives, so `leave` runs only when it is gone.
    if (data.kind === 'here') navigator.locks.request(data.lock, leave)
    if (data.kind === 'ask') {
      const { n, key, method, path, body } = data
      road.ask(key, method, path, body, answer => tell({ kind: 'answer', n, answer }))
      const { password } = body as { password?: unknown }
      // Comes after `road.ask`, which runs the server at once even when the answer is late, so the
      // letter is already there.
      if (path === '/v1/auth/register' && typeof password === 'string') openLetters(server, password)
    }
    if (data.kind === 'open')
      plugs.set(
        data.n,
        road.open(data.key, event => tell({ kind: 'event', n: data.n, event })),
      )
    if (data.kind === 'send') plugs.get(data.n)?.send(data.frame)
    if (data.kind === 'close') plugs.get(data.n)?.close()
    if (data.kind === 'trouble') road.meet(data.trouble)
    if (data.kind === 'end-sessions') server.endSessions(() => true)
    if (data.kind === 'open-letters') openLetters(server, data.password)
    if (data.kind === 'announce') announce(server, data)
    store()
  }
  port.start()
}

Object.assign(globalThis, {
  onconnect: ({ ports: [port] }: MessageEvent) => void serve(port),
})
