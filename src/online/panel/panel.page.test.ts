import { expect, test } from 'vitest'
import type { phone } from '../../../host/phone'
import { type Phone, testPhones } from '../../surfaces/test-game'
import type { PetOnlineIdentity as Identity } from '../identity'
import type { published } from './panel'
import { PANEL, press, signUp } from './test-account'

interface Page {
  phone: typeof phone
  PetOnlineIdentity: typeof Identity
  PetOnlineUI: (typeof published)['PetOnlineUI']
  PetOptionalServices04: { setSocial(on: boolean): Promise<void> }
  PetOpenMultiplayer(game?: string): void
  __handleBack(): boolean
}

const [mia, ben] = testPhones(2)

const page = (one: Phone) => one.frame.contentWindow as unknown as Page
const status = (one: Phone) => one.page().querySelector(`${PANEL} .online-status`)?.textContent ?? ''
const says = (one: Phone, words: string) => one.until(words, () => status(one).includes(words))
/** The same for words that others may follow at once. */
function hasSaid(one: Phone, words: string): Promise<boolean> {
  const line = one.page().querySelector(`${PANEL} .online-status`)!
  let said = status(one)
  new MutationObserver(() => {
    said += line.textContent
  }).observe(line, { childList: true })
  return one.until(words, () => said.includes(words))
}
const shows = (one: Phone, words: string) =>
  one.until(words, () => one.page().querySelector(`${PANEL} .online-body`)?.textContent?.includes(words))

/** On the phone, with a new account, as a new player. */
async function begin(one: Phone, nickname: string, save = {}): Promise<void> {
  await one.enterPhone(nickname, save)
  await signUp(one, nickname)
  expect(one.page().querySelector<HTMLSelectElement>('[data-online-mode]')?.value).toBe('c4')
}

test('two players meet; while the line is gone the panel says why it stays, and closes by itself', async () => {
  await begin(mia, 'Mia', { pets: [{ id: 'a', species: 'quarzi', name: 'Lotta', bondLvl: 1 }] })
  await begin(ben, 'Ben <i>')
  const meet = async () => {
    for (const one of [mia, ben]) {
      page(one).PetOpenMultiplayer('c4')
      await one.until(
        'the game',
        () => one.page().querySelector<HTMLSelectElement>('[data-online-mode]')?.value === 'c4',
      )
      await press(one, 'Öffentlichen Gegner suchen')
    }
    for (const one of [mia, ben]) await shows(one, 'Deine Partie')
    await shows(mia, 'Ben <i>')
    await ben.until('a pet whose antlers are whole', () =>
      [...ben.page().querySelectorAll<SVGSVGElement>('.online-faces svg')].some(
        ({ viewBox }) => viewBox.baseVal.y < -20,
      ),
    )
  }
  // Somebody is found, but the first answers about the match get lost
  page(mia).phone.server({ answers: 'cut', path: '/v1/online/matches/' })
  setTimeout(() => page(mia).phone.server({ answers: '', path: '' }), 6000)
  await meet()
  // When one leaves a match before it begins, both may look for another one
  await press(mia, 'Partie verlassen')
  await says(ben, 'Die Partie wurde beendet.')
  for (const one of [mia, ben]) await shows(one, 'Gemeinsam über das Internet')
  await meet()

  page(mia).phone.server({ gone: true })
  await says(mia, 'Wiederverbindung läuft')
  page(mia).__handleBack()
  await says(mia, 'Sobald sie zurück ist')
  page(mia).phone.server({ gone: false })
  await mia.until('the game again', () => !mia.page().querySelector(PANEL))
  expect(mia.page().querySelector<HTMLElement>('#app')!.inert).toBe(false)
  // Whichever comes first: that it has ended, or that there is nothing to come back to
  await says(ben, 'beendet')

  // Three friends who play again needn't say again that they are three
  const players = () =>
    [...ben.page().querySelectorAll<HTMLSelectElement>(`${PANEL} select`)].find(({ options }) =>
      [...options].some(({ value }) => value === '4'),
    )
  page(ben).PetOpenMultiplayer('cards')
  await ben.until('the choice', () => players()?.disabled === false)
  const chosen = players()!
  chosen.value = '3'
  await press(ben, 'Öffentlichen Gegner suchen')
  await says(ben, 'Suche läuft')
  await press(ben, 'Suche abbrechen')
  page(ben).PetOpenMultiplayer('cards')
  await ben.until('the same number', () => players() !== chosen && players()?.value === '3')
})

test('who is asked to play sees it before all else', async () => {
  await begin(mia, 'Mia')
  await begin(ben, 'Ben')
  const opponent = await ben.shown<HTMLInputElement>(`${PANEL} input`)
  opponent.value = mia.page().querySelector(`${PANEL} .online-player-id b`)!.textContent
  await press(ben, 'Direkt herausfordern')
  await shows(mia, 'Annehmen')
  const cards = [...mia.page().querySelectorAll(`${PANEL} .online-body > .card`)]
  const [first] = cards.sort((a, b) => a.getBoundingClientRect().top - b.getBoundingClientRect().top)
  expect(first.textContent).toContain('Annehmen')
})

test('a sign-in that ended elsewhere leads to a new one, and nothing secret lies on the phone', async () => {
  await begin(mia, 'Mia')
  expect(JSON.stringify(localStorage)).not.toMatch(/example\.org|good long/)
  page(mia).phone.endSessions()
  await shows(mia, 'Anmeldung abgelaufen')
})

test.each(['write', 'read'])(
  'a phone that can’t store the game (%s) says so, and blames no server',
  async call => {
    await mia.enterPhone('Mia')
    await mia.until('the way online', () => 'PetOpenMultiplayer' in page(mia))
    page(mia).phone.fail(call)
    page(mia).PetOpenMultiplayer()
    const words = () =>
      mia.page().querySelector('#toasts')!.textContent! + mia.page().querySelector('#dlg')!.textContent
    await mia.until('the reason', () => words().includes('nicht gespeichert'))
    expect(words()).not.toContain('Server')
  },
)

test('without a line, too, nobody goes on seeing an account whose sign-in has ended', async () => {
  for (const [one, nickname] of [
    [mia, 'Mia'],
    [ben, 'Ben'],
  ] as const) {
    await begin(one, nickname)
    await page(one).PetOptionalServices04.setSocial(false)
  }
  await press(ben, 'Konto')
  page(mia).phone.endSessions()
  await shows(mia, 'Anmeldung abgelaufen')
  await press(ben, 'Abmelden')
  await shows(ben, 'Mit Konto anmelden oder registrieren')
})

test('without a server the panel offers to try again, does so when the line is back, and what was typed stays', async () => {
  await begin(mia, 'Mia')
  for (const isPressed of [true, false]) {
    page(mia).phone.server({ gone: true })
    await press(mia, 'Schließen')
    await mia.until('the game', () => !mia.page().querySelector(PANEL))
    page(mia).PetOnlineUI.open()
    // The line is gone, too, and says so
    await hasSaid(mia, 'konnte nicht geladen werden')
    page(mia).phone.server({ gone: false })
    if (isPressed) await press(mia, 'Noch einmal versuchen')
    await shows(mia, 'Gemeinsam über das Internet')
  }

  const opponent = await mia.shown<HTMLInputElement>(`${PANEL} input`)
  opponent.value = 'P123'
  await press(mia, 'Direkt herausfordern')
  await says(mia, 'vollständige Spieler-ID')
  expect(opponent.value).toBe('P123')
})

test('in a browser the panel says what it needs', async () => {
  await mia.enter({}, '/index.html')
  await mia.until('the panel', () => page(mia).PetOnlineUI)
  page(mia).PetOnlineUI.open()
  await says(mia, 'benötigt die unterstützte Android-App')
  page(mia).__handleBack()
  await mia.until('the game', () => !mia.page().querySelector(PANEL))
})
