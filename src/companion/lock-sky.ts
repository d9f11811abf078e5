import { painting } from '../art/painted/pictures'
import { $ } from '../core/dom'
import { clamp, d2, own } from '../core/numbers'
import { SUN } from '../sky/sun'
import { BUDDY_MOTION } from './reduced-motion'
import { buddyWeather } from './weather'

/** The height of a scene of the game, in units of its drawings. */
const LONG = 760
const SHORT = 280

const LOW = [0.15, 0.25, 0.35, 0.45]

/** On a tablet equal steps would fall into rows. */
const scatter = (i: number, w: number, h: number) => (Math.min(w, h) > 400 ? 11 * i * i : 0)

const star = (i: number, w: number, h: number) =>
  `<circle cx="${d2((97 * i) % w)}" cy="${d2((173 * i + scatter(i, w, h)) % (0.875 * h))}" r="${d2(0.8 + 0.6 * (i % 3))}" fill="#fff" opacity="${d2(0.25 + 0.15 * (i % 5))}"><animate attributeName="opacity" values="${LOW[i % 4]};0.85;${LOW[i % 4]}" dur="${2 + (i % 5)}s" repeatCount="indefinite"/></circle>`

const HALO =
  '<radialGradient id="halo"><stop offset=".16" stop-color="#fff0c4" stop-opacity=".5"/><stop offset=".45" stop-color="#d9c8f0" stop-opacity=".16"/><stop offset="1" stop-color="#d9c8f0" stop-opacity="0"/></radialGradient>'

/** The night sky for a page of this size. */
export function nightSky(width: number, height: number): string {
  const k = Math.max(width, height) / LONG
  const [w, h] = [width, height].map(side => d2(clamp(side / k, SHORT, LONG)))
  const stars = Array.from({ length: Math.max(1, Math.round((40 * w) / 400)) }, (_, i) => star(i, w, h))
  const disc = (x: number, y: number, r: number, look: string) =>
    `<circle cx="${d2(x * w)}" cy="${y}" r="${r}" ${look}/>`
  return `<svg width="100%" height="100%" viewBox="0 0 ${w} ${h}" aria-hidden="true">${HALO}${stars.join('')}${disc(0.825, 90, 150, 'fill="url(#halo)"')}${disc(0.825, 90, 30, 'fill="#fff0c4" opacity="0.9"')}${disc(0.8, 82, 7, 'fill="#e2c893" opacity="0.5"')}</svg>`
}

/** How much of the sky each weather covers. */
const CLOUDS: Readonly<Record<string, number>> = {
  rain: 1,
  storm: 1,
  snow: 0.8,
  fog: 0.8,
  cloud: 0.6,
  wind: 0.3,
}

/** Lights the page by the hour and the weather. */
export function lightSky(): void {
  const { hr, noon, k, warm } = SUN.upd()
  const wet = own(CLOUDS, buddyWeather()) ?? 0
  const light = {
    day: d2(k),
    warm: d2(warm * (1 - 0.8 * wet)),
    wet: d2(wet * (0.35 + 0.65 * k)),
    snow: buddyWeather() === 'snow' ? 1 : 0,
    // A moon that is half there is a grey disc: it comes and goes at once, or stays behind the clouds
    stars: k < 0.2 && wet < 0.7 ? 1 : 0,
  }
  const { style } = document.documentElement
  for (const [name, value] of Object.entries(light)) style.setProperty(`--${name}`, String(value))
  style.setProperty('--sun', hr < noon ? '#ffd0ba' : '#ffb45f')
}

/** Left alone, the twinkling draws the whole sky sixty times a second; three times are enough for the eye. */
function twinkle(): void {
  const sky = $<SVGSVGElement>('#stars svg')
  if (document.hidden || BUDDY_MOTION.isReduced() || SUN.upd().k > 0.35) return
  sky?.setCurrentTime(performance.now() / 1000)
}

export function buildSky(): void {
  document.documentElement.style.setProperty('--hill', painting('outside-hill'))
  $('#stars')!.innerHTML = nightSky(innerWidth, innerHeight)
  $<SVGSVGElement>('#stars svg')!.pauseAnimations()
  setInterval(twinkle, 330)
}
