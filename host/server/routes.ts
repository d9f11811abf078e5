import type { PlainMap } from '../../src/core/numbers'
import type { Account, Session } from './accounts'
import type { Player } from './players'
import type { GameServer } from './server'

/** The server says no, with the word that the game turns into a sentence. */
export class Refusal extends Error {
  readonly status: number
  constructor(code: string, status: number) {
    super(code)
    this.status = status
  }
}

export function refuse(code: string, status = 400): never {
  throw new Refusal(code, status)
}

export interface Ask {
  server: GameServer
  token: string
  body: PlainMap
  query: URLSearchParams
  /** What stood in the path where the route has a star. */
  ids: string[]
}

export type SignedIn = Ask & { account: Account; session: Session }
export type Playing = SignedIn & { me: Player }

type Door = (ask: Ask) => object

/** Routes by method and path; a star stands for an id. */
export type Room = Record<string, Door>

export const anyone = (act: Door): Door => act

export const account =
  (act: (ask: SignedIn) => object): Door =>
  ask =>
    act({ ...ask, ...ask.server.signedIn(ask.token) })

/** Who plays online has chosen one of the account's players. */
export const player = (act: (ask: Playing) => object): Door =>
  account(ask =>
    act({
      ...ask,
      me: ask.server.world.players.get(ask.session.playerId ?? '') ?? refuse('PLAYER_REQUIRED', 409),
    }),
  )

/** A text of the request, not longer than allowed. */
export function text(value: unknown, most: number, code = 'REQUEST_INVALID'): string {
  return typeof value === 'string' && value.length <= most ? value : refuse(code)
}
