/*
 * Leads a match from the offer to its end. openMatch sets up seats and state, matchFrame carries
 * out what phones send, and tickMatches decides what depends on time. The status goes from offered
 * over countdown to active and then to ended or aborted; each change sets since anew, and the
 * limits for ready, countdown and forgetting are measured from it. Every ending passes through
 * end, whether by agreement or abort. A phone has to join before its other frames count.
 */
import { randomHex, uuid } from '../../src/core/ids'
import { own, type PlainMap } from '../../src/core/numbers'
import { type Agreed, agreedOn, overhear } from './agreement'
import { award } from './awards'
import type { Ground } from './ground'
import type { Line } from './lines'
import { isOver, matchOf } from './look-up'
import { lineOf, pauseOf, tellMatch } from './match-views'
import { isRoomGame } from './offer'
import { endOfFight, newFight, playMove } from './ranked'
import type { Match, Player, Seat, Wish } from './records'
import { refuse } from './refusal'
import { player, type Room } from './routes'

const READY_WITHIN = 45_000
const COUNTDOWN = 3_000
const BACK_WITHIN = 60_000
/**
 * Counted from the end of the match: for an hour it can still be looked up, then a tick deletes
 * it.
 */
const REMEMBERED = 3_600_000

const playersOf = ({ world }: Ground, { seats }: Match): Player[] =>
  seats.flatMap(({ playerId }) => world.players.get(playerId) ?? [])

/**
 * A level that is missing, zero or not a number counts as 1, so the mean stays a number.
 */
const levelOf = ({ entry: { pet } }: Seat) => Number(pet.klv) || 1

/** What the phones need to find each other over the server. */
function meeting(family: Match['family'], mode: string, variant: number, seats: Seat[]): PlainMap {
  if (family === 'ranked04') return newFight(seats.map(({ entry }) => entry.pet))
  if (family === 'room007') return { relay: { family } }
  // The rounded mean of all seats, used only for variant 1 of the arena: levels 5 and 8 give 6.5
  // and so 7.
  const level = Math.round(seats.reduce((sum, seat) => sum + levelOf(seat), 0) / seats.length)
  const equal = mode === 'arena' && variant === 1 ? { equalLevel: level } : {}
  return { relay: { family, sid: randomHex(12), nonce: randomHex(16), ...equal } }
}

/** Brings players together; the first has seat 0 and hosts. */
export function openMatch(server: Ground, mode: string, who: { player: Player; wish: Wish }[]): Match {
  // Variant and rank are taken from the first wish for everybody; from the others only the entry
  // is used.
  const [{ wish }] = who
  const seats = who.map(({ player, wish: { entry } }) => ({
    playerId: player.id,
    entry,
    epoch: '',
    ready: false,
    hasView: false,
    paused: '' as const,
    lostAt: 0,
  }))
  // Ranked is asked first, so a ranked match never becomes a relayed one, whatever the mode.
  const family = wish.ranked ? 'ranked04' : isRoomGame(mode) ? 'room007' : 'legacy'
  const match: Match = {
    id: uuid(),
    mode,
    variant: wish.variant,
    family,
    status: 'offered',
    since: server.now(),
    seats,
    state: meeting(family, mode, wish.variant, seats),
    said: { results: [], acks: [] },
    result: null,
  }
  server.world.matches.set(match.id, match)
  server.lines.notice(playersOf(server, match))
  return match
}

function end(server: Ground, match: Match, result: PlainMap): void {
  const { id: matchId, seats, family } = match
  // An aborted match is never rated, not even in the ranked family.
  match.status = result.aborted ? 'aborted' : 'ended'
  match.since = server.now()
  match.result = {
    ruleVersion: server.ruleVersion,
    execution: family === 'ranked04' ? 'ranked-arena-04-v1' : 'handset-relay-v1',
    rated: family === 'ranked04' && !result.aborted,
    ...result,
  }
  // Only phones that have joined get the result on their line; the notice goes to all players of
  // the match.
  for (const seat of seats) lineOf(server, seat)?.tell({ type: 'result', matchId, result: match.result })
  server.lines.notice(playersOf(server, match))
}

export const abort = (server: Ground, match: Match, reason: string) =>
  end(server, match, { aborted: true, reason, winner: null })

/** All stand by the same result: everybody gets a reward, and the match is over. */
function agree(server: Ground, match: Match, relayResult: Agreed): void {
  // In a room every seat hands in its own result. They agree by now, so the first speaks for all.
  const { winner } = relayResult.family === 'legacy' ? relayResult.proposal : relayResult.results[0]
  // Rewards are given before the match is marked as over.
  award(server, match, relayResult)
  end(server, match, { aborted: false, reason: 'finished', winner: winner ?? null, relayResult })
}

type Deed = (server: Ground, match: Match, seat: Seat, frame: PlainMap) => void

/** What a phone can say while it is in a match. */
const FRAMES: Record<string, Deed> = {
  ready(server, match, seat) {
    // The last seat to be ready starts the countdown. Said again later, it changes nothing,
    // because the status is no longer offered.
    seat.ready = true
    if (match.status !== 'offered' || !match.seats.every(({ ready }) => ready)) return
    match.status = 'countdown'
    match.since = server.now()
  },
  'view-ready'(_server, _match, seat) {
    seat.hasView = true
  },
  pause(_server, _match, seat, { reason }) {
    seat.paused = reason === 'background' ? 'background' : 'user'
  },
  resume(_server, _match, seat) {
    seat.paused = ''
  },
  // One seat that leaves ends the match for all, and without a winner.
  leave: (server, match) => abort(server, match, 'player_abort'),
  input(_server, match, seat, { action }) {
    // While the match waits for anyone, moves are refused and not stored for later.
    if (match.status !== 'active' || match.family !== 'ranked04' || pauseOf(match)) refuse('INPUT_INVALID')
    match.state = playMove(match.state, match.seats.indexOf(seat), action)
  },
}

function relay(server: Ground, match: Match, seat: Seat, { packets }: PlainMap): void {
  // Ranked matches take no packets from phones, since their moves are played on the server. Other
  // families may send one to four in a frame.
  if (match.family === 'ranked04' || !Array.isArray(packets) || !packets.length || packets.length > 4)
    refuse('RELAY_INVALID')
  const fromSeat = match.seats.indexOf(seat)
  for (const { to, body } of packets as { to: number; body: PlainMap }[]) {
    const other = match.seats[to] ?? refuse('RELAY_INVALID')
    const line = lineOf(server, other)
    // What a host says to itself is meant for the server alone
    if (other !== seat)
      line?.tell({ type: 'relay', matchId: match.id, connectionEpoch: line.epoch, fromSeat, body })
    // The packet is passed on first and then read for signs of agreement. Once all agree the match
    // is over, so the remaining packets of the frame are dropped.
    const agreed = overhear(match, fromSeat, to, body)
    if (agreed) {
      agree(server, match, agreed)
      return
    }
  }
}

export function matchFrame(server: Ground, line: Line, frame: PlainMap): void {
  const match = server.world.matches.get(String(frame.matchId))
  const seat = match?.seats.find(({ playerId }) => playerId === line.player.id)
  if (!match || !seat) refuse('MATCH_NOT_FOUND')
  if (isOver(match)) refuse('MATCH_ENDED')
  if (frame.type === 'join') {
    // Joining ties the seat to this line and lifts its own pause and loss, so it also serves for
    // coming back. Ready and hasView stay as they were.
    Object.assign(seat, { epoch: line.epoch, lostAt: 0, paused: '' })
    tellMatch(server, match)
    return
  }
  // A player who has reconnected has a new epoch and must join again before anything else.
  if (seat.epoch !== line.epoch) refuse('MATCH_NOT_JOINED')
  if (frame.type === 'relay') {
    relay(server, match, seat, frame)
    return
  }
  const act = own(FRAMES, frame.type) ?? refuse('FRAME_INVALID')
  act(server, match, seat, frame)
  // After leave the result has already been sent; a snapshot would only come behind it.
  if (isOver(match)) return
  // The phones see the position after the last move before they hear the result of the fight.
  tellMatch(server, match)
  const proposal = match.family === 'ranked04' && endOfFight(match)
  if (proposal) agree(server, match, { family: 'legacy', proposal })
}

/** What only time decides: who isn't ready, who doesn't come back, when it begins. */
export function tickMatches(server: Ground): void {
  const now = server.now()
  for (const match of server.world.matches.values()) {
    const since = now - match.since
    if (isOver(match)) {
      if (since > REMEMBERED) server.world.matches.delete(match.id)
      continue
    }
    let changed = false
    for (const seat of match.seats) {
      // Skips seats that never joined, are already marked or still have their line. The first
      // moment of a loss is kept, so later ticks don't push the limit back.
      if (!seat.epoch || seat.lostAt || lineOf(server, seat)) continue
      seat.lostAt = now
      changed = true
    }
    // Nobody is left behind at the start
    const isWhole = match.seats.every(({ lostAt }) => !lostAt)
    // With somebody missing the countdown simply stays. Its start isn't moved, so if 3 seconds
    // have passed by then, the match begins on the first tick after the return.
    if (match.status === 'countdown' && since >= COUNTDOWN && isWhole) {
      match.status = 'active'
      match.since = now
      changed = true
    }
    // Joined or not, a match that isn't ready on all seats after 45 seconds is given up.
    if (match.status === 'offered' && since >= READY_WITHIN) abort(server, match, 'accept_timeout')
    else if (match.seats.some(({ lostAt }) => lostAt && now - lostAt >= BACK_WITHIN)) {
      // Who went away at the end doesn't take the others' reward along
      const agreed = agreedOn(match, 1)
      if (agreed) agree(server, match, agreed)
      else abort(server, match, 'connection')
    } else if (changed) tellMatch(server, match)
  }
}

export const matches: Room = {
  'GET /v1/local04/status': player(({ server, me }) => ({ activeMatchId: matchOf(server, me)?.id ?? null })),
  'GET /v1/online/matches/*': player(({ server, me, ids: [id] }) => {
    const match = server.world.matches.get(id)
    const seat = match?.seats.findIndex(({ playerId }) => playerId === me.id) ?? -1
    // Whoever has no seat gets the same answer as for a match that doesn't exist.
    if (!match || seat < 0) return refuse('NOT_FOUND', 404)
    const { mode, status } = match
    // What the seats have agreed on is told only while the match is on
    const { relayResult: _agreed, ...result } = match.result ?? {}
    return {
      match: { id, mode, status, seat, rule_version: server.ruleVersion, result: match.result && result },
    }
  }),
}
