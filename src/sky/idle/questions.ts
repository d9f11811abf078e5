/*
 * Holds the questions the pet can put to its player and picks the next one. QCAT is plain data,
 * built with two small helpers so that the mood and effect of an answer need not be spelled out
 * each time. qaPickFor looks only at the last saved answer: a question that asks back on exactly
 * that answer goes first, otherwise the lot decides among those that fit the hour. Nothing is
 * saved here, so whoever records an answer must store the same names of question and option as the
 * catalogue uses.
 */
import { pick } from '../../core/random'
import type { Pair } from '../../core/texts'
import { pair } from '../../core/texts'
import type { GameState } from '../../state/game-state'
import { utcDay } from './memory'

/**
 * One answer the player can give, with what follows from it. Its place in the list matters too:
 * the buttons stand in the same order as the options.
 */
export interface Option {
  /** Its name in the saved answer. */
  k: string
  /**
   * The answer itself, German first and English second, as in every pair here. It can be reworded
   * freely, because saved answers are compared by `k`.
   */
  t: Pair
  /** What the pet says to it. */
  re: Pair
  /**
   * Happy unless the option is built with `comfort`, which sets sad.
   */
  mood: 'happy' | 'sad'
  /**
   * Left out entirely when an answer has no effect; the key is then missing, not set to undefined.
   */
  fx?: 'hearts' | 'confetti' | 'sing'
}

/**
 * A question comes up in one of two ways: by lot, within its hours if it has any, or as a reply to
 * an earlier answer through `fu`. One with `fu` never takes part in the lot.
 */
export interface Question {
  /**
   * Must be unique and should stay as it is once in use. It keeps the same question from coming
   * twice in a row, and it is the first half of what `fu` is compared with: after a change, a
   * saved last answer under the old name matches neither.
   */
  id: string
  /**
   * German first, then English.
   */
  q: Pair
  /** Between which hours it may be asked, both included. */
  hours?: readonly [from: number, to: number]
  /** Asks back on another day: the question and the answer that it follows. */
  fu?: string
  /**
   * At least one, as in `hug`. The `k` of each must be unique within its question, since
   * `howare:tired` has to point to a single answer.
   */
  opts: readonly Option[]
}

/**
 * Puts the effect before the mood because a happy answer with an effect is the more common special
 * case; a sad one without an effect goes through `comfort`. The spread adds `fx` only if there is
 * one: `option('ok', t, re)` gives a happy option with just four keys.
 */
const option = (k: string, t: Pair, re: Pair, fx?: Option['fx'], mood: Option['mood'] = 'happy'): Option => ({
  k,
  t,
  re,
  mood,
  ...(fx && { fx }),
})

/** A sad answer finds comfort. */
const comfort = (k: string, t: Pair, re: Pair) => option(k, t, re, undefined, 'sad')

/** What a pet likes to know about its player. */
export const QCAT: readonly Question[] = [
  {
    id: 'howare',
    q: pair('Wie geht es dir heute?', 'How are you today?'),
    hours: [8, 23],
    opts: [
      option(
        'great',
        pair('Super!', 'Great!'),
        pair('Juhu! Dann geht es mir auch super!', 'Yay! Then I feel great, too!'),
        'hearts',
      ),
      option(
        'ok',
        pair('Geht so', 'So-so'),
        pair('Geht so ist auch in Ordnung. Ich bleib bei dir.', "So-so is fine, too. I'm staying with you."),
      ),
      comfort(
        'tired',
        pair('Müde…', 'Tired…'),
        pair('Dann bin ich heute ganz leise. Versprochen.', "Then I'll be very quiet today. Promise."),
      ),
    ],
  },
  {
    id: 'howare_fu',
    q: pair(
      'Du warst neulich so müde. Geht es dir wieder besser?',
      'You were so tired the other day. Are you feeling better?',
    ),
    fu: 'howare:tired',
    opts: [
      option(
        'yes',
        pair('Ja, besser!', 'Yes, better!'),
        pair('Puh! Ich hab mir schon Sorgen gemacht.', 'Phew! I was a little worried about you.'),
        'hearts',
      ),
      comfort(
        'no',
        pair('Immer noch müde', 'Still tired'),
        pair('Dann ruhen wir uns aus. Ich zeig dir, wie das geht.', "Then let's rest. I'll show you how."),
      ),
    ],
  },
  {
    id: 'eaten',
    q: pair('Hast du heute schon was Leckeres gegessen?', 'Did you eat something tasty today?'),
    hours: [11, 21],
    opts: [
      option(
        'yes',
        pair('Ja!', 'Yes!'),
        pair('Mmmh! Und was war das Beste daran?', 'Yum! And what was the best bit?'),
      ),
      option(
        'no',
        pair('Noch nicht', 'Not yet'),
        pair('Dann los! Mit leerem Bauch spielt es sich schlecht.', 'Off you go! An empty tummy is no fun.'),
      ),
    ],
  },
  {
    id: 'water',
    q: pair('Hast du heute genug getrunken?', 'Did you drink enough today?'),
    hours: [10, 22],
    opts: [
      option('yes', pair('Klar!', 'Sure!'), pair('Gut gemacht! Blubb.', 'Well done! Blub.')),
      option(
        'oops',
        pair('Ups…', 'Oops…'),
        pair(
          'Hol dir ein Glas! Ich zähle so lange Wolken.',
          "Get yourself a glass! I'll count clouds till then.",
        ),
      ),
    ],
  },
  {
    id: 'sleep',
    q: pair('Hast du gut geschlafen?', 'Did you sleep well?'),
    hours: [7, 11],
    opts: [
      option(
        'yes',
        pair('Wie ein Stein', 'Like a rock'),
        pair('Ich auch! Nur kuscheliger als ein Stein.', 'Me too! Only cuddlier than a rock.'),
      ),
      comfort(
        'no',
        pair('Nicht so', 'Not really'),
        pair(
          'Oje. Heute Abend passe ich auf deine Träume auf.',
          "Oh dear. Tonight I'll watch over your dreams.",
        ),
      ),
    ],
  },
  {
    id: 'day',
    q: pair('Wie war dein Tag bis jetzt?', 'How has your day been so far?'),
    hours: [16, 23],
    opts: [
      option(
        'good',
        pair('Richtig gut!', 'Really good!'),
        pair('Das müssen wir feiern!', 'That calls for a party!'),
        'confetti',
      ),
      comfort(
        'hard',
        pair('Anstrengend', 'Exhausting'),
        pair(
          'Setz dich zu mir. Hier musst du gar nichts.',
          "Sit down with me. Here you don't have to do a thing.",
        ),
      ),
      option(
        'ok',
        pair('Ganz okay', 'Okay-ish'),
        pair('Vielleicht kommt das Beste ja noch!', 'Maybe the best part is still to come!'),
      ),
    ],
  },
  {
    id: 'likeme',
    q: pair('Du? Hast du mich gern?', 'Hey? Do you like me?'),
    opts: [
      option(
        'much',
        pair('Ganz doll!', 'A whole lot!'),
        pair('Ich dich noch doller! Plus eins.', 'I like you even more! Plus one.'),
        'hearts',
      ),
      option(
        'sure',
        pair('Na klar!', 'Of course!'),
        pair('Ich wusste es. Ich wollte es nur hören.', 'I knew it. I just wanted to hear it.'),
        'hearts',
      ),
    ],
  },
  {
    id: 'sing',
    q: pair('Darf ich dir was vorsingen?', 'May I sing something for you?'),
    opts: [
      option(
        'yes',
        pair('Ja, bitte!', 'Yes, please!'),
        pair('Ähem… räusper… also gut!', 'Ahem… cough… here goes!'),
        'sing',
      ),
      option(
        'later',
        pair('Später', 'Later'),
        pair('Gut, dann übe ich so lange. Heimlich.', "Fine, then I'll practice until then. In secret."),
      ),
    ],
  },
  {
    id: 'proud',
    q: pair(
      'Ich war heute richtig brav. Bist du stolz auf mich?',
      'I was really good today. Are you proud of me?',
    ),
    opts: [
      option(
        'mega',
        pair('Mega stolz!', 'Super proud!'),
        pair('Ich platze gleich vor Freude!', "I'm about to burst with joy!"),
        'confetti',
      ),
      option(
        'always',
        pair('Immer!', 'Always!'),
        pair(
          'Auch wenn ich mal nicht brav bin? Oh… du bist lieb.',
          "Even when I'm not so good? Oh… you're sweet.",
        ),
        'hearts',
      ),
    ],
  },
  {
    id: 'plans',
    q: pair('Was machen wir zwei nachher?', 'What are we two going to do later?'),
    opts: [
      option(
        'play',
        pair('Spielen!', 'Play!'),
        pair('Ich wärme schon mal die Pfoten auf!', "I'm warming up my paws already!"),
      ),
      option(
        'cuddle',
        pair('Kuscheln', 'Cuddle'),
        pair('Mein Lieblingsplan. Ich halte dir den Platz frei.', "My favorite plan. I'll save you a spot."),
        'hearts',
      ),
      option(
        'surprise',
        pair('Überraschung!', 'A surprise!'),
        pair(
          'Uiii! Ist es ein Keks? Sag nichts! …Ist es ein Keks?',
          "Ooh! Is it a cookie? Don't tell! …Is it a cookie?",
        ),
      ),
    ],
  },
  {
    id: 'hug',
    q: pair('Krieg ich eine Umarmung? Nur eine klitzekleine?', 'Can I have a hug? Just a teeny-tiny one?'),
    opts: [
      option(
        'always',
        pair('Immer!', 'Always!'),
        pair('Mmmh… so bleiben wir jetzt einfach.', "Mmm… let's just stay like this."),
        'hearts',
      ),
    ],
  },
]

/**
 * Whether a question may take part in the lot. With hours [7, 11], 7 and 11 pass while 6 and 12 do
 * not. Both comparisons must hold, so a span can't run over midnight: [22, 6] would fit no hour at
 * all. Before the first answer `lastId` is undefined and excludes nothing.
 */
const mayAsk = ({ fu, hours, id }: Question, hour: number, lastId?: string) =>
  !fu && id !== lastId && (!hours || (hour >= hours[0] && hour <= hours[1]))

/** What the pet asks next; it remembers what was answered, and asks a tired player how they are on another day. */
export function qaPickFor(state: Pick<GameState, 'qa'> | null | undefined, hour: number): Question | null {
  // Asking back needs an answer from a different UTC day. If `howare` was answered with `tired`
  // yesterday, the key is `howare:tired` and `howare_fu` comes at once, whatever the hour; on the
  // same day the lot decides, without `howare`. Once `howare_fu` is itself the last answer, no
  // entry matches it, so it doesn't repeat. An answer to some other question in between replaces
  // `last`, and the chance to ask back is gone. The lot still has something at night, because
  // several questions have no hours.
  const last = state?.qa?.last
  const asksBack = last && last.day !== utcDay() && QCAT.find(({ fu }) => fu === `${last.id}:${last.ans}`)
  return asksBack || pick(QCAT.filter(question => mayAsk(question, hour, last?.id))) || null
}
