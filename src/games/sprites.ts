import { PetArt } from '../art/painted/pictures'

type Ctx = CanvasRenderingContext2D
type Paint = (ctx: Ctx, width: number, height: number) => boolean
type Place = [ctx: Ctx, name: string, x: number, y: number, w: number, h: number]

/** Pictures in the size in which a game draws them, so that no frame has to scale or paint them anew. */
const ready = new Map<string, HTMLCanvasElement>()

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
  ctx.drawImage(picture, x, y, w, h)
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
export const forgetSprites = () => ready.clear()
