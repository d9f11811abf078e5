/*
 * Holds the spoken lines of the pets in German and English and looks them up by species id. The
 * table is plain data built at load, and the species table takes its rows from it by key, so both
 * share the same lists. The lookup function serves callers that have only an id as a string: it
 * first finds the row, then the language, and ends in an empty list instead of failing. Nothing
 * here chooses which line is spoken.
 */
import { own } from '../core/numbers'
import type { Language } from '../core/texts'

/**
 * The record asks for a list under each language, so a row that lacks one does not compile. The
 * type does not fix how many lines a list has: the count of five is held only by the test in
 * rarity.test.ts, which goes through the ids of the species table. The table below is checked with
 * satisfies instead of being annotated with this type, which keeps its exact keys: LINES.mopsi is
 * known to exist, and a misspelt key in the species table is a compile error.
 */
export type SpeechLines = Readonly<Record<Language, readonly string[]>>

/** What each species says, five lines a language; the English ones follow the German ones. */
export const LINES = {
  mopsi: {
    de: [
      '*schnuffel*',
      'Ich hab dich lieb!',
      'Nur noch fünf Minuten…',
      'Backen voll. Herz auch.',
      'Kuscheln? Jetzt?',
    ],
    en: ['*snuffle*', 'I love you!', 'Just five more minutes…', 'Cheeks full. Heart too.', 'Cuddle? Now?'],
  },
  flauschi: {
    de: [
      'Määäh~',
      'Halt mich fest, es ist windig!',
      '*schweb*',
      'Ich bin zu 90% Wolke.',
      'Hui, da oben ist es schön~',
    ],
    en: ['Baaah~', "Hold me tight, it's windy!", '*float*', "I'm 90% cloud.", "Whee, it's lovely up there~"],
  },
  grummel: {
    de: ['Grmpf.', 'Hmpf.', 'Ich schmolle nicht. Ich denke.', 'Na gut. EINE Umarmung.', '*grummel grummel*'],
    en: ['Grmph.', 'Hmph.', "I'm not sulking. I'm thinking.", 'Fine. ONE hug.', '*grumble grumble*'],
  },
  zahni: {
    de: [
      'RAAAH! …Konfetti.',
      'Hast du das Feuer gesehen? Fast!',
      '*hicks* Ups, ein Funke.',
      'Ich bin SEHR gefährlich!',
      'Noch mal! Noch mal!',
    ],
    en: [
      'RAAAH! …Confetti.',
      'Did you see the fire? Almost!',
      '*hiccup* Oops, a spark.',
      "I'm VERY dangerous!",
      'Again! Again!',
    ],
  },
  glibbi: {
    de: [
      'Ich lächle einfach immer.',
      '*blubb*',
      'Wackel mit mir!',
      'Huch, wo ist mein Bein? Ah, da.',
      'Blubb heißt: schön, dass du da bist.',
    ],
    en: [
      'I just always smile.',
      '*blub*',
      'Wobble with me!',
      'Oh, where is my leg? Ah, there.',
      "Blub means: glad you're here.",
    ],
  },
  wuschel: {
    de: [
      '*lausch*',
      'War das eine Kekstüte?',
      'Psst… ich höre Möhren wachsen.',
      'Du hast gerade gelächelt. Hab ich gehört!',
      'Nicht so laut kauen, bitte.',
    ],
    en: [
      '*listen*',
      'Was that a cookie bag?',
      'Shh… I can hear carrots growing.',
      'You just smiled. I heard it!',
      'Please chew more quietly.',
    ],
  },
  boo: {
    de: [
      'BUH! …Erschrocken?',
      'Sag bitte, dass es gruselig war.',
      '*spuk*',
      'Huuuuu~ …hallo.',
      'Im Dunkeln halte ich deine Hand. Für dich!',
    ],
    en: [
      'BOO! …Scared?',
      'Please say that was spooky.',
      '*haunt*',
      'Woooo~ …hello.',
      'I hold your hand in the dark. For you!',
    ],
  },
  kraxx: {
    de: [
      'Warum stehst du auf dem Kopf?',
      '*flatter*',
      'Ich häng hier nur so rum.',
      'Kchhh! Das heißt hallo.',
      'Nachts ist die beste Zeit für Melone.',
    ],
    en: [
      'Why are you upside down?',
      '*flutter*',
      'Just hanging around.',
      'Kchhh! That means hello.',
      'Night is the best time for melon.',
    ],
  },
  funki: {
    de: [
      'Eine Sternschnuppe! Meine!',
      '*funkel*',
      'Wünsch dir was. Schnell!',
      'Unterm Kissen ist noch Platz.',
      'Wer zuerst beim Mond ist!',
    ],
    en: [
      'A shooting star! Mine!',
      '*sparkle*',
      'Make a wish. Quick!',
      "There's still room under the pillow.",
      'Race you to the moon!',
    ],
  },
  luni: {
    de: [
      'Schuhu.',
      'Das weiß ich. Ich sage es nur nicht.',
      '*blinzel*',
      'Der Mond lässt grüßen.',
      'Frag mich morgen. Bei Nacht.',
    ],
    en: [
      'Hoo-hoo.',
      "I know that. I just won't tell.",
      '*blink*',
      'The moon says hello.',
      'Ask me tomorrow. At night.',
    ],
  },
  vulki: {
    de: [
      'Kalte Füße? Komm her.',
      '*knister*',
      'Ich glühe vor Freude!',
      'Vorsicht, Bauch ist heiß.',
      'Wer hat Brot? Ich toaste.',
    ],
    en: [
      'Cold feet? Come here.',
      '*crackle*',
      "I'm glowing with joy!",
      'Careful, hot belly.',
      "Who has bread? I'm toasting.",
    ],
  },
  prisma: {
    de: [
      'GLITZER!',
      'Diese Pfütze ist jetzt lila. Bitte schön!',
      '*klingeling*',
      'Nicht kitzeln! …Doch, kitzeln!',
      'Heute ist ein Regenbogentag~',
    ],
    en: [
      'GLITTER!',
      "This puddle is purple now. You're welcome!",
      '*jingle*',
      'No tickling! …Yes, tickling!',
      'Today is a rainbow day~',
    ],
  },
  nyx: {
    de: [
      'In meinem Bauch ist eine Galaxie. Und Kuchen.',
      '*fauch* …Hihi.',
      'Die Nacht gehört mir. Du darfst mit.',
      'Fürchte mich! Aber streichle mich.',
      'Zähl meine Sterne. Ich warte.',
    ],
    en: [
      "There's a galaxy in my belly. And cake.",
      '*hiss* …Hee hee.',
      'The night is mine. You may come along.',
      'Fear me! But pet me.',
      'Count my stars. I can wait.',
    ],
  },
  quarzi: {
    de: [
      '*kling*',
      'Tritt leise. Der Wald schläft.',
      'Ein Stern hat sich im Geweih verfangen.',
      'Ich gähne nicht. Ich funkle langsam.',
      'Mit dir ist es still und schön.',
    ],
    en: [
      '*chime*',
      'Step softly. The forest is asleep.',
      'A star got caught in my antlers.',
      "I'm not yawning. I sparkle slowly.",
      "It's quiet and lovely with you.",
    ],
  },
  schlupfi: {
    de: [
      'Muhaha! …War das böse genug?',
      '*plopp* Falsche Tür.',
      'Mein Schwanz wedelt NICHT!',
      'Ich war kurz in gestern.',
      'Zittert! Oder teilt eure Bonbons.',
    ],
    en: [
      'Mwahaha! …Was that evil enough?',
      '*plop* Wrong door.',
      'My tail is NOT wagging!',
      'I just popped into yesterday.',
      'Tremble! Or share your candy.',
    ],
  },
  donni: {
    de: [
      'Ich wache. Schlaf ruhig.',
      '*donnergroll*',
      'Der Sturm hört auf mich. Meistens.',
      'Hinter mir bist du sicher.',
      'Es blitzt. Sehe ich gut aus?',
    ],
    en: [
      'I keep watch. Sleep well.',
      '*thunder roll*',
      'The storm listens to me. Mostly.',
      "You're safe behind me.",
      'Lightning. Do I look good?',
    ],
  },
  traumi: {
    de: [
      'Hab ich das geträumt, oder dich?',
      '*glimmer*',
      'Pst… ein Traum landet gerade.',
      'Ich heb dir einen schönen Traum auf~',
      'Gähnen ist Singen ohne Ton…',
    ],
    en: [
      'Did I dream that, or you?',
      '*glimmer*',
      'Shh… a dream is landing.',
      "I'm saving you a lovely dream~",
      'Yawning is singing without sound…',
    ],
  },
} satisfies Record<string, SpeechLines>

/** The lines of a species in a language; none for an unknown species. */
export function speechLines(species: string, language: Language): readonly string[] {
  // The id is any string, so it may have no row. The annotation states that openly by widening the
  // exact type of the table to one row or undefined, which is what makes the fallbacks in the next
  // statement necessary. Going through own instead of indexing LINES directly also lets a plain
  // string be used as the key, although the table's type knows only its literal ids.
  const lines: SpeechLines | undefined = own(LINES, species)
  // The fallbacks run in order: the wanted language, then German, then an empty list. For the
  // typed languages the first step succeeds whenever the row exists; German helps when a value
  // outside the type arrives at run time, so 'mopsi' with 'fr' gives the German lines, and an
  // unknown species gives []. A caller that picks an entry must allow for length 0, since index 0
  // is then undefined. Only null and undefined fall through: a list that is present but empty
  // would be returned as it is. The result is the table's own array, not a copy, so it must not be
  // changed.
  return lines?.[language] ?? lines?.de ?? []
}
