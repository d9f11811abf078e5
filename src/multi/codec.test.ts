/*
 * Pins down the share code from both sides: the exact bytes of each kind of field, the values
 * `enc` refuses, the codes `dec` refuses, and a whole visit there and back. Expected codes are
 * built from plain byte numbers by `text`, so a mistake made alike in writing and reading still
 * shows.
 */
import { expect, test } from 'vitest'
import { dec, enc, type Field, type Spec, VISIT_SPEC } from './codec'

const text = (...bytes: number[]) => btoa(String.fromCharCode(...bytes))
const one = (t: Field['t'], v?: unknown) => enc([{ t, v }])
const MOST = Number.MAX_SAFE_INTEGER

// Numbers go in groups of seven bits, lowest first, with 128 added while more follow: 300 is 44 +
// 2 × 128, hence 0xac and 2. The largest fills seven groups, 49 bits, and leaves 15 for the eighth
// byte.
test.each<[Field['t'], unknown, number[]]>([
  ['u', 0, [0]],
  ['u', 128, [0x80, 1]],
  ['u', 300, [0xac, 2]],
  ['u', MOST, [255, 255, 255, 255, 255, 255, 255, 15]],
  ['s', 'abc', [3, 97, 98, 99]],
  ['s', '\ufeffä', [5, 0xef, 0xbb, 0xbf, 0xc3, 0xa4]],
  ['b', true, [1]],
  ['ns', null, [0]],
  ['ns', '', [1, 0]],
  ['sa', ['a', ''], [2, 1, 97, 0]],
  ['ua', [1, 300], [2, 1, 0xac, 2]],
])('%s %j has one form, and reads back', (t, value, bytes) => {
  expect(one(t, value)).toBe(text(...bytes))
  expect(dec(text(...bytes), [{ k: 'value', t }])).toEqual({ value })
})

// Number is left out of the kinds, since a missing one throws instead of becoming 0.
test('what is missing is written as empty', () => {
  expect((['s', 'ns', 'sa', 'ua', 'b'] as const).map(t => one(t))).toEqual(Array(5).fill(text(0)))
  expect([enc([]), dec('', [])]).toEqual(['', {}])
})

// Text is limited by bytes, not signs: 100 euro signs take 300 bytes, over the 255 that the length
// byte can hold. A list of 256 fails by the same limit.
test.each<[Field['t'], unknown, RegExp]>([
  ['u', -1, /code_number/],
  ['u', 1.5, /code_number/],
  ['u', MOST + 1, /code_number/],
  ['ua', ['1'], /code_number/],
  ['s', '€'.repeat(100), /code_string/],
  ['s', '😀'.slice(0, 1), /URI/],
  ['sa', 'ab', /code_array/],
  ['sa', Array(256).fill(''), /code_array/],
])('%s refuses to write %j', (t, value, message) => {
  expect(() => one(t, value)).toThrow(message)
})

// Where the message is undefined, `toThrow` takes any error. `atob` itself forgives blanks,
// missing filling and spare bits, so those are caught by writing the bytes again: `AB==` holds a
// single 0, which is written `AA==`.
test.each<[string, unknown, Spec, string | RegExp | undefined]>([
  ['no text', 5, [], 'code_size'],
  ['too long', 'A'.repeat(4097), [], 'code_size'],
  ['without its filling', 'AA', [{ k: 'v', t: 'u' }], 'code_canonical'],
  ['with a blank', ' AA==', [{ k: 'v', t: 'u' }], 'code_canonical'],
  ['with spare bits', 'AB==', [{ k: 'v', t: 'u' }], 'code_canonical'],
  ['a number written long', text(0xac, 0x82, 0), [{ k: 'v', t: 'u' }], 'code_canonical'],
  ['a number of nine bytes', text(...Array(8).fill(128), 1), [{ k: 'v', t: 'u' }], 'code_number'],
  ['a number too large', text(...Array(7).fill(255), 16), [{ k: 'v', t: 'u' }], 'code_number'],
  ['cut off', text(10, 97), [{ k: 'v', t: 's' }], undefined],
  ['empty', '', [{ k: 'v', t: 'u' }], undefined],
  ['a flag of 2', text(2), [{ k: 'v', t: 'b' }], undefined],
  ['broken signs', text(2, 0xc3, 0x28), [{ k: 'v', t: 's' }], undefined],
  ['a byte too many', text(5, 0), [{ k: 'v', t: 'u' }], undefined],
])('refuses a code that is %s', (_what, code, spec, message) => {
  expect(() => dec(code, spec)).toThrow(message)
})

test('a visit travels whole, and gives the same code again', () => {
  const pet = {
    s: 'mopsi',
    st: 'adult',
    n: 'Möpschen',
    a: ['bow'],
    f: null,
    g: true,
    m: 'hard',
    k: 700,
    tl: [1, 2, 6],
  }
  // A code holds no names, only values in the order of the spec, so the record must be lined up by
  // it before writing.
  const fields = (values: Record<string, unknown>) => VISIT_SPEC.map(({ k, t }) => ({ t, v: values[k] }))
  const code = enc(fields(pet))
  const visitor = dec(code, VISIT_SPEC)
  expect(visitor).toEqual(pet)
  expect(enc(fields(visitor))).toBe(code)
})
