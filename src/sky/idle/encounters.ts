/*
 * Five short scenes in which the pet meets something outside or at home: a scent, a water surface,
 * the view from a window, the first raindrops, and drying off indoors. Each scene has a start,
 * which sets off speech, looks, sounds and signs once, and a frame, which turns the progress k
 * into a transform for the rig. Steps that come later go through after with the data given to
 * start. The scenes are out of reach until install has copied them into the shared defs; the texts
 * stand beside the scene that uses them.
 */
import type { SpeechLines } from '../../art/species-lines'
import { sfx } from '../../audio/sound'
import { own } from '../../core/numbers'
import { draw, pick } from '../../core/random'
import { type Pair, tx } from '../../core/texts'
import { setTransient, squish } from '../../shell/speech-bubble'
import { type WeatherKind, weatherKind } from '../weather'
import { inLanguage } from './lines'
import { defs, rigExtra, type Scene, say } from './scenes'
import { after, lookAt, sign } from './signs'
import { sneezeS } from './sounds'

const { sin, min, PI } = Math

/** Comes and goes gently within a scene. */
const swell = (k: number) => min(1, sin(PI * k) * 2.2)

/** The pet bows forward, in the direction in which it looks. */
const bow = (angle: number) => rigExtra(`rotate(${angle.toFixed(2)} 100 190)`)

/**
 * The order matters: sniff takes the third line of either language as the one that ends in a
 * sneeze. A new line can go behind it, but not in front of it.
 */
const SCENTS = {
  de: ['*schnupper* Mmmh… riecht nach Honig.', '*schnupper* Hallo, du Hübsche!', '*schnupper* …Ha… haaa…'],
  en: ['*sniff* Mmm… smells like honey.', '*sniff* Hello, you pretty thing!', '*sniff* …Ah… aaah…'],
} satisfies SpeechLines

const sniff: Scene = {
  dur: 4200,
  start(_pet, _species, data) {
    const lines = inLanguage(SCENTS)
    // The line is picked even when it stays unsaid, because it also decides between the happy face
    // and the sneeze. In about three of ten runs the pet acts without speaking.
    const line = pick(lines)
    if (draw() < 0.7) say(line)
    // The comparison is by text, so lines must be the same list that pick drew from. With three
    // lines a sneeze follows only from the last one, and the happy face is left out then.
    if (line !== lines[2]) setTransient('happy', 4000)
    else
      after(data, 2300, () => {
        sneezeS()
        squish()
        sign(['fxpuff'], 0.5, 0.55)
      })
  },
  // The bow wavers between 6.6 and 11.4 degrees, about five times while k runs from 0 to 1.
  // Multiplying by swell takes the angle to zero at both ends, so the pet doesn't jerk in or out;
  // swell is at its full 1 from about k = 0.15 to 0.85.
  frame: k => bow(swell(k) * (9 + 2.4 * sin(34 * k))),
}

const MIRRORS = {
  de: [
    'Da wohnt jemand im Wasser. Er sieht nett aus!',
    'Blubb? …Keiner da.',
    'Ganz schön tief. Mindestens eine Pfote!',
  ],
  en: [
    'Someone lives in the water. Looks friendly!',
    'Blub? …Nobody home.',
    'Pretty deep. At least one paw!',
  ],
} satisfies SpeechLines

const peer: Scene = {
  dur: 4600,
  start(_pet, _species, data) {
    if (draw() < 0.7) say(pick(inLanguage(MIRRORS)))
    // The splash comes whether or not a line was said.
    after(data, 1600, () => sign(['fxsplash'], 0.8, 0.9))
  },
  // A steady lean: at k = 0.1 swell is about 0.68, which gives some 8 degrees, and from about 0.15
  // to 0.85 it stays at 12.
  frame: k => bow(swell(k) * 12),
}

/**
 * Partial on purpose of the lookup in lookOut: a kind of weather without an entry here gets the
 * line in USUALLY.
 */
const OUTSIDE: Partial<Record<WeatherKind, Pair>> = {
  rain: {
    de: 'Die Tropfen machen ein Wettrennen. Ich bin für den dicken!',
    en: "The drops are racing. I'm rooting for the fat one!",
  },
  storm: { de: 'Drinnen ist Gewitter viel gemütlicher.', en: 'Storms are much cozier from in here.' },
  snow: { de: 'Alles weiß! Wer hat da so viel Mehl verloren?', en: 'All white! Who spilled so much flour?' },
  fog: {
    de: 'Das Fenster ist kaputt. Man sieht ja gar nichts!',
    en: "The window is broken. I can't see a thing!",
  },
  rainbow: { de: 'Ein Regenbogen! Schnell, guck auch!', en: 'A rainbow! Quick, look, too!' },
  starsky: { de: 'Gute Nacht, ihr Sterne da draußen.', en: 'Good night, you stars out there.' },
}
const USUALLY = {
  de: 'Ob da draußen wohl jemand zurückguckt?',
  en: 'I wonder if someone out there is looking back.',
}

/** At the window of its house. */
const lookOut: Scene = {
  dur: 4600,
  start() {
    lookAt(0.3, 0.1, 1000)
    say(tx(OUTSIDE[weatherKind()] ?? USUALLY))
  },
  // The pet rises by up to 5 units, since negative y is up, and sways by at most 2 degrees. At k =
  // 0.5 that is translate(0 -5.00) and rotate(-1.96 100 190). The translation stands first, so the
  // pivot of the rotation moves up with the pet.
  frame: k =>
    rigExtra(
      `translate(0 ${(-5 * swell(k)).toFixed(2)}) rotate(${(2 * swell(k) * sin(9 * k)).toFixed(2)} 100 190)`,
    ),
}

/**
 * Keyed by plain strings, so the compiler doesn't notice a species that is absent or misspelled.
 */
const FIRST_DROPS: Readonly<Record<string, Pair>> = {
  mopsi: { de: 'Huch! Meine Backen werden nass!', en: 'Oh! My cheeks are getting wet!' },
  flauschi: { de: 'Schwester, du tropfst!', en: "Sister, you're dripping!" },
  grummel: { de: 'Grmpf. Nass. Typisch.', en: 'Grmph. Wet. Typical.' },
  zahni: { de: 'Nein! Mein Feuer! …Ich hatte eh noch keins.', en: 'No! My fire! …I had none yet anyway.' },
  glibbi: { de: 'Juhu, von oben kommt Blubb!', en: 'Yay, blub from above!' },
  wuschel: { de: 'Ich hab ihn kommen hören! Auf der Nase!', en: 'I heard it coming! On my nose!' },
  boo: { de: 'Iiih! Es regnet durch mich durch!', en: "Eek! It's raining right through me!" },
  kraxx: { de: 'Kchhh! Der Boden tropft!', en: 'Kchhh! The ground is dripping!' },
  funki: { de: 'Oh! Sternschnuppen aus Wasser!', en: 'Oh! Shooting stars made of water!' },
  luni: { de: 'Schuhu. Ich wusste es. Seit gestern.', en: 'Hoo-hoo. I knew it. Since yesterday.' },
  vulki: { de: 'ZISCH! Schnell weg hier!', en: 'HISS! Quick, away from here!' },
  prisma: { de: 'Regen! Daraus mache ich Regenbögen!', en: 'Rain! I make rainbows out of that!' },
  nyx: { de: 'Wer wagt es, mich nass zu machen?!', en: 'Who dares to make me wet?!' },
  quarzi: { de: 'Kling… der erste Tropfen.', en: 'Chime… the first drop.' },
  schlupfi: { de: 'Ein Loch im Himmel! Ich war das nicht!', en: "A hole in the sky! It wasn't me!" },
  donni: { de: 'Ah. Endlich mein Wetter.', en: 'Ah. My kind of weather at last.' },
  traumi: { de: 'Oh… der Himmel träumt vom Meer~', en: 'Oh… the sky is dreaming of the sea~' },
}

/** The first drops of a shower: a start, and a look up. */
const firstDrops: Scene = {
  dur: 3600,
  start({ species }) {
    setTransient('surprised', 2600)
    squish()
    sign(['fxsplash'], 0.5, 0.1)
    lookAt(0.5, 0.05)
    const line = own(FIRST_DROPS, species)
    // A species without a line still starts, splashes and looks up; it just says nothing.
    if (line) say(tx(line))
  },
  frame(k) {
    // The whole jump fits into the first ninth of the scene: 13 units up at k = 1/18, down again
    // at k = 1/9. From then on min holds the value at 1, where the sine is practically zero, and
    // the pet stays on the ground.
    const start = min(1, k * 9)
    rigExtra(`translate(0 ${(-13 * sin(PI * start)).toFixed(2)})`)
  },
}

const DRY = {
  de: [
    'Brrr! So. Jetzt ist das Zimmer nass.',
    'Schüttel, schüttel! Wieder flauschig!',
    'Puh. Drinnen regnet es viel weniger.',
  ],
  en: [
    'Brrr! There. Now the room is wet.',
    'Shake, shake! Fluffy again!',
    'Phew. It rains much less in here.',
  ],
} satisfies SpeechLines

/** Who comes in from the rain shakes the water out. */
const shakeOff: Scene = {
  dur: 3400,
  start(_pet, _species, data) {
    sfx('whoosh')
    // Nine splashes, at 0, 130 and so on up to 1040. The line below waits until 1300, so it comes
    // after the last of them.
    for (let i = 0; i < 9; i++) after(data, 130 * i, () => sign(['fxsplash'], [-0.1, 1.1], [0.1, 0.7]))
    after(data, 1300, () => say(pick(inLanguage(DRY))))
  },
  frame(k) {
    // The strength of the shaking grows to 1 at k = 0.2 and is back at zero at k = 0.4, so the
    // switch to the constant 0 makes no visible jump.
    const shaking = k < 0.4 ? sin((k / 0.4) * PI) : 0
    // The fast sine makes between nine and ten full swings before k = 0.4, none wider than 11
    // degrees.
    rigExtra(`rotate(${(11 * shaking * sin(150 * k)).toFixed(2)} 100 170)`)
  },
}

/**
 * The shorthand makes the constants' names the keys in defs, so renaming a scene here also changes
 * the name by which it is found. An entry that already has one of these keys is replaced.
 */
export function install(): void {
  Object.assign(defs, { sniff, peer, lookOut, firstDrops, shakeOff })
}
