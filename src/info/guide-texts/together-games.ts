/*
 * Explains the games that two people play together over the Internet, in German and English, with
 * many of the numbers read from the game rules instead of typed into the sentences. An entry can
 * have a facts function, and each key it returns belongs to a name in braces in the texts of both
 * languages. Two small helpers get the points by running the scoring rules on a made-up catch or
 * plushie, so the guide follows when the scoring changes. Facts are functions and not plain
 * values, because some of them depend on the state at the moment of asking.
 */
import { type GameId, prizeOf } from '../../games/catalogue'
import { newHarvest, worthOf } from '../../games/duo/harvest-rules'
import { modeSpec } from '../../games/lifecycle'
import { newParade, pointsOf } from '../../games/solo/boop-rules'
import { neededGuesses, ROUNDS } from '../../games/solo/look-rules'
import { S } from '../../state/game-state'
import type { GameHelp } from '../guide-entry'

/** What a catch is worth in the harvest, after so many good ones in a row. */
const harvest = (kind: 'fruit' | 'gold', combo: number) =>
  worthOf({ ...newHarvest('', 1), combo }, { kind, sub: 0, x: 0, y: 0, vy: 0, rot: 0, zone: 0 })

/**
 * Runs the scoring rule on a made-up plushie that is up and not golden. The sign is dropped
 * because the text already says that a woken sleeper "costs" points: a result of -2 has to read as
 * 2, or the sentence would take away a minus.
 */
const boop = (sleep: boolean) => Math.abs(pointsOf({ st: 'up', until: 0, sp: '', sleep, gold: false }))

/**
 * The four texts of a game keep one order in both languages: what the aim is, what to tap or drag,
 * finer rules and hints, and who plays with whom. The test for the guide insists on exactly four.
 * Partial lets this table hold just some of the games, while satisfies still rejects a key that is
 * no GameId and keeps the exact keys in the type.
 */
export const TOGETHER_HELP = {
  boop2: {
    // A fresh parade is made only to read how much time a round starts with. The sentence around
    // {awake} has the singular "Punkt" and "point" written into it, so it reads well only while an
    // awake plushie is worth 1.
    facts: () => ({
      time: newParade(1).timeLeft,
      awake: boop(false),
      asleep: boop(true),
      perfect: prizeOf('boop2').perfectFrom,
    }),
    de: [
      'Tippt gemeinsam alle wachen Plüschis an. Nach {time} Sekunden ist die Runde vorbei. Mit mindestens einem Punkt habt ihr gewonnen.',
      'Tippe auf die Plüschis in deinen eigenen Löchern. Sie haben deine Farbe.',
      'Ein waches Plüschi bringt {awake} Punkt. Ein geweckter Schläfer kostet {asleep}. Alle Punkte gehören euch beiden. Ab {perfect} Punkten war die Runde perfekt.',
      'Das geht nur zu zweit im Internet. Wer eingeladen hat, passt auf vier Löcher auf, der Gast auf fünf. Die Handys stehen hochkant.',
    ],
    en: [
      'Tap all the awake plushies together. After {time} seconds the round is over. With at least one point, you win.',
      'Tap the plushies in your own holes. They have your color.',
      'An awake plushie brings {awake} point. A sleeper who is woken costs {asleep}. All points belong to both of you. With {perfect} points or more, the round was perfect.',
      'This only works for two on the Internet. The host watches four holes, the guest five. The phones are upright.',
    ],
  },
  cloudtandem: {
    de: [
      'Bringt euren Läufer so weit, wie ihr könnt. Stolpert er, ist die Runde vorbei.',
      'Einer von euch lässt ihn springen, der andere lässt ihn sich ducken. Tippe einfach auf dein Handy, wenn du dran bist.',
      'Schaut voraus und redet miteinander: „Jetzt du!“ Zu frühes Springen hilft nicht, denn in der Luft könnt ihr nicht noch einmal springen. Mit der Zeit wird es schneller.',
      'Das geht nur zu zweit im Internet. Wer eingeladen hat, springt, der Gast duckt sich. Die Handys liegen quer.',
    ],
    en: [
      'Get your runner as far as you can. If it trips, the round is over.',
      "One of you makes it jump, the other makes it duck. Just tap your phone when it's up to you.",
      "Look ahead and talk to each other: “Your turn!” Jumping too early doesn't help, since you can't jump again in the air. It gets faster as time goes by.",
      'This only works for two on the Internet. The host jumps, the guest ducks. The phones lie on their sides.',
    ],
  },
  harvest2: {
    // Reads S.mode on each call, so time and hearts belong to the mode that is set when the guide
    // asks. Worked out once at loading, they would stay with whatever mode was set then.
    facts: () => {
      const { timeLeft, lives } = newHarvest(S.mode, 1)
      // The points come from the harvest helper, which doesn't look at S.mode. A combo of 1 stands
      // for a first good catch and gives the plain worth of fruit and gold; a combo of 5 stands
      // for the fifth in a row, which the text describes as special.
      return {
        time: timeLeft,
        hearts: lives,
        perfect: prizeOf('harvest2').perfectFrom,
        fruit: harvest('fruit', 1),
        gold: harvest('gold', 1),
        fifth: harvest('fruit', 5),
      }
    },
    de: [
      'Fangt zusammen so viel Obst, wie ihr könnt. Haltet ihr {time} Sekunden durch, habt ihr gewonnen. Sind eure {hearts} Herzen weg, ist Schluss.',
      'Jeder zieht seinen eigenen Korb mit dem Finger nach links und rechts.',
      'Obst bringt {fruit} Punkt, ein Goldstern {gold}. Jeder fünfte gute Fang nacheinander bringt {fifth}. Socken und Bomben kosten ein Herz. Ab {perfect} Punkten war die Runde perfekt.',
      'Das geht nur zu zweit im Internet. Uhr, Punkte und Herzen gehören euch beiden.',
    ],
    en: [
      "Catch as much fruit as you can together. If you hold out for {time} seconds, you win. When your {hearts} hearts are gone, it's over.",
      'Each of you drags a basket left and right with a finger.',
      'Fruit brings {fruit} point, a golden star {gold}. Every fifth good catch in a row brings {fifth}. Socks and bombs cost a heart. With {perfect} points or more, the round was perfect.',
      'This only works for two on the Internet. Clock, points and hearts belong to both of you.',
    ],
  },
  lr2: {
    // The number of rounds is a constant, but the guesses needed come from modeSpec(), which is
    // asked anew on each call. Both numbers stand in the first text, so they have to be from the
    // same rules to make sense together.
    facts: () => ({ rounds: ROUNDS, needed: neededGuesses(modeSpec()) }),
    de: [
      'Ratet abwechselnd, wohin das Tier gleich schaut. Nach {rounds} Runden ist Schluss. Mit {needed} richtigen habt ihr gewonnen.',
      'Bist du dran, tippe auf den Pfeil nach links oder nach rechts.',
      'Beide Handys zeigen dasselbe Tier. Drückt euch gegenseitig die Daumen!',
      'Das geht nur zu zweit im Internet. Wer eingeladen hat, rät zuerst. Danach wechselt ihr euch ab.',
    ],
    en: [
      'Take turns guessing which way the pet will look. After {rounds} rounds it ends. With {needed} right guesses, you win.',
      "When it's your turn, tap the arrow to the left or to the right.",
      'Both phones show the same pet. Keep your fingers crossed for each other!',
      'This only works for two on the Internet. The host guesses first. Then you take turns.',
    ],
  },
  starchain: {
    // Only the mark for a perfect round is a fact here, since the chain has no fixed length or
    // time that the texts could name.
    facts: () => ({ perfect: prizeOf('starchain').perfectFrom }),
    de: [
      'Baut zusammen eine lange Kette aus Tönen. Tippt jemand falsch, ist die Runde vorbei.',
      'Sieh dir die Kette an und tippe sie nach. Danach hängst du einen neuen Stern an.',
      'Sucht euch Sterne aus, die man sich gut merken kann. Die Kette leuchtet auch. Ihr könnt also ohne Ton spielen. Ab {perfect} Tönen war die Runde perfekt.',
      'Das geht nur zu zweit im Internet. Wer eingeladen hat, beginnt. Nach jedem neuen Ton ist der andere dran.',
    ],
    en: [
      'Build a long chain of tones together. If someone taps a wrong one, the round is over.',
      'Watch the chain and tap it back. Then you add a new star.',
      'Pick stars that are easy to remember. The chain lights up, too, so you can play without sound. With {perfect} tones or more, the round was perfect.',
      "This only works for two on the Internet. The host begins. After each new tone, it's the other one's turn.",
    ],
  },
} satisfies Partial<Record<GameId, GameHelp>>
