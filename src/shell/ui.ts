export const SCREENS = ['home', 'games', 'shop', 'family', 'more', 'friends', 'brutplatz'] as const
export type ScreenName = (typeof SCREENS)[number]

/** The interface object: every file of the shell, and the rooms above it, merge in the members they build. */
export interface Interface {
  /** The shown screen. */
  scr: ScreenName
  /** What the drawn pet was drawn from; empty forces a new drawing. */
  petKey: string
}

export const UI = { scr: 'home', petKey: '' } as Interface
