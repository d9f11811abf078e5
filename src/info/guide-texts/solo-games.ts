/*
 * Builds the short help texts for solo games, in German and English, with numbers taken from the
 * rules of each game. Every entry has a facts function and four sentences or groups of sentences
 * per language, in a fixed order: goal, controls, points and tips, then who plays and what it
 * costs. Several facts depend on the chosen mode through S.mode or modeSpec(). Because they are
 * functions, the mode is read when facts is called and not when the module loads, so calling again
 * after a mode change gives the new numbers.
 */
import { GAMES, type GameId, prizeOf } from '../../games/catalogue'
import { modeSpec } from '../../games/lifecycle'
import { newParade, pointsOf } from '../../games/solo/boop-rules'
import { ENOUGH, MAX_HEARTS } from '../../games/solo/climb-rules'
import { LEVELS, needed } from '../../games/solo/firefly-beat'
import { POINTS as CATCH, heartsFor, ROUND } from '../../games/solo/fruit-rain'
import { neededGuesses, ROUNDS } from '../../games/solo/look-rules'
import { mostMoves, pairsFor } from '../../games/solo/pair-finder'
import { piecesFor } from '../../games/solo/patches-rules'
import { BUDGETS } from '../../games/solo/route'
import { GOLD } from '../../games/solo/snake-rules'
import { S } from '../../state/game-state'
import type { GameHelp } from '../guide-entry'

/**
 * Looks up the score from which a round counts as perfect. The texts that use it say "or more", so
 * it is a lower limit. Memory does not go through here, because its limit is a number of moves and
 * works the other way round.
 */
const perfect = (id: GameId) => prizeOf(id).perfectFrom
/**
 * Energy cost of one round, straight from the catalogue. The entries for boop, gluehwuermchentakt,
 * kuschelordnung and memory leave it out and say in words that the pet does not get tired. Giving
 * one of them a cost means rewriting that sentence in both languages and adding the fact.
 */
const energy = (id: GameId) => GAMES[id].energyCost

/**
 * Asks the real scoring function what one plushie is worth instead of copying the number. Only
 * sleep and gold differ between the calls; the slot is always 'up'. The sign is dropped because
 * the sentence for a sleeping plushie already says "you lose": a result of -2 would show as 2, not
 * as "you lose -2 points".
 */
const boop = (sleep: boolean, gold: boolean) =>
  Math.abs(pointsOf({ st: 'up', until: 0, sp: '', sleep, gold }))

/**
 * The satisfies at the end checks each key against GameId and each entry against GameHelp, yet
 * keeps the exact set of keys in the type. A misspelled game id is therefore a compile error,
 * while Partial allows games without an entry. Marks such as {md_easy} are not among the facts of
 * any entry.
 */
export const SOLO_HELP = {
  boop: {
    // Time and number of holes are read from a newly made parade, so they are the starting values
    // and not those of a round in progress. The sentence about the keys 1 to 9 is fixed text and
    // has to match the number of holes by hand. The wording around {awake} is singular, so it fits
    // a value of 1.
    facts: () => ({
      time: newParade(1).timeLeft,
      holes: newParade(1).slots.length,
      awake: boop(false, false),
      gold: boop(false, true),
      asleep: boop(true, false),
      perfect: perfect('boop'),
    }),
    de: [
      'Tippe alle wachen Plüschis an. Nach {time} Sekunden ist die Runde vorbei. Mit mindestens einem Punkt hast du gewonnen.',
      'Tippe mit dem Finger auf ein Plüschi. Auf der Tastatur gehen auch die Zahlen 1 bis 9.',
      'Ein waches Plüschi bringt {awake} Punkt, ein goldenes {gold}. Weckst du ein schlafendes, verlierst du {asleep} Punkte. Schau also erst hin und tippe dann. Ab {perfect} Punkten war die Runde perfekt.',
      'Du spielst allein und passt auf alle {holes} Löcher auf. Das Handy steht hochkant. Dein Tier wird davon nicht müde.',
    ],
    en: [
      'Tap all the plushies that are awake. After {time} seconds the round is over. With at least one point, you win.',
      'Tap a plushie with your finger. On a keyboard, the numbers 1 to 9 work as well.',
      'An awake plushie brings {awake} point, a golden one {gold}. If you wake a sleeping one, you lose {asleep} points. So look first, then tap. With {perfect} points or more, the round was perfect.',
      "You play alone and watch all {holes} holes. The phone is upright. Your pet doesn't get tired.",
    ],
  },
  bubble: {
    // Only the perfect limit and the energy cost are looked up. The 1 point per gap and the single
    // gap needed to win are written into the sentences, so a change of the scoring has to be made
    // there too.
    facts: () => ({ perfect: perfect('bubble'), energy: energy('bubble') }),
    de: [
      'Schwebe durch so viele Lücken, wie du kannst. Berührst du eine Säule, den Boden oder den Himmel, ist Schluss. Mit mindestens einer Lücke hast du gewonnen.',
      'Jeder Tipp hebt dein Tier ein Stück. Tippst du nicht, sinkt es. Auf der Tastatur nimmst du die Leertaste.',
      'Jede Lücke bringt 1 Punkt, und danach wird es ein bisschen schneller. Tippe lieber oft und kurz. Ab {perfect} Punkten war die Runde perfekt.',
      'Du spielst allein mit deinem aktiven Tier. Ein Ziel oder einen Gegner gibt es nicht. Das Handy steht hochkant. Eine Runde kostet {energy} Energie.',
    ],
    en: [
      "Glide through as many gaps as you can. If you touch a pillar, the ground or the sky, it's over. With at least one gap, you win.",
      "Each tap lifts your pet a little. If you don't tap, it sinks. On a keyboard, use the space bar.",
      'Each gap brings 1 point, and then it gets a bit faster. Better tap often and lightly. With {perfect} points or more, the round was perfect.',
      "You play alone with your active pet. There's no finish line and no opponent. The phone is upright. A round costs {energy} energy.",
    ],
  },
  fruit: {
    // The spread brings in the point values under their own names, and the texts rely on {fruit},
    // {gold} and {fifth} being among them; renaming one in the fruit rules would leave its mark
    // without a value. Order counts as well: a key in POINTS called time or hearts would replace
    // the one above it, while perfect and energy come later and win. Hearts depend on the current
    // mode, the round length does not.
    facts: () => ({
      time: ROUND,
      hearts: heartsFor(S.mode),
      ...CATCH,
      perfect: perfect('fruit'),
      energy: energy('fruit'),
    }),
    de: [
      'Fang das Obst mit deinem Korb. Hältst du {time} Sekunden durch, hast du gewonnen. Sind alle {hearts} Herzen weg, ist Schluss.',
      'Zieh den Korb mit dem Finger nach links und rechts. Auf der Tastatur nimmst du die Pfeile.',
      'Obst bringt {fruit} Punkt, ein Goldstern {gold}. Fängst du fünf gute Sachen nacheinander, bringt die fünfte {fifth} Punkte. Socken und Bomben kosten ein Herz: Geh ihnen aus dem Weg. Ab {perfect} Punkten war die Runde perfekt.',
      'Du spielst allein mit deinem aktiven Tier. Mit der Zeit fällt alles schneller. Eine Runde kostet {energy} Energie.',
    ],
    en: [
      "Catch the fruit with your basket. If you hold out for {time} seconds, you win. When all {hearts} hearts are gone, it's over.",
      'Drag the basket left and right with your finger. On a keyboard, use the arrows.',
      'Fruit brings {fruit} point, a golden star {gold}. Catch five good things in a row, and the fifth brings {fifth} points. Socks and bombs cost a heart: keep out of their way. With {perfect} points or more, the round was perfect.',
      'You play alone with your active pet. Everything falls faster as time goes by. A round costs {energy} energy.',
    ],
  },
  gluehwuermchentakt: {
    // Tries and needed hits come from the same level, picked by the current mode, so the two
    // numbers fit together. The key needed does not hide the imported function of the same name,
    // since a property name creates no variable. The 3 points per hit are fixed text.
    facts: () => ({ total: LEVELS[modeSpec()].total, needed: needed(LEVELS[modeSpec()]) }),
    de: [
      'Triff den Takt der Glühwürmchen. Du hast {total} Versuche. Mit {needed} Treffern hast du gewonnen.',
      'Eins der Felder leuchtet. Tippe es an, wenn das Glühwürmchen bei der Laterne in der Mitte ist.',
      'Jeder Treffer bringt 3 Punkte. Schau auf das Licht und nicht auf deinen Finger. Tippst du zu früh, zu spät oder auf ein anderes Feld, ist der Versuch weg.',
      'Du spielst allein, und dein Tier wird nicht müde. Mit „Ohne Belohnung üben“ kannst du in Ruhe üben. Dafür gibt es keine Münzen.',
    ],
    en: [
      "Hit the fireflies' beat. You have {total} tries. With {needed} hits, you win.",
      'One of the fields is lit. Tap it when the firefly is at the lantern in the middle.',
      'Each hit brings 3 points. Watch the light, not your finger. If you tap too early, too late or on another field, the try is gone.',
      "You play alone, and your pet doesn't get tired. With “Practise without rewards” you can practice calmly. That brings no coins.",
    ],
  },
  kuschelordnung: {
    // Gets the pieces for the current mode and counts them, so the number in the goal sentence
    // follows the quilt that this mode uses. The 4 points per piece are written out. The turning
    // and flipping rules for easy and hard are described in words only.
    facts: () => ({ pieces: piecesFor(modeSpec()).length }),
    de: [
      'Nähe alle {pieces} Tierstücke in die Decke. Sitzen alle richtig, hast du gewonnen.',
      'Tippe oben ein Tier an. Drehe es, bis es so liegt wie auf der Decke. Tippe dann unten auf seinen Platz.',
      'Jedes Stück bringt 4 Punkte. Achte auf den kleinen goldenen Flicken: Er zeigt dir, wie herum es gehört. Im Modus „{md_easy}“ liegen alle Stücke schon richtig herum, im Modus „{md_hard}“ musst du manche auch spiegeln.',
      'Du spielst allein und hast so viel Zeit, wie du willst. Das Handy steht hochkant. Dein Tier wird nicht müde.',
    ],
    en: [
      'Sew all {pieces} pet pieces into the quilt. When all of them sit right, you win.',
      'Tap a pet above. Turn it until it lies the way it does on the quilt. Then tap its place below.',
      'Each piece brings 4 points. Look at the small golden patch: it shows which way round it goes. On “{md_easy}”, all pieces already lie the right way, on “{md_hard}” you also have to flip some.',
      "You play alone and have as much time as you like. The phone is upright. Your pet doesn't get tired.",
    ],
  },
  lr: {
    // The number of rounds is the same in every mode; only the right guesses needed to win change
    // with it. There is no perfect limit here, and the text mentions none.
    facts: () => ({ rounds: ROUNDS, needed: neededGuesses(modeSpec()), energy: energy('lr') }),
    de: [
      'Rate, wohin dein Tier gleich schaut. Es gibt {rounds} Runden. Mit {needed} richtigen hast du gewonnen.',
      'Tippe auf den Pfeil nach links oder nach rechts.',
      'Hier hilft dir nur Glück. Dein Tier verrät nichts! Die Pfoten oben zeigen, wie oft du richtig lagst.',
      'Du spielst allein mit deinem aktiven Tier. Eine Runde kostet {energy} Energie.',
    ],
    en: [
      'Guess which way your pet will look. There are {rounds} rounds. With {needed} right guesses, you win.',
      'Tap the arrow to the left or to the right.',
      "Only luck helps you here. Your pet won't tell! The paws at the top show how often you were right.",
      'You play alone with your active pet. A round costs {energy} energy.',
    ],
  },
  memory: {
    // This one needs a function body because the number of pairs is used three times: it is shown,
    // it sets the move limit and it gives the perfect limit. Working it out once keeps the three
    // in step.
    facts: () => {
      // Only hard mode gets a different number of pairs; every other mode shares one. Here perfect
      // is an upper limit in moves, one above the fewest possible, since a move turns two cards.
      // With 8 pairs, 8 moves would be flawless and the text calls up to 9 perfect.
      const pairs = pairsFor(S.mode === 'hard')
      return { pairs, moves: mostMoves(pairs), perfect: pairs + 1 }
    },
    de: [
      'Finde alle {pairs} Pärchen. Du hast dafür {moves} Züge. Schaffst du es vorher, hast du gewonnen.',
      'Tippe zwei Karten nacheinander an. Sind sie gleich, bleiben sie offen. Sonst drehen sie sich wieder um.',
      'Merk dir, wo welches Tier liegt. Je weniger Züge du brauchst, desto mehr Punkte gibt es. Mit höchstens {perfect} Zügen war die Runde perfekt.',
      'Du spielst allein und ohne dein Tier. Es wird also nicht müde. Die Karten liegen jedes Mal anders.',
    ],
    en: [
      'Find all {pairs} pairs. You have {moves} moves. If you make it in time, you win.',
      'Tap two cards, one after the other. If they match, they stay open. If not, they turn back.',
      'Remember where each pet lies. The fewer moves you need, the more points you get. With {perfect} moves or fewer, the round was perfect.',
      "You play alone and without your pet, so it doesn't get tired. The cards lie differently every time.",
    ],
  },
  pfotenaufstieg: {
    // Shares its heart and step numbers with the longer climbing chapter, so both texts agree.
    // Neither depends on the mode. Reaching {enough} does not end the round: it decides whether a
    // later fall counts as a win.
    facts: () => ({ hearts: MAX_HEARTS, enough: ENOUGH, energy: energy('pfotenaufstieg') }),
    de: [
      'Klettere so hoch, wie du kannst. Fällst du herunter oder sind alle {hearts} Herzen weg, ist Schluss. Fällst du erst nach {enough} neuen Stufen, hast du gewonnen.',
      'Halte „Links“ oder „Rechts“ gedrückt und tippe auf „Springen“. Du kannst das Handy auch neigen. Das wählst du vor dem Start oder oben im Spiel.',
      'Höhe und Lichter bringen Punkte. Spring Gegnern auf den Kopf, dann sind sie weg. Berührst du sie von der Seite, verlierst du ein Herz. Achte auf Stacheln und auf Stufen, die zerbröseln.',
      'Du spielst allein mit deinem aktiven Tier. Das Handy steht hochkant. Eine Runde kostet {energy} Energie.',
    ],
    en: [
      "Climb as high as you can. If you fall down or all {hearts} hearts are gone, it's over. If you fall only after {enough} new steps, you win.",
      'Hold “Left” or “Right” and tap “Jump”. You can also tilt the phone. You choose that before the start or at the top of the game.',
      'Height and lights bring points. Jump on the heads of enemies, and they are gone. Touch them from the side, and you lose a heart. Watch out for spikes and for steps that crumble.',
      'You play alone with your active pet. The phone is upright. A round costs {energy} energy.',
    ],
  },
  pfotenlotse: {
    // The board grows with the mode: if modeSpec() returns 1, the side is 4 + 1 = 5, and with 2 it
    // is 6. The two step budgets do not follow the current mode, because one sentence compares
    // standard and hard. Index 1 must therefore stay the standard budget and index 2 the hard one.
    // The exclamation marks only satisfy the compiler. The points 1, 3 and 10 are fixed text.
    facts: () => ({
      side: 4 + modeSpec(),
      budget: BUDGETS[1]!,
      hard: BUDGETS[2]!,
      energy: energy('pfotenlotse'),
    }),
    de: [
      'Führe dein Tier zum Stern in der Ecke. Sammle vorher alle goldenen Zeichen ein, dann hast du gewonnen. Kommst du ohne sie an, hast du verloren.',
      'Tippe auf ein Feld neben deinem Tier oder auf die Pfeile. Mit „Zurück“ nimmst du einen Schritt zurück.',
      'Ein neues Feld bringt 1 Punkt, ein goldenes Zeichen 3 und das Ziel 10. Im Modus „{md_standard}“ hast du {budget} Schritte, im Modus „{md_hard}“ {hard}. Plane den Weg, bevor du losgehst.',
      'Du spielst allein mit deinem aktiven Tier. Dein Spielfeld ist {side} mal {side} Felder groß. Eine Runde kostet {energy} Energie.',
    ],
    en: [
      'Lead your pet to the star in the corner. Collect all the golden markers first, and you win. If you arrive without them, you lose.',
      'Tap a field beside your pet, or the arrows. “Undo” takes one step back.',
      'A new field brings 1 point, a golden marker 3 and the goal 10. On “{md_standard}” you have {budget} steps, on “{md_hard}” {hard}. Plan your way before you set off.',
      'You play alone with your active pet. Your board has {side} by {side} fields. A round costs {energy} energy.',
    ],
  },
  pfotenschlange: {
    // The text puts "seconds" directly after {stay}, so GOLD.duration has to be in seconds; a
    // value in milliseconds would need converting here. {coins} is worded as "up to", an upper
    // limit and not a promised amount. Nothing in this entry depends on the mode.
    facts: () => ({ stay: GOLD.duration, coins: GOLD.coins, energy: energy('pfotenschlange') }),
    de: [
      'Friss so viel Obst, wie du kannst, und werde immer länger. Berührst du den Rand oder dich selbst, ist Schluss. Füllst du das ganze Feld, hast du gewonnen.',
      'Wische dahin, wo deine Schlange hin soll, oder tippe auf die Pfeile. Mit „Pfeile“ kannst du sie aus- und einschalten. Die Schlange wartet, bis du das erste Mal lenkst.',
      'Jedes Obst macht dich länger und ein bisschen schneller. Goldtaler bleiben nur {stay} Sekunden liegen und bringen bis zu {coins} Münzen extra. Umdrehen auf der Stelle geht nicht. Fahr am besten in großen Bögen.',
      'Du spielst allein mit deinem aktiven Tier. Ein zweites Handy brauchst du nicht. Eine Runde kostet {energy} Energie.',
    ],
    en: [
      "Eat as much fruit as you can and grow longer and longer. If you touch the border or yourself, it's over. If you fill the whole field, you win.",
      'Swipe the way your snake should go, or tap the arrows. “Arrows” turns them off and on. The snake waits until you steer for the first time.',
      "Each fruit makes you longer and a bit faster. Gold coins stay for only {stay} seconds and bring up to {coins} extra coins. You can't turn around on the spot. Big curves work best.",
      "You play alone with your active pet. You don't need a second phone. A round costs {energy} energy.",
    ],
  },
  simon: {
    // The catalogue's perfect limit is worded in tones here, not in points, so for this game
    // perfectFrom has to count tones. The one forgiven mistake on easy and the keys 1 to 4 are
    // fixed text, to be kept in step with the game by hand.
    facts: () => ({ perfect: perfect('simon'), energy: energy('simon') }),
    de: [
      'Merk dir die Melodie und spiel sie nach. Jede Runde kommt ein Ton dazu. Tippst du falsch, ist Schluss. Hast du eine Runde geschafft, hast du gewonnen.',
      'Schau und hör zu. Steht dort „Du bist dran!“, tippst du die Felder in derselben Reihenfolge an. Auf der Tastatur nimmst du 1 bis 4.',
      'Die Felder leuchten. Du kannst also auch ohne Ton spielen. Sag dir die Farben leise vor. Im Modus „{md_easy}“ darfst du dich einmal vertippen. Ab {perfect} Tönen war die Runde perfekt.',
      'Du spielst allein mit deinem aktiven Tier. Eine Runde kostet {energy} Energie.',
    ],
    en: [
      "Remember the melody and play it back. Each round adds a tone. If you tap a wrong one, it's over. If you've finished a round, you win.",
      'Watch and listen. When it says “Your turn!”, tap the pads in the same order. On a keyboard, use 1 to 4.',
      'The pads light up, so you can play without sound, too. Say the colors quietly to yourself. On “{md_easy}”, one mistake is forgiven. With {perfect} tones or more, the round was perfect.',
      'You play alone with your active pet. A round costs {energy} energy.',
    ],
  },
} satisfies Partial<Record<GameId, GameHelp>>
