/*
 * Holds what the pet says when it is idle, in German and English: single lines grouped by
 * situation, and little talks in three steps for each species. The texts are constant data and
 * nothing here keeps state. A caller names a situation to pickPool, which finds the pool, has
 * inLanguage choose the list for the current language and draws one line from it. inLanguage also
 * serves other modules that bring their own lines, such as the encounters, while TALK2 is exported
 * as it stands, and its readers choose language and talk themselves.
 */
import type { SpeechLines } from '../../art/species-lines'
import { own } from '../../core/numbers'
import { pick } from '../../core/random'
import { LANG, type Language } from '../../core/texts'

/** Single lines by situation; the English ones follow the German ones. */
export const POOL = {
  idle: {
    de: [
      'Ob Wolken wohl nach Zuckerwatte schmecken?',
      'Ich mag dich. Einfach so.',
      'Ich hab einen Kiesel gefunden. Er heißt jetzt Herbert.',
      'Wenn ich ganz still bin, höre ich das Gras wachsen.',
      'Ich übe Nichtstun. Ich bin schon richtig gut.',
      'Du und ich. Bestes Team!',
      'Riechst du das? Riecht nach gutem Tag.',
      'Meine Nase kribbelt. Das bringt Glück. Glaube ich.',
    ],
    en: [
      'Do you think clouds taste like cotton candy?',
      'I like you. Just because.',
      'I found a pebble. His name is Herbert now.',
      'When I keep very still, I can hear the grass grow.',
      "I'm practicing doing nothing. I'm getting really good.",
      'You and me. Best team!',
      'Can you smell that? Smells like a good day.',
      'My nose tickles. That brings luck. I think.',
    ],
  },
  morning: {
    de: [
      'Guten Morgen! Zeit für Abenteuer!',
      'Wer hat denn die Sonne angeknipst?',
      'Frühstück? Hat da jemand Frühstück gesagt?',
      'Der Morgen riecht nach Tau. Und ein bisschen nach Toast.',
    ],
    en: [
      'Good morning! Adventure time!',
      'Who switched the sun on?',
      'Breakfast? Did someone say breakfast?',
      'The morning smells of dew. And a little of toast.',
    ],
  },
  night: {
    de: [
      'Der Mond hat sich heute extra für uns geputzt.',
      'Meine Augen werden so schwer wie Pudding…',
      'Nachts kuschelt es sich am besten.',
      'Psst… die Sterne spielen Verstecken.',
    ],
    en: [
      'The moon polished itself just for us today.',
      'My eyes are getting as heavy as pudding…',
      'Night-time is the best time for cuddles.',
      'Shh… the stars are playing hide and seek.',
    ],
  },
  rain: {
    de: [
      'Plitsch, platsch… der Regen erzählt eine Geschichte.',
      'Ein Tropfen! Genau auf die Nase!',
      'Regen ist nur eine Dusche ohne Seife.',
      'Bei Regen rücken wir einfach näher zusammen.',
    ],
    en: [
      'Plip, plop… the rain is telling a story.',
      'A drop! Right on my nose!',
      'Rain is just a shower without soap.',
      'When it rains, we simply move closer together.',
    ],
  },
  storm_scared: {
    de: [
      'Uaaah! War das der Himmel?!',
      'Ich hab keine Angst! …Nimm mich trotzdem in den Arm.',
      'Ist der Donner böse auf uns?',
      'Ich mache die Augen zu. Sag mir, wenn es vorbei ist.',
    ],
    en: [
      'Waaah! Was that the sky?!',
      "I'm not scared! …Hold me anyway.",
      'Is the thunder mad at us?',
      "I'm closing my eyes. Tell me when it's over.",
    ],
  },
  storm_brave: {
    de: [
      'Ist das alles, was du kannst, Himmel?',
      'RAAAH! …Ich war lauter!',
      'Donner du nur! Ich bleibe hier stehen!',
      'Hinter mich! Ich rede mal mit dem Blitz.',
    ],
    en: [
      "Is that all you've got, sky?",
      'RAAAH! …I was louder!',
      "Thunder all you like! I'm staying right here!",
      "Get behind me! I'll have a word with that lightning.",
    ],
  },
  sun: {
    de: [
      'Die Sonne krault mir den Rücken.',
      'Ich sammle Sonne für den Winter.',
      'So warm! Heute bin ich ein kleiner Toast.',
    ],
    en: [
      'The sun is scratching my back.',
      "I'm collecting sunshine for the winter.",
      "So warm! Today I'm a little slice of toast.",
    ],
  },
  baby: {
    de: ['Ga-ga? Guuu!', 'Da! Da!! …Da?', 'Bababa… bumm!', 'Pfote! Noch eine Pfote!', 'Oh! Glitzer-Ding!'],
    en: ['Ga-ga? Gooo!', 'There! There!! …There?', 'Bababa… boom!', 'Paw! More paw!', 'Oh! Shiny thing!'],
  },
  senior: {
    de: [
      'Weißt du noch, wie klein ich einmal war?',
      'Meine Knie sagen, morgen wird es schön.',
      'Ich habe viele Abenteuer erlebt. Die besten waren mit dir.',
      'Früher war ich schneller. Heute sehe ich mehr.',
      'Setz dich zu mir. Wir müssen gar nichts reden.',
      'Jede graue Strähne ist ein schöner Tag mit dir.',
    ],
    en: [
      'Do you remember how little I used to be?',
      'My knees say tomorrow will be lovely.',
      "I've had many adventures. The best ones were with you.",
      'I used to be faster. Now I see more.',
      "Come and sit with me. We don't have to talk.",
      'Every gray hair is a lovely day with you.',
    ],
  },
} satisfies Record<string, SpeechLines>

type Talk = readonly [setup: string, turn: string, punchLine: string]

/** What each species tells itself: three little talks in each language. */
export const TALK2: Readonly<Record<string, Readonly<Record<Language, readonly [Talk, Talk, Talk]>>>> = {
  mopsi: {
    de: [
      [
        'Genau hier hab ich einen Keks versteckt.',
        'Oder da drüben. Oder… hm.',
        'Gut versteckt. Viel zu gut.',
      ],
      ['Bin ich rund?', 'Rund rollt besser.', 'Dann bin ich perfekt gebaut!'],
      ['Heute mache ich Sport!', 'Schritt eins: hinlegen.', 'Schritt zwei: bis morgen durchhalten.'],
    ],
    en: [
      ['I hid a cookie right here.', 'Or over there. Or… hm.', 'Well hidden. Far too well.'],
      ['Am I round?', 'Round rolls better.', "Then I'm perfectly built!"],
      ["Today I'm doing sports!", 'Step one: lie down.', 'Step two: keep it up until tomorrow.'],
    ],
  },
  flauschi: {
    de: [
      [
        'Huhu, Schwesterherz!',
        '…Das da oben war meine Schwester.',
        'Sie ist eine Wolke. Liegt in der Familie.',
      ],
      ['Mäh?', 'Määäh! Mäh-mäh.', 'Schönes Gespräch. Mit mir kann man reden.'],
      ['Ich muss nur hoch genug hüpfen…', '…und dann oben bleiben.', 'Geflogen! Ganz kurz. Hast du geguckt?'],
    ],
    en: [
      ['Yoo-hoo, sister!', '…That was my sister up there.', "She's a cloud. It runs in the family."],
      ['Baa?', 'Baaah! Baa-baa.', "Lovely talk. I'm so easy to talk to."],
      ['I just have to jump high enough…', '…and then stay up there.', 'I flew! Just a bit. Did you see?'],
    ],
  },
  grummel: {
    de: [
      ['Wer hat mein Kissen verschoben?!', 'Unerhört. Das war doch bestimmt…', '…ich. Gestern. Hmpf.'],
      ['Ich bin gefährlich.', 'Gefährlich niedlich, sagen sie.', 'Grmpf. Das zählt auch.'],
      ['Morgens: grummeln. Mittags: grummeln.', 'Abends: kurz lächeln.', 'Aber nur, wenn keiner guckt.'],
    ],
    en: [
      ['Who moved my pillow?!', 'Outrageous. That must have been…', '…me. Yesterday. Hmph.'],
      ["I'm dangerous.", 'Dangerously cute, they say.', 'Grmph. That counts, too.'],
      ['Morning: grumble. Noon: grumble.', 'Evening: one short smile.', 'But only when nobody looks.'],
    ],
  },
  zahni: {
    de: [
      ['Feuer-Übung! Drei… zwei… eins…', 'PFFFT!', 'Wieder Konfetti. Aber heißes Konfetti!'],
      ['Gleich brülle ich so, dass alles zittert.', 'Raaah?', 'Da! Ein Grashalm hat gezuckt!'],
      [
        'Jeder Drache bewacht einen Schatz.',
        'Ich hab lange nach meinem gesucht.',
        'Du bist es. Bleib bitte genau so sitzen.',
      ],
    ],
    en: [
      ['Fire practice! Three… two… one…', 'PFFFT!', 'Confetti again. But hot confetti!'],
      ["Now I'll roar until everything shakes.", 'Raaah?', 'There! A blade of grass twitched!'],
      [
        'Every dragon guards a treasure.',
        'I looked for mine for ages.',
        "It's you. Please stay right there.",
      ],
    ],
  },
  glibbi: {
    de: [
      [
        'Achtung, ich stehe jetzt ganz still.',
        'Wackel… wackel… wackel…',
        'Stiller kann Wackelpudding nicht.',
      ],
      ['Blubb?', 'Blubb, blubb. Blubb!', 'Da hab ich recht.'],
      [
        'Ich hab nachgezählt, woraus ich bin.',
        'Fast alles Freude, der Rest Gelee.',
        'Und ein Krümel von gestern.',
      ],
    ],
    en: [
      ["Watch out, I'll stand perfectly still.", 'Wobble… wobble… wobble…', "That's as still as jelly gets."],
      ['Blub?', 'Blub, blub. Blub!', 'I have a point there.'],
      ["I counted what I'm made of.", 'Mostly joy, and the rest is jelly.', 'Plus one crumb from yesterday.'],
    ],
  },
  wuschel: {
    de: [
      ['Psst! Da war was!', 'Ganz leise… von links…', 'Der Wind. Er wollte nur Hallo sagen.'],
      ['Ohren-Kontrolle! Links: da.', 'Rechts: auch da.', 'Beide warm und flauschig. Weitermachen!'],
      ['Drei Hügel weiter raschelt es.', 'Eine Tüte. Knusprig. Mit Salz.', 'Sag ihnen, ich komme!'],
    ],
    en: [
      ['Shh! I heard something!', 'Very quiet… from the left…', 'The wind. It only wanted to say hello.'],
      ['Ear check! Left one: there.', 'Right one: there, too.', 'Both warm and fluffy. Carry on!'],
      ['Something rustles three hills away.', 'A bag. Crunchy. Salted.', "Tell them I'm on my way!"],
    ],
  },
  boo: {
    de: [
      ['BUH!', 'AAAH!', '…Ach so. Das war ja ich.'],
      ['Richtige Geister gehen durch Wände.', 'Ich hab es probiert. Bonk.', 'Türen sind auch was Schönes.'],
      ['Nachts bin ich gruselig.', 'Am Tag bin ich flauschig.', 'Gerade bin ich flauschgruselig. Huuu~'],
    ],
    en: [
      ['BOO!', 'AAAH!', '…Oh. That was me.'],
      ['Proper ghosts walk through walls.', 'I tried it. Bonk.', 'Doors are lovely, too.'],
      ["At night I'm spooky.", "By day I'm fluffy.", "Right now I'm fluffy-spooky. Woooo~"],
    ],
  },
  kraxx: {
    de: [
      [
        'Kopfüber denkt es sich besser.',
        'Da rutschen alle Gedanken nach vorn.',
        'Ups. Einer ist rausgefallen.',
      ],
      ['Flattern? Kann ich.', 'Landen? …Rumms.', 'Das war kein Sturz. Das war eine Blitzlandung.'],
      [
        'Wer hat die Decke auf den Boden gelegt?',
        'Und warum klebt ihr alle da oben?',
        'Moment. Ich häng falsch rum.',
      ],
    ],
    en: [
      ['I think better upside down.', 'All my thoughts slide to the front.', 'Oops. One fell out.'],
      ['Flapping? I can do that.', 'Landing? …Thud.', 'That was no crash. That was a speedy landing.'],
      [
        'Who put the ceiling on the floor?',
        'And why are you all stuck up there?',
        "Wait. I'm the wrong way round.",
      ],
    ],
  },
  funki: {
    de: [
      [
        'Eine Sternschnuppe! Schnell, wünschen!',
        'Ich wünsche mir… Kekse. Einen Berg.',
        'Psst! Sonst klappt es nicht!',
      ],
      [
        'Mein Schweif funkelt heute so doll.',
        'Dabei hab ich ihn gar nicht geputzt!',
        'Er freut sich wohl, dass du da bist.',
      ],
      ['Funkeln ist harte Arbeit.', 'Funkel, funkel, Pause, funkel.', 'So. Feierabend! …Ach, einmal noch.'],
    ],
    en: [
      ['A shooting star! Quick, make a wish!', 'I wish for… cookies. A mountain.', "Shh! Or it won't work!"],
      ['My tail is so sparkly today.', "And I didn't even polish it!", "It must be happy that you're here."],
      ['Sparkling is hard work.', 'Sparkle, sparkle, break, sparkle.', 'Done for today! …Oh, one more.'],
    ],
  },
  luni: {
    de: [
      [
        'Der Mond hat heute gute Laune.',
        'Man sieht es an seiner linken Backe.',
        'Warum? Das bleibt unter uns. Also ihm und mir.',
      ],
      ['Schuhu.', 'Schuhu-hu?', 'Das war Eulisch für: Schön ist es hier.'],
      [
        'Die Sterne haben mir etwas verraten.',
        'Etwas Großes. Etwas Schönes.',
        'Frag nicht. Ich habe es versprochen.',
      ],
    ],
    en: [
      [
        'The moon is in a good mood today.',
        'You can tell by its left cheek.',
        'Why? That stays between the two of us. Him and me.',
      ],
      ['Hoo-hoo.', 'Hoo-hoo-hoo?', "That was Owlish for: it's lovely here."],
      ['The stars told me something.', 'Something big. Something beautiful.', "Don't ask. I promised."],
    ],
  },
  vulki: {
    de: [
      [
        'Bauch-Lava muss man ab und zu umrühren.',
        'Links herum… rechts herum…',
        'Blubb. Jetzt ist sie gerade richtig.',
      ],
      ['Puh, ist das heiß hier!', 'Ach ja. Das bin ja ich.', 'Soll ich dir den Kakao warm halten?'],
      [
        'Es gibt nur einen, der mich schlagen kann.',
        'Er kommt von oben und macht zisch.',
        'Eines Tages besiege ich ihn, den Regen. Mit Schirm!',
      ],
    ],
    en: [
      [
        'Belly lava needs a stir now and then.',
        'Round to the left… round to the right…',
        "Blub. Now it's just right.",
      ],
      ["Phew, it's hot in here!", "Oh yes. That's me.", 'Shall I keep your cocoa warm?'],
      [
        "There's only one who can beat me.",
        'He comes from above and goes hiss.',
        "One day I'll defeat him, the rain. With an umbrella!",
      ],
    ],
  },
  prisma: {
    de: [
      [
        'Hier, für dich! Glitzer!',
        'Und noch ein bisschen Glitzer.',
        'Den findest du in drei Jahren noch. Gern geschehen!',
      ],
      [
        'Farbkontrolle! Rot? Da. Gelb? Da.',
        'Grün, blau und lila? Alle da!',
        'Der Regenbogen ist vollzählig!',
      ],
      ['Weißt du was?', 'Du machst das richtig gut.', 'Doch, doch! Einhörner schwindeln nie.'],
    ],
    en: [
      [
        'Here, for you! Glitter!',
        'And a little more glitter.',
        "You'll still find it in three years. You're welcome!",
      ],
      [
        'Color check! Red? Here. Yellow? Here.',
        'Green, blue and purple? All here!',
        'The rainbow is complete!',
      ],
      ['You know what?', "You're doing really well.", 'Yes, you are! Unicorns never fib.'],
    ],
  },
  nyx: {
    de: [
      ['Hörst du? Die Dunkelheit kichert.', 'Sie ist kitzlig. Genau hier.', 'Hihi. …Das war ich NICHT!'],
      [
        'Meine Bauchsterne sind so unruhig.',
        'Einer tanzt immer aus der Reihe.',
        'Ruhe da unten, sonst gibt es keinen Kuchen!',
      ],
      ['Fürchte mich!', 'Oder kraul mich. Eins von beiden.', 'Kraulen? Eine weise Wahl.'],
    ],
    en: [
      [
        'Can you hear it? The darkness is giggling.',
        "It's ticklish. Right here.",
        'Hee hee. …That was NOT me!',
      ],
      [
        'My belly stars are so restless.',
        'One of them always dances out of line.',
        "Quiet down there, or there'll be no cake!",
      ],
      ['Fear me!', 'Or cuddle me. One of the two.', 'Cuddles? A wise choice.'],
    ],
  },
  quarzi: {
    de: [
      ['Mein Geweih funkelt wieder.', 'Das tut es, wenn es ganz still ist.', 'Oder wenn du lächelst.'],
      ['Spürst du das?', 'Tief drinnen ist es warm.', 'Dort hebe ich die schönen Tage auf.'],
      ['Ein Stern im Fell, zwei, drei…', 'Gestern waren es noch vier.', 'Ah. Einer schläft hinterm Ohr.'],
    ],
    en: [
      ['My antlers are sparkling again.', "They do that when it's very quiet.", 'Or when you smile.'],
      ['Can you feel that?', "Deep inside it's warm.", "That's where I keep the lovely days."],
      ['One star in my fur, two, three…', 'There were four yesterday.', 'Ah. One is asleep behind my ear.'],
    ],
  },
  schlupfi: {
    de: [
      [
        'Hoppla. Ein kleiner Riss in der Luft.',
        'Der war schon da! …Fast.',
        'Ich mach ihn lieber zu, sonst zieht es.',
      ],
      [
        'Ich bin durch und durch böse!',
        'Böse, wie ich bin, hab ich dir einen Keks aufgehoben.',
        'Muhaha… lass ihn dir schmecken.',
      ],
      [
        'Ich öffne ein Tor in eine fremde Welt!',
        '…Hier riecht es nach Suppe.',
        'Die Küche. Schon wieder die Küche!',
      ],
    ],
    en: [
      [
        'Whoops. A little rift in the air.',
        'It was there before! …Almost.',
        "I'll close it before there's a draft.",
      ],
      ["I'm evil through and through!", 'So evil that I saved you a cookie.', 'Mwahaha… enjoy it.'],
      [
        "I'm opening a gate to a strange world!",
        '…It smells of soup here.',
        'The kitchen. The kitchen again!',
      ],
    ],
  },
  donni: {
    de: [
      ['Mein Geweih kribbelt.', 'Weit weg zieht ein Sturm vorbei.', 'Ich habe ihn gebeten, leise zu sein.'],
      [
        'Mein Horn ist aus Gold.',
        'Ich poliere es jeden Morgen mit Würde.',
        'Und mit deinem Kissen. Verzeih.',
      ],
      ['Ich halte Wache.', 'Links: nichts. Rechts: ein Schmetterling.', 'Alles sicher. Spiel ruhig weiter.'],
    ],
    en: [
      ['My antlers are tingling.', 'A storm is passing, far away.', 'I asked it to be quiet.'],
      [
        'My horn is made of gold.',
        'I polish it every morning, with dignity.',
        'And with your pillow. Forgive me.',
      ],
      ["I'm keeping watch.", 'Left: nothing. Right: a butterfly.', 'All is safe. You go on playing.'],
    ],
  },
  traumi: {
    de: [
      ['Die Sterne flüstern wieder…', 'Sie sagen… sie sagen…', '…oh. Jetzt sind sie eingeschlafen.'],
      [
        'Ich träume mit offenen Augen~',
        'Du kommst auch darin vor.',
        'Du kannst fliegen und hast Pfannkuchen dabei.',
      ],
      [
        'Im hellen Licht hat alles Ecken.',
        'Ich leuchte ein bisschen weicher.',
        'So. Jetzt ist die Welt wieder rund.',
      ],
    ],
    en: [
      ['The stars are whispering again…', 'They say… they say…', "…oh. Now they've fallen asleep."],
      ['I dream with open eyes~', 'You are in it, too.', 'You can fly, and you brought pancakes.'],
      [
        'In bright light everything has corners.',
        'I glow a little softer.',
        'There. Now the world is round again.',
      ],
    ],
  },
}

/**
 * LANG is read at each call, so nothing about the language is stored with the lines. German is the
 * fallback, and only for a list that is null or undefined: an empty list would be returned as it
 * is, and a caller that picks from it would have nothing to draw. The result is the list itself
 * and not a copy, hence the readonly type; sorting or changing it would change the texts for
 * everyone. Callers may rely on the order as written: the sniff scene compares its line with the
 * third entry to know whether a sneeze follows.
 */
export const inLanguage = (lines: SpeechLines): readonly string[] => lines[LANG] ?? lines.de

/** One line of a pool; null for a pool that there isn't. */
export function pickPool(name: string): string | null {
  // The name may be any string, not just a key of POOL, so whether the pool exists is only known
  // at run time. The type argument treats the pools alike as SpeechLines, although satisfies has
  // kept the exact keys of POOL for code that names a pool directly, as the tests do with
  // POOL.idle. Renaming a pool is thus reported by the compiler there, but not where its name
  // arrives here as a string.
  const pool = own<SpeechLines>(POOL, name)
  // The check has to come before inLanguage, which reads a property of the pool and would throw on
  // undefined. With English set, 'sun' leads to the three English lines and one of them is
  // returned; 'noon' has no pool and gives null, so the caller must be ready to say nothing. Each
  // pool above has at least three lines in both languages, so there is something to draw once a
  // pool is found. Nothing remembers the last pick, and the same line can come twice in a row.
  return pool ? pick(inLanguage(pool)) : null
}
