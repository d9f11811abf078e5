/*
 * Paints two finished scenes, a reading room and a moonlit attic, and returns each as a Picture.
 * Both work from back to front: wall, window, floor, furniture, small things, and paper last, so
 * the order of the calls decides what covers what. The helpers paint straight onto the picture
 * they are handed and return nothing. Sizes and tilts come from that picture's random stream, so
 * one more draw in a helper shifts the chance details that follow it.
 */
import {
  at,
  azure,
  ball,
  beam,
  berry,
  blob,
  boards,
  brass,
  honey,
  lilac,
  linen,
  type Picture,
  pane,
  paper,
  plaster,
  type Ramp,
  rose,
  rounded,
  sage,
  smooth,
  surface,
  wood,
} from '../../kit'
import { field, planks } from './parts'

/**
 * The length matters to pile, which walks this list in steps of three. Seven and three share no
 * factor, so seven books in a row get different covers; with six entries only two covers would
 * take turns.
 */
const bindings: readonly Ramp[] = [rose, sage, honey, lilac, azure, berry, linen]

/** A bookcase: every row is filled with books, some leaning, some lying, with a keepsake here and there. */
function bookcase(p: Picture, x: number, y: number, w: number, h: number, rows: number, dim = 0) {
  p.fill(rounded([x - 14, y - 14, w + 28, h + 28], 12), wood(0.12))
  boards(p, [x, y, w, h], 5, wood, { top: 0.16, bottom: 0.22 })
  // With h 930 and six rows, a row is 155 high. The first foot is then 90 + 155 - 12 = 233, and
  // the shelf beam, drawn after the books of its row, hides their lower edges.
  const high = h / rows
  for (let row = 0; row < rows; row++) {
    const foot = y + (row + 1) * high - 12
    let left = x + 8
    // The last book may start just over 26 before the right edge and be 36 wide, so it can stick
    // out by almost 10. The side post at x + w + 9, painted after all the rows, covers that end.
    while (left < x + w - 26) {
      const { random } = p
      // The chance is drawn first, so a draw is used up even when there is no room. Asking for
      // more than 90 and stepping on by 72 leaves at least 18 behind the ball, whose lowest point
      // is foot - 1, right on the shelf.
      if (random() < 0.1 && left < x + w - 90) {
        p.touches(t => ball(t, left + 34, foot - 26, 24, 25, [brass, azure, rose][row % 3]))
        left += 72
        continue
      }
      const wide = random.between(18, 36)
      const tall = high * random.between(0.58, 0.8)
      const cover = random.pick(bindings)
      const tone = random.between(0.42, 0.62) - dim
      // About one book in eight leans by 7, the others by a hair. The step at the end of the loop
      // tells them apart with lean > 5, so a smaller lean here would also lose the wider gap.
      const lean = random() < 0.12 ? 7 : random.wobble(1)
      const box = [left, foot - tall, wide, tall] as const
      // The pivot is the book's lower left corner, which keeps it on the shelf while the top
      // swings out.
      p.group({ turn: [lean, left, foot] }, () => {
        p.fill(rounded(box, 4), cover(tone - 0.34))
        p.fill(rounded([left + 1, foot - tall, wide - 5, tall], 4), cover(tone))
        p.fill(rounded([left + 3, foot - tall + 3, wide * 0.26, tall - 8], 3), cover(tone + 0.22), {
          opacity: 0.6,
        })
        const band = `M${at(left + 2, foot - tall * 0.78)}h${wide - 6}M${at(left + 2, foot - tall * 0.2)}h${wide - 6}`
        p.line(band, brass(0.8 - dim), 3, { opacity: 0.85 })
      })
      // A leaning book gets 14 of free space because its top tips over towards the next one;
      // upright books stand 1.5 apart.
      left += wide + (lean > 5 ? 14 : 1.5)
    }
    beam(p, [x - 4, foot + 7], [x + w + 4, foot + 7], 16, { tone: 0.56 - dim })
  }
  for (const side of [x - 9, x + w + 9]) beam(p, [side, y + h + 10], [side, y - 12], 24, { tone: 0.5 - dim })
  beam(p, [x - 26, y - 14], [x + w + 26, y - 14], 28, { tone: 0.62 - dim })
}

function pile(p: Picture, x: number, y: number, w: number, count: number) {
  p.glow(x + 12, y + 3, w * 0.75, 16, '#3a2a30', 0.4)
  for (let i = 0; i < count; i++) {
    const [wide, shift] = [w * p.random.between(0.84, 1), p.random.wobble(12)]
    // For four books the index runs 1, 4, 0, 3: sage, azure, rose, lilac from the bottom up.
    const cover = bindings[(i * 3 + 1) % bindings.length]
    // y is where the pile stands. Books are 27 high and 28 apart, so the top of the pile is y -
    // count * 28, and whatever is set on it must follow when count changes.
    const box = [x - wide / 2 + shift, y - (i + 1) * 28, wide, 27] as const
    p.fill(rounded(box, 6), cover(0.24))
    p.fill(rounded([box[0] + 2, box[1], wide - 8, 22], 5), cover(0.6))
    p.fill(rounded([box[0] + wide * 0.1, box[1] + 6, wide * 0.84, 13], 3), linen(0.86))
  }
}

/** A round-headed window onto a calm sky. */
function light(
  p: Picture,
  x: number,
  y: number,
  w: number,
  h: number,
  glass: readonly [string, string, string],
) {
  // Painted before the pane, so the halo shows only around the window, in the last of the three
  // glass colours.
  p.glow(x + w / 2, y + h / 2, w * 1.3, h * 0.9, glass[2], 0.5)
  pane(p, [x, y, w, h], { round: true, bars: [1, 2], glass })
}

/** The reading room: shelves up to the ceiling, cushions, and a rug on which cards can lie. */
export function library(): Picture {
  const p = field(205)
  surface(p, 'M0 0H1152V1060H0Z', [0, 0, 1152, 1060], plaster, {
    top: 0.44,
    bottom: 0.52,
    side: 0.06,
    touch: [60, 12],
    touches: 2200,
    amount: 0.06,
  })
  light(p, 446, 150, 260, 430, ['#a9cfdc', '#d5e9e0', '#f9efd2'])
  // The floor starts at 1040 while the wall runs on to 1060, so no bare strip can show between
  // them.
  planks(p, 1040, wood, 6, 0.6)
  p.line('M0 1036H1152', wood(0.36), 34)
  p.line('M0 1022H1152', wood(0.82), 8)
  bookcase(p, -60, 90, 430, 930, 6)
  bookcase(p, 782, 90, 430, 930, 6)
  beam(p, [-20, 36], [1172, 36], 54, { tone: 0.44, grain: 9 })
  // A ladder for the highest row
  for (const dx of [0, 62]) beam(p, [800 + dx, 1090], [850 + dx * 0.9, 130], 15, { tone: 0.74 })
  // Rungs rise by 88 and follow both rails, which draw closer to each other towards the top. At i
  // = 10 a rung lies at y 210 from 846 to 902, where the rails are at about 845.8 and 902.2. Move
  // a rail and the factors 4.6 and 4 must change too.
  for (let i = 1; i < 11; i++)
    beam(p, [800 + i * 4.6, 1090 - i * 88], [862 + i * 4, 1090 - i * 88], 12, { tone: 0.8 })
  // Kept in a variable because blob takes the random source: shadow and rug need the very same
  // outline, and a second call could give another one.
  const rug = blob(576, 1270, 420, 118, p.random, 0.008, 22)
  p.fill(rug, '#3a2a30', { opacity: 0.3, move: [6, 10] })
  surface(p, rug, [150, 1150, 850, 240], lilac, { top: 0.66, bottom: 0.54, side: 0.1, touch: [60, 7] })
  for (const [k, colour, width] of [
    [0.92, honey(0.8), 11],
    [0.8, linen(0.9), 7],
  ] as const)
    p.line(blob(576, 1270, 420 * k, 118 * k, p.random, 0.004, 22), colour, width, { opacity: 0.85 })
  pile(p, 300, 1184, 130, 4)
  pile(p, 872, 1330, 150, 3)
  // Four books from 1184 end at 1072, and the ball reaches down to 1046 + 24 = 1070, so it rests
  // on the pile.
  p.touches(t => ball(t, 300, 1046, 24, 24, brass))
  p.glow(576, 620, 330, 420, '#fff5d8', 0.2)
  paper(p, { shade: '#4b3044', foot: 0.2, grain: 0.14 })
  return p
}

/** A sheet over something that stands in the attic: or does it look at us? */
function ghost(p: Picture, x: number, y: number, h: number, peeping = true) {
  const w = h * 0.42
  // The outline climbs the left side to the crown at y - h, comes down on the right and returns
  // along the hem. The hem swings between 0.07 h above y and 0.02 h below it; for h 300 that is 21
  // up and 6 down, which makes the cloth hang in folds.
  const sheet = smooth(
    [
      [x - w, y],
      [x - w * 0.94, y - h * 0.5],
      [x - w * 0.6, y - h * 0.92],
      [x, y - h],
      [x + w * 0.6, y - h * 0.92],
      [x + w * 0.94, y - h * 0.5],
      [x + w, y],
      [x + w * 0.66, y - h * 0.07],
      [x + w * 0.33, y + h * 0.02],
      [x, y - h * 0.06],
      [x - w * 0.33, y + h * 0.02],
      [x - w * 0.66, y - h * 0.07],
    ],
    true,
    7,
  )
  p.glow(x, y - h * 0.5, w * 1.9, h * 0.8, '#d9ccff', 0.5)
  surface(p, sheet, [x - w, y - h, w * 2, h], lilac, {
    top: 0.98,
    bottom: 0.74,
    side: 0.34,
    angle: 1.57,
    touch: [h * 0.2, 7],
  })
  for (const u of [-0.5, 0.1, 0.56])
    p.line(`M${at(x + u * w, y - h * 0.4)}L${at(x + u * w * 1.25, y - h * 0.06)}`, lilac(0.4), 9, {
      opacity: 0.4,
      blur: 3,
    })
  // Without peeping the sheet keeps its folds but gets no eyes, cheeks or mouth.
  if (!peeping) return
  for (const side of [-1, 1]) {
    p.fill(blob(x + side * w * 0.3, y - h * 0.62, h * 0.04, h * 0.056, p.random, 0, 12), '#41356b')
    p.fill(blob(x + side * w * 0.56, y - h * 0.52, h * 0.05, h * 0.03, p.random, 0, 12), rose(0.66), {
      opacity: 0.8,
    })
  }
  p.line(`M${at(x - h * 0.035, y - h * 0.53)}q${h * 0.035} ${h * 0.04} ${h * 0.07} 0`, '#41356b', h * 0.017)
}

/** The attic by moonlight: which of the sheets are ghosts? */
export function attic(): Picture {
  const p = field(206)
  // Squeezes the whole tone range into 0.06 to 0.56 of lilac, so surface and planks can be used
  // with ordinary tones and still come out dark: 0.36 becomes 0.24.
  const night: Ramp = tone => lilac(0.06 + tone * 0.5)
  surface(p, 'M0 0H1152V1060H0Z', [0, 0, 1152, 1060], night, {
    top: 0.36,
    bottom: 0.56,
    side: 0.1,
    angle: 1.57,
    touch: [90, 12],
    touches: 2000,
  })
  for (let i = 0; i < 12; i++) p.line(`M${48 + i * 96} 0V1050`, lilac(0), 4, { opacity: 0.4 })
  p.glow(576, 420, 420, 420, '#ffeec0', 0.45)
  // This is the round window, not the moon, which is the pale disc at 610, 372 further down. Its
  // edges at 408, 744, 232 and 568 are where the glazing bars end.
  const moon = blob(576, 400, 168, 168, p.random, 0, 20)
  p.fill(
    moon,
    p.linear(
      [
        [0, '#4b5794'],
        [1, '#a99ad2'],
      ],
      [0, 230],
      [0, 570],
    ),
  )
  // Stars are scattered over a rectangle whose corners lie outside the round glass; the clip cuts
  // those off. The frame is stroked afterwards and covers the cut edge.
  p.group({ clip: moon }, () => {
    p.glow(610, 372, 130, 130, '#fff3cc', 0.6)
    p.fill(blob(610, 372, 74, 74, p.random, 0, 18), '#fff2cd')
    p.fill(blob(590, 354, 14, 12, p.random, 0.05), '#ecd6a6')
    p.fill(blob(634, 396, 18, 15, p.random, 0.05), '#ecd6a6')
    for (let i = 0; i < 16; i++)
      p.fill(blob(p.random.between(420, 740), p.random.between(240, 560), 3, 3, p.random, 0, 6), '#fff8e2')
  })
  p.line('M576 232V568M408 400H744', wood(0.3), 15)
  p.line(moon, wood(0.3), 34)
  p.line(moon, wood(0.62), 8, { move: [-6, -8] })
  planks(p, 1040, night, 6, 0.72)
  p.glow(576, 1180, 420, 90, '#fff0c6', 0.34)
  for (const side of [-1, 1]) {
    beam(p, [576 + side * 640, 720], [576 + side * 150, -60], 60, { tone: 0.24, grain: 9 })
    beam(p, [576 + side * 470, 1060], [576 + side * 470, 420], 52, { tone: 0.28, grain: 9 })
  }
  beam(p, [0, 150], [1152, 150], 44, { tone: 0.26, grain: 9 })
  ghost(p, 330, 1110, 300)
  ghost(p, 150, 1060, 230, false)
  ghost(p, 838, 1100, 250)
  ghost(p, 1010, 1070, 310, false)
  // An old chest with a lantern on it
  const chest = [590, 1240, 260, 120] as const
  p.glow(740, 1366, 190, 22, '#1d1838', 0.5)
  boards(p, chest, 5, wood, { top: 0.44, bottom: 0.3 })
  // The lid reaches 22 down over the box, so the straps and the lock have to come after it to lie
  // across the seam at 1262.
  p.fill(rounded([580, 1200, 280, 62], 28), wood(0.5))
  p.line('M604 1212H830', wood(0.9), 6, { opacity: 0.6 })
  for (const x of [630, 810]) p.line(`M${x} 1204V1358`, brass(0.5), 16)
  p.fill(rounded([702, 1244, 36, 40], 8), brass(0.76))
  pile(p, 330, 1350, 150, 4)
  // The light stands on the book pile: 1350 - 4 * 28 = 1238, the same height at which the candle
  // ends, 1186 + 52. The glow goes first so that candle and flame stay crisp in front of it.
  p.glow(330, 1200, 130, 120, '#ffdc90', 0.7)
  p.fill(rounded([312, 1186, 36, 52], 8), linen(0.8))
  p.fill('M330 1136Q352 1168 330 1184Q308 1168 330 1136Z', '#ffd678')
  paper(p, { shade: '#1d1838', foot: 0.3 })
  return p
}
