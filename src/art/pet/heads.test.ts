/*
 * Draws adult pets, cuts the head's path out of the SVG text and compares its outermost points
 * with a table of expected reaches. The curves are sampled, so a control point lying outside the
 * outline does not count as part of it.
 */
import { expect, test } from 'vitest'
import { petSVG } from './pet'

/** The outermost points of a path of absolute moves, lines and curves. */
function extents(d: string): number[] {
  const spots: [number, number][] = []
  let from: [number, number] = [0, 0]
  for (const [, letter, numbers] of d.matchAll(/([MLQC])([^MLQCZ]*)/g)) {
    const n = numbers.trim().split(/[ ,]+/).map(Number)
    const points = [from]
    for (let i = 0; i < n.length; i += 2) points.push([n[i], n[i + 1]])
    // Blending neighbouring points until one is left gives the curve's point at `t`. A move starts
    // at 1, which keeps the blend from the origin out of the measurement.
    for (let t = letter === 'M' ? 1 : 0; t <= 1; t += 0.01) {
      let row = points
      while (row.length > 1)
        row = row
          .slice(1)
          .map(([x, y], i) => [row[i][0] + t * (x - row[i][0]), row[i][1] + t * (y - row[i][1])])
      spots.push(row[0])
    }
    // Steps of 0.01 add up inexactly and may miss 1, so the exact end is added as well.
    from = points.at(-1)!
    spots.push(from)
  }
  const [xs, ys] = [spots.map(([x]) => x), spots.map(([, y]) => y)]
  return [Math.min(...xs), Math.max(...xs), Math.min(...ys), Math.max(...ys)]
}

/** How far each head reaches to the left, right, top and bottom, in head radii. */
test.each(
  Object.entries({
    grummel: [-1.05, 1.05, -0.85, 0.62],
    mopsi: [-1.12, 1.12, -0.9, 0.8175],
    zahni: [-1.02, 1.02, -0.94, 1.215],
    quarzi: [-1.02, 1.02, -1.02, 0.84],
    schlupfi: [-1.08, 1.08, -0.88, 0.895],
    glibbi: [-1.383, 0.793, -0.692, 0.996],
    wuschel: [-1.02, 1.02, -0.94, 0.84],
    kraxx: [-0.92, 1.1, -0.96, 0.853],
    funki: [-1.04, 1.04, -0.94, 0.98],
    luni: [-1.3, 1.3, -0.72, 0.71],
    vulki: [-1.162, 1.162, -0.98, 0.98],
    prisma: [-0.88, 0.88, -0.93, 0.9975],
    nyx: [-0.8, 0.8, -0.98, 1.28],
    donni: [-1.08, 1.08, -1.15, 0.965],
  }),
)('the head of %s has its own outline', (species, reach) => {
  const picture = petSVG({ species, stage: 'adult', originalCards: true })
  const outline = picture.match(/<path d="([^"]*)" fill="url\(#p0-headbg\)"/)?.[1] ?? ''
  const [left, right, top, bottom] = extents(outline)
  // Back from pixels to head radii: with the middle at (100, 90) and a radius of 55, a left edge
  // at 42.25 becomes -1.05.
  const measured = [(left - 100) / 55, (right - 100) / 55, (top - 90) / 55, (bottom - 90) / 55]
  measured.forEach((value, i) => {
    expect(value).toBeCloseTo(reach[i], 1.7)
  })
})
