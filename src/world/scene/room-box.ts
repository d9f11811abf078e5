import { type Box, GEO, type LayerPlace, layerPlace, type Point } from '../model/geometry'

/** What the page leaves for the room of a house. */
export interface RoomBox extends Box {
  /** Scale of the room's small things. */
  s: number
  /** Pixels per scene unit, as the furniture measures them. */
  pixelScale: number
  wide: boolean
  /** The lower left corner of the round buttons that lie over the wall. */
  buttons: Point
  /** The part of a low wall that no bar covers. */
  free?: [from: number, to: number]
}

/** On a large screen the furniture grows along; a phone has the size that it was made for. */
const enlarged = (w: number, h: number, [usualW, usualH]: readonly [number, number]) =>
  Math.max(1, Math.min(w / usualW, h / usualH))

const NO_BUTTONS: Point = { x: Number.POSITIVE_INFINITY, y: 0 }

function wallButtons({ k, ox, oy }: LayerPlace): Point {
  const box = document.getElementById('corner')?.getBoundingClientRect()
  return box?.width ? { x: (box.left - 6 - ox) / k, y: (box.bottom + 6 - oy) / k } : NO_BUTTONS
}

/** Held sideways, the room fills what the bars leave of the stage. */
function wideGeometry(): RoomBox | null {
  const place = GEO.quer ? layerPlace('bgart') : null
  if (!place) return null
  const { k, ox, oy, stage } = place
  const chips = [...document.querySelectorAll('#scr-home .w6chip[data-a]')]
    .map(chip => chip.getBoundingClientRect())
    .filter(chip => chip.width)
  const rowBelow = !chips.length || Math.max(...chips.map(chip => chip.bottom)) >= stage.bottom - 80
  const nav = document.getElementById('nav')?.getBoundingClientRect()
  const rail = nav && nav.height > 2 * nav.width && nav.left < stage.left + stage.width / 2 ? nav.right : 0
  const left = Math.max(stage.left, rail) + 12
  const [right, top] = [stage.right - 12, stage.top + 4]
  const bottom = stage.bottom - (rowBelow ? 72 : 12)
  const [w, h] = [(right - left) / k, (bottom - top) / k]
  if (w < 300 || h < 100) return null
  const s = Math.min(w / 900, h / 800)
  const bars = document.getElementById('stats')?.getBoundingClientRect()
  const plate = document.getElementById('petidentity007')?.parentElement?.getBoundingClientRect()
  // On a small screen the bars are a card before the wall, on a large one a low row above it
  const covered = bars && bars.bottom - top > 0.25 * (bottom - top) ? bars.right : left
  const free: [number, number] = [(covered - ox) / k, ((plate?.left ?? right) - ox) / k]
  const pixelScale = k / enlarged(right - left, bottom - top, [900, 400])
  return {
    x: (left - ox) / k,
    y: (top - oy) / k,
    w,
    h,
    s,
    pixelScale,
    wide: true,
    free,
    buttons: wallButtons(place),
  }
}

/** The plain room, in the proportions of its canvas. */
function baseGeometry(k: number): RoomBox {
  const high = Math.max(120, Math.min(760, GEO.y1) - GEO.y0 - 150 / k)
  const s = Math.min(Math.max(180, GEO.w - 32 / k) / 900, high / 1200)
  return {
    x: GEO.x0 + (GEO.w - 900 * s) / 2,
    y: GEO.y0 + (high - 1200 * s) / 2,
    w: 900 * s,
    h: 1200 * s,
    s,
    pixelScale: k,
    wide: false,
    buttons: NO_BUTTONS,
  }
}

/** Held upright, the room begins below the need bars and ends above the area buttons. */
function freeWall(k: number): [top: number, bottom: number, buttons: Point] {
  const place = layerPlace('bgart')
  if (!place) return [GEO.y0 + 38 / k, GEO.y1 - 58 / k, NO_BUTTONS]
  const bars = document.getElementById('stats')?.getBoundingClientRect().bottom ?? 0
  const top = Math.max(place.stage.top + 38, bars - 44)
  return [(top - place.oy) / place.k, (place.stage.bottom - 70 - place.oy) / place.k, wallButtons(place)]
}

export function roomBox(): RoomBox {
  const wide = wideGeometry()
  if (wide) return wide
  const k = Math.max(0.1, GEO.k || 1)
  const [top, bottom, buttons] = freeWall(k)
  const [w, h] = [GEO.w - 16 / k, bottom - top]
  if (GEO.quer || w <= 180 || h <= 180) return baseGeometry(k)
  const s = Math.min(w / 900, h / 800)
  const pixelScale = k / enlarged(w * k, h * k, [440, 720])
  return { x: GEO.x0 + 8 / k, y: top, w, h, s, pixelScale, wide: false, buttons }
}
