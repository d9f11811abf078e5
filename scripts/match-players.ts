/*
 * Plays whole matches without a screen, by calling the rules' `create`, `input` and `tick` in a
 * loop until the match is over. In the skill games a `Player` holds seat 0 and a `BotController`
 * seat 1; at cards each seat has a function that turns what it sees into an action. Seeds feed the
 * matches and the players, and the functions return the end of the match, except for the snake,
 * whose match is only played.
 */
import { mulberry32 } from '../src/core/seeded'
import { BotController, type BotGame } from '../src/games/bots'
import { chooseAction } from '../src/games/cards/computer'
import { type CardsAction, canPlay, needsWish, type Table } from '../src/games/cards/rules'
import { DIR, type RoomAction } from '../src/games/rooms/kernel'
import { ZibboRules007 as rules } from '../src/games/rooms/room-rules'

export interface End {
  winner: number | null
  time: number
  points: number[]
}

type State = Parameters<BotController['decide']>[0]

/** The computer player in the player's own seat: it sees the match with both sides changed. */
class Player extends BotController {
  /**
   * The real match, while `decide` gets the mirrored copy. `play` sets it before each step.
   */
  match!: State
  /** How often it does just anything. */
  slips = 0

  /**
   * Ignores the mirrored view it is given and acts on the real match, in seat 0.
   */
  override submit = (_seen: State, action: RoomAction) => rules[this.id].input(this.match as never, 0, action)

  override decide(seen: State): RoomAction[] {
    return this.random() < this.slips ? [this.anything()] : super.decide(seen)
  }

  anything(): RoomAction {
    if (this.id === 'petpong') return { kind: 'paddle', y: this.random() }
    if (this.id === 'pfotenflitz') return { kind: 'jump' }
    // One time in ten a bomb, else a direction from -1 to 4 - 1 = 3.
    return this.random() < 0.1 ? { kind: 'bomb' } : { kind: 'move', dir: Math.floor(this.random() * 5) - 1 }
  }

  play(match: State): void {
    this.match = match
    // Only copies are changed, as the real match must stay as it is. Seats swap, a ball at x 0.2
    // appears at 0.8 flying the other way, and bombs change owner.
    const seen = { ...match, players: [...match.players].reverse() } as State
    if (seen.game === 'petpong') seen.ball = { ...seen.ball, x: 1 - seen.ball.x, vx: -seen.ball.vx }
    if (seen.game === 'bombengarten') {
      seen.bombs = seen.bombs.map(bomb => ({ ...bomb, owner: 1 - bomb.owner }))
    }
    this.step(seen)
  }
}

/**
 * All take the seed plus one. The clumsy one acts at random in a fifth of its decisions, and the
 * idle one decides on nothing.
 */
export const PLAYERS = {
  itself: (id: BotGame, seed: number, difficulty: string) => new Player(id, difficulty, seed + 1),
  'a clumsy player': (id: BotGame, seed: number) =>
    Object.assign(new Player(id, 'easy', seed + 1), { slips: 0.2 }),
  'an idle player': (id: BotGame, seed: number) =>
    Object.assign(new Player(id, 'easy', seed + 1), { decide: () => [] }),
}

export function playSkill(id: BotGame, seed: number, difficulty: string, player: Player): End {
  const match = rules[id].create(2, seed, seed % 3, difficulty) as State
  const bot = new BotController(id, difficulty, seed ^ 0x43a19)
  // Who acts second in a frame sees what the other did
  const acts = [() => player.play(match), () => void bot.step(match)]
  // Odd seeds let the computer act first, so over many matches neither side keeps the advantage.
  if (seed % 2) acts.reverse()
  while (!match.over) {
    for (const act of acts) act()
    rules[id].tick(match as never, 1 / 60)
  }
  // Points are asked for by seat: the player's first, then the computer's.
  return { ...match, points: [0, 1].map(seat => rules[id].score(match as never, seat)) }
}

/**
 * A card player finds its own hand at index 1 of `seen.hands`, whatever its seat.
 */
type CardPlayer = (seen: Table, random: () => number) => CardsAction

/** How often the computer errs at cards. */
export const ERRORS: Record<string, number> = { easy: 0.28, standard: 0.14, hard: 0.05 }

export const computer =
  (difficulty: string): CardPlayer =>
  (seen, random) =>
    chooseAction(seen, { delay: 0, error: ERRORS[difficulty] }, random)

/** Lays any card that fits. */
export const clumsy: CardPlayer = (seen, random) => {
  const hand = seen.hands[1]
  // Keeps indexes instead of cards, because the action names a position in the hand.
  const fitting = hand.flatMap((card, index) => (canPlay(seen, card) ? index : []))
  if (!fitting.length) return { kind: 'draw' }
  const index = fitting[Math.floor(random() * fitting.length)]
  return { kind: 'play', index, ...(needsWish(hand[index]) && { wish: 'r' }) }
}

export function playCards(seed: number, players: CardPlayer[]): End {
  const match = rules.cards.create(players.length, seed)
  const random = mulberry32(seed)
  while (!match.over) {
    if (match.turnRunning) {
      const { turnId, turnPhase: phase, hands, cur } = match
      // The player to move sees its own hand as the second and an empty first one. Seat 2 of three
      // therefore also finds its cards at index 1.
      const action = players[cur]({ ...match, hands: [[], hands[cur]] }, random)
      // The turn and phase are those read before the decision, and go along with the action.
      rules.cards.input(match, cur, { ...action, turnId, phase })
    }
    rules.cards.tick(match, 1.25)
  }
  return { ...match, points: players.map((_player, seat) => rules.cards.score(match, seat)) }
}

/** A snake that takes the shortest way to its fruit unless that would hurt at once. */
export function playSnake(seed: number): void {
  const { create, input, tick } = rules.pfotenschlange
  const match = create(1, seed)
  while (!match.over) {
    const [head] = match.body
    const [foodX, foodY] = match.food!
    const ways = DIR.map(([dx, dy], dir) => ({ dir, x: head[0] + dx, y: head[1] + dy }))
    // Steps off the 20 by 20 field or onto the body are dropped, then the one nearest to the fruit
    // wins. Nothing is left when the head is shut in, and the snake goes on as it was.
    const [best] = ways
      .filter(({ x, y }) => Math.min(x, y) >= 0 && Math.max(x, y) < 20)
      .filter(({ x, y }) => !match.body.some(cell => cell[0] === x && cell[1] === y))
      .sort((a, b) => Math.hypot(a.x - foodX, a.y - foodY) - Math.hypot(b.x - foodX, b.y - foodY))
    // Sends a move only when none is pending and it would change the direction, or to start the
    // match.
    if (best && match.pending === null && (best.dir !== match.dir || !match.started)) {
      input(match, 0, { kind: 'move', dir: best.dir })
    }
    tick(match, 1 / 60)
  }
}
