/** Frames a drawing by what a part of it measures; without a measure it keeps its own frame. */
function aim(svg: SVGSVGElement, part: SVGGraphicsElement, frame: (box: DOMRect) => number[]): boolean {
  try {
    const box = part.getBBox()
    if (!box.width || !box.height) return false
    const numbers = frame(box).map(value => Math.round(value * 10) / 10)
    svg.setAttribute('viewBox', numbers.join(' '))
    return true
  } catch {
    return false
  }
}

/** Widens a pet's frame to what is drawn, so that no ear or crown is cut and the feet stay on the ground. */
export function fitPortrait(svg: SVGSVGElement): void {
  const measured = aim(svg, svg, ({ x, y, width, height }) => {
    const left = Math.min(0, x - 4)
    const top = Math.min(0, y - 4)
    const right = Math.max(200, x + width + 4)
    const tall = Math.max(215, y + height + 4) - top
    const wide = Math.max(right - left, (tall * 200) / 215)
    return [(left + right - wide) / 2, top, wide, tall]
  })
  if (measured) svg.setAttribute('preserveAspectRatio', 'xMidYMax meet')
}

/** Comes as close as a round frame allows; the small ones still look small. */
export function closePortrait(svg: SVGSVGElement): void {
  aim(svg, svg, ({ x, y, width, height }) => {
    const side = Math.max(130, width * 1.04, height * 1.1)
    return [x + (width - side) / 2, y + height - side * 0.96, side, side]
  })
}

/** Shows the face alone, as large as its frame. */
export function facePortrait(svg: SVGSVGElement): void {
  aim(svg, svg.querySelector<SVGGElement>('[id$="-headg"]') ?? svg, ({ x, y, width, height }) => {
    const side = Math.max(width, height) * 1.22
    return [x + (width - side) / 2, y + (height - side) * 0.42, side, side]
  })
}
