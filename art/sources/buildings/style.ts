/*
 * Holds the colours and proportions that set the worlds apart, and the painters that turn them
 * into roofs, walls, doors and ground. A roof is a function from (u, v) to a point: saddle builds
 * it from a style, and paintRoof samples it for shingles, ridge and whatever lies on top, so these
 * follow one silhouette. The painters keep no state of their own and draw straight onto the
 * Picture they are given, so call order is stacking order. A building is normally painted wall
 * first, then the shade under the eaves, then the roof, and the ground last.
 */
import {
  aqua,
  arched,
  at,
  azure,
  type Box,
  band,
  beam,
  blob,
  boards,
  brass,
  bush,
  course,
  crystal,
  door,
  flower,
  frond,
  hazy,
  honey,
  iron,
  lerp,
  lilac,
  linen,
  mushroom,
  n,
  type Picture,
  type Point,
  plaster,
  polygon,
  type Ramp,
  ramp,
  roofOutline,
  roofTile,
  rose,
  type Stone,
  sage,
  shingles,
  smooth,
  snow,
  stone,
  stones,
  surface,
  tuft,
  wood,
  worlds,
} from '../../kit'

/**
 * u runs from 0 at the left to 1 at the right, v from 0 at the ridge to 1 at the eaves. Snow asks
 * for v up to and a little past 1.05, so an implementation must carry on smoothly below the eaves.
 * Keep v from going negative: several profiles raise it to a fractional power, which gives NaN in
 * JavaScript.
 */
export type Roof = (u: number, v: number) => Point
/**
 * Derived from the kit's worlds, so a world added there fails to compile here until styles has an
 * entry for it.
 */
export type BuildingWorld = keyof typeof worlds

/** What the buildings of a world have in common. */
export interface Style {
  /**
   * Repeats the key in styles, because painters receive just the Style and use this to look up the
   * world's colours and to choose its decorations.
   */
  world: BuildingWorld
  roof: Ramp
  wall: Ramp
  /**
   * Selects the branch in paintWall, where plaster is the fallback; a new kind needs its own
   * branch there or it will look like plaster.
   */
  walls: 'plaster' | 'logs' | 'planks'
  timber: Ramp
  base: Ramp
  door: Ramp
  cloth: Ramp
  /** Half the width of a roof at v (ridge 0, eaves 1), as a share: the silhouette of the world. */
  profile: (v: number) => number
  /** How much higher than a plain one the roof reaches. */
  steep: number
  /** How far down its picture the sign of the shop hangs. */
  sign: number
}

export const styles: Readonly<Record<BuildingWorld, Style>> = {
  meadow: {
    world: 'meadow',
    roof: roofTile,
    wall: plaster,
    walls: 'plaster',
    timber: wood,
    base: stone,
    door,
    cloth: rose,
    // The ridge is 74% as wide as the eaves, which gives a broad, blunt roof; halfway down it is
    // already at about 89%.
    profile: v => lerp(0.74, 1, v ** 0.8),
    steep: 0,
    sign: 0.358,
  },
  lichtung: {
    world: 'lichtung',
    roof: ramp('#3f5148', '#5c6f52', '#828a5c', '#aba971', '#d6cf96'),
    wall: ramp('#5a4638', '#7d6149', '#a1805d', '#c6a378', '#e8cf9f'),
    walls: 'logs',
    timber: ramp('#43362f', '#63503f', '#8a7054', '#b3946c', '#dcc292'),
    base: stone,
    door: ramp('#3d4a35', '#58693f', '#7f8f50', '#adb770', '#dadc9c'),
    cloth: sage,
    // A quarter sine makes the sides bulge outwards, reaching 78% at v 0.5. At v 0 the sine would
    // give about 0.22, so the floor of 0.34 holds the ridge wide until v is roughly 0.09.
    profile: v => Math.max(0.34, Math.sin((v * 0.86 + 0.14) * (Math.PI / 2))),
    steep: 14,
    sign: 0.256,
  },
  bucht: {
    world: 'bucht',
    roof: ramp('#3d6f80', '#5a93a0', '#82b5ba', '#b0d4cf', '#dfeee0'),
    wall: ramp('#a79a94', '#c9bba9', '#e6d9c1', '#f6ecd5', '#fffaea'),
    walls: 'planks',
    timber: ramp('#6f5a50', '#947b69', '#b99f86', '#dac4a5', '#f3e4c6'),
    base: ramp('#8f7f74', '#b29d87', '#d2bd9f', '#e9d8b8', '#f9edd2'),
    door: ramp('#9a4f45', '#c4705c', '#e09478', '#f2ba9b', '#fde0c6'),
    cloth: ramp('#a75f52', '#d48671', '#edaa8d', '#f9cdb0', '#ffeeda'),
    profile: v => lerp(0.55, 1, v ** 0.9),
    steep: 6,
    sign: 0.268,
  },
  dorf: {
    world: 'dorf',
    roof: ramp('#42506e', '#5f7090', '#8494ae', '#aebccd', '#dbe3ea'),
    wall: ramp('#543f3b', '#78594c', '#9e7960', '#c49e7b', '#e8cca2'),
    walls: 'logs',
    timber: ramp('#443535', '#64493f', '#8a6752', '#b28c6c', '#dcbb90'),
    base: ramp('#6b7288', '#8d95a8', '#b2b9c6', '#d4d9e0', '#f0f1ee'),
    door: ramp('#7a3f43', '#a35a58', '#c77f72', '#e6aa94', '#fad5bb'),
    cloth: ramp('#8c3f48', '#b75c5e', '#d98579', '#f0b49e', '#fde0cb'),
    // An exponent this near 1 leaves the sides almost straight: 0.3 at the ridge, about 0.66
    // halfway, 1 at the eaves.
    profile: v => lerp(0.3, 1, v ** 0.95),
    steep: 30,
    sign: 0.174,
  },
  insel: {
    world: 'insel',
    roof: ramp('#5b5491', '#7b73b0', '#a197cb', '#c9bfe2', '#eee4f2'),
    wall: ramp('#a396b4', '#c6b9cd', '#e3d8e0', '#f5ebe9', '#fffaf3'),
    walls: 'plaster',
    timber: ramp('#6a5a86', '#8d7ca8', '#b2a2c6', '#d6c9de', '#f4ebf0'),
    base: ramp('#8278a4', '#a59bc0', '#c8bfd9', '#e4dcea', '#faf5f6'),
    door: ramp('#3f6485', '#5e89a6', '#8ab0c2', '#b9d3d8', '#e5f0e8'),
    cloth: lilac,
    // An exponent above 1 bends the sides inwards, so the roof stays slim and flares late: about
    // 0.49 halfway down, where a straight side would be at 0.58.
    profile: v => lerp(0.16, 1, v ** 1.35),
    steep: 22,
    sign: 0.281,
  },
}

const shadeOf = (style: Style) => worlds[style.world].shade

/** A roof over `x`, from its ridge at `top` to its eaves, `half` wide to each side there. */
export function saddle(style: Style, x: number, top: number, eaves: number, half: number): Roof {
  // The extra height scales with the roof, and steep is the full amount at a half width of 200.
  // With steep 30 and half 138 the ridge rises by 20.7.
  const ridge = top - style.steep * (half / 200)
  return (u, v) => {
    const side = u * 2 - 1
    // The sixth power stays near 0 until close to the ends (0.016 at side 0.5, 1 at the tip), so
    // just the corners curl up, and more so towards the eaves. For half 200 the middle sags by 9
    // and the eave corners lift by 12.
    const rim = side ** 6
    return [
      x + side * half * style.profile(v),
      lerp(ridge, eaves, v) + (1 - side * side) * half * 0.045 - rim * half * 0.06 * v,
    ]
  }
}

/**
 * Gives count + 1 points, both ends included, along one height of the roof.
 */
const edge = (roof: Roof, v: number, count = 12) =>
  Array.from({ length: count + 1 }, (_, i) => roof(i / count, v))

/** Snow that lies on the ridge and hangs over the eaves. */
function snowCover(p: Picture, roof: Roof) {
  const { random } = p
  const size = roof(1, 1)[0] - roof(0, 1)[0]
  // The upper line follows the roof at `from`, lifted by `rise`; the lower one gets a fresh wobble
  // at each of its 15 points, which makes the ragged edge. Both lines have the same number of
  // points, since edge with 14 steps also returns 15.
  const heap = (from: number, to: number, rise: number, rough: number) => {
    const upper = edge(roof, from, 14).map(([x, y]): Point => [x, y - rise])
    const lower = Array.from({ length: 15 }, (_, i) => roof(i / 14, to + random.wobble(rough)))
    const shape = band(upper, lower)
    const [left, top] = [Math.min(...upper.map(([x]) => x)), Math.min(...upper.map(([, y]) => y))]
    const bottom = Math.max(...lower.map(([, y]) => y))
    p.fill(shape, '#4d5f86', { opacity: 0.35, move: [2, 5] })
    surface(p, shape, [left, top, size, bottom - top], snow, { top: 0.98, bottom: 0.66, amount: 0.08 })
  }
  heap(0, 0.3, size * 0.02, 0.055)
  // Starts above the eaves and ends around v 1.05, past the last shingles, so the snow overhangs.
  // The icicles below start from that same height.
  heap(0.87, 1.05, 1, 0.03)
  p.touches(t => {
    // About one icicle per 22 of eaves width: a roof 276 wide gets 13, since the loop also runs
    // for the fraction. They are placed at random and may overlap.
    for (let i = 0; i < size / 22; i++) {
      const [x, y] = roof(random.between(0.04, 0.96), 1.05)
      const h = size * random.between(0.02, 0.055)
      t.add(0, azure(0.9), `M${at(x - h * 0.16, y - 2)}h${n(h * 0.32)}L${at(x, y + h)}Z`)
    }
  })
}

export function star(x: number, y: number, r: number, points = 5): string {
  return polygon(
    Array.from({ length: points * 2 }, (_, i) => {
      // Begins straight up, as y grows downwards, and alternates tips at r with notches at 0.48 r.
      // Five points make ten corners, 36 degrees apart.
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
  // Stroking in the fill's own colour widens the star by about 0.11 r on each side, so allow for
  // that when fitting it into a space.
  p.line(star(x, y, r), honey(0.66), r * 0.22)
  p.fill(star(x - r * 0.1, y - r * 0.12, r * 0.5), honey(0.96))
}

/** Moss, snow, shells or stars: what lies on the roofs of a world. */
function topping(p: Picture, style: Style, roof: Roof) {
  const size = roof(1, 1)[0] - roof(0, 1)[0]
  const [x, y] = roof(0.5, 0)
  if (style.world === 'dorf') snowCover(p, roof)
  if (style.world === 'insel') {
    // The pole stops just below the star's centre, so the star painted next hides its end. On a
    // roof 300 wide the pole ends 14 above the ridge point and the star's centre sits 18.6 above
    // it.
    p.line(`M${at(x, y + 4)}v${n(-size * 0.06)}`, brass(0.4), size * 0.014)
    goldStar(p, x, y - size * 0.062, size * 0.036)
  }
  if (style.world === 'bucht') {
    p.line(smooth(edge(roof, 0.005)), linen(0.25), size * 0.036, { move: [1, 2.5] })
    p.line(smooth(edge(roof, 0.005)), linen(0.7), size * 0.032)
  }
  // Worlds handled above leave here, and meadow leaves without a topping.
  if (style.world !== 'lichtung') return
  p.touches(t => {
    for (const [u, v, h] of [
      [0.2, 0.62, 0.075],
      [0.27, 0.66, 0.05],
      [0.78, 0.42, 0.06],
    ]) {
      const [px, py] = roof(u, v)
      mushroom(t, px, py, size * h, { ramp: rose, depth: 10 })
    }
  })
}

/** A shingled roof with its light, its shade and what the world puts on it. */
export function paintRoof(p: Picture, style: Style, roof: Roof, rows: number, columns: number) {
  const outline = roofOutline(roof)
  // A dark base under the shingles, so that gaps between them read as shade and not as background.
  p.fill(outline, style.roof(0.1))
  shingles(p, roof, rows, columns, style.roof, {
    // Light comes from the upper left: the tone falls from 0.74 there to 0.32 at the lower right
    // corner.
    tone: (u, v) => 0.74 - u * 0.34 - v * 0.08,
    moss: style.world === 'lichtung' ? worlds.lichtung.leaf : undefined,
  })
  const [left, right] = [roof(0, 1), roof(1, 1)]
  const ridge = edge(roof, 0, Math.max(3, Math.round(columns * 0.5)))
  const size = right[0] - left[0]
  if (style.world === 'meadow' || style.world === 'lichtung')
    stones(
      p,
      ridge.slice(1).map(([x, y], i): Stone => {
        // After slice(1) the index lags by one, so ridge[i] is the point to the left of [x, y] and
        // the stone spans that segment. It begins 2 before the segment and ends 3 after it, so
        // neighbours overlap by 5.
        const from = ridge[i][0]
        return [from - 2, y - size * 0.016, x - from + 5, size * 0.045, 0.12 - i * 0.03]
      }),
      style.roof,
    )
  const warm = p.radial(
    [
      [0, '#ffe2b0', 0.34],
      [1, '#ffe2b0', 0],
    ],
    roof(0.12, 0.1),
    size * 0.45,
  )
  const cool = p.linear(
    [
      [0.45, '#4a3566', 0],
      [1, '#4a3566', 0.26],
    ],
    roof(0, 0),
    right,
  )
  // Both tints lie over the shingles but under the topping, which keeps snow, stars and mushrooms
  // in their own colours.
  p.fill(outline, warm)
  p.fill(outline, cool)
  topping(p, style, roof)
}

/** The shade that eaves throw on what is below them. */
export function underEaves(p: Picture, style: Style, [x, y, w, h]: Box) {
  const colour = shadeOf(style)
  // The shade fades to nothing at the lower end of the box, so no edge shows on the wall. Call
  // this after the wall and its fittings and before the roof, which then covers the hard upper
  // edge.
  const dark = p.linear(
    [
      [0, '#4a3f5c', 0.6],
      [0.45, colour, 0.22],
      [1, colour, 0],
    ],
    [x, y],
    [x, y + h],
  )
  p.fill(`M${at(x, y)}h${n(w)}v${n(h)}h${n(-w)}z`, dark)
}

/** A wall in the manner of the world, on a foot of stones. */
export function paintWall(p: Picture, style: Style, box: Box) {
  const [x, y, w, h] = box
  // The outline narrows by 2 on each side towards the bottom: the last stroke runs back w - 4,
  // from x + w - 2 to x + 2.
  const shape = `M${at(x, y)}h${n(w)}l-2 ${n(h)}h${n(4 - w)}z`
  // The stone foot takes 22% of the height but stops growing at 34: a wall 116 high gets about
  // 25.5, one 254 high gets 34.
  const foot = Math.min(34, h * 0.22)
  if (style.walls === 'logs') {
    // Logs aim at 19 each and are then stretched to fill the space exactly. For 220 above the foot
    // that is 12 logs of 18.3, each drawn 6% thicker so no gap opens between them.
    const count = Math.max(3, Math.round((h - foot) / 19))
    const high = (h - foot) / count
    for (let i = 0; i < count; i++) {
      const level = y + high * (i + 0.5)
      beam(p, [x, level], [x + w, level], high * 1.06, { ramp: style.wall, tone: 0.58 - i * 0.012, grain: 4 })
    }
    // The sawn ends come after the whole stack, so no log covers the end of its neighbour.
    for (const end of [x + 3, x + w - 3])
      for (let i = 0; i < count; i++) {
        const level = y + high * (i + 0.5)
        p.fill(blob(end, level, high * 0.5, high * 0.5, p.random, 0.03), style.wall(0.22))
        p.fill(blob(end - 1, level - 1, high * 0.41, high * 0.41, p.random, 0.03), style.wall(0.8))
        p.line(blob(end - 1, level - 1, high * 0.2, high * 0.2, p.random, 0.03), style.wall(0.5), 1.4)
      }
  } else if (style.walls === 'planks') {
    boards(p, box, Math.round(w / 24), style.wall, { top: 0.72, bottom: 0.6, amount: 0.08, side: 0.16 })
  } else {
    surface(p, shape, box, style.wall, {
      top: 0.6,
      bottom: 0.8,
      touch: [34, 6],
      angle: 0.5,
      amount: 0.1,
      opacity: 0.45,
      side: 0.28,
    })
    // The corner posts stop at the foot so they seem to stand on the stones; the right one is
    // darker, away from the light.
    for (const end of [x + 7, x + w - 7])
      beam(p, [end, y], [end, y + h - foot], 14, { ramp: style.timber, tone: end > x + w / 2 ? 0.36 : 0.5 })
  }
  p.fill(`M${at(x, y + h - foot)}h${n(w)}v${n(foot)}h${n(-w)}z`, style.base(0.1))
  // Each row is 0.56 of the foot high but starts half a foot apart, so the rows overlap slightly
  // and the lower one reaches just below the box. The upper row has one stone more, which keeps
  // the joints from lining up.
  for (let row = 0; row < 2; row++)
    stones(
      p,
      course(
        p.random,
        [x - 2, y + h - foot + (row * foot) / 2, w + 4, foot * 0.56],
        Math.round(w / 30) + (row ? 0 : 1),
      ),
      style.base,
    )
}

/** The front door with its stone arch. The game cuts the leaf out exactly in the box. */
export function entrance(p: Picture, leaf: Box, ramp: Ramp, arch: Ramp) {
  const [x, y, w, h] = leaf
  const shape = arched(leaf)
  const c = w / 2
  // Stonework and hinges scale from a door 95 wide, so a door 64 wide gets k 0.67. The width must
  // be above zero, because the side stones climb in steps of 18 * k.
  const k = w / 95
  p.line(shape, arch(0.12), 24 * k, { opacity: 0.75 })
  const ring: Stone[] = []
  // Thirteen stones run over the half circle from left to right, on a radius of c + 6 * k, just
  // outside the leaf. The first six are lighter, as they face the light.
  for (let i = 0; i <= 12; i++) {
    const angle = Math.PI * (1 - i / 12)
    const [cx, cy] = [x + c + Math.cos(angle) * (c + 6 * k), y + c - Math.sin(angle) * (c + 6 * k) * 0.98]
    ring.push([cx - 10 * k, cy - 7 * k, 20 * k, 19 * k, i < 6 ? 0.12 : -0.04])
  }
  for (let level = y + c + 10 * k; level < y + h - 10 * k; level += 18 * k)
    ring.push([x - 16 * k, level, 20 * k, 19 * k, 0.1], [x + w - 4 * k, level, 20 * k, 19 * k, -0.06])
  stones(p, ring, arch)
  // The clip keeps planks and shadows inside the arch, so nothing of the leaf is left outside its
  // cut-out. The hinges start 4 left of the box on purpose and are trimmed flush.
  p.group({ clip: shape }, () => {
    boards(p, leaf, 5, ramp, { top: 0.5, bottom: 0.58, amount: 0.14 })
    for (const hinge of [y + h * 0.38, y + h * 0.84]) {
      p.line(`M${at(x - 4, hinge + 2)}h${n(w * 0.7)}`, '#2b3338', 8 * k, { opacity: 0.35 })
      p.line(`M${at(x - 4, hinge)}h${n(w * 0.7)}`, '#4d5a5c', 6.4 * k)
      p.line(`M${at(x, hinge - 1.6)}h${n(w * 0.63)}`, '#93a39d', 1.5, { opacity: 0.8 })
    }
    p.fill(`M${at(x, y)}h${n(w)}v34q${n(-c)} -20 ${n(-w)} 0z`, '#1d3a4a', { opacity: 0.22 })
    p.fill(`M${at(x + w - 10, y)}h10v${n(h)}h-10z`, '#1d3a4a', { opacity: 0.16 })
  })
  // The knob keeps its size whatever the door's width; the smaller, lighter discs shift up and
  // left to give it a shine.
  const knob: Point = [x + w * 0.84, y + h * 0.63]
  for (const [r, colour, off] of [
    [6.5, '#7b5a2c', 0],
    [5.2, '#dcb25e', 1],
    [1.9, '#fff2c0', 2.5],
  ] as const)
    p.fill(blob(knob[0] - off, knob[1] - off, r, r, p.random, 0, 8), colour)
}

/** A window that opens in the roof: the small round kind with its own hood. */
export function dormer(p: Picture, style: Style, x: number, y: number, size: number) {
  // Left open at the bottom: the fills add Z to close it, while the roof strokes follow just the
  // curve and draw no line along the base.
  const hood = `M${at(x - size * 0.82, y + size * 0.5)}C${at(x - size * 0.8, y - size * 0.8)} ${at(x + size * 0.8, y - size * 0.8)} ${at(x + size * 0.82, y + size * 0.5)}`
  p.fill(`${hood}Z`, '#3b3556', { opacity: 0.3, move: [5, 7], blur: 3 })
  surface(p, `${hood}Z`, [x - size, y - size, size * 2, size * 2], style.timber, { top: 0.5, bottom: 0.62 })
  const r = size * 0.36
  const ring = blob(x, y + size * 0.04, r, r, p.random, 0, 14)
  const glass = p.linear(
    [
      [0, '#7fa6b0'],
      [0.5, '#b9d3cf'],
      [1, '#f0e6c0'],
    ],
    [x - r, y - r],
    [x + r, y + r],
  )
  p.fill(ring, glass)
  p.line(`M${at(x - r, y + 1)}h${n(r * 2)}M${at(x, y - r)}v${n(r * 2)}`, style.timber(0.8), size * 0.06)
  // The frame follows the glazing bars, so its strokes cover their ends.
  p.line(ring, style.timber(0.2), size * 0.16, { move: [1, 1.5], opacity: 0.5 })
  p.line(ring, style.timber(0.84), size * 0.1)
  p.line(hood, style.roof(0.14), size * 0.3, { move: [1, 3] })
  p.line(hood, style.roof(0.56), size * 0.25)
  p.line(hood, style.roof(0.86), size * 0.06, { move: [-1, -size * 0.08], opacity: 0.7 })
  if (style.world === 'dorf') p.line(hood, snow(0.94), size * 0.15, { move: [0, -size * 0.1] })
}

export function chimney(p: Picture, style: Style, [x, y, w, h]: Box) {
  p.fill(`M${at(x, y)}h${n(w)}v${n(h)}h${n(-w)}z`, style.base(0.1))
  const rows = Math.max(3, Math.round(h / 17))
  // Laid from the bottom up, so each course overlaps the one beneath by its extra 8%. Courses
  // alternate between 3 and 4 stones to stagger the joints; a height of 60 gives 4 courses.
  for (let row = rows - 1; row >= 0; row--)
    stones(p, course(p.random, [x, y + (h * row) / rows, w, (h / rows) * 1.08], 3 + (row % 2)), style.base)
  stones(p, course(p.random, [x - 6, y - 11, w + 12, 15], 3, 0.14), style.base)
  if (style.world === 'dorf') p.line(`M${at(x, y - 13)}h${n(w)}`, snow(0.95), 11)
}

/** What grows, lies or drifts about the foot of a building: it roots it in its world's ground. */
export function ground(
  p: Picture,
  style: Style,
  feet: ReadonlyArray<readonly [x: number, r: number]>,
  y: number,
) {
  const { leaf, ground: land } = worlds[style.world]
  const ends = feet.map(([x]) => x)
  // The strip runs 20 past the outermost feet. With no feet the range becomes minus infinity, so
  // both loops are skipped and nothing is drawn.
  const [from, to] = [Math.min(...ends) - 20, Math.max(...ends) + 20]
  p.touches(t => {
    const { random } = t
    for (const [x, r] of feet) {
      if (style.world === 'dorf') {
        for (const [dx, k] of [
          [-0.5, 0.7],
          [0.5, 0.8],
          [0, 1],
        ]) {
          const [rx, ry] = [r * k, r * 0.42 * k]
          t.add(0, snow(0.42), blob(x + dx * r + 2, y - ry * 0.4 + 3, rx, ry, random, 0.04))
          t.add(1, snow(0.78), blob(x + dx * r, y - ry * 0.5, rx * 0.96, ry * 0.9, random, 0.04))
          t.add(2, snow(0.98), blob(x + dx * r - rx * 0.2, y - ry * 0.8, rx * 0.6, ry * 0.45, random, 0.05))
        }
      } else if (style.world === 'insel') {
        for (const [dx, h, lean] of [
          [-0.5, 0.8, -0.25],
          [0.45, 0.7, 0.3],
          [0, 1.2, 0.05],
        ])
          crystal(t, x + dx * r, y, h * r, r * 0.36, dx ? lilac : aqua, lean, 2)
      } else if (style.world === 'lichtung') {
        // Seven fronds fan out around straight up, 0.36 radians apart; depth is highest for the
        // middle one and falls off to both sides.
        for (let i = 0; i < 7; i++)
          frond(t, x, y, -Math.PI / 2 + (i - 3) * 0.36, r * random.between(1.1, 1.5), {
            ramp: leaf,
            depth: 3 - Math.abs(i - 3),
            tone: 0.56 - i * 0.03,
          })
      } else if (style.world === 'bucht') {
        for (let i = 0; i < 9; i++)
          tuft(t, x + random.wobble(r), y + random.wobble(2), r * random.between(0.7, 1.2), {
            ramp: leaf,
            tone: 0.5,
            spread: 0.7,
          })
        t.add(5, rose(0.5), star(x + r * 0.8, y - 2, r * 0.24))
        t.add(6, rose(0.8), star(x + r * 0.78, y - 3, r * 0.14))
      } else {
        bush(t, x, y, r, { depth: 2, leaf: Math.max(5, r * 0.22) })
        for (let i = 0; i < 4; i++)
          flower(t, x + random.wobble(r), y - r * random.between(0.3, 1), 4.6, ['#fff1dc', '#f7d27c'], 30)
      }
    }
    // One tuft or mound per 14 of width: feet at 62 and 452 give a strip of 430 and 31 pieces,
    // which tie the separate feet together.
    for (let i = 0; i < (to - from) / 14; i++) {
      const x = random.between(from, to)
      if (style.world === 'dorf' || style.world === 'insel')
        t.add(
          8,
          land(random.between(0.7, 0.98)),
          blob(x, y + 2, random.between(9, 20), random.between(3, 5), random),
        )
      else tuft(t, x, y + 5 + random.wobble(1), random.between(8, 15), { ramp: land, depth: 8 })
    }
  })
}

/** An iron lantern with a warm light. */
export function lantern(p: Picture, x: number, y: number, size: number) {
  p.glow(x, y + size * 0.5, size * 1.5, size * 1.5, '#ffe0a0', 0.5)
  p.line(`M${at(x, y - size * 0.5)}V${n(y)}`, iron(0.3), size * 0.08)
  // The point (x, y) is where the hanging rod ends, not the lantern's centre; the glass starts
  // 0.16 of the size lower. Its frame has no top bar, because the lid painted last covers that
  // edge.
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
  // The ropes end 0.35 h above the centre, inside the board, so the wood painted afterwards hides
  // their lower ends.
  for (const side of [-1, 1])
    p.line(`M${at(x + side * w * 0.36, y - h * 0.95)}v${n(h * 0.6)}`, linen(0.1), 3.4)
  p.fill(`M${at(x - w / 2 + 5, y - h / 2 + 8)}h${n(w)}v${n(h)}h${n(-w)}z`, '#3b3046', {
    opacity: 0.3,
    blur: 3,
  })
  beam(p, [x - w / 2, y], [x + w / 2, y], h, { ramp: wood, tone: 0.46 })
  // The pale face is inset 6 at the ends and 5.5 above and below, leaving a darker rim, so h has
  // to be well over 11.
  beam(p, [x - w / 2 + 6, y], [x + w / 2 - 6, y], h - 11, { ramp: pale, tone: 0.74, grain: 3 })
}
