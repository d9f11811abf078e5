/*
 * Paints the small things that furnish a building, such as awnings, pots, tools, lanterns and the
 * front door. The painters take the Picture and a position, draw straight onto it and return
 * nothing, while `star` gives back a path for the caller to paint. Ramps passed in decide material
 * and colour, so the same shape can serve as wood, iron or cloth. Within each painter the order
 * matters: shadow first, then body, then rims and highlights. What `x` and `y` mean differs
 * between painters, being a left edge for some and a middle or a rim for others.
 */
import {
  aqua,
  arched,
  at,
  type Box,
  ball,
  beam,
  berry,
  blob,
  boards,
  brass,
  carrot,
  hazy,
  honey,
  hoop,
  iron,
  linen,
  masonry,
  mouth,
  n,
  type Picture,
  type Point,
  polygon,
  type Ramp,
  rope,
  rose,
  type Stone,
  sage,
  stones,
  surface,
  turned,
  wood,
} from '../../kit'

/** A striped awning with scallops. */
export function awning(
  p: Picture,
  [x, y, w, h]: readonly [number, number, number, number],
  cloth: Ramp,
  stripes = 9,
) {
  const wide = w / stripes
  p.fill(`M${at(x + 4, y + h)}h${n(w - 8)}v26h${n(8 - w)}z`, '#352e4c', { opacity: 0.34, blur: 4 })
  for (let i = 0; i < stripes; i++) {
    // The upper edge is drawn in by 12 at both ends while the lower one keeps the full width, so
    // the stripes spread towards us.
    const inset = (u: number) => x + 12 + u * (w - 24)
    const left = x + i * wide
    // The control point lies 0.62 of a stripe below the edge, so a scallop hangs half that far.
    // For 336 in 11 stripes, each is 30.5 wide and hangs about 9.5.
    const shape = `M${at(inset(i / stripes), y)}L${at(inset((i + 1) / stripes), y)}L${at(left + wide, y + h)}Q${at(left + wide / 2, y + h + wide * 0.62)} ${at(left, y + h)}Z`
    // Even stripes take the cloth, so an odd count has cloth at both ends. The tones fall with
    // `i`: with 11 stripes the top goes from 0.8 to 0.55, which also limits how many stripes make
    // sense.
    surface(p, shape, [left, y, wide, h + wide * 0.4], i % 2 ? linen : cloth, {
      top: 0.8 - i * 0.025,
      bottom: 0.54 - i * 0.015,
      angle: Math.PI / 2,
      touch: [h * 0.4, 4],
      side: 0.1,
    })
  }
}

/** Round fruit in a row, `each` apart, lying on y. */
export function fruits(p: Picture, x: number, y: number, w: number, kinds: readonly Ramp[], each = 17) {
  p.touches(t => {
    // Only whole places count, so a width smaller than `each` yields no fruit at all.
    for (let i = 0; i < Math.floor(w / each); i++) {
      const r = each * t.random.between(0.47, 0.64)
      // Colours change after every second fruit, and `kinds` must not be empty. The centre sits
      // 0.8 of the radius above `y` while the fruit is 0.95 tall, so it sinks slightly below the
      // line. The rising rank lets each lie over the one before.
      ball(t, x + each * (i + 0.5), y - r * 0.8, r, r * 0.95, kinds[Math.floor(i / 2) % kinds.length], i * 2)
    }
  })
}

export const FRUIT = [berry, honey, carrot, sage, rose] as const

/** A shelf with jars and bottles. */
export function jars(
  p: Picture,
  x: number,
  y: number,
  w: number,
  timber: Ramp,
  kinds: readonly Ramp[] = FRUIT,
) {
  beam(p, [x, y], [x + w, y], 7, { ramp: timber, tone: 0.45 })
  const count = Math.round(w / 28)
  for (let i = 0; i < count; i++) {
    // Height and width vary by remainders and not by chance: the first three jars are 24, 31 and
    // 26 tall with half widths of 8, 9 and 10. Heights stay within 24 to 35.
    const tall = 24 + ((i * 7) % 12)
    const half = 8 + ((i * 5) % 4)
    const middle = x + (w * (i + 0.5)) / count
    // The profile lists height and half width from the neck down. The colour moves three entries
    // at a time, so five kinds come as 0, 3, 1, 4, 2 before repeating. A list whose length is a
    // multiple of three would show only a third of its colours.
    turned(
      p,
      middle,
      [
        [y - tall, half * 0.7],
        [y - tall * 0.72, half],
        [y - 4, half],
      ],
      kinds[(i * 3) % kinds.length],
    )
    p.fill(blob(middle, y - tall, half * 0.8, 3.4, p.random, 0.02, 8), timber(0.8))
  }
}

/** The dome of an oven with its fire. */
export function oven(p: Picture, x: number, foot: number, r: number, clay: Ramp, base: Ramp) {
  masonry(p, [x - r * 1.05, foot - r * 0.8, r * 2.1, r * 0.8], 3, 5, base)
  // The dome rests slightly below the top of its base, which is 0.8 of the radius high, so no gap
  // opens between them.
  const y = foot - r * 0.78
  const dome = `M${at(x - r, y)}C${at(x - r, y - r * 1.3)} ${at(x + r, y - r * 1.3)} ${at(x + r, y)}Z`
  surface(p, dome, [x - r, y - r, r * 2, r], clay, { top: 0.86, bottom: 0.5, side: 0.4, angle: 0.4 })
  // `k` scales the mouth of the oven around the middle of its lower edge. The rim uses 1.08 and
  // the dark opening 1, so the opening covers the inner part of the rim.
  const hole = (k: number) =>
    `M${at(x - r * 0.5 * k, y)}C${at(x - r * 0.5 * k, y - r * 0.82 * k)} ${at(x + r * 0.5 * k, y - r * 0.82 * k)} ${at(x + r * 0.5 * k, y)}Z`
  p.line(hole(1.08), base(0.5), r * 0.17)
  p.fill(hole(1), '#3a2930')
  p.glow(x, y - r * 0.12, r * 0.62, r * 0.5, '#ffb45c', 0.95)
  flame(p, x, y, r * 0.42)
}

/** A small fire, `h` high. */
export function flame(p: Picture, x: number, y: number, h: number) {
  // `x` is near the middle and `y` is the base. The outline climbs to `h` above the base, then
  // falls in two steps back to it; the pale inner flame reaches only 0.58 of that height.
  p.fill(
    `M${at(x - h * 0.62, y)}q${n(h * 0.12)} ${n(-h * 0.7)} ${n(h * 0.48)} ${n(-h)}q${n(h * 0.1)} ${n(h * 0.38)} ${n(h * 0.34)} ${n(h * 0.24)}q${n(h * 0.48)} ${n(h * 0.48)} ${n(h * 0.24)} ${n(h * 0.76)}z`,
    '#f6a04c',
  )
  p.fill(
    `M${at(x - h * 0.24, y)}q0 ${n(-h * 0.48)} ${n(h * 0.34)} ${n(-h * 0.58)}q${n(h * 0.34)} ${n(h * 0.34)} ${n(h * 0.1)} ${n(h * 0.58)}z`,
    '#ffe6a0',
  )
}

/** A rail with pans and ladles. */
export function pans(p: Picture, x: number, y: number, w: number, timber: Ramp) {
  beam(p, [x, y], [x + w, y], 7, { ramp: timber, tone: 0.45 })
  const count = Math.round(w / 36)
  for (let i = 0; i < count; i++) {
    const middle = x + (w * (i + 0.5)) / count
    // Every second pan hangs 5 lower and the radius cycles through 14, 13 and 12, so neighbours
    // differ without any chance. The handle runs from the rail to the upper edge of the pan and is
    // drawn first.
    const [low, r] = [y + 24 + (i % 2) * 5, 14 - (i % 3)]
    p.line(`M${at(middle, y + 2)}V${n(low - r)}`, iron(0.3), 3)
    p.touches(t => ball(t, middle, low, r, r, i % 2 ? brass : iron))
  }
}

/** A fat cooking pot full of soup; `y` is its rim. */
export function pot(p: Picture, x: number, y: number, r: number, ramp: Ramp, soup = '#e9b56a') {
  // The belly is 1.2 times the rim and the whole pot 1.16 radii high, so callers can work out
  // where its bottom lies. The mouth follows the body, because the soup has to cover the upper
  // edge.
  turned(
    p,
    x,
    [
      [y, r],
      [y + r * 0.54, r * 1.2],
      [y + r * 1.16, r * 0.92],
    ],
    ramp,
  )
  mouth(p, x, y, r, ramp, soup)
  for (const side of [-1, 1])
    p.line(
      `M${at(x + side * r * 1.04, y + r * 0.24)}q${n(side * r * 0.42)} ${n(r * 0.1)} ${n(side * r * 0.1)} ${n(r * 0.4)}`,
      ramp(0.3),
      r * 0.14,
    )
}

/** Steam that curls up from something hot. */
export function steam(p: Picture, x: number, y: number, h: number) {
  // Two wisps rise, the left one to 0.8 of the height. The `t` in the path mirrors the previous
  // control point, so the second half curls the other way and each wisp forms an S.
  for (const [dx, k] of [
    [-h * 0.16, 0.8],
    [h * 0.1, 1],
  ])
    p.line(
      `M${at(x + dx, y)}q${n(-h * 0.16)} ${n(-h * 0.25 * k)} 0 ${n(-h * 0.5 * k)}t0 ${n(-h * 0.5 * k)}`,
      '#fffaf0',
      h * 0.1,
      { opacity: 0.55, blur: 1.6 },
    )
}

/** Saw, hammer and pliers where every hand finds them: 230 wide from x, hanging from y. */
export function tools(p: Picture, x: number, y: number, scale = 1) {
  // The paths below use fixed coordinates whose upper left is (134, 296). The move takes that
  // corner, already scaled, away from the wanted place, so it lands on (x, y) at any scale. New
  // tools must be drawn in the same coordinates.
  p.group({ move: [x - 134 * scale, y - 296 * scale], scale }, () => {
    p.fill('M134 318l86 -9 4 21 -84 15z', iron(0.78))
    p.line('M140 344l8 -4 8 2 8 -4 8 2 8 -5 8 2 8 -4 8 2 8 -4 8 1', iron(0.4), 2.4)
    p.fill(blob(232, 319, 16, 14, p.random, 0.04), honey(0.5))
    p.fill(blob(232, 319, 7, 6, p.random, 0.04), '#46384a')
    p.line('M282 306V362', honey(0.42), 9)
    p.fill('M262 296h42q6 9 0 18h-42z', iron(0.62))
    p.line('M266 300h34', iron(0.95), 3)
    p.line('M336 362L346 318M362 362L352 318', rose(0.4), 8)
    p.line('M344 322Q338 304 349 298M354 322Q361 304 350 298', iron(0.7), 6)
  })
}

/** A bench to work on, with a vice and curls of wood. */
export function bench(p: Picture, x: number, y: number, w: number, foot: number, timber: Ramp) {
  // In this loop `at` is the x of a leg and hides the imported helper of that name. The legs come
  // first so that the top covers their upper ends.
  for (const at of [x + w * 0.1, x + w * 0.9])
    beam(p, [at, y + 6], [at, foot], 17, { ramp: timber, tone: 0.5 })
  beam(p, [x, y], [x + w, y], 21, { ramp: timber, tone: 0.76 })
  p.touches(t => {
    for (let i = 0; i < 12; i++)
      t.add(
        1,
        honey(t.random.between(0.6, 0.95)),
        blob(
          x + w * t.random.between(0.2, 0.8),
          y - 12 + t.random.wobble(2),
          t.random.between(4, 9),
          3.4,
          t.random,
          0.1,
          7,
        ),
      )
  })
  // The plank lies over the shavings, tilted by 5, and must stay after them.
  beam(p, [x + w * 0.24, y - 22], [x + w * 0.7, y - 17], 13, { ramp: timber, tone: 0.9 })
}

/** Little flags on a cord between two points. */
export function bunting(p: Picture, [x1, y1]: Point, [x2, y2]: Point, sag: number) {
  const colours: Ramp[] = [rose, honey, sage, berry, aqua]
  // As the cord's control point is twice the sag below the middle, the curve drops by the sag
  // itself, and so does this sine. That keeps the flags on the cord.
  const on = (u: number) => [x1 + (x2 - x1) * u, y1 + (y2 - y1) * u + Math.sin(u * Math.PI) * sag] as const
  p.line(`M${at(x1, y1)}Q${at((x1 + x2) / 2, (y1 + y2) / 2 + sag * 2)} ${at(x2, y2)}`, linen(0.3), 3)
  // The count uses the horizontal distance only, one flag for every 34, so a cord that hangs
  // straight down carries none.
  const count = Math.round(Math.abs(x2 - x1) / 34)
  for (let i = 0; i < count; i++) {
    const [x, y] = on((i + 0.5) / count)
    const flag = `M${at(x - 11, y - 1)}L${at(x + 11, y - 1)}L${at(x, y + 25)}Z`
    surface(p, flag, [x - 11, y, 22, 25], colours[i % colours.length], {
      top: 0.76,
      bottom: 0.55,
      touches: 12,
    })
  }
}

/** A slide from (x1, y1) down to the ground at (x2, y2). */
export function slide(p: Picture, [x1, y1]: Point, [x2, y2]: Point, rim: Ramp = rose, bed: Ramp = honey) {
  const [dx, dy] = [x2 - x1, y2 - y1]
  // The control points lie near the height of either end, at 0.09 and 0.94 of the drop. The slide
  // therefore starts almost level, falls steeply in the middle and runs out flat.
  const run = (shift: number) =>
    `M${at(x1 + shift, y1)}C${at(x1 + dx * 0.52 + shift, y1 + dy * 0.09)} ${at(x1 + dx * 0.47 + shift, y1 + dy * 0.94)} ${at(x2 + shift, y2)}`
  p.line(run(0), rim(0.1), 50, { move: [3, 8], opacity: 0.55 })
  p.line(run(0), rim(0.42), 50)
  // The bed is 34 wide on a line of 50, which leaves 8 of rim on each side. Painting them in
  // another order would bury the bed.
  p.line(run(0), bed(0.82), 34)
  p.line(run(-6), bed(0.98), 9, { opacity: 0.7 })
}

/**
 * `x` is the middle and `foot` the ground. The height is 1.5 times `size`, so a barrel of 36
 * stands 54 tall. The lid needs the same height and half width as the first entry of the profile,
 * or it will not fit.
 */
export function barrel(p: Picture, x: number, foot: number, size: number, timber: Ramp) {
  turned(
    p,
    x,
    [
      [foot - size * 1.5, size * 0.52],
      [foot - size * 0.75, size * 0.66],
      [foot, size * 0.52],
    ],
    timber,
    { angle: Math.PI / 2 },
  )
  mouth(p, x, foot - size * 1.5, size * 0.52, timber, timber(0.8))
  for (const v of [0.3, 1.16]) hoop(p, x, foot - size * v, size * 0.6, size * 0.09, iron)
}

/**
 * Here `x` is the left edge, unlike in `barrel` and `sack`, where it is the middle. The height is
 * 0.8 of the width, so 42 wide is 33.6 high, which matters to callers who put something on top.
 */
export function crate(p: Picture, x: number, foot: number, w: number, timber: Ramp, tone = 0.68) {
  const h = w * 0.8
  boards(p, [x, foot - h, w, h], 4, timber, { top: tone, bottom: tone - 0.14 })
  for (const y of [foot - h + 4, foot - 5])
    beam(p, [x - 1, y], [x + w + 1, y], 8, { ramp: timber, tone: tone + 0.08 })
}

/** A sack of grain, tied with a cord. */
export function sack(p: Picture, x: number, foot: number, w: number, ramp: Ramp = linen) {
  const h = w * 1.15
  // The outline narrows to 0.16 of the width on either side at height `h`, where the cord goes,
  // and flares again above it. The cord at the end must stay at that height.
  const shape = `M${at(x - w * 0.16, foot - h)}Q${at(x - w * 0.56, foot - h * 0.62)} ${at(x - w * 0.48, foot - h * 0.1)}Q${at(x - w * 0.4, foot + 2)} ${at(x, foot + 1)}Q${at(x + w * 0.42, foot + 2)} ${at(x + w * 0.48, foot - h * 0.1)}Q${at(x + w * 0.56, foot - h * 0.62)} ${at(x + w * 0.16, foot - h)}L${at(x + w * 0.28, foot - h * 1.16)}L${at(x, foot - h * 1.1)}L${at(x - w * 0.28, foot - h * 1.18)}Z`
  surface(p, shape, [x - w / 2, foot - h * 1.1, w, h * 1.1], ramp, {
    top: 0.6,
    bottom: 0.36,
    side: 0.4,
    touch: [16, 4],
    angle: 1.3,
  })
  p.line(`M${at(x - w * 0.17, foot - h)}q${n(w * 0.17)} ${n(w * 0.07)} ${n(w * 0.34)} 0`, wood(0.5), w * 0.08)
}

/** A bucket on its rope; `y` is where the rope begins. */
export function bucket(p: Picture, x: number, y: number, rim: number, timber: Ramp) {
  // The rope ends 14 above the rim, just under the top of the handle, which arches to 17. The
  // handle is drawn last and covers the end of the rope. The bucket has a fixed size and does not
  // scale.
  rope(
    p,
    [
      [x, y],
      [x, rim - 14],
    ],
    6,
  )
  turned(
    p,
    x,
    [
      [rim, 27],
      [rim + 40, 21],
    ],
    timber,
    { angle: Math.PI / 2, tone: 0.62 },
  )
  mouth(p, x, rim, 27, timber)
  hoop(p, x, rim + 26, 23, 4, iron)
  p.line(`M${at(x - 26, rim)}Q${at(x, rim - 34)} ${at(x + 26, rim)}`, iron(0.4), 4)
}

/** The round wall of a well, seen from a little above, with its water. */
export function wellRing(p: Picture, x: number, rim: number, half: number, base: Ramp) {
  p.fill(blob(x, rim, half * 0.98, half * 0.25, p.random, 0.01, 16), base(0.28))
  // The water is smaller than the opening and lies 6 lower. With half 134 that leaves about 14 of
  // wall at the back and 2 in front, which gives the view from above.
  p.fill(blob(x, rim + 6, half * 0.82, half * 0.19, p.random, 0.01, 16), '#35606f')
  p.fill(blob(x - 14, rim + 12, half * 0.55, half * 0.1, p.random, 0.03, 12), aqua(0.6))
  p.fill(blob(x - 32, rim + 13, half * 0.22, 4, p.random, 0.05, 10), aqua(0.98))
}

export function star(x: number, y: number, r: number, points = 5): string {
  return polygon(
    Array.from({ length: points * 2 }, (_, i) => {
      // The first point stands straight up, and tips alternate with inner corners at 0.48 of the
      // radius, so five points make ten corners.
      const angle = -Math.PI / 2 + (i * Math.PI) / points
      const out = i % 2 ? r * 0.48 : r
      return [x + Math.cos(angle) * out, y + Math.sin(angle) * out] as const
    }),
  )
}

export function goldStar(p: Picture, x: number, y: number, r: number) {
  p.glow(x, y, r * 2.2, r * 2.2, '#fff0b8', 0.5)
  p.line(star(x, y, r), brass(0.2), r * 0.34, { move: [r * 0.08, r * 0.12] })
  p.fill(star(x, y, r), honey(0.66))
  // A line in the same colour as the fill makes the star fuller and covers part of the darker edge
  // beneath. The small pale star sits towards the upper left, where the light comes from.
  p.line(star(x, y, r), honey(0.66), r * 0.22)
  p.fill(star(x - r * 0.1, y - r * 0.12, r * 0.5), honey(0.96))
}

/** The front door with its stone arch and its hinges on the right. The game cuts the leaf out exactly in the box. */
export function entrance(p: Picture, leaf: Box, ramp: Ramp, arch: Ramp) {
  const [x, y, w, h] = leaf
  const shape = arched(leaf)
  const c = w / 2
  // Stones, hinges and shades are sized by `k`, which is 1 for a door 95 wide. The door of 90 in
  // the village house gets 0.947.
  const k = w / 95
  p.line(shape, arch(0.12), 24 * k, { opacity: 0.75 })
  const ring: Stone[] = []
  // Thirteen stones run from the left foot of the arch over the top to the right foot. Each box is
  // placed around a point 6 outside the arch, and the tilt changes halfway.
  for (let i = 0; i <= 12; i++) {
    const angle = Math.PI * (1 - i / 12)
    const [cx, cy] = [x + c + Math.cos(angle) * (c + 6 * k), y + c - Math.sin(angle) * (c + 6 * k) * 0.98]
    ring.push([cx - 10 * k, cy - 7 * k, 20 * k, 19 * k, i < 6 ? 0.12 : -0.04])
  }
  // Stones along the sides begin below the arch and step by 18 at a height of 19, so they overlap
  // a little. A door 90 by 144 gets five pairs.
  for (let level = y + c + 10 * k; level < y + h - 10 * k; level += 18 * k)
    ring.push([x - 16 * k, level, 20 * k, 19 * k, 0.1], [x + w - 4 * k, level, 20 * k, 19 * k, -0.06])
  stones(p, ring, arch)
  p.group({ clip: shape }, () => {
    boards(p, leaf, 5, ramp, { top: 0.5, bottom: 0.58, amount: 0.14 })
    for (const hinge of [y + h * 0.38, y + h * 0.84]) {
      // The hinges start 4 beyond the door, and the clip cuts them flush with its edge. Each is a
      // soft shadow, the iron and a thin line of light.
      p.line(`M${at(x + w + 4, hinge + 2)}h${n(w * -0.7)}`, '#2b3338', 8 * k, { opacity: 0.35 })
      p.line(`M${at(x + w + 4, hinge)}h${n(w * -0.7)}`, '#4d5a5c', 6.4 * k)
      p.line(`M${at(x + w, hinge - 1.6 * k)}h${n(w * -0.63)}`, '#93a39d', 1.5 * k, { opacity: 0.8 })
    }
    p.fill(`M${at(x, y)}h${n(w)}v${n(34 * k)}q${n(-c)} ${n(-20 * k)} ${n(-w)} 0z`, '#1d3a4a', {
      opacity: 0.22,
    })
    p.fill(`M${at(x + w - 10 * k, y)}h${n(10 * k)}v${n(h)}h${n(-10 * k)}z`, '#1d3a4a', { opacity: 0.16 })
  })
  const knob: Point = [x + w * 0.16, y + h * 0.63]
  // The knob has a smallest size, so it stays visible on a narrow door: at width 53 `k` is 0.56
  // and 0.6 is used instead. It sits on the left, opposite the hinges.
  const size = Math.max(0.6, k)
  for (const [r, colour, off] of [
    [6.5, '#7b5a2c', 0],
    [5.2, '#dcb25e', 1],
    [1.9, '#fff2c0', 2.5],
  ] as const)
    p.fill(blob(knob[0] - off * size, knob[1] - off * size, r * size, r * size, p.random, 0, 8), colour)
}

/** An iron lantern with a warm light. */
export function lantern(p: Picture, x: number, y: number, size: number) {
  // The lantern hangs from `y`: the cord reaches half a size above it and the glass ends 0.82
  // below. The glow comes first so that it lies behind the iron, and the roof comes last to cover
  // the end of the cord.
  p.glow(x, y + size * 0.5, size * 1.5, size * 1.5, '#ffe0a0', 0.5)
  p.line(`M${at(x, y - size * 0.5)}V${n(y)}`, iron(0.3), size * 0.08)
  const glass: Box = [x - size * 0.28, y + size * 0.16, size * 0.56, size * 0.66]
  p.fill(`M${at(glass[0], glass[1])}h${n(glass[2])}v${n(glass[3])}h${n(-glass[2])}z`, honey(0.86))
  p.line(`M${at(glass[0], glass[1])}v${n(glass[3])}h${n(glass[2])}v${n(-glass[3])}`, iron(0.3), size * 0.09)
  p.fill(
    `M${at(x - size * 0.42, y + size * 0.2)}Q${at(x, y - size * 0.26)} ${at(x + size * 0.42, y + size * 0.2)}Z`,
    iron(0.4),
  )
}

/** A board on two short ropes: blank, for the game writes on it. */
export function signBoard(p: Picture, x: number, y: number, w: number, h: number) {
  const pale = hazy(honey, '#fff4dc', 0.35)
  // The ropes run down behind the board, from 0.95 to 0.35 of its height above the middle, while
  // its edge is at 0.5. They must be painted before it.
  for (const side of [-1, 1])
    p.line(`M${at(x + side * w * 0.36, y - h * 0.95)}v${n(h * 0.6)}`, linen(0.1), 3.4)
  p.fill(`M${at(x - w / 2 + 5, y - h / 2 + 8)}h${n(w)}v${n(h)}h${n(-w)}z`, '#3b3046', {
    opacity: 0.3,
    blur: 3,
  })
  beam(p, [x - w / 2, y], [x + w / 2, y], h, { ramp: wood, tone: 0.46 })
  // The pale face is 11 lower than the wood behind it and 6 shorter at each end, which leaves an
  // even frame of about 6 all round.
  beam(p, [x - w / 2 + 6, y], [x + w / 2 - 6, y], h - 11, { ramp: pale, tone: 0.74, grain: 3 })
}
