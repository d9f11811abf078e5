/*
 * Explains the games in which players compete, in German and English, and takes numbers such as
 * rounds, seconds and goals from the modules that hold the rules. Each entry pairs a facts
 * function with two lists of texts, and a fact belongs where its name stands in braces. The facts
 * here read constants or the start of a fresh round, not the chosen mode. Numbers written out as
 * words, such as "two to four players", are not tied to the rules and have to be changed by hand
 * in both languages.
 */
import { HAND, TURN_MS } from '../../games/cards/rules'
import type { GameId } from '../../games/catalogue'
import { FULL_FOCUS } from '../../games/combat/damage'
import { MAX_ACTIONS } from '../../games/combat/exchange'
import { ROUNDS } from '../../games/duo/boop-duel'
import { POINTS as CATCH, newCatch } from '../../games/duo/catch-rules'
import { COLS, ROWS } from '../../games/duo/connect-four-rules'
import { newRound } from '../../games/duo/pairs-rules'
import { FINISH_METERS } from '../../games/duo/race-rules'
import { THROWS } from '../../games/duo/throwing-booth-rules'
import { CAP } from '../../games/duo/towers-rules'
import { FUSE, SHRINKS_FROM } from '../../games/rooms/bomb-garden-rules'
import { STANDSTILL, TIME_LIMIT, TRACKS } from '../../games/rooms/paw-dash-rules'
import { GOALS, SERVE_PAUSE } from '../../games/rooms/pong-rules'
import type { GameHelp } from '../guide-entry'

/**
 * Two sorts of names stand in braces. Those that facts returns have to appear in both languages,
 * and a test compares them. Others, such as {tf_sammeln} and {md_easy}, are no facts of the entry
 * and get their words from elsewhere, so that a move or a mode is called the same here as in the
 * game. A mistyped name of either sort isn't caught by the compiler, since to TypeScript these are
 * plain strings; the page test finds it when a brace is left in the guide.
 */
export const VERSUS_HELP = {
  arena: {
    // Both facts are counts, of actions in a fight and of times to gather before the stronger
    // attack. The circle of elements (wave beats ember, ember beats leaf, leaf beats wave) is
    // written out in the sentences, so a change to that rule doesn't reach the guide by itself.
    facts: () => ({ actions: MAX_ACTIONS, focus: FULL_FOCUS }),
    de: [
      'Zwei Tiere messen sich, eins nach dem anderen. Wer zuerst keine Kraft mehr hat, verliert. Nach {actions} Aktionen gewinnt, wer noch fitter ist. Niemand wird dabei wirklich verletzt.',
      'Ist dein Tier dran, tippe auf eine Attacke oder auf „{tf_sammeln}“.',
      'Starke Attacken gehen öfter daneben und brauchen danach eine Pause. „{tf_sammeln}“ schützt dich und gibt etwas Kraft zurück. Nach {focus} Mal sitzt der nächste Angriff besonders gut. Achte auf die Elemente: Welle löscht Glut, Glut verbrennt Blatt, Blatt trinkt Welle.',
      'Du kämpfst gegen den Computer, zu zweit an einem Handy oder im Internet gegen das Tier deines Partners. Jeder lenkt nur sein eigenes Tier.',
    ],
    en: [
      'Two pets compete, one after the other. Whoever runs out of strength first loses. After {actions} actions, the fitter one wins. Nobody really gets hurt.',
      "When it's your pet's turn, tap a move or “{tf_sammeln}”.",
      'Strong moves miss more often and need a rest afterwards. “{tf_sammeln}” protects you and gives back some strength. After {focus} times, the next attack hits extra hard. Mind the elements: wave puts out ember, ember burns leaf, leaf drinks wave.',
      "You fight against the computer, with a friend on one phone, or on the Internet against your partner's pet. Each player leads only their own pet.",
    ],
  },
  bombengarten: {
    // The fuse is told in seconds as it stands, but the start of the shrinking is turned from
    // seconds into minutes: 120 would read as 2. A value that isn't a multiple of 60 gives a
    // fraction, 90 for instance 1.5, and 60 would give 1 beside the plural "Minuten" and
    // "minutes". The three gardens and four directions are words in the text, not facts.
    facts: () => ({ fuse: FUSE, shrinks: SHRINKS_FROM / 60 }),
    de: [
      'Bleib als Letzter im Garten übrig. Trifft dich eine Plüschbombe, bist du raus.',
      'Laufe mit den Pfeilen. Tippe auf „Bombe“, um eine hinzulegen.',
      'Nach {fuse} Sekunden platzt die Bombe in vier Richtungen. Geh vorher um die Ecke! Wände halten sie auf, Kissen verschwinden. Manchmal liegt darunter etwas, das deine Bomben größer macht oder dir eine mehr gibt. Nach {shrinks} Minuten wird der Garten kleiner.',
      'Du spielst gegen den Computer in einem von drei Gärten. Im Internet spielen zwei bis vier Spieler zusammen. Jeder lenkt sein eigenes Tier.',
    ],
    en: [
      "Be the last one left in the garden. If a plush bomb hits you, you're out.",
      'Walk with the arrows. Tap “Bomb” to place one.',
      'After {fuse} seconds, the bomb bursts in four directions. Go around a corner first! Walls stop it, cushions disappear. Sometimes there is something below that makes your bombs bigger or gives you one more. After {shrinks} minutes, the garden gets smaller.',
      'You play against the computer in one of three gardens. On the Internet, two to four players play together. Each leads their own pet.',
    ],
  },
  c4: {
    // Only the size of the board is taken from the rules. That four in a row win, and the hint to
    // block an opponent who has three, are fixed words that belong together: another winning
    // length would mean rewriting both.
    facts: () => ({ columns: COLS, rows: ROWS }),
    de: [
      'Bring vier deiner Plüschis in eine Reihe: nebeneinander, übereinander oder schräg. Wer das zuerst schafft, gewinnt. Ist das Brett voll, ist es unentschieden.',
      'Bist du dran, tippe auf eine Spalte. Dein Plüschi fällt nach unten.',
      'Das Brett hat {columns} Spalten und {rows} Reihen. Die Mitte hilft dir am meisten. Schau auch, ob der andere schon drei hat: Dann leg ihm eins davor.',
      'Du spielst gegen den Computer oder im Internet auf zwei Handys. Ihr seid abwechselnd dran. Wer eingeladen hat, beginnt.',
    ],
    en: [
      "Get four of your plushies in a row: side by side, on top of each other or diagonally. Whoever does it first wins. If the board is full, it's a draw.",
      "When it's your turn, tap a column. Your plushie falls down.",
      'The board has {columns} columns and {rows} rows. The middle helps you most. And see if the other one already has three: then put one in the way.',
      'You play against the computer or on the Internet on two phones. You take turns. The host begins.',
    ],
  },
  cards: {
    // The time for a turn is kept in milliseconds and told in seconds, so 20000 would read as 20.
    // Without the division the guide would promise a thousand times too much. Which card fits, and
    // what +2 and +4 do, is told in words alone, so a changed rule needs a changed sentence in
    // both languages.
    facts: () => ({ hand: HAND, time: TURN_MS / 1000 }),
    de: [
      'Werde deine Karten los. Wer zuerst keine mehr hat, gewinnt.',
      'Tippe auf eine Karte, die passt. Passt keine, tippe auf den Stapel und ziehe eine.',
      'Eine Karte passt, wenn Farbe, Zahl oder Zeichen gleich ist. Ein Stern passt immer, und du wählst dazu eine Farbe. Der Regenbogen würfelt eine aus. Beim durchgestrichenen Kreis setzt der Nächste aus. Ab drei Spielern dreht der Kreispfeil die Runde um. Bei +2 und +4 muss der Nächste Karten ziehen, außer er legt noch so eine darauf. +2 und +4 passen nie aufeinander.',
      'Jeder beginnt mit {hand} Karten und sieht nur seine eigenen. Für einen Zug hast du {time} Sekunden. Du spielst gegen den Computer, auf zwei Handys oder im Internet mit bis zu vier Spielern.',
    ],
    en: [
      'Get rid of your cards. Whoever has none left first wins.',
      'Tap a card that fits. If none does, tap the pile and draw one.',
      'A card fits if its color, number or sign is the same. A star always fits, and you choose a color for it. The rainbow rolls one. A crossed-out circle skips the next player. With three or more players, the round arrow turns the order around. With +2 and +4, the next player has to draw cards, unless they put another one like it on top. +2 and +4 never go on each other.',
      'Everybody starts with {hand} cards and sees only their own. You have {time} seconds for a turn. You play against the computer, on two phones or on the Internet with up to four players.',
    ],
  },
  duel: {
    // This ROUNDS comes from boop-duel. The table of the games played together uses a constant of
    // the same name from look-rules, and the two have nothing to do with each other, so mind the
    // import when moving an entry from one table to the other.
    facts: () => ({ rounds: ROUNDS }),
    de: [
      'Sei schneller als der andere. Nach {rounds} Runden gewinnt, wer mehr Punkte hat.',
      'In der Mitte erscheint eine Farbe. Tippe dann schnell auf deinen Knopf mit derselben Farbe.',
      'Warte wirklich, bis du die Farbe siehst. Tippst du zu früh oder falsch, bekommt der andere den Punkt.',
      'Du spielst gegen den Computer oder im Internet auf zwei Handys. Jeder hat seine eigenen drei Knöpfe.',
    ],
    en: [
      'Be faster than the other one. After {rounds} rounds, whoever has more points wins.',
      'A color appears in the middle. Quickly tap your button with the same color.',
      'Really wait until you see the color. If you tap too early or wrong, the other one gets the point.',
      'You play against the computer or on the Internet on two phones. Each player has three buttons of their own.',
    ],
  },
  fangduell: {
    // The order counts: the spread brings in the points under their own names, and the bomb after
    // it replaces the one from the spread. Put before the spread, it would be overwritten again.
    // The sign is turned because the text says that a bomb "costs" points, so a stored -3 reads as
    // 3. The spread also makes every key of the points a fact, and the test wants each fact used
    // in both languages: a new kind of catch needs a mention in both before it passes.
    facts: () => ({ time: newCatch(1).timeLeft, ...CATCH, bomb: -CATCH.bomb }),
    de: [
      'Fang mehr Obst als der andere. Nach {time} Sekunden gewinnt, wer mehr Punkte hat.',
      'Zieh deinen Korb mit dem Finger nach links und rechts.',
      'Obst bringt {fruit} Punkt, ein Goldstern {gold}. Eine Bombe kostet {bomb} Punkte. Im Modus „{md_easy}“ fallen keine Bomben.',
      'Du spielst gegen den Computer oder im Internet auf zwei Handys. Das Handy liegt quer. Wer eingeladen hat, fängt links, der Gast rechts.',
    ],
    en: [
      'Catch more fruit than the other one. After {time} seconds, whoever has more points wins.',
      'Drag your basket left and right with your finger.',
      'Fruit brings {fruit} point, a golden star {gold}. A bomb costs {bomb} points. On “{md_easy}”, no bombs fall.',
      'You play against the computer or on the Internet on two phones. The phone lies on its side. The host catches on the left, the guest on the right.',
    ],
  },
  pairs2: {
    // A fresh round is made just to ask how many pairs it has, so the guide tells what a round
    // really starts with and needs no number of its own.
    facts: () => ({ pairs: newRound(0).pairs }),
    de: [
      'Finde alle {pairs} Pärchen mit weniger Zügen als der andere. Habt ihr gleich viele gebraucht, gewinnt, wer schneller war.',
      'Tippe zwei Karten nacheinander an. Sind sie gleich, bleiben sie offen.',
      'Ihr spielt nacheinander mit denselben Karten. Lass dir Zeit: Die Züge zählen mehr als die Uhr.',
      'Du spielst gegen den Computer oder im Internet auf zwei Handys. Wer eingeladen hat, sucht zuerst, danach der Gast.',
    ],
    en: [
      'Find all {pairs} pairs with fewer moves than the other one. If you both needed the same number, the faster one wins.',
      'Tap two cards, one after the other. If they match, they stay open.',
      'You play one after the other with the same cards. Take your time: moves count more than the clock.',
      'You play against the computer or on the Internet on two phones. The host searches first, then the guest.',
    ],
  },
  petpong: {
    // The pause is told in seconds without conversion. Both facts stand next to plurals ("Tore",
    // "Sekunden", "goals", "seconds"), so a value of 1 would need other wording.
    facts: () => ({ goals: GOALS, pause: SERVE_PAUSE }),
    de: [
      'Spiel das Ei am anderen vorbei. Wer zuerst {goals} Tore hat, gewinnt.',
      'Zieh deine Pfote mit dem Finger hoch und runter.',
      'Triffst du das Ei mit dem Rand der Pfote, fliegt es schräger. Mit jedem Treffer wird es schneller. Nach einem Tor gibt es {pause} Sekunden Pause.',
      'Du spielst allein gegen den Computer oder zu zweit im Internet. Jeder lenkt seine eigene Pfote.',
    ],
    en: [
      'Play the egg past the other one. Whoever has {goals} goals first wins.',
      'Drag your paw up and down with your finger.',
      "If you hit the egg with the edge of your paw, it flies off at an angle. It gets faster with every hit. After a goal there's a pause of {pause} seconds.",
      'You play alone against the computer or with someone on the Internet. Each player leads their own paw.',
    ],
  },
  pfotenflitz: {
    // The tracks are counted from the list itself, so a new track shows up in the guide without a
    // change here. The two times are told in different units: the standstill stays in seconds,
    // while the limit is divided by 60 for minutes, so that 180 would read as 3.
    facts: () => ({ tracks: TRACKS.length, stop: STANDSTILL, limit: TIME_LIMIT / 60 }),
    de: [
      'Komm als Erster ins Ziel. Nach {limit} Minuten ist das Rennen auf jeden Fall vorbei.',
      'Dein Tier läuft von allein. Tippe auf „Springen“ oder halte „Ducken“ gedrückt.',
      'Über Holz springst du, unter Bögen duckst du dich. Pendel schwingen hin und her: Schau genau hin. Stößt du an, stehst du {stop} Sekunden still und fängst ein Stück weiter hinten an.',
      'Du spielst gegen den Computer auf einer von {tracks} Strecken. Im Internet laufen zwei bis vier Tiere auf derselben Strecke.',
    ],
    en: [
      'Be the first at the finish. After {limit} minutes the race is over in any case.',
      'Your pet runs by itself. Tap “Jump” or hold “Duck”.',
      'You jump over logs and duck under arches. Pendulums swing back and forth: look closely. If you bump into something, you stand still for {stop} seconds and start a bit further back.',
      'You play against the computer on one of {tracks} tracks. On the Internet, two to four pets run on the same track.',
    ],
  },
  race: {
    // The finish goes into the first text as whole meters, with the unit in the sentence. That
    // both runners get faster and that a fall ends the run are words only.
    facts: () => ({ finish: FINISH_METERS }),
    de: [
      'Lauf weiter als der andere. Das Ziel ist nach {finish} Metern. Stolperst du, bleibt dein Läufer liegen.',
      'Nach dem Startsignal tippst du in deine Bahn. Dann springt dein Läufer.',
      'Vor hohen Hindernissen musst du etwas früher springen. Mit der Zeit werden beide schneller. Tippe ruhig und nicht wild.',
      'Du spielst gegen den Computer oder im Internet auf zwei Handys. Das Handy liegt quer. Wer eingeladen hat, läuft oben, der Gast unten.',
    ],
    en: [
      'Run farther than the other one. The finish is at {finish} meters. If you trip, your runner stays down.',
      'After the starting signal, tap your lane. Then your runner jumps.',
      'You have to jump a bit earlier for high hurdles. Both get faster as time goes by. Tap calmly, not wildly.',
      'You play against the computer or on the Internet on two phones. The phone lies on its side. The host runs on top, the guest below.',
    ],
  },
  turmbau: {
    // The fact is called time after its place in the sentence, not after the constant it comes
    // from. Renaming it means changing {time} in the first German and the first English text as
    // well, or the test for equal numbers fails.
    facts: () => ({ time: CAP }),
    de: [
      'Bau den höheren Turm. Du hast {time} Sekunden. Fällt ein Stein ganz daneben, kannst du nicht weiterbauen.',
      'Über deinem Turm schwingt ein Stein. Tippe, wenn er genau darüber ist.',
      'Was übersteht, bricht ab. Dann wird dein Turm schmaler. Lieber etwas warten und genau treffen.',
      'Du spielst gegen den Computer oder im Internet auf zwei Handys. Beide bauen gleichzeitig. Das Handy liegt quer. Wer eingeladen hat, baut links, der Gast rechts.',
    ],
    en: [
      "Build the taller tower. You have {time} seconds. If a block misses completely, you can't go on building.",
      "A block swings above your tower. Tap when it's right over it.",
      'Whatever sticks out breaks off. Then your tower gets narrower. Better wait a little and hit it exactly.',
      'You play against the computer or on the Internet on two phones. Both build at the same time. The phone lies on its side. The host builds on the left, the guest on the right.',
    ],
  },
  wurfbude: {
    // The number of throws is told per player, as the sentence says "each". The advice in the
    // third text needs more than one throw to make sense, because the first is there to show the
    // wind and the later ones to aim against it.
    facts: () => ({ throws: THROWS }),
    de: [
      'Wirf näher ans Ziel als der andere. Jeder hat {throws} Würfe. Am Ende gewinnt, wer insgesamt näher dran war.',
      'Zieh den Finger in die Richtung, in die du werfen willst, und lass los. Je weiter du ziehst, desto stärker wird der Wurf.',
      'Der Wind schiebt deinen Wurf zur Seite. Beim ersten Wurf siehst du, wie stark. Ziel nimmst du danach ein Stück gegen den Wind.',
      'Du spielst gegen den Computer oder im Internet auf zwei Handys. Ihr werft nacheinander. Ziel und Wind sind für beide gleich.',
    ],
    en: [
      'Throw closer to the target than the other one. Each player has {throws} throws. In the end, whoever was closer all in all wins.',
      'Drag your finger the way you want to throw, and let go. The farther you drag, the harder the throw.',
      'The wind pushes your throw to the side. The first throw shows you how much. After that, aim a little against the wind.',
      'You play against the computer or on the Internet on two phones. You throw one after the other. Target and wind are the same for both.',
    ],
  },
} satisfies Partial<Record<GameId, GameHelp>>
