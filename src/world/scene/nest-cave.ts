/*
 * Builds the nest screen's SVG as one string from the screen's present size and the active egg.
 * The width of the picture follows the screen's shape, and from it come the size of the nest and
 * the places of egg, shade and light. The nest is painted twice, whole behind the egg and cut to
 * its front over it. All numbers are fixed when the string is made, so a resized screen or a
 * changed egg needs a new call.
 */
import { crackGaps, fineCracks, ownEggSVG } from '../../art/eggs'
import { PetArt } from '../../art/painted/pictures'
import { activeEgg, eggCrack, eggHeat, eggStage } from '../../care/rules/eggs'
import { $, esc } from '../../core/dom'
import { sideways } from '../../shell/layout'
import type { InventoryEgg } from '../../state/records'
import { ratio, sourceOf } from './painted-layers'
import './nest-cave.css'

const HEIGHT = 760
/**
 * The egg's foot rests here, at 444 of the 760 units, and the nest's top is measured from the same
 * line.
 */
const NEST_LINE = 0.6 * HEIGHT - 12
/** The nest is laid out on a grid this wide. */
const GRID = 224

const d1 = (value: number) => Math.round(value * 10) / 10

interface NestBox {
  x: number
  top: number
  width: number
  height: number
  scale: number
}

const NEST = 'ui-incubator-nest'

const nestWhole = ({ x, top, width, height }: NestBox): string =>
  PetArt.svg(NEST, d1(x - width / 2), d1(top), width, d1(height), {
    rect: sourceOf(NEST) ?? undefined,
    fit: 'none',
  })

/** The front of the nest, from its painted rim down: over the egg, so that the egg sits inside, on a round foot. */
function nestFront(nest: NestBox): string {
  const { x, top, width, height } = nest
  // The cut sags between the edges: it starts at 0.32 of the height, and the control point at 0.75
  // pulls its middle down to 0.535, halfway between the two.
  const [left, right, rim] = [d1(x - width / 2), d1(x + width / 2), d1(top + 0.32 * height)]
  return `<clipPath id="bpNestFront"><path d="M${left} ${rim}Q${d1(x)} ${d1(top + 0.75 * height)} ${right} ${rim}V${d1(top + height)}H${left}Z"/></clipPath><g data-nest-front clip-path="url(#bpNestFront)">${nestWhole(nest)}</g>`
}

/**
 * Nine points of a zigzag from x 21 to 79, at y 51 and 42 by turns. Both clips use it, reversed
 * for the top, so the halves meet along one line.
 */
const BREAK = Array.from({ length: 9 }, (_, i) => `${d1(21 + (58 * i) / 8)} ${i % 2 ? 42 : 51}`)

/**
 * Without its own svg tags the egg's drawing follows the transform of the group around it.
 */
const bare = (svg: string) => svg.replace(/<\/?svg[^>]*>/g, '')

/** The egg in the nest, with all that its hatch will show: the break, the light, and the lid that lifts. */
function nestedEgg(egg: InventoryEgg, { x, scale }: NestBox): string {
  const { id, type, placedAt } = egg
  const heat = eggHeat(egg)
  const shell = bare(ownEggSVG(egg, eggCrack(egg), `nest-${id}`))
  const lid = bare(ownEggSVG(egg, 3, `nestcap-${id}`))
  const cracks = fineCracks(placedAt, type, 3, 'bpEggFull')
  const inside = `<clipPath id="bpEggTop"><path d="M14 0H86L${[...BREAK].reverse().join('L')}Z"/></clipPath><clipPath id="bpEggBot"><path d="M${BREAK.join('L')}L86 110H14Z"/></clipPath>
    <radialGradient id="bpLight"><stop offset=".2" stop-color="#FFF6D2"/><stop offset=".5" stop-color="#FFE7A3" stop-opacity=".6"/><stop offset="1" stop-color="#FFD98A" stop-opacity="0"/></radialGradient>
    <ellipse data-egg-glow cx="50" cy="44" rx="52" ry="46" fill="url(#bpLight)"/>
    <g data-egg-body>${shell}<g data-egg-full>${cracks}</g><g data-egg-light><ellipse cx="50" cy="54" rx="27" ry="36" fill="url(#bpLight)" opacity=".6"/><path d="${crackGaps(placedAt, 3)}"/></g></g><g data-egg-cap>${lid}</g>`
  const shivers = heat > 0.02
  // More heat shakes it faster: at heat 0.5 one shiver takes 2.1 - 0.75 = 1.35 seconds.
  const shaken = shivers
    ? `<g class="eggshiver" style="animation-duration:${(2.1 - 1.5 * heat).toFixed(2)}s">${inside}</g>`
    : inside
  // The inner group puts the point 50, 106 of the egg's drawing on the nest line. The outer group
  // is left free for a transform about the egg's own centre, which would not disturb that place.
  return `<g data-brut-egg="${esc(id)}" data-egg-stage="${eggStage(egg)}" style="transform-box:fill-box;transform-origin:center"><g transform="translate(${d1(x - 50 * scale)} ${d1(NEST_LINE - 106 * scale)}) scale(${scale.toFixed(3)})">${shaken}</g></g>`
}

/** The nest screen's picture: the cave, the nest, and the egg that lies in it. */
export function nursery(): string {
  const screen = $('#scr-brutplatz')
  // A screen that is not laid out measures 0 and falls back to 760 here, and to 400 for the width.
  const height = Math.max(160, screen?.clientHeight || HEIGHT)
  const whole = screen?.clientWidth || 400
  const used = Math.max(160, sideways() ? 0.66 * whole - 78 : whole)
  // An upright screen of 400 by 800 gives a width of 380, a nest 266 wide and a scale of 1.1875.
  const width = d1((HEIGHT * used) / height)
  const nest: NestBox = { x: width / 2, top: 0, width: Math.min(300, 0.7 * width), height: 0, scale: 1 }
  // The scale has to come before the top edge, which lies 70 scaled units above the nest line.
  nest.scale = nest.width / GRID
  nest.height = nest.width / ratio(NEST)
  nest.top = NEST_LINE - 70 * nest.scale
  const egg = activeEgg()
  const shadow = `<radialGradient id="bpShade"><stop offset=".55" stop-color="#1d1530"/><stop offset="1" stop-color="#1d1530" stop-opacity="0"/></radialGradient><ellipse cx="${nest.x}" cy="${d1(nest.top + nest.height - 3)}" rx="${d1(116 * nest.scale)}" ry="${d1(17 * nest.scale)}" fill="url(#bpShade)" opacity=".4"/>`
  const warmth =
    egg && eggHeat(egg) > 0.02
      ? `<ellipse data-nest-warmth cx="${nest.x}" cy="${d1(nest.top + 0.38 * nest.height)}" rx="${d1(72 * nest.scale)}" ry="${d1(20 * nest.scale)}" fill="#ffe2a5" opacity=".13" pointer-events="none"><animate attributeName="opacity" values=".06;.17;.06" dur="3s" repeatCount="indefinite"/></ellipse>`
      : ''
  const { x, scale } = nest
  const dent = `<ellipse cx="${x}" cy="${d1(NEST_LINE - 17 * scale)}" rx="${d1(31 * scale)}" ry="${d1(7 * scale)}" fill="#7a4c60" opacity=".4"/>`
  // Later parts cover earlier ones, so the front must follow the egg.
  const laid = egg ? `${dent}${nestedEgg(egg, nest)}${nestFront(nest)}${warmth}` : ''
  return `<svg viewBox="0 0 ${width} ${HEIGHT}" preserveAspectRatio="xMidYMid slice" data-nursery-art="selected">${PetArt.svg('background-brutplatz', 0, 0, width, HEIGHT, { fit: 'slice' })}<g data-nursery-content>${shadow}<g data-nursery-nest>${nestWhole(nest)}</g>${laid}</g></svg>`
}
