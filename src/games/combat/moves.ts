import type { RandomSource } from '../../core/random'
import type { Pair } from '../../core/texts'
import { oneOf } from './chance'
import { type ArenaFighter, type ElementId, elMul } from './kernel'

export type MoveTypeId = 'hit' | 'strong' | 'multi' | 'heal' | 'charm'

/** The burst that is seen where a move lands. */
export type BurstId = 'boop' | 'hearts' | 'stars' | 'impact' | 'notes' | 'flame' | 'splash' | 'sparkle'

export interface MoveType {
  /** What it multiplies the damage by; a move without power does none. */
  pw?: number
  /** The chance to hit. */
  acc: number
  /** How many own turns it rests after use. */
  cd: number
  hits?: number
  /** The hit points it gives back, from and to. */
  heal?: readonly [number, number]
  /** The chance that a hit costs its target the next turn. */
  charm?: number
}

/** The five kinds of arena moves. */
export const MOVE_T: Record<MoveTypeId, MoveType> = {
  hit: { pw: 1, acc: 0.95, cd: 0 },
  strong: { pw: 1.6, acc: 0.72, cd: 3 },
  multi: { pw: 0.5, acc: 0.9, cd: 2, hits: 2 },
  heal: { acc: 1, cd: 3, heal: [13, 19] },
  charm: { pw: 0.6, acc: 0.9, cd: 2, charm: 0.4 },
}

export interface Move {
  t: MoveTypeId
  fx: BurstId
  n: Pair
}

const row = (t: MoveTypeId, fx: BurstId, de: string, en: string): Move => ({ t, fx, n: { de, en } })

/** Every arena move; the three of a species are its id with 1, 2 and 3. */
export const MOVES: Readonly<Record<string, Move>> = {
  boop: row('hit', 'boop', 'Boop-Blitz', 'Boop Bolt'),
  mopsi1: row('heal', 'hearts', 'Nickerchen', 'Power Nap'),
  mopsi2: row('hit', 'hearts', 'Kuschel-Rempler', 'Cuddle Bump'),
  mopsi3: row('charm', 'hearts', 'Schnuffel-Charme', 'Snuffle Charm'),
  flauschi1: row('multi', 'stars', 'Woll-Wirbel', 'Wool Whirl'),
  flauschi2: row('heal', 'sparkle', 'Wolken-Ruhe', 'Cloud Calm'),
  flauschi3: row('hit', 'stars', 'Määäh-Schall', 'Baa Blast'),
  grummel1: row('strong', 'impact', 'Grummel-Stampfer', 'Grumble Stomp'),
  grummel2: row('hit', 'impact', 'Mini-Ork-Rempler', 'Mini Orc Ram'),
  grummel3: row('charm', 'notes', 'Grimm-Blick', 'Grumpy Glare'),
  zahni1: row('hit', 'flame', 'Konfetti-Feuer', 'Confetti Fire'),
  zahni2: row('strong', 'impact', 'RAWR-Sturm', 'RAWR Storm'),
  zahni3: row('multi', 'stars', 'Flügel-Wirbel', 'Wing Flurry'),
  glibbi1: row('charm', 'hearts', 'Wabbel-Wackler', 'Wobble Waggle'),
  glibbi2: row('hit', 'splash', 'Blubber-Spritzer', 'Bubble Splash'),
  glibbi3: row('heal', 'splash', 'Gel-Regeneration', 'Gel Regen'),
  wuschel1: row('multi', 'impact', 'Hoppel-Kombo', 'Hop Combo'),
  wuschel2: row('hit', 'stars', 'Ohren-Schwinger', 'Ear Swing'),
  wuschel3: row('charm', 'hearts', 'Knuffel-Blick', 'Bunny Eyes'),
  boo1: row('charm', 'notes', 'Buuuh-Schreck', 'Boo Scare'),
  boo2: row('hit', 'stars', 'Geister-Wusch', 'Ghost Whoosh'),
  boo3: row('strong', 'impact', 'Nacht-Schub', 'Night Shove'),
  kraxx1: row('multi', 'impact', 'Flatter-Trommel', 'Flap Drum'),
  kraxx2: row('hit', 'notes', 'Ultraschall-Fiep', 'Ultrasonic Squeak'),
  kraxx3: row('strong', 'impact', 'Sturzflug', 'Dive Bomb'),
  funki1: row('hit', 'stars', 'Sternschnuppen-Schuss', 'Shooting Star'),
  funki2: row('charm', 'sparkle', 'Glitzer-Blende', 'Glitter Flash'),
  funki3: row('heal', 'sparkle', 'Wunsch-Funke', 'Wish Spark'),
  luni1: row('charm', 'notes', 'Schlaf-Schuhu', 'Sleepy Hoot'),
  luni2: row('hit', 'stars', 'Mondstaub-Wurf', 'Moondust Toss'),
  luni3: row('heal', 'sparkle', 'Sternen-Segen', 'Star Blessing'),
  vulki1: row('strong', 'flame', 'Lava-Bauchklatscher', 'Lava Belly Flop'),
  vulki2: row('hit', 'flame', 'Glut-Püsterchen', 'Ember Puff'),
  vulki3: row('multi', 'flame', 'Funken-Regen', 'Spark Rain'),
  prisma1: row('heal', 'sparkle', 'Regenbogen-Segen', 'Rainbow Blessing'),
  prisma2: row('hit', 'stars', 'Prisma-Strahl', 'Prism Beam'),
  prisma3: row('charm', 'hearts', 'Einhorn-Charme', 'Unicorn Charm'),
  nyx1: row('strong', 'stars', 'Void-Knuddler', 'Void Cuddle'),
  nyx2: row('hit', 'stars', 'Sternen-Peitsche', 'Star Whip'),
  nyx3: row('charm', 'notes', 'Dunkel-Kicher', 'Dark Giggle'),
  quarzi1: row('hit', 'sparkle', 'Kristallgeweih-Stoß', 'Crystal Antler Charge'),
  quarzi2: row('strong', 'stars', 'Sternenschauer', 'Starfall Shower'),
  quarzi3: row('heal', 'sparkle', 'Amberglanz-Segen', 'Amber Glow Blessing'),
  schlupfi1: row('hit', 'stars', 'Riss-Schlag', 'Rift Strike'),
  schlupfi2: row('multi', 'impact', 'Flügel-Verwirrspiel', 'Wing Mischief'),
  schlupfi3: row('charm', 'notes', 'Frechdachs-Grinsen', 'Cheeky Grin'),
  donni1: row('hit', 'sparkle', 'Sturmhauch', 'Storm Breath'),
  donni2: row('strong', 'impact', 'Gewitter-Stoß', 'Thunder Charge'),
  donni3: row('heal', 'sparkle', 'Wächter-Segen', 'Guardian’s Blessing'),
  traumi1: row('hit', 'stars', 'Sternenstaub-Wirbel', 'Stardust Swirl'),
  traumi2: row('heal', 'sparkle', 'Traumlicht', 'Dream Light'),
  traumi3: row('charm', 'notes', 'Sanftes Schimmern', 'Gentle Shimmer'),
}

/** The arena moves of a species; who isn't one has none. */
export const movesFor = (species: string): string[] =>
  [1, 2, 3].map(n => `${species}${n}`).filter(id => Object.hasOwn(MOVES, id))

export interface DepthMove {
  id: string
  de: string
  en: string
  pw: number
  /** How many turns it rests after use. */
  cd: number
  hits?: number
  /** It brings the status of its user's element. */
  st?: true
  /** The share of the damage that its user takes as well. */
  rueck?: number
  /** The share of the user's hit points that it gives back. */
  heal?: number
  /** What it lowers after a hit. */
  deb?: 'atk' | 'spd'
}

/** What an element can do in the depths. */
export const ELMOVES: Record<ElementId, readonly [DepthMove, DepthMove]> = {
  blatt: [
    { id: 'ranke', de: 'Blattpeitsche', en: 'Leaf whip', pw: 1, cd: 0 },
    { id: 'wurzel', de: 'Wurzelgriff', en: 'Root grip', pw: 1.85, cd: 2, st: true },
  ],
  welle: [
    { id: 'welle', de: 'Wellenschlag', en: 'Wave slap', pw: 1.05, cd: 0 },
    { id: 'strudel', de: 'Strudel', en: 'Whirlpool', pw: 1.6, cd: 2, hits: 2, st: true },
  ],
  glut: [
    { id: 'glut', de: 'Glutstoß', en: 'Ember push', pw: 1.15, cd: 0 },
    { id: 'rolle', de: 'Flammenrolle', en: 'Flame roll', pw: 2.1, cd: 3, rueck: 0.15, st: true },
  ],
  licht: [
    { id: 'blitz', de: 'Blendstrahl', en: 'Dazzle beam', pw: 1.15, cd: 0 },
    { id: 'kuss', de: 'Sonnenkuss', en: 'Sun kiss', pw: 0, cd: 3, heal: 0.32, st: true },
  ],
  schatten: [
    { id: 'hieb', de: 'Schattenhieb', en: 'Shadow strike', pw: 1.2, cd: 0 },
    { id: 'schleier', de: 'Nachtschleier', en: 'Night veil', pw: 1.75, cd: 2, deb: 'atk' },
  ],
}

/** What a boss of the depths can do besides. */
export const BOSSMOVE: Record<ElementId, DepthMove> = {
  blatt: { id: 'dorn', de: 'Dornensturm', en: 'Thorn storm', pw: 1.5, cd: 2, hits: 2 },
  welle: { id: 'flut', de: 'Flutwelle', en: 'Tidal wave', pw: 2.2, cd: 3 },
  glut: { id: 'inferno', de: 'Funkenregen', en: 'Spark rain', pw: 1.4, cd: 2, hits: 2 },
  licht: { id: 'nova', de: 'Gleißnova', en: 'Glare nova', pw: 2, cd: 3, deb: 'spd' },
  schatten: { id: 'finster', de: 'Finsterklaue', en: 'Umbral claw', pw: 2.2, cd: 3 },
}

/** The shove: always ready. */
export const REMPLER: DepthMove = { id: 'rempler', de: 'Rempler', en: 'Shove', pw: 0.62, cd: 0 }

interface Choice {
  pw?: number
  heal?: unknown
}

/** The strongest move; of equal ones the first. */
const strongest = <M extends Choice>(pool: readonly M[], mul = 1): M =>
  pool.reduce((best, move) => ((move.pw ?? 0) * mul > (best.pw ?? 0) * mul ? move : best))

/** What the computer does with the moves that are ready, by the share of health it has left. */
export function chooseMove<M extends Choice>(
  pool: readonly M[],
  health: number,
  own: ElementId,
  foe: ElementId,
  random: RandomSource,
): M {
  let choice = strongest(pool, elMul(own, foe))
  const heal = health < 0.45 && pool.find(move => move.heal)
  if (heal && random() < 0.7) choice = heal
  return random() < 0.2 ? oneOf(random, pool) : choice
}

/** What the arena's computer does: the more often it errs, the more it leaves to chance and the less it heals. */
export function chooseArenaMove(fighter: ArenaFighter, error: number, random: RandomSource): string {
  const all = movesFor(fighter.species).map(id => ({ id, ...MOVE_T[MOVES[id].t] }))
  const ready = all.filter(({ id }) => !fighter.cd[id])
  let pool = ready.length ? ready : all
  const health = fighter.hp / Math.max(1, fighter.max)
  const strikes = pool.filter(move => !move.heal)
  if (health >= 0.75 && strikes.length) pool = strikes
  const heal = health < 0.42 && pool.find(move => move.heal)
  if (heal && random() > 1.2 * error) return heal.id
  return (random() < error ? oneOf(random, pool) : strongest(pool)).id
}
