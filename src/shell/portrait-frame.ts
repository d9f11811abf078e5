/** Widens a pet's frame to what is drawn, so that no ear or crown is cut and the feet stay on the ground. */
export function fitPortrait(svg: SVGSVGElement): void {
  try {
    const { x, y, width, height } = svg.getBBox()
    if (!width || !height) return
    const left = Math.min(0, x - 4)
    const top = Math.min(0, y - 4)
    const right = Math.max(200, x + width + 4)
    const tall = Math.max(215, y + height + 4) - top
    const wide = Math.max(right - left, (tall * 200) / 215)
    const frame = [(left + right - wide) / 2, top, wide, tall]
    svg.setAttribute('viewBox', frame.map(value => Math.round(value * 10) / 10).join(' '))
    svg.setAttribute('preserveAspectRatio', 'xMidYMax meet')
  } catch {
    // A drawing that can't be measured keeps its own frame.
  }
}

/** Comes as close as a round frame allows; the small ones still look small. */
export function closePortrait(svg: SVGSVGElement): void {
  try {
    const { x, y, width, height } = svg.getBBox()
    if (!width || !height) return
    const side = Math.max(130, width * 1.04, height * 1.1)
    const frame = [x + (width - side) / 2, y + height - side * 0.96, side, side]
    svg.setAttribute('viewBox', frame.map(value => Math.round(value * 10) / 10).join(' '))
  } catch {
    // A drawing that can't be measured keeps its own frame.
  }
}

/** Shows the face alone, as large as its frame. */
export function facePortrait(svg: SVGSVGElement): void {
  try {
    const { x, y, width, height } = svg.querySelector<SVGGElement>('[id$="-headg"]')!.getBBox()
    if (!width || !height) return
    const side = Math.max(width, height) * 1.22
    const frame = [x + (width - side) / 2, y + (height - side) * 0.42, side, side]
    svg.setAttribute('viewBox', frame.map(value => Math.round(value * 10) / 10).join(' '))
  } catch {
    // A drawing that can't be measured keeps its own frame.
  }
}
