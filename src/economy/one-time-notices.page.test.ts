/*
 * Enters the game with two notices pending and closes the first through the back handler instead
 * of its button, to see that the second still comes.
 */
import { test } from 'vitest'
import { testGame } from '../surfaces/test-game'

const game = testGame()

test('the next notice comes, however the one before was closed', async () => {
  await game.enter({ redeemed: ['repair063:garden044:notice', 'migration063:legacy-bg:notice:450:0:0:0:0'] })
  const says = (words: string) =>
    game.until(words, () => game.page().querySelector('#ovl.on #dlg')?.textContent?.includes(words))
  await says('Garten repariert')
  ;(game.frame.contentWindow as unknown as { __handleBack(): boolean }).__handleBack()
  await says('Du hast 450 Münzen zurückbekommen.')
})
