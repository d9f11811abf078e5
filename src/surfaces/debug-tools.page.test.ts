/*
 * Compares the tools on `PETDBG` with and without `debug=1`, then calls some of them and checks
 * their results in the game. Later calls build on earlier ones: the festival finished here is the
 * one that `festDate` has set.
 */
import { expect, test } from 'vitest'
import { testGame } from './test-game'

const game = testGame()

const tools = () => Object.keys((game.frame.contentWindow as unknown as { PETDBG: object }).PETDBG)

test('every room brings tools for trying things out, most of them only where they are asked for', async () => {
  await game.enter({}, '/index.html')
  const open = ['bauAll', 'fest', 'festFertig', 'trade', 'comeBack', 'kxp']
  const asked = 'wipe work easter gEnd plant questDone tokens cal giftCode wild visitCode duelCode'.split(' ')
  expect(tools()).toEqual(expect.arrayContaining(open))
  // Filtering instead of counting makes a failure name the tools that slipped through.
  expect(tools().filter(tool => asked.includes(tool))).toEqual([])

  await game.enter({ coins: 0, marken: 0 }, '/index.html?debug=1')
  expect(tools()).toEqual(expect.arrayContaining([...open, ...asked]))
  expect(game.debug('pull', 3)).toHaveLength(3)
  expect(game.debug('time', 12)).toMatchObject({ h: 12, k: 1 })
  // The month counts from 0, so 4 is May.
  expect(game.debug('festDate', 2030, 4)).toBe('2030-05')
  game.debug('festFertig')
  expect(game.debug('fest')).toMatchObject({ key: '2030-05', archive: 1 })
  game.debug('gEnd', 'fruit', true)
  // Written out at once, because the next line reads the stored save.
  game.debug('save')
  expect(game.stored()).toMatchObject({ stats: { games: 1 } })
  await game.tap('#nav-shop')
  await game.shown('#scr-shop.on')
  expect(game.errors).toEqual([])
})
