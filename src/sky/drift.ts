import { inOneBeat, wantsLessMotion } from '../core/motion'

/** Something so slow that the eye sees no step between ten pictures a second: cheaper than an animation in every one. */
interface Drifter {
  element: HTMLElement
  /** Seconds for the whole way, and where it began. */
  pace: number
  phase: number
  /** In pixels, from one end of the way to the other. */
  from: number
  to: number
  /** Whether it comes back the same way, or begins again. */
  returns: boolean
}

/** What is large and stands between the screen's pixels costs twice as much to draw, in every picture around it. */
export const toPixel = (at: number) => Math.round(at * devicePixelRatio) / devicePixelRatio

let drifters: Drifter[] = []
let movedAt = 0

function move(time: number): void {
  for (const { element, pace, phase, from, to, returns } of drifters) {
    const rounds = time / 1000 / pace + phase
    const share = returns ? Math.abs(((rounds + 1) % 2) - 1) : rounds % 1
    element.style.translate = `${toPixel(from + (to - from) * share)}px`
  }
}

/** From now on these drift, and no others. */
export function driftOnly(list: Drifter[]): void {
  drifters = list
  movedAt = 0
  driftOn(performance.now())
}

/** In pixels a second: the eye would see the steps of fewer pictures. */
const QUICK = 4

export const driftsQuickly = () => drifters.some(({ from, to, pace }) => Math.abs(to - from) > QUICK * pace)

/** Moves what drifts a little farther. */
export function driftOn(time: number): void {
  if (movedAt && (inOneBeat(time, movedAt) || wantsLessMotion())) return
  movedAt = time
  move(time)
}
