/*
 * Paints three caves from one common frame. `cave` lays down five vaults, the ground and drifting
 * lights, and calls `hang` after each vault so that every cave can dress the edges in its own way.
 * The caller then adds its own things, mostly at the places in `BANKS`, and hands the picture to
 * `finish`, which has to come last because it darkens everything beneath it. The picture and its
 * random generator pass through all these steps, so a changed draw in `hang` also moves what is
 * painted afterwards.
 */
import {
  aqua,
  at,
  blob,
  carrot,
  clamp,
  crystal,
  dab,
  honey,
  lerp,
  lilac,
  mushroom,
  noise,
  Picture,
  type Point,
  paper,
  pebble,
  type Ramp,
  ramp,
  rock,
  rose,
  rosette,
  smooth,
  stroke,
  surface,
} from '../../kit'

/** Where the far end of every cave lies, and where its ground begins. */
const [MIDDLE, FLOOR] = [512, 520]

/**
 * What sets one cave apart from another. `hang` is called five times, from the farthest vault to
 * the nearest, with `near` at 0, 0.25, 0.5, 0.75 and 1.
 */
interface Cave {
  seed: number
  ramp: Ramp
  /** The light at the far end. */
  glow: string
  /** What hangs from the edge of a vault at a point; `near` runs from 0 to 1. */
  hang: (p: Picture, edge: readonly Point[], near: number) => void
  /**
   * Left out, the ground takes the colours of `ramp`.
   */
  ground?: Ramp
}

/** One vault behind the other, with a light at the end, and ground to stand on. */
function cave({ seed, ramp: tones, glow, hang, ground = tones }: Cave): Picture {
  const p = new Picture(1024, 1536, seed)
  const { random } = p
  p.wash(
    p.radial(
      [
        [0, glow],
        [0.3, tones(0.74)],
        [1, tones(0.3)],
      ],
      [MIDDLE, 400],
      560,
    ),
  )
  // The far vault comes first and nearer ones cover its outside.
  for (let i = 0; i < 5; i++) {
    const near = i / 4
    // The half width grows faster than evenly, from 150 to 622, while the crown rises from 226 to
    // -38 and the tone sinks from 0.56 to 0.16. The nearest vault is therefore wider than the
    // picture and its crown lies above the upper edge.
    const [half, top, tone] = [150 + i * 86 + i * i * 8, 226 - i * 66, 0.56 - i * 0.1]
    // The points run from the right foot (0) over the crown (13) to the left foot (26), and `hang`
    // relies on that order. The angle must stay within half a turn, since a negative sine to the
    // power of 0.8 is NaN. That power broadens the shoulders: a sine of 0.5 becomes about 0.57.
    const edge = Array.from({ length: 27 }, (_, k): Point => {
      const angle = Math.PI * (k / 26)
      const rough = 1 + noise(k * 0.7, i * 9 + seed) * 0.13
      const high = FLOOR + 30 - top
      return [MIDDLE + Math.cos(angle) * half * rough, FLOOR + 30 - Math.sin(angle) ** 0.8 * high * rough]
    })
    // The outline goes round the picture and in along the vault, so the opening stays unpainted.
    // `slice(1)` drops the leading M of the curve; with it, a new subpath would begin and the
    // opening would not join the outer edge.
    const wall = `M-20 -20H1044V1560H${at(edge[0][0] + 26, 1560)}L${smooth(edge).slice(1)}L${at(edge[26][0] - 26, 1560)}H-20Z`
    surface(p, wall, [0, 0, 1024, 900], tones, {
      top: tone - 0.08,
      bottom: tone + 0.06,
      touches: 900,
      touch: [70, 10],
      angle: Math.PI / 2,
      side: 0.12,
      amount: 0.2,
      seed: seed + i,
    })
    p.line(smooth(edge), tones(tone + 0.24), 12, { opacity: 0.45, blur: 4 })
    // Called inside the loop, so that the next vault can cover what hangs from this one.
    hang(p, edge, near)
  }
  // The ground's edge sags by 26 towards both sides and is highest near the middle. There it lies
  // around 528, above the far vault's feet at 550, and hides them.
  const shore = Array.from(
    { length: 15 },
    (_, i): Point => [i * 84 - 70, FLOOR + 8 + noise(i * 0.9, seed) * 10 + 26 * ((i - 7) / 7) ** 2],
  )
  surface(p, `${smooth(shore)}V1560H-70Z`, [0, FLOOR, 1024, 1016], ground, {
    top: 0.72,
    bottom: 0.2,
    touches: 2200,
    touch: [84, 8],
    side: 0.08,
    amount: 0.16,
    seed,
  })
  p.glow(MIDDLE, FLOOR + 150, 470, 190, glow, 0.32)
  for (let i = 0; i < 30; i++) {
    const size = random.between(3, 8)
    p.glow(
      random.between(130, 900),
      random.between(120, 1000),
      size,
      size,
      '#fffbe0',
      random.between(0.4, 0.95),
    )
  }
  return p
}

/**
 * Both stops have the same colour and differ only in opacity, so the rim darkens without a change
 * of hue. The wash is clear for the first 539 from its centre. The picture is changed in place and
 * handed back.
 */
function finish(p: Picture, shade: string): Picture {
  p.wash(
    p.radial(
      [
        [0.55, shade, 0],
        [1, shade, 0.6],
      ],
      [MIDDLE, 640],
      980,
    ),
  )
  paper(p, { shade, foot: 0.3 })
  return p
}

/** Places at both sides, the far ones first: nobody stands in the middle. */
const BANKS: readonly (readonly [x: number, y: number, size: number])[] = [
  [318, 552, 60],
  [716, 560, 62],
  [212, 626, 96],
  [830, 636, 100],
  [118, 770, 140],
  [924, 790, 146],
  [60, 1010, 190],
  [980, 1050, 200],
]

/**
 * The colours go from dark to light. Tones that fall with `near` therefore make the nearest vaults
 * the darkest, as silhouettes against the light at the end.
 */
const humus = ramp('#1f1a2e', '#332a44', '#4d4158', '#6b6068', '#8d8a74', '#bcc28c')
const moss = ramp('#251f38', '#34394c', '#46584f', '#61795a', '#8aa06a', '#c9d28e')
const rootBark = ramp('#33262f', '#54403e', '#7c6250', '#a98b68', '#d6bd92')

/** A root that winds along a line, thinner towards its end. */
function root(p: Picture, points: readonly Point[], width: number, tone: number): void {
  const { random } = p
  // The given points are refined to 25. Height runs evenly between two points while the sideways
  // way eases in and out: a quarter of the way down, x has moved only about 0.16. That is what
  // makes the root wind. The sway depends on the first point's x, so roots that start elsewhere
  // bend differently.
  const fine = Array.from({ length: 25 }, (_, i): Point => {
    const k = (i / 24) * (points.length - 1)
    const [a, b] = [points[Math.floor(k)], points[Math.ceil(k)]]
    const f = (k % 1) ** 2 * (3 - 2 * (k % 1))
    const sway = noise(i * 0.34, points[0][0]) * width * 0.9
    return [lerp(a[0], b[0], f) + sway, lerp(a[1], b[1], k % 1)]
  })
  // From half the width at the start to an eighth at the end, before the noise: a root 82 wide
  // goes from 41 to about 10 on either side.
  const half = (i: number) => width * 0.5 * (1 - (i / 24) * 0.75) * (1 + noise(i * 0.6, width) * 0.16)
  const bank = (side: number, k = 1) =>
    fine.map(([x, y], i): Point => {
      // The direction is taken from both neighbours, and at the ends from the one that exists. The
      // points must not coincide, or `length` is 0 and the outline turns into NaN.
      const [a, b] = [fine[Math.max(0, i - 1)], fine[Math.min(24, i + 1)]]
      const length = Math.hypot(b[0] - a[0], b[1] - a[1])
      return [
        x - ((b[1] - a[1]) / length) * half(i) * side * k,
        y + ((b[0] - a[0]) / length) * half(i) * side * k,
      ]
    })
  // Down one bank and back up the other, hence the reversal; the second M is dropped to keep it
  // one closed shape.
  const shape = `${smooth(bank(-1))}L${smooth(bank(1).reverse()).slice(1)}Z`
  p.fill(shape, '#140f20', { opacity: 0.4, move: [width * 0.2, width * 0.16] })
  p.fill(shape, rootBark(tone - 0.16))
  p.touches(
    t => {
      for (let i = 0; i < 260; i++) {
        // At most 23, so that the next point still exists.
        const at = Math.floor(random() * 24)
        const off = random.between(-1, 1)
        const [a, b] = [fine[at], fine[at + 1]]
        const angle = Math.atan2(b[1] - a[1], b[0] - a[0])
        // Light comes from the left: with a tone of 0.56, the left edge gets 0.98 and the right
        // edge 0.46, before the wobble.
        const lit = clamp(tone + 0.16 - off * 0.26 + random.wobble(0.1), 0, 1)
        const side = Math.cos(angle) > 0 ? 1 : -1
        t.add(
          1,
          rootBark(lit),
          stroke(
            a[0] + off * half(at) * 0.9,
            a[1] + off * half(at) * 0.4 * side,
            angle,
            width * 1.4,
            width * 0.07,
          ),
        )
      }
    },
    { clip: shape },
  )
}

/** Under the oldest tree: roots as thick as arms, moss, and mushrooms that glow. */
export function rootCave(): Picture {
  const p = cave({
    seed: 21,
    ramp: humus,
    glow: '#d8dc9c',
    ground: moss,
    hang(p, edge, near) {
      const { random } = p
      p.touches(t => {
        // The outermost two points at either foot are left bare. Root hairs grow with nearness,
        // from 13 to 40 long on the far vault and from 39 to 120 on the nearest.
        for (let k = 2; k < 25; k++) {
          const [x, y] = edge[k]
          const long = random.between(26, 80) * (0.5 + near)
          t.add(
            0,
            rootBark(0.34 - near * 0.2),
            dab(x, y - 10, Math.PI / 2 + random.wobble(0.4), long, 4 + near * 6),
          )
          for (let m = 0; m < 3; m++) {
            const at: Point = [x + random.wobble(34), y - 12 + random.wobble(14)]
            t.add(
              1,
              moss(clamp(0.62 - near * 0.42 + random.wobble(0.1), 0, 1)),
              rosette(...at, 8 + near * 12, random, 6),
            )
          }
        }
      })
      // Side 0 is the right foot, side 1 the left, because the edge starts on the right. Points 9
      // and 17 lie equally far from the crown, and `out` mirrors the rest: the root bows away from
      // the middle, then its toe turns inwards, by 60 far away and by 140 close up.
      for (const side of [0, 1]) {
        const foot = edge[side ? 26 : 0]
        const top = edge[side ? 17 : 9]
        const out = side ? -1 : 1
        root(
          p,
          [
            [top[0] + out * 60, top[1] - 60],
            [lerp(top[0], foot[0], 0.62), lerp(top[1], foot[1], 0.3)],
            [foot[0] + out * (14 + near * 26), lerp(top[1], foot[1], 0.7)],
            [foot[0] - out * 10, foot[1] + 6],
            [foot[0] - out * (60 + near * 80), foot[1] + 18 + near * 30],
          ],
          26 + near * 56,
          0.56 - near * 0.26,
        )
      }
    },
  })
  const caps = [rose, lilac, aqua, honey]
  for (const [i, [x, y, size]] of BANKS.entries()) {
    p.glow(x, y - size * 0.4, size * 1.3, size, '#bff0d0', 0.42)
    p.touches(t => {
      for (let k = 0; k < 4; k++)
        rock(t, x + (k - 1.5) * size * 0.4, y + size * 0.1, size * 0.5, size * 0.28, {
          ramp: humus,
          moss,
          depth: k,
        })
      // The tall mushroom comes last and gets the highest depth, 20.5 against 16.2 and 17; the
      // stones have 0 to 3. Rounding h * 3 gives 2, 2 and 3, so the two small ones share a colour
      // and the tall one takes the next: aqua and honey at the first place.
      for (const [dx, h] of [
        [-0.5, 0.62],
        [0.46, 0.7],
        [0, 1.05],
      ])
        mushroom(t, x + dx * size, y + size * 0.1, h * size, {
          ramp: caps[(i + Math.round(h * 3)) % 4],
          depth: 10 + h * 10,
        })
    })
  }
  return finish(p, '#1a1428')
}

const reef = ramp('#173a48', '#235868', '#367f88', '#5aa6a4', '#93cdbd', '#d6f0da')
const sand = ramp('#6f7a80', '#98988e', '#c2b596', '#e0cfa6', '#f4e6c0', '#fffadf')

/** A scallop: ribs that run together at its foot. */
function shell(p: Picture, x: number, y: number, size: number, tones: Ramp, turn = 0): void {
  p.group({ turn: [turn, x, y] }, () => {
    p.glow(x + size * 0.1, y + size * 0.06, size * 1.1, size * 0.24, '#1b3440', 0.5)
    // The fan opens upwards from 1.08 to 1.92 of half a turn. Points alternate between 0.97 and
    // 1.05 of the size, which gives the wavy rim.
    const rim = Array.from({ length: 15 }, (_, i): Point => {
      const angle = Math.PI * (1.08 + (i / 14) * 0.84)
      const wave = 1 + (i % 2 ? 0.05 : -0.03)
      return [x + Math.cos(angle) * size * wave, y + Math.sin(angle) * size * wave * 0.96]
    })
    p.fill(`${smooth(rim)}L${at(x + size * 0.16, y)}H${x - size * 0.16}Z`, tones(0.3))
    // Fifteen rim points make fourteen ribs, drawn as wedges from the foot. They darken to the
    // right and alternate in tone: 0.84, then about 0.96, and 0.54 for the last.
    for (let i = 0; i < 14; i++) {
      const [a, b] = [rim[i], rim[i + 1]]
      const lit = clamp(0.9 - (i / 14) * 0.5 + (i % 2 ? 0.1 : -0.06), 0, 1)
      p.fill(`M${at(x, y - 2)}L${at(a[0], a[1])}L${at(b[0], b[1])}Z`, tones(lit))
    }
    // The growth lines are the rim itself, drawn in towards the foot to 0.5 and 0.78 of its
    // distance.
    for (const k of [0.5, 0.78])
      p.line(
        smooth(rim.map(([px, py]): Point => [lerp(x, px, k), lerp(y, py, k)])),
        tones(0.2),
        size * 0.03,
        { opacity: 0.35 },
      )
    p.fill(blob(x, y - size * 0.03, size * 0.22, size * 0.1, p.random, 0.04), tones(0.62))
  })
}

/** Coral that forks like a little tree. */
function coral(p: Picture, x: number, y: number, h: number, tones: Ramp): void {
  const { random } = p
  // Draws one branch, then calls itself for two shorter and thinner ones.
  const grow = (fx: number, fy: number, angle: number, length: number, width: number): void => {
    const [tx, ty] = [fx + Math.cos(angle) * length, fy + Math.sin(angle) * length]
    const line = `M${at(fx, fy)}Q${at((fx + tx) / 2 + random.wobble(length * 0.2), (fy + ty) / 2)} ${at(tx, ty)}`
    p.line(line, tones(0.2), width * 1.2, { move: [width * 0.2, width * 0.16] })
    p.line(line, tones(0.58), width)
    p.line(line, tones(0.9), width * 0.3, { move: [-width * 0.2, 0], opacity: 0.8 })
    // Checked after drawing, so the last twigs are still painted. Lengths go 0.36, 0.245, 0.166
    // and 0.113 of h, and the fourth is below the limit: 1 + 2 + 4 + 8 = 15 branches. `h` must be
    // above zero, because a length of 0 is never less than a limit of 0.
    if (length < h * 0.14) return
    for (const fork of [-0.5, 0.42])
      grow(tx, ty, angle + fork + random.wobble(0.2), length * 0.68, width * 0.72)
  }
  grow(x, y, -Math.PI / 2, h * 0.36, h * 0.1)
}

/** Behind the surf: a turquoise vault, pools in the sand, shells as big as a pet. */
export function shellGrotto(): Picture {
  const p = cave({
    seed: 33,
    ramp: reef,
    glow: '#f0fbe0',
    ground: sand,
    hang(p, edge, near) {
      const { random } = p
      p.touches(t => {
        // Each cone is a broad dark dab and a narrower, shorter light one shifted to the left, by
        // 4 on the far vault and by 8 on the nearest.
        for (let k = 3; k < 24; k++) {
          const [x, y] = edge[k]
          const long = random.between(20, 90) * (0.4 + near * 0.9)
          t.add(0, reef(0.44 - near * 0.3), dab(x, y - 14, Math.PI / 2, long, 9 + near * 12))
          t.add(
            1,
            reef(0.72 - near * 0.34),
            dab(x - 4 - near * 4, y - 14, Math.PI / 2, long * 0.8, 3 + near * 4),
          )
        }
      })
    },
  })
  const { random } = p
  // Light falls in from above, and pools give it back
  for (const [x, lean, w] of [
    [420, -60, 70],
    [540, 10, 90],
    [660, 70, 60],
  ])
    p.fill(
      `M${at(x - w * 0.3, 40)}L${at(x + w * 0.3, 40)}L${at(x + lean + w, 800)}L${at(x + lean - w, 800)}Z`,
      '#f4ffe6',
      { opacity: 0.13, blur: 12 },
    )
  for (const [x, y, rx] of [
    [250, 700, 130],
    [806, 880, 190],
  ]) {
    // The wet rim goes first, 6 percent wider than the water and a little lower, so that it shows
    // around the pool.
    p.fill(blob(x, y, rx * 1.06, rx * 0.27, random, 0.05, 14), sand(0.22), { opacity: 0.6, move: [0, 5] })
    p.fill(blob(x, y, rx, rx * 0.24, random, 0.04, 14), aqua(0.42))
    p.touches(
      t => {
        for (let i = 0; i < 60; i++) {
          const v = random.wobble(0.7)
          // Ripples grow lighter towards the far side: v = -0.5 gives 0.81, v = 0.5 gives 0.51.
          t.add(
            1,
            aqua(clamp(0.66 - v * 0.3, 0, 1)),
            stroke(x + random.wobble(rx), y + v * rx * 0.2, 0, rx * random.between(0.1, 0.34), 2.4),
          )
        }
      },
      { clip: blob(x, y, rx, rx * 0.24, random, 0.02, 14), opacity: 0.8 },
    )
  }
  const tones = [rose, honey, lilac, aqua]
  for (const [i, [x, y, size]] of BANKS.entries()) {
    p.touches(t => {
      for (let k = 0; k < 4; k++)
        rock(t, x + (k - 1.5) * size * 0.42, y + size * 0.06, size * 0.5, size * 0.3, {
          ramp: reef,
          depth: k,
        })
      for (let k = 0; k < 6; k++)
        pebble(t, x + random.wobble(size), y + size * random.between(0.1, 0.3), size * 0.07, sand, 20)
    })
    // Points towards the middle. Coral stands on the outer side, and the shell lies on the inner
    // side, in front because it is drawn later.
    const side = x < MIDDLE ? 1 : -1
    // Coral goes through the first three colours and shells through all four, so the pairs shift
    // from place to place: lilac with rose first, then rose with honey.
    coral(p, x - side * size * 0.4, y, size * 1.3, tones[(i + 2) % 3])
    shell(p, x + side * size * 0.3, y + size * 0.16, size * 0.46, tones[i % 4], side * 9)
  }
  return finish(p, '#12303e')
}

const basalt = ramp('#1c1524', '#34243a', '#54384a', '#7a4e50', '#a86e56', '#dca468')
const ash = ramp('#241b2a', '#3e2d3e', '#5d4450', '#80605e', '#a98674', '#d8b894')
const lava = ramp('#a83a26', '#dd6230', '#f79440', '#ffc766', '#fff2b4')

/** A stream of fire between two banks, widening towards the eye. */
function stream(p: Picture, way: readonly (readonly [x: number, y: number, half: number])[]): void {
  // The banks are offset sideways only, not at right angles to the flow. `k` scales the width, so
  // one course serves for crust, glow and core.
  const bank = (side: number, k: number) => way.map(([x, y, half]): Point => [x + side * half * k, y])
  const shape = (k: number) => `${smooth(bank(-1, k))}L${smooth(bank(1, k).reverse()).slice(1)}Z`
  for (const [x, y, half] of way) p.glow(x, y, half * 4.6, half * 2.6, '#ff8a3c', 0.3)
  // From wide to narrow and from dark to light; in another order the wide shapes would bury the
  // narrow ones. With a half width of 130 the crust reaches 174 and the bright core 65.
  p.fill(shape(1.34), basalt(0.08))
  p.fill(shape(1.1), lava(0))
  p.fill(shape(0.9), lava(0.4))
  p.fill(shape(0.5), lava(0.74))
  const { random } = p
  p.touches(
    t => {
      for (let i = 0; i < 170; i++) {
        const k = random() * (way.length - 1)
        const [a, b] = [way[Math.floor(k)], way[Math.ceil(k)]]
        const f = k % 1
        const half = lerp(a[2], b[2], f)
        const off = random.wobble(0.9)
        const angle = Math.atan2(b[1] - a[1], b[0] - a[0])
        // Hottest in the middle: 0.95 there and 0.6 halfway to the bank. The order number follows
        // the tone, 6 and 4 in these cases.
        const tone = clamp(0.95 - Math.abs(off) * 0.7, 0, 1)
        t.add(
          Math.round(tone * 6),
          lava(tone),
          stroke(lerp(a[0], b[0], f) + off * half, lerp(a[1], b[1], f), angle, half * 1.1, half * 0.1),
        )
      }
    },
    { clip: shape(1) },
  )
}

/** The warm heart of the mountain: fire falls far behind, and runs past on both sides. */
export function emberChamber(): Picture {
  const p = cave({
    seed: 45,
    ramp: basalt,
    glow: '#ffd07a',
    ground: ash,
    hang(p, edge, near) {
      const { random } = p
      p.touches(t => {
        for (let k = 2; k < 25; k++) {
          const [x, y] = edge[k]
          const long = random.between(24, 90) * (0.5 + near * 0.8)
          const wide = 12 + near * 16
          // A stone tooth whose base starts 18 above the edge, so that it joins the wall without a
          // gap. The second triangle covers its left part as the lit face.
          t.add(
            0,
            basalt(0.3 - near * 0.22),
            `M${at(x - wide, y - 18)}L${at(x + wide, y - 18)}L${at(x + random.wobble(5), y + long)}Z`,
          )
          t.add(
            1,
            basalt(0.66 - near * 0.34),
            `M${at(x - wide, y - 18)}L${at(x - wide * 0.3, y - 18)}L${at(x, y + long)}Z`,
          )
        }
      })
    },
  })
  const { random } = p
  for (const [x, w] of [
    [446, 17],
    [512, 30],
    [590, 14],
  ]) {
    p.glow(x, 400, w * 6, 230, '#ffa04a', 0.4)
    // The outer falls start lower: 295 and 301 against 262 in the middle.
    const top = 262 + Math.abs(x - 512) * 0.5
    p.fill(blob(x, top + 4, w * 1.5, w * 0.5, random, 0.1), basalt(0.1))
    p.fill(
      `M${at(x - w, top)}Q${at(x, top - w * 0.5)} ${at(x + w, top)}Q${at(x + w * 1.1, 420)} ${at(x + w * 1.3, FLOOR + 6)}H${x - w * 1.3}Q${at(x - w * 1.1, 420)} ${at(x - w, top)}Z`,
      lava(0.4),
    )
    p.touches(t => {
      for (let i = 0; i < 46; i++) {
        const off = random.wobble(0.8)
        const long = random.between(40, 90)
        const tone = clamp(0.95 - Math.abs(off) * 0.6, 0, 1)
        // The upper limit leaves room for the dab's length above the ground. Even at 90 it is 430,
        // below the lowest start of 301, so the range never turns round.
        t.add(
          Math.round(tone * 4),
          lava(tone),
          dab(x + off * w, random.between(top, FLOOR - long), Math.PI / 2, long, w * 0.12),
        )
      }
    })
    p.glow(x, FLOOR, w * 4, 26, '#ffe2a0', 0.7)
  }
  // The course is listed from far to near, and it ends at 1560, below the picture's edge, so the
  // stream runs out of view.
  stream(p, [
    [470, 524, 14],
    [380, 556, 20],
    [250, 640, 30],
    [180, 780, 44],
    [110, 980, 64],
    [30, 1250, 96],
    [-60, 1560, 130],
  ])
  stream(p, [
    [560, 524, 12],
    [668, 560, 20],
    [790, 640, 30],
    [850, 790, 44],
    [930, 990, 64],
    [1000, 1260, 92],
    [1090, 1560, 130],
  ])
  // Cracks that still glow
  for (let i = 0; i < 9; i++) {
    const start: Point = [random.between(300, 730), random.between(660, 1400)]
    // Even cracks run left and odd ones right, by about 104 sideways and 56 down over the four
    // steps.
    const points = Array.from({ length: 5 }, (_, k): Point => {
      const along = (i % 2 ? 26 : -26) * k
      return [start[0] + along + random.wobble(14), start[1] + k * 14 + random.wobble(9)]
    })
    p.line(smooth(points, false, 9), '#ff7a36', 7, { opacity: 0.25, blur: 3 })
    p.line(smooth(points, false, 9), lava(0.6), 2.4, { opacity: 0.7 })
  }
  // The two farthest places are skipped; the streams pass close by them, at (380, 556) and (668,
  // 560). The others move outwards by half their size: the one at 212 goes to 164 and leaves the
  // stream at 250 free.
  for (const [x, y, size] of BANKS.slice(2)) {
    const side = x < MIDDLE ? -1 : 1
    const px = x + side * size * 0.5
    p.glow(px, y - size * 0.3, size * 1.3, size, '#ffb060', 0.34)
    p.touches(t => {
      for (let k = 0; k < 4; k++)
        rock(t, px + (k - 1.5) * size * 0.4, y + size * 0.1, size * 0.56, size * 0.42, {
          ramp: basalt,
          depth: k,
        })
      for (const [dx, h, lean] of [
        [-0.3, 0.7, -0.3],
        [0.3, 0.8, 0.26],
        [0, 1.15, 0.04],
      ])
        crystal(t, px + dx * size, y, h * size, size * 0.24, h > 1 ? carrot : honey, lean, 10 + h)
    })
  }
  p.touches(t => {
    for (let i = 0; i < 60; i++) {
      const size = random.between(1.6, 4.4)
      t.add(
        1,
        lava(random.between(0.5, 1)),
        blob(random.between(60, 960), random.between(120, 1200), size, size, random, 0.1, 6),
      )
    }
  })
  return finish(p, '#1e1020')
}
