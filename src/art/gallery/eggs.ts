/*
 * Draws the gallery part for eggs: a section for each egg type with its cracks growing from tile
 * to tile, then a section in which a hatched baby pet stands before the light of its rarity. Of
 * the asked options only the size is read, and only for the shells; the light tiles stay 220 wide.
 */
import { eggSVG } from '../eggs'
import type { Part } from '../gallery-tile'
import { section, tile } from '../gallery-tile'
import { eggReveal } from '../hatch-light'
import { petSVG } from '../pet/pet'

const TYPES = ['normal', 'glitter', 'rainbow', 'legendary', 'mythic']
const HATCHED = { c: 'mopsi', u: 'boo', r: 'vulki', e: 'nyx', l: 'quarzi', m: 'traumi' }

/** The colours of the interface that the light borrows. */
const THEME = '--gold:#d9a344;--lilac:#9b84d6;--butter:#e0b860;--lilacD:#725596'

/** Every egg at every crack level, and a new pet in the light of every rarity. */
const eggs: Part = ask => {
  const size = ask.size(130)
  // The seed depends on the type alone, 7 + 6 = 13 for 'normal', so its four tiles show the same
  // crack as it grows. The uid takes in the level too, because the ids inside each picture are
  // built from it.
  const shells = TYPES.map(type =>
    section(
      type,
      [0, 1, 2, 3].map(level =>
        tile(eggSVG(type, level, `${type}${level}`, 7 + type.length), `level ${level}`, size),
      ),
    ),
  )
  const lights = Object.entries(HATCHED).map(([rarity, species]) => {
    const light = `<svg viewBox="0 0 240 240">${eggReveal(rarity, `light${rarity}`, 120, 125, 0.6)}</svg>`
    const pet = petSVG({ species, stage: 'baby', emotion: 'excited', uid: `hatched${rarity}` })
    const place = 'position:absolute;left:50%;top:25px;width:170px;transform:translateX(-50%)'
    const card = `position:relative;background:#485144;border-radius:16px;${THEME}`
    return tile(`<div style="${card}">${light}<div style="${place}">${pet}</div></div>`, rarity, 220)
  })
  return shells.join('') + section('hatch light', lights)
}

export default eggs
