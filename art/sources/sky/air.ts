/*
 * Draws what moves or hangs in the air: clouds, fog, a rainbow and blown leaves. Each drawing
 * makes its own `Picture` with its own seed and returns it. Clouds and leaves come from functions
 * that return a draw function, so one shape yields several variants.
 */
import { at, cloud, leaf, Picture, type Ramp, ramp, stroke, wisp } from '../../kit'

const HEAPED = ['#ffffff', '#fdfcf9', '#eff1f4', '#dde3ea'] as const

/** A cloud that drifts before the painted sky; the game darkens it with the weather. */
export const driftingCloud = (seed: number, heaps: number, peak: number) => (): Picture => {
  const p = new Picture(640, 260, seed)
  cloud(p, 320, 206, 520, 168, { heaps, peak, opacity: 0.96, colours: HEAPED })
  return p
}

/** A bank of fog: long pale strokes that melt into each other. */
export function mist(): Picture {
  const p = new Picture(1024, 240, 12)
  // The centres lie about 75 apart but each glow reaches 190 sideways, so neighbours melt into one
  // bank.
  for (let i = 0; i < 9; i++)
    p.glow(212 + i * 75 + p.random.wobble(30), 120 + p.random.wobble(30), 190, 84, '#f4f6f8', 0.34)
  for (let i = 0; i < 7; i++)
    wisp(p, 230 + i * 92, 76 + p.random() * 88, 300, 0.2, i % 2 ? '#fffdf6' : '#dfe7ee')
  return p
}

const BOWS = ['#f08f8a', '#f7be79', '#f8e6a0', '#a5d8a4', '#93c3e6', '#c3b0e6']

/** Six bows of soft strokes that fade towards the ground. */
export function rainbow(): Picture {
  const p = new Picture(720, 400, 13)
  // White in the mask keeps, black hides. Black comes at 0.98 of 392, about y = 384, so the bows
  // are gone just before their feet.
  const mask = p.linear(
    [
      [0, '#fff'],
      [0.55, '#ddd'],
      [0.98, '#000'],
    ],
    [0, 0],
    [0, 392],
  )
  p.group({ mask, opacity: 0.78 }, () => {
    for (const [i, colour] of BOWS.entries()) {
      const r = 336 - i * 21
      p.line(`M${at(360 - r, 392)}A${r} ${r * 1.08} 0 0 1 ${at(360 + r, 392)}`, colour, 24, {
        opacity: 0.55,
        blur: 4,
      })
    }
    p.touches(
      t => {
        for (let k = 0; k < 620; k++) {
          const i = t.random() * 5.6
          // Between π and 2π the sine is negative, which is the upper half here as y grows
          // downwards.
          const angle = Math.PI * (1 + t.random())
          const r = 338 - i * 21
          const [x, y] = [360 + r * Math.cos(angle), 392 + r * 1.08 * Math.sin(angle)]
          // i stays below 5.6, but from 5.5 on it rounds to 6, one past the list; those strokes
          // take the last colour.
          t.add(1, BOWS[Math.round(i)] ?? BOWS[5], stroke(x, y, angle + Math.PI / 2, 54, 4))
        }
      },
      { opacity: 0.6 },
    )
  })
  return p
}

/**
 * `map` calls this directly, so the seed is the leaf's place in the list, 0 to 7.
 */
const blown = (colour: Ramp, seed: number) => (): Picture => {
  const p = new Picture(256, 256, seed)
  p.touches(t => {
    t.add(0, colour(0.3), leaf(28, 150, -0.12, 204, 66))
    t.add(1, colour(0.62), leaf(34, 145, -0.14, 190, 50))
    t.add(2, colour(0.86), leaf(48, 136, -0.2, 140, 20))
    t.add(3, colour(0.12), stroke(112, 142, -0.12, 190, 3.4))
    for (let i = 0; i < 7; i++)
      for (const side of [-1, 1])
        t.add(3, colour(0.24), stroke(78 + i * 20, 144 - i * 2 + side * 15, side * 0.7 - 0.1, 32, 2))
  })
  return p
}

/** What the wind carries: four leaves of the warm months, then four of winter, pale with frost. */
export const leaves = [
  ramp('#8a5a34', '#c08a44', '#e0b566', '#f6dc9c'),
  ramp('#93482f', '#cf7a45', '#eaa66a', '#fbd4a2'),
  ramp('#4f7446', '#82ac62', '#aecb84', '#dfe8b4'),
  ramp('#8a3d3f', '#bd6257', '#dd9079', '#f6c6ab'),
  ramp('#9db4c8', '#c3d4e0', '#e2ecf1', '#fffdf6'),
  ramp('#8fa8c0', '#b6cadb', '#d8e4ec', '#f8fafa'),
  ramp('#a8b6c6', '#cdd8e2', '#eaf0f2', '#fffdf8'),
  ramp('#93adb6', '#bcd0d4', '#dde9ea', '#f8fbf6'),
].map(blown)
