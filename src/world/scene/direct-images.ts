const NUMBERS = 'x="([-\\d.e]+)" y="([-\\d.e]+)" width="([\\d.e-]+)" height="([\\d.e-]+)"'

/** A painting as pictures come: an image, cropped, in a pattern that fills a rectangle. */
const PAINTING = new RegExp(
  `<defs><clipPath id="(petart-[\\da-z]+)-crop"><rect data-art-crop="true" ${NUMBERS}/></clipPath>` +
    `<pattern id="\\1" patternUnits="userSpaceOnUse" ${NUMBERS}><g clip-path="url\\(#\\1-crop\\)">` +
    `<image ${NUMBERS} (href="[^"]*") preserveAspectRatio="none"/></g></pattern></defs>` +
    `<rect data-art-bounds="true" ${NUMBERS} fill="url\\(#\\1\\)"/>`,
  'g',
)

/**
 * Lets paintings stand in a drawing as plain images. They look the same, but a browser need not first paint each of
 * them into a pattern: a place is there several times sooner.
 */
export const asImages = (markup: string): string =>
  markup.replace(PAINTING, (_whole, _id, ...found: string[]) => {
    const [cx, cy, cw, ch, px, py, pw, ph, ix, iy, iw, ih] = found.slice(0, 12).map(Number)
    const [left, top] = [Math.max(cx, 0), Math.max(cy, 0)]
    const [wide, high] = [Math.min(cx + cw, pw) - left, Math.min(cy + ch, ph) - top]
    const box = (x: number, y: number, w: number, h: number) => `x="${x}" y="${y}" width="${w}" height="${h}"`
    const whole = Math.abs(wide - iw) < 0.01 && Math.abs(high - ih) < 0.01
    const image = (x: number, y: number) =>
      `<image ${box(x, y, iw, ih)} ${found[12]} preserveAspectRatio="none"/>`
    const painting = whole
      ? image(px + ix, py + iy)
      : `<svg ${box(px + left, py + top, wide, high)}>${image(ix - left, iy - top)}</svg>`
    return `${painting}<rect data-art-bounds="true" ${box(px, py, pw, ph)} fill="none"/>`
  })
