/*
 * Paints a tall background of 720 by 1440 pixels in one of two palettes. Calling `glade` with an
 * hour only returns a function; each call of that function paints a new picture. All layers go
 * into the same picture from back to front, from the sky over hills, path and lawn to leaves and
 * small lights, so moving a step changes what covers what. The hour changes nothing but the
 * colours.
 */
import {
  berry,
  bush,
  crown,
  farTree,
  flowers,
  hazy,
  hill,
  honey,
  lawn,
  mushroom,
  Picture,
  paper,
  ramp,
  road,
  wisp,
} from '../../kit'

/** Dark enough for light words everywhere. */
const HOURS = {
  day: {
    far: ramp('#33413a', '#3d4c3f', '#485845', '#53634a'),
    near: ramp('#1c2823', '#27352b', '#344434', '#43553d', '#54673f'),
    leaf: ramp('#141e1b', '#1d2a23', '#2a3a2d', '#3a4d35', '#4d613c'),
    earth: ramp('#2f3a2e', '#434a36', '#545741'),
    sky: ['#2b3a36', '#3f5046', '#52604b'],
    light: '#e9d28c',
    shade: '#15201b',
  },
  night: {
    far: ramp('#252238', '#2d2a44', '#373352', '#433d60'),
    near: ramp('#14121f', '#1c192b', '#272338', '#342e4a', '#443c5e'),
    leaf: ramp('#0f0d18', '#171424', '#211d31', '#2e2843', '#3e3557'),
    earth: ramp('#221e31', '#322c45', '#433c58'),
    sky: ['#1a1729', '#28233f', '#3a3152'],
    light: '#c3b2f0',
    shade: '#0f0d18',
  },
}

/** What lies behind the lists: a glade at dusk, or at night, that keeps quiet while one reads. */
export const glade = (hour: keyof typeof HOURS) => (): Picture => {
  const { far, near, leaf, earth, sky, light, shade } = HOURS[hour]
  const p = new Picture(720, 1440, 43)
  p.wash(
    p.linear([
      [0, sky[0]],
      [0.24, sky[1]],
      [0.44, sky[2]],
    ]),
  )
  p.glow(250, 470, 420, 300, light, 0.16)
  wisp(p, 420, 400, 420, 0.1, light)
  // The sine is subtracted because y grows downward, so a positive one lifts the ridge:
  // `ridge(600, 20, 120, 1)` stays between 580 and 620.
  const ridge = (y: number, high: number, long: number, shift: number) => (x: number) =>
    y - high * Math.sin(x / long + shift)
  hill(p, far, ridge(600, 20, 120, 1), { top: 0.75, foot: 0.9, dabs: 160, depth: 120 })
  const grove = ridge(660, 16, 150, 3)
  p.touches(t => {
    // Each foot lies 8 pixels below `grove`. The next hill follows the same curve and has to be
    // painted afterwards, so that it hides the feet.
    for (let x = -10; x < 730; x += t.random.between(24, 60))
      farTree(t, x, grove(x) + 8, t.random.between(18, 40), { ramp: far, depth: x / 1000 })
  })
  hill(p, near, grove, { top: 0.92, foot: 0.62, dabs: 420, depth: 300, seed: 4 })
  hill(p, near, ridge(840, 26, 210, 5), {
    top: 0.8,
    foot: 0.3,
    dabs: 900,
    depth: 520,
    touch: [44, 6],
    seed: 8,
  })
  // The path starts 60 pixels below the lower edge, so its end is never seen. The third number
  // shrinks from 120 to 13 and lets it recede.
  p.group({ opacity: 0.95 }, () =>
    road(
      p,
      [
        [470, 1500, 120],
        [420, 1300, 84],
        [300, 1160, 58],
        [330, 1030, 38],
        [440, 950, 24],
        [430, 880, 13],
      ],
      { earth, ground: near },
    ),
  )
  lawn(p, 880, 1440, {
    ramp: near,
    count: 170,
    size: 1.7,
    // Keeps a wedge around x 380 free for the path: 4.8 pixels to either side at y 880, about 139
    // at y 1440.
    skip: (x, y) => Math.abs(x - 380) < (y - 860) * 0.24,
  })
  p.glow(250, 800, 360, 150, light, 0.1)
  p.touches(t => {
    const look = { ramp: leaf, caps: 0.06 }
    bush(t, 20, 980, 100, { ...look, leaf: 17 })
    bush(t, 700, 1070, 120, { ...look, leaf: 18, depth: 9 })
    crown(t, 30, 60, 300, 190, { ...look, leaf: 24, depth: 30 })
    crown(t, 700, 40, 250, 230, { ...look, leaf: 22, depth: 60 })
    bush(t, 40, 1420, 140, { ...look, leaf: 22, depth: 90 })
    bush(t, 700, 1440, 110, { ...look, leaf: 20, depth: 99 })
  })
  // Mushrooms glow a little, so that somebody finds the way home
  for (const [x, y, high, colour] of [
    [112, 1196, 92, berry],
    [158, 1212, 58, honey],
    [610, 1306, 84, honey],
    [566, 1316, 50, berry],
  ] as const) {
    p.glow(x, y - high * 0.6, high * 1.7, high * 1.3, light, 0.16)
    p.touches(t => mushroom(t, x, y, high, { ramp: hazy(colour, near(0.4), 0.3) }), { opacity: 0.5 })
  }
  p.touches(
    t => {
      flowers(t, 190, 1080, 100, 26, { count: 20, size: 6, grass: near })
      flowers(t, 560, 1190, 110, 40, { count: 22, size: 7, kind: 2, grass: near })
    },
    { opacity: 0.28 },
  )
  // Each light is a faint halo of eight times `r` with a small bright core on top, so the halo has
  // to come first.
  for (let i = 0; i < 20; i++) {
    const [x, y, r] = [p.random() * 720, p.random.between(760, 1340), p.random.between(1.4, 2.8)]
    p.glow(x, y, r * 8, r * 8, light, 0.22)
    p.glow(x, y, r * 1.6, r * 1.6, '#fff3c4', 0.6)
  }
  paper(p, { shade, foot: 0.5, bloom: 0.3, grain: 0.2 })
  return p
}
