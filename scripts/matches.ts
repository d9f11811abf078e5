/**
 * Lets the computer player play many matches against itself and against weaker players, and prints who won.
 * Run it with `npm run matches`, or `npm run matches -- 500` for that many matches of each kind.
 */
import { clumsy, computer, type End, ERRORS, PLAYERS, playCards, playSkill } from './match-players'

const MATCHES = Number(process.argv[2] ?? 200)

const mean = (values: number[]) => Math.round(values.reduce((sum, value) => sum + value, 0) / values.length)

function row(name: string, play: (seed: number) => End): void {
  const ends = Array.from({ length: MATCHES }, (_, i) => play(i + 1))
  const share = (winner: number | null) => {
    const won = ends.filter(end => end.winner === winner).length
    return `${Math.round((100 * won) / MATCHES)} %`.padStart(7)
  }
  const seats = ends[0].points.map((_points, seat) => seat)
  const points = seats.map(seat => mean(ends.map(end => end.points[seat]))).join(':')
  const seconds = String(mean(ends.map(({ time }) => time))).padStart(8)
  console.log(name.padEnd(50), ...seats.map(share), share(null), seconds, ' ', points)
}

console.log('Shares won by the player, by the computer and by nobody; seconds; points')
for (const difficulty in ERRORS) {
  for (const id of ['petpong', 'pfotenflitz', 'bombengarten'] as const) {
    for (const [name, player] of Object.entries(PLAYERS)) {
      row(`${id}, ${difficulty}, against ${name}`, seed =>
        playSkill(id, seed, difficulty, player(id, seed, difficulty)),
      )
    }
  }
  const opponent = computer(difficulty)
  row(`cards, ${difficulty}, against itself`, seed => playCards(seed, [opponent, opponent]))
  row(`cards, ${difficulty}, against a clumsy player`, seed => playCards(seed, [clumsy, opponent]))
}
for (const seats of [3, 4]) {
  row(`cards, ${seats} in a room`, seed => playCards(seed, Array(seats).fill(computer('standard'))))
}
