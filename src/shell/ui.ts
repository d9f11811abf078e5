/**
 * Keeps the shown screen: importers read `scr` live, but change it only through `setScr`.
 */
export const SCREENS = ['home', 'games', 'shop', 'family', 'more', 'friends', 'brutplatz'] as const
export type ScreenName = (typeof SCREENS)[number]

/** The shown screen. */
export let scr: ScreenName = 'home'

export function setScr(name: ScreenName): void {
  scr = name
}
