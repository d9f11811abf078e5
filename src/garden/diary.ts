/*
 * Records the pets' memorable moments in the game state and puts them into words when they are
 * read. diary stamps a moment and passes it to writeDown, which sets it at the front of the list;
 * diaryTxt later fills the template of its kind with the stored values. Only kind and values are
 * saved, never the finished sentence, so a changed template also changes old entries. install
 * registers the field, with a repair for damaged lists.
 */
import { esc } from '../core/dom'
import { isPlainMap, own } from '../core/numbers'
import { type Pair, tx } from '../core/texts'
import { now } from '../core/time'
import { addFields, like } from '../state/fields'
import { type GameState, S } from '../state/game-state'
import { markDirty } from '../state/save'

type Values = Record<string, string | number>

/** One moment: when, what kind, and the names and numbers as they were then. */
export interface DiaryEntry {
  /**
   * Milliseconds from now() when written through diary; writeDown takes whatever time its caller
   * gives.
   */
  t: number
  k: string
  /**
   * The keys must match the marks in the template: a 'lvl' entry needs n and l.
   */
  v: Values
}

declare module '../state/game-state' {
  interface GameState {
    /** The newest first. */
    diary: DiaryEntry[]
  }
}

/**
 * Holds both when writing and when repairing a loaded list.
 */
export const MOST_MOMENTS = 60

/** Each kind with its little picture. */
export const DIARY_T = {
  hatch: {
    icon: 'egg',
    de: '{n} ist geschlüpft! Ein {s}{g}. Willkommen in der Familie!',
    en: '{n} hatched! A {s}{g}. Welcome to the family!',
  },
  wish: {
    icon: 'shootingstar',
    de: 'Eine Sternschnuppe! Wir haben uns etwas gewünscht.',
    en: 'A shooting star! We made a wish.',
  },
  firstsnow: {
    icon: 'snowflake',
    de: 'Der erste Schnee! {n} war ganz aus dem Häuschen.',
    en: 'First snow! {n} was over the moon.',
  },
  rainbow: {
    icon: 'fxrainbow',
    de: 'Nach dem Regen kam ein Regenbogen. {n} hat gestaunt.',
    en: 'After the rain came a rainbow. {n} was amazed.',
  },
  evolve: {
    icon: 'party',
    de: '{n} ist jetzt: {st}. Wie die Zeit vergeht…',
    en: '{n} is now: {st}. How time flies…',
  },
  lvl: { icon: 'heart', de: '{n} und du: Zuneigung Level {l}!', en: '{n} and you: bond level {l}!' },
  exp: { icon: 'backpack', de: 'Ausflug ins {d}: {story}', en: 'Trip to {d}: {story}' },
  death: {
    icon: 'star',
    de: '{n} funkelt jetzt am Himmel. {t} voller Liebe.',
    en: '{n} now sparkles in the sky. {t} full of love.',
  },
  sellpet: {
    icon: 'home',
    de: '{n} ist zu einer neuen Familie gezogen. Auf Wiedersehen, Freund.',
    en: '{n} moved to a new family. Farewell, friend.',
  },
  visit: {
    icon: 'twopeople',
    de: '{n} war zu Besuch, ihr habt zusammen getanzt!',
    en: '{n} came to visit, you danced together!',
  },
  wild: {
    icon: 'paw',
    de: 'Ein wildes {s} hat heimlich vorbeigeschaut.',
    en: 'A wild {s} secretly stopped by.',
  },
  bday: {
    icon: 'presentbox',
    de: 'Party! {n} wurde heute {m} Monat(e) alt.',
    en: 'Party! {n} turned {m} month(s) old today.',
  },
  harvest: {
    icon: 'sprout',
    de: 'Ernte aus dem Beet: {x}. Selbst angebaut schmeckt am besten!',
    en: 'Garden harvest: {x}. Home-grown tastes best!',
  },
  gold: {
    icon: 'crown',
    de: 'WUNDER: Das goldene {s} {n} ist bei euch eingezogen!',
    en: 'MIRACLE: golden {s} {n} moved in!',
  },
  quest: {
    icon: 'target',
    de: 'Wochen-Aufgabe geschafft: {q} (+{r} Sterne)',
    en: 'Weekly quest done: {q} (+{r} stars)',
  },
  duel: {
    icon: 'swords',
    de: 'Boop-Duell: {p} hat {a}:{b} gewonnen. Rache folgt bestimmt!',
    en: 'Boop duel: {p} won {a}:{b}. Revenge incoming!',
  },
  duel_lose: {
    icon: 'fxheartbang',
    de: 'Duell verloren: {a}:{b} gegen {p}. Ein dickes Trostkuscheln macht alles sofort wieder gut!',
    en: 'Duel lost: {a}:{b} against {p}. A big comforting cuddle makes it all better right away!',
  },
} satisfies Record<string, Pair & { icon: string }>

/**
 * Taken from the table's keys, so a new row there is at once a kind that diary accepts.
 */
type DiaryKind = keyof typeof DIARY_T

export function writeDown(state: GameState, kind: DiaryKind, values: Values, time: number): void {
  // Builds a new array and leaves the old one unchanged. With 60 moments stored, the new one makes
  // 61 and the slice drops the oldest. Nothing is marked for saving here; that is up to the
  // caller.
  state.diary = [{ t: time, k: kind, v: values }, ...state.diary].slice(0, MOST_MOMENTS)
}

/** Writes a moment down. The words are those of today's language, and stay. */
export function diary(kind: DiaryKind, values: Values = {}): void {
  // Before a game state exists, the moment is dropped silently.
  if (!S) return
  writeDown(S, kind, values, now())
  markDirty()
}

/** The moment as a sentence; names come out safe for markup. */
export function diaryTxt({ k, v }: DiaryEntry): string {
  const template = own<Pair>(DIARY_T, k)
  // A mark without a value stays visible as it is, braces included. Values are escaped here, so
  // they must be stored raw or they would be escaped twice. With n 'Mimi' and l 3, the level
  // template reads "Mimi and you: bond level 3!".
  return tx(template).replace(/\{(\w+)\}/g, (mark, name) => (Object.hasOwn(v, name) ? esc(v[name]) : mark))
}

/**
 * Number.isFinite turns away NaN as well as numbers stored as text.
 */
const isEntry = (value: unknown): value is DiaryEntry =>
  isPlainMap(value) && Number.isFinite(value.t) && typeof value.k === 'string' && isPlainMap(value.v)

export function install(): void {
  addFields({
    diary: {
      // A function, so that each new state gets an array of its own.
      fresh: () => [],
      // Filters before it cuts, so broken entries take no place from good ones: of 65 found with 3
      // broken, 62 pass and the newest 60 stay.
      repair: found =>
        like(found, [] as unknown[])
          .filter(isEntry)
          .slice(0, MOST_MOMENTS),
      shared: 62,
    },
  })
}
