import { eggSVG } from '../eggs'
import type { Part } from '../gallery-tile'
import { section, tile } from '../gallery-tile'
import { eggReveal } from '../hatch-light'

const TYPES = ['normal', 'glitter', 'rainbow', 'legendary', 'mythic']

/** Every egg at every crack level, and the light of every rarity. */
const eggs: Part = ask => {
  const size = ask.size(130)
  const shells = TYPES.map(type =>
    section(
      type,
      [0, 1, 2, 3].map(level =>
        tile(eggSVG(type, level, `${type}${level}`, 7 + type.length), `level ${level}`, size),
      ),
    ),
  )
  const lights = [...'curelm'].map(rarity =>
    tile(
      `<svg viewBox="0 0 240 240">${eggReveal(rarity, `light${rarity}`, 120, 125, 0.6)}</svg>`,
      rarity,
      220,
    ),
  )
  return shells.join('') + section('hatch light', lights)
}

export default eggs
