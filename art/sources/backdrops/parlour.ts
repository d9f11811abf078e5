/*
 * Paints one indoor scene from the back wall forwards: plaster, window and curtains, floor, then
 * furniture, rug and lights. The bookcase and hearth are helpers that paint straight onto the
 * Picture they are given, and they are called once wall and floor are down because their shadow
 * and firelight fall on those. The view outside is painted inside a clip of the window opening,
 * and the frame is stroked over its edge afterwards.
 */
import {
  arched,
  azure,
  type Box,
  ball,
  beam,
  blob,
  boards,
  brass,
  crown,
  drape,
  hazy,
  hill,
  honey,
  leaf,
  lilac,
  linen,
  masonry,
  mix,
  type Picture,
  type Point,
  pad,
  paleWood,
  plaster,
  rope,
  rose,
  rounded,
  sage,
  sky,
  smooth,
  surface,
  trunk,
  wood,
  worlds,
} from '../../kit'
import { canvas, finish } from './day'

/**
 * The y where wall meets floor. Panelling, floor boards, bookcase and hearth are measured from it,
 * but the window, its seat and the rug have fixed positions and would not follow a change.
 */
const FLOOR = 930

/** Rows of books that lean, with a keepsake here and there. */
function bookcase(p: Picture, [x, y, w, h]: Box, shelves: number) {
  const { random } = p
  p.fill(rounded([x - 8, y - 8, w + 30, h + 14], 6), '#5a3f48', { opacity: 0.28, blur: 8 })
  surface(p, rounded([x, y, w, h], 6), [x, y, w, h], wood, { top: 0.2, bottom: 0.14, side: 0.1 })
  const high = h / shelves
  const cloths = [rose, sage, honey, azure, lilac, linen]
  for (let row = 0; row < shelves; row++) {
    // Books stand 12 above the bottom of their row. The shelf board is centred 6 lower and is 13
    // thick, so its top edge meets their feet.
    const foot = y + (row + 1) * high - 12
    let at = x + 16
    while (at < x + w - 34) {
      const wide = random.between(11, 22)
      const tall = high * random.between(0.52, 0.78)
      const cloth = random.pick(cloths)
      // About one place in ten holds a ball instead of a book. Its centre is 17 above the shelf
      // and its half height is 17, so it rests on the board; the cursor then moves 40 to clear it.
      if (random() < 0.1) {
        p.touches(t => ball(t, at + 18, foot - 17, 16, 17, random.pick([brass, azure, rose])))
        at += 40
        continue
      }
      const lean = random() < 0.12 ? 7 : 0
      p.group({ turn: [lean, at, foot] }, () => {
        p.fill(rounded([at, foot - tall, wide, tall], 2.4), cloth(0.42))
        p.fill(rounded([at, foot - tall, wide * 0.4, tall], 2.4), cloth(0.66))
        p.line(
          `M${at + 2} ${foot - tall * 0.78}h${wide - 4}M${at + 2} ${foot - tall * 0.2}h${wide - 4}`,
          cloth(1),
          2,
          {
            opacity: 0.7,
          },
        )
      })
      // A leaning book needs room for its tipped top, so lean 7 adds 15.4: a book 15 wide takes
      // 16.5 upright and 31.9 leaning.
      at += wide + 1.5 + lean * 2.2
    }
    beam(p, [x + 4, foot + 6], [x + w - 4, foot + 6], 13, { tone: 0.6 })
  }
  beam(p, [x + 5, y], [x + 5, y + h], 15, { tone: 0.62 })
  beam(p, [x + w - 5, y], [x + w - 5, y + h], 15, { tone: 0.42 })
  beam(p, [x - 10, y - 3], [x + w + 10, y - 3], 20, { tone: 0.68 })
}

/** A fire in a stone hearth, a clock above it. */
function hearth(p: Picture, x: number, w: number) {
  const top = 560
  masonry(p, [x, top, w, FLOOR - top], 8, Math.round(w / 48))
  // The chimney breast ends at 566, six below the top of the hearth, and the mantel beam painted
  // later hides the joint.
  masonry(p, [x + w * 0.16, 90, w * 0.68, top - 84], 10, Math.round(w / 64), plaster)
  const mouth: Box = [x + w * 0.2, top + 120, w * 0.6, FLOOR - top - 126]
  const shape = arched(mouth)
  p.fill(shape, '#33242e')
  p.group({ clip: shape }, () => {
    const cx = x + w / 2
    p.glow(cx, FLOOR - 40, w * 0.42, 150, '#ff9a4c', 0.9)
    // Colour is the outer loop, so the three tongues of one colour are finished before the next,
    // smaller and paler set goes on top. The middle tongue peaks at y 754 with k 1 and at 835 with
    // k 0.46.
    for (const [k, colour] of [
      [1, '#e8743c'],
      [0.74, '#f7a24c'],
      [0.46, '#ffd97e'],
    ] as const)
      for (const [dx, high] of [
        [-0.16, 96],
        [0.14, 112],
        [0, 150],
      ]) {
        const [fx, half] = [cx + dx * w, 34 * k]
        const tip = FLOOR - 26 - high * k
        p.fill(
          `M${fx - half} ${FLOOR - 30}Q${fx - half * 1.1} ${(FLOOR + tip) / 2} ${fx + 5} ${tip}Q${fx + half * 1.3} ${(FLOOR + tip) / 2} ${fx + half} ${FLOOR - 30}Z`,
          colour,
        )
      }
  })
  beam(p, [x + w * 0.28, FLOOR - 20], [x + w * 0.74, FLOOR - 30], 24, { tone: 0.28 })
  beam(p, [x + w * 0.3, FLOOR - 34], [x + w * 0.72, FLOOR - 18], 22, { tone: 0.4 })
  beam(p, [x - 18, top], [x + w + 18, top], 34, { tone: 0.62 })
  const [cx, cy] = [x + w / 2, top - 62]
  p.fill(blob(cx + 3, cy + 4, 42, 42, p.random, 0, 18), wood(0.1), { opacity: 0.5 })
  p.fill(blob(cx, cy, 42, 42, p.random, 0, 18), brass(0.5))
  p.fill(blob(cx, cy, 34, 34, p.random, 0, 18), linen(0.86))
  // The long hand points straight up and the short one about 31 degrees below level on the right,
  // so the clock shows four.
  p.line(`M${cx} ${cy}V${cy - 22}M${cx} ${cy}l15 9`, '#5a4640', 4)
  p.touches(t => {
    ball(t, x + 30, top - 36, 17, 20, sage)
    ball(t, x + w - 32, top - 32, 14, 16, rose)
  })
  p.glow(x + w / 2, FLOOR + 16, w * 0.9, 70, '#ffb870', 0.5)
}

/** A parlour with a fire in the hearth and a window over the orchard. */
export function parlour(): Picture {
  const p = canvas(108)
  const { random } = p
  const wall = mix('#f3dcc0', '#e6b8a0', 0.3)
  surface(p, `M0 0H1024V${FLOOR}H0Z`, [0, 0, 1024, FLOOR], plaster, {
    top: 0.5,
    bottom: 0.66,
    touch: [80, 12],
    touches: 1500,
    side: 0.06,
  })
  p.wash(wall, { opacity: 0.26 })
  p.touches(
    t => {
      for (let y = 70, row = 0; y < 720; y += 58, row++)
        for (let x = (row % 2) * 38 + 12; x < 1024; x += 76)
          for (let i = 0; i < 3; i++) t.add(0, plaster(0.96), leaf(x, y, -Math.PI / 2 + (i - 1) * 0.8, 15, 8))
    },
    { opacity: 0.7 },
  )
  boards(p, [-10, 730, 1044, FLOOR - 730], 22, paleWood, { top: 0.7, bottom: 0.6 })
  beam(p, [-10, 728], [1034, 728], 24, { ramp: paleWood, tone: 0.76 })

  // The window, with an apple tree in front of soft hills
  const view: Box = [356, 226, 312, 430]
  const opening = arched(view)
  p.line(opening, wood(0.1), 44, { opacity: 0.25, blur: 9, move: [8, 10] })
  p.group({ clip: opening }, () => {
    sky(p, worlds.meadow, 560)
    // leaf is renamed because the kit's leaf() is already in scope and draws the wallpaper.
    const { ground, leaf: green } = worlds.meadow
    hill(p, hazy(ground, '#d5e9e0', 0.5), x => 510 - 16 * Math.sin(x / 60), {
      dabs: 260,
      depth: 90,
      top: 0.7,
    })
    hill(p, hazy(ground, '#d5e9e0', 0.15), x => 566 - 10 * Math.sin(x / 80 + 2), { dabs: 260, depth: 100 })
    p.touches(t => {
      trunk(t, 590, 640, 190, 17, { shade: 0.2 })
      crown(t, 592, 420, 96, 76, { ramp: hazy(green, '#d5e9e0', 0.1), leaf: 10, depth: 4 })
      for (let i = 0; i < 9; i++)
        ball(t, 590 + random.wobble(52), 424 + random.wobble(44), 6, 6, rose, 90 + i)
    })
  })
  p.line(opening, paleWood(0.4), 30)
  p.line(opening, paleWood(0.82), 21)
  p.line(`M512 226V656M356 448H668`, paleWood(0.4), 15)
  p.line(`M511 226V656M356 447H668`, paleWood(0.82), 10)
  for (const side of [-1, 1]) {
    const line = (inner: number, y: number): Point[] => {
      const points: Point[] = [
        [512 + side * inner, y],
        [512 + side * 215, y + 4],
      ]
      // Both curtains hang from points that run left to right, so the mirrored side has to be
      // reversed. The outer edge stays 215 from the middle, while the inner one moves from 104 at
      // the top to 168 at the hem, gathering the cloth.
      return side < 0 ? points.reverse() : points
    }
    drape(p, line(104, 206), line(168, 690), rose, 5, 0.62)
  }
  beam(p, [268, 204], [756, 204], 15, { ramp: brass, tone: 0.6 })
  // A window seat
  beam(p, [300, 700], [724, 700], 34, { ramp: paleWood, tone: 0.78 })
  for (const [x, w, cloth] of [
    [350, 104, sage],
    [446, 92, honey],
    [566, 108, lilac],
  ] as const)
    pad(p, [x, 618, w, 72], cloth, { tone: 0.64 })

  surface(p, `M0 ${FLOOR}H1024V1536H0Z`, [0, FLOOR, 1024, 1536 - FLOOR], paleWood, {
    top: 0.5,
    bottom: 0.64,
    touch: [150, 5],
    touches: 1700,
    side: 0.04,
    amount: 0.16,
  })
  // i goes up before y uses it, so the seams fall at 944, 985, 1033 and 1088. The widening gaps
  // make the floor come towards the viewer.
  for (let i = 0, y = FLOOR + 14; y < 1536; i++, y += 34 + i * 7) {
    p.line(`M0 ${y}H1024`, paleWood(0.12), 3 + i * 0.2, { opacity: 0.55 })
    p.line(`M0 ${y + 4}H1024`, paleWood(0.95), 2, { opacity: 0.4 })
    for (let x = random.between(40, 260); x < 1024; x += random.between(240, 420))
      p.line(`M${x} ${y}v${34 + i * 7}`, paleWood(0.12), 2.6, { opacity: 0.5 })
  }
  beam(p, [-10, FLOOR], [1034, FLOOR], 26, { ramp: paleWood, tone: 0.6 })

  bookcase(p, [146, 420, 164, FLOOR - 420], 5)
  hearth(p, 744, 220)

  // A round rug, braided ring by ring
  const rings = [rose, linen, sage, linen, honey, linen, rose]
  p.glow(522, 1186, 400, 120, '#4a3038', 0.4)
  // The largest ring goes first and each smaller one covers its middle, leaving a visible band. k
  // falls from 1 to 1/7, so the radii shrink from 350 by 104 to 50 by about 15.
  for (const [i, cloth] of rings.entries()) {
    const k = 1 - i / rings.length
    const ring = (grow = 0): Point[] =>
      Array.from({ length: 40 }, (_, j) => {
        const angle = (j / 40) * Math.PI * 2
        return [512 + Math.cos(angle) * (350 * k + grow), 1170 + Math.sin(angle) * (104 * k + grow * 0.4)]
      })
    p.fill(smooth(ring(), true), cloth(0.56))
    p.touches(
      t => {
        for (let j = 0; j < 90 * k + 8; j++) {
          const angle = (j / (90 * k + 8)) * Math.PI * 2
          const [x, y] = [512 + Math.cos(angle) * (350 * k - 11), 1170 + Math.sin(angle) * (104 * k - 5)]
          // The stitch follows the ellipse's tangent: 0.3 is close to 104 / 350, the flattening of
          // the rug. The extra 0.5 twists it off the line for a braided look.
          t.add(
            0,
            cloth(0.78),
            leaf(x - 6, y, Math.atan2(Math.cos(angle) * 0.3, -Math.sin(angle)) + 0.5, 16, 6),
          )
        }
      },
      { opacity: 0.7 },
    )
  }

  // A string of little lights under the beam
  beam(p, [-10, 44], [1034, 44], 60, { tone: 0.46, grain: 8 })
  // 0.393 is about an eighth of pi, so the cord comes back up to 84 every eighth point and sags to
  // 128 halfway between, making four swags across 1024.
  const cord = Array.from({ length: 33 }, (_, i): Point => [i * 32, 84 + Math.abs(Math.sin(i * 0.393)) * 44])
  rope(p, cord, 4, sage)
  for (const [i, [x, y]] of cord.entries()) {
    if (i % 2) continue
    p.glow(x, y + 12, 32, 32, '#ffe3a1', 0.5)
    p.fill(blob(x, y + 12, 7, 9, random, 0.02, 10), '#ffeab0')
  }
  return finish(p, '#7a5058', '#fff2d2', 0.2)
}
