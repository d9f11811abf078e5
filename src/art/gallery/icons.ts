/*
 * Shows icons on a coloured card, first the interface and menu icons by name, then the pictures of
 * the games, which still need an svg element around them. Both go through one helper that repeats
 * the picture at small widths.
 */
import type { Part } from '../gallery-tile'
import { section, tile } from '../gallery-tile'
import { GAMEICON } from '../icons/games'
import { IC, ic } from '../icons/interface'
import { EXTRA } from '../icons/menu'

const SIZES = [30, 22, 17]
const CARDS = { day: 'background:#485144;color:#f2e6d1', night: 'background:#343042;color:#f2e6d1' }

/** Every interface icon on the game's own cards, at the size asked for and as small as it is used. */
const icons: Part = ask => {
  const size = ask.size(96)
  // A bare `&night` reads as an empty string, so the test is against null and not for a truthy
  // value.
  const card = ask.get('night') === null ? CARDS.day : CARDS.night
  const names = ask.get('names')?.split(',') ?? [...Object.keys(IC), ...Object.keys(EXTRA)]
  const show = (picture: string, name: string) => {
    const small = SIZES.map(width => `<span style="display:inline-block;width:${width}px">${picture}</span>`)
    const body = `<div style="${card};border-radius:12px;padding:8px">${picture}${small.join(' ')}</div>`
    // The extra 16 make room for the card's padding of 8 on either side: a size of 96 gives a tile
    // of 112.
    return tile(body, name, size + 16)
  }
  const games = Object.entries(GAMEICON).map(([id, body]) =>
    show(`<svg viewBox="0 0 24 24">${body}</svg>`, id),
  )
  return (
    section(
      'interface icons',
      names.map(name => show(ic(name), name)),
    ) + section('games', games)
  )
}

export default icons
