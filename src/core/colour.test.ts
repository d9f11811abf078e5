/*
 * Checks how colours are read, mixed and written as CSS text.
 */
import { expect, test } from 'vitest'
import { hx2rgb, mixc, rgba } from './colour'

test('short and long colours agree, and mixing stays a colour', () => {
  expect(hx2rgb('#f0a')).toEqual(hx2rgb('ff00aa'))
  expect(hx2rgb()).toEqual([0, 0, 0])
  // Halfway is 127.5, which rounds up to 128, or 80 in hex.
  expect(mixc('#000000', '#ffffff', 0.5)).toBe('#808080')
  expect(rgba('#f00', 0.33333)).toBe('rgba(255,0,0,0.333)')
})
