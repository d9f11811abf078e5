import { uuid } from '../../src/core/ids'
import { isPlainMap, type PlainMap } from '../../src/core/numbers'
import { friendsOf, isMaintained, matchOf } from './look-up'
import type { Kept, Player, Session } from './records'
import { Refusal, refuse } from './refusal'

export type LineEvent = PlainMap & { type: string }

/** One phone's open connection. Its epoch names it in everything that is sent over it. */
export interface Line {
  epoch: string
  sessionId: string
  player: Player
  /** The newest message when it was opened: the chat of this connection begins after it. */
  lastMessage: number
  seq: number
  revision: number
  visible: boolean
  tell: (event: LineEvent) => void
}

/** What somebody holds who has connected. */
export interface Plug {
  send(frame: string): void
  close(): void
}

const BIGGEST_FRAME = 300_000
const MOST_PER_SECOND = 120
const ENDS_LINE = ['FRAME_LIMIT', 'RATE_LIMITED', 'FRAME_ORDER']

function readJson(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return null
  }
}

/** What the lines need of the server that they lead to. */
interface House extends Kept {
  isDown: boolean
  readonly ruleVersion: string
  signedIn(token: string): { session: Session }
  pace(what: string, most: number, within: number): void
}

/** All open connections, one for each player: whoever connects anew replaces the one before. */
export class Lines {
  readonly #server: House
  readonly #open = new Map<string, Line>()
  /** What a phone says of a match. */
  heard: (line: Line, frame: PlainMap) => void = () => {}
  /** Somebody is gone. */
  left: () => void = () => {}

  constructor(server: House) {
    this.#server = server
  }

  of({ id }: Player): Line | undefined {
    return this.#open.get(id)
  }

  /** Friends see only whoever wants to be seen. */
  presence(player: Player): 'online' | 'playing' | 'offline' {
    if (!this.of(player)?.visible) return 'offline'
    return matchOf(this.#server, player) ? 'playing' : 'online'
  }

  /** Tells these players that something among friends has changed; they ask what. */
  notice(players: Player[]): void {
    for (const player of players) {
      const line = this.of(player)
      if (!line) continue
      line.revision++
      line.tell({
        type: 'social',
        namespace: 'social',
        connectionEpoch: line.epoch,
        revision: line.revision,
      })
    }
  }

  connect(token: string, tell: Line['tell']): Plug {
    if (this.#server.isDown || isMaintained(this.#server)) refuse('SOCKET_UNAVAILABLE', 503)
    const { session } = this.#server.signedIn(token)
    const player = this.#server.world.players.get(session.playerId ?? '') ?? refuse('PLAYER_REQUIRED', 409)
    const before = this.of(player)
    if (before) this.#drop(before, 'REPLACED')
    const line: Line = {
      epoch: uuid(),
      sessionId: session.id,
      player,
      lastMessage: this.#server.world.lastMessage,
      seq: 0,
      revision: 0,
      visible: false,
      tell,
    }
    this.#open.set(player.id, line)
    const { ruleVersion } = this.#server
    tell({ type: 'hello', protocol: 1, ruleVersion, epoch: line.epoch })
    return { send: frame => this.#receive(line, frame), close: () => this.#leave(line) }
  }

  /** Ends the connections of these sessions, as when somebody signs out elsewhere. */
  end(sessionIds: string[]): void {
    for (const line of [...this.#open.values()]) {
      if (sessionIds.includes(line.sessionId)) this.#drop(line, 'SESSION_ENDED')
    }
  }

  /** All lines break at once, as when the server stops. */
  breakAll(): void {
    for (const line of [...this.#open.values()]) {
      this.#leave(line)
      line.tell({ type: 'disconnected', code: 1006, reason: '' })
    }
  }

  #drop(line: Line, reason: string): void {
    this.#leave(line)
    line.tell({ type: 'disconnected', code: 1008, reason })
  }

  #leave(line: Line): void {
    if (this.of(line.player) !== line) return
    this.#open.delete(line.player.id)
    this.left()
    if (line.visible) this.notice(friendsOf(this.#server, line.player))
  }

  #receive(line: Line, text: string): void {
    if (this.of(line.player) !== line) return
    try {
      this.#take(line, this.#read(line, text))
    } catch (error) {
      if (!(error instanceof Refusal)) throw error
      // A line that can't be trusted ends; what only can't be done is said
      if (ENDS_LINE.includes(error.message)) this.#drop(line, error.message)
      else line.tell({ type: 'error', code: error.message })
    }
  }

  /** The next frame of this line, as it was sent. */
  #read(line: Line, text: string): PlainMap {
    if (text.length > BIGGEST_FRAME) refuse('FRAME_LIMIT')
    this.#server.pace(`frames ${line.epoch}`, MOST_PER_SECOND, 1000)
    const frame = readJson(text)
    if (!isPlainMap(frame) || frame.epoch !== line.epoch || frame.seq !== line.seq + 1)
      return refuse('FRAME_ORDER')
    line.seq++
    return frame
  }

  #take(line: Line, frame: PlainMap): void {
    if (frame.type !== 'social-presence') {
      this.heard(line, frame)
      return
    }
    const { visible } = frame
    if (typeof visible !== 'boolean') refuse('FRAME_INVALID')
    if (line.visible === visible) return
    line.visible = visible === true
    this.notice(friendsOf(this.#server, line.player))
  }
}
