/*
 * Draws a whole pet as one SVG string. `figureOf` first turns the loose options into a figure with
 * fallbacks filled in, and the drawing functions then read that figure instead of working out
 * measures again. `petSVG` joins their strings in painting order, so what comes later lies on top.
 * Weight, animation and placing sit on separate nested groups, because an animation that sets a
 * group's transform would wipe out another one on the same group.
 */
import { esc } from '../../core/dom'
import { own } from '../../core/numbers'
import type { WeightState } from '../../state/records'
import { ACCREG, accSVG } from '../accessories/catalogue'
import { d1 } from '../drawing'
import { paintedCoat } from '../sources'
import { SPECIES } from '../species'
import { STAGEP } from '../stages'
import { starPath } from '../star'
import { body } from './body'
import { ears, fluff, gills } from './ears'
import { faceSVG } from './face'
import { crownGem, headShape } from './heads'
import { horns } from './horns'
import { ageMarks, limbs } from './limbs'
import { material } from './materials'
import { marksLine, shoulder } from './outlines'
import { gilded, paintServers, wornPalette, wornSkin } from './palette'
import { scars } from './scars'
import { silhouette, tail, wings } from './tails-wings'
import type { Figure, PetSVGOptions, Point } from './types'

/**
 * Factors for the width alone; heights stay. At 1.32 a point at x = 147 moves to 100 + 47 * 1.32 =
 * 162.04, while x = 100 stays put. No factor may be 0, since `figureOf` would then report the
 * state as normal.
 */
const WEIGHT: Readonly<Record<WeightState, number>> = {
  emaciated: 0.72,
  thin: 0.86,
  normal: 1,
  chubby: 1.16,
  obese: 1.32,
}

/**
 * Unknown names fall back to `mopsi`, the adult stage and normal weight. `id`, `stage` and
 * `emotion` still carry the text that was asked for, so code that looks something up by them has
 * to expect unknown names.
 */
function figureOf(options: PetSVGOptions): Figure {
  const species = own(SPECIES, options.species) ?? SPECIES.mopsi
  const shape = own(STAGEP, options.stage) ?? STAGEP.adult
  const weightScale = own(WEIGHT, options.weightState)
  const skin = wornSkin(options.acc ?? [])
  const { gold, originalCards } = options
  // Empty for original cards and where no coat is painted. This decides two things below: only a
  // painted golden pet is gilded, and a costume's coat can replace a painted one but never adds
  // one where there was none.
  const fur = originalCards ? '' : paintedCoat(`${options.species}${gold ? '-gold' : ''}`)
  const has: Figure['has'] = mark => species.parts.extra.includes(mark)
  return {
    options,
    u: esc(options.uid || 'p0'),
    id: options.species ?? '',
    species,
    stage: options.stage ?? '',
    shape,
    pal: wornPalette(fur && gold ? gilded(species.pal) : species.pal, Boolean(gold), skin),
    coat: fur && (paintedCoat(skin ?? '') || fur),
    emotion: options.emotion || 'neutral',
    has,
    ghost: species.parts.body === 'ghost',
    cards: Boolean(options.originalCards),
    weightState: weightScale ? (options.weightState as WeightState) : 'normal',
    weightScale: weightScale ?? 1,
    hR: shape.headR,
    hY: shape.headY,
    bW: shape.bodyW,
    bH: shape.bodyH,
    bY: shape.bodyY,
    eS: shape.eyeS * (has('bigeyes') ? 1.2 : 1),
  }
}

/** Widens what it holds about the middle line. */
const weighted = ({ weightState, weightScale }: Figure, inside: string) =>
  `<g data-weight-body="true" data-weight-state="${weightState}" transform="translate(100 0) scale(${weightScale} 1) translate(-100 0)">${inside}</g>`

/** A group that animations turn about its pivot; they own its transform. */
const turning = (id: string, x: string, y: number, inside: string) =>
  `<g id="${id}" data-px="${x}" data-py="${d1(y)}">${inside}</g>`

function headGroup(figure: Figure): string {
  const { options, u, species, shape, emotion, has, ghost, hR, hY, eS } = figure
  const face = faceSVG(
    u,
    species,
    shape,
    emotion,
    options,
    eS,
    has('hollow') ? '#FFFFFF' : '#42322C',
    options.form === 'grumpy',
  )
  // `litForMirror` finds this ellipse by its `-hl` fill and adds a transform right after it, so it
  // must not get a transform of its own. With `hR` 50 its middle moves from x = 83 to 117.
  const highlight = `<ellipse cx="${100 - 0.34 * hR}" cy="${hY - 0.42 * hR}" rx="${0.42 * hR}" ry="${0.28 * hR}" fill="url(#${u}-hl)"/>`
  // Ears and horns come before the head so that it covers their roots; the face comes after the
  // highlight, which would otherwise veil it.
  const head = turning(
    `${u}-headg`,
    '100',
    hY,
    ears(figure) +
      horns(figure) +
      headShape(figure) +
      material(figure, 'ghost') +
      fluff(figure) +
      gills(figure) +
      highlight +
      crownGem(figure) +
      face +
      ageMarks(figure),
  )
  return ghost ? weighted(figure, head) : head
}

function bodyGroup(figure: Figure): string {
  if (figure.ghost) return ''
  // The pivot is the lowest line of `bodyOutline`, so the torso tilts and stretches from where it
  // rests.
  return weighted(figure, turning(`${figure.u}-bodyg`, '100', figure.bY + 0.42 * figure.bH, body(figure)))
}

function dirt(figure: Figure): string {
  const { options, hR, hY, bW } = figure
  if (!options.dirty) return ''
  const body = marksLine(figure)
  return (
    '<g opacity="0.55" fill="#A98058">' +
    `<ellipse cx="${100 - 0.3 * bW}" cy="${body - 8}" rx="9" ry="5"/>` +
    `<ellipse cx="${100 + 0.24 * bW}" cy="${body + 14}" rx="7" ry="4"/>` +
    `<ellipse cx="${100 + 0.4 * hR}" cy="${hY + 0.5 * hR}" rx="6" ry="3.5"/></g>`
  )
}

type Layer = 'head' | 'body' | 'hand'

/**
 * Places not listed here end up in the `body` layer.
 */
const LAYERS: Readonly<Record<string, Layer>> = { kopf: 'head', gesicht: 'head', hand: 'hand' }

function accessories({ options, ghost, hR, hY }: Figure): Record<Layer, string> {
  const layers = { head: '', body: '', hand: '' }
  for (const id of options.acc ?? []) {
    // There are two fallbacks: an id that isn't in the catalogue counts as `kopf` and goes to the
    // head, while a known one with an unlisted place goes to the body. Within a layer the order of
    // `options.acc` is the painting order.
    layers[LAYERS[own(ACCREG, id) ?? 'kopf'] ?? 'body'] += accSVG(id, hR, hY, ghost)
  }
  return layers
}

/** Things for the hand are drawn beside the head; this carries them to the hand. */
function handGroup(figure: Figure, hand: Point, held: string): string {
  if (!held) return ''
  const { u, hR, hY } = figure
  // The same point as the right arm's, so that a held thing swings with the arm.
  const pivot = shoulder(figure, 1)
  // Moves the point (100 + 1.1 `hR`, `hY` + 18) onto the hand. With `hY` 90 and the hand at y =
  // 170.2 that is 170.2 - 108 = 62.2 downwards. It needs an inner group, as the outer one's
  // transform is taken by animations.
  const shift = `translate(${d1(hand.x - (100 + 1.1 * hR))} ${d1(hand.y - (hY + 18))})`
  return turning(`${u}-handacc`, d1(pivot.x), pivot.y, `<g transform="${shift}">${held}</g>`)
}

function aura({ options, has, hR, hY }: Figure): string {
  if (options.form !== 'shiny' && !options.gold && !has('sparkleaura')) return ''
  let stars = ''
  for (let i = 0; i < 5; i++) {
    // Five stars, 72 degrees apart, on an oval slightly wider than high. Their periods run from
    // 1.6 to 2.8 seconds, so they don't twinkle in step.
    const angle = (2 * Math.PI * i) / 5 + 0.5
    const star = starPath(100 + Math.cos(angle) * (hR + 22), hY + Math.sin(angle) * (hR + 16), 4.5)
    stars +=
      `<path d="${star}" fill="#FFE29A" opacity="${i % 2 ? 0.85 : 0.55}">` +
      `<animate attributeName="opacity" values="0.2;0.9;0.2" dur="${d1(1.6 + 0.3 * i)}s" repeatCount="indefinite"/></path>`
  }
  return `<g class="aura">${stars}</g>`
}

/**
 * One pet as a picture of 200 × 215 units. Its groups carry ids made of the uid and a part's name, and the
 * points they turn about; whoever animates a pet moves those groups and never draws it anew.
 */
export function petSVG(options: PetSVGOptions): string {
  const figure = figureOf(options)
  const { u, ghost, bW, bH, bY } = figure
  const back = tail(figure)
  const wing = wings(figure)
  // With `bW` 94, `bH` 80 and `bY` 151 the wings are rooted at (51, 123) and (149, 123), 2 units
  // outside the torso's widest points.
  const wingRoot = (side: number) => `translate(${100 + side * (bW / 2 + 2)} ${bY - 0.35 * bH})`
  // Drawn before the picture is joined because `limb.hand` is also needed further down, where
  // `handGroup` places the held things.
  const limb = limbs(figure)
  const worn = accessories(figure)
  // The head's accessories are a sibling of the head group, not inside it, so whoever turns
  // `-headg` has to move `-headacc` along.
  return (
    `<svg viewBox="0 0 200 215" xmlns="http://www.w3.org/2000/svg"><defs>${paintServers(figure)}</defs>` +
    `<g id="${u}-emote" class="pet-emote"><g id="${u}-rig">` +
    silhouette(figure) +
    turning(`${u}-tailg`, d1(back.pivotX), bY, back.drawing) +
    `<g id="${u}-wingLg" transform="${wingRoot(-1)}">${wing.left}</g>` +
    `<g id="${u}-wingRg" transform="${wingRoot(1)}">${wing.right}</g>` +
    bodyGroup(figure) +
    limb.legs +
    limb.arms +
    (ghost ? '' : dirt(figure)) +
    headGroup(figure) +
    scars(figure) +
    // Its head would cover it
    (ghost ? dirt(figure) : '') +
    `<g id="${u}-headacc">${worn.head}</g>` +
    worn.body +
    handGroup(figure, limb.hand, worn.hand) +
    aura(figure) +
    '</g></g></svg>'
  )
}
