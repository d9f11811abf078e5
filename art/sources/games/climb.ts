/*
 * Draws what the climbing game shows: eight kinds of platform, the hazards, four creatures, a nut
 * and a light to collect. Seven platforms come from strip, which paints a common body and then
 * lets a callback add what sets the kind apart; phase paints its own. The creatures share an
 * outlined body from creature and a pair of eyes from eyes. Each drawing starts its own Picture,
 * so they can be made in any order, but inside a drawing later paint covers earlier paint.
 */
import {
  at,
  azure,
  blob,
  honey,
  leaf,
  lilac,
  linen,
  n,
  Picture,
  type Point,
  polygon,
  type Ramp,
  ramp,
  rose,
  rounded,
  smooth,
  stone,
  surface,
  tuft,
  wood,
  worlds,
} from '../../kit'

/** A platform is drawn as a strip: 20 times as wide as its caps, and drawn out between them. Its top carries. */
const [WIDTH, HEIGHT] = [900, 150]
/**
 * Position, then width and height. It leaves 16 free at the left, right and bottom, so the body
 * ends at x 884 and y 134; details in the callbacks are placed by these edges.
 */
const BOX = [16, 22, 868, 112] as const

type Body = readonly [ramp: Ramp, top: number, bottom: number]

/**
 * Returns a function, so nothing is painted until a frame is asked for. The callback runs last and
 * gets the inner shape, which it can use as a clip to keep its marks off the dark rim.
 */
const strip = (
  seed: number,
  [colours, top, bottom]: Body,
  more: (p: Picture, shape: string) => void,
  round = 50,
) => {
  return (): Picture => {
    const p = new Picture(WIDTH, HEIGHT, seed)
    const shape = rounded(BOX, round)
    p.fill(shape, colours(0))
    const inner = rounded([22, 27, 856, 98], round - 6)
    surface(p, inner, BOX, colours, { top, bottom, side: 0.06, touch: [60, 8] })
    more(p, inner)
    return p
  }
}

/** Grass that hangs over the edge of a platform. */
function sod(p: Picture, grass: Ramp) {
  // Odd points stay at y 62 and even ones hang to about 86, which makes the ragged fringe. The
  // last of the 40 lies at x 872, close to the right end of the turf.
  const low: Point[] = Array.from({ length: 40 }, (_, i) => [
    26 + i * 21.7,
    i % 2 ? 62 : 86 + p.random.wobble(8),
  ])
  // The top edge runs left to right, so the fringe has to come back right to left, or the outline
  // would cross itself. Turning its first M into an L joins it to the same path instead of
  // starting a second one.
  const mat = `M26 46Q30 20 60 20H840Q872 20 874 46${smooth([...low].reverse()).replace('M', 'L')}Z`
  p.fill(mat, grass(0.3), { move: [0, 7] })
  p.fill(mat, grass(0.62))
  p.line('M52 31H846', grass(0.98), 13, { opacity: 0.9 })
}

const earth = ramp('#3b2b2c', '#5f463d', '#86664f', '#b08d69', '#d8b98e')
const moss = worlds.meadow.leaf
const mist = ramp('#5f8fb4', '#8fbcd6', '#bcdce9', '#e2f1f4', '#fffdf4')

const wide = strip(61, [earth, 0.6, 0.3], p => {
  sod(p, moss)
  for (const [x, colour] of [
    [210, '#fff4dc'],
    [430, '#f4b6ae'],
    [660, '#fff4dc'],
  ] as const) {
    p.fill(blob(x, 34, 17, 13, p.random, 0.05), colour)
    p.fill(blob(x, 34, 6, 5, p.random, 0), '#e9b04c')
  }
})

const stable = strip(62, [stone, 0.8, 0.36], (p, shape) => {
  // The cracks run from y 20 to 132, past the body at both ends, and the clip trims them. The
  // grass tufts come after it, so their blades may rise above the edge.
  p.group({ clip: shape }, () => {
    for (const x of [170, 330, 520, 720]) p.line(`M${x} 20q14 50 -4 112`, stone(0.12), 8, { opacity: 0.7 })
    p.line('M30 36H870', stone(1), 15, { opacity: 0.9 })
  })
  p.touches(t => {
    for (const x of [60, 92, 128, 776, 812, 846]) tuft(t, x, 44, 40, { ramp: moss, tone: 0.62 })
  })
})

const moving = strip(
  63,
  [mist, 0.92, 0.42],
  p => {
    // The puffs are 124 wide but only 95 apart, so they overlap into one bank of cloud. The radius
    // of 56 passed below is half the body's height and rounds its ends fully.
    for (let i = 0; i < 9; i++) {
      const x = 70 + i * 95
      p.fill(blob(x, 50, 62, 32, p.random, 0.03), mist(0.74))
      p.fill(blob(x - 6, 44, 54, 24, p.random, 0.03), mist(0.98))
    }
  },
  56,
)

const crumble = strip(64, [honey, 0.7, 0.36], (p, shape) => {
  p.group({ clip: shape }, () => {
    p.line('M30 36H870', honey(1), 14, { opacity: 0.8 })
    for (const x of [110, 280, 430, 590, 760])
      p.line(`M${x} 18l22 34l-26 26l20 52M${x - 4} 78l-44 20`, wood(0), 11, { opacity: 0.85 })
  })
  // The crumbs reach down to y 140, below the body, so they have to stay outside the clip.
  for (const x of [196, 356, 514, 676]) p.fill(blob(x, 130, 16, 10, p.random, 0.1), honey(0.4))
})

/**
 * This one does without strip, whose solid fills would hide what lies behind. The third value of
 * each stop is its opacity, which falls from 0.95 at the top to 0.7 at the foot.
 */
const phase = (): Picture => {
  const p = new Picture(WIDTH, HEIGHT, 65)
  const shape = rounded(BOX, 40)
  p.fill(
    shape,
    p.linear(
      [
        [0, '#fffaff', 0.95],
        [0.4, '#d9c6f4', 0.78],
        [1, '#a58fd8', 0.7],
      ],
      [0, 20],
      [0, 134],
    ),
  )
  p.line(rounded([21, 27, 858, 102], 36), '#fffaff', 9, { opacity: 0.9 })
  for (let i = 0; i < 8; i++) p.line(`M${90 + i * 100} 116l34 -62`, '#fffaff', 12, { opacity: 0.6 })
  return p
}

/**
 * The golden bar ends at y 74 and the zigzag of the coil swings between 82 and 122, so the two
 * never touch. The first bar, moved down by 6, is the shade under the second.
 */
const spring = strip(66, [rose, 0.62, 0.3], p => {
  p.fill(rounded([16, 18, 868, 56], 28), honey(0.16), { move: [0, 6] })
  p.fill(rounded([16, 18, 868, 56], 28), honey(0.62))
  p.line('M46 32H854', honey(1), 13)
  p.line(
    'M90 122L150 82L210 122L270 82L330 122L390 82L450 122L510 82L570 122L630 82L690 122L750 82L810 122',
    linen(0.96),
    13,
  )
})

const conveyor = strip(67, [lilac, 0.5, 0.26], p => {
  p.fill(rounded([22, 24, 856, 66], 30), lilac(0.66))
  p.line('M48 34H852', lilac(0.98), 9, { opacity: 0.8 })
  // The chevrons point right, so the picture itself shows one direction of travel. They share the
  // wheels' step of 98 and sit about halfway between them.
  for (let i = 0; i < 8; i++) p.line(`M${92 + i * 98} 40l30 18l-30 18`, '#fffaf0', 14)
  for (let i = 0; i < 9; i++) p.fill(blob(60 + i * 98, 112, 14, 13, p.random, 0), lilac(0.02))
})

const trap = strip(68, [ramp('#5c2a38', '#8f4450', '#c26a66', '#e69c86', '#ffd3b4'), 0.66, 0.3], p => {
  p.line('M44 34H856', '#ffd9bf', 12, { opacity: 0.85 })
  // The dark field and its slashes cover only x 22 to 352, so this frame has a clear left and
  // right side.
  p.fill(rounded([22, 26, 330, 100], 44), '#5c2a38', { opacity: 0.5 })
  for (let i = 0; i < 4; i++) p.line(`M${60 + i * 84} 110l40 -62`, '#ffd07a', 18, { opacity: 0.9 })
})

/** In the order of the climb's platforms. */
export const platformFrames = [wide, stable, moving, crumble, phase, spring, conveyor, trap]

/** A row of thorns. */
export function thorns(): Picture {
  const p = new Picture(620, 170, 69)
  const thorn = ramp('#4a2236', '#8a3f50', '#d06a62', '#f6b48c', '#fff0d0')
  for (let i = 0; i < 6; i++) {
    const x = 62 + i * 99
    const tip: Point = [x + p.random.wobble(10), 22 + (i % 2) * 12]
    p.fill(polygon([[x - 52, 152], tip, [x + 52, 152]]), thorn(0))
    p.fill(
      polygon([
        [x - 42, 148],
        [tip[0], tip[1] + 16],
        [x + 40, 148],
      ]),
      thorn(0.42),
    )
    // The light half shares its left corner and tip with the thorn below it but ends at x - 4,
    // which leaves the right side in the middle tone.
    p.fill(
      polygon([
        [x - 42, 148],
        [tip[0], tip[1] + 16],
        [x - 4, 148],
      ]),
      thorn(0.86),
    )
  }
  return p
}

/** A whirl of wind, wide above, with leaves in it. */
export function gust(): Picture {
  const p = new Picture(380, 600, 70)
  for (let i = 0; i < 6; i++) {
    // From top to bottom the half width shrinks from 168 to 48 while y goes from 70 to 530, which
    // forms the funnel; the sine shifts the rings by up to 14 so that they don't stack stiffly.
    const [y, half] = [70 + i * 92, 168 - i * 24]
    const x = 190 + Math.sin(i * 1.3) * 14
    // The line swings through the front, returns behind and stops short of its start, so each ring
    // reads as an open coil.
    const turn = (k: number) =>
      `M${at(x - half * k, y - 8)}C${at(x - half * k, y + 44)} ${at(x + half * k, y + 50)} ${at(x + half * k, y)}C${at(x + half * k, y - 40)} ${at(x - half * 0.3, y - 38)} ${at(x - half * 0.5, y - 6)}`
    p.line(turn(1), '#5a92b8', 24, { opacity: 0.35, move: [2, 6] })
    p.line(turn(1), '#cfeaf5', 20, { opacity: 0.9 })
    p.line(turn(1), '#fffef6', 9, { move: [-2, -4] })
  }
  p.touches(t => {
    for (const [x, y, angle] of [
      [300, 130, -0.7],
      [110, 232, 0.5],
      [250, 330, -1.1],
    ]) {
      t.add(0, moss(0.14), leaf(x - 3, y + 4, angle, 64, 34))
      t.add(1, moss(0.66), leaf(x, y, angle, 60, 30))
    }
  })
  return p
}

const eyes = (p: Picture, x: number, y: number, gap: number, r: number, frown = 0) => {
  for (const side of [-1, 1]) {
    p.fill(blob(x + side * gap, y, r, r * 1.16, p.random, 0, 12), '#fffdf4')
    // Both pupils shift right and down by the same amount, so the eyes look the same way instead
    // of being mirrored.
    p.fill(blob(x + side * gap + r * 0.2, y + r * 0.2, r * 0.56, r * 0.72, p.random, 0, 12), '#2a2140')
    // A frown of 0 draws no brows. Otherwise the inner ends sit lower than the outer ones: for the
    // patrol, r = 28 and frown = 16 give y 236 inside and 212 outside.
    if (frown)
      p.line(
        `M${at(x + side * (gap + r), y - r * 1.5 - frown * 0.5)}L${at(x + side * (gap - r * 0.9), y - r * 1.5 + frown)}`,
        '#2a2140',
        r * 0.42,
      )
  }
}

const creature = (
  p: Picture,
  shape: string,
  colours: Ramp,
  box: readonly [number, number, number, number],
) => {
  // The line is centred on the outline, and the surface then covers its inner half, which leaves a
  // dark edge 11 wide around the body.
  p.line(shape, colours(0), 22)
  surface(p, shape, box, colours, { top: 0.76, bottom: 0.34, side: 0.3, touch: [40, 9] })
}

const ember = ramp('#6e2c36', '#b04e48', '#e0796a', '#f7ab90', '#ffe0c4')

/** Walks up and down: a grumpy ladybird. */
export function patrol(): Picture {
  const p = new Picture(520, 440, 71)
  // The legs start at y 330, inside the body, which is painted next and hides their upper ends.
  for (const x of [130, 230, 330]) p.line(`M${x} 330l-12 72`, '#2a2140', 30)
  creature(p, 'M70 344Q60 110 256 92Q440 100 440 344Z', ember, [60, 90, 390, 260])
  p.line('M240 100Q214 220 236 336', '#5a2230', 14)
  for (const [x, y, r] of [
    [140, 230, 36],
    [196, 308, 24],
    [300, 160, 26],
  ])
    p.fill(blob(x, y, r, r, p.random, 0.04), '#5a2230')
  p.fill(blob(396, 268, 96, 100, p.random, 0.01), '#2a2140')
  p.fill(blob(390, 260, 84, 86, p.random, 0.01), '#4c3d66')
  p.line('M414 176Q424 120 466 106M372 172Q366 110 330 84', '#2a2140', 15)
  eyes(p, 400, 262, 36, 28, 16)
  return p
}

/** Stands in the way: a stubborn mountain of a fellow with a tuft of moss. */
export function blocker(): Picture {
  const p = new Picture(520, 440, 72)
  creature(
    p,
    'M50 396Q24 210 104 120Q186 38 300 60Q436 84 470 220Q486 320 466 396Q260 420 50 396Z',
    lilac,
    [40, 50, 440, 360],
  )
  p.fill(blob(260, 324, 150, 60, p.random, 0.03), lilac(0.9), { opacity: 0.5 })
  eyes(p, 262, 222, 74, 42, 24)
  // The middle of the mouth lies above its corners, since y points down, and so the mouth turns
  // sulky.
  p.line('M196 326Q262 296 330 326', '#2a2140', 20)
  p.touches(t => {
    for (const x of [180, 230, 280, 330]) tuft(t, x, 92, 78, { ramp: moss, tone: 0.6, blades: 5 })
  })
  return p
}

/** Throws nuts: an amber squirrel behind its tail. */
export function thrower(): Picture {
  const p = new Picture(520, 440, 73)
  // The tail goes first so that the body covers its root.
  creature(
    p,
    'M330 390Q500 400 488 230Q478 60 360 52Q286 60 300 132Q392 130 372 230Q360 300 300 330Z',
    honey,
    [290, 50, 200, 340],
  )
  creature(
    p,
    'M60 396Q40 250 110 176L92 84L176 136Q220 124 262 136L336 88L322 184Q380 260 352 396Q200 416 60 396Z',
    honey,
    [50, 90, 310, 310],
  )
  p.fill(blob(206, 344, 90, 62, p.random, 0.03), linen(0.9))
  eyes(p, 208, 234, 58, 36, 18)
  p.fill(blob(208, 286, 17, 12, p.random, 0), '#5a3a2c')
  return p
}

/** Flutters from side to side: a blue owlet with wide wings. */
export function flyer(): Picture {
  const p = new Picture(640, 440, 74)
  for (const side of [-1, 1]) {
    // Mirrors a distance from the middle line: on(70) is 250 for the left wing and 390 for the
    // right. Both roots lie behind the body, which is painted afterwards, and both wings are
    // shaded within one box that spans the pair.
    const on = (x: number) => n(320 + side * x)
    creature(
      p,
      `M${on(70)} 210Q${on(170)} 60 ${on(292)} 90Q${on(300)} 160 ${on(262)} 200Q${on(264)} 250 ${on(206)} 262Q${on(180)} 320 ${on(70)} 300Z`,
      azure,
      [20, 70, 600, 250],
    )
  }
  creature(
    p,
    'M198 240Q190 150 220 108L204 44L282 84Q320 78 358 84L436 44L420 108Q450 150 442 240Q430 396 320 400Q210 396 198 240Z',
    azure,
    [190, 40, 260, 360],
  )
  p.fill(blob(320, 316, 74, 58, p.random, 0.03), linen(0.9))
  eyes(p, 320, 192, 56, 46, 0)
  p.fill(
    polygon([
      [298, 232],
      [342, 232],
      [320, 268],
    ]),
    honey(0.5),
  )
  return p
}

/** A hard little nut. */
export function nut(): Picture {
  const p = new Picture(300, 300, 75)
  const shape = 'M46 130Q60 262 150 282Q240 262 254 130Z'
  p.line(shape, wood(0), 20)
  surface(p, shape, [40, 120, 220, 160], honey, { top: 0.66, bottom: 0.24, side: 0.4 })
  // The cup comes after the nut, whose flat upper edge at y 130 it has to hide.
  p.fill(rounded([26, 56, 248, 96], 46), wood(0))
  p.fill(rounded([36, 62, 226, 78], 40), wood(0.5))
  p.line('M72 82H186', wood(0.9), 16)
  p.line('M150 60V26', wood(0.1), 24)
  p.fill(blob(104, 180, 18, 30, p.random, 0.03), honey(1))
  return p
}

/** The yellow light that is collected on the way up. */
export function glimmer(): Picture {
  const p = new Picture(300, 300, 76)
  p.glow(150, 150, 146, 146, '#ffe07a', 0.9)
  // The discs shrink and their centres move from (150, 150) to (126, 120), so the light seems to
  // fall from the upper left.
  p.fill(blob(150, 150, 84, 84, p.random, 0, 14), '#c98a2e')
  p.fill(blob(150, 150, 76, 76, p.random, 0, 14), '#ffd04e')
  p.fill(blob(136, 132, 48, 46, p.random, 0, 14), '#fff3b0')
  p.fill(blob(126, 120, 20, 18, p.random, 0, 12), '#fffef2')
  return p
}
