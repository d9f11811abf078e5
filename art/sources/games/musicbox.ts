/*
 * Paints the inside of a music box and returns it as one Picture. The quilted lining comes first,
 * then the rail, two sets of bells and loose notes, then the drum, its pins and the comb across
 * the bottom, each over what was there before. Bells take their colours from the list of four
 * tones by position, so a tone looks the same in both sets. Pins and comb teeth share a spacing of
 * 48, which ties the two together.
 */
import {
  at,
  ball,
  blob,
  brass,
  iron,
  lerp,
  type Picture,
  paper,
  type Ramp,
  ramp,
  rounded,
  stroke,
  surface,
  wood,
} from '../../kit'
import { field } from './parts'

const velvet = ramp('#1f4a50', '#2f6a6c', '#4c8f8b', '#78b5aa', '#b6dccb')

/** The colours of the four tones. */
const tones: readonly Ramp[] = [
  ramp('#a84f5e', '#d9747e', '#ff9aa2', '#ffc4c6', '#fff0ea'),
  ramp('#a9762c', '#dba546', '#ffd97d', '#ffebb4', '#fffbe6'),
  ramp('#4a9a80', '#78c4a6', '#a8e6cf', '#d0f4e4', '#f8fff8'),
  ramp('#4a84ab', '#70acd0', '#9ad0ec', '#c8e8f6', '#f6fdff'),
]

function bell(p: Picture, x: number, y: number, s: number, paint: Ramp) {
  p.line(`M${at(x, y - s * 1.6)}V${y - s}`, brass(0.7), s * 0.08)
  // The clapper goes in before the body, which then hides its upper part. For s 70 the rim sags to
  // about 48 below y and the clapper reaches 55, so only its tip shows.
  p.touches(t => ball(t, x, y + s * 0.62, s * 0.17, s * 0.17, brass))
  const body = `M${at(x - s * 0.8, y + s * 0.56)}Q${at(x - s * 0.5, y + s * 0.2)} ${at(x - s * 0.48, y - s * 0.3)}Q${at(x - s * 0.44, y - s)} ${at(x, y - s)}Q${at(x + s * 0.44, y - s)} ${at(x + s * 0.48, y - s * 0.3)}Q${at(x + s * 0.5, y + s * 0.2)} ${at(x + s * 0.8, y + s * 0.56)}Q${at(x, y + s * 0.8)} ${at(x - s * 0.8, y + s * 0.56)}Z`
  p.fill(body, paint(0), { move: [s * 0.04, s * 0.06] })
  surface(p, body, [x - s * 0.8, y - s, s * 1.6, s * 1.7], paint, {
    top: 0.7,
    bottom: 0.46,
    side: 0.5,
    angle: 1.57,
    touch: [s * 0.4, s * 0.05],
  })
  p.line(
    `M${at(x - s * 0.26, y - s * 0.66)}Q${at(x - s * 0.36, y - s * 0.2)} ${at(x - s * 0.46, y + s * 0.2)}`,
    '#fffdf2',
    s * 0.1,
    { opacity: 0.7 },
  )
  p.line(
    `M${at(x - s * 0.7, y + s * 0.48)}Q${at(x, y + s * 0.7)} ${at(x + s * 0.7, y + s * 0.48)}`,
    paint(0.1),
    s * 0.06,
    { opacity: 0.6 },
  )
}

function note(p: Picture, x: number, y: number, s: number, colour: string, turn = 0) {
  p.group({ turn: [turn, x, y], opacity: 0.85 }, () => {
    p.fill(blob(x, y, s * 0.34, s * 0.26, p.random, 0.01), colour)
    p.line(
      `M${at(x + s * 0.3, y - s * 0.04)}V${y - s}q${s * 0.1} ${s * 0.3} ${s * 0.4} ${s * 0.36}`,
      colour,
      s * 0.11,
    )
  })
}

/** Inside a music box: velvet, four bells, and the golden drum that plucks the comb. */
export function musicBox(): Picture {
  const p = field(207)
  p.wash(velvet(0.44))
  surface(p, 'M0 0H1152V1440H0Z', [0, 0, 1152, 1440], velvet, {
    top: 0.4,
    bottom: 0.54,
    side: 0.08,
    angle: 1.57,
    touch: [50, 10],
    touches: 2400,
    amount: 0.07,
  })
  // Quilted like the lining of a treasure chest
  for (let row = -1; row < 9; row++)
    for (let i = -1; i < 7; i++) {
      // Starting at -1 fills the top and left edges. In row -1, row % 2 gives -1, which still
      // counts as true, so odd rows shift by 96 on that side as well. Both seams then end on
      // buttons of the next row: from 96, 96 they run to 192, 228 and 0, 228.
      const [x, y] = [96 + i * 192 + (row % 2 ? 96 : 0), 96 + row * 132]
      p.line(`M${at(x, y)}l96 132M${at(x, y)}l-96 132`, velvet(0.1), 7, { opacity: 0.26, blur: 3 })
      p.glow(x, y + 92, 62, 52, velvet(0.9), 0.16)
      p.fill(blob(x, y, 9, 9, p.random, 0.02), brass(0.5), { opacity: 0.7 })
    }
  p.glow(576, 660, 420, 460, '#e6f6e4', 0.22)
  // The rail with the bells
  p.line('M-20 74H1172', wood(0.04), 44, { move: [0, 8] })
  p.line('M-20 74H1172', brass(0.44), 38)
  p.line('M-20 64H1172', brass(0.98), 9, { opacity: 0.8 })
  tones.forEach((paint, i) => {
    // The outer two hang at 214 and the inner two at 240, in a shallow arch centred on 576.
    bell(p, 306 + i * 180, 214 + (i % 3 ? 26 : 0), 70, paint)
  })
  tones.forEach((paint, i) => {
    // Even tones go left and odd ones right, two to a height: 560 for the first pair, 800 for the
    // second.
    bell(p, i % 2 ? 1040 : 112, 560 + Math.floor(i / 2) * 240, 84, paint)
  })
  for (const [x, y, s, turn] of [
    [268, 420, 52, -10],
    [884, 400, 60, 12],
    [250, 1010, 56, 8],
    [896, 1000, 50, -12],
  ])
    note(p, x, y, s, brass(0.86), turn)
  // The drum with its pins
  const [top, foot] = [1140, 1350]
  p.fill(`M0 ${top - 12}H1152V1440H0Z`, velvet(0), { opacity: 0.5 })
  // Stops and brass tones are two lists matched by index, so they must stay equally long. The
  // brightest tone sits at 0.34, above the middle, and the dark foot makes the flat band look
  // round.
  p.fill(
    `M-10 ${top}H1162V${foot}H-10Z`,
    p.linear(
      [0, 0.16, 0.34, 0.66, 1].map((stop, i) => [stop, brass([0.4, 0.8, 0.96, 0.5, 0.1][i])] as const),
      [0, top],
      [0, foot],
    ),
  )
  p.touches(
    t => {
      for (let i = 0; i < 300; i++)
        t.add(0, brass(t.random()), stroke(t.random() * 1152, t.random.between(top, foot), 0, 90, 3))
    },
    { opacity: 0.14 },
  )
  for (let row = 0; row < 6; row++)
    for (let i = 0; i < 24; i++) {
      // Leaves out about 55 in 100 of the 144 places, so the pins look like a tune and not a grid.
      if (p.random() < 0.55) continue
      const v = (row + 0.5) / 6
      // Spaces the rows as on a turning cylinder, crowded at the rims and wide in the middle: rows
      // 0 and 1 lie at about 1148 and 1174, rows 2 and 3 at 1219 and 1271. The factor 0.48 instead
      // of 0.5 keeps pin centres just inside the drum.
      const [x, y] = [24 + i * 48 + (row % 2) * 12, lerp(top, foot, 0.5 - Math.cos(v * Math.PI) * 0.48)]
      // The sine flattens pins near the rims: half their height is about 4 in row 0 and almost 10
      // in row 2.
      p.fill(blob(x + 3, y + 4, 9, 8 * Math.sin(v * Math.PI) + 2, p.random, 0.02), brass(0))
      p.fill(blob(x, y, 8, 8 * Math.sin(v * Math.PI) + 2, p.random, 0.02), brass(1))
    }
  // The comb
  for (let i = 0; i < 24; i++) {
    // Teeth stand under the pin columns. They begin at 1318, above the drum's foot at 1350, and
    // are drawn later, so they overlap it.
    const x = 24 + i * 48
    p.fill(rounded([x - 17, 1318, 34, 130], 7), iron(0.12), { move: [3, 4] })
    p.fill(rounded([x - 17, 1318, 34, 130], 7), iron(0.66 - (i / 24) * 0.12))
    p.fill(rounded([x - 13, 1322, 9, 120], 4), iron(0.98), { opacity: 0.7 })
  }
  paper(p, { shade: '#173a40', foot: 0.2 })
  return p
}
