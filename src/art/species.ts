/*
 * Describes each pet species as one row of data: rarity, temper, colours, body parts and texts,
 * with its spoken lines taken from the neighbouring table. The key of a row is the species id, and
 * the list of ids is derived from the table once at load, so the order of the rows becomes the
 * order of that list. The egg rolls walk the list and read rarity and wildness from the rows. A
 * separate step writes the number of species into the shared help texts; it must run before those
 * are shown, or the placeholder stays visible.
 */
import { L, type Pair } from '../core/texts'
import { LINES, type SpeechLines } from './species-lines'

/** From common to mythic. */
export type Rarity = 'c' | 'u' | 'r' | 'e' | 'l' | 'm'

/**
 * The rows are shared by whoever reads the table. Readonly on SPECIES protects only its top level,
 * so writing to SPECIES.mopsi.pal.base would compile and change the species itself. Colours
 * changed for gold or a costume therefore belong in a new object, such as the pal of a Figure.
 */
export interface Palette {
  base: string
  /**
   * In every row dark is darker than base and light is brighter than base; nyx, for instance, goes
   * #332B4A, #4A4066, #6E6390. Keep that order in a new row, even for a pet that is dark or nearly
   * white overall.
   */
  dark: string
  light: string
  /**
   * Chosen freely and not derived from light: vulki has an orange belly, #FF9E5C, on a grey coat,
   * and the belly of nyx lies between its base and its light.
   */
  belly: string
  blush: string
  /**
   * Has no fixed place in the order of brightness: it is darker than base for mopsi, but far
   * brighter than base for schlupfi, #7CF2E8 on #2E2A52.
   */
  accent: string
}

/** Multipliers on the home pet's movements and reactions; 1 is the ordinary pet. */
interface Temper {
  /**
   * The rows run from 0.45 for traumi to 1.6 for prisma.
   */
  blinkRate: number
  /**
   * The widest upward spread of the multipliers: 0.35 for traumi up to 2.2 for prisma.
   */
  hopRate: number
  headTiltEase: number
  /**
   * Cannot be guessed from the other multipliers. Prisma has the highest hopRate, 2.2, and the
   * lowest value here, 0.28, yet calm luni also stays low, at 0.55 with a hopRate of 0.4.
   */
  reactSpeed: number
  /**
   * From 0.45 for luni to 1.72 for prisma; wuschel sits at the ordinary 1.
   */
  reactAmp: number
  /**
   * Scales a threshold, so a smaller number is reached sooner: prisma, at 0.04, needs a
   * twenty-fifth of the ordinary amount, and luni, at 1.65, needs about two thirds more. No row
   * uses 0.
   */
  tickleThresh: number
}

/** A mark of its own that a species wears on face, body, head or tail. */
export type Mark =
  | 'freckles'
  | 'tooth'
  | 'fangs'
  | 'alwayssmile'
  | 'buckteeth'
  | 'hollow'
  | 'stareyes'
  | 'bigeyes'
  | 'stitch'
  | 'bellyplates'
  | 'sunfreckles'
  | 'crescentmark'
  | 'glowcracks'
  | 'tailstar'
  | 'cloudfluff'
  | 'gills'
  | 'sparkleaura'

/**
 * Except for body, each part must be stated, with 'none' for a part that is absent, so a new row
 * cannot leave one out by accident. Boo is the one row with a body entry, and its ears, horns,
 * wings and tail are all 'none'.
 */
interface BodyParts {
  /** A ghost's head is its whole body. */
  body?: 'ghost'
  ears: 'round' | 'nub' | 'pointy' | 'bigpointy' | 'long' | 'tufts' | 'none'
  /**
   * 'none' does not promise a bare head: quarzi has it although its texts speak of antlers. This
   * list covers only the kinds named here.
   */
  horns: 'nubs' | 'curved' | 'curvedglow' | 'unicorn' | 'devil' | 'none'
  wings: 'stubby' | 'bat' | 'none'
  tail: 'pom' | 'puff' | 'spade' | 'fin' | 'curl' | 'flame' | 'rainbow' | 'none'
  /**
   * May be empty, as for quarzi, donni and traumi. Marks can be shared: 'fangs' appears in six
   * rows. The type admits only the names in Mark, so a misspelt mark does not compile.
   */
  extra: readonly Mark[]
}

/**
 * A new species needs a row here and its lines in LINES. It also moves the count that the test
 * expects, and it takes part in egg rolls as soon as it stands in the table.
 */
export interface Species {
  /**
   * Selects the egg weights in RARITY, and that weight counts for each species, not for the class
   * as a whole. In a normal egg mopsi has 70 of 396, about 17.7 %; a fifth common species would
   * raise the sum to 466 and lower mopsi to about 15 %, and make every rarer species less likely
   * too.
   */
  rar: Rarity
  /**
   * Splits the species in two for leaning eggs: true is favoured by 'wild', false by 'plush', with
   * 2.2 times the weight. In a legendary egg leaning changes nothing, because quarzi and donni are
   * both false and keep equal shares.
   */
  wild: boolean
  /** Base pitch in hertz. */
  voice: number
  /** The favourite food's item id. */
  fav: string
  /**
   * Complete in each row: there are no default values to fall back on, so even an ordinary 1 is
   * written out, as for the hopRate of wuschel.
   */
  anim: Temper
  pal: Palette
  parts: BodyParts
  /**
   * For display only. It can differ from the id and between languages: flauschi is called Fluffy
   * in English. Look species up by their key, not by this.
   */
  name: Pair
  kind: Pair
  desc: Pair
  /**
   * The same list objects as in LINES, not copies. Nothing checks that the key matches the row:
   * LINES.mopsi under flauschi would compile, and flauschi would then speak the lines of mopsi.
   */
  lines: SpeechLines
}

/** Every species; rolls, decks and the album rely on this order. */
export const SPECIES: Readonly<Record<string, Species>> = {
  mopsi: {
    rar: 'c',
    wild: false,
    voice: 640,
    fav: 'cake',
    anim: {
      blinkRate: 0.75,
      hopRate: 0.7,
      headTiltEase: 0.7,
      reactSpeed: 1.05,
      reactAmp: 0.88,
      tickleThresh: 0.9,
    },
    pal: {
      base: '#F7DCC0',
      dark: '#E8BE97',
      light: '#FFF3E3',
      belly: '#FFF6EA',
      blush: '#FFB3A0',
      accent: '#B9805C',
    },
    parts: { ears: 'round', horns: 'none', wings: 'none', tail: 'pom', extra: ['freckles'] },
    name: { de: 'Mopsi', en: 'Mopsi' },
    kind: { de: 'Hamsterbärchen', en: 'Hamster bear' },
    desc: {
      de: 'Rund, weich, immer für ein Nickerchen zu haben.',
      en: 'Round, soft, always up for a nap.',
    },
    lines: LINES.mopsi,
  },
  flauschi: {
    rar: 'c',
    wild: false,
    voice: 700,
    fav: 'salad',
    anim: {
      blinkRate: 0.7,
      hopRate: 0.85,
      headTiltEase: 0.5,
      reactSpeed: 1.09,
      reactAmp: 0.91,
      tickleThresh: 1.12,
    },
    pal: {
      base: '#FDFDFB',
      dark: '#E4E8E6',
      light: '#FFFFFF',
      belly: '#FFF9F0',
      blush: '#FFC9C2',
      accent: '#A8D8C8',
    },
    parts: { ears: 'nub', horns: 'none', wings: 'none', tail: 'puff', extra: ['cloudfluff'] },
    name: { de: 'Flauschi', en: 'Fluffy' },
    kind: { de: 'Wolkenschaf', en: 'Cloud sheep' },
    desc: {
      de: 'Schwebt fast davon, wenn du nicht aufpasst.',
      en: 'Almost floats away if you are not careful.',
    },
    lines: LINES.flauschi,
  },
  grummel: {
    rar: 'c',
    wild: true,
    voice: 260,
    fav: 'burger',
    anim: {
      blinkRate: 0.6,
      hopRate: 0.5,
      headTiltEase: 0.55,
      reactSpeed: 1.3,
      reactAmp: 0.7,
      tickleThresh: 1.4,
    },
    pal: {
      base: '#9DBE8A',
      dark: '#7C9E6B',
      light: '#C4DCB2',
      belly: '#D9E8C8',
      blush: '#E8A08A',
      accent: '#5E7A50',
    },
    parts: { ears: 'pointy', horns: 'nubs', wings: 'none', tail: 'none', extra: ['tooth', 'stitch'] },
    name: { de: 'Grummel', en: 'Grumble' },
    kind: { de: 'Taschen-Ork', en: 'Pocket ork' },
    desc: {
      de: 'Grummelt viel, liebt heimlich Umarmungen.',
      en: 'Grumbles a lot, secretly loves hugs.',
    },
    lines: LINES.grummel,
  },
  zahni: {
    rar: 'c',
    wild: true,
    voice: 320,
    fav: 'meat',
    anim: {
      blinkRate: 1.3,
      hopRate: 1.4,
      headTiltEase: 1.3,
      reactSpeed: 0.76,
      reactAmp: 1.24,
      tickleThresh: 0.68,
    },
    pal: {
      base: '#7ED4C9',
      dark: '#57B3A8',
      light: '#B2EAE2',
      belly: '#F3E9C8',
      blush: '#F5A08C',
      accent: '#3E8E85',
    },
    parts: { ears: 'none', horns: 'curved', wings: 'stubby', tail: 'spade', extra: ['fangs', 'bellyplates'] },
    name: { de: 'Zahni', en: 'Fangy' },
    kind: { de: 'Stummeldrache', en: 'Stubby dragon' },
    desc: {
      de: 'Übt noch Feuerspucken. Bisher kommt nur Konfetti.',
      en: 'Still practicing fire breath. So far only confetti.',
    },
    lines: LINES.zahni,
  },
  glibbi: {
    rar: 'u',
    wild: false,
    voice: 660,
    fav: 'sushi',
    anim: {
      blinkRate: 1.1,
      hopRate: 1.6,
      headTiltEase: 0.65,
      reactSpeed: 0.64,
      reactAmp: 1.36,
      tickleThresh: 0.52,
    },
    pal: {
      base: '#FCC8D8',
      dark: '#F0A2BC',
      light: '#FFE4EC',
      belly: '#FFF0F4',
      blush: '#FF9FB2',
      accent: '#E87FA6',
    },
    parts: { ears: 'none', horns: 'none', wings: 'none', tail: 'fin', extra: ['gills', 'alwayssmile'] },
    name: { de: 'Glibbi', en: 'Wobbly' },
    kind: { de: 'Glibber-Lotl', en: 'Wobble-lotl' },
    desc: {
      de: 'Besteht zu 80% aus Freude und zu 20% aus Wackelpudding.',
      en: '80% joy, 20% jelly.',
    },
    lines: LINES.glibbi,
  },
  wuschel: {
    rar: 'u',
    wild: false,
    voice: 690,
    fav: 'carrot',
    anim: { blinkRate: 1.4, hopRate: 1, headTiltEase: 1.5, reactSpeed: 1.05, reactAmp: 1, tickleThresh: 0.8 },
    pal: {
      base: '#DCCEF5',
      dark: '#BCA6E8',
      light: '#F0E8FE',
      belly: '#F9F4FF',
      blush: '#F5A8C0',
      accent: '#9A7FD0',
    },
    parts: { ears: 'long', horns: 'none', wings: 'none', tail: 'pom', extra: ['buckteeth'] },
    name: { de: 'Wuschel', en: 'Whiskers' },
    kind: { de: 'Langohr', en: 'Longear' },
    desc: {
      de: 'Hört ALLES. Besonders das Öffnen von Snackpackungen.',
      en: 'Hears EVERYTHING. Especially snack bags opening.',
    },
    lines: LINES.wuschel,
  },
  boo: {
    rar: 'u',
    wild: true,
    voice: 480,
    fav: 'candy',
    anim: {
      blinkRate: 0.65,
      hopRate: 0.6,
      headTiltEase: 0.6,
      reactSpeed: 1.24,
      reactAmp: 0.85,
      tickleThresh: 1.1,
    },
    pal: {
      base: '#CFC6E8',
      dark: '#A99DD0',
      light: '#EEE9FB',
      belly: '#E6E0F5',
      blush: '#C9A0E8',
      accent: '#7E6BB0',
    },
    parts: {
      body: 'ghost',
      ears: 'none',
      horns: 'none',
      wings: 'none',
      tail: 'none',
      extra: ['fangs', 'hollow'],
    },
    name: { de: 'Boo', en: 'Boo' },
    kind: { de: 'Geisterchen', en: 'Little ghost' },
    desc: {
      de: 'Will erschrecken, ist aber einfach zu niedlich dafür.',
      en: 'Wants to be scary but is way too cute.',
    },
    lines: LINES.boo,
  },
  kraxx: {
    rar: 'u',
    wild: true,
    voice: 300,
    fav: 'melon',
    anim: {
      blinkRate: 0.8,
      hopRate: 0.6,
      headTiltEase: 0.9,
      reactSpeed: 1.05,
      reactAmp: 0.75,
      tickleThresh: 1.35,
    },
    pal: {
      base: '#8B7BB8',
      dark: '#6A5A96',
      light: '#B4A6DC',
      belly: '#C9BEE5',
      blush: '#E88AA0',
      accent: '#4E3F78',
    },
    parts: { ears: 'bigpointy', horns: 'none', wings: 'bat', tail: 'spade', extra: ['fangs'] },
    name: { de: 'Kraxx', en: 'Kraxx' },
    kind: { de: 'Flattermonster', en: 'Flap monster' },
    desc: {
      de: 'Hängt gern rum. Wortwörtlich, kopfüber.',
      en: 'Loves hanging around. Literally, upside down.',
    },
    lines: LINES.kraxx,
  },
  funki: {
    rar: 'r',
    wild: false,
    voice: 620,
    fav: 'cookie',
    anim: {
      blinkRate: 1.3,
      hopRate: 1.5,
      headTiltEase: 1.4,
      reactSpeed: 0.7,
      reactAmp: 1.3,
      tickleThresh: 0.6,
    },
    pal: {
      base: '#FFC98A',
      dark: '#F0A85C',
      light: '#FFE8C8',
      belly: '#FFF4E0',
      blush: '#FF9E8A',
      accent: '#E8873C',
    },
    parts: { ears: 'pointy', horns: 'none', wings: 'none', tail: 'curl', extra: ['sunfreckles', 'tailstar'] },
    name: { de: 'Funki', en: 'Sparky' },
    kind: { de: 'Sternenfuchs', en: 'Star fox' },
    desc: {
      de: 'Sammelt Sternschnuppen unterm Kopfkissen.',
      en: 'Collects shooting stars under the pillow.',
    },
    lines: LINES.funki,
  },
  luni: {
    rar: 'r',
    wild: false,
    voice: 540,
    fav: 'cookie',
    anim: {
      blinkRate: 0.5,
      hopRate: 0.4,
      headTiltEase: 0.6,
      reactSpeed: 0.55,
      reactAmp: 0.45,
      tickleThresh: 1.65,
    },
    pal: {
      base: '#7A8BC8',
      dark: '#5A6AA8',
      light: '#A8B6E4',
      belly: '#E8ECFA',
      blush: '#C0A0E0',
      accent: '#44518C',
    },
    parts: {
      ears: 'tufts',
      horns: 'none',
      wings: 'stubby',
      tail: 'none',
      extra: ['crescentmark', 'bigeyes'],
    },
    name: { de: 'Luni', en: 'Luna' },
    kind: { de: 'Mondeule', en: 'Moon owl' },
    desc: {
      de: 'Weiß alles über Sterne. Verrät aber nichts.',
      en: 'Knows everything about stars. Tells nothing.',
    },
    lines: LINES.luni,
  },
  vulki: {
    rar: 'r',
    wild: true,
    voice: 280,
    fav: 'meat',
    anim: {
      blinkRate: 0.85,
      hopRate: 0.75,
      headTiltEase: 0.8,
      reactSpeed: 1.15,
      reactAmp: 0.85,
      tickleThresh: 1.2,
    },
    pal: {
      base: '#5C5560',
      dark: '#413B46',
      light: '#847C8A',
      belly: '#FF9E5C',
      blush: '#FF8A6A',
      accent: '#FF6B3C',
    },
    parts: {
      ears: 'none',
      horns: 'curvedglow',
      wings: 'stubby',
      tail: 'flame',
      extra: ['fangs', 'glowcracks'],
    },
    name: { de: 'Vulki', en: 'Volki' },
    kind: { de: 'Lava-Drächlein', en: 'Lava dragonling' },
    desc: {
      de: 'Warm wie eine Wärmflasche. Praktisch im Winter.',
      en: 'Warm like a hot water bottle. Handy in winter.',
    },
    lines: LINES.vulki,
  },
  prisma: {
    rar: 'e',
    wild: false,
    voice: 750,
    fav: 'candy',
    anim: {
      blinkRate: 1.6,
      hopRate: 2.2,
      headTiltEase: 1.8,
      reactSpeed: 0.28,
      reactAmp: 1.72,
      tickleThresh: 0.04,
    },
    pal: {
      base: '#FDF6F8',
      dark: '#EBD8E8',
      light: '#FFFFFF',
      belly: '#FFF6FB',
      blush: '#FFB8CE',
      accent: '#C9A0E8',
    },
    parts: { ears: 'pointy', horns: 'unicorn', wings: 'none', tail: 'rainbow', extra: ['sparkleaura'] },
    name: { de: 'Prisma', en: 'Prisma' },
    kind: { de: 'Regenbogen-Einhorn', en: 'Rainbow unicorn' },
    desc: {
      de: 'Wo Prisma hintritt, wird die Welt ein bisschen bunter.',
      en: 'Wherever Prisma steps, the world gets more colorful.',
    },
    lines: LINES.prisma,
  },
  nyx: {
    rar: 'e',
    wild: true,
    voice: 240,
    fav: 'cake',
    anim: {
      blinkRate: 0.6,
      hopRate: 0.55,
      headTiltEase: 0.75,
      reactSpeed: 1.1,
      reactAmp: 0.95,
      tickleThresh: 0.65,
    },
    pal: {
      base: '#4A4066',
      dark: '#332B4A',
      light: '#6E6390',
      belly: '#5C5180',
      blush: '#8A6BC0',
      accent: '#B39DDB',
    },
    parts: { ears: 'none', horns: 'devil', wings: 'bat', tail: 'spade', extra: ['fangs', 'stareyes'] },
    name: { de: 'Nyx', en: 'Nyx' },
    kind: { de: 'Sternen-Drache', en: 'Star dragon' },
    desc: {
      de: 'Trägt den Nachthimmel im Bauch. Kitzlig ist er trotzdem.',
      en: 'Carries the night sky in its belly. Still ticklish though.',
    },
    lines: LINES.nyx,
  },
  quarzi: {
    rar: 'l',
    wild: false,
    voice: 600,
    fav: 'cookie',
    anim: {
      blinkRate: 0.55,
      hopRate: 0.45,
      headTiltEase: 0.65,
      reactSpeed: 0.6,
      reactAmp: 0.55,
      tickleThresh: 1.5,
    },
    pal: {
      base: '#5B4A8A',
      dark: '#3D2F66',
      light: '#8E7BC4',
      belly: '#C9BEF0',
      blush: '#D89AC4',
      accent: '#5CE8DC',
    },
    parts: { ears: 'pointy', horns: 'none', wings: 'none', tail: 'none', extra: [] },
    name: { de: 'Quarzi', en: 'Quarzi' },
    kind: { de: 'Kristallhirsch', en: 'Crystal stag' },
    desc: {
      de: 'Trägt einen Sternenhimmel im Geweih. Elegant, auch beim Gähnen.',
      en: 'Carries a starry sky in its antlers. Elegant, even while yawning.',
    },
    lines: LINES.quarzi,
  },
  schlupfi: {
    rar: 'm',
    wild: true,
    voice: 460,
    fav: 'candy',
    anim: {
      blinkRate: 1.1,
      hopRate: 1.2,
      headTiltEase: 1.1,
      reactSpeed: 0.55,
      reactAmp: 1.3,
      tickleThresh: 0.45,
    },
    pal: {
      base: '#2E2A52',
      dark: '#1C1938',
      light: '#4A4478',
      belly: '#3A3560',
      blush: '#8A6ADB',
      accent: '#7CF2E8',
    },
    parts: { ears: 'bigpointy', horns: 'none', wings: 'bat', tail: 'spade', extra: ['fangs'] },
    name: { de: 'Schlupfi', en: 'Schlupfi' },
    kind: { de: 'Tor-Wandler', en: 'Portal wanderer' },
    desc: {
      de: 'Will böse wirken. Wedelt dabei vor Freude mit dem Schwanz.',
      en: 'Tries to seem evil. Wags its tail with joy while doing it.',
    },
    lines: LINES.schlupfi,
  },
  donni: {
    rar: 'l',
    wild: false,
    voice: 580,
    fav: 'meat',
    anim: {
      blinkRate: 0.5,
      hopRate: 0.5,
      headTiltEase: 0.6,
      reactSpeed: 0.65,
      reactAmp: 0.6,
      tickleThresh: 1.4,
    },
    pal: {
      base: '#4A6FA5',
      dark: '#2E4A78',
      light: '#7A9CC9',
      belly: '#C9DCED',
      blush: '#E8A87C',
      accent: '#E8C468',
    },
    parts: { ears: 'none', horns: 'none', wings: 'bat', tail: 'spade', extra: [] },
    name: { de: 'Donni', en: 'Donni' },
    kind: { de: 'Sturm-Wächter', en: 'Storm guardian' },
    desc: {
      de: 'Wacht über dich, auch wenn niemand hinsieht. Golden, wenn es blitzt.',
      en: 'Watches over you, even when no one is looking. Golden when lightning strikes.',
    },
    lines: LINES.donni,
  },
  traumi: {
    rar: 'm',
    wild: false,
    voice: 520,
    fav: 'cake',
    anim: {
      blinkRate: 0.45,
      hopRate: 0.35,
      headTiltEase: 0.5,
      reactSpeed: 0.7,
      reactAmp: 0.5,
      tickleThresh: 1.6,
    },
    pal: {
      base: '#E8E0F5',
      dark: '#C4B8E0',
      light: '#FFFBEF',
      belly: '#F8F4FF',
      blush: '#F0C8E0',
      accent: '#F5D78A',
    },
    parts: { ears: 'tufts', horns: 'none', wings: 'stubby', tail: 'none', extra: [] },
    name: { de: 'Traumi', en: 'Traumi' },
    kind: { de: 'Sternenstaub-Wisp', en: 'Stardust wisp' },
    desc: {
      de: 'Trägt den Sternenhimmel als Diadem. Träumt tagsüber weiter.',
      en: 'Wears the night sky as a diadem. Keeps dreaming through the day.',
    },
    lines: LINES.traumi,
  },
}

/**
 * Object.keys gives string keys in the order they were written, but would put a key that looks
 * like a whole number first, so ids must stay words. The first id is also what rollSpecies returns
 * for an unknown kind of egg. Moving a row changes which species a given draw hits: with mopsi and
 * flauschi swapped, a draw of 0 in a normal egg would hatch flauschi. Rows are not sorted by
 * rarity; mythic schlupfi stands between two legendary ones.
 */
export const SPECIES_IDS: readonly string[] = Object.keys(SPECIES)

/** The help text names the number of species. */
export function ready(): void {
  // Changes the shared texts in place, in both languages, so a later change of language needs no
  // second call. Running it again does no harm: the placeholder is already gone and nothing is
  // left to replace.
  for (const texts of [L.de, L.en]) {
    // A language without this text, or with an empty one, is skipped; calling replaceAll on
    // undefined would throw and leave the languages after it without their number. Each occurrence
    // of the placeholder becomes the count, at present 17.
    if (texts.help_body)
      texts.help_body = texts.help_body.replaceAll('{speciesCount}', String(SPECIES_IDS.length))
  }
}
