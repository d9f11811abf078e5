/*
 * Turns hex colours into channels from 0 to 255, does the mixing on those numbers and writes the
 * result as CSS text.
 */
import { clamp, lerp } from './numbers'

type Rgb = [number, number, number]

export function hx2rgb(hex?: string): Rgb {
  let digits = (hex ?? '#000').replace(/^#/, '')
  // Doubles each digit, so `f0a` is read as `ff00aa`.
  if (digits.length === 3) digits = digits.replace(/./g, '$&$&')
  return [0, 2, 4].map(at => Number.parseInt(digits.slice(at, at + 2), 16)) as Rgb
}

/**
 * Each channel needs two digits: without the padding, 5 would shift all digits after it.
 */
const rgb2hx = (...channels: Rgb): string =>
  `#${channels.map(value => clamp(Math.round(value), 0, 255).toString(16).padStart(2, '0')).join('')}`

/** `a` moved towards `b` by `t`. */
export function mixc(a: string, b: string, t: number): string {
  const to = hx2rgb(b)
  return rgb2hx(...(hx2rgb(a).map((value, i) => lerp(value, to[i], t)) as Rgb))
}

export const rgba = (hex: string, alpha: number): string =>
  `rgba(${hx2rgb(hex).join(',')},${Math.round(alpha * 1000) / 1000})`
