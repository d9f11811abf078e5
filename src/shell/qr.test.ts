/*
 * Encodes texts with `qrEncode`, paints the modules into an RGBA bitmap and has the separate
 * decoder jsQR read them back, so the encoder is never checked against itself. `letters` supplies
 * the texts, and one test blanks modules before the reading. The last tests look only at `qrSVG`,
 * taking the chosen version from the size of its viewBox.
 */
import jsQR from 'jsqr'
import { expect, test } from 'vitest'
import { type QrLevel, type QrSymbol, qrEncode, qrSVG } from './qr'

/** What another phone's camera reads in a picture. */
function scan({ mat, size }: QrSymbol, scale = 3) {
  const side = (size + 8) * scale
  const pixels = new Uint8ClampedArray(side * side * 4).fill(255)
  for (let y = 0; y < side; y++)
    for (let x = 0; x < side; x++) {
      // Four light modules surround the symbol: at scale 3, pixels 0 to 11 give negative indexes,
      // which read as undefined and stay white.
      const dark = mat[Math.floor(y / scale) - 4]?.[Math.floor(x / scale) - 4]
      if (dark) pixels.fill(0, 4 * (y * side + x), 4 * (y * side + x) + 3)
    }
  return jsQR(pixels, side, side, { inversionAttempts: 'dontInvert' })?.data
}

/**
 * 37 and 94 share no factor, so all 94 printable ASCII characters come before one repeats, and
 * each is one byte.
 */
const letters = (length: number) =>
  Array.from({ length }, (_, i) => String.fromCharCode(33 + ((i * 37) % 94))).join('')

// Limits of version 10: at L, 346 − 4 × 18 = 274 data codewords, less 3 for mode, length and
// padding, leave 271.
test.each<[QrLevel, number]>([
  ['L', 271],
  ['M', 213],
  ['Q', 151],
  ['H', 119],
])('at level %s another phone reads every length, up to %i bytes', (level, most) => {
  for (let length = 0; length <= most; length++) {
    const text = letters(length)
    expect(scan(qrEncode(text, level)!), `${length} bytes`).toBe(text)
  }
  expect(qrEncode(letters(most + 1), level)).toBe(null)
})

test.each(['Möpschen 🐶 & <Lotta>', 'PETDUEL.AAo+/w==', 'ä'.repeat(76)])('“%s” is read as it is', text => {
  expect(scan(qrEncode(text, 'M')!)).toBe(text)
})

/** A thumb on what tells version and mask beside one corner: the other corner tells it as well. */
const THUMBS: Record<string, (row: number, column: number, size: number) => boolean> = {
  'upper left': (row, column) => (row === 8 && column < 6) || (column === 8 && row < 6),
  'upper right': (row, column, size) => row < 9 && row !== 6 && column > size - 12 && column < size - 8,
  'lower left': (row, column, size) => column < 9 && column !== 6 && row > size - 12 && row < size - 8,
  'lower left, below': (row, column, size) => column === 8 && row > size - 8,
}

test.each(Object.keys(THUMBS))('a thumb beside the %s corner spoils no picture', corner => {
  // At level H these take versions 1, 3, 7, 9 and 10, so symbols with and without version bits are
  // covered.
  for (const length of [5, 20, 60, 90, 119]) {
    const text = letters(length)
    const symbol = qrEncode(text, 'H')!
    const mat = symbol.mat.map((row, i) =>
      row.map((dark, j) => (THUMBS[corner](i, j, symbol.size) ? 0 : dark)),
    )
    expect(scan({ ...symbol, mat }), `${length} bytes`).toBe(text)
  }
})

// 152 bytes exceed level Q, so `qrSVG` falls back to M, where version 8 holds exactly that many.
test.each([
  [0, 1],
  [11, 1],
  [12, 2],
  [151, 10],
  [152, 8],
  [213, 10],
  [214, 9],
  [271, 10],
])('%i bytes are drawn in version %i', (length, version) => {
  const side = (17 + 4 * version + 8) * 6
  expect(qrSVG('x'.repeat(length))).toContain(`viewBox="0 0 ${side} ${side}"`)
})

test('a longer text has no picture', () => {
  expect(qrSVG('x'.repeat(272))).toBe(null)
})
