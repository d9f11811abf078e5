import { PetArt } from '../art/painted/pictures'
import { petSVG } from '../art/pet/pet'
import { wantsLessMotion } from '../core/motion'
import { framed, frameOf } from './pet-pictures'
import { drawPicture } from './sprites'
import { prepared } from './svg-image'

type Ctx = CanvasRenderingContext2D

/** What a pet looks like, whoever it belongs to. */
export interface Looks {
  species: string
  stage?: string
  acc?: readonly string[]
  form?: string | null
  gold?: boolean
  narben?: readonly unknown[]
  weightState?: string
}

/** What a drawn pet is doing. */
export interface Pose {
  moving?: boolean
  /** One stride for each unit. */
  phase?: number
  air?: boolean
  duck?: boolean
  /** It has won, or lost. */
  mood?: 'cheer' | 'sad'
  /** -1 looks to the left. */
  facing?: number
  maxWidth?: number
}

interface Bounds {
  x: number
  y: number
  w: number
  h: number
}

/** The pictures of one pet in motion, cut to what is painted, and where in the whole frame each of them lies. */
export interface Bank {
  frames: HTMLCanvasElement[]
  places: Bounds[]
  /** The place of the standing pet. */
  bounds: Bounds | null
}

const STRIDE = 8
const [JUMP, DUCK, CHEER, SAD] = [STRIDE, STRIDE + 1, STRIDE + 2, STRIDE + 3]
const [WIDTH, HEIGHT] = [256, 280]
const MOST_BANKS = 16

const PARTS = ['legL', 'legR', 'armL', 'armR', 'handacc', 'tailg'] as const
/** Degrees by which each part is turned. */
type Angles = readonly number[]

const AIRBORNE: Angles = [-25, 25, -38, 38, 0, 0]
const LOW: Angles = [42, -42, 30, -30, 0, 0]
const STILL: Angles = [0, 0, 0, 0, 0, 0]

const running = (frame: number): Angles => {
  const w = Math.sin((frame / STRIDE) * 2 * Math.PI)
  return [34 * w, -34 * w, -26 * w, 26 * w, 26 * w, 8 * w]
}

const GROUP = /<g id="([^"]*)-(legL|legR|armL|armR|handacc|tailg)" data-px="([^"]*)" data-py="([^"]*)"[^>]*>/g

/** The drawing with its limbs turned, and nothing in it moving by itself. */
export function poseSVG(svg: string, angles: Angles): string {
  return svg
    .replace(/<animate\w*\b[^>]*?(?:\/>|>[^<]*<\/animate\w*>)/g, '')
    .replace(GROUP, (_whole, uid: string, part: (typeof PARTS)[number], x: string, y: string) => {
      const angle = angles[PARTS.indexOf(part)].toFixed(2)
      return `<g id="${uid}-${part}" transform="rotate(${angle} ${x} ${y})">`
    })
}

function drawings(looks: Looks): string[] {
  const figure = (emotion: string) => petSVG({ ...looks, emotion, uid: 'gait' })
  const [happy, excited, cry] = ['happy', 'excited', 'cry'].map(figure)
  const stride = Array.from({ length: STRIDE }, (_, frame) => poseSVG(happy, running(frame)))
  return [
    ...stride,
    poseSVG(happy, AIRBORNE),
    poseSVG(happy, LOW),
    poseSVG(excited, AIRBORNE),
    poseSVG(cry, STILL),
  ]
}

/** One frame for all poses, so that the pet keeps its size and place from picture to picture. */
function commonFrame(poses: string[]): string {
  const boxes = [poses[2], poses[6], poses[JUMP]].map(svg => frameOf(svg).split(' ').map(Number))
  const left = Math.min(...boxes.map(([x]) => x)) - 5
  const top = Math.min(...boxes.map(([, y]) => y)) - 5
  const right = Math.max(...boxes.map(([x, , w]) => x + w)) + 5
  const bottom = Math.max(...boxes.map(([, y, , h]) => y + h)) + 5
  const high = Math.max(bottom - top, ((right - left) * HEIGHT) / WIDTH)
  const wide = (high * WIDTH) / HEIGHT
  return [(left + right - wide) / 2, bottom - high, wide, high].join(' ')
}

/** Where a pet is painted. */
function paintedBounds(picture: HTMLCanvasElement): Bounds | null {
  const { data } = picture.getContext('2d')!.getImageData(0, 0, WIDTH, HEIGHT)
  let [left, top, right, bottom] = [WIDTH, HEIGHT, -1, -1]
  for (let at = 3, i = 0; at < data.length; at += 4, i++) {
    if (data[at] <= 2) continue
    const x = i % WIDTH
    const y = (i - x) / WIDTH
    left = Math.min(left, x)
    right = Math.max(right, x)
    top = Math.min(top, y)
    bottom = y
  }
  return right < 0 ? null : { x: left, y: top, w: right - left + 1, h: bottom - top + 1 }
}

/** Only what is painted is worth turning. */
function cut(whole: HTMLCanvasElement, { x, y, w, h }: Bounds): HTMLCanvasElement {
  const picture = Object.assign(document.createElement('canvas'), { width: w, height: h })
  picture.getContext('2d')!.drawImage(whole, -x, -y)
  return picture
}

/** By looks; the oldest go first. */
export const banks = new Map<string, Bank>()

/** The pets of the open round, by seat. */
let seats: Bank[] = []

async function fill(bank: Bank, looks: Looks): Promise<void> {
  // The start card comes first
  await new Promise(resolve => setTimeout(resolve, 30))
  const poses = drawings(looks)
  const frame = commonFrame(poses)
  for (const [i, pose] of poses.entries()) {
    const whole = await PetArt.inline(framed(pose, frame))
    const picture = await prepared(whole, WIDTH, HEIGHT)
    const at = paintedBounds(picture)
    if (!at) continue
    bank.bounds ??= at
    bank.places[i] = at
    bank.frames[i] = cut(picture, at)
  }
}

/** Draws these pets in all their poses, unless they are drawn already. A pet that can't be drawn has a stand-in. */
export function prepareGait(roster: readonly Looks[]): void {
  seats = roster.map(looks => {
    const { species, stage, acc, form, gold, narben, weightState } = looks
    const seen = { species, stage, acc, form, gold: Boolean(gold), narben, weightState }
    const key = JSON.stringify(seen)
    const known = banks.get(key)
    if (known) return known
    const bank: Bank = { frames: [], places: [], bounds: null }
    banks.set(key, bank)
    if (banks.size > MOST_BANKS) banks.delete(banks.keys().next().value!)
    fill(bank, seen).catch(error => {
      banks.delete(key)
      console.warn('A pet in motion could not be drawn', error)
    })
    return bank
  })
}

function frameFor({ mood, air, duck, moving, phase = 0 }: Pose): number {
  if (mood) return mood === 'cheer' ? CHEER : SAD
  if (air) return JUMP
  if (duck) return DUCK
  const step = Math.floor(phase * STRIDE) % STRIDE
  return moving && !wantsLessMotion() ? (step + STRIDE) % STRIDE : 0
}

/** Draws the pet of a seat, standing on (x, footY); false as long as it has no picture. */
export function drawGait(
  ctx: Ctx,
  x: number,
  footY: number,
  height: number,
  seat: number,
  pose: Pose,
): boolean {
  const bank = seats[seat]
  const wanted = frameFor(pose)
  const frame = bank?.frames[wanted] ? wanted : 0
  const picture = bank?.frames[frame]
  if (!picture || !bank.bounds) return false
  const at = bank.places[frame]
  const { x: left, y: top, w, h } = bank.bounds
  const scale = Math.min(height / h, (pose.maxWidth ?? Number.POSITIVE_INFINITY) / w)
  ctx.save()
  ctx.translate(Math.round(x), Math.round(footY))
  if (pose.facing === -1) ctx.scale(-1, 1)
  drawPicture(
    ctx,
    picture,
    (at.x - left - w / 2) * scale,
    (at.y - top - h) * scale,
    at.w * scale,
    at.h * scale,
  )
  ctx.restore()
  return true
}

/** The widest prepared pet, as a share of its height. */
export const widestGait = (): number =>
  Math.max(1, ...seats.map(({ bounds }) => (bounds ? bounds.w / bounds.h : 1)))
