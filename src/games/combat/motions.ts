/** One moment of a motion: across and up in pixels, wide and tall as factors, tilted in degrees. */
type Moment = readonly [
  at: number,
  x: number,
  y: number,
  wide?: number,
  tall?: number,
  tilt?: number,
  opacity?: number,
]

interface Motion {
  ms: number
  moments: readonly Moment[]
  /** The last moment stays. */
  stays?: true
}

/** Forward and up, with all its weight, and back; the peak is the moment of contact. */
const lunge = (way: number, ms: number): Motion => ({
  ms,
  moments: [
    [0, 0, 0],
    [0.16, -0.2 * way, 3, 1.06, 0.92, -3],
    [0.35, way, -0.36 * way, 1.06, 0.98, 8],
    [0.5, 0.8 * way, -0.28 * way, 0.97, 1.04, 5],
    [0.82, 0.06 * way, 0, 1.03, 0.96],
    [1, 0, 0],
  ],
})

const jolts = (way: number, count: number, [wide, tall]: [number, number], tilt: number): Motion => ({
  ms: 450,
  moments: [
    [0, 0, 0],
    [0.12, -1.6 * way, 2, wide, tall, -tilt],
    ...Array.from({ length: count }, (_, i): Moment => {
      const left = 1 - (i + 1) / (count + 1)
      const side = i % 2 ? -1 : 1
      return [0.12 + (0.88 * (i + 1)) / (count + 1), side * way * left, 0, 1, 1, side * tilt * left * 0.5]
    }),
    [1, 0, 0],
  ],
})

const MOTIONS = {
  lunge: lunge(46, 500),
  lungeStrong: lunge(58, 560),
  hitshake: jolts(7, 4, [1.07, 0.9], 5),
  hitshakecrit: jolts(12, 6, [1.11, 0.86], 9),
  faintfall: {
    ms: 1000,
    moments: [
      [0, 0, 0],
      [0.22, 0, -9, 1.04, 0.96, -4],
      [0.6, 0, 12, 0.97, 1.04, 10],
      [1, 0, 26, 0.94, 1.08, 14, 0],
    ],
    stays: true,
  },
  cheer: {
    ms: 1500,
    moments: [
      [0, 0, 0],
      [0.1, 0, 2, 1.08, 0.9],
      [0.24, 4, -30, 0.95, 1.06, 6],
      [0.38, 0, 2, 1.08, 0.9],
      [0.52, -4, -30, 0.95, 1.06, -6],
      [0.66, 0, 2, 1.08, 0.9],
      [0.8, 0, -22, 0.96, 1.05],
      [0.92, 0, 1, 1.05, 0.95],
      [1, 0, 0],
    ],
  },
  arshake: {
    ms: 160,
    moments: [
      [0, 0, 0],
      [0.15, 5, -3],
      [0.32, -4, 3],
      [0.48, 3, 2],
      [0.64, -2, -2],
      [0.8, 1.5, 1],
      [0.92, -1, 0],
      [1, 0, 0],
    ],
  },
} satisfies Record<string, Motion>

export type MotionId = keyof typeof MOTIONS

/** Towards the right, or mirrored towards the left. */
export type Direction = 1 | -1

/**
 * Moves the box of a fighter, or a whole scene; a fighter that faces left moves the other way round. These motions tell
 * what happened, so they also run on devices that ask for less motion.
 */
export function playMotion(
  element: Element | null,
  id: MotionId,
  direction: Direction = 1,
): Animation | null {
  if (!element) return null
  const { ms, moments, stays }: Motion = MOTIONS[id]
  const low = direction < 0 && id.startsWith('lunge') ? -1 : 1
  const frames = moments.map(([offset, x, y, wide = 1, tall = 1, tilt = 0, opacity]) => ({
    offset,
    transform: `translate(${x * direction}px, ${y * low}px) rotate(${tilt * direction}deg) scale(${wide}, ${tall})`,
    easing: 'ease-out',
    ...(id === 'faintfall' && { opacity: opacity ?? 1 }),
  }))
  return element.animate(frames, { duration: ms, fill: stays ? 'forwards' : 'none' })
}

/** A short jolt at the moment of contact: the blow stops dead, and goes on. */
export function hitStop(motion: Animation | null, ms: number): void {
  if (motion?.playState !== 'running') return
  motion.pause()
  setTimeout(() => motion.playState === 'paused' && motion.play(), ms)
}
