/*
 * Checks the rules of the chain without a page: whose turn it is, which stars are refused, and
 * when each one shines. Time is passed in by hand, so nothing waits.
 */
import { expect, test } from 'vitest'
import { beginShow, gapOf, moveShow, newChain, pressStar } from './star-chain-rules'

test('the chain passes from one to the other until a wrong star', () => {
  const chain = newChain()
  const add = (tone: number) => {
    expect(pressStar(chain, tone)).toBe('added')
    beginShow(chain)
    expect(pressStar(chain, tone)).toBe(false)
    // The lead of 600 ms plus one gap per star is just enough to reach the input phase.
    moveShow(chain, 600 + chain.seq.length * gapOf(chain.seq.length))
  }
  add(2)
  expect([chain.phase, chain.turn]).toEqual(['input', 1])
  for (const nothing of [4, -1, 1.5, Number.NaN]) expect(pressStar(chain, nothing)).toBe(false)
  expect(pressStar(chain, 2)).toBe('whole')
  expect([chain.phase, chain.turn]).toEqual(['add', 1])
  add(0)
  expect([chain.phase, chain.turn, chain.seq]).toEqual(['input', 0, [2, 0]])
  expect([pressStar(chain, 2), pressStar(chain, 3), pressStar(chain, 0)]).toEqual(['right', 'wrong', false])
  expect([chain.phase, chain.seq.length]).toEqual(['over', 2])
})

test('each star shines for the first part of its time', () => {
  const chain = { ...newChain(), seq: [3, 3, 1] }
  beginShow(chain)
  // The steps add up: 601 ms is 1 ms into the first star, 941 ms is 341 and past its 330 bright
  // ones, and 2261 ms lies beyond all three gaps of 550.
  const lit = [599, 2, 300, 40, 200, 20, 540, 560].map(ms => {
    moveShow(chain, ms)
    return chain.lit
  })
  expect(lit).toEqual([-1, 3, 3, -1, -1, 3, 1, -1])
  expect(chain.phase).toBe('input')
  expect([5, 6, 14, 15, 40].map(length => gapOf(length))).toEqual([550, 520, 280, 260, 260])
})
