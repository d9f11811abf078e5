// npm run art:kit   paints one sample of every helper: shots/art-kit.png, shots/art-kit-land.png
import { mkdirSync } from 'node:fs'
import sharp from 'sharp'
import * as kit from './kit'

const { Picture, worlds } = kit
const WIDTH = 1600
const CELL = 200

type Sample = (p: kit.Picture, x: number, y: number) => void
/**
 * Fits a helper that paints through touches into the Sample shape: the sample opens a p.touches
 * batch of its own and hands that on in place of the picture. Helpers that take the picture
 * itself, such as tree or palm, are called without it.
 */
const grow =
  (draw: (t: kit.Touches, x: number, y: number) => void): Sample =>
  (p, x, y) =>
    p.touches(t => draw(t, x, y))

/** Each gets the middle of its cell's ground line. */
const samples: Record<string, Sample> = {
  tree: (p, x, y) => kit.tree(p, x, y, 48, { leaf: 7 }),
  farTree: grow((t, x, y) => kit.farTree(t, x, y, 40)),
  bush: grow((t, x, y) => kit.bush(t, x, y, 48)),
  'fir, snow': grow((t, x, y) => kit.fir(t, x, y, 160, 96)),
  'fir, green': grow((t, x, y) => kit.fir(t, x, y, 160, 96, { snow: null, ramp: worlds.lichtung.leaf })),
  palm: (p, x, y) => kit.palm(p, x - 20, y, 110),
  frond: grow((t, x, y) => {
    // The middle frond comes last with the largest depth, 1, and the full length of 90; the outer
    // two get depth 0 and length 70. An angle of -1.57, about a quarter turn, points straight up
    // because y grows downwards.
    for (const u of [-1, -0.5, 0.5, 1, 0])
      kit.frond(t, x, y, -1.57 + u, 90 - Math.abs(u) * 20, { depth: 1 - Math.abs(u) })
  }),
  branch: grow((t, x, y) => {
    kit.trunk(t, x, y, 60, 16, { fork: false, shade: 0 })
    // The branches start 56 up a trunk that is 60 high, so their roots lie inside the wood.
    for (const u of [-0.7, 0.7, 0]) kit.branch(t, x, y - 56, -1.57 + u, 30, 13, 3)
  }),
  mushroom: grow((t, x, y) => {
    kit.mushroom(t, x - 20, y, 90)
    kit.mushroom(t, x + 44, y, 50, { ramp: kit.honey, dots: false })
  }),
  flowers: grow((t, x, y) => kit.flowers(t, x, y - 40, 60, 30, { size: 9, count: 18 })),
  climber: grow((t, x, y) =>
    kit.climber(
      t,
      Array.from({ length: 30 }, (_, i) => [x + Math.sin(i / 4) * 14, y - i * 5] as const),
      14,
      { bloom: kit.rose },
    ),
  ),
  'crystal, rock': grow((t, x, y) => {
    kit.rock(t, x + 20, y, 110, 70, { moss: worlds.meadow.leaf })
    kit.crystal(t, x - 50, y, 110, 34, kit.lilac, -0.1, 5)
    kit.crystal(t, x - 24, y, 70, 26, kit.azure, 0.14, 6)
  }),
  turned: (p, x, y) => {
    kit.turned(
      p,
      x,
      [
        [y - 90, 50],
        [y - 84, 46],
        [y - 40, 44],
        [y, 30],
      ],
      kit.carrot,
    )
    // Repeats the first row of the profile above, y - 90 and 50, so that the opening fits the rim.
    // Change both together.
    kit.mouth(p, x, y - 90, 50, kit.carrot)
  },
  'barrel (turned)': (p, x, y) => {
    kit.turned(
      p,
      x,
      [
        [y - 110, 36],
        [y - 55, 48],
        [y, 36],
      ],
      kit.wood,
      { angle: Math.PI / 2 },
    )
    // A hoop must be a little wider than the barrel at its height: on a straight line between the
    // rows 36 and 48 the wall is about 40.8 here, and the hoop takes 42.
    kit.hoop(p, x, y - 88, 42, 7)
    kit.hoop(p, x, y - 24, 43, 7)
    kit.mouth(p, x, y - 110, 36, kit.wood, kit.aqua(0.5))
  },
  ball: grow((t, x, y) => {
    kit.ball(t, x - 40, y - 36, 36, 36, kit.berry)
    kit.ball(t, x + 36, y - 30, 30, 28, kit.honey, 2)
  }),
  drape: (p, x, y) => {
    kit.drape(
      p,
      [
        [x - 60, y - 130],
        [x + 60, y - 130],
      ],
      [
        [x - 66, y - 8],
        [x, y],
        [x + 64, y - 8],
      ],
      kit.rose,
      5,
    )
  },
  rope: (p, x, y) =>
    kit.rope(
      p,
      [
        [x - 70, y - 100],
        [x - 30, y - 50],
        [x + 20, y - 46],
        [x + 70, y - 100],
      ],
      9,
    ),
  mound: (p, x, y) => kit.mound(p, x, y, 60),
  beam: (p, x, y) => kit.beam(p, [x - 70, y - 30], [x + 70, y - 60], 26, { grain: 9 }),
  boards: (p, x, y) => kit.boards(p, [x - 60, y - 120, 120, 116], 5, kit.door),
  masonry: (p, x, y) => kit.masonry(p, [x - 70, y - 90, 140, 88], 4, 5),
  shingles: (p, x, y) => {
    // Turns u across and v down the roof into a point: 90 wide at the top, 150 at the eaves, 110
    // high. Outline and shingles share it, so the tiles stay on the roof.
    const roof = (u: number, v: number): kit.Point => [x + (u - 0.5) * (90 + v * 60), y - 120 + v * 110]
    p.fill(kit.roofOutline(roof), kit.roofTile(0.12))
    kit.shingles(p, roof, 6, 8, kit.roofTile, { moss: worlds.meadow.leaf })
  },
  pane: (p, x, y) => kit.pane(p, [x - 40, y - 120, 80, 96]),
  pad: (p, x, y) => kit.pad(p, [x - 60, y - 90, 120, 84], kit.sage),
}

const names = Object.keys(samples)
/**
 * CELL must divide WIDTH without a rest, since this is also the modulus for the column; 1600 / 200
 * gives 8.
 */
const columns = WIDTH / CELL
/**
 * The 24 samples fill three rows, 600 pixels; a 25th would open a fourth.
 */
const height = Math.ceil(names.length / columns) * CELL
const p = new Picture(WIDTH, height, 5)
p.wash(worlds.meadow.ground(0.68))
names.forEach((name, i) => {
  // Sample 9 lands in column 1, row 1: x = 300, y = 370. The ground line keeps 30 pixels free
  // below it for the label.
  const [x, y] = [(i % columns) * CELL + CELL / 2, Math.floor(i / columns) * CELL + CELL - 30]
  samples[name](p, x, y)
  p.add(
    `<text x="${x}" y="${y + 22}" text-anchor="middle" font-family="sans-serif" font-size="14" fill="#2f3a30">${name}</text>`,
  )
})
/** A bay beside a winter valley. */
function lands(): kit.Picture {
  const { bucht, dorf } = worlds
  const land = new Picture(WIDTH, 760, 9)
  kit.sky(land, bucht, 330)
  kit.cloud(land, 420, 300, 420, 130)
  kit.wisp(land, 900, 120, 340)
  kit.peak(land, 1180, 150, 560, 400, dorf.ground)
  kit.peak(land, 1450, 210, 420, 400, dorf.ground)
  // Runs between 500 and 540. The water reaches 20 further down than this line, so the shore
  // painted next leaves no gap.
  const beach = (x: number) => 520 + 20 * Math.sin(x / 90)
  kit.water(
    land,
    () => 330,
    x => beach(x) + 20,
  )
  kit.shore(land, beach, bucht.ground)
  // Level at 380 from x = 900 rightwards, then falling by 2 for each step left: at x = 710 it
  // reaches 760, the bottom edge, so the snow stays out of the bay.
  kit.hill(land, dorf.ground, x => 380 + Math.max(0, 900 - x) * 2, { top: 0.75, foot: 0.5, depth: 380 })
  const way = [
    [300, 800, 60],
    [320, 700, 40],
    [400, 630, 24],
    [420, 580, 10],
  ] as const
  kit.road(land, way, { earth: bucht.earth, ground: bucht.ground, edge: 'soft' })
  // The same way moved 820 right and 60 up, with its widths kept, to compare both kinds of edge.
  const trail = way.map(([x, y, half]) => [x + 820, y - 60, half] as const)
  kit.road(land, trail, { earth: dorf.earth, ground: dorf.ground, edge: 'snow' })
  for (const x of [1300, 1350, 1410]) kit.farHouse(land, x, 440 + (x % 4) * 6, 2, kit.snowyHouse)
  kit.palm(land, 120, 620, 260)
  kit.paper(land)
  return land
}

mkdirSync('shots', { recursive: true })
for (const [name, picture] of [
  ['art-kit', p],
  ['art-kit-land', lands()],
] as const) {
  // The picture turns into SVG text, which sharp rasterises; unlimited lifts the parser's size
  // limits for large drawings.
  await sharp(Buffer.from(String(picture)), { unlimited: true })
    .png()
    .toFile(`shots/${name}.png`)
  console.log(`shots/${name}.png`)
}
