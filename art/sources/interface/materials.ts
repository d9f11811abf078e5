/*
 * Paints pictures for the interface: the two strips of a progress bar, a wreath frame, a travel
 * map and an underground vault. Each drawing function makes its own Picture, paints it from back
 * to front and hands it back, so the order of the calls is part of the picture. Colours mostly
 * come from ramps that are asked for a tone, where a higher number is lighter. The wobble is drawn
 * from the picture's own random source, so an added draw also shifts the shapes that come after
 * it.
 */
import {
  aqua,
  at,
  blob,
  blossoms,
  bush,
  crystal,
  dab,
  farHouse,
  fir,
  flower,
  honey,
  leaf,
  lerp,
  lilac,
  mushroom,
  n,
  noise,
  Picture,
  type Point,
  palm,
  paper,
  type Ramp,
  ramp,
  rock,
  rose,
  rosette,
  rounded,
  smooth,
  surface,
  wood,
  worlds,
} from '../../kit'

/** The groove of a progress bar; the page rounds its ends. */
export function track(): Picture {
  const p = new Picture(360, 36, 3)
  surface(p, 'M0 0H360V36H0Z', [0, 0, 360, 36], wood, {
    top: 0.12,
    bottom: 0.4,
    touches: 260,
    touch: [40, 4],
  })
  // The dark line along the top edge and the pale one along the bottom make the strip look sunk;
  // the filling has its light at the top instead.
  p.line('M0 5H360', '#241a22', 5, { opacity: 0.45 })
  p.line('M0 34H360', '#fff0d0', 2, { opacity: 0.35 })
  return p
}

/** Light and shade over the filled part; the game takes only its tones. */
export function filling(): Picture {
  const p = new Picture(360, 36, 4)
  const grey = ramp('#5c5c5c', '#8c8c8c', '#c4c4c4', '#f6f6f6')
  surface(p, 'M0 0H360V36H0Z', [0, 0, 360, 36], grey, {
    top: 0.9,
    bottom: 0.3,
    touches: 320,
    touch: [46, 5],
    side: 0,
  })
  p.line('M10 9H350', '#ffffff', 5, { opacity: 0.8 })
  return p
}

/** A wreath around what is chosen: leaves along the sides, which the game repeats, and a flower in each corner. */
export function ring(): Picture {
  const p = new Picture(320, 320, 5)
  const { leaf: green, shade } = worlds.meadow
  p.line(rounded([22, 22, 276, 276], 52), shade, 14, { opacity: 0.45, move: [1, 4], blur: 3 })
  p.line(rounded([22, 22, 276, 276], 52), green(0.3), 7)
  p.touches(t => {
    const sprig = (x: number, y: number, along: number) => {
      for (const side of [-1, 1])
        t.add(
          t.random(),
          green(0.62 + t.random.wobble(0.16) - side * 0.08),
          leaf(x, y, along + side * 0.62, 27, 11),
        )
    }
    for (let side = 0; side < 4; side++) {
      // Rounding removes the tiny remainder that Math.cos and Math.sin leave at quarter turns, so
      // the four sides match exactly. The numbers below describe the top side alone, and place
      // turns them about the centre: for side 1 the first sprig at 72, 22 lands at 298, 72.
      const [c, s] = [Math.round(Math.cos((side * Math.PI) / 2)), Math.round(Math.sin((side * Math.PI) / 2))]
      const place = (x: number, y: number, turn: number) =>
        sprig(
          160 + c * (x - 160) - s * (y - 160),
          160 + s * (x - 160) + c * (y - 160),
          turn + (side * Math.PI) / 2,
        )
      // Eight to the middle of a side, so that its end meets its beginning, and three around the corner
      for (let i = 0; i < 8; i++) place(72 + i * 22, 22, 0)
      // The corner is an arc of radius 50 about 248, 72. It starts where a ninth sprig would
      // stand, at 72 + 8 * 22 = 248, and ends at 298, 72, where the next side begins.
      for (const turn of [0.1, 0.62, 1.14]) place(248 + Math.sin(turn) * 50, 72 - Math.cos(turn) * 50, turn)
    }
    // Clockwise from the upper left. Odd corners get the smaller flower, and i % 3 gives the
    // fourth corner the blossom of the first.
    for (const [i, [x, y]] of (
      [
        [40, 40],
        [280, 40],
        [280, 280],
        [40, 280],
      ] as Point[]
    ).entries())
      flower(t, x, y, i % 2 ? 17 : 21, blossoms[i % 3], 9)
  })
  return p
}

/** The map of all journeys, on old paper: wood, beach, mountains, fire and stars. */
export function journeys(): Picture {
  const p = new Picture(960, 1280, 6)
  const parchment = ramp('#a98557', '#cfae7c', '#e9d2a2', '#f7e8c4', '#fff7e0')
  surface(p, 'M0 0H960V1280H0Z', [0, 0, 960, 1280], parchment, {
    top: 0.72,
    bottom: 0.62,
    touches: 2600,
    touch: [80, 10],
    amount: 0.1,
    side: 0.06,
  })
  // A painted sea with a soft rim, and little waves
  const sea = smooth(
    Array.from({ length: 30 }, (_, i): Point => {
      const angle = (i / 30) * Math.PI * 2
      const out = 1 + p.random.wobble(0.016)
      // The power 0.4 pushes points outwards, so the sea becomes a rounded rectangle instead of an
      // ellipse. For i = 4, at 48 degrees, the cosine 0.669 turns into 0.85 and the point lies
      // about 380 from the middle, not 298. The sign is taken apart because a negative number to a
      // fractional power is NaN.
      const bulge = (v: number) => Math.sign(v) * Math.abs(v) ** 0.4 * out
      return [480 + bulge(Math.cos(angle)) * 446, 640 + bulge(Math.sin(angle)) * 606]
    }),
    true,
  )
  p.fill(sea, aqua(0.5), { opacity: 0.3, blur: 16 })
  surface(p, sea, [20, 30, 920, 1220], aqua, {
    top: 0.86,
    bottom: 0.7,
    touches: 1500,
    touch: [70, 8],
    amount: 0.12,
    opacity: 0.4,
  })
  p.touches(
    t => {
      for (let i = 0; i < 70; i++) {
        const [x, y] = [480 + t.random.wobble(400), 640 + t.random.wobble(540)]
        t.add(0, aqua(0.3), `M${at(x, y)}q10 -9 20 0q10 -9 20 0q-10 -5 -20 4q-10 -9 -20 -4Z`)
      }
    },
    { opacity: 0.45 },
  )
  // The coast is rolled once, as factors around 1, and ring scales it by the radii and k. So
  // shallows, shadow, earth, beach and top share the same bays; a new roll for each layer would
  // let their edges cross. The rings shrink from 1.2 to 0.94, which leaves a rim of the lower
  // layers in view.
  const isle = (x: number, y: number, rx: number, ry: number, colour: Ramp) => {
    const coast = Array.from({ length: 15 }, (_, i) => {
      const angle = (i / 15) * Math.PI * 2
      const out = 1 + p.random.wobble(0.09)
      return [Math.cos(angle) * out, Math.sin(angle) * out] as const
    })
    const ring = (k: number, dy = 0) =>
      smooth(
        coast.map(([u, v]): Point => [x + u * rx * k, y + v * ry * k + dy]),
        true,
      )
    p.fill(ring(1.2, 8), aqua(0.98), { opacity: 0.6 })
    p.fill(ring(1.08, 14), '#6a5a5c', { opacity: 0.4, blur: 3 })
    p.fill(ring(1.06, 9), worlds.bucht.earth(0.2))
    p.fill(ring(1.06), worlds.bucht.ground(0.72))
    surface(p, ring(0.94), [x - rx, y - ry, rx * 2, ry * 2], colour, {
      top: 0.78,
      bottom: 0.42,
      touches: 420,
      touch: [34, 6],
      side: 0.16,
    })
  }
  isle(250, 1020, 190, 110, worlds.meadow.ground)
  isle(690, 850, 186, 112, worlds.bucht.ground)
  isle(270, 600, 190, 112, worlds.dorf.ground)
  isle(700, 430, 180, 108, ramp('#4b3a48', '#7d5a62', '#b58478', '#e0b296'))
  isle(300, 220, 184, 104, lilac)
  // Stops with an even index lie on the five isles, from the lowest to the highest, and those
  // between them bend the path across the sea. The markers further down pick 0, 2, 4, 6 and 8, so
  // an added stop has to keep this alternation.
  const route: Point[] = [
    [300, 1060],
    [500, 960],
    [660, 880],
    [520, 720],
    [320, 630],
    [480, 520],
    [680, 460],
    [520, 320],
    [330, 250],
  ]
  // Dashes of 2 with round caps on a width of 9 become dots about 11 long, and about 15 of each
  // gap of 24 stays open.
  p.add(
    `<path d="${smooth(route)}" fill="none" stroke="#a4594c" stroke-width="9" stroke-linecap="round" stroke-dasharray="2 24"/>`,
  )
  p.touches(t => {
    for (const [x, y, h] of [
      [140, 1030, 110],
      [200, 990, 130],
      [330, 990, 90],
    ])
      fir(t, x, y, h, h * 0.6, { ramp: worlds.meadow.leaf, snow: null, depth: y })
    for (const [x, y, h] of [
      [180, 600, 120],
      [260, 570, 150],
      [360, 600, 90],
    ])
      fir(t, x, y, h, h * 0.6, { depth: y })
    rock(t, 604, 452, 76, 52, { depth: 500 })
    rock(t, 812, 470, 84, 56, { depth: 500 })
    for (const [x, y, h, lean] of [
      [196, 222, 64, -0.16],
      [226, 228, 96, 0.04],
      [256, 230, 58, 0.2],
      [392, 200, 74, -0.1],
      [418, 206, 50, 0.18],
    ])
      crystal(t, x, y, h, h * 0.3, h > 70 ? lilac : aqua, lean, y)
    bush(t, 420, 1040, 30, { depth: 900 })
  })
  // The mountain that only grumbles
  const fire = 'M620 440Q676 360 690 296Q712 308 736 296Q752 364 812 442Q716 470 620 440Z'
  surface(p, fire, [620, 296, 192, 160], ramp('#4b3a48', '#6d5460', '#967480', '#c49c9c'), {
    top: 0.7,
    bottom: 0.4,
    angle: 1.2,
    touch: [34, 5],
    side: 0.3,
  })
  p.line('M712 302Q704 340 718 364T710 410', '#d9663a', 13)
  p.line('M712 302Q704 340 718 364T710 410', '#ffd07a', 6)
  p.glow(712, 288, 60, 44, '#ffb05c', 0.7)
  palm(p, 760, 850, 150)
  palm(p, 830, 880, 110, { lean: -0.2 })
  farHouse(p, 270, 1080, 2.6)
  for (const [x, y] of [route[0], route[2], route[4], route[6], route[8]]) {
    p.fill(blob(x, y, 17, 13, p.random, 0.03), rose(0.2), { move: [1, 3] })
    p.fill(blob(x, y, 15, 11, p.random, 0.03), rose(0.7))
  }
  // Darkens the rim alone: clear up to 0.6 * 860 = 516 from the middle, then rising, so that a
  // corner, 800 away, reaches an opacity of about 0.41.
  p.wash(
    p.radial(
      [
        [0.6, '#8a6038', 0],
        [1, '#6b4526', 0.5],
      ],
      [480, 640],
      860,
    ),
  )
  paper(p, { shade: '#7a5a3a', foot: 0 })
  return p
}

/** Down in the depths: one vault of roots behind the other, glowing stones, and a floor to stand on. */
export function depths(): Picture {
  const p = new Picture(960, 1280, 7)
  const { random } = p
  const deep = ramp('#101d25', '#1d343e', '#33575e', '#5a8a87', '#9cc4b2', '#d8ecd0')
  p.wash(
    p.radial(
      [
        [0, deep(0.86)],
        [0.4, deep(0.56)],
        [1, deep(0.2)],
      ],
      [480, 600],
      620,
    ),
  )
  // From the farthest vault to the nearest. The half width grows from 150 to 462, the top rises
  // from 380 to 12 and the tone falls from 0.54 to 0.14, so every nearer wall is darker and its
  // wider opening leaves the one behind in view.
  for (let i = 0; i < 5; i++) {
    const [half, top, tone] = [150 + i * 78, 380 - i * 92, 0.54 - i * 0.1]
    const arch = Array.from({ length: 23 }, (_, k): Point => {
      const angle = Math.PI * (k / 22)
      const rough = 1 + noise(k * 0.8, i * 7) * 0.16
      return [480 + Math.cos(angle) * half * rough, top + 250 - Math.sin(angle) * 250 * rough]
    })
    // The wall is the whole sheet with the arch left out: down the right edge, in to the right
    // foot of the arch, over to the left foot and out again. The arch points must therefore run
    // from right to left. slice(1) drops the M that smooth begins with, as another M would start a
    // separate outline.
    const wall = `M-20 -20H980V1300H${n(arch[0][0] + 30)}L${smooth(arch).slice(1)}L${n(arch[22][0] - 30)} 1300H-20Z`
    surface(p, wall, [0, 0, 960, 1280], deep, {
      top: tone - 0.06,
      bottom: tone + 0.06,
      touches: 700,
      touch: [90, 9],
      angle: Math.PI / 2,
      side: 0.1,
    })
    p.line(smooth(arch), deep(tone + 0.2), 12, { opacity: 0.4, blur: 4 })
    p.touches(t => {
      // Roots hang down from every vault
      for (let k = 3; k < 20; k++) {
        const [x, y] = arch[k]
        const long = random.between(30, 90) * (0.6 + i * 0.22)
        t.add(0, deep(tone + 0.02), dab(x, y - 12, Math.PI / 2 + random.wobble(0.3), long, 7 + i * 1.6))
        for (let m = 0; m < 3; m++)
          t.add(
            1,
            deep(tone + random.between(0.06, 0.2)),
            rosette(x + random.wobble(half * 0.12), y - 6 + random.wobble(12), 7 + i * 2, random, 6),
          )
      }
    })
  }
  const floor = Array.from({ length: 13 }, (_, i): Point => [i * 90 - 60, 806 - 22 * Math.cos((i - 6) / 2.4)])
  surface(p, `${smooth(floor)}V1290H-60Z`, [0, 780, 960, 500], deep, {
    top: 0.6,
    bottom: 0.08,
    touches: 1300,
    touch: [80, 8],
  })
  p.glow(480, 890, 400, 120, '#cdf0cf', 0.36)
  for (const [x, y, size] of [
    [90, 880, 150],
    [872, 868, 168],
    [40, 1090, 210],
    [926, 1096, 220],
  ]) {
    p.glow(x, y - size * 0.4, size * 1.3, size, '#a8e6dc', 0.4)
    p.touches(t => {
      // The index doubles as depth, 0 to 3, with the tallest crystal last; the rocks start at 10
      // and the mushrooms take 20, so they rank in front of the crystals' feet.
      for (const [i, [dx, h, lean]] of [
        [-0.36, 0.62, -0.3],
        [0.38, 0.7, 0.3],
        [-0.14, 0.92, -0.1],
        [0.14, 1.16, 0.08],
      ].entries())
        crystal(t, x + dx * size, y, h * size, size * 0.22, i % 2 ? aqua : lilac, lean, i)
      for (let i = 0; i < 6; i++)
        rock(t, x + (i - 2.5) * size * 0.26, y + 10, size * 0.36, size * 0.2, { ramp: deep, depth: 10 + i })
      for (const side of [-1, 1])
        mushroom(t, x + side * size * 0.66, y + 16, size * 0.3, { depth: 20, ramp: side > 0 ? honey : aqua })
    })
  }
  for (let i = 0; i < 30; i++) {
    const [x, y] = [random() * 960, lerp(160, 1100, random())]
    p.glow(x, y, 20, 20, '#d6ffd8', 0.5)
    p.fill(`M${at(x, y - 3)}l3 3l-3 3l-3 -3z`, '#f2ffe8')
  }
  paper(p, { shade: '#0f1c22', foot: 0.4 })
  return p
}
