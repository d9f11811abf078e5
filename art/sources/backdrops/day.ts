import {
  beam,
  blob,
  bush,
  cloud,
  fir,
  flowers,
  frond,
  hazy,
  hill,
  honey,
  lawn,
  lerp,
  lilac,
  linen,
  mushroom,
  Picture,
  type Point,
  pane,
  paper,
  peak,
  puff,
  type Ramp,
  ramp,
  road,
  rock,
  rose,
  sage,
  shadow,
  shore,
  sky,
  smooth,
  snow,
  surface,
  tuft,
  type Way,
  water,
  wisp,
  worlds,
} from '../../kit'
import { coconutPalm } from '../yards/palms'

const [WIDTH, HEIGHT] = [1024, 1536]
export const canvas = (seed: number) => new Picture(WIDTH, HEIGHT, seed)
export const skyOf = (...colours: string[]) => ({ sky: colours })

/** A rolling line around `y`. */
export const roll =
  (y: number, high: number, length: number, shift = 0) =>
  (x: number) =>
    y - high * Math.sin(x / length + shift) - high * 0.35 * Math.sin(x / (length * 0.4) + shift * 2)

/** The lit clearing on which the pet stands, and the last pass over the picture. */
export function finish(p: Picture, shade: string, light = '#fffbe0', foot = 0.24) {
  p.glow(512, 1070, 370, 150, light, 0.4)
  paper(p, { shade, foot })
  return p
}

const bend: Way = [
  [520, 1590, 150],
  [486, 1400, 118],
  [540, 1220, 84],
  [610, 1060, 54],
  [560, 940, 30],
  [600, 860, 14],
]

/** A wide beach in the evening sun, with a parasol and the tide far out. */
export function beach(): Picture {
  const p = canvas(101)
  sky(p, skyOf('#8cc3d6', '#bfdcd8', '#fbe3bd', '#ffd0a4'), 640)
  p.fill(blob(470, 560, 62, 62, p.random, 0, 16), '#fff0c8')
  p.glow(470, 560, 260, 210, '#ffdf9e', 0.6)
  cloud(p, 240, 626, 330, 90, { opacity: 0.8 })
  wisp(p, 620, 260, 380)
  p.endSky()
  const rim = roll(860, 26, 240, 2)
  water(
    p,
    () => 640,
    x => rim(x) + 24,
    { glints: 190 },
  )
  p.glow(470, 700, 120, 90, '#fff2c4', 0.7)
  shore(p, rim, worlds.bucht.ground)
  shadow(p, 250, 1060, 190, 26, { colour: worlds.bucht.shade })
  beam(p, [210, 1064], [246, 790], 13, { ramp: linen })
  const stripes: Ramp[] = [rose, linen, rose, linen, rose]
  for (const [i, cloth] of stripes.entries()) {
    const [a, b] = [66 + i * 72, 66 + (i + 1) * 72]
    const [dip, next] = [852 - i * 6, 846 - i * 6]
    surface(
      p,
      `M250 772Q${a + 16} ${790 - i * 3} ${a} ${dip}Q${(a + b) / 2} ${dip - 16} ${b} ${next}Q${b} 790 250 772Z`,
      [a, 772, 72, 80],
      cloth,
      { top: 0.8, bottom: 0.55 },
    )
  }
  surface(p, 'M118 1060L330 1036L392 1078L168 1106Z', [118, 1036, 274, 70], honey, { top: 0.76, bottom: 0.6 })
  coconutPalm(p, 960, 1010, 470, { lean: -0.2 })
  coconutPalm(p, 880, 980, 280, { lean: 0.1 })
  p.touches(t => {
    for (const x of [900, 980, 40]) bush(t, x, 1020, 46, { ramp: worlds.bucht.leaf, depth: 3 })
    for (let i = 0; i < 30; i++)
      tuft(
        t,
        i % 2 ? t.random.between(0, 220) : t.random.between(800, 1024),
        t.random.between(1130, 1520),
        34,
        {
          ramp: worlds.bucht.leaf,
          depth: i,
        },
      )
  })
  return finish(p, worlds.bucht.shade)
}

/** A quiet wood: old firs, a brook, light between the trunks. */
export function forest(): Picture {
  const p = canvas(102)
  const { leaf, ground, shade } = worlds.lichtung
  sky(p, skyOf('#9cc7b4', '#c1dcc0', '#e2ebcb', '#f5f0cf'), 720)
  p.glow(560, 560, 380, 420, '#fffbe0', 0.6)
  p.endSky()
  for (const [haze, top, size] of [
    [0.62, 640, 300],
    [0.4, 720, 420],
  ])
    p.touches(t => {
      for (let x = -20; x < 1060; x += size * 0.3)
        fir(
          t,
          x + t.random.wobble(30),
          top + 70 + t.random.wobble(20),
          size * t.random.between(0.8, 1.15),
          size * 0.5,
          {
            ramp: hazy(leaf, '#d9e8cc', haze),
            snow: null,
            depth: x,
          },
        )
    })
  hill(p, ground, roll(780, 18, 220), { top: 0.66, foot: 0.4, depth: 700, dabs: 1500, touch: [44, 6] })
  const brook: Point[] = [
    [760, 792],
    [700, 850],
    [800, 930],
    [860, 1040],
    [980, 1180],
    [1060, 1260],
  ]
  p.line(smooth(brook), ground(0.1), 70, { opacity: 0.6 })
  p.line(smooth(brook), '#8fc0c4', 56)
  p.line(smooth(brook), '#d5ece2', 10, { opacity: 0.8, move: [-10, 3] })
  lawn(p, 820, 1520, { ramp: ground, count: 260, calm: [512, 1080, 250, 170] })
  p.touches(t => {
    for (const [x, y, h] of [
      [70, 1010, 880],
      [960, 980, 820],
      [210, 900, 560],
      [850, 884, 520],
    ])
      fir(t, x, y, h, h * 0.56, { ramp: leaf, snow: null, depth: y })
    for (const [x, y] of [
      [150, 1090],
      [900, 1130],
      [60, 1320],
      [980, 1380],
    ])
      for (let i = 0; i < 8; i++)
        frond(t, x, y, -Math.PI / 2 + (i - 3.5) * 0.36, 110, { ramp: leaf, depth: 1100 + y, tone: 0.5 })
    rock(t, 744, 1010, 120, 66, { moss: leaf, depth: 1010 })
    for (const x of [250, 282, 232]) mushroom(t, x, 1150 + (x % 5) * 8, 54, { depth: 1300 })
  })
  return finish(p, shade, '#fdfbd2')
}

/** Sugar hills, lollipop trees and a river of cream. */
export function candyland(): Picture {
  const p = canvas(103)
  const candy = ramp('#c98aa4', '#e2a9bd', '#f3c8d2', '#fbe2e2', '#fff6ee')
  const mint = ramp('#7fb3a6', '#a6cfbf', '#cbe6d6', '#eaf7ea')
  sky(p, skyOf('#d9b3d8', '#f0c9da', '#fbe0dc', '#fff3df'), 700)
  cloud(p, 300, 520, 420, 150, { opacity: 0.9 })
  cloud(p, 780, 620, 480, 160)
  p.endSky()
  hill(p, hazy(lilac, '#fbe0dc', 0.45), roll(650, 50, 150, 1), { top: 0.7, foot: 0.9, depth: 200 })
  hill(p, hazy(mint, '#fbe8dc', 0.25), roll(730, 36, 200, 4), { top: 0.75, foot: 0.6, depth: 240 })
  hill(p, candy, roll(840, 22, 260, 2), { top: 0.8, foot: 0.42, depth: 700, dabs: 1300, touch: [50, 8] })
  road(p, bend, { earth: ramp('#d9b596', '#f0d6b8', '#fbeed8', '#fffaf0'), ground: candy, edge: 'soft' })
  for (const [x, y, r, cloth] of [
    [110, 1010, 110, rose],
    [930, 1000, 124, lilac],
    [270, 880, 58, sage],
    [800, 872, 62, honey],
    [40, 1290, 130, sage],
    [1000, 1320, 128, rose],
  ] as const) {
    shadow(p, x + 20, y + 4, r * 0.8, r * 0.12, { colour: '#a8708e' })
    beam(p, [x, y], [x, y - r * 2], r * 0.14, { ramp: linen, tone: 0.75 })
    const [cx, cy] = [x, y - r * 2.6]
    p.fill(blob(cx, cy, r, r, p.random, 0.01, 18), cloth(0.5))
    const swirl: Point[] = Array.from({ length: 26 }, (_, i) => {
      const angle = i * 0.62 + 1
      const out = r * 0.9 * (1 - i / 27)
      return [cx + Math.cos(angle) * out, cy + Math.sin(angle) * out]
    })
    p.line(smooth(swirl), linen(0.92), r * 0.15, { opacity: 0.9 })
    p.fill(blob(cx - r * 0.38, cy - r * 0.46, r * 0.2, r * 0.12, p.random, 0.05), '#fffdf6', { opacity: 0.8 })
  }
  p.touches(t => {
    const sugar = [rose, honey, lilac, mint]
    for (let i = 0; i < 150; i++) {
      const [x, y] = [t.random.between(0, 1024), t.random.between(880, 1520)]
      if (Math.abs(x - 512) < 190) continue
      const r = lerp(5, 13, (y - 880) / 640)
      t.add(y, sugar[i % 4](0.4), blob(x + 1, y + r * 0.5, r, r * 0.7, t.random))
      t.add(y + 1, sugar[i % 4](0.85), blob(x, y, r, r * 0.75, t.random))
    }
  })
  return finish(p, '#b06f92', '#fffaf0')
}

/** A hollow of giant toadstools where spores drift like lanterns. */
export function toadstools(): Picture {
  const p = canvas(104)
  const { leaf, ground } = worlds.lichtung
  const air = '#cfe4d6'
  sky(p, skyOf('#8fb9b4', '#b3d2c4', '#d6e6d0', '#edf0d6'), 720)
  p.endSky()
  p.touches(t => {
    for (let i = 0; i < 9; i++)
      mushroom(t, 40 + i * 122, 800 + t.random.wobble(30), t.random.between(230, 420), {
        ramp: hazy(i % 2 ? rose : lilac, air, 0.55),
        depth: i,
      })
  })
  hill(p, ground, roll(800, 20, 190, 2), { top: 0.6, foot: 0.36, depth: 700, dabs: 1400, touch: [40, 6] })
  road(p, bend, { earth: worlds.lichtung.earth, ground })
  lawn(p, 840, 1520, { ramp: ground, count: 240, calm: [512, 1080, 250, 170] })
  p.touches(t => {
    for (const [x, y, h, cap] of [
      [110, 1040, 640, rose],
      [940, 1010, 560, honey],
      [262, 940, 300, honey],
      [800, 930, 260, rose],
      [30, 1330, 300, lilac],
      [1000, 1370, 330, rose],
    ] as const)
      mushroom(t, x, y, h, { ramp: cap, depth: y })
    for (let i = 0; i < 26; i++)
      mushroom(
        t,
        i % 2 ? t.random.between(0, 250) : t.random.between(780, 1024),
        t.random.between(1060, 1500),
        44,
        {
          ramp: i % 3 ? rose : honey,
          depth: 2000 + i,
        },
      )
    for (const x of [190, 860])
      for (let i = 0; i < 7; i++)
        frond(t, x, 1120, -Math.PI / 2 + (i - 3) * 0.4, 120, { ramp: leaf, depth: 1900 })
  })
  for (let i = 0; i < 36; i++) {
    const [x, y] = [p.random() * 1024, p.random.between(420, 1250)]
    p.glow(x, y, 22, 22, '#fff3b8', 0.5)
    p.fill(blob(x, y, 4, 4, p.random, 0), '#fffbe0')
  }
  return finish(p, worlds.lichtung.shade)
}

/** Above the clouds: white hills, a rainbow, and nothing that is hard. */
export function cloudNine(): Picture {
  const p = canvas(105)
  const fluff = ramp('#a9c0dc', '#c9d9ea', '#e4edf4', '#f8fafa', '#fffdf6')
  sky(p, skyOf('#7fb4dc', '#aed2ea', '#d8ebf2', '#fff4e2'), 760)
  for (const [i, colour] of ['#f3b8b0', '#f7d7a0', '#f5efba', '#bfe0c0', '#b4d2ea', '#cbbfe2'].entries())
    p.line(`M${130 + i * 15} 900A${382 - i * 15} ${440 - i * 15} 0 0 1 ${894 - i * 15} 900`, colour, 16, {
      opacity: 0.5,
    })
  cloud(p, 250, 420, 380, 120, { opacity: 0.9 })
  cloud(p, 820, 330, 320, 100, { opacity: 0.8 })
  wisp(p, 520, 180, 420)
  p.endSky()
  for (const [row, y] of [760, 850, 960].entries()) {
    p.touches(t => {
      for (let x = -40; x < 1080; x += 88)
        puff(t, x + t.random.wobble(30), y + t.random.wobble(26), t.random.between(80, 124), {
          ramp: hazy(fluff, '#d8ebf2', 0.3 - row * 0.14),
          leaf: 26,
          depth: row,
          rough: 0.05,
        })
    })
    hill(p, hazy(fluff, '#d8ebf2', 0.3 - row * 0.14), roll(y + 30, 18, 170, row), {
      top: 0.86,
      foot: 0.62,
      depth: 520,
      dabs: 600,
      touch: [90, 14],
    })
  }
  p.touches(t => {
    for (const [x, y] of [
      [40, 1240],
      [990, 1260],
      [80, 1480],
      [960, 1500],
    ])
      for (let i = 0; i < 4; i++)
        puff(t, x + (i - 1.5) * 70, y + (i % 2) * 30, 84, { ramp: fluff, leaf: 26, depth: i })
  })
  return finish(p, '#8ba6cc', '#fffdf0', 0.16)
}

/** A frozen lake before the mountains, a hut with lit windows. */
export function winter(): Picture {
  const p = canvas(106)
  const { leaf, shade } = worlds.dorf
  sky(p, skyOf('#93b6d6', '#bcd3e4', '#dfe7ec', '#f6e9e0'), 700)
  cloud(p, 700, 470, 480, 110, { opacity: 0.6 })
  p.endSky()
  peak(p, 250, 400, 620, 760, snow)
  peak(p, 720, 330, 760, 780, snow)
  p.touches(t => {
    for (let x = 0; x < 1040; x += 46)
      fir(t, x + t.random.wobble(20), 800 + t.random.wobble(12), t.random.between(90, 170), 76, {
        ramp: hazy(leaf, '#dfe7ec', 0.4),
        depth: x,
        haze: 0.3,
      })
  })
  hill(p, snow, roll(800, 14, 240), { top: 0.9, foot: 0.62, depth: 600, dabs: 900, touch: [70, 7] })
  const lake = blob(560, 880, 330, 56, p.random, 0.04, 16)
  p.fill(lake, snow(0.3), { move: [0, 5] })
  surface(p, lake, [230, 824, 660, 112], ramp('#86aecb', '#a9c9dc', '#cfe2ea', '#f2f8f6'), {
    top: 0.4,
    bottom: 0.8,
    touch: [110, 5],
  })
  const [x, y] = [214, 900]
  surface(
    p,
    `M${x - 76} ${y}v-80h152v80z`,
    [x - 76, y - 80, 152, 80],
    ramp('#5b4640', '#866651', '#b18d6c', '#dcbc92'),
    { top: 0.5, bottom: 0.6 },
  )
  pane(p, [x - 48, y - 62, 30, 32], { glass: ['#ffd98a', '#ffe7ae', '#fff3cc'] })
  pane(p, [x + 18, y - 62, 30, 32], { glass: ['#ffd98a', '#ffe7ae', '#fff3cc'] })
  p.glow(x, y - 40, 150, 90, '#ffd98a', 0.35)
  surface(
    p,
    `M${x - 104} ${y - 74}Q${x - 40} ${y - 170} ${x} ${y - 176}Q${x + 40} ${y - 170} ${x + 104} ${y - 74}Q${x} ${y - 92} ${x - 104} ${y - 74}Z`,
    [x - 104, y - 176, 208, 102],
    snow,
    { top: 0.98, bottom: 0.7 },
  )
  p.touches(t => {
    for (const [px, py, h] of [
      [40, 1040, 560],
      [982, 1030, 620],
      [880, 940, 330],
      [16, 1380, 380],
      [1010, 1400, 400],
    ])
      fir(t, px, py, h, h * 0.6, { ramp: leaf, depth: py })
  })
  return finish(p, shade, '#fffdf4')
}

/** A green spot between dunes: palms, a pool, warm stones. */
export function oasis(): Picture {
  const p = canvas(107)
  const sand = ramp('#b98a5e', '#d7ab74', '#ecc98f', '#f7e0b0', '#fff2d2')
  sky(p, skyOf('#8fc0cc', '#c9dcc8', '#f6e2b4', '#fdd9a0'), 680)
  p.fill(blob(300, 420, 54, 54, p.random, 0, 16), '#fff6d4')
  p.glow(300, 420, 240, 220, '#fff0b8', 0.5)
  p.endSky()
  hill(p, hazy(sand, '#f6e2b4', 0.5), roll(680, 60, 210, 1), {
    top: 0.8,
    foot: 0.5,
    depth: 240,
    touch: [80, 6],
  })
  hill(p, hazy(sand, '#f6e2b4', 0.2), roll(770, 44, 300, 4), {
    top: 0.82,
    foot: 0.5,
    depth: 300,
    touch: [90, 7],
  })
  hill(p, sand, roll(860, 20, 260, 2), { top: 0.78, foot: 0.44, depth: 700, dabs: 1300, touch: [90, 7] })
  const pool = blob(560, 950, 300, 54, p.random, 0.05, 16)
  p.line(pool, worlds.bucht.leaf(0.5), 30, { opacity: 0.5 })
  surface(p, pool, [260, 896, 600, 108], ramp('#3f8791', '#69b0b2', '#a3d5cc', '#e4f4e4'), {
    top: 0.3,
    bottom: 0.75,
    touch: [90, 5],
  })
  coconutPalm(p, 190, 980, 500, { lean: 0.16 })
  coconutPalm(p, 90, 1020, 380, { lean: -0.1 })
  coconutPalm(p, 900, 990, 540, { lean: -0.18 })
  coconutPalm(p, 980, 1030, 360, { lean: 0.06 })
  p.touches(t => {
    for (const [x, y, w] of [
      [800, 1020, 120],
      [290, 1010, 90],
      [940, 1150, 150],
    ])
      rock(t, x, y, w, w * 0.56, { ramp: sand, depth: y })
    for (let i = 0; i < 46; i++) {
      const side = i % 2 ? 1 : -1
      const [x, y] = [560 + side * t.random.between(210, 470), t.random.between(950, 1500)]
      tuft(t, x, y, t.random.between(30, 60), { ramp: worlds.bucht.leaf, depth: y, blades: 6 })
    }
    flowers(t, 200, 1060, 90, 24, { size: 9, count: 16, kind: 1 })
    flowers(t, 850, 1090, 90, 24, { size: 9, count: 16, kind: 1 })
  })
  return finish(p, '#a8745c', '#fffbe0')
}
