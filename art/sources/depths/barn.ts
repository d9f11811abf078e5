/*
 * Paints the inside of a barn in one-point perspective on a 1024 by 1536 picture. Four corners of
 * the far wall are the frame, and `towards` carries them and the seams between them out to the
 * eye. Painting goes from back to front: walls, roof, far wall, floor, timber, lantern, bales,
 * loose straw, and last the darkened rim and the paper. What is drawn later covers what came
 * before, so the order of calls is part of the picture. Random values come from the picture's own
 * generator, so an added or removed draw shifts the ones that follow.
 */
import {
  at,
  type Box,
  beam,
  blob,
  brass,
  clamp,
  dab,
  honey,
  lerp,
  Picture,
  type Point,
  pane,
  paper,
  polygon,
  polyline,
  ramp,
  rounded,
  shadow,
  stroke,
  surface,
  wood,
} from '../../kit'

const dusk = ramp('#2e2430', '#4b3638', '#70503f', '#9a7350', '#c49b68', '#e8c98e')
const straw = ramp('#7a5530', '#a87a3e', '#cfa353', '#eac878', '#fbe8ae')

/** The far wall, and the point into which all boards run. */
const WALL: Box = [262, 196, 500, 320]
/**
 * `towards` enlarges the distance from this point, by 1 at t = 0 and by 8.6 at t = 1. The wall
 * corner (262, 196) thus stays where it is at 0 and lands at (-1638, -898) at 1, well outside the
 * picture.
 */
const END: Point = [512, 340]

/** A point between the far wall (0) and the eye (1). */
const towards = ([x, y]: Point, t: number): Point => [
  END[0] + (x - END[0]) * (1 + t * 7.6),
  END[1] + (y - END[1]) * (1 + t * 7.6),
]

/** A bale of straw: bound twice, with loose ends. */
function bale(p: Picture, x: number, y: number, w: number, h: number): void {
  const { random } = p
  shadow(p, x + w * 0.54, y + h * 0.98, w * 0.6, h * 0.12, { colour: '#2a1d26', opacity: 0.5 })
  const body = rounded([x, y, w, h], h * 0.16)
  surface(p, body, [x, y, w, h], straw, {
    top: 0.62,
    bottom: 0.16,
    touches: w * 9,
    touch: [w * 0.16, 3],
    side: 0.4,
    opacity: 0.8,
  })
  // About six strokes in ten are set near the top edge, where the loose ends stick up. The tone
  // falls to the right and downwards: 0.86 at the upper left, but 0.02 at the lower right, which
  // the clamp lifts to 0.1.
  p.touches(t => {
    for (let i = 0; i < w * 1.6; i++) {
      const edge = random() < 0.6
      const [u, v] = [random(), edge ? random.wobble(0.05) : random()]
      const tone = clamp(0.86 - u * 0.34 - v * 0.5 + random.wobble(0.12), 0.1, 1)
      t.add(
        edge ? 2 : 1,
        straw(tone),
        stroke(x + u * w, y + v * h, random.wobble(0.9), random.between(10, 26), 1.8),
      )
    }
  })
  // A broad dark line goes first and a narrow light one lies 2 to its left, so that the cord looks
  // round.
  for (const k of [0.28, 0.72]) {
    p.line(`M${at(x + w * k, y + 2)}q${w * 0.02} ${h / 2} 0 ${h - 4}`, '#6b4327', w * 0.022)
    p.line(`M${at(x + w * k - 2, y + 2)}q${w * 0.02} ${h / 2} 0 ${h - 4}`, '#d9a866', w * 0.009)
  }
}

function lantern(p: Picture, x: number, y: number, size: number): void {
  p.line(`M${at(x, y - size * 2.6)}V${y - size}`, '#3a2a2e', 4)
  p.glow(x, y, size * 7, size * 7, '#ffcf7a', 0.42)
  p.glow(x, y, size * 2.6, size * 2.6, '#fff0b8', 0.8)
  p.fill(rounded([x - size * 0.6, y - size * 0.9, size * 1.2, size * 1.9], size * 0.3), '#ffe9a6')
  p.fill(blob(x, y + size * 0.2, size * 0.24, size * 0.5, p.random, 0.04), '#ff9d3c')
  // The brass plates overlap the ends of the glass, and the three bars follow, so glass and flame
  // have to be painted before them.
  for (const dy of [-1.04, 0.94])
    p.fill(rounded([x - size * 0.8, y + size * dy, size * 1.6, size * 0.34], size * 0.12), brass(0.34))
  for (const dx of [-0.62, 0, 0.62])
    p.line(`M${at(x + size * dx, y - size * 0.8)}v${size * 1.8}`, brass(0.24), size * 0.12)
}

/** An old barn in the evening: boards, rafters, straw, and one friendly lantern. */
export function barn(): Picture {
  const p = new Picture(1024, 1536, 11)
  const { random } = p
  p.wash(dusk(0.2))
  const [x, y, w, h] = WALL
  const corners = [
    [x, y],
    [x + w, y],
    [x + w, y + h],
    [x, y + h],
  ] as const
  // The two far points come back in reverse order, b before a; otherwise the outline would cross
  // itself like a bow tie.
  const side = (a: Point, b: Point) => polygon([a, b, towards(b, 1), towards(a, 1)])
  const [topLeft, topRight, footRight, footLeft] = corners

  // Left and right wall, roof, floor
  for (const [a, b, tone] of [
    [topLeft, footLeft, 0.5],
    [topRight, footRight, 0.32],
  ] as const) {
    // The shape reaches far beyond the picture, but the box given for the touches keeps near the
    // visible part: -40 to 262 on the left, 762 to 1064 on the right. Both meet the far wall's
    // edges.
    surface(p, side(a, b), [a[0] < 512 ? -40 : 762, -200, 302, 1500], dusk, {
      top: tone - 0.1,
      bottom: tone + 0.06,
      touches: 900,
      touch: [120, 6],
      side: 0,
      angle: 0.02,
    })
    for (let i = 0; i <= 9; i++) {
      const from: Point = [a[0], lerp(a[1], b[1], i / 9)]
      p.line(polyline([from, towards(from, 1)]), dusk(0.06), 7, { opacity: 0.55 })
      // The light edge starts 3 below the dark seam but aims from only 1.2 below it. Enlarged 8.6
      // times, that makes about 10 at the eye, so the gap grows with nearness without becoming as
      // wide as 26.
      p.line(polyline([[from[0], from[1] + 3], towards([from[0], from[1] + 1.2], 1)]), dusk(tone + 0.22), 2, {
        opacity: 0.5,
      })
    }
  }
  surface(p, side(topLeft, topRight), [-40, -800, 1104, 996], dusk, {
    top: 0.05,
    bottom: 0.26,
    touches: 600,
    touch: [90, 8],
  })

  // The far wall, with light between its boards
  surface(p, polygon(corners), WALL, dusk, {
    top: 0.44,
    bottom: 0.58,
    touches: 900,
    touch: [70, 6],
    angle: Math.PI / 2,
  })
  for (let i = 1; i < 11; i++) {
    const px = x + (w * i) / 11 + random.wobble(3)
    p.line(`M${at(px, y)}L${at(px + random.wobble(4), y + h)}`, dusk(0.1), 6, { opacity: 0.7 })
    // Seams 3, 6 and 9 stay dark, so seven of the ten let light through. A streak starts 30 below
    // the wall's top and is at most 200 long, which keeps it inside the wall's 320.
    if (i % 3) p.line(`M${at(px, y + 30)}v${random.between(60, 200)}`, '#ffdf9a', 2.4, { opacity: 0.75 })
  }
  pane(p, [456, 226, 112, 112], {
    round: true,
    ramp: wood,
    glass: ['#f0b070', '#ffd694', '#fff0c4'],
    sill: false,
  })
  p.glow(512, 284, 260, 220, '#ffd894', 0.4)

  const floor = side(footLeft, footRight)
  surface(p, floor, [-420, 516, 1864, 1100], dusk, {
    top: 0.7,
    bottom: 0.3,
    touches: 1500,
    touch: [90, 6],
    side: 0.06,
    angle: Math.PI / 2,
  })
  for (let i = 0; i <= 10; i++) {
    const from: Point = [x + (w * i) / 10, y + h]
    p.line(polyline([from, towards(from, 1)]), dusk(0.12), 6, { opacity: 0.5 })
    p.line(polyline([[from[0] + 3, from[1]], towards([from[0] + 1.4, from[1]], 1)]), dusk(0.86), 2.4, {
      opacity: 0.36,
    })
  }
  // Seams across, wider apart towards the eye
  for (let i = 0; i < 26; i++) {
    const board = Math.floor(random() * 10)
    // Squaring crowds the seams near the far wall: a draw of 0.5 gives t = 0.22, not 0.42. The
    // line is then about 3.5 wide, and the board it crosses has grown from 50 to about 134.
    const t = random() ** 2 * 0.8 + 0.02
    const [a, b] = [board, board + 1].map(k => towards([x + (w * k) / 10, y + h], t))
    p.line(polyline([a, b]), dusk(0.1), 2 + t * 7, { opacity: 0.6 })
  }
  p.glow(512, 760, 520, 240, '#ffd894', 0.26)

  // Posts and rafters
  for (const t of [0.065]) {
    // The four names follow the order of `corners`: upper left, upper right, lower right, lower
    // left. The beams below rely on it.
    const [a, b, c, d] = corners.map(corner => towards(corner, t))
    const thick = 26 + t * 90
    beam(p, [b[0], b[1] - thick], [c[0], c[1] + 6], thick, { ramp: dusk, tone: 0.5 })
    beam(p, [a[0], a[1] - thick], [d[0], d[1] + 6], thick, { ramp: dusk, tone: 0.66 })
    beam(p, [a[0] - thick, a[1]], [b[0] + thick, b[1]], thick, { ramp: dusk, tone: 0.54 })
    // Both braces run the same distance down the post as along the crossbeam, so they stand at 45
    // degrees; here that is about 120.
    const reach = (b[0] - a[0]) * 0.16
    beam(p, [a[0], a[1] + reach], [a[0] + reach, a[1]], thick * 0.6, { ramp: dusk, tone: 0.6 })
    beam(p, [b[0] - reach, b[1]], [b[0], b[1] + reach], thick * 0.6, { ramp: dusk, tone: 0.46 })
  }

  lantern(p, 330, 268, 22)
  bale(p, 700, 506, 128, 76)
  // This bale ends at 512 while the one beneath starts at 506. Drawn second, it hides the upper
  // edge it rests on.
  bale(p, 742, 446, 108, 66)
  bale(p, 794, 560, 190, 118)
  bale(p, 46, 600, 200, 126)
  bale(p, 170, 520, 120, 74)

  // Loose straw, in heaps where nobody walks
  p.touches(
    t => {
      // A row holds the heap's centre, its half width and the number of straws. Straws grow with
      // the centre's height on the picture: hy = 600 gives a size of 0.67, hy = 1330 about 1.48.
      for (const [hx, hy, wide, count] of [
        [120, 742, 130, 260],
        [900, 700, 120, 220],
        [60, 960, 170, 300],
        [980, 1000, 180, 300],
        [250, 612, 80, 90],
        [690, 600, 90, 90],
        [140, 1290, 210, 300],
        [900, 1330, 220, 300],
      ]) {
        for (let i = 0; i < count; i++) {
          // A power of 0.5 would spread the straws evenly over the ellipse; 0.7 draws them towards
          // the centre. There they are also lighter and get the highest order number, 6 against 0
          // at the rim.
          const far = random() ** 0.7
          const angle = random.between(0, Math.PI * 2)
          const [px, py] = [hx + Math.cos(angle) * wide * far, hy + Math.sin(angle) * wide * 0.3 * far]
          const tone = clamp(0.95 - far * 0.45 + random.wobble(0.2), 0.1, 1)
          const size = hy / 900
          t.add(
            Math.round(6 - far * 6),
            straw(tone),
            stroke(px, py, random.wobble(1.3), random.between(16, 40) * size, 2.6 * size),
          )
        }
      }
      for (let i = 0; i < 70; i++) {
        const near = random()
        t.add(
          0,
          straw(random.between(0.35, 0.6)),
          dab(random() * 1024, lerp(540, 1400, near), random.wobble(1.4), 10 + near * 20, 1.2 + near * 1.4),
        )
      }
    },
    { opacity: 0.9 },
  )
  for (let i = 0; i < 26; i++)
    p.glow(random.between(150, 880), random.between(180, 900), 5, 5, honey(0.95), 0.9)
  // The wash is clear up to half its radius, 490 from the centre, and darkens from there. It comes
  // after the straw and the motes so that they sink into the dusk too.
  p.wash(
    p.radial(
      [
        [0.5, '#241a2c', 0],
        [1, '#1c1424', 0.62],
      ],
      [512, 640],
      980,
    ),
  )
  paper(p, { shade: '#2a1d2a', foot: 0.3 })
  return p
}
