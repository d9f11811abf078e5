import { eggCracks063, eggSVG } from '../../art/eggs'
import { activeEgg, eggCrack, eggHeat, eggStage } from '../../care/rules/eggs'
import { $, esc } from '../../core/dom'
import { op } from '../../core/op'
import { mulberry32 } from '../../core/seeded'
import type { InventoryEgg } from '../../state/records'
import './nest-cave.css'

const HEIGHT = 760
const NEST_LINE = 0.6 * HEIGHT - 12
/** The nest is laid out on a grid this wide. */
const GRID = 224

/** The painted cave and nest; an empty answer leaves the drawn ones. The painted art fills both. */
export const paintedCave = op((_width: number, _height: number) => '')
export const paintedNest = op(
  (_x: number, _y: number, _width: number, _height: number, _part: 'whole' | 'front') => '',
)

const d1 = (value: number) => Math.round(value * 10) / 10

/** A warm cave with a round opening to the evening, moss and little lights. */
function cave(width: number): string {
  const random = mulberry32(17)
  const x = (share: number) => d1(width * share)
  const lights = Array.from({ length: 16 }, () => {
    const [cx, cy, r] = [x(random()), d1(60 + random() * 420), d1(1 + random() * 2.2)]
    return `<circle cx="${cx}" cy="${cy}" r="${r}" fill="#ffe9b4" opacity="${d1(0.25 + random() * 0.5)}"/>`
  }).join('')
  const stones = Array.from({ length: 9 }, (_, i) => {
    const cx = x((i + 0.5) / 9 + (random() - 0.5) * 0.06)
    const [cy, r] = [d1(690 + random() * 50), d1(26 + random() * 26)]
    return `<ellipse cx="${cx}" cy="${cy}" rx="${r}" ry="${d1(r * 0.62)}" fill="#3d3452"/><ellipse cx="${d1(cx - r * 0.18)}" cy="${d1(cy - r * 0.2)}" rx="${d1(r * 0.62)}" ry="${d1(r * 0.28)}" fill="#5d5176" opacity=".7"/>`
  }).join('')
  return `<defs>
    <radialGradient id="cave-air" gradientUnits="userSpaceOnUse" cx="${x(0.5)}" cy="380" r="470"><stop stop-color="#8a6a86"/><stop offset=".45" stop-color="#54436e"/><stop offset="1" stop-color="#28203d"/></radialGradient>
    <linearGradient id="cave-sky" x2="0" y2="1"><stop stop-color="#6d6a9e"/><stop offset="1" stop-color="#f0b79a"/></linearGradient>
    <linearGradient id="cave-floor" x2="0" y2="1"><stop stop-color="#6b5878"/><stop offset="1" stop-color="#322847"/></linearGradient></defs>
    <rect width="${width}" height="${HEIGHT}" fill="url(#cave-air)"/>
    <path d="M${x(0.5) - 92} 250q-6-128 92-132t94 128q-38 34-94 32t-92-28z" fill="url(#cave-sky)"/>
    <circle cx="${x(0.5) + 34}" cy="168" r="15" fill="#fff0cc"/>
    <path d="M${x(0.5) - 92} 250q46-34 86-14t100 10q-38 34-94 32t-92-28z" fill="#4e5a7c"/>
    <path d="M0 0h${width}v70q-40 46-86 22t-84 12-92-30-90 34-82-14-70 30L0 96z" fill="#211a34"/>
    <path d="M0 520Q${x(0.3)} 468 ${x(0.5)} 476T${width} 512V${HEIGHT}H0z" fill="url(#cave-floor)"/>
    <path d="M0 536Q${x(0.26)} 486 ${x(0.5)} 492T${width} 528" fill="none" stroke="#8b7a96" stroke-width="5" opacity=".35"/>${lights}${stones}`
}

/** A bowl of woven twigs with a soft lining, on its grid of 224 units. */
function nestBowl(front: boolean): string {
  const random = mulberry32(front ? 5 : 9)
  const twigs = (count: number, colour: string, width: number) => {
    let path = ''
    for (let i = 0; i < count; i++) {
      const angle = Math.PI * (0.04 + (0.92 * i) / count) + (random() - 0.5) * 0.1
      const depth = 0.56 + random() * 0.42
      const [cx, cy] = [112 + Math.cos(angle) * 104 * depth, 62 + Math.sin(angle) * 54 * depth]
      const [dx, dy] = [26 + random() * 20, (random() - 0.5) * 16]
      path += `M${d1(cx - dx)} ${d1(cy - dy)}Q${d1(cx)} ${d1(cy + 9)} ${d1(cx + dx)} ${d1(cy + dy)}`
    }
    return `<path d="${path}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round"/>`
  }
  const back = front
    ? ''
    : `<ellipse cx="112" cy="56" rx="108" ry="32" fill="#8d6647"/><ellipse cx="112" cy="55" rx="92" ry="23" fill="#4f3846"/><ellipse cx="112" cy="60" rx="84" ry="17" fill="#e9cfa4"/><path d="M36 58q20-10 38-2t38-2 38 3 36 1" fill="none" stroke="#fbeac6" stroke-width="7" stroke-linecap="round"/>`
  const clip = `<clipPath id="bowl-${front ? 'front' : 'whole'}"><path d="M4 60q4 62 108 62T220 60q-24 24-108 24T4 60z"/></clipPath>`
  return `<defs>${clip}</defs>${back}<path d="M4 60q4 62 108 62T220 60q-24 24-108 24T4 60z" fill="#84593f"/><g clip-path="url(#bowl-${front ? 'front' : 'whole'})">${twigs(26, '#6a4536', 7)}${twigs(26, '#a87850', 6)}${twigs(18, '#cf9e6c', 3.4)}</g><path d="M5 61q24 24 107 24t107-24" fill="none" stroke="#b98a5c" stroke-width="7" stroke-linecap="round"/><path d="M14 64q28 17 98 17t98-17" fill="none" stroke="#e2b98a" stroke-width="2.6" stroke-linecap="round" opacity=".8"/>`
}

interface NestBox {
  x: number
  top: number
  width: number
  height: number
  scale: number
}

function nestPart({ x, top, width, height, scale }: NestBox, part: 'whole' | 'front'): string {
  return (
    paintedNest(x - width / 2, top, width, height, part) ||
    `<g transform="translate(${d1(x - width / 2)} ${d1(top)}) scale(${scale.toFixed(3)})">${nestBowl(part === 'front')}</g>`
  )
}

const BREAK = Array.from({ length: 9 }, (_, i) => `${d1(21 + (58 * i) / 8)} ${i % 2 ? 42 : 51}`)

const bare = (svg: string) => svg.replace(/<\/?svg[^>]*>/g, '')

/** The egg in the nest, with all that its hatch will show: the break, the light, and the lid that lifts. */
function nestedEgg(egg: InventoryEgg, { x, scale }: NestBox): string {
  const { id, type, placedAt } = egg
  const heat = eggHeat(egg)
  const shell = bare(eggSVG(type, eggCrack(egg), `nest-${id}`, placedAt))
  const lid = bare(eggSVG(type, 3, `nestcap-${id}`, placedAt))
  const cracks = eggCracks063(placedAt, 50, 52, 27, 39, 3, type)
  const inside = `<clipPath id="bpEggTop"><path d="M14 0H86L${[...BREAK].reverse().join('L')}Z"/></clipPath><clipPath id="bpEggBot"><path d="M${BREAK.join('L')}L86 110H14Z"/></clipPath>
    <ellipse data-egg-glow cx="50" cy="47" rx="24" ry="10" fill="#FFF1B8"/>
    <g data-egg-body>${shell}<g data-egg-full>${cracks}</g></g><g data-egg-cap>${lid}</g>`
  const shivers = heat > 0.02
  const shaken = shivers
    ? `<g class="eggshiver" style="animation-duration:${(2.1 - 1.5 * heat).toFixed(2)}s">${inside}</g>`
    : inside
  return `<g data-brut-egg="${esc(id)}" data-egg-stage="${eggStage(egg)}" style="transform-box:fill-box;transform-origin:center"><g transform="translate(${d1(x - 50 * scale)} ${d1(NEST_LINE - 106 * scale)}) scale(${scale.toFixed(3)})">${shaken}</g></g>`
}

/** The nest screen's picture: the cave, the nest, and the egg that lies in it. */
export function nursery(): string {
  const screen = $('#scr-brutplatz')
  const height = Math.max(160, screen?.clientHeight || HEIGHT)
  const whole = screen?.clientWidth || 400
  const used = Math.max(160, document.body.classList.contains('quer') ? 0.66 * whole - 78 : whole)
  const width = d1((HEIGHT * used) / height)
  const nest: NestBox = { x: width / 2, top: 0, width: Math.min(300, 0.7 * width), height: 0, scale: 1 }
  nest.scale = nest.width / GRID
  nest.height = nest.width * 0.56
  nest.top = NEST_LINE - 70 * nest.scale
  const egg = activeEgg()
  const shadow = `<ellipse cx="${nest.x}" cy="${d1(nest.top + nest.height - 3)}" rx="${d1(116 * nest.scale)}" ry="${d1(17 * nest.scale)}" fill="#1d1530" opacity=".3"/>`
  const warmth =
    egg && eggHeat(egg) > 0.02
      ? `<ellipse data-nest-warmth cx="${nest.x}" cy="${d1(nest.top + 0.38 * nest.height)}" rx="${d1(72 * nest.scale)}" ry="${d1(20 * nest.scale)}" fill="#ffe2a5" opacity=".13" pointer-events="none"><animate attributeName="opacity" values=".06;.17;.06" dur="3s" repeatCount="indefinite"/></ellipse>`
      : ''
  const laid = egg ? `${nestedEgg(egg, nest)}<g data-nest-front>${nestPart(nest, 'front')}</g>${warmth}` : ''
  return `<svg viewBox="0 0 ${width} ${HEIGHT}" preserveAspectRatio="xMidYMid slice" data-nursery-art="selected">${paintedCave(width, HEIGHT) || cave(width)}<g data-nursery-content>${shadow}<g data-nursery-nest>${nestPart(nest, 'whole')}</g>${laid}</g></svg>`
}
