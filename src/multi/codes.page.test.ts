/*
 * Sends codes between friends on one phone: a page makes a code, the game is entered again with
 * another state as the friend, and the code arrives by link, by typing or by camera. Rounds are
 * moved on by hand through the globals of the frame, since real play would be slow and uneven.
 * What is checked at the end is mostly the player's state: coins, inventory and visitor, and that
 * no code pays twice.
 */
import jsQR from 'jsqr'
import { expect, test } from 'vitest'
import { cdp } from 'vitest/browser'
import type { FallingItem } from '../games/falling'
import type { GameRun } from '../games/run'
import type { FruitRain } from '../games/solo/fruit-rain'
import type { GameState } from '../state/game-state'
import { testGame, wait } from '../surfaces/test-game'
import type { published } from './visits'

const game = testGame()

/**
 * The globals of the frame that the tests reach for. `FernDuel` and `KoopRelay` come in through
 * the type of `published`.
 */
type Page = typeof published & {
  S: GameState
  Games: {
    cur: GameRun<FruitRain> | null
    setScore(score: number): void
    end(won: boolean): void
    close(): void
  }
  __deeplink(link: string): void
  __handleBack(): void
}

const page = () => game.frame.contentWindow as unknown as Page
/**
 * Escaped because base64 may contain `+`, `/` and `=`, and a bare `+` in a query can be read as a
 * blank.
 */
const link = (code: string) => `zibbo://import?c=${encodeURIComponent(code)}`
/**
 * The name holds signs that mean something in HTML, so a place that inserts it as markup would
 * show a different text.
 */
const BEN = { pets: [{ id: 'b', species: 'flauschi', name: 'Ben & <i>', bondLvl: 1 }] }

/** Lets the open round go on; answers the first things that fall, however long it has been going on by itself. */
function fall(things: number): string[] {
  const run = page().Games.cur!
  // Compares by identity: a thing that stays in `items` over many ticks counts once, and the set
  // keeps the order in which things first appeared.
  const seen = new Set<FallingItem>()
  while (seen.size < things && run.state === 'play') {
    // Refilled before each tick, so that missed things can't end the round before enough have
    // fallen.
    run.data.lives = 3
    run.impl!.tick!(run, 0.05)
    for (const item of run.data.items) seen.add(item)
  }
  // Leaves out how far a thing has fallen, which depends on the time passed. The list can be
  // shorter than asked if the round ends first, or longer if one tick brings several.
  return [...seen].map(({ kind, sub, x }) => `${kind} ${sub} ${x}`)
}

const playing = () => game.until('the round', () => page().Games.cur?.state === 'play')

/**
 * Runs the clock out instead of calling `end`, so the round has to finish by its own rules.
 */
function finish(score: number): void {
  page().Games.setScore(score)
  page().Games.cur!.data.timeLeft = 0
}

test('a friend meets the same round, and is paid for it once', async () => {
  await game.enter(BEN)
  await game.press('#nav-family')
  await game.press('#v-duel')
  await game.press('#dlg .btn.mint')
  await playing()
  // At most, not exactly: the clock may already have run a little before the round was seen.
  expect(page().Games.cur!.data.timeLeft).toBeLessThanOrEqual(45)
  const rain = fall(30)
  finish(12)
  const code = (await game.shown<HTMLTextAreaElement>('#codeta')).value
  await game.press('#dlg .btn.mint')
  await game.notice('opier')

  // The friend is used to less, and plays by the challenger's rules
  await game.enter({ coins: 100, mode: 'easy' })
  page().__deeplink(link(code))
  await playing()
  // A golden catch throws sparks, a pet at home lives on: neither changes what falls
  expect(fall(30)).toEqual(rain)
  finish(15)
  const answer = await game.shown('.code-scores + .dlg-text')
  expect(answer.textContent).toBe('DU gewinnst! 15 : 12 gegen Ben & <i>!')
  const { coins, stats } = page().S
  // From 100 coins, so at least 25 were earned; the bound leaves room for whatever else the round
  // pays.
  expect(coins).toBeGreaterThanOrEqual(125)
  expect(stats.duelWins).toBe(1)

  await game.press('#dlg .btn')
  await game.dialogGone()
  await game.press('#g-bk')
  // The same code a second time must bring a notice and leave the coins as they were.
  page().__deeplink(link(code))
  await game.notice('schon ausgepackt')
  expect(page().S.coins).toBe(coins)
})

test('both legs of a relay count, on half the moves', async () => {
  await game.enter({ coins: 100 })
  // The 25 is what the first leg scored: with the 15 set below it makes the 40 of 40 shown at the
  // end.
  const code = page().KoopRelay.code(7, 25)
  page().__deeplink(link(code))
  await playing()
  expect(page().Games.cur!.data).toMatchObject({ pairs: 6, maxMoves: 9 })
  const { cards } = page().Games.cur!.data as unknown as { cards: { sp: string }[] }
  // Finds the partner of card 0 by its `sp`; `i > 0` keeps the card from being matched with
  // itself.
  const second = cards.findIndex(({ sp }, i) => i > 0 && sp === cards[0].sp)
  await game.press('[data-c="0"]')
  await game.press(`[data-c="${second}"]`)
  // Points for the pair come with a delay. Setting the score before they are in could let them
  // change the 15.
  await game.until('points for the pair', () => page().Games.cur?.score === 36)
  page().Games.setScore(15)
  // Ended as not won, and the relay still succeeds: the sum of both legs decides.
  page().Games.end(false)
  expect((await game.shown('.code-scores')).textContent).toBe('40 / 40')
  expect(page().S.coins).toBeGreaterThanOrEqual(124)
})

test('a code is used up by playing, not by looking at the game', async () => {
  await game.enter({})
  const code = page().FernDuel.code(7, 25)
  expect(page().FernDuel.accept(code)).toBe(true)
  page().Games.close()
  // Accepted again, as the first round was closed before it was in play. Once `playing` has seen
  // this one run, closing it no longer gives the code back.
  expect(page().FernDuel.accept(code)).toBe(true)
  await playing()
  page().Games.close()
  expect(page().FernDuel.accept(code)).toBe(false)
  await game.notice('schon ausgepackt')
})

/** What another phone reads on the screen. */
async function scanScreen(): Promise<string | undefined> {
  // Takes the picture through the browser's debugging protocol, so the code is read with the size,
  // colours and overlays really on screen, not from its SVG.
  const { data } = await cdp().send('Page.captureScreenshot', { format: 'png' })
  const picture = await createImageBitmap(await (await fetch(`data:image/png;base64,${data}`)).blob())
  const ctx = new OffscreenCanvas(picture.width, picture.height).getContext('2d')!
  ctx.drawImage(picture, 0, 0)
  const pixels = ctx.getImageData(0, 0, picture.width, picture.height)
  return jsQR(pixels.data, picture.width, picture.height)?.data
}

// Noon and late evening, since the look of the page may change with the hour and the code must
// stay readable in both.
test.each([12, 23])('at %i o’clock another phone reads the code from the screen', async hour => {
  await game.enter(BEN, '/index.html?debug=1')
  game.debug('time', hour)
  await game.press('#nav-family')
  await game.press('#v-show')
  const code = (await game.shown<HTMLTextAreaElement>('#codeta')).value
  // Lets the dialog come to rest, so that the screenshot doesn't catch it moving.
  await wait(400)
  expect(await scanScreen()).toBe(code)
})

/** Gives the phone a camera that sees this picture. */
function pointCameraAt(svg: string): void {
  const picture = new Image()
  picture.src = `data:image/svg+xml,${encodeURIComponent(svg)}`
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = 480
  const ctx = canvas.getContext('2d')!
  // Painted again and again, because a canvas stream delivers frames only when the canvas changes,
  // and because the picture may not have loaded at the first strokes.
  setInterval(() => {
    ctx.fillRect(0, 0, 480, 480)
    ctx.drawImage(picture, 60, 60, 360, 360)
  }, 50)
  // Stands in for the browser's own detector, which isn't present everywhere, but truly reads the
  // video with jsQR.
  class BarcodeDetector {
    async detect(video: HTMLVideoElement) {
      // A video has no width until its first data has arrived; there is nothing to draw before
      // that.
      if (!video.videoWidth) return []
      const view = new OffscreenCanvas(480, 480).getContext('2d')!
      view.drawImage(video, 0, 0, 480, 480)
      const found = jsQR(view.getImageData(0, 0, 480, 480).data, 480, 480)
      return found ? [{ rawValue: found.data }] : []
    }
  }
  const { navigator } = game.frame.contentWindow!
  // Defined on the frame's navigator, where the game looks; plain assignment fails on this
  // read-only property. `configurable` lets a later call put another picture in front of the
  // camera.
  Object.defineProperty(navigator, 'mediaDevices', {
    configurable: true,
    value: { getUserMedia: async () => canvas.captureStream() },
  })
  Object.assign(game.frame.contentWindow!, { BarcodeDetector })
}

test('a code in front of the camera brings the friend’s pet; without a camera it can be typed', async () => {
  await game.enter(BEN)
  await game.press('#nav-family')
  await game.press('#v-show')
  // Kept as text, because the next `enter` turns the page into the friend's.
  const svg = (await game.shown('.code-picture')).innerHTML

  await game.enter({})
  await game.press('#nav-family')
  await game.press('#v-enter')
  const field = await game.shown<HTMLTextAreaElement>('#codein')
  // Deliberately no valid code: it shows that typed text survives a failed scan, and afterwards
  // that it is refused.
  field.value = 'PETVISIT.half'
  await game.press('#codescan')
  await game.notice('Kamera nicht verfügbar')
  expect((await game.shown<HTMLTextAreaElement>('#codein')).value).toBe('PETVISIT.half')
  await game.press('#dlg .btn.mint')
  await game.notice('Diesen Code versteht niemand hier')
  await game.dialogGone()
  await game.press('#v-enter')
  ;(await game.shown<HTMLTextAreaElement>('#codein')).value = page().FernDuel.code(7, 25)
  await game.press('#dlg .btn.mint')
  await game.notice('Dieser Code gehört zu „Fern-Duell“.')
  await game.dialogGone()

  // Who sees no code goes back to what was typed
  pointCameraAt('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>')
  await game.press('#v-enter')
  ;(await game.shown<HTMLTextAreaElement>('#codein')).value = 'PETVISIT.half'
  await game.press('#codescan')
  // Waits for the video first, so that going back closes the scanner and not the dialog under it.
  await game.shown('#qrvid')
  page().__handleBack()
  expect((await game.shown<HTMLTextAreaElement>('#codein')).value).toBe('PETVISIT.half')

  pointCameraAt(svg)
  await game.press('#codescan')
  // The typed text has 13 signs, so more than 20 can only have come from the camera.
  await game.until(
    'the code',
    () => Number(game.page().querySelector<HTMLTextAreaElement>('#codein')?.value.length) > 20,
  )
  await game.press('#dlg .btn.mint')
  await game.shown('#visitorwrap > svg')
  expect(page().S.visit).toMatchObject({ type: 'friend', sp: 'flauschi', n: 'Ben & <i>' })
})

test('links disturb no game: they wait for its end, and one that comes on the title for a profile', async () => {
  await game.enter({ inv: { apple: 1 } })
  const [first, second] = ['PETGIFT.AQVhcHBsZQNCZW4B', 'PETGIFT.AQVhcHBsZQNNaWEB']
  await game.press('#nav-games')
  await game.press('[data-game=fruit]')
  await game.press('#g-start')
  await playing()
  page().__deeplink(link(first))
  page().__deeplink(link(page().KoopRelay.code(7, 25)))
  // Long enough for either link to break in; the round must still be running and the apple not yet
  // given.
  await wait(2500)
  expect(page().Games.cur).toMatchObject({ id: 'fruit', state: 'play' })
  expect(page().S.inv.apple).toBe(1)
  finish(12)
  // Leaving the round releases what waited, in order of arrival: first the gift, then the relay.
  await game.press('#g-bk')
  await game.notice('Geschenk von Ben')
  await game.until('the relay', () => page().Games.cur?.id === 'memory')

  await game.open('/index.html')
  await game.shown('#title-start')
  // The title can be pressed before the games have loaded, so the function for links is waited for
  // separately.
  await game.until('the games', () => '__deeplink' in page())
  page().__deeplink(link(second))
  await game.tap('#title-start')
  await game.tap('[data-profile-slot="0"]')
  await game.notice('Geschenk von Mia')
})

test('a gift that has started the app waits until a profile was entered', async () => {
  await game.enter(BEN)
  const gift = 'PETGIFT.AQVhcHBsZQNCZW4B'
  await game.enter({ inv: { apple: 1 } })
  sessionStorage.clear()
  // Escaped twice: reading the `link` parameter undoes one layer and leaves the code inside still
  // escaped, as a real link would carry it.
  await game.open(`/phone.html?link=${encodeURIComponent(link(gift))}`)
  await game.tap('#title-start')
  // Time on the title in which the gift could be unpacked too early, with no profile to receive
  // it.
  await wait(1500)
  await game.tap('[data-profile-slot="0"]')
  await game.notice('Geschenk von Ben')
  // One apple from the start and one from the gift: 2 means it arrived, and only once.
  expect(page().S.inv.apple).toBe(2)
})
