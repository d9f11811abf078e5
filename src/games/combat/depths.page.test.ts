/*
 * Plays the depths in a real page inside a frame, from the lobby to the result. Most tests go down
 * with descend and get through a room with fight, then compare the page, the live state and what
 * was stored. Where chance or a long way would be in the way, they reach into the page's globals
 * and set the run up themselves. The helpers wait for a page to show before they act, because it
 * changes some time after a tap.
 */
import { expect, test } from 'vitest'
import type { SoundGraph } from '../../audio/mixer'
import type { GameState } from '../../state/game-state'
import { testGame } from '../../surfaces/test-game'
import type { DepthRun } from './depth-run'

const game = testGame()

/**
 * The globals of the framed page that are read or changed here; the cast is unchecked, so this has
 * to follow the page by hand.
 */
interface Page {
  S: GameState
  AU: { graph004: SoundGraph }
  TIEFEN: { run: DepthRun; roomcard(): void }
}
const page = () => game.frame.contentWindow as unknown as Page
const S = () => page().S
/**
 * Tells which page of the depths is open, such as room, fight or result, and is undefined when
 * there is none.
 */
const at = () => game.page().querySelector<HTMLElement>('#tiefen')?.dataset.page
/**
 * The name holds a tag on purpose, to show whether names are displayed as text.
 */
const pet = (klv: number) => ({
  id: 'a',
  species: 'flauschi',
  name: '<b>Lotta</b>',
  stage: 'kid',
  bondLvl: 1,
  klv,
  // With talents drawn by lot, even a weak pet wins now and then
  tal: { atk: 0, def: 0, spd: 0 },
})

async function descend(klv: number, where?: string): Promise<void> {
  // Starts with 100 coins, and the sums in later tests count from there.
  await game.enter({ mode: 'standard', tfFast: true, coins: 100, pets: [pet(klv)] }, where)
  await game.tap('#nav-games')
  await game.press('[data-game-route=tiefen]')
  await game.press('[data-dungeon=scheune]')
  await game.shown('[data-act=enter]')
}

/** Fights with the first move that is ready, until the page is another. */
async function fight(): Promise<void> {
  await game.press('[data-act=enter]')
  await game.until('the fight', () => at() === 'fight')
  while (at() === 'fight') {
    // Gives true once the fight is over, otherwise the button that is ready.
    const ready = await game.until(
      'a move or the end',
      () => at() !== 'fight' || game.page().querySelector('[data-move]:not(:disabled)'),
    )
    // The fight may end between the wait and the press, so the page is asked once more; otherwise
    // the press would wait for a move that never comes.
    if (ready !== true && at() === 'fight') await game.press('[data-move]:not(:disabled)')
  }
}

test('who would go down is seen whole, and every door shows the place behind it', async () => {
  await game.enter({ pets: [{ ...pet(1), species: 'schlupfi', stage: 'adult' }] })
  await game.tap('#nav-games')
  await game.press('[data-game-route=tiefen]')
  await game.shown('.tf-door')
  const portrait = game.page().querySelector<SVGSVGElement>('.tf-portrait > svg')!
  // Upwards means smaller numbers, so the view must begin above the drawing's top edge, or the
  // head would be cut off.
  expect(portrait.viewBox.baseVal.y).toBeLessThan(portrait.getBBox().y)
  const places = [...game.page().querySelectorAll<HTMLElement>('.tf-door')].map(({ style }) =>
    style.getPropertyValue('--place'),
  )
  // The expected list is made from the one found, so the check fits however many doors there are.
  expect(places).toEqual(places.map(() => expect.stringMatching(/^url\(.+\)$/)))
})

test('a strong pet goes through all five rooms and brings everything home', async () => {
  await descend(60)
  // If the name's own tag were taken as markup within a bold element, it would turn up here.
  expect(game.page().querySelectorAll('#tiefen b b')).toHaveLength(0)
  for (let room = 0; room < 5; room++) {
    // The third room, index 2, is the crossroads: it is entered and left without a fight.
    if (room !== 2) await fight()
    else {
      await game.press('[data-act=enter]')
      await game.press('[data-act=on]')
    }
  }
  expect(at()).toBe('result')
  const { coins, tiefen, marken } = game.stored()
  expect({ tiefen, marken }).toMatchObject({ tiefen: { runs: 1, best: { scheune: 1 } }, marken: 1 })
  expect(coins).toBeGreaterThan(200)
  await game.press('[data-act=lobby]')
  // After the first win the door leads to depth 2, at level 16.
  expect((await game.shown('[data-dungeon=scheune]')).textContent).toMatch(/2.*16/)
  await game.press('[data-act=close]')
  await game.shown('#scr-games.on')
})

test('the shadow under a fighter stays faint when it wears ready images', async () => {
  await descend(1)
  await game.press('[data-act=enter]')
  // Only who moves gets them: now and then the foe would act twice, and miss
  await game.until('the fight', () => at() === 'fight')
  Object.assign(page().TIEFEN.run.me, { hp: 999, spd: 999 })
  await game.press('[data-move]:not(:disabled)')
  // The shadow's image is told from others by the contact element that directly follows it.
  const shadow = await game.until('its image', () =>
    game.page().querySelector<SVGImageElement>('#tf-me .ready:has(+ [data-depth-contact])'),
  )
  const picture = await createImageBitmap(await (await fetch(shadow.href.baseVal)).blob())
  const paper = new OffscreenCanvas(1, 1).getContext('2d')!
  // Shifted by half its size, the picture has its middle on the canvas's only pixel. Entry 3 of
  // the data is the opacity from 0 to 255, so below 80 is less than a third.
  paper.drawImage(picture, -picture.width / 2, -picture.height / 2)
  expect(paper.getImageData(0, 0, 1, 1).data[3]).toBeLessThan(80)
})

test('a blow that weakens the foe is heard, and so is a boss that gets angry', async () => {
  await game.enter({ mode: 'standard', pets: [{ ...pet(60), species: 'boo' }] })
  await game.tap('#nav-games')
  await game.press('[data-game-route=tiefen]')
  await game.press('[data-dungeon=scheune]')
  const { AU, TIEFEN } = page()
  // Skips to the boss, the last of the five rooms, and draws its page anew.
  TIEFEN.run.at = 4
  TIEFEN.roomcard()
  await game.press('[data-act=enter]')
  // One point above half: a blow of a single point already brings it to 450 of 900.
  Object.assign(TIEFEN.run.foe!, { hp: 451, max: 900 })
  await game.press('[data-move=schleier]')
  const heard = (cue: string) => AU.graph004.events.some(({ key }) => key.startsWith(`c:status:${cue}`))
  await game.until('both', () => heard('schatten') && heard('blatt'))
})

test('the depths keep their music when a tired pet’s night begins', async () => {
  await game.enter({ mode: 'standard', pets: [{ ...pet(60), ene: 40 }] })
  const { AU, SUN } = game.frame.contentWindow as unknown as {
    AU: { seq: { track: string } }
    SUN: { _fake: number; upd(anew: boolean): void }
  }
  await game.tap('#nav-games')
  await game.press('[data-game-route=tiefen]')
  await game.press('[data-dungeon=scheune]')
  SUN._fake = 22
  SUN.upd(true)
  // Without waiting for the sleep, the check of the music could pass before the night has had any
  // effect.
  await game.until('its sleep', () => S().pets[0].sleeping)
  expect(AU.seq.track).toBe('deep004')
})

test('whoever turns back is asked once, and keeps half', async () => {
  await descend(60)
  await fight()
  expect(at()).toBe('room')
  // Read before turning back, while the run and its whole loot are still there.
  const { coins } = S()._localDepth04!.loot
  expect(coins).toBeGreaterThan(0)
  ;(game.frame.contentWindow as unknown as { __handleBack(): void }).__handleBack()
  expect((await game.shown('#dlg')).textContent).toContain('Die halbe Beute bleibt')
  // Declining leaves the pet in its room; only the second question, after the button to leave, is
  // answered with yes.
  await game.press('#dlg .btn.ghost')
  await game.dialogGone()
  expect(at()).toBe('room')
  await game.press('[data-act=retreat]')
  await game.press('#dlg .btn.mint')
  await game.until('the end', () => at() === 'result')
  expect(S().coins).toBe(100 + Math.round(coins / 2))
  // A retreat pays but isn't counted as a run.
  expect(S().tiefen.runs).toBe(0)
})

test('a page that is closed on the way brings half of the loot home, once', async () => {
  await descend(60)
  await fight()
  const { coins } = game.stored()._localDepth04!.loot
  const most = 100 + Math.round(coins / 2)
  // The first opening brings the loot, the second must find the same sum. Were it paid twice, the
  // coins would go past `most` and the wait would fail.
  for (let again = 0; again < 2; again++) {
    const marker = { id: 'p1', epoch: 1, destination: 'play' }
    sessionStorage.setItem('zibbo_profile_transition007', JSON.stringify(marker))
    await game.open()
    await game.until('the loot', () => S()?.coins === most && !game.stored()._localDepth04)
  }
})

test("a friend's pet waits in the first room, no stronger than is fair", async () => {
  await game.enter({ mode: 'easy', pets: [pet(10)] })
  await game.tap('#nav-games')
  await game.press('[data-game-route=tiefen]')
  await game.tap('[data-act=rival]')
  // The order matters: the values are paired by position with `kinds` below, so a new field needs
  // its kind at the same place.
  const fields = {
    s: 'vulki',
    st: 'adult',
    n: '<i>Max</i>',
    a: [],
    f: null,
    g: false,
    m: 'hard',
    k: 50,
    tl: [6, 6, 6],
  }
  const kinds = ['s', 's', 's', 'sa', 'ns', 'b', 's', 'u', 'ua']
  const { CODEC } = game.frame.contentWindow as unknown as { CODEC: { enc(fields: object[]): string } }
  const text = CODEC.enc(Object.values(fields).map((v, i) => ({ t: kinds[i], v })))
  ;(await game.shown<HTMLTextAreaElement>('#codein')).value = `PETVISIT.${text}`
  await game.tap('#dlg .btn.mint')
  expect((await game.shown('#tiefen .tf-done')).textContent).toContain('<i>Max</i>')
  const dialog = game.page().querySelector('#ovl')!
  // The closing dialog would still catch the tap meant for the door.
  await game.until('a free lobby', () => !dialog.checkVisibility({ visibilityProperty: true }))
  await game.press('[data-dungeon=scheune]')
  await game.shown('[data-act=enter]')
  // The code says level 50, but the own pet has level 10 and the limit lies 3 above it, hence 13.
  expect(S()._localDepth04!.rooms[0]).toEqual({ t: 'kampf', sp: 'vulki', lv: 13 })
})

test('a weak pet loses nothing but its breath', async () => {
  await descend(1)
  await fight()
  // The first fight is lost, so there is no loot to halve and the 100 coins stay as they were. One
  // loss is noted, and the pet still has health.
  expect([at(), S().coins, S().pets[0].lossStreak, S().pets[0].hp > 0]).toEqual(['result', 100, 1, true])
})

test('a finger that goes on tapping moves still sees what became of the fight', async () => {
  await descend(1)
  await game.press('[data-act=enter]')
  await game.tapOn(await game.shown('[data-move=sammeln]'), () => at() === 'fight')
  // The taps go on until the fight is over, and the last of them must not dismiss the result as
  // well.
  expect(at()).toBe('result')
})

test('a pet that falls ill on the way is brought home at once, without loot', async () => {
  await descend(60)
  await fight()
  await game.press('[data-act=enter]')
  Object.assign(S().pets[0], { sick: true, sickSince: Date.now() })
  await game.until('the way home', () => !game.page().body.classList.contains('deep-open'))
  // The fight won before pays nothing, yet the way home isn't noted as a loss either.
  expect([S().coins, S().tiefen.runs, S().pets[0].lossStreak || 0]).toEqual([100, 0, 0])
  // Nor does it come when the pet is well again
  expect(game.stored()).not.toHaveProperty('_localDepth04')
})

test.each([
  [60, 'the boss falls', 100 + 1],
  [1, 'the pet gives up', 100],
])(
  'with level %i, a phone that stores nothing while %s holds up nobody for long',
  async (klv, _when, least) => {
    await descend(klv, '/phone.html')
    const { TIEFEN, phone, PetHandsetHeld } = game.frame.contentWindow as unknown as {
      TIEFEN: { run: { at: number }; roomcard(): void }
      phone: { fail(call: string): void; sound(): void }
      PetHandsetHeld(): boolean
    }
    TIEFEN.run.at = 4
    TIEFEN.roomcard()
    await game.press('[data-act=enter]')
    phone.fail('write')
    // Each look also plays a move, if one is ready, because the hold comes only in the course of
    // the fight.
    await game.until('the hold', () => {
      game.page().querySelector<HTMLElement>('[data-move]:not(:disabled)')?.click()
      return PetHandsetHeld()
    })
    // This press comes while writing still fails, the next one after phone.sound().
    await game.press('#dlg .btn')
    phone.sound()
    await game.press('#dlg .btn')
    await game.until('the end', () => {
      game.page().querySelector<HTMLElement>('[data-move]:not(:disabled)')?.click()
      return at() === 'result'
    })
    expect(S().coins).toBeGreaterThanOrEqual(least)
  },
)

test('on a lying phone notices leave every button free', async () => {
  await descend(60)
  Object.assign(game.frame.style, { width: '800px', height: '360px' })
  await game.until('the turned page', () => game.page().body.classList.contains('quer'))
  const { UI } = game.frame.contentWindow as unknown as { UI: { toast(message: string): void } }
  const covered = () => {
    UI.toast('Lotta steigt auf Kampfstufe 61!')
    const notice = game.page().querySelector('.toast:last-child')!.getBoundingClientRect()
    // Two boxes overlap when each begins before the other ends, in both directions; merely
    // touching doesn't count. The buttons themselves are returned, so a failure shows which ones.
    return [...game.page().querySelectorAll('#tiefen button')].filter(button => {
      const { left, right, top, bottom } = button.getBoundingClientRect()
      return left < notice.right && right > notice.left && top < notice.bottom && bottom > notice.top
    })
  }
  expect(covered()).toEqual([])
  await game.tap('[data-act=enter]')
  await game.shown('[data-move]')
  expect(covered()).toEqual([])
  // Nor does the way through the rooms lie over the way out
  Object.assign(game.frame.style, { width: '568px', height: '320px' })
  await game.until('the narrow page', () => game.frame.contentWindow!.innerWidth === 568)
  const { left, top, width, height } = game.page().querySelector('.tf-out')!.getBoundingClientRect()
  // Takes a point 3 pixels inside the right edge, at mid-height. The topmost element there is
  // returned, so anything lying over the button would be found in its place.
  const hit = game.page().elementFromPoint(left + width - 3, top + height / 2)
  expect(hit?.closest('[data-act]')?.className).toContain('tf-out')
})
