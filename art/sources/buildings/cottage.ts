/*
 * Supplies the parts of a cottage, which a caller paints one after the other onto the same
 * Picture. saddle only describes a roof as a Sheet, a function from u (left to right) and v (ridge
 * to eaves) to a point, and tiled covers such a shape with tiles and light. The other functions
 * work from a box or a point and know nothing of the roof, so the caller has to make the positions
 * fit.
 */
import {
  at,
  type Box,
  beam,
  blob,
  bush,
  course,
  flower,
  lerp,
  n,
  type Picture,
  plaster,
  roofOutline,
  roofTile,
  type Stone,
  shingles,
  stone,
  stones,
  surface,
  tuft,
  wood,
  worlds,
} from '../../kit'
import type { Sheet } from './forms'

const { leaf, ground, shade } = worlds.meadow

/** A soft saddle roof over `x`, `half` wide to each side at its eaves; `ridge` is the share of that at its top. */
export const saddle =
  (x: number, top: number, eaves: number, half: number, ridge = 0.74): Sheet =>
  (u, v) => {
    // side runs from -1 to 1. The roof sags in the middle by 0.045 of half, and the sixth power
    // lifts just the outer corners of the eaves. With half 200 the ridge reaches 148 to each side,
    // the sag is 9 and the corners rise by 12.
    const side = u * 2 - 1
    return [
      x + side * half * lerp(ridge, 1, v ** 0.8),
      lerp(top, eaves, v) + (1 - side * side) * half * 0.045 - side ** 6 * half * 0.06 * v,
    ]
  }

/** A roof of red tiles with its light and its shade. */
export function tiled(p: Picture, roof: Sheet, rows: number, columns: number) {
  // The dark fill goes below the tiles and closes whatever they leave open, which then reads as a
  // shadow.
  const outline = roofOutline(roof)
  p.fill(outline, roofTile(0.1))
  shingles(p, roof, rows, columns, roofTile, { tone: (u, v) => 0.74 - u * 0.34 - v * 0.08 })
  const right = roof(1, 1)
  const size = right[0] - roof(0, 1)[0]
  // A row of caps covers the ridge, half as many as there are columns but at least three. Since
  // slice(1) drops the first point, ridge[i] is the left end of the cap that ends at [x, y]. Each
  // starts 2 early and ends 3 late, so neighbours overlap by 5.
  const caps = Math.max(3, Math.round(columns * 0.5))
  const ridge = Array.from({ length: caps + 1 }, (_, i) => roof(i / caps, 0))
  stones(
    p,
    ridge.slice(1).map(([x, y], i): Stone => {
      const from = ridge[i][0]
      return [from - 2, y - size * 0.016, x - from + 5, size * 0.045, 0.12 - i * 0.03]
    }),
    roofTile,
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
  p.fill(outline, warm)
  p.fill(outline, cool)
}

/** The shade that eaves throw on what is below them. */
export function underEaves(p: Picture, [x, y, w, h]: Box) {
  const dark = p.linear(
    [
      [0, '#4a3f5c', 0.6],
      [0.45, shade, 0.22],
      [1, shade, 0],
    ],
    [x, y],
    [x, y + h],
  )
  p.fill(`M${at(x, y)}h${n(w)}v${n(h)}h${n(-w)}z`, dark)
}

/** A whitewashed wall between timbers, on a foot of stones. */
export function limeWall(p: Picture, box: Box) {
  const [x, y, w, h] = box
  // The stone foot takes 0.22 of the height but no more than 34: a wall of 100 gets 22, one of 200
  // gets 34. The posts stop where it begins.
  const foot = Math.min(34, h * 0.22)
  surface(p, `M${at(x, y)}h${n(w)}l-2 ${n(h)}h${n(4 - w)}z`, box, plaster, {
    top: 0.6,
    bottom: 0.8,
    touch: [34, 6],
    angle: 0.5,
    amount: 0.1,
    opacity: 0.45,
    side: 0.28,
  })
  for (const end of [x + 7, x + w - 7])
    beam(p, [end, y], [end, y + h - foot], 14, { tone: end > x + w / 2 ? 0.36 : 0.5 })
  p.fill(`M${at(x, y + h - foot)}h${n(w)}v${n(foot)}h${n(-w)}z`, stone(0.1))
  for (let row = 0; row < 2; row++) {
    // The rows start half a foot apart and are 0.56 of it high, so they overlap a little. The
    // upper one has one stone more.
    const line: Box = [x - 2, y + h - foot + (row * foot) / 2, w + 4, foot * 0.56]
    stones(p, course(p.random, line, Math.round(w / 30) + (row ? 0 : 1)))
  }
}

/** A small round window with its own hood in the roof. */
export function dormer(p: Picture, x: number, y: number, size: number) {
  // The path stays open for the strokes of the hood; only the fills add Z. A closed stroke would
  // draw tiles across the bottom too.
  const hood = `M${at(x - size * 0.82, y + size * 0.5)}C${at(x - size * 0.8, y - size * 0.8)} ${at(x + size * 0.8, y - size * 0.8)} ${at(x + size * 0.82, y + size * 0.5)}`
  p.fill(`${hood}Z`, '#3b3556', { opacity: 0.3, move: [5, 7], blur: 3 })
  surface(p, `${hood}Z`, [x - size, y - size, size * 2, size * 2], wood, { top: 0.5, bottom: 0.62 })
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
  p.line(`M${at(x - r, y + 1)}h${n(r * 2)}M${at(x, y - r)}v${n(r * 2)}`, wood(0.8), size * 0.06)
  // The frame follows the glazing bars and covers their ends.
  p.line(ring, wood(0.2), size * 0.16, { move: [1, 1.5], opacity: 0.5 })
  p.line(ring, wood(0.84), size * 0.1)
  p.line(hood, roofTile(0.14), size * 0.3, { move: [1, 3] })
  p.line(hood, roofTile(0.56), size * 0.25)
  p.line(hood, roofTile(0.86), size * 0.06, { move: [-1, -size * 0.08], opacity: 0.7 })
}

/** Bushes in blossom and grass root a building in the meadow. */
export function rooted(p: Picture, feet: ReadonlyArray<readonly [x: number, r: number]>, foot: number) {
  const ends = feet.map(([x]) => x)
  const [from, to] = [Math.min(...ends) - 20, Math.max(...ends) + 20]
  p.touches(t => {
    const { random } = t
    for (const [x, r] of feet) {
      bush(t, x, foot, r, { depth: 2, leaf: Math.max(5, r * 0.22) })
      for (let i = 0; i < 4; i++)
        flower(t, x + random.wobble(r), foot - r * random.between(0.3, 1), 4.6, ['#fff1dc', '#f7d27c'], 30)
    }
    // The grass has a higher layer number than the bushes and stands in front of them; the dark
    // patches added last use 0 and lie at the ground.
    for (let i = 0; i < (to - from) / 14; i++)
      tuft(t, random.between(from, to), foot + 5 + random.wobble(1), random.between(8, 15), {
        ramp: ground,
        depth: 8,
      })
    for (const [x, r] of feet) t.add(0, leaf(0.2), blob(x, foot, r, r * 0.2, random))
  })
}
