import { ic } from '../art/icons/interface'
import { type Chronotype, chronoOf } from '../care/rules/daytime'
import { $ } from '../core/dom'
import { rnd } from '../core/random'
import { event } from '../core/seams'
import { type Pair, tx } from '../core/texts'
import { dialogIsOpen } from '../shell/dialog'
import { floaty } from '../shell/particles'
import { bubble, setTransient, whenSilent } from '../shell/speech-bubble'
import { scr } from '../shell/ui'
import { type DayPhase, SUN } from '../sky/sun'
import { activePet, S } from '../state/game-state'
import { isPlaying } from '../state/playing'
import { homeMusic } from './home-music'
import { openRun } from './surroundings'

const LOOK = 15_000

interface Remark extends Pair {
  ms: number
  /** Whose inner clock lets it say so. */
  says: (type: Chronotype) => boolean
}

/** What a pet that is awake says when the day moves on. */
const REMARKS: Partial<Record<DayPhase, Remark>> = {
  dawn: {
    de: '*gähn* … die Sonne kommt gleich.',
    en: '*yawn* … the sun is coming.',
    ms: 4000,
    says: () => true,
  },
  golden: {
    de: 'Schau nur, wie golden alles ist!',
    en: 'Look how golden everything is!',
    ms: 4200,
    says: () => true,
  },
  dusk: {
    de: 'Es wird kuschelig dunkel…',
    en: 'It is getting cosy and dark…',
    ms: 4000,
    says: type => type !== 'night',
  },
  night: {
    de: 'JETZT wache ich erst richtig auf!',
    en: 'NOW I am finally waking up!',
    ms: 4000,
    says: type => type === 'night',
  },
}

function glitter(): void {
  const box = $('#petwrap')?.getBoundingClientRect()
  if (box) floaty(ic('fxsparkle', 'fxic'), rnd(box.left + 20, box.right - 20), box.top + rnd(10, 70))
}

/** The pet remarks that the day has moved on. */
export function onPhase(phase: DayPhase): void {
  const pet = activePet()
  const remark = REMARKS[phase]
  if (!pet || pet.sleeping || scr !== 'home' || dialogIsOpen()) return
  if (!remark?.says(chronoOf(pet))) return
  bubble(tx(remark), remark.ms)
  if (phase === 'golden') for (let i = 0; i < 4; i++) setTimeout(glitter, 220 * i)
  if (phase === 'night') setTransient('excited', 2200)
}

/** A look at the day, also when nothing has changed: the greeting of the morning and the review of the evening follow. */
export const dayLooked = event()

let last: DayPhase | '' = ''

/** Sees when the day moves on; the first look after the start only takes note. */
export function tick(): void {
  if (!S?.onboarded) return
  const { phase } = SUN.upd()
  const before = last
  last = phase
  if (before && before !== phase) {
    if (scr === 'home' && !openRun() && S.sound.music) homeMusic()
    whenSilent(() => onPhase(phase))
  }
  dayLooked()
}

export const lastPhase = () => last

export function install(): void {
  setInterval(() => {
    if (!document.hidden && isPlaying()) tick()
  }, LOOK)
}
