import { esc } from '../core/dom'

/** What the address asks for: `?part=…&species=mopsi,boo&size=200&night`. */
export interface Ask {
  /** The asked species, or all of `others`. */
  species(others: readonly string[]): readonly string[]
  size(usual: number): number
  get(name: string): string | null
}

/** A section of the gallery; the default export of each file in `gallery/`, whose name is the part's. */
export type Part = (ask: Ask) => string

export const tile = (picture: string, caption: string, size: number): string =>
  `<figure style="width:${size}px">${picture}<figcaption>${esc(caption)}</figcaption></figure>`

export const section = (title: string, tiles: readonly string[]): string =>
  `<section><h2>${esc(title)}</h2>${tiles.join('')}</section>`
