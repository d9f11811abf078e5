import { petSVG } from '../../art/pet/pet'
import type { PetSVGOptions } from '../../art/pet/types'
import { facePortrait } from '../../shell/portrait-frame'
import { framed, frameOf } from '../pet-pictures'
import { svgDataSrc } from '../svg-image'

const MOODS = ['happy', 'excited', 'surprised', 'sad', 'cry'] as const
type CardMood = (typeof MOODS)[number]
export type Looks = Pick<PetSVGOptions, 'species' | 'stage' | 'form' | 'acc' | 'gold'>

const faces = new Map<string, string>()
const frames = new Map<string, string>()

/** The part of the drawing that shows the face; it is measured once for a pet. */
function faceFrame(looks: string, svg: string): string {
  const frame = frames.get(looks) ?? frameOf(svg, facePortrait)
  frames.set(looks, frame)
  return frame
}

/** The face of a pet at the table, as an address for an image element. */
export function cardFace({ species = '', stage, form, acc, gold }: Looks, mood: CardMood): string {
  const looks = { species, stage, form, acc, gold }
  const name = JSON.stringify(looks)
  const key = `${name} ${mood}`
  const known = faces.get(key)
  if (known) return known
  const svg = petSVG({ ...looks, emotion: mood, uid: 'cardface' })
  const face = svgDataSrc(framed(svg, faceFrame(name, svg)))
  faces.set(key, face)
  return face
}

/** Draws all moods of a pet while nobody waits for them. */
export function prepareFaces(...players: Looks[]): void {
  for (const looks of players) for (const mood of MOODS) setTimeout(() => cardFace(looks, mood), 0)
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
