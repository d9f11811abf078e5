/** The colours of a place, from top to bottom, and what stands in its drawn form. */
interface BackgroundRow {
  /**
   * Both ends are '#RRGGBB' strings and their order matters: the beach runs from '#AEE0F5' above
   * to '#FFEFD0' below.
   */
  sky: [string, string]
  ground: [string, string]
  /**
   * Required for dark places as well: nightsky, lava and space each bring a night pair that
   * differs from their sky.
   */
  night: [string, string]
  /**
   * Often the same word as the row's key, but not derived from it: candyland names 'candy'. Look
   * the drawing up by this value, not by the key.
   */
  props: string
  /** Always dark, with stars of its own. */
  dark?: 1
  /**
   * Like dark, this flag is either 1 or absent, so test it for truth. The two are independent:
   * brutplatz is indoor and has deep colours, yet is not marked dark.
   */
  indoor?: 1
  /** A home world. */
  heimat?: 1
}

/**
 * Keys are plain strings to the compiler, so a mistyped place is not reported and reads as
 * undefined at run time.
 */
export const BGS: Record<string, BackgroundRow> = {
  meadow: {
    sky: ['#BFE3F7', '#E8F6E8'],
    ground: ['#B5DCA0', '#8FC488'],
    night: ['#2E3A5C', '#3E4A6C'],
    props: 'meadow',
  },
  beach: {
    sky: ['#AEE0F5', '#FFEFD0'],
    ground: ['#F5DCA8', '#EACB8E'],
    night: ['#28345C', '#403A5C'],
    props: 'beach',
  },
  forest: {
    sky: ['#C8E8D0', '#EAF6E0'],
    ground: ['#94C088', '#76A86E'],
    night: ['#243248', '#2E4038'],
    props: 'forest',
  },
  nightsky: {
    sky: ['#3A4470', '#6A5C90'],
    ground: ['#5C5488', '#4A4478'],
    night: ['#2A3050', '#403A66'],
    props: 'nightsky',
    dark: 1,
  },
  candyland: {
    sky: ['#FFD9E8', '#FFF0E0'],
    ground: ['#F5B8D0', '#E89CC0'],
    night: ['#4A3658', '#5C4468'],
    props: 'candy',
  },
  lava: {
    sky: ['#4A3A44', '#6E4A44'],
    ground: ['#5C4448', '#48343C'],
    night: ['#38282E', '#48343C'],
    props: 'lava',
    dark: 1,
  },
  space: {
    sky: ['#2E2A50', '#4A3A6C'],
    ground: ['#8A84B8', '#6E68A0'],
    night: ['#221E40', '#3A3060'],
    props: 'space',
    dark: 1,
  },
  mushroom: {
    sky: ['#CFE0D8', '#E9F2E4'],
    ground: ['#7FA98C', '#5E8A72'],
    night: ['#16242E', '#1C3830'],
    props: 'mushroom',
  },
  cozy: {
    sky: ['#F3E2D0', '#F8EFE4'],
    ground: ['#C9A98C', '#AD8A6A'],
    night: ['#3A3040', '#4A3C48'],
    props: 'cozy',
    indoor: 1,
  },
  brutplatz: {
    sky: ['#241C38', '#3A2C52'],
    ground: ['#4A3862', '#2E2244'],
    night: ['#140F22', '#1E1732'],
    props: 'brutplatz',
    indoor: 1,
  },
  clouds9: {
    sky: ['#BCDFF7', '#EDF6FF'],
    ground: ['#EDF4FB', '#CBDDEC'],
    night: ['#38426A', '#525C86'],
    props: 'clouds9',
  },
  winter: {
    sky: ['#CBE0F0', '#EDF4FA'],
    ground: ['#F4F8FC', '#D9E4EE'],
    night: ['#2A3A60', '#6E7C9E'],
    props: 'winter',
  },
  oasis: {
    sky: ['#F8DCA6', '#FDF0D2'],
    ground: ['#EFD9A0', '#D9BC80'],
    night: ['#26264A', '#3C3658'],
    props: 'oasis',
  },
}
