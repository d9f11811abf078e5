/*
 * Draws three obstacles and a finish gate for a race, each on a new picture with a fixed seed. The
 * obstacles share one canvas size through a small helper, while the gate has a canvas of its own.
 * Dark underlayers are laid down first and lighter faces over them, so the order of the calls
 * matters. Grass comes last where there is any and hides the foot of the thing; the hedge ends
 * with its blossoms instead.
 */
import {
  berry,
  blob,
  honey,
  lerp,
  linen,
  Picture,
  type Point,
  polygon,
  puff,
  rock,
  rose,
  rounded,
  stone,
  surface,
  tuft,
  wood,
  worlds,
} from '../../kit'

const { meadow } = worlds

/** Hurdles fill their pictures to the rim, since the rules measure by the box: about 1.55 times as wide as high. */
const hurdle = (seed: number) => new Picture(640, 420, seed)

/** A log across the way, its cut end towards us. */
export function log(): Picture {
  const p = hurdle(81)
  const shape = rounded([20, 40, 600, 344], 150)
  p.fill(shape, wood(0))
  surface(p, rounded([28, 46, 584, 322], 146), [20, 40, 600, 344], wood, {
    top: 0.74,
    bottom: 0.26,
    side: 0.1,
    touch: [130, 10],
    amount: 0.2,
  })
  p.line('M230 76H540', wood(1), 16, { opacity: 0.5 })
  p.fill(blob(154, 212, 128, 168, p.random, 0.01, 16), wood(0.04))
  p.fill(blob(150, 208, 112, 152, p.random, 0.01, 16), honey(0.66))
  // The rings shrink about the centre of the cut face: radii of 112 by 152 become roughly 85 by
  // 116, then 56 by 76, then 27 by 36.
  for (const k of [0.76, 0.5, 0.24])
    p.line(blob(150, 208, 112 * k, 152 * k, p.random, 0.02, 14), wood(0.5), 10, { opacity: 0.8 })
  p.touches(t => {
    for (let i = 0; i < 26; i++) tuft(t, 30 + i * 23.4, 396, 60, { ramp: meadow.leaf, tone: 0.5 })
  })
  return p
}

/** A boulder with a mossy head. */
export function boulder(): Picture {
  const p = hurdle(87)
  p.touches(t => {
    rock(t, 320, 380, 590, 350, { ramp: stone, moss: meadow.leaf })
    for (let i = 0; i < 24; i++) tuft(t, 40 + i * 24, 396, 60, { ramp: meadow.leaf, tone: 0.5, depth: 9 })
  })
  return p
}

/** A clipped hedge with blossoms: the one that wants a high jump. */
export function hedge(): Picture {
  const p = hurdle(83)
  p.fill(rounded([34, 44, 572, 330], 60), meadow.leaf(0.16))
  p.touches(t => {
    const within = [320, 220, 330, 230] as const
    // Rows go from the bottom up. Depth steps by 9 a row for six puffs, so the rows keep apart: 0
    // to 5, 9 to 14, 18 to 23. More than nine puffs in a row would mix them.
    for (const [row, y] of [316, 222, 124].entries())
      for (let i = 0; i < 6; i++)
        puff(t, 104 + i * 86, y + t.random.wobble(8), 78, {
          leaf: 20,
          within,
          tone: 0.06,
          depth: row * 9 + i,
        })
  })
  for (const [x, y] of [
    [110, 130],
    [240, 90],
    [390, 140],
    [530, 100],
    [170, 250],
    [330, 240],
    [480, 270],
  ]) {
    p.fill(blob(x + 3, y + 5, 24, 22, p.random, 0.08), rose(0.1))
    p.fill(blob(x, y, 23, 21, p.random, 0.08), rose(0.86))
    p.fill(blob(x, y, 9, 8, p.random, 0), honey(0.6))
  }
  return p
}

/** The finish: two striped posts, a chequered cloth, a star on top. */
export function finish(): Picture {
  const p = new Picture(560, 660, 84)
  for (const x of [70, 490]) {
    p.line(`M${x} 130V588`, wood(0), 50)
    for (let i = 0; i < 8; i++) {
      const y = 130 + i * 58
      surface(p, `M${x - 21} ${y}h42v58h-42z`, [x - 21, y, 42, 58], i % 2 ? linen : berry, {
        top: 0.74,
        bottom: 0.6,
        side: 1.2,
        touch: [20, 5],
      })
    }
    p.fill(blob(x, 112, 36, 36, p.random, 0.01), honey(0.2))
    p.fill(blob(x - 4, 107, 30, 30, p.random, 0.01), honey(0.7))
  }
  // Maps cloth coordinates, 0 to 1 across and down, to the picture, with a sag of 34 at mid-width:
  // (0, 0) lands on (56, 130) and (0.5, 0) on (280, 164).
  const on = (u: number, v: number): Point => [
    lerp(56, 504, u),
    lerp(140, 290, v) + 4 * u * (1 - u) * 34 - 10,
  ]
  const piece = (u: number, v: number, w: number, h: number) =>
    polygon([on(u, v), on(u + w, v), on(u + w, v + h), on(u, v + h)])
  // The lower edge runs back from right to left, so the outline closes without crossing itself.
  p.fill(
    polygon([...[0, 0.25, 0.5, 0.75, 1].map(u => on(u, 0)), ...[1, 0.75, 0.5, 0.25, 0].map(u => on(u, 1))]),
    wood(0),
    { move: [3, 9] },
  )
  // The squares are a touch larger than their share, so they overlap and no dark backing shows
  // between them. The linen ones dim by 0.03 a column, from 0.96 to 0.75.
  for (let row = 0; row < 3; row++)
    for (let i = 0; i < 8; i++)
      p.fill(
        piece(i / 8, row / 3, 1 / 8 + 0.003, 1 / 3 + 0.01),
        (i + row) % 2 ? '#3d4560' : linen(0.96 - i * 0.03),
      )
  p.touches(t => {
    for (const x of [70, 490])
      for (let i = -4; i < 5; i++) tuft(t, x + i * 10, 610, 58, { ramp: meadow.leaf, tone: 0.5 })
  })
  return p
}
