/*
 * Turns one table of games into everything other code asks about a game. Each row is written in a
 * short form, and at load time `define` expands it into the full `GameDef` kept in `GAMES`,
 * filling in what the row leaves out. Scene, prize and perfect score don't go into that
 * definition; `gameArt` and `prizeOf` read them from the row when asked. Definitions hold only
 * text keys, and the words themselves are handed over when `install` is called, under keys built
 * by the same `nameKey`. `install` also publishes a reduced list of the games for outside use.
 */
import { GAMEICON } from '../art/icons/games'
import { own } from '../core/numbers'
import { addTexts, type Pair } from '../core/texts'
import { Zibbo003 } from '../state/contract'

/**
 * The kind of play, not the number of devices: `petpong` is 'vs' although its description also
 * offers a match against the computer.
 */
export type Category = 'solo' | 'vs' | 'koop'
/**
 * Rows can only name the two fixed orientations. 'adaptive-both' is what `define` fills in when a
 * row names none, so `bubble` becomes 'portrait-only' and `fruit` 'adaptive-both'.
 */
export type Orientation = 'portrait-only' | 'landscape-only' | 'adaptive-both'

/**
 * Signed changes, so a negative number takes something away: a round of `fruit` gives 16 joy and
 * lowers weight by 20. For a game without a pet all five are 0 and never undefined, so they can be
 * added up without a check.
 */
interface PetEffects {
  joy: number
  weight: number
  bond: number
  xp: number
  kxp: number
}

/** What the hall, the start card and the rewards know of a game. */
export interface GameDef {
  /** Keys of its name and its description; `{n}` in the description is the pet. */
  n: string
  /**
   * Always the name key with `_d` behind it, as in `g_fruit` and `g_fruit_d`.
   */
  d: string
  /** The inside of a 24 x 24 drawing. */
  icon: string
  /** Whether it draws on the canvas, builds elements, or both. */
  canvas: boolean
  /**
   * At least one of `canvas` and `dom` is true, because each is false for just one of the three
   * values a row can have in `on`.
   */
  dom: boolean
  /**
   * True exactly when `canvas` and `dom` are both true. It holds nothing of its own, so it must
   * stay derived from the same `on` as they are.
   */
  hybrid: boolean
  cat: Category
  /**
   * Filled for every game, so a reader needs no default of its own.
   */
  orientation: Orientation
  /** The sharpest canvas it needs, in pixels of the buffer for each of the page. */
  dprCap?: number
  /** It is played with the pet, which gets tired and changes by it. */
  petBound: boolean
  /**
   * 3 for a game played with the pet and 0 for the others. It follows from `petBound` alone; a row
   * can't set its own cost.
   */
  energyCost: number
  /**
   * The same literal for every game. A second kind of reward would need a wider type here and a
   * field in the rows, since `define` writes the value as a constant.
   */
  rewardKind: 'coins'
  /**
   * Present even where `petBound` is false. To learn whether the pet takes part, ask `petBound`
   * and not whether these are 0.
   */
  petEffects: PetEffects
  /** Coins for every gold coin collected on the way. */
  goldBonus?: number
}

/**
 * What has to be written down for a new game. The optional fields get their defaults in two
 * places: `define` settles `turn`, `pet` and `gold`, while `prizeOf` settles `prize` and
 * `perfect`. A default changed in one of them doesn't reach the other.
 */
interface Row {
  /**
   * Both languages are required, as `install` builds one text table for each of them from the same
   * rows.
   */
  name: Pair
  about: Pair
  /**
   * The single source of three flags and the canvas limit. 'canvas' gives `canvas` only,
   * 'elements' gives `dom` only, and 'both' sets these two and `hybrid`.
   */
  on: 'canvas' | 'elements' | 'both'
  cat: Category
  /**
   * Left out, the game adapts to either orientation.
   */
  turn?: 'portrait-only' | 'landscape-only'
  /** The name of its place, for style sheets and the drawn stand-in of its picture, and its two colours. */
  scene: [place: string, a: string, b: string]
  /** What a finished round does to the pet; a game without is played without it. */
  pet?: [joy: number, weight: number, bond: number, xp: number, kxp: number]
  /** Coins for a point, before everything that limits them; 1 when it isn't said. */
  prize?: number
  /** The score from which a round is perfect. An engine may judge by itself instead. */
  perfect?: number
  /**
   * Becomes `goldBonus`. Only `pfotenschlange` sets it, to 5. A 0 here would count as left out,
   * because `define` tests whether the value is truthy.
   */
  gold?: number
}

/** Every game, in the order of the tiles. */
const ROWS = {
  fruit: {
    name: { de: 'Frucht-Regen', en: 'Fruit Rain' },
    about: {
      de: 'Zieh den Korb und fang Obst. Keine Socken und Bömbchen fangen! Deine Herzen zeigen die verbleibenden Leben.',
      en: "Drag the basket and catch fruit. Don't catch socks or little bombs! Your hearts show your remaining lives.",
    },
    on: 'canvas',
    cat: 'solo',
    scene: ['orchard', '#F3B45E', '#E87962'],
    pet: [16, -20, 3, 0, 5],
    prize: 0.5,
    perfect: 40,
  },
  bubble: {
    name: { de: 'Blubber-Hüpfer', en: 'Bubble Hopper' },
    about: {
      de: 'Tippe zum Flattern und schwebe durch die Lücken der Seifenblasen-Säulen.',
      en: 'Tap to flutter and glide through the gaps between bubble pillars.',
    },
    on: 'canvas',
    cat: 'solo',
    turn: 'portrait-only',
    scene: ['reef', '#78CBE7', '#A78BDD'],
    pet: [14, -20, 3, 0, 5],
    prize: 1.3,
    perfect: 15,
  },
  memory: {
    name: { de: 'Paar-Finder', en: 'Pair Finder' },
    about: {
      de: 'Finde alle Pärchen! Wenige Züge = mehr Münzen.',
      en: 'Find all pairs! Fewer moves = more coins.',
    },
    on: 'elements',
    cat: 'solo',
    scene: ['library', '#A78BDD', '#E59AB3'],
  },
  simon: {
    name: { de: 'Melodie-Merken', en: 'Melody Match' },
    about: {
      de: 'Merk dir die Melodie und tipp sie nach. Jede Runde wird länger!',
      en: 'Memorize the melody and tap it back. Each round gets longer!',
    },
    on: 'elements',
    cat: 'solo',
    scene: ['musicbox', '#D9AD55', '#77BDB0'],
    pet: [14, -20, 3, 0, 5],
    prize: 2.4,
    perfect: 8,
  },
  boop: {
    name: { de: 'Boop-Parade', en: 'Boop Parade' },
    about: {
      de: 'Boop alle wachen Plüschis! Aber wehe du weckst die Schlafenden…',
      en: "Boop all awake plushies! But don't you dare wake the sleeping ones…",
    },
    on: 'elements',
    cat: 'solo',
    turn: 'portrait-only',
    scene: ['theater', '#E59AB3', '#B48BDF'],
    prize: 0.5,
    perfect: 25,
  },
  lr: {
    name: { de: 'Links oder Rechts?', en: 'Left or Right?' },
    about: {
      de: 'Rate, wohin {n} schaut. 5 Runden, Glück gehört dazu!',
      en: 'Guess where {n} will look. 5 rounds, luck included!',
    },
    on: 'elements',
    cat: 'solo',
    scene: ['stage', '#E87962', '#79CBA8'],
    pet: [10, -20, 3, 0, 5],
    prize: 4.2,
    perfect: 5,
  },
  duel: {
    name: { de: 'Boop-Duell (2 Spieler)', en: 'Boop Duel (2 players)' },
    about: {
      de: 'Live-Duell auf zwei verbundenen Handys: Beide tippen ihre drei Farben, die schnellere richtige Pfote holt den Punkt.',
      en: 'Live duel on two connected phones: both use their three colours and the fastest correct paw scores.',
    },
    on: 'elements',
    cat: 'vs',
    scene: ['tabletop', '#E87962', '#78BEE5'],
    pet: [18, -20, 3, 0, 5],
    prize: 1.4,
  },
  arena: {
    name: { de: 'Knuddel-Arena', en: 'Cuddle Arena' },
    about: {
      de: 'Rundenkampf gegen die KI oder live gegen das Pet auf einem zweiten verbundenen Handy. Jeder steuert nur sein eigenes Tier.',
      en: 'Turn battle against AI or live against a pet on a second connected phone. Each player controls only their own pet.',
    },
    on: 'elements',
    cat: 'vs',
    scene: ['arena', '#E87962', '#78BEE5'],
    pet: [14, 0, 3, 0, 0],
  },
  c4: {
    name: { de: 'Vier Knuddelt', en: 'Four Cuddles' },
    about: {
      de: 'Live auf zwei verbundenen Handys: Wer zuerst vier eigene Plüschis in einer Reihe hat, gewinnt. Das Brett sehen beide.',
      en: 'Live on two connected phones: be first to line up four of your own plushies. Both of you see the board.',
    },
    on: 'elements',
    cat: 'vs',
    scene: ['woodboard', '#D5A25C', '#78BEE5'],
    pet: [10, 0, 0, 0, 5],
  },
  race: {
    name: { de: 'Renn-Duell', en: 'Race Duel' },
    about: {
      de: 'Live auf zwei verbundenen Handys: Jeder Tap springt mit deinem Läufer; Strecke, Hindernisse und Ergebnis bleiben gemeinsam synchron.',
      en: 'Live on two connected phones: every tap jumps your runner while track, obstacles and result stay synchronized.',
    },
    on: 'canvas',
    cat: 'vs',
    turn: 'landscape-only',
    scene: ['racetrack', '#E87962', '#78BEE5'],
    pet: [12, 0, 0, 0, 5],
  },
  cards: {
    name: { de: 'Knuddel-Karten', en: 'Cuddle Cards' },
    about: {
      de: 'Live-Kartenduell auf zwei verbundenen Handys. Deine Hand bleibt privat; Zug, Ablage und Kartenanzahlen sehen beide.',
      en: 'Live card duel on two connected phones. Your hand stays private; both see turns, discard and card counts.',
    },
    on: 'elements',
    cat: 'vs',
    scene: ['cardtable', '#E87962', '#79CBA8'],
  },
  starchain: {
    name: { de: 'Sternenkette', en: 'Star Chain' },
    about: {
      de: 'Live auf zwei verbundenen Handys: Merkt euch die Kette und verlängert sie abwechselnd um einen Stern.',
      en: 'Live on two connected phones: remember the chain and take turns adding a star to it.',
    },
    on: 'elements',
    cat: 'koop',
    scene: ['stars', '#B48BDF', '#E4BD5D'],
    pet: [14, -20, 3, 0, 5],
    prize: 2.4,
    perfect: 6,
  },
  cloudtandem: {
    name: { de: 'Wolken-Tandem', en: 'Cloud Tandem' },
    about: {
      de: 'Ein gemeinsamer Läufer: Eine Person springt, die andere duckt sich. Ihr spielt live auf euren verbundenen Handys.',
      en: 'One shared runner: one person jumps, the other ducks, live on your connected phones.',
    },
    on: 'canvas',
    cat: 'koop',
    turn: 'landscape-only',
    scene: ['clouds', '#78BEE5', '#B48BDF'],
    pet: [12, 0, 0, 0, 5],
  },
  harvest2: {
    name: { de: 'Vier-Pfoten-Ernte', en: 'Four-Paw Harvest' },
    about: {
      de: 'Jeder steuert auf dem eigenen verbundenen Handy einen Korb. Leben, Combo, Uhr und Punkte gehören euch gemeinsam.',
      en: 'Each player controls one basket on their connected phone. Lives, combo, clock and score are shared.',
    },
    on: 'canvas',
    cat: 'koop',
    scene: ['orchard', '#79CBA8', '#B48BDF'],
    pet: [16, -20, 3, 0, 5],
    prize: 0.5,
    perfect: 40,
  },
  boop2: {
    name: { de: 'Boop-Duo', en: 'Boop Duo' },
    about: {
      de: 'Live auf zwei verbundenen Handys: Boopt gemeinsam die wachen Plüschis und lasst die schlafenden in Ruhe.',
      en: 'Live on two connected phones: boop the awake plushies together and let the sleeping ones be.',
    },
    on: 'elements',
    cat: 'koop',
    turn: 'portrait-only',
    scene: ['theater', '#79CBA8', '#B48BDF'],
    prize: 0.5,
    perfect: 25,
  },
  lr2: {
    name: { de: 'Links oder Rechts? (zu zweit)', en: 'Left or Right? (2P)' },
    about: {
      de: 'Live auf zwei verbundenen Handys: Ratet abwechselnd, wohin das Tier gleich schaut.',
      en: 'Live on two connected phones: take turns guessing which way the pet will look.',
    },
    on: 'elements',
    cat: 'koop',
    scene: ['stage', '#79CBA8', '#B48BDF'],
    pet: [10, -20, 3, 0, 5],
    prize: 4.2,
    perfect: 5,
  },
  fangduell: {
    name: { de: 'Fang-Wettpflücken', en: 'Catch Duel' },
    about: {
      de: 'Live-Fangduell auf zwei verbundenen Handys. Jeder steuert seinen Korb auf dem ganzen Display; Punkte und Bewegungen bleiben synchron.',
      en: 'Live catch duel on two connected phones. Each player controls their basket across the full display.',
    },
    on: 'canvas',
    cat: 'vs',
    turn: 'landscape-only',
    scene: ['market', '#E87962', '#78BEE5'],
  },
  pairs2: {
    name: { de: 'Geister-Wettsuchen', en: 'Ghost Match Duel' },
    about: {
      de: 'Live auf zwei verbundenen Handys: Ihr löst nacheinander dasselbe Raster. Wer weniger Züge braucht, gewinnt.',
      en: 'Live on two connected phones: you solve the same grid one after another. Fewer moves win.',
    },
    on: 'elements',
    cat: 'vs',
    scene: ['library', '#B48BDF', '#78BEE5'],
  },
  wurfbude: {
    name: { de: 'Kirmes-Wurfbude', en: 'Fairground Toss' },
    about: {
      de: 'Live-Wurfbude auf zwei verbundenen Handys: gleicher Wind und dasselbe Ziel, aber jeder wirft auf seinem eigenen Display.',
      en: 'Live throwing booth on two connected phones: same wind and target, one full display for each thrower.',
    },
    on: 'canvas',
    cat: 'vs',
    scene: ['carnival', '#E87962', '#E4BD5D'],
    pet: [12, 0, 0, 0, 5],
  },
  turmbau: {
    name: { de: 'Turmbau-Wettrennen', en: 'Tower Race' },
    about: {
      de: 'Live-Turmbau auf zwei verbundenen Handys. Jeder Tap legt deinen Block ab; beide sehen Höhe und Drops des Partners.',
      en: 'Live tower building on two connected phones. Each tap drops your block and both see the other tower grow.',
    },
    on: 'canvas',
    cat: 'vs',
    turn: 'landscape-only',
    scene: ['workshop', '#D5A25C', '#78BEE5'],
  },
  pfotenlotse: {
    name: { de: 'Pfotenlotse', en: 'Paw Pathfinder' },
    about: {
      de: 'Plane einen sicheren Pfotenweg, sammle alle Zeichen und erreiche das Ziel.',
      en: 'Plan a safe paw route, collect every marker and reach the goal.',
    },
    on: 'elements',
    cat: 'solo',
    scene: ['rootpath', '#74BE94', '#E0B35E'],
    pet: [10, -8, 2, 0, 3],
    prize: 1.2,
  },
  kuschelordnung: {
    name: { de: 'Kuschelordnung', en: 'Cuddle Order' },
    about: {
      de: 'Wähle ein Tierstück, richte es passend aus und tippe dann seinen Zielplatz an.',
      en: 'Select a pet piece, match its orientation, then tap its target slot.',
    },
    on: 'elements',
    cat: 'solo',
    turn: 'portrait-only',
    scene: ['cuddlenest', '#D99BB8', '#9A83CD'],
    prize: 1.5,
  },
  gluehwuermchentakt: {
    name: { de: 'Glühwürmchentakt', en: 'Firefly Beat' },
    about: {
      de: 'Der sichtbare Lichtzeiger gibt den Takt vor. Triff das markierte Feld im ruhigen Fenster.',
      en: 'A visible light marker shows the beat. Tap the marked field inside the calm timing window.',
    },
    on: 'elements',
    cat: 'solo',
    scene: ['forestglow', '#F0D064', '#69B99C'],
    prize: 1.4,
  },
  pfotenaufstieg: {
    name: { de: 'Pfotenaufstieg', en: 'Paw Ascent' },
    about: {
      de: 'Tippe auf „Springen“. Lenke durch Neigen oder mit den Touch-Pfeilen. Springe auf Gegner, um sie zu besiegen, oder weiche Gegnern und Fallen aus.',
      en: 'Tap “Jump”. Steer by tilting or with the touch arrows. Stomp enemies to defeat them, or avoid enemies and traps.',
    },
    on: 'both',
    cat: 'solo',
    turn: 'portrait-only',
    scene: ['skyascent', '#79BCE2', '#B88ED6'],
    pet: [12, -12, 2, 0, 4],
    prize: 0.7,
  },
  petpong: {
    name: { de: 'Pet-Pong', en: 'Pet Pong' },
    about: {
      de: 'Ziehe deine Pfote hoch und runter. Das Ei bleibt zwischen beiden Pets in Bewegung. Nach jedem Tor: drei Sekunden Aufschlagpause. Wer zuerst 7 Punkte hat, gewinnt. Spielt zu zweit in einer gemeinsamen Pfotenrunde. Allein offline gegen KI oder gemeinsam im Internet.',
      en: 'Drag your paw up and down. Keep the egg bouncing between both pets. Each goal has a three-second serve pause. First to 7 wins. Play together in the same Paw Party. Play offline against AI or together online.',
    },
    on: 'both',
    cat: 'vs',
    scene: ['cuddlenest', '#92C9AF', '#EEAF91'],
    pet: [10, -8, 2, 0, 3],
  },
  bombengarten: {
    name: { de: 'Plüsch-Bombengarten', en: 'Plush Bomb Garden' },
    about: {
      de: '2–4 Pets, drei Gärten. Lenke mit den Pfeilen, lege eine Plüschbombe und geh in Deckung: nach 2 Sekunden löst sie ein Kreuz aus. Wände stoppen es, Polster verschwinden. Sammle Reichweite/Extrabeutel. Ein Treffer beendet deinen Lauf; ab 120 Sekunden wird der Garten kleiner. Letzte Pfote gewinnt. Allein offline gegen KI oder gemeinsam im Internet.',
      en: '2–4 pets, three gardens. Move with the arrows, place a plush bomb and find cover: it bursts in a cross after 2 seconds. Walls stop it, cushions disappear. Collect range/extra bags. One hit ends your run; after 120 seconds the garden shrinks. Last paw wins. Play offline against AI or together online.',
    },
    on: 'both',
    cat: 'vs',
    scene: ['cuddlenest', '#92C9AF', '#EEAF91'],
    pet: [10, -8, 2, 0, 3],
  },
  pfotenflitz: {
    name: { de: 'Pfotenflitz', en: 'Paw Dash' },
    about: {
      de: '2–4 Pets auf drei gemeinsamen Strecken. Dein Pet läuft automatisch: springe über Holz und ducke dich unter Bögen. Pendel bewegen sich! Fehler kosten Zeit, Checkpoints halten dich im Rennen. Alle Pets bleiben auf derselben Strecke. Allein offline gegen KI oder gemeinsam im Internet.',
      en: '2–4 pets on three shared tracks. Your pet runs automatically: jump over logs and duck under arches. Pendulums move! Mistakes cost time; checkpoints keep you in the race. Every pet shares the same course. Play offline against AI or together online.',
    },
    on: 'both',
    cat: 'vs',
    scene: ['cuddlenest', '#92C9AF', '#EEAF91'],
    pet: [10, -8, 2, 0, 3],
  },
  pfotenschlange: {
    name: { de: 'Pfotenschlange', en: 'Paw Snake' },
    about: {
      de: 'Wische waagerecht oder senkrecht. Äpfel, Erdbeeren und Melonen lassen dich wachsen. Goldtaler verschwinden nach 8 Sekunden und bringen Münzbonus am Rundenende; die normalen Münzlimits gelten. Meide Rand und Körper. Keine direkte Umkehr. Pfeile sind optional. Nach Start wartet sie auf deine erste gültige Lenkaktion. Die Pfeilwahl bleibt gespeichert.',
      en: 'Swipe horizontally or vertically. Apples, strawberries and melon grow your snake. Gold coins disappear after 8 seconds and add a coin bonus at the end; normal coin limits apply. Avoid the border and your body. No direct reversal. Arrow controls are optional. After Start, it waits for your first valid steering input. Your arrow setting is saved.',
    },
    on: 'both',
    cat: 'solo',
    scene: ['cuddlenest', '#92C9AF', '#EEAF91'],
    pet: [10, -8, 2, 0, 3],
    gold: 5,
  },
} satisfies Record<string, Row>

/**
 * The ids are the literal keys of the table, which `satisfies` keeps while it still checks each
 * row. With a plain `Record<string, Row>` annotation on `ROWS` this type would widen to string,
 * and a mistyped id would no longer be caught. A new row extends the type by itself.
 */
export type GameId = keyof typeof ROWS

/** Two games go by a shorter name in the text table. */
const SHORT: Readonly<Record<string, string>> = { wurfbude: 'wurf', turmbau: 'turm' }
/**
 * Builds the text key for `define` and `install` alike, which keeps the keys in the definitions
 * and those in the text table equal. `wurfbude` gives `g_wurf`, while `fruit` has no short form
 * and gives `g_fruit`. A short name must not equal the id of another game, or the later of the two
 * would overwrite the texts of the earlier one.
 */
const nameKey = (id: string) => `g_${own(SHORT, id) ?? id}`

/**
 * Expands one row. The icon is looked up under the full id, the texts under the possibly shorter
 * name: for `wurfbude` that is the icon `wurfbude` and the key `g_wurf`. `dprCap` and `goldBonus`
 * are spread in only when they apply, so for other games the property is absent and not merely
 * undefined.
 */
function define(id: string, { on, cat, turn, pet, gold }: Row): GameDef {
  // The order must match the tuple in `Row`. All five are plain numbers, so two swapped names
  // would still compile and quietly change the wrong value. `[10, -8, 2, 0, 3]` reads as joy 10,
  // weight -8, bond 2, xp 0 and kxp 3.
  const [joy, weight, bond, xp, kxp] = pet ?? [0, 0, 0, 0, 0]
  return {
    n: nameKey(id),
    d: `${nameKey(id)}_d`,
    icon: GAMEICON[id],
    canvas: on !== 'elements',
    dom: on !== 'canvas',
    hybrid: on === 'both',
    cat,
    orientation: turn ?? 'adaptive-both',
    // Finer than the eye sees in motion, a very dense screen would only make it stutter
    ...(on !== 'elements' && { dprCap: 2 }),
    petBound: Boolean(pet),
    energyCost: pet ? 3 : 0,
    rewardKind: 'coins',
    petEffects: { joy, weight, bond, xp, kxp },
    ...(gold && { goldBonus: gold }),
  }
}

/**
 * Typed as `Row` so that optional fields can be read from every entry, even where the literal row
 * has none. `GAMES` and `install` both work from this list and therefore cover the same games.
 */
const rows = Object.entries<Row>(ROWS)

/**
 * `Object.fromEntries` knows its keys only as strings, hence the cast. It holds because the
 * entries come from `ROWS`, whose keys are what `GameId` is made of. The definitions are built
 * once, at load, and shared by all readers, so a change to one of them would show everywhere.
 */
export const GAMES = Object.fromEntries(rows.map(([id, row]) => [id, define(id, row)])) as Record<
  GameId,
  GameDef
>
/**
 * Keeps the order in which the rows are written, which is how JavaScript lists text keys. An id
 * that looks like a whole number would jump to the front, so ids should stay words.
 */
export const GAME_IDS = Object.keys(ROWS) as GameId[]

/**
 * Takes any value, so an id from outside can be checked before it is used as a key; afterwards the
 * compiler treats it as a `GameId`. Only full ids pass: `wurfbude` does, its short form `wurf`
 * doesn't.
 */
export const isGame = (id: unknown): id is GameId => own(GAMES, id) !== undefined

/** Where a game takes place, and its two colours. */
export function gameArt(id: string) {
  // Accepts any string, unlike `prizeOf`. An id without a row gets the stage with two stock
  // colours, so the caller always has a place and both colours to draw with.
  const [scene, a, b] = own<Row>(ROWS, id)?.scene ?? ['stage', '#E87962', '#B48BDF']
  return { scene, a, b }
}

/** What a point is worth, and from which score a round is perfect. */
export function prizeOf(id: GameId): { factor: number; perfectFrom: number } {
  // The annotation as `Row` lets the two optional fields be read although some rows lack them.
  // `memory` sets neither, so a point counts 1 and no finite score reaches the perfect mark;
  // `simon` gives 2.4 for a point and is perfect from 8.
  const { prize = 1, perfect = Infinity }: Row = ROWS[id]
  // Only the factor is given here. Rounding and the limits on coins are left to the caller.
  return { factor: prize, perfectFrom: perfect }
}

/**
 * Adds the type of `gameCatalog` to the shared contract. This has no effect at run time; the
 * function itself gets there only through `install`.
 */
declare module '../state/contract' {
  interface Contract {
    gameCatalog: typeof gameCatalog
  }
}

/** What outsiders may know of every game. */
const gameCatalog = () =>
  GAME_IDS.map(id => {
    // Copies chosen fields instead of handing out the definition. The list and its objects are new
    // on every call, so whoever changes them leaves `GAMES` as it was.
    const { cat, orientation, canvas, dom } = GAMES[id]
    // `hybrid` isn't passed on, but can be told from `canvas` and `dom` both being true.
    return { id, cat, orientation, canvas, dom }
  })

/**
 * `GAMES`, `GAME_IDS` and the lookups work as soon as the module is loaded. The names and
 * descriptions reach the text table only through this call, so it has to come before a game's `n`
 * or `d` is turned into words.
 */
export function install(): void {
  // Publishes the function and not its result, so the list is built when somebody asks for it.
  Object.assign(Zibbo003, { gameCatalog })
  // Makes two entries of every row. In English `fruit` gives `g_fruit` with 'Fruit Rain', and
  // `g_fruit_d` with its description. `{n}` stays in the text as it is, to be filled in later.
  const texts = (language: 'de' | 'en') =>
    Object.fromEntries(
      rows.flatMap(([id, { name, about }]) => [
        [nameKey(id), name[language]],
        [`${nameKey(id)}_d`, about[language]],
      ]),
    )
  // Both tables come from the same rows, so they have exactly the same keys and no game can be
  // named in only one language.
  addTexts({ de: texts('de'), en: texts('en') })
}
