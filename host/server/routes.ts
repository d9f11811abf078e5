import type { PlainMap } from '../../src/core/numbers'
import type { Ground } from './ground'
import type { Account, Player, Session } from './records'
import { refuse } from './refusal'

export interface Ask {
  server: Ground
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
