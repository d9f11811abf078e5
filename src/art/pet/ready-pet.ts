import { PetArt } from '../painted/pictures'

const SVG = 'http://www.w3.org/2000/svg'

type Box = [x: number, y: number, width: number, height: number]

interface Painted {
  url: string
  /** Its place in the drawing. */
  box: Box
}

/** Images by what they show: a pet that only changes its mood wears the same coat again. */
type Wardrobe = Map<string, Painted>

/** How many pets keep their images. */
const KEPT = 4
/** By paints and sharpness, the last used last. */
const wardrobes = new Map<string, Wardrobe>()

function wardrobeOf(look: string): Wardrobe {
  const own: Wardrobe = wardrobes.get(look) ?? new Map()
  wardrobes.delete(look)
  wardrobes.set(look, own)
  for (const [old, images] of [...wardrobes].slice(0, -KEPT)) {
    wardrobes.delete(old)
    for (const { url } of images.values()) URL.revokeObjectURL(url)
  }
  return own
}

/** What the page moves or changes, beside every group that knows the point it turns about. */
const MOVES =
  '[data-px], [id$="-wingLg"], [id$="-wingRg"], [id$="-wingLg"] > g, [id$="-wingRg"] > g, [id$="-gillsg"], [id$="-headacc"]'
/** Small, and never still. */
const LIVELY = '[id$="-eyesg"], [id$="-browL"], [id$="-browR"], [id$="-mouthg"], .aura, .silo, .ready'
const MOVING = `animate, animateTransform, ${MOVES}, ${LIVELY}`

/** Neighbours that always stand still together: one image can show them. */
type Still = SVGGraphicsElement[]

function stillParts(group: Element, found: Still[] = []): Still[] {
  let together: Still = []
  for (const part of group.querySelectorAll<SVGGraphicsElement>(':scope > :not(defs)')) {
    const moves = part.matches(MOVING) || part.querySelector(MOVING)
    if (!moves) {
      if (!together.length) found.push(together)
      together.push(part)
      continue
    }
    together = []
    if (!part.matches(LIVELY)) stillParts(part, found)
  }
  return found
}

/** Where something of a part may be seen: its outline and its glow lie outside of its box. */
function roomOf(parts: Still): Box {
  const boxes = parts.map(part => {
    const { x, y, width, height } = part.getBBox()
    const glows = part.matches('[filter]') || part.querySelector('[filter]')
    const rim = glows ? 4 + 0.3 * Math.max(width, height) : 9
    return [x - rim, y - rim, x + width + rim, y + height + rim]
  })
  const [x, y] = [0, 1].map(side => Math.min(...boxes.map(box => box[side])))
  const [right, low] = [2, 3].map(side => Math.max(...boxes.map(box => box[side])))
  return [x, y, right - x, low - y]
}

interface Picture {
  parts: Still
  room: Box
  drawing: string
}

/** The part of a picture that isn't empty. */
function inked({ data, width, height }: ImageData): Box {
  let [left, top, right, low] = [width, height, 0, 0]
  for (let i = 3; i < data.length; i += 4) {
    if (!data[i]) continue
    const [x, y] = [((i - 3) / 4) % width, Math.floor(i / 4 / width)]
    left = Math.min(left, x)
    right = Math.max(right, x + 1)
    top = Math.min(top, y)
    low = y + 1
  }
  return [left, top, right - left, low - top]
}

/** Paints all drawings side by side and cuts them apart. */
async function paint(pictures: Picture[], servers: string, scale: number, images: Wardrobe): Promise<void> {
  let [width, height, drawn] = [0, 0, '']
  const places = pictures.map(({ room, drawing }) => {
    const [w, h] = room.slice(2).map(side => Math.ceil(side * scale))
    const left = width
    const view = [room[0], room[1], w / scale, h / scale]
    drawn += `<svg x="${left}" width="${w}" height="${h}" viewBox="${view.join(' ')}">${drawing}</svg>`
    width += w
    height = Math.max(height, h)
    return [left, 0, w, h] as const
  })
  const image = new Image()
  const text = `<svg xmlns="${SVG}" width="${width}" height="${height}">${servers}${drawn}</svg>`
  image.src = `data:image/svg+xml,${encodeURIComponent(text)}`
  await image.decode()
  const sheet = new OffscreenCanvas(width, height).getContext('2d', { willReadFrequently: true })!
  sheet.drawImage(image, 0, 0)
  for (const [i, { room, drawing }] of pictures.entries()) {
    const pixels = sheet.getImageData(...places[i])
    const [x, y, w, h] = inked(pixels)
    if (w < 1) continue
    const canvas = new OffscreenCanvas(w, h)
    canvas.getContext('2d')!.putImageData(pixels, -x, -y)
    images.set(drawing, {
      url: URL.createObjectURL(await canvas.convertToBlob()),
      box: [room[0] + x / scale, room[1] + y / scale, w / scale, h / scale],
    })
  }
}

/** Lays an image before the parts it shows. They stay, unseen, for the finger that strokes them. */
function cover(parts: Still, { url, box }: Painted): void {
  const image = document.createElementNS(SVG, 'image')
  for (const [i, name] of ['x', 'y', 'width', 'height'].entries()) image.setAttribute(name, `${box[i]}`)
  image.setAttribute('class', 'ready')
  image.onload = () => {
    const before = image.previousElementSibling
    if (before?.matches('.ready')) before.remove()
    for (const part of parts) part.setAttribute('visibility', 'hidden')
  }
  image.setAttribute('href', url)
  parts[0].before(image)
}

/**
 * Gives a drawing on the page ready images, as sharp as it is shown now. Its coat is made of many soft strokes, and a
 * pet that moves would be painted from them in every picture.
 */
export async function readyPet(drawing: SVGSVGElement | null): Promise<void> {
  if (!drawing?.clientWidth) return
  const scale = (drawing.clientWidth / drawing.viewBox.baseVal.width) * devicePixelRatio
  const servers = [...drawing.querySelectorAll('defs')].map(defs => defs.outerHTML).join('')
  const images = wardrobeOf(scale + servers)
  const pictures = stillParts(drawing).map(parts => {
    for (const part of parts) part.removeAttribute('visibility')
    return { parts, room: roomOf(parts), drawing: parts.map(part => part.outerHTML).join('') }
  })
  const missing = pictures.filter(picture => !images.has(picture.drawing))
  if (missing.length) await paint(missing, await PetArt.inline(servers), scale, images)
  for (const { parts, drawing } of pictures) {
    const painted = images.get(drawing)
    if (painted) cover(parts, painted)
  }
}
