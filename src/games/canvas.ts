import { PetArt } from '../art/painted/pictures'
import { $ } from '../core/dom'
import type { GameDef } from './catalogue'
import { GAMES } from './catalogue'
import { cur, type GameRun, type PointerKind } from './run'

/** The finger or the mouse on the canvas, in pixels of the page from its corner. */
export const pt = { down: false, x: 0, y: 0 }

export let ctx: CanvasRenderingContext2D | null = null

/** How many pixels of the buffer a pixel of the page gets. */
export function canvasScale({ dprCap }: Pick<GameDef, 'dprCap'>): number {
  const ratio = globalThis.devicePixelRatio || 1
  return dprCap && dprCap > 0 && Number.isFinite(dprCap) ? Math.min(ratio, dprCap) : ratio
}

/** The same for the open game: sizes of words and lines on its canvas are multiples of it. */
export const canvasUnit = (): number => (cur ? canvasScale(GAMES[cur.id]) : 1)

export const gameCanvas = () => $<HTMLCanvasElement>('#gamecanvas')

function sizeBuffer(canvas: HTMLCanvasElement, area: HTMLElement, game: GameDef): boolean {
  const scale = canvasScale(game)
  const width = Math.max(1, Math.floor(area.clientWidth * scale))
  const height = Math.max(1, Math.floor(area.clientHeight * scale))
  if (canvas.width === width && canvas.height === height) return false
  Object.assign(canvas, { width, height })
  return true
}

/** Brings the canvas to the size of the game area, as after a turn of the phone; true when it was drawn anew. */
export function fitCanvas(): boolean {
  const canvas = gameCanvas()
  const area = $('#gamearea')
  const game = cur && GAMES[cur.id]
  if (!canvas || !game?.canvas || !area?.clientWidth || !area.clientHeight) return false
  if (!sizeBuffer(canvas, area, game)) return false
  if (ctx) cur?.impl?.draw?.(cur, ctx, canvas)
  return true
}

/** While the start card is read, the canvas gets its size, and the place below it its picture. */
export async function prepareCanvas({ id }: GameRun): Promise<void> {
  const canvas = gameCanvas()
  const area = $('#gamearea')
  if (canvas && area) sizeBuffer(canvas, area, GAMES[id])
  const place = await PetArt.load(`game-${id}-scene`)
  await place?.decode().catch(() => {})
}

export function ptXY(event: PointerEvent): void {
  const { left, top } = (event.currentTarget as Element).getBoundingClientRect()
  pt.x = event.clientX - left
  pt.y = event.clientY - top
}

/** Gets the canvas ready for a round, and tells the game of every finger at once. */
export function startCanvas(): void {
  const canvas = gameCanvas()!
  Object.assign(pt, { down: false, x: 0, y: 0 })
  ctx = null
  fitCanvas()
  ctx = canvas.getContext('2d')
  const tell = (kind: PointerKind) => cur?.state === 'play' && cur.impl?.pointer?.(kind, pt.x, pt.y, cur)
  // The first finger plays: a second one, or the heel of the hand, must not pull away what it leads
  let leading: number | null = null
  const isOther = ({ pointerId }: PointerEvent) => leading !== null && pointerId !== leading
  canvas.onpointerdown = event => {
    if (isOther(event) && !cur?.impl?.taps) return
    leading ??= event.pointerId
    pt.down = true
    ptXY(event)
    tell('down')
    try {
      canvas.setPointerCapture(event.pointerId)
    } catch {
      // The finger is gone already
    }
  }
  // The browser would take a quick wipe for a scroll, and swallow the next tap to stop it
  canvas.addEventListener('touchstart', event => event.cancelable && event.preventDefault(), {
    passive: false,
  })
  canvas.onpointermove = event => {
    if (isOther(event)) return
    // A finger that is still there takes over
    if (event.buttons) {
      leading = event.pointerId
      pt.down = true
    }
    ptXY(event)
    tell('move')
  }
  canvas.onpointerup = canvas.onpointercancel = event => {
    if (isOther(event)) return
    leading = null
    pt.down = false
    tell('up')
  }
}
