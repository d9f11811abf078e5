import { readyPet, wearReady } from '../../art/pet/ready-pet'
import { $ } from '../../core/dom'
import { gait } from './gait'
import { petDrawn } from './home'

let sharpening = 0
let turned = false

async function paintBothSides(drawing: SVGSVGElement): Promise<void> {
  await readyPet(drawing, turned)
  wearReady(drawing, turned)
  await readyPet(drawing, !turned)
}

/**
 * It wears ready images, painted once the new drawing stands or its size has changed, first for the side it shows.
 * Whoever can't make images sees it as it was drawn.
 */
function dress(): void {
  clearTimeout(sharpening)
  const drawing = $<SVGSVGElement>('#petwrap > svg')
  if (!drawing?.clientWidth || wearReady(drawing, turned)) return
  sharpening = window.setTimeout(() => paintBothSides(drawing).catch(() => {}), 200)
}

/** The sun stays where it is when the pet turns around. */
export function turnLight(): void {
  if (turned === gait.facing < 0) return
  turned = !turned
  dress()
}

function fitScreen(): void {
  $('#petwrap')!.style.setProperty('--pixel', String(1 / devicePixelRatio))
  dress()
}

export function install(): void {
  petDrawn.on(dress)
  fitScreen()
  addEventListener('resize', fitScreen)
}
