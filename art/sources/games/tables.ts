import { starPath } from '../../../src/art/star'
import {
  at,
  azure,
  ball,
  berry,
  blob,
  honey,
  iron,
  lilac,
  linen,
  type Picture,
  type Point,
  paper,
  type Ramp,
  ramp,
  rose,
  rounded,
  sage,
  smooth,
  surface,
  wood,
} from '../../kit'
import { field, upright } from './parts'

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
    p.group({ clip: rounded(box, 26), opacity: 0.34 }, () => {
      for (let i = 0; i < 8; i++) p.fill(`M${100 + i * 128} 0h64v1440h-64z`, linen(0.98))
      for (let i = 0; i < 12; i++) p.fill(`M0 ${32 + i * 128}h1152v64H0z`, linen(0.98))
    })
    p.add(
      `<path d="${rounded([box[0] + 18, y + 18, 988, h - 36], 16)}" fill="none" stroke="${linen(0.98)}" stroke-width="5" stroke-dasharray="20 15" stroke-linecap="round" opacity=".8"/>`,
    )
  }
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

/** What is sewn onto a patch. */
const motifs: ReadonlyArray<(p: Picture, x: number, y: number, s: number, colour: string) => void> = [
  (p, x, y, s, colour) => {
    p.line(starPath(x, y, s), colour, s * 0.3)
    p.fill(starPath(x, y, s), colour)
  },
  (p, x, y, s, colour) =>
    p.fill(
      `M${at(x, y + s)}C${at(x - s * 1.7, y - s * 0.2)} ${at(x - s * 0.7, y - s * 1.3)} ${at(x, y - s * 0.4)}C${at(x + s * 0.7, y - s * 1.3)} ${at(x + s * 1.7, y - s * 0.2)} ${at(x, y + s)}Z`,
      colour,
    ),
  (p, x, y, s, colour) => {
    p.fill(blob(x, y + s * 0.36, s * 0.7, s * 0.54, p.random, 0.01), colour)
    for (const [u, v] of [
      [-0.86, -0.1],
      [-0.32, -0.6],
      [0.32, -0.6],
      [0.86, -0.1],
    ])
      p.fill(blob(x + u * s, y + v * s, s * 0.25, s * 0.32, p.random, 0.01), colour)
  },
  (p, x, y, s, colour) =>
    p.fill(
      `M${at(x + s * 0.2, y - s)}A${s} ${s} 0 1 0 ${at(x + s * 0.8, y + s * 0.6)}A${s * 0.84} ${s * 0.84} 0 0 1 ${at(x + s * 0.2, y - s)}Z`,
      colour,
    ),
  (p, x, y, s, colour) => {
    for (let i = 0; i < 5; i++) {
      const angle = (i / 5) * Math.PI * 2 - 1.57
      p.fill(
        blob(
          x + Math.cos(angle) * s * 0.6,
          y + Math.sin(angle) * s * 0.6,
          s * 0.42,
          s * 0.42,
          p.random,
          0.02,
        ),
        colour,
      )
    }
    p.fill(blob(x, y, s * 0.28, s * 0.28, p.random, 0.02), honey(0.6))
  },
]

function patch(p: Picture, x: number, y: number, s: number, cloth: Ramp, kind: number) {
  const box = [x, y, s, s] as const
  const shape = rounded([x + 3, y + 3, s - 6, s - 6], 20)
  surface(p, shape, box, cloth, { top: 0.7, bottom: 0.56, side: 0.12, touch: [30, 7], touches: 130 })
  p.group({ clip: shape }, () => {
    if (kind % 3 === 1)
      for (let i = 0; i < 6; i++)
        p.line(`M${x + 14 + i * s * 0.19} ${y}v${s}`, linen(0.95), 9, { opacity: 0.4 })
    if (kind % 3 === 2)
      for (let i = 0; i < 16; i++)
        p.fill(
          blob(x + 22 + (i % 4) * s * 0.26, y + 22 + Math.floor(i / 4) * s * 0.26, 8, 8, p.random, 0.02),
          linen(0.95),
          { opacity: 0.55 },
        )
    p.line(shape, cloth(0), 20, { opacity: 0.34, blur: 6 })
    p.glow(x + s * 0.36, y + s * 0.3, s * 0.42, s * 0.36, '#fffaf0', 0.3)
  })
  if (kind % 3 === 0) {
    motifs[(kind / 3) % motifs.length](p, x + s / 2 + 2, y + s / 2 + 4, s * 0.24, cloth(0.16))
    motifs[(kind / 3) % motifs.length](p, x + s / 2, y + s / 2, s * 0.24, linen(0.94))
  }
  p.add(
    `<path d="${rounded([x + 14, y + 14, s - 28, s - 28], 12)}" fill="none" stroke="${linen(0.98)}" stroke-width="4" stroke-dasharray="14 11" stroke-linecap="round" opacity=".85"/>`,
  )
}

/** A spool of thread, lying ready. */
function spool(p: Picture, x: number, y: number, s: number, thread: Ramp, turn: number) {
  p.glow(x + 10, y + 14, s * 1.1, s * 0.9, '#4a2c44', 0.45)
  p.group({ turn: [turn, x, y] }, () => {
    for (const side of [-1, 1]) {
      p.fill(
        rounded([x + side * s * 0.66 - s * 0.13, y - s * 0.56, s * 0.26, s * 1.12], s * 0.1),
        wood(0.3),
        { move: [3, 4] },
      )
      p.fill(rounded([x + side * s * 0.66 - s * 0.13, y - s * 0.56, s * 0.26, s * 1.12], s * 0.1), wood(0.8))
    }
    const body = rounded([x - s * 0.56, y - s * 0.44, s * 1.12, s * 0.88], s * 0.1)
    surface(p, body, [x - s * 0.56, y - s * 0.44, s * 1.12, s * 0.88], thread, {
      top: 0.84,
      bottom: 0.2,
      side: 0,
      angle: 1.57,
      touch: [20, 3],
    })
    for (let i = 0; i < 13; i++)
      p.line(`M${x - s * 0.5 + i * s * 0.083} ${y - s * 0.42}v${s * 0.84}`, thread(0.1), 2, { opacity: 0.4 })
  })
}

function button(p: Picture, x: number, y: number, r: number, paint: Ramp) {
  p.fill(blob(x + 4, y + 6, r, r, p.random, 0, 14), '#4a2c44', { opacity: 0.4 })
  p.fill(blob(x, y, r, r, p.random, 0, 14), paint(0.34))
  p.fill(blob(x - 1, y - 2, r * 0.92, r * 0.92, p.random, 0, 14), paint(0.7))
  p.line(blob(x, y, r * 0.66, r * 0.66, p.random, 0, 14), paint(0.4), r * 0.1)
  for (const [u, v] of [
    [-1, -1],
    [1, -1],
    [-1, 1],
    [1, 1],
  ])
    p.fill(blob(x + u * r * 0.22, y + v * r * 0.22, r * 0.1, r * 0.1, p.random, 0, 8), paint(0))
}

/** A quilt of patches around plain linen, and what one needs to sew it. */
export function quilt(): Picture {
  const p = upright(209)
  const cloth = ramp('#c3a3b0', '#dcc0c6', '#eedad8', '#f9ece4', '#fffaf2')
  surface(p, 'M0 0H1024V1536H0Z', [0, 0, 1024, 1536], cloth, {
    top: 0.72,
    bottom: 0.6,
    side: 0.06,
    touch: [30, 6],
    touches: 4200,
    amount: 0.06,
  })
  const patches: readonly Ramp[] = [rose, lilac, honey, sage, azure]
  const s = 148
  // Rings of patches: two above, one and a half below, the sides outside of what a phone shows
  for (let row = 0; row < 11; row++)
    for (let i = 0; i < 7; i++) {
      const [x, y] = [-6 + i * s, -36 + row * s]
      if (row > 0 && row < 9 && i > 0 && i < 6) continue
      patch(p, x, y, s, patches[(row * 2 + i * 3) % 5], row * 4 + i * 5)
    }
  const inner = rounded([146, 116, 732, 1176], 30)
  p.line(inner, '#7a5266', 20, { opacity: 0.24, blur: 8 })
  p.line(inner, linen(0.98), 8, { opacity: 0.8 })
  const thread: Point[] = [
    [250, 1238],
    [330, 1270],
    [420, 1216],
    [500, 1262],
    [590, 1216],
  ]
  p.line(smooth(thread), berry(0.4), 5, { opacity: 0.8 })
  p.line('M588 1218L664 1190', iron(0.8), 8)
  p.line('M590 1215L660 1189', '#fffdf6', 3)
  spool(p, 216, 1232, 58, berry, -16)
  spool(p, 810, 1226, 58, azure, 20)
  button(p, 712, 1252, 27, honey)
  button(p, 210, 168, 28, sage)
  button(p, 818, 172, 28, rose)
  button(p, 262, 186, 18, lilac)
  p.glow(512, 700, 330, 480, '#fffdf4', 0.4)
  paper(p, { shade: '#6a4664', foot: 0.12, bloom: 0.36 })
  return p
}
