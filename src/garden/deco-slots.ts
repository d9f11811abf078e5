import { ITEMICON } from '../art/icons/items'
import { $ } from '../core/dom'
import { own } from '../core/numbers'
import { BGS } from '../economy/backgrounds'
import { homeDrawn } from '../shell/home-refresh'
import { S } from '../state/game-state'

/** Where decorations of old stand outside the home worlds, in percent of the stage: left, top and width. */
const SLOTS: Readonly<Record<string, readonly [number, number, number]>> = {
  0: [6, 46, 13],
  1: [82, 50, 13],
  2: [70, 12, 17],
}

export const decoSVG = (id: string) =>
  `<svg viewBox="0 0 28 28" width="100%">${own(ITEMICON, id) ?? ''}</svg>`

let drawn = ''

/** The home worlds hide this layer: there the same pieces stand on the ground. */
export function renderDecor(): void {
  const layer = $('#decor')
  const pieces = own(BGS, S.bg)?.indoor ? [] : Object.entries(S.deco ?? {}).filter(([, id]) => id)
  const markup = pieces.map(([slot, id]) => {
    const [left, top, width] = own(SLOTS, slot) ?? SLOTS[0]
    return `<div style="position:absolute;left:${left}%;top:${top}%;width:${width}%">${decoSVG(id)}</div>`
  })
  const all = markup.join('')
  if (!layer || all === drawn) return
  drawn = all
  layer.innerHTML = all
}

export function install(): void {
  homeDrawn.on(renderDecor)
}
