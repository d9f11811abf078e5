/*
 * Shows the last move of a ranked fight in the real page inside a frame, while the server's rules
 * are called directly to make the states before and after it. lastMove() opens the page, starts a
 * link on the earlier state and hands back a transport that merely notes what it is told. The
 * tests then feed snapshots to the link, as the server would, and compare the notes or what the
 * page shows.
 */
import { expect, test } from 'vitest'
import { newFight, playMove } from '../../../host/server/ranked'
import type { PlainMap } from '../../core/numbers'
import type { GameRun } from '../../games/run'
import { testGame, wait } from '../../surfaces/test-game'
import type { MatchLink, MatchSnapshot } from './links'
import type { RankedArenaLink } from './ranked-arena'

interface Page {
  Games: { cur: GameRun | null }
  UI: { dlg(options: { title: string }): void }
  /**
   * What the frame's own JSON parses belongs to the frame's realm, like data the page has received
   * itself.
   */
  JSON: typeof JSON
  PetRankedArenaLink04: typeof RankedArenaLink
}

const game = testGame()
const page = () => game.frame.contentWindow as unknown as Page

const PET = { species: 'mopsi', klv: 5, bondLvl: 1, tal: { atk: 3, def: 3, spd: 3 } }
const looks = (name: string) => ({ name, stage: 'adult', acc: [], gold: false, form: null })
const LIMIT = 29

/** A ranked fight whose next move is the last one. */
async function lastMove() {
  await game.enter({ pets: [{ id: 'a', species: 'mopsi', stage: 'adult', ene: 100 }] }, '/phone.html')
  await game.until('the way online', () => page().PetRankedArenaLink04)
  const roster = ['Lotta', 'Otto'].map(name => ({
    nickname: name,
    petId: 'a',
    pet: { ...PET, appearance: looks(name) },
  }))
  const before = { ...newFight(roster.map(({ pet }) => pet)), actions: LIMIT }
  // The server needn't say what pets look like: the seats do
  for (const side of ['A', 'B'] as const) {
    const fighter = (before as PlainMap)[side] as PlainMap
    // dress() lays the state's fields over those of the seat, so anything left here would hide
    // what the roster says.
    for (const field of ['name', 'stage', 'acc', 'gold', 'klv']) delete fighter[field]
  }
  // Made from the stripped state. Its revision directly follows the one the link starts with, so
  // the move is replayed; a gap would make the link jump to the state at once.
  const after = playMove(before, 0, { revision: 0, move: 'sammeln' })
  const said: string[] = []
  // Answering true tells the link that the message went out. After a false, resuming would show
  // the lost line instead.
  const say = (word: string) => () => {
    said.push(word)
    return true
  }
  const transport = { epoch: 'e', viewReady: say('ready'), pause: say('pause'), resume: say('resume') }
  const link: MatchLink = new (page().PetRankedArenaLink04)(transport as never, {
    valid: () => true,
    onResult: () => void said.push('result'),
    openPanel() {},
    failed: () => void said.push('failed'),
  })
  // Any reason given makes the snapshot a paused one. Each call yields a fresh copy, so no two
  // snapshots share objects.
  const tell = (state: PlainMap, pauseReason = '') => {
    const snapshot = {
      execution: 'ranked-arena-04-v1',
      status: 'active',
      mode: 'arena',
      matchId: 'm',
      seat: 0,
    }
    const paused = pauseReason !== ''
    const all = { ...snapshot, difficulty: 'standard', roster, state, paused, pauseReason }
    return page().JSON.parse(JSON.stringify(all)) as MatchSnapshot
  }
  // What has come up below the panel doesn't lie over the fight
  page().UI.dlg({ title: 'Hallo' })
  link.start(tell(before))
  expect(game.page().querySelector('#ovl.on')).toBe(null)
  // Side A is seat 0. The link compares this with the winner of the last state it has shown and
  // refuses the result if they differ.
  const winner = after.winner === 'A' ? 0 : 1
  const proposal = { matchId: 'm', game: 'arena', winner, score: 30, scores: [30, 30], resultHash: 'h' }
  return { link, said, before, after, tell, proposal, transport }
}

test('a ranked fight ends with its card, though it was paused and the line was lost after the last move', async () => {
  const { link, said, after, tell, proposal } = await lastMove()
  expect(game.page().querySelector('#g-extra')?.getAttribute('aria-label')).toBe('Feste Kampfwerte')
  expect(game.page().querySelector('#gamedom')?.textContent).toMatch(/Otto.*Lotta/s)
  link.control(tell(after))
  const result = { execution: 'ranked-arena-04-v1', relayResult: { family: 'legacy', proposal } }
  // False means kept but not yet due, as the move is still being shown. From here on the link is
  // alone, so the lost line changes nothing and the player can resume without the server.
  expect(link.acceptResult?.(page().JSON.parse(JSON.stringify(result)))).toBe(false)
  link.connectionLost()
  await game.tap('#g-pause')
  await wait(100)
  expect(page().Games.cur?.state).toBe('paused')
  await game.tap('#g-resume')
  await game.until('the end of the fight', () => said.includes('result'))
  link.approve(proposal, { coins: 8 })
  expect((await game.shown('#gamearea > .game-result')).textContent).toContain('+8')
})

test('a fight that cannot be shown says so once, and asks for nothing more', async () => {
  const { link, said, after, tell } = await lastMove()
  const bent = structuredClone(after)
  ;(bent.lastEvent as PlainMap).randomTape = [{ site: 'arena.charm', value: 0.5 }]
  // The tape doesn't fit the move, which replayMove() finds out before anything is shown. The link
  // is stuck from then on: later snapshots are accepted without effect, and a lost line no longer
  // makes it ask how the fight stands.
  expect(() => link.control(tell(bent))).toThrow('RANKED_RANDOM')
  link.connectionLost()
  expect(link.control(tell(bent))).toBe(true)
  link.connectionLost()
  expect(said).toEqual(['ready'])
})

test('a pause holds, though a move of the partner was on its way, and its player can go on', async () => {
  const { link, said, before, tell } = await lastMove()
  const resume = () => game.page().querySelector<HTMLButtonElement>('#g-resume')
  await game.tap('#g-pause')
  // This snapshot isn't paused, yet it must not start the countdown: the player's own pause
  // outweighs it until the player resumes.
  link.control(tell(before))
  expect([page().Games.cur?._resumeTimer003, resume()?.disabled]).toEqual([0, false])
  link.control(tell(before, 'player'))
  expect(resume()?.disabled).toBe(false)
  // The tap only sends the wish to go on. The countdown starts with the next snapshot that isn't
  // paused, and that start isn't reported as a second resume.
  await game.tap('#g-resume')
  link.control(tell(before))
  await game.until('the fight', () => page().Games.cur?.state === 'play')
  expect(said).toEqual(['ready', 'pause', 'resume'])
})

test('a server that still waits for the view hears of it again, once on each line', async () => {
  const { link, said, before, tell, transport } = await lastMove()
  link.control(tell(before, 'view'))
  expect(said).toEqual(['ready'])
  // A new epoch stands for a new line. The first snapshot on it makes the link report again, and
  // the second finds the line already noted.
  transport.epoch = 'f'
  for (let i = 0; i < 2; i++) link.control(tell(before, 'view'))
  expect(said).toEqual(['ready', 'ready'])
})
