import { PetArt, painting } from '../../art/painted/pictures'
import { $ } from '../../core/dom'
import { clamp, own } from '../../core/numbers'
import { type Pair, tx } from '../../core/texts'
import { gameClosed } from '../games'
import { cur, type GameRun } from '../run'
import { effectAnchor, rigOf } from './anchors'
import './fight-layout.css'

interface BattleMap {
  art: string
  /** Where its ground begins, as a share of its height. */
  floor: number
  name: Pair
}

const MAPS: Readonly<Record<string, BattleMap>> = {
  meadow: { art: 'game-arena-scene', floor: 0.4, name: { de: 'Blumenwiese', en: 'Flower meadow' } },
  lichtung: { art: 'background-lichtung', floor: 0.59, name: { de: 'Waldlichtung', en: 'Forest clearing' } },
  bucht: { art: 'background-bucht', floor: 0.56, name: { de: 'Sandbucht', en: 'Sandy cove' } },
}

/** Where a fighter's feet stand, and how wide it is at most, as shares of the field. */
interface Slot {
  /** The box of the figure, and the uid of its drawing. */
  box: string
  prefix: string
  fx: number
  fy: number
  width: number
  /** It stands at the back, with its card over it. */
  back?: true
}

const FRONT = { fx: 0.25, fy: 0.8, width: 0.46 }
const BACK = { fx: 0.75, fy: 0.68, width: 0.38, back: true } as const

/** Whoever plays at this phone stands in front. */
const duel = (scene: Element): Slot[] =>
  ['A', 'B'].map(side => {
    const box = `ar-${side}`
    const isOwn = scene.querySelector(`.side-A #${box}`)
    return { box, prefix: `ar${side}`, ...(isOwn ? FRONT : BACK) }
  })

const BOSS: readonly Slot[] = [
  { box: 'ar-A', prefix: 'arA', fx: 0.19, fy: 0.8, width: 0.29 },
  { box: 'ar-A2', prefix: 'arAoth', fx: 0.46, fy: 0.78, width: 0.27 },
  { box: 'ar-B', prefix: 'arB', fx: 0.8, fy: 0.67, width: 0.34, back: true },
]

/** Where the ground begins on the screen, as a share of the field. */
const HORIZON = 0.38

interface Feet {
  /** The middle of the feet, and the ground under them. */
  x: number
  y: number
  w: number
}

/** Where a drawn pet touches the ground, on the screen. */
function footBox(root: ParentNode, prefix: string): Feet | null {
  const legs = ['L', 'R'].flatMap(side => {
    const box = root.querySelector(`#${CSS.escape(prefix)}-leg${side}`)?.getBoundingClientRect()
    return box?.width && box.height ? [box] : []
  })
  if (legs.length) {
    const left = Math.min(...legs.map(leg => leg.left))
    const right = Math.max(...legs.map(leg => leg.right))
    return { x: (left + right) / 2, y: Math.max(...legs.map(leg => leg.bottom)), w: right - left }
  }
  const rig = rigOf(root, prefix)?.getBoundingClientRect()
  return rig ? { x: rig.left + rig.width / 2, y: rig.bottom, w: 0.7 * rig.width } : null
}

interface Field {
  width: number
  height: number
}

const px = (value: number) => `${value.toFixed(1)}px`

/** Paints the map so that its ground begins at the horizon, as far as the picture reaches. */
function paintMap(scene: HTMLElement, id: string, field: Field): void {
  const { art, floor, name } = own(MAPS, id) ?? MAPS.meadow
  const surface = scene.querySelector<HTMLElement>('.arena-map')
  const picture = PetArt.record(art)
  if (!surface) return
  const label = scene.querySelector('.arena-place')
  if (label) label.textContent = tx(name)
  if (!picture) return
  const { width, height } = picture
  const scale = Math.max(field.width / width, field.height / height)
  const most = Math.max(0, height - field.height / scale)
  const crop = clamp(height * floor - (HORIZON * field.height) / scale, 0, most)
  const left = (field.width - width * scale) / 2
  Object.assign(surface.style, {
    width: px(field.width),
    height: px(field.height),
    backgroundSize: `${px(width * scale)} ${px(height * scale)}`,
    backgroundPosition: `${px(left)} ${px(-crop * scale)}`,
  })
  if (surface.dataset.art === art) return
  surface.dataset.art = art
  surface.style.backgroundImage = painting(art)
}

interface Standing extends Slot {
  holder: HTMLElement
  card: HTMLElement
  /** How wide it would like to be. */
  full: number
}

const findAll = (scene: HTMLElement, field: Field, slots: readonly Slot[]): Standing[] =>
  slots.flatMap(slot => {
    const holder = scene.querySelector<HTMLElement>(`#${slot.box}`)?.closest<HTMLElement>('.combatant')
    const card = holder?.querySelector<HTMLElement>('.fight-card')
    const full = Math.min(slot.width * field.width, 0.7 * field.height)
    return holder && card ? [{ ...slot, holder, card, full }] : []
  })

/** Where a fighter is drawn, and how large its card is; null while it isn't seen. */
function measure(scene: HTMLElement, { prefix, holder, card }: Standing) {
  const feet = footBox(scene, prefix)
  const rig = rigOf(scene, prefix)?.getBoundingClientRect()
  if (!feet || !rig) return null
  const { offsetWidth: cardWidth, offsetHeight: cardHeight } = card
  return { feet, rig, at: holder.getBoundingClientRect(), cardWidth, cardHeight }
}

type Measures = NonNullable<ReturnType<typeof measure>>

const floorOf = (slot: Slot, { height }: Field, { cardHeight }: Measures) =>
  slot.back ? slot.fy * height : Math.min(slot.fy * height, height - cardHeight - 13)

/** Puts a fighter of the right size on its ground, its wings inside the field, with its card over or under it. */
function place(one: Standing, field: Field, floor: number, measures: Measures): void {
  const { holder, card, fx } = one
  const { feet, rig, at, cardWidth, cardHeight } = measures
  const [footX, footY] = [feet.x - at.left, feet.y - at.top]
  const [wingLeft, wingRight] = [rig.left - at.left, rig.right - at.left]
  const left = clamp(fx * field.width - footX, 4 - wingLeft, field.width - 4 - wingRight)
  Object.assign(holder.style, { left: px(left), top: px(floor - footY) })
  holder.style.setProperty('--feet', px(footX))
  holder.style.setProperty('--ground', px(footY))
  const shadow = holder.querySelector<HTMLElement>('.arena-contact-shadow')
  const breadth = Math.max(24, 1.2 * feet.w)
  if (shadow)
    Object.assign(shadow.style, { width: px(breadth), left: px(footX - breadth / 2), top: px(footY - 4) })
  const above = rig.top - at.top - cardHeight - 12
  // A card may be wider than a small fighter, but not leave the field
  const half = cardWidth / 2
  const middle = clamp(left + footX, half + 4, field.width - half - 4) - left
  Object.assign(card.style, { left: px(middle), top: px(one.back ? above : footY + 10) })
}

/**
 * Puts the fighters on the ground, each as large as there is room for. All are written, then all are measured: a
 * measure after a write lays the whole page out.
 */
function standAll(scene: HTMLElement, field: Field, slots: readonly Slot[]): void {
  const all = findAll(scene, field, slots)
  for (const { holder, fx, full } of all)
    Object.assign(holder.style, { width: px(full), left: px(fx * field.width), top: '0' })
  const floors = all.map(one => {
    const first = measure(scene, one)
    return first && { first, floor: floorOf(one, field, first) }
  })
  all.forEach((one, i) => {
    if (!floors[i]) return
    const { floor, first } = floors[i]
    const room = floor - 45 - (one.back ? first.cardHeight + 12 : 0)
    const factor = clamp(room / Math.max(1, first.feet.y - first.rig.top), 0.35, 1)
    if (factor < 1) one.holder.style.width = px(one.full * factor)
  })
  const measures = all.map(one => measure(scene, one))
  all.forEach((one, i) => {
    if (floors[i] && measures[i]) place(one, field, floors[i].floor, measures[i])
  })
}

/** What the layout needs to know of a fight. */
interface FightView {
  bg: string
  bossTandem?: boolean
}

let view: { run: GameRun; scene: Element; observer: ResizeObserver } | null = null
let atWork = false

/** Forgets the fight that was laid out. */
function clearBattle(): void {
  view?.observer.disconnect()
  view = null
}

const sizesOf = (scene: Element, panel: Element) =>
  [scene, panel].map(({ clientWidth, clientHeight }) => `${clientWidth} ${clientHeight}`).join()

/** Lays the fight out again whenever its scene or its panel gets another size. */
function watch(run: GameRun, root: HTMLElement, scene: HTMLElement, panel: Element): void {
  if (view?.scene === scene) return
  clearBattle()
  let before = sizesOf(scene, panel)
  const observer = new ResizeObserver(() => {
    const now = sizesOf(scene, panel)
    if (run !== cur || !scene.isConnected) clearBattle()
    else if (now !== before) battleLayout(run, root)
    before = now
  })
  view = { run, scene, observer }
  observer.observe(scene)
  observer.observe(panel)
}

function layOut(run: GameRun, root: HTMLElement): void {
  const scene = root.querySelector<HTMLElement>('.arena-fight-scene')
  const panel = scene?.querySelector('#ar-moves')?.parentElement
  if (!scene || !panel || !scene.clientWidth || !scene.clientHeight) return
  const { clientWidth: width, clientHeight: height } = scene
  const wide = width > 1.2 * height
  const beside = Math.min(390, Math.max(250, 0.38 * width))
  scene.dataset.orientation = wide ? 'wide' : 'portrait'
  panel.style.width = wide ? px(beside) : ''
  const field = wide
    ? { width: width - beside - 10, height }
    : { width, height: Math.max(110, height - panel.offsetHeight - 10) }
  const { bg, bossTandem } = run.data as FightView
  scene.style.setProperty('--field-width', px(field.width))
  scene.style.setProperty('--field-height', px(field.height))
  paintMap(scene, bg, field)
  scene.classList.add('still')
  standAll(scene, field, bossTandem ? BOSS : duel(scene))
  scene.classList.remove('still')
  watch(run, root, scene, panel)
}

/** Puts the fighters of the arena on the ground of their place; call it after each drawing of the fight. */
export function battleLayout(run: GameRun, root: HTMLElement): void {
  if (atWork) return
  atWork = true
  try {
    layOut(run, root)
  } finally {
    atWork = false
  }
}

const SVG = 'http://www.w3.org/2000/svg'

/** The depths draw their fighters anew with each turn; each gets a shadow under its feet. */
export function depthContactShadows(): void {
  for (const [box, prefix] of [
    ['#tf-me', 'tfm'],
    ['#tf-foe', 'tff'],
  ]) {
    const drawing = $<SVGSVGElement>(`${box} svg`)
    const feet = drawing && footBox(drawing, prefix)
    const toScreen = drawing?.getScreenCTM()
    if (!feet || !toScreen?.a) continue
    const at = new DOMPoint(feet.x, feet.y).matrixTransform(toScreen.inverse())
    let shadow = drawing.querySelector('[data-depth-contact]')
    if (!shadow) {
      shadow = document.createElementNS(SVG, 'ellipse')
      shadow.setAttribute('data-depth-contact', '')
      // A ready image is painted without the page's styles
      shadow.setAttribute('style', 'fill:#14261c;opacity:0.25')
      drawing.prepend(shadow)
    }
    const width = Math.max(12, (feet.w / Math.abs(toScreen.a)) * 0.58)
    for (const [name, value] of Object.entries({ cx: at.x, cy: at.y, rx: width, ry: 3 })) {
      shadow.setAttribute(name, value.toFixed(1))
    }
  }
}

/** Where fights are seen, for who calls it by name. */
export const PetBattleArt = {
  layout: battleLayout,
  effectAnchor,
  clear: clearBattle,
  maps: () => Object.keys(MAPS),
}

export function install(): void {
  gameClosed.on(clearBattle)
  addEventListener('pagehide', clearBattle)
}
