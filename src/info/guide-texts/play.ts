/*
 * Holds four chapters of the player guide in German and English, as data with a small function in
 * each. A chapter's facts function returns numbers taken from the game rules, and the texts name
 * them in braces, so {coins} belongs to the key coins. In each language a chapter has a title, one
 * lead sentence and a body with one paragraph per line. The entries of signs run parallel to those
 * body lines, so both languages need the same number of lines in the same order. Numbers written
 * out as words in the prose do not follow the rules and have to be changed by hand.
 */
import { DAILY_GAME_COINS } from '../../economy/daily-budget'
import { LAST_DAY } from '../../economy/login-calendar'
import { GAME_IDS } from '../../games/catalogue'
import { DEPTH_ENERGY } from '../../games/combat/depth-run'
import { DGS } from '../../games/combat/dungeons'
import { ENOUGH, MAX_HEARTS } from '../../games/solo/climb-rules'
import { DESTS, NEEDED_ENERGY } from '../../garden/expeditions'
import { FTHEMA } from '../../garden/festival-tables'
import type { GuideChapter } from '../guide-entry'
import { pet, prop, scene, thing } from '../guide-pictures'

/**
 * The body has nine lines and signs has nine entries: 'play' stands for the line about choosing a
 * game, 'energy' for the last one about tired pets. Adding or moving a line means doing the same
 * in the other language and in signs. The bodies are template literals, so their line breaks are
 * part of the string, and the text starts at the left margin because indentation would end up in
 * it too.
 */
export const GAMES_CHAPTER: GuideChapter = {
  id: 'games',
  icon: 'gamepad',
  scene: scene('ui-games-pavilion-043', pet('mopsi', 'excited'), pet('funki', 'excited')),
  signs: ['play', 'paw', 'swords', 'handshake', 'globe', 'help', 'dots', 'coin', 'energy'],
  // The braces in the texts have no dollar sign, so TypeScript leaves them as they are and {games}
  // stays a plain mark until it is replaced. Its name must equal a key here. Marks such as
  // {nav_games}, {games_solo} or {g_cards} are not keys of this object, so these facts do not
  // cover them.
  facts: () => ({ games: GAME_IDS.length, coins: DAILY_GAME_COINS }),
  de: [
    'Spiele',
    'In der Spielhalle warten {games} Spiele auf dich.',
    `Tippe auf „{nav_games}“ und such dir eins aus.
Unter „{games_solo}“ spielst du allein.
Unter „{games_vs}“ spielst du gegen den Computer.
Unter „{games_koop}“ spielt ihr zu zweit. Dafür braucht ihr zwei Handys und das Internet.
„Mehrspieler im Internet“ bringt dich zu anderen Spielern. {g_cards}, {g_bombengarten} und {g_pfotenflitz} gehen dort sogar zu viert.
Spielst du allein, steht vor dem Start der Knopf „Spielregeln“. Wie alle Spiele gehen, auch die zu zweit, liest du hier weiter unten.
Oben rechts machst du Pause. Mit „{g_resume}“ geht es nach einem kleinen Countdown weiter. Brichst du ab, zählt die Runde nicht als gewonnen.
Spiele bringen Münzen, am Tag höchstens {coins}. Spielst du immer dasselbe, gibt es weniger. Probiere also viele aus!
Manche Spiele machen dein Tier müde. Ein krankes oder sehr müdes Tier ruht sich lieber aus.`,
  ],
  en: [
    'Games',
    'In the games hall, {games} games are waiting for you.',
    `Tap “{nav_games}” and pick one.
Under “{games_solo}” you play alone.
Under “{games_vs}” you play against the computer.
Under “{games_koop}” two of you play together. You need two phones and the Internet.
“Internet multiplayer” takes you to other players. {g_cards}, {g_bombengarten} and {g_pfotenflitz} even work for four.
When you play alone, the button “Game rules” is there before the start. How all games work, also those for two, you can read further down here.
You pause at the top right. “{g_resume}” goes on after a short countdown. If you stop early, the round doesn't count as won.
Games bring coins, {coins} a day at most. Always playing the same one brings less. So try many of them!
Some games make your pet tired. A pet that is sick or very tired would rather rest.`,
  ],
  words: {
    de: 'spielen minispiele spielhalle münzen verdienen pause regeln gewinnen',
    en: 'play minigames hall earn coins pause rules win',
  },
}

/**
 * Eight signs for eight body lines. Two of them are pictures made with prop instead of icon names,
 * and their position matters just as much: the patrol picture belongs to the line about jumping on
 * enemies, the pickup picture to the one about lights. The words list also holds terms for things
 * the game does not offer, such as the double jump, which the second line rules out.
 */
export const CLIMB: GuideChapter = {
  id: 'climb',
  icon: 'shootingstar',
  scene: scene('game-pfotenaufstieg-scene', prop('game-climb-enemy-flyer'), pet('zahni', 'excited')),
  signs: [
    'arrowright',
    'paw',
    'buzz',
    'target',
    prop('game-climb-enemy-patrol'),
    'heart',
    prop('game-climb-pickup'),
    'check',
  ],
  // Both numbers come from the climbing rules, the same constants that the short help for
  // pfotenaufstieg uses, so a change there reaches both texts. Here {enough} is the number of new
  // steps after which a fall still counts as a win.
  facts: () => ({ hearts: MAX_HEARTS, enough: ENOUGH }),
  de: [
    'Pfotenaufstieg',
    'Hier springt dein Tier bis zu den Wolken. So klappt es gut.',
    `Halte „Links“ oder „Rechts“ gedrückt, um zu laufen.
„Springen“ geht nur, wenn dein Tier steht. In der Luft kann es nicht noch einmal springen. Nur Federn werfen es von allein hoch.
Du kannst auch das Handy neigen. Vor dem Start wählst du „Neigen“, oder du tippst im Spiel oben auf den kleinen Knopf.
Läuft dein Tier beim Neigen schief? Halte das Handy bequem und schalte das Neigen einmal aus und wieder an. Die Knöpfe gehen immer.
Spring Gegnern auf den Kopf. Von der Seite tun sie weh.
Du hast {hearts} Herzen. Nach einem Treffer kann dir kurz nichts passieren.
Lichter bringen Punkte. Manche Stufen zerbröseln, andere gleiten zur Seite.
Fällst du herunter, ist die Runde vorbei. Nach {enough} neuen Stufen hast du trotzdem gewonnen.`,
  ],
  en: [
    'Paw Ascent',
    'Here your pet jumps all the way to the clouds. This is how it works well.',
    `Hold “Left” or “Right” to walk.
“Jump” only works while your pet is standing. It can't jump again in the air. Only springs throw it up by themselves.
You can also tilt the phone. Choose “Tilt” before the start, or tap the small button at the top of the game.
Does your pet drift when you tilt? Hold the phone comfortably and turn tilting off and on again. The buttons always work.
Jump on the heads of enemies. From the side, they hurt.
You have {hearts} hearts. After a hit, nothing can happen to you for a moment.
Lights bring points. Some steps crumble, others glide to the side.
If you fall down, the round is over. After {enough} new steps, you've won all the same.`,
  ],
  words: {
    de: 'klettern springen neigen kippen lenken doppelsprung wolken aufstieg',
    en: 'climb jump tilt steer double jump clouds ascent',
  },
}

/**
 * Nine signs for nine body lines. The element rules are prose only: leaf beats wave, wave beats
 * ember and ember beats leaf, while light and shadow are strong against each other. The half loot
 * for leaving early is written out as well. None of this is read from the combat code, so a change
 * of those rules needs new wording in both languages.
 */
export const COMBAT: GuideChapter = {
  id: 'combat',
  icon: 'fximpact',
  scene: scene('game-arena-scene', pet('vulki', 'excited'), pet('glibbi', 'excited')),
  signs: ['fist', 'fxleaf1', 'moon', 'shield', 'fastfwd', 'dice', 'lantern', 'arrowleft', 'home'],
  // The level is read from index 1 because the sentence speaks of the second entrance, which makes
  // the order of DGS matter here. The exclamation mark only tells the compiler that need is
  // present; it checks nothing at run time. If the second entry had no need, level would be
  // undefined. The number of doors follows the length of the list by itself.
  facts: () => ({ doors: DGS.length, energy: DEPTH_ENERGY, level: DGS[1].need! }),
  de: [
    'Arena und Tiefen',
    'Tiere können sich auch messen. Keine Sorge: Hier stirbt niemand.',
    `In der Knuddel-Arena ist immer ein Tier nach dem anderen dran. Wähle eine Attacke. Manche brauchen danach eine Pause.
Jedes Tier hat ein Element. Blatt ist stark gegen Welle, Welle gegen Glut und Glut gegen Blatt.
Licht und Schatten sind beide stark gegeneinander.
„{tf_sammeln}“ schützt dein Tier und füllt den Fokus. Ist er voll, trifft der nächste Angriff besonders hart.
Schnelle Tiere sind öfter dran. Die kleinen Punkte oben zeigen, wer als Nächstes kommt.
In der Liga „Gedeckelt“ sind die Kämpfe fair: Niemand ist viel stärker. In der offenen Liga zählt deine volle Stufe.
„Die Tiefen“ findest du in der Spielhalle. Es gibt {doors} Eingänge mit Räumen, Schätzen und einem Boss. Der zweite öffnet sich ab Kampfstufe {level}. Ein Lauf kostet {energy} Energie.
Gehst du früher hinaus, behältst du die halbe Beute.
Hilft dir ein geparktes Tier im Team, geht es danach wieder nach Hause.`,
  ],
  en: [
    'Arena and Depths',
    "Pets can compete, too. Don't worry: nobody dies here.",
    `In the Cuddle Arena, pets take turns. Choose a move. Some need a rest afterwards.
Every pet has an element. Leaf is strong against wave, wave against ember and ember against leaf.
Light and shadow are both strong against each other.
“{tf_sammeln}” protects your pet and fills its focus. When it's full, the next attack hits extra hard.
Fast pets get more turns. The little dots at the top show who comes next.
In the “Capped” league, fights are fair: nobody is much stronger. In the open league, your full level counts.
You find “The Depths” in the games hall. There are {doors} ways in, with rooms, treasures and a boss. The second opens at battle level {level}. A run costs {energy} energy.
If you leave early, you keep half the loot.
If a parked pet helps you in a team, it goes home again afterwards.`,
  ],
  words: {
    de: 'kampf kämpfen element feuer wasser angriff attacke boss höhle dungeon liga stufe beute',
    en: 'fight battle element fire water attack move boss cave dungeon league level loot',
  },
}

/**
 * Eight signs for eight body lines, from the calendar gift to work mode. The three weekly quests,
 * the one star for each and the three festival tasks are written as words in both languages, so
 * they stay as they are when the rules change. Only the four numbers in facts move along.
 */
export const PROGRESS: GuideChapter = {
  id: 'progress',
  icon: 'trophy',
  scene: scene('ui-expedition-map', pet('wuschel', 'excited'), thing('rucksack')),
  signs: ['gift', 'star', 'trophy', 'book', 'map', 'party', 'snowflake', 'fxhourglass'],
  // DESTS is an object, so its destinations are counted through its keys, while FTHEMA is a list
  // with a length of its own. The sentence around {feasts} also promises a festival every month,
  // so it only reads right with twelve entries. {energy} is one figure for every trip, since the
  // text names no destination with it.
  facts: () => ({
    days: LAST_DAY,
    trips: Object.keys(DESTS).length,
    energy: NEEDED_ENERGY,
    feasts: FTHEMA.length,
  }),
  de: [
    'Belohnungen und Ausflüge',
    'Jeden Tag gibt es etwas zu entdecken und abzuholen.',
    `Dein Kalender hat {days} Tage. An jedem Tag, an dem du spielst, darfst du ein Geschenk abholen. Verpasst du einen Tag, wartet der Kalender auf dich.
Jede Woche gibt es drei neue Wochen-Aufgaben. Jede bringt einen Stern.
Erfolge und Meilensteine sammelst du nebenbei. Ist etwas fertig, leuchtet ein Punkt bei „{nav_more}“.
Im Aufgabenbuch stehen große Ziele. Dafür bekommst du Auszeichnungen und besondere Eier.
Schick dein Tier auf einen Ausflug: Tippe zuhause auf den Rucksack. Es gibt {trips} Ziele. Dein Tier braucht {energy} Energie und ist eine Weile weg. Danach bringt es Münzen und Sachen mit.
Jeden Monat ist ein Fest. {feasts} sind es im Jahr. Schaffst du drei Aufgaben, bekommst du etwas Besonderes.
Zu manchen Tagen im Jahr schmückt sich Zibbo. Dann liegt oft ein Geschenk für dich bereit.
In der Schule kannst du nicht helfen? Stell in den Einstellungen den Arbeitsmodus ein. Dann ruft dein Tier in dieser Zeit nicht.`,
  ],
  en: [
    'Rewards and trips',
    "There's something to discover and to collect every day.",
    `Your calendar has {days} days. On every day you play, you may collect a gift. If you miss a day, the calendar waits for you.
Every week there are three new weekly quests. Each brings a star.
You collect achievements and milestones along the way. When something is ready, a dot lights up at “{nav_more}”.
The challenge journal holds big goals. They bring you badges and special eggs.
Send your pet on a trip: at home, tap the backpack. There are {trips} places to go. Your pet needs {energy} energy and is away for a while. Then it brings home coins and things.
There's a festival every month, {feasts} in a year. Finish three tasks and you get something special.
On some days of the year, Zibbo dresses up. Then there's often a gift waiting for you.
Can't help while you're at school? Turn on work mode in the settings. Then your pet doesn't call during that time.`,
  ],
  words: {
    de: 'kalender geschenk aufgaben quests erfolge meilensteine ausflug reise fest feier arbeit schule abzeichen',
    en: 'calendar gift tasks quests achievements milestones trip travel festival party work school badge',
  },
}
