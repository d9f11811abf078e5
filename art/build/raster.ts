import { createHash } from 'node:crypto'
import sharp from 'sharp'
import type { Bounds } from '../../src/art/painted/catalogue'

/** Pixels in four channels. */
export interface Raster {
  data: Buffer
  width: number
  height: number
}

const raw = ({ width, height }: Raster) => ({ raw: { width, height, channels: 4 as const } })

/** Paints SVG text, `scale` times its size. */
export async function rasterise(svg: string, scale = 1): Promise<Raster> {
  const image = sharp(Buffer.from(svg), { unlimited: true, density: 72 * scale }).ensureAlpha()
  const { data, info } = await image.raw().toBuffer({ resolveWithObject: true })
  return { data, width: info.width, height: info.height }
}

/** What is painted, leaving out the last breath of a soft shadow. */
export function painted({ data, width, height }: Raster): Bounds {
  let [x0, y0, x1, y1] = [width, height, 0, 0]
  for (let y = 0; y < height; y++)
    for (let x = 0; x < width; x++) {
      if (data[(y * width + x) * 4 + 3] <= 10) continue
      if (x < x0) x0 = x
      if (x >= x1) x1 = x + 1
      if (y < y0) y0 = y
      y1 = y + 1
    }
  if (!x1) throw new Error('nothing is painted')
  return [x0, y0, x1, y1]
}

export async function cut(raster: Raster, [x0, y0, x1, y1]: Bounds): Promise<Raster> {
  const area = { left: x0, top: y0, width: x1 - x0, height: y1 - y0 }
  const data = await sharp(raster.data, raw(raster)).extract(area).raw().toBuffer()
  return { data, width: area.width, height: area.height }
}

/** Puts pieces on an empty canvas, each with its top left corner. */
export async function compose(
  width: number,
  height: number,
  pieces: ReadonlyArray<{ raster: Raster; left: number; top: number }>,
): Promise<Raster> {
  const canvas = sharp({
    create: { width, height, channels: 4, background: { r: 0, g: 0, b: 0, alpha: 0 } },
  })
  const layers = pieces.map(({ raster, left, top }) => ({ input: raster.data, ...raw(raster), left, top }))
  return { data: await canvas.composite(layers).raw().toBuffer(), width, height }
}

export interface ImageFile {
  name: string
  hash: string
  bytes: Buffer
}

/** The packaged file, named by its own content; `alphaQuality` is how exact its transparency must be. */
export async function encode(raster: Raster, alphaQuality = 100): Promise<ImageFile> {
  const bytes = await sharp(raster.data, raw(raster))
    .webp({ quality: 82, alphaQuality, effort: 5, smartSubsample: true })
    .toBuffer()
  const hash = createHash('sha256').update(bytes).digest('hex')
  return { name: `art_${hash.slice(0, 24)}.webp`, hash, bytes }
}

const COLUMNS = 33

/** Where the land begins in each of 33 columns, as a share of the height: the median of three neighbours. */
export function skylineOf({ data, width, height }: Raster): number[] {
  const edges = Array.from({ length: COLUMNS }, (_, i) => {
    const x = Math.round((i / (COLUMNS - 1)) * (width - 1))
    for (let y = 0; y < height; y++) if (data[(y * width + x) * 4 + 3] > 127) return y / height
    return 1
  })
  return edges.map((edge, i) => {
    const near = [edges[i - 1] ?? edge, edge, edges[i + 1] ?? edge].sort((a, b) => a - b)
    return Number(near[1].toFixed(3))
  })
}
