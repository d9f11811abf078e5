/**
 * Lets the computer player play many matches against itself and against a clumsy player, and prints who won.
 * Run it with `npm run matches`, or `npm run matches -- 500` for that many matches of each kind.
 */
import { BotController043, type BotGame } from '../src/games/bots'
import type { RoomAction } from '../src/games/duo/kernel'
import { ZibboRules007 as rules } from '../src/games/duo/room-rules'

const MATCHES = Number(process.argv[2] ?? 200)
const DIFFICULTIES = ['easy', 'standard', 'hard']

type State = Parameters<BotController043['decide']>[0]

/** The computer player in the player's own seat: it sees the match with both sides changed. */
class Player extends BotController043 {
  match!: State
  /** How often it does just anything. */
  slips = 0

  override submit = (_seen: State, action: RoomAction) => rules[this.id].input(this.match as never, 0, action)

  override decide(seen: State): RoomAction[] {
    return this.random() < this.slips ? [this.anything()] : super.decide(seen)
  }

  anything(): RoomAction {
    if (this.id === 'petpong') return { kind: 'paddle', y: this.random() }
    if (this.id === 'pfotenflitz') return { kind: 'jump' }
    return this.random() < 0.1 ? { kind: 'bomb' } : { kind: 'move', dir: Math.floor(this.random() * 5) - 1 }
  }

  play(match: State): void {
    this.match = match
    const seen = { ...match, players: [...match.players].reverse() } as State
    if (seen.game === 'petpong') seen.ball = { ...seen.ball, x: 1 - seen.ball.x, vx: -seen.ball.vx }
    if (seen.game === 'bombengarten') {
      seen.bombs = seen.bombs.map(bomb => ({ ...bomb, owner: 1 - bomb.owner }))
    }
    this.step(seen)
  }
}

function play(id: BotGame, seed: number, difficulty: string, player: Player): State {
  const match = rules[id].create(2, seed, seed % 3, difficulty) as State
  const bot = new BotController043(id, difficulty, seed ^ 0x43a19)
  // Who acts second in a frame sees what the other did
  const acts = [() => player.play(match), () => void bot.step(match)]
  if (seed % 2) acts.reverse()
  while (!match.over) {
    for (const act of acts) act()
    rules[id].tick(match as never, 1 / 60)
  }
  return match
}

const PLAYERS: Record<string, (id: BotGame, seed: number, difficulty: string) => Player> = {
  itself: (id, seed, difficulty) => new Player(id, difficulty, seed + 1),
  'a clumsy player': (id, seed) => Object.assign(new Player(id, 'easy', seed + 1), { slips: 0.2 }),
  nobody: (id, seed) => Object.assign(new Player(id, 'easy', seed + 1), { decide: () => [] }),
}

const share = (count: number) => `${Math.round((100 * count) / MATCHES)} %`.padStart(7)

console.log('the computer'.padEnd(42), '   wins', '  draws', ' loses', ' seconds', ' points')
for (const id of ['petpong', 'pfotenflitz', 'bombengarten'] as const) {
  for (const difficulty of DIFFICULTIES) {
    for (const [name, player] of Object.entries(PLAYERS)) {
      const ends = Array.from({ length: MATCHES }, (_, i) =>
        play(id, i + 1, difficulty, player(id, i + 1, difficulty)),
      )
      const of = (winner: number | null) => share(ends.filter(end => end.winner === winner).length)
      const mean = (value: (end: State) => number) =>
        (ends.reduce((sum, end) => sum + value(end), 0) / MATCHES).toFixed(0).padStart(7)
      const points = [0, 1].map(seat => mean(end => rules[id].score(end as never, seat)).trim()).join(':')
      const kind = `${id}, ${difficulty}, against ${name}`
      console.log(
        kind.padEnd(42),
        of(1),
        of(null),
        of(0),
        mean(({ time }) => time),
        ` ${points}`,
      )
    }
  }
}
