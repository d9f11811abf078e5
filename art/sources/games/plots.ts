/*
 * Paints five square-on garden and playroom scenes, each returned as a Picture with a quiet
 * middle. Every scene lays a floor, puts its decoration along the edges and below, and ends with
 * paper. Three of them take their scattered places from one shared generator. Inside a touches
 * batch the depth numbers settle what lies on top, while separate calls simply cover each other,
 * so things that must stay in front get either a high depth or a later call.
 */
import { starPath } from '../../../src/art/star'
import {
  aqua,
  at,
  azure,
  ball,
  berry,
  blob,
  carrot,
  crystal,
  flower,
  frond,
  honey,
  leaf,
  lilac,
  linen,
  mushroom,
  type Picture,
  type Point,
  pad,
  paper,
  type Ramp,
  ramp,
  rock,
  rose,
  rosette,
  rounded,
  sage,
  smooth,
  soil,
  stroke,
  surface,
  type Touches,
  wood,
  worlds,
} from '../../kit'
import { field } from './parts'

/** Gardens seen from above. A board covers their middle: what tells the story lies along the edges and below. */
function floor(p: Picture, colours: Ramp, tone = 0.6, touch: Point = [34, 8]) {
  // The wash runs slightly from light to dark: a tone of 0.6 gives 0.66 at the top and 0.56 at the
  // bottom.
  surface(p, 'M0 0H1152V1440H0Z', [0, 0, 1152, 1440], colours, {
    top: tone + 0.06,
    bottom: tone - 0.04,
    side: 0.1,
    touch,
    touches: 3000,
    amount: 0.12,
  })
}

/** Places around the middle of the picture, nearer to each other below, where the board leaves room. */
function* border(p: Picture, count: number): Generator<readonly [x: number, y: number, size: number]> {
  // Places are made one at a time as the caller asks for them. A caller that draws from the same
  // random source between two places, as the beach does, therefore changes where the next ones
  // fall.
  const { random } = p
  for (let i = 0; i < count; i++) {
    // Out of every six places four land below, one at the top and one at a side: i = 0 goes to a
    // side, i = 3 to the top, and 1, 2, 4 and 5 below.
    const below = i % 3 > 0
    const x = random.between(236, 916)
    if (below) yield [x, random.between(1070, 1430), random.between(0.8, 1.2)]
    else if (i % 2) yield [x, random.between(10, 120), random.between(0.6, 0.9)]
    else
      yield [random() < 0.5 ? random.between(0, 210) : random.between(940, 1152), random.between(40, 1400), 1]
  }
}

/** A cabbage from above: leaves around a heart. */
function cabbage(t: Touches, x: number, y: number, r: number, colours: Ramp) {
  t.add(y, '#3b2f2a', blob(x + r * 0.1, y + r * 0.16, r * 1.02, r * 1.0, t.random, 0.03, 12))
  for (const [ring, k] of [1, 0.72, 0.46, 0.24].entries())
    for (let i = 0; i < 7 - ring; i++) {
      // Rings hold 7, 6, 5 and 4 leaves, and each is turned by a further 0.6 so that leaves don't
      // line up with those underneath.
      const angle = (i / (7 - ring)) * Math.PI * 2 + ring * 0.6
      const [lx, ly] = [x + Math.cos(angle) * r * k * 0.5, y + Math.sin(angle) * r * k * 0.5]
      // Leaves brighten from 0.32 outside to 0.8 at the heart. The cosine and sine part lightens
      // the upper left and darkens the lower right, by about 0.15 at most.
      const tone = 0.32 + ring * 0.16 - (Math.cos(angle) * 0.48 + Math.sin(angle) * 0.6) * 0.2
      // Depth grows by ring, then by leaf, with the half step for the leaf over its own shadow. In
      // ring 1, leaf 2 has its shadow at y + 1.02 and its face at y + 1.025, before the next
      // shadow at y + 1.03. So every leaf shades the one before it.
      t.add(
        y + ring + i * 0.01,
        colours(tone - 0.16),
        blob(lx + 2, ly + 3, r * k * 0.6, r * k * 0.6, t.random, 0.08, 9),
      )
      t.add(
        y + ring + i * 0.01 + 0.005,
        colours(tone + 0.08),
        blob(lx, ly, r * k * 0.56, r * k * 0.56, t.random, 0.08, 9),
      )
    }
}

/** The kitchen garden from above, where the snake goes shopping. */
export function kitchenGarden(): Picture {
  const p = field(225)
  floor(p, worlds.meadow.ground, 0.62)
  // Builds a bed from the outside in: shadow, wooden frame, light edge, soil. Each layer is
  // smaller than the last, which leaves a rim of 14 around the soil.
  const bed = (x: number, y: number, w: number, h: number) => {
    p.fill(rounded([x - 16, y - 14, w + 32, h + 32], 26), wood(0.16), { opacity: 0.8, move: [5, 8] })
    p.fill(rounded([x - 14, y - 14, w + 28, h + 28], 24), wood(0.66))
    p.line(rounded([x - 11, y - 11, w + 22, h + 22], 22), wood(0.94), 4, { opacity: 0.7 })
    surface(p, rounded([x, y, w, h], 16), [x, y, w, h], soil, {
      top: 0.5,
      bottom: 0.4,
      side: 0.1,
      touch: [30, 8],
    })
  }
  // The beds run off the picture and leave the area from 210 to 942 and from 110 to 1120 free,
  // apart from their frames.
  bed(-40, 30, 250, 1000)
  bed(942, 30, 250, 1000)
  bed(250, -40, 652, 150)
  bed(-40, 1120, 520, 180)
  bed(672, 1120, 520, 180)
  p.touches(t => {
    for (let i = 0; i < 6; i++) cabbage(t, 306 + i * 108, 44, 46, i % 2 ? sage : worlds.meadow.leaf)
    for (let i = 0; i < 4; i++) cabbage(t, 60 + i * 114, 1212, 54, i % 2 ? worlds.meadow.leaf : lilac)
    for (let i = 0; i < 4; i++)
      for (const dy of [-40, 36]) {
        // Shadow, root and greens take depths y, y + 1 and y + 2. Seven leaves at steps of 0.9 add
        // up to 6.3, about one full turn.
        const [x, y] = [732 + i * 110, 1206 + dy]
        t.add(y, carrot(0.2), blob(x + 3, y + 5, 24, 22, t.random, 0.04))
        t.add(y + 1, carrot(0.56), blob(x, y, 22, 20, t.random, 0.04))
        for (let k = 0; k < 7; k++)
          t.add(y + 2, worlds.meadow.leaf(0.4 + (k % 3) * 0.16), leaf(x, y, k * 0.9, 36, 13))
      }
    for (const x of [46, 150, 1000, 1104])
      for (let i = 0; i < 9; i++) {
        // Nine places from y 90 to 954: odd ones get a cabbage, even ones a clump of three
        // berries, each berry one depth above its leaves.
        const y = 90 + i * 108
        if (i % 2) cabbage(t, x, y, 40, worlds.meadow.leaf)
        else
          for (const [u, v] of [
            [-16, 0],
            [14, -12],
            [8, 16],
          ]) {
            t.add(y, worlds.meadow.leaf(0.4), rosette(x + u, y + v, 26, t.random, 6))
            ball(t, x + u, y + v, 13, 14, berry, y + 1)
          }
      }
    for (let i = 0; i < 60; i++)
      flower(t, t.random.between(220, 930), t.random.between(1340, 1430), 8, undefined, 2000)
  })
  paper(p, { shade: worlds.meadow.shade, foot: 0.14 })
  return p
}

/** The woodland garden: moss, ferns and toadstools around the board. */
export function woodland(): Picture {
  const p = field(226)
  const { lichtung } = worlds
  floor(p, lichtung.ground, 0.6)
  p.touches(t => {
    for (const [x, y, size] of border(p, 74)) {
      // Four equal chances: two for a fern, one for a rosette and one for a flower, so about half
      // the places become ferns.
      const kind = Math.floor(t.random() * 4)
      if (kind < 2)
        for (let i = 0; i < 6; i++)
          frond(t, x, y, (i / 6) * Math.PI * 2 + size, 84 * size, {
            ramp: lichtung.leaf,
            tone: 0.5,
            depth: y,
            bend: 0.3,
          })
      else if (kind === 2)
        t.add(y, lichtung.leaf(0.56 + t.random.wobble(0.2)), rosette(x, y, 42 * size, t.random, 8))
      else flower(t, x, y, 17 * size, undefined, y + 3)
    }
    for (const [x, y, h] of [
      [300, 1230, 96],
      [356, 1250, 60],
      [846, 1220, 104],
      [790, 1250, 58],
      [560, 1350, 70],
      [60, 500, 90],
      [1090, 620, 90],
    ])
      mushroom(t, x, y, h, { depth: 3000 + y, ramp: h > 80 ? rose : honey, dots: h > 65 })
  })
  paper(p, { shade: lichtung.shade, foot: 0.2 })
  return p
}

/** The beach garden: sand, shells and the first shallow water. */
export function beach(): Picture {
  const p = field(227)
  const { bucht } = worlds
  floor(p, bucht.ground, 0.66, [60, 7])
  // Thirteen points at steps of 96 reach exactly from 0 to 1152. That lets the sea close its shape
  // straight down the right edge, and the foam built from the same curve sits right on the
  // waterline.
  const line = (y: number) =>
    Array.from({ length: 13 }, (_, i): Point => [i * 96, y + Math.sin(i * 1.3) * 16])
  const sea = `${smooth(line(1290))}V1440H0Z`
  p.fill(sea, bucht.earth(0.1), { opacity: 0.4, move: [0, -16] })
  surface(p, sea, [0, 1270, 1152, 180], aqua, { top: 0.84, bottom: 0.56, side: 0, touch: [90, 6] })
  p.line(smooth(line(1290)), '#fdfdf2', 15, { opacity: 0.9 })
  p.line(smooth(line(1322)), '#fdfdf2', 5, { opacity: 0.6 })
  const shell = (x: number, y: number, r: number, turn: number, colours: Ramp) =>
    p.group({ turn: [turn, x, y] }, () => {
      const fan = `M${at(x, y + r * 0.8)}L${at(x - r, y - r * 0.1)}Q${at(x - r * 0.9, y - r)} ${at(x, y - r)}Q${at(x + r * 0.9, y - r)} ${at(x + r, y - r * 0.1)}Z`
      p.fill(fan, bucht.shade, { opacity: 0.4, move: [4, 6] })
      p.fill(fan, colours(0.7))
      for (const u of [-0.6, -0.2, 0.2, 0.6])
        p.line(`M${at(x, y + r * 0.7)}L${at(x + u * r * 1.2, y - r * 0.8)}`, colours(0.3), r * 0.07, {
          opacity: 0.7,
        })
    })
  const starfish = (x: number, y: number, r: number) => {
    p.fill(starPath(x + 4, y + 6, r), bucht.shade, { opacity: 0.4 })
    // The thick stroke along the outline fattens the arms; the fills after it cover its inner
    // half.
    p.line(starPath(x, y, r), carrot(0.5), r * 0.36)
    p.fill(starPath(x, y, r), carrot(0.56))
    p.fill(starPath(x - 2, y - 3, r * 0.5), carrot(0.84))
  }
  const treasures = [rose, linen, lilac, honey]
  for (const [x, y, size] of border(p, 46)) {
    // Keeps shells off the water. The largest is about 26 in radius, so it ends near 1256, while
    // the waterline never rises above 1274.
    if (y > 1230) continue
    if (p.random() < 0.7) shell(x, y, 22 * size, p.random.wobble(70), p.random.pick(treasures))
    else p.fill(blob(x, y, 12, 9, p.random, 0.1), bucht.earth(0.2))
  }
  starfish(320, 1180, 40)
  starfish(856, 1220, 32)
  starfish(1060, 420, 36)
  shell(430, 1226, 42, -16, rose)
  shell(742, 1170, 46, 14, lilac)
  // Palm leaves reach in at the corners
  p.touches(t => {
    // The third number is the angle of the first frond, and four fronds fan out from it over 1.08.
    // The roots lie outside the picture so that no cut stems show.
    for (const [x, y, from] of [
      [-30, -30, 0.2],
      [1182, -30, 1.8],
      [-40, 1000, -0.5],
      [1192, 1000, 2.6],
    ])
      for (let i = 0; i < 4; i++)
        frond(t, x, y, from + i * 0.36, 340, {
          ramp: bucht.leaf,
          tone: 0.5,
          depth: i,
          bend: 0.2,
          leaflet: 0.26,
        })
  })
  paper(p, { shade: bucht.shade, foot: 0.1 })
  return p
}

/** The star garden: night-blue moss, crystals and moon flowers. */
export function moonGarden(): Picture {
  const p = field(228)
  const night = ramp('#1f2350', '#323a74', '#4d5a98', '#7a86bc', '#b4bce0')
  floor(p, night, 0.4)
  // The places are drawn anew for the rosettes below, so stars and plants don't share their spots.
  for (const [x, y, size] of border(p, 70)) {
    p.glow(x, y, 34 * size, 34 * size, '#cfd8ff', 0.4)
    p.fill(starPath(x, y, 10 * size), '#fff4cc', { opacity: 0.9 })
  }
  p.touches(t => {
    for (const [x, y, size] of border(p, 60))
      t.add(y, night(0.46 + t.random.wobble(0.2)), rosette(x, y, 40 * size, t.random, 8))
    const gems: readonly Ramp[] = [aqua, lilac, azure]
    for (const [x, y, h] of [
      [300, 1240, 150],
      [860, 1250, 160],
      [580, 1380, 100],
      [80, 460, 150],
      [1080, 560, 150],
      [90, 960, 130],
      [1070, 1000, 130],
    ]) {
      // The two side crystals are shorter and lean outwards; the full-sized one comes last and
      // gets the highest depth, in front. For h 150 they are 99, 105 and 150 high, the outer ones
      // 51 from the centre.
      for (const [i, [dx, k, lean]] of [
        [-0.34, 0.66, -0.24],
        [0.34, 0.7, 0.24],
        [0, 1, 0.02],
      ].entries())
        crystal(t, x + dx * h, y, h * k, h * 0.26, gems[i], lean, 3000 + y + i)
      // With 3010 against at most 3002 for its crystals, the rock covers their feet.
      rock(t, x, y + h * 0.12, h * 1.1, h * 0.3, { ramp: night, depth: 3010 + y })
    }
  })
  paper(p, { shade: '#171a40', foot: 0.24, grain: 0.16 })
  return p
}

/** The playroom from above: a soft carpet, cushions all around, nests with eggs. */
export function playroom(): Picture {
  const p = field(229)
  const carpet = ramp('#4f8a72', '#74ac90', '#9dcbb0', '#c6e4cd', '#f0f9ea')
  floor(p, carpet, 0.56, [20, 7])
  for (let row = 0; row < 15; row++)
    for (let i = 0; i < 12; i++)
      p.fill(blob(i * 100 + (row % 2) * 50, row * 100 + 20, 9, 9, p.random, 0.05), carpet(0.9), {
        opacity: 0.5,
      })
  const colours: readonly Ramp[] = [rose, honey, lilac, azure, carrot]
  const cushion = (x: number, y: number, s: number, turn: number, cloth: Ramp) =>
    p.group({ turn: [turn, x, y] }, () => {
      p.fill(rounded([x - s / 2, y - s / 2, s, s], s * 0.3), '#2f5a4c', {
        opacity: 0.36,
        move: [8, 12],
        blur: 5,
      })
      pad(p, [x - s / 2, y - s / 2, s, s], cloth, { tone: 0.62 })
      p.fill(blob(x, y, s * 0.07, s * 0.07, p.random, 0.02), cloth(0.14))
    })
  for (let i = 0; i < 6; i++)
    cushion(236 + i * 136, 26 + (i % 2) * 18, 138, p.random.wobble(16), colours[i % 5])
  for (let i = 0; i < 7; i++) {
    // Left and right start two colours apart, so a pair never matches: at i = 0 lilac faces
    // carrot. The alternating 20 makes both columns zigzag as mirror images.
    cushion(24 + (i % 2) * 20, 190 + i * 150, 150, p.random.wobble(16), colours[(i + 2) % 5])
    cushion(1128 - (i % 2) * 20, 190 + i * 150, 150, p.random.wobble(16), colours[(i + 4) % 5])
  }
  for (let i = 0; i < 6; i++)
    cushion(226 + i * 140, 1410 - (i % 2) * 20, 150, p.random.wobble(16), colours[(i + 3) % 5])
  // Two nests with eggs that wait for their serve
  for (const [x, eggs] of [
    [330, [rose, azure, honey]],
    [822, [lilac, sage, rose]],
  ] as const) {
    const y = 1254
    p.glow(x + 8, y + 14, 124, 84, '#2f5a4c', 0.5)
    p.touches(t => {
      for (let i = 0; i < 190; i++) {
        const angle = t.random() * Math.PI * 2
        const out = t.random.between(0.66, 1)
        const tone = 0.5 - Math.cos(angle) * 0.14 - Math.sin(angle) * 0.16 + t.random.wobble(0.2)
        // Rounding leaves two layers: straws from 0.875 outwards get depth 4 and lie over the
        // inner ones at 3. Each straw follows the rim, a quarter turn from its angle, with a
        // little disorder.
        t.add(
          Math.round(out * 4),
          honey(tone),
          stroke(
            x + Math.cos(angle) * 96 * out,
            y + Math.sin(angle) * 62 * out,
            angle + Math.PI / 2 + t.random.wobble(0.4),
            56,
            7,
          ),
        )
      }
    })
    p.fill(blob(x, y, 66, 40, p.random, 0.03), wood(0.2), { opacity: 0.7 })
    // A batch of its own, because the dark hollow has to lie over the straw but under the eggs.
    // The third egg sits lower and has the highest depth, so it overlaps the other two.
    p.touches(t => {
      for (const [i, dx] of [-34, 34, 0].entries())
        ball(t, x + dx, y + (i === 2 ? 8 : -8), 27, 34, eggs[i], i * 3)
    })
  }
  paper(p, { shade: '#3f6e5c', foot: 0.12 })
  return p
}
