import { $ } from '../core/dom'
import { wantsLessMotion } from '../core/motion'
import { clamp, numberOr } from '../core/numbers'
import { now } from '../core/time'
import { sideways } from '../shell/layout'
import { scr } from '../shell/ui'
import { GEO } from '../world/model/geometry'

/** How far each layer of the scene goes along when the phone is tilted: what is far moves least. */
const LAYERS = [
  ['land', 1],
  ['garden', 1],
  ['glowfx', 1],
  ['wildlife', 1],
  ['stars', 0.35],
  ['decor', 2.4],
  ['fgart', 1.8],
] as const

const ON_THE_LAND: readonly string[] = ['land', 'garden', 'glowfx', 'wildlife']

const GAP = 80
const EASE = 0.07
const STILL = 0.05

/** In pixels: where the scene is, and where the tilt wants it. */
const tilt = { x: 0, y: 0, toX: 0, toY: 0, moves: false, at: 0 }

/** The land has no spare rim: on the side that it leaves, it stretches a little. */
const stretched = (by: number, size: number) => 1 + (2 * Math.abs(by)) / Math.max(1, size)

/** How far sun and moon go along. */
const SUN_SHARE = 0.35

/** How far they keep back from the land on whose sky they are painted, in pixels. */
const kept = { slot: null as Element | null, x: 0, y: 0 }

/** Moving them within it paints the whole land anew, so it waits until there is something to see. */
function keepSunBack(width: number, height: number): void {
  const light = $('#skybody')
  const slot = $<SVGGElement>('#bgart .w6skybody-slot')
  if (!light || !slot) return
  if (kept.slot !== slot) Object.assign(kept, { slot, x: 0, y: 0 })
  const isPainted = slot.firstChild !== null
  const along = (way: 'x' | 'y', at: string, size: number) => {
    const lean = tilt[way]
    if (!isPainted) return lean * SUN_SHARE
    const scale = stretched(lean, size)
    const place = Number.parseFloat(at) - size / 2
    const wanted = (place + (SUN_SHARE - 1) * lean) / scale - place
    if (Math.abs(wanted - kept[way]) > 1) kept[way] = wanted
    return (place + kept[way]) * scale + lean - place
  }
  const [x, y] = [along('x', light.style.left, width), along('y', light.style.top, height)]
  light.style.translate = `${x.toFixed(2)}px ${y.toFixed(2)}px`
  const back = `${(kept.x / GEO.k).toFixed(1)}px ${(kept.y / GEO.k).toFixed(1)}px`
  if (slot.style.translate !== back) slot.style.translate = back
}

function ease(): void {
  tilt.x += (tilt.toX - tilt.x) * EASE
  tilt.y += (tilt.toY - tilt.y) * EASE
  const { clientWidth = 1, clientHeight = 1 } = $('#stage') ?? {}
  const scale = `${stretched(tilt.x, clientWidth).toFixed(4)} ${stretched(tilt.y, clientHeight).toFixed(4)}`
  for (const [id, share] of LAYERS) {
    const layer = document.getElementById(id)
    if (!layer?.firstChild) continue
    layer.style.translate = `${(tilt.x * share).toFixed(2)}px ${(tilt.y * share).toFixed(2)}px`
    if (ON_THE_LAND.includes(id)) layer.style.scale = scale
  }
  keepSunBack(clientWidth, clientHeight)
  tilt.moves = Math.max(Math.abs(tilt.toX - tilt.x), Math.abs(tilt.toY - tilt.y)) > STILL
  if (tilt.moves) requestAnimationFrame(ease)
}

/** Takes the angles of a tilted phone over, in degrees: sideways, and from front to back. */
export function leanScene(aside: unknown, front: unknown): void {
  const across = clamp(-0.3 * numberOr(aside, 0), -11, 11)
  const along = clamp(-0.14 * (numberOr(front, 45) - 45), -8, 8)
  const lying = sideways()
  ;[tilt.toX, tilt.toY] = lying ? [along, across] : [across, along]
  if (tilt.moves) return
  tilt.moves = true
  requestAnimationFrame(ease)
}

export function install(): void {
  addEventListener(
    'deviceorientation',
    ({ gamma, beta }) => {
      if (gamma === null || document.hidden || scr !== 'home' || wantsLessMotion()) return
      if (now() - tilt.at < GAP) return
      tilt.at = now()
      leanScene(gamma, beta)
    },
    { passive: true },
  )
}
