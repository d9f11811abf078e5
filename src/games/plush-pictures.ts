import { petSVG } from '../art/pet/pet'
import { SPECIES_IDS } from '../art/species'
import { svgDataSrc } from './svg-image'

export type PlushMood = 'happy' | 'sleeping'

/** High enough for the longest antlers. */
const FRAME = 'viewBox="0 -40 200 255"'

/** Kept as long as the page lives: to read a drawing costs an old phone more than a frame has. */
const pictures = new Map<string, HTMLImageElement>()

/** The address of a baby's picture, for an image element. */
export function plushPicture(species: string, mood: PlushMood, gold = false): string {
  const key = `${species} ${mood} ${gold}`
  let picture = pictures.get(key)
  if (!picture) {
    picture = new Image()
    const drawing = petSVG({ species, stage: 'baby', emotion: mood, gold, uid: 'plush' })
    picture.src = svgDataSrc(drawing.replace(/viewBox="[^"]*"/, FRAME))
    pictures.set(key, picture)
  }
  return picture.src
}

const whenIdle = (work: () => void) =>
  'requestIdleCallback' in globalThis ? requestIdleCallback(work) : setTimeout(work, 30)

let waiting: (readonly [string, PlushMood])[] = []

function next(): void {
  const plush = waiting.shift()
  if (!plush) return
  plushPicture(...plush)
  whenIdle(next)
}

/** Draws all babies in these moods, one after another, whenever there is time. */
export function preparePlush(...moods: PlushMood[]): void {
  const isResting = !waiting.length
  waiting = moods.flatMap(mood => SPECIES_IDS.map(species => [species, mood] as const))
  if (isResting) whenIdle(next)
}
