/*
 * Paints the backdrops behind a shop's shelves, one for each kind of goods. Most are made by one
 * builder that paints a wall, lets a callback furnish the sides and then lays a pale glow over the
 * middle, where the goods stand. The open-air one has no wall and builds its picture itself.
 * Things that stand share one board height, so they line up with the goods.
 */
import {
  berry,
  blob,
  bush,
  carrot,
  climber,
  cloud,
  drape,
  farTree,
  flowers,
  hazy,
  hill,
  honey,
  lerp,
  lilac,
  linen,
  Picture,
  type Point,
  pad,
  paleWood,
  type Ramp,
  ramp,
  rose,
  rosette,
  rounded,
  sage,
  sky,
  stroke,
  surface,
  worlds,
} from '../../kit'
import { balls, horse, jar, mug, pot } from '../rooms/shelf-things'
import { bunting } from './headers'

const [WIDTH, HEIGHT] = [500, 400]
/** Here lies the board on which the goods stand. */
const BOARD = 352

const { meadow } = worlds
/**
 * Has to stay above the stalls: their table is built when the module loads and reads this ramp at
 * once, while the pictures wait until they are called for.
 */
const water = ramp('#5f9fb0', '#8cc3cb', '#b9dedb', '#dcf0e6', '#f6fbf0')

/** A wall in soft light; what stands beside the goods keeps to the sides, and the air takes its contrast. */
const stall = (wall: Ramp, seed: number, furnish: (p: Picture) => void) => (): Picture => {
  const p = new Picture(WIDTH, HEIGHT, seed)
  surface(p, `M0 0H${WIDTH}V${HEIGHT}H0Z`, [0, 0, WIDTH, HEIGHT], wall, {
    top: 0.86,
    bottom: 0.72,
    side: 0.1,
    touch: [46, 9],
    touches: 700,
    amount: 0.06,
  })
  furnish(p)
  // Comes after furnish on purpose of order: the glow reaches from x = 20 to 480 and fades
  // whatever lies under it. Furnished later, the things near the middle would keep their full
  // contrast and compete with the goods.
  p.glow(WIDTH / 2, 214, 230, 210, '#fffbe8', 0.8)
  return p
}

/** A scalloped awning along the upper edge. */
function awning(p: Picture, stripe: Ramp, high: number, count = 8) {
  const wide = WIDTH / count
  p.fill(`M0 0H${WIDTH}V${high + 12}H0Z`, '#4a3a5a', { opacity: 0.16, blur: 8 })
  for (let i = 0; i < count; i++) {
    const x = i * wide
    // One strip with a rounded hem. A quadratic curve comes halfway to its control point, so the
    // hem hangs 0.08 of the strip's width below high: for 74 and 8 strips of 62.5 the sides end at
    // 55.25 and the lowest point is 79. Strips start with the stripe, so an odd count has it at
    // both corners.
    const cloth = `M${x} -4H${x + wide}V${high - wide * 0.3}Q${x + wide / 2} ${high + wide * 0.46} ${x} ${high - wide * 0.3}Z`
    surface(p, cloth, [x, 0, wide, high + 10], i % 2 ? linen : stripe, {
      top: 0.5,
      bottom: 0.78,
      side: 0.1,
      touch: [24, 6],
      angle: Math.PI / 2,
    })
  }
}

/** Herbs that hang upside down to dry. */
function herbs(p: Picture, x: number, y: number, long: number) {
  p.line(`M${x} ${y - 40}V${y}`, '#9a7a58', 3)
  p.touches(t => {
    for (let i = 0; i < 13; i++) {
      // The leaves spread over the full 46 and the stems over half of it, which makes the bunch
      // narrow at the cord and wide below.
      const across = (i / 12 - 0.5) * 46
      t.add(1, sage(0.3), stroke(x + across * 0.5, y + long * 0.45, Math.PI / 2 - across * 0.012, long, 5))
      t.add(
        2,
        meadow.leaf(0.5 + t.random.wobble(0.2)),
        rosette(x + across, y + long * t.random.between(0.5, 1), 13, t.random),
      )
    }
  })
}

/** Cloth drawn aside, from the upper corner. */
function curtain(p: Picture, colour: Ramp, side: -1 | 1) {
  const edge = side < 0 ? 0 : WIDTH
  // Measures inwards from the curtain's own edge: 150 gives x = 150 on the left and 350 on the
  // right, and -20 lies outside the picture on both sides.
  const out = (far: number) => edge - side * far
  const line = (y: number, near: number, far: number): Point[] => {
    const points = Array.from({ length: 5 }, (_, i): Point => [out(lerp(near, far, i / 4)), y])
    // Turned round for the right side, so that the points run from left to right for both
    // curtains.
    return side < 0 ? points : points.reverse()
  }
  drape(p, line(-6, -20, 150), line(230, -20, 64), colour, 5, 0.62)
  drape(p, line(230, -20, 60), line(400, -20, 104), colour, 4, 0.56)
  // The band spans y = 218 to 242 and hides the seam at 230, where the upper cloth ends 64 wide
  // and the lower one begins at 60.
  p.fill(rounded([side < 0 ? -10 : WIDTH - 66, 218, 76, 24], 11), honey(0.62))
}

const tiles = (p: Picture) => {
  for (let y = 0; y < 400; y += 66)
    for (let x = -30 * ((y / 66) % 2); x < 500; x += 66)
      p.fill(rounded([x + 3, y + 3, 60, 60], 9), water(p.random.between(0.62, 0.86)), { opacity: 0.7 })
}

/** Where the goods of each shelf stand: what kind they are is seen before a word is read. */
export const stalls = {
  food: stall(honey, 301, p => {
    awning(p, berry, 74)
    herbs(p, 56, 96, 92)
    herbs(p, 452, 90, 76)
    jar(p, 48, BOARD, 34, carrot, rose)
    jar(p, 458, BOARD, 32, berry, sage)
  }),
  care: stall(water, 302, p => {
    tiles(p)
    p.line('M10 74H128', '#a98358', 9)
    pad(p, [22, 70, 84, 160], rose, { tone: 0.72, round: 0.16 })
    p.touches(t => {
      for (const [x, y, r] of [
        [428, 120, 34],
        [468, 178, 22],
        [404, 196, 15],
        [462, 62, 18],
      ]) {
        t.add(0, water(0.94), blob(x, y, r, r, t.random, 0.02, 12))
        t.add(1, water(0.6), blob(x + r * 0.1, y + r * 0.14, r * 0.82, r * 0.8, t.random, 0.02, 12))
        t.add(2, '#fffdf2', blob(x - r * 0.34, y - r * 0.36, r * 0.26, r * 0.18, t.random, 0.05, 8))
      }
    })
    // The mug is drawn at 0, 0 and the group carries it to the board, so that its foot stays there
    // whatever the scale.
    p.group({ move: [440, BOARD], scale: 2.6 }, () => mug(p, 0, 0, rose))
  }),
  seeds: stall(sage, 303, p => {
    p.touches(t => {
      for (const [from, bend] of [
        [14, 20],
        [70, -16],
        [436, 14],
        [490, -22],
      ]) {
        // The two inner vines take steps of 11 and end at 132, the outer ones take 21 and reach
        // 252, which leaves the middle free.
        const vine = Array.from(
          { length: 13 },
          (_, i): Point => [from + bend * Math.sin(i / 3), i * (from > 60 && from < 440 ? 11 : 21)],
        )
        climber(t, vine, 25, { bloom: rose })
      }
    })
    pot(p, 54, BOARD, 40, carrot, 'hang')
    pot(p, 452, BOARD, 38, rose, 'hang')
  }),
  toys: stall(lilac, 304, p => {
    bunting(p, [-20, 22], [520, 22], 34, 50, [berry, honey, sage, lilac])
    p.group({ move: [-12, BOARD], scale: 2 }, () => horse(p, 16, 0, carrot))
    balls(p, 414, BOARD, [
      [28, sage],
      [19, honey],
    ])
  }),
  acc: stall(rose, 305, p => {
    curtain(p, lilac, -1)
    curtain(p, lilac, 1)
    // After the curtains, to cover their upper ends.
    awning(p, lilac, 46, 7)
  }),
  deco: (): Picture => {
    const p = new Picture(WIDTH, HEIGHT, 306)
    sky(p, meadow, 250)
    cloud(p, 120, 120, 190, 56, { opacity: 0.9 })
    cloud(p, 420, 90, 170, 44, { opacity: 0.8 })
    const ridge = (y: number, shift: number) => (x: number) => y - 14 * Math.sin(x / 90 + shift)
    hill(p, hazy(meadow.ground, meadow.sky[2], 0.4), ridge(210, 1), {
      top: 0.7,
      foot: 0.7,
      dabs: 120,
      depth: 70,
    })
    p.touches(t => {
      farTree(t, 40, 232, 34)
      farTree(t, 470, 226, 40)
    })
    hill(p, meadow.ground, ridge(252, 4), { top: 0.76, foot: 0.6, dabs: 240, depth: 150 })
    p.touches(t => {
      bush(t, 30, 356, 62)
      bush(t, 474, 360, 66)
      flowers(t, 60, 360, 50, 16, { count: 20, size: 6 })
      flowers(t, 440, 362, 50, 16, { count: 20, size: 6 })
    })
    p.glow(WIDTH / 2, 214, 180, 180, '#fffbe8', 0.8)
    return p
  },
  eggs: stall(paleWood, 307, p => {
    for (const y of [70, 160, 250]) p.line(`M0 ${y}H${WIDTH}`, paleWood(0.4), 5, { opacity: 0.5 })
    p.touches(t => {
      const { random } = t
      for (let i = 0; i < 520; i++) {
        const side = i % 2 ? 1 : -1
        const out = random() ** 0.7
        // Straw keeps at least 90 away from the middle and lies thickest at the sides. The heap
        // slopes with it: high is 120 at the edge of the picture and about 50 at the inner end,
        // since lerp(120, 10, 0.64) is 49.6.
        const x = WIDTH / 2 + side * lerp(250, 90, out * random())
        const high = lerp(120, 10, 1 - Math.abs(x - WIDTH / 2) / 250)
        t.add(
          Math.round(random() * 6),
          honey(random.between(0.36, 0.92)),
          stroke(x, BOARD - random() * high, random.wobble(0.9), random.between(36, 70), 6),
        )
      }
    })
  }),
} satisfies Record<string, () => Picture>
