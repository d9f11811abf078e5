/*
 * Paints three things that lie on the ground: a pool of water, a heap of snow and a carved
 * pumpkin. The first two take a seed and hand back a function that paints on demand, while the
 * pumpkin is itself such a function with a fixed seed. Each call makes its own picture, lays
 * shapes on it from the back to the front and returns it. Shapes draw their random numbers in the
 * order of the calls, so a draw added early also changes what comes after.
 */
import { blob, carrot, dab, lerp, Picture, ramp, sage, smooth, snow, stroke } from '../../kit'

/** Rain that has gathered in a hollow: a dark wet rim, and the pale sky in it. */
export const puddle = (seed: number) => (): Picture => {
  const p = new Picture(640, 220, seed)
  // One outline serves the shadow, the rim and the clip; a second call to blob would draw new
  // random numbers and the edges would no longer meet.
  const pool = blob(320, 110, 268, 74, p.random, 0.07, 11)
  p.fill(pool, '#31465a', { opacity: 0.22, blur: 12, move: [4, 8] })
  p.fill(pool, '#5b7a8c', { opacity: 0.5, blur: 3 })
  p.group({ clip: pool }, () => {
    // The sky is a little smaller than the pool and sits 4 lower, so before the edges are
    // roughened about 10 units of rim show at the top (36 to 46) but only 2 at the bottom (182 to
    // 184).
    p.fill(
      blob(321, 114, 258, 68, p.random, 0.04, 11),
      p.linear(
        [
          [0, '#86a5b8'],
          [0.5, '#b4cfd9'],
          [1, '#e6f0ee'],
        ],
        [0, 40],
        [0, 190],
      ),
      { opacity: 0.85 },
    )
    p.touches(
      t => {
        for (let i = 0; i < 70; i++) {
          // The same v sets height and length, so strokes grow towards the viewer: 60 long at y
          // 58, 110 long at y 168.
          const v = t.random()
          t.add(
            1,
            ['#f6fbf6', '#9fbccb', '#cfe2e6'][i % 3],
            stroke(320 + t.random.wobble(230), lerp(58, 168, v), 0, 60 + 50 * v, 2.6),
          )
        }
      },
      { opacity: 0.5 },
    )
  })
  return p
}

/** A little more snow than around it: a soft heap, lit on its back, whose foot melts into the white. */
export const snowdrift = (seed: number) => (): Picture => {
  const p = new Picture(720, 300, seed)
  const { random } = p
  p.touches(
    t => {
      // Strokes scattered along an ellipse blur the border of the heap. They come first, so that
      // the heaps cover their inner ends.
      for (let i = 0; i < 90; i++) {
        const angle = random() * 2 * Math.PI
        const out = random.between(0.84, 1.03)
        const [x, y] = [360 + Math.cos(angle) * out * 300, 168 + Math.sin(angle) * out * 92]
        t.add(0, snow(random.between(0.5, 0.9)), stroke(x, y, random.wobble(0.05), random.between(14, 44), 6))
      }
    },
    { opacity: 0.8 },
  )
  p.fill(blob(366, 184, 288, 80, random, 0.06, 13), '#7f9fc6', { opacity: 0.3, blur: 16 })
  // Centre and radii of each heap, in painting order: the broad base, the two shoulders, then the
  // top, which overlaps them all.
  const heaps = [
    [360, 172, 288, 78],
    [236, 146, 168, 66],
    [474, 150, 174, 62],
    [350, 122, 170, 66],
  ] as const
  for (const [x, y, rx, ry] of heaps) {
    const heap = blob(x, y, rx, ry, random, 0.11, 15)
    // The last stop has no opacity, so a heap has no hard lower edge. For the base the light runs
    // from (273.6, 94) to (417.6, 250), slanting down to the right.
    p.fill(
      heap,
      p.linear(
        [
          [0, '#fffefa'],
          [0.5, '#f4f7f8', 0.9],
          [1, '#d9e5ef', 0],
        ],
        [x - rx * 0.3, y - ry],
        [x + rx * 0.2, y + ry],
      ),
      { blur: 4 },
    )
  }
  p.touches(t => {
    for (let i = 0; i < 90; i++) {
      // Between 1.05 and 1.95 times pi the sine is negative, which keeps these strokes on the
      // upper arc: at 1.5 times pi, y is 98 before the wobble.
      const angle = Math.PI * random.between(1.05, 1.95)
      const [x, y] = [360 + Math.cos(angle) * 276, 170 + Math.sin(angle) * 72]
      const tone = Math.sin(angle) > 0 ? random.between(0.55, 0.8) : random.between(0.8, 1)
      t.add(0, snow(tone), stroke(x, y + random.wobble(8), random.wobble(0.08), random.between(24, 76), 8))
    }
  })
  p.touches(
    t => {
      for (let i = 0; i < 60; i++) {
        const [x, y] = [360 + random.wobble(230), 140 + random.wobble(50)]
        t.add(0, i % 3 ? '#ffffff' : '#d6e3ed', stroke(x, y, random.wobble(0.1), random.between(30, 90), 4))
      }
    },
    { opacity: 0.5 },
  )
  return p
}

const night = ramp('#33232f', '#4d3440')

/** A carved pumpkin for the dark evenings. */
export function pumpkin(): Picture {
  const p = new Picture(420, 420, 15)
  p.glow(222, 372, 190, 30, '#2b3a52', 0.5)
  p.touches(
    t => {
      for (const [x, rx, tone, depth] of [
        [90, 66, 0.24, 0],
        [330, 66, 0.16, 0],
        [138, 84, 0.42, 1],
        [284, 84, 0.32, 1],
        [210, 92, 0.54, 2],
      ])
        for (let k = 0; k < 6; k++) {
          // Each rib is six shrinking blobs that climb up and to the left as they get lighter. The
          // last one adds 0.75 to the depth, less than the step of 1 between ribs, so no rib cuts
          // into the one in front.
          const v = k / 6
          t.add(
            depth + v * 0.9,
            carrot(tone + v * 0.36),
            blob(
              x - rx * 0.2 * v,
              244 - 40 * v,
              rx * (1 - 0.7 * v),
              126 * (1 - 0.62 * v),
              t.random,
              0.02,
              12,
            ),
          )
        }
      for (let i = 0; i < 60; i++)
        t.add(
          3,
          carrot(0.3 + t.random() * 0.6),
          dab(60 + t.random() * 290, 150 + t.random() * 120, 1.5 + t.random.wobble(0.1), 54, 3),
        )
      t.add(
        4,
        sage(0.2),
        smooth(
          [
            [186, 134],
            [196, 84],
            [176, 50],
            [206, 42],
            [226, 84],
            [236, 134],
            [210, 146],
          ],
          true,
        ),
      )
      t.add(4.1, sage(0.62), dab(202, 132, -1.62, 76, 8))
      t.add(
        5,
        night(0.4),
        'M132 214Q152 176 168 210Q152 222 132 214ZM252 210Q270 176 290 214Q268 222 252 210Z',
      )
      t.add(
        5,
        night(0.4),
        'M122 264L146 270L158 258L178 280L204 264L230 280L254 258L268 270L298 262Q280 318 210 320Q142 318 122 264Z',
      )
      // The glow starts inside the dark cut, at x 140 against 122, and lies one depth higher, so a
      // dark edge is left as the thickness of the shell.
      t.add(
        6,
        '#ffc46a',
        'M140 280L158 284L176 296L206 282L232 296L256 284L280 280Q262 308 210 310Q158 308 140 280Z',
      )
      t.add(6, '#ffc46a', 'M142 212Q154 190 162 209ZM260 209Q270 190 282 212Z')
    },
    { clip: 'M0 0H420V380H0Z' },
  )
  return p
}
