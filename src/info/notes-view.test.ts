/*
 * Checks that notes turned into plain text are read back unchanged, and how the reader treats
 * bullets, headings, line ends and overlong input.
 */
import { expect, test } from 'vitest'
import { parse, plain, sections } from './notes-view'

test('notes survive the way through a plain text, in both languages', () => {
  for (const language of ['de', 'en']) {
    const notes = sections('0.6.3', language)!
    expect(notes.sections).toHaveLength(4)
    expect(parse(plain('0.6.3', language))).toEqual(notes)
  }
  // An unknown release gives null or an empty text; a known one that isn't the newest has no
  // intro.
  expect([sections('0.5.9'), plain('0.5.9'), sections('0.6.2')!.intro]).toEqual([null, '', ''])
})

// `Old` is a heading because a bullet follows, even across an empty line; `more` has none after it
// and becomes an entry.
test.each([
  ['• a\r• b', { intro: '', sections: [{ title: '', entries: ['a', 'b'] }] }],
  [
    'Hi\nNew\n- a\nmore\nOld\n\n• b',
    {
      intro: 'Hi',
      sections: [
        { title: 'New', entries: ['a', 'more'] },
        { title: 'Old', entries: ['b'] },
      ],
    },
  ],
  ['-no bullet\n• a', { intro: '', sections: [{ title: '-no bullet', entries: ['a'] }] }],
])('reads %j', (text, notes) => {
  expect(parse(text)).toEqual(notes)
})

test('nothing is read that is no text, or too long', () => {
  // The limit itself, 120,060 characters, is still read; one more is refused. The long line has no
  // bullet after it, so it is intro and leaves no sections.
  expect([parse(7), parse('x'.repeat(120_061)), parse('x'.repeat(120_060))?.sections]).toEqual([
    null,
    null,
    [],
  ])
})
