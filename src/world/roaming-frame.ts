import type { Box } from '../care/home/boxes'
import { carry, gait } from '../care/home/gait'
import { petDrawn } from '../care/home/home'
import { placePet } from '../care/home/pet-body'
import { petMoved, wayAhead } from '../care/home/pet-motion'
import { petScale } from '../care/rules/needs'
import { $, h } from '../core/dom'
import { endFilm, filmed, filmIsMade, filmPlays, setTransform } from '../core/film'
import { clamp, d2 } from '../core/numbers'
import { event, op } from '../core/seams'
import { now } from '../core/time'
import { homeDrawn } from '../shell/home-refresh'
import { activePet } from '../state/game-state'
import type { AreaId } from './model/catalogue'
import { layerPlace, type Point } from './model/geometry'
import { curA } from './model/world-state'
import { depthScale } from './perspective'
import { onItsWay, ownsOuter, petLeft, roam } from './roaming'
import { roomLayout } from './scene/room-layout'
import './roaming.css'

/**
 * The pet has another place, or the home was drawn anew: its drawn box, and the point on which it stands. Who stands
 * before or beside it follows.
 */
export const petPlaced = event<(pet: Box, foot: Point) => void>()

/** Whether something is carried along beside the pet, and must be moved with it in every picture. */
export const isAccompanied = op(() => false)

const EDGE = 8
const LONGEST_STEP = 24
/** The pet's picture is 200 units wide; its feet stand at this height. */
const [PICTURE, SOLES] = [200, 196]

/** What the page looks like, measured whenever the home screen was drawn: no picture of a walk measures anything. */
const view = {
  /** Pixels per scene unit, and where the scene begins. */
  k: 1,
  ox: 0,
  oy: 0,
  /** Where the pet may be seen. */
  safe: { left: 0, right: 400, top: 0, bottom: 700 },
  /** A row of buttons that hangs over the ground; the pet's head stays below it. */
  row: null as Box | null,
  /** The pet's own place on the page, before anything moves it, and its width there. */
  x: 0,
  y: 0,
  width: 1,
  base: 1,
  room: 1,
  area: 'hof' as AreaId,
  measured: false,
}

/** The pet's drawing at rest, from the middle between its feet, in pixels of its own place. */
const figure: Box = { left: -50, right: 50, top: -120, bottom: 0 }
let redrawn = true

function measureFigure(): void {
  const box = $<SVGGraphicsElement & HTMLElement>('#hm-rig')?.getBBox()
  if (!box?.width) return
  const unit = view.width / PICTURE
  figure.left = (box.x - PICTURE / 2) * unit
  figure.right = (box.x + box.width - PICTURE / 2) * unit
  figure.top = (box.y - SOLES) * unit
  figure.bottom = (box.y + box.height - SOLES) * unit
  redrawn = false
}

/** What the bars leave of the stage. */
function safeEdges(stage: DOMRect, nav?: DOMRect): Box {
  const safe = {
    left: stage.left + EDGE,
    right: stage.right - EDGE,
    top: stage.top + EDGE,
    bottom: stage.bottom - EDGE,
  }
  if (nav && nav.height > 2 * nav.width && nav.left < stage.left + stage.width / 2)
    safe.left = nav.right + EDGE
  const chips = $('#areachips')?.getBoundingClientRect()
  if (chips && chips.height > chips.width && chips.left > stage.left + 80) safe.right = chips.left - EDGE
  return safe
}

function buttonRow(stage: DOMRect): Box | null {
  const boxes = [...($('#areachips')?.children ?? [])].map(chip => chip.getBoundingClientRect())
  const seen = boxes.filter(box => box.width)
  if (!seen.length) return null
  const row = {
    left: Math.min(...seen.map(box => box.left)),
    right: Math.max(...seen.map(box => box.right)),
    top: Math.min(...seen.map(box => box.top)),
    bottom: Math.max(...seen.map(box => box.bottom)),
  }
  const hangs = row.top > stage.top && row.bottom < stage.top + 0.6 * stage.height
  return hangs && row.right - row.left > row.bottom - row.top ? row : null
}

function measure(): void {
  const wrap = $('#petwrap')
  const whole = $('#stage')?.getBoundingClientRect()
  const place = layerPlace('bgart')
  if (!wrap?.offsetWidth || !whole || !place) return
  const { k, ox, oy, stage, nav } = place
  const area = curA()
  Object.assign(view, { k, ox, oy, area, measured: true })
  view.safe = safeEdges(stage, nav)
  view.row = buttonRow(stage)
  view.width = wrap.offsetWidth
  view.x = whole.left + wrap.offsetLeft + wrap.offsetWidth / 2
  view.y = whole.top + wrap.offsetTop + wrap.offsetHeight
  view.base = wrap.offsetWidth / petScale(activePet())
  view.room = area === 'innen' ? roomLayout().box.s * k : 1
  if (redrawn) measureFigure()
}

/** The pet as it is seen: it follows its way like something with weight, starts gently and comes to rest. */
const body = filmed({ x: 0, y: 0, vx: 0, vy: 0, at: 0 })

/** One step of a spring that never swings over. */
function follow(at: number, speed: number, goal: number, pull: number, dt: number): [number, number] {
  const away = at - goal
  const drift = speed + away * pull
  const rest = Math.exp(-pull * dt)
  return [goal + (away + drift * dt) * rest, (speed - drift * pull * dt) * rest]
}

function moveBody(scale: number, time: number): void {
  const way = onItsWay(time)
  const dt = Math.min(0.05, (time - body.at) / 1000)
  body.at = time
  if (roam.cut) Object.assign(body, { ...way, vx: 0, vy: 0 })
  const pet = activePet()
  if (dt <= 0 || !pet) return
  const before = body.vx
  // Who is led keeps closer to the way
  const pull = roam.owner && roam.owner !== 'scene-route' ? 16 : 8
  ;[body.x, body.vx] = follow(body.x, body.vx, way.x, pull, dt)
  ;[body.y, body.vy] = follow(body.y, body.vy, way.y, pull, dt)
  const unit = (view.width * scale) / PICTURE / view.k
  carry(pet, { vx: body.vx / unit, vy: body.vy / unit, push: (body.vx - before) / dt / unit }, dt)
}

/** Where the pet was placed last, from its own place. */
const shown = filmed({ x: 0, y: 0, scale: 0 })
/** What was told of it last. */
let told = ''

function limited(x: number, y: number): [number, number] {
  const way = Math.hypot(x - shown.x, y - shown.y)
  if (roam.cut || way <= LONGEST_STEP) return [x, y]
  const share = LONGEST_STEP / way
  return [shown.x + (x - shown.x) * share, shown.y + (y - shown.y) * share]
}

function write(x: number, y: number, scale: number, lift: number): void {
  setTransform($('#petwrap')!, `translate(${x.toFixed(1)}px, ${y.toFixed(1)}px) scale(${scale.toFixed(3)})`)
  // A pet in the air throws a smaller shadow, and leaves it on the ground
  const shade = scale * (1 - Math.min(0.3, 0.014 * gait.rise))
  setTransform(
    $('#shadowette')!,
    `translate(${x.toFixed(1)}px, ${(y + lift).toFixed(1)}px) scale(${shade.toFixed(2)}) var(--sunward)`,
  )
  Object.assign(shown, { x, y, scale })
}

/** Brings the pet to its place on the page. */
function placeOnPage(time = now()): void {
  if (!ownsOuter()) return
  endFilm()
  if (!view.measured || view.area !== curA()) measure()
  if (!view.measured) return
  const { k, ox, oy, safe, row, area, room, base } = view
  const least = clamp(0.24 * Math.min(safe.right - safe.left, safe.bottom - safe.top), FINGER, 98)
  const indoors = area === 'innen' ? { room, base, least } : undefined
  moveBody(shown.scale || 1, time)
  const scale = depthScale(body.y, petScale(activePet()), indoors)
  const [left, right, top, bottom] = [figure.left, figure.right, figure.top, figure.bottom].map(
    side => side * scale,
  )
  const x = Math.max(safe.left - left, Math.min(safe.right - right, ox + body.x * k + roam.sceneX))
  const below = row && x + left < row.right && x + right > row.left ? row.bottom + 4 : safe.top
  const foot = Math.min(safe.bottom, Math.max(below - top + bottom, oy + body.y * k + roam.sceneY))
  const [dx, dy] = limited(x - view.x, foot - bottom - view.y)
  roam.cut = false
  write(dx, dy, scale, bottom - roam.sceneY)
  if (!filmIsMade()) tell()
}

/** Tells who follows the pet where it is seen now. */
function tell(): void {
  if (!ownsOuter() || !view.measured) return
  const { k, safe } = view
  const { scale } = shown
  const [left, right, top, bottom] = [figure.left, figure.right, figure.top, figure.bottom].map(
    side => side * scale,
  )
  Object.assign(roam.footprint, {
    cx: clamp((0.16 * (right - left)) / k, 10, 34),
    cy: clamp((0.06 * (bottom - top)) / k, 6, 18),
    bodyRx: (right - left) / 2 / k,
    bodyH: (bottom - top) / k,
  })
  const [px, py] = [view.x + shown.x, view.y + shown.y]
  const pet = { left: px + left, right: px + right, top: py + top, bottom: py + bottom }
  enlargeTouch(pet, scale)
  // On its way through the door it stands before the house, to the last step
  const ground = { x: px, y: roam.owner === 'house' ? safe.bottom : py + bottom }
  const news = [...Object.values(pet), ground.y].map(side => side.toFixed(1)).join()
  if (news === told) return
  told = news
  petPlaced(pet, ground)
}

const FINGER = 44
let target = ''

/** A pet that is drawn smaller than a fingertip answers around itself, too. */
function enlargeTouch(pet: Box, scale: number): void {
  const small = Math.min(pet.right - pet.left, pet.bottom - pet.top) < FINGER
  const middle = (figure.top + figure.bottom) / 2
  // In steps, so that it isn't made anew at each of the pet's
  const size = Math.ceil(FINGER / scale / 8) * 8
  const look = small ? `${size.toFixed(0)}|${(-middle - size / 2).toFixed(0)}` : ''
  if (look === target) return
  target = look
  $('#pethit044')?.remove()
  if (!small) return
  const [side, up] = look.split('|')
  $('#petwrap')?.append(
    h('div', {
      id: 'pethit044',
      'aria-hidden': 'true',
      style: `width:${side}px;height:${side}px;bottom:${up}px`,
    }),
  )
}

function reset(): void {
  for (const id of ['#petwrap', '#shadowette']) setTransform($(id)!, '')
  Object.assign(shown, { x: 0, y: 0, scale: 0 })
  told = ''
}

/** They change more about the pet than its place. */
const CLOSE_LEADERS: readonly string[] = ['house', 'bed-rest']

/** Nothing will turn up on the way to its goal, where it stays, and nobody must keep pace with it. */
function wayKnown(): string {
  const { owner, cut, sceneX, sceneY, sceneWalking, sceneReturn, st, tx, ty } = roam
  const led = CLOSE_LEADERS.includes(owner) || cut || sceneX || sceneY || sceneWalking || sceneReturn
  const moves = st === 'walk' || gait.pace > 0
  return ownsOuter() && !led && !(moves && isAccompanied()) ? `${d2(tx)} ${d2(ty)}` : ''
}

/** The home is drawn anew every second, and mostly nothing is in another place. */
function lookAgain(): void {
  const before = JSON.stringify(view)
  measure()
  told = ''
  if (filmPlays() && !roam.cut && before === JSON.stringify(view)) tell()
  else placeOnPage()
}

export function install(): void {
  placePet.fill(placeOnPage)
  wayAhead.fill(wayKnown)
  petMoved.on(() => {
    if (filmPlays()) tell()
  })
  petDrawn.on(() => {
    redrawn = true
    target = ''
  })
  homeDrawn.on(lookAgain)
  petLeft.on(reset)
}
