import { PetArt } from '../art/painted/pictures'

type Ctx = CanvasRenderingContext2D

/** Pictures cut to the size in which a game draws them, so that no frame has to scale them. */
const cut = new Map<string, HTMLCanvasElement>()
/** Draws a painted picture into a box; false until it is there. `frame` names a cell of an atlas. */
export function drawSprite(
  ctx: Ctx,
  id: string,
  x: number,
  y: number,
  w: number,
  h: number,
  frame?: number,
): boolean {
  const [width, height] = [Math.ceil(w), Math.ceil(h)]
  const key = `${id} ${frame ?? ''} ${width} ${height}`
  let picture = cut.get(key)
  if (!picture) {
    picture = Object.assign(document.createElement('canvas'), { width, height })
    if (!PetArt.cutout(picture.getContext('2d')!, id, 0, 0, width, height, frame)) return false
    cut.set(key, picture)
  }
  ctx.drawImage(picture, x, y, w, h)
  return true
}

/** Gives their memory back. */
export const forgetSprites = () => cut.clear()
