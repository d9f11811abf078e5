import type { Phone } from '../../surfaces/test-game'

export const PASSWORD = 'a good long one'
export const PANEL = '#pet-online011'

/** Presses the button of the online view with these words. */
export const press = (one: Phone, words: string) => one.tapWords(words, PANEL)

/** Makes a new account on a phone where a profile is played, and comes as far as the choice of games. */
export async function signUp(one: Phone, nickname: string): Promise<void> {
  const page = await one.until('the way online', () => {
    const view = one.frame.contentWindow as unknown as { PetOpenMultiplayer(game: string): void }
    return 'PetOnlineUI' in view && view
  })
  page.PetOpenMultiplayer('c4')
  const fill = async (type: string, text: string) => {
    const field = await one.shown<HTMLInputElement>(`${PANEL} input[type=${type}]`)
    field.value = text
  }
  await fill('email', `${nickname.slice(0, 3)}${Date.now()}@example.org`)
  await fill('password', PASSWORD)
  await press(one, 'Konto erstellen')
  await one.until('the account', () =>
    one.page().querySelector(`${PANEL} .online-status`)?.textContent?.includes('Danach hier anmelden'),
  )
  await fill('password', PASSWORD)
  await press(one, 'Anmelden')
  await press(one, 'Neue ID für dieses lokale Profil')
  await one.shown('[data-online-mode]')
}
