import { dab, drift, Picture } from '../../kit'

/** What the game keeps of each side when it stretches a frame, in pixels of the picture. */
export const RIM = 24

interface Glaze {
  /** What lies on the lit and on the shaded half. */
  light?: string
  dark?: string
  /** How strongly the brush shows. */
  strength?: number
  seed?: number
}

/**
 * Brush strokes on a button or a panel. They keep away from its rim, so any shape and any colour of the page may lie
 * below, by day and by night.
 */
export const glaze =
  ({ light = '#fff6df', dark = '#1d1a2c', strength = 1, seed = 1 }: Glaze = {}) =>
  (): Picture => {
    const p = new Picture(240, 144, seed)
    const fade = (to: readonly [number, number]) =>
      p.linear(
        [
          [0, '#000'],
          [0.12, '#000'],
          [0.3, '#fff'],
          [0.7, '#fff'],
          [0.88, '#000'],
          [1, '#000'],
        ],
        [0, 0],
        to,
      )
    p.group({ mask: fade([240, 0]) }, () =>
      p.group({ mask: fade([0, 144]) }, () => {
        for (const [colour, side] of [
          [light, -1],
          [dark, 1],
        ] as const)
          p.touches(
            t => {
              for (let i = 0; i < 150; i++) {
                const [x, y] = [t.random.between(-20, 240), t.random.between(10, 134)]
                const tone = drift(x / 46, y / 18, seed + 3) + (side * (y - 72)) / 62
                if (tone < t.random.between(0.05, 0.7)) continue
                t.add(
                  0,
                  colour,
                  dab(x, y, t.random.wobble(0.06), t.random.between(50, 120), t.random.between(8, 18)),
                )
              }
            },
            { opacity: 0.1 * strength, blur: 3 },
          )
      }),
    )
    return p
  }
