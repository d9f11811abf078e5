import type { BuddyBridge } from '../companion/box'
import { BALLOON, CLOUD } from '../companion/signs'
import { letOut, prepare } from '../companion/start'
import { $ } from '../core/dom'
import '../companion/overlay.css'

type Droid = BuddyBridge & Required<Pick<BuddyBridge, 'metrics'>>

declare global {
  interface Window {
    /** The phone's small window around this page. */
    Droid?: Droid
    __mockMove?(x: number, y: number): void
  }
}

/** A plain browser has no window that floats; this one thinks that it does. */
const BROWSER: Droid = {
  metrics: () => JSON.stringify({ w: 1080, h: 2340, density: 2.75, bottom: 60 }),
  setPos: (x, y) => window.__mockMove?.(x, y),
  setSize() {},
  openApp: () => console.log('openApp'),
  stop() {},
  vibrate() {},
}

const bridge = window.Droid ?? BROWSER

$('#cloud')!.innerHTML = CLOUD
$('#balloon')!.innerHTML = BALLOON

prepare()
letOut({ mode: 'window', bridge, metrics: JSON.parse(bridge.metrics()) })
