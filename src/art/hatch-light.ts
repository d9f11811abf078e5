/*
 * Builds the glowing light behind a hatched pet as a string of SVG elements that animate
 * themselves. A table gives each rarity its glow and, for the rarer ones, motes, sparkles, a beam
 * and rings; the drawing function adds these in that order, so later parts lie over earlier ones.
 * Positions hang on one centre, and the lengths from the table pass through one scale. The
 * gradients and the blur are referred to by ids that start with the uid, so two lights on one page
 * need different uids.
 */
import { esc } from '../core/dom'
import { own } from '../core/numbers'
import { RARITY } from './rarity'
import { starPath } from './star'

/**
 * Lengths are in units before scaling and times are in seconds. A tier without an optional part is
 * drawn without it.
 */
interface Tier {
  glow: [rx: number, ry: number]
  /**
   * The opacity at the brightest moment of the glow; the dimmest is 45 percent of it.
   */
  peak: number
  pulse: number
  motes?: number
  /**
   * `ring` is the distance of the stars from the centre and `turn` the time of one full round.
   */
  sparkles?: { count: number; ring: number; turn: number; colour?: string }
  beam?: { width: number; height: number; pulse: number; inner?: boolean }
  rings?: { count: number; pulse: number }
}

/** The rarer the pet, the more light it hatches in. */
const TIERS: Record<string, Tier> = {
  c: { glow: [64, 28], peak: 0.5, pulse: 6.4 },
  u: { glow: [78, 34], peak: 0.62, pulse: 4.8 },
  r: { glow: [92, 40], peak: 0.7, pulse: 3.8, motes: 3 },
  e: { glow: [108, 48], peak: 0.82, pulse: 3, motes: 5, sparkles: { count: 4, ring: 30, turn: 15 } },
  l: {
    glow: [126, 56],
    peak: 0.92,
    pulse: 2.4,
    motes: 6,
    sparkles: { count: 5, ring: 36, turn: 11, colour: 'var(--gold)' },
    beam: { width: 30, height: 210, pulse: 3.2 },
    rings: { count: 1, pulse: 4.2 },
  },
  m: {
    glow: [146, 66],
    peak: 1,
    pulse: 1.9,
    motes: 8,
    sparkles: { count: 6, ring: 42, turn: 8, colour: 'var(--lilac)' },
    beam: { width: 42, height: 270, pulse: 2.3, inner: true },
    rings: { count: 2, pulse: 2.8 },
  },
}

/**
 * Going back through Number drops trailing zeros: 3 seconds become "3" and not "3.0".
 */
const round = (value: number, digits: number) => String(Number(value.toFixed(digits)))

/**
 * A negative `begin` starts the loop as if it had been running already, so nothing waits for its
 * first turn.
 */
const animate = (name: string, values: (number | string)[], seconds: number, begin = 0) =>
  `<animate attributeName="${name}" values="${values.join(';')}" dur="${round(seconds, 1)}s" begin="${round(begin, 1)}s" repeatCount="indefinite"/>`

/** The light in which a new pet stands, by its rarity; a fragment for a picture of the caller's. */
export function eggReveal(rarity: string, uid?: string, cx = 0, cy = 0, scale?: number): string {
  const id = esc(uid || 'rv')
  // A missing scale counts as 1, and so does 0.
  const size = (value: number) => Number((value * (scale || 1)).toFixed(2))
  // Only the tables' own keys count, so a rarity such as 'toString' falls back to the common tier
  // instead of finding an inherited function.
  const { glow, peak, pulse, motes = 0, sparkles, beam, rings } = own(TIERS, rarity) ?? TIERS.c
  const colour = (own(RARITY, rarity) ?? RARITY.c).col
  const [rx, ry] = glow.map(size)
  const low = round(peak * 0.45, 2)
  let light = `<defs><radialGradient id="${id}g"><stop stop-color="${colour}" stop-opacity=".95"/><stop offset=".52" stop-color="${colour}" stop-opacity=".38"/><stop offset="1" stop-color="${colour}" stop-opacity="0"/></radialGradient></defs>
    <ellipse cx="${cx}" cy="${cy}" rx="${rx}" ry="${ry}" fill="url(#${id}g)" opacity="${low}">${animate('opacity', [low, peak, low], pulse, -0.35 * pulse)}</ellipse>`

  for (let i = 0; i < motes; i++) {
    // The motes are spread evenly round an ellipse inside the glow, the first straight above the
    // centre: three of them stand at -90, 30 and 150 degrees.
    const angle = (2 * Math.PI * i) / motes - Math.PI / 2
    const x = round(cx + Math.cos(angle) * 0.6 * rx, 1)
    const y = cy + Math.sin(angle) * 0.55 * ry
    // Every further mote takes longer and starts further into its loop, so they don't rise in
    // step: the first lasts 3.2 seconds from -0.3, the third 4.1 seconds from -1.4.
    const [lasts, begins] = [3.2 + 0.45 * i, -(0.55 * i + 0.3)]
    const rise = animate('cy', [round(y, 1), round(y - size(64), 1)], lasts, begins)
    light += `<circle cx="${x}" cy="${round(y, 1)}" r="${size(2.2 + 0.7 * (i % 3))}" fill="${colour}" opacity="0">${rise}${animate('opacity', [0, 1, 0], lasts, begins)}</circle>`
  }

  if (sparkles) {
    const { count, ring, turn, colour: own = colour } = sparkles
    // One star is drawn above the centre and its copies are rotated about the centre, with four at
    // 0, 90, 180 and 270 degrees. The group around them then turns as a whole.
    const spark = starPath(cx, cy - size(ring), size(3), 4)
    const stars = Array.from(
      { length: count },
      (_, i) =>
        `<g transform="rotate(${round((360 * i) / count, 1)} ${cx} ${cy})"><path d="${spark}" fill="${own}" opacity=".85"/></g>`,
    )
    light += `<g>${stars.join('')}<animateTransform attributeName="transform" type="rotate" from="0 ${cx} ${cy}" to="360 ${cx} ${cy}" dur="${turn}s" repeatCount="indefinite"/></g>`
  }

  if (beam) {
    const [width, height] = [size(beam.width), size(beam.height)]
    // `foot` and `top` are half widths as shares of the beam's width, so a foot of 0.5 makes it as
    // wide as the table says. `more` has to close the opening tag itself, since it carries both
    // the last attributes and the content of the polygon.
    const shaft = (foot: number, top: number, high: number, fill: string, more: string) =>
      `<polygon points="${cx - foot * width},${cy + 6} ${cx + foot * width},${cy + 6} ${cx + top * width},${cy - high * height} ${cx - top * width},${cy - high * height}" fill="${fill}"${more}</polygon>`
    const inner = beam.inner
      ? shaft(0.3, 0.09, 0.8, 'var(--lilac)', ` opacity=".7">${animate('opacity', [0, 0.75, 0], 2, -0.5)}`)
      : ''
    light += `<defs><linearGradient id="${id}bm" x1="0" y1="1" x2="0" y2="0"><stop stop-color="${colour}" stop-opacity=".9"/><stop offset=".65" stop-color="${colour}" stop-opacity=".32"/><stop offset="1" stop-color="${colour}" stop-opacity="0"/></linearGradient>
      <filter id="${id}soft" x="-60%" y="-60%" width="220%" height="220%"><feGaussianBlur stdDeviation="6"/></filter></defs>
      <g opacity=".75" filter="url(#${id}soft)">${shaft(0.5, 0.16, 1, `url(#${id}bm)`, `>${animate('opacity', [0.4, 0.85, 0.4], beam.pulse)}`)}${inner}</g>`
  }

  for (let i = 0; i < (rings?.count ?? 0); i++) {
    const lasts = rings!.pulse
    // Each ring starts half a loop ahead of the one before. With a pulse of 2.8 the second is 1.4
    // seconds ahead, so one is halfway out as the other begins; a third would coincide with the
    // first.
    const begins = (-i * lasts) / 2
    const [from, to] = [0.32 * rx, 1.15 * rx].map(value => round(value, 1))
    light += `<circle cx="${cx}" cy="${cy}" r="${from}" fill="none" stroke="${colour}" stroke-width="${size(2.6)}" opacity="0">${animate('r', [from, to], lasts, begins)}${animate('opacity', [0.75, 0], lasts, begins)}</circle>`
  }
  return light
}
