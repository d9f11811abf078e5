import { $ } from '../../core/dom'
import { wantsLessMotion } from '../../core/motion'
import { clamp } from '../../core/numbers'
import { slot } from '../../core/seams'
import { atRest } from '../../shell/home-refresh'
import { sideways } from '../../shell/layout'
import { type Box, drawnPet } from './boxes'

/** How the scene is seen now, and the way there. */
let view = ''
let camera: Animation | null = null

function look(next: string): void {
  const stage = $('#stage')
  if (!stage || next === view) return
  const from = getComputedStyle(stage).transform
  camera?.cancel()
  view = next
  stage.classList.toggle('near', next !== '')
  camera = stage.animate([{ transform: from }, { transform: next || 'none' }], {
    duration: wantsLessMotion() ? 0 : 420,
    easing: 'cubic-bezier(0.3, 0, 0.2, 1)',
    fill: 'forwards',
  })
  // At rest it costs nothing
  if (next) return
  camera.onfinish = () => {
    camera?.cancel()
    camera = null
  }
}

/** Finds the part of the page that the pet shall fill, by where it is when the scene lies at rest. */
type Aim = (pet: DOMRect) => Box

/** For a look that lasts until somebody steps back, and follows a pet that is led elsewhere. */
let lasting: Aim | null = null
/** Where the pet stays; nowhere while it is led to another place. */
let place = ''

/** The whole scene again, unless something else is looked at by now. */
export function stepBack(from = view): void {
  if (from !== view) return
  lasting = null
  look('')
}

const LARGEST = 2
/** How much of the free height the pet may take. */
const SHARE = 0.62
export const SPACE = 18

/** Above that, bars lie over the scene. */
export const barsEnd = () => $(sideways() ? '#topbar' : '#stats')!.getBoundingClientRect().bottom

/** Whoever leads the pet lets it stand where it is, for at least so many milliseconds. */
export const halt = slot((_ms: number) => {})

/** How the scene is seen when the pet fills its part of the page. */
const closeUp = (partFor: Aim) =>
  atRest(() => {
    const pet = drawnPet()
    if (!pet?.height) return view
    const part = partFor(pet)
    const zoom = clamp((SHARE * (part.bottom - part.top)) / pet.height, 1, LARGEST)
    const width = $('#stage')!.offsetWidth
    /** Beside the edge of the page, too, the whole pet is seen. */
    const whole = clamp(
      (part.left + part.right - zoom * (pet.left + pet.right)) / 2,
      -zoom * pet.left,
      width - zoom * pet.right,
    )
    /** The scene reaches from one edge of the page to the other, however near it is. */
    const x = clamp(whole, width * (1 - zoom), 0)
    const y = Math.min(0, part.bottom - SPACE - zoom * pet.bottom)
    return `translate(${x.toFixed(0)}px, ${y.toFixed(0)}px) scale(${zoom.toFixed(3)})`
  })

/**
 * Looks at the pet close by, which stands there for so many milliseconds; if it is led away before, the look is over.
 * Without them it lasts.
 */
export function comeNear(partFor: Aim, ms?: number): string {
  halt(ms ?? 250)
  let part: Box | undefined
  // What lies around that part stays where it is, wherever the pet goes
  const aim: Aim = pet => (part ??= partFor(pet))
  const next = closeUp(aim)
  lasting = ms ? null : aim
  if (place) look(next)
  return view
}

/** Whoever leads the pet tells where it stays. On its way it is seen from afar, and close by again when it is there. */
export function petStays(where: string): void {
  if (where === place) return
  const arrives = !place
  place = where
  look(arrives && lasting ? closeUp(lasting) : '')
}

/** The page has another shape: what was near lies elsewhere, and is found anew. */
export function lookAnew(): void {
  petStays('')
  camera?.finish()
}

export function install(): void {
  atRest.fill(measure => {
    const moved = camera
    if (!moved || moved.currentTime === null) return measure()
    const { startTime } = moved
    moved.cancel()
    const measured = measure()
    // Nobody has seen it: it goes on as if it had moved meanwhile
    moved.play()
    if (startTime !== null) moved.startTime = startTime
    return measured
  })
}
