/*
 * Plays the room games and the snake without a screen: a match is created from seed 1, changed by
 * hand where a test needs a certain position, and moved on by `tick`. As the rules draw their
 * chance from the seed, positions, speeds and points can be expected as exact numbers. The table
 * at the start holds what the games have in common, how they refuse input and stand still once
 * over. The groups after it take one game each, and their small helpers write into the state so
 * that a single tick brings about the case in question.
 */
import { describe, expect, test } from 'vitest'
import { pfotenschlange, type SnakeState } from '../solo/snake-rules'
import { type BombState, bombengarten, CUSHION, cell, FLOOR } from './bomb-garden-rules'
import { rng } from './kernel'
import { type FlitzState, pfotenflitz, TRACKS } from './paw-dash-rules'
import { petpong } from './pong-rules'

const FRAME = 1 / 60

/**
 * Rounds to whole frames, so 2.9 seconds are 174 ticks. The state is changed in place and handed
 * back only for convenience.
 */
function run<S>(game: { tick(s: S, dt: number): void }, s: S, seconds: number): S {
  for (let i = 0; i < Math.round(seconds * 60); i++) game.tick(s, FRAME)
  return s
}

test('the generator repeats itself, and a seed of 0 counts as 1', () => {
  const next = rng(1)
  // Multiplying by a power of two loses nothing, so the fractions can be compared as exact whole
  // numbers.
  expect([next(), next(), next()].map(r => r * 2 ** 32)).toEqual([270369, 67634689, 2647435461])
  expect(rng(0)()).toBe(rng(1)())
})

describe('every game', () => {
  // Each row holds the game, a count it accepts, counts it refuses, the error for these, and an
  // action it accepts. The snake names no refused counts, so nothing is expected of it there.
  const games = [
    [petpong, 2, [1, 3], 'pong_requires_two', { kind: 'paddle', y: 0.3 }],
    [bombengarten, 2, [1, 5], 'player_count', { kind: 'move', dir: 1 }],
    [bombengarten, 4, [0, 2.5], 'player_count', { kind: 'bomb' }],
    [pfotenflitz, 3, [1, 5], 'player_count', { kind: 'duck', down: true }],
    [pfotenflitz, 2, [1, 5], 'player_count', { kind: 'jump' }],
    [pfotenschlange, 1, [], '', { kind: 'move', dir: 0 }],
  ] as const

  test.each(games)('$0.create refuses counts and odd actions (%#)', (game, n, refused, code, action) => {
    for (const count of refused) expect(() => game.create(count, 1)).toThrow(code)
    const s = game.create(n, 1)
    // The projection for seat 0 serves as the picture of the untouched state; after the refusals
    // the state must still equal it.
    const before = game.project(s as never, 0)
    const input = (seat: number, given: unknown) => game.input(s as never, seat, given)
    // Some are no plain object, some have a key too many or a wrong one, some a value out of range
    // or of the wrong type. `constructor` is a name that plain objects inherit, so a bare lookup
    // by `kind` would find something.
    const odd = [
      null,
      7,
      'jump',
      [action],
      {},
      { ...action, extra: 1 },
      { kind: action.kind, other: 1 },
      { kind: 'move', dir: 4 },
      { kind: 'move', dir: '1' },
      { kind: 'paddle', y: 1.2 },
      { kind: 'paddle', y: -0.1 },
      { kind: 'paddle', y: '0.5' },
      { kind: 'duck', down: 1 },
      { kind: 'constructor' },
    ]
    for (const given of odd) expect(input(0, given), JSON.stringify(given)).toBe(false)
    // The seats just below and just above the range, and one between two seats. The action itself
    // is good, so only the seat can be the reason for the refusal.
    if (n > 1) for (const seat of [-1, n, 0.5]) expect(input(seat, action)).toBe(false)
    expect(s).toEqual(before)
    expect(input(0, action)).toBe(true)
    // From here on even the action that just counted is refused, and a tick of a whole second
    // changes nothing.
    s.over = true
    const end = game.project(s as never, 0)
    expect(input(0, action)).toBe(false)
    game.tick(s as never, 1)
    expect(s).toEqual(end)
  })
})

describe('Pet Pong', () => {
  test('paddles follow their targets while the served ball waits', () => {
    const s = petpong.create(2, 1)
    expect(s.ball.motif).toBe(0)
    petpong.input(s, 0, { kind: 'paddle', y: 0 })
    petpong.input(s, 1, { kind: 'paddle', y: 1 })
    // The serve comes between 2.9 and 3.1 seconds. Until then the ball rests in the middle, while
    // the targets 0 and 1 bring the paddles no nearer to the edges than 0.12.
    run(petpong, s, 2.9)
    expect(s.players.map(({ y }) => y)).toEqual([0.12, 0.88])
    expect(s.ball).toMatchObject({ x: 0.5, y: 0.5 })
    run(petpong, s, 0.2)
    expect(s.ball.x).toBeGreaterThan(0.5)
  })

  test('a ball met dead centre leaves at a slant and a little faster, never above 0.95', () => {
    const s = petpong.create(2, 1)
    // Puts the ball just before the right paddle, flying level at its middle, and gives its speed
    // after the hit. With `vy` 0 before, whatever slant it has comes from the paddle.
    const meet = (vx: number) => {
      Object.assign(s, { serve: 0 })
      Object.assign(s.ball, { x: 0.896, y: 0.5, vx, vy: 0 })
      petpong.tick(s, 0.004)
      return Math.hypot(s.ball.vx, s.ball.vy)
    }
    // A hit makes the ball 5.5 percent faster: 0.5 becomes 0.5275. From 0.94 it would be 0.9917,
    // so there the limit of 0.95 holds.
    expect(meet(0.5)).toBeCloseTo(0.5275, 12)
    expect(s.ball.vx).toBeLessThan(0)
    expect(s.ball.vy).toBeCloseTo(0.22 * 0.5275 * 0.72, 12)
    expect(meet(0.94)).toBeCloseTo(0.95, 12)
  })

  test('the ball is served to who scored, down and up by turns, until the seventh goal', () => {
    const s = petpong.create(2, 1)
    // Sets the ball beyond an edge and gives the velocity of the next serve. Clearing `serve`
    // skips the wait that a goal brings, so goals can follow each other at once.
    const goal = (x: number) => {
      s.serve = 0
      Object.assign(s.ball, { x, y: 0.3 })
      petpong.tick(s, 0.001)
      return [s.ball.vx, s.ball.vy]
    }
    // Past the right edge seat 0 scores, and the ball flies left, towards it.
    expect(goal(1.2)).toEqual([-0.42, 0.21])
    expect(goal(-0.2)).toEqual([0.42, -0.21])
    // With the first one, these make seven goals for seat 0 against one. A goal is worth four
    // points, hence 28 and 4.
    for (let i = 0; i < 6; i++) goal(1.2)
    expect(s).toMatchObject({ over: true, winner: 0 })
    expect([0, 1].map(seat => petpong.score(s, seat))).toEqual([28, 4])
  })
})

describe('Plush Bomb Garden', () => {
  /** A garden without cushions, but for those that a test puts there. */
  function bare(n = 2): BombState {
    const s = bombengarten.create(n, 1)
    // Only cushions become floor; the other cells stay as the garden has them.
    s.board = s.board.map(there => (there === CUSHION ? FLOOR : there))
    return s
  }

  test.each([
    [0, 46],
    [1, 54],
    [2, 39],
  ])('garden %i has %i cushions with seed 1, none near a corner', (variant, cushions) => {
    const { board } = bombengarten.create(2, 1, variant)
    expect(board.filter(there => there === CUSHION)).toHaveLength(cushions)
    // Cells in the corners and right beside them, where pets need room for their first steps.
    for (const [x, y] of [
      [1, 1],
      [2, 1],
      [11, 8],
      [10, 1],
      [1, 8],
    ])
      expect(board[cell(x, y)]).toBe(FLOOR)
  })

  test('a pet walks cell by cell, and a step that fails costs the same time', () => {
    const s = bare()
    bombengarten.input(s, 0, { kind: 'move', dir: 1 })
    // The direction is given once and stays in force: 24 frames lead from column 1 to column 4.
    run(bombengarten, s, 0.4)
    expect(s.players[0]).toMatchObject({ x: 4, y: 1 })
    // Up from row 1 there is no way. The pet stays where it is, but `nextMove` is put off as after
    // a real step, so pushing against a wall saves up no time.
    bombengarten.input(s, 0, { kind: 'move', dir: 0 })
    run(bombengarten, s, 0.2)
    expect(s.players[0]).toMatchObject({ x: 4, y: 1 })
    expect(s.players[0].nextMove).toBeGreaterThan(s.time)
  })

  test('one bomb a pet and a cell; its blast breaks the first cushion of each way', () => {
    const s = bare()
    s.board[cell(2, 1)] = CUSHION
    s.board[cell(3, 1)] = CUSHION
    expect(bombengarten.input(s, 0, { kind: 'bomb' })).toBe(true)
    expect(bombengarten.input(s, 0, { kind: 'bomb' })).toBe(false)
    // The first refusal came from the capacity of one bomb. With room for two, it is the bomb
    // already lying in this cell that forbids another.
    s.players[0].capacity = 2
    expect(bombengarten.input(s, 0, { kind: 'bomb' })).toBe(false)
    // Takes the pet out of reach of its own bomb, which goes off within the next 2.1 seconds.
    s.players[0].x = 9
    run(bombengarten, s, 2.1)
    expect([2, 3].map(x => s.board[cell(x, 1)])).toEqual([FLOOR, CUSHION])
    // Downwards the blast goes its full two cells. To the right it ends at the cushion in column
    // 2, which shields the one in column 3, and to the left and upwards it gets nowhere.
    expect(s.flames.map(({ x, y }) => [x, y])).toEqual([
      [1, 1],
      [2, 1],
      [1, 2],
      [1, 3],
    ])
  })

  test('a blast sets off the bombs it reaches, and whoever walks into the flames is out', () => {
    const s = bare(3)
    Object.assign(s.players[0], { x: 5, y: 5 })
    s.nextId = 2
    // Only the first bomb is due within one frame. It reaches column 3, and the second, otherwise
    // due at 9 seconds, then carries the flames on to column 5.
    s.bombs = [
      { id: 1, x: 1, y: 1, owner: 0, range: 2, at: 0.01 },
      { id: 2, x: 3, y: 1, owner: 1, range: 2, at: 9 },
    ]
    bombengarten.tick(s, FRAME)
    expect(s.bombs).toEqual([])
    expect(s.flames.some(({ x }) => x === 5)).toBe(true)
    // One step up leads from row 2 into the flames in row 1, and the same tick puts the pet out.
    // Two others remain, so the match goes on.
    Object.assign(s.players[0], { x: 5, y: 2, dir: 0 })
    bombengarten.tick(s, FRAME)
    expect(s.players[0]).toMatchObject({ y: 1, alive: false })
    expect(s.over).toBe(false)
  })

  test('power-ups are found under cushions and help at once', () => {
    const s = bare()
    s.powerups = [{ x: 2, y: 1, kind: 'range' }]
    bombengarten.input(s, 0, { kind: 'move', dir: 1 })
    bombengarten.tick(s, FRAME)
    // The very first tick makes the step to the cell at (2, 1), and the range grows from 2 to 3 in
    // it.
    expect(s.players[0].range).toBe(3)
    expect(s.powerups).toEqual([])
  })

  test('the garden closes ring by ring and leaves nobody after 144 seconds', () => {
    const s = bare()
    // Both stand far enough inside to outlast four rings. The last closing takes them in the same
    // tick, which leaves no winner.
    Object.assign(s.players[0], { x: 5, y: 5 })
    Object.assign(s.players[1], { x: 7, y: 5 })
    run(bombengarten, s, 143.9)
    expect(s).toMatchObject({ ring: 4, over: false })
    run(bombengarten, s, 0.2)
    expect(s).toMatchObject({ over: true, winner: null })
  })

  test('the last one standing after a minute has 20 points, the others 12', () => {
    const s = bare()
    // The minute is set rather than played. The points show that being last is worth 8 more than
    // the others have.
    s.time = 60
    s.players[1].alive = false
    bombengarten.tick(s, FRAME)
    expect([0, 1].map(seat => bombengarten.score(s, seat))).toEqual([20, 12])
  })
})

describe('Paw Dash', () => {
  /** Runs until the given place and does one thing there. */
  function at(s: FlitzState, x: number, action: unknown): void {
    // A tick moves both pets, so player 1 runs along while only player 0 is watched. The loop
    // relies on player 0 getting ahead.
    while (s.players[0].x < x) pfotenflitz.tick(s, FRAME)
    pfotenflitz.input(s, 0, action)
  }

  test('a log is jumped, an arch ducked; who is caught stands and starts behind it', () => {
    const s = pfotenflitz.create(2, 1)
    at(s, 285, { kind: 'jump' })
    expect(pfotenflitz.input(s, 1, { kind: 'jump' })).toBe(true)
    // Takes the jump away again after it was accepted, so player 1 runs into the log.
    s.players[1].vy = 0
    at(s, 500, { kind: 'duck', down: true })
    expect(pfotenflitz.input(s, 0, { kind: 'jump' })).toBe(false)
    at(s, 640, { kind: 'duck', down: false })
    expect(s.players[0].hits).toBe(0)
    expect(s.players[1].hits).toBeGreaterThan(0)
    // A pet runs 155 metres a second, so being caught has cost more than a second.
    expect(s.players[1].x).toBeLessThan(s.players[0].x - 155)
  })

  test('a hit never throws a pet behind its checkpoint, and it runs through what caught it', () => {
    const s = pfotenflitz.create(2, 1)
    // The pet stands 10 metres past its checkpoint, less than a hit throws it back, so it lands on
    // 1400 exactly.
    Object.assign(s.players[0], { x: 1410, checkpoint: 1400 })
    run(pfotenflitz, s, 0.1)
    expect(s.players[0]).toMatchObject({ x: 1400, hits: 1, hitObstacle: 4 })
    // In these two seconds it gets going and passes obstacle 4 again without a second hit; -1 then
    // means that no obstacle is passed over any longer.
    run(pfotenflitz, s, 1.1 + 0.9)
    expect(s.players[0]).toMatchObject({ hits: 1, hitObstacle: -1 })
  })

  // The leads are 0.02 and 0.05 seconds of running, 3.1 and 7.75 metres. The smaller one counts as
  // a draw.
  test.each([
    [0.02 * 155, null],
    [0.05 * 155, 0],
  ])('%f metres ahead at the finish', (lead, winner) => {
    const s = pfotenflitz.create(2, 1)
    const { length } = TRACKS[0]
    s.players[0].x = length - 1
    s.players[1].x = length - 1 - lead
    run(pfotenflitz, s, 0.1)
    // The last metre takes about 0.0065 seconds, less than a frame of 0.0167. The time is that of
    // crossing the line, not of the frame's end, or close finishes couldn't be told apart.
    expect(s.players[0].finished).toBeCloseTo(1 / 155, 12)
    expect(s).toMatchObject({ over: true, winner })
  })

  test('after three minutes without anyone at the finish nobody wins', () => {
    const s = pfotenflitz.create(2, 1)
    // One frame leads past 180 seconds.
    s.time = 179.99
    Object.assign(s.players[0], { x: 1300, hits: 4 })
    pfotenflitz.tick(s, FRAME)
    expect(s).toMatchObject({ over: true, winner: null })
    expect([0, 1].map(seat => pfotenflitz.score(s, seat))).toEqual([6, 1])
  })
})

describe('Paw Snake', () => {
  const steer = (s: SnakeState, dir: number) => pfotenschlange.input(s, 0, { kind: 'move', dir })
  /** Goes exactly one cell. */
  function step(s: SnakeState): void {
    s.started = true
    s.acc = 0
    // The pace grows with the score, so the time for one cell is worked out anew. The tiny extra
    // keeps rounding from falling just short of the step, and `acc` starts at 0 so that no rest
    // adds a second one.
    pfotenschlange.tick(s, 1 / (s.rate + s.score * 0.1) + 1e-9)
  }

  test('it waits for the first turn, takes one turn a step and never turns back', () => {
    const s = pfotenschlange.create(1, 1)
    expect(s).toMatchObject({ food: [13, 4], foodKind: 'strawberry' })
    run(pfotenschlange, s, 5)
    expect(s.time).toBe(0)
    // The snake heads right, so left is refused as turning back. Up is taken, and right then comes
    // too late, as this step has its turn. The head goes from (9, 10) to (9, 9).
    expect([steer(s, 3), steer(s, 0), steer(s, 1)]).toEqual([false, true, false])
    step(s)
    expect(s.body[0]).toEqual([9, 9])
  })

  test('it may follow its own tail, but not while it grows', () => {
    // The head at (5, 5) goes down to (5, 6), where the tail lies. The tail leaves in the same
    // step, so the cell is free; with food there the snake grows, the tail stays, and the head
    // hits it.
    const coil = (): SnakeState => ({
      ...pfotenschlange.create(1, 1),
      body: [
        [5, 5],
        [6, 5],
        [6, 6],
        [5, 6],
      ],
      dir: 2,
    })
    const follows = coil()
    step(follows)
    expect(follows.over).toBe(false)
    const grows = { ...coil(), food: [5, 6] as [number, number] }
    step(grows)
    expect(grows).toMatchObject({ over: true, winner: null })
  })

  test('gold comes after two fruits, off the snake and its food, and is gone after eight seconds', () => {
    const s = pfotenschlange.create(1, 1)
    // The food lies right before the head at (9, 10), so this step eats the second fruit and
    // brings the gold.
    Object.assign(s, { score: 1, food: [10, 10] })
    step(s)
    expect(s).toMatchObject({ score: 2, nextGold: 6 })
    const [x, y] = s.bonus!.cell
    expect(s.bonus!.cell).not.toEqual(s.food)
    expect(Math.abs(x - 10) + Math.abs(y - 10)).toBeGreaterThanOrEqual(5)
    // Gold lies in the next cell but has only 0.01 seconds left, less than a step takes. The copy
    // finds it gone on arrival; the original, set back by a second, still gets it. The copy must
    // be deep, as a step may change the body in place.
    s.time = s.bonus!.until - 0.01
    s.bonus!.cell = [11, 10]
    const late = structuredClone(s)
    step(late)
    expect(late).toMatchObject({ bonus: null, goldCount: 0 })
    s.time -= 1
    step(s)
    expect(s).toMatchObject({ goldCount: 1, lastPickup: { id: 2, kind: 'gold' } })
  })

  test('a full garden is a win', () => {
    const s = pfotenschlange.create(1, 1)
    const rows = Array.from({ length: 20 }, (_, y) => Array.from({ length: 20 }, (_, x) => [x, y]))
    // Every other row is turned round, so that neighbours in the path are neighbours in the
    // garden. The body fills 399 cells with its head at (1, 0), and the last fruit lies to its
    // left.
    const path = rows.flatMap((row, y) => (y % 2 ? row.reverse() : row)) as [number, number][]
    Object.assign(s, { body: path.slice(1), food: path[0], dir: 3 })
    step(s)
    expect(s).toMatchObject({ over: true, winner: 0, food: null })
  })
})
