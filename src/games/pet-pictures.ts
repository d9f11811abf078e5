import { PetArt } from '../art/painted/pictures'
import { petSVG } from '../art/pet/pet'
import { Nutrition } from '../care/rules/nutrition'
import { h } from '../core/dom'
import { fitPortrait } from '../shell/portrait-frame'
import { activePet } from '../state/game-state'
import { prepared } from './svg-image'

/** How the pet looks while it plays, what is needed first in front. */
const MOODS = ['excited', 'happy', 'surprised', 'cry'] as const
export type Mood = (typeof MOODS)[number]

/** A picture's size in pixels; it is as wide as high : 1.075. */
const [WIDTH, HEIGHT] = [320, 344]

let pictures: Partial<Record<Mood, HTMLCanvasElement>> = {}
/** What they were drawn from. */
let drawn = ''

/** The active pet for games on the canvas; null until it is drawn, or without a pet. */
export const petPicture = (mood: Mood = 'excited'): HTMLCanvasElement | null =>
  pictures[mood] ?? pictures.excited ?? null

/** The frame that shows the whole pet, also its highest crown. */
export function frameOf(svg: string): string {
  const stand = h('div', { cls: 'measuring', 'aria-hidden': 'true' }, svg)
  document.body.append(stand)
  const drawing = stand.querySelector('svg')!
  fitPortrait(drawing)
  stand.remove()
  return drawing.getAttribute('viewBox') ?? ''
}

/** Draws the active pet, mood by mood, unless it looks as it did the last time. */
export async function ensurePetImg(): Promise<void> {
  const pet = activePet()
  const { species, stage, form, acc, gold } = pet ?? {}
  const looks = { species, stage, form, acc, gold, weightState: pet ? Nutrition.weightState(pet) : undefined }
  const key = JSON.stringify(looks)
  if (key === drawn) return
  drawn = key
  const mine: typeof pictures = {}
  pictures = mine
  if (!pet) return
  let frame = ''
  for (const mood of MOODS) {
    const drawing = petSVG({ ...looks, emotion: mood, uid: `gm${mood}` })
    frame ||= frameOf(drawing)
    const whole = await PetArt.inline(drawing.replace(/viewBox="[^"]*"/, `viewBox="${frame}"`))
    const picture = await prepared(whole, WIDTH, HEIGHT)
    if (pictures !== mine) return
    mine[mood] = picture
  }
}
