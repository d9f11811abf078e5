/*
 * Holds the words of the patch notes in German and English, as plain data without logic. The
 * newest release has its groups in `sections`, the older ones have theirs in `previous` under
 * their version number. `releaseVersions` runs from new to old, and the dialog relies on that: it
 * takes the second entry as the release before when `previousByLine` has none for the installed
 * line. With a new release, the present groups move to `previous` under their number, and the new
 * number goes to the front of the list.
 */
import type { Pair } from '../core/texts'

/**
 * One titled group of news. The newest release and the older ones share this shape, so a group can
 * move from `sections` to `previous` without a change. A release may have several groups, as 0.6.3
 * does, or a single one, as 0.6.2 and 0.6.1 do.
 */
interface NotesSection {
  /**
   * Ends in the digits of its release, as in `online063` for 0.6.3 or `net062` for 0.6.2. That
   * keeps the ids apart across releases, even if two of them have a group on the same subject.
   */
  id: string
  /**
   * Heading of the group in both languages. It stands apart from the entries, so it isn't counted
   * or listed among them.
   */
  title: Pair
  /**
   * One sentence for each piece of news, in the order written here. Each is a full pair, so an
   * entry can't be there in one language only: leaving out a string fails the type check.
   */
  entries: readonly Pair[]
}

/**
 * Keeps the long lists short: `both('Spiele', 'Games')` becomes `{ de: 'Spiele', en: 'Games' }`.
 * German comes first. Both parameters are strings, so the compiler doesn't notice when they are
 * swapped, and players would then read the wrong language.
 */
const both = (de: string, en: string): Pair => ({ de, en })

/** What is new, from the newest release on. Written for players: what they see, not how it was made. */
export const ZibboNotes007 = {
  schema: 1,
  releaseVersions: ['0.6.3', '0.6.2', '0.6.1'],
  /** Which release came before the newest, by edition. */
  previousByLine: { tester: '0.6.2', velmo: '0.6.2' } as Readonly<Record<string, string>>,
  intro: both(
    'Deine Tiere haben ein weiches Fell bekommen, ihr Haus ist eingerichtet, und Freunde finden leichter zusammen.',
    'Your pets have soft fur now, their house is furnished, and friends find each other more easily.',
  ),
  sections: [
    {
      id: 'online063',
      title: both('Freunde und Anmeldung', 'Friends and signing in'),
      entries: [
        both(
          'Freunde, Nachrichten und Einladungen stehen zusammen auf einer Seite.',
          'Friends, messages and invitations are together on one page.',
        ),
        both(
          'Bricht die Verbindung ab, geht eure Partie weiter, sobald sie wieder da ist.',
          'If the connection breaks, your match goes on as soon as it is back.',
        ),
        both(
          'Eine Belohnung aus einer gemeinsamen Partie kommt genau einmal an, auch nach einem Neustart.',
          'A reward from a match you played together arrives exactly once, even after a restart.',
        ),
      ],
    },
    {
      id: 'privacy063',
      title: both('Datenschutz', 'Privacy'),
      entries: [
        both(
          'Die Datenschutzhinweise stehen vollständig in der App.',
          'You can read all of the privacy information in the app.',
        ),
        both(
          'Du entscheidest, ob die App von selbst nach Updates und Wartungen schaut.',
          'You decide whether the app looks for updates and maintenance by itself.',
        ),
        both(
          'Ohne Konto bleibt dein ganzes Spiel auf deinem Gerät.',
          'Without an account your whole game stays on your device.',
        ),
        both(
          'Eine Cloud-Sicherung gibt es nur, wenn du sie einschaltest.',
          'There is a cloud backup only if you switch it on.',
        ),
      ],
    },
    {
      id: 'scene063',
      title: both('Zuhause', 'Home'),
      entries: [
        both(
          'Alle Tierarten haben gemaltes Fell, Federn oder Schuppen.',
          'All species have painted fur, feathers or scales.',
        ),
        both(
          'Jede Welt hat ihr eigenes, eingerichtetes Haus.',
          'Every world has a furnished house of its own.',
        ),
        both('Goldene Tiere schimmern wirklich golden.', 'Golden pets really shimmer like gold.'),
        both(
          'Dein Tier antwortet auf jede Berührung, auch auf eine kurze.',
          'Your pet answers every touch, even a short one.',
        ),
        both('Texte bleiben auch in großer Schrift lesbar.', 'Words stay readable in large letters, too.'),
      ],
    },
    {
      id: 'game063',
      title: both('Spiele', 'Games'),
      entries: [
        both(
          'Kuschelordnung, Pfotenlotse, Glühwürmchentakt und Links oder Rechts sehen ganz neu aus.',
          'Cuddle Order, Paw Pathfinder, Firefly Beat and Left or Right look brand new.',
        ),
        both(
          'Vierzehn Spiele kannst du zu zweit auf zwei Handys spielen.',
          'You can play fourteen games together on two phones.',
        ),
        both(
          'Fordere Freunde mit einem Code zu deiner eigenen Runde heraus.',
          'Challenge friends to your own round with a code.',
        ),
        both(
          'Im Fang-Wettpflücken führt dein erster Finger den Korb.',
          'In Catch Duel, your first finger moves the basket.',
        ),
        both(
          'Bevor du die Tiefen verlässt, fragt das Spiel noch einmal.',
          'Before you leave the Depths, the game asks once more.',
        ),
        both(
          'Dekorationen ziehst du mit dem Finger an ihren Platz.',
          'Drag decorations to their place with your finger.',
        ),
        both(
          'Alle Spiele lassen sich auch mit der Tastatur spielen.',
          'All games can be played by keyboard as well.',
        ),
      ],
    },
  ] as readonly NotesSection[],
  previous: {
    '0.6.2': [
      {
        id: 'net062',
        title: both('Verbindung und Datenschutz', 'Connection and privacy'),
        entries: [
          both('Das Spiel startet schneller.', 'The game starts faster.'),
          both(
            'Codes für Besuche und Geschenke werden sicherer geprüft.',
            'Codes for visits and gifts are checked more safely.',
          ),
          both(
            'Ein voller Speicher kostet dich keinen Spielstand mehr.',
            'A full device no longer costs you a save.',
          ),
          both('Profile lassen sich sicher wechseln.', 'Profiles can be switched safely.'),
        ],
      },
    ],
    '0.6.1': [
      {
        id: 'fix061',
        title: both('Verbesserungen', 'Improvements'),
        entries: [
          both('Eier schlüpfen pünktlich.', 'Eggs hatch on time.'),
          both('Dein Tier findet seinen Weg durch die Tür.', 'Your pet finds its way through the door.'),
          both('Regen fällt nur noch draußen.', 'Rain falls outside only.'),
          both('Ausflüge enden, auch wenn das Handy aus war.', 'Trips end even if the phone was off.'),
          both('Der Kalender zählt keinen Tag doppelt.', 'The calendar counts no day twice.'),
          both('Münzen aus Minispielen kommen vollständig an.', 'Coins from minigames arrive in full.'),
          both('Die Musik macht Pause, wenn du weggehst.', 'The music pauses when you leave.'),
          both('Das Fotostudio trifft die Farben besser.', 'The photo studio matches colors better.'),
          both('Der Garten merkt sich, was du gegossen hast.', 'The garden remembers what you have watered.'),
          both('Viele Texte sind kürzer und klarer.', 'Many texts are shorter and clearer.'),
        ],
      },
    ],
  } as Readonly<Record<string, readonly NotesSection[]>>,
}
