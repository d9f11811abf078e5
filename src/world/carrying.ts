import { $, $$, h } from '../core/dom'
import { changePiece, inStock, mayStand, newPiece, pieceOf } from './decorating'
import { CORE } from './model/catalogue'
import { DEKO } from './model/decorations'
import { GEO, type Point } from './model/geometry'
import { dekoBounds, dekoScale } from './model/placement'
import { type DekoPlacement, pkey, wstate } from './model/world-state'
import { WELTBAU } from './scene/drawers'
import { layerPainted } from './scene/layer-painting'
import './carrying.css'

/** A trembling finger still taps. */
const TREMBLE = 9
const STEP = 10
const LANDING = 170
/** The carried piece is drawn as large as in front, so that it stays sharp everywhere. */
const DRAWN = dekoScale(CORE.H)

/** What a finger did with a decoration. */
export interface Outcome {
  tapped(piece: DekoPlacement): void
  placed(): void
  refused(): void
  /** A piece from the storage was brought to a place that it may have. */
  brought(type: string, at: Point): void
}

/**
 * The piece on the finger. It is a layer of its own above the painted place, which stays as it is; what the player
 * built changes only when the piece is set down where it may stand.
 */
interface Carried {
  id: string
  /** It comes from the storage and stands nowhere yet. */
  fresh?: DekoPlacement
  pointer: number
  finger: Point
  /** Where the piece stands, in the scene. */
  home: Point
  /** From the scene to pixels of the stage. */
  k: number
  origin: Point
  /** The picture in which it was taken up. */
  scene: string
  layer?: HTMLElement
  target?: Point & { ok: boolean }
}

let carried: Carried | null = null

const scene = () => `${pkey()}|${GEO.vb()}|${wstate()?.edit}`

/** The pieces in the air; their painted selves are not seen meanwhile. */
const lifted = new Set<string>()

function hideLifted(): void {
  for (const group of $$<SVGGElement>('#bauwsvg .w6deko'))
    group.classList.toggle('w6lifted', lifted.has(group.dataset.deko!))
}

function lift(piece: DekoPlacement, k: number): HTMLElement {
  const { w, h: high, groundFootprint: ground } = DEKO[piece.t]
  const rotation = dekoBounds(piece.t, piece.x, piece.y, piece.rot)?.rotation ?? 0
  const [gw, gh] = rotation % 180 ? [ground.h, ground.w] : [ground.w, ground.h]
  const px = (units: number) => `${units * DRAWN * k}px`
  const side = 2 * Math.max(w, high)
  const box = `width:${px(side)};height:${px(side)};margin:${px(-0.75 * side)} 0 0 ${px(-side / 2)}`
  const turn = `rotate(${rotation} 0 ${-high / 2}) scale(${piece.mirror ? -1 : 1} 1)`
  return h(
    'div',
    { cls: 'carried' },
    `<div class="landing"><i style="width:${px(gw)};height:${px(gh)};margin:${px(-gh / 2)} 0 0 ${px(-gw / 2)}"></i></div>` +
      `<div class="piece"><svg viewBox="${-side / 2} ${-0.75 * side} ${side} ${side}" style="${box}"><g transform="${turn}">${WELTBAU.ZDEKO[piece.t]()}</g></svg></div>`,
  )
}

function put(part: Element, { x, y }: Point, { k, origin }: Carried): void {
  const at = `translate(${origin.x + x * k}px, ${origin.y + y * k}px)`
  ;(part as HTMLElement).style.transform = `${at} scale(${dekoScale(y) / DRAWN})`
}

const heldPiece = ({ fresh, id }: Carried) => fresh ?? pieceOf(id)

function hold(
  { pointerId, clientX: x, clientY: y }: PointerEvent,
  piece: DekoPlacement,
  isFresh = false,
): void {
  const matrix = $<SVGSVGElement>('#bauwsvg')!.getScreenCTM()!
  const stage = $('#stage')!.getBoundingClientRect()
  carried = {
    id: piece.id,
    fresh: isFresh ? piece : undefined,
    pointer: pointerId,
    finger: { x, y },
    home: { x: piece.x, y: piece.y },
    k: matrix.a,
    origin: { x: matrix.e - stage.left, y: matrix.f - stage.top },
    scene: scene(),
  }
}

function takeUp(event: PointerEvent): void {
  const group = (event.target as Element).closest<SVGGElement>('.w6drag')
  const piece = group && pieceOf(group.dataset.deko!)
  if (!piece || carried) return
  event.preventDefault()
  event.stopPropagation()
  hold(event, piece)
}

/** Takes a piece out of the tray; the finger holds it by its middle. */
export function takeOut(event: PointerEvent, type: string): void {
  if (carried || inStock(type) < 1) return
  const matrix = $<SVGSVGElement>('#bauwsvg')!.getScreenCTM()!
  const { x, y } = new DOMPoint(event.clientX, event.clientY).matrixTransform(matrix.inverse())
  hold(event, newPiece(type, { x, y: y + (DEKO[type].h * dekoScale(y)) / 2 }), true)
}

const overTray = ({ clientX, clientY }: PointerEvent) =>
  Boolean(document.elementFromPoint(clientX, clientY)?.closest('#w6tray'))

const snap = (value: number) => STEP * Math.round(value / STEP)

function carry(event: PointerEvent): void {
  if (event.pointerId !== carried?.pointer) return
  const { finger, home, k } = carried
  const [dx, dy] = [event.clientX - finger.x, event.clientY - finger.y]
  if (!carried.layer && Math.hypot(dx, dy) < TREMBLE) return
  const piece = heldPiece(carried)
  // A mouse may have let go beside the window
  if (!piece || !event.buttons) {
    letGo()
    return
  }
  if (!carried.layer) {
    carried.layer = lift(piece, k)
    for (const part of carried.layer.children) put(part, home, carried)
    // Out of the tray it comes over it
    $(carried.fresh ? '#app' : '#stage')!.append(carried.layer)
    lifted.add(carried.id)
    hideLifted()
  }
  const at = { x: home.x + dx / k, y: home.y + dy / k }
  const [landing, body] = carried.layer.children
  put(body, at, carried)
  const [x, y] = [snap(at.x), snap(at.y)]
  if (carried.target?.x === x && carried.target.y === y) return
  const ok = mayStand(piece, { x, y })
  carried.target = { x, y, ok }
  const inTray = Boolean(carried.fresh) && overTray(event)
  carried.layer.classList.toggle('in-tray', inTray)
  carried.layer.classList.toggle('no', !ok && !inTray)
  put(landing, { x, y }, carried)
}

/** The piece glides to where it stands from now on. */
function setDown(held: Carried, at: Point): void {
  const { layer, id } = held
  if (!layer) return
  layer.classList.remove('no')
  layer.classList.add('down')
  for (const part of layer.children) put(part, at, held)
  setTimeout(() => {
    layer.remove()
    if (carried?.id !== id || !carried.layer) lifted.delete(id)
    hideLifted()
  }, LANDING)
}

/** Ends the carrying; the piece returns to its place. */
function letGo(): void {
  const held = carried
  carried = null
  if (held) setDown(held, held.home)
}

function drop(event: PointerEvent, outcome: Outcome): void {
  const held = carried
  if (event.pointerId !== held?.pointer) return
  const piece = heldPiece(held)
  const { layer, target, fresh } = held
  if (!piece || event.type === 'pointercancel') letGo()
  else if (!layer) {
    carried = null
    // The tray hears of a tap itself
    if (!fresh) outcome.tapped(piece)
  } else if (fresh && target?.ok) {
    carried = null
    setDown(held, target)
    outcome.brought(piece.t, target)
  } else if (fresh && overTray(event)) letGo()
  else if (target?.ok && changePiece(piece, { x: target.x, y: target.y })) {
    carried = null
    setDown(held, target)
    outcome.placed()
  } else {
    letGo()
    outcome.refused()
  }
}

/** Lets fingers carry the pieces of the painted place while the player builds. */
export function bindCarrying(outcome: Outcome): void {
  $('#bauwelt')!.addEventListener('pointerdown', takeUp)
  addEventListener('pointermove', carry)
  addEventListener('pointerup', event => drop(event, outcome))
  addEventListener('pointercancel', event => drop(event, outcome))
  // A turned phone, a call, another screen: nothing stays on a finger that is gone
  addEventListener('resize', letGo)
  document.addEventListener('visibilitychange', letGo)
  layerPainted.on(() => {
    if (carried && carried.scene !== scene()) letGo()
    hideLifted()
  })
}
