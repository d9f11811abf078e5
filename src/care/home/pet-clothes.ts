import { readyPet, wearReady } from '../../art/pet/ready-pet'
import { $ } from '../../core/dom'
import { gait } from './gait'
import { petDrawn } from './home'

let sharpening = 0
let turned = false
/** Moonlight on the coat: it is painted into the images, so that a moving pet costs the same at night. */
let air = ''

async function paintBothSides(drawing: SVGSVGElement): Promise<void> {
  await readyPet(drawing, turned, air)
  wearReady(drawing, turned, air)
  await readyPet(drawing, !turned, air)
}

/**
 * It wears ready images, painted once the new drawing stands or its size has changed, first for the side it shows.
 * Whoever can't make images sees it as it was drawn.
 */
function dress(): void {
  clearTimeout(sharpening)
  const drawing = $<SVGSVGElement>('#petwrap > svg')
  if (!drawing || wearReady(drawing, turned, air)) return
  sharpening = window.setTimeout(() => paintBothSides(drawing).catch(() => {}), 200)
}

/** The sun stays where it is when the pet turns around. */
export function turnLight(): void {
  if (turned === gait.facing < 0) return
  turned = !turned
  dress()
}

/** How dark it is where the pet stands, in few steps: each is painted anew. */
export function lightPet(night: number): void {
  const strength = Math.round(3 * night) / 3
  const wanted = strength ? `rgb(48 72 150 / ${(0.21 * strength).toFixed(2)})` : ''
  if (air === wanted) return
  air = wanted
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
