import type { ArtAsset, ArtCell, Bounds, Rect } from '../../src/art/painted/catalogue'
import { type Picture, underSnow } from '../kit'
import { compose, cut, encode, type ImageFile, painted, type Raster, rasterise, skylineOf } from './raster'

/** A source drawing: the same call must always paint the same picture. */
export type Draw = () => Picture

export interface Product {
  files: ImageFile[]
  rows: ArtAsset[]
  skyline?: number[]
}

/** How drawings become a packaged image and its rows in the catalogue. */
export interface Plan {
  draws: readonly Draw[]
  /** Everything besides the drawings that shapes the result. */
  settings: readonly unknown[]
  /** The pictures it makes, when they don't bear the plan's own name. */
  ids?: readonly string[]
  make(id: string, pictures: readonly Picture[]): Promise<Product>
}

/** A family of pictures by id; one file in `art/sources` exports one as its default. */
export type Family = Readonly<Record<string, Plan>>

const MARGIN = 16
const CELL = 256
/** Pixels per unit of the scene. */
const UNIT = 6

const groups: Readonly<Record<string, string>> = { background: 'world', 'world-hero': 'world' }

const groupOf = (id: string) => groups[id.split('-')[0]] ?? id.split('-')[0]

const row = (id: string, raster: Raster, file: ImageFile): ArtAsset => ({
  id,
  family: groupOf(id),
  width: raster.width,
  height: raster.height,
  file: file.name,
  sourceHash: file.hash,
  layers: [],
})

const inside = ({ width, height }: { width: number; height: number }): Rect => [
  MARGIN,
  MARGIN,
  width - 2 * MARGIN,
  height - 2 * MARGIN,
]

/** Says when a drawing comes closer than `free` pixels to the rim of its canvas: there it would be cut. */
function checkRim(id: string, picture: Picture, [x0, y0, x1, y1]: Bounds, free = 1): void {
  const near = Math.min(x0, y0, picture.width - x1, picture.height - y1)
  if (near < free)
    console.warn(`${id}: the painting comes ${free - near} px too close to the rim of its canvas`)
}

/** The painted part of a drawing, as large as fits into the box. */
async function fitted(id: string, picture: Picture, boxWidth: number, boxHeight: number): Promise<Raster> {
  const bounds = painted(await rasterise(String(picture.outline)))
  checkRim(id, picture, bounds)
  const [x0, y0, x1, y1] = bounds
  const scale = Math.min((boxWidth - 1) / (x1 - x0), (boxHeight - 1) / (y1 - y0))
  return trimmed(picture, scale, boxWidth, boxHeight)
}

/** The painted part at a scale; a rim that rounding left over the box is cut. */
async function trimmed(picture: Picture, scale: number, boxWidth: number, boxHeight: number) {
  const raster = await rasterise(String(picture), scale)
  const { outline } = picture
  const whole = outline === picture ? raster : await rasterise(String(outline), scale)
  const [x0, y0, x1, y1] = painted(whole)
  return cut(raster, [x0, y0, Math.min(x1, x0 + boxWidth), Math.min(y1, y0 + boxHeight)])
}

/** A backdrop or a room: the whole picture as it is drawn. Measures the sky where the drawing ends it. */
export const whole = (draw: Draw): Plan => ({
  draws: [draw],
  settings: ['whole'],
  async make(id, [picture]) {
    const raster = await rasterise(String(picture))
    const file = await encode(raster)
    const skyline = picture.hasSky ? skylineOf(await rasterise(picture.toString('land'))) : undefined
    return { files: [file], rows: [row(id, raster, file)], skyline }
  },
})

/** A part of a painting, `width` pixels wide: small enough for a list to show many of them. */
export const glimpse = (draw: Draw, part: Rect, width = 360): Plan => ({
  draws: [draw],
  settings: ['glimpse', part, width],
  async make(id, [picture]) {
    const [x, y, w, h] = part.map(side => Math.round((side * width) / part[2]))
    const raster = cut(await rasterise(String(picture), width / part[2]), [x, y, x + w, y + h])
    const file = await encode(await raster)
    return { files: [file], rows: [row(id, await raster, file)] }
  },
})

/** The same with something that stands there: it is put on its foot, `wide` pixels wide. */
export const postcard = (
  draw: Draw,
  part: Rect,
  thing: Draw,
  [x, foot, wide]: readonly [x: number, foot: number, wide: number],
  width = 360,
): Plan => ({
  draws: [draw, thing],
  settings: ['postcard', part, x, foot, wide, width],
  async make(id, [land, picture]) {
    const [left, top, w, h] = part.map(side => Math.round((side * width) / part[2]))
    const view = await cut(await rasterise(String(land), width / part[2]), [left, top, left + w, top + h])
    const raster = await fitted(id, picture, wide, h)
    const card = await compose(w, h, [
      { raster: view, left: 0, top: 0 },
      { raster, left: x, top: foot - raster.height },
    ])
    const file = await encode(card)
    return { files: [file], rows: [row(id, card, file)] }
  },
})

/** The drawing on a snowy day; what has edges of its own carries snow on them. */
const snowy = (draw: Draw): Draw => {
  const covered = underSnow(draw)
  return () => {
    const picture = covered()
    picture.cap = picture.width * 0.022
    return picture
  }
}

/** A second image of the same pictures for days with snow: all places in it are the same. */
export const alsoInSnow = (plan: Plan): Plan => ({
  ...plan,
  draws: [...plan.draws, ...plan.draws.map(snowy)],
  settings: [...plan.settings, 'snow'],
  async make(id, pictures) {
    const half = pictures.length / 2
    for (let i = 0; i < half; i++) pictures[half + i].outline = pictures[i]
    const green = await plan.make(id, pictures.slice(0, half))
    const white = await plan.make(id, pictures.slice(half))
    const rows = green.rows.map((row, i) => ({ ...row, snowFile: white.rows[i].file }))
    return { ...green, files: [...green.files, ...white.files], rows }
  },
})

/** Fewer steps of transparency pack much smaller; with fewer than these, soft light falls into rings. */
const ALPHA = 75

/** Light and shade to be laid over a drawing: half transparent everywhere, so its transparency is packed small. */
export const veil = (draw: Draw): Plan => ({
  draws: [draw],
  settings: ['veil', ALPHA],
  async make(id, [picture]) {
    const raster = await rasterise(String(picture))
    const file = await encode(raster, ALPHA)
    return { files: [file], rows: [row(id, raster, file)] }
  },
})

async function standing(id: string, raster: Raster, width: number, height: number): Promise<Product> {
  const left = Math.round((width - raster.width) / 2)
  const canvas = await compose(width, height, [{ raster, left, top: height - MARGIN - raster.height }])
  const file = await encode(canvas)
  return { files: [file], rows: [{ ...row(id, canvas, file), paintRect: inside(canvas) }] }
}

/** A building or prop in an image of exactly this size: fitted into the margins, standing on the foot line. */
export const sized = (draw: Draw, width: number, height: number): Plan => ({
  draws: [draw],
  settings: ['sized', width, height],
  async make(id, [picture]) {
    const [, , w, h] = inside({ width, height })
    return standing(id, await fitted(id, picture, w, h), width, height)
  },
})

/** A decoration of `width` × `height` scene units. */
export const prop = (draw: Draw, width: number, height: number): Plan =>
  sized(draw, width * UNIT + 2 * MARGIN, height * UNIT + 2 * MARGIN)

/** Furniture and details without a given size: the image follows the drawing, its longer side `long` pixels. */
export const snug = (draw: Draw, long: number): Plan => ({
  draws: [draw],
  settings: ['snug', long],
  async make(id, [picture]) {
    const raster = await fitted(id, picture, long, long)
    return standing(id, raster, raster.width + 2 * MARGIN, raster.height + 2 * MARGIN)
  },
})

/** The painted part alone, its longer side `long` pixels: what the game lays down as an image of its own. */
export const bare = (draw: Draw, long: number): Plan => ({
  draws: [draw],
  settings: ['bare', long],
  async make(id, [picture]) {
    const raster = await fitted(id, picture, long, long)
    const file = await encode(raster)
    return { files: [file], rows: [row(id, raster, file)] }
  },
})

/** Pixels as drawn, for a house with its door leaf or other fixed points. Keep 16 pixels free on all sides. */
export const exact = (draw: Draw): Plan => ({
  draws: [draw],
  settings: ['exact'],
  async make(id, [picture]) {
    const raster = await rasterise(String(picture))
    checkRim(id, picture, painted(raster), MARGIN)
    const file = await encode(raster)
    return { files: [file], rows: [{ ...row(id, raster, file), paintRect: inside(raster) }] }
  },
})

/** Pictures of one size that lie over each other; the game shows `base` alone or single layers. */
export const layered = (base: Draw, layers: Readonly<Record<string, Draw>>): Plan => ({
  draws: [base, ...Object.values(layers)],
  settings: ['layered', Object.keys(layers)],
  async make(id, pictures) {
    const rasters = await Promise.all(pictures.map(picture => rasterise(String(picture))))
    const files = await Promise.all(rasters.map(raster => encode(raster)))
    const names = Object.keys(layers).map((layer, i) => ({ id: layer, file: files[i + 1].name }))
    return {
      files,
      rows: [{ ...row(id, rasters[0], files[0]), paintRect: inside(rasters[0]), layers: names }],
    }
  },
})

/** Frames of 256 pixels, all at one scale, standing on one foot line. `columns` defaults to one row. */
export const frames = (draws: readonly Draw[], columns = draws.length): Plan => ({
  draws,
  settings: ['frames', columns],
  async make(id, pictures) {
    const room = CELL - 2 * MARGIN
    const sources = await Promise.all(
      pictures.map(async picture => painted(await rasterise(String(picture)))),
    )
    sources.forEach((bounds, i) => {
      checkRim(`${id}, frame ${i}`, pictures[i], bounds)
    })
    const scale = Math.min(...sources.map(([x0, y0, x1, y1]) => (room - 1) / Math.max(x1 - x0, y1 - y0)))
    const motifs = await Promise.all(pictures.map(picture => trimmed(picture, scale, room, room)))

    const cells = motifs.map((motif, index): ArtCell => {
      const left = Math.round((CELL - motif.width) / 2)
      const foot = CELL - MARGIN
      return {
        index,
        motifId: `${id}-frame-${index}`,
        sourceBox: [0, 0, pictures[index].width, pictures[index].height],
        sourcePaintedBounds: sources[index],
        readyRect: [(index % columns) * CELL, Math.floor(index / columns) * CELL, CELL, CELL],
        paintedBounds: [left, foot - motif.height, left + motif.width, foot],
        readyAnchor: [left + motif.width / 2, foot],
      }
    })
    const rows = Math.ceil(draws.length / columns)
    const pieces = cells.map(({ readyRect: [x, y], paintedBounds: [left, top] }, i) => ({
      raster: motifs[i],
      left: x + left,
      top: y + top,
    }))
    const raster = await compose(columns * CELL, rows * CELL, pieces)
    const file = await encode(raster)
    return { files: [file], rows: [{ ...row(id, raster, file), atlas: { columns, rows, cells } }] }
  },
})

/** The pictures of a movement in one row: square drawings, each kept in its place, so that nothing jumps. */
export const film = (draws: readonly Draw[], size = 128): Plan => ({
  draws,
  settings: ['film', size],
  async make(id, pictures) {
    const pieces = await Promise.all(
      pictures.map(async (picture, i) => ({
        raster: await rasterise(String(picture), size / picture.width),
        left: i * size,
        top: 0,
      })),
    )
    const raster = await compose(draws.length * size, size, pieces)
    const file = await encode(raster)
    const atlas = { columns: draws.length, rows: 1, cells: [] }
    return { files: [file], rows: [{ ...row(id, raster, file), atlas }] }
  },
})

interface Cell {
  draw: Draw
  /** Column and row in the sheet. */
  at: readonly [column: number, row: number]
  /** Pixels as drawn: a square picture of any size becomes the cell. Else it is fitted and centred. */
  exact?: boolean
  /** The foot point: on the ground for what stands, in the middle for what lies. */
  lies?: boolean
  /** The game shows the whole cell instead of its painted part, which stands on the foot line. */
  open?: boolean
}

/** Several pictures in one image of 3 × 4 cells of 256 pixels: the buildings of a world. */
export const sheet = (cells: Readonly<Record<string, Cell>>): Plan => ({
  draws: Object.values(cells).map(({ draw }) => draw),
  settings: [
    'sheet',
    Object.entries(cells).map(([id, { at, exact, lies, open }]) => [id, at, exact, lies, open]),
  ],
  ids: Object.keys(cells),
  async make(_, pictures) {
    const room = CELL - 2 * MARGIN
    const motifs = await Promise.all(
      Object.values(cells).map(async (cell, i) => {
        const picture = pictures[i]
        const raster = cell.exact
          ? await rasterise(String(picture), CELL / picture.width)
          : await fitted(Object.keys(cells)[i], picture, room, room)
        const left = Math.round((CELL - raster.width) / 2)
        const stands = cell.open && !cell.exact
        const top = stands ? CELL - MARGIN - raster.height : Math.round((CELL - raster.height) / 2)
        const [x0, y0, x1, y1] = painted(raster)
        const bounds: Bounds = [left + x0, top + y0, left + x1, top + y1]
        return { raster, left, top, bounds }
      }),
    )
    const pieces = Object.values(cells).map(({ at: [column, line] }, i) => ({
      raster: motifs[i].raster,
      left: column * CELL + motifs[i].left,
      top: line * CELL + motifs[i].top,
    }))
    const raster = await compose(3 * CELL, 4 * CELL, pieces)
    const file = await encode(raster)
    const rows = Object.entries(cells).map(
      (
        [
          id,
          {
            at: [column, line],
            lies,
            open,
          },
        ],
        i,
      ): ArtAsset => {
        const [x0, y0, x1, y1] = motifs[i].bounds
        const [x, y] = [column * CELL, line * CELL]
        return {
          ...row(id, raster, file),
          sourceRect: [x, y, CELL, CELL],
          paintedBounds: [x0, y0, x1, y1],
          readyAnchor: lies ? [CELL / 2, CELL / 2] : [(x0 + x1) / 2, y1],
          ...(!open && { paintRect: [x + x0, y + y0, x1 - x0, y1 - y0] }),
        }
      },
    )
    return { files: [file], rows }
  },
})

/** An interface frame that stretches between its insets; the whole picture is used. */
export const nineSlice = (
  draw: Draw,
  ...insets: [left: number, top: number, right: number, bottom: number]
): Plan => ({
  draws: [draw],
  settings: ['nineSlice', insets],
  async make(id, pictures) {
    const product = await whole(draw).make(id, pictures)
    const [frame] = product.rows
    return { ...product, rows: [{ ...frame, cssFile: frame.file, nineSlice: { sourceInsets: insets } }] }
  },
})

/** The shared garden bed: the whole picture, with the places where plants stand. */
export const bed = (draw: Draw, ...plantAnchors: Array<[x: number, y: number]>): Plan => ({
  draws: [draw],
  settings: ['bed', plantAnchors],
  async make(id, pictures) {
    const product = await whole(draw).make(id, pictures)
    return { ...product, rows: [{ ...product.rows[0], plantAnchors }] }
  },
})
