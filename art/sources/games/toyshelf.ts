/*
 * Paints a toy cupboard from back to front: wooden wall and light wash, shelves with sitting
 * animals, a dark drawer hole, a heap of animals inside it, and last the drawer front with its
 * star. Each call covers what was painted before it, so the order of calls decides what is hidden.
 * The same animal routine serves the shelves and the heap, with size, fur ramp and ear shape
 * handed in.
 */
import {
  at,
  beam,
  blob,
  boards,
  contact,
  honey,
  light,
  linen,
  type Picture,
  type Point,
  paleWood,
  paper,
  type Ramp,
  rose,
  rounded,
  smooth,
  stroke,
  surface,
  wood,
} from '../../kit'
import { field } from './parts'

/** A round plush animal without legs, as they sit in a row. */
function plushie(p: Picture, x: number, y: number, r: number, fur: Ramp, ears: 'round' | 'long' = 'round') {
  contact(p, x, y, r * 1.1, r * 0.16, '#3a2420')
  // The y passed in is the line the toy sits on. With r = 74 the centre lies 69.6 above it and the
  // body reaches 71 down, so it sinks about 1.5 pixels into its seat.
  const cy = y - r * 0.94
  for (const side of [-1, 1]) {
    // Ears come before the body, which then covers their lower ends; painted later they would seem
    // stuck on.
    const ear: Point =
      ears === 'round' ? [x + side * r * 0.62, cy - r * 0.74] : [x + side * r * 0.44, cy - r * 1.16]
    const [rx, ry] = ears === 'round' ? [0.32, 0.32] : [0.22, 0.5]
    p.fill(blob(...ear, r * rx, r * ry, p.random, 0.02), fur(0.24))
    p.fill(blob(ear[0] - 2, ear[1] - 3, r * rx * 0.9, r * ry * 0.9, p.random, 0.02), fur(0.56))
    p.fill(blob(ear[0], ear[1] + 3, r * rx * 0.5, r * ry * 0.56, p.random, 0.02), linen(0.76))
  }
  // The outline is kept because it is drawn with randomness: both fills and the clip need the very
  // same edge.
  const body = blob(x, cy, r, r * 0.96, p.random, 0.012, 18)
  p.fill(body, fur(0.22), { move: [2, 3] })
  p.fill(body, fur(0.5))
  p.touches(
    t => {
      for (let i = 0; i < 260; i++) {
        // These points fill a square, so strokes from its corners fall outside the round body and
        // rely on the clip.
        const [u, v] = [t.random.between(-1, 1), t.random.between(-1, 1)]
        const tone = 0.3 + 0.6 * light(u, v, 0, 0, 1, 1) + t.random.wobble(0.08)
        t.add(0, fur(tone), stroke(x + u * r, cy + v * r, Math.atan2(v, u), r * 0.22, r * 0.035))
      }
    },
    { clip: body, opacity: 0.5 },
  )
  for (const side of [-1, 1]) {
    p.fill(blob(x + side * r * 0.34, cy - r * 0.06, r * 0.09, r * 0.12, p.random, 0, 12), '#3a2a30')
    p.fill(
      blob(x + side * r * 0.34 - r * 0.03, cy - r * 0.1, r * 0.035, r * 0.035, p.random, 0, 8),
      '#fffdf4',
    )
    p.fill(blob(x + side * r * 0.56, cy + r * 0.18, r * 0.14, r * 0.09, p.random, 0.02), rose(0.5), {
      opacity: 0.6,
    })
  }
  p.line(
    `M${at(x - r * 0.11, cy + r * 0.16)}q${r * 0.055} ${r * 0.1} ${r * 0.11} 0q${r * 0.055} ${r * 0.1} ${r * 0.11} 0`,
    '#3a2a30',
    r * 0.045,
  )
}

function shelf(p: Picture, x0: number, x1: number, y: number) {
  p.fill(rounded([x0, y + 8, x1 - x0, 60], 10), '#4a2c20', { opacity: 0.3, blur: 8 })
  for (const x of [x0 + 60, x1 - 60]) p.fill(`M${x - 16} ${y}h32q2 70 -16 84q-18 -14 -16 -84z`, wood(0.34))
  beam(p, [x0, y + 14], [x1, y + 14], 34, { tone: 0.66, grain: 9 })
}

/** The toy cupboard: four in a row already sit on the shelf. */
export function toyShelf(): Picture {
  const p = field(214)
  boards(p, [-10, -10, 1172, 1460], 9, paleWood, { top: 0.8, bottom: 0.62, touches: 300, amount: 0.1 })
  p.wash(
    p.linear([
      [0, '#fff3d8', 0.4],
      [0.5, '#fff3d8', 0.2],
      [1, '#a0683c', 0.3],
    ]),
  )
  shelf(p, 200, 952, 236)
  for (let i = 0; i < 4; i++) plushie(p, 324 + i * 168, 226, 74, rose)
  for (const [side, x] of [
    [0, 96],
    [1, 1056],
  ]) {
    for (const y of [640, 900]) {
      shelf(p, x - 150, x + 150, y)
      // Colours alternate crosswise: on the left honey sits above rose, on the right rose above
      // honey.
      plushie(p, x, y - 8, 76, (y === 640) === !side ? honey : rose, 'long')
    }
  }
  // A drawer full of players that wait for their turn
  const heap: Array<[number, number, Ramp]> = [
    [330, 1240, honey],
    [470, 1216, rose],
    [612, 1228, honey],
    [752, 1214, rose],
    [860, 1246, honey],
    [400, 1290, rose],
    [540, 1280, honey],
    [684, 1290, rose],
    [806, 1300, honey],
  ]
  p.fill(rounded([216, 1170, 724, 200], 26), wood(0.04))
  // The ears depend on the ramp being the imported honey itself; a tinted copy would get round
  // ears.
  for (const [x, y, fur] of heap) plushie(p, x, y + 40, 70, fur, fur === honey ? 'long' : 'round')
  const front = rounded([190, 1270, 772, 190], 24)
  // Covers the heap from 1270 downwards, so it has to follow it. A toy seated at 1340 has its
  // centre near 1274 and only peeps out.
  p.fill(front, wood(0.1), { move: [0, -6] })
  surface(p, front, [190, 1270, 772, 190], paleWood, { top: 0.66, bottom: 0.46, side: 0.1, touch: [150, 7] })
  p.line('M214 1286H938', paleWood(1), 8, { opacity: 0.7 })
  const star = smooth(
    Array.from({ length: 10 }, (_, i): Point => {
      const angle = (i / 10) * Math.PI * 2 - Math.PI / 2
      const r = i % 2 ? 22 : 44
      return [576 + Math.cos(angle) * r, 1366 + Math.sin(angle) * r]
    }),
    true,
    10,
  )
  p.fill(star, wood(0.2), { move: [2, 4] })
  p.fill(star, linen(0.9))
  p.glow(576, 700, 360, 420, '#fffaf0', 0.34)
  paper(p, { shade: '#6a4430', foot: 0.14 })
  return p
}
