/*
 * Works out a match's result from the packets that phones send each other. overhear looks up a
 * handler by match family and packet type, the handler notes proposals and acknowledgements in
 * match.said, and agreedOn then tells whether enough seats stand by them. Seat 0 proposes and the
 * other seats acknowledge.
 */
import { isFiniteNumber, isPlainMap, own, type PlainMap } from '../../src/core/numbers'
import { envelopeHash } from '../../src/multi/live/session'
import type { Match, Proposal, SeatResult } from './records'

export type Agreed = { family: 'legacy'; proposal: Proposal } | { family: 'room007'; results: SeatResult[] }

type Hear = (match: Match, payload: PlainMap, from: number, to: number) => void

/**
 * Null is allowed as well as a seat number: with two seats that means null, 0 or 1.
 */
const isWinner = (value: unknown, seats: number) =>
  value === null || (Number.isInteger(value) && Number(value) >= 0 && Number(value) < seats)

function acknowledge({ said }: Match, from: number): void {
  // agreedOn counts this list, so a seat that repeats itself may be in it only once.
  if (!said.acks.includes(from)) said.acks.push(from)
}

/** What phones tell each other at the end; the server overhears it and believes nobody alone. */
const HEARD: Record<Match['family'], Record<string, Hear>> = {
  legacy: {
    'game-result'({ said, mode, seats }, payload, from) {
      // The hash covers the payload without the hash itself, so it has to come off first.
      const { resultHash, ...result } = payload
      const isSound =
        result.game === mode &&
        isWinner(result.winner, seats.length) &&
        isFiniteNumber(result.score) &&
        resultHash === envelopeHash(result)
      // After the first acknowledgement the proposal is fixed; otherwise seat 0 could exchange
      // what the other one agreed to.
      if (from === 0 && isSound && !said.acks.length) said.proposal = payload as Proposal
    },
    'game-result-commit-ack'(match, { resultHash }, from) {
      if (from === 1 && resultHash === match.said.proposal?.resultHash) acknowledge(match, from)
    },
  },
  room007: {
    result({ id, said, mode, seats }, payload, from, to) {
      const isSound =
        payload.game === mode && isWinner(payload.winner, seats.length) && isFiniteNumber(payload.score)
      // In match "m1" a receipt has to begin with "m1:", which keeps out results of other matches.
      const isOurs = String(payload.receipt).startsWith(`${id}:`)
      // Filed under the seat it was sent to, and fixed for that seat once it has acknowledged.
      if (from === 0 && isSound && isOurs && !said.acks.includes(to)) said.results[to] = payload as SeatResult
    },
    'result-ack'(match, { receipt }, from) {
      if (from > 0 && receipt === match.said.results[from]?.receipt) acknowledge(match, from)
    },
  },
  ranked04: {},
}

/** Listens to a relayed packet; answers the result once all seats have agreed on it. */
export function overhear(match: Match, from: number, to: number, body: unknown): Agreed | null {
  if (!isPlainMap(body) || !isPlainMap(body.payload)) return null
  own(HEARD[match.family], body.type)?.(match, body.payload, from, to)
  // Four seats need three acknowledgements. Once agreed, later packets return the result again as
  // long as said stays the same, so a caller must be ready for repeats.
  return agreedOn(match, match.seats.length - 1)
}

/** The result that the host and at least so many others stand by. */
export function agreedOn({ family, said, seats }: Match, others: number): Agreed | null {
  if (said.acks.length < others) return null
  if (family === 'legacy' && said.proposal) return { family, proposal: said.proposal }
  const all = seats.every((_seat, i) => said.results[i])
  return family === 'room007' && all ? { family, results: said.results } : null
}
