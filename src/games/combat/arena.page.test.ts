/*
 * Plays whole arena fights in the game's own page, pressing its buttons and waiting for what
 * appears. The helpers lead a given family through the hall into a fight; most tests then reach
 * into the running page and change the live fighters, so that the outcome does not hang on luck.
 * Results are read from the screen, from the stored game or from the page's own objects. All tests
 * share one `game`, so each begins by entering it anew.
 */
import { expect, test } from 'vitest'
import type { SoundGraph } from '../../audio/mixer'
import type { GameState } from '../../state/game-state'
import { testGame } from '../../surfaces/test-game'
import type { ArenaEngine, ArenaRun } from './arena-engine'
import type { ArenaFight, ArenaPet } from './arena-fight'
import type { combatPresentation } from './effects'

const game = testGame()

interface Page {
  S: GameState
  AU: { graph004: SoundGraph }
  Games: { cur: ArenaRun }
  GAMEIMPL: { arena: ArenaEngine }
  PetCombatPresentation044: typeof combatPresentation
}
/**
 * The cast switches type checking off: a global that is missing from the window shows only when
 * the test runs. Window, fight and root are fetched on each call, so no test holds on to those
 * from before `enter`.
 */
const page = () => game.frame.contentWindow as unknown as Page
const fight = () => page().Games.cur.data as ArenaFight
const root = () => game.page().querySelector<HTMLElement>('#gamedom')!

/**
 * Level 8 without points is the start from which the experience expected below is counted.
 */
const pet = (id: string, species: string, name: string) => ({
  id,
  species,
  name,
  stage: 'adult',
  klv: 8,
  kxp: 0,
  bondLvl: 1,
  joy: 50,
  ene: 90,
})
/**
 * The first one leads. Its species has to be `zahni` wherever a test presses `zahni1`.
 */
const pets = [pet('a', 'zahni', 'Lotta'), pet('b', 'mopsi', 'Rudi')]

/** Through the hall to the choice of opponents, and on with these buttons. */
async function enterWith(family: typeof pets, ...buttons: string[]): Promise<void> {
  await game.enter({ mode: 'standard', pets: family })
  await game.tap('#nav-games')
  await game.tap('#gamestabs [data-tab=vs]')
  await game.press('[data-game=arena]')
  await game.press('#g-start')
  for (const button of buttons) await game.press(button)
  await game.until('the fight', () => fight().stage === 'fight')
}

const enter = (...buttons: string[]) => enterWith(pets, ...buttons)

/** The move that always is ready, whenever it is the player's turn, until `done`. */
async function strike(done: () => unknown): Promise<void> {
  // Stops for either reason, the goal or a free button. That is why `done` is asked again in the
  // loop: once the fight is over there may be no button left to press.
  const look = () => done() || game.page().querySelector('#ar-moves:not([inert]) [data-move=zahni1]')
  while (await game.until('a turn', look)) {
    if (done()) return
    await game.press('#ar-moves [data-move=zahni1]')
  }
}

/**
 * With one point of health a single hit is enough, and with so little attack it hardly strikes
 * back. A blow may still miss, so `strike` goes on until the goal is reached.
 */
const weaken = (fighter: ArenaPet) => Object.assign(fighter, { hp: 1, atk: 1 })
const READY = '#ar-moves:not([inert]) [data-move]:enabled'
const result = () => game.page().querySelector('.game-result:not([inert])')

test('a fight is won by the finger, pays once, and its experience stays', async () => {
  await enter('[data-arena=ai]')
  weaken(fight().B)
  await strike(result)
  expect(game.page().querySelector('.game-result')!.textContent).toContain('Du gewinnst!+28 ')
  await game.press('#g-bk')
  await game.shown('#scr-games.on')
  const { coins, arenaLiga, duelMk, marken, stats, tx, pets: after } = game.stored()
  expect({ coins, marken, won: arenaLiga!.ged.w, tokens: duelMk.n, games: stats.games }).toEqual({
    coins: 28,
    marken: 1,
    won: 1,
    tokens: 1,
    games: 1,
  })
  // One entry for the match, beside the single win and the 28 coins above, shows that it was
  // counted once.
  expect(Object.keys(tx.matches)).toHaveLength(1)
  // Twenty points: 7 lead from level 8 to 9, 8 more to level 10
  expect([after[0].klv, after[0].kxp, after[1].klv]).toEqual([10, 5, 8])
})

test('a lost fight pays little and leaves no battle experience', async () => {
  await enter('[data-arena=ai]')
  // The mirror image of `weaken`: the own pet falls to the first real hit, while 999 points keep
  // the opponent standing through all of `strike`.
  Object.assign(fight().A, { hp: 1, def: 1 })
  Object.assign(fight().B, { hp: 999, max: 999, atk: 99 })
  await strike(result)
  const { coins, arenaLiga, pets: after } = game.stored()
  expect([coins, arenaLiga!.ged, after[0].klv, after[0].kxp]).toEqual([4, { w: 0, l: 1 }, 8, 0])
  expect(after[0].lossStreak).toBe(1)
})

test('the widest wings have room on the field', async () => {
  await enterWith([pet('a', 'schlupfi', 'Lotta')], '[data-arena=ai]')
  const wings = () => root().querySelector('#arA-rig')!.getBoundingClientRect()
  // A newcomer hops in from 90 pixels further out, so its left edge may lie outside at first.
  // Waiting allows for that, and the width rules out a drawing that has no size yet.
  await game.until('both wings', () => wings().left >= 0 && wings().width > 150)
})

test('two people fight on one phone, and each plays a side', async () => {
  await enter('[data-arena=hot]', '[data-tile="0"]')
  const turns: string[] = []
  const seen = () => turns.includes('A') && turns.includes('B')
  while (!seen()) {
    // Both are read before the press, because the turn passes on afterwards; the rising count of
    // actions tells that the move went through.
    const { turn, actions } = fight()
    await game.press(READY)
    await game.until('the next turn', () => fight().actions > actions)
    turns.push(turn)
  }
  // The second player wins: both sit here, so somebody has won, and only the family's pet has lost
  Object.assign(fight().A, { hp: 1, def: 1 })
  Object.assign(fight().B, { hp: 999, max: 999, atk: 99 })
  // Either a result or a free button ends the wait, and the class tells which one came. Both sides
  // press whatever is ready, so only the changed numbers decide who wins.
  while (
    !(await game.until('a turn', () => result() || root().querySelector(READY)))?.matches('.game-result')
  )
    await game.press(`#gamedom ${READY}`)
  const card = result()!
  expect([card.querySelector('h2')!.textContent, card.matches('.win')]).toEqual(['Spieler 2 gewinnt!', true])
  // The card celebrates the second player, yet the family gets the same 4 coins and one loss as
  // after a lost fight against the computer.
  expect([game.stored().coins, game.stored().arenaLiga!.ged]).toEqual([4, { w: 0, l: 1 }])
})

test('in a team the next one comes in, and the fight goes on', async () => {
  await enter('[data-arena=team]', '[data-arena=ai]', '[data-tile="0"]')
  const [first, second] = fight().teamB!
  weaken(first)
  // Compares the object itself, not a name: the fight must bring in the very fighter that waited
  // in `teamB`.
  await strike(() => fight().B === second)
  // The data change at the end of the turn, but the screen tells the fall first and draws the
  // newcomer 700 ms later.
  await game.until(
    'the new one on the field',
    () => root().querySelector('.side-B b')?.textContent === second.name,
  )
  expect([fight().stage, result()]).toEqual(['fight', null])
})

test('who falls to poison beside its partner lies down asleep', async () => {
  await enter('[data-arena=boss]', '[data-tile="0"]')
  const partner = fight().teamA![1]
  // One point of health and running poison let the partner fall without being struck, and the
  // strong boss keeps the fight from ending with the first blow.
  Object.assign(partner, { hp: 1, status: [{ id: 'gift', dur: 3 }] })
  Object.assign(fight().B, { hp: 999, max: 999 })
  // Searched anew each time, because a redraw replaces the scene. A fighter without health is
  // drawn with the emotion `sleeping`, which changes its eyes.
  const eyes = () => root().querySelector('#arAoth-eyesg')!.innerHTML
  const awake = eyes()
  await game.press('#ar-moves [data-move=zahni1]')
  await game.until('its sleep', () => partner.hp === 0 && eyes() !== awake)
})

test('a blow that meets cover is heard as both', async () => {
  await enter('[data-arena=ai]')
  fight().A.fokus = 3
  Object.assign(fight().B, { el: 'welle', block: 0.45 })
  await game.press('#ar-moves [data-move=zahni1]')
  const heard = () => page().AU.graph004.events.map(({ key }) => key)
  // Both keys must be there, in whichever order. The one for cover carries `welle`, the element
  // given to the defender above.
  await game.until(
    'the blow',
    () => heard().includes('c:block:welle:0') && heard().includes('c:critical:glut:0'),
  )
})

test('nobody does what it can not do, and effects end with their run', async () => {
  await enter('[data-arena=ai]')
  const { GAMEIMPL, Games, PetCombatPresentation044: effects } = page()
  const { cur: run } = Games
  fight().A.cd.zahni2 = 2
  // In turn: a move that still has to cool down, one of another species, a name that plain objects
  // inherit, and none at all. The third would be found by a bare lookup in an object.
  for (const move of ['zahni2', 'mopsi1', 'constructor', '']) {
    expect(GAMEIMPL.arena.doMove(run, root(), move)).toBe(false)
  }
  expect(effects.resolve({ owner: run })).toBe(false)
  const action = { owner: run, dom: root(), actor: 'arA', target: 'arB', moveId: 'zahni1' }
  // A second `begin` takes the place of the first: the numbers go on to 2, but only one element is
  // left in the page.
  expect([effects.begin(action), effects.begin(action)]).toEqual([1, 2])
  expect(root().querySelectorAll('[data-combat044]')).toHaveLength(1)
  expect(effects.resolve({ owner: run, kind: 'hit', hits: 9 })).toBe(true)
  await game.press('#g-pause')
  expect(effects.diagnostics().active).toBe(0)
})

test('whoever is too ill for a team says so', async () => {
  await game.enter({ mode: 'standard', pets: [pets[0], { ...pets[1], sick: true }] })
  await game.tap('#nav-games')
  await game.tap('#gamestabs [data-tab=vs]')
  // `enterWith` would not do here, as it waits for a fight and this one cannot begin.
  for (const button of ['[data-game=arena]', '#g-start', '[data-arena=boss]']) await game.press(button)
  const tile = await game.shown<HTMLButtonElement>('[data-tile="0"]')
  expect([tile.disabled, tile.textContent]).toEqual([true, expect.stringContaining('Ich brauche Medizin')])
})
