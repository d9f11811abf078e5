import { PetArt } from '../painted/pictures'
import { litForMirror } from './mirror'

const SVG = 'http://www.w3.org/2000/svg'

type Box = [x: number, y: number, width: number, height: number]

/** Images by what they show: a pet that only changes its mood wears the same coat again, from the first picture on. */
type Wardrobe = Map<string, SVGImageElement[]>

/** How many pets keep their images, each from both sides. */
const KEPT = 8
/** By paints and sharpness, the last used last. */
const wardrobes = new Map<string, Wardrobe>()

function wardrobeOf(look: string): Wardrobe {
  const own: Wardrobe = wardrobes.get(look) ?? new Map()
  wardrobes.delete(look)
  wardrobes.set(look, own)
  for (const [old, images] of [...wardrobes].slice(0, -KEPT)) {
    wardrobes.delete(old)
    for (const image of [...images.values()].flat()) URL.revokeObjectURL(image.href.baseVal)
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

/** The box of a part among its neighbours; `getBBox` leaves out how the part itself is moved and turned. */
function boxOf(part: SVGGraphicsElement): DOMRect {
  const { x, y, width, height } = part.getBBox()
  const moved = Array.from(part.transform.baseVal).reduce(
    (all, { matrix }) => all.multiply(DOMMatrix.fromMatrix(matrix)),
    new DOMMatrix(),
  )
  const corner = (dx: number, dy: number) => moved.transformPoint(new DOMPoint(x + dx, y + dy))
  return new DOMQuad(corner(0, 0), corner(width, 0), corner(width, height), corner(0, height)).getBounds()
}

/** Where something of a part may be seen: its outline and its glow lie outside of its box. */
function roomOf(parts: Still): Box {
  const boxes = parts.map(part => {
    const { x, y, width, height } = boxOf(part)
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
  markup: string
}

/** The images that a drawing needs, the paints they use, and how many pixels show one unit of it. */
interface Outfit {
  pictures: Picture[]
  servers: string
  scale: number
  /** A colour that the hour lays over the coat. */
  air: string
  images: Wardrobe
}

/** The last of a glow, too faint to be seen. */
const UNSEEN = 4

/** The part of a picture that isn't empty; several, one below the other, where something between them is hidden. */
function seen({ data, width, height }: ImageData, isHidden: (x: number, y: number) => boolean): Box[] {
  const found: Box[] = []
  let piece: Box | null = null
  for (let y = 0; y < height; y++) {
    let [left, right] = [0, width - 1]
    const isEmpty = (x: number) => data[4 * (y * width + x) + 3] < UNSEEN
    while (left < width && isEmpty(left)) left++
    while (right > left && isEmpty(right)) right--
    if (left === width) continue
    if (isHidden(left, y) && isHidden(right, y)) {
      piece = null
      continue
    }
    if (!piece) {
      piece = [left, y, 0, 0]
      found.push(piece)
    }
    const end = Math.max(piece[0] + piece[2], right + 1)
    piece[0] = Math.min(piece[0], left)
    piece[2] = end - piece[0]
    piece[3] = y + 1 - piece[1]
  }
  return found
}

/** A point that lies farther within the head than this stays hidden when the head is tilted. */
const WITHIN = 0.8

/** Whether a point of the pet's body always lies behind its head. */
function behindHead(drawing: SVGSVGElement): (x: number, y: number) => boolean {
  const head = drawing.querySelector<SVGGElement>('[id$="-headg"]')
  const shape = head?.querySelector<SVGGeometryElement>('[fill$="-headbg)"]')
  if (!head || !shape) return () => false
  const [px, py] = [Number(head.dataset.px), Number(head.dataset.py)]
  return (x, y) => shape.isPointInFill(new DOMPoint(px + (x - px) / WITHIN, py + (y - py) / WITHIN))
}

async function loaded(url: string, box: Box): Promise<SVGImageElement> {
  const image = document.createElementNS(SVG, 'image')
  for (const [i, name] of ['x', 'y', 'width', 'height'].entries()) image.setAttribute(name, `${box[i]}`)
  image.setAttribute('class', 'ready')
  image.setAttribute('href', url)
  // Not every browser tells when an SVG image that isn't on the page yet has loaded
  const same = new Image()
  same.src = url
  await same.decode()
  return image
}

/** Paints all drawings side by side and cuts them apart. */
async function paint(
  drawing: SVGSVGElement,
  { pictures, servers, scale, air, images }: Outfit,
): Promise<void> {
  let [width, height, drawn] = [0, 0, '']
  // Covered parts may be left out of the page, and would have no boxes
  const covered = drawing.querySelectorAll('[visibility="hidden"]')
  for (const part of covered) part.removeAttribute('visibility')
  const places = pictures.map(({ parts, markup }) => {
    const room = roomOf(parts)
    const [w, h] = room.slice(2).map(side => Math.ceil(side * scale))
    const left = width
    const view = [room[0], room[1], w / scale, h / scale]
    drawn += `<svg x="${left}" width="${w}" height="${h}" viewBox="${view.join(' ')}">${markup}</svg>`
    width += w
    height = Math.max(height, h)
    return { room, pixels: [left, 0, w, h] as const }
  })
  for (const part of covered) part.setAttribute('visibility', 'hidden')
  // Only now may time pass: a drawing that is replaced meanwhile has no boxes either
  const paints = await PetArt.inline(servers)
  const image = new Image()
  const text = `<svg xmlns="${SVG}" width="${width}" height="${height}">${paints}${drawn}</svg>`
  image.src = `data:image/svg+xml,${encodeURIComponent(text)}`
  await image.decode()
  const sheet = new OffscreenCanvas(width, height).getContext('2d', { willReadFrequently: true })!
  sheet.drawImage(image, 0, 0)
  if (air) {
    sheet.globalCompositeOperation = 'source-atop'
    sheet.fillStyle = air
    sheet.fillRect(0, 0, width, height)
  }
  const behind = behindHead(drawing)
  for (const [i, { parts, markup }] of pictures.entries()) {
    const { room, pixels } = places[i]
    const found = sheet.getImageData(...pixels)
    const isBody = parts[0].closest('[id$="-bodyg"]') !== null
    const pieces = seen(found, (x, y) => isBody && behind(room[0] + x / scale, room[1] + y / scale))
    const whole = pieces.map(async ([x, y, w, h]) => {
      const canvas = new OffscreenCanvas(w, h)
      canvas.getContext('2d')!.putImageData(found, -x, -y)
      const box: Box = [room[0] + x / scale, room[1] + y / scale, w / scale, h / scale]
      return loaded(URL.createObjectURL(await canvas.convertToBlob()), box)
    })
    images.set(markup, await Promise.all(whole))
  }
}

/** Lays images before the parts they show. Those stay, unseen, for the finger that strokes them. */
function cover(parts: Still, images: SVGImageElement[]): void {
  if (!images.length || parts[0].previousElementSibling === images.at(-1)) return
  while (parts[0].previousElementSibling?.matches('.ready')) parts[0].previousElementSibling.remove()
  // Whoever wore them until now is seen as it was drawn
  let bare = images.at(-1)!.nextElementSibling
  while (bare?.matches('defs, [visibility="hidden"]')) {
    bare.removeAttribute('visibility')
    bare = bare.nextElementSibling
  }
  parts[0].before(...images)
  for (const part of parts) if (!part.hasAttribute('visibility')) part.setAttribute('visibility', 'hidden')
}

/** What a drawing consists of now, and the images there are for it, as sharp as it is shown. */
function fitting(drawing: SVGSVGElement, mirrored: boolean, air: string): Outfit {
  const scale = (drawing.clientWidth / drawing.viewBox.baseVal.width) * devicePixelRatio
  const lit = (markup: string) => (mirrored ? litForMirror(markup) : markup)
  const servers = lit([...drawing.querySelectorAll('defs')].map(defs => defs.outerHTML).join(''))
  const pictures: Picture[] = stillParts(drawing).map(parts => {
    const drawn = parts.map(part => part.outerHTML).join('')
    return { parts, markup: lit(drawn.replaceAll(' visibility="hidden"', '')) }
  })
  return { scale, servers, pictures, air, images: wardrobeOf(scale + air + servers) }
}

/** Puts on all images that are there; false while some are missing. */
export function wearReady(drawing: SVGSVGElement, mirrored = false, air = ''): boolean {
  // The first picture doesn't wait for a look at its size
  if (!wardrobes.size || !drawing.clientWidth) return false
  const { pictures, images } = fitting(drawing, mirrored, air)
  const known = pictures.filter(({ markup }) => images.has(markup))
  for (const { parts, markup } of known) cover(parts, images.get(markup)!)
  return known.length === pictures.length
}

/**
 * Paints what a drawing on the page needs to wear ready images, lit for its `mirrored` side or the other. Its coat is
 * made of many soft strokes, and a pet that moves would be painted from them in every picture.
 */
export async function readyPet(drawing: SVGSVGElement, mirrored = false, air = ''): Promise<void> {
  if (!drawing.clientWidth) return
  const outfit = fitting(drawing, mirrored, air)
  const pictures = outfit.pictures.filter(({ markup }) => !outfit.images.has(markup))
  if (!pictures.length) return
  await paint(drawing, { ...outfit, pictures })
}
