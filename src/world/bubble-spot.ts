import { clamp } from '../core/numbers'

/** A part of the stage in pixels; heights count from its lower edge upwards. */
export interface Area {
  left: number
  right: number
  low: number
  high: number
}

export interface Size {
  w: number
  h: number
}

/** What must be known to find a place for the pet's words and for the player's answers. */
export interface Surroundings {
  stage: Size
  pet: Area
  /** The size of the bubble, as it is or no wider than that. */
  bubble: (width?: number) => Size
  answers: Size | null
  /** The need bars: a line across the top, or a column on the left. */
  bars: Area | null
  /** The navigation, where it stands upright. */
  nav: Area | null
  /** The round buttons at the side, the buttons of the places, and the open care buttons. */
  sides: readonly Area[]
  places: readonly Area[]
  care: readonly Area[]
  /** Whether the page is broad enough for a question beside the buttons of the places. */
  roomy: boolean
}

export interface Spot {
  /** The middle of the bubble, and how high it stands. */
  x: number
  low: number
  /** The bubble stands below the pet, and points up. */
  under: boolean
  /** It lies over the need bars. */
  over: boolean
  /** No place is free: better no words than a covered button. */
  yields: boolean
  /** It begins right of the buttons of the places. */
  besidePlaces: boolean
  width: number | null
  /** The answers' middle and upper edge. */
  answers: { x: number; high: number } | null
}

const NARROWEST = 120

const level = (a: Area, low: number, high: number, tolerance = 0) =>
  a.low < high - tolerance && a.high > low + tolerance

/** The need bars where they are a line across the top, and where they are a column on the left. */
const barsAcross = ({ bars, stage }: Surroundings) =>
  bars && bars.right - bars.left > stage.w / 2 ? bars : null
const barsColumn = ({ bars, stage }: Surroundings) => (bars && bars.right < stage.w / 2 ? bars : null)

interface Span {
  left: number
  right: number
  over: boolean
  besidePlaces: boolean
}

/** How far a bubble of that size and height may reach to both sides. */
function freeSpan(around: Surroundings, { w, h }: Size, low: number): Span {
  const { stage, answers, nav, sides, places, roomy } = around
  const column = barsColumn(around)
  let right = stage.w - 6
  for (const side of sides)
    if (level(side, low, low + h) && side.right > stage.w / 2) right = Math.min(right, side.left - 6)
  const left = column && level(column, low, low + h) ? column.right + 6 : 6
  if (left > 6 && (right - left < NARROWEST || (stage.w > stage.h && w > right - left))) {
    const start = nav && nav.right > 0 && nav.left < stage.w / 2 ? nav.right + 6 : 6
    return { left: start, right, over: true, besidePlaces: false }
  }
  if (answers && stage.w > stage.h && roomy) {
    const row = places.filter(place => level(place, low - 4, low + h + 4) && place.left < stage.w / 2)
    const end = Math.max(...row.map(place => place.right + 6))
    if (row.length && right - end >= NARROWEST) return { left: end, right, over: false, besidePlaces: true }
  }
  return { left, right, over: false, besidePlaces: false }
}

/** The middle of the answers whose upper edge lies at `high`: below the pet, but beside the need bars. */
function answersMiddle(around: Surroundings, { w, h }: Size, high: number): number {
  const { stage, pet, sides } = around
  const column = barsColumn(around)
  let [from, to] = [Math.min(w / 2 + 6, stage.w / 2), Math.max(stage.w / 2, stage.w - w / 2 - 6)]
  if (column && level(column, high - h, high)) {
    let end = stage.w - 6
    for (const side of sides)
      if (level(side, high - h, high) && side.left > stage.w / 2) end = Math.min(end, side.left - 6)
    if (end - column.right - 6 >= w) [from, to] = [column.right + 6 + w / 2, end - w / 2]
  }
  return clamp((pet.left + pet.right) / 2, from, Math.max(from, to))
}

/** Raises a bubble until its answers fit between it and the pet; the less room there is, the closer they stand. */
function aboveAnswers(around: Surroundings, low: number, h: number, highest: number) {
  const { stage, pet, answers } = around
  const least = (distance: number) => pet.high - 8 + distance + answers!.h
  const top = Math.max(4, stage.h - h - 1)
  if (low >= least(10)) return { low, gap: 10, over: false }
  if (low >= least(4)) return { low: Math.max(low, Math.min(least(10), highest - h)), gap: 4, over: false }
  if (least(4) <= top) return { low: least(4), gap: 4, over: true }
  if (barsAcross(around)) return { low, gap: 4, over: false }
  return { low: Math.max(low, Math.min(least(2), top)), gap: 2, over: false }
}

/** The free place for the speech bubble that lies nearest to the pet. */
export function bubbleSpot(around: Surroundings): Spot {
  const { stage, pet, answers, places, care } = around
  let { w, h } = around.bubble()
  const qh = answers?.h ?? 0
  const middle = (pet.left + pet.right) / 2
  const [above, below] = [stage.h - pet.high, pet.low]
  const within = (low: number, least = 8) => clamp(low, least, Math.max(least, stage.h - h - 8))
  const across = barsAcross(around)
  const highest = across ? across.low - 4 : stage.h - 4

  let under = above < h + (answers ? qh + 16 : 10) + 8 && below > above
  let low = within(under ? pet.low - 8 - h : pet.high + (answers ? qh + 16 : 10))
  let yields = false

  /** Where the bubble really lies, and not where the pet's middle would have it. */
  const lies = (area: Area) => {
    const x = clamp(middle, 6 + w / 2, Math.max(6 + w / 2, stage.w - 6 - w / 2))
    return area.left < x + w / 2 && area.right > x - w / 2
  }
  const goUnder = (taken: readonly Area[]) => {
    const at = within(pet.low - 6 - h, 4)
    if (below < h + 10 || taken.some(area => level(area, at, at + h))) return false
    under = true
    low = at
    return true
  }

  if (!under && !answers) {
    const taken = [...places, ...care].filter(lies)
    if (taken.some(area => level(area, low, low + h)) && !goUnder(taken)) {
      const top = Math.max(...taken.map(area => area.high))
      if (stage.h - 6 - top >= h + 4) low = top + 6
      else yields = true
    }
  }

  const split = Boolean(answers) && under && low < qh + 14
  if (split) {
    under = false
    low = within(pet.high + 10)
    if (across && across.low < low + h + 4) low = Math.max(8, across.low - 4 - h)
  }

  const span = freeSpan(around, { w, h }, low)
  const { left, right, besidePlaces } = span
  let { over } = span
  const width = right - left < w ? Math.max(NARROWEST, right - left) : null
  if (width) ({ w, h } = around.bubble(width))
  if (!under && low + h > highest) low = Math.max(8, highest - h)

  let gap = 10
  if (answers && !under && !split) {
    const raised = aboveAnswers(around, low, h, highest)
    ;({ low, gap } = raised)
    over ||= raised.over
  }
  const covered = (at: number) =>
    places.filter(
      place => lies(place) && place.left < right && place.right > left && level(place, at, at + h, 1),
    )
  if (!under && !answers && covered(low).length) {
    const top = (across ? highest : stage.h) - h
    if (top >= 8 && !covered(top).length) low = top
    else if (!goUnder([])) yields = true
  }

  const half = Math.min(w / 2, stage.w / 2 - 6)
  const x = clamp(middle, left + half, Math.max(left + half, right - half))
  const spot = { x, low, under, over, yields, besidePlaces, width }
  if (!answers) return { ...spot, answers: null }

  const high = split ? pet.low - 6 : low - gap
  return { ...spot, answers: { x: answersMiddle(around, answers, high), high } }
}
