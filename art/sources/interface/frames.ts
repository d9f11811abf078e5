import { blob, dab, drift, Picture, type Point, ramp } from '../../kit'

/** What the game keeps of each side when it stretches a frame, in pixels of the picture. */
export const RIM = 24

const [WIDE, HIGH] = [240, 144]

interface Glaze {
  /** What lies on the lit and on the shaded half. */
  light?: string
  dark?: string
  /** How strongly the brush shows. */
  strength?: number
  /** Lies on a wooden frame this wide, in pixels of the picture: grain runs along it. */
  rim?: number
  seed?: number
}

/** Hides both ends: nothing shows before `from`, everything between `full` and as far from the other end. */
const ends = (p: Picture, to: Point, from = 0.12, full = 0.3) =>
  p.linear(
    [
      [0, '#000'],
      [from, '#000'],
      [full, '#fff'],
      [1 - full, '#fff'],
      [1 - from, '#000'],
      [1, '#000'],
    ],
    [0, 0],
    to,
  )

/**
 * Brush strokes on a button or a panel. They keep away from its corners, so any shape and any colour of the page may
 * lie below, by day and by night.
 */
export const glaze =
  ({ light = '#fff6df', dark = '#1d1a2c', strength = 1, rim = 0, seed = 1 }: Glaze = {}) =>
  (): Picture => {
    const p = new Picture(WIDE, HIGH, seed)
    p.group({ mask: ends(p, [WIDE, 0]) }, () =>
      p.group({ mask: ends(p, [0, HIGH]) }, () => {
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
    if (rim) grainOfRim(p, rim, light, dark)
    return p
  }

/** Fibres along all four sides, and the shade that the upper one throws inside. */
function grainOfRim(p: Picture, rim: number, light: string, dark: string): void {
  const shade = p.linear(
    [
      [0, dark, 0.55],
      [0.4, dark, 0.3],
      [1, dark, 0],
    ],
    [0, rim],
    [0, rim + 26],
  )
  p.fill(`M0 ${rim}H${WIDE}v26H0Z`, shade, { mask: ends(p, [WIDE, 0], 0.12, 0.2) })
  const fibres = (upright: boolean) => {
    const [along, across] = upright ? [HIGH, WIDE] : [WIDE, HIGH]
    p.touches(
      t => {
        for (let i = 0; i < 44; i++) {
          const far = i % 2
          const [u, v] = [t.random.between(0, along), t.random.between(1, rim - 1)]
          const colour = t.random() < (far ? 0.3 : 0.7) ? light : dark
          const [x, y] = [u, far ? across - v : v]
          const [long, thick] = [t.random.between(24, 70), t.random.between(0.8, 1.9)]
          t.add(
            0,
            colour,
            upright ? dab(y, x, Math.PI / 2, long, thick) : dab(x, y, t.random.wobble(0.02), long, thick),
          )
        }
      },
      { opacity: 0.34, mask: upright ? ends(p, [0, HIGH], 0.22, 0.34) : ends(p, [WIDE, 0], 0.18) },
    )
  }
  fibres(false)
  fibres(true)
}

const walnut = ramp('#37261f', '#473126', '#563e2d', '#644933', '#72553a')

/** A dark board whose grain runs on without a seam in either direction; the colour below shines through a little. */
export function board(): Picture {
  const [width, height] = [720, 360]
  const p = new Picture(width, height, 11)
  const { random } = p
  const toneAt = (x: number, y: number) => {
    const [u, v] = [(x / width) * Math.PI * 2, (y / height) * Math.PI * 2]
    const waves =
      0.5 * Math.sin(v * 2 + 0.5 * Math.sin(u + 2)) +
      0.3 * Math.sin(v * 5 + Math.sin(u * 2 + 2) + 2) +
      0.2 * Math.sin(u * 2 + v + 2)
    return 0.5 + waves * 0.3
  }
  const grain = (count: number, long: number, thick: number, opacity: number, wild: number) =>
    p.touches(
      t => {
        for (let i = 0; i < count; i++) {
          const [x, y] = [random() * width, random() * height]
          const colour = walnut(toneAt(x, y) + random.wobble(wild))
          const [turn, l, w] = [
            random.wobble(0.016),
            long * random.between(0.4, 1.4),
            thick * random.between(0.5, 1.3),
          ]
          // What runs out on one side comes in on the other
          for (const left of [x - width, x])
            for (const top of [y - height, y, y + height]) t.add(0, colour, dab(left, top, turn, l, w))
        }
      },
      { opacity },
    )
  p.group({ opacity: 0.76 }, () => {
    p.wash(walnut(0.5))
    grain(500, 190, 13, 0.7, 0.05)
    for (const [x, y] of [
      [190, 96],
      [560, 262],
    ])
      for (const [k, tone] of [
        [3.4, 0.36],
        [2.5, 0.5],
        [1.7, 0.26],
        [1, 0.08],
      ])
        p.fill(blob(x, y, 17 * k, 4.4 * k, random, 0.05), walnut(tone), { opacity: 0.4 })
    grain(700, 130, 2.4, 0.55, 0.24)
  })
  return p
}
