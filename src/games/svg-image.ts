import { bridge } from '../core/host'

/** Makes a drawing of the page fit to stand alone: image decoders want its namespace, and refuse some comments. */
export function cleanStandaloneSvg(svg: string): string {
  const bare = svg.replace(/<!--.*?-->/gs, '')
  const [root = ''] = /^\s*<svg\b[^>]*>/.exec(bare) ?? []
  if (!root || /\sxmlns=/.test(root)) return bare
  return bare.replace('<svg', '<svg xmlns="http://www.w3.org/2000/svg"')
}

export const svgDataSrc = (svg: string): string =>
  `data:image/svg+xml;charset=utf-8,${encodeURIComponent(cleanStandaloneSvg(svg))}`

/** The phone app's decoder only reads files; a browser also reads the address itself. */
export const svgBlobUrl = (svg: string): string =>
  bridge()
    ? URL.createObjectURL(new Blob([cleanStandaloneSvg(svg)], { type: 'image/svg+xml' }))
    : svgDataSrc(svg)

/** Draws it once in the given size, so that no later picture has to. */
export async function prepared(svg: string, width: number, height: number): Promise<HTMLCanvasElement> {
  const url = svgBlobUrl(svg)
  const image = new Image(width, height)
  try {
    image.src = url
    await image.decode()
    const bitmap = Object.assign(document.createElement('canvas'), { width, height })
    bitmap.getContext('2d')!.drawImage(image, 0, 0, width, height)
    return bitmap
  } finally {
    if (url.startsWith('blob:')) URL.revokeObjectURL(url)
  }
}
