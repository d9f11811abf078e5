/*
 * Checks the pet's box against worked numbers: centred, sitting lower, and held at the margin in
 * both corners.
 */
import { expect, test } from 'vitest'
import { petBox, type Shot } from './photo-picture'

const shot = { format: '9:16', zoom: 1, x: 0, y: 0, pose: 'neutral' } as Shot

test.each([
  ['in the middle', {}, [237.6, 730.92, 604.8, 650.16]],
  ['sitting', { pose: 'sit' }, [237.6, 763.43, 604.8, 585.14]],
  [
    'large, pushed to the far corner',
    { format: '1:1', zoom: 1.5, x: 100, y: 100 },
    [135, 66.96, 907.2, 975.24],
  ],
  [
    'large, pulled to the near corner',
    { format: '1:1', zoom: 1.5, x: -100, y: -100 },
    [37.8, 37.8, 907.2, 975.24],
  ],
] as [string, Partial<Shot>, number[]][])('a pet stays whole in the picture: %s', (_, wish, box) => {
  const { x, y, w, h } = petBox({ ...shot, ...wish })
  // Two decimals are enough to hide floating-point noise, so whole boxes can be compared.
  expect([x, y, w, h].map(n => Math.round(n * 100) / 100)).toEqual(box)
})
