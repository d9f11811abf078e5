import { expect, test } from 'vitest'
import { testGame } from '../../surfaces/test-game'

const game = testGame()

const lotta = { id: 'a', species: 'mopsi', name: 'Lotta', sat: 40, joy: 40, ene: 80, cle: 80, hp: 90 }

/** The way of the scene, which has come near when it is finished. */
const camera = () => game.page().querySelector('#stage.near')?.getAnimations()[0]

test('however long the home takes to be drawn, the scene comes near without a jerk', async () => {
  await game.enter({ pets: [lotta], inv: { apple: 1 } })
  const { UI } = game.frame.contentWindow as unknown as { UI: { homeRefresh(force: boolean): void } }
  await game.tap('#stats')
  await game.tap('#dock.show [data-a=feed]')
  const began = await game.until('the scene on its way', () => camera()?.startTime)
  UI.homeRefresh(true)
  expect(camera()?.startTime).toBe(began)
})
