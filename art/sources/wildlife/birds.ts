/*
 * Draws small birds from two tables: a plumage gives the colours and the length of beak and tail,
 * a pose gives the angles, wings and legs. The function bird joins the two into one picture, and
 * poses turns a list of poses into a list of functions that each paint one frame when called. The
 * exported lists are such films, so their order is the order of the frames. All coordinates belong
 * to a square of 256 with the bird facing right.
 */
import {
  at,
  ball,
  blob,
  dab,
  leaf,
  Picture,
  type Point,
  type Ramp,
  ramp,
  stroke,
  type Touches,
} from '../../kit'

/** Where the feet stand, and the shoulder on which a wing turns. */
const FOOT: Point = [128, 222]
/**
 * The body, head and wings turn around this point when the bird leans. The legs are drawn outside
 * that turn, so the feet stay in place.
 */
const HIP: Point = [120, 186]
const SHOULDER: Point = [128, 138]

/**
 * Each ramp runs from dark to light, and the drawing code picks tones by a number, so a new bird
 * needs its colours in that order.
 */
interface Plumage {
  back: Ramp
  belly: Ramp
  breast: Ramp
  cap: Ramp
  wing: Ramp
  beak: Ramp
  /** How long beak and tail are, where they are not those of a small songbird. */
  long?: number
}

interface Pose {
  /** How far the body leans forward, in degrees; upright it is 0. */
  lean: number
  /** How far the head bows. */
  nod: number
  /** The open wings, from -1 deep below to 1 high above; folded without. */
  wings?: number
  /**
   * Tucked legs are not drawn at all; reaching ones set the feet 22 further ahead and 6 higher.
   */
  legs: 'stand' | 'tucked' | 'reach'
}

const songbird: Plumage = {
  back: ramp('#4a6a78', '#6d919a', '#95b5b2', '#c3d6c8'),
  belly: ramp('#b99a86', '#e0c7a8', '#f6e6c8', '#fff7e2'),
  breast: ramp('#a85b3c', '#d98a52', '#efb077', '#fbd6a4'),
  cap: ramp('#41606f', '#5f848f', '#8aabab', '#bcd0c4'),
  wing: ramp('#3f5c6a', '#5d7f8a', '#86a5a5', '#b9cdc2'),
  beak: ramp('#6b4a3a', '#a3764c', '#dba868'),
}

const bullfinch: Plumage = {
  back: ramp('#5b6a86', '#8495ad', '#afbdcc', '#dbe3e6'),
  belly: ramp('#a39aa8', '#d3cbd0', '#f0e8e4', '#fffaf2'),
  breast: ramp('#a2444a', '#cf6a62', '#e8928a', '#f8c2b0'),
  cap: ramp('#343c54', '#4d5870', '#707c90', '#9ba6b2'),
  wing: ramp('#3c465e', '#5b6880', '#8693a6', '#b9c3cc'),
  beak: ramp('#4b4450', '#75707a', '#a9a4a6'),
}

const tern: Plumage = {
  back: ramp('#7f93a6', '#a6b8c4', '#cad7da', '#ecf0ea'),
  belly: ramp('#a9adb8', '#d6d8da', '#f3f0e8', '#fffcf4'),
  breast: ramp('#b3b3bb', '#dcdcdc', '#f6f2e9', '#fffcf4'),
  cap: ramp('#3f4a58', '#5b6876', '#8793a0', '#b8c2c8'),
  wing: ramp('#74889c', '#9db0be', '#c6d4d9', '#eaf0ec'),
  beak: ramp('#a14e2e', '#dc7f42', '#f7b46c'),
  long: 1.2,
}

/** Feathers fanned out from the shoulder; the tips of the near wing are dark. */
function wing(t: Touches, raised: number, ramp: Ramp, depth: number, far: boolean): void {
  const [x, y] = far ? [SHOULDER[0] + 12, SHOULDER[1] - 4] : SHOULDER
  // Seen from the side, a wing that is level points at the viewer and looks short
  const reach = (0.5 + 0.5 * Math.abs(raised)) * (far ? 0.82 : 1)
  // With y growing downwards a negative angle points up. A wing at 0.25 fans upwards from -1.62 to
  // -2.67 with a reach of 0.625, so its first near feather is 72.5 long. At exactly 0 the fan
  // points down.
  const side = raised > 0 ? -1 : 1
  for (let i = 0; i < 8; i++) {
    const angle = side * (1.62 + 0.15 * i)
    const length = (116 - 6 * i) * reach
    const shade = (far ? 0.18 : 0.34) + (raised > 0 ? 0.1 : 0) + 0.05 * (7 - i)
    // Every feather lies 0.01 below the one before it. The quill on the next line adds half of
    // that, so it shows on its own feather yet stays under the previous one.
    t.add(depth - 0.01 * i, ramp(shade), leaf(x, y, angle, length, 15))
    t.add(depth - 0.01 * i + 0.005, ramp(shade + 0.22), dab(x, y, angle, length * 0.8, 2.4))
  }
  // This patch lies above the fan and hides the point where the feathers meet.
  t.add(
    depth + 0.1,
    ramp(far ? 0.34 : 0.66),
    blob(x - 8, y + side * 16 * reach, 17, 21 * reach, t.random, 0.05),
  )
}

function folded(t: Touches, ramp: Ramp): void {
  // Each feather lies over the previous one, 4 further back and 6 lower, shorter and darker, so
  // the closed wing ends in a dark lower edge.
  for (let i = 0; i < 6; i++) {
    const [x, y] = [132 - 4 * i, 140 + 6 * i]
    t.add(6 + 0.1 * i, ramp(0.66 - 0.09 * i), leaf(x, y, 2.62 - 0.02 * i, 92 - 6 * i, 17))
    t.add(6.05 + 0.1 * i, ramp(0.9 - 0.08 * i), dab(x - 4, y - 1, 2.62 - 0.02 * i, 70 - 5 * i, 2.2))
  }
}

function head(p: Picture, { cap, breast, beak, long = 1 }: Plumage, nod: number): void {
  // This turn sits inside that of the body, so the angles add up: drinking gives 46 + 30 = 76
  // degrees, swallowing -8 - 26 = -34.
  p.group({ turn: [nod, 146, 128] }, () =>
    p.touches(t => {
      t.add(0, beak(0.2), `M${at(184, 98)}L${at(184 + 30 * long, 109)}L${at(183, 117)}Z`)
      t.add(0.1, beak(0.8), `M${at(184, 98)}L${at(184 + 30 * long, 108)}L${at(184, 108)}Z`)
      // The whole head takes the breast colour first; the cap then covers only its upper part and
      // leaves the cheek.
      ball(t, 160, 104, 35, 34, breast, 1)
      t.add(
        3,
        cap(0.42),
        `M125 104C124 78 142 66 162 67C184 68 196 84 196 98C178 88 160 90 150 102C144 110 134 114 125 104Z`,
      )
      t.add(3.1, cap(0.74), stroke(150, 78, -0.3, 34, 5))
      for (let i = 0; i < 9; i++)
        t.add(3.2, cap(0.3 + t.random() * 0.5), stroke(136 + i * 6, 84 + t.random.wobble(8), -0.1, 15, 2))
      t.add(4, '#2d2a36', blob(173, 100, 6.6, 7.2, t.random, 0.02))
      t.add(4.1, '#fffaf0', blob(175, 97, 2.3, 2.3, t.random, 0.02))
    }),
  )
}

function legs(t: Touches, { beak }: Plumage, how: Pose['legs']): void {
  if (how === 'tucked') return
  const ahead = how === 'reach' ? 22 : 0
  for (const [x, tone] of [
    [112, 0.12],
    [134, 0.3],
  ]) {
    const [fx, fy] = [x + 4 + ahead, FOOT[1] - (how === 'reach' ? 6 : 0)]
    // The leg starts at y 190, under the body that is painted later, so its open upper end does
    // not show.
    t.add(0, beak(tone), `M${at(x - 3, 190)}L${at(fx - 2.5, fy)}L${at(fx + 2.5, fy)}L${at(x + 3, 190)}Z`)
    // Two toes point forwards and one, at 3 radians, backwards.
    for (const toe of [-0.25, 0.1, 3]) t.add(0.1, beak(tone), dab(fx, fy - 1, toe, 15, 2.6))
  }
}

function bird(plumage: Plumage, { lean, nod, wings, legs: how }: Pose): Picture {
  // All poses share one seed, which keeps the grain of the paint from changing more than the pose
  // itself requires.
  const p = new Picture(256, 256, 5)
  const { back, belly, breast, wing: feathers, long = 1 } = plumage
  p.touches(t => legs(t, plumage, how))
  p.group({ turn: [lean, ...HIP] }, () => {
    p.touches(t => {
      // A level wing has the value 0 and is still open, so the test must be for undefined; a plain
      // truth test would fold it.
      if (wings !== undefined) wing(t, wings, feathers, 0, true)
      for (let i = 0; i < 4; i++)
        t.add(1 + 0.1 * i, feathers(0.2 + 0.14 * i), leaf(84, 176 - 3 * i, 2.72 + 0.07 * i, 70 * long, 13))
    })
    p.group({ turn: [-32, 116, 160] }, () => p.touches(t => ball(t, 116, 160, 58, 40, back, 2)))
    p.touches(t => {
      t.add(0, belly(0.5), 'M92 190C112 206 150 200 164 170C172 150 172 134 166 122C150 140 128 168 92 190Z')
      t.add(0.1, breast(0.46), 'M168 118C178 140 172 172 148 186C152 160 150 142 144 130Z')
      t.add(0.2, breast(0.72), 'M166 122C172 140 168 158 156 170C156 150 154 140 150 132Z')
      // The strokes climb from y 182 to 131 and alternate between belly and breast colours, which
      // softens the border between the two.
      for (let i = 0; i < 16; i++)
        t.add(
          0.3,
          (i % 2 ? belly : breast)(0.5 + t.random() * 0.45),
          stroke(124 + t.random() * 40, 182 - i * 3.4, -0.9 + t.random.wobble(0.2), 16, 2.4),
        )
      if (wings === undefined) folded(t, feathers)
    })
    head(p, plumage, nod)
    // The near wing comes last so that it covers body and head, while the far one was painted
    // before the body.
    if (wings !== undefined) p.touches(t => wing(t, wings, feathers, 0, false))
  })
  return p
}

const resting: Pose = { lean: 0, nod: 0, legs: 'stand' }
const bowing: Pose = { lean: 26, nod: 16, legs: 'stand' }
const drinking: Pose = { lean: 46, nod: 30, legs: 'stand' }
const swallowing: Pose = { lean: -8, nod: -26, legs: 'stand' }
const landing: Pose = { lean: -16, nod: 10, wings: 0.85, legs: 'reach' }
/**
 * The head is bent back by 22 against a lean of 30, so in flight it is only 8 degrees off level.
 */
const flying = (wings: number): Pose => ({ lean: 30, nod: -22, wings, legs: 'tucked' })

const poses = (plumage: Plumage, ...list: Pose[]) => list.map(pose => () => bird(plumage, pose))

/** A bird whose pictures fly, land and drink in one film: rest, bow, drink, four beats of the wings, landing. */
const visitor = (plumage: Plumage) =>
  poses(plumage, resting, bowing, drinking, flying(1), flying(0.25), flying(-0.8), landing)

export const coastBird = visitor(tern)
export const winterBird = visitor(bullfinch)

/** One beat of the wings. */
export const gardenFlight = poses(
  songbird,
  ...Array.from({ length: 8 }, (_, i) => flying(Math.cos((i / 8) * 2 * Math.PI))),
)

/**
 * The spreads make copies, so the changed lean and nod do not reach the resting pose that other
 * films share.
 */
export const gardenPoses = poses(
  songbird,
  { ...resting, lean: -6 },
  { ...resting, nod: 12 },
  landing,
  resting,
  bowing,
  drinking,
  swallowing,
)
