import { mix, type Ramp, stepped } from './colour'
import { snow, worlds } from './palettes'
import { at, type Box } from './paths'
import type { Picture } from './picture'
import { noise } from './random'

let lies = false

/** Whether the picture that is being painted lies under snow. */
export const inSnow = () => lies

/** The same drawing on a snowy day: every form stays where it is, only the kit's materials change. */
export const underSnow =
  <T>(draw: () => T) =>
  (): T => {
    lies = true
    try {
      return draw()
    } finally {
      lies = false
    }
  }

const covers = new Map<(ramp: Ramp) => Ramp, Map<Ramp, Ramp>>()

/** A material as it is now: each is covered once. */
const covered = (cover: (ramp: Ramp) => Ramp) => (ramp: Ramp) => {
  if (!lies) return ramp
  const known = covers.get(cover) ?? new Map<Ramp, Ramp>()
  covers.set(cover, known)
  const white = known.get(ramp) ?? cover(ramp)
  known.set(ramp, white)
  return white
}

const CLOUDED = ['#8d9eb6', '#aab8ca', '#cbd5de', '#e8e7e2']
const LADEN = ['#eef0f0', '#dde3e9', '#bccadb', '#a3b4ca']

const mixedWith = (others: readonly string[], share: number) => (colours: readonly string[]) =>
  lies ? colours.map((colour, i) => mix(colour, others[i], share)) : colours

/** A sky from top to horizon: while it snows, no blue is seen. */
export const overcast = mixedWith(CLOUDED, 0.62)

/** Clouds, from lit to deepest, and full of snow. */
export const laden = mixedWith(LADEN, 0.7)

/** Land keeps its swells, and a breath of its own colour. */
export const land = covered(ramp => stepped(tone => mix(snow(0.3 + 0.62 * tone), ramp(tone), 0.08)))

/** On leaves the snow lies where the light falls; below they are dark and cool. */
export const foliage = covered(ramp =>
  stepped(tone =>
    tone > 0.54
      ? mix(snow(1.12 * tone - 0.16), ramp(tone), 0.05)
      : mix(ramp(tone), worlds.dorf.leaf(tone), 0.5),
  ),
)

/** Woods that carry no drapes of their own stand in hoarfrost. */
export const frosty = covered(ramp => stepped(tone => mix(ramp(tone), snow(0.5 + 0.5 * tone), 0.62)))

/** A trodden path is cleared, and yet white in places. */
export const trodden = covered(ramp =>
  stepped(tone => mix(ramp(0.1 + 0.7 * tone), snow(0.2 + 0.6 * tone), 0.45)),
)

const sheet = covered(() => stepped(tone => snow(0.5 + 0.46 * tone)))
const frosted = covered(ramp => stepped(tone => mix(ramp(tone), '#c4bf9c', 0.5)))

/** Grass: most of it lies below, some tufts look out. */
export const grass = (ramp: Ramp, x: number, y: number) =>
  lies && noise(x / 38, y / 24, 9) > 0.34 ? frosted(ramp) : land(ramp)

/** Tiles and thatch: white from the ridge down, with a few rows left free above the eaves. */
export const roofing = (ramp: Ramp, u: number, v: number) =>
  lies && v < 0.8 + 0.22 * noise(u * 5, 1, 4) ? sheet(ramp) : ramp

/** Shadows on snow are blue. */
export const shaded = (colour: string) => (lies ? worlds.dorf.shade : colour)

/** On a snowy day, a soft blanket over the upper part of a dome: its middle, top, half width and depth. */
export function blanket(p: Picture, dome: string, [x, top, half, deep]: Box): void {
  if (!lies) return
  const rim = (share: number) => {
    let path = `M${at(x - half * 1.2, top - deep)}`
    for (let i = 0; i <= 9; i++) {
      const u = (i / 9) * 2.4 - 1.2
      const y = top + deep * share * (0.72 + 0.5 * u * u + 0.2 * noise(i * 1.7, x, 3))
      path += i
        ? `Q${at(x + (u - 0.13) * half, y + deep * 0.24 * share)} ${at(x + u * half, y)}`
        : `L${at(x + u * half, y)}`
    }
    return `${path}L${at(x + half * 1.2, top - deep)}Z`
  }
  p.group({ clip: dome }, () => {
    p.fill(rim(1), '#5d7ba3', { opacity: 0.4, move: [half * 0.01, deep * 0.07], blur: 2 })
    p.fill(rim(1), snow(0.58))
    p.fill(rim(0.9), snow(0.76), { move: [-half * 0.03, 0] })
    p.fill(rim(0.6), snow(0.93), { move: [-half * 0.07, 0] })
  })
}
