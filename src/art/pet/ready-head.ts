const SVG = 'http://www.w3.org/2000/svg'

/** How many images are kept: a pet that only changes its mood wears the same head again. */
const KEPT = 12
const images = new Map<string, Promise<string>>()

/** Paints a drawing once, on a canvas, and answers the address of that image. */
async function paint(drawing: string, width: number, height: number): Promise<string> {
  const image = new Image()
  image.src = `data:image/svg+xml,${encodeURIComponent(drawing)}`
  await image.decode()
  const canvas = document.createElement('canvas')
  Object.assign(canvas, { width, height })
  canvas.getContext('2d')!.drawImage(image, 0, 0)
  const bytes = await new Promise<Blob | null>(done => canvas.toBlob(done))
  return URL.createObjectURL(bytes!)
}

function painted(drawing: string, width: number, height: number): Promise<string> {
  const known = images.get(drawing)
  if (known) return known
  const url = paint(drawing, width, height)
  images.set(drawing, url)
  const [[oldest, old]] = images
  if (images.size > KEPT) {
    images.delete(oldest)
    old.then(URL.revokeObjectURL, () => {})
  }
  return url
}

/** Lays an image of a part behind it. The part itself stays, unseen, for the finger that strokes it. */
async function relieve(part: SVGGraphicsElement, fur: Element, scale: number): Promise<void> {
  const sharpness = `${scale}`
  part.dataset.sharpness = sharpness
  const rim = 1 + Number(part.getAttribute('stroke-width') ?? 0) / 2
  const box = part.getBBox()
  const [x, y] = [box.x - rim, box.y - rim]
  const [width, height] = [box.width, box.height].map(side => Math.ceil((side + 2 * rim) * scale))
  const view = [x, y, width / scale, height / scale]
  const shown = part.cloneNode() as SVGGraphicsElement
  shown.removeAttribute('style')
  const url = await painted(
    `<svg xmlns="${SVG}" viewBox="${view.join(' ')}" width="${width}" height="${height}">${fur.outerHTML}${shown.outerHTML}</svg>`,
    width,
    height,
  )
  const image = document.createElementNS(SVG, 'image')
  for (const [i, name] of ['x', 'y', 'width', 'height'].entries()) image.setAttribute(name, `${view[i]}`)
  image.setAttribute('class', 'ready')
  image.onload = () => {
    if (part.dataset.sharpness !== sharpness) return image.remove()
    part.style.opacity = '0'
    const before = image.previousElementSibling
    if (before?.matches('.ready')) before.remove()
  }
  image.setAttribute('href', url)
  part.before(image)
}

/**
 * Gives the painted head of a drawing on the page ready images, as sharp as it is shown now. Its fur is made of many
 * soft strokes, and a head that moves would be painted from them in every picture.
 */
export function readyHead(drawing: SVGSVGElement | null): void {
  const fur = drawing?.querySelector('pattern[id$="-headbg"]')
  if (!drawing || !fur || !drawing.clientWidth) return
  const scale = (drawing.clientWidth / drawing.viewBox.baseVal.width) * devicePixelRatio
  const worn = `url(#${fur.id})`
  // Whoever can't make images sees the head as it was drawn
  for (const part of drawing.querySelectorAll<SVGGraphicsElement>(`[fill="${worn}"], [stroke="${worn}"]`))
    relieve(part, fur, scale).catch(() => {})
}
