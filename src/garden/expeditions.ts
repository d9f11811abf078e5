/*
 * Sends a pet on a trip and hands out what it found. The state holds a single trip: setOff writes
 * it, comeHome clears it and pays, and both work on whichever state they are given. DESTS supplies
 * the length, the finds, the condition and the stories of a trip. The game's own state goes
 * through endTrip, which runs comeHome as a transaction and falls back to S itself when the device
 * can't store.
 */
import { expRemain, fellIllOn } from '../care/rules/trip'
import { clamp, own } from '../core/numbers'
import { draw, pick, rnd } from '../core/random'
import { LANG, type Pair, tx } from '../core/texts'
import { MIN, now } from '../core/time'
import { ITEMS } from '../economy/items'
import { wxMods } from '../sky/weather'
import { earnCoins } from '../state/counters'
import { type GameState, S } from '../state/game-state'
import type { PetRecord } from '../state/records'
import { markDirty } from '../state/save'
import { atomic } from '../state/transactions'

export interface Destination {
  name: Pair
  /** Its painting. */
  art: string
  /**
   * Full length in milliseconds; setOff copies it into the trip.
   */
  dur: number
  /**
   * The range of the draw, before comeHome halves it for an early return and multiplies it by the
   * luck of the weather.
   */
  coins: readonly [from: number, to: number]
  /**
   * Keys of ITEMS. Two finds are drawn independently, so the same one may come twice.
   */
  items: readonly string[]
  /** How likely a star is. */
  star: number
  /**
   * Asked at departure and not again on the way home.
   */
  cond(state: GameState, pet: PetRecord): boolean
  /**
   * The words for cond. Nothing ties the two together, so they must be changed together.
   */
  condTxt: Pair
  /**
   * comeHome picks from the list of the current language and puts the pet's name in place of every
   * {n}. The two lists needn't be equally long.
   */
  stories: { de: string[]; en: string[] }
}

/**
 * A running trip stores its key from here. If a key is renamed, comeHome finds no place for that
 * trip and ends it without a reward.
 */
export const DESTS: Readonly<Record<string, Destination>> = {
  forest: {
    name: { de: 'Flüsterwald', en: 'Whisperwood' },
    art: 'background-forest',
    dur: 15 * MIN,
    coins: [14, 30],
    items: ['apple', 'carrot', 'strawberry', 'soap'],
    star: 0.02,
    cond: () => true,
    condTxt: { de: 'immer offen', en: 'always open' },
    stories: {
      de: [
        '{n} hat einem Eichhörnchen beim Nüsse-Zählen geholfen.',
        '{n} hat sich im Farn versteckt und alle Vögel erschreckt. Hihi.',
        '{n} fand einen Pfad aus Gänseblümchen und ist ihm bis zum Ende gefolgt.',
        'Ein Frosch hat {n} das Quaken beigebracht. Fast.',
      ],
      en: [
        '{n} helped a squirrel count nuts.',
        '{n} hid in the ferns and startled all the birds. Hihi.',
        '{n} found a daisy path and followed it to the very end.',
        'A frog taught {n} how to croak. Almost.',
      ],
    },
  },
  beach: {
    name: { de: 'Muschelstrand', en: 'Shell Beach' },
    art: 'background-beach',
    dur: 30 * MIN,
    coins: [24, 48],
    items: ['melon', 'sushi', 'strawberry', 'bath'],
    star: 0.035,
    // Owning the beach opens it at once. Otherwise the Set counts different species, so one that
    // is listed twice in the album counts once.
    cond: ({ owned, album }) => Boolean(owned.beach) || new Set(album.seen).size >= 4,
    condTxt: { de: '4 Arten entdeckt', en: 'discover 4 species' },
    stories: {
      de: [
        '{n} hat eine Sandburg gebaut, mit Meerblick-Zimmer!',
        '{n} hat mit einer Krabbe Scherenstein-Papier gespielt.',
        'Eine Welle hat {n} nassgespritzt. Die Rache: ein perfekter Bauchklatscher.',
        '{n} hat eine Muschel gefunden, die wie du klingt, wenn du lachst.',
      ],
      en: [
        '{n} built a sandcastle, with a sea-view room!',
        '{n} played rock-claw-scissors with a crab.',
        'A wave splashed {n}. The revenge: a perfect belly flop.',
        '{n} found a shell that sounds like your laugh.',
      ],
    },
  },
  mount: {
    name: { de: 'Wolkenberge', en: 'Cloud Peaks' },
    art: 'background-clouds9',
    dur: 60 * MIN,
    coins: [50, 90],
    items: ['cookie', 'cake', 'med', 'vita'],
    star: 0.06,
    // The one condition that depends on the pet that is to go; another pet of the same player may
    // still be refused.
    cond: (_state, pet) => pet.bondLvl >= 5,
    condTxt: { de: 'Zuneigung Level 5', en: 'bond level 5' },
    stories: {
      de: [
        '{n} hat auf dem Gipfel deinen Namen ins Echo gerufen.',
        '{n} ist auf einer Wolke Probe gelegen. Urteil: 10/10 flauschig.',
        'Ein Adler wollte {n} adoptieren. {n} hat höflich abgelehnt.',
        '{n} hat den Sonnenuntergang für dich fotografiert. Im Herzen.',
      ],
      en: [
        '{n} shouted your name into the echo at the summit.',
        '{n} test-napped on a cloud. Verdict: 10/10 fluffy.',
        'An eagle wanted to adopt {n}. {n} politely declined.',
        '{n} photographed the sunset for you. In its heart.',
      ],
    },
  },
  lava: {
    name: { de: 'Gluthöhlen', en: 'Ember Caves' },
    art: 'background-lava',
    dur: 45 * MIN,
    coins: [40, 80],
    items: ['meat', 'pizza', 'burger', 'med'],
    star: 0.05,
    cond: ({ owned }) => Boolean(owned.lava),
    condTxt: {
      de: '„Vulkanhöhle“ aus dem Shop besitzen',
      en: 'own the Volcano cave from the shop',
    },
    stories: {
      de: [
        '{n} hat Marshmallows über einem Lavastrom geröstet. Fachmännisch.',
        '{n} hat einen Glutstein als Handwärmer eingesteckt.',
        'Ein Feuersalamander fand {n} „cool“. Wortwörtlich.',
      ],
      en: [
        '{n} roasted marshmallows over a lava stream. Expertly.',
        '{n} pocketed an ember stone as a hand warmer.',
        'A fire salamander called {n} "cool". Literally.',
      ],
    },
  },
  space: {
    name: { de: 'Sternenmeer', en: 'Sea of Stars' },
    art: 'background-space',
    dur: 90 * MIN,
    coins: [80, 140],
    items: ['magic', 'candy', 'cake', 'vita'],
    star: 0.11,
    // The stars are a threshold, not a price: setOff takes none away.
    cond: ({ stars }) => stars >= 3,
    condTxt: { de: '3 Sterne besitzen', en: 'own 3 stars' },
    stories: {
      de: [
        '{n} hat einem müden Stern eine Gute-Nacht-Geschichte erzählt.',
        '{n} ist einmal um einen Mini-Planeten gehüpft. Neuer Rekord: 12 Sekunden.',
        '{n} hat Sternenstaub gesammelt, er kitzelt in der Nase.',
      ],
      en: [
        '{n} told a sleepy star a bedtime story.',
        '{n} hopped around a mini planet. New record: 12 seconds.',
        '{n} collected stardust, it tickles the nose.',
      ],
    },
  },
}

/**
 * More than a trip costs, so a pet doesn't leave with its last strength. From 50 it could go three
 * times without a rest (50, 40, 30) and would then be refused at 20.
 */
export const NEEDED_ENERGY = 30
const COSTS_ENERGY = 10
/** Above this the weather brings so much luck that there may be a second find. */
const RAINBOW = 1.4

/** Sends a pet off; answers why it can't go, or nothing. */
export function setOff(state: GameState, pet: PetRecord, dest: string): 'tired' | 'locked' | 'away' | null {
  const place = own(DESTS, dest)
  // An unknown destination gets the same answer as a trip under way. There is one trip for the
  // whole state, so a second pet has to wait as well. All checks come before the first change, so
  // a refusal leaves the state as it was.
  if (!place || state.exp) return 'away'
  if (pet.ene < NEEDED_ENERGY) return 'tired'
  if (!place.cond(state, pet)) return 'locked'
  // Keeps the id and not the pet, which may be gone by the time the trip ends.
  state.exp = { petId: pet.id, dest, start: now(), dur: place.dur }
  pet.ene = Math.max(0, pet.ene - COSTS_ENERGY)
  return null
}

/**
 * A report for telling the tale. Coins, finds and star are already in the state when it is
 * returned, so adding them again would pay twice.
 */
export interface Homecoming {
  petId: string
  dest: string
  recalled: boolean
  coins: number
  /** The second one was found under a rainbow. */
  items: string[]
  star: boolean
  story: string
}

/**
 * Ends the trip of a state and gives what was found, once; nothing when nobody was away, or who was is gone or
 * fell ill on the way. Whoever is called back early brings half.
 */
export function comeHome(state: GameState, early = expRemain() > 0): Homecoming | null {
  const trip = state.exp
  // Cleared before any check, so every way out ends the trip and a second call finds nothing to
  // pay. The default of early was worked out on entry, while the trip still stood.
  state.exp = null
  const place = trip && own(DESTS, trip.dest)
  const pet = trip && state.pets.find(({ id }) => id === trip.petId)
  if (!place || !pet || fellIllOn(trip, pet)) return null
  const luck = wxMods().loot
  // Rounded once, after all factors: 15 coins drawn, called back early at a luck of 1, make 7.5
  // and thus 8.
  const coins = Math.round(rnd(...place.coins) * (early ? 0.5 : 1) * luck)
  const items: string[] = []
  // A whole trip skips the draw and is sure of a find; an early return has an even chance.
  if (!early || draw() < 0.5) items.push(pick(place.items))
  // Doesn't ask for a whole trip, so under strong luck an early return brings none, one or two
  // finds.
  if (luck > RAINBOW && draw() < 0.5) items.push(pick(place.items))
  // Luck multiplies the chance: at 1.5, the 0.11 of the Sea of Stars would become 0.165. An early
  // return never brings a star.
  const star = !early && draw() < place.star * luck
  // The name comes from a function because replaceAll reads $& and the like in a plain string as
  // patterns: Lo$&tta would turn into Lo{n}tta.
  const story = pick(place.stories[LANG]).replaceAll('{n}', () => pet.name)
  earnCoins(state, coins)
  for (const id of items) state.inv[id] = (state.inv[id] ?? 0) + 1
  if (star) state.stars++
  pet.joy = clamp(pet.joy + 10, 0, 100)
  return { petId: pet.id, dest: trip.dest, recalled: early, coins, items, star, story }
}

/** Brings home who is on a trip. Nothing when nobody has a tale to tell, or when it couldn't be stored yet. */
export function endTrip(recalled: boolean): Homecoming | null {
  if (!S.exp) return null
  // Pet and start together name the trip, so the next trip of the same pet gets a key of its own.
  const ended = atomic(
    `expedition-finish:${S.exp.petId}:${S.exp.start}`,
    state => comeHome(state, recalled),
    { action: 'expedition-finish', recalled },
  )
  if (ended.ok) return ended.result as Homecoming | null
  // A device that stores or reads nothing more keeps no pet away
  if (ended.reason !== 'read' && !ended.reason.startsWith('storage')) return null
  // Works on S directly, without the transaction, and therefore has to mark the change itself.
  const home = comeHome(S, recalled)
  markDirty()
  return home
}

export const away = (n: string) => tx({ de: `${n} ist gerade auf Ausflug!`, en: `${n} is out on a trip!` })

/**
 * The id must be a key of ITEMS; an unknown one throws here.
 */
export const itemName = (id: string) => tx(ITEMS[id].name)
