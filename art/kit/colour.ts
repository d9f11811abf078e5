import { clamp, lerp } from '../../src/core/numbers'

/** Colours are mixed in OKLab: there a mix of two clean colours stays clean. */
type Lab = readonly [lightness: number, greenRed: number, blueYellow: number]

const toLinear = (c: number) => (c <= 0.04045 ? c / 12.92 : ((c + 0.055) / 1.055) ** 2.4)
const fromLinear = (c: number) => (c <= 0.0031308 ? 12.92 * c : 1.055 * c ** (1 / 2.4) - 0.055)

function toLab(hex: string): Lab {
  const [r, g, b] = [1, 3, 5].map(at => toLinear(Number.parseInt(hex.slice(at, at + 2), 16) / 255))
  const l = Math.cbrt(0.4122214708 * r + 0.5363325363 * g + 0.0514459929 * b)
  const m = Math.cbrt(0.2119034982 * r + 0.6806995451 * g + 0.1073969566 * b)
  const s = Math.cbrt(0.0883024619 * r + 0.2817188376 * g + 0.6299787005 * b)
  return [
    0.2104542553 * l + 0.793617785 * m - 0.0040720468 * s,
    1.9779984951 * l - 2.428592205 * m + 0.4505937099 * s,
    0.0259040371 * l + 0.7827717662 * m - 0.808675766 * s,
  ]
}

function toHex([lightness, a, b]: Lab): string {
  const l = (lightness + 0.3963377774 * a + 0.2158037573 * b) ** 3
  const m = (lightness - 0.1055613458 * a - 0.0638541728 * b) ** 3
  const s = (lightness - 0.0894841775 * a - 1.291485548 * b) ** 3
  const channels = [
    4.0767416621 * l - 3.3077115913 * m + 0.2309699292 * s,
    -1.2684380046 * l + 2.6097574011 * m - 0.3413193965 * s,
    -0.0041960863 * l - 0.7034186147 * m + 1.707614701 * s,
  ]
  const byte = (v: number) => Math.round(clamp(fromLinear(clamp(v, 0, 1)), 0, 1) * 255)
  return `#${channels.map(v => byte(v).toString(16).padStart(2, '0')).join('')}`
}

const between = (a: Lab, b: Lab, t: number): Lab => [
  lerp(a[0], b[0], t),
  lerp(a[1], b[1], t),
  lerp(a[2], b[2], t),
]

export const mix = (a: string, b: string, t: number) => toHex(between(toLab(a), toLab(b), t))

/** From deep shade (tone 0) to full light (tone 1). Tones snap to a few steps: that is what makes it gouache. */
export type Ramp = (tone: number) => string

const STEPS = 24

/** Mixes each step only once. */
export function stepped(colourAt: (tone: number) => string): Ramp {
  const steps = Array.from({ length: STEPS + 1 }, (_, i) => colourAt(i / STEPS))
  return tone => steps[Math.round(clamp(tone, 0, 1) * STEPS)]
}

/** A ramp over colours from dark to light: `ramp('#4b3a38', '#997660', '#e6cb9f')`. */
export function ramp(...colours: string[]): Ramp {
  const stops = colours.map(toLab)
  return stepped(tone => {
    const at = tone * (stops.length - 1)
    const i = Math.min(stops.length - 2, Math.floor(at))
    return toHex(between(stops[i], stops[i + 1], at - i))
  })
}

/** The same material farther away: every tone drifts towards the colour of the air. */
export const hazy = (near: Ramp, air: string, amount: number): Ramp =>
  stepped(tone => mix(near(tone), air, amount))
