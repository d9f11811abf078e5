/*
 * Tries the pet outside the game on real pages in a frame: the lock screen in a plain browser, and
 * the phone's overlay and lock screen. Each test opens its page through `onLockScreen` or
 * `onPhone`, which wait until the pet is there. Fingers are played by the `game` helper, and the
 * outcome is read from `ENGINE`, the stored save, the page, the frame's style or messages. As the
 * pages run at their own pace, most outcomes are waited for with `game.until`.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { testGame, wait } from '../surfaces/test-game'

const game = testGame()

interface Outside {
  ENGINE: {
    pos: { X: number; Y: number }
    pet: { name: string } | null
    st: { mode: string }
    askQuestion(): boolean
  }
  PetSaveBridge007: Record<'initialize' | 'manage' | 'read', (...given: unknown[]) => string>
}

/**
 * Asked for anew each time, so that `ENGINE` is the one of the page that is open now.
 */
const outside = () => game.frame.contentWindow as unknown as Outside
const pos = () => outside().ENGINE.pos

const pet = () => game.until('the pet', () => game.page()?.querySelector('#bud-rig'))
const greeting = () => game.until('its greeting', () => game.page().querySelector('#bub.on'))

/**
 * `epoch` also serves as the record's `extSeq`, so a later profile needs a higher one.
 */
const profile = (id: string, epoch: number, name: string) => ({
  v: 4,
  onboarded: true,
  extSeq: epoch,
  lang: 'de',
  activeIdx: 0,
  playerNickname: id,
  buddyQuiet: false,
  inv: { apple: 3, carrot: 1 },
  sound: { on: false },
  pets: [
    { id: `pet-${id}`, species: 'mopsi', name, stage: 'adult', sat: 40, joy: 80, ene: 80, cle: 80, hp: 100 },
  ],
  profiles007: { schema: 1, activeId: id, epoch, slots: [{ id, nickname: id, save: null }, null, null] },
})

const mia = profile('Mia', 1, 'Lotta')

/** On the phone, whose app has the record and the window around the page. */
async function onPhone(page: string): Promise<void> {
  await game.open(page)
  // The bridge is there only once a page is open. The page is then opened again, to begin with
  // this record.
  outside().PetSaveBridge007.initialize(JSON.stringify(mia))
  await game.open(page)
  await pet()
}

// The test page is the phone's screen, on which the frame is a window
beforeEach(() => {
  document.body.style.height = '860px'
  Object.assign(game.frame.style, { position: 'fixed', left: '0', top: '0' })
})
afterEach(() => {
  document.body.style.height = ''
  Object.assign(game.frame.style, { position: '', left: '', top: '' })
})

/** A finger that is gone at once, and one that stays long enough, however busy the machine. */
const tickle = () => game.drum('#buddy', 1, 0)
/**
 * Well over the 520 ms after which a resting finger opens the menu.
 */
const hold = () => game.press('#buddy', 1500)

/** Up in the air, and held there for a moment. */
const up: [right: number, down: number][] = [...Array(60)].map((_, i) => [i % 2, -Math.min(240, 12 * i)])

/** In a plain browser, which keeps the game itself. */
async function onLockScreen(): Promise<void> {
  // Must be stored before the page opens, which then starts with it.
  localStorage.setItem('zibbo_save', JSON.stringify(mia))
  await game.open('/lock.html')
  await pet()
}

test('carried into the air, the pet hangs from the finger and falls down again', async () => {
  await onLockScreen()
  const ground = pos().Y
  // Not awaited yet: the height has to be seen while the finger is still moving. Y grows
  // downwards, so higher up means a smaller number.
  const carried = game.drag('#buddy', up)
  await game.until('it hangs from the finger', () => pos().Y < ground - 150)
  await carried
  await game.until('it has fallen down', () => pos().Y > ground - 2)
  // A finger that has carried the pet ends in letting go, not in a tap, so no boop is counted.
  expect(game.stored().stats?.boops).toBeUndefined()
})

test('a finger tickles and feeds the pet, and the game finds it in the store', async () => {
  await onLockScreen()
  await tickle()
  await game.until('the tickle', () => game.stored().stats.boops === 1)

  await hold()
  await game.press('[data-food=apple]')
  await game.until('the meal', () => game.stored().stats.feeds === 1)
  // One of the three apples is gone, and the meal has closed the menu.
  expect([game.stored().inv.apple, game.page().querySelector('#bmenu')]).toEqual([2, null])
})

test('a question stays while the pet is tickled, and goes with its answers', async () => {
  await onLockScreen()
  await greeting()
  outside().ENGINE.askQuestion()
  const asked = game.page().querySelector('#bub.on')?.textContent
  await tickle()
  await game.until('the tickle', () => game.stored().stats?.boops === 1)
  // A tickle normally makes the pet giggle a line into the same bubble; while a question is open
  // it must not.
  expect(game.page().querySelector('#bub.on')?.textContent).toBe(asked)
  await hold()
  await game.shown('[data-food=apple]')
  // Opening the menu closes the question before the foods are built, so once the apple shows, both
  // must be gone.
  expect(game.page().querySelector('#bub.on, #qarow')).toBeNull()
})

test('over another app the window follows the finger, and grows around the pet for its food', async () => {
  await onPhone('/phone-overlay.html')
  const { style } = game.frame
  const [top, width] = [style.top, style.width].map(Number.parseFloat)
  const carried = game.drag('#buddy', up)
  await game.until('the window is up in the air', () => Number.parseFloat(style.top) < top - 150)
  await carried
  await game.until('it has fallen down', () => Number.parseFloat(style.top) > top - 2)
  await hold()
  await game.shown('[data-food=apple]')
  // The window has to widen for the menu, and the last step checks that it returns to exactly the
  // old width.
  expect(Number.parseFloat(style.width)).toBeGreaterThan(width)
  await game.press('[data-buddy-action=close-menu]')
  await game.until('it is small again', () => Number.parseFloat(style.width) === width)
})

test('two taps open the app; a profile chosen there brings its own pet out', async () => {
  const told: string[] = []
  const hear = ({ data }: MessageEvent) => data?.phone && told.push(data.phone)
  // Listens before the page opens, so that no message is missed.
  addEventListener('message', hear)
  await onPhone('/phone-lock.html')
  // As long as the page is still busy beginning, two taps take too long
  await greeting()
  // The 60 ms between the taps lie well under the 340 within which two count as a double tap.
  await game.drum('#buddy', 2, 60)
  await game.until('the app', () => told.includes('open'))
  removeEventListener('message', hear)

  // JSON within JSON: the answer holds the record as text in `raw`.
  const { raw } = JSON.parse(outside().PetSaveBridge007.read()) as { raw: string }
  const { extSeq } = JSON.parse(raw)
  // Ben's record carries the number after the one just read, and `manage` is given that earlier
  // number along with it.
  const ben = { ...profile('Ben', 2, 'Fips'), extSeq: extSeq + 1 }
  outside().PetSaveBridge007.manage(extSeq, 'Mia', 1, JSON.stringify(ben))
  await wait(100)
  // Either may be missing for a moment while the pets change, hence the question marks.
  await game.until('the other pet', () => outside().ENGINE?.pet?.name === 'Fips')
})
