import { readyPet, wearReady } from '../../art/pet/ready-pet'
import { type Pose, poseEnds, poseHomePet } from '../../care/home/pose'
import { $ } from '../../core/dom'
import { setTransform } from '../../core/film'
import { own } from '../../core/numbers'
import { now } from '../../core/time'
import { petStirred } from '../../shell/moment'
import { activePet } from '../../state/game-state'
import { cue } from './effects'
import { petEl } from './kernel'

/** How far each part of a pet turns, in degrees; mouth and eyes grow by a factor, brows move in units of the drawing. */
interface Figure {
  head: number
  ear: number
  tail: number
  wing: number
  arm: number
  leg: number
  brow: number
  mouth: number
  eye: number
}

interface PoseRow extends Figure {
  /** How long the pose is held, with its way there and back, in milliseconds. */
  ms: number
  /** When it is reached: a blow with its contact, a hit at once. */
  reached: number
  /** How far the pet draws back before. */
  windup: number
}

const REST: Figure = { head: 0, ear: 0, tail: 0, wing: 0, arm: 0, leg: 0, brow: 0, mouth: 1, eye: 1 }

const POSES: Readonly<Record<Pose, PoseRow>> = {
  atk: {
    head: 22,
    ear: 16,
    tail: -12,
    wing: 26,
    arm: -38,
    leg: 14,
    brow: -2.2,
    mouth: 1.3,
    eye: 0.85,
    ms: 460,
    reached: 165,
    windup: 0.45,
  },
  hit: {
    head: -26,
    ear: -20,
    tail: 10,
    wing: -20,
    arm: 30,
    leg: -16,
    brow: 2.6,
    mouth: 1.4,
    eye: 1.25,
    ms: 420,
    reached: 60,
    windup: 0,
  },
  heal: {
    head: -14,
    ear: -10,
    tail: 8,
    wing: 10,
    arm: -16,
    leg: 4,
    brow: -1.4,
    mouth: 1,
    eye: 1,
    ms: 600,
    reached: 200,
    windup: 0,
  },
}

/** The last part of a pose leads back. */
const WAY_BACK = 0.36

/** The left fighter is drawn mirrored, the right one looks to the left: both lean towards each other. */
const LEANS_LEFT: readonly string[] = ['arA', 'arAoth', 'arB', 'tff']

type Turning = readonly [
  part: string,
  by: keyof Figure,
  share: number,
  x: number,
  y: number,
  pivotOf?: string,
]

/** What turns, by which share of which angle, and about which point where the drawing names none. */
const TURNING: readonly Turning[] = [
  ['headg', 'head', 1, 100, 78],
  ['headacc', 'head', 1, 100, 78, 'headg'],
  ['bodyg', 'head', 0.35, 100, 172],
  ['earL', 'ear', 1, 100, 60],
  ['earR', 'ear', 1, 100, 60],
  ['tailg', 'tail', 1, 100, 158],
  ['armL', 'arm', -1, 100, 150],
  ['armR', 'arm', 1, 100, 150],
  ['handacc', 'arm', 1, 100, 150],
  ['legL', 'leg', 1, 100, 170],
  ['legR', 'leg', -1, 100, 170],
]

type Group = SVGElement | null

interface Rig {
  prefix: string
  part(name: string): Group
}

function rigIn(root: ParentNode, prefix: string): Rig {
  const found = new Map<string, Group>()
  const part = (name: string) => {
    if (!found.has(name)) found.set(name, root.querySelector(`#${CSS.escape(`${prefix}-${name}`)}`))
    return found.get(name) ?? null
  }
  return { prefix, part }
}

function put(group: Group | undefined, transform: string): void {
  if (group) setTransform(group, transform)
}

const about = (x: unknown, y: unknown, k: number) =>
  `translate(${x} ${y}) scale(${k.toFixed(2)}) translate(${-Number(x)} ${-Number(y)})`

/** Moves the groups of a drawn pet; a species without some of them moves the others. */
function write({ prefix, part }: Rig, figure: Figure): void {
  const sign = LEANS_LEFT.includes(prefix) ? -1 : 1
  for (const [name, by, share, x, y, pivotOf] of TURNING) {
    const group = part(name)
    const angle = (figure[by] * share * sign).toFixed(1)
    const { px = x, py = y } = (pivotOf ? part(pivotOf) : group)?.dataset ?? {}
    put(group, Number(angle) ? `rotate(${angle} ${px} ${py})` : '')
  }
  for (const side of ['L', 'R']) {
    const brow = figure.brow.toFixed(1)
    put(part(`brow${side}`), Number(brow) ? `translate(0 ${brow})` : '')
    const angle = (figure.wing * (side === 'L' ? -1 : 1)).toFixed(1)
    put(part(`wing${side}g`)?.firstElementChild as Group | undefined, Number(angle) ? `rotate(${angle})` : '')
  }
  const mouth = part('mouthg')
  const line = Number(mouth?.dataset?.my ?? 120)
  const open = figure.mouth
  put(mouth, open === 1 ? '' : `translate(0 ${(line * (1 - open)).toFixed(1)}) scale(1 ${open.toFixed(2)})`)
  const eyes = part('eyesg')
  const { px = 100, py = 90 } = eyes?.dataset ?? {}
  put(eyes, figure.eye === 1 ? '' : about(px, py, figure.eye))
}

const KEYS = Object.keys(REST) as (keyof Figure)[]

const between = (from: Figure, to: Figure, share: number): Figure =>
  Object.fromEntries(KEYS.map(key => [key, from[key] + (to[key] - from[key]) * share])) as unknown as Figure

const enlarged = (row: Figure, mul: number): Figure => between(REST, row, mul)

const smooth = (share: number) => share * share * (3 - 2 * share)

/** How much of a pose is seen after `passed` milliseconds: drawing back, the pose itself, the way to rest. */
function amount({ ms, reached, windup }: PoseRow, passed: number): number {
  const back = ms * (1 - WAY_BACK)
  if (passed >= back) return 1 - smooth(Math.min(1, (passed - back) / (ms - back)))
  const share = Math.min(1, passed / reached)
  if (!windup) return smooth(share)
  return share < 0.55 ? -windup * smooth(share / 0.55) : -windup + (1 + windup) * ((share - 0.55) / 0.45) ** 2
}

interface Posing {
  timer: number
  frame: number
}

/** One pose at a time for each drawing. */
const posing = new Map<string, Posing>()

function stop(prefix: string): void {
  const before = posing.get(prefix)
  if (!before) return
  clearTimeout(before.timer)
  cancelAnimationFrame(before.frame)
  posing.delete(prefix)
}

function rest(rig: Rig): void {
  stop(rig.prefix)
  write(rig, REST)
}

/** After its first pose a fighter wears ready images: the next ones cost less. At home the hour lights them. */
async function settle(rig: Rig): Promise<void> {
  rest(rig)
  const drawing = rig.part('rig')?.closest('svg')
  if (!drawing || rig.prefix === 'hm' || wearReady(drawing)) return
  await readyPet(drawing)
  wearReady(drawing)
}

/**
 * Lets a drawn pet strike a pose: it draws back, strikes and returns to rest. `prefix` is the uid of its drawing. A
 * new pose takes the place of the last one; an unknown one is rest.
 */
export function combatRigPose(
  root: ParentNode | null,
  prefix: string,
  pose: string,
  { big = false }: { big?: boolean } = {},
): void {
  if (!root) return
  const row = own(POSES, pose)
  const home = prefix === 'hm'
  if (home) {
    poseEnds.at = row ? now() + row.ms : 0
    petStirred()
  }
  const rig = rigIn(root, prefix)
  if (!row) {
    rest(rig)
    return
  }
  stop(prefix)
  const full = enlarged(row, big ? 1.6 : 1)
  const start = performance.now()
  const state: Posing = {
    timer: window.setTimeout(() => settle(rig).catch(() => {}), row.ms),
    frame: 0,
  }
  let before = Number.NaN
  const next = () => {
    const share = amount(row, performance.now() - start)
    if (share !== before) write(rig, between(REST, full, share))
    before = share
    state.frame = requestAnimationFrame(next)
  }
  posing.set(prefix, state)
  next()
}

/** What is seen around the pet at home while it poses. */
const HOME_CUES: Readonly<Record<Pose, string>> = { atk: 'switch', hit: 'hit', heal: 'heal' }

export function install(): void {
  poseHomePet.fill((pose, big) => {
    const stage = $('#stage')
    const pet = activePet()
    combatRigPose(stage, 'hm', pose, { big })
    if (!stage || !pet) return
    cue({ owner: pet, dom: stage, actor: 'hm', kind: HOME_CUES[pose], element: petEl(pet.species) })
  })
}
