import { COLS, ROWS } from './connect-four-rules'

/** The rack is drawn with places of 100 units, and a frame around them. */
const FRAME = 22
const HOLE = 41
const HEIGHT = ROWS * 100 + 2 * FRAME
/** On a lying phone the places are low; so many times wider apart, a finger still finds its column. */
export const LYING = 1.38

const hole = (x: number, y: number) =>
  `M${x - HOLE} ${y}a${HOLE} ${HOLE} 0 1 0 ${2 * HOLE} 0a${HOLE} ${HOLE} 0 1 0 ${-2 * HOLE} 0Z`

/** The front of the rack: painted wood with holes, behind which the chips fall. Its columns are `wide` places apart. */
export function rackFront(wide = 1): string {
  const width = COLS * 100 * wide + 2 * FRAME
  const name = `c4-${wide === 1 ? 'standing' : 'lying'}`
  const grain = (y: number, i: number) =>
    `M${FRAME} ${y}q${150 + 30 * (i % 3)} ${i % 2 ? -9 : 8} ${330} 0t${width - 330 - 2 * FRAME} ${i % 3 ? 4 : -5}`
  const middles = Array.from({ length: ROWS * COLS }, (_, i) => [
    FRAME + 100 * wide * ((i % COLS) + 0.5),
    FRAME + 50 + 100 * Math.floor(i / COLS),
  ])
  const holes = middles.map(([x, y]) => hole(x, y)).join('')
  const rims = middles.map(([x, y]) => `<use href="#${name}-rim" x="${x}" y="${y}"/>`).join('')
  const grains = Array.from({ length: 15 }, (_, i) => grain(18 + i * 43, i)).join('')
  const plate = `M34 0H${width - 34}a34 34 0 0 1 34 34V${HEIGHT - 26}a26 26 0 0 1-26 26H26a26 26 0 0 1-26-26V34A34 34 0 0 1 34 0Z`
  return `<svg class="rack ${name}" viewBox="0 0 ${width} ${HEIGHT}" aria-hidden="true">
    <defs>
      <linearGradient id="${name}-wood" x1="0" y1="0" x2=".35" y2="1"><stop stop-color="#93c8e8"/><stop offset=".55" stop-color="#6fabd6"/><stop offset="1" stop-color="#5590c0"/></linearGradient>
      <g id="${name}-rim" fill="none"><path d="M-31 31A44 44 0 0 1 31-31" stroke="#3d719f" stroke-width="6" opacity=".75"/><path d="M31-31A44 44 0 0 1-31 31" stroke="#cdeafb" stroke-width="4.5" opacity=".85"/></g>
    </defs>
    <path d="M36 ${HEIGHT - 20}h74l14 66q3 14-12 14H12q-14 0-9-14ZM${width - 36} ${HEIGHT - 20}h-74l-14 66q-3 14 12 14h100q14 0 9-14Z" fill="#477ea9"/>
    <path d="M40 ${HEIGHT - 20}h58l10 52H20ZM${width - 40} ${HEIGHT - 20}h-58l-10 52h88Z" fill="#6aa5cf"/>
    <path d="${plate}${holes}" fill="url(#${name}-wood)" fill-rule="evenodd"/>
    <clipPath id="${name}-plate"><path d="${plate}${holes}" clip-rule="evenodd"/></clipPath>
    <path d="${grains}" clip-path="url(#${name}-plate)" fill="none" stroke="#3f78a8" stroke-width="2.4" opacity=".22"/>
    <path d="M10 ${HEIGHT - 40}V36Q10 9 38 9H${width - 60}" fill="none" stroke="#dff2fd" stroke-width="5" stroke-linecap="round" opacity=".7"/>
    <path d="M${width - 6} 60V${HEIGHT - 30}q0 24-24 24H60" fill="none" stroke="#35658f" stroke-width="6" stroke-linecap="round" opacity=".5"/>
    ${rims}</svg>`
}

const GRAVITY = 240
const BOUNCE = 0.3
const MS = 500

/** How a chip falls through so many places, bounces twice and lies: half a second from the very top. */
export function fallOf(places: number): { frames: Keyframe[]; lands: number } {
  const fall = Math.sqrt((2 * places) / GRAVITY)
  const frames: Keyframe[] = [{ offset: 0, transform: `translateY(${-100 * places}%)` }]
  const steps = (from: number, seconds: number, heightAt: (t: number) => number) => {
    for (let i = 1; i <= 6; i++) {
      const t = (seconds * i) / 6
      frames.push({
        offset: Math.min(1, ((from + t) * 1000) / MS),
        transform: `translateY(${-100 * heightAt(t)}%)`,
      })
    }
  }
  steps(0, fall, t => places - (GRAVITY * t * t) / 2)
  let start = fall
  let speed = GRAVITY * fall
  for (let i = 0; i < 2; i++) {
    speed *= BOUNCE
    const lift = speed
    const hop = (2 * lift) / GRAVITY
    steps(start, hop, t => lift * t - (GRAVITY * t * t) / 2)
    start += hop
  }
  frames.push({ offset: 1, transform: 'translateY(0)' })
  return { frames, lands: fall * 1000 }
}
