/*
 * Checks bubbleSpot with plain numbers instead of a page. `upright` and `lying` each describe a
 * whole stage, and the tests spread them and replace only what the case is about. Expected values
 * are written as sums, such as edge minus gap minus half the bubble, so that their origin can be
 * read.
 */
import { expect, test } from 'vitest'
import { type Area, bubbleSpot, type Surroundings } from './bubble-spot'

const area = (left: number, right: number, low: number, high: number): Area => ({ left, right, low, high })
/**
 * Asked for less than its width, the bubble grows by whole multiples of its height: 180 by 60
 * squeezed to 120 becomes 120 by 120, since 180 / 120 rounds up to 2.
 */
const words = (w: number, h: number) => (width?: number) =>
  width && width < w ? { w: width, h: h * Math.ceil(w / width) } : { w, h }

/** A phone held upright; the three buttons of the places stand at the bottom. */
const upright: Surroundings = {
  stage: { w: 400, h: 740 },
  pet: area(160, 240, 240, 340),
  bubble: words(180, 60),
  answers: null,
  bars: area(10, 390, 690, 725),
  nav: null,
  sides: [area(350, 394, 630, 674)],
  places: [area(115, 165, 14, 64), area(175, 225, 14, 64), area(235, 285, 14, 64)],
  care: [],
  roomy: false,
}

/** A phone on its side: need bars and the buttons of the places on the left. */
const lying: Surroundings = {
  ...upright,
  stage: { w: 800, h: 310 },
  pet: area(490, 570, 150, 240),
  bars: area(90, 240, 190, 300),
  nav: area(0, 76, 0, 310),
  sides: [area(746, 790, 230, 280)],
  places: [area(92, 142, 130, 180), area(154, 204, 130, 180), area(216, 266, 130, 180)],
}

test('words hang over the head and end at the edge of the page', () => {
  expect(bubbleSpot(upright)).toMatchObject({ x: 200, low: 350, under: false, over: false, yields: false })
  expect(bubbleSpot({ ...upright, pet: area(310, 390, 240, 340) }).x).toBe(400 - 6 - 90)
  expect(bubbleSpot({ ...upright, pet: area(310, 390, 540, 640) }).x).toBe(350 - 6 - 90)
})

test('below a low sky they stand under the feet', () => {
  expect(bubbleSpot(lying)).toMatchObject({ under: true, low: 150 - 8 - 60, x: 530 })
})

test('only buttons that really lie under the words push them away', () => {
  // The pet's middle is 44, but the page edge holds the bubble's middle at 96, so it covers 6 to
  // 186. A button from 100 lies under it, one from 190 does not.
  const atEdge = { ...upright, pet: area(4, 84, 240, 340) }
  const under = area(100, 180, 360, 400)
  const aside = area(190, 270, 360, 400)
  expect(bubbleSpot({ ...atEdge, care: [aside] }).low).toBe(350)
  expect(bubbleSpot({ ...atEdge, care: [under] })).toMatchObject({ under: true, low: 240 - 6 - 60 })
  const nowhere = { ...atEdge, pet: area(4, 84, 50, 340), care: [area(0, 200, 360, 735)] }
  expect(bubbleSpot(nowhere).yields).toBe(true)
})

test('answers hang below the question, or under the feet when there is no room for them', () => {
  const answers = { w: 220, h: 46 }
  expect(bubbleSpot({ ...upright, answers })).toMatchObject({
    low: 340 + 46 + 16,
    answers: { x: 200, high: 340 + 46 + 6 },
  })
  // There are 105 pixels above the pet and 115 below. Neither side takes both parts, so the
  // question goes over the head and the answers under the feet.
  const split = bubbleSpot({ ...lying, pet: area(490, 570, 115, 205), answers })
  expect(split).toMatchObject({ under: false, low: 215, answers: { high: 109 } })
})

test('squeezed between bars and buttons they lie over the bars', () => {
  const narrow = {
    ...lying,
    pet: area(100, 180, 20, 90),
    bars: area(90, 390, 90, 300),
    sides: [area(480, 530, 90, 200)],
  }
  // At height 186 the column and the side button leave 396 to 474, less than the minimum of 120,
  // so the span starts beside the navigation at 82.
  expect(bubbleSpot(narrow)).toMatchObject({ over: true, x: 76 + 6 + 90 })
})
