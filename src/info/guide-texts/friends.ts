/*
 * Holds the guide's two chapters about playing online, one for friends and one for opponents the
 * player may not know, as data with a German and an English text. The only calls are `scene` and
 * `pet`, which build the pictures once, at import. A text has a title, a one-sentence lead and a
 * body whose line breaks part it into paragraphs. The entries of `signs` run alongside those
 * paragraphs, one for one and in the same order, so a change to one list needs the same change in
 * the other and in both languages. Names in braces stay in the strings as they are, because a
 * template literal fills only `${...}`.
 */
import type { GuideChapter } from '../guide-entry'
import { pet, scene } from '../guide-pictures'

/**
 * The eight paragraphs match the eight signs: `lock` stands beside the account, `globe` beside
 * going online, and so on to `home` for playing on without a connection. `{nav_friends}` and the
 * names starting with `g_` get no value here, so the code that shows the chapter has to supply
 * them. The part after `g_` is a game id, such as `cards`. The limit of four players and the three
 * games it applies to are typed into the text, so another game for four needs an edit in both
 * languages.
 */
export const FRIENDS: GuideChapter = {
  id: 'room007',
  icon: 'qr',
  scene: scene(
    'ui-friends-clearing-043',
    pet('mopsi', 'happy'),
    pet('luni', 'happy'),
    pet('flauschi', 'happy'),
  ),
  signs: ['lock', 'globe', 'social-friends', 'gamepad', 'twopeople', 'play', 'mailcode', 'home'],
  de: [
    'Mit Freunden spielen',
    'Im Internet könnt ihr zusammen spielen. Frag vorher deine Eltern.',
    `Dafür brauchst du ein Konto. Deine Eltern helfen dir beim Anmelden. Das geht unter „{nav_friends}“.
Schalte dort „Für Freunde online“ ein. Dann sehen deine Freunde, dass du da bist.
Jeder hat eine Spieler-ID. Gib deinem Freund deine oder trage seine ein. Sagt er ja, steht ihr beide auf der Liste.
Tippe auf „Einladen“ und such ein Spiel aus. Die Einladung gilt nur kurz, und dein Freund muss Zibbo offen haben.
Die meisten Spiele sind für zwei. {g_cards}, {g_bombengarten} und {g_pfotenflitz} gehen mit bis zu vier.
Wirst du eingeladen, tippe auf „Annehmen“. Damit spielst du mit. Sind alle da, geht es von allein los.
Mit Freunden kannst du auch schreiben. Schreib nie, wo du wohnst oder wie du richtig heißt. Ist jemand gemein, tippe auf „Blockieren“ und sag es deinen Eltern.
Klappt etwas im Internet nicht, kannst du zuhause trotzdem immer weiterspielen.`,
  ],
  en: [
    'Playing with friends',
    'You can play together on the Internet. Ask your parents first.',
    `You need an account for that. Your parents help you sign in. You do that under “{nav_friends}”.
Turn on “Go online for friends” there. Then your friends see that you're there.
Everybody has a player ID. Give yours to your friend or enter theirs. If they say yes, you're both on the list.
Tap “Invite” and pick a game. The invitation is only good for a short time, and your friend must have Zibbo open.
Most games are for two. {g_cards}, {g_bombengarten} and {g_pfotenflitz} work with up to four.
If you're invited, tap “Accept”. Then you're in. When everybody is there, it starts by itself.
You can also write to your friends. Never write where you live or what your real name is. If someone is mean, tap “Block” and tell your parents.
If something on the Internet doesn't work, you can always go on playing at home.`,
  ],
  words: {
    de: 'online internet konto passwort anmelden einladen einladung freund chat schreiben spieler-id zu zweit zusammen raum',
    en: 'online internet account password sign in invite invitation friend chat write player id together room',
  },
}

/**
 * Two kinds of match are kept apart here: a casual one uses the pet's own values, a ranked one
 * uses fixed values, and both statements have to follow the game rules if those change. The last
 * paragraph is about codes for visits, duels and gifts, which need no account, and sends the
 * reader on to `{nav_family}`. That is why `words` also lists the visit code and the gift code,
 * although this chapter only points to them.
 */
export const MULTIPLAYER: GuideChapter = {
  id: 'multiplayer',
  icon: 'qr',
  scene: scene('game-arena-scene', pet('zahni', 'excited'), pet('nyx', 'excited')),
  signs: ['globe', 'handshake', 'crown', 'paw', 'coin', 'close', 'fxhourglass', 'mailcode'],
  de: [
    'Partien im Internet',
    'Du kannst auch gegen andere spielen, die du noch nicht kennst.',
    `Tippe in der Spielhalle auf „Mehrspieler im Internet“. Wähle ein Spiel und suche einen Gegner. Oder du gibst eine Gegner-ID ein.
In einer Freundespartie kämpft dein Tier in der Arena mit seinen eigenen Werten.
In der Rangliste sind die Kampfwerte fest. Der Server prüft jeden Zug. So ist es für beide fair.
Die anderen sehen den Namen und das Aussehen deines Tieres und was du im Spiel tust. Deinen Spielstand sehen sie nicht.
Deine Belohnung kommt nach der Partie. Jede Partie wird nur einmal belohnt.
Verlässt du eine Partie, ist sie auch für den anderen zu Ende.
Reißt die Verbindung ab, wartet die Partie ein wenig und verbindet sich wieder. Du musst nichts tun.
Codes für Besuche, Duelle und Geschenke sind etwas anderes. Dafür brauchst du kein Konto. Du findest sie bei „{nav_family}“.`,
  ],
  en: [
    'Matches on the Internet',
    "You can also play against people you don't know yet.",
    `In the games hall, tap “Internet multiplayer”. Choose a game and look for an opponent. Or enter an opponent ID.
In a casual match, your pet fights in the arena with its own values.
In ranked matches, the combat values are fixed. The server checks every move. That makes it fair for both.
The others see your pet's name and looks and what you do in the game. They don't see your save.
Your reward comes after the match. Every match is rewarded only once.
If you leave a match, it ends for the other player, too.
If the connection breaks, the match waits a little and connects again. You don't have to do anything.
Codes for visits, duels and gifts are something else. You don't need an account for them. You find them under “{nav_family}”.`,
  ],
  words: {
    de: 'mehrspieler gegner suchen rangliste arena verbindung abbruch belohnung besuchs-code qr geschenk-code duell',
    en: 'multiplayer opponent search ranked arena connection lost reward visit code qr gift code duel',
  },
}
