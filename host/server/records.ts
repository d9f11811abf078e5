import type { PlainMap } from '../../src/core/numbers'
import type { Sealed } from './passwords'

export interface Account {
  id: string
  email: string
  /** Nobody signs in before the link in the letter was opened. */
  password: Sealed | null
  createdAt: number
}

/** One device that is signed in, kept under its token's digest: the token itself is only with the device. */
export interface Session {
  id: string
  accountId: string
  playerId: string | null
  deviceName: string
  createdAt: number
}

/** A letter with a link, as it lies in somebody's mailbox. */
export interface Letter {
  to: string
  accountId: string
  about: 'confirm' | 'recover' | 'change'
  link: string
  at: number
}

/** Whom others meet. One account may have several, one for each profile on a phone. */
export interface Player {
  id: string
  accountId: string
  publicId: string
  nickname: string
  /** Which phone's which profile it was made for. */
  binding: string
}

/** How one player stands to another; both sides of a friendship have a row of their own. */
export interface Relation {
  state: 'pending' | 'accepted' | 'blocked'
  /** This player has asked, and waits. */
  outgoing: boolean
}

export interface Message {
  /** Rises over all conversations. */
  id: number
  clientId: string
  from: string
  body: string
  at: number
  /** The connection over which the other one has got it; empty while it waits. */
  fetched: string
}

export interface Conversation {
  id: string
  /** Both players' ids. */
  between: string[]
  messages: Message[]
}

/** The pet that a phone brings along, frozen when it asks. */
export interface Entry {
  profileId: string
  lineId: string
  petId: string
  pet: PlainMap
  difficulty: string
}

/** What somebody wants to play. */
export interface Wish {
  mode: string
  ranked: boolean
  players: number
  variant: number
  selection: string
  entry: Entry
}

/** Somebody looks for others to play with. */
export interface Ticket {
  id: string
  playerId: string
  wish: Wish
  status: 'queued' | 'matched' | 'cancelled' | 'expired'
  matchId: string | null
  expiresAt: number
}

/** Who was asked along. */
export interface Guest {
  playerId: string
  /** What this one brings along; nothing before the answer. */
  wish: Wish | null
  declined: boolean
}

/** One player asks another, or up to three friends. */
export interface Invitation {
  id: string
  kind: 'pair' | 'group'
  from: string
  wish: Wish
  guests: Guest[]
  state: 'pending' | 'accepted' | 'declined' | 'cancelled' | 'expired'
  createdAt: number
  matchId: string | null
}

/** How a match of two phones ended, as the host proposes it. */
export type Proposal = PlainMap & { matchId: string; game: string; winner: number | null; resultHash: string }

/** How a match of a room ended for one seat. */
export type SeatResult = PlainMap & { receipt: string; game: string; winner: number | null; score: number }

/** What phones have said of the end so far. */
export interface Said {
  proposal?: Proposal
  results: SeatResult[]
  /** The seats that stand by it. */
  acks: number[]
}

export interface Seat {
  playerId: string
  entry: Entry
  /** The line that has joined; empty before. */
  epoch: string
  ready: boolean
  hasView: boolean
  paused: '' | 'user' | 'background'
  /** Since when its line is gone; 0 while it is there. */
  lostAt: number
}

export interface Match {
  id: string
  mode: string
  variant: number
  family: 'room007' | 'legacy' | 'ranked04'
  status: 'offered' | 'countdown' | 'active' | 'ended' | 'aborted'
  since: number
  seats: Seat[]
  state: PlainMap
  said: Said
  result: PlainMap | null
}

/** One player's reward for one match, for the save that the pet came from. */
export interface Proof extends PlainMap {
  schema: 1
  rewardId: string
  matchId: string
  playerId: string
  lineId: string
}

/** A save as a phone has backed it up; each line of saves counts its own revisions. */
export interface CloudCopy {
  playerId: string
  lineId: string
  revision: number
  requestId: string
  deviceId: string
  createdAt: number
  hash: string
  raw: string
}

/** What the server kept of a save before phones kept it themselves. */
interface LegacySave {
  revision: number
  raw: string
  recovery: PlainMap
}

/** Repairs that were announced; their times decide what the server does and says. */
export interface Maintenance {
  id: string
  announcedAt: number
  startsAt: number
  endsAt: number
  purpose: 'update' | 'backup' | 'server'
}

/** A letter to the makers, from the form in the game. */
export interface Enquiry {
  name: string
  email: string
  subject: string
  message: string
}

/** All that the server keeps. Plain maps, so that whoever runs it can store it as it is. */
export const newWorld = () => ({
  accounts: new Map<string, Account>(),
  sessions: new Map<string, Session>(),
  letters: [] as Letter[],
  players: new Map<string, Player>(),
  relations: new Map<string, Map<string, Relation>>(),
  conversations: new Map<string, Conversation>(),
  lastMessage: 0,
  tickets: new Map<string, Ticket>(),
  invitations: new Map<string, Invitation>(),
  matches: new Map<string, Match>(),
  /** Rewards that no phone has booked yet. */
  proofs: [] as Proof[],
  paid: [] as string[],
  copies: [] as CloudCopy[],
  legacySaves: new Map<string, LegacySave>(),
  maintenance: null as Maintenance | null,
  enquiries: new Map<string, Enquiry>(),
})

export type World = ReturnType<typeof newWorld>

/** What is kept, and the time. */
export interface Kept {
  readonly world: World
  readonly now: () => number
}
