/*
 * Paints four loops of moving water: light on a basin, a spreading ring, foam on a beach and a
 * fountain. Each is a function of share, the part of the loop that has passed, and movement turns
 * it into eight functions that paint one frame each. Every frame starts a new picture with the
 * same seed and makes its random draws anew, so changes come from share and not from chance.
 */
import { aqua, at, blob, Picture, type Point, smooth, stroke } from '../../kit'

/**
 * The shares run from 0 to 7/8. Share 1 is left out, since in a closed loop it would show frame 0
 * twice.
 */
const FRAMES = 8
const movement = (draw: (share: number) => Picture) =>
  Array.from({ length: FRAMES }, (_, i) => () => draw(i / FRAMES))

const turn = (share: number) => share * 2 * Math.PI

/** Light that wanders over still water in a basin. */
export const reflection = movement(share => {
  const p = new Picture(256, 256, 7)
  p.touches(t => {
    for (let i = 0; i < 11; i++) {
      const phase = turn(share) + i * 2.3
      const v = (i + 0.5) / 11 - 0.5
      // This is half the width of a circle at height v, so the strokes fill a round basin: 45 for
      // the first, 108 for the middle one. v stays within 0.46 of 0, so the root is never taken of
      // a negative number.
      const half = 108 * Math.sqrt(1 - 4 * v * v)
      const x = 128 + t.random.wobble(0.5) * half + 10 * Math.sin(phase)
      // The length swings twice in a loop; a factor that is not whole would make it jump at the
      // end.
      const long = half * (0.5 + 0.28 * Math.sin(phase * 2))
      t.add(1, i % 3 ? '#e6f6ee' : '#fffdf0', stroke(x, 128 + v * 74, 0, long, 4))
    }
  })
  return p
})

/** A ring that opens where something touched the water. */
export const ripple = movement(share => {
  const p = new Picture(256, 256, 8)
  for (const [late, light] of [
    [0, 1],
    [0.28, 0.7],
  ]) {
    // The second ring waits until 0.28 and then catches up: at share 0.5 the first has k 0.5 and
    // the second about 0.31.
    const k = Math.max(0, share - late) / (1 - late)
    // A late ring is skipped until it has begun, but the first is drawn even at k 0, with a radius
    // of 22.
    if (!k && late) continue
    const r = 22 + 96 * k
    const ring = blob(128, 128, r, r * 0.34, p.random, 0.02, 12)
    p.line(ring, aqua(0.5), 7 - 4 * k, { opacity: 0.5 * light, move: [0, 3] })
    p.line(ring, '#f4fdf6', 6 - 3 * k, { opacity: 0.95 * light })
  }
  return p
})

/** A tongue of foam that runs up the beach and back. */
export const wave = movement(share => {
  const p = new Picture(512, 512, 9)
  // Goes from 0 at the start to 1 at half time and back, which carries the foam 22 units down.
  const run = 0.5 - 0.5 * Math.cos(turn(share))
  const edge = (x: number) =>
    252 + 22 * run + Math.sin(x / 61 + 1) * 7 + Math.sin(x / 27 + turn(share)) * 3 * (0.4 + run)
  const line = (low: number): Point[] =>
    Array.from({ length: 17 }, (_, i): Point => {
      const x = 14 + (i * 484) / 16
      // The factor falls to 0 at both ends, where all lines meet at y 240 and the tongue closes in
      // a point.
      const thin = Math.sin((i / 16) * Math.PI) ** 0.6
      return [x, 240 + (edge(x) - 240 + low) * thin]
    })
  // The upper line runs backwards and loses its leading M, so that it continues the outline
  // instead of starting a second one.
  const film = `${smooth(line(0))}L${smooth([...line(-34)].reverse()).slice(1)}Z`
  p.fill(film, aqua(0.86), { opacity: 0.55 })
  p.touches(t => {
    for (let i = 0; i < 130; i++) {
      const u = t.random()
      const x = 20 + u * 472
      const thin = Math.sin(u * Math.PI) ** 0.6
      // The power crowds the strokes towards the front edge: about 58 in 100 stay at or below 0.3
      // and get the brighter colour.
      const back = t.random() ** 2.2
      const y = 240 + (edge(x) - 240 - back * 30) * thin
      t.add(
        back > 0.3 ? 0 : 1,
        back > 0.3 ? '#e4f4ee' : '#fffef6',
        stroke(x, y, t.random.wobble(0.08), 34 - 18 * back, 4.4 - 2.6 * back),
      )
    }
  })
  return p
})

/** Water that springs from a small fountain and falls back. */
export const stream = movement(share => {
  const p = new Picture(256, 256, 10)
  const jet = (angle: number, k: number): Point => {
    const [vx, vy] = [Math.sin(angle) * 1.25, Math.cos(angle)]
    // The straight jet rises from 196 to about 124 at k 0.43, then falls back through 196 at k
    // 0.87.
    return [128 + vx * 92 * k, 196 - 330 * vy * k + 380 * k * k * vy]
  }
  p.touches(t => {
    for (let i = 0; i < 9; i++) {
      const angle = (i - 4) * 0.2
      for (let d = 0; d < 9; d++) {
        // As share grows by 1 each drop reaches the place of the next, so the loop closes; 0.37
        // puts the nine jets out of step.
        const k = ((d + share + i * 0.37) % 9) / 9
        const [x, y] = jet(angle, k)
        if (y > 204) continue
        // A point slightly later on the same path gives the direction of the stroke.
        const [nx, ny] = jet(angle, k + 0.03)
        t.add(
          i % 2,
          i % 3 ? aqua(0.86) : '#fbfffa',
          stroke(x, y, Math.atan2(ny - y, nx - x), 26, 4.6 - 1.6 * k),
        )
      }
    }
    for (let i = 0; i < 8; i++) {
      const k = (i / 8 + share) % 1
      t.add(2, '#f4fdf6', blob(60 + i * 19, 208 - 26 * Math.sin(k * Math.PI), 3.4, 3.4, t.random, 0.1))
    }
  })
  p.line(`M${at(52, 212)}Q${at(128, 236)} ${at(204, 212)}`, '#eafaf2', 5, { opacity: 0.6 })
  return p
})
