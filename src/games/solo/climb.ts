/*
 * Joins the rules of the climb to the page as a game engine. `init` builds course and buttons, and
 * `tick` turns the uneven time between pictures into fixed steps, passing on the score and the
 * end. Buttons, keys and tilt meet in `climb.input`, which the next step reads, while jumps go to
 * the rules directly. What the rules report comes back through `feel` as sound, vibration and
 * movement of the pet that no rule depends on.
 */
import { sfx } from '../../audio/sound'
import { $, h } from '../../core/dom'
import { springStep } from '../../core/motion'
import { clamp, isFiniteNumber, own } from '../../core/numbers'
import { seeded } from '../../core/seeded'
import { decimal, type Pair, tx } from '../../core/texts'
import { DAY, now } from '../../core/time'
import { toast } from '../../shell/toasts'
import { vib } from '../../shell/vibration'
import { S } from '../../state/game-state'
import { gameControls } from '../controls'
import { modeSpec } from '../lifecycle'
import { endRun, setScore } from '../result'
import { cur, GAMEIMPL, type GameEngine, type GameRun } from '../run'
import { Sparks } from '../sparks'
import { CLIMB_GENERATOR004 } from './climb-course'
import { drawClimb } from './climb-drawing'
import { type Climb, FIXED, jump, MAX_HEARTS, type Moment, newClimb, step } from './climb-rules'
import './climb.css'

export interface ClimbRun {
  climb: Climb
  /** Time of the pictures so far that no step has used. */
  acc: number
  /** Seconds since height, hearts and tempo were written. */
  told: number
  /** Who holds which direction. */
  held: Map<string | number, number>
  /**
   * `baseline` is the angle that counts as straight; while it is null, the next reading sets it.
   * `seen` says that a reading has arrived.
   */
  tilt: { on: boolean; baseline: number | null; filtered: number; seen: boolean }
  /** How the pet gives way and swings; no rule reads it. */
  look: { squash: [number, number]; lean: [number, number]; sparks: Sparks; joy: number }
}

type Run = GameRun<ClimbRun>

const TEXTS = {
  height: { de: 'Höhe', en: 'Height' },
  landings: { de: 'Landungen', en: 'Landings' },
  left: { de: 'Links', en: 'Left' },
  right: { de: 'Rechts', en: 'Right' },
  jump: { de: 'Springen', en: 'Jump' },
  touch: { de: 'Touch aktiv', en: 'Touch active' },
  tilt: { de: 'Neigung aktiv', en: 'Tilt active' },
  waits: { de: 'Neigung wartet · Touch bereit', en: 'Tilt waiting · touch ready' },
  refused: {
    de: 'Neigung nicht verfügbar. Touch bleibt aktiv.',
    en: 'Tilt unavailable. Touch remains active.',
  },
} satisfies Record<string, Pair>

/**
 * In degrees from the baseline: up to 3 nothing happens, from 18 on it steers fully.
 */
const DEADZONE = 3
const SATURATION = 18
/**
 * The part of the remaining way that each reading covers; less would be calmer but slower to
 * answer.
 */
const SMOOTHING = 0.28
/** Nobody reads numbers that change with every picture. */
const TELLS = 0.1

/** How each moment sounds, shakes the phone and presses the pet. */
const MOMENTS: Record<Moment, { sound?: Parameters<typeof sfx>[0]; shake?: number; push: number }> = {
  jump: { sound: 'jump', push: -4 },
  spring: { sound: 'jump', push: -6 },
  land: { push: 5 },
  hurt: { sound: 'bad', shake: 35, push: 7 },
  light: { sound: 'coin', push: 0 },
  stomp: { sound: 'catch', shake: 15, push: -5 },
}

function feel({ look, climb }: ClimbRun, moment: Moment): void {
  const { sound, shake, push } = MOMENTS[moment]
  if (sound) sfx(sound)
  if (shake) vib(shake)
  // Goes to the second number of the pair, while `drawPet` shows the first; the spring in `swing`
  // works on both, so the pet gives way smoothly.
  look.squash[1] += push
  const { player, W, camera } = climb
  const high = $('#gamecanvas')?.clientHeight || 1
  // Shares of the picture, with 0.38 as the row of the camera height. For a camera at 110, feet at
  // 0 and a picture 600 high the second is about 0.55.
  const at = [(player.x + 14) / W, 0.38 + (camera - player.y - 10) / high] as const
  if (moment === 'light') look.sparks.burst(...at, ['#FFE9A0', '#FFF8DC'], 9, 0.35)
  if (moment === 'stomp') look.sparks.say(...at, '!', '#FFF8DC', 0.08)
  if (moment === 'light' || moment === 'stomp') look.joy = 0.6
}

function steer({ climb, held }: ClimbRun): void {
  // Left and right together cancel out, and two fingers on one side steer no harder than one.
  climb.input.touch = Math.sign([...held.values()].reduce((sum, dir) => sum + dir, 0))
}

/**
 * Buttons outlive the moment they were made for, so they ask whether their run is still the
 * current one and being played.
 */
const isPlayed = (run: Run) => run === cur && run.state === 'play'

function showInput({ tilt }: ClimbRun): void {
  const button = $('.climb-mode')
  if (button) button.textContent = tx(tilt.on ? (tilt.seen ? TEXTS.tilt : TEXTS.waits) : TEXTS.touch)
}

/**
 * Forgets what counts as straight; the next reading decides it anew, and until then the tilt does
 * not steer.
 */
function resetTilt({ tilt, climb }: ClimbRun, seen = false): void {
  Object.assign(tilt, { baseline: null, filtered: 0, seen })
  climb.input.tilt = 0
}

/** Some phones ask the player first whether the game may know how they are held. */
async function mayTilt(): Promise<boolean> {
  const { requestPermission } = (globalThis.DeviceOrientationEvent ?? {}) as {
    requestPermission?: () => Promise<string>
  }
  try {
    // A browser without this question counts as allowed, and a question that fails counts as
    // refused.
    return !requestPermission || (await requestPermission()) === 'granted'
  } catch {
    return false
  }
}

async function changeInput(run: Run): Promise<void> {
  const { data } = run
  const on = !data.tilt.on
  if (on && !(await mayTilt())) {
    toast(tx(TEXTS.refused), 'help')
    return
  }
  // The player may have started another run while the question was open. The setting is stored
  // first; if that is not accepted, nothing changes here.
  if (run !== cur || !gameControls.set('climbInput', on ? 'tilt' : 'touch')) return
  data.tilt.on = on
  resetTilt(data)
  showInput(data)
}

/** Takes a reading of how the phone is held, in degrees; answers how far it steers, from -1 to 1. */
function feed(gamma: number, calibrate = false): number {
  const run = cur as Run | null
  // Readings come from the window whatever is being played, so another game or a pause must be
  // ruled out before `data` is read as a climb.
  if (run?.id !== 'pfotenaufstieg' || run.state !== 'play' || !run.data?.tilt) return 0
  const { tilt, climb } = run.data
  // An unusable reading keeps the last steering instead of dropping it to 0.
  if (!isFiniteNumber(gamma) || !tilt.on) return climb.input.tilt
  if (calibrate || tilt.baseline === null) {
    resetTilt(run.data, true)
    tilt.baseline = gamma
    showInput(run.data)
    return 0
  }
  const delta = gamma - tilt.baseline
  // Counts from the edge of the dead zone, so steering sets in without a jump. At 10.5 degrees it
  // is 7.5 / 15 = 0.5.
  const far = Math.max(0, Math.abs(delta) - DEADZONE) / (SATURATION - DEADZONE)
  // Towards 0.5 the first reading gives 0.14, the second about 0.24.
  tilt.filtered += (clamp(Math.sign(delta) * far, -1, 1) - tilt.filtered) * SMOOTHING
  climb.input.tilt = tilt.filtered
  if (!tilt.seen) {
    tilt.seen = true
    showInput(run.data)
  }
  return tilt.filtered
}

export const climbInput = {
  feed,
  reset: () => {
    if (cur?.id === 'pfotenaufstieg' && cur.data) resetTilt(cur.data as ClimbRun)
  },
}

function build(run: Run, root: HTMLElement): void {
  root.classList.add('climb')
  // The four spans are filled by position in `showFacts`; their number and order must match there.
  root.innerHTML = `<p class="climb-facts"><span></span> · <span></span> · <span></span> · <span></span></p>
    <button type="button" class="climb-mode"></button><div class="climb-keys"></div>`
  const keys = root.querySelector('.climb-keys')!
  const hold = (name: string, dir: number, label: string) => {
    const button = h('button', { type: 'button', 'data-climb': name }, label)
    // Letting go can report more than one of the events below for the same finger; deleting it
    // again does no harm.
    const release = (event: PointerEvent) => {
      run.data.held.delete(event.pointerId)
      steer(run.data)
    }
    button.onpointerdown = event => {
      if (!isPlayed(run)) return
      run.data.held.set(event.pointerId, dir)
      steer(run.data)
      try {
        // With the capture the button still hears of the release when the finger has slid off it.
        button.setPointerCapture(event.pointerId)
      } catch {
        // The finger is gone already
      }
    }
    button.onpointerup = button.onpointercancel = button.onlostpointercapture = release
    return button
  }
  const up = h('button', { type: 'button', 'data-climb': 'jump' }, `↑ ${tx(TEXTS.jump)}`)
  // Reacts to the press, not to a finished click, and shakes the phone just if the rules allowed
  // the jump.
  up.onpointerdown = () => {
    if (isPlayed(run) && jump(run.data.climb)) vib(8)
  }
  keys.append(hold('left', -1, `← ${tx(TEXTS.left)}`), up, hold('right', 1, `${tx(TEXTS.right)} →`))
  root.querySelector<HTMLElement>('.climb-mode')!.onclick = () => changeInput(run)
  showInput(run.data)
  showFacts(run.data)
}

function showFacts({ climb }: ClimbRun): void {
  const { maxY, landings, player, tempo } = climb
  const texts = [
    `${tx(TEXTS.height)}: ${Math.floor(maxY)}`,
    `${tx(TEXTS.landings)}: ${landings}`,
    '♥'.repeat(player.hearts) + '♡'.repeat(MAX_HEARTS - player.hearts),
    `${decimal(tempo, 2)}×`,
  ]
  document.querySelectorAll('.climb-facts span').forEach((part, i) => {
    // Leaves the page untouched where a text has not changed.
    if (part.textContent !== texts[i]) part.textContent = texts[i]
  })
}

function swing({ climb, look }: ClimbRun, dt: number): void {
  look.squash = springStep(...look.squash, 0, dt, 420, 15, 0.34)
  // The pet leans towards its sideways speed, and comes upright as that fades.
  look.lean = springStep(...look.lean, climb.player.vx * 0.12, dt, 160, 16, 0.35)
  look.joy = Math.max(0, look.joy - dt)
  look.sparks.tick(dt)
}

const KEYS: Record<string, number> = { ArrowLeft: -1, KeyA: -1, ArrowRight: 1, KeyD: 1 }
const JUMPS = ['ArrowUp', 'Space', 'KeyW']

const engine: GameEngine<ClimbRun> = {
  art: [
    ...['game-pfotenaufstieg-ascent-043', 'game-platform-atlas', 'game-climb-spikes', 'game-climb-gust'],
    ...['patrol', 'blocker', 'thrower', 'flyer'].map(kind => `game-climb-enemy-${kind}`),
    ...['game-climb-projectile', 'game-climb-pickup', 'game-prop-block'],
  ],
  init(run, root) {
    // A mode without settings of its own plays as standard.
    const params = own(CLIMB_GENERATOR004, S.mode) ?? CLIMB_GENERATOR004.standard
    // On one day everybody climbs the same course
    const rng = seeded(Math.floor(now() / DAY) * 31 + modeSpec() * 997)
    const width = Math.max(280, $('#gamearea')?.clientWidth ?? 0)
    const look: ClimbRun['look'] = { squash: [0, 0], lean: [0, 0], sparks: new Sparks(), joy: 0 }
    // `feel` looks up `run.data` when a moment is told. That is late enough, because `newClimb`
    // tells nothing while it builds.
    run.data = {
      acc: 0,
      told: 0,
      held: new Map(),
      look,
      tilt: { on: gameControls.read().climbInput === 'tilt', baseline: null, filtered: 0, seen: false },
      climb: newClimb(width, params, rng, moment => feel(run.data, moment)),
    }
    setScore(0)
    build(run, root)
  },
  tick(run, dt) {
    const { data } = run
    const { climb } = data
    // After a long break at most a quarter of a second is made up for, about 15 steps; the rest is
    // dropped so that the game does not race.
    data.acc = Math.min(0.25, data.acc + dt)
    // Asks for the state before each step, so that a run which has ended takes no more of them.
    while (data.acc >= FIXED && run.state === 'play') {
      data.acc -= FIXED
      // Noted before the step, since afterwards the landing can no longer be told from having
      // stood there.
      const flew = !climb.player.grounded
      step(climb)
      // Springs and spikes throw it up again at once, with sounds of their own
      if (flew && climb.player.grounded) sfx('land')
      // Before the end of the run, so that the points of the last step still count.
      if (climb.score !== run.score) setScore(climb.score)
      if (climb.won !== null) endRun(climb.won)
    }
    swing(data, dt)
    data.told += dt
    // When the run is no longer played, the facts are written at once and show the final values.
    if (data.told < TELLS && run.state === 'play') return
    data.told = 0
    showFacts(data)
  },
  epilogue: ({ data }, dt) => swing(data, dt),
  draw: drawClimb,
  key(code, down, run) {
    if (JUMPS.includes(code)) {
      if (down) jump(run.data.climb)
      // The release is answered as handled too, though it does nothing.
      return true
    }
    const dir = own(KEYS, code)
    if (!dir) return false
    // Key codes are strings and pointer ids numbers, so both can share the map without meeting.
    if (down) run.data.held.set(code, dir)
    else run.data.held.delete(code)
    steer(run.data)
    return true
  },
  release({ data }) {
    // A key or finger let go unnoticed would otherwise steer on for good.
    data.held.clear()
    steer(data)
    // However the phone is held afterwards is straight
    resetTilt(data)
  },
  facts: ({ climb }) => ({ landings: climb.landings }),
  terminal: ({ climb: { failed, player, camera, maxY, pick, landings } }) => ({
    failed,
    hearts: player.hearts,
    y: player.y,
    camera,
    maxY,
    pick,
    landings,
  }),
}

export function install(): void {
  GAMEIMPL.pfotenaufstieg = engine
  Object.assign(window, {
    __climbTilt004: (gamma: number, calibrate?: unknown) => feed(gamma, Boolean(calibrate)),
  })
  addEventListener('deviceorientation', ({ gamma }) => {
    // Without a sensor value `gamma` is null, and a hidden page should not set the baseline.
    if (!document.hidden && gamma !== null) feed(gamma)
  })
}
