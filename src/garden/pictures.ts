/*
 * Turns painted art into HTML strings: one square picture, or a strip of the five growth phases.
 * Where the art is missing both answer an empty string, so the result can go into a template
 * unchecked. install hands the picture of a seed's harvest to the item icons.
 */
import { PetArt } from '../art/painted/pictures'
import { own } from '../core/numbers'
import { type Pair, tx } from '../core/texts'
import { harvestIcon } from '../economy/item-icon'
import { catalog, foods } from './catalogue'

const PHASES: readonly Pair[] = [
  { de: 'Saat', en: 'Seed' },
  { de: 'Keim', en: 'Sprout' },
  { de: 'Jung', en: 'Young' },
  { de: 'Fast reif', en: 'Almost ripe' },
  { de: 'Reif', en: 'Ripe' },
]

/** A picture as it is, in a square. */
export function square(art: string, size: number): string {
  if (!PetArt.record(art)) return ''
  return `<svg viewBox="0 0 80 80" width="${size}" height="${size}" aria-hidden="true">${PetArt.svg(art, 0, 0, 80, 80)}</svg>`
}

/** Seeds look like what grows from them. */
function harvestPicture(id: string, size: number): string {
  const art = own(catalog, id)?.harvestAsset ?? own(foods, id)?.harvestAsset
  return art ? square(art, size) : ''
}

/** How a seed becomes a ripe plant. */
export function growthStrip(seed: string): string {
  const atlas = PetArt.url(catalog[seed].growthAsset)
  if (!atlas) return ''
  // The five frames lie side by side in one image, so 500% width shows one at a time and each
  // phase moves 25%: i = 2 gives 50%, i = 4 gives 100%.
  const frames = PHASES.map(
    (phase, i) =>
      `<span><i style="background:url('${atlas}') ${25 * i}% 0 / 500% 100%"></i><small>${tx(phase)}</small></span>`,
  )
  return `<div class="growth">${frames.join('')}</div>`
}

export function install(): void {
  harvestIcon.fill(harvestPicture)
}
