/*
 * Paints a table for two from above, in a blue half and a coral half. Wood and cloths go down
 * first, then plates and cups, each helper laying its own shadow before its layers. Every plate
 * and cup has a partner in the other half, turned about the middle of the picture, so both players
 * see the same setting from their own side. A plate doesn't know its food: it calls a function
 * that it was given.
 */
import {
  at,
  ball,
  berry,
  blob,
  honey,
  linen,
  type Picture,
  paper,
  type Ramp,
  ramp,
  rounded,
  surface,
  wood,
} from '../../kit'
import { field } from './parts'

const coral = ramp('#9c4b48', '#cf6f60', '#ee9a80', '#fac6aa', '#fff1e0')
const sea = ramp('#3f6f98', '#6299c0', '#8fc2de', '#c0e0ee', '#f2fbfc')

/** A plate from above with something good on it. */
function plate(
  p: Picture,
  x: number,
  y: number,
  r: number,
  rim: Ramp,
  treat: (x: number, y: number) => void,
) {
  p.glow(x + r * 0.12, y + r * 0.16, r * 1.3, r * 1.3, '#4a2c30', 0.45)
  p.fill(blob(x, y, r, r, p.random, 0.004, 20), rim(0.44))
  p.fill(blob(x - 2, y - 3, r * 0.96, r * 0.96, p.random, 0.004, 20), linen(0.92))
  p.line(blob(x, y, r * 0.86, r * 0.86, p.random, 0.004, 20), rim(0.66), r * 0.08)
  p.fill(blob(x, y, r * 0.64, r * 0.64, p.random, 0.004, 20), linen(0.7), { opacity: 0.5 })
  p.fill(blob(x + 2, y + 3, r * 0.62, r * 0.62, p.random, 0.004, 20), linen(1))
  // The food is drawn last, on the finished plate, and gets the plate's centre so that it can
  // place itself.
  treat(x, y)
}

function biscuit(p: Picture, x: number, y: number, r: number) {
  p.fill(blob(x + 3, y + 5, r, r, p.random, 0.03, 14), wood(0.2), { opacity: 0.6 })
  p.fill(blob(x, y, r, r, p.random, 0.03, 14), honey(0.4))
  p.fill(blob(x - 2, y - 3, r * 0.88, r * 0.88, p.random, 0.03, 14), honey(0.64))
  for (let i = 0; i < 6; i++)
    p.fill(blob(x + p.random.wobble(r), y + p.random.wobble(r), r * 0.12, r * 0.11, p.random, 0.1), wood(0.1))
}

function tea(p: Picture, x: number, y: number, r: number, cup: Ramp, way: number) {
  p.glow(x + r * 0.14, y + r * 0.2, r * 1.5, r * 1.5, '#4a2c30', 0.45)
  p.fill(blob(x, y, r * 1.3, r * 1.3, p.random, 0.004, 18), cup(0.8))
  // A way of 1 puts the handle on the right, -1 on the left. Both of its ends lie within the
  // radius of the cup, which is drawn afterwards and covers them; the bow reaches 1.2 r, still
  // over the saucer.
  p.line(
    `M${at(x + way * r * 0.8, y - r * 0.2)}q${way * r * 0.8} ${r * 0.1} 0 ${r * 0.5}`,
    cup(0.36),
    r * 0.2,
  )
  p.fill(blob(x, y, r, r, p.random, 0.004, 18), cup(0.4))
  p.fill(blob(x, y, r * 0.84, r * 0.84, p.random, 0.004, 18), '#a8653c')
  p.fill(blob(x - r * 0.26, y - r * 0.3, r * 0.3, r * 0.18, p.random, 0.04), '#e6b27c', { opacity: 0.7 })
}

/** A table laid for two, seen from above: one half coral, one half blue. */
export function tableForTwo(): Picture {
  const p = field(208)
  surface(p, 'M0 0H1152V1440H0Z', [0, 0, 1152, 1440], wood, {
    top: 0.66,
    bottom: 0.6,
    side: 0.1,
    touch: [150, 8],
    touches: 1500,
  })
  for (let i = 1; i < 8; i++) p.line(`M0 ${i * 180}H1152`, wood(0.12), 5, { opacity: 0.5 })
  const cloth = (y: number, h: number, colours: Ramp) => {
    const box = [64, y, 1024, h] as const
    surface(p, rounded(box, 26), box, colours, {
      top: 0.66,
      bottom: 0.6,
      side: 0.08,
      touch: [40, 8],
      touches: 2400,
    })
    // The strips are longer than the cloth and are cut by the clip. The opacity belongs to the
    // group and not to the single strips, so that crossings don't turn out denser.
    p.group({ clip: rounded(box, 26), opacity: 0.34 }, () => {
      for (let i = 0; i < 8; i++) p.fill(`M${100 + i * 128} 0h64v1440h-64z`, linen(0.98))
      for (let i = 0; i < 12; i++) p.fill(`M0 ${32 + i * 128}h1152v64H0z`, linen(0.98))
    })
    // The dashed seam runs 18 inside the cloth on all sides, hence 988 for a width of 1024 and h -
    // 36 for the height.
    p.add(
      `<path d="${rounded([box[0] + 18, y + 18, 988, h - 36], 16)}" fill="none" stroke="${linen(0.98)}" stroke-width="5" stroke-dasharray="20 15" stroke-linecap="round" opacity=".8"/>`,
    )
  }
  // One shadow serves both cloths and therefore comes before them. It also darkens the gap of 12
  // between them, from 714 to 726.
  p.fill(rounded([70, 64, 1030, 1330], 30), '#4a2c30', { opacity: 0.35, blur: 8 })
  cloth(50, 664, sea)
  cloth(726, 664, coral)
  // Beside the pets, the buttons and the field between them, however the phone is held
  plate(p, 312, 408, 82, sea, (x, y) => {
    for (const [dx, dy] of [
      [-23, -11],
      [23, 7],
      [-5, 29],
    ])
      biscuit(p, x + dx, y + dy, 24)
  })
  // Partner of the first plate: (312, 408) turned about (576, 720) gives (840, 1032). The same
  // sum, 1152 - x and 1440 - y, links the other pairs, and the cups' handles change sides as well.
  // Move one and its partner must follow.
  plate(p, 840, 1032, 82, coral, (x, y) => {
    for (const [dx, dy] of [
      [-23, 7],
      [21, -13],
      [9, 27],
    ])
      biscuit(p, x + dx, y + dy, 24)
  })
  tea(p, 846, 404, 48, sea, 1)
  tea(p, 306, 1036, 48, coral, -1)
  plate(p, 756, 566, 56, sea, (x, y) => p.touches(t => ball(t, x, y, 26, 25, berry)))
  plate(p, 396, 874, 56, coral, (x, y) => p.touches(t => ball(t, x, y, 26, 25, honey)))
  tea(p, 396, 564, 38, sea, -1)
  tea(p, 756, 876, 38, coral, 1)
  p.glow(576, 720, 400, 420, '#fffaf0', 0.3)
  paper(p, { shade: '#5a3a38', foot: 0.14 })
  return p
}
