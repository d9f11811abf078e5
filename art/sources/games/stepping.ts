/*
 * Draws the pieces of a stepping-stone path on square canvases: stones, thickets and a wreath of
 * blossoms. The list at the end holds functions, not pictures, so nothing is drawn until an entry
 * is called. Stones and thickets come from makers that take a seed, while the wreath is already
 * such a function. The order of the list matters to whoever picks by index: four grey stones, the
 * golden one, two thickets, the wreath.
 */
import {
  blob,
  blossoms,
  dab,
  flower,
  honey,
  leaf,
  Picture,
  puff,
  type Ramp,
  stone,
  surface,
  worlds,
} from '../../kit'

const { lichtung } = worlds

/** A flat stone in the grass, seen a little from in front. */
function slab(colours: Ramp, seed: number): () => Picture {
  return () => {
    const p = new Picture(256, 256, seed)
    const { random } = p
    // The outline is made once and used for the sides, the face and the clip. A second call with
    // the same random source could give another shape, and the layers would no longer fit.
    const top = blob(128, 116, 108, 96, random, 0.045, 9)
    p.glow(140, 148, 122, 100, lichtung.shade, 0.75)
    // The same outline, moved down by 26 and then by 16, shows below the face as the thickness of
    // the stone.
    p.fill(top, colours(0.12), { move: [2, 26] })
    p.fill(top, colours(0.3), { move: [0, 16] })
    surface(p, top, [20, 20, 216, 192], colours, {
      top: 0.84,
      bottom: 0.6,
      side: 0.14,
      touch: [34, 9],
      touches: 200,
    })
    p.group({ clip: top }, () => {
      p.line(top, colours(1), 9, { opacity: 0.55, move: [3, 4] })
      p.glow(96, 80, 70, 46, '#fffbe8', 0.5)
      for (let i = 0; i < 4; i++) {
        const [x, y] = [random.between(60, 200), random.between(60, 180)]
        p.fill(dab(x, y, random.between(0, 3), 30, 4), colours(0.24), { opacity: 0.5 })
      }
    })
    p.touches(t => {
      for (let i = 0; i < 34; i++) {
        // The angle stays between 0 and pi, where the sine is positive and y grows downwards, so
        // the blades stand only along the front rim.
        const angle = random.between(0.1, 3.04)
        const [x, y] = [128 + Math.cos(angle) * 108, 134 + Math.sin(angle) * 96]
        t.add(
          y,
          lichtung.ground(random.between(0.3, 0.66)),
          leaf(x, y + 8, -1.57 + random.wobble(0.5), 22, 8),
        )
      }
    })
    return p
  }
}

/** Nobody walks through it. */
function thicket(seed: number): () => Picture {
  return () => {
    const p = new Picture(256, 256, seed)
    p.glow(140, 168, 124, 84, lichtung.shade, 0.8)
    p.touches(t => {
      const within = [128, 120, 120, 110] as const
      for (const [x, y, r] of [
        [74, 140, 54],
        [186, 136, 56],
        [128, 92, 66],
        [98, 176, 48],
        [164, 178, 48],
      ])
        puff(t, x, y, r, { ramp: lichtung.leaf, leaf: 17, depth: y, within, tone: -0.22 })
      // The depth of 400 is beyond that of the puffs, whose largest is 178. The seed also picks
      // the blossom: 7 takes entry 1, 12 takes entry 0.
      for (let i = 0; i < 9; i++)
        flower(t, t.random.between(50, 206), t.random.between(60, 196), 9, blossoms[seed % 3], 400)
    })
    return p
  }
}

/** Blossoms that open around a stone on which somebody has stood. */
function wreath(): Picture {
  const p = new Picture(256, 256, 5)
  p.touches(t => {
    // With 17 places and three kinds of blossom, the last one differs from the first where the
    // ring closes; 16 would put two alike side by side.
    for (let i = 0; i < 17; i++) {
      const angle = (i / 17) * 2 * Math.PI + t.random.wobble(0.12)
      const [x, y] = [128 + Math.cos(angle) * 110, 130 + Math.sin(angle) * 100]
      t.add(y - 1, lichtung.leaf(0.5), leaf(x, y, angle + 0.9, 24, 10))
      t.add(y - 1, lichtung.leaf(0.66), leaf(x, y, angle - 0.9, 22, 10))
      flower(t, x, y, t.random.between(10, 14), blossoms[i % 3], y)
    }
  })
  return p
}

/** Four stones, the golden one at the end of the way, two thickets, and the blossoms. */
export const steppingStones = [
  ...[3, 8, 14, 21].map(seed => slab(stone, seed)),
  slab(honey, 9),
  thicket(7),
  thicket(12),
  wreath,
]
