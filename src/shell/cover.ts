import { $$ } from '../core/dom'

/** What lies below a game. */
export const PLACES_BELOW = '#topbar, #screens, #nav'

/** Who keeps fingers and keys from which places of the page. */
const covers = new Map<string, string>()

/** A place can be used as soon as nobody covers it any more, in whatever order they went. */
function refresh(places: string): void {
  for (const element of $$(places)) element.inert = [...covers.values()].some(place => element.matches(place))
}

/** Nobody reaches these places while something lies over them. */
export function cover(by: string, places = '#app'): void {
  covers.set(by, places)
  refresh(places)
}

export function uncover(by: string): void {
  const places = covers.get(by)
  covers.delete(by)
  if (places) refresh(places)
}
