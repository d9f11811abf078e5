/*
 * Paints single things for games instead of whole scenes: a brass lantern and the parts of a pond.
 * The firefly's body and wings are separate pictures of the same size, 256 by 256, and fit when
 * laid exactly over each other. `pad` returns a painting function, and its flag decides between a
 * plain pad and a bloom. The exported list holds functions, so each part is painted when it is
 * called.
 */
import { at, blob, brass, dab, leaf, Picture, type Ramp, ramp, smooth, surface, turned } from '../../kit'

/** A lantern with a wide glass, open below: its light falls out there. */
export function lantern(): Picture {
  const p = new Picture(360, 420, 4)
  const ring = blob(180, 34, 20, 20, p.random, 0, 16)
  // Metal is drawn as a dark stroke with a thinner light one on top, which leaves a dark edge of 3
  // on both sides.
  p.line(ring, brass(0.16), 12)
  p.line(ring, brass(0.72), 6)
  p.glow(180, 240, 150, 150, '#ffd76a', 0.5)
  const glass = 'M92 152Q70 250 104 344H256Q290 250 268 152Z'
  p.fill(
    glass,
    p.radial(
      [
        [0, '#fffbe0', 0.96],
        [0.4, '#ffe79a', 0.86],
        [1, '#f0b552', 0.66],
      ],
      [172, 262],
      150,
    ),
  )
  p.fill(
    smooth(
      [
        [110, 172],
        [96, 236],
        [112, 312],
        [122, 312],
        [112, 236],
        [128, 172],
      ],
      true,
    ),
    '#ffffff',
    { opacity: 0.6 },
  )
  for (const x of [92, 268]) {
    // `side` bends each bow outwards, its control point 22 beyond the start. The ends come in by
    // 12, to x 104 and 256, which are the lower corners of the glass.
    const side = x < 180 ? -1 : 1
    const bow = `M${at(x, 150)}Q${at(x + side * 22, 250)} ${at(x - side * 12, 346)}`
    p.line(bow, brass(0.06), 13)
    p.line(bow, brass(0.66), 7)
  }
  // The first number of each pair is a height. The cap ends at y 156 and so covers the upper edge
  // of the glass at 152; the ring below, from 336 to 372, does the same for the lower edge at 344.
  // Both must follow the glass.
  turned(
    p,
    180,
    [
      [52, 16],
      [74, 34],
      [104, 74],
      [134, 112],
      [156, 116],
    ],
    brass,
    { tone: 0.5 },
  )
  turned(
    p,
    180,
    [
      [336, 92],
      [352, 104],
      [372, 88],
    ],
    brass,
    { tone: 0.46 },
  )
  return p
}

const glowing = ramp('#b7791f', '#e2a736', '#f9d05c', '#ffeb9c', '#fffbe0')

/** A firefly that flies to the right: the body, and its wings by themselves, so that they can beat. */
function bug(): Picture {
  const p = new Picture(256, 256, 3)
  p.glow(116, 140, 84, 84, '#ffe27a', 0.7)
  const tail = blob(116, 142, 54, 43, p.random, 0.01, 16)
  surface(p, tail, [62, 98, 108, 88], glowing, { top: 0.96, bottom: 0.5, side: 0.1, touch: [16, 5] })
  for (const x of [94, 124])
    p.line(`M${at(x, 108)}Q${at(x + 12, 142)} ${at(x, 176)}`, glowing(0.16), 5, { opacity: 0.5 })
  for (const [x, turn] of [
    [192, -1.1],
    [210, -0.8],
  ]) {
    // The feeler ends at x + 22 + turn * 4 and y 96 - 34 = 62, the very point where its knob is
    // set. Both formulas have to change together. The head is painted later and hides the roots.
    p.line(`M${at(x, 96)}q${at(6, -24)} ${at(22 + turn * 4, -34)}`, '#4b3440', 5)
    p.fill(blob(x + 22 + turn * 4, 62, 7, 7, p.random, 0, 10), '#ffe79a')
  }
  // A dark shape under a smaller one that is moved up and left: the outline comes out thicker at
  // the lower right.
  p.fill(blob(194, 134, 45, 43, p.random, 0.01, 18), '#4b3440')
  p.fill(blob(191, 129, 40, 37, p.random, 0.01, 18), '#7a5560')
  p.glow(178, 110, 30, 22, '#e9c2b4', 0.6)
  for (const x of [186, 216]) {
    p.fill(blob(x, 130, 12, 15, p.random, 0, 14), '#fffaf0')
    // The pupil sits 3 right of and 2 below the middle of the white, so the firefly looks the way
    // it flies.
    p.fill(blob(x + 3, 132, 8, 11, p.random, 0, 12), '#2c1f2a')
    p.fill(blob(x, 127, 3.4, 4, p.random, 0, 8), '#ffffff')
  }
  p.line('M194 152Q203 161 212 152', '#2c1f2a', 5)
  p.fill(blob(172, 148, 8, 5, p.random, 0, 10), '#f2958c', { opacity: 0.8 })
  return p
}

function wings(): Picture {
  const p = new Picture(256, 256, 3)
  for (const [angle, long] of [
    [-2.3, 96],
    [-1.7, 104],
  ]) {
    // Both wings spring from 146, 110, which on the body's page lies near the top of the glowing
    // tail. The negative angles point upwards, and values beyond -1.57 lean back, against the
    // flight.
    const shape = leaf(146, 110, angle, long, 58)
    p.fill(shape, '#e6f7f0', { opacity: 0.72 })
    p.line(shape, '#ffffff', 4, { opacity: 0.8 })
    p.fill(dab(146, 110, angle, long * 0.7, 6), '#9fd0c4', { opacity: 0.7 })
  }
  return p
}

const pads = ramp('#173f3f', '#265d54', '#3f7f68', '#66a383', '#a8d3a4')

/** A lily pad; one of them blooms and shines. */
function pad(colours: Ramp, shines: boolean): () => Picture {
  return () => {
    const p = new Picture(256, 256, 6)
    // The bloom gets a bright glow around its middle, the plain pad a dark one moved right and
    // down, like a shadow on the water.
    if (shines) p.glow(128, 130, 126, 126, '#ffe07a', 0.9)
    else p.glow(136, 150, 116, 104, '#0d2b30', 0.7)
    if (shines)
      for (let i = 0; i < 10; i++) {
        // Ten petals, 36 degrees apart. They start 58 from the middle, inside the disc of about 76
        // that is painted next, so their roots are hidden. With a length of 62 they reach 120 and
        // stay within the half page of 128.
        const angle = (i / 10) * 2 * Math.PI
        const [x, y] = [128 + Math.cos(angle) * 58, 128 + Math.sin(angle) * 56]
        p.fill(leaf(x, y, angle, 62, 50), i % 2 ? '#ffe9b4' : '#ffd3a8')
      }
    const disc = blob(128, 128, shines ? 76 : 104, shines ? 73 : 96, p.random, 0.012, 20)
    p.fill(disc, colours(0.06), { move: [2, 9] })
    surface(p, disc, [22, 30, 212, 196], colours, { top: 0.74, bottom: 0.46, side: 0.14, touch: [26, 6] })
    p.group({ clip: disc, opacity: 0.5 }, () => {
      // The bloom has no veins, so its count is 0. On a plain pad they run to 110, past the edge
      // at 104, and the clip cuts them off cleanly.
      for (let i = 0; i < (shines ? 0 : 11); i++) {
        const angle = (i / 11) * 2 * Math.PI
        p.line(`M128 128L${at(128 + Math.cos(angle) * 110, 128 + Math.sin(angle) * 104)}`, colours(0.94), 3)
      }
      // Moved right and down inside the clip, the light rim shows broader at the upper left and
      // thins out opposite.
      p.line(disc, colours(1), 8, { move: [2, 3] })
    })
    return p
  }
}

/** What moves on the pond: the firefly's body and wings, a pad, and one in bloom. */
export const fireflyParts = [bug, wings, pad(pads, false), pad(glowing, true)]
