/*
 * Paints the backgrounds for card games on a sheet of 1152 by 1440: bare oak boards, a full sheet
 * of felt, and a felt mat with cards on the boards. The last one calls cardTable first and paints
 * on the picture it returns, so any change to the boards shows there too. Shades and glows depend
 * on paint order, from the ground up.
 */
import { starPath } from '../../../src/art/star'
import { berry, honey, linen, type Picture, paper, type Ramp, ramp, rounded, sage, surface } from '../../kit'
import { field } from './parts'

const oak = ramp('#2f2128', '#4a3230', '#6d4a3c', '#93694d', '#c39b6d')
const felt = ramp('#1f3f45', '#2f5a5a', '#437670', '#62958a', '#8fbcab')

/** The boards of an old table in the light of a lamp; the game may cut them anywhere. */
export function cardTable(): Picture {
  const p = field(241)
  const high = 180
  // Eight boards of 180 fill the height exactly. The tone steps through 0.5, 0.55 and 0.6, so
  // boards that touch differ, and each row passes its own seed. The boards run 20 past both sides,
  // which keeps their ends out of sight.
  for (let y = 0, row = 0; y < 1440; y += high, row++) {
    const box = [-20, y, 1192, high] as const
    surface(p, `M-20 ${y}H1172V${y + high}H-20Z`, box, oak, {
      top: 0.5 + 0.05 * (row % 3),
      bottom: 0.42 + 0.05 * (row % 3),
      side: 0.06,
      touch: [190, 7],
      touches: 700,
      seed: 4 + row,
    })
    for (let i = 0; i < 5; i++) {
      const [x, at] = [p.random.between(0, 1000), y + p.random.between(20, high - 20)]
      p.line(`M${x} ${at}q90 ${p.random.wobble(16)} ${p.random.between(180, 340)} 0`, oak(0.16), 3, {
        opacity: 0.4,
      })
    }
    // A dark groove with a pale edge 7 below it marks the joint. It comes after the board's
    // surface, which would cover it.
    p.line(`M0 ${y}H1152`, oak(0.02), 7, { opacity: 0.8 })
    p.line(`M0 ${y + 7}H1152`, oak(0.86), 3, { opacity: 0.3 })
  }
  p.glow(576, 620, 640, 640, '#ffdf9e', 0.3)
  paper(p, { shade: '#1f1420', foot: 0.3 })
  return p
}

/** The felt on which cards are laid. */
export function cardFelt(): Picture {
  const p = field(242)
  surface(p, 'M0 0H1152V1440H0Z', [0, 0, 1152, 1440], felt, {
    top: 0.56,
    bottom: 0.46,
    side: 0.04,
    touch: [26, 7],
    touches: 9000,
    amount: 0.1,
    angle: 0.7,
  })
  p.glow(576, 660, 620, 660, '#ffeab8', 0.34)
  paper(p, { shade: '#14232c', foot: 0.2 })
  return p
}

/** The same felt while friends play on it: cards lie at its sides. */
export function cardEvening(): Picture {
  const p = cardTable()
  const mat = rounded([40, 60, 1072, 660], 110)
  p.fill(mat, '#1f1420', { opacity: 0.4, move: [10, 18], blur: 12 })
  surface(p, mat, [40, 60, 1072, 660], felt, {
    top: 0.7,
    bottom: 0.56,
    side: 0.06,
    touch: [26, 7],
    touches: 3000,
  })
  p.line(mat, honey(0.7), 9, { opacity: 0.8 })
  // Everything in a card is placed around (x, y), which is also the point it turns about. An open
  // card has a linen face and a star in its colour; a closed one has a coloured back, a frame and
  // a paler star. Later calls lie on top where cards overlap.
  const card = (x: number, y: number, turn: number, colour: Ramp, open = true) =>
    p.group({ turn: [turn, x, y] }, () => {
      const sheet = rounded([x - 78, y - 112, 156, 224], 22)
      p.fill(sheet, '#14232c', { opacity: 0.4, move: [7, 11], blur: 5 })
      p.fill(sheet, open ? linen(0.96) : colour(0.5))
      if (!open) p.line(rounded([x - 62, y - 96, 124, 192], 14), colour(0.86), 7)
      p.fill(starPath(x, y, open ? 50 : 34), colour(open ? 0.5 : 0.9))
    })
  card(120, 250, -24, sage, false)
  card(190, 290, -8, berry)
  card(140, 560, 14, honey)
  card(1010, 230, 16, honey)
  card(1060, 520, -14, berry, false)
  card(980, 570, 9, sage)
  return p
}
