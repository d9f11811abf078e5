/*
 * Walks one report through the running page, from an empty form to the closed dialog. `MailApp`
 * plays the bridge the dialog talks to: it keeps the letter it gets and answers in JSON strings.
 * The steps share one dialog and must run in this order.
 */
import { expect, test } from 'vitest'
import { testGame } from '../surfaces/test-game'

const game = testGame()
const dialog = '#zibbo-support-report'

/** An app that finds a mail program after a moment. */
class MailApp {
  letter: Record<string, string> = {}
  asks = 0
  openEmail(request: string) {
    this.letter = JSON.parse(request)
    return '{"status":"opening"}'
  }
  emailStatus(id: string) {
    // Only asks with the letter's own id count: the first still answers 'opening', the second
    // 'opened'.
    return JSON.stringify({ status: id === this.letter.requestId && ++this.asks > 1 ? 'opened' : 'opening' })
  }
}

test('a fault is written down, looked at as a whole, and handed to the mail program', async () => {
  await game.enter({})
  const app = new MailApp()
  const { PetSupportReport011 } = game.frame.contentWindow as unknown as {
    PetSupportReport011: { open(options: object): void }
  }
  PetSupportReport011.open({ bridge: app })
  const page = game.page()
  const state = () => page.querySelector(`${dialog} [role=status]`)?.textContent
  await game.tap(`${dialog} [type=submit]`)
  expect(state()).toBe('Bitte fülle alle Pflichtfelder aus.')
  // The tags come back letter for letter in the subject below; `frequency` takes only its known
  // words.
  for (const field of page.querySelectorAll<HTMLInputElement>(`${dialog} form [name]`))
    field.value = field.name === 'frequency' ? 'once' : `<b>${field.name}</b>`
  await game.tap(`${dialog} [type=submit]`)
  const whole = page.querySelector<HTMLTextAreaElement>(`${dialog} section textarea`)!.value
  await game.tap(`${dialog} [data-does=mail]`)
  await game.until('the mail program', () => /^E-Mail-Übergabe geöffnet/.test(state() ?? ''))
  expect(app.letter.subject).toBe('[Zibbo] <b>title</b>')
  // The preview is the To and Subject lines followed by the very body that is handed over.
  expect(whole.endsWith(app.letter.body)).toBe(true)
  await game.tap(`${dialog} [data-does=close]`)
  await game.until('the game again', () => !page.querySelector(dialog))
})
