import { clamp, d2 } from '../../core/numbers'
import { slot } from '../../core/seams'
import { type AreaId, CORE, GARTENPLAN } from './catalogue'

export interface Box {
  x: number
  y: number
  w: number
  h: number
}

export interface Point {
  x: number
  y: number
}

/** Whether a page of this size lies on its side; the shell fills it. */
export const isSideways = slot((width: number, height: number) => width > height)

/**
 * The part of the core scene that the screen shows now. The long side always spans 760 units, so places keep
 * their numbers when the phone turns. One object, changed in place.
 */
export const GEO = {
  x0: 0,
  y0: 0,
  w: 400,
  h: 760,
  x1: 400,
  y1: 760,
  /** Pixels per unit. */
  k: 1,
  quer: false,
  vw: 390,
  HOR: CORE.HOR,
  CX: CORE.CX,
  CW: CORE.W,
  CH: CORE.H,

  /** Takes the size of the stage over; a page that doesn't know its own yet counts as a common phone. */
  mess(width: number, height: number, quer = isSideways(width, height)) {
    const [vw, vh] = [width || 390, height || 844]
    const k = quer ? Math.max(vw, vh) / CORE.H : Math.max(vw / CORE.W, vh / CORE.H)
    const w = clamp(vw / k, 280, 760)
    const h = clamp(vh / k, 280, 760)
    const x0 = CORE.CX - w / 2
    const y0 = clamp(h < 759.5 ? CORE.HOR - 0.34 * h : 0, 0, CORE.H - h)
    return Object.assign(GEO, { k, w, h, x0, y0, x1: x0 + w, y1: y0 + h, quer, vw })
  },

  /** Every layer of the home scene uses this window, so they all lie on each other. */
  vb: () => [GEO.x0, GEO.y0, GEO.w, GEO.h].map(d2).join(' '),

  /** How far the painted backdrop moves down, so that low stages keep some sky below the bars. */
  skyDrop(area: string): number {
    if (GEO.quer || area === 'innen') return 0
    const bars = area === 'garten' || GEO.vw <= 360 ? 34 : 0
    return clamp(GEO.y0 + bars / GEO.k - 180, 0, GEO.y0)
  },

  /** The pet's foot line, measured from the bottom of the stage. */
  bodenPc: () => `${d2((1 - (CORE.PETY - GEO.y0) / GEO.h) * 100)}%`,

  /** Scattered details are multiplied by this, so that a wide window is not bare. */
  breit: () => GEO.w / CORE.W,
}

/**
 * Where a painted backdrop of that size lies before it drops. It is as high as the core scene, so that the painted
 * land meets what stands on it; where a window is wider than the painting, its edges are mirrored outwards.
 */
export function backdropBox({ width, height }: { width: number; height: number }): Box {
  const scale = Math.max(Math.min(GEO.w, CORE.W) / width, CORE.H / height)
  const [w, h] = [width * scale, height * scale]
  return { x: GEO.x0 + (GEO.w - w) / 2, y: (CORE.H - h) / 2, w, h }
}

/** How a layer of the stage lies on the screen. */
export interface LayerPlace {
  /** Pixels per unit, and the screen place of the scene's origin. */
  k: number
  ox: number
  oy: number
  /** The part of the stage that the navigation leaves free. */
  stage: DOMRect
  /** The bars that lie over it: the navigation, the row of area buttons and the first of them. */
  nav?: DOMRect
  row?: DOMRect
  firstButton?: DOMRect
}

/** Where the first of these layers that is laid out lies; the page fills it, nothing is known without one. */
export const layerPlace = slot((..._layers: string[]): LayerPlace | null => null)

/** Where decorations may stand, in scene units. */
export interface SafeArea extends Box {
  area: AreaId
  x0: number
  x1: number
  y0: number
  y1: number
  cx: number
  cy: number
  railScene: number
  bottomScene: number
}

/** `canonical` gives the same answer on every screen; stored places must not depend on a phone. */
export function outdoorSafeArea(area: AreaId = 'hof', canonical = false): SafeArea {
  const { safeInset, railCss } = GARTENPLAN
  const k = canonical ? 1.1 : Math.max(0.1, GEO.k)
  const view = canonical ? { x0: 29, x1: 371, y0: 312, y1: 654 } : GEO
  const place = canonical ? null : layerPlace('bgart')
  const stageBottom = place ? Math.min(view.y1, (place.stage.bottom - place.oy) / place.k) : view.y1
  const railScene = Math.max(42, railCss / k)
  const bottomScene = canonical ? 7 : GEO.quer ? 30 : Math.max(58, 78 / k)
  const x0 = Math.max(12, view.x0 + safeInset)
  const x1 = Math.min(CORE.W - 12, view.x1 - railScene)
  const y0 = Math.max(CORE.HOR + 14, view.y0 + 12)
  const y1 = Math.min(CORE.H - 12, stageBottom - bottomScene)
  return {
    area,
    x: x0,
    y: y0,
    w: Math.max(180, x1 - x0),
    h: Math.max(150, y1 - y0),
    x0,
    x1,
    y0,
    y1,
    cx: (x0 + x1) / 2,
    cy: (y0 + y1) / 2,
    railScene,
    bottomScene,
  }
}

/** On small phones held sideways the area buttons lie over the garden; this is the free band below them. */
export const gardenRow = slot((): { top: number; bottom: number } | null => null)
