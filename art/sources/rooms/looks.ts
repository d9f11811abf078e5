/*
 * Describes how the room of each world is decorated: ramps for wall, panel and floor, two plain
 * colours, a garland and the things on the shelf. The garland painters share one curve, `sag`,
 * which gives the height of the string at any x, so whatever hangs follows the same line. The
 * shelf painters place ready-made objects by hand along a standing height `y` that the caller
 * supplies. `looks` gathers the five descriptions under the names of their worlds.
 */
import { sag } from '../../../src/world/scene/wall-bands'
import {
  azure,
  ball,
  berry,
  blob,
  carrot,
  dab,
  honey,
  lilac,
  linen,
  mushroom,
  type Picture,
  type Point,
  paleWood,
  type Ramp,
  ramp,
  rope,
  rose,
  sage,
  smooth,
  type Touches,
  worlds,
} from '../../kit'
import * as on from './shelf-things'
import type { RoomWorld } from './style'

/** How the wall and the floor of a house look before anything stands in it. */
export interface Look {
  wall: Ramp
  panel: Ramp
  floor: Ramp
  shade: string
  /** The pattern on the wall. */
  print: string
  /**
   * Paints straight into the picture it is given, at fixed positions across a width of 840.
   */
  garland: (p: Picture) => void
  /**
   * `y` is the line on which the things stand; they are built upwards from it.
   */
  shelf: (p: Picture, y: number) => void
}

/**
 * Points on the string from x 0 in steps of `every`. The length is cut to a whole number and the
 * last point falls short of 840: steps of 14 give 60 points up to 826, steps of 6.4 give 131 up to
 * 832.
 */
const line = (every: number) =>
  Array.from({ length: 840 / every }, (_, i): Point => [i * every, sag(i * every)])

function string(p: Picture): void {
  p.line(smooth(line(14), false, 9), '#a57f5e', 2.6)
}

function pennants(p: Picture): void {
  string(p)
  const cloths = ['#dd9a88', '#f1d291', '#93b39b', '#f6e7cd', '#a9bccb']
  // The last of the 26 pennants hangs at 822. Each is 22 wide at a spacing of 32.4, which leaves
  // 10.4 of bare string between them.
  for (let i = 0; i < 26; i++) {
    const x = 12 + i * 32.4
    // Both upper corners take their own height from the string, so a pennant tilts with the slope
    // instead of cutting across it.
    const [a, b] = [sag(x - 11), sag(x + 11)]
    const flag = `M${x - 11} ${a}L${x + 11} ${b}L${x + 1} ${(a + b) / 2 + 27}Z`
    p.fill(flag, '#6b4a58', { opacity: 0.16, move: [4, 5] })
    p.fill(flag, cloths[i % 5])
    p.fill(`M${x - 11} ${a}L${x + 11} ${b}L${x + 9} ${b + 5}L${x - 9} ${a + 5}Z`, '#fff7e2', { opacity: 0.4 })
  }
}

/** Twigs along the string; `hang` puts something between them at each of thirty places. */
function twigs(
  p: Picture,
  green: Ramp,
  broad: number,
  hang: (t: Touches, x: number, y: number, i: number) => void,
) {
  p.touches(t => {
    const { random } = t
    for (const [x, y] of line(6.4))
      for (const side of [-1, 1])
        for (let k = 0; k < 3; k++) {
          // With y pointing down, the two sides give angles of about 0.47 and 2.67, so leaves lean
          // down to the right and down to the left before the wobble is added.
          const angle = Math.PI / 2 - side * 1.1 + random.wobble(1)
          const tone = 0.3 + random() * 0.36
          // Leaves get a random depth below 2, which mixes them among themselves yet keeps them
          // behind the hung things, added at 3 or 4.
          t.add(random() * 2, green(tone), dab(x, y, angle, random.between(10, 19), broad))
        }
    // Thirty places 28 apart. The callback is called for each one and may add nothing, using `i`
    // to choose.
    for (let i = 0; i < 30; i++) {
      const x = 12 + i * 28 + random.wobble(6)
      hang(t, x, sag(x) + random.wobble(6), i)
    }
  })
}

/** A rope with floats, and paper fish between them. */
function fishes(p: Picture): void {
  rope(p, line(12), 6)
  const colours = ['#6d9cb8', '#e2a083', '#efcf8c', '#8fb9ae']
  for (let i = 0; i < 15; i++) {
    const x = 24 + i * 56
    const y = sag(x) + 22
    // The fish looks left. Upper and lower line both pass through `x + 9`, where the body narrows
    // into the tail.
    const fish = `M${x - 15} ${y}Q${x - 4} ${y - 13} ${x + 9} ${y}L${x + 17} ${y - 8}V${y + 8}L${x + 9} ${y}Q${x - 4} ${y + 13} ${x - 15} ${y}Z`
    p.line(`M${x - 3} ${y - 20}v14`, '#a57f5e', 1.6)
    p.fill(fish, '#3c4a6b', { opacity: 0.16, move: [4, 5] })
    p.fill(fish, colours[i % 4])
    p.fill(`M${x - 12} ${y - 1}Q${x - 4} ${y - 9} ${x + 6} ${y - 2}Z`, '#fffaf0', { opacity: 0.45 })
    p.fill(blob(x - 8, y - 1, 1.9, 1.9, p.random, 0.02, 7), '#4a4250')
  }
}

/** Paper stars, moons and clouds. */
function heavens(p: Picture): void {
  string(p)
  for (let i = 0; i < 17; i++) {
    const x = 20 + i * 49
    // The drop depends on the same remainder as the shape, so stars hang at 16, moons at 21 and
    // clouds at 26.
    const drop = 16 + (i % 3) * 5
    const y = sag(x) + drop
    p.line(`M${x} ${y - drop}V${y - 6}`, '#b9a6c8', 1.6)
    // Ten corners alternate between radius 12 and 5.4, which makes five points. Starting at minus
    // a quarter turn puts the first one straight up.
    const star = Array.from({ length: 10 }, (_, k): Point => {
      const angle = (k / 10) * Math.PI * 2 - Math.PI / 2
      const r = k % 2 ? 5.4 : 12
      return [x + Math.cos(angle) * r, y + Math.sin(angle) * r]
    })
    // The three shapes and the three colours further down are picked by the same index, so both
    // lists must keep the same order.
    const shape = [
      smooth(star, true, 14),
      `M${x + 3} ${y - 12}A12 12 0 1 0 ${x + 11} ${y + 6}A10 10 0 0 1 ${x + 3} ${y - 12}Z`,
      `M${x - 13} ${y + 7}q-7 -8 3 -11q3 -10 12 -5q9 -3 9 6q6 6 -1 10z`,
    ][i % 3]
    p.fill(shape, '#5b4a80', { opacity: 0.18, move: [4, 5] })
    p.fill(shape, ['#f2cf86', '#f6e3ae', '#fffaf2'][i % 3])
  }
}

const meadow: Look = {
  wall: ramp('#b89a80', '#dcc09c', '#f1dfbd', '#f9edd0', '#fff7e2'),
  panel: ramp('#5b7465', '#7c9682', '#a2b799', '#c7d3b3', '#ebeed6'),
  floor: ramp('#7a5443', '#a47855', '#cb9d70', '#e5c091', '#f6deb2'),
  shade: '#4a3450',
  print: '#dd9d88',
  garland: pennants,
  // Pots, jars and mugs are placed by their middle, but books, balls and the box by their left
  // edge. The four books from 92 take 56 plus a gap of 1 each and end at 152, clear of the jar
  // that starts at 164. Check such sums before widening anything.
  shelf(p, y) {
    on.pot(p, 52, y, 20, rose, 'fern')
    on.books(p, 92, y, [
      [15, 58, sage],
      [12, 50, honey],
      [17, 62, rose],
      [12, 46, azure],
    ])
    on.jar(p, 182, y, 18, honey, rose)
    on.jar(p, 222, y, 15, berry, sage)
    on.pot(p, 280, y, 18, linen, 'hang')
    on.books(p, 326, y, [
      [14, 48, azure],
      [16, 56, linen],
    ])
    // A leaning book needs the end of the row before it: the two books from 326 end at 358, so 362
    // sets it close beside them. The other worlds keep gaps of 2 to 4.
    on.leaning(p, 362, y, 50, berry)
    on.balls(p, 396, y, [
      [15, sage],
      [11, honey],
    ])
    on.jar(p, 472, y, 15, honey, sage)
    on.pot(p, 520, y, 17, honey, 'tulips')
    on.box(p, 590, y, paleWood, rose)
    on.mug(p, 682, y, rose)
    on.teapot(p, 752, y, azure)
  },
}

const lichtung: Look = {
  wall: ramp('#9c9370', '#c5bb92', '#e3dbb6', '#f1ebcd', '#fbf7e2'),
  panel: ramp('#4f4c3a', '#716b4e', '#979068', '#bdb58a', '#e0d8b0'),
  floor: ramp('#634838', '#8c684b', '#b38b62', '#d2ae80', '#ecd4a6'),
  shade: '#3f3a48',
  print: '#8faa72',
  garland: p =>
    twigs(p, worlds.lichtung.leaf, 7, (t, x, y, i) => {
      // One place in three gets a mushroom, ten in all: places 1, 4, 7 and so on. Since these
      // numbers are odd and even in turn, the two colours alternate.
      if (i % 3 === 1) mushroom(t, x, y + 16, 20, { ramp: i % 2 ? rose : honey, depth: 4 })
    }),
  shelf(p, y) {
    on.owl(p, 56, y, paleWood)
    on.jar(p, 112, y, 18, honey, sage)
    on.jar(p, 152, y, 15, honey, sage)
    on.books(p, 186, y, [
      [15, 52, sage],
      [14, 60, rose],
      [12, 46, honey],
    ])
    on.pot(p, 270, y, 18, paleWood, 'toadstools')
    on.terrarium(p, 340, y)
    on.balls(p, 384, y, [
      [11, honey],
      [13, paleWood],
      [10, honey],
    ])
    on.pot(p, 490, y, 18, linen, 'hang')
    on.candles(p, 540, y, honey)
    on.books(p, 606, y, [
      [14, 58, honey],
      [16, 50, sage],
    ])
    on.leaning(p, 642, y, 52, rose)
    on.mug(p, 694, y, sage)
    on.pot(p, 764, y, 20, honey, 'fern')
  },
}

const bucht: Look = {
  wall: ramp('#a3aaa8', '#cdd0c4', '#e9e6d6', '#f5f1e4', '#fffcf4'),
  panel: ramp('#4f7686', '#6d97a5', '#93b8c0', '#bdd5d4', '#e7f0e8'),
  floor: ramp('#86664f', '#ad8a6a', '#d0ae87', '#e8cfa8', '#f8e8c8'),
  shade: '#3d4260',
  print: '#7fa9b8',
  garland: fishes,
  shelf(p, y) {
    on.lighthouse(p, 48, y)
    on.books(p, 82, y, [
      [14, 52, azure],
      [16, 60, linen],
      [12, 46, rose],
    ])
    on.starfish(p, 166, y, carrot)
    on.coral(p, 226, y, rose)
    on.balls(p, 262, y, [
      [14, sage],
      [14, azure],
      [10, honey],
    ])
    on.sailboat(p, 390, y, azure)
    on.pot(p, 462, y, 18, linen, 'ball')
    on.jar(p, 512, y, 17, honey, azure)
    on.jar(p, 550, y, 14, rose, azure)
    on.books(p, 588, y, [
      [15, 54, sage],
      [13, 46, azure],
    ])
    on.leaning(p, 620, y, 52, honey)
    on.starfish(p, 688, y, rose)
    on.teapot(p, 756, y, linen)
  },
}

const dorf: Look = {
  wall: ramp('#a08f92', '#cbb9ae', '#e9dac8', '#f6ebd9', '#fffaf0'),
  panel: ramp('#4c6480', '#6b87a2', '#92abbf', '#bccdd6', '#e6ecea'),
  floor: ramp('#64463d', '#8a6150', '#b2866a', '#d2ab8a', '#ebcfae'),
  shade: '#3c3458',
  print: '#9db3c6',
  // Every one of the thirty places gets a berry here, at depth 3 in front of the leaves.
  garland: p => twigs(p, worlds.dorf.leaf, 3, (t, x, y) => ball(t, x, y, 4.4, 4.4, berry, 3)),
  shelf(p, y) {
    on.pottedFir(p, 54, y)
    on.books(p, 92, y, [
      [15, 54, berry],
      [13, 62, azure],
      [16, 50, honey],
    ])
    on.snowGlobe(p, 172, y)
    // The gingerbread house is placed by its left wall, and its roof juts out 6 more, so it takes
    // up the space from 220 to 284.
    on.gingerbread(p, 226, y)
    on.candles(p, 316, y)
    on.jar(p, 398, y, 18, honey, berry)
    on.jar(p, 438, y, 15, berry, azure)
    on.mug(p, 486, y, azure)
    on.mug(p, 516, y, berry)
    on.books(p, 548, y, [
      [14, 56, linen],
      [15, 48, azure],
    ])
    on.leaning(p, 582, y, 52, berry)
    on.pot(p, 650, y, 18, linen, 'ball')
    on.horse(p, 700, y, berry)
  },
}

const insel: Look = {
  wall: ramp('#a394ae', '#cbbdcc', '#e8dce0', '#f6ede8', '#fffaf4'),
  panel: ramp('#675b8c', '#8779ab', '#aa9dc6', '#cdc3dd', '#eee8f1'),
  floor: ramp('#75638c', '#9684a8', '#b9a8c2', '#d6c8d8', '#efe5ec'),
  shade: '#3f3564',
  print: '#d9b56c',
  garland: heavens,
  shelf(p, y) {
    on.telescope(p, 52, y)
    on.books(p, 96, y, [
      [14, 50, lilac],
      [16, 60, azure],
      [12, 46, honey],
    ])
    on.crystals(p, 178, y, lilac)
    on.moon(p, 238, y)
    on.jar(p, 290, y, 17, honey, lilac)
    on.jar(p, 328, y, 14, azure, lilac)
    on.pot(p, 384, y, 18, lilac, 'hang')
    on.planet(p, 446, y, rose)
    on.books(p, 492, y, [
      [15, 56, rose],
      [13, 48, lilac],
    ])
    on.leaning(p, 524, y, 52, azure)
    on.crystals(p, 596, y, azure)
    // The x is that of the first candle; the others stand 20 and 38 to its right.
    on.candles(p, 640, y)
    on.pot(p, 762, y, 18, azure, 'tulips')
  },
}

/**
 * The constants' names are the keys, so renaming one breaks the lookup. The record type makes the
 * compiler demand a look for each `RoomWorld`.
 */
export const looks: Readonly<Record<RoomWorld, Look>> = { meadow, lichtung, bucht, dorf, insel }
