import { esc } from '../core/dom'
import { clamp, own } from '../core/numbers'
import { slot } from '../core/seams'
import { mulberry32 } from '../core/seeded'
import { d1 } from './drawing'
import { paintedEgg } from './sources'
import { starPath } from './star'

interface Shell {
  base: string
  spot: string
  /** Cracks on the small surfaces. */
  line: string
  /** Cracks: a dark line over a light seam. */
  ink: string
  seam: string
  decoration: (spot: string) => string
}

const dots = (spots: [number, number, number][], colour: string) =>
  spots.map(([x, y, r]) => `<circle cx="${x}" cy="${y}" r="${r}" fill="${colour}"/>`).join('')

const star = (x: number, y: number, r: number, fill: string, edge = '') =>
  `<path d="${starPath(x, y, r)}" fill="${fill}"${edge ? ` stroke="${edge}" stroke-width="1.2"` : ''}/>`

const arcs = () => {
  const bands = ['#FF9AA2', '#FFD97D', '#A8E6CF', '#9AD0EC'].map((colour, i) => {
    const y = 52 + 8 * i
    return `<path d="M28 ${y}Q50 ${y - 12} 72 ${y}" stroke="${colour}"/>`
  })
  return `<g fill="none" stroke-width="4">${bands.join('')}</g>`
}

const SHELLS: Record<string, Shell> = {
  normal: {
    base: '#FFF3E0',
    spot: '#FFD9B8',
    line: '#F0C89A',
    ink: '#7A4A22',
    seam: '#FFF8EC',
    decoration: spot =>
      dots(
        [
          [42, 52, 6],
          [62, 38, 4.5],
          [56, 68, 5],
        ],
        spot,
      ),
  },
  glitter: {
    base: '#E8E4FA',
    spot: '#C9BEF0',
    line: '#A99DE0',
    ink: '#4B3C99',
    seam: '#F8F5FF',
    decoration: () => star(44, 50, 6, '#B8A8F0') + star(62, 36, 4, '#D0C4F8') + star(58, 66, 4.6, '#C0B0F4'),
  },
  rainbow: {
    base: '#FFF6F8',
    spot: '#FFD9E8',
    line: '#F0B8D0',
    ink: '#9A3B66',
    seam: '#FFFFFF',
    decoration: arcs,
  },
  legendary: {
    base: '#FFF3D0',
    spot: '#F0C868',
    line: '#D8A83C',
    ink: '#74500A',
    seam: '#FFF9E2',
    decoration: () =>
      star(50, 44, 10, '#FFE9A0', '#D8A83C') + star(30, 60, 4.5, '#FFE9A0') + star(70, 64, 4.5, '#FFE9A0'),
  },
  mythic: {
    base: '#E9DCFF',
    spot: '#A58BE8',
    line: '#6F56B3',
    ink: '#24164F',
    seam: '#F2EAFF',
    decoration: () =>
      `${star(50, 43, 10, '#D8C8FF', '#6F56B3')}<path d="M29 66Q50 48 71 66" fill="none" stroke="#7CF2E8" stroke-width="3" stroke-linecap="round"/>` +
      dots([[33, 55, 3.6]], '#D8C8FF') +
      dots([[68, 58, 3.2]], '#7CF2E8'),
  },
}

/** An egg of an unknown kind is plain, with arcs. */
const shellOf = (type: string): Shell => own(SHELLS, type) ?? { ...SHELLS.normal, decoration: arcs }

type Spot = [number, number]

const TRUNK_STEPS = 5
const SPOKES = 5

interface Crack {
  way: Spot[]
  width: number
  isBranch?: boolean
}

/** The cracks of an egg inside an ellipse: one jagged trunk, short branches, and before the hatch long lines all over. */
function crackTree(seed: number, cx: number, cy: number, rx: number, ry: number, level: number): Crack[] {
  if (!(level > 0)) return []
  const next = mulberry32(Math.trunc(seed) | 0)
  const between = (a: number, b: number) => a + next() * (b - a)
  const step = Math.min(rx, ry)
  const inside = ([x, y]: Spot, reach: number): Spot => {
    const [nx, ny] = [(x - cx) / rx, (y - cy) / ry]
    const distance = Math.hypot(nx, ny)
    if (distance <= reach) return [x, y]
    return [cx + (nx / distance) * reach * rx, cy + (ny / distance) * reach * ry]
  }
  const start = between(0, 2 * Math.PI)
  let direction = start + Math.PI + between(-0.3, 0.3)
  const x0 = cx + Math.cos(start) * rx * between(0, 0.22)
  const y0 = cy + Math.sin(start) * ry * between(0, 0.22)
  const trunk: Spot[] = [[x0, y0]]
  for (let i = 0; i < TRUNK_STEPS; i++) {
    direction += between(-0.7, 0.7)
    const length = step * between(0.19, 0.29)
    const [x, y] = trunk[i]
    trunk.push(inside([x + Math.cos(direction) * length, y + Math.sin(direction) * length], 0.82))
  }
  const branches = [0, 1].map((): Spot[] => {
    const i = 1 + Math.floor(between(0, 2))
    const [fork, before] = [trunk[i], trunk[i - 1]]
    const along = Math.atan2(fork[1] - before[1], fork[0] - before[0])
    const side = next() < 0.5 ? 1 : -1
    const away = along + side * between(1.3, 1.85)
    const x = fork[0] + Math.cos(away) * step * between(0.11, 0.19)
    const y = fork[1] + Math.sin(away) * step * between(0.11, 0.19)
    return [fork, inside([x, y], 0.82)]
  })
  const shown = clamp(2 + level, 0, TRUNK_STEPS)
  const cracks: Crack[] = [{ way: trunk.slice(0, shown + 1), width: 1.8 + 0.28 * level }]
  for (const way of branches.slice(0, level >= 3 ? 2 : 1)) {
    cracks.push({ way, width: 1.1 + 0.12 * level, isBranch: true })
  }
  if (level < 3) return cracks
  for (let k = 0; k < SPOKES; k++) {
    const base = start + ((k + 1) * 2 * Math.PI) / (SPOKES + 1)
    let heading = base + Math.PI + between(-0.3, 0.3)
    const spoke: Spot[] = [[cx + Math.cos(base) * rx * 0.85, cy + Math.sin(base) * ry * 0.85]]
    for (let i = 0; i < 5; i++) {
      heading += between(-0.45, 0.45)
      const length = step * between(0.22, 0.32)
      const [x, y] = spoke[i]
      spoke.push(inside([x + Math.cos(heading) * length, y + Math.sin(heading) * length], 0.9))
    }
    cracks.push({ way: spoke, width: 2.1 })
  }
  return cracks
}

/** The same seed gives the same cracks, and a higher level only adds to those of the lower ones. */
export function eggCrackPaths(
  seed: number,
  cx: number,
  cy: number,
  rx: number,
  ry: number,
  level: number,
  colour: string,
): string {
  const lines = crackTree(seed, cx, cy, rx, ry, level).map(({ way, width, isBranch }) => {
    const points = way.map(([x, y]) => `${d1(x)} ${d1(y)}`).join('L')
    return `<path d="M${points}" fill="none" stroke="${colour}" stroke-width="${d1(width)}" stroke-linejoin="round"${isBranch ? ' opacity=".8"' : ''}/>`
  })
  return lines.join('')
}

const JAGS = 4

/** A crack as it splits a shell: a hair at its end, a gap where it began, and never quite straight. */
function gap({ way, width, isBranch }: Crack, random: () => number): string {
  const [one, other]: [Spot[], Spot[]] = [[], []]
  const last = (way.length - 1) * JAGS
  for (let i = 0; i <= last; i++) {
    const k = Math.min(Math.floor(i / JAGS), way.length - 2)
    const [[ax, ay], [bx, by]] = [way[k], way[k + 1]]
    const share = i / JAGS - k
    const long = Math.hypot(bx - ax, by - ay) || 1
    const [nx, ny] = [(ay - by) / long, (bx - ax) / long]
    const along = i / last
    const half =
      width * (isBranch ? 0.34 * (1 - along) : 0.32 * Math.sin(Math.PI * (0.12 + 0.88 * along)) ** 0.7)
    const off = i % JAGS ? (random() - 0.5) * 0.42 * width : 0
    const [x, y] = [ax + (bx - ax) * share + nx * off, ay + (by - ay) * share + ny * off]
    const open = half * (0.7 + 0.6 * random())
    one.push([x + nx * open, y + ny * open])
    other.unshift([x - nx * open, y - ny * open])
  }
  const d2 = (value: number) => Math.round(value * 100) / 100
  return `M${[...one, ...other].map(([x, y]) => `${d2(x)} ${d2(y)}`).join('L')}Z`
}

/** The gaps within the cracks of a whole egg, as one path. */
export function crackGaps(seed: number, level: number): string {
  const random = mulberry32(Math.trunc(seed) | 0)
  return crackTree(seed, 50, 52, 27, 39, level)
    .map(crack => gap(crack, random))
    .join('')
}

/** The cracks as they are seen on a shell: dark lines with a light edge below them. */
function eggCracks(
  seed: number,
  cx: number,
  cy: number,
  rx: number,
  ry: number,
  level: number,
  type: string,
): string {
  if (!(level > 0)) return ''
  const { ink, seam } = shellOf(type)
  const cracks = (colour: string) => eggCrackPaths(seed, cx, cy, rx, ry, level, colour)
  return `<g data-egg-cracks="${Number(level)}"><g opacity=".8" transform="translate(.7 .9)">${cracks(seam)}</g>${cracks(ink)}</g>`
}

type DrawCracks = (seed: number, type: string, level: number) => string

/** The cracks on the shell of a whole egg; where the pet lives outside the game they are softer. */
export const shellCracks = slot<DrawCracks>((seed, type, level) =>
  eggCracks(seed, 50, 52, 27, 39, level, type),
)

/** The same cracks in one soft colour, for the lock screen and the overlay. */
export const softCracks: DrawCracks = (seed, type, level) =>
  eggCrackPaths(seed, 50, 52, 27, 39, level, shellOf(type).line)

const SHADOW = '<ellipse cx="50" cy="98" rx="30" ry="7" fill="rgba(120,80,40,.14)"/>'
const OUTLINE = 'M50 8Q80 14 80 60Q80 94 50 94Q20 94 20 60Q20 14 50 8Z'

/** The same cracks, cut to the fine gaps as which a shell breaks. */
export const fineCracks = (seed: number, type: string, level: number, id: string) =>
  level > 0
    ? `<clipPath id="${id}-gaps"><path d="${crackGaps(seed, level)}"/></clipPath><g clip-path="url(#${id}-gaps)">${shellCracks(seed, type, level)}</g>`
    : ''

function drawEgg(type: string, id: string, cracks: string): string {
  const painted = paintedEgg(type)
  const picture = (defs: string, inside: string) =>
    `<svg viewBox="0 0 100 110">${defs}<g id="${id}-eggrig">${SHADOW}${inside}</g></svg>`
  if (painted) return picture('', painted + cracks)
  const { base, spot, decoration } = shellOf(type)
  const shine = `<defs><radialGradient id="${id}-eg" cx=".36" cy=".3" r=".9"><stop stop-color="#FFFFFF"/><stop offset=".45" stop-color="${base}"/><stop offset="1" stop-color="${spot}"/></radialGradient></defs>`
  const shell = `<path d="${OUTLINE}" fill="url(#${id}-eg)"/>`
  const light = '<ellipse cx="38" cy="30" rx="12" ry="8" fill="#FFFFFF" opacity=".5"/>'
  return picture(shine, shell + decoration(spot) + cracks + light)
}

/** An egg of its kind with cracks from 0 to 3, as one picture of 100 by 110 units. */
export const eggSVG = (type: string, crack = 0, uid?: string, seed?: number | null) =>
  drawEgg(type, esc(uid || 'e0'), shellCracks(seed ?? 1, type, crack))

/** One of the player's own eggs, seen close by. */
export const ownEggSVG = (
  { type, placedAt }: { type: string; placedAt: number },
  crack: number,
  uid: string,
) => drawEgg(type, esc(uid), fineCracks(placedAt, type, crack, esc(uid)))
