/*
 * Describes eight chapters of the guide, from first steps to the family, as plain data. Each
 * carries its text in both languages, and marks such as `{gift}` stand where a number of the game
 * belongs. `readable` in guide-entry.ts fills the marks from `facts`, or from the text table when
 * `facts` has no such name, and guide-list.ts turns the result into markup. Prices and times are
 * imported from the rules themselves, so the guide follows when they change. What is spelled out
 * in words does not follow and has to be edited by hand.
 */
import { PLACES } from '../../care/family'
import { GIFT, STARTERS } from '../../care/onboarding'
import { MOST_EGGS } from '../../care/rules/eggs'
import { ENERGY } from '../../care/rules/energy'
import { PET_SWITCH_MS } from '../../care/rules/family'
import { FAREWELL_FROM, GRIM_TIME } from '../../care/rules/farewell'
import { STAGES } from '../../care/rules/stages'
import { DAY } from '../../core/time'
import { EGG_TIME } from '../../economy/egg-types'
import { ITEMS } from '../../economy/items'
import { md } from '../../state/difficulty'
import { NICKNAME_LENGTH } from '../../state/nickname'
import type { Stage } from '../../state/records'
import { type GuideChapter, span } from '../guide-entry'
import { dropping, egg, pet, scene, thing } from '../guide-pictures'

/**
 * Takes the second part of the stage's row in `STAGES`, the age from which the stage holds. The
 * `!` relies on a row for that name: without one the read of `[1]` throws, and only when the
 * chapter is read, because the calls stand inside `facts`.
 */
const stageFrom = (stage: Stage) => STAGES.find(([name]) => name === stage)![1]

/**
 * The detail is one text whose line breaks count: `lines` splits it there and gives each line the
 * entry of `signs` at the same position. Eight lines meet eight signs here, so the nest icon
 * stands beside the line about the eggs. A line added in one language needs its twin in the other
 * and a new sign at the same place, or the pictures after it shift.
 */
export const START: GuideChapter = {
  id: 'start',
  icon: 'paw',
  scene: scene('background-meadow', egg('normal', 2), pet('mopsi', 'excited', 'baby')),
  signs: ['lang', 'target', egg('normal'), 'paw', 'heart', 'nest004', 'home', 'help'],
  // A function, not an object: `readable` calls it each time the chapter is built, so the values
  // are those of that moment. `starters` is counted from the list, so a further starter changes
  // the sentence by itself.
  facts: () => ({ starters: STARTERS.length, gift: GIFT }),
  de: [
    'Erste Schritte',
    'Willkommen bei Zibbo! Hier wohnt bald dein eigenes Tier.',
    `Wähle auf der Startseite deine Sprache und dein Profil.
Ist das Profil neu, wählst du, wie schwer das Spiel sein soll. Das bleibt dann so.
Danach suchst du dir eins von {starters} Tieren aus. Es steckt noch im Ei. Warte kurz, bis das Ei fertig ist, und tippe es an.
Gib deinem Tier einen Namen. Du bekommst {gift} Münzen für den Anfang.
Zuhause streichelst du dein Tier mit dem Finger. Tippst du es an, kommen die Knöpfe zum Füttern, Putzen, Schlafen, Heilen und Spielen. Liegt dein Handy quer, tippe dafür auf die Balken.
Der Knopf mit dem Nest führt zu deinen Eiern.
Mit den Knöpfen am Rand kommst du zu Spielen, Shop, Familie und Mehr.
Siehst du irgendwo ein Fragezeichen? Tippe darauf, dann hilft dir diese Anleitung.`,
  ],
  en: [
    'First steps',
    'Welcome to Zibbo! Your very own pet is about to move in.',
    `On the title page, choose your language and your profile.
If the profile is new, you choose how hard the game is. That stays the way it is.
Then you pick one of {starters} pets. It's still in its egg. Wait a moment until the egg is ready, and tap it.
Give your pet a name. You get {gift} coins to begin with.
At home you pet it with your finger. Tap it, and buttons come up for feeding, cleaning, sleeping, healing and playing. If your phone lies on its side, tap the bars instead.
The button with the nest leads to your eggs.
The buttons at the edge lead to games, shop, family and more.
See a question mark somewhere? Tap it, and this guide helps you.`,
  ],
  words: {
    de: 'anfangen beginnen loslegen start tutorial bedienung steuerung hilfe neu sprache englisch',
    en: 'begin beginning tutorial help controls new how to play language german',
  },
}

/**
 * `{nav_more}` is no fact, so it is looked up in the text table and the sentence names the button
 * by its label in the player's language. The three places are written out as a word in both
 * introductions, so a change in their number means editing both.
 */
export const PROFILES: GuideChapter = {
  id: 'profiles',
  icon: 'paw',
  scene: scene('ui-family-tree', pet('flauschi'), pet('zahni'), pet('grummel')),
  signs: ['social-friends', 'book', 'arrowright', 'close', 'home'],
  // The upper bound of a nickname is imported; the lower bound, 1, stands in the text itself. Were
  // the constant 12, the line would read '1 bis 12 Zeichen'.
  facts: () => ({ length: NICKNAME_LENGTH }),
  de: [
    'Profile',
    'Drei Kinder, ein Handy? Kein Problem. Es gibt drei Plätze zum Spielen.',
    `Jedes Profil hat eigene Tiere, eigene Münzen und einen eigenen Nickname.
Ein Nickname hat 1 bis {length} Zeichen. Hast du schon früher gespielt, fragt das Spiel einmal danach. Dein Spielstand bleibt.
Wechseln kannst du unter „{nav_more}“ bei „Profile wechseln“. Dort gibst du einem Profil auch einen neuen Nickname.
Löschst du ein Profil, sind seine Tiere weg. Die anderen Profile bleiben.
Profile gibt es nur auf diesem Handy. Sie sind kein Konto im Internet.`,
  ],
  en: [
    'Profiles',
    'Three children, one phone? No problem. There are three places to play.',
    `Every profile has its own pets, its own coins and its own nickname.
A nickname has 1 to {length} characters. If you've played before, the game asks for it once. Your save stays.
To switch, go to “{nav_more}” and “Switch profiles”. There you can also give a profile a new nickname.
If you delete a profile, its pets are gone. The other profiles stay.
Profiles live on this phone only. They're not an account on the Internet.`,
  ],
  words: {
    de: 'spieler geschwister bruder schwester benutzer name umbenennen löschen spielstand',
    en: 'player brother sister sibling user name rename delete save slot',
  },
}

/**
 * The first five lines take the five bars in turn, each beside its own icon. `words` holds what
 * players may type instead, such as 'geld' for coins; it goes into a hidden span, in the current
 * language only. The search looks for the typed text anywhere in the chapter, so 'pflege' finds it
 * through 'pflegefehler'.
 */
export const VALUES: GuideChapter = {
  id: 'values',
  icon: 'chart',
  scene: scene('background-meadow', pet('mopsi', 'happy'), pet('wuschel', 'excited')),
  signs: ['food', 'joy', 'energy', 'clean', 'hp', 'help', 'coin', 'star', 'ticket'],
  // `md()` is asked when the chapter is read, not when the module loads, so the sentence gives the
  // limit of the difficulty that holds then. `callMin` goes in as a bare number and has to be in
  // minutes, since the unit is part of the sentence.
  facts: () => ({ call: md().callMin }),
  de: [
    'So geht es deinem Tier',
    'Fünf Balken zeigen dir, was dein Tier braucht. Ein voller Balken ist gut.',
    `Sättigung: Essen füllt sie. Mit der Zeit bekommt dein Tier wieder Hunger.
Freude: Streicheln, Spielen und leckeres Essen machen froh. Langeweile macht traurig.
Energie: Schlaf bringt sie zurück. Wachsein und Spiele machen müde.
Sauberkeit: Putzen und Baden helfen. Liegt Kot herum, wird dein Tier schneller schmutzig.
Gesundheit: Sie wächst von allein, wenn dein Tier satt, froh und sauber ist. Krankheit und Hunger machen sie kleiner.
Braucht dein Tier etwas, erscheint ein Ruf. Tippe ihn an, dann kannst du gleich helfen. Warte nicht länger als {call} Minuten.
Münzen bekommst du für Spiele und Aufgaben. Damit kaufst du Futter, Eier und vieles mehr.
Sterne sind selten. Damit bekommst du besondere Eier und Kostüme.
Kapsel-Marken gibt es auf Festen und in den Tiefen. Im Shop öffnest du damit Kapseln mit Kostümen.`,
  ],
  en: [
    'How your pet is doing',
    'Five bars show you what your pet needs. A full bar is good.',
    `Fullness: food fills it. After a while, your pet gets hungry again.
Joy: petting, playing and tasty food make your pet happy. Being bored makes it sad.
Energy: sleep brings it back. Being awake and playing make your pet tired.
Cleanliness: cleaning and baths help. If there's poop around, your pet gets dirty faster.
Health: it grows by itself when your pet is full, happy and clean. Sickness and hunger make it smaller.
When your pet needs something, a call appears. Tap it, and you can help right away. Don't wait longer than {call} minutes.
You get coins for games and tasks. They buy food, eggs and lots more.
Stars are rare. They buy special eggs and costumes.
Capsule tokens come from festivals and the Depths. In the shop they open capsules with costumes.`,
  ],
  words: {
    de: 'werte balken bedürfnisse hunger traurig müde schmutzig geld währung ruf pflegefehler herz',
    en: 'needs bars stats hungry sad tired dirty money currency call care mistake heart',
  },
}

/**
 * Signs mix two kinds: a plain string such as 'heart' is an interface icon, while `thing('pizza')`
 * draws an item of the game. The apple is the one food priced in this text, so other prices can
 * change without touching it.
 */
export const FEEDING: GuideChapter = {
  id: 'feeding',
  icon: 'food',
  scene: scene('background-meadow', thing('apple'), pet('glibbi', 'excited'), thing('cake')),
  signs: ['paw', thing('pizza'), 'heart', 'close', 'med', 'target', thing('apple')],
  // The `!` promises that the apple has a price. Without one, `apple` would still be a key of the
  // facts but hold undefined, and `readable` would throw when it formats the number. As
  // `guideList` builds all chapters in one go, the whole list would fail with it.
  facts: () => ({ apple: ITEMS.apple.pr! }),
  de: [
    'Füttern',
    'Hunger? Tippe dein Tier an und dann auf „{act_feed}“.',
    `Du siehst alles Essen, das du hast. Nach dem Essen bleibt das Fenster offen, und du kannst gleich weiter füttern.
Ist nichts mehr da, kaufe im Shop neues. Ein Apfel kostet {apple} Münzen.
Jedes Tier hat ein Lieblingsessen. Das macht es besonders froh. Anderes Essen passt gut. Nur eins mag es gar nicht.
Ist dein Tier satt, isst es nichts mehr. Das ist in Ordnung.
Zu viel Essen oder Essen, das es nicht mag, kann ihm auf den Magen schlagen. Passiert das oft, wird es krank.
Süßes und Fettes machen dein Tier rund. Bekommt es zu wenig, wird es dünn. Beides ist nicht gesund.
Obst und Gemüse sind gesund. Auch im Garten und in der Küche gibt es Essen.`,
  ],
  en: [
    'Feeding',
    'Hungry? Tap your pet, then “{act_feed}”.',
    `You see all the food you have. After a meal the window stays open, so you can go on feeding.
Nothing left? Buy more in the shop. An apple costs {apple} coins.
Every pet has a favorite food. It makes your pet extra happy. Other food is a good match. There's just one that it doesn't like at all.
When your pet is full, it won't eat any more. That's okay.
Too much food, or food it doesn't like, can upset its tummy. If that happens often, your pet gets sick.
Sweet and fatty food makes your pet round. Too little food makes it thin. Neither is healthy.
Fruit and vegetables are healthy. You can also get food from the garden and the kitchen.`,
  ],
  words: {
    de: 'essen futter hunger fressen mahlzeit lieblingsessen gewicht dick dünn übel bauchweh obst',
    en: 'eat food hungry meal favourite weight fat thin nausea tummy ache fruit',
  },
}

/**
 * 'med' and `thing('med')` are different pictures: the icon stands beside the line about being
 * sick, the item beside the one about buying medicine. `dropping` is passed without being called,
 * since a picture is either an icon name or a function that draws; its finished markup would be
 * taken for an icon name.
 */
export const CARE: GuideChapter = {
  id: 'care',
  icon: 'clean',
  scene: scene('background-meadow', thing('soap'), pet('wuschel', 'happy'), thing('bath')),
  signs: [dropping, thing('soap'), 'med', thing('med'), thing('vita'), 'hp', 'cloud'],
  // `grim` goes through `span`, which picks the largest unit that divides the time evenly: two
  // hours give '2 Stunden', ninety minutes stay '90 Minuten'. `old` goes in as it is, so
  // `FAREWELL_FROM` has to be a number of days, as the sentence says. Facts are looked up before
  // the text table, so a short name like `med` would hide a text of the same name.
  facts: () => ({
    soap: ITEMS.soap.pr!,
    bath: ITEMS.bath.pr!,
    med: ITEMS.med.pr!,
    vita: ITEMS.vita.pr!,
    grim: span(GRIM_TIME),
    old: FAREWELL_FROM,
  }),
  de: [
    'Putzen und heilen',
    'Ein sauberes Tier bleibt gesund. Und wenn es krank ist, kannst du helfen.',
    `Tippe auf einen Kothaufen, dann ist er weg. Der Knopf „{act_clean}“ räumt alle auf einmal weg.
Liegt kein Kot da, badet „{act_clean}“ dein Tier. Dafür brauchst du Seife ({soap} Münzen) oder ein Schaumbad ({bath} Münzen). Das Schaumbad macht auch froh.
Ist dein Tier krank, sagt es dir das. Dann will es nicht spielen.
Tippe auf „{act_heal}“. Eine Medizin kostet im Shop {med} Münzen und hilft sofort.
Ein Vitamin ({vita} Münzen) schützt ein gesundes Tier einen Tag lang vor Krankheit. Du gibst es auch mit „{act_heal}“.
Hunger, Schmutz, Krankheit und ein falsches Gewicht kosten Gesundheit.
Im Modus „{md_easy}“ stirbt kein Tier. Sonst kommt zuerst das Schattenwölkchen. Dann hast du {grim} Zeit, dein Tier zu retten: Gib ihm Medizin. Nur im Modus „{md_hard}“ nehmen sehr alte Tiere irgendwann Abschied, frühestens nach {old} Tagen.`,
  ],
  en: [
    'Cleaning and healing',
    'A clean pet stays healthy. And when it gets sick, you can help.',
    `Tap a poop and it's gone. The button “{act_clean}” clears all of them at once.
If there's no poop, “{act_clean}” gives your pet a bath. You need soap ({soap} coins) or a bubble bath ({bath} coins). The bubble bath makes it happy, too.
When your pet is sick, it tells you so. Then it doesn't want to play.
Tap “{act_heal}”. One medicine costs {med} coins in the shop and helps right away.
A vitamin ({vita} coins) keeps a healthy pet from getting sick for a whole day. You give it with “{act_heal}”, too.
Hunger, dirt, sickness and the wrong weight cost health.
On “{md_easy}”, no pet dies. Otherwise the shadow cloud comes first. Then you have {grim} to save your pet: give it medicine. Only on “{md_hard}”, very old pets say goodbye one day, after {old} days at the earliest.`,
  ],
  words: {
    de: 'kot kacka haufen baden waschen seife krank arzt medizin schattenwölkchen sterben tot retten',
    en: 'poop bath wash soap sick ill doctor medicine shadow cloud die dead rescue',
  },
}

/**
 * `pet('luni', 'sleeping')` leaves the stage at its default, 'kid'. The marks `{act_sleep}` and
 * `{act_wake}` come from the text table, so both button names follow a change of the labels there.
 */
export const SLEEP: GuideChapter = {
  id: 'sleep',
  icon: 'moon',
  scene: scene('background-nightsky', pet('luni', 'sleeping')),
  signs: ['moon', 'fxzzz', 'sun', 'fxanger', 'fxsunset', 'energy', 'fxhourglass'],
  // Two separate limits: at `tired` or below the pet is too tired for games, and an exhausted pet
  // sleeps on until it reaches `wake`. The text says 'or less' and so counts the first limit in; a
  // rule that changes to strictly less needs new wording too.
  facts: () => ({ tired: ENERGY.CRITICAL, wake: ENERGY.FORCED_WAKE }),
  de: [
    'Schlafen',
    'Müde Tiere brauchen ihr Bett. Tippe dein Tier an und dann auf „{act_sleep}“.',
    `Dein Tier geht ins Haus und legt sich hin. Im Schlaf kommt die Energie zurück.
Nachts schlafen müde Tiere von allein ein. Ganz ohne Energie schlafen sie sofort ein.
Zum Aufwecken tippst du auf „{act_wake}“. Ausgeschlafene Tiere wachen von allein auf.
Weckst du es zu früh, ist es grummelig. Ein völlig erschöpftes Tier schläft erst weiter, bis es wieder {wake} Energie hat.
Manche Tiere stehen früh auf, andere sind lieber nachts wach.
Mit {tired} Energie oder weniger ist dein Tier zu müde für Spiele, bei denen es mitmacht.
Auch wenn du nicht spielst, geht die Zeit weiter. Hat dein Tier geschlafen, ist es danach ausgeruht. War es wach, ist es hungrig und müde.`,
  ],
  en: [
    'Sleeping',
    'Tired pets need their bed. Tap your pet, then “{act_sleep}”.',
    `Your pet goes inside and lies down. While it sleeps, its energy comes back.
At night, tired pets fall asleep by themselves. With no energy left, they fall asleep at once.
To wake your pet, tap “{act_wake}”. A pet that has slept enough wakes up by itself.
Wake it too early and it's grumpy. A worn-out pet sleeps on until it has {wake} energy again.
Some pets get up early, others like to be awake at night.
With {tired} energy or less, your pet is too tired for games in which it takes part.
Time goes on while you're away. If your pet was asleep, it's rested afterwards. If it was awake, it's hungry and tired.`,
  ],
  words: {
    de: 'bett müde nacht aufwecken wecken energie erschöpft eule frühaufsteher',
    en: 'bed tired night wake energy exhausted owl early bird',
  },
}

/**
 * Two marks look alike and differ: `{egg_normal}` is the egg's name from the text table,
 * `{normal}` its price from the facts. The sentence about the nest speaks of one egg and 'the
 * other', so it counts on exactly two; a new `MOST_EGGS` calls for a new sentence and not just a
 * new number.
 */
export const EGGS: GuideChapter = {
  id: 'eggs',
  icon: 'egg',
  scene: scene('background-brutplatz', egg('glitter'), egg('rainbow', 2), egg('normal')),
  signs: [
    'nest004',
    egg('normal'),
    egg('normal', 2),
    egg('glitter'),
    egg('rainbow'),
    egg('legendary'),
    'trophy',
    'paw',
  ],
  // `span` words the times in the language of the moment and chooses between '1 Stunde' and '2
  // Stunden', or '1 hour' and '2 hours'. The sentences therefore carry no unit after these marks,
  // while the price is a bare number followed by the word for coins.
  facts: () => ({
    most: MOST_EGGS,
    normal: ITEMS.egg_n.pr!,
    normalTime: span(EGG_TIME.normal),
    glitterTime: span(EGG_TIME.glitter),
    rainbowTime: span(EGG_TIME.rainbow),
    legendaryTime: span(EGG_TIME.legendary),
  }),
  de: [
    'Eier ausbrüten',
    'Aus jedem Ei schlüpft eine Überraschung. Der Brutplatz wartet hinter dem Knopf mit dem Nest.',
    `Du kannst {most} Eier haben. Eins liegt im Nest und wird warm, das andere wartet im Inventar.
Ein {egg_normal} kostet im Shop {normal} Münzen und braucht {normalTime}.
Antippen macht es nicht schneller. Nimmst du das Ei aus dem Nest, macht es Pause und brütet später weiter.
Ein {egg_glitter} braucht {glitterTime}. Darin sind öfter seltene Tiere.
Ein {egg_rainbow} braucht {rainbowTime}. Häufige Tiere sind nicht mehr dabei.
Ein {egg_legendary} braucht {legendaryTime}. Daraus schlüpft immer ein legendäres Tier.
Besondere Eier zum Aussuchen gibt es für Aufgaben: Schau unter „{nav_more}“ in dein Aufgabenbuch.
Ist das Ei fertig, tippe es an. Gib dem Tier einen Namen. Dann wählst du, ob es gleich dein aktives Tier wird oder bei der Familie wartet.`,
  ],
  en: [
    'Hatching eggs',
    'Every egg holds a surprise. The hatching grounds are behind the button with the nest.',
    `You can have {most} eggs. One lies in the nest and gets warm, the other waits in your inventory.
A {egg_normal} costs {normal} coins in the shop and takes {normalTime}.
Tapping doesn't make it faster. If you take the egg out of the nest, it rests and goes on later.
A {egg_glitter} takes {glitterTime}. It holds rare pets more often.
A {egg_rainbow} takes {rainbowTime}. Common pets aren't in it anymore.
A {egg_legendary} takes {legendaryTime}. A legendary pet always hatches from it.
You can earn special eggs of your own choice: look into your challenge journal under “{nav_more}”.
When the egg is ready, tap it. Give the pet a name. Then you choose whether it becomes your active pet or waits with the family.`,
  ],
  words: {
    de: 'ei nest brüten schlüpfen brutzeit baby neues tier selten legendär art',
    en: 'egg nest incubate hatch baby new pet rare legendary species',
  },
}

/**
 * The text names the third and fourth place one by one, so a fifth entry in `PLACES` would not
 * show up by itself. 'Umbenennen' and 'Rename' are written out too, unlike the switch button,
 * whose label comes through `{fam_switch}`.
 */
export const FAMILY: GuideChapter = {
  id: 'family',
  icon: 'heart',
  scene: scene('ui-family-tree', pet('mopsi'), pet('flauschi', 'happy', 'baby'), pet('zahni')),
  signs: ['paw', 'moon', 'arrowright', 'lock', 'heart', 'book', 'fxhourglass'],
  // `PLACES` counts from zero, so index 2 is the third place. Prices are formatted for the
  // language: 1500 reads '1.500' in German and '1,500' in English. `span` knows nothing larger
  // than hours and would turn three days into '72 Stunden', so `adult` is divided by `DAY` instead
  // and the sentence supplies the word for days.
  facts: () => ({
    third: PLACES[2].price,
    fourth: PLACES[3].price,
    pause: span(PET_SWITCH_MS),
    kid: span(stageFrom('kid')),
    teen: span(stageFrom('teen')),
    adult: stageFrom('adult') / DAY,
  }),
  de: [
    'Deine Familie',
    'Hier wohnen alle deine Tiere zusammen. Eins ist aktiv, die anderen ruhen sich aus.',
    `Das aktive Tier siehst du zuhause. Mit ihm spielst du.
Die anderen Tiere sind geparkt. Sie werden viel langsamer hungrig und müde.
Tippe auf „{fam_switch}“, damit ein anderes Tier aktiv wird. Danach musst du {pause} warten, bis du wieder wechseln kannst.
Am Anfang ist Platz für zwei Tiere. Der dritte Platz kostet {third} Münzen, der vierte {fourth}.
Jedes Mal, wenn du dich kümmerst, wächst die Zuneigung. Für eine neue Stufe bekommst du Münzen.
Tippe auf „Umbenennen“ für einen neuen Namen. Ist die Familie zu groß, findest du mit „{sellpet_btn}“ ein neues Zuhause für ein Tier.
Tiere wachsen: nach {kid} sind sie Kinder, nach {teen} Teenies und nach {adult} Tagen ausgewachsen.`,
  ],
  en: [
    'Your family',
    'All your pets live here together. One is active, the others have a rest.',
    `You see the active pet at home. It's the one you play with.
The other pets are parked. They get hungry and tired much more slowly.
Tap “{fam_switch}” to make another pet the active one. Then you have to wait {pause} until you can switch again.
At first there's room for two pets. The third place costs {third} coins, the fourth {fourth}.
Each time you take care of your pet, your bond grows. A new level gives you coins.
Tap “Rename” for a new name. If the family gets too big, “{sellpet_btn}” finds a new home for a pet.
Pets grow up: after {kid} they're kids, after {teen} teens and after {adult} days grown-ups.`,
  ],
  words: {
    de: 'tiere wechseln tauschen platz plätze zuneigung level geparkt aktiv abgeben verkaufen wachsen alter name',
    en: 'pets swap slot place bond level parked active give away sell grow evolve age name',
  },
}
