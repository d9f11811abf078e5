interface Square {
  x: number
  y: number
  side: number
}

export interface Crop {
  /** The part of the video that is searched, in its own pixels. */
  source: Square
  /** The same part as the player sees it. */
  shown: Square
  /** The side of the canvas into which it is copied. */
  canvas: number
}

const SHARE = 0.8
const LARGEST = 1024

/** The square in the middle of the video in which a code is looked for; nothing while either has no size. */
export function cropOf(width: number, height: number, boxWidth: number, boxHeight: number): Crop | null {
  if (![width, height, boxWidth, boxHeight].every(size => Number.isFinite(size) && size > 0)) return null
  const scale = Math.min(boxWidth / width, boxHeight / height)
  const side = Math.floor(SHARE * Math.min(width, height))
  const x = Math.floor((width - side) / 2)
  const y = Math.floor((height - side) / 2)
  const shown = {
    x: (boxWidth - width * scale) / 2 + x * scale,
    y: (boxHeight - height * scale) / 2 + y * scale,
    side: side * scale,
  }
  return { source: { x, y, side }, shown, canvas: Math.min(LARGEST, side) }
}
