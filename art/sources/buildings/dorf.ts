/*
 * Paints the winter village's buildings, each as a 512 by 512 Picture. Helpers for snow, icicles,
 * logs, gables, roofs and lamps do the shared work, and the building functions place them by fixed
 * coordinates together with the fittings. Order of calls is the main rule: later paint covers
 * earlier paint, so a building goes from back to front and ends with the snow at its foot. Inside
 * one `touches` call the first number given to `add` ranks the touches instead. The exported table
 * holds functions that paint when called, with one per level for the stores.
 */
import {
  aqua,
  arched,
  at,
  azure,
  type Box,
  ball,
  beam,
  berry,
  blob,
  boards,
  clamp,
  drift,
  fir,
  honey,
  iron,
  lerp,
  light,
  linen,
  masonry,
  n,
  Picture,
  type Point,
  pane,
  polygon,
  type Ramp,
  ramp,
  rounded,
  sage,
  snow,
  soil,
  stones,
  worlds,
} from '../../kit'
import {
  awning,
  barrel,
  bench,
  bucket,
  crate,
  entrance,
  FRUIT,
  flame,
  fruits,
  jars,
  lantern,
  pans,
  pot,
  sack,
  signBoard,
  slide,
  star,
  steam,
  tools,
  wellRing,
} from './fittings'
import { bulge, inside } from './forms'

const pine = ramp('#4d3530', '#74503f', '#9f7354', '#c99d73', '#efcf9f')
const dark = ramp('#3c2f34', '#594145', '#7d5d55', '#a5826e', '#d3b394')
const red = ramp('#742f3c', '#a1464b', '#c76a61', '#e4988a', '#f9cdb9')
const frost = ramp('#6d8db4', '#8eadcb', '#b3cde0', '#d6e6ee', '#f7fbf8')
const granite = ramp('#626a80', '#858da0', '#abb2bf', '#cfd4da', '#eeefec')

/** Snow that lies along a line: soft lumps, blue below, cream on top. */
function snowOn(p: Picture, line: readonly Point[], thick: number) {
  // All lumps of the line go into one `touches` call, so the four ranks hold for the whole line.
  // With a call per lump, the blue underside of one would cover the cream top of the lump before
  // it.
  p.touches(t => {
    const { random } = t
    // Every pair of neighbouring points makes one stretch, so a line with fewer than two points
    // draws nothing.
    for (let k = 0; k < line.length - 1; k++) {
      const [a, b] = [line[k], line[k + 1]]
      const length = Math.hypot(b[0] - a[0], b[1] - a[1])
      // Lumps stand about 0.55 of the thickness apart, closer than their own radius, so they merge
      // into one mass. From x 172 to 340 at thickness 8 that is 168 / 4.4, so 38 steps and 39
      // lumps. The minimum of 1 keeps `u` from dividing by zero when both points coincide.
      const steps = Math.max(1, Math.round(length / (thick * 0.55)))
      for (let i = 0; i <= steps; i++) {
        const u = i / steps
        // The swell follows the distance walked along the stretch and not the true x, so steep
        // lines and lines drawn from right to left vary just as much. The small wobble is added on
        // top.
        const r = thick * (0.62 + drift((a[0] + u * length) / 40, k, 9) * 0.3 + random.wobble(0.05))
        const [x, y] = [lerp(a[0], b[0], u), lerp(a[1], b[1], u)]
        // The shadow layer is shifted right and down, while the two brightest move left and up.
        // That puts the light at the upper left, as in the other helpers here.
        t.add(0, snow(0.16), blob(x + 2, y + r * 0.42, r * 1.04, r * 0.92, random, 0.03))
        t.add(1, snow(0.56), blob(x, y + r * 0.12, r * 1.02, r * 0.9, random, 0.03))
        t.add(2, snow(0.8), blob(x - r * 0.1, y - r * 0.14, r * 0.92, r * 0.7, random, 0.04))
        t.add(3, snow(0.98), blob(x - r * 0.18, y - r * 0.36, r * 0.72, r * 0.42, random, 0.05))
      }
    }
  })
}

/**
 * The number of icicles depends on the horizontal distance alone: 42 across at size 20 gives 42 /
 * 18, so 2. A vertical line gets none. The callers paint their snow afterwards, which hides the
 * blunt upper ends that begin 3 above the line.
 */
function icicles(p: Picture, [x1, y1]: Point, [x2, y2]: Point, size: number) {
  p.touches(t => {
    const count = Math.round(Math.abs(x2 - x1) / (size * 0.9))
    for (let i = 0; i < count; i++) {
      // Each icicle keeps to the middle of its own slot and strays by a part of it, so the spacing
      // looks natural without leaving large holes.
      const u = (i + 0.5 + t.random.wobble(0.3)) / count
      const [x, y] = [lerp(x1, x2, u), lerp(y1, y2, u)]
      const h = size * t.random.between(0.5, 1.5)
      t.add(0, frost(0.36), `M${at(x - size * 0.17, y - 3)}h${n(size * 0.36)}L${at(x + 1, y + h)}Z`)
      t.add(1, frost(0.9), `M${at(x - size * 0.15, y - 3)}h${n(size * 0.2)}L${at(x, y + h * 0.9)}Z`)
    }
  })
}

/** Drifts of snow and little firs at the foot. */
function rooted(p: Picture, feet: readonly Point[], foot: number, firs = true) {
  // A foot is a pair of x and radius, not a point; `foot` is the height of the ground they all
  // share.
  p.touches(t => {
    const { random } = t
    // The loose patches reach 8 beyond the outermost feet. With no feet the bounds become infinite
    // the wrong way round, so the loop below does not run and nothing is drawn.
    const [from, to] = [Math.min(...feet.map(([x]) => x)) - 8, Math.max(...feet.map(([x]) => x)) + 8]
    // Only a drift with a radius above 20 gets a fir: in `haus` the feet of 25 and 22 have one,
    // those of 18 and 17 do not. Depth 0 keeps the tree below the snow, which starts at rank 30.
    if (firs) for (const [x, r] of feet) if (r > 20) fir(t, x, foot + 2, r * 3, r * 2, { tiers: 4, depth: 0 })
    // Each foot becomes three flat lumps, two smaller ones at the sides and the full one in the
    // middle. For radius 25 the middle lump is 25 by 9.
    for (const [x, r] of feet)
      for (const [dx, k] of [
        [-0.6, 0.72],
        [0.62, 0.76],
        [0, 1],
      ]) {
        const [rx, ry] = [r * k, r * 0.36 * k]
        t.add(30, snow(0.34), blob(x + dx * r + 2, foot + 4 - ry * 0.3, rx, ry, random, 0.04))
        t.add(31, snow(0.7), blob(x + dx * r, foot + 1 - ry * 0.4, rx * 0.96, ry * 0.9, random, 0.04))
        t.add(
          32,
          snow(0.97),
          blob(x + dx * r - rx * 0.2, foot - 1 - ry * 0.7, rx * 0.62, ry * 0.45, random, 0.05),
        )
      }
    // One low patch for every 16 of width ties the drifts together. In `haus` the span runs from
    // 62 to 452, so 390 / 16 gives 25 patches.
    for (let i = 0; i < (to - from) / 16; i++) {
      const x = random.between(from, to)
      t.add(
        33,
        snow(random.between(0.66, 0.9)),
        blob(x, foot + 3, random.between(12, 24), random.between(3, 4.6), random),
      )
    }
  })
}

/** Round logs, one on the other, with their cut ends at the corners. */
function logs(p: Picture, [x, y, w, h]: Box, rows: number, ramp: Ramp = pine, clip?: string, ends = true) {
  // The row count sets how thick a log is, so it has to change with the height of the wall. The
  // house walls come out near 20: 380 / 19 in `haus`, 226 / 11 in `shop`.
  const high = h / rows
  // Only the long logs are clipped. The cut ends are painted outside this group, so a wall with a
  // slanting clip should pass `ends` as false, as `haus` does.
  p.group(clip ? { clip } : {}, () => {
    for (let i = 0; i < rows; i++) {
      const level = y + high * (i + 0.5)
      // Each log is 8 percent thicker than its row, so neighbours overlap and no gap shows the
      // ground between them.
      beam(p, [x, level], [x + w, level], high * 1.08, { ramp, tone: 0.6 + p.random.wobble(0.03), grain: 4 })
    }
  })
  if (!ends) return
  for (const end of [x + 2, x + w - 2])
    for (let i = 0; i < rows; i++) {
      const level = y + high * (i + 0.5)
      p.fill(blob(end + 1, level + 1, high * 0.54, high * 0.54, p.random, 0.03), ramp(0.14))
      // The test is true for the right-hand end, which gets the darker tone because the light
      // comes from the left. It tells the ends apart as long as the wall is wider than 11.
      p.fill(
        blob(end - 0.5, level - 0.5, high * 0.44, high * 0.44, p.random, 0.03),
        ramp(end > x + 9 ? 0.74 : 0.88),
      )
      p.line(blob(end - 0.5, level - 0.5, high * 0.22, high * 0.22, p.random, 0.03), ramp(0.48), 1.6)
    }
}

/** A steep gable towards us: its barge boards, the thick snow on them, icicles at the ends. */
function gable(p: Picture, [x, apex, half, eaves]: Box, paint: Ramp = red, thick = 30, open = false) {
  // The box is read as middle x, apex y, half width and eaves y, not as x, y, width and height. An
  // open gable skips these shadows, since at the well there is no wall behind the boards to catch
  // them. They come first so that the boards cover their upper edge.
  for (const side of open ? [] : [-1, 1]) {
    const end: Point = [x + side * half, eaves]
    p.fill(
      polygon([
        [x, apex + 20],
        [end[0] - side * 8, eaves + 6],
        [end[0] - side * 46, eaves + 22],
        [x, apex + 84],
      ]),
      '#2f2a48',
      { opacity: 0.34, blur: 4 },
    )
  }
  // The right board is painted first and the lighter left one over it. Both start 5 past the
  // middle, so they cross at the apex and leave no notch.
  for (const side of [1, -1]) {
    const end: Point = [x + side * half, eaves]
    beam(p, [x - side * 5, apex + 4], end, 27, { ramp: paint, tone: side < 0 ? 0.58 : 0.4 })
    p.touches(t => {
      // Eight dots sit at the ninths of the board, which keeps them clear of the apex and of the
      // eaves.
      for (let i = 1; i < 9; i++) {
        const u = i / 9
        const [cx, cy] = [lerp(x, end[0], u), lerp(apex + 6, eaves + 2, u)]
        t.add(0, linen(side < 0 ? 0.9 : 0.66), blob(cx, cy + 3, 4.6, 4.6, t.random, 0.02, 8))
      }
    })
  }
  icicles(p, [x - half + 4, eaves + 10], [x - half + 46, eaves - 30], 20)
  icicles(p, [x + half - 46, eaves - 30], [x + half - 4, eaves + 10], 20)
  // The snow has to lie on top of the board, so its line is raised by most of its thickness. At
  // thickness 27 the lift is 16.74, which takes an apex of 84 to about 67; at the eaves only 0.7
  // of it is used.
  const lift = thick * 0.62
  snowOn(
    p,
    [
      [x + half + 5, eaves - lift * 0.7],
      [x + 2, apex - lift],
    ],
    thick,
  )
  snowOn(
    p,
    [
      [x - half - 5, eaves - lift * 0.7],
      [x - 2, apex - lift],
    ],
    thick,
  )
}

/** A roof that slopes towards us, deep under snow. */
function snowRoof(p: Picture, [x, top, half, eaves]: Box, ridge = 0.8, thick = 26) {
  // The box holds middle x, top, half width and eaves, as in `gable`. `ridge` is the share of the
  // half width that the top keeps: half 214 at 0.72 makes a top edge reaching 154 to either side.
  // The curves let the sides swell and the lower edge hang.
  const shape = `M${at(x - half * ridge, top)}Q${at(x, top - thick * 0.7)} ${at(x + half * ridge, top)}Q${at(x + half * 0.94, lerp(top, eaves, 0.5))} ${at(x + half, eaves)}Q${at(x, eaves + thick * 0.5)} ${at(x - half, eaves)}Q${at(x - half * 0.94, lerp(top, eaves, 0.5))} ${at(x - half * ridge, top)}Z`
  // The eaves beam and the icicles come before the snow, which then covers the beam's upper edge
  // and the roots of the icicles.
  beam(p, [x - half + 6, eaves + 6], [x + half - 6, eaves + 6], 15, { ramp: dark, tone: 0.4 })
  icicles(p, [x - half + 8, eaves + 14], [x + half - 8, eaves + 14], 17)
  bulge(p, shape, [x, lerp(top, eaves, 0.62), half * 1.05, (eaves - top) * 0.9], snow, {
    tone: 0.64,
    contrast: 0.5,
    touch: [46, 7],
    bow: 0.35,
  })
  snowOn(
    p,
    [
      [x + half - 5, eaves],
      [x - half + 5, eaves],
    ],
    thick,
  )
}

/** Small coloured lamps on a cord that follows the points. */
function lamps(p: Picture, points: readonly Point[], sag = 16) {
  const colours = [honey, berry, aqua, honey, sage]
  for (let k = 0; k < points.length - 1; k++) {
    const [a, b] = [points[k], points[k + 1]]
    // The cord is a quadratic curve whose control point lies twice the sag below the middle, so
    // the curve itself drops by exactly the sag. The sine used for the lamps has the same depth:
    // at sag 10 both reach 10 in the middle, and a quarter of the way along they are 7.5 and 7.1.
    // Change both together or the lamps leave their cord.
    const on = (u: number): Point => [lerp(a[0], b[0], u), lerp(a[1], b[1], u) + Math.sin(u * Math.PI) * sag]
    p.line(`M${at(...a)}Q${at((a[0] + b[0]) / 2, (a[1] + b[1]) / 2 + sag * 2)} ${at(...b)}`, '#3d4a5c', 2.2)
    // About one lamp for every 26 of length, and at least two. The first cord in `haus` is 92.5
    // long, which gives 4. Because lamps sit at the middle of their slots, none lands on a joint
    // between two stretches.
    const count = Math.max(2, Math.round(Math.hypot(b[0] - a[0], b[1] - a[1]) / 26))
    p.touches(t => {
      for (let i = 0; i < count; i++) {
        const [x, y] = on((i + 0.5) / count)
        // Adding the stretch number shifts the colours, so each stretch of a long cord begins with
        // a different entry of the list.
        ball(t, x, y + 6, 6.6, 7.6, colours[(i + k) % colours.length], i)
      }
    })
  }
}

/**
 * The tufts alternate between ranks 0 and 1, and since 22 is even the ring closes without two
 * equal ranks side by side. Berries lie above them at rank 3 and the bow above everything at rank
 * 4.
 */
function wreath(p: Picture, x: number, y: number, r: number) {
  p.touches(t => {
    for (let i = 0; i < 22; i++) {
      const a = (i / 22) * Math.PI * 2
      const [cx, cy] = [x + Math.cos(a) * r, y + Math.sin(a) * r]
      // The tone depends on the angle: about 0.78 at the upper left and 0.22 at the lower right,
      // so the ring looks round.
      t.add(
        i % 2,
        worlds.dorf.leaf(0.5 - Math.cos(a) * 0.2 - Math.sin(a) * 0.2),
        blob(cx, cy, r * 0.34, r * 0.32, t.random, 0.16, 9),
      )
      if (i % 4 === 0) t.add(3, berry(0.6), blob(cx, cy, r * 0.14, r * 0.14, t.random, 0.03, 8))
    }
    t.add(
      4,
      red(0.5),
      `M${at(x, y + r)}l${n(-r * 0.5)} ${n(-r * 0.24)}v${n(r * 0.6)}zM${at(x, y + r)}l${n(r * 0.5)} ${n(-r * 0.24)}v${n(r * 0.6)}z`,
    )
  })
}

/**
 * Courses and stones follow from the size: 42 by 110 gives 6 courses of 3 stones, and never fewer
 * than 2 to a course. The two cap stones meet in the middle and stick out 6 on either side, with
 * their snow 15 above the top of the shaft.
 */
function chimney(p: Picture, [x, y, w, h]: Box) {
  masonry(p, [x, y, w, h], Math.round(h / 17), Math.max(2, Math.round(w / 16)), granite)
  stones(
    p,
    [
      [x - 6, y - 12, w / 2 + 6, 16, 0.1],
      [x + w / 2, y - 12, w / 2 + 6, 16, -0.04],
    ],
    granite,
  )
  snowOn(
    p,
    [
      [x - 2, y - 15],
      [x + w + 2, y - 15],
    ],
    13,
  )
}

/**
 * The chimney goes first so that the roof and its snow close over its foot. Walls, balcony,
 * windows and door follow, then the gable, and last the lamps and the snow on the ground.
 */
function haus(): Picture {
  const p = new Picture(512, 512, 321)
  chimney(p, [356, 110, 42, 110])
  // This outline shares its apex at (256, 84) with the `gable` call below, whose half width of 188
  // overhangs the wall's 164 by 24. Move the two together.
  const front = polygon([
    [92, 460],
    [92, 270],
    [256, 84],
    [420, 270],
    [420, 460],
  ])
  logs(p, [84, 80, 344, 380], 19, pine, front, false)
  // The corner posts finish the edges of the wall, because the logs were drawn without their cut
  // ends.
  for (const x of [96, 416]) beam(p, [x, 280], [x, 452], 17, { ramp: dark, tone: x < 200 ? 0.6 : 0.42 })
  // The shadow of the roof is 60 deep at the walls and 76 under the apex. It is painted before the
  // windows and the balcony so that it darkens only the logs.
  p.fill(
    polygon([
      [92, 270],
      [256, 84],
      [420, 270],
      [420, 330],
      [256, 160],
      [92, 330],
    ]),
    '#2f2a48',
    { opacity: 0.36, blur: 6 },
  )
  // The balcony under the roof
  pane(p, [230, 188, 52, 54], { ramp: linen, round: true, sill: false })
  boards(p, [174, 246, 164, 42], 10, red, { top: 0.56, bottom: 0.44 })
  beam(p, [164, 244], [348, 244], 11, { ramp: dark, tone: 0.72 })
  beam(p, [164, 291], [348, 291], 12, { ramp: dark, tone: 0.5 })
  snowOn(
    p,
    [
      [172, 239],
      [340, 239],
    ],
    8,
  )
  for (const x of [214, 256, 298])
    p.fill(`M${x} 277q-11 -8 -7 -14q4 -4 7 2q3 -6 7 -2q4 6 -7 14z`, linen(0.92))
  // The two windows mirror each other around x 256. With x 122 the pane covers 122 to 170 and its
  // shutters 102 to 120 and 172 to 190, leaving 2 between shutter and pane.
  for (const x of [122, 342]) {
    for (const side of [-1, 1])
      boards(p, [x + 24 + side * 35 - 9, 334, 18, 58], 2, red, { top: 0.6 - side * 0.05, bottom: 0.48 })
    pane(p, [x, 336, 48, 54], { ramp: linen })
    snowOn(
      p,
      [
        [x - 4, 392],
        [x + 52, 392],
      ],
      8,
    )
  }
  entrance(p, [210, 314, 90, 144], red, granite)
  // The wreath hangs on the door, so it must follow `entrance`; its x of 255 is the middle of the
  // door box.
  wreath(p, 255, 366, 17)
  stones(p, [[184, 459, 142, 13, 0.12]], granite)
  stones(
    p,
    [
      [92, 442, 44, 20],
      [134, 444, 44, 18],
      [334, 444, 44, 18],
      [376, 442, 46, 20],
    ],
    granite,
  )
  gable(p, [256, 84, 188, 290], red, 27)
  lamps(
    p,
    [
      [74, 286],
      [166, 296],
    ],
    10,
  )
  lamps(
    p,
    [
      [346, 296],
      [438, 286],
    ],
    10,
  )
  rooted(
    p,
    [
      [70, 25],
      [444, 22],
      [140, 18],
      [380, 17],
    ],
    465,
  )
  return p
}

function shop(): Picture {
  const p = new Picture(512, 512, 331)
  const foot = 462
  logs(p, [92, 236, 328, foot - 236], 11)
  // The opening is given twice, as a path and as a box, and both must describe the same rectangle:
  // 118 + 276 is 394 and 300 + 102 is 402.
  const hole = 'M118 300H394V402H118Z'
  inside(p, hole, [118, 300, 276, 102], 0.65)
  jars(p, 124, 366, 264, dark, [berry, linen, honey, red, sage])
  // Gingerbread hearts hang over the counter
  for (const [i, x] of [158, 206, 306, 354].entries()) {
    p.line(`M${x} 304V320`, linen(0.5), 2)
    p.fill(`M${x} 350q-23 -17 -16 -29q8 -8 16 4q8 -12 16 -4q7 12 -16 29z`, i % 2 ? red(0.4) : pine(0.36))
    p.line(`M${x} 344q-17 -13 -12 -21q7 -5 12 5q5 -10 12 -5q5 8 -12 21z`, linen(0.95), 2.6)
  }
  lantern(p, 256, 318, 24)
  // The shade under the awning fades out between y 262 and 326. It lies over the hanging goods, so
  // it has to come after them and before the awning.
  p.fill(
    'M96 256H416V330H96Z',
    p.linear(
      [
        [0, '#2f2a48', 0.55],
        [1, '#2f2a48', 0],
      ],
      [0, 262],
      [0, 326],
    ),
  )
  awning(p, [88, 262, 336, 36], red, 11)
  boards(p, [100, 404, 312, 58], 12, dark, { top: 0.66, bottom: 0.5 })
  for (const x of [150, 256, 362]) {
    p.fill(star(x + 1, 435, 15), dark(0.2))
    p.fill(star(x, 433, 14), honey(0.84))
  }
  // The fruit is painted before the counter beam, which covers the undersides and makes the row
  // seem to lie behind the edge. A width of 280 at 19 each holds 14.
  fruits(p, 116, 397, 280, [red, honey, linen, berry, sage], 19)
  beam(p, [88, 399], [424, 399], 16, { ramp: pine, tone: 0.76 })
  snowRoof(p, [256, 126, 214, 252], 0.72)
  // The sign hangs in front of the roof and therefore follows it. It is 50 high around y 180, so
  // its top edge is at 155 and the snow line after it at 154.
  signBoard(p, 256, 180, 168, 50)
  snowOn(
    p,
    [
      [178, 154],
      [334, 154],
    ],
    9,
  )
  lamps(
    p,
    [
      [56, 270],
      [156, 276],
      [256, 276],
      [356, 276],
      [456, 270],
    ],
    9,
  )
  rooted(
    p,
    [
      [74, 23],
      [440, 24],
    ],
    foot + 2,
  )
  return p
}

function kueche(): Picture {
  const p = new Picture(512, 512, 341)
  const foot = 460
  // Half of the kitchen is its huge stone hearth
  logs(p, [230, 258, 190, foot - 258], 10)
  inside(p, 'M246 296H408V406H246Z', [246, 296, 162, 110], 0.6)
  pans(p, 252, 306, 150, dark)
  boards(p, [238, 406, 176, 54], 8, dark, { top: 0.64, bottom: 0.48 })
  fruits(p, 314, 398, 92, [red, honey, sage], 22)
  pot(p, 276, 366, 24, red)
  steam(p, 276, 358, 36)
  beam(p, [232, 402], [426, 402], 15, { ramp: pine, tone: 0.78 })
  // This roof starts at x 180 and reaches behind the hearth, which extends to 254. Painting the
  // hearth later is what puts its chimney in front of the roof.
  snowRoof(p, [326, 168, 146, 264], 0.84)
  const hearth = polygon([
    [72, 460],
    [84, 276],
    [116, 218],
    [120, 66],
    [206, 66],
    [210, 218],
    [242, 276],
    [254, 460],
  ])
  p.fill(hearth, granite(0.1))
  // The masonry box is a little larger than the outline on all sides and the clip trims it to
  // shape. The dark fill beneath shows through between the stones as joints.
  p.group({ clip: hearth }, () => masonry(p, [66, 62, 196, 400], 20, 8, granite))
  p.fill(
    polygon([
      [190, 66],
      [206, 66],
      [210, 218],
      [242, 276],
      [254, 460],
      [214, 460],
    ]),
    '#3a3660',
    { opacity: 0.28, blur: 5 },
  )
  const fire = arched([108, 330, 110, 130])
  p.line(fire, granite(0.85), 15)
  inside(p, fire, [108, 330, 110, 130], 0.9)
  p.glow(163, 434, 54, 40, '#ffb45c', 0.9)
  // Two logs cross on the hearth: the ends differ by 2.8 up or down from 452. They lie over the
  // glow and under the flame.
  for (const a of [-0.2, 0.2]) beam(p, [130, 452 + a * 14], [196, 452 - a * 14], 9, { ramp: dark, tone: 0.4 })
  flame(p, 162, 452, 40)
  p.line('M163 340V382', iron(0.4), 4)
  // The pot comes after flame and hook because it hangs in front of both. Its body ends 29 below
  // the rim, at 413, just where the flame with its base at 452 and height of 40 has its tip.
  pot(p, 163, 384, 25, iron, '#e9b56a')
  snowOn(
    p,
    [
      [78, 274],
      [114, 220],
    ],
    13,
  )
  snowOn(
    p,
    [
      [212, 220],
      [246, 270],
    ],
    12,
  )
  stones(
    p,
    [
      [108, 52, 32, 20, 0.1],
      [138, 50, 34, 21],
      [170, 52, 42, 20, -0.08],
    ],
    granite,
  )
  snowOn(
    p,
    [
      [114, 47],
      [208, 47],
    ],
    17,
  )
  rooted(
    p,
    [
      [70, 22],
      [440, 24],
    ],
    foot + 3,
  )
  return p
}

/** Square blocks of packed snow. */
function blocks(p: Picture, [x, y, w, h]: Box, rows: number, perRow: number) {
  // This dark ground is what shows in the gaps between the blocks, so the joints need no lines of
  // their own.
  p.fill(`M${at(x, y)}h${n(w)}v${n(h)}h${n(-w)}z`, frost(0.3))
  p.touches(t => {
    const high = h / rows
    for (let row = 0; row < rows; row++)
      for (let i = -1; i < perRow; i++) {
        // Even rows begin and end with half a block, odd rows hold whole ones, so the joints never
        // line up. With 4 blocks, row 0 starts with 0 to 0.125 and row 1 with 0 to 0.25. Starting
        // `i` at -1 supplies that first piece.
        const from = Math.max(0, (i + (row % 2) * 0.5 + 0.5) / perRow)
        const to = Math.min(1, (i + 1 + (row % 2) * 0.5 + 0.5) / perRow)
        // In odd rows the last piece runs from 1 to 1 after the limits are applied. Without this
        // test its width would turn negative once the joints are taken off.
        if (to - from < 0.1 / perRow) continue
        const box: Box = [x + from * w + 1.6, y + row * high + 1.4, (to - from) * w - 3.2, high - 3]
        // The wall darkens towards the right, from about 0.68 at the left edge to 0.44 at the
        // right, plus a little chance for each block.
        const tone = 0.68 - ((from + to) / 2) * 0.24 + t.random.wobble(0.07)
        t.add(1, frost(tone), rounded(box, 5))
        t.add(2, frost(tone + 0.2), rounded([box[0] + 2, box[1] + 1, box[2] - 5, high * 0.26], 3))
      }
  })
}

/** Blocks of snow in a wall with battlements. */
function rampart(p: Picture, [x, y, w, h]: Box, merlons: number) {
  blocks(p, [x, y, w, h], Math.round(h / 25), Math.max(2, Math.round(w / 40)))
  // Merlons and the gaps between them have the same width, and both ends of the wall carry a
  // merlon. Four merlons on 176 make 7 parts of about 25.1. At least one merlon is needed.
  const each = w / (merlons * 2 - 1)
  for (let i = 0; i < merlons; i++) {
    // A merlon starts 0.9 of its width above the wall and is 1.05 high, so it dips into the wall
    // and leaves no seam. One row of one block comes out as two halves.
    blocks(p, [x + i * each * 2, y - each * 0.9, each, each * 1.05], 1, 1)
    snowOn(
      p,
      [
        [x + i * each * 2 + 4, y - each * 0.95],
        [x + i * each * 2 + each - 4, y - each * 0.95],
      ],
      8,
    )
  }
  // The shade covers the right 40 percent, merlons included. It begins at opacity 0, so no edge
  // shows where it starts.
  p.fill(
    `M${at(x + w * 0.6, y - each)}H${n(x + w)}V${n(y + h)}H${n(x + w * 0.6)}Z`,
    p.linear(
      [
        [0, '#4a5c94', 0],
        [1, '#4a5c94', 0.3],
      ],
      [x + w * 0.6, 0],
      [x + w, 0],
    ),
  )
}

/**
 * `y` is the foot of the pole and `h` its height; the cloth is measured from the same `h`, so at
 * 84 it flies about 52 to the right. The second, paler shape lights only the upper part of the
 * cloth.
 */
function flag(p: Picture, x: number, y: number, h: number, paint: Ramp) {
  beam(p, [x, y], [x, y - h], 7, { ramp: pine, tone: 0.6 })
  p.fill(
    `M${at(x + 2, y - h + 2)}q${n(h * 0.3)} ${n(-h * 0.1)} ${n(h * 0.62)} ${n(h * 0.08)}l${n(-h * 0.14)} ${n(h * 0.2)}l${n(h * 0.14)} ${n(h * 0.2)}q${n(-h * 0.32)} ${n(-h * 0.1)} ${n(-h * 0.62)} ${n(h * 0.04)}z`,
    paint(0.5),
  )
  p.fill(
    `M${at(x + 2, y - h + 4)}q${n(h * 0.3)} ${n(-h * 0.1)} ${n(h * 0.5)} ${n(h * 0.06)}v${n(h * 0.12)}q${n(-h * 0.2)} ${n(-h * 0.08)} ${n(-h * 0.5)} ${n(0.02 * h)}z`,
    paint(0.78),
  )
}

function spiel(): Picture {
  const p = new Picture(512, 512, 351)
  const foot = 466
  // Flags and slide are painted before the walls, which cover where they begin. Each flag's x
  // falls within the middle merlon of its tower: 128 between 118 and 140, 306 between 299 and 315.
  // Shift them when a tower moves.
  flag(p, 128, 150, 84, red)
  flag(p, 306, 214, 76, aqua)
  slide(p, [330, 300], [458, 448], frost, aqua)
  // The low wall comes first and the two towers overlap its ends, so they stand in front of it.
  rampart(p, [160, 306, 176, 160], 4)
  rampart(p, [266, 238, 82, 228], 3)
  rampart(p, [74, 176, 110, 290], 3)
  for (const [x, y, w, h] of [
    [110, 220, 36, 46],
    [292, 274, 30, 38],
  ] as const) {
    p.line(arched([x, y, w, h]), frost(0.96), 9)
    p.fill(arched([x, y, w, h]), '#4a5a86')
    p.fill(arched([x + w * 0.3, y + 4, w * 0.6, h - 4]), '#6f86b4', { opacity: 0.6 })
  }
  const gate = arched([192, 372, 66, 94])
  // The fill covers the inner half of the 13 wide line, so only about 6.5 of pale rim remains
  // around the gate.
  p.line(gate, frost(0.98), 13)
  p.fill(gate, '#43527e')
  p.glow(226, 440, 40, 44, '#a9c4e4', 0.6)
  // A snowman keeps the gate
  p.touches(t => {
    ball(t, 394, 446, 25, 23, frost)
    ball(t, 394, 410, 17, 16, frost, 3)
    // Face, scarf and hat use ranks 10 to 13 to stay above the two balls. Both eyes are one path,
    // made by joining two strings.
    t.add(10, '#39455c', blob(388, 407, 2.2, 2.4, t.random, 0, 8) + blob(399, 407, 2.2, 2.4, t.random, 0, 8))
    t.add(11, '#ec9650', `M393 410l15 4l-15 3z`)
    t.add(12, red(0.5), `M378 421q16 9 32 0l2 8q-18 9 -36 0z`)
    t.add(12, red(0.4), `M404 425l10 22l-9 2l-8 -20z`)
    t.add(13, '#39455c', `M381 396h26v4h-26zM386 380h16v17h-16z`)
  })
  snowOn(
    p,
    [
      [80, 462],
      [180, 466],
    ],
    12,
  )
  rooted(
    p,
    [
      [66, 20],
      [346, 18],
    ],
    foot,
    false,
  )
  return p
}

function brunnen(): Picture {
  const p = new Picture(512, 512, 361)
  const foot = 458
  const rim = 334
  for (const side of [-1, 1])
    beam(p, [256 + side * 110, 200], [256 + side * 112, rim + 34], 21, {
      ramp: pine,
      tone: 0.56 - side * 0.1,
    })
  beam(p, [126, 244], [386, 244], 17, { ramp: pine, tone: 0.64 })
  // Ring, bucket and logs must keep this order: the bucket hangs in front of the water and the
  // logs close the front of the shaft.
  wellRing(p, 256, rim, 134, granite)
  bucket(p, 262, 248, 286, pine)
  // Logs stand around the shaft
  p.touches(t => {
    for (let i = 0; i < 13; i++) {
      // `u` runs from -1 to 1 across the front and is turned into an angle just short of a quarter
      // circle each way. The logs therefore crowd together and get narrower at the sides, 27 in
      // the middle and 18 at the edges, as on a round wall.
      const u = (i / 12) * 2 - 1
      const [x, y] = [256 + Math.sin(u * 1.45) * 134, rim + Math.cos(u * 1.45) * 34 - 4]
      const [w, low] = [27 - Math.abs(u) * 9, foot - 16 + Math.cos(u * 1.45) * 20]
      // The middle log ranks highest at 10 and the outer ones at 1, so each overlaps its neighbour
      // further out. The steps of 0.1 order shadow, body and highlight within a log.
      const depth = 10 - Math.abs(u) * 9
      const tone = 0.56 - u * 0.22
      t.add(depth, pine(tone - 0.3), `M${at(x - w / 2, y)}h${n(w)}V${n(low)}h${n(-w)}Z`)
      t.add(depth + 0.1, pine(tone), `M${at(x - w / 2 + 1, y)}h${n(w * 0.7)}V${n(low)}h${n(-w * 0.7)}Z`)
      t.add(depth + 0.2, pine(tone + 0.2), `M${at(x - w / 2 + 3, y)}h${n(w * 0.2)}V${n(low)}h${n(-w * 0.2)}Z`)
    }
  })
  for (const y of [372, 432]) {
    p.line(`M${126} ${y}Q256 ${y + 52} 386 ${y}`, iron(0.15), 10, { move: [0, 2] })
    p.line(`M${126} ${y}Q256 ${y + 52} 386 ${y}`, iron(0.55), 7)
  }
  icicles(p, [140, 352], [372, 352], 17)
  // Nine points trace the front of the rim: y is 330 at the ends and 362 in the middle, close to
  // the tops of the logs, which it covers.
  snowOn(
    p,
    Array.from({ length: 9 }, (_, i): Point => {
      const u = (i / 8) * 2 - 1
      return [256 + u * 132, rim - 4 + (1 - u * u) * 32]
    }),
    17,
  )
  gable(p, [256, 96, 164, 236], red, 27, true)
  lantern(p, 256, 196, 30)
  rooted(
    p,
    [
      [112, 22],
      [404, 24],
    ],
    foot + 6,
  )
  return p
}

/**
 * `x` is the middle and `size` about half the length. The runner is drawn twice: first dark and
 * slightly shifted as a shadow, then light again over the feet of the uprights. The foremost
 * upright stops at 0.6 because the runner starts to curl at 0.7.
 */
function sledge(p: Picture, x: number, foot: number, size: number, paint: Ramp) {
  p.line(
    `M${at(x - size, foot)}H${n(x + size * 0.7)}Q${at(x + size * 1.16, foot)} ${at(x + size * 1.06, foot - size * 0.44)}`,
    dark(0.2),
    9,
    { move: [1, 3] },
  )
  for (const dx of [-0.66, 0, 0.6])
    beam(p, [x + dx * size, foot - 3], [x + dx * size, foot - size * 0.36], 7, { ramp: pine, tone: 0.5 })
  p.line(
    `M${at(x - size, foot)}H${n(x + size * 0.7)}Q${at(x + size * 1.16, foot)} ${at(x + size * 1.06, foot - size * 0.44)}`,
    pine(0.76),
    7,
  )
  beam(p, [x - size, foot - size * 0.4], [x + size * 0.9, foot - size * 0.4], 12, { ramp: paint, tone: 0.56 })
  beam(p, [x - size * 0.96, foot - size * 0.52], [x + size * 0.86, foot - size * 0.52], 8, {
    ramp: pine,
    tone: 0.86,
  })
}

/**
 * `h` is the straight part and the curled tip adds 17 above it. `lean` moves only the upper end
 * sideways. The dark line is 2 wider and shifted, so it shows as an edge.
 */
function ski(p: Picture, x: number, foot: number, h: number, paint: Ramp, lean: number) {
  p.line(`M${at(x, foot)}L${at(x + lean, foot - h)}q${n(-2)} -12 8 -17`, dark(0.2), 13, { move: [2, 1] })
  p.line(`M${at(x, foot)}L${at(x + lean, foot - h)}q${n(-2)} -12 8 -17`, paint(0.5), 11)
  p.line(`M${at(x - 2, foot - 4)}L${at(x + lean - 2, foot - h)}`, paint(0.84), 3)
}

function werk(): Picture {
  const p = new Picture(512, 512, 371)
  const foot = 460
  logs(p, [84, 226, 330, foot - 226], 12)
  const hole = 'M112 282H388V460H112Z'
  inside(p, hole, [112, 282, 276, 178], 0.5)
  beam(p, [104, 280], [396, 280], 15, { ramp: dark, tone: 0.6 })
  tools(p, 136, 302, 0.95)
  bench(p, 126, 418, 248, foot, pine)
  // The sledge stands on the bench, so its foot at 404 belongs to the bench height of 418 and it
  // has to be painted after it.
  sledge(p, 244, 404, 72, red)
  snowRoof(p, [250, 118, 212, 236], 0.78)
  // The skis lean against the front of the house. Their tips rise past the eaves at 236, so they
  // must come after the roof.
  ski(p, 426, foot, 236, aqua, 14)
  ski(p, 450, foot, 226, red, 8)
  // A snow crystal is its sign
  p.fill(blob(250, 196, 35, 35, p.random, 0, 16), dark(0.2), { move: [2, 4], opacity: 0.6 })
  p.fill(blob(250, 196, 34, 34, p.random, 0, 16), red(0.46))
  // Six arms stand 60 degrees apart, the first pointing straight down to (250, 221). Each is 25
  // long and forks at 15 into two twigs, turned 0.7 radians to either side.
  for (let i = 0; i < 6; i++) {
    const a = (i / 6) * Math.PI * 2 + Math.PI / 2
    const tip: Point = [250 + Math.cos(a) * 25, 196 + Math.sin(a) * 25]
    p.line(`M250 196L${at(...tip)}`, linen(0.98), 4.6)
    for (const s of [-0.7, 0.7])
      p.line(
        `M${at(250 + Math.cos(a) * 15, 196 + Math.sin(a) * 15)}l${at(Math.cos(a + s) * 9, Math.sin(a + s) * 9)}`,
        linen(0.98),
        3.4,
      )
  }
  rooted(
    p,
    [
      [72, 24],
      [452, 17],
    ],
    foot + 3,
  )
  return p
}

/** A dome of snow blocks. */
function igloo(p: Picture, x: number, foot: number, half: number) {
  const high = half * 1.12
  // Maps a place on the wall to the picture: `u` runs from -1 to 1 across, `v` from 0 at the
  // ground to 1 at the top. The sine squeezes blocks near the sides, the root narrows the upper
  // rows, and 0.98 keeps the top from shrinking to a point. The last term bows the lower rows
  // towards us.
  const on = (u: number, v: number): Point => {
    const w = Math.sqrt(Math.max(0, 1 - v * v * 0.98))
    return [x + Math.sin((u * Math.PI) / 2) * half * w, foot - v * high + (1 - u * u) * half * 0.07 * (1 - v)]
  }
  // A cubic curve rises to three quarters of its control height, so 1.33 brings the top of the
  // outline almost exactly to `high`.
  const dome = `M${at(x - half, foot)}C${at(x - half, foot - high * 1.33)} ${at(x + half, foot - high * 1.33)} ${at(x + half, foot)}Q${at(x, foot + half * 0.14)} ${at(x - half, foot)}Z`
  bulge(p, dome, [x, foot - high * 0.3, half, high * 0.76], frost, { tone: 0.44, contrast: 0.5 })
  p.touches(t => {
    const rows = Math.round(4 + half / 46)
    for (let row = 0; row < rows; row++) {
      // Higher rows hold fewer blocks. With half 126 there are 7 rows, with 10 blocks in the
      // lowest and 4 in the top one.
      const count = Math.max(2, Math.round((6 + half / 36) * (1 - (row / rows) ** 2 * 0.72)))
      for (let i = 0; i < count; i++) {
        const [from, to] = [
          ((i + (row % 2) * 0.5) / count) * 2 - 1,
          ((i + 1 + (row % 2) * 0.5) / count) * 2 - 1,
        ]
        // Odd rows are shifted by half a block, so their last one runs past the edge and is cut at
        // 0.99. In row 1 of that igloo it shrinks to 0.917 to 0.99, which is under 0.08 and gets
        // skipped as a sliver.
        const [a, b] = [clamp(from + 0.028, -0.99, 0.99), clamp(to - 0.028, -0.99, 0.99)]
        if (b - a < 0.08) continue
        const [v0, v1] = [(row + 0.1) / rows, (row + 0.94) / rows]
        const [p1, p2, p3, p4] = [on(a, v0), on(b, v0), on(b, v1), on(a, v1)]
        const middle = on((a + b) / 2, (v0 + v1) / 2)
        const tone =
          0.58 +
          (light(middle[0], middle[1], x, foot - high * 0.2, half, high * 0.9) - 0.4) * 0.52 +
          t.random.wobble(0.05)
        // The middle of the lower and upper edge serve as control points, so the edges of a block
        // bend with the dome instead of running straight.
        const low = on((a + b) / 2, v0)
        const up = on((a + b) / 2, v1)
        t.add(
          1,
          frost(tone),
          `M${at(...p1)}Q${at(...low)} ${at(...p2)}L${at(...p3)}Q${at(...up)} ${at(...p4)}Z`,
        )
        t.add(
          2,
          frost(tone + 0.2),
          `M${at(...p4)}Q${at(...up)} ${at(...p3)}L${at(lerp(p3[0], p2[0], 0.2), lerp(p3[1], p2[1], 0.2))}Q${at(up[0], up[1] + (v1 - v0) * high * 0.22)} ${at(lerp(p4[0], p1[0], 0.2), lerp(p4[1], p1[1], 0.2))}Z`,
        )
      }
    }
  })
  // The cap of snow follows the dome through seven points from the left shoulder over the top to
  // the right one, always slightly inside the outline.
  snowOn(
    p,
    Array.from({ length: 7 }, (_, i): Point => {
      const a = Math.PI * (0.27 + (i / 6) * 0.46)
      return [x - Math.cos(a) * half * 0.97, foot - Math.sin(a) * high * 0.985]
    }),
    half * 0.15,
  )
}

/** Stores keep fresh in the snow: one igloo, then a whole row of them. */
const lager = (level: number) => (): Picture => {
  const p = new Picture(512, 512, 380 + level)
  const foot = 458
  // The neighbours are painted first and stand 8 higher, which sets them behind the main igloo.
  if (level > 2) igloo(p, 138, foot - 8, 88)
  if (level > 3) igloo(p, 386, foot - 8, 96)
  // Levels count from 1, so entry 0 only fills the place. At level 3 the main igloo moves right to
  // 280 to make room for its single neighbour; at level 4 it returns to the middle between two.
  const half = [0, 126, 148, 158, 168][level]
  const x = level === 3 ? 280 : 256
  igloo(p, x, foot, half)
  if (level > 2) flag(p, x, foot - half * 1.02, 66, red)
  // A porch of logs with a door that keeps the frost in
  const [w, h] = [half * 0.56, half * 0.62]
  p.fill(
    `M${at(x - w * 0.72, foot)}V${n(foot - h * 0.72)}L${at(x, foot - h * 1.3)}L${at(x + w * 0.72, foot - h * 0.72)}V${foot}Z`,
    pine(0.3),
  )
  logs(p, [x - w * 0.66, foot - h * 0.8, w * 1.32, h * 0.8], 6, pine, undefined, false)
  // Level 1 has an open arch with a crate in it, and the higher levels have a real door. The gable
  // follows either one, so its boards lie over the top of the porch.
  if (level === 1) {
    const hole = arched([x - w * 0.44, foot - h * 0.82, w * 0.88, h * 0.82])
    p.line(hole, pine(0.86), 9)
    inside(p, hole, [x - w * 0.44, foot - h * 0.82, w * 0.88, h * 0.82], 0.5)
    crate(p, x - 26, foot, 44, pine)
  } else entrance(p, [x - w * 0.32, foot - h * 0.86, w * 0.64, h * 0.86], red, granite)
  gable(p, [x, foot - h * 1.32, w * 0.86, foot - h * 0.66], red, 17)
  barrel(p, x - half * 0.72, foot + 4, 36, pine)
  sack(p, x + half * 0.66, foot + 4, 44, honey)
  if (level > 1) crate(p, x + half * 0.82, foot + 5, 42, pine)
  // The fruit fills the crate drawn above, so both share the same x and width. 42 at 14 each holds
  // three, and they rest just below the crate's upper edge.
  if (level > 3) fruits(p, x + half * 0.82, foot - 26, 42, FRUIT, 14)
  if (level > 3)
    lamps(
      p,
      [
        [x - half * 0.86, foot - half * 0.5],
        [x - w * 0.7, foot - h * 0.8],
      ],
      6,
    )
  rooted(
    p,
    [
      [60, 20],
      [458, 20],
    ],
    foot + 4,
    false,
  )
  return p
}

/** A cold frame: glass lids keep the winter greens warm. */
function beet(): Picture {
  const p = new Picture(512, 512, 391)
  const foot = 452
  // The lids stand open behind the bed
  for (const [i, x] of [92, 202, 312].entries()) {
    const lid = polygon([
      [x + 4, 330],
      [x + 16, 232],
      [x + 112, 232],
      [x + 106, 330],
    ])
    // Each stop has opacity 0.86, so what lies behind the glass still shows faintly. The streak of
    // light that follows is clipped to the lid.
    p.fill(
      lid,
      p.linear(
        [
          [0, '#9fc0cf', 0.86],
          [0.5, '#cfe3e4', 0.86],
          [1, '#f2ecd2', 0.86],
        ],
        [x, 232],
        [x + 90, 330],
      ),
    )
    p.group({ clip: lid }, () =>
      p.fill(`M${x} 316L${x + 80} 226h26L${x + 10} 340z`, '#fffdf0', { opacity: 0.42 }),
    )
    p.line(lid, dark(0.3), 10, { move: [1, 2], opacity: 0.6 })
    p.line(lid, pine(0.7 - i * 0.06), 9)
    p.line(`M${x + 64} 234L${x + 55} 330M${x + 10} 282H${x + 109}`, pine(0.74), 5)
    snowOn(
      p,
      [
        [x + 18, 227],
        [x + 110, 227],
      ],
      13,
    )
  }
  // The bed is wider in front, 380 against 328 at the back, which makes it lie flat. The beam
  // after it covers the edge where the lids meet the soil.
  p.fill('M92 330H420L446 408H66Z', soil(0.34))
  beam(p, [90, 330], [422, 330], 13, { ramp: pine, tone: 0.5 })
  p.touches(t => {
    for (let row = 0; row < 2; row++)
      for (let i = 0; i < 6; i++) {
        // The front row starts 12 further left and is spaced 60 instead of 55, so it spreads with
        // the bed.
        const [x, y] = [118 + row * -12 + i * (55 + row * 5), 360 + row * 36]
        // A step of 100 for each row keeps the front plants above all of the back ones, and 4 for
        // each plant leaves room for the layers within it.
        const depth = row * 100 + i * 4
        // The two kinds alternate like a chessboard. Round heads are four blobs, each smaller,
        // lighter and higher than the last; the hundredths added to the depth put the small ones
        // on top. The other kind has a pale root and five leaves that fan out up to 0.6 radians
        // from upright.
        if ((i + row) % 2)
          for (const [r, tone] of [
            [26, 0.28],
            [21, 0.46],
            [15, 0.66],
            [9, 0.86],
          ])
            t.add(
              depth + (27 - r) * 0.01,
              (i % 4 === 1 ? sage : azure)(tone),
              blob(x, y - 14 - (26 - r) * 0.32, r, r * 0.84, t.random, 0.13, 12),
            )
        else
          for (let k = -2; k < 3; k++) {
            const a = -Math.PI / 2 + k * 0.3
            t.add(depth, linen(0.84), blob(x, y - 6, 7, 10, t.random, 0.02, 9))
            t.add(
              depth + 1,
              worlds.dorf.leaf(0.6 - k * 0.08),
              `M${at(x - 4, y - 12)}L${at(x + Math.cos(a) * 50, y + Math.sin(a) * 56)}L${at(x + 4, y - 12)}Z`,
            )
          }
      }
  })
  for (const [i, y] of [412, 436].entries())
    beam(p, [58 - i, y], [454 + i, y], 26, { ramp: pine, tone: 0.64 - i * 0.08 })
  // Boards and corner posts follow the plants, because they stand in front and hide where the
  // greens meet the soil.
  for (const x of [68, 444]) beam(p, [x, 392], [x, foot], 21, { ramp: dark, tone: 0.66 })
  snowOn(
    p,
    [
      [62, 396],
      [150, 397],
    ],
    11,
  )
  snowOn(
    p,
    [
      [330, 397],
      [450, 396],
    ],
    11,
  )
  rooted(
    p,
    [
      [58, 20],
      [456, 20],
    ],
    foot + 2,
    false,
  )
  return p
}

/** In the winter village people live in log houses under thick snow, and build with the snow itself. */
export const dorf = { haus, shop, kueche, spiel, brunnen, werk, beet, lager: [1, 2, 3, 4].map(lager) }
