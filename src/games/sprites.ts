import { PetArt } from '../art/painted/pictures'

type Ctx = CanvasRenderingContext2D
type Paint = (ctx: Ctx, width: number, height: number) => boolean
type Place = [ctx: Ctx, name: string, x: number, y: number, w: number, h: number]

/** Pictures in the size in which a game draws them, so that no frame has to scale or paint them anew. */
const ready = new Map<string, HTMLCanvasElement>()

/** How a picture was scaled and turned lately; once that has lasted, it is kept like this. */
interface Turned {
  /** The ends of its upper and its left side, seen from its corner, in pixels of the buffer. */
  ax: number
  ay: number
  bx: number
  by: number
  seen: number
  copy?: HTMLCanvasElement
}

let turned = new WeakMap<HTMLCanvasElement, Turned[]>()
const [MOST_TURNED, LASTS] = [6, 5]
/** Less than this many pixels nobody sees. */
const HAIR = 0.15

const isNear = (a: number, b: number) => a - b < HAIR && b - a < HAIR

/** How far to the left of its corner, or above it, a turned picture reaches. */
const before = (a: number, b: number) => Math.min(0, a) + Math.min(0, b)

function copyOf(picture: HTMLCanvasElement, { ax, ay, bx, by }: Turned): HTMLCanvasElement {
  const copy = Object.assign(document.createElement('canvas'), {
    // What is still growing may be nothing yet
    width: Math.ceil(Math.abs(ax) + Math.abs(bx)) || 1,
    height: Math.ceil(Math.abs(ay) + Math.abs(by)) || 1,
  })
  const paper = copy.getContext('2d')!
  paper.setTransform(ax, ay, bx, by, -before(ax, bx), -before(ay, by))
  paper.drawImage(picture, 0, 0, 1, 1)
  return copy
}

function turnedCopy(
  picture: HTMLCanvasElement,
  ax: number,
  ay: number,
  bx: number,
  by: number,
): HTMLCanvasElement | undefined {
  let list = turned.get(picture)
  if (!list) {
    list = []
    turned.set(picture, list)
  }
  for (const one of list) {
    if (!isNear(one.ax, ax) || !isNear(one.by, by) || !isNear(one.ay, ay) || !isNear(one.bx, bx)) continue
    if (++one.seen === LASTS) one.copy = copyOf(picture, one)
    return one.copy
  }
  if (list.length === MOST_TURNED) list.shift()
  list.push({ ax, ay, bx, by, seen: 1 })
}

/**
 * Draws a picture into a box. To copy it pixel by pixel costs a twentieth of scaling it, turning it or moving it by parts
 * of a pixel: what keeps its size and its turn for a while is made ready for that, and all goes to whole pixels.
 */
export function drawPicture(
  ctx: Ctx,
  picture: HTMLCanvasElement,
  x: number,
  y: number,
  w: number,
  h: number,
): void {
  const { a, b, c, d, e, f } = ctx.getTransform()
  const [ax, ay, bx, by] = [a * w, b * w, c * h, d * h]
  const isReady = !ay && !bx && Math.abs(ax - picture.width) < 1 && Math.abs(by - picture.height) < 1
  const copy = isReady ? picture : turnedCopy(picture, ax, ay, bx, by)
  if (!copy) {
    ctx.drawImage(picture, x, y, w, h)
    return
  }
  const left = Math.round(a * x + c * y + e + before(ax, bx))
  const top = Math.round(b * x + d * y + f + before(ay, by))
  ctx.setTransform(1, 0, 0, 1, 0, 0)
  ctx.drawImage(copy, left, top)
  ctx.setTransform(a, b, c, d, e, f)
}

/**
 * Draws at (x, y) what `paint` has painted once in this size; the name tells it from others. `paint` answers false as
 * long as something is missing. On a canvas that is scaled, `sharp` is by how much.
 */
export function drawPrepared(...place: [...Place, paint: Paint, sharp?: number, alpha?: boolean]): boolean {
  const [ctx, name, x, y, w, h, paint, sharp = 1, alpha = true] = place
  const [width, height] = [Math.ceil(w * sharp), Math.ceil(h * sharp)]
  const key = `${name} ${width} ${height}`
  let picture = ready.get(key)
  if (!picture) {
    picture = Object.assign(document.createElement('canvas'), { width, height })
    if (!paint(picture.getContext('2d', { alpha })!, width, height)) return false
    ready.set(key, picture)
  }
  drawPicture(ctx, picture, x, y, w, h)
  return true
}

/** The same for land and skies without a see-through spot: they are copied faster. */
export const drawSolid = (...place: [...Place, paint: Paint]) => drawPrepared(...place, 1, false)

/** Draws a painted picture into a box; false until it is there. `frame` names a cell of an atlas. */
export const drawSprite = (...[ctx, id, x, y, w, h, frame]: [...Place, frame?: number]) =>
  drawPrepared(ctx, `${id} ${frame ?? ''}`, x, y, w, h, (paper, width, height) =>
    PetArt.cutout(paper, id, 0, 0, width, height, frame),
  )

/** Gives their memory back. */
export function forgetSprites(): void {
  ready.clear()
  turned = new WeakMap()
}
