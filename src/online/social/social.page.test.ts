/*
 * Plays through friends, chat and invitations on two phones, Mia's and Ben's, each a page in a
 * frame of its own. The tests tap what a player would tap and wait for words to appear, while the
 * phone's server is told to cut, silence or drop the line. befriend prepares both phones and has
 * to run before anything that needs a friend. The texts are the German ones, so a change of
 * wording in the views has to be followed here.
 */
import { expect, test } from 'vitest'
import type { phone } from '../../../host/phone'
import { type Phone, testPhones } from '../../surfaces/test-game'
import type { PetOnlineIdentity as Identity } from '../identity'

/**
 * What the tests reach for on the window of a phone's page; the cast in page checks none of it.
 */
interface Page {
  phone: typeof phone
  PetOnlineIdentity: typeof Identity
  PetOnlineUI: { open(): Promise<void> }
  UI: { show(screen: string): void }
  Games: { open(id: string): boolean; close(): boolean }
}

const [mia, ben] = testPhones(2)

const page = (one: Phone) => one.frame.contentWindow as unknown as Page
const FRIENDS = '#scr-friends'
/**
 * A missing element reads as empty text, so that waiting can begin before it is drawn.
 */
const text = (one: Phone, selector: string) => one.page().querySelector(selector)?.textContent ?? ''
const shows = (one: Phone, words: string, selector = FRIENDS) =>
  one.until(words, () => text(one, selector).includes(words))

/** A phone whose player has an account and looks at friends. */
async function turnOn(one: Phone, nickname: string): Promise<string> {
  await one.enterPhone(nickname)
  const { PetOnlineIdentity: identity, UI: ui } = await one.until(
    'friends',
    () => page(one).PetOnlineIdentity && page(one),
  )
  identity.chooseMode(true)
  // The first three letters leave out the markup in "Ben <i>", and the time keeps a second test
  // from registering the same address again.
  const account = { email: `${nickname.slice(0, 3)}${Date.now()}@example.org`, password: 'a good long one' }
  await identity.request('POST', '/v1/auth/register', account)
  await identity.login(account.email, account.password)
  // Binding needs the login before it, and its answer holds the ID by which others find this
  // player.
  const player = await identity.bind(nickname)
  ui.show('friends')
  return player.public_id
}

async function write(one: Phone, words: string): Promise<void> {
  const field = await one.shown<HTMLTextAreaElement>(`${FRIENDS} textarea`)
  field.value = words
  await one.tapWords('Senden')
}

async function befriend(): Promise<void> {
  const id = await turnOn(mia, 'Mia')
  // The name contains markup on purpose. Were it ever parsed as HTML, the "<i>" would vanish from
  // the text and the waiting for "Ben <i>" below would fail.
  await turnOn(ben, 'Ben <i>')
  const field = await ben.shown<HTMLInputElement>(`${FRIENDS} input`)
  // IDs are typed by hand: blanks around them and small letters must not matter to the form.
  field.value = ` ${id.toLowerCase()} `
  await ben.tapWords('Anfragen')
  await shows(mia, 'Ben <i>')
  await mia.tapWords('Annehmen')
  for (const one of [mia, ben]) await shows(one, 'Online')
}

test('two become friends, write, and play: nothing is lost, and nothing said twice', async () => {
  await befriend()
  // While a game is open there is no chip, just the number on the pause button; the notice in the
  // top bar comes once the game is closed.
  page(mia).UI.show('games')
  page(mia).Games.open('fruit')
  await ben.tapWords('Chat')
  await write(ben, 'Hallo <b>Mia</b>!')
  await shows(mia, '1', '#g-pause')
  page(mia).Games.close()
  await shows(mia, 'Nachricht von Ben <i>', '#topbar')
  // The 1 at the end is the total, here the single unread message.
  await mia.tapWords('Nachricht von Ben <i> · 1')
  await shows(mia, 'Hallo <b>Mia</b>!')
  await mia.until('no badge', () => !mia.page().querySelector('[data-unread04]'))

  // The message arrives, but nobody tells Mia so
  page(mia).phone.server({ answers: 'cut', path: 'messages' })
  await write(mia, 'Spielen wir?')
  await shows(mia, 'Nicht gesendet')
  page(mia).phone.server({ answers: '' })
  // What still stands in the field is the same message, too
  await mia.tapWords('Senden')
  await mia.until('sent', () => text(mia, '.social-message.own small') === 'Gesendet')
  await shows(ben, 'Spielen wir?')
  // The first attempt did reach the server. Sending again must not give Ben a second copy.
  expect(ben.page().querySelectorAll('.social-message:not(.own)')).toHaveLength(1)

  await ben.tapWords('Zurück zu Freunden')
  await ben.tapWords('Einladen')
  const games = await ben.shown<HTMLSelectElement>(`${FRIENDS} select`)
  // Setting the value fires no change event. The view reads the list when the invitation is sent,
  // so the choice still counts.
  games.value = 'c4'
  await ben.tapWords('Einladung senden')
  // It comes where Mia writes to Ben, and he looks at something else online meanwhile
  await shows(mia, 'Vier Knuddelt', '.social-chat #social-invite04')
  // Ben leaves the friends screen, so the match that follows has to reach him elsewhere.
  await page(ben).PetOnlineUI.open()
  await ben.tapWords('Konto')
  await shows(ben, 'Dein Zibbo-Konto', '#pet-online011')
  await mia.tapWords('Annehmen')
  await mia.shown('#pet-online011.is-match')
  // Whoever has asked is led there alone
  await ben.shown('#pet-online011.is-match')
})

// Covers the line as a whole, whereas the test before lost a single answer. After the break the
// chat is empty, but the words not confirmed are still in the field.
test('a broken line empties the chat but swallows no message, and friends come back with it', async () => {
  await befriend()
  await mia.tapWords('Chat')
  await write(mia, 'Bist du da?')
  await shows(mia, 'Gesendet')
  // It arrives, but Mia never hears so
  page(mia).phone.server({ answers: 'silent', path: 'messages' })
  await write(mia, 'Hallo?')
  await shows(mia, 'Wird gesendet …')
  page(mia).phone.server({ answers: '', gone: true })
  await shows(mia, 'Freunde neu öffnen')
  // Ben's phone keeps its line and must learn by itself that Mia is gone.
  await shows(ben, 'Offline', '.social-presence')
  page(mia).phone.server({ gone: false })
  await mia.tapWords('Freunde neu öffnen')
  for (const one of [mia, ben]) await shows(one, 'Online', '.social-presence')
  for (const one of [ben, mia]) await one.tapWords('Chat')
  const field = await mia.shown<HTMLTextAreaElement>(`${FRIENDS} textarea`)
  // The player shouldn't have to type again what was never confirmed as sent.
  expect(field.value).toBe('Hallo?')
  await mia.tapWords('Senden')
  await shows(ben, 'Hallo?')
  await mia.until('sent', () => !field.value)
  const heard = [...ben.page().querySelectorAll('.social-message p')].map(one => one.textContent)
  // Ben counts one "Hallo?" although it was sent twice: once without an answer, once after the
  // reopening.
  expect(heard.filter(words => words === 'Hallo?')).toHaveLength(1)
  await mia.tapWords('Zurück zu Freunden')
  await shows(mia, 'Online', '.social-presence')
  await mia.tapWords('Entfernen')
  await shows(mia, 'Ben <i> entfernen?', '#dlg')
  // Cancelling must leave the friendship as it was, so Ben's presence is still there afterwards.
  await mia.tapWords('Abbrechen')
  await shows(mia, 'Online', '.social-presence')
  page(mia).phone.endSessions()
  await shows(mia, 'Deine Anmeldung ist abgelaufen')
  await mia.notice('Deine Anmeldung ist abgelaufen')
})

// Enters by way of the plain page instead of enterPhone. Friends then lead to the account, which
// points to the Android app.
test('in a browser friends say where they are', async () => {
  await mia.enter({}, '/index.html')
  await mia.until('friends', () => page(mia).PetOnlineIdentity)
  page(mia).UI.show('friends')
  await mia.tapWords('Zum Konto')
  await shows(mia, 'Android-App', '#pet-online011')
})
