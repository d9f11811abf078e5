import { expect, test } from 'vitest'
import { testGame } from '../surfaces/test-game'

const game = testGame()
/**
 * A missing key also reads as null, so `toBeNull` holds whether nothing or `null` is stored.
 */
const stored = (key: string) => JSON.parse(localStorage.getItem(key) ?? 'null')
const words = (selector: string) => game.page().querySelector(selector)?.textContent ?? ''
const due = () => localStorage.setItem('zibbo.privacyNotice', 'null')
/**
 * Matches only while the dialog is open, not when it merely exists in the page.
 */
const notice = '#privacy-notice063[open]'

interface View {
  PetPrivacy063: { noticeDue(): boolean; autoCheckAllowed(): boolean }
  PetContactNative: Record<string, unknown>
  __handleBack(): boolean
}
const view = () => game.frame.contentWindow as unknown as View

test('a new release shows the privacy information once, then asks, and keeps nobody from playing', async () => {
  due()
  await game.open('/phone.html')
  await game.shown(notice)
  expect(game.page().querySelectorAll(`${notice} h4`)).toHaveLength(13)
  await game.tap('[data-notice-language=en]')
  expect(words(`${notice} h2`)).toBe('Privacy information')
  expect(words('#title-start')).toBe('Choose a profile')
  // The selector finds the button only once it has lost the class `resting`, so the press can't
  // come too early.
  await game.press(`${notice} [data-words=go]:not(.resting)`)
  // Going on is logged even though nothing was confirmed as read.
  expect(stored('zibbo.privacyNotice')).toMatchObject({
    current: 'live:0.6.3',
    log: [{ v: 'live:0.6.3', read: false }],
  })
  await game.shown('#autocheck063')
  expect(words('#autocheck063 b')).toBe('Check for maintenance automatically?')
  // On a small screen the question must end above the start button, or it would block the way to
  // play.
  Object.assign(game.frame.style, { width: '360px', height: '610px' })
  const box = (selector: string) => game.page().querySelector(selector)!.getBoundingClientRect()
  await game.until('the way in free', () => box('#autocheck063').bottom <= box('#title-start').top)
  // Starting without an answer takes the question away and stores nothing, which is why it is
  // there again after the next opening.
  await game.press('#title-start')
  await game.until('no question', () => !game.page().querySelector('#autocheck063'))
  expect(stored('zibbo.autoCheck063')).toBeNull()

  await game.open('/phone.html')
  await game.press('#autocheck063 .read')
  await game.shown(notice)
  // Reading the notice again offers no tick, and the log below still has its one entry.
  expect(game.page().querySelector(`${notice} .tick`)?.checkVisibility()).toBe(false)
  await game.press(`${notice} [data-words=go]:not(.resting)`)
  expect(stored('zibbo.privacyNotice').log).toHaveLength(1)
  await game.press('#autocheck063 .button-row :last-child:not(.resting)')
  expect(stored('zibbo.autoCheck063')).toMatchObject({ schema: 1, choice: 'yes' })
  await game.enter({})
  await game.tap('#nav-more')
  await game.tap('[data-p=settings]')
  // The switch starts from the yes just given, so one tap turns it into a no.
  await game.tap('#sw-autocheck')
  expect(game.page().querySelector('#sw-autocheck')?.ariaChecked).toBe('false')
  expect(stored('zibbo.autoCheck063').choice).toBe('no')
})

test('a device that stores nothing shows the notice and the question once, not again and again', async () => {
  due()
  await game.open('/phone.html')
  await game.shown(notice)
  // The frame has a `Storage` of its own; changing the one of the test's window would not touch
  // the game. Replaced only after the notice is shown, from which point each `setItem` in the
  // frame throws.
  const { prototype } = (game.frame.contentWindow as unknown as { Storage: typeof Storage }).Storage
  prototype.setItem = () => {
    throw new DOMException('full', 'QuotaExceededError')
  }
  await game.press(`${notice} [data-words=go]:not(.resting)`)
  await game.press('#autocheck063 .button-row :last-child:not(.resting)')
  // A notice or question that came back would need a moment to appear, so its absence is checked
  // only after a second.
  await new Promise(resolve => setTimeout(resolve, 1000))
  expect(game.page().querySelector('#privacy-notice063, #autocheck063')).toBeNull()
  // A yes that could not be stored does not count as permission.
  expect(view().PetPrivacy063.autoCheckAllowed()).toBe(false)
})

test('a letter to the makers arrives once or stays written', async () => {
  const letters: string[][] = []
  let answer = { state: 'done', status: 0, code: 'UNREACHABLE' }
  await game.enter({}, '/phone.html')
  view().PetContactNative = {
    // `push` returns the new length, so this notes the letter and answers true in one go.
    submit: (...letter: string[]) => letters.push(letter) > 0,
    // Reads `answer` at each call, so the test changes the outcome by assigning a new one.
    poll: () => JSON.stringify(answer),
  }
  await game.tap('#nav-more')
  await game.tap('[data-p=about]')
  await game.tap('.legal summary')
  await game.tap('[data-pet-contact]')
  const write = (key: string, text: string) => {
    game.page().querySelector<HTMLInputElement>(`#pet-contact-${key}`)!.value = text
  }
  const send = '#pet-contact-dialog [type=submit]'
  const status = () => words('#pet-contact-dialog [role=status]')
  write('email', 'mia@example.org')
  write('subject', 'Hallo')
  await game.tap(send)
  expect(letters).toEqual([])
  // 6000 characters, but 18,000 bytes in UTF-8, as each euro sign takes three. The form must
  // refuse it without handing anything over.
  write('message', '€'.repeat(6000))
  await game.tap(send)
  expect([letters.length, status()]).toEqual([0, expect.stringContaining('prüfe')])

  write('message', 'Mein Tier ist toll!')
  // The first try ends as unreachable. The second must hand over exactly the same, including the
  // first argument, which changes only with the text, as seen further down.
  await game.tap(send)
  await game.tap(send)
  expect(letters).toHaveLength(2)
  expect(letters[0]).toEqual(letters[1])
  expect(JSON.parse(letters[0][1])).toEqual({
    name: '',
    email: 'mia@example.org',
    subject: 'Hallo',
    message: 'Mein Tier ist toll!',
    website: '',
  })
  write('message', 'Mein Tier ist sehr toll!')
  answer = { state: 'sending', status: 0, code: '' }
  await game.tap(send)
  expect(letters[2][0]).not.toBe(letters[0][0])
  // The phone slept for a minute, and the letter arrived meanwhile
  const { performance } = game.frame.contentWindow!
  // The real clock is kept bound, as the replacement calls it; calling `performance.now` there
  // would call itself without end.
  const clock = performance.now.bind(performance)
  performance.now = () => clock() + 60_000
  answer = { state: 'done', status: 202, code: 'ACCEPTED' }
  await game.until('an answer', () => !status().includes('übermittelt'))
  expect(status()).toContain('angenommen')
  expect(game.page().querySelector<HTMLInputElement>('#pet-contact-message')!.value).toBe('')
  // The back key closes only the form: the page it was opened from is still there below.
  expect(view().__handleBack()).toBe(true)
  await game.until('no form', () => !game.page().querySelector('#pet-contact-dialog'))
  expect(words('#scr-more h1')).toContain('Über Zibbo')
})
