/*
 * Gives each of these drawn games its answers to a live match. A player's message goes through
 * read, which keeps the known fields or gives null. On the host's way out, hide may leave out
 * obstacles that are too far off to be seen; on the guest's phone, fit checks the snapshot that
 * arrives and refuses it whole when one field is bent. So whatever hide leaves must still pass
 * fit.
 */
import { type Check, isYesNo, listOf, mapOf, maybe, oneOf, orNull, whole, within } from '../../core/checks'
import { isFiniteNumber } from '../../core/numbers'
import type { CatchItem, CatchState } from '../../games/duo/catch-rules'
import { type TandemObstacle, type TandemState, tandemPlace } from '../../games/duo/cloud-tandem-rules'
import type { HarvestItem, HarvestState } from '../../games/duo/harvest-rules'
import {
  coursePlace,
  MODES,
  type RaceEffect,
  type RaceObstacle,
  type RaceRunner,
  type RaceState,
} from '../../games/duo/race-rules'
import type { Aim, Booth, Flyer, Turn } from '../../games/duo/throwing-booth-rules'
import type { SwingingBlock, TowerBlock, TowerLane, TowerState } from '../../games/duo/towers-rules'
import type { LiveGame } from './types'

// Games that are drawn picture after picture. Between two messages the guest's picture moves on by itself.

const isShare = within(0, 1)
const isSide = oneOf(0, 1)
const isNumber = within(-1e6, 1e6)
/**
 * Exactly two entries, one for each player; a list of one or three is refused.
 */
const both = (check: Check): Check => listOf(check, 2, 2)

/** A state that is shown as it came, when every field is sound. */
const shownIf =
  (check: Check): LiveGame['fit'] =>
  state =>
    check(state) ? state : null

/**
 * An x of 1.2 gives null and isn't pulled back to 1. LiveGuest knows this kind by its name: a
 * newer basket replaces an older one that the host hasn't heard yet.
 */
const basket: LiveGame['read'] = ({ kind, x }) =>
  kind === 'basket' && isShare(x) ? { kind, x: x as number } : null

/**
 * An item may lie outside 0 to 1, so one at y -0.1 passes. One bad item refuses the whole
 * snapshot, not just itself.
 */
const FALLING = {
  sub: whole(0, 9),
  x: within(-1, 2),
  y: within(-1, 2),
  vy: within(0, 20),
  rot: isFiniteNumber,
}
const PLAYING = { t: isNumber, timeLeft: isNumber, spawn: isNumber, speed: within(0, 20) }

const fangduell: LiveGame = {
  read: basket,
  fit: shownIf(
    mapOf<CatchState>({
      ...PLAYING,
      bx: both(isShare),
      score: both(whole(0, 9999)),
      items: listOf(mapOf<CatchItem>({ ...FALLING, kind: oneOf('fruit', 'gold', 'bomb'), lane: isSide })),
    }),
  ),
  // A new list, so whoever gets it can't change the score of the running game through it.
  scores: ({ data }) => [...(data as CatchState).score],
}

/**
 * Both players share one count of lives and one combo, so this game names no scores by seat.
 */
const harvest2: LiveGame = {
  read: basket,
  fit: shownIf(
    mapOf<HarvestState>({
      ...PLAYING,
      bx: both(isShare),
      lives: whole(0, 9),
      combo: whole(0, 9999),
      items: listOf(
        mapOf<HarvestItem>({ ...FALLING, kind: oneOf('fruit', 'gold', 'sock', 'bomb'), zone: isSide }),
      ),
    }),
  ),
}

/** What lies farther behind or ahead is not seen. */
const [BEHIND, AHEAD] = [1, 3]

const race: LiveGame = {
  read: ({ kind }) => (kind === 'jump' ? { kind } : null),
  // The window spans both runners, since each picture may need either of them: at places 10 and 14
  // the obstacles between 9 and 17 stay. The list may end up empty, which fit allows here.
  hide(state) {
    const { p, obs } = state as unknown as RaceState
    const places = p.map(coursePlace)
    const [from, to] = [Math.min(...places) - BEHIND, Math.max(...places) + AHEAD]
    return { ...state, obs: obs.filter(({ x }) => x > from && x < to) }
  },
  fit(state) {
    const isSound = mapOf<Omit<RaceState, 'cfg'>>({
      mode: oneOf(...Object.keys(MODES)),
      seed: isFiniteNumber,
      finish: within(1, 1e5),
      obs: listOf(
        mapOf<RaceObstacle>({
          id: whole(0, 1e4),
          x: within(0, 1e4),
          h: oneOf(1, 2),
          clear: isShare,
          kind: oneOf('stump', 'arch'),
        }),
        0,
        400,
      ),
      p: both(
        mapOf<RaceRunner>({
          y: within(-9, 9),
          vy: within(-99, 99),
          dist: within(0, 1e5),
          dead: isYesNo,
          grounded: isYesNo,
          coyote: isShare,
          buffer: isShare,
          aiPlan: oneOf(null),
        }),
      ),
      t: isNumber,
      count: isNumber,
      go: isYesNo,
      doneAt: isNumber,
      acc: isShare,
      fx: listOf(
        mapOf<RaceEffect>({
          lane: isSide,
          x: isNumber,
          y: isNumber,
          t: isNumber,
          kind: oneOf('jump', 'land', 'hit'),
        }),
      ),
    })
    // The settings aren't taken from the message but looked up on this phone by the mode. The
    // check has made sure that the mode is a key of MODES, so the lookup finds an entry.
    return isSound(state) ? { ...state, cfg: MODES[state.mode as string] } : null
  },
  // One whole number for each runner, in the order of p: 12.6 counts as 13.
  scores: ({ data }) => (data as RaceState).p.map(({ dist }) => Math.round(dist)),
}

const cloudtandem: LiveGame = {
  read: ({ kind }) => (kind === 'role-action' ? { kind } : null),
  hide(state) {
    const tandem = state as unknown as TandemState
    const end = tandemPlace(tandem) + AHEAD
    // The first obstacle stays however far away it is, because fit demands at least one. At place
    // 20 the end is 23: of obstacles at 25 and 30 the one at 25 is still sent. Without this, a
    // stretch with nothing in sight would have its snapshots refused.
    return { ...state, obs: tandem.obs.filter(({ x }, i) => !i || x < end) }
  },
  fit: shownIf(
    mapOf<TandemState>({
      seed: isFiniteNumber,
      generated: whole(0, 1e6),
      speed: within(0, 20),
      obs: listOf(mapOf<TandemObstacle>({ x: within(0, 1e4), kind: oneOf('jump', 'duck') }), 1, 400),
      p: mapOf<TandemState['p']>({
        y: within(-9, 9),
        vy: within(-99, 99),
        dist: within(0, 1e5),
        dead: isYesNo,
        duckT: isShare,
      }),
      t: isNumber,
      count: isNumber,
      go: isYesNo,
      doneAt: isNumber,
    }),
  ),
}

const BLOCK: Readonly<Record<keyof TowerBlock, Check>> = { x: within(-1, 2), w: isShare }

/**
 * Each lane needs at least one block lying, besides the one that swings. The height h is also the
 * lane's score.
 */
const turmbau: LiveGame = {
  read: ({ kind }) => (kind === 'drop' ? ({ kind } as { kind: 'drop' }) : null),
  fit: shownIf(
    mapOf<TowerState>({
      t: isNumber,
      timeLeft: isNumber,
      lanes: both(
        mapOf<TowerLane>({
          blocks: listOf(mapOf<TowerBlock>(BLOCK), 1, 400),
          cur: mapOf<SwingingBlock>({ ...BLOCK, dir: oneOf(1, -1) }),
          dead: isYesNo,
          h: whole(0, 999),
        }),
      ),
    }),
  ),
  scores: ({ data }) => (data as TowerState).lanes.map(({ h }) => h),
}

const AIM: Readonly<Record<keyof Aim, Check>> = { x0: isNumber, y0: isNumber, x: isNumber, y: isNumber }

/**
 * Shared by the finished turns in res and the running one in r, so both keep the same bounds.
 */
const THROWN = { sum: within(0, 999), dists: listOf(within(0, 99), 0, 9) }
const isBooth = mapOf<Booth>({
  seed: isFiniteNumber,
  player: isSide,
  phase: oneOf('play', 'pass'),
  res: both(orNull(mapOf<Pick<Turn, 'sum' | 'dists'>>(THROWN))),
  r: mapOf<Turn>({
    ...THROWN,
    tx: isShare,
    ty: isShare,
    wind: within(-9, 9),
    left: whole(0, 9),
    ball: orNull(
      mapOf<Flyer>({ x: isNumber, y: isNumber, vx: isNumber, vy: isNumber, md: isNumber, t: isNumber }),
    ),
    aim: maybe(orNull(mapOf<Aim>(AIM))),
  }),
})

const wurfbude: LiveGame = {
  // All four must be shares from 0 to 1, which is stricter than the check for an aim in a
  // snapshot. One that is missing or outside makes the whole throw null.
  read: ({ kind, x0, y0, x, y }) =>
    kind === 'throw' && [x0, y0, x, y].every(isShare)
      ? ({ kind, x0, y0, x, y } as { kind: 'throw'; x0: number; y0: number; x: number; y: number })
      : null,
  may: (data, seat) => (data as Booth).phase === 'play' && (data as Booth).player === seat,
  // The state before is needed for the aim alone; everything else comes from the host.
  fit(state, before) {
    if (!isBooth(state)) return null
    const booth = state as unknown as Booth
    // The own finger draws on while the host tells
    const isOwn = booth.player === 1 && !booth.r.ball
    // The host's aim is older than the guest's by the time on the line, so taking it would pull
    // the drawn line back with each snapshot. Seat 1 therefore keeps its own while no ball flies,
    // or null when it had none. The copies leave the message as it came.
    return isOwn ? { ...booth, r: { ...booth.r, aim: (before as Partial<Booth>).r?.aim ?? null } } : booth
  },
}

/**
 * These names are the ids of the games: LIVE_GAMES spreads them as its keys, so renaming a
 * constant breaks the lookup.
 */
export const canvasRows = { fangduell, harvest2, race, cloudtandem, turmbau, wurfbude }
