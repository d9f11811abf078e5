/*
 * Checks the guide's contents without a page: the order of the chapters, a picture for each line,
 * equal numbers in both languages, help for every game, and where the garden's "?" moves when
 * something is in its way. The texts are taken from the same tables and functions that the guide
 * uses, so a new game or chapter is checked as soon as it is listed there.
 */
import { expect, test, vi } from 'vitest'
import { ic } from '../art/icons/interface'
import { family } from '../care/rules/test-family'
import { GAME_IDS } from '../games/catalogue'
import { gameHelp } from './game-guides'
import { chapters } from './guide-chapters'
import { UPDATES } from './guide-texts/phone'
import { giveWay } from './help-spot'

// Some games prepare their drawings while they are loaded
vi.hoisted(() => vi.stubGlobal('Path2D', class {}))

/**
 * The chapter about updates is added by hand, because chapters() leaves it out as long as no app
 * answers with its release.
 */
const all = [...chapters(), UPDATES]
const EMPTY = ic('')

test('the chapters stand in their order, and the one about updates only where there are some', () => {
  const ids = () =>
    chapters()
      .map(({ id }) => id)
      .join(' ')
  const everywhere =
    'start profiles values feeding care sleep eggs family shop kitchen044 worlds garden games climb room007 multiplayer combat progress photo buddy save cloud04'
  expect(ids()).toBe(everywhere)
  const velmo = { packageName: 'studio.vortel.zibbo.velmo', applicationLabel: 'Zibbo Velmo' }
  const report = JSON.stringify({ schema: 1, ok: true, ...velmo, versionName: '0.6.3', versionCode: 63 })
  // chapters() looks for the bridge each time it is called, so the same ids() now gives one
  // chapter more.
  vi.stubGlobal('window', { PetBridge: { getReleaseIdentityV1: () => report } })
  expect(ids()).toBe(`${everywhere} updates`)
  vi.unstubAllGlobals()
})

test('every line of a chapter has its picture, in both languages', () => {
  for (const { id, icon, signs, de, en } of all) {
    expect([de.length, en.length], id).toEqual([3, 3])
    // The third text holds one line per sign: three signs need exactly two line breaks.
    expect([de[2].split('\n').length, en[2].split('\n').length], id).toEqual([signs.length, signs.length])
    for (const sign of [icon, ...signs]) if (typeof sign === 'string') expect(ic(sign), sign).not.toBe(EMPTY)
  }
})

/**
 * Gives the names in braces, repeats included: "{time} and {gold}" becomes time and gold.
 */
const marks = (texts: readonly string[]) => [...texts.join().matchAll(/\{(\w+)\}/g)].map(([, name]) => name)

test('both languages tell the same numbers, and every number is used', () => {
  // Some facts read the game state, as harvest2 does with S.mode, so a family is set up before
  // they are asked.
  family('standard')
  for (const [id, { facts, de, en }] of [
    ...all.map(one => [one.id, one] as const),
    ...Object.entries(gameHelp),
  ]) {
    const known = Object.keys(facts?.() ?? {}).sort()
    // Names that aren't facts, like {tf_sammeln}, are left out here, and a name used twice counts
    // once.
    const used = [de, en].map(texts => [...new Set(marks(texts).filter(name => known.includes(name)))].sort())
    expect.soft(used, id).toEqual([known, known])
    expect(Object.values(facts?.() ?? {}), id).not.toContain(undefined)
  }
})

test('every game is explained in four parts', () => {
  expect(Object.keys(gameHelp).sort()).toEqual([...GAME_IDS].sort())
  for (const [id, { de, en }] of Object.entries(gameHelp)) expect([de.length, en.length], id).toEqual([4, 4])
})

const box = (left: number, top: number, width: number, height: number) =>
  ({ left, top, width, height, right: left + width, bottom: top + height }) as DOMRect

test('the "?" of the garden gives way to what stands there', () => {
  const size = { width: 48, height: 48 }
  const layer = box(0, 0, 400, 800)
  const spot = (...others: DOMRect[]) => giveWay({ left: 8, top: 8 }, size, layer, others)
  expect(spot()).toEqual({ left: 8, top: 8 })
  // Right is nearer, below is nearer, right doesn't fit, and nothing does
  expect(spot(box(0, 0, 60, 200))).toEqual({ left: 68, top: 8 })
  // Going right would end at 200 + 8 = 208, going down at 60 + 8 = 68, so down is nearer.
  expect(spot(box(0, 0, 200, 60))).toEqual({ left: 8, top: 68 })
  // To the right, 388 + 48 would pass the edge at 400.
  expect(spot(box(0, 0, 380, 500))).toEqual({ left: 8, top: 508 })
  // With no free place it goes to the bottom: 800 - 48 - 8 = 744.
  expect(spot(box(0, 0, 400, 800))).toEqual({ left: 8, top: 744 })
})
