import { PetArt } from '../art/painted/pictures'

type Ctx = CanvasRenderingContext2D
type Paint = (ctx: Ctx, width: number, height: number) => boolean

/** Pictures in the size in which a game draws them, so that no frame has to scale or paint them anew. */
const ready = new Map<string, HTMLCanvasElement>()

/** Pictures that a game didn't paint itself, in the sizes in which it draws them. */
let sized = new WeakMap<HTMLCanvasElement, HTMLCanvasElement[]>()
const MOST_SIZES = 4

function inSize(picture: HTMLCanvasElement, width: number, height: number): HTMLCanvasElement {
  const known = sized.get(picture) ?? []
  for (const one of known) if (one.width === width && one.height === height) return one
  const copy = Object.assign(document.createElement('canvas'), { width, height })
  copy.getContext('2d')!.drawImage(picture, 0, 0, width, height)
  sized.set(picture, [copy, ...known].slice(0, MOST_SIZES))
  return copy
}

/**
 * Draws a picture into a box that keeps its size; what grows does so by the canvas's own scale. To copy whole pixels costs
 * a twentieth of scaling them or moving them by parts of one: so whoever moves the canvas there does it by whole pixels.
 */
export function drawPicture(
  ctx: Ctx,
  picture: HTMLCanvasElement,
  x: number,
  y: number,
  w: number,
  h: number,
): void {
  const copy = inSize(picture, Math.round(w) || 1, Math.round(h) || 1)
  ctx.drawImage(copy, Math.round(x), Math.round(y))
}

/**
 * Draws at (x, y) what `paint` has painted once in this size; the name tells it from others. `paint` answers false as
 * long as something is missing. On a canvas that is scaled, `sharp` is by how much. Thirty calls a picture come here: a
 * list of the rest of the arguments would be made for each.
 */
export function drawPrepared(
  ctx: Ctx,
  name: string,
  x: number,
  y: number,
  w: number,
  h: number,
  paint: Paint,
  sharp = 1,
  alpha = true,
): boolean {
  const [width, height] = [Math.ceil(w * sharp), Math.ceil(h * sharp)]
  const key = `${name} ${width} ${height}`
  let picture = ready.get(key)
  if (!picture) {
    picture = Object.assign(document.createElement('canvas'), { width, height })
    if (!paint(picture.getContext('2d', { alpha })!, width, height)) return false
    ready.set(key, picture)
  }
  if (sharp === 1) ctx.drawImage(picture, Math.round(x), Math.round(y))
  else ctx.drawImage(picture, x, y, w, h)
  return true
}

/** The same for land and skies without a see-through spot: they are copied faster. */
export const drawSolid = (
  ctx: Ctx,
  name: string,
  x: number,
  y: number,
  w: number,
  h: number,
  paint: Paint,
): boolean => drawPrepared(ctx, name, x, y, w, h, paint, 1, false)

/** Draws a painted picture into a box; false until it is there. `frame` names a cell of an atlas. */
export const drawSprite = (
  ctx: Ctx,
  id: string,
  x: number,
  y: number,
  w: number,
  h: number,
  frame?: number,
): boolean =>
  drawPrepared(ctx, `${id} ${frame ?? ''}`, x, y, w, h, (paper, width, height) =>
    PetArt.cutout(paper, id, 0, 0, width, height, frame),
  )

/** Gives their memory back. */
export function forgetSprites(): void {
  ready.clear()
  sized = new WeakMap()
}
