/*
 * Drives the published names of the running game as a caller from outside would, through the
 * window of its frame. The first test asks for a game's page and has the boop pet drawn on it. The
 * second answers the account's requests itself and walks the import dialog from the choice to the
 * confirmation, noting which choices each preview was sent. Both go through enter first.
 */
import { expect, test } from 'vitest'
import { testGame, wait } from '../../surfaces/test-game'
import type { Identity } from '../identity'
import type { Progress } from '../match-options'
import type { published } from './published'
import type { published as games } from './server-games'

type Page = typeof published & typeof games & { PetOnlineProgress: Progress; PetOnlineIdentity: Identity }

const game = testGame()
const page = () => game.frame.contentWindow as unknown as Page

/**
 * Waits for the published name as well, since the tests call it straight away and would fail if it
 * weren't there yet.
 */
const enter = async () => {
  await game.enterPhone('Mia')
  await game.until('the page of a game', () => page().PetOriginalGameLayout)
}

test('whoever plays a game by other means gets its page, ready for the round', async () => {
  await enter()
  page().PetOriginalGameLayout('boop')
  expect(game.page().querySelector('#game')!.getAttribute('data-game')).toBe('boop')
  // The ids come in document order. g-card is asked for too, so the list also proves that the
  // layout took it away.
  expect([...game.page().querySelectorAll('#g-card, #g-score, #gamedom')].map(({ id }) => id)).toEqual([
    ...['g-score', 'gamedom'],
  ])
  const area = game.page().querySelector<HTMLElement>('#gamedom')!
  area.innerHTML = '<button data-h="1"><img><i></i></button>'
  const pet = { sp: 'boo', sleep: true, gold: false } as Parameters<
    Page['PetOriginalSoloPresentation']['boop']
  >[0]
  page().PetOriginalSoloPresentation.boop(pet, 1, area)
  // The area has no button for 2, so this call must get by without one: a throw would fail the
  // test.
  page().PetOriginalSoloPresentation.boop(pet, 2, area)
  expect(area.querySelector('[data-h="1"]')!.className).toContain('asleep')
  expect(() => page().PetOriginalGameLayout('lr3')).toThrow('ORIGINAL_GAME_LAYOUT')
})

test('what is there twice goes into the account only as it was chosen', async () => {
  await enter()
  const { PetOnlineProgress: account, PetOnlineIdentity: identity } = page()
  identity.identity.importRequest = 'r'
  const chosen: unknown[] = []
  // The server, as it would be if saves lived there
  account.bound = async (_method, path, body = {}) => {
    if (path.endsWith('/care')) return { revision: 1, rule_version: page().PetOnlineCareRuleVersion }
    if (path.endsWith('/import')) return { revision: 9 }
    const { mergeChoices } = body as { mergeChoices: Record<string, string> }
    chosen.push(mergeChoices)
    // The first preview brings no choice, so selected is '' and the answer isn't compatible. After
    // the tap it is 'local', and the import may follow.
    const selected = mergeChoices['state.plots.0'] ?? ''
    const local = { seed: '<b>seed', at: 5 }
    const counts = { pets: 0, eggs: 0, inventoryItems: 2, plots: 1 }
    const decisions = [{ path: 'state.plots.0', online: null, local, selected }]
    return { counts, decisions, compatible: selected !== '', previewHash: 'h' }
  }
  account.read = async () => ({}) as never
  const done = account.reviewOriginal({ lang: 'de', pets: [] })
  const choice = await game.shown<HTMLSelectElement>('#dlg select')
  // Plot 0 in the path is shown to the player as 1.
  expect(game.page().querySelector('#dlg section b')!.textContent).toBe('Gartenbeet 1')
  choice.value = 'local'
  // A dialog that has just come up takes no finger yet
  await wait(300)
  await game.tap('#dlg .btn:nth-child(2)')
  await game.shown('#dlg .btn.mint')
  await wait(300)
  await game.tap('#dlg .btn.mint')
  expect([await done, chosen]).toEqual([{ revision: 9 }, [{}, { 'state.plots.0': 'local' }]])
})
