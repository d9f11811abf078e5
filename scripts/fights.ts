/**
 * Lets all kinds of pets fight each other, a boss and the depths, and prints who wins how often.
 * Run it with `npm run fights`, or `npm run fights -- 5` for five times as many fights.
 */
import { SPECIES_IDS } from '../src/art/species'
import type { RandomSource } from '../src/core/random'
import { mulberry32 } from '../src/core/seeded'
import {
  type ArenaFight,
  type Champion,
  newDuel,
  newTeamFight,
  stranger,
} from '../src/games/combat/arena-fight'
import { newBossFight } from '../src/games/combat/boss'
import { oneOf, whole } from '../src/games/combat/chance'
import { newRun } from '../src/games/combat/depth-run'
import { DGS, type Dungeon, eliteMods, levelAt } from '../src/games/combat/dungeons'
import { GATHER, mayUse } from '../src/games/combat/exchange'
import { ELEMENTS, type ElementId, petEl } from '../src/games/combat/kernel'
import { chooseArenaMove, movesFor } from '../src/games/combat/moves'
import {
  type ArenaPlayer,
  type DepthPlayer,
  playAction,
  playArena,
  playRun,
} from '../src/games/combat/test-play'

const TIMES = Number(process.argv[2] ?? 1)
let fights = 0

const percent = (share: number) => `${(share * 100).toFixed(0)}%`

/** The share of `times` fights that are won, each on a seed of its own. */
function won(times: number, fight: (random: RandomSource, i: number) => boolean): number {
  let wins = 0
  for (let i = 0; i < times; i++) if (fight(mulberry32(++fights), i)) wins++
  return wins / times
}

function print(title: string, rows: (string | number)[][]): void {
  const widths = rows[0].map((_, column) => Math.max(...rows.map(row => String(row[column]).length)))
  const line = (row: (string | number)[]) =>
    row.map((cell, i) => (i ? String(cell).padStart(widths[i]) : String(cell).padEnd(widths[0]))).join('  ')
  console.log(`\n${title}\n${rows.map(line).join('\n')}`)
}

const talents = (random: RandomSource) => {
  const [atk, def, spd] = [1, 2, 3].map(() => whole(random, 0, 6))
  return { atk, def, spd }
}

const champion = (species: string, klv: number, random: RandomSource, bondLvl = 1): Champion => ({
  pet: { species, stage: 'adult', name: species, acc: [], klv, tal: talents(random), bondLvl },
  petIdx: 0,
})

const rival = (species: string, klv: number, random: RandomSource) => ({
  ...stranger(species, 'adult'),
  k: klv,
  tl: Object.values(talents(random)),
})

const members = (el: ElementId) => SPECIES_IDS.filter(id => petEl(id) === el)
const anyone = (random: RandomSource) => oneOf(random, SPECIES_IDS)

// Players of the arena
const ready = (fight: ArenaFight) =>
  [...movesFor(fight[fight.turn].species), GATHER].filter(move => mayUse(fight[fight.turn], move))

/** The game's own opponent, by how often it errs. */
const computer =
  (error: number): ArenaPlayer =>
  (fight, random) =>
    chooseArenaMove(fight[fight.turn], error, random)

const child: ArenaPlayer = (fight, random) => oneOf(random, ready(fight))

/** Goes through everything it could do a few times in its mind, and does what ended best. */
const thinker: ArenaPlayer = (fight, random) => {
  const imagine = (move: string) => {
    let wins = 0
    for (let i = 0; i < 40; i++) {
      const copy = structuredClone(fight)
      const winner = playAction(copy, move, random) ?? playArena(copy, { A: HARD, B: HARD }, random)
      if (winner === fight.turn) wins++
    }
    return wins
  }
  const outlook = ready(fight).map(move => ({ move, wins: imagine(move) }))
  return outlook.reduce((best, next) => (next.wins > best.wins ? next : best)).move
}

const [EASY, STANDARD, HARD] = [0.28, 0.14, 0.05].map(computer)

// Players of the depths
const wanderer: DepthPlayer = ({ me }, random) =>
  oneOf(random, [...me.mv.map(({ id }) => id).filter(id => !me.cd[id]), GATHER])

/** Heals when weak, takes cover from strong blows, and strikes hard otherwise. */
const delver: DepthPlayer = ({ me, foe }) => {
  const able = me.mv.filter(({ id }) => !me.cd[id])
  const health = me.hp / me.max
  const heal = able.find(move => move.heal)
  if (heal && health < 0.6) return heal.id
  if (health < 0.5 && (foe?.next?.pw ?? 0) * (foe?.next?.hits ?? 1) >= 1.5) return GATHER
  const power = ({ pw, hits = 1 }: (typeof able)[number]) => pw * hits
  return able.reduce((best, move) => (power(move) > power(best) ? move : best)).id
}

/** One pet against another; half of the time the other one begins. */
const duel =
  (mine: [string, number], theirs: [string, number], players = [STANDARD, STANDARD]) =>
  (random: RandomSource, i: number): boolean => {
    const begins = i % 2 === 0
    const [first, second] = begins ? [mine, theirs] : [theirs, mine]
    const fight = newDuel(champion(...first, random), rival(...second, random), true, random)
    const [me, foe] = players
    const winner = playArena(fight, begins ? { A: me, B: foe } : { A: foe, B: me }, random)
    return (winner === 'A') === begins
  }

const average = (list: number[]) => list.reduce((sum, value) => sum + value, 0) / list.length

function species(): void {
  const levels = [3, 20, 100, 1000]
  const rows = SPECIES_IDS.map(id => ({
    id,
    shares: levels.map(level =>
      average(
        SPECIES_IDS.filter(foe => foe !== id).map(foe => won(20 * TIMES, duel([id, level], [foe, level]))),
      ),
    ),
  }))
  rows.sort((a, b) => average(b.shares) - average(a.shares))
  print('How often a species wins against all others of its level', [
    ['', 'class', ...levels.map(level => `level ${level}`)],
    ...rows.map(({ id, shares }) => [id, petEl(id), ...shares.map(percent)]),
  ])
}

function classes(): void {
  const meet = (mine: ElementId, theirs: ElementId) =>
    won(600 * TIMES, (random, i) =>
      duel([oneOf(random, members(mine)), 20], [oneOf(random, members(theirs)), 20])(random, i),
    )
  print('How often a class wins against another at level 20', [
    ['', ...ELEMENTS],
    ...ELEMENTS.map(mine => [mine, ...ELEMENTS.map(theirs => percent(meet(mine, theirs)))]),
  ])
}

function levelsAhead(): void {
  const gaps = [0, 1, 2, 3, 5, 10, 20, 50]
  const against = (level: number, gap: number) =>
    won(1000 * TIMES, (random, i) => duel([anyone(random), level + gap], [anyone(random), level])(random, i))
  print('How often the pet wins that is so many levels ahead (a fair league allows 3)', [
    ['', ...gaps.map(gap => `+${gap}`)],
    ...[5, 20, 100, 1000].map(level => [`level ${level}`, ...gaps.map(gap => percent(against(level, gap)))]),
  ])
}

function players(): void {
  const skills: [string, ArenaPlayer, number][] = [
    ['taps anything', child, 1000],
    ['plays like the computer', STANDARD, 1000],
    ['thinks ahead', thinker, 60],
    ['thinks ahead, 3 levels behind', thinker, 60],
  ]
  print('How often a player beats the computer at level 20, by its difficulty', [
    ['', 'easy', 'standard', 'hard'],
    ...skills.map(([name, player, times], row) => [
      name,
      ...[EASY, STANDARD, HARD].map(foe =>
        percent(
          won(times * TIMES, (random, i) =>
            duel([anyone(random), row === 3 ? 17 : 20], [anyone(random), 20], [player, foe])(random, i),
          ),
        ),
      ),
    ]),
  ])
}

/** The own pets begin here, as they do in the game. */
function company(): void {
  const levels = [3, 20, 100, 1000]
  const row = (name: string, start: (level: number, random: RandomSource) => ArenaFight) => [
    name,
    ...levels.map(level =>
      percent(
        won(
          1000 * TIMES,
          random => playArena(start(level, random), { A: STANDARD, B: STANDARD }, random) === 'A',
        ),
      ),
    ),
  ]
  const own = (level: number, random: RandomSource, bond = 1) => champion(anyone(random), level, random, bond)
  const foe = (random: RandomSource) => stranger(anyone(random), 'adult')
  print('How often the own side wins', [
    ['', ...levels.map(level => `level ${level}`)],
    row('alone', (level, random) => newDuel(own(level, random), foe(random), false, random)),
    row('alone, bond 25', (level, random) => newDuel(own(level, random, 25), foe(random), false, random)),
    row('alone, bond 50', (level, random) => newDuel(own(level, random, 50), foe(random), false, random)),
    row('in a team', (level, random) =>
      newTeamFight([own(level, random), own(level, random)], [foe(random), foe(random)], false, random),
    ),
    row('two against the boss', (level, random) =>
      newBossFight(own(level, random), own(level, random), false, random),
    ),
    row('against the boss with an ally', (level, random) =>
      newBossFight(own(level, random), null, false, random),
    ),
  ])
}

function depths(): void {
  const ahead = [-5, 0, 5, 10, 20, 40]
  const row = (name: string, dungeon: Dungeon, tier = 1, player = delver, elite = false) => [
    name,
    ...ahead.map(gap => {
      let rooms = 0
      const times = 300 * TIMES
      const share = won(times, (random, i) => {
        const level = Math.max(1, levelAt(dungeon, tier) + gap)
        const mods = elite ? eliteMods(`2026-W${i % 52}`) : undefined
        const run = newRun(champion(anyone(random), level, random, 10).pet, { dungeon, tier, mods }, random)
        const end = playRun(run, player, random)
        rooms += run.at
        return end
      })
      return `${percent(share)} (${(rooms / times).toFixed(1)})`
    }),
  ]
  print(
    'How often a run reaches its end, by the levels above the dungeon’s; and how many of the five rooms it passes',
    [
      ['', ...ahead.map(gap => (gap > 0 ? `+${gap}` : gap))],
      ...DGS.map(dungeon => row(dungeon.id, dungeon)),
      row('scheune, depth 10', DGS[0], 10),
      row('scheune, tapping anything', DGS[0], 1, wanderer),
      row('weekly boss in scheune', DGS[0], 2, delver, true),
    ],
  )
  print('How often a run reaches its end by class, 20 levels ahead', [
    ['', ...DGS.map(({ id }) => id)],
    ...ELEMENTS.map(el => [
      el,
      ...DGS.map(dungeon =>
        percent(
          won(600 * TIMES, random => {
            const { pet } = champion(oneOf(random, members(el)), levelAt(dungeon, 1) + 20, random, 10)
            return playRun(newRun(pet, { dungeon, tier: 1 }, random), delver, random)
          }),
        ),
      ),
    ]),
  ])
}

const start = performance.now()
for (const part of [species, classes, levelsAhead, players, company, depths]) part()
console.log(
  `\n${fights} fights and runs in ${((performance.now() - start) / 1000).toFixed(0)} s; none was endless.`,
)
