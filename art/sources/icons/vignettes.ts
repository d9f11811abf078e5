/*
 * Makes the small round pictures for the rows of the More menu and for the tabs of the hall and
 * shop. Motifs are put together as SVG text in a square of 24 units, from known drawings and a few
 * shapes built here. Each is handed to one function that paints a landscape in a circle and then
 * paints the motif over it. The results are functions, so a picture is made only when its entry is
 * called. The menu's are found by name, the tabs by their place in the list.
 */
import { IC } from '../../../src/art/icons/interface'
import { ITEMICON } from '../../../src/art/icons/items'
import { EXTRA } from '../../../src/art/icons/menu'
import { box, dot, line, oval } from '../../../src/art/icons/shapes'
import { blob, flowers, hill, mix, Picture, type Ramp, ramp, wisp, worlds } from '../../kit'
import { paintOver, SIZE } from './gouache'

/**
 * Where a name occurs more than once, the later set wins: the interface icons go before the items,
 * and the extra ones before both.
 */
const drawings: Readonly<Record<string, string>> = { ...ITEMICON, ...IC, ...EXTRA }

/** A known drawing, its middle at (x, y) in a square of 24 units, `size` times as large. */
const put = (name: string, x: number, y: number, size: number, angle = 0) => {
  // Items are drawn in a square of 28 units, the others in one of 24, hence the half of 14 or 12.
  // A name that the interface icons also have counts as 24, since their drawing is the one taken.
  const half = Object.hasOwn(ITEMICON, name) && !Object.hasOwn(IC, name) ? 14 : 12
  // SVG applies these from right to left: the drawing's middle goes to the origin, is scaled and
  // turned there, and then moved to its place. At size 1 an item is scaled by 12 / 14, so it fills
  // 24 units like the rest. The name must exist, or the word undefined ends up in the markup.
  return `<g transform="translate(${x} ${y}) rotate(${angle}) scale(${(size * 12) / half}) translate(${-half} ${-half})">${drawings[name]}</g>`
}

const night = ramp('#2f3a66', '#44508a', '#6470a6', '#8f98c4', '#c3c8e4')
const sand = worlds.bucht.ground
const grass = worlds.meadow.ground

/** A small round view: a sky, a hill, and what the row is about. */
const view = (sky: readonly [string, string], land: Ramp, motif: string, seed: number) => (): Picture => {
  const p = new Picture(SIZE, SIZE, seed)
  // With radii of 91 and 89 in a picture of 192, a narrow margin stays free around the wavering
  // edge.
  const round = blob(96, 96, 91, 89, p.random, 0.03, 13)
  // The circle clips just the landscape. The motif is painted after this group and may therefore
  // reach over the rim.
  p.group({ clip: round }, () => {
    p.wash(
      p.linear([
        [0, sky[0]],
        [0.7, sky[1]],
      ]),
    )
    wisp(p, 60, 46, 90, 0.7)
    wisp(p, 140, 70, 80, 0.5)
    // The seed shifts the wave, so the hills lie differently from view to view. A height of 112
    // gives a crest between 104 and 120.
    const ridge = (high: number, shift: number) => (x: number) => high - 8 * Math.sin(x / 46 + shift)
    // The far hill takes in some of the lower sky colour, which sets it back behind the near one.
    hill(p, (tone: number) => mix(land(tone), sky[1], 0.45), ridge(112, seed), {
      top: 0.66,
      foot: 0.7,
      dabs: 60,
      depth: 50,
    })
    hill(p, land, ridge(136, seed + 2), { top: 0.74, foot: 0.5, dabs: 120, depth: 70 })
    p.touches(t => flowers(t, 40, 166, 34, 10))
    // A light patch behind the motif lifts it off the hills, and the flat dark one below serves as
    // its shadow on the ground; both must come before the motif.
    p.glow(96, 92, 76, 70, '#fffbe8', 0.5)
    p.glow(100, 156, 62, 12, '#2a4a4a', 0.36)
  })
  // The second number leaves air around the motif: 184 pixels show 27 units, so one unit is about
  // 6.8 pixels and the square of 24 takes up about 164.
  paintOver(p, motif, [24, 27], seed)
  return p
}

/**
 * In these pairs the upper sky colour comes first, then the lower one, which the far hill is mixed
 * with too.
 */
const blue = ['#8ec6de', '#dceee4'] as const
const peach = ['#f3b9a0', '#fdebd0'] as const
const mint = ['#9ad0bd', '#e9f3dc'] as const
const rose = ['#eba9b6', '#fce4dc'] as const
const gold = ['#f0c878', '#fdf1cf'] as const
const violet = ['#b3a2dc', '#ece2f2'] as const
/**
 * Goes with the night colours of the ground in the memorial view; the other views have grass or
 * sand.
 */
const dusk = ['#3f437c', '#8d83bb'] as const

/**
 * Seven days in rows of four: the first four are green and fill the upper row, the other three are
 * pale. Day 5, counted from zero, lies at (8.2, 14.2).
 */
const calendar = `${box(3, 4, 15, 15, 2.4, '#D9C7B4')}${box(2.4, 3.4, 15, 15, 2.4, '#FFF6E6')}${box(2.4, 3.4, 15, 4.4, 2.2, '#E9837C')}${line('M6 2.2v3M13.8 2.2v3', '#8A6440', 1.5)}${[0, 1, 2, 3, 4, 5, 6].map(i => dot(5.2 + (i % 4) * 3, 10.6 + Math.floor(i / 4) * 3.6, 1, i < 4 ? '#67C99A' : '#D9C7B4')).join('')}`
/**
 * Built while the module loads, so the function that places drawings has to be defined above it.
 */
const album = `${box(3.6, 3.4, 15, 18, 2, '#5E8FA8')}${box(5.4, 4.4, 13.4, 16, 1, '#FFF3E0')}${box(2.6, 2.6, 14.6, 18, 2.2, '#74B4CC')}${box(2.6, 2.6, 3.2, 18, 1.6, '#5E9DB8')}${oval(11.4, 11.4, 4.6, 4.9, '#FFF3E0')}${put('paw', 11.4, 11.3, 0.3)}`
/**
 * The eight teeth come first and reach from 0.66 to 1.26 of the radius, so the disc hides their
 * inner ends. The light disc is smaller and shifted to the upper left, which leaves a shaded edge
 * at the lower right.
 */
const cog = (x: number, y: number, r: number, light: string, shade: string) =>
  `${Array.from({ length: 8 }, (_, i) => `<g transform="rotate(${i * 45 + 10} ${x} ${y})">${box(x - r * 0.2, y - r * 1.26, r * 0.4, r * 0.6, r * 0.1, shade)}</g>`).join('')}${dot(x, y, r, shade)}${dot(x - r * 0.06, y - r * 0.08, r * 0.9, light)}${dot(x, y, r * 0.42, '#FFF3E0')}${dot(x, y, r * 0.3, '#8A6440')}`

/** One for each row of the More menu; the festivals' lies below the sign of the month. */
export const vignettes: Readonly<Record<string, () => Picture>> = {
  notes: view(mint, grass, put('mailcode', 11.6, 12.6, 0.84, -6) + put('fxsparkle', 19, 5.4, 0.42), 3),
  profiles: view(blue, grass, put('social-friends', 12, 12.4, 0.94), 4),
  update: view(violet, grass, put('presentbox', 12, 12.6, 0.86) + put('fxsparkle', 19.6, 5, 0.4), 5),
  tasks: view(
    gold,
    grass,
    put('check', 5.8, 7.4, 0.44) + put('map', 11, 11, 0.82, -6) + put('trophy', 16.4, 15.8, 0.56),
    6,
  ),
  diary: view(rose, grass, put('book', 11.4, 13.4, 0.9) + put('feather', 18.4, 7.4, 0.56, 8), 7),
  quests: view(
    blue,
    grass,
    `<g transform="translate(.6 .4)">${calendar}</g>${put('trophy', 17.2, 15.8, 0.58)}`,
    8,
  ),
  feste: view(peach, grass, put('deco_bunting', 12, 4.6, 0.96), 9),
  album: view(violet, grass, album + put('egg', 18.4, 17, 0.5, 10), 10),
  milestones: view(blue, grass, put('mount', 12, 13.6, 0.96) + put('trophy', 12.6, 5.6, 0.44), 11),
  memorial: view(
    dusk,
    night,
    put('grave', 12, 13.8, 0.76) +
      put('star', 4.6, 6.4, 0.3) +
      put('star', 19.6, 5.4, 0.38) +
      put('star', 20.4, 13.4, 0.2),
    12,
  ),
  ach: view(
    gold,
    grass,
    put('trophy', 12, 12.6, 0.92) + put('fxsparkle', 4.4, 5, 0.36) + put('fxsparkle', 20.2, 6.4, 0.42),
    13,
  ),
  stats: view(mint, grass, put('chart', 12, 13.2, 0.84) + put('fxgrowheart', 5.6, 7, 0.36), 14),
  guide: view(peach, grass, put('book', 12, 15, 0.86) + put('lamp', 12, 6.4, 0.56), 15),
  help: view(mint, sand, put('help', 12, 12, 0.84), 16),
  settings: view(
    peach,
    sand,
    cog(9.6, 13.4, 5.6, '#E0B567', '#B98A45') + cog(18, 7.2, 3.4, '#93C8B4', '#6CA592'),
    17,
  ),
  about: view(gold, sand, put('globe', 12, 11.6, 0.8) + put('heart', 18.2, 17.6, 0.42), 18),
}

/** The head of a little friend, who looks at us. */
const friend = (x: number, y: number, r: number, light: string, shade: string) =>
  `${[-1, 1].map(side => dot(x + side * r * 0.68, y - r * 0.72, r * 0.36, shade)).join('')}${dot(x, y, r, shade)}${oval(x - r * 0.05, y - r * 0.07, r * 0.93, r * 0.91, light)}${[-1, 1].map(side => dot(x + side * r * 0.36, y - r * 0.04, r * 0.13, '#42322C')).join('')}${oval(x, y + r * 0.34, r * 0.3, r * 0.2, '#FFF3E0')}${dot(x, y + r * 0.27, r * 0.09, '#42322C')}`
/**
 * Light tone first, then shade, in the order in which the head takes them when the pair is spread
 * into its last arguments.
 */
const pink = ['#F5A0A8', '#E07F8C'] as const
const sea = ['#9CCBEA', '#6FA9D0'] as const

/**
 * Tails, then loops, then the knot, which covers the point where the others meet.
 */
const bow = `${line('M12 13.6 9.4 20M12 13.6l2.6 6.4', '#D8677C', 2.6)}<path d="M11.4 12.6C8 7.6 3.6 6.8 3.2 9.2c-.5 2.6-.4 5.2.3 7.4.7 2 4.7 .8 7.9-2.800Z" fill="#F08A9B"/><path d="M12.6 12.600C16 7.6 20.4 6.8 20.8 9.200c.5 2.6.4 5.2-.3 7.4-.7 2-4.7.8-7.9-2.800Z" fill="#E5748A"/>${dot(12, 13, 2.5, '#F7B2BC')}`
/**
 * A whole cream disc with the coloured upper half laid over it; the pale line then covers the
 * curved seam between them.
 */
const capsule = `${dot(12, 12, 8.6, '#E8DCC4')}<path d="M3.4 12a8.6 8.6 0 0 1 17.2 0c-5 2-12.2 2-17.2 0Z" fill="#E97F8E"/>${line('M3.5 12.2c5 2 12 2 17 0', '#FFF8E6', 1.3)}${oval(8.8, 7.6, 2, 1.3, '#FFD9DC')}`

/** On the tabs of the hall, then on those of the shop, so that one finds one's way without reading. */
export const tabs: readonly (() => Picture)[] = [
  view(gold, grass, friend(12, 12.6, 7.4, ...pink), 31),
  view(
    rose,
    grass,
    friend(6.4, 14.4, 4.9, ...pink) + friend(17.6, 14.4, 4.9, ...sea) + put('trophy', 12, 6.2, 0.42),
    32,
  ),
  view(
    mint,
    grass,
    friend(8.2, 14.4, 5.2, ...pink) + friend(16, 14.6, 5.2, ...sea) + put('heart', 12.2, 5.4, 0.36),
    33,
  ),
  view(violet, grass, capsule, 34),
  view(gold, grass, put('apple', 12, 12, 0.9), 35),
  view(blue, grass, put('soap', 12, 12.4, 0.92), 36),
  view(mint, grass, put('pot', 12, 12, 0.94), 37),
  view(peach, grass, put('ball', 12, 12.4, 0.86), 38),
  view(violet, grass, bow, 39),
  view(blue, grass, put('deco_gnome', 12, 12, 0.94), 40),
  view(gold, grass, put('globe', 12, 12.2, 0.86), 41),
  view(rose, grass, put('nest004', 12, 12.2, 0.96), 42),
]
