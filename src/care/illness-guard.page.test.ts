/*
 * Plays illness through in a running game: an ill pet asks for medicine and refuses games, a round
 * ends when its pet falls ill, and a trip pays or not by when the illness began. Each test enters
 * with its own saved state, then acts through taps or the page's globals.
 */
import { expect, test } from 'vitest'
import { HOUR, MIN } from '../core/time'
import type { GameState } from '../state/game-state'
import { testGame } from '../surfaces/test-game'

const game = testGame()

interface Page {
  S: GameState
  Games: { cur: { state: string } | null; open(id: string): boolean }
  UI: { bubble(text: string): void; show(screen: string): void }
  makeSick(pet: object): void
}
const page = () => game.frame.contentWindow as unknown as Page
const says = () => game.page().querySelector('#bubble.on')?.textContent ?? ''

/**
 * The markup in the name is there to show whether a toast escapes it: line by line the tags must
 * come back as plain text.
 */
const lotta = { id: 'a', species: 'mopsi', name: '<i>Lotta</i>', bondLvl: 1 }

test('an ill pet asks for medicine, and for nothing else', async () => {
  await game.enter({
    pets: [{ ...lotta, sick: true, sickSince: Date.now() }],
    inv: { med: 1 },
    anim: { gruss: 1 },
  })
  await game.until('its words', () => says().includes('Medizin und Ruhe'))
  // Other words must not push the symptom out of the bubble.
  page().UI.bubble('Spiel mit mir!')
  expect(says()).toContain('Ich fühle mich krank')
  expect(page().Games.open('fruit')).toBe(false)
  // Away from home the bubble is hidden, so the next refusal has to come as a toast.
  page().UI.show('games')
  expect(says()).toBe('')
  expect(page().Games.open('fruit')).toBe(false)
  expect((await game.shown('.toast')).textContent).toMatch(/^<i>Lotta<\/i>: Ich fühle mich krank/)
  // 'boop' opens although the pet is ill, because only games bound to a pet are refused.
  expect([page().Games.open('boop'), page().Games.cur?.state]).toEqual([true, 'intro'])

  page().UI.show('home')
  await game.press('#petwrap')
  await game.press('#dock button[data-action=heal], #dock .urgent')
  await game.until('a healthy pet', () => !page().S.pets[0].sick && says() === '')
  expect(page().Games.open('fruit')).toBe(true)
})

test('a pet that falls ill in a game leaves it at once, and nothing is paid', async () => {
  await game.enter({ pets: [lotta] })
  await game.tap('#nav-games')
  await game.tap('[data-game=fruit]')
  await game.tap('#g-start')
  await game.until('the round', () => page().Games.cur?.state === 'play')
  page().makeSick(page().S.pets[0])
  expect(page().Games.cur).toBe(null)
  await game.until('the reason', () =>
    game.page().querySelector('#toasts')!.textContent.includes('Medizin und Ruhe'),
  )
  expect([page().S.stats.games, page().S.coins]).toEqual([0, 0])
})

/** Hours after a short trip, with a pet that fell ill so many minutes after it had set off. */
const comeBack = (minutes: number) => {
  // The trip lasts 15 minutes and began nine hours ago: illness after 60 minutes comes too late to
  // spoil it, after 10 it falls within the trip.
  const start = Date.now() - 9 * HOUR
  const exp = { petId: 'a', dest: 'forest', start, dur: 15 * MIN }
  return game.enter({ pets: [{ ...lotta, sick: true, sickSince: start + minutes * MIN }], exp })
}

test('a pet that fell ill after its trip still brings home what it found', async () => {
  await comeBack(60)
  await game.shown('#dlg .trip-view')
})

test('a pet that fell ill on its trip brings nothing home', async () => {
  await comeBack(10)
  expect([page().S.exp, page().S.coins]).toEqual([null, 0])
})
