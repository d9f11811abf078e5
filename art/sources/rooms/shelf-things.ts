/*
 * Holds the small objects that stand on a shelf, each painted straight into a given picture. The
 * `y` passed in is the standing line, and shapes are built upwards from it by subtraction; `x` is
 * the middle for most round things and the left edge for rows and boxes. Objects with a radius
 * scale with it, while the rest have fixed sizes. Parts are painted from back to front, so a foot
 * or bowl that comes last hides the joint above it. The objects keep no state and can be called in
 * any order, but a later one covers an earlier one where they overlap.
 */
import {
  azure,
  ball,
  berry,
  blob,
  brass,
  climber,
  crystal,
  dab,
  fir,
  frond,
  honey,
  leaf,
  lilac,
  linen,
  mix,
  mushroom,
  type Picture,
  type Point,
  paleWood,
  puff,
  type Ramp,
  ramp,
  rose,
  rounded,
  sage,
  surface,
  turned,
  worlds,
} from '../../kit'

const INK = '#5c4440'

type Growth = 'ball' | 'fern' | 'hang' | 'tulips' | 'toadstools'

/**
 * One painter for each kind of plant, with the pot's foot and radius as arguments. The record type
 * requires an entry for every `Growth`, so a new kind must be added in both places.
 */
const growths: Readonly<Record<Growth, (p: Picture, x: number, y: number, r: number) => void>> = {
  ball: (p, x, y, r) =>
    p.touches(t => puff(t, x, y - r * 2, r * 1.15, { leaf: 7, ramp: worlds.meadow.leaf })),
  // Just the tuft on top, lower and smaller than in `ball`. The trailing vines are painted by
  // `pot` itself, because they must go behind the pot.
  hang: (p, x, y, r) =>
    p.touches(t => puff(t, x, y - r * 1.5, r * 0.9, { leaf: 6, ramp: worlds.meadow.leaf })),
  fern: (p, x, y, r) =>
    p.touches(t => {
      // Seven fronds fan out from straight up, 0.34 apart. The middle one is longest and has depth
      // 3, the outermost have 0, and the tone falls from 0.62 on the left to 0.38 on the right.
      for (let i = -3; i <= 3; i++)
        frond(t, x, y - r, -Math.PI / 2 + i * 0.34, r * 2.6 - Math.abs(i) * 2, {
          ramp: worlds.meadow.leaf,
          depth: 3 - Math.abs(i),
          tone: 0.5 - i * 0.04,
        })
    }),
  tulips: (p, x, y, r) =>
    p.touches(t => {
      const green = worlds.meadow.leaf
      for (const [i, colour] of (['#e7a08d', '#f2cf86', '#e7a08d', '#f5e6cf'] as const).entries()) {
        // Gives -1.5, -0.5, 0.5 and 1.5, which sets the flowers evenly about the middle. With a
        // radius of 20 the first blooms 18.6 to the left at `y - 50`, and every second one 12
        // higher.
        const side = i - 1.5
        const [fx, fy] = [x + side * r * 0.62, y - r * 2.5 - (i % 2) * r * 0.6]
        // The stem starts from the pot's middle at `y - r`, so the angle is measured from there to
        // the flower.
        t.add(0, green(0.4), dab(x + side * 3, y - r, Math.atan2(fy - y + r, fx - x), r * 2, 2.4))
        t.add(0, green(0.55), leaf(x + side * 4, y - r, -Math.PI / 2 + side * 0.4, r * 1.7, r * 0.4))
        t.add(1, mix(colour, '#a9605c', 0.3), blob(fx + 1, fy + 1.4, r * 0.36, r * 0.46, t.random, 0.05, 8))
        t.add(2, colour, blob(fx, fy, r * 0.33, r * 0.42, t.random, 0.05, 8))
      }
    }),
  toadstools: (p, x, y, r) =>
    p.touches(t => {
      mushroom(t, x - r * 0.5, y - r * 1.1, r * 1.9, { ramp: rose })
      mushroom(t, x + r * 0.55, y - r * 1.05, r * 1.3, { ramp: honey, depth: 2 })
    }),
}

/** A pot with something green in it, standing on (x, y). */
export function pot(p: Picture, x: number, y: number, r: number, clay: Ramp, kind: Growth): void {
  // What hangs down does so behind the pot
  if (kind === 'hang')
    p.touches(t => {
      // The vines start near the rim at `y - 1.3r` and sink 0.34 of the radius with each point.
      // The ninth lies 1.42 radii below `y`, so for a radius of 20 they hang 28 below the standing
      // line.
      for (const side of [-1, -0.3, 0.5, 1]) {
        const vine = Array.from(
          { length: 9 },
          (_, i): Point => [x + side * (r * 0.7 + i * 2.2), y - r * 1.3 + i * r * 0.34],
        )
        climber(t, vine, 7, { ramp: worlds.meadow.leaf })
      }
    })
  // Pairs of height and half-width, listed from the rim down to the foot.
  const profile = [
    [y - r * 1.2, r * 0.86],
    [y - r * 0.9, r * 0.8],
    [y, r * 0.56],
  ] as const
  turned(p, x, profile, clay, { tone: 0.6 })
  p.line(`M${x - r * 0.86} ${y - r * 1.16}H${x + r * 0.86}`, clay(0.86), r * 0.2)
  // The growth comes last so that it can spill over the rim.
  growths[kind](p, x, y, r)
}

export function books(p: Picture, x: number, y: number, list: readonly (readonly [number, number, Ramp])[]) {
  for (const [w, h, colour] of list) {
    surface(p, rounded([x, y - h, w, h], 2.5), [x, y - h, w, h], colour, {
      top: 0.62,
      bottom: 0.46,
      touch: [20, 3],
      angle: Math.PI / 2,
      touches: 14,
    })
    p.line(`M${x + 3} ${y - h + 9}h${w - 6}M${x + 3} ${y - 9}h${w - 6}`, colour(0.95), 2.2, { opacity: 0.6 })
    // Moves the local `x` to the next book, its width plus a gap of 1. The caller's own value
    // isn't changed, so it has to work out the end of the row itself.
    x += w + 1
  }
}

/** One more book, which leans on its neighbour. */
export const leaning = (p: Picture, x: number, y: number, h: number, colour: Ramp) =>
  p.group({ turn: [13, x + 8, y] }, () => books(p, x, y, [[13, h, colour]]))

/** Preserves with a cloth cap and a label. */
export function jar(p: Picture, x: number, y: number, r: number, inside: Ramp, cap: Ramp): void {
  // The height follows from the radius: 18 gives 45. The cap rises about 12 above that in fixed
  // units, so a smaller jar has a relatively larger cap.
  const h = r * 2.5
  const profile = [
    [y - h, r * 0.72],
    [y - h * 0.84, r],
    [y - h * 0.1, r],
    [y, r * 0.84],
  ] as const
  turned(p, x, profile, inside, { tone: 0.5 })
  p.fill(rounded([x - r * 0.62, y - h * 0.62, r * 1.24, h * 0.36], 3), '#fdf6e4', { opacity: 0.85 })
  p.line(`M${x - r * 0.35} ${y - h * 0.44}h${r * 0.7}`, '#a98a72', 2, { opacity: 0.6 })
  // The lower edge of the cap lies 5 to 12 below the jar's top, which hides the rim.
  p.fill(
    `M${x - r * 0.95} ${y - h + 5}Q${x} ${y - h + 12} ${x + r * 0.95} ${y - h + 5}L${x + r * 0.7} ${y - h - 9}Q${x} ${y - h - 15} ${x - r * 0.7} ${y - h - 9}Z`,
    cap(0.56),
  )
  p.line(`M${x - r * 0.74} ${y - h - 1}Q${x} ${y - h + 5} ${x + r * 0.74} ${y - h - 1}`, cap(0.9), 2.4)
}

export function candles(p: Picture, x: number, y: number, wax: Ramp = linen): void {
  for (const [dx, h] of [
    [0, 44],
    [20, 32],
    [38, 52],
  ]) {
    const profile = [
      [y - h, 7.5],
      [y - 4, 7.5],
      [y, 10],
    ] as const
    turned(p, x + dx, profile, wax, { tone: 0.7 })
    p.line(`M${x + dx} ${y - h}v-7`, INK, 2)
  }
}

export function mug(p: Picture, x: number, y: number, colour: Ramp): void {
  // The handle is painted before the body so that its ends disappear behind the cup.
  p.line(`M${x + 11} ${y - 18}q11 0 9 9q-2 5 -9 4`, colour(0.5), 4)
  const profile = [
    [y - 24, 12],
    [y, 10],
  ] as const
  turned(p, x, profile, colour, { tone: 0.62 })
}

export function teapot(p: Picture, x: number, y: number, colour: Ramp): void {
  const profile = [
    [y - 40, 12],
    [y - 34, 22],
    [y - 16, 27],
    [y, 16],
  ] as const
  turned(p, x, profile, colour, { tone: 0.66 })
  p.line(`M${x + 25} ${y - 18}q14 -4 14 -20M${x - 25} ${y - 30}q-20 2 -12 18q4 6 12 6`, colour(0.5), 6)
  p.touches(t => ball(t, x, y - 45, 5, 5, colour, 3))
}

/** Marbles, floats, cones: a few round things in a row, by their radii. */
export const balls = (p: Picture, x: number, y: number, list: readonly (readonly [number, Ramp])[]) =>
  p.touches(t => {
    for (const [r, colour] of list) {
      // Raising the centre by the radius makes balls of any size rest on the same line. From 396,
      // radii of 15 and 11 give centres at 411 and 439.
      ball(t, x + r, y - r, r, r, colour, 2)
      x += 2 * r + 2
    }
  })

/** A glass ball on a foot, with a fir in the snow. */
export function snowGlobe(p: Picture, x: number, y: number): void {
  p.touches(t => ball(t, x, y - 32, 22, 22, azure, 0))
  // A separate call after the glass, so the tree is painted over the ball and not mixed in with
  // its touches.
  p.touches(t => fir(t, x, y - 18, 26, 16, { ramp: worlds.dorf.leaf, snow: null }))
  // The remainders scatter nine flakes without a random position: x runs from -14 to 12 around the
  // middle and the height from 48 down to 19. That keeps them inside the ball, whose radius is 22.
  const flakes = Array.from({ length: 9 }, (_, i) =>
    blob(x - 14 + ((i * 11) % 29), y - 48 + ((i * 17) % 30), 1.8, 1.8, p.random, 0.02, 6),
  )
  p.fill(flakes.join(''), '#fffaf0')
  const foot = [
    [y - 14, 17],
    [y, 21],
  ] as const
  turned(p, x, foot, paleWood, { tone: 0.5 })
}

export function pottedFir(p: Picture, x: number, y: number): void {
  // The tree starts 4 below the pot's rim and is painted first, so the pot hides its base.
  p.touches(t => fir(t, x, y - 18, 74, 50, { ramp: worlds.dorf.leaf, snow: null }))
  const profile = [
    [y - 22, 17],
    [y, 12],
  ] as const
  turned(p, x, profile, berry, { tone: 0.56 })
}

export function gingerbread(p: Picture, x: number, y: number): void {
  const cake = ramp('#7a4a34', '#a46a46', '#c88e60', '#e2b588')
  // The walls stand from `x` to `x + 52` with the ridge above the middle at `x + 26`. The windows
  // at 9 and 43 are equally far from the walls, so a new width means changing them all.
  surface(
    p,
    `M${x} ${y}V${y - 30}L${x + 26} ${y - 58}L${x + 52} ${y - 30}V${y}Z`,
    [x, y - 58, 52, 58],
    cake,
    { top: 0.7, bottom: 0.5, touches: 40, touch: [14, 4] },
  )
  p.line(`M${x - 6} ${y - 27}L${x + 26} ${y - 61}L${x + 58} ${y - 27}`, '#fff8ea', 6)
  // Six scallops of 8 cover 48 of the 52 units of the front.
  p.line(`M${x} ${y - 24}${'q4 7 8 0'.repeat(6)}`, '#fff8ea', 2.6)
  p.fill(rounded([x + 19, y - 20, 14, 20], 6), '#8a3f46')
  p.touches(t => {
    for (const dx of [9, 43]) ball(t, x + dx, y - 12, 3.6, 3.6, berry)
  })
}

export function horse(p: Picture, x: number, y: number, colour: Ramp): void {
  // Apart from its start the path is relative: up the back leg, along the back, around the head,
  // then down the front leg and under the belly. It begins at the rear foot and reaches `x + 56`
  // at the muzzle.
  const body = `M${x} ${y}v-22q-2 -16 12 -16h16l10 -20l12 2l6 10l-10 4q-2 14 -4 20v22h-9v-17h-23v17z`
  surface(p, body, [x - 2, y - 58, 58, 58], colour, {
    top: 0.62,
    bottom: 0.4,
    touches: 40,
    touch: [12, 4],
  })
  p.line(`M${x + 14} ${y - 37}v14M${x + 22} ${y - 37}v14M${x + 35} ${y - 48}l9 5`, '#f4d9a0', 3)
}

/** A carved owl with round eyes. */
export function owl(p: Picture, x: number, y: number, colour: Ramp): void {
  const body = `M${x - 18} ${y}Q${x - 27} ${y - 34} ${x - 18} ${y - 50}L${x - 15} ${y - 60}L${x - 6} ${y - 54}H${x + 6}L${x + 15} ${y - 60}L${x + 18} ${y - 50}Q${x + 27} ${y - 34} ${x + 18} ${y}Z`
  surface(p, body, [x - 24, y - 60, 48, 60], colour, {
    top: 0.62,
    bottom: 0.42,
    touches: 50,
    touch: [12, 4],
  })
  p.fill(`M${x - 11} ${y - 4}Q${x} ${y - 52} ${x + 11} ${y - 4}Z`, colour(0.86), { opacity: 0.7 })
  for (const side of [-8, 8]) {
    p.fill(blob(x + side, y - 42, 8, 8, p.random, 0.03, 10), '#fdf3dc')
    p.fill(blob(x + side, y - 41, 3.6, 4, p.random, 0.03, 8), INK)
  }
  p.fill(`M${x - 3.4} ${y - 36}h6.8l-3.4 7z`, '#e0a050')
}

/** Moss under a glass bell. */
export function terrarium(p: Picture, x: number, y: number): void {
  p.touches(t => {
    puff(t, x - 8, y - 15, 13, { leaf: 6, ramp: worlds.lichtung.leaf })
    puff(t, x + 11, y - 12, 10, { leaf: 5, ramp: worlds.meadow.leaf })
    // The depth of 40 brings the mushroom in front of both tufts of moss.
    mushroom(t, x + 2, y - 16, 22, { ramp: rose, depth: 40 })
  })
  const bell = `M${x - 26} ${y - 5}V${y - 36}A26 26 0 0 1 ${x + 26} ${y - 36}V${y - 5}Z`
  // The glass is translucent and painted over the plants, so they show through it.
  p.fill(bell, '#e4f1e8', { opacity: 0.3 })
  p.line(bell, '#f6fbf0', 2.6, { opacity: 0.7 })
  p.line(`M${x - 18} ${y - 14}V${y - 36}q1 -12 9 -16`, '#ffffff', 4, { opacity: 0.55 })
  p.fill(rounded([x - 31, y - 7, 62, 7], 3), paleWood(0.5))
}

/** A lighthouse of painted wood. */
export function lighthouse(p: Picture, x: number, y: number): void {
  const profile = [
    [y - 58, 9],
    [y, 16],
  ] as const
  const tower = turned(p, x, profile, linen, { tone: 0.68 })
  // The stripes are 40 wide, more than the tower anywhere; the outline returned by `turned` trims
  // them to its slanting sides.
  p.group({ clip: tower }, () => {
    for (const dy of [44, 18]) p.fill(`M${x - 20} ${y - dy}h40v13h-40z`, '#cf7a68', { opacity: 0.9 })
  })
  p.fill(rounded([x - 8, y - 72, 16, 14], 3), '#f6d98c')
  p.fill(`M${x - 12} ${y - 71}L${x} ${y - 84}L${x + 12} ${y - 71}Z`, '#b9604f')
  p.line(`M${x - 13} ${y - 58}h26`, '#8f5146', 4)
}

export function sailboat(p: Picture, x: number, y: number, sail: Ramp): void {
  p.line(`M${x} ${y - 10}V${y - 64}`, paleWood(0.3), 3.4)
  const main = `M${x + 3} ${y - 62}Q${x + 30} ${y - 38} ${x + 27} ${y - 18}H${x + 3}Z`
  surface(p, main, [x, y - 62, 30, 46], sail, { top: 0.74, bottom: 0.58, touches: 24, touch: [12, 4] })
  p.fill(`M${x - 4} ${y - 54}Q${x - 22} ${y - 34} ${x - 22} ${y - 18}H${x - 4}Z`, linen(0.72))
  const hull = `M${x - 31} ${y - 15}H${x + 34}Q${x + 26} ${y} ${x + 14} ${y}H${x - 14}Q${x - 26} ${y} ${x - 31} ${y - 15}Z`
  // The hull comes last and reaches up to `y - 15`, which covers the foot of the mast at `y - 10`.
  surface(p, hull, [x - 31, y - 15, 65, 15], paleWood, {
    top: 0.66,
    bottom: 0.4,
    touches: 20,
    touch: [20, 3],
  })
}

export function starfish(p: Picture, x: number, y: number, colour: Ramp): void {
  p.touches(t => {
    for (let i = 0; i < 5; i++) {
      const a = -Math.PI / 2 + (i / 5) * Math.PI * 2
      // Shadow, body and highlight use the same three depths for all five arms, so the shadow of
      // one arm doesn't lie on its neighbour.
      t.add(0, colour(0.36), leaf(x + 1, y - 19, a, 25, 15))
      t.add(1, colour(0.62), leaf(x, y - 20, a, 22, 11))
      t.add(2, colour(0.86), dab(x + Math.cos(a) * 9, y - 20 + Math.sin(a) * 9, a, 11, 3))
    }
  })
}

/** Branches of coral in a bowl. */
export const coral = (p: Picture, x: number, y: number, colour: Ramp) => {
  const branches = [
    [-0.7, 34],
    [-0.24, 50],
    [0.16, 42],
    [0.62, 36],
  ] as const
  for (const [lean, h] of branches) {
    // The lean is measured from upright, so sine moves sideways and cosine upwards. A lean of
    // -0.24 with a height of 50 ends about 12 to the left at `y - 54.6`.
    const [tx, ty] = [x + Math.sin(lean) * h, y - 6 - Math.cos(lean) * h]
    // Each branch forks at 55 percent of its length, and the twig points to the side to which the
    // branch leans.
    const [fx, fy] = [x + Math.sin(lean) * h * 0.55, y - 6 - Math.cos(lean) * h * 0.55]
    const way = `M${x} ${y - 4}L${tx} ${ty}M${fx} ${fy}l${lean < 0 ? -9 : 9} -10`
    p.line(way, colour(0.34), 8)
    p.line(way, colour(0.66), 4.4, { move: [-1, -1] })
  }
  // The bowl is painted after the branches to cover the point where they all meet.
  p.fill(
    `M${x - 20} ${y - 9}H${x + 20}Q${x + 16} ${y} ${x + 8} ${y}H${x - 8}Q${x - 16} ${y} ${x - 20} ${y - 9}Z`,
    sage(0.56),
  )
}

/** A small brass telescope on three legs. */
export function telescope(p: Picture, x: number, y: number): void {
  p.line(
    `M${x} ${y - 36}L${x - 15} ${y}M${x} ${y - 36}L${x + 15} ${y}M${x} ${y - 36}V${y - 2}`,
    paleWood(0.34),
    4,
  )
  // Three tubes along one slanting axis, each starting before the last has ended: 0 lies before 4,
  // and 18 before 22. They widen to the right, and the wider tube covers the end of the narrower
  // one.
  for (const [from, to, w] of [
    [-28, 4, 10],
    [0, 22, 14],
    [18, 34, 18],
  ]) {
    const on = (k: number) => `${x + k * 0.9} ${y - 42 - k * 0.44}`
    p.line(`M${on(from)}L${on(to)}`, brass(0.34), w)
    p.line(`M${on(from)}L${on(to)}`, brass(0.74), w * 0.5, { move: [-1, -2] })
  }
}

/** A planet with its ring. */
export function planet(p: Picture, x: number, y: number, colour: Ramp): void {
  // The stand comes before the ball so that the ball hides its upper end, and the ring after it so
  // that it passes in front.
  p.line(`M${x} ${y - 14}V${y}M${x - 13} ${y - 1}H${x + 13}`, brass(0.4), 4.4)
  p.touches(t => ball(t, x, y - 34, 19, 19, colour, 0))
  p.line(`M${x - 30} ${y - 24}Q${x + 2} ${y - 18} ${x + 30} ${y - 44}`, honey(0.7), 5)
}

export const crystals = (p: Picture, x: number, y: number, colour: Ramp) =>
  p.touches(t => {
    crystal(t, x - 13, y, 34, 15, colour, -0.2)
    crystal(t, x + 13, y, 28, 14, colour, 0.24, 1)
    // The tall upright crystal has the highest depth and stands in front of the two leaning ones.
    crystal(t, x, y, 50, 18, colour, 0, 2)
  })

/** A crescent on a foot, a night light for the smallest. */
export function moon(p: Picture, x: number, y: number): void {
  // Two arcs between the same points leave a crescent. The points are 41.5 apart, more than twice
  // the inner radius of 20, so SVG enlarges that radius to about 20.7 and the inner edge becomes a
  // half circle.
  const shape = `M${x + 9} ${y - 56}A26 26 0 1 0 ${x + 20} ${y - 16}A20 20 0 0 1 ${x + 9} ${y - 56}Z`
  p.fill(shape, honey(0.34), { move: [1.5, 2] })
  surface(p, shape, [x - 22, y - 58, 44, 52], honey, { top: 0.82, bottom: 0.6, touches: 40, touch: [9, 4] })
  p.line(`M${x - 9} ${y - 36}q3 4 6 0`, INK, 2.4)
  p.fill(rounded([x - 16, y - 7, 34, 7], 3.4), lilac(0.4))
}

/** A box for small things. */
export const box = (p: Picture, x: number, y: number, wood: Ramp, lid: Ramp) => {
  surface(p, rounded([x, y - 30, 56, 30], 5), [x, y - 30, 56, 30], wood, {
    top: 0.68,
    bottom: 0.44,
    touches: 24,
    touch: [20, 3],
  })
  // The lid juts out 2 on both sides of the 56 wide box; its control point at `y - 48` lifts the
  // middle to `y - 38`.
  p.fill(`M${x - 2} ${y - 28}Q${x + 28} ${y - 48} ${x + 58} ${y - 28}Z`, lid(0.56))
  p.line(`M${x} ${y - 28}H${x + 56}`, lid(0.84), 3)
  p.touches(t => ball(t, x + 28, y - 18, 4, 4, brass))
}
