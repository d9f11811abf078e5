/** Turns about the middle of a shape, and about the middle line of the whole picture. */
const [ABOUT_SHAPE, ABOUT_PET] = [1, 200].map(wide => `matrix(-1 0 0 1 ${wide} 0)`)

const other = (side: string) => (side === 'L' ? 'R' : 'L')

/**
 * A drawn pet for whoever shows it as in a mirror: its light comes from the other side, so that the sun stays where
 * it is.
 */
export const litForMirror = (drawing: string): string =>
  drawing
    .replace(/(<radialGradient id="[^"]*-(?:bg|paw)")/g, `$1 gradientTransform="${ABOUT_SHAPE}"`)
    .replace(/(<radialGradient id="[^"]*-rim")/g, `$1 gradientTransform="${ABOUT_PET}"`)
    .replace(/(<ellipse [^>]*fill="url\(#[^"]*-hl\)")/g, `$1 transform="${ABOUT_PET}"`)
    .replace(/(<pattern id="[^"]*-(?:limb|fur))([LR])"/g, (_, name, side) => `${name}${other(side)}"`)
    .replace(
      /(<g transform=")translate\((\S+) (\S+)\)("><image )/g,
      (_, before, x, y, after) => `${before}matrix(-1 0 0 1 ${-x} ${y})${after}`,
    )
    .replace(
      /(<use href="#[^"]*-coat" transform="translate\()(\S+)( \S+\) scale\()/g,
      (_, before, x, between) => `${before}${-x}${between}-`,
    )
