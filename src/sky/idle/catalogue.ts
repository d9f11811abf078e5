/*
 * Holds the little scenes the pet plays when left to itself, from humming to digging for treasure,
 * and enters them in the shared `defs` by name. Most are a `Row` of data that `scene` turns into a
 * start and, where there is movement, a frame; the butterfly, the storm and the digging are
 * written out because they carry something from start to frame or end. What a scene must remember
 * for itself travels in its `SceneData`. A frame gets `k`, the share of the scene's time that has
 * passed, and moves the pet's drawing by it.
 */
import type { SpeechLines } from '../../art/species-lines'
import type { EffectId } from '../../audio/effects'
import { sfx, voice } from '../../audio/sound'
import { gait } from '../../care/home/gait'
import { chronoOf, petNight } from '../../care/rules/daytime'
import { addBond, addCoins } from '../../care/rules/purse'
import { $, h } from '../../core/dom'
import { cutFilm } from '../../core/film'
import { clamp, lerp } from '../../core/numbers'
import { draw, pick, ri, rnd } from '../../core/random'
import { LANG } from '../../core/texts'
import { now } from '../../core/time'
import { atRest } from '../../shell/home-refresh'
import { type Emotion, moment } from '../../shell/moment'
import { burst } from '../../shell/particles'
import { bubble, setTransient, squish } from '../../shell/speech-bubble'
import { vib } from '../../shell/vibration'
import type { PetRecord } from '../../state/records'
import { curA } from '../../world/model/world-state'
import { SUN } from '../sun'
import { weatherKind } from '../weather'
import { askYou } from './asking'
import { inLanguage, type POOL, pickPool, TALK2 } from './lines'
import { countFind, findsToday, MOST_FINDS } from './memory'
import { defs, petPoint, rigExtra, type Scene, type SceneData, say } from './scenes'
import { after, every, lookAt, type Share, sign } from './signs'
import { digS, melody, sneezeS, yawn } from './sounds'
import { quirk } from './tricks'
import './catalogue.css'

const { sin, abs, PI, min } = Math

/**
 * In degrees, clockwise for positive angles, about a point given in the drawing's own units and
 * not in pixels of the page.
 */
const turn = (angle: number, x: number, y: number) => rigExtra(`rotate(${angle.toFixed(2)} ${x} ${y})`)
const shift = (x: number, y: number) => rigExtra(`translate(${x.toFixed(2)} ${y.toFixed(2)})`)

/** Most scenes are one row: what is said and shown, what rises again and again, and what it does the pet good. */
interface Row {
  /**
   * In milliseconds, like all times in a row. The feeling, the signs and the delays in `also` are
   * timed on their own, so they have to be fitted to this by hand.
   */
  dur: number
  /** One of these lines, or all of them one after another. */
  line?: SpeechLines
  /**
   * The whole list is handed over to be said, whereas `line` draws one entry of it.
   */
  talk?: SpeechLines
  feels?: [emotion: Emotion, ms: number]
  /** How often, which signs, and where on the pet. */
  signs?: [ms: number, names: readonly string[], x: Share, y: Share]
  /** A sound with each sign. */
  heard?: EffectId
  /**
   * Points added to the pet's joy at the start, not at the end; the sum stops at 100, so 97 and 8
   * make 100.
   */
  joy?: number
  bond?: number
  /**
   * Comes last in the start, so a feeling or a line set here follows those of the row. It is also
   * the place for all that depends on the pet, since a row is fixed when the catalogue is built.
   */
  also?: (pet: PetRecord, data: SceneData) => void
  /**
   * Called with `k` from 0 to 1. Most movements are sines that are back at zero at both ends, so
   * the pet neither jumps into the scene nor out of it.
   */
  move?: (k: number) => void
}

const scene = ({ dur, line, talk, feels, signs, heard, joy = 0, bond, also, move }: Row): Scene => ({
  dur,
  start(pet, _species, data) {
    if (feels) setTransient(...feels)
    if (line) say(pick(inLanguage(line)))
    if (talk) say(inLanguage(talk))
    if (signs) {
      const [ms, names, x, y] = signs
      every(data, ms, () => {
        sign(names, x, y)
        if (heard) sfx(heard)
      })
    }
    if (joy) pet.joy = min(100, pet.joy + joy)
    if (bond) addBond(pet, bond)
    also?.(pet, data)
  },
  frame: move && (k => move(k)),
})

/** What the pet has on its mind, by hour and weather. */
function poolNow(pet: PetRecord): keyof typeof POOL {
  // Later checks overrule earlier ones, and each draws its own chance. On a rainy morning this
  // gives rain in half of the cases, and the morning and idle lines in a quarter each.
  const { phase } = SUN.upd()
  const weather = weatherKind()
  let pool: keyof typeof POOL = 'idle'
  if (phase === 'dawn' || phase === 'morning') pool = draw() < 0.5 ? 'morning' : pool
  else if (petNight(pet) && draw() < 0.6) pool = 'night'
  if (weather === 'rain' && draw() < 0.5) pool = 'rain'
  if (weather === 'sun' && draw() < 0.25) pool = 'sun'
  return pool
}

const GRUMBLES = {
  de: ['Hmpf. Alles muss man selber grummeln.', 'Grmbl. Frag nicht. …Doch, frag!'],
  en: ['Hmph. One has to do all the grumbling oneself.', "Grmbl. Don't ask. …Actually, do!"],
}
const GRUMBLES_AT = {
  house: {
    de: ['Dieser Teppich! Liegt einfach nur rum!', 'Das Kissen hat mich komisch angeguckt.'],
    en: ['That carpet! Just lying around!', 'That pillow looked at me funny.'],
  },
  outside: {
    de: ['He, Kiesel! Ja, du! Weg da!', 'Das Gänseblümchen hat mich komisch angeguckt.'],
    en: ['Hey, pebble! Yes, you! Out of my way!', 'That daisy looked at me funny.'],
  },
}

const BUTTERFLY =
  '<svg viewBox="0 0 40 40"><g class="wing"><ellipse cx="11" cy="14" rx="10" ry="9" fill="#FFA9C6"/><ellipse cx="13" cy="27" rx="7" ry="7" fill="#FF8FB4"/></g><g class="wing"><ellipse cx="29" cy="14" rx="10" ry="9" fill="#FFA9C6"/><ellipse cx="27" cy="27" rx="7" ry="7" fill="#FF8FB4"/></g><rect x="18.4" y="9" width="3.2" height="22" rx="1.6" fill="#4A3440"/></svg>'

/** A butterfly flies across the scene, and the pet can't take its eyes off it. */
const butterfly: Scene = {
  dur: 7000,
  // The flight is settled here in shares of the stage, from its left part to its right. The stage
  // is measured once, so the frames needn't ask for the layout again; a stage that changes its
  // size meanwhile is not noticed.
  start(_pet, _species, data) {
    const guest = h('div', { id: 'scene-butterfly' }, BUTTERFLY)
    $('#stage')?.append(guest)
    data.box = guest
    data.hasProps = true
    const box = atRest(() => $('#stage')!.getBoundingClientRect())
    data.lot = { box, from: [rnd(0.1, 0.3), rnd(0.3, 0.5)], to: [rnd(0.6, 0.9), rnd(0.25, 0.55)] }
    say(
      pick(
        inLanguage({
          de: ['Ein Flatter-Ding! Warte auf mich!', 'Oh! Darf ich mitfliegen?'],
          en: ['A flutter thing! Wait for me!', 'Oh! May I fly along?'],
        }),
      ),
    )
    setTransient('excited', 6500)
  },
  frame(k, { box: guest, lot }) {
    const { box, from, to } = lot as { box: DOMRect; from: number[]; to: number[] }
    // Three and a half waves, 6 percent of the stage to either side, and none at the start and the
    // end.
    const sway = 0.06 * sin(7 * PI * k)
    const x = (lerp(from[0], to[0], k) + sway) * box.width
    // The height follows half a wave: it reaches `to` in the middle of the flight and is back at
    // `from` when the scene ends. From 0.4 to 0.3 it is, sway aside, 0.3 at k = 0.5 and 0.4 again
    // at k = 1.
    const y = (lerp(from[1], to[1], sin(PI * k)) + sway / 2) * box.height
    guest!.style.transform = `translate(${(x - 17).toFixed(1)}px, ${y.toFixed(1)}px) rotate(${(16 * sin(80 * k)).toFixed(1)}deg)`
    // The butterfly stands in for the player's finger, renewed in every frame. A touch is in page
    // coordinates, hence the stage's own corner is added, which the transform above does without.
    moment.lastTouch = { x: box.left + x, y: box.top + y, t: now() }
    // The pet leans after it, by 20 units at most, and gently at first: with the butterfly at 0.8
    // of the width the lean is 12, but at k = 0.25 half of that, 6. The sign of `facing` turns the
    // direction round for a pet that looks the other way.
    shift(clamp((x / box.width - 0.5) * 40, -20, 20) * min(1, 2 * k) * Math.sign(gait.facing), 0)
  },
  end: ({ box }) => box?.remove(),
}

/** Thunder: who is wild roars back, the others want to be held. */
const stormReact: Scene = {
  dur: 4600,
  start({ species }, { wild }, data) {
    const brave = wild && species !== 'grummel'
    // `lot` is a free slot whose meaning each scene sets for itself: here the temper, in the
    // butterfly's scene the flight, in the digging whether there is a treasure. Whoever reads it
    // must belong to the same scene.
    data.lot = brave
    setTransient(brave ? 'angry' : 'cry', 4400)
    say(pickPool(brave ? 'storm_brave' : 'storm_scared')!)
    if (brave) voice(species, 'sad')
  },
  frame(k, { lot: brave }) {
    // Four hops of 6 units; the minus lifts, because y grows downwards in the drawing.
    if (brave) shift(0, -6 * abs(sin(4 * PI * k)))
    else {
      // Trembling: fifteen quick swings in 4.6 seconds, while the pet is drawn a little smaller.
      turn(2.2 * sin(30 * PI * k), 100, 160)
      rigExtra('translate(3 5) scale(0.97)')
    }
  },
}

const dig: Scene = {
  dur: 5200,
  start(_pet, _species, data) {
    digS()
    say(inLanguage({ de: ['Hier hab ich doch was vergraben!'], en: ['I know I buried something here!'] })[0])
    every(data, 500, () => sign(['fxpuff', 'star'], [0.35, 0.65], 0.95))
    // Luck is decided before the digging begins: three times in ten, and not at all once the day's
    // finds are used up. The end then pays out what was decided here.
    data.lot = draw() < 0.3 && findsToday() < MOST_FINDS
  },
  frame(k) {
    // The last quarter, from 3.9 seconds on, it stands still before the result is told.
    if (k >= 0.75) return
    shift(0, 4 * abs(sin(40 * k)))
    turn(3 * sin(40 * k), 100, 180)
  },
  end({ lot: found }) {
    if (!found) {
      bubble(LANG === 'en' ? '…just crumbs. Hmpf.' : '…nur Krümel. Hmpf.')
      return
    }
    // Counts towards the day's limit that the start of the next digging asks for. Digging up
    // crumbs returns above and uses up none of it.
    countFind()
    const coins = ri(2, 5)
    addCoins(coins)
    sfx('coin')
    const { x, y } = petPoint(0.5, 0.5)
    burst(x, y, '#FFD97D', 12)
    bubble(LANG === 'en' ? `Treasure! +${coins} coins!` : `Ein Schatz! +${coins} Münzen!`)
  },
}

const HEAD: Share = [0.2, 0.8]

/**
 * The keys are the names by which scenes are started: an answer to a question starts 'sing' from
 * here. Whoever renames one has to look for its callers as well.
 */
const CATALOGUE: Readonly<Record<string, Scene>> = {
  monolog: scene({ dur: 3200, also: pet => say(pickPool(poolNow(pet))!) }),
  babble: scene({ dur: 3000, also: () => say(pickPool('baby')!, 0, 'happy') }),
  convo: scene({
    dur: 8600,
    // A species without talks of its own says nothing here, and the scene still takes its time.
    // Asking for an own property keeps out names that every object inherits.
    also({ species }) {
      const talks = Object.hasOwn(TALK2, species) && TALK2[species][LANG]
      if (talks) say(pick(talks))
    },
  }),
  dance: scene({
    dur: 5200,
    feels: ['excited', 5200],
    signs: [650, ['fxnote'], HEAD, 0.15],
    also: melody,
    // Five full swings of 10 degrees to each side, upright again at the end.
    move: k => turn(10 * sin(10 * PI * k), 100, 150),
  }),
  sing: scene({
    dur: 4600,
    line: { de: ['♪ La la lu~ la la liii~ ♫'], en: ['♪ La la lu~ la la liii~ ♫'] },
    feels: ['happy', 4600],
    signs: [800, ['fxnote'], [0.66, 0.78], 0.2],
    also: melody,
    move: k => turn(4 * sin(6 * PI * k), 100, 150),
  }),
  laugh: scene({
    dur: 3200,
    line: {
      de: [
        'Hihihi! Mir ist was Lustiges eingefallen!',
        'Hahaha! Mein Bauch wackelt!',
        'Prust! …Pardon. Hihi!',
      ],
      en: [
        'Hee hee! I just thought of something funny!',
        'Hahaha! My tummy is wobbling!',
        'Pfft! …Pardon me. Hee hee!',
      ],
    },
    feels: ['laugh', 3000],
    also: () => sfx('giggle'),
    move: k => shift(0, -5 * abs(sin(8 * PI * k))),
  }),
  grumble: scene({
    dur: 4200,
    feels: ['angry', 4000],
    signs: [1100, ['fxanger'], 0.78, 0.12],
    // The general grumbles and those for the place go into one pot, two of each, so neither kind
    // is favoured. Everywhere but in 'innen' counts as outside.
    also({ species }) {
      const here = GRUMBLES_AT[curA() === 'innen' ? 'house' : 'outside']
      say(pick([...inLanguage(GRUMBLES), ...inLanguage(here)]))
      voice(species, 'sad')
    },
    move: k => shift(2.5 * sin(14 * PI * k), 0),
  }),
  sneeze: scene({
    dur: 2600,
    line: { de: ['Ha… haa… haaa…'], en: ['Ah… aah… aaah…'] },
    // The words draw breath at once; the sneeze itself follows after 1.4 seconds, with sound,
    // vibration, puff and squeeze in one moment, and leaves 1.2 seconds to recover.
    also: (_, data) =>
      after(data, 1400, () => {
        sneezeS()
        vib(30)
        sign(['fxpuff'], 0.5, 0.55)
        squish()
      }),
  }),
  stretch: scene({
    dur: 3400,
    line: {
      de: ['Uaaah… einmal ganz laaang machen.', 'Streeecken! Knack. Ah, besser.'],
      en: ['Yaaawn… making myself very looong.', 'Streeetch! Crack. Ah, better.'],
    },
    feels: ['sleepy', 3400],
    also: yawn,
    // The stretch is over after five eighths of the time, with its peak of 1.12 at k = 0.3125.
    // Scaling works from the top of the drawing, so the shift has to hold the height 196 in place:
    // there 196 × 1.12 = 219.52, less 23.52, is 196 again. Without it the pet would sink into the
    // ground.
    move(k) {
      const s = 1 + 0.12 * sin(PI * min(1.6 * k, 1))
      rigExtra(`translate(0 ${(196 * (1 - s)).toFixed(2)}) scale(1 ${s.toFixed(3)})`)
    },
  }),
  butterfly,
  clouds: scene({
    dur: 4600,
    line: {
      de: [
        'Die Wolke da sieht aus wie ein Keks!',
        'Guck, ein Wolken-Hase! Jetzt ist es ein Schuh.',
        'Ob man da oben weich schläft?',
      ],
      en: [
        'That cloud looks like a cookie!',
        "Look, a cloud bunny! Now it's a shoe.",
        "Do you think it's soft to sleep up there?",
      ],
    },
    also: () => lookAt(0.5, 0.1, 4000),
  }),
  puddle: scene({
    dur: 4200,
    line: {
      de: ['Pfütze! Platsch!', 'Je nasser, desto platsch!'],
      en: ['Puddle! Splash!', 'The wetter, the splashier!'],
    },
    feels: ['excited', 4200],
    signs: [900, ['fxsplash'], [0.3, 0.7], 0.92],
    heard: 'jump',
    // Six jumps of 0.7 seconds each. The splashes come every 0.9 seconds and so don't keep step
    // with them.
    move: k => shift(0, -10 * abs(sin(6 * PI * k))),
  }),
  stormReact,
  roll: scene({
    dur: 3400,
    line: { de: ['Achtung! Roll-Angriff!'], en: ['Watch out! Roll attack!'] },
    // Sounds as the turn begins. That takes the first 85 percent of the time, so at k = 0.425 the
    // pet is upside down: 360 × 0.425 / 0.85 = 180 degrees.
    also: () => sfx('whoosh'),
    // Having rolled all the way round it stands: the browser must not turn it back
    move: k => (k < 0.85 ? turn((360 * k) / 0.85, 100, 150) : cutFilm()),
  }),
  dig,
  mirror: scene({
    dur: 7800,
    talk: {
      de: ['Oh! Wer guckt denn da so freundlich?', 'Du bist ja niedlich!', 'Was? Ich auch? Ach, du!'],
      en: ["Oh! Who's that friendly face?", "You're so cute!", 'What? Me too? Oh, you!'],
    },
  }),
  watch: scene({
    dur: 3600,
    line: {
      de: ['Ich seh dich!', 'Na, alles gut bei dir?', 'Ich winke dir. Mit dem Ohr. Siehst du?'],
      en: ['I can see you!', 'Hey, you doing okay?', "I'm waving at you. With my ear. See?"],
    },
    feels: ['happy', 3400],
    also: () => lookAt(0.5, 0.45, 3400),
  }),
  nap: scene({
    dur: 6000,
    line: { de: ['Ich ruhe nur kurz die Augen aus…'], en: ["I'm just resting my eyes…"] },
    feels: ['sleeping', 5600],
    // Sleepiness takes over 200 ms before the sleeping feeling would run out, and lasts a second
    // beyond the scene: the pet wakes drowsy, not wide awake.
    also(_, data) {
      sfx('snore')
      after(data, 5400, () => setTransient('sleepy', 1600))
    },
  }),
  walkabout: scene({
    dur: 6400,
    line: {
      de: ['Ich dreh mal eine kleine Runde.', 'Mal sehen, was es Neues gibt!'],
      en: ["I'll go for a little stroll.", "Let's see what's new!"],
    },
  }),
  quirk,
  askYou,
  sunbathe: scene({
    dur: 9000,
    talk: {
      de: ['Ahh… Sonne auf dem Bauch.', 'Sag mir, wenn ich gar bin.'],
      en: ['Ahh… sun on my tummy.', "Tell me when I'm done."],
    },
    feels: ['happy', 9000],
    signs: [1400, ['sun', 'fxsparkle', '~'], [0.3, 0.7], 0.1],
    joy: 3,
  }),
  snowplay: scene({
    dur: 11_000,
    talk: {
      de: [
        'Schneeflocken! Ich fange sie mit der Zunge!',
        'Hab eine! …Jetzt ist sie Wasser.',
        'Egal, es kommen noch ganz viele!',
      ],
      en: [
        "Snowflakes! I'll catch them with my tongue!",
        "Got one! …Now it's water.",
        'Never mind, there are lots more!',
      ],
    },
    feels: ['excited', 10_000],
    signs: [520, ['fxsnow'], HEAD, [0.05, 0.4]],
    joy: 6,
    bond: 1,
    // Not given as `heard`, which would sound with each flake, about every half second; the jumps
    // have a slower beat of their own.
    also: (_, data) => every(data, 1600, () => sfx('jump')),
  }),
  stargaze: scene({
    dur: 12_000,
    talk: {
      de: ['Oh… so viele Sterne.', 'Der da zwinkert. Hast du gesehen?', 'Den schenke ich dir.'],
      en: ['Oh… so many stars.', 'That one winked. Did you see?', "I'm giving it to you."],
    },
    feels: ['happy', 12_000],
    signs: [900, ['star'], [0.15, 0.85], [0.02, 0.25]],
    bond: 2,
  }),
  fogwonder: scene({
    dur: 10_000,
    talk: {
      de: ['Huch! Wo ist denn die Welt hin?', 'Gerade war sie noch da…', 'Zum Glück bist du noch da.'],
      en: ['Oh! Where did the world go?', 'It was here a moment ago…', "Good thing you're still here."],
    },
    feels: ['surprised', 5000],
    signs: [1500, ['?'], [0.3, 0.7], 0.12],
  }),
  windchase: scene({
    dur: 9500,
    talk: {
      de: ['Ein Blatt! Das hol ich mir!', 'Fast! …Es ist schneller als ich.'],
      en: ["A leaf! I'll catch it!", "Almost! …It's faster than me."],
    },
    feels: ['excited', 9000],
    signs: [1100, ['fxleaf1', 'fxleaf2'], HEAD, [0.1, 0.5]],
    heard: 'whoosh',
    joy: 4,
  }),
  rainbowjoy: scene({
    dur: 10_000,
    talk: {
      de: [
        'Ein Regenbogen! EIN REGENBOGEN!',
        'Rot, gelb, grün… und meine Lieblingsfarbe: alle!',
        'Wir müssen uns was wünschen, du und ich!',
      ],
      en: [
        'A rainbow! A RAINBOW!',
        'Red, yellow, green… and my favorite color: all of them!',
        'We must make a wish, you and I!',
      ],
    },
    feels: ['excited', 10_000],
    signs: [700, ['fxrainbow', 'fxsparkle', 'heart'], HEAD, [0.05, 0.45]],
    joy: 8,
    bond: 2,
  }),
  sunsetwatch: scene({
    dur: 11_000,
    talk: {
      de: [
        'Schau, der Himmel ist aus Gold.',
        'Bleibst du kurz bei mir?',
        'So ein Abend ist zu zweit am schönsten.',
      ],
      en: [
        'Look, the sky is made of gold.',
        'Will you stay a moment?',
        'An evening like this is best for two.',
      ],
    },
    feels: ['happy', 11_000],
    signs: [1200, ['fxsparkle', 'fxsunset'], [0.25, 0.75], [0.05, 0.3]],
    bond: 3,
  }),
  morningstretch: scene({
    dur: 8000,
    // Feeling, sign and words all hang on whether the pet is a night owl, so the row itself
    // carries none of them. An owl gets the grumpy morning, every other pet the cheerful one.
    also(pet, data) {
      const owl = chronoOf(pet) === 'night'
      setTransient(owl ? 'sad' : 'happy', 8000)
      every(data, 1500, () => sign([owl ? 'fxzzz' : 'sun'], 0.7, 0.15))
      say(
        inLanguage(
          owl
            ? {
                de: ['Wer hat den Morgen so früh gemacht?', 'Noch fünf Minuten. Oder sechs.'],
                en: ['Who made the morning so early?', 'Five more minutes. Or six.'],
              }
            : {
                de: ['Guten Morgen, Welt! Guten Morgen, Gras!', 'Und das Beste: Du bist auch schon da!'],
                en: ['Good morning, world! Good morning, grass!', "And the best part: you're here, too!"],
              },
        ),
      )
    },
  }),
  oldtale: scene({ dur: 5200, feels: ['happy', 5000], also: () => say(pickPool('senior')!) }),
}

/**
 * Scenes of the same name already in `defs` are replaced. This has to run before one of these is
 * started by its name.
 */
export function install(): void {
  Object.assign(defs, CATALOGUE)
}
