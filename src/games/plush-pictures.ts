import { petSVG } from '../art/pet/pet'
import { SPECIES_IDS } from '../art/species'
import { closePortrait } from '../shell/portrait-frame'
import { framed, frameOf } from './pet-pictures'
import { svgDataSrc } from './svg-image'

/** All babies in one size, awake or asleep; or each as large as it fits on a card. */
export type PlushPose = 'happy' | 'sleeping' | 'card'

/** High enough for the longest antlers. */
const FRAME = '0 -40 200 255'

/** Kept as long as the page lives: to read a drawing costs an old phone more than a frame has. */
const pictures = new Map<string, HTMLImageElement>()

/** The address of a baby's picture, for an image element. */
export function plushPicture(species: string, pose: PlushPose, gold = false): string {
  const key = `${species} ${pose} ${gold}`
  let picture = pictures.get(key)
  if (!picture) {
    picture = new Image()
    const emotion = pose === 'card' ? 'happy' : pose
    const drawing = petSVG({ species, stage: 'baby', emotion, gold, uid: 'plush' })
    const frame = pose === 'card' ? frameOf(drawing, closePortrait) : FRAME
    picture.src = svgDataSrc(framed(drawing, frame))
    pictures.set(key, picture)
  }
  return picture.src
}

const whenIdle = (work: () => void) =>
  'requestIdleCallback' in globalThis ? requestIdleCallback(work) : setTimeout(work, 30)

let waiting: (readonly [string, PlushPose])[] = []

function next(): void {
  const plush = waiting.shift()
  if (!plush) return
  plushPicture(...plush)
  whenIdle(next)
}

/** Draws all babies in these poses, one after another, whenever there is time. */
export function preparePlush(...poses: PlushPose[]): void {
  const isResting = !waiting.length
  waiting = poses.flatMap(pose => SPECIES_IDS.map(species => [species, pose] as const))
  if (isResting) whenIdle(next)
}
