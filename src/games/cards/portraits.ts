import { petSVG } from '../../art/pet/pet'
import type { PetSVGOptions } from '../../art/pet/types'
import { h } from '../../core/dom'
import { facePortrait } from '../../shell/portrait-frame'
import { svgDataSrc } from '../svg-image'

export type CardMood = 'happy' | 'excited' | 'surprised' | 'sad' | 'cry'
export type Looks = Pick<PetSVGOptions, 'species' | 'stage' | 'form' | 'acc' | 'gold'>

const faces = new Map<string, string>()
const MOST_FACES = 40

/** The face of a pet at the table, as an address for an image element. */
export function cardFace(looks: Looks, mood: CardMood): string {
  const key = JSON.stringify([looks, mood])
  const known = faces.get(key)
  if (known) return known
  const stand = h(
    'div',
    { cls: 'measuring', 'aria-hidden': 'true' },
    petSVG({ ...looks, emotion: mood, uid: 'cardface' }),
  )
  document.body.append(stand)
  const drawing = stand.querySelector('svg')!
  facePortrait(drawing)
  stand.remove()
  if (faces.size >= MOST_FACES) faces.clear()
  const face = svgDataSrc(drawing.outerHTML)
  faces.set(key, face)
  return face
}

/** How somebody feels about their hand, beside the smallest of the others, and about what has just been drawn. */
export function moodOf(own: number, other: number, drawn = 0): CardMood {
  if (!own) return 'excited'
  if (!other) return 'cry'
  if (drawn > 1) return 'cry'
  if (own <= 2) return 'excited'
  if (other <= 2) return 'surprised'
  return own > other + 5 ? 'sad' : 'happy'
}
