import { esc } from '../../core/dom'
import { own } from '../../core/numbers'
import { path } from '../drawing'
import { paintedAccessory, paintedCoat, paintedEgg, paintedHead, paintedIcon, paintedItem } from '../sources'
import { type ArtAsset, PetArtData, type Rect } from './catalogue'

interface Placing {
  /** `none` stretches, `slice` covers, everything else shows the whole. */
  fit?: string
  /** A part of the image in its own pixels. */
  rect?: Rect
  /** The frame of an atlas. */
  frame?: number
  /** As it looks on a snowy day, where there is such a picture. */
  snowy?: boolean
  /** Another image of the same shape. */
  layer?: string
}

type Canvas = CanvasRenderingContext2D

const { assets, embedded, pets, aliases } = PetArtData

const images = new Map<string, HTMLImageElement>()
const loads = new Map<string, Promise<HTMLImageElement | null>>()
const seen = {
  used: new Set<string>(),
  drawn: new Set<string>(),
  requested: new Set<string>(),
  failed: new Set<string>(),
}
let serial = 0

/** The authority of online matches runs the same code without a screen. */
const isServer = () =>
  Boolean((globalThis as { PetOriginalRealm?: { server?: unknown } }).PetOriginalRealm?.server)
const enabled = typeof Image === 'function' && typeof requestAnimationFrame === 'function' && !isServer()

const record = (id: string): ArtAsset | null => own(assets, id) ?? null
const href = ({ file }: ArtAsset) => own(embedded, file) ?? file

function frameOf({ atlas, width, height }: ArtAsset, frame: number): Rect | null {
  if (!atlas) return null
  const { columns, rows } = atlas
  const i = Math.min(Math.max(Math.floor(frame) || 0, 0), columns * rows - 1)
  const [w, h] = [width / columns, height / rows]
  return [(i % columns) * w, Math.floor(i / columns) * h, w, h]
}

const rect = (row: ArtAsset, frame?: number): Rect =>
  (frame === undefined ? null : frameOf(row, frame)) ??
  row.paintRect ??
  row.sourceRect ?? [0, 0, row.width, row.height]

/** The rectangle without the empty rim that a frame has. */
function cutoutRect(row: ArtAsset, frame?: number): Rect {
  const [x, y, w, h] = rect(row, frame)
  const painted = frame === undefined ? undefined : row.atlas?.cells[frame]?.paintedBounds
  if (!painted) return [x, y, w, h]
  const [x0, y0, x1, y1] = painted
  return [x + x0, y + y0, x1 - x0, y1 - y0]
}

/** A drawing without the serial numbers of its paintings, to compare it with an earlier one. */
export const withoutSerials = (markup: string) => markup.replace(/petart-[\da-z]+/g, '')

/** Paints a picture into a box of a vector drawing; others move its frame by the marks that it carries. */
function svg(id: string, x: number, y: number, w: number, h: number, options: Placing = {}): string {
  if (isServer()) return `<g data-art="${esc(id)}"></g>`
  const row = record(id)
  const layer = options.layer === undefined ? undefined : row?.layers.find(({ id }) => id === options.layer)
  if (!row || (options.layer !== undefined && !layer)) {
    seen.failed.add(id)
    return ''
  }
  seen.used.add(id)
  const [sx, sy, sw, sh] = options.rect ?? rect(row, options.frame)
  let [kx, ky] = [w / sw, h / sh]
  if (options.fit !== 'none') kx = ky = options.fit === 'slice' ? Math.max(kx, ky) : Math.min(kx, ky)
  const [ox, oy] = [(w - sw * kx) / 2, (h - sh * ky) / 2]
  const key = `petart-${(++serial).toString(36)}`
  const box = (left: number, top: number, width: number, height: number) =>
    `x="${left}" y="${top}" width="${width}" height="${height}"`
  const image = `<image ${box(ox - sx * kx, oy - sy * ky, row.width * kx, row.height * ky)} href="${href({ ...row, ...(options.snowy && row.snowFile && { file: row.snowFile }), ...layer, id })}" preserveAspectRatio="none"/>`
  return (
    `<g data-art="${esc(id)}" pointer-events="none"><defs><clipPath id="${key}-crop"><rect data-art-crop="true" ${box(ox, oy, sw * kx, sh * ky)}/></clipPath>` +
    `<pattern id="${key}" patternUnits="userSpaceOnUse" ${box(x, y, w, h)}><g clip-path="url(#${key}-crop)">${image}</g></pattern></defs>` +
    `<rect data-art-bounds="true" ${box(x, y, w, h)} fill="url(#${key})"/></g>`
  )
}

/** Loads a picture's file, once for the life of the page; null when there is none. */
function load(id: string, snowy = false): Promise<HTMLImageElement | null> {
  const row = record(id)
  if (!row || !enabled) return Promise.resolve(null)
  seen.requested.add(id)
  const file = (snowy && row.snowFile) || row.file
  const known = loads.get(file)
  if (known) return known
  const image = new Image()
  images.set(file, image)
  const loading = new Promise<HTMLImageElement | null>(resolve => {
    image.onload = () => resolve(image)
    image.onerror = () => {
      seen.failed.add(id)
      resolve(null)
    }
  })
  image.src = href({ ...row, file })
  loads.set(file, loading)
  return loading
}

/** Held, or the browser might forget them before the land is drawn. */
let seasonal: HTMLImageElement[] = []

/** Fetches how these pictures look with or without snow, so that all of them can change at once. */
async function loadSeason(ids: readonly string[], snowy: boolean): Promise<void> {
  const files = ids.flatMap(id => {
    const { file, snowFile, layers = [] } = record(id) ?? {}
    return snowFile ? [snowy ? snowFile : file!] : layers.map(({ file }) => file)
  })
  seasonal = [...new Set(files)].map(file => Object.assign(new Image(), { src: own(embedded, file) ?? file }))
  await Promise.allSettled(seasonal.map(image => image.decode()))
}

/** Paints on a canvas as soon as the image is there; false until then, so that the caller draws its own. */
function whenThere<More extends unknown[]>(
  paint: (ctx: Canvas, image: HTMLImageElement, row: ArtAsset, box: Rect, ...more: More) => void,
) {
  return (ctx: Canvas, id: string, x: number, y: number, w: number, h: number, ...more: More): boolean => {
    const row = record(id)
    if (!row) return false
    const image = images.get(row.file)
    if (!image?.complete || !image.naturalWidth) {
      load(id)
      return false
    }
    paint(ctx, image, row, [x, y, w, h], ...more)
    seen.used.add(id)
    seen.drawn.add(id)
    return true
  }
}

const draw = whenThere((ctx, image, row, box, frame?: number) =>
  ctx.drawImage(image, ...rect(row, frame), ...box),
)

const cover = whenThere((ctx, image, row, [x, y, w, h]) => {
  const [sx, sy, sw, sh] = rect(row)
  const k = Math.max(w / sw, h / sh)
  ctx.drawImage(image, sx + (sw - w / k) / 2, sy + (sh - h / k) / 2, w / k, h / k, x, y, w, h)
})

const cutout = whenThere((ctx, image, row, [x, y, w, h], frame?: number) => {
  const from = cutoutRect(row, frame)
  const k = Math.min(w / from[2], h / from[3])
  const [dw, dh] = [from[2] * k, from[3] * k]
  ctx.drawImage(image, ...from, x + (w - dw) / 2, y + (h - dh) / 2, dw, dh)
})

/** Stretches only the middle, so that both ends keep their shape. */
const strip = whenThere((ctx, image, row, [x, y, w, h], frame?: number) => {
  const [sx, sy, sw, sh] = cutoutRect(row, frame)
  const edge = Math.min(sh / 2, sw / 4)
  const cap = Math.min(w / 2, (edge * h) / sh)
  ctx.drawImage(image, sx, sy, edge, sh, x, y, cap, h)
  ctx.drawImage(image, sx + edge, sy, sw - 2 * edge, sh, x + cap, y, Math.max(0.01, w - 2 * cap), h)
  ctx.drawImage(image, sx + sw - edge, sy, edge, sh, x + w - cap, y, cap, h)
})

function icon(name: string, cls = ''): string {
  if (name === 'cardback' || name === 'cardjoker' || !record(`icon-${name}`)) return ''
  return `<svg class="pet-art-icon ${esc(cls)}" viewBox="0 0 24 24" aria-hidden="true">${svg(`icon-${name}`, 0, 0, 24, 24)}</svg>`
}

const seamColour = (id: string) => {
  if (/tide|shell/.test(id)) return '#e7f1df'
  return /moon|star/.test(id) ? '#fff0bf' : '#fff3d6'
}

/** Painted clothes of the content catalogue get a stitched seam and a shine that follow their outline. */
function cosmeticSprite044(
  id: string,
  x: number,
  y: number,
  w: number,
  h: number,
  options?: Placing,
): string {
  const base = svg(id, x, y, w, h, options)
  const row = record(id)
  if (!base || !row || !id.startsWith('cosmetic-c007_')) return base
  const [, , qw, qh] = rect(row)
  const k = Math.min(w / qw, h / qh)
  const [dw, dh] = options?.fit === 'none' ? [w, h] : [qw * k, qh * k]
  const at = (a: number, b: number) => path`${x + (w - dw) / 2 + dw * a} ${y + (h - dh) / 2 + dh * b}`
  const key = `cosmetic044-${(++serial).toString(36)}`
  const wide = Math.max(0.4, 0.014 * Math.min(dw, dh))
  return (
    `<g data-cosmetic-detail044="${esc(id)}"><g id="${key}">${base}</g><defs><mask id="${key}-mask" maskUnits="userSpaceOnUse" x="${x}" y="${y}" width="${w}" height="${h}" style="mask-type:alpha"><use href="#${key}"/></mask></defs>` +
    `<g mask="url(#${key}-mask)" fill="none" stroke="${seamColour(id)}" stroke-linecap="round">` +
    `<path d="M${at(0.14, 0.76)}Q${at(0.5, 0.92)} ${at(0.86, 0.76)}" stroke-width="${wide}" stroke-dasharray="${2.5 * wide} ${2.8 * wide}" opacity="0.7"/>` +
    `<path d="M${at(0.24, 0.2)}Q${at(0.34, 0.13)} ${at(0.44, 0.18)}" stroke-width="${1.4 * wide}" opacity="0.4"/></g></g>`
  )
}

function item(id: string, size?: number): string {
  const named = [`cosmetic-${id}`, `item-${id}`].find(record) ?? own(aliases, id)
  const picture = named ?? (record(`background-${id}`) ? `background-${id}` : '')
  if (!picture) return ''
  const px = Number(size) || 28
  return `<svg viewBox="0 0 28 28" style="width:${px}px;height:${px}px" aria-hidden="true">${cosmeticSprite044(picture, 0, 0, 28, 28)}</svg>`
}

/** A painted accessory on a head; its place is known for a head of radius 55 at (100, 90). */
function accessory(id: string, hR: number, hY: number): string {
  const picture = `cosmetic-${id}`
  const fit = record(picture)?.fitRecipe
  if (!fit) return ''
  const [x, y, w, h] = fit.originalBox
  const s = hR / 55
  return cosmeticSprite044(picture, 100 + (x - 100) * s, hY + (y - 90) * s, w * s, h * s, { fit: fit.aspect })
}

function head(
  uid: string,
  species: string,
  skin: string | undefined,
  gold: boolean,
  hR: number,
  hY: number,
): string {
  const name = skin && own(pets, skin) ? skin : `${species}${gold ? '-gold' : ''}`
  const headbg = isServer() ? undefined : own(pets, name)?.headbg
  if (!headbg) return ''
  const side = (3.4 * hR * 128) / 96
  return `<pattern id="${esc(uid)}-headbg" patternUnits="userSpaceOnUse" x="${100 - side / 2}" y="${hY - side / 2}" width="${side}" height="${side}"><image width="${side}" height="${side}" href="${headbg}" preserveAspectRatio="none"/></pattern>`
}

async function fetched(file: string): Promise<string> {
  const answer = await fetch(file)
  const bytes = await answer.blob()
  // Some hosts answer a missing file with their start page
  if (!answer.ok || bytes.type.startsWith('text/')) throw new Error('ART_EXPORT_MISSING')
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(reader.result as string)
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(bytes)
  })
}

/** Makes a picture's text carry its painted images itself, so that it can become an image of its own. */
async function inline(text: string): Promise<string> {
  const files = new Set([...text.matchAll(/ href="(art_[\da-f]+\.(?:webp|png))"/g)].map(([, file]) => file))
  let whole = text
  for (const file of files) {
    embedded[file] ??= await fetched(file)
    whole = whole.replaceAll(` href="${file}"`, () => ` href="${embedded[file]}"`)
  }
  return whole
}

/** The one way to the painted pictures. Every answer may be empty; the caller then draws its own. */
export const PetArt = Object.freeze({
  record,
  svg,
  draw,
  cover,
  cutout,
  strip,
  load,
  icon,
  item,
  accessory,
  head,
  inline,
  layouts: PetArtData.layouts,
  diagnostics: () => ({
    used: [...seen.used],
    drawn: [...seen.drawn],
    requested: [...seen.requested],
    failed: [...seen.failed],
    images: images.size,
  }),
  image: (id: string) => images.get(record(id)?.file ?? ''),
  loadSeason,
  url(id: string, snowy = false): string {
    const row = record(id)
    return (snowy && row?.snowFile) || (row?.cssFile ?? row?.file ?? '')
  },
  frameRect: (id: string, frame?: number) => rect(record(id)!, frame),
})

/** A painting for a style, with its whole address: style sheets look for files beside themselves. */
export const painting = (id: string, snowy = false): string =>
  record(id) ? `url('${new URL(PetArt.url(id, snowy), document.baseURI).href}')` : 'none'

const EGGS: Readonly<Record<string, string>> = {
  normal: 'item-egg_n',
  glitter: 'item-egg_g',
  rainbow: 'item-egg_r',
  legendary: 'item-egg_l',
}

export const published = { PetArt }

export function install(): void {
  paintedHead.fill(head)
  paintedAccessory.fill(accessory)
  paintedCoat.fill(species => record(`coat-${species}`)?.file ?? '')
  paintedIcon.fill(icon)
  paintedItem.fill(item)
  paintedEgg.fill(type => {
    const picture = own(EGGS, type)
    return picture && record(picture) ? svg(picture, 20, 8, 60, 86) : ''
  })
}
