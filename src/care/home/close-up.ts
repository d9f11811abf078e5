import { $ } from '../../core/dom'
import { wantsLessMotion } from '../../core/motion'
import { atRest } from '../../shell/home-refresh'
import type { Box } from './boxes'

/** How the scene is seen now, and the way there. */
let view = ''
let camera: Animation | null = null

function look(next: string): void {
  const stage = $('#stage')
  if (!stage || next === view) return
  const from = getComputedStyle(stage).transform
  camera?.cancel()
  view = next
  camera = stage.animate([{ transform: from }, { transform: next || 'none' }], {
    duration: wantsLessMotion() ? 0 : 420,
    easing: 'cubic-bezier(0.3, 0, 0.2, 1)',
    fill: 'forwards',
  })
  // At rest it costs nothing
  if (!next) camera.onfinish = stepBack
}

/** The whole scene again. */
export function stepBack(): void {
  if (view) look('')
  else {
    camera?.cancel()
    camera = null
  }
}

const LARGEST = 2
/** How much of the free height the pet may take. */
const SHARE = 0.62
const SPACE = 18

/** Brings the scene so near that the pet, which is there when it is at rest, fills a free part of the page. */
export function comeNear(pet: Box, free: Box): void {
  const stage = $('#stage')
  if (!stage) return
  const high = Math.max(1, pet.bottom - pet.top)
  const zoom = Math.max(1, Math.min(LARGEST, (SHARE * (free.bottom - free.top)) / high))
  /** The scene reaches from one edge of the page to the other, however near it is. */
  const shift = (wanted: number, size: number) => Math.round(Math.max(size * (1 - zoom), Math.min(0, wanted)))
  const x = shift((free.left + free.right) / 2 - (zoom * (pet.left + pet.right)) / 2, stage.offsetWidth)
  const y = Math.round(Math.min(0, free.bottom - SPACE - zoom * pet.bottom))
  look(`translate(${x}px, ${y}px) scale(${zoom.toFixed(3)})`)
}

export function install(): void {
  atRest.fill(measure => {
    const moved = camera
    const time = moved?.currentTime
    if (!moved || time == null) {
      measure()
      return
    }
    moved.cancel()
    measure()
    // Nobody has seen it: it goes on where it was
    moved.play()
    moved.currentTime = time
  })
}
