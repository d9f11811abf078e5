import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'

const SRC = new URL('../', import.meta.url)

/** What stands between the brackets that open at `start`. */
function inside(text: string, start: number): string {
  let depth = 1
  let end = start
  while (depth && end < text.length) depth += { '(': 1, ')': -1 }[text[end++]] ?? 0
  return text.slice(start, end - 1)
}

const sheets = readdirSync(SRC, { recursive: true, encoding: 'utf8' })
  .filter(name => name.endsWith('.css'))
  .map(name => ({ name, text: readFileSync(new URL(name, SRC), 'utf8') }))

/** Every `:has()` of all sheets: who is asked, and what for. */
const questions = sheets.flatMap(({ name, text }) =>
  [...text.matchAll(/:has\(/g)].map(({ index }) => ({
    name,
    who: text.slice(0, index).match(/[^\s{},>+~]*$/)![0],
    what: inside(text, index + 5),
  })),
)

// With one of these in any sheet, the browser looks through the whole page whenever an element comes or goes
test(':has() asks for ids, classes and rare elements, never for buttons, pictures, attributes, places or the like', () => {
  expect(questions.length).toBeGreaterThan(20)
  expect(
    questions.filter(({ what }) => /[[*]|:(not|nth|first|last|only|empty)|svg|button/.test(what)),
  ).toEqual([])
})

// Else every new word anywhere on the page, such as a second that passes, dresses all of it anew
test('the whole page is never asked what it has', () => {
  expect(questions.filter(({ who }) => /^(html|body|:root|#app)/.test(who))).toEqual([])
})
