/*
 * Turns the pet's traits, the phase of day and the weather into a list of scene names with
 * weights. Small helpers give a weight when the phase or weather fits and a fallback when it
 * doesn't, and each call builds the list anew from them. No scene is picked or started here.
 */
import { SPECIES } from '../../art/species'
import { own } from '../../core/numbers'
import type { PetRecord } from '../../state/records'
import { curA } from '../../world/model/world-state'
import { type DayPhase, SUN } from '../sun'
import { type WeatherKind, weatherKind } from '../weather'
import { findsToday, MOST_FINDS } from './memory'

export type Choice = [scene: string, weight: number]

/** What needs the open sky, or earth to dig in. */
const OUTDOORS = [
  ...['butterfly', 'clouds', 'puddle', 'sunbathe', 'snowplay', 'stargaze', 'fogwonder', 'windchase'],
  ...['rainbowjoy', 'sunsetwatch', 'dig'],
]

/** What the pet would like to do, and how much. A weight of 0 rules it out. */
export function choices(
  { species, stage, joy, ene }: PetRecord,
  mayAsk: boolean,
  weather: WeatherKind = weatherKind(),
  { phase, night }: { phase: DayPhase; night: boolean } = SUN.upd(),
): Choice[] {
  const wild = own(SPECIES, species)?.wild
  const old = stage === 'adult' || stage === 'mature'
  const senior = stage === 'senior'
  const during = (phases: DayPhase[], weight: number) => (phases.includes(phase) ? weight : 0)
  const inWeather = (kinds: WeatherKind[], weight: number, otherwise = 0) =>
    kinds.includes(weather) ? weight : otherwise
  // In rain, storm or snow the helper gives 1, which the negation turns to false: a foggy night
  // gives stargaze 16, a rainy one 0. With 'starsky' the hour doesn't matter.
  const stars = weather === 'starsky' || (night && !inWeather(['rain', 'storm', 'snow'], 1))
  // Names are not unique, as 'nap' stands here twice: a mature pet with ene 40 gets one entry of
  // 10 and one of 8.
  const list: Choice[] = [
    ['convo', 30],
    ['monolog', 26],
    ['dance', joy > 55 ? (wild ? 10 : 16) : 4],
    ['sing', wild ? 5 : 12],
    ['laugh', 10],
    ['grumble', wild ? 18 : 4],
    ['sneeze', 8],
    ['stretch', night ? 14 : 6],
    ['butterfly', inWeather(['sun'], old ? 7 : 14)],
    ['clouds', inWeather(['cloud'], 14, 3)],
    ['puddle', inWeather(['rain'], wild ? 8 : 12)],
    ['sunbathe', inWeather(['sun', 'heat'], during(['noon', 'afternoon'], 15))],
    ['snowplay', inWeather(['snow'], 22)],
    ['stargaze', stars ? 16 : 0],
    ['fogwonder', inWeather(['fog'], 18)],
    ['windchase', inWeather(['wind'], 18)],
    ['rainbowjoy', inWeather(['rainbow'], 40)],
    ['sunsetwatch', inWeather(['rain', 'storm'], 0, during(['golden', 'dusk'], 18))],
    ['morningstretch', during(['dawn', 'morning'], 12)],
    ['roll', 8],
    ['dig', findsToday() < MOST_FINDS ? 9 : 2],
    ['mirror', 8],
    ['watch', 7],
    ['nap', ene < 55 ? 10 : 4],
    ['quirk', senior ? 12 : 20],
    ['askYou', mayAsk ? 24 : 0],
    ['babble', stage === 'baby' ? 18 : 0],
    ['nap', senior ? 16 : stage === 'mature' ? 8 : 0],
    ['oldtale', senior ? 22 : 0],
  ]
  // Indoors these entries are missing altogether, while elsewhere an unfit scene stays in the list
  // with 0.
  return curA() === 'innen' ? list.filter(([scene]) => !OUTDOORS.includes(scene)) : list
}
