import type { BuddyBridge } from '../companion/box'
import { startClock } from '../companion/clock'
import { buildSky } from '../companion/lock-sky'
import { BALLOON, CLOUD, CROSS, PADLOCK } from '../companion/signs'
import { letOut, prepare } from '../companion/start'
import { $ } from '../core/dom'
import '../companion/lock.css'

/** The phone's own lock screen around this page. */
interface LockDroid {
  close(): void
  toApp(): void
  vibrate?(ms: number): void
}

declare global {
  interface Window {
    LockDroid?: LockDroid
  }
}

/** In a plain browser nothing lies behind the lock screen. */
const BROWSER: LockDroid = {
  close: () => console.log('close'),
  toApp: () => console.log('toApp'),
}

const droid = window.LockDroid ?? BROWSER

const bridge: BuddyBridge = {
  setPos() {},
  setSize() {},
  openApp: () => droid.toApp(),
  stop: () => droid.close(),
  vibrate: ms => droid.vibrate?.(ms),
}

/** Room for the buttons below the pet: 90, and what the phone keeps free under them. */
const roomForBar = () => Math.max(90, innerHeight - $('#lockbar')!.getBoundingClientRect().top + 16)

for (const [id, drawing] of Object.entries({
  cloud: CLOUD,
  balloon: BALLOON,
  toclose: CROSS,
  tounlock: PADLOCK,
}))
  $(`#${id}`)!.innerHTML = drawing
$('#toclose')!.onclick = () => droid.close()
$('#tounlock')!.onclick = () => droid.toApp()

prepare()
buildSky()
startClock()
letOut({
  mode: 'full',
  bridge,
  metrics: { w: innerWidth, h: innerHeight - roomForBar(), density: 1, bottom: 8 },
})
