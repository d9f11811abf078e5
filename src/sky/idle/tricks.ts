/*
 * Lets each species perform its own trick as one scene, `quirk`. TRICKS says what a species speaks
 * and which motion, look, signs or extra effect go with it. The start of the scene looks up the
 * entry, sets everything off and keeps the name of the motion in the scene's data; each picture
 * then reads that name and moves the body, and the end undoes what would otherwise stay.
 */
import type { SpeechLines } from '../../art/species-lines'
import { sfx } from '../../audio/sound'
import { $ } from '../../core/dom'
import { own } from '../../core/numbers'
import { tx } from '../../core/texts'
import type { Emotion } from '../../shell/moment'
import { confetti } from '../../shell/particles'
import { bubble, setTransient } from '../../shell/speech-bubble'
import { inLanguage, pickPool } from './lines'
import { petPoint, rigExtra, type Scene, type SceneData, say } from './scenes'
import { after, every, lookAt, type Share, sign } from './signs'
import { digS } from './sounds'

const { sin, cos, abs, PI } = Math

/** What the body does in a trick; `k` runs from 0 to 1. */
const MOTIONS = {
  // Up and down once: 16 units high at k = 0.5, and back on the ground at both ends.
  float: k => rigExtra(`translate(0 ${-16 * sin(PI * k)})`),
  stomp(k) {
    // For the rest of the scene it stands still. Nothing has to be reset, since the transform is
    // cleared before every picture.
    if (k >= 0.7) return
    // Pressed together by up to 6 percent at the height of each stomp.
    const press = 1 - 0.06 * abs(sin(25 * k))
    // Scaling works from the top edge, so the shift by 196 * (1 - press) keeps the line at 196 in
    // place. At press = 0.94 that is 11.76 down, less the 6 of the hop.
    rigExtra(`translate(0 ${-6 * abs(sin(25 * k)) + 196 * (1 - press)}) scale(1 ${press})`)
  },
  wobble(k) {
    const [sx, sy] = [1 + 0.05 * sin(30 * k), 1 - 0.05 * sin(30 * k)]
    // Keeps the point (100, 196) fixed while the body gets wider and flatter in turn: with 1.05
    // and 0.95 the shift is -5 and 9.8.
    rigExtra(`translate(${100 * (1 - sx)} ${196 * (1 - sy)}) scale(${sx} ${sy})`)
  },
  // Fades twice: full at k = 0, 0.5 and 1, down to 0.25 at k = 0.25 and 0.75.
  ghost: k => fade(0.25 + 0.75 * abs(cos(2 * PI * k))),
  flip(k) {
    // Turns over in the first fifth, stays upside down, and turns back in the last fifth. At k =
    // 0.1 it is halfway, at 90 degrees.
    const angle = k < 0.2 ? k / 0.2 : k > 0.8 ? (1 - k) / 0.2 : 1
    rigExtra(`rotate(${180 * angle} 100 120)`)
  },
} satisfies Record<string, (k: number) => void>

/**
 * Writes to the element itself, not to the transform that is cleared for each picture, so the
 * value stays until it is taken back. An empty string removes it.
 */
const fade = (opacity: number | '') => {
  $('#petwrap')!.style.opacity = String(opacity)
}

interface Trick {
  says: SpeechLines
  motion?: keyof typeof MOTIONS
  emotion?: [Emotion, ms: number]
  /** Signs that rise again and again, and from where. */
  signs?: [names: readonly string[], ms: number, x: Share, y: Share]
  /**
   * Runs once at the start. Delayed steps should go through `after` or `every` with this data, so
   * that they end with the scene.
   */
  also?: (data: SceneData) => void
}

const ONLY_CONFETTI = {
  de: '…Wieder Konfetti. Aber gut gezielt!',
  en: '…Confetti again. But well aimed!',
}

const glitter = () => sfx('sparkle')

/** What each species can do that others can't. */
const TRICKS: Readonly<Record<string, Trick>> = {
  mopsi: {
    says: {
      de: ['Mmmh… ich träume von Keksen.', 'Runde Kekse. Große Kekse.', 'Und alle heißen wie ich!'],
      en: ["Mmm… I'm dreaming of cookies.", 'Round cookies. Big cookies.', "And they're all named after me!"],
    },
    emotion: ['happy', 5000],
  },
  flauschi: {
    says: { de: ['Schwebe-Übung! Bloß nicht pusten~'], en: ["Floating practice! Please don't blow~"] },
    motion: 'float',
  },
  grummel: {
    says: {
      de: ['Stampf-Training. Grmpf.', 'STAMPF!', 'Der Boden hat aufgegeben.'],
      en: ['Stomping practice. Grmph.', 'STOMP!', 'The ground has surrendered.'],
    },
    motion: 'stomp',
    also: digS,
  },
  zahni: {
    says: {
      de: ['Alle zurücktreten! Feuer-Übung!', 'Haaaaa… PFFFT!'],
      en: ['Everyone stand back! Fire practice!', 'Haaaaa… PFFFT!'],
    },
    // The confetti comes after 2.6 seconds and the remark at 4.1, both within the 5.2 of the
    // scene. Both timers belong to its data, so a cancelled trick stays quiet.
    also: data =>
      after(data, 2600, () => {
        // Measured only now, so that the confetti starts where the pet is at this moment.
        const { x, y } = petPoint(0.5, 0.35)
        confetti(24, x, y)
        glitter()
        after(data, 1500, () => bubble(tx(ONLY_CONFETTI)))
      }),
  },
  glibbi: {
    says: { de: ['Wabbel-wabbel-wobbel-wubb!'], en: ['Wabbel-wabbel-wobbel-wubb!'] },
    motion: 'wobble',
  },
  wuschel: {
    says: {
      de: ['Halt! Ich höre etwas!', 'Es kommt näher…', '…Es war mein Bauch.'],
      en: ['Stop! I hear something!', "It's coming closer…", '…It was my tummy.'],
    },
    emotion: ['surprised', 3000],
  },
  boo: {
    says: {
      de: ['Unsichtbar-Training! Wo bin ich? Hihi!'],
      en: ['Invisibility training! Where am I? Hee hee!'],
    },
    motion: 'ghost',
  },
  kraxx: {
    says: {
      de: ['Kopfüber-Zeit!', 'Ah… so steht die Welt richtig.'],
      en: ['Upside-down time!', 'Ah… now the world is the right way up.'],
    },
    motion: 'flip',
  },
  funki: {
    says: { de: ['Achtung, Funkelregen!'], en: ['Watch out, a shower of sparkles!'] },
    signs: [['fxsparkle'], 420, [0.2, 0.8], [0.1, 0.5]],
    also: glitter,
  },
  luni: {
    says: {
      de: ['Ruhe bitte. Ich studiere die Sterne.', 'Aha. Soso. …Wie vermutet.'],
      en: ["Quiet, please. I'm studying the stars.", 'Aha. I see. …Just as I thought.'],
    },
    also: () => lookAt(0.7, 0.08, 5000),
  },
  vulki: {
    says: { de: ['Zisch! Knister! Ich heize mal kurz durch.'], en: ['Sizzle! Crackle! Just warming up.'] },
    signs: [['fxflame', 'star'], 700, [0.3, 0.7], 0.2],
  },
  prisma: {
    says: {
      de: ['Ein Regenbogen-Segen! Nur für dich!'],
      en: ['A rainbow blessing! Just for you!'],
    },
    also() {
      const { x, y } = petPoint(0.5, 0.2)
      confetti(40, x, y)
      glitter()
    },
  },
  nyx: {
    says: {
      de: ['Die große Sternenbauch-Schau!', 'Eintritt: einmal kraulen.'],
      en: ['The great star belly show!', 'Admission: one belly rub.'],
    },
    signs: [['star'], 480, [0.35, 0.65], 0.6],
  },
  quarzi: {
    says: {
      de: ['Einatmen… und funkeln.', 'Ausatmen… und leuchten.', 'Der Wald atmet mit.'],
      en: ['Breathe in… and sparkle.', 'Breathe out… and glow.', 'The forest breathes along.'],
    },
    signs: [['star'], 520, [0.3, 0.7], [0.15, 0.45]],
  },
  schlupfi: {
    says: {
      de: ['Fledermaus-Zeit! Alles kopfüber!', 'Das Böse hängt hier nur kurz rum.'],
      en: ['Bat time! Everything upside down!', 'Evil is just hanging around for a bit.'],
    },
    motion: 'flip',
  },
  donni: {
    says: {
      de: ['Wächterhaltung. Brust raus. Kinn hoch.', 'Solange ich hier stehe, passiert dir nichts.'],
      en: ['Guardian stance. Chest out. Chin up.', "As long as I stand here, you're safe."],
    },
    signs: [['star'], 560, [0.25, 0.75], [0.1, 0.3]],
  },
  traumi: {
    says: {
      de: ['Ich träume kurz. Bin gleich zurück…', '…Da war es schön. Ich zeig es dir mal.'],
      en: ['Just dreaming for a moment…', "…It was lovely there. I'll show you one day."],
    },
    motion: 'float',
  },
}

/** The species shows what only it can do. */
export const quirk: Scene = {
  dur: 5200,
  start({ species }, _, data) {
    const trick = own(TRICKS, species)
    // A species without a trick says an ordinary idle line. `lot` stays unset, so the other two
    // steps do nothing.
    if (!trick) {
      say(pickPool('idle')!)
      return
    }
    const { says, motion, emotion, signs, also } = trick
    data.lot = motion
    // The ghost changes the opacity of the element, which a picture drawn ahead from the transform
    // alone would miss.
    data.hasProps = motion === 'ghost'
    const lines = inLanguage(says)
    say(lines.length > 1 ? lines : lines[0])
    if (emotion) setTransient(...emotion)
    // The first sign comes after one full interval, and each draws its place anew.
    if (signs) every(data, signs[1], () => sign(signs[0], signs[2], signs[3]))
    also?.(data)
  },
  frame(k, { lot }) {
    if (lot) MOTIONS[lot as keyof typeof MOTIONS](k)
  },
  end: ({ lot }) => {
    // Also runs when a finger breaks the trick off; without it the pet could stay at a quarter of
    // its opacity. The other motions need nothing here, as the scene's end clears the transform.
    if (lot === 'ghost') fade('')
  },
}
