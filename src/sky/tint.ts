import { rgba } from '../core/colour'
import { $ } from '../core/dom'
import { clamp } from '../core/numbers'
import { sceneToPage } from '../world/measures'
import { litGround } from '../world/scene/lights'
import { snowLies } from './snow-cover'

/** What the night leaves of the light is the moon's: it lies on the open ground, and the rims stay deep. */
const moonlight = (moon: number): string =>
  `,radial-gradient(92% 46% at 56% 72%,${rgba('#aed2ff', moon)},${rgba('#7fa2ee', moon)} 62%,${rgba('#5b7bd0', moon)})`

/** It lies on the open ground in front, and in the haze over the far hills. */
function moonPools(moon: number): string {
  // Snow throws it back
  const [near, far] = snowLies() ? [0.72, 0.55] : [0.46, 0.34]
  const light = (colour: string, share: number) => rgba(colour, share * moon)
  return (
    `radial-gradient(70% 24% at 54% 70%,${light('#a6d0ff', near)},${light('#8cbafa', 0.6 * near)} 50%,${light('#7c9fee', 0)}),` +
    `linear-gradient(${light('#7f9fe8', 0)} 24%,${light('#98b8f6', far)} 38%,${light('#7f9fe8', 0)} 56%),`
  )
}

/** The low sun reddens the horizon, and what lies before it is golden. */
const lowSun = (warmth: number): string =>
  `linear-gradient(${rgba('#ffb58a', 0)} 14%,${rgba('#ff9d76', 0.46 * warmth)} 37%,${rgba('#ffbd84', 0.36 * warmth)} 48%,${rgba('#ffcf98', 0.3 * warmth)}),`

/** Warm light takes the night away: in front of windows, stalls and lanterns the ground shows its own colours. */
function lampsOnGround(strength: number): string {
  const matrix = sceneToPage()
  const land = $('#land')?.getBoundingClientRect()
  if (!matrix || !land || !strength) return ''
  return litGround()
    .map(([x, y, rx, ry]) => {
      const at = `${Math.round(x * matrix.a + matrix.e - land.left)}px ${Math.round(y * matrix.d + matrix.f - land.top)}px`
      const size = `${Math.round(rx * matrix.a)}px ${Math.round(ry * matrix.d)}px`
      return `radial-gradient(${size} at ${at},${rgba('#ffe0b4', 0.82 * strength)},${rgba('#f9c79a', 0.52 * strength)} 38%,${rgba('#cf9a90', 0.17 * strength)} 72%,${rgba('#a08aa0', 0)}),`
    })
    .join('')
}

/** How bright lamps and windows shine, 0 to 1, at that much daylight. */
export const lampsAt = (k: number): number => clamp((0.62 - k) * 1.9, 0, 1)

const GOLD = '#ffa665'

/** What the hour lays over the land, as a background that takes light away; by day nothing. */
export function tintOf(
  { k, warm }: { k: number; warm: number },
  [high, low]: readonly string[],
  indoor: boolean,
): string {
  const sunset = warm * clamp(1.8 * k, 0, 1)
  const gold = 0.4 * sunset
  if (gold <= 0.005 && k >= 0.995) return ''
  const [top, bottom] = indoor ? [0.42, 0.3] : [0.82, 0.6]
  const hour =
    `linear-gradient(${rgba(GOLD, gold)},${rgba(GOLD, gold / 2)} 40%,${rgba(GOLD, 0)} 74%),` +
    `linear-gradient(${rgba(high, (1 - k) * top)},${rgba(low, (1 - k) * bottom)})`
  if (indoor) return hour
  const moon = clamp((0.56 - k) * 1.8, 0, 1)
  return lampsOnGround(lampsAt(k)) + moonPools(moon) + lowSun(sunset) + hour + moonlight(moon)
}
