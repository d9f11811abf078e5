import { eggSVG } from '../art/eggs'
import { petSVG } from '../art/pet/pet'
import { readyPet, wearReady } from '../art/pet/ready-pet'
import { STAGEP } from '../art/stages'
import { looksOf } from '../care/rules/looks'
import { $, esc } from '../core/dom'
import { own } from '../core/numbers'
import type { PetRecord } from '../state/records'
import { clearHealthData, type Health, isIll, mirrorHealthData, persistentHealth } from './health'
import { BUDDY_MOTION } from './reduced-motion'
import { buddy } from './shared-save'
import { BED, BLANKET } from './signs'

export type Emotion =
  'neutral' | 'happy' | 'excited' | 'sad' | 'angry' | 'surprised' | 'eat' | 'sick' | 'sleeping'

/** The bed that a sleeping pet lies in; without one nobody sees it. */
export function persistentBed(pet = buddy()): { sleeping: boolean; bedId: string } {
  const id: unknown = pet?.bedId || pet?.houseBed
  return {
    sleeping: Boolean(pet?.sleeping),
    bedId: typeof id === 'string' || typeof id === 'number' ? String(id).trim() : '',
  }
}

const layer = (part: 'base' | 'blanket', marks: string, inside: string) =>
  `<svg class="buddy-bed-${part}" viewBox="0 0 180 90" aria-hidden="true" ${marks}>${inside}</svg>`

/** The pet in its bed, and its blanket over it. */
function sleepBedMarkup({ bedId }: { bedId: string }, petArt: string): string {
  const bed = `data-bed-id="${esc(bedId)}"`
  return (
    layer('base', `data-house-bed-state="sleeping" ${bed}`, BED) +
    `<div class="buddy-bed-pose" data-bed-sleep-pose="reclined" data-buddy-real-pet="true" ${bed}>${petArt}</div>` +
    layer('blanket', 'data-buddy-bed-cover="true"', BLANKET)
  )
}

/** What was drawn last; empty text makes the next picture draw anew. */
let petKey = ''
/** The record and the face that it was drawn from. */
let drawnFrom: { pet?: PetRecord; emotion?: Emotion } = {}
let facesLeft = false

export const drawAnew = (): void => {
  petKey = ''
  drawnFrom = {}
}

/** What moves: the groups of the drawing by the end of their id, with what was written last. */
const groups = new Map<string, { element: SVGElement | null; written: string }>()

export function part(name: string) {
  let found = groups.get(name)
  if (!found) {
    found = { element: document.getElementById(`bud-${name}`) as SVGElement | null, written: '' }
    groups.set(name, found)
  }
  return found
}

function drawEgg(place: HTMLElement): void {
  place.style.display = ''
  for (const mark of ['buddyBed', 'houseBedState', 'buddyEmotion']) delete place.dataset[mark]
  clearHealthData(place)
  if (petKey === 'egg') return
  petKey = 'egg'
  groups.clear()
  place.innerHTML = eggSVG('normal', 0, 'bud')
  BUDDY_MOTION.sync(place)
}

/** The parts that stand still become images once: their coats are made of many soft strokes. */
async function dress(drawing = $<SVGSVGElement>('#bud-rig')?.ownerSVGElement): Promise<void> {
  if (!drawing?.clientWidth || wearReady(drawing, facesLeft)) return
  const side = facesLeft
  // Whoever can't make images sees the pet as it was drawn
  await readyPet(drawing, side).catch(() => {})
  if (drawing.isConnected && side === facesLeft) wearReady(drawing, side)
}

/** The sun stays where it is when the pet turns around. */
export function turnLight(left: boolean): void {
  if (left === facesLeft) return
  facesLeft = left
  void dress()
}

function markBed(place: HTMLElement, bedId: string): void {
  if (bedId) Object.assign(place.dataset, { buddyBed: bedId, houseBedState: 'sleeping' })
  else for (const mark of ['buddyBed', 'houseBedState']) delete place.dataset[mark]
}

const sizeOf = (pet: PetRecord) => own(STAGEP, pet.stage)?.size ?? 1

function draw(place: HTMLElement, pet: PetRecord, emotion: Emotion, health: Health, bedId: string): void {
  const { weightState } = health
  const art = petSVG({ ...looksOf(pet), weightState, emotion, uid: 'bud' })
  groups.clear()
  place.innerHTML = bedId ? sleepBedMarkup({ bedId }, art) : art
  const drawing = $<SVGSVGElement>('#bud-rig')!.ownerSVGElement!
  if (bedId) {
    Object.assign(drawing.dataset, { buddyRealPet: 'true', bedSleepPose: 'reclined' })
    const kind = drawing.querySelector('[id$="-bodyg"]') ? 'standard' : 'compact'
    $('.buddy-bed-pose')!.dataset.bedPoseKind = kind
  } else drawing.style.scale = String(sizeOf(pet))
  // The shadow fits the pet
  $('#shade')?.style.setProperty('--bulk', String(bedId ? 1.4 : (place.offsetWidth / 142.6) * sizeOf(pet)))
  mirrorHealthData(drawing, health)
  drawing.dataset.buddyEmotion = emotion
  BUDDY_MOTION.sync(place)
  void dress(drawing)
  if (emotion === 'sleeping') hangDreams()
}

/** The marks of sleep rise from the head, wherever it lies. */
function hangDreams(): void {
  const marks = $('#zzz')!
  const head = $('#bud-headg')?.getBoundingClientRect()
  if (!head?.width) return
  marks.style.setProperty('--dream', '0px 0px')
  const now = marks.getBoundingClientRect()
  const [x, y] = [head.left + 0.8 * head.width - now.left, head.top - 0.6 * now.height - now.top]
  marks.style.setProperty('--dream', `${Math.round(x)}px ${Math.round(y)}px`)
}

/** Shows the pet with a face; it is drawn anew only when it looks different from before. */
export function renderPet(wish: Emotion, health = persistentHealth()): void {
  const place = $('#buddy')!
  const pet = buddy()
  if (!pet) {
    drawEgg(place)
    return
  }
  const { sleeping, bedId } = persistentBed(pet)
  const emotion = isIll() && !sleeping && wish !== 'eat' ? 'sick' : wish
  if (drawnFrom.pet === pet && drawnFrom.emotion === emotion) return
  drawnFrom = { pet, emotion }
  const bed = sleeping ? bedId : ''
  const { species, stage, form, gold, acc, narben, dirty } = looksOf(pet)
  const key = [
    ...[species, stage, emotion, form ?? '', gold ? 'gold' : 'normal', acc.join(','), narben.length, dirty],
    ...[sleeping ? `bed ${bed}` : 'awake', health.weightState, health.nauseaLevel, health.sick],
  ].join('|')
  if (key === petKey) return
  petKey = key
  mirrorHealthData(place, health)
  place.dataset.buddyEmotion = emotion
  // Nobody sleeps on the bare ground of a lock screen
  place.style.display = sleeping && !bed ? 'none' : ''
  markBed(place, bed)
  draw(place, pet, emotion, health, bed)
}
