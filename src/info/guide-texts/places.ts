/*
 * Holds the guide chapters on the shop, the kitchen, the worlds, the garden and photos, and keeps
 * the numbers in four of them in step with the game's own tables. Those four have a `facts`
 * function that returns values under the same names as the placeholders in the texts, so `fee`
 * belongs to `{fee}`. Since it is a function, prices and counts are read when it is called and not
 * at import, while the pictures are built at import. One set of facts serves both languages, so a
 * renamed key must change in the function and in both texts. Signs pair with the paragraphs by
 * position.
 */
import { tx } from '../../core/texts'
import { priceOfPulls } from '../../economy/capsules'
import { ITEMS } from '../../economy/items'
import { PLOT_PRICE } from '../../garden/actions'
import { breedingRecipes, catalog, newIds, recipes } from '../../garden/catalogue'
import { GATES } from '../../garden/plot-gates'
import { GEB, WELTEN, WORDER } from '../../world/model/catalogue'
import { type GuideChapter, span } from '../guide-entry'
import { pet, prop, scene, thing } from '../guide-pictures'

/**
 * The entries of `signs` may be plain names or pictures made by `thing`, and the two mix freely as
 * long as the order fits the seven paragraphs. Here the apple stands beside the food paragraph,
 * the bow beside the outfits and the ticket beside the capsule tokens. The ways to earn stars are
 * listed in words, so a new source of stars has to be added to both texts by hand.
 */
export const SHOP: GuideChapter = {
  id: 'shop',
  icon: 'bag',
  scene: scene('game-fangduell-scene', thing('crown'), pet('donni', 'excited'), thing('pizza')),
  signs: ['coin', thing('apple'), thing('bow'), 'lock', 'star', 'ticket', 'trophy'],
  // The `!` only tells the compiler that the apple has a price; nothing checks it at run time, so
  // the apple must keep its `pr` for the sentence to make sense. The 10 passed to `priceOfPulls`
  // is also written out as "Zehn" and "Ten" in the texts, so changing it means changing the words
  // too. The result is the total for the ten pulls, not a price per pull. The word "only" before
  // it also relies on ten at once being a bargain.
  facts: () => ({ apple: ITEMS.apple.pr!, ten: priceOfPulls(10) }),
  de: [
    'Der Shop',
    'Hier gibt es Essen, Pflege, Spielzeug, Outfits, Eier und neue Welten.',
    `Münzen verdienst du beim Spielen. Du kannst sie nicht mit echtem Geld kaufen. Vor jedem Kauf fragt dich der Shop noch einmal.
Essen, Seife und Medizin sind nach dem Benutzen weg. Davon kannst du viele auf einmal kaufen. Ein Apfel kostet {apple} Münzen.
Outfits und Spielzeug gehören dir für immer. Tippe sie an, um sie anzuziehen oder zu benutzen.
Hat etwas ein Schloss? Darunter steht, was du dafür noch schaffen musst.
Sterne sind kostbar. Du bekommst sie für Wochen-Aufgaben, für perfekte Runden im Spiel und manchmal auf Ausflügen.
Mit Kapsel-Marken öffnest du Kapseln. In jeder steckt ein Kostüm. Zehn auf einmal kosten nur {ten} Marken. Hast du ein Kostüm schon, bekommst du Sterne.
Unter „Freischaltziele ansehen“ siehst du alles, was du dir erspielen kannst.`,
  ],
  en: [
    'The shop',
    'Here you find food, care, toys, outfits, eggs and new worlds.',
    `You earn coins by playing. You can't buy them with real money. Before every purchase, the shop asks you once more.
Food, soap and medicine are gone when you've used them. You can buy many of them at once. An apple costs {apple} coins.
Outfits and toys are yours forever. Tap them to wear or use them.
Does something have a lock? Below it you can read what you still have to do for it.
Stars are precious. You get them for weekly quests, for perfect rounds in games and sometimes on trips.
Capsule tokens open capsules. There's a costume in each. Ten at once cost only {ten} tokens. If you have a costume already, you get stars.
“View unlock challenges” shows everything that you can win by playing.`,
  ],
  words: {
    de: 'laden kaufen geld preis münzen kostüm anziehen kleidung outfit kapsel maschine spielzeug',
    en: 'store buy money price coins costume wear clothes outfit capsule machine toy',
  },
}

/**
 * Keeps a reference to the recipe entry, not a copy of its fee. The fee itself is read later,
 * whenever the kitchen's `facts` runs.
 */
const soup = recipes.c007_soup

/**
 * The soup serves as the worked example throughout: it appears in the scene, as the second sign
 * and in the sentence about the fee. The scene and the sign use the id `c007_soup` directly and
 * not the `soup` constant, so choosing another example dish means changing those two places, the
 * constant and the dish's name in both texts. The text also states when things are used up:
 * picking a dish costs nothing, and the ingredients go only on “Prepare now”.
 */
export const KITCHEN: GuideChapter = {
  id: 'kitchen044',
  icon: 'food',
  scene: scene(
    'interior-background-meadow',
    thing('c007_soup'),
    pet('funki', 'excited'),
    thing('c007_waffle'),
  ),
  signs: ['home', thing('c007_soup'), 'food', 'coin', 'paw', 'lock'],
  // `dishes` counts the keys of the whole recipe table, so a new recipe raises the number in the
  // text without an edit here. With 20 entries, the sentence would read "There are 20 meals",
  // whether or not the player has opened them yet. `fee` is for one serving, which is how the
  // sentence around it is worded; cooking three servings at a fee of 5 would come to 15 coins.
  facts: () => ({ fee: soup.fee, dishes: Object.keys(recipes).length }),
  de: [
    'Die Küche',
    'Aus deiner Ernte kochst du leckere Gerichte.',
    `Die Küche steht im Hof. Tippe sie an.
Such dir ein Gericht aus. Es gibt {dishes} Gerichte. Du siehst gleich, welche Zutaten du brauchst und was du schon hast.
Wähle, wie viele Portionen du kochen willst, und tippe auf „Jetzt zubereiten“. Erst dann sind die Zutaten weg.
Jede Portion kostet dazu ein paar Münzen. Eine Kürbissuppe kostet {fee}.
Fertige Gerichte liegen beim Futter. Damit fütterst du dein Tier wie sonst auch.
Neue Gerichte gehen auf, wenn du die passenden Pflanzen entdeckt und geerntet hast.`,
  ],
  en: [
    'The kitchen',
    'Turn your harvest into tasty meals.',
    `The kitchen stands in the yard. Tap it.
Pick a meal. There are {dishes} meals. You see right away which ingredients you need and what you already have.
Choose how many servings you want to cook, and tap “Prepare now”. Only then are the ingredients gone.
Every serving also costs a few coins. A pumpkin soup costs {fee}.
Finished meals lie with your food. You feed them to your pet as always.
New meals open when you've discovered and harvested the right plants.`,
  ],
  words: {
    de: 'kochen rezept gericht zutaten suppe backen essen machen portion',
    en: 'cook recipe dish ingredients soup bake make food serving',
  },
}

/**
 * Placeholders of two origins meet in this chapter. Names such as `{clearing}` and `{play}` come
 * from `facts` below, while `{w_kaufen}`, `{w_welten}`, `{w_bauen}` and `{md_easy}` are not among
 * them and have to be filled by the code that shows the text. The lead sentence uses `{worlds}`
 * and `{names}`, so filling in only the body would leave braces visible in the lead. The second
 * paragraph describes one button in two states, a map without a workshop and a hammer with one.
 */
export const WORLDS: GuideChapter = {
  id: 'worlds',
  icon: 'globe',
  scene: scene('background-bucht', pet('schlupfi', 'happy'), pet('wuschel', 'excited')),
  signs: ['home', 'map', 'coin', 'book', 'blossom', 'construction', 'sun', 'rain'],
  // The count and the list of names come from the same array, so they agree, and the names appear
  // in the order of `WORDER`. With three ids whose names are A, B and C, the lead reads "There are
  // 3 worlds: A, B, C." The names go through `tx` on each call, so they are not frozen at import.
  // The entries `lichtung`, `insel`, `werk` and `spiel` are addressed by key because the sentences
  // name those places in words; another example needs new wording as well as a new key.
  facts: () => ({
    worlds: WORDER.length,
    names: WORDER.map(id => tx(WELTEN[id].name)).join(', '),
    clearing: WELTEN.lichtung.cost,
    isle: WELTEN.insel.cost,
    workshop: GEB.werk.cost,
    play: GEB.spiel.cost,
  }),
  de: [
    'Welten',
    'Es gibt {worlds} Welten: {names}.',
    `Jede Welt hat einen Hof, einen Garten und ein Haus. Mit den kleinen Knöpfen auf dem Bild gehst du von einem zum anderen.
Der Knopf mit der Karte öffnet die Liste der Welten. Hast du schon eine Werkstatt, zeigt er einen Hammer: Tippe ihn an, dann auf „{w_kaufen}“ und „{w_welten}“.
Eine neue Welt kostet Münzen. Die Waldlichtung kostet {clearing}, die Wolkeninsel {isle}.
In einer neuen Welt baust du wieder von vorn. Deine alte Welt bleibt, wie sie ist. Auch Pflanzen und Deko warten dort auf dich.
Du wohnst in einer Welt und kannst trotzdem den Garten einer anderen aussuchen, wenn er dir gehört. Dort wächst eine besondere Pflanze, die deinem Tier guttut.
Unter „{w_bauen}“ bekommst du neue Häuser: Das Spielhaus kostet {play} Münzen, die Werkstatt {workshop}. Mit der Werkstatt kannst du Deko aufstellen.
Bei Zibbo ist es so spät wie bei dir. Abends wird es dunkel, und im Winter schneit es.
Auch das Wetter wechselt. Bei Regen wachsen deine Pflanzen schneller, außer im Modus „{md_easy}“.`,
  ],
  en: [
    'Worlds',
    'There are {worlds} worlds: {names}.',
    `Every world has a yard, a garden and a house. The small buttons on the picture take you from one to the other.
The button with the map opens the list of worlds. If you have a workshop, it shows a hammer: tap it, then “{w_kaufen}” and “{w_welten}”.
A new world costs coins. The forest clearing costs {clearing}, the cloud island {isle}.
In a new world you start building from scratch. Your old world stays the way it is. Plants and decorations wait for you there, too.
You live in one world and can still choose the garden of another, once it's yours. A special plant grows there that does your pet good.
“{w_bauen}” gets you new houses: the play house costs {play} coins, the workshop {workshop}. With the workshop you can place decorations.
In Zibbo it's as late as it is where you are. In the evening it gets dark, and in winter it snows.
The weather changes, too. Rain makes your plants grow faster, except on “{md_easy}”.`,
  ],
  words: {
    de: 'welt reisen wetter haus bauen gebäude hof drinnen wiese wald strand schnee wolken tag nacht',
    en: 'world travel weather house build building yard inside meadow forest beach snow clouds day night',
  },
}

/**
 * Nine signs stand beside nine paragraphs, some of them plain names and some built by `prop` or
 * `thing`. `wuschel` gets no mood here, unlike the pets in the other scenes, so `pet` decides how
 * it looks. The second paragraph tells how the first, fifth and sixth beds open, and only the
 * total and the price of the fifth are filled in. If a bed is to open in another way, the
 * sentences have to be rewritten. The exception for seeds from online play is also fixed text, not
 * derived from the catalogue.
 */
export const GARDEN: GuideChapter = {
  id: 'garden',
  icon: 'sprout',
  scene: scene(
    'garden-background-meadow',
    prop('harvest044-tautomate'),
    pet('wuschel'),
    prop('harvest044-mondbeere'),
  ),
  signs: [
    'sprout',
    'lock',
    prop('map-detail044-seed-bank'),
    prop('map-detail044-watering-can'),
    thing('carrot'),
    'seedling',
    'twopeople',
    'hammer',
    'check',
  ],
  // `carrot` and `carrots` differ by one letter but mean different things: the first is the
  // ripening time, the second the size of the harvest, so a placeholder has to be matched up to
  // its closing brace. `yield` is a list, and its length gives the amount, so three entries become
  // "harvest 3 carrots". The two times go through `span`, because the sentences add no unit after
  // `{carrot}` or `{breed}`, whereas prices are followed by the word for coins. `workshop` reads
  // the same entry as the worlds chapter, so both quote one price.
  facts: () => ({
    plots: GATES.length,
    fifth: PLOT_PRICE,
    seed: catalog.seed_carrot.pr,
    carrots: catalog.seed_carrot.yield.length,
    carrot: span(catalog.seed_carrot.grow),
    kinds: newIds.length,
    breed: span(breedingRecipes.tautomate.duration),
    workshop: GEB.werk.cost,
    well: GEB.brunnen.cost,
  }),
  de: [
    'Der Garten',
    'Pflanze Samen ein, warte ein wenig und ernte.',
    `Tippe auf ein leeres Beet und such dir einen Samen aus.
Es gibt {plots} Beete. Das erste öffnet sich, wenn dein Tier ein Teenie ist. Wird es älter, kommen weitere dazu. Das fünfte kostet {fifth} Münzen, das sechste bekommst du auf einem Fest.
Möhren-Samen kosten im Shop {seed} Münzen. In der Samenbank siehst du alle Samen. {kinds} besondere Sorten kannst du dir erspielen.
Wasser hilft beim Wachsen. Baue einen Brunnen ({well} Münzen) und tippe ihn jeden Tag einmal an: Dann ist der Garten gegossen, und du darfst dir etwas wünschen.
Eine Möhre ist nach {carrot} reif. Tippe sie an: Ernte {carrots} Möhren zum Essen oder nimm einen Samen.
Stehen zwei passende reife Pflanzen nebeneinander, kannst du eine neue Sorte züchten. Die Tautomate braucht {breed}.
Manche Samen bekommst du nur, wenn du im Internet mit anderen spielst.
Mit der Werkstatt ({workshop} Münzen) stellst du Deko auf. Ziehe sie mit dem Finger an ihren Platz.
Deko darf nicht auf Beeten, Häusern oder dem Weg deines Tieres stehen. Das Spiel zeigt dir, wo sie passt.`,
  ],
  en: [
    'The garden',
    'Plant seeds, wait a little and harvest.',
    `Tap an empty bed and pick a seed.
There are {plots} beds. The first opens when your pet is a teen. More follow as it gets older. The fifth costs {fifth} coins, and the sixth comes from a festival.
Carrot seeds cost {seed} coins in the shop. The seed bank shows you all seeds. You can win {kinds} special kinds by playing.
Water helps plants grow. Build a well ({well} coins) and tap it once a day: then the garden is watered, and you may make a wish.
A carrot is ripe after {carrot}. Tap it: harvest {carrots} carrots to eat, or save one seed.
When two ripe plants that match stand side by side, you can breed a new kind. The dew tomato takes {breed}.
Some seeds only come from playing with others on the Internet.
With the workshop ({workshop} coins) you place decorations. Drag them to their spot with your finger.
Decorations can't stand on beds, on houses or in your pet's way. The game shows you where they fit.`,
  ],
  words: {
    de: 'beet pflanzen säen gießen ernten samen gemüse züchten deko dekoration wachsen brunnen',
    en: 'bed plant sow water harvest seeds vegetables breed decor decoration grow well',
  },
}

/**
 * This chapter needs no `facts`, as its texts contain no placeholders at all. The label “Save” is
 * typed out and would have to follow a renamed button by hand. The last paragraph promises that
 * the save is never touched, whether the photo is kept or dropped, so a reward or counter tied to
 * taking photos would make it untrue. Asking the parents comes right after opening and sharing are
 * mentioned, since that is the step where a picture can leave the device.
 */
export const PHOTO: GuideChapter = {
  id: 'photo',
  icon: 'camera',
  scene: scene('background-candyland', pet('prisma', 'love'), pet('boo', 'happy')),
  signs: ['camera', 'paw', 'heart', 'check', 'social-friends', 'lock'],
  de: [
    'Fotos machen',
    'Mach ein schönes Bild von deinem Tier.',
    `Tippe zuhause auf die Kamera.
Wähle, wie dein Tier sitzt und wie es schaut. Schieb es an die richtige Stelle.
Ein Rahmen, ein Sticker oder ein kurzer Text machen das Bild besonders.
Tippe auf „Speichern“. Das Foto liegt dann bei deinen Bildern.
Danach kannst du es öffnen oder mit anderen teilen. Frag vorher deine Eltern.
Willst du doch nicht speichern? Kein Problem. Mit deinem Spielstand passiert nie etwas.`,
  ],
  en: [
    'Taking photos',
    'Make a lovely picture of your pet.',
    `At home, tap the camera.
Choose how your pet sits and how it looks. Move it to the right spot.
A frame, a sticker or a short text makes the picture special.
Tap “Save”. The photo is then with your pictures.
After that you can open it or share it with others. Ask your parents first.
Don't want to save it after all? No problem. Nothing ever happens to your save.`,
  ],
  words: {
    de: 'foto bild kamera fotografieren galerie teilen sticker rahmen',
    en: 'photo picture camera photograph gallery share sticker frame',
  },
}
