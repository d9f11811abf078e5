import { gamePaused, gameWentOn } from '../audio/sound'
import { $, h } from '../core/dom'
import { clamp, own } from '../core/numbers'
import { event, op } from '../core/seams'
import { addTexts, t } from '../core/texts'
import { dialogClosed, dialogIsOpen } from '../shell/dialog'
import { MODE_RANK } from '../state/difficulty'
import { S } from '../state/game-state'
import { onceReleased } from '../state/playing'
import { ctx, gameCanvas } from './canvas'
import { cur, type GameRun, playTime } from './run'
import { decides, isTold } from './sides'

export type PauseReason = 'user' | 'background' | 'connection'

declare module './run' {
  interface GameRun {
    /** Why the run is paused. */
    _pauseReason003?: PauseReason | null
    /** The countdown before play goes on; 0 while none runs. */
    _resumeTimer003?: number
    /** The player was away: coming back, they find the pause card. */
    _backgroundPaused?: boolean
  }
}

/** Between two numbers of the countdown, in milliseconds. */
const COUNT = 500
const LONGEST_STEP = 0.05

/** How hard the games that one plays alone are: 0 to 2, by the player's own difficulty. */
export const modeSpec = (): number => own(MODE_RANK, S.mode) ?? 1

let frame = 0
let before = 0

function step(time: number): void {
  const run = cur
  if (run?.state !== 'play') return
  const dt = before ? clamp((time - before) / 1000, 0, LONGEST_STEP) : 0
  before = time
  const { impl } = run
  if (decides(run)) impl?.tick?.(run, dt)
  else if (isTold(run)) impl?.coast?.(run.data, dt)
  if (cur !== run) return
  impl?.move?.(run, dt)
  if (ctx) run.impl?.draw?.(run, ctx, gameCanvas()!)
  if (run.state === 'play') loop()
}

/** Plays one more picture of the open run. */
export const loop = op((): void => {
  frame = requestAnimationFrame(step)
})

export const stopLoop = () => cancelAnimationFrame(frame)

/** Play begins, or goes on after a while: the first picture takes no time. */
export function startLoop(run: GameRun): void {
  stopLoop()
  before = 0
  if (run.impl?.tick || run.impl?.move) loop()
}

const EPILOGUE = 1.6

/** Between the end and the result the picture lives on for a moment. */
export function playEpilogue(run: GameRun): void {
  const { impl } = run
  if (!impl?.epilogue && !impl?.move) return
  let start = 0
  let last = 0
  const next = (time: number) => {
    if (cur !== run) return
    start ||= time
    const dt = last ? clamp((time - last) / 1000, 0, LONGEST_STEP) : 0
    last = time
    const passed = (time - start) / 1000
    impl.epilogue?.(run, dt, passed)
    impl.move?.(run, dt)
    if (ctx) impl.draw?.(run, ctx, gameCanvas()!)
    if (passed < EPILOGUE) frame = requestAnimationFrame(next)
  }
  frame = requestAnimationFrame(next)
}

export function stopCountdown(run: GameRun): void {
  clearInterval(run._resumeTimer003)
  run._resumeTimer003 = 0
  $('#g-countdown003')?.remove()
}

/** The run stands still, and why. */
export const runPaused = event<(run: GameRun, reason: PauseReason) => void>()
/** Play goes on, after the countdown. */
export const runWentOn = event<(run: GameRun) => void>()

/** Holds the open run. A second reason takes the place of the first only when it is named. */
export const pauseRun = op((reason?: PauseReason): void => {
  const run = cur
  if (run?.state !== 'play' && run?.state !== 'paused') return
  run.impl?.release?.(run)
  stopCountdown(run)
  run._pauseReason003 = reason ?? (run.state === 'play' ? 'user' : (run._pauseReason003 ?? 'user'))
  run.state = 'paused'
  playTime()
  stopLoop()
  gamePaused()
  runPaused(run, run._pauseReason003)
})

/** Play goes on at once. */
export function goOn(run: GameRun): void {
  run._pauseReason003 = null
  run.state = 'play'
  playTime()
  startLoop(run)
  gameWentOn()
  runWentOn(run)
}

/** Counts down, then plays on. False when nothing is paused. */
export const resumeRun = op((): boolean => {
  const run = cur
  if (run?.state !== 'paused') return false
  run.impl?.release?.(run)
  stopCountdown(run)
  let left = 3
  const heading = h('h2', {}, t('resume_count', { n: left }))
  const card = h('div', { cls: 'gcard', id: 'g-countdown003', role: 'status' })
  card.append(heading)
  $('#gamearea')?.append(card)
  const count = () => {
    left--
    if (cur === run && run.state === 'paused' && left > 0) {
      heading.textContent = t('resume_count', { n: left })
      return
    }
    stopCountdown(run)
    if (cur === run && run.state === 'paused') goOn(run)
  }
  run._resumeTimer003 = window.setInterval(count, COUNT)
  return true
})

/** Pauses, and offers to go on. */
export const pauseCard = op((): void => {
  pauseRun()
  if (cur?.state !== 'paused' || $('#g-pcard')) return
  const card = h(
    'div',
    { cls: 'gcard', id: 'g-pcard' },
    `<h2>${t('g_paused')}</h2><button type="button" class="btn mint" id="g-resume">${t('g_resume')}</button>`,
  )
  $('#gamearea')?.append(card)
  const resume = card.querySelector<HTMLElement>('#g-resume')!
  resume.onclick = () => {
    card.remove()
    resumeRun()
  }
  resume.focus({ preventScroll: true })
})

/** Nobody loses a round because a call comes in. */
function away(): void {
  if (!cur) return
  cur.impl?.release?.(cur)
  if (cur.state !== 'play' && !cur._resumeTimer003) return
  pauseRun('background')
  cur._backgroundPaused = true
}

function back(): void {
  if (!cur?._backgroundPaused || document.hidden) return
  cur._backgroundPaused = false
  pauseCard()
}

/** A paused run without a card would be a dead end. While the game is held, nobody can go on yet. */
export function offerToGoOn(): void {
  onceReleased(() => {
    if (cur?.state === 'paused' && !cur._resumeTimer003 && !dialogIsOpen()) pauseCard()
  })
}

export function install(): void {
  addTexts({
    de: {
      orientation_portrait: 'Nur Hochformat',
      orientation_landscape: 'Nur Querformat',
      orientation_adaptive: 'Hoch- und Querformat',
      orientation_wait: 'Das Spielfeld richtet sich aus …',
      resume_count: 'Weiter in {n}',
    },
    en: {
      orientation_portrait: 'Portrait only',
      orientation_landscape: 'Landscape only',
      orientation_adaptive: 'Portrait and landscape',
      orientation_wait: 'Preparing the playfield …',
      resume_count: 'Resume in {n}',
    },
  })
  document.addEventListener('visibilitychange', () => (document.hidden ? away() : back()))
  addEventListener('blur', away)
  addEventListener('focus', back)
  dialogClosed.on(offerToGoOn)
}
