/*
 * Checks a fight that came as plain data, field by field, and links the arena to a match on two
 * phones. Small checks are built up into one for a fighter, one for each kind of action and beat,
 * and at last one for the whole fight, which readFight applies. A single field out of range
 * refuses the whole fight with null. Nothing is mended or copied: a fight that passes is the same
 * object, now typed.
 */
import { SPECIES } from '../../art/species'
import {
  type Check,
  isYesNo,
  listOf,
  mapOf,
  maybe,
  oneOf,
  orNull,
  text,
  whole,
  within,
} from '../../core/checks'
import { isPlainMap, own, type PlainMap } from '../../core/numbers'
import type { ArenaEngine, ArenaRun } from '../../games/combat/arena-engine'
import type { ArenaFight, ArenaPet, Beat, Who } from '../../games/combat/arena-fight'
import { type Action, GATHER, MAX_ACTIONS, mayUse } from '../../games/combat/exchange'
import { ELEMENTS, HIGHEST_LEVEL, KAMPFWELTEN, type StatusMark } from '../../games/combat/kernel'
import { MOVES } from '../../games/combat/moves'
import { ELEMENT_STATUS, STATUS_T } from '../../games/combat/statuses'
import type { FightSide } from '../../games/combat/turns'
import { STAGES } from './profile'
import type { LiveGame } from './types'

/**
 * The place in this list is the seat: 0, the host, plays A, and 1, the guest, plays B. In another
 * order each player would act for the other's pet.
 */
const SIDES: readonly FightSide[] = ['A', 'B']
const isSide = oneOf(...SIDES)
const isId = (value: unknown) => typeof value === 'string' && /^[\w-]{1,48}$/.test(value)
const isMove: Check = id => id === GATHER || own(MOVES, id) !== undefined
const isStatus = oneOf(...Object.keys(STATUS_T))
/** More than any pet can have. */
const points = within(0, 1e6)

const fighter = mapOf<Omit<ArenaPet, 'petIdx' | 'atk0' | 'def0' | 'spd0'>>({
  species: id => own(SPECIES, id) !== undefined,
  stage: oneOf(...STAGES),
  name: text(60),
  acc: listOf(isId, 0, 12),
  gold: isYesNo,
  form: maybe(orNull(isId)),
  ai: oneOf(false),
  el: oneOf(...ELEMENTS),
  klv: whole(1, HIGHEST_LEVEL),
  hp: points,
  max: points,
  atk: points,
  def: points,
  spd: points,
  atkBoost: maybe(points),
  fokus: whole(0, 3),
  block: within(0, 1),
  charm: isYesNo,
  // An empty map passes, but one unknown move or a value of 5 refuses the whole fighter.
  cd: value =>
    isPlainMap(value) && Object.entries(value).every(([id, left]) => isMove(id) && whole(0, 4)(left)),
  status: maybe(listOf(mapOf<StatusMark>({ id: isStatus, dur: maybe(whole(0, 9)) }), 0, 9)),
})

/**
 * Typed by the kinds of Action, so a new kind without a check here doesn't compile. kindOf has
 * matched the kind before it calls one of these, so they look at the other fields alone.
 */
const ACTIONS: Readonly<Record<Action['kind'], Check>> = {
  gather: mapOf<{ amount: number }>({ amount: points }),
  heal: mapOf<{ amount: number }>({ amount: points }),
  miss: () => true,
  hit: mapOf<Omit<Extract<Action, { kind: 'hit' }>, 'kind'>>({
    total: points,
    crit: isYesNo,
    blocked: isYesNo,
  }),
}

/** One of several kinds, each with fields of its own. */
const kindOf =
  (kinds: Readonly<Record<string, Check>>): Check =>
  value =>
    isPlainMap(value) && own(kinds, value.kind)?.(value) === true

const who = mapOf<Who>({ side: isSide, at: oneOf(0) })
const met = mapOf<{ who: Who }>({ who })

/**
 * The number n isn't checked here: isFight does that for every kind of beat alike.
 */
const BEATS: Readonly<Record<Beat['kind'], Check>> = {
  windup: mapOf<Omit<Beat<'windup'>, 'kind'>>({ who, move: isMove }),
  lands: mapOf<Omit<Beat<'lands'>, 'kind'>>({
    who,
    move: isMove,
    action: kindOf(ACTIONS),
    status: orNull(value =>
      Object.values(ELEMENT_STATUS).some(({ id }) => isPlainMap(value) && value.id === id),
    ),
  }),
  charm: met,
  stun: met,
  falls: met,
  swap: met,
  poison: mapOf<Omit<Beat<'poison'>, 'kind'>>({ who, amount: points }),
  turn: () => true,
  time: () => true,
  ends: mapOf<{ winner: FightSide }>({ winner: isSide }),
}

/** A fight of one against one; teams don't meet on two phones. */
const isFight = mapOf<Omit<ArenaFight, 'teamB' | 'activeA' | 'activeB' | 'firstOnTie'>>({
  stage: oneOf('fight', 'over'),
  A: fighter,
  B: fighter,
  turn: isSide,
  busy: isYesNo,
  ligaOffen: isYesNo,
  actions: whole(0, MAX_ACTIONS),
  bg: oneOf(...KAMPFWELTEN),
  beat: maybe(value => kindOf(BEATS)(value) && whole(1, 1e6)((value as PlainMap).n)),
  ctb: maybe(mapOf<{ a: number; b: number }>({ a: within(0, 1e6), b: within(0, 1e6) })),
  queue: maybe(listOf(isSide, 0, 20)),
  teamA: oneOf(undefined),
})

/** A fight that another phone or the server describes; null when something in it is bent. */
export const readFight = (state: PlainMap): ArenaFight | null =>
  isFight(state) ? (state as unknown as ArenaFight) : null

/** Two pets meet in the arena: the host's is side A. */
export const arenaRow: LiveGame = {
  // Seat 1 is measured by data.B, and the move must be one that this pet may use. Whose turn it is
  // isn't asked here but in may. The answer is a new object of two fields, so whatever else the
  // message held goes no further.
  read({ kind, move }, data, seat) {
    const { stage, [SIDES[seat]]: pet } = data as ArenaFight
    const isReady = kind === 'move' && typeof move === 'string' && stage === 'fight' && mayUse(pet, move)
    return isReady ? { kind, move } : null
  },
  // With turn 'B' only seat 1 may act, and nobody while the fight is busy. LiveGuest asks this
  // after a snapshot, before it foresees an unheard move again.
  may: (data, seat) => {
    const { stage, busy, turn } = data as ArenaFight
    return stage === 'fight' && !busy && turn === SIDES[seat]
  },
  fit: readFight,
  // The form stands after the spread, so null wins over one that the partner brings.
  begin(run, partner) {
    const arena = run as unknown as ArenaRun
    const engine = run.impl as unknown as ArenaEngine
    engine.begin(arena, document.querySelector<HTMLElement>('#gamedom')!, { ...partner, form: null })
  },
}
