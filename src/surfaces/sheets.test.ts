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

// With one of these in any sheet, the browser looks through the whole page whenever an element comes or goes
test(':has() asks for ids, classes and names of elements, never for pictures, attributes, places or the like', () => {
  const sheets = readdirSync(SRC, { recursive: true, encoding: 'utf8' }).filter(name => name.endsWith('.css'))
  expect(sheets.length).toBeGreaterThan(50)
  const dear = sheets.flatMap(name => {
    const text = readFileSync(new URL(name, SRC), 'utf8')
    return [...text.matchAll(/:has\(/g)]
      .map(({ index }) => inside(text, index + 5))
      .filter(asked => /[[*]|:(not|nth|first|last|only|empty)|svg/.test(asked))
      .map(asked => `${name}: ${asked}`)
  })
  expect(dear).toEqual([])
})
