/*
 * Plays short animations over the bed in answer to garden tasks, redraws and the clock. Planting
 * and harvesting play as soon as the task is reported, while watering only sets a flag that a
 * later redraw turns into the passing can. Passing elements are placed over the bed or inside a
 * plot, and once takes them away when their animation ends. Where less motion is wanted, little
 * more than a number or a sound remains.
 */
import { ic } from '../art/icons/interface'
import { gardenCue } from '../audio/sound'
import { $, $$, h } from '../core/dom'
import { wantsLessMotion } from '../core/motion'
import { rnd } from '../core/random'
import { itemIcon } from '../economy/item-icon'
import { dialogIsOpen } from '../shell/dialog'
import { burst, floaty } from '../shell/particles'
import { eachSecond } from '../shell/start'
import { plot as plotSVG } from '../world/scene/painted-layers'
import type { GardenResults } from './actions'
import { gardened, type Task } from './gardening'
import { meadowDrawn } from './meadow'
import { square } from './pictures'
import './meadow-effects.css'

// What a hand in the garden looks like. It plays over the finished bed, and nothing waits for it.

interface Point {
  x: number
  y: number
}

/** The dialog in which it was decided still fades. */
const AFTER_DIALOG = 160

/**
 * Takes strings as well, because notice goes through plot numbers as they stand in the dataset.
 */
const plotAt = (i: number | string) => $(`#garden [data-plot="${i}"]`)

/** The soil of a plot, in pixels of the page. */
function soilOf(plot: Element): Point {
  const { x, y, width, height } = plot.querySelector('.plot-art')!.getBoundingClientRect()
  return { x: x + width / 2, y: y + 0.55 * height }
}

/** Puts something over the bed, at a point of the page. Whoever copies the garden leaves it out. */
function put(cls: string, { x, y }: Point, inside = ''): HTMLElement {
  // Rectangles are measured from the window, but the element is positioned within the layer, so
  // the layer's own corner is subtracted. It has to be appended at the end: the meadow finds the
  // parts of the bed by their index among the layer's children.
  const layer = $('#garden')!
  const { left, top } = layer.getBoundingClientRect()
  const element = h('div', { cls: `passing ${cls}`, style: `left:${x - left}px;top:${y - top}px` }, inside)
  layer.append(element)
  return element
}

/** Plays to the end and is gone; `land` hears of it, unless the player has left. */
async function once(element: HTMLElement, run: Animation, land = () => {}): Promise<void> {
  // A cancelled animation rejects its promise; swallowing that lets the element still be removed.
  // When the player leaves, the meadow empties the layer, so the element is no longer connected
  // and land isn't called.
  await run.finished.catch(() => {})
  if (element.isConnected) land()
  element.remove()
}

const SQUASH = [
  { transform: 'none' },
  { transform: 'scale(1.16, 0.78)' },
  { transform: 'scale(0.93, 1.1)' },
  { transform: 'none' },
]

const squash = (element: Element | null | undefined, delay = 0) =>
  element?.animate(SQUASH, { duration: 420, delay, easing: 'ease-out' })

/** In an arc, as things are thrown: sideways evenly, up slower and down faster. */
function throwTo(picture: string, from: Point, to: Point, delay: number, land: () => void): void {
  const thing = put('thrown', from, `<span>${picture}</span>`)
  // Both halves of the throw share this timing, so they arrive together. The outer element moves
  // sideways, the inner one up and down. The fill keeps the thing at scale 0 until its delay is
  // over.
  const timing = { duration: 620, delay, fill: 'both' } as const
  thing.animate([{ translate: '0' }, { translate: `${to.x - from.x}px` }], timing)
  // The top lies 74 pixels above the higher of the two ends. A target 40 lower gives -74, one 40
  // higher gives -114.
  const peak = Math.min(0, to.y - from.y) - 74
  const flight = thing.firstElementChild!.animate(
    [
      { transform: 'scale(0)', easing: 'cubic-bezier(.2,.7,.5,1)' },
      {
        transform: `translateY(${peak}px) scale(1.1) rotate(-20deg)`,
        offset: 0.45,
        easing: 'cubic-bezier(.5,0,.9,.6)',
      },
      { transform: `translateY(${to.y - from.y}px) scale(0.75) rotate(40deg)` },
    ],
    timing,
  )
  once(thing, flight, land)
}

/** A basket comes, takes everything in and leaves. */
function collect(from: Point, items: readonly string[]): void {
  const { right, bottom } = $('#garden .bed-lip')!.getBoundingClientRect()
  // Just right of the bed, but never closer than 40 pixels to the window's right edge.
  const place = { x: Math.min(right + 26, innerWidth - 40), y: bottom - 4 }
  const [first, gap] = [320, 130]
  // Grows with the number of items, so that the basket outlasts the last throw. With 3 items it is
  // 2210 ms: the last one starts at 580, lands at 1200, and the basket begins to leave at 1950.
  const duration = first + gap * items.length + 1500
  const basket = put('basket', place, square('game-prop-basket', 68))
  const at = (ms: number) => ms / duration
  const stay = basket.animate(
    [
      { transform: 'scale(0)', easing: 'cubic-bezier(.3,1.6,.5,1)' },
      { transform: 'none', offset: at(300) },
      { transform: 'none', offset: at(duration - 260), opacity: 1, easing: 'ease-in' },
      { transform: 'translateY(-26px) scale(0.8)', opacity: 0 },
    ],
    { duration, delay: AFTER_DIALOG, fill: 'both' },
  )
  once(basket, stay)
  items.forEach((item, i) => {
    throwTo(itemIcon(item, 34), from, { x: place.x, y: place.y - 34 }, AFTER_DIALOG + first + gap * i, () => {
      squash(basket.firstElementChild)
      // The total appears once, when the last item lands.
      if (i === items.length - 1) floaty(`+${items.length}`, place.x, place.y - 50)
    })
  })
}

/** The plant that was just there sways, gives what it has, and sinks. */
function picked(i: number, seed: string, items: readonly string[]): void {
  const plot = plotAt(i)
  if (!plot) return
  const from = soilOf(plot)
  if (wantsLessMotion()) {
    floaty(`+${items.length} ${itemIcon(items[0], 30)}`, from.x, from.y - 20)
    return
  }
  // Drawn anew as ripe from the seed in the result, so it doesn't depend on what the plot holds by
  // now.
  const plant = h('span', { cls: 'passing leaving' }, plotSVG('ready', seed, ''))
  plot.querySelector('.plot-art')!.append(plant)
  const sway = [0, -9, 8, -6, 4].map(angle => ({ transform: `rotate(${angle}deg)` }))
  const end = { transform: 'scale(0.5, 0)', opacity: 0 }
  const timing = { duration: 760, delay: AFTER_DIALOG, fill: 'both', easing: 'ease-in-out' } as const
  // Six keyframes without offsets are spread evenly, so the sinking takes the last fifth, about
  // 150 of the 760 ms.
  once(plant, plant.firstElementChild!.animate([...sway, end], timing))
  collect({ x: from.x, y: from.y - 18 }, items)
}

const EARTH = '#7a5340'

/** Seeds fall, the soil gives way and closes over them. */
function planted(i: number): void {
  const plot = plotAt(i)
  if (!plot || wantsLessMotion()) return
  const at = soilOf(plot)
  const hole = put('hole', at)
  const close = [{ transform: 'none' }, { transform: 'none', offset: 0.75 }, { transform: 'scale(1.2, 0)' }]
  // The hole opens without a delay and is gone at 680 ms. The last grain starts at 300 and lands
  // at 640, so it still falls into it.
  once(hole, hole.animate(close, { duration: AFTER_DIALOG + 520, easing: 'ease-in', fill: 'forwards' }))
  for (const [k, x] of [-9, 0, 9].entries()) {
    const grain = put('grain', { x: at.x + x, y: at.y })
    const fall = grain.animate(
      [
        { transform: 'translateY(-70px) rotate(0)', opacity: 0 },
        { opacity: 1, offset: 0.2 },
        { transform: 'translateY(0) rotate(200deg)', opacity: 1 },
      ],
      { duration: 340, delay: AFTER_DIALOG + 70 * k, easing: 'cubic-bezier(.5,0,.9,.6)', fill: 'both' },
    )
    once(grain, fall, () => burst(at.x + x, at.y, EARTH, 5))
  }
  const rise = [{ transform: 'scale(1.3, 0)' }, { transform: 'scale(0.9, 1.25)' }, { transform: 'none' }]
  // The backwards fill holds the new plant flat until 590 ms. Without it the plant would stand
  // there in full before the seeds have fallen.
  const timing = { duration: 380, delay: AFTER_DIALOG + 430, easing: 'ease-out', fill: 'backwards' } as const
  plot.querySelector('.plotplant')?.animate(rise, timing)
}

/** The can passes over the bed, and every plant drinks. */
function pour(): void {
  // The sound comes before the check, so it is heard even where nothing moves.
  gardenCue('water')
  const plots = $$('#garden .plot[data-empty="0"]')
  if (wantsLessMotion() || !plots.length) return
  const { left, right, top } = $('#garden .bed-lip')!.getBoundingClientRect()
  const [from, way, high] = [left + 20, right - left - 40, top - 130]
  const duration = 1900
  const can = put('can', { x: from, y: high }, square('map-detail044-watering-can', 70))
  const path = [
    { transform: 'translateX(10px) rotate(0)', opacity: 0 },
    { transform: 'translateX(20px) rotate(-32deg)', opacity: 1, offset: 0.14 },
    { transform: `translateX(${way + 20}px) rotate(-32deg)`, opacity: 1, offset: 0.88 },
    { transform: `translateX(${way + 30}px) rotate(0)`, opacity: 0 },
  ]
  once(can, can.animate(path, { duration, fill: 'both' }))
  // The moment the can is above x. It has to match the path above, where the tilted stretch runs
  // evenly from 0.14 to 0.88, hence the 0.74: halfway along, that is 1900 × 0.51 = 969 ms.
  const reaches = (x: number) => duration * (0.14 + (0.74 * (x - from)) / way)
  for (let i = 0; i < 26; i++) {
    const x = from + (way * i) / 25
    const drop = put('drop', { x: x + rnd(-7, 7), y: high + 34 })
    const fall = [
      { transform: 'scale(0.5)', opacity: 0 },
      { opacity: 1, offset: 0.1 },
      { transform: `translateY(${rnd(78, 118)}px)`, opacity: 1 },
    ]
    const timing = { duration: 360, delay: reaches(x), easing: 'ease-in', fill: 'both' } as const
    once(drop, drop.animate(fall, timing))
  }
  // The extra 330 ms let the drops, which fall for 360, almost reach the plant before it gives
  // way.
  for (const plot of plots) squash(plot.querySelector('.plotplant'), reaches(soilOf(plot).x) + 330)
}

/** The garden was watered at the well; one sees it when one comes there. */
let fresh = false

/**
 * The compiler can't tie the result to the type of the task, so each cast must fit its branch.
 * Other tasks play nothing.
 */
function played(task: Task, result: GardenResults[Task['type']]): void {
  if (task.type === 'plant') planted(task.index)
  else if (task.type === 'harvest') {
    const { seed, items } = result as GardenResults['harvest']
    picked(task.index, seed, items)
  } else if (task.type === 'seed' || task.type === 'breedFinish') {
    const { seed, quantity } = result as GardenResults['seed' | 'breedFinish']
    // These tasks answer with a number instead of a list, so the seed is repeated: a quantity of 3
    // sends three seeds flying.
    picked(task.index, seed, Array<string>(quantity).fill(seed))
  } else if (task.type === 'water') fresh ||= (result as GardenResults['water']).plots > 0
}

/** The growth of each plot when it was seen last. */
let growth: Record<string, string> = {}

/** A plant that has grown while one looks stretches. */
function notice(isShown: boolean): void {
  const seen = Object.fromEntries(
    $$('#garden .plot[data-empty="0"]').map(({ dataset }) => [dataset.plot!, dataset.growthStage!]),
  )
  if (!wantsLessMotion()) {
    for (const [plot, stage] of Object.entries(seen))
      if (growth[plot] && growth[plot] !== stage && stage !== 'seed')
        squash(plotAt(plot)?.querySelector('.plotplant'))
  }
  growth = seen
  // While a dialog is open or the bed is hidden, the flag stays set and a later redraw tries
  // again.
  if (!isShown || !fresh || dialogIsOpen()) return
  // Cleared before the wait, so that another redraw within the 450 ms doesn't start a second can.
  // The timer looks for a plot again because the player may have left by then.
  fresh = false
  setTimeout(() => $('#garden .plot') && pour(), 450)
}

const CALL = [
  { transform: 'none' },
  { transform: 'scale(1.08, 0.88)', offset: 0.15 },
  { transform: 'translateY(-9px) scale(0.95, 1.08) rotate(-4deg)', offset: 0.38 },
  { transform: 'scale(1.06, 0.92)', offset: 0.6 },
  { transform: 'translateY(-3px) rotate(3deg)', offset: 0.78 },
  { transform: 'none' },
]

let seconds = 0

/** Ripe plants call without a word: every few seconds another one hops. */
function call(): void {
  // The counter stands last in the condition, so it pauses during dialogs. Only every third
  // counted second gets past this line.
  if (wantsLessMotion() || dialogIsOpen() || ++seconds % 3) return
  const ripe = $$('#garden .plot[data-growth-stage="ready"]')
  // At 3, 6 and 9 the quotient is 1, 2 and 3, which takes turns among the ripe plots: two of them
  // give 1, 0, 1. With none ripe the remainder is NaN, nothing is found, and the next line
  // returns.
  const next = ripe[(seconds / 3) % ripe.length]
  if (!next?.checkVisibility()) return
  next.querySelector('.plotplant')?.animate(CALL, { duration: 900, easing: 'ease-out' })
  const { x, y } = soilOf(next)
  twinkle({ x: x + rnd(-18, 18), y: y - 44 })
}

/** A spark that shines up and is gone. */
export function twinkle(at: Point): void {
  // Needs the garden layer in the page, because put places the spark there.
  const spark = put('twinkle', at, ic('fxsparkle'))
  const shine = [
    { transform: 'scale(0) rotate(-40deg)' },
    { transform: 'scale(1.1) rotate(10deg)' },
    { transform: 'scale(0) rotate(50deg)' },
  ]
  once(spark, spark.animate(shine, { duration: 1000, easing: 'ease-in-out' }))
}

export function install(): void {
  gardened.on(played)
  // A null view means the bed isn't on screen. The redraw is still passed on, so that the
  // remembered growth is cleared.
  meadowDrawn.on((_layer, view) => notice(view !== null))
  eachSecond.on(call)
}
