/*
 * Shoots films of a real element and compares three things: what the browser's animation shows at
 * a given time, what the walker remembers, and what is left in the element's style. The running
 * film is state of the module, so it is ended after each test, before its part leaves the page.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { cutFilm, endFilm, filmed, filmGoesOn, filmPlays, setTransform, shootFilm } from './film'
import { BEAT } from './motion'

/**
 * Registered once for all tests, since a memory is never taken off the list again.
 */
const walker = filmed({ x: 0 })
let start = 0
let part: HTMLElement

/** Begins at a moment in which all films change. */
function shootNow(script: string, draw: Parameters<typeof shootFilm>[2]): void {
  start = performance.now()
  // On a full beat the first picture falls exactly on `start`, so `ahead` begins at 0 and not
  // below.
  start -= start % BEAT
  shootFilm(script, start, draw)
}

/** Half a pixel to the right with every millisecond. */
const shoot = (script: string) =>
  shootNow(script, ahead => {
    walker.x = ahead / 2
    setTransform(part, `translate(${walker.x}px, 0px)`)
    return 'lively'
  })

/** Where the part is drawn at a time of its film. */
function drawnAt(time: number): number {
  const [playing] = part.getAnimations()
  // Paused, the animation stays at the time set next, however long the test takes.
  playing.pause()
  playing.currentTime = time
  return new DOMMatrix(getComputedStyle(part).transform).e
}

beforeEach(() => {
  part = document.createElement('div')
  document.body.append(part)
})
afterEach(() => {
  endFilm()
  part.remove()
})

test('a film plays without the page, and who asks finds everything as it is shown', () => {
  shoot('home')
  // Shooting has moved the walker to the last picture; afterwards it is put back to the first.
  expect(walker.x).toBe(0)
  // The browser glides between two lively pictures, so 110 ms give 55 pixels.
  expect(drawnAt(110)).toBeCloseTo(55)
  expect(filmGoesOn('home', start + 97)).toBe(true)
  // Memory knows no gliding: the latest picture before 97 ms is the one at 96, which left x at 48.
  expect(walker.x).toBeCloseTo(48)
  // Another plan, or the near end, asks for another film
  expect(filmGoesOn('away', start + 97)).toBe(false)
  expect(filmGoesOn('home', start + 2900)).toBe(false)
})

test('a film that ends early leaves everything where it was', () => {
  shoot('home')
  // Falls back to the picture at 192 ms, hence 96 pixels.
  endFilm(start + 193)
  expect(filmPlays()).toBe(false)
  expect(part.getAnimations()).toEqual([])
  expect(part.style.transform).toBe('translate(96px, 0px)')
  expect(walker.x).toBeCloseTo(96)
})

test('who moves a part by hand ends the film', () => {
  shoot('home')
  // Outside a shooting this ends the film first; a playing animation would cover the style written
  // here.
  setTransform(part, 'translate(7px, 0px)')
  expect(filmPlays()).toBe(false)
  expect(new DOMMatrix(getComputedStyle(part).transform).e).toBe(7)
})

test('the next film takes the place of the last one', () => {
  shoot('home')
  shoot('away')
  expect(part.getAnimations()).toHaveLength(1)
  expect(filmGoesOn('away', start)).toBe(true)
})

test('what rests is shown in fewer pictures, and never between two of them', () => {
  let pictures = 0
  shootNow('rest', ahead => {
    pictures++
    setTransform(part, `translate(${ahead}px, 0px)`)
    return ahead < 2 * BEAT ? 'lively' : 'calm'
  })
  expect(drawnAt(40)).toBeCloseTo(40)
  // A calm picture stands still for half a beat: 40 ms after it nothing has moved, after 50 the
  // next one is shown.
  expect([2 * BEAT + 40, 2 * BEAT + 50].map(drawnAt)).toEqual([2 * BEAT, 2.5 * BEAT])
  // Six lively pictures fill the first two beats, a third of a beat apart; the calm ones, half a
  // beat apart, fill the rest of the 3000 ms.
  expect(pictures).toBe(6 + 59)
})

test('what jumps is never seen halfway', () => {
  shootNow('jump', ahead => {
    // Changes the way from the previous picture to this one. Without the cut, the part would be
    // close to 90 just before the beat.
    if (ahead === BEAT) cutFilm()
    setTransform(part, `translate(${ahead < BEAT ? 0 : 90}px, 0px)`)
    return 'lively'
  })
  expect([BEAT - 1, BEAT + 1].map(drawnAt)).toEqual([0, 90])
})

test.each([
  'translate(3 -4) scale(1.2 0.9) rotate(12.5 100 -80)',
  'rotate(-30)',
  'translate(100 0) scale(-0.8 1)',
  '',
])('within a drawing, "%s" means the same in a film', transform => {
  part.innerHTML = '<svg><g></g><g></g></svg>'
  const [filmedPart, drawn] = part.querySelectorAll('g')
  shootNow('drawing', ahead => {
    // The first picture has to differ: a part with the same pose throughout is written once and
    // gets no animation to look at.
    setTransform(filmedPart, ahead ? transform : 'scale(3)')
    return 'calm'
  })
  const [playing] = filmedPart.getAnimations()
  playing.pause()
  playing.currentTime = 500
  drawn.setAttribute('transform', transform)
  // An empty transform has nothing to consolidate and counts as the identity matrix, just as
  // `none` does in the film.
  const { a, b, c, d, e, f } = drawn.transform.baseVal.consolidate()?.matrix ?? new DOMMatrix()
  const shown = new DOMMatrix(getComputedStyle(filmedPart).transform)
  for (const [i, value] of [a, b, c, d, e, f].entries())
    expect([shown.a, shown.b, shown.c, shown.d, shown.e, shown.f][i]).toBeCloseTo(value, 3)
})
