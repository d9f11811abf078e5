/*
 * Checks without a page who gets the point when presses from two phones arrive late or out of
 * order. The meet function plays one round with a press from each side and returns both scores;
 * the table feeds it the cases. The last test goes through a round in which no second press comes.
 */
import { expect, test } from 'vitest'
import { type BoopDuel, decide, LATEST, takePress } from './boop-duel-rules'

const shown = (): BoopDuel => ({ round: 3, s1: 0, s2: 0, phase: 'go', target: 1, shownAt: 1000 })

/** A press of the right colour, so long after each phone has shown it; the partner's is heard `late` milliseconds later. */
function meet(own: number, partner: number, late: number, colour = 1): [number, number] {
  // The colour appears at 1000, so a press made 360 milliseconds later and heard at once arrives
  // at 1360.
  const data = shown()
  const mine = () => takePress(data, 1, { kind: 'press', color: 1, after: own }, 1000 + own, true)
  const theirs = () =>
    takePress(
      data,
      2,
      { kind: 'press', color: colour, round: 3, after: partner },
      1000 + partner + late,
      true,
    )
  // The rules must hear the presses in order of arrival, not of pressing. With own 360, partner
  // 300 and late 200 the partner is heard at 500, so mine is kept as first and then loses to the
  // quicker 300.
  for (const press of own < partner + late ? [mine, theirs] : [theirs, mine]) press()
  return [data.s1, data.s2]
}

test.each<
  [what: string, points: [number, number], own: number, partner: number, late: number, colour?: number]
>([
  ['who was quicker wins, however late it is heard', [0, 1], 360, 300, 200],
  ['also the player whose press is there at once', [1, 0], 300, 360, 200],
  ['a wrong colour gives the point away', [1, 0], 360, 300, 200, 2],
  ['a press before the colour was there does so too', [1, 0], 360, -1, 200],
  ['nobody is believed who claims to have been much quicker than can be', [1, 0], 300, 1, LATEST + 700],
])('on two phones %s', (_what, points, own, partner, late, colour) => {
  // In the last case the partner claims 1 but is heard after 1101 milliseconds. At most 400 are
  // granted, so the claim is raised to 701 and the own 300 wins.
  expect(meet(own, partner, late, colour)).toEqual(points)
})

test('a press without a rival counts once the partner must have been heard, and one of an earlier round never', () => {
  const data = shown()
  expect(takePress(data, 2, { kind: 'press', color: 1, round: 2, after: 250 }, 1500, true)).toBe(false)
  takePress(data, 1, { kind: 'press', color: 1 }, 1300, true)
  // The list is filled from left to right, so points and phase are read before the second press of
  // player 1 is tried and refused.
  expect([data.s1, data.phase, takePress(data, 1, { kind: 'press', color: 2 }, 1310, true)]).toEqual([
    0,
    'go',
    false,
  ])
  // Takes the place of the timer that decides for the kept press when no rival is heard in time.
  decide(data, data.first!)
  expect([data.s1, data.phase, data.pressed?.isRight]).toEqual([1, 'cool', true])
})
