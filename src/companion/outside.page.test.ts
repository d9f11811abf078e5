import { afterEach, beforeEach, expect, test } from 'vitest'
import { testGame, wait } from '../surfaces/test-game'

const game = testGame()

interface Outside {
  ENGINE: { pos: { X: number; Y: number }; pet: { name: string } | null; st: { mode: string } }
  PetSaveBridge007: Record<'initialize' | 'manage' | 'read', (...given: unknown[]) => string>
}

const outside = () => game.frame.contentWindow as unknown as Outside
const pos = () => outside().ENGINE.pos
const pet = () => game.until('the pet', () => game.page()?.querySelector('#bud-rig'))

const profile = (id: string, epoch: number, name: string) => ({
  ...{ v: 4, onboarded: true, extSeq: epoch, lang: 'de', activeIdx: 0, playerNickname: id },
  ...{ buddyQuiet: false, inv: { apple: 3, carrot: 1 }, sound: { on: false } },
  pets: [
    { id: `pet-${id}`, species: 'mopsi', name, stage: 'adult', sat: 40, joy: 80, ene: 80, cle: 80, hp: 100 },
  ],
  profiles007: { schema: 1, activeId: id, epoch, slots: [{ id, nickname: id, save: null }, null, null] },
})

const mia = profile('Mia', 1, 'Lotta')

/** On the phone, whose app has the record and the window around the page. */
async function onPhone(page: string): Promise<void> {
  await game.open(page)
  outside().PetSaveBridge007.initialize(JSON.stringify(mia))
  await game.open(page)
  await pet()
}

beforeEach(() => Object.assign(game.frame.style, { position: 'fixed', left: '0', top: '0' }))
afterEach(() => Object.assign(game.frame.style, { position: '', left: '', top: '' }))

test('a finger tickles, feeds and carries the pet, and the game finds it all in the store', async () => {
  localStorage.setItem('zibbo_save', JSON.stringify(mia))
  await game.open('/lock.html')
  await pet()
  await game.press('#buddy')
  await game.until('the tickle', () => game.stored().stats.boops === 1)

  await game.press('#buddy', 700)
  await game.press('[data-food=apple]')
  await game.until('the meal', () => game.stored().stats.feeds === 1)
  expect([game.stored().inv.apple, game.page().querySelector('#bmenu')]).toEqual([2, null])

  const ground = pos().Y
  const way: [number, number][] = [1, 2, 3, 4, 5, 6].map(i => [0, -40 * i])
  const carried = game.drag('#buddy', way, 40)
  await game.until('it hangs from the finger', () => pos().Y < ground - 150)
  await carried
  await game.until('it has fallen down', () => pos().Y > ground - 2)
  expect(game.stored().stats.boops).toBe(1)
})

test('over another app the window follows the finger, and grows around the pet for its food', async () => {
  await onPhone('/phone-overlay.html')
  const { style } = game.frame
  const [left, top, width] = [style.left, style.top, style.width].map(Number.parseFloat)
  await game.drag(
    '#buddy',
    [
      [-20, -30],
      [-40, -100],
      [-40, -200],
      [-40, -200],
    ],
    60,
  )
  expect(Number.parseFloat(style.top)).toBeLessThan(top)
  await game.until('it has fallen down', () => Math.abs(Number.parseFloat(style.top) - top) < 2)
  expect(Number.parseFloat(style.left)).toBeLessThan(left + 60)
  await game.press('#buddy', 700)
  await game.shown('[data-food=apple]')
  expect(Number.parseFloat(style.width)).toBeGreaterThan(width)
  await game.press('[data-buddy-action=close-menu]')
  await game.until('it is small again', () => Number.parseFloat(style.width) === width)
})

test('two taps open the app; a profile chosen there brings its own pet out', async () => {
  const told: string[] = []
  const hear = ({ data }: MessageEvent) => data?.phone && told.push(data.phone)
  addEventListener('message', hear)
  await onPhone('/phone-lock.html')
  await game.drum('#buddy', 2, 60)
  await game.until('the app', () => told.includes('open'))
  removeEventListener('message', hear)

  const { raw } = JSON.parse(outside().PetSaveBridge007.read()) as { raw: string }
  const { extSeq } = JSON.parse(raw)
  const ben = { ...profile('Ben', 2, 'Fips'), extSeq: extSeq + 1 }
  outside().PetSaveBridge007.manage(extSeq, 'Mia', 1, JSON.stringify(ben))
  await wait(100)
  await game.until('the other pet', () => outside().ENGINE?.pet?.name === 'Fips')
})
