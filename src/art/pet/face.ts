/*
 * Builds the face as a string of SVG from the head's measures, the emotion and the species' marks.
 * faceSVG works out the eye radius, the eye line and the mouth line once and hands them on in a
 * Face, so the parts stay aligned with each other. Most shapes are given in eye radii or as
 * offsets from the mouth line. The emotion picks the form of eyes, brows and mouth, while the
 * mouth may be given another emotion than the rest. Parts are joined in painting order, from the
 * cheeks up to tears and freckles.
 */
import { d1, path } from '../drawing'
import type { Species } from '../species'
import type { StageShape } from '../stages'
import { starPath } from '../star'
import type { PetSVGOptions } from './types'

const INK = '#42322C'
const MOUTH = '#5C3A38'
const TONGUE = '#F58A8A'

/** One face, measured: the eyes' radius, height and distance from the middle, and the line of the mouth. */
interface Face {
  u: string
  species: Species
  options: PetSVGOptions
  emotion: string
  hR: number
  hY: number
  eS: number
  /**
   * The unit for most eye and brow offsets; an open eye is r wide and 1.12 * r high, each measured
   * from its centre.
   */
  r: number
  eyeY: number
  eyeX: number
  mY: number
  eyeColour: string
  grumpy: boolean
}

const has = ({ species }: Face, mark: Species['parts']['extra'][number]) => species.parts.extra.includes(mark)

const stroke = (d: string, colour: string, width: number, more = '') =>
  `<path d="${d}" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" fill="none"${more}/>`

const circle = (x: number, y: number, r: number, fill: string, more = '') =>
  `<circle cx="${d1(x)}" cy="${d1(y)}" r="${d1(r)}" fill="${fill}"${more}/>`

const ellipse = (x: number, y: number, rx: number, ry: number, fill: string, more = '') =>
  `<ellipse cx="${d1(x)}" cy="${d1(y)}" rx="${d1(rx)}" ry="${d1(ry)}" fill="${fill}"${more}/>`

function cheeks({ u, eyeX, eyeY, r, eS }: Face): string {
  const cheek = (side: number) =>
    circle(100 + side * (eyeX + 1.3 * r), eyeY + 1.05 * r, 7.5 * eS, `url(#${u}-blushg)`)
  return cheek(-1) + cheek(1)
}

/** Light that shines through the lower half of the eye, in the species' own colour. */
function iris({ u, r, eyeY, options }: Face, x: number): string {
  if (options.originalCards) return ''
  return ellipse(x, eyeY + 0.06 * r, 0.86 * r, 0.98 * r, `url(#${u}-iris)`)
}

/**
 * Star eyes win over hollow ones, and both replace the iris and the highlights altogether.
 */
function pupil(face: Face, x: number): string {
  const { r, eyeY, options } = face
  if (has(face, 'stareyes')) return `<path d="${starPath(x, eyeY, 1.15 * 0.44 * r)}" fill="#EFE18F"/>`
  if (has(face, 'hollow')) return circle(x, eyeY, 0.5 * r, '#F5F2FF')
  // Without an iris the two highlights are a little larger.
  const [large, small] = options.originalCards ? [0.34, 0.16] : [0.3, 0.13]
  return (
    iris(face, x) +
    circle(x - 0.28 * r, eyeY - 0.34 * r, large * r, '#FFF') +
    circle(x + 0.3 * r, eyeY + 0.38 * r, small * r, '#FFF', ' opacity="0.85"')
  )
}

/** The lid covers no more than the eye, so that it stays round on every pattern of fur. */
function halfLid({ u, r, eyeY, species }: Face, side: 'L' | 'R', x: number): string {
  const { base, accent } = species.pal
  // The lid's rim starts at 0.45 * r above the centre and, as its control point is at 0.05 * r,
  // sags to 0.25 * r above it in the middle.
  const [left, right, rim] = [x - r - 1, x + r + 1, eyeY - 0.45 * r]
  const edge = path`M${left} ${rim}Q${x - 1} ${eyeY - 0.05 * r} ${right} ${rim}`
  // The clip is the eye's own ellipse plus 0.9. Its id carries `u` and the side, since two lids
  // with one id would both be cut to the same eye.
  return (
    `<clipPath id="${u}-lid${side}">${ellipse(x, eyeY, r + 0.9, 1.12 * r + 0.9, '#000')}</clipPath>` +
    `<g fill="${base}" clip-path="url(#${u}-lid${side})"><rect x="${d1(left)}" y="${d1(eyeY - 1.5 * r)}" width="${d1(2 * r + 2)}" height="${d1(r)}" fill="${base}"/><path d="${edge}V${d1(eyeY - r)}H${d1(left)}Z"/></g>` +
    stroke(edge, accent, 2)
  )
}

/** The upper lid's shadow and the light on the lower one: they let the eye lie in the face. */
function lids({ r, eyeY }: Face, x: number): string {
  // All three values are in eye radii, and the curve passes half way between ends and control
  // point. The upper shadow peaks at (0.66 + 1.62) / 2 = 1.14 above the centre, just over the
  // eye's edge at 1.12.
  const arc = (half: number, ends: number, middle: number) =>
    path`M${x - half * r} ${eyeY + ends * r}Q${x} ${eyeY + middle * r} ${x + half * r} ${eyeY + ends * r}`
  const faint = ' opacity="0.55"'
  return (
    stroke(arc(0.84, -0.66, -1.62), INK, 0.2 * r, faint) +
    stroke(arc(0.7, 0.93, 1.44), '#FFF6E8', 0.13 * r, faint)
  )
}

function openEye(face: Face, side: 'L' | 'R', x: number): string {
  const { u, r, eyeY, eyeColour, emotion } = face
  const white = ellipse(x, eyeY, r, 1.12 * r, has(face, 'hollow') ? '#3A3350' : eyeColour)
  const lid = emotion === 'sleepy' ? halfLid(face, side, x) : ''
  const edges = face.options.originalCards ? '' : lids(face, x)
  // The pupil has a group of its own inside the eye, so it can be moved without the white. The lid
  // comes last, because it has to cover the pupil.
  return `<g id="${u}-eye${side}">${white}${edges}<g id="${u}-eye${side}p">${pupil(face, x)}</g>${lid}</g>`
}

/** Both eyes as one stroke each, drawn by `line` for the eye at x. */
const lines = ({ eyeX }: Face, line: (x: number) => string) => [100 - eyeX, 100 + eyeX].map(line).join('')

/**
 * Closed and sick eyes are one shared stroke and return early. The groups for each eye and its
 * pupil therefore exist only when the eyes are open, and whoever looks them up must expect to find
 * none.
 */
function eyes(face: Face): string {
  const { r, eyeY, eyeX, species, emotion } = face
  if (emotion === 'sleeping') {
    const arc = lines(face, x => path`M${x - 0.8 * r} ${eyeY}Q${x} ${eyeY + 0.7 * r} ${x + 0.8 * r} ${eyeY}`)
    return stroke(arc, species.pal.accent, 3)
  }
  if (emotion === 'excited' || emotion === 'laugh') {
    const low = eyeY + 0.2 * r
    const arc = lines(face, x => path`M${x - 0.85 * r} ${low}Q${x} ${eyeY - 0.75 * r} ${x + 0.85 * r} ${low}`)
    return stroke(arc, INK, 3.4)
  }
  if (emotion === 'sick') {
    // Drawn in fixed units, so the swirl does not grow with the eye.
    const swirl = lines(
      face,
      x =>
        path`M${x - 6} ${eyeY - 5}Q${x + 1} ${eyeY - 8} ${x + 4} ${eyeY - 2}Q${x + 6} ${eyeY + 4} ${x - 1} ${eyeY + 5}Q${x - 6} ${eyeY + 6} ${x - 6} ${eyeY + 1}`,
    )
    return stroke(swirl, INK, 2.6)
  }
  return openEye(face, 'L', 100 - eyeX) + openEye(face, 'R', 100 + eyeX)
}

/** Angry, sad or calm: the left brow's line about its eye, in eye radii, and its width. */
function browLine({ species, emotion, grumpy }: Face): { points: number[]; width: number } {
  // Sadness is settled first: a wild species scowls in every other mood, but sad or crying it gets
  // the sad brows.
  const down = emotion === 'sad' || emotion === 'cry'
  // Points are pairs of x and y, where a negative x is the outer end. Here the inner end is lower,
  // at 1.08 against 1.5 radii above the eye, which makes the scowl; the sad line raises it to 1.62
  // instead.
  if ((species.wild && !down) || emotion === 'angry') return { points: [-0.7, -1.5, 0.6, -1.08], width: 3 }
  if (down || grumpy) return { points: [-0.75, -1.28, 0.6, -1.62], width: 2.6 }
  // Three points make a curve in brows(), with the middle one as its control point; two make a
  // straight line.
  return { points: [-0.8, -1.3, 0, -1.64, 0.8, -1.3], width: 2.4 }
}

function brows(face: Face): string {
  const { u, r, eyeX, eyeY, species, emotion } = face
  if (emotion === 'sleeping') return ''
  const { points, width } = browLine(face)
  return (['L', 'R'] as const)
    .map((name, i) => {
      const side = i ? 1 : -1
      const spots: string[] = []
      for (let p = 0; p < points.length; p += 2) {
        // Subtracting the offset and then applying `side` mirrors the brow. With eyeX = 16 and r =
        // 10, an outer x of -0.7 gives 77 on the left and 123 on the right.
        spots.push(`${d1(100 + side * (eyeX - points[p] * r))} ${d1(eyeY + points[p + 1] * r)}`)
      }
      const d = spots.length === 3 ? `M${spots[0]}Q${spots[1]} ${spots[2]}` : `M${spots.join('L')}`
      return `<g id="${u}-brow${name}" data-px="${d1(100 + side * eyeX)}" data-py="${d1(eyeY - 1.34 * r)}">${stroke(d, species.pal.accent, width)}</g>`
    })
    .join('')
}

/** How long a species' fangs are; one has a crooked right one. */
const FANGS: Record<string, [number, number]> = {
  zahni: [0.75, 0.75],
  boo: [0.55, 0.55],
  kraxx: [1.35, 1.35],
  vulki: [1.1, 1.1],
  nyx: [1.5, 0.7],
}

function fangs(
  face: Face,
  from: number,
  top: number,
  wide: number,
  tip: number,
  high: number,
  lift: number,
): string {
  if (!has(face, 'fangs')) return ''
  // A species that is not in the table gets fangs of plain length.
  const lengths = FANGS[face.options.species ?? ''] ?? [1, 1]
  // `f` scales the whole tooth about its upper outer corner, not just its length. In a happy mouth
  // 4.4 high, 0.75 gives 3.3 and 1.35 gives 5.94. Both teeth lean towards the middle.
  const tooth = (side: number, f: number) => {
    const x = 100 + side * from
    return `M${d1(x)} ${d1(top)}L${d1(x - side * tip * f)} ${d1(top + high * f)}L${d1(x - side * wide * f)} ${d1(top + lift * f)}Z`
  }
  return `<path d="${tooth(-1, lengths[0])}${tooth(1, lengths[1])}" fill="#FFF"/>`
}

/**
 * The emotion is passed separately and read from here, not from `face`, as it may differ from the
 * one that the eyes show.
 */
function mouth(face: Face, emotion: string): string {
  const { mY } = face
  // The line reaches only half way to `middle`: the happy mouth, with 7.5, sags by 3.75. Ends that
  // lie lower than the middle, as for sad, turn it into a frown.
  const curve = (half: number, ends: number, middle: number, width: number) =>
    stroke(path`M${100 - half} ${mY + ends}Q100 ${mY + middle} ${100 + half} ${mY + ends}`, MOUTH, width)
  switch (emotion) {
    case 'happy':
      return curve(8, 0, 7.5, 3) + fangs(face, 7.5, mY + 1.8, 5.4, 2.8, 4.4, 0.6)
    case 'excited':
    case 'laugh':
      return (
        `<path d="${path`M89 ${mY - 2}Q100 ${mY + 11} 111 ${mY - 2}Q100 ${mY + 3} 89 ${mY - 2}Z`}" fill="${MOUTH}"/>` +
        `<path d="${path`M94 ${mY + 4.5}Q100 ${mY + 8.5} 106 ${mY + 4.5}Q100 ${mY + 9.5} 94 ${mY + 4.5}Z`}" fill="${TONGUE}"/>` +
        fangs(face, 9.5, mY - 0.5, 6.4, 3.4, 5, 0.4)
      )
    case 'sad':
    case 'sick':
      return curve(7, 4, -2.5, 3)
    case 'cry':
      return curve(7, 5, -2, 3)
    case 'sleeping':
      return ellipse(100, mY + 1, 3.4, 4, MOUTH, ' opacity="0.8"')
    case 'surprised':
      return ellipse(100, mY + 2, 6, 7.5, MOUTH)
    case 'eat':
      return ellipse(100, mY + 2, 8.5, 7, MOUTH) + ellipse(100, mY + 5, 5, 3.4, TONGUE)
    // Neutral, angry and sleepy faces end up here, with a slight smile; the brows and lids make
    // the difference.
    default:
      return curve(5.5, 0, 4.5, 2.8)
  }
}

function tears({ eyeX, eyeY, r }: Face): string {
  const drop = (side: number) => {
    // Starts 3 units outside the eye's edge, so a tear runs beside the eye whatever its radius.
    const x = 100 + side * (eyeX + r + 3)
    return path`M${x} ${eyeY + 4}Q${x + side * 3} ${eyeY + 11} ${x} ${eyeY + 13.5}Q${x - side * 4} ${eyeY + 12.5} ${x - side * 3} ${eyeY + 6.5}Z`
  }
  return `<g fill="#8ECDF0"><path d="${drop(-1)}"/><path d="${drop(1)}"/></g>`
}

function extras(face: Face, mouthEmotion: string): string {
  const { mY, hR, hY, r, eyeX, eyeY, species, emotion } = face
  // An eating mouth is open and round, so the teeth that sit on the closed mouth's line are left
  // out.
  const teeth = mouthEmotion !== 'eat'
  let drawn = ''
  if (has(face, 'tooth') && teeth) {
    drawn += `<path d="${path`M106 ${mY + 3.2}V${mY - 2.8}Q108.75 ${mY - 5.2} 111.5 ${mY - 2.8}V${mY + 3.2}Z`}" fill="#FFF" stroke="#E8D8C8" stroke-width="0.8"/>`
  }
  if (has(face, 'buckteeth') && teeth) {
    // The teeth are 5 wide and start at 95 and 100.4, which leaves a gap of 0.4 between them.
    const front = (x: number) => `<rect x="${x}" y="${d1(mY + 1.5)}" width="5" height="6.5" rx="1.6"/>`
    drawn += `<g fill="#FFF" stroke="#E8D8C8" stroke-width="0.7">${front(95)}${front(100.4)}</g>`
  }
  if (emotion === 'cry') drawn += tears(face)
  if (emotion === 'sick') {
    drawn += circle(100 + 0.72 * hR, hY - 0.5 * hR, 7, '#B8E8C8', ' opacity="0.9"')
    drawn += circle(100 + 0.9 * hR, hY - 0.72 * hR, 4, '#B8E8C8', ' opacity="0.7"')
  }
  if (has(face, 'freckles')) {
    // `away` and `low` are in eye radii from the eye's centre, and `side` mirrors them, so the
    // freckles follow the eyes.
    const spot = (side: number, away: number, low: number) =>
      circle(100 + side * (eyeX + away * r), eyeY + low * r, 1.5, species.pal.accent)
    const pair = (side: number) => spot(side, 1.35, 0.9) + spot(side, 0.9, 1.15)
    drawn += `<g opacity="0.55">${pair(-1)}${pair(1)}</g>`
  }
  return drawn
}

/** The face: cheeks, eyes, brows, mouth and what an emotion adds. */
export function faceSVG(
  u: string,
  species: Species,
  { headR: hR, headY: hY }: StageShape,
  emotion: string,
  options: PetSVGOptions,
  eS: number,
  eyeColour: string,
  grumpy: boolean,
): string {
  // Eye size comes from `eS`, but spacing from the head's radius. The gap between the eyes is 0.8
  // * hR - 2 * r: with hR = 40 and eS = 1 it is 32 - 21 = 11, and it shrinks as `eS` grows.
  const r = 10.5 * eS
  const eyeY = hY - 0.08 * hR
  const mY = hY + 0.33 * hR
  const face: Face = {
    u,
    species,
    options,
    emotion,
    hR,
    hY,
    eS,
    r,
    eyeY,
    eyeX: 0.4 * hR,
    mY,
    eyeColour,
    grumpy,
  }
  // Only the mouth is changed: a sad pet with this mark smiles under sad brows. When it cries or
  // is sick, its mouth still shows that.
  const smiles = has(face, 'alwayssmile') && (emotion === 'neutral' || emotion === 'sad')
  const mouthEmotion = smiles ? 'happy' : emotion
  // The data attributes give the eye line and the mouth line in picture units, so that they can be
  // read back from the drawing without repeating the sums above.
  return (
    cheeks(face) +
    `<g id="${u}-eyesg" data-px="100" data-py="${d1(eyeY)}">${eyes(face)}</g>` +
    brows(face) +
    `<g id="${u}-mouthg" data-my="${Number(mY.toFixed(4))}">${mouth(face, mouthEmotion)}</g>` +
    extras(face, mouthEmotion)
  )
}
