import { PetArt } from '../art/painted/pictures'
import { petSVG } from '../art/pet/pet'
import type { PetSVGOptions } from '../art/pet/types'
import { SPECIES_IDS } from '../art/species'
import { Nutrition } from '../care/rules/nutrition'
import { h } from '../core/dom'
import { fitPortrait } from '../shell/portrait-frame'
import { activePet, S } from '../state/game-state'
import { prepared } from './svg-image'

/** How the pet looks while it plays, what is needed first in front. */
const MOODS = ['excited', 'happy', 'surprised', 'cry'] as const
export type Mood = (typeof MOODS)[number]

/** A picture's size in pixels; it is as wide as high : 1.075. */
const [WIDTH, HEIGHT] = [320, 344]

/** The frame of a drawing that isn't on the page; without a word it shows the whole pet, also its highest crown. */
export function frameOf(svg: string, aim = fitPortrait): string {
  const stand = h('div', { cls: 'measuring', 'aria-hidden': 'true' }, svg)
  document.body.append(stand)
  const drawing = stand.querySelector('svg')!
  aim(drawing)
  stand.remove()
  return drawing.getAttribute('viewBox') ?? ''
}

/** A drawing as text, seen through another frame. */
export const framed = (svg: string, frame = frameOf(svg)): string =>
  svg.replace(/viewBox="[^"]*"/, `viewBox="${frame}"`)

type Looks = Pick<PetSVGOptions, 'species' | 'stage' | 'form' | 'acc' | 'gold' | 'weightState'>

/** One animal for games on the canvas, in all moods. */
class Portraits {
  #pictures: Partial<Record<Mood, HTMLCanvasElement>> = {}
  /** What they were drawn from. */
  #drawn = ''
  readonly #name: string

  constructor(name: string) {
    this.#name = name
  }

  of(mood: Mood): HTMLCanvasElement | null {
    return this.#pictures[mood] ?? this.#pictures.excited ?? null
  }

  /** Draws it mood by mood, unless it looks as it did the last time. */
  async draw(looks: Looks | null): Promise<void> {
    const key = JSON.stringify(looks)
    if (key === this.#drawn) return
    this.#drawn = key
    const mine: Partial<Record<Mood, HTMLCanvasElement>> = {}
    this.#pictures = mine
    if (!looks) return
    let frame = ''
    for (const mood of MOODS) {
      const drawing = petSVG({ ...looks, emotion: mood, uid: `${this.#name}${mood}` })
      frame ||= frameOf(drawing)
      const whole = await PetArt.inline(framed(drawing, frame))
      const picture = await prepared(whole, WIDTH, HEIGHT)
      if (this.#pictures !== mine) return
      mine[mood] = picture
    }
  }
}

const own = new Portraits('gm')
const rival = new Portraits('gr')

/** The active pet; null until it is drawn, or without a pet. */
export const petPicture = (mood: Mood = 'excited') => own.of(mood)

export async function ensurePetImg(): Promise<void> {
  const pet = activePet()
  if (!pet) return own.draw(null)
  const { species, stage, form, acc, gold } = pet
  await own.draw({ species, stage, form, acc, gold, weightState: Nutrition.weightState(pet) })
}

/** The baby that plays for the other side; null until it is drawn. */
export const rivalPicture = (mood: Mood = 'excited') => rival.of(mood)

/** A partner's own pet, or the rival of this match: each has another, never one like the pet. */
export async function ensureRivalImg(partner?: Looks | null): Promise<void> {
  if (partner) return rival.draw(partner)
  const others = SPECIES_IDS.filter(species => species !== activePet()?.species)
  await rival.draw({ species: others[(S.stats.games * 5) % others.length], stage: 'baby' })
}
