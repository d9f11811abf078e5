/*
 * Checks in the running page what a player sees when the place changes: no late repainting, a
 * fading copy that matches the original, a pet that does not jump, and buildings that fit on the
 * screen. The tests share one `game`, and each begins with `enter`, which takes the fields of the
 * save it needs.
 */
import { expect, test } from 'vitest'
import { testGame } from '../surfaces/test-game'

const game = testGame()

const seconds = (n: number) => new Promise(resolve => setTimeout(resolve, 1000 * n))

/** How often the place was painted anew within that time. */
async function paintings(time: number): Promise<number> {
  let count = 0
  const view = game.frame.contentWindow as Window & typeof globalThis
  const observer = new view.MutationObserver(changes => {
    count += changes.length
  })
  // Without `subtree`, only children put directly into or taken out of these two layers count;
  // changed attributes and deeper nodes do not.
  for (const layer of ['#bgart', '#bauwelt'])
    observer.observe(game.page().querySelector(layer)!, { childList: true })
  await seconds(time)
  observer.disconnect()
  return count
}

const worlds = ['meadow', 'lichtung', 'bucht', 'dorf', 'insel']

test('yard, garden and house are painted once, when the player comes', async () => {
  await game.enter({}, '/index.html?debug=1')
  for (const area of ['garten', 'innen', 'hof']) {
    await game.tap(`.w6chip[data-a=${area}]`)
    await game.shown(`#bgart .w6scene[data-area=${area}]`)
    // Arriving may paint, so counting starts half a second later.
    await seconds(0.5)
    expect(await paintings(2.2), area).toBe(0)
  }
  await game.until('the place in the save', () => game.stored().w?.area === 'hof')
  expect(game.errors).toEqual([])
})

test('the place that fades behind the player looks as it did', async () => {
  const time = Date.now()
  await game.enter({ wx: { k: 'sun', until: time + 1_800_000, at: time } })
  await game.tap('.w6chip[data-a=garten]')
  await game.shown('#garden .plotplant')
  // A copy left from the way here holds the same parts, and must be gone before the original is
  // looked at.
  await game.until('the garden alone', () => !game.page().querySelector('#areaveil063'))
  await game.until('the sky', () => game.page().querySelector('#wx'))
  // Fog has come up since the player came here
  const view = game.frame.contentWindow as unknown as { WX: { set(kind: string): void } }
  view.WX.set('fog')
  // Parts caught halfway through an animation would differ between the two looks. `finish` throws
  // on an endless animation, so none may run in here.
  for (const rising of game.page().querySelector('#wx')!.getAnimations({ subtree: true })) rising.finish()
  // Parts are found by class, since `renameIds` changes the ids in the copy.
  const look = (place: string) =>
    [...game.page().querySelectorAll(`${place} :is(.plot *, .bed-lip, .skydisc, .wxfog, .wxveil)`)].map(
      part => {
        const { width, height } = part.getBoundingClientRect()
        return [part.tagName, Math.round(width), Math.round(height), getComputedStyle(part).opacity]
      },
    )
  const before = look('#stage')
  await game.tap('.w6chip[data-a=innen]')
  // The fading of the veil does not show here: a part's computed opacity is its own, without that
  // of its parents.
  expect(look('#areaveil063')).toEqual(before)
})

test('the pet stands in its new place at once', async () => {
  await game.enter({})
  const pet = game.page().querySelector('#petwrap')!
  // Steps of 8 pixels let tiny movements pass: 101 and 107 both give 13.
  const at = () => Math.round(pet.getBoundingClientRect().x / 8)
  // Only with animations already running can the test show that they do not carry the pet on after
  // the change.
  await game.until('its next moments, drawn ahead', () => pet.getAnimations().length)
  await game.tap('.w6chip[data-a=innen]')
  const first = at()
  await seconds(0.2)
  expect(at()).toBe(first)
})

test('a bought whirl begins when the pet is seen in its new world', async () => {
  await game.enter({ anim: { wirbel: 1 } })
  game.debug('welt', 'bucht')
  await game.moment('#hm-emote.em_wirbel')
  expect(game.page().querySelector('#areaveil063')).toBeNull()
})

test('on every phone all buildings stand in view', async () => {
  await game.enter({}, '/index.html?debug=1')
  for (const [width, height] of [
    [360, 740],
    [412, 915],
  ]) {
    Object.assign(game.frame.style, { width: `${width}px`, height: `${height}px` })
    const { GEO } = (game.frame.contentWindow as unknown as { WELTDATA: { GEO: { vw: number } } }).WELTDATA
    // `GEO` is fetched once and then polled, which relies on `vw` being changed in place.
    await game.until('the new size', () => GEO.vw === width)
    for (const world of worlds) {
      game.debug('world', world)
      const art = [...game.page().querySelectorAll('#stage .w6geb')].map(group => {
        const { left, right, bottom } = group.querySelector('[data-art-bounds]')!.getBoundingClientRect()
        return { id: (group as SVGElement).dataset.geb, left, right, bottom }
      })
      // With an empty list the loop below would check nothing and pass.
      expect(art).toHaveLength(5)
      const nav = game.page().querySelector('#nav')!.getBoundingClientRect()
      for (const { id, left, right, bottom } of art) {
        const at = `${id} of ${world} on ${width} × ${height}`
        expect(left, at).toBeGreaterThanOrEqual(0)
        expect(right, at).toBeLessThanOrEqual(width)
        expect(bottom, at).toBeLessThan(nav.top)
      }
    }
  }
})
