import {
  blob,
  honey,
  lerp,
  linen,
  mushroom,
  noise,
  Picture,
  type Point,
  paper,
  type Ramp,
  ramp,
  rock,
  rosette,
  sky,
  smooth,
  stroke,
  surface,
  wood,
  worlds,
} from '../../kit'
import { weave } from './details'

const earth = ramp('#2b2140', '#46365c', '#6a5478', '#94789a', '#c3a6b8')

/** The walls of a cave: light around (x, y), darkness towards the rim, strokes that run around. */
export function hollow(p: Picture, ramp: Ramp, [cx, cy]: Point) {
  const { random, width, height } = p
  const glow = p.radial(
    [
      [0, ramp(0.72)],
      [0.45, ramp(0.42)],
      [1, ramp(0.02)],
    ],
    [cx, cy],
    width * 0.92,
  )
  p.wash(glow)
  p.touches(
    t => {
      for (let i = 0; i < 2600; i++) {
        const [x, y] = [random() * width, random() * height * 0.72]
        const out = Math.hypot(x - cx, (y - cy) * 0.8) / (width * 0.86)
        const tone = 0.62 - out * 0.64 + noise(x / 120, y / 90, 4) * 0.22
        const around = Math.atan2(y - cy, x - cx) + Math.PI / 2
        t.add(1, ramp(tone), stroke(x, y, around, random.between(30, 90), 9))
      }
    },
    { opacity: 0.5 },
  )
}

/** The warm cave in which eggs are hatched: a round opening to the evening, moss, little lights. */
export function cave(): Picture {
  const p = new Picture(1024, 1536, 17)
  const { random } = p
  hollow(p, earth, [512, 800])
  const mouthOf = (k: number) =>
    smooth(
      Array.from({ length: 16 }, (_, i): Point => {
        const angle = (i / 16) * Math.PI * 2
        const r = k * (1 + noise(i * 0.9, 3) * 0.12)
        return [512 + Math.cos(angle) * 232 * r, 372 + Math.sin(angle) * 190 * r]
      }),
      true,
    )
  p.glow(512, 370, 480, 430, '#ffd2a0', 0.42)
  p.fill(mouthOf(1.1), earth(0.14))
  p.group({ clip: mouthOf(1) }, () => {
    sky(p, { sky: ['#7a76b0', '#b393bd', '#eab59f', '#ffdcae'] }, 520)
    p.fill(blob(596, 276, 34, 34, random, 0, 14), '#fff3d2')
    p.fill('M240 470Q380 400 520 452T800 430V620H240Z', '#6d6a96')
    p.fill('M240 510Q420 440 560 494T800 480V620H240Z', '#4f5579')
  })
  p.line(mouthOf(1.03), earth(0.74), 9, { opacity: 0.5 })
  const floor = (x: number) => 876 - 34 * Math.cos((x - 512) / 300)
  const shape = `${smooth(Array.from({ length: 12 }, (_, i): Point => [i * 100 - 30, floor(i * 100 - 30)]))}V1540H-30Z`
  surface(p, shape, [0, 840, 1024, 696], earth, { top: 0.66, bottom: 0.2, touches: 1500, touch: [70, 8] })
  p.glow(512, 1010, 430, 150, '#ffdcae', 0.35)
  p.touches(t => {
    for (const side of [-1, 1]) {
      for (let i = 0; i < 5; i++)
        rock(t, 512 + side * (330 + i * 52), 950 + i * 104, 150 + i * 26, 110 + i * 22, {
          ramp: earth,
          moss: worlds.lichtung.leaf,
          depth: i * 10,
        })
      for (let i = 0; i < 5; i++)
        mushroom(t, 512 + side * random.between(300, 440), 1010 + i * 96, random.between(40, 78), {
          ramp: i % 2 ? honey : undefined,
          depth: 60 + i * 4,
        })
    }
    // Roots and moss hang from the roof
    for (let i = 0; i < 120; i++) {
      const x = random() * 1024
      const y = 40 + Math.abs(x - 512) * 0.5 * random() + random() * 40
      t.add(
        80,
        worlds.lichtung.leaf(random.between(0.12, 0.5)),
        rosette(x, y, random.between(14, 30), random),
      )
    }
  })
  for (let i = 0; i < 26; i++) {
    const angle = i * 2.4
    const [x, y] = [512 + Math.cos(angle) * lerp(240, 480, random()), 700 + Math.sin(angle) * 420]
    p.glow(x, y, 26, 26, '#ffe7ae', 0.55)
    p.fill(blob(x, y, 4, 4, random, 0), '#fff6d8')
  }
  paper(p, { shade: '#1c1530', foot: 0.4 })
  return p
}

/** The big nest of the hatchery: a woven bowl lined with wool. */
export function bowl(): Picture {
  const p = new Picture(1000, 600, 12)
  const { random } = p
  p.fill(blob(500, 220, 426, 118, random, 0.01, 18), wood(0.06))
  p.fill(blob(500, 236, 388, 92, random, 0.015, 18), linen(0.34))
  p.touches(t => {
    for (let i = 0; i < 260; i++) {
      const angle = random() * Math.PI * 2
      const out = Math.sqrt(random())
      const [x, y] = [500 + Math.cos(angle) * 370 * out, 246 + Math.sin(angle) * 76 * out]
      t.add(
        Math.round(y / 12),
        linen(0.5 + random.wobble(0.2) + (246 - y) * -0.002),
        blob(x, y, random.between(22, 46), random.between(10, 20), random, 0.08),
      )
    }
  })
  weave(p, 500, 226, 428, 122, 236)
  p.touches(t => {
    for (let i = 0; i < 34; i++) {
      const angle = random.between(0.1, 3.04)
      const [x, y] = [500 + Math.cos(angle) * 440, 226 + Math.sin(angle) * 118 + random.between(0, 60)]
      t.add(
        i,
        worlds.lichtung.leaf(random.between(0.4, 0.85)),
        rosette(x, y, random.between(11, 20), random, 6),
      )
    }
  })
  return p
}
