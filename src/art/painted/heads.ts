/*
 * Paints the faces of pets as image URLs, for each species, its golden variant and each costume. A
 * painter adds its strokes to a brush; `paint` lays the ground before them and the rounding after
 * them, then asks the brush for the URL. `later` wraps palette and painter in a getter, so
 * building the table paints nothing and an entry keeps its first result. Painters hold no state,
 * which lets one painter serve both the plain and the golden palette. Costumes start from the
 * palette of `mopsi`, since one picture serves every wearer.
 */
import { gilded, wornPalette } from '../pet/palette'
import { type Palette, SPECIES } from '../species'
import { starPath } from '../star'
import { type Brush, brush, mirror } from './head-brush'
import { bubbles, feathers, forelock, heart, muzzle, nose, scales, spots, stars } from './head-marks'

/**
 * Only adds strokes: ground, rounding and the final URL belong to `paint`, so a painter must not
 * call them itself.
 */
type Painter = (b: Brush, pal: Palette) => void

/** What makes each species' face its own; the outline of its head cuts it out. */
const HEADS: Record<string, Painter> = {
  // Only `light` comes from the palette here, so a golden palette can change the cheeks but not
  // the fixed colours.
  mopsi(b, { light }) {
    for (const x of [-86, 86]) b.soft(x, -46, 80, 74, '#DB9560', 0.85, 0.55)
    // The left cheek is stronger than the right, 0.9 against 0.6, as if lit from the left;
    // `wuschel` uses the same pair.
    b.soft(-84, 46, 38, 36, light, 0.9)
    b.soft(82, 46, 38, 36, light, 0.6)
    b.soft(0, 32, 46, 29, '#FFFBF4', 1, 0.5)
    nose(b, '#A5614F')
  },
  flauschi(b, { dark }) {
    b.soft(0, 8, 96, 86, '#FBDCC6', 0.95, 0.6)
    b.soft(0, 32, 40, 25, '#FFFAF4', 1, 0.4)
    const curls =
      'M-98 14Q-78 18 -82 36Q-66 38 -64 54Q-46 52 -42 68Q-22 62 0 74Q22 62 42 68Q46 52 64 54Q66 38 82 36Q78 18 98 14V120H-98Z'
    // The dark copy goes first and the pale one 3.5 lower, which leaves a thin dark edge along the
    // top of the curls. In the other order the edge would be covered.
    b.fill(curls, dark, 0.8)
    b.fill(curls, '#FDFDFB', 1, 'translate(0 3.5)')
    nose(b, '#E28E8A', 7)
  },
  grummel(b, { light, dark, belly, accent }) {
    b.soft(0, 40, 84, 36, belly, 0.95, 0.35)
    b.soft(0, -36, 80, 22, dark, 0.5)
    b.fill(
      'M-50 -130C-46 -92 -40 -80 -30 -68C-26 -76 -22 -80 -19 -82C-18 -70 -12 -60 -4 -54C-3 -64 0 -74 4 -80C8 -70 14 -64 22 -60C20 -70 22 -78 25 -84C30 -78 38 -74 44 -74C46 -90 48 -104 52 -130Z',
      accent,
      0.85,
    )
    b.soft(0, 13, 20, 13, light, 1, 0.5)
    spots(b, accent, 0.8, '-6 14 2.5, 6 14 2.5')
    spots(b, dark, 0.6, '-78 -30 6, -68 -46 4, -84 -14 3.5, 74 -38 5, 82 -24 3.5')
  },
  zahni(b, { light, dark, belly, accent }) {
    const throat = 'M-70 70C-58 48 -34 50 0 50C34 50 58 48 70 70L60 130H-60Z'
    // Here the dark copy moves up by 2.5 instead, so the throat itself stays in place for the
    // lines drawn across it.
    b.fill(throat, dark, 0.5, 'translate(0 -2.5)')
    b.fill(throat, belly)
    b.line('M-52 72Q0 86 52 72M-44 90Q0 103 44 90M-36 107Q0 118 36 107', '#D3BF8E', 2.4, 0.8)
    b.soft(0, 22, 44, 28, light, 0.95, 0.4)
    spots(b, accent, 0.75, '-7 13 2.7, 7 13 2.7')
    // Sizes and places are tuned together: the scales span -87 to -65, -64.5 to -47.5 and -46 to
    // -34, so they nearly touch without overlapping. A larger radius needs new places.
    scales(b, accent, '0 -76 11, 0 -56 8.5, 0 -40 6')
    spots(b, dark, 0.55, '-84 -34 6, -76 -48 4.5, -88 -18 4, 80 -44 5.5, 87 -29 4')
  },
  glibbi(b, { light, dark, belly }) {
    b.soft(-20, 30, 110, 66, belly, 0.9, 0.2)
    b.soft(-70, 66, 70, 26, '#FFFFFF', 0.55)
    b.line('M-118 34C-118 4 -88 -28 -52 -44', '#FFFFFF', 8, 0.55)
    b.line('M-36 -50Q-28 -53 -22 -55', '#FFFFFF', 8, 0.55)
    // For the first bubble, radius 8 at (-106, 56), the white disc gets radius 5.92 around
    // (-107.2, 54.56), so the rim is thickest at the lower right.
    bubbles(b, dark, '-106 56 8, -88 70 5, -62 78 7, -24 80 4.5, 52 60 5, 58 -34 5, 48 -46 3')
    spots(b, dark, 0.6, '-5 14 1.9, 5 14 1.9')
    b.soft(0, 32, 34, 18, light, 0.7)
  },
  wuschel(b, { light, dark, belly }) {
    b.soft(-70, 36, 42, 34, light, 0.9)
    b.soft(70, 36, 42, 34, light, 0.6)
    b.soft(0, 32, 42, 27, belly, 1, 0.5)
    b.fill(
      'M-30 -98C-28 -78 -16 -62 -7 -50C-7 -62 -4 -70 0 -74C2 -62 8 -54 15 -49C14 -66 24 -80 30 -98Z',
      light,
      0.95,
    )
    b.line('M-19 -88Q-14 -74 -9 -66M2 -90Q2 -82 2 -76M18 -88Q14 -78 13 -68', dark, 2, 0.7)
    nose(b, '#E58AA8', 7)
  },
  boo(b, { light, dark, belly }) {
    b.soft(0, 22, 96, 70, light, 0.85, 0.2)
    b.soft(0, 130, 150, 62, '#FFFFFF', 0.5)
    b.line(
      'M-92 118Q-84 84 -90 56M-34 122Q-30 98 -36 80M30 122Q34 96 28 78M88 116Q80 86 90 62',
      dark,
      6,
      0.35,
    )
    stars(b, '#FFFFFF', 0.85, '-70 -44 7, 74 -38 5, 58 -66 4, -92 20 4, 92 34 5')
    b.soft(0, 96, 60, 20, belly, 0.6)
  },
  kraxx(b, { light, dark, belly, accent }) {
    heart(b, light, 0.95)
    b.soft(0, 34, 40, 26, belly, 0.95, 0.4)
    b.fill('M-70 -100C-50 -64 -22 -62 0 -36C22 -62 52 -66 78 -106Z', dark, 0.65)
    nose(b, accent, 8)
  },
  funki(b, { light, dark }) {
    const mask =
      'M-116 -6C-92 -10 -70 20 -42 22C-24 23 -12 14 0 4C12 14 24 23 42 22C70 20 92 -10 116 -6V120H-116Z'
    b.fill(mask, dark, 0.5, 'translate(0 -2)')
    b.fill(mask, '#FFF9EF')
    b.soft(0, 90, 70, 40, light, 0.9)
    b.fill(starPath(0, -66, 11), '#FFF0C4', 0.95)
    nose(b, '#6B4236', 9)
  },
  luni(b, pal) {
    const { light, dark, belly, accent } = pal
    // Each eye is built from the outside in. The dark patch is 4 wider in both radii than the one
    // above it, and that difference is what stays visible as a ring.
    for (const x of [-41, 41]) {
      b.soft(x, -4, 52, 50, dark, 0.6, 0.8)
      b.soft(x, -4, 48, 46, belly, 1, 0.86)
      b.soft(x, -4, 38, 37, light, 0.55)
    }
    b.soft(0, 40, 46, 26, belly, 1, 0.5)
    feathers(b, pal)
    b.fill('M-9 8Q0 2 9 8Q6 19 0 25Q-6 19 -9 8Z', '#F2B65A')
    // The lighter part shares the upper edge of the beak but ends at 11 instead of 25, so it must
    // follow the whole beak.
    b.fill('M-9 8Q0 2 9 8Q6 11 0 11Q-6 11 -9 8Z', '#FFD98F')
    stars(b, '#FFE9B8', 0.95, '-88 -42 5, 90 -38 4, 0 -58 6')
    b.line(mirror('M112 8Q104 26 90 40M100 4Q96 20 84 32'), accent, 2, 0.4)
  },
  vulki(b, { light, dark, accent }) {
    b.soft(0, 96, 86, 50, '#FF9E5C', 0.75)
    b.soft(0, 30, 54, 30, '#B98A80', 0.95, 0.35)
    // The same cracks are drawn twice, 5 wide and then 2 wide, which leaves 1.5 of the glow on
    // either side of the bright core. Both paths must stay identical.
    b.line(
      'M-112 10L-94 22L-98 40L-78 54L-80 70L-62 82M-94 22L-80 18M112 14L95 28L100 46L80 56L84 74L64 84M95 28L82 24M-12 -94L-4 -78L-12 -66L0 -52L-4 -44',
      accent,
      5,
      0.5,
    )
    b.line(
      'M-112 10L-94 22L-98 40L-78 54L-80 70L-62 82M-94 22L-80 18M112 14L95 28L100 46L80 56L84 74L64 84M95 28L82 24M-12 -94L-4 -78L-12 -66L0 -52L-4 -44',
      '#FFD08A',
      2,
      0.95,
    )
    spots(b, dark, 0.9, '-7 15 2.6, 7 15 2.6')
    b.soft(-60, -20, 40, 24, light, 0.5)
  },
  prisma(b, { accent }) {
    b.soft(0, 54, 64, 13, accent, 0.4)
    b.soft(0, 84, 46, 26, '#FFFFFF', 1, 0.3)
    b.soft(0, 28, 44, 26, '#FFE6EE', 1, 0.45)
    spots(b, '#D98FAC', 0.9, '-6.5 14 2.4, 6.5 14 2.4')
    // The order matters: each lock starts 11 further left than the one before, at 26, 15, 4, -7
    // and -18, and lies over it.
    forelock(b, ['#FF9AA2', '#FFD97D', '#A8E6CF', '#9AD0EC', '#C9A0E8'])
  },
  nyx(b, { light }) {
    b.soft(-40, -66, 60, 40, '#7B5FC8', 0.7)
    b.soft(44, -30, 50, 60, '#4B6FC4', 0.45)
    b.soft(0, 92, 50, 54, '#8A5FC0', 0.75)
    b.soft(0, 30, 40, 26, '#A794CF', 0.95, 0.3)
    spots(b, '#332B4A', 0.9, '-6 15 2.4, 6 15 2.4')
    stars(b, '#FFF3C4', 0.95, '0 -64 8, -26 -80 4, 30 -78 5, 0 66 5, -12 84 3.5, 11 92 4, 2 108 3')
    spots(b, '#FFFFFF', 0.7, '-46 -62 1.6, 48 -60 1.8, 16 -50 1.4, -14 -54 1.5, -8 72 1.4, 14 76 1.4')
    // These come last because the blue patch around (44, -30) reaches under the right eye and
    // would otherwise tint it.
    for (const x of [-40, 40]) b.soft(x, -8, 36, 36, light, 0.9, 0.4)
  },
  quarzi(b, { light, belly, accent, dark }) {
    b.fill(
      'M0 -34C-9 -18 -10 2 -20 12C-40 20 -66 24 -72 36C-60 60 -36 76 -30 96H30C36 76 60 60 72 36C66 24 40 20 20 12C10 2 9 -18 0 -34Z',
      belly,
      0.95,
    )
    b.soft(-40, -10, 36, 36, light, 0.8, 0.3)
    b.soft(40, -10, 36, 36, light, 0.8, 0.3)
    b.soft(0, -62, 26, 26, accent, 0.5)
    b.fill('M0 -80L9 -62L0 -44L-9 -62Z', accent)
    // Two opposite quarters of the gem, upper right and lower left, are lightened so that it looks
    // cut. Their corners repeat those of the full shape above.
    b.fill('M0 -80L9 -62L0 -62ZM0 -44L-9 -62H0Z', '#D8FFF8', 0.8)
    spots(
      b,
      '#E9DFFF',
      0.85,
      '-34 -72 4.5, -52 -58 3.6, -24 -86 3.2, 34 -72 4.5, 52 -58 3.6, 24 -86 3.2, -70 -44 2.8, 70 -44 2.8',
    )
    nose(b, dark, 9)
  },
  schlupfi(b, { accent }) {
    b.soft(-52, -60, 70, 44, '#6A4FC0', 0.55)
    b.soft(60, 20, 60, 60, '#2F7E9E', 0.45)
    heart(b, '#6F68B6', 0.9)
    b.soft(0, 32, 42, 25, '#A79FDC', 0.95, 0.35)
    b.line('M-12 -58C-12 -72 12 -72 12 -58C12 -48 -4 -48 -4 -57C-4 -62 4 -62 4 -58', accent, 3, 0.95)
    b.soft(0, -60, 30, 26, accent, 0.4)
    stars(b, accent, 0.8, '-84 -30 5, 86 -34 4, -66 -56 3, 62 -60 4')
    nose(b, '#1C1938', 8)
  },
  donni(b, { light, belly, accent }) {
    b.soft(0, 38, 66, 42, belly, 1, 0.45)
    b.soft(-40, -6, 38, 36, light, 0.8, 0.3)
    b.soft(40, -6, 38, 36, light, 0.8, 0.3)
    b.fill(mirror('M90 -2L77 17L84 19L74 38L93 15L86 13L97 -2Z'), accent, 0.95)
    nose(b, '#2E4A78', 9)
  },
  traumi(b, { accent }) {
    b.soft(-64, -30, 66, 66, '#F6C6DC', 0.6)
    b.soft(66, -20, 60, 70, '#B9D4F6', 0.65)
    b.soft(0, 88, 84, 44, '#CDB6F0', 0.7)
    b.soft(0, -88, 70, 36, '#FFF0BF', 0.85)
    b.soft(0, 30, 46, 28, '#FFFFFF', 0.95, 0.3)
    stars(b, '#FFFFFF', 1, '-72 42 7, 74 40 6, -50 64 4, 54 66 4.5, -80 -24 4, 82 -26 5')
    stars(b, accent, 1, '0 -58 8, -20 -66 4, 20 -66 4')
    spots(b, '#C79AB8', 0.9, '0 14 3')
  },
}

/** The heads of costumes, whoever wears them. */
const COSTUMES: Record<string, Painter> = {
  skin_vogel(b, pal) {
    muzzle(b, pal)
    feathers(b, pal)
    // Two arcs of 18 make a row 36 wide, drawn to the right of `from`. The mirror image of a row
    // therefore starts at -(from + 36): 62 pairs with -98, 54 with -90 and 46 with -82.
    const row = (y: number, from: number) => `M${from} ${y}q9 13 18 0q9 13 18 0`
    b.line(
      row(10, 62) + row(24, 54) + row(38, 46) + row(10, -98) + row(24, -90) + row(38, -82),
      pal.dark,
      2.2,
      0.45,
    )
  },
  skin_wald(b, pal) {
    const { light, dark, belly } = pal
    muzzle(b, pal)
    // The foot is at (x, y) and the tip 28 higher, shifted sideways by `lean`: `leaf(-40, -56,
    // -8)` ends at (-48, -84).
    const leaf = (x: number, y: number, lean: number) =>
      `M${x} ${y}C${x + 12} ${y - 8} ${x + 14 + lean} ${y - 20} ${x + lean} ${y - 28}C${x - 12 + lean} ${y - 20} ${x - 12} ${y - 8} ${x} ${y}Z`
    b.fill(leaf(-40, -56, -8) + leaf(40, -56, 8), light, 0.75)
    b.fill(leaf(0, -50, 0), belly, 0.7)
    // The veins start at the feet of the three leaves, so they have to be moved along with them.
    b.line('M0 -50V-70M-40 -56L-46 -74M40 -56L46 -74', dark, 1.8, 0.6)
    spots(b, light, 0.5, '-92 20 5, -84 34 3, 90 24 4.5, 82 38 3')
  },
  skin_welle(b, pal) {
    const { dark, belly } = pal
    muzzle(b, pal)
    // Each `T` mirrors the previous control point, so crests and troughs alternate. Seven half
    // waves of 36 lead from -130 to 122, and each swings 8 away from `y`, half the control point's
    // 16.
    const wave = (y: number) =>
      `M-130 ${y}Q-112 ${y - 16} -94 ${y}T-58 ${y}T-22 ${y}T14 ${y}T50 ${y}T86 ${y}T122 ${y}`
    b.line(wave(-58), belly, 4, 0.7)
    b.line(wave(-70), dark, 3, 0.4)
    b.line(wave(70), belly, 4, 0.6)
    bubbles(b, dark, '-88 30 6, -78 44 3.5, 88 32 5, 80 46 3.5')
  },
  skin_frost(b, pal) {
    muzzle(b, pal)
    const crystal = (x: number, y: number, r: number) => {
      // These are roughly the cosine and sine of 30 degrees, so the three strokes cross at 60
      // degrees. A radius of 12 gives 10.44 and 6.
      const [dx, dy] = [0.87 * r, 0.5 * r]
      return `M${x} ${y - r}V${y + r}M${x - dx} ${y - dy}L${x + dx} ${y + dy}M${x - dx} ${y + dy}L${x + dx} ${y - dy}`
    }
    b.line(crystal(0, -62, 12) + crystal(-58, -56, 7) + crystal(58, -56, 7), '#FFFFFF', 2.6, 0.95)
    b.line(crystal(-90, 28, 6) + crystal(90, 30, 6), pal.dark, 2, 0.5)
  },
  skin_stern(b, pal) {
    muzzle(b, pal)
    b.soft(-60, -50, 60, 44, '#F0A8E0', 0.45)
    stars(b, '#FFF0C4', 0.95, '0 -62 10, -38 -66 5, 38 -66 5, -88 26 6, 88 28 5, -62 66 4, 60 68 4')
  },
}

/** `reach` is how far from the middle the head turns away from the light. */
function paint(pal: Palette, painter: Painter, reach: number): string {
  const b = brush()
  b.ground(pal)
  painter(b, pal)
  b.round(pal, reach)
  return b.url()
}

/** Painted only when first asked for. */
function later(pal: Palette, painter: Painter, reach = 138): { headbg: string } {
  // Stays undefined until the first read. If painting throws, nothing is stored and the next read
  // tries again.
  let url: string | undefined
  return {
    // Copying an entry with a spread would run this getter and paint at once; pass the entry
    // itself on to keep it lazy.
    get headbg() {
      url ??= paint(pal, painter, reach)
      return url
    },
  }
}

/** The heads by species, species + `-gold`, and costume. */
export const paintedHeads: Readonly<Record<string, { headbg?: string }>> = {
  ...Object.fromEntries(
    Object.entries(HEADS).flatMap(([id, painter]) => {
      // Each key of `HEADS` must exist in `SPECIES`, or this line throws while the module loads.
      const { pal, parts } = SPECIES[id]
      // `undefined` rather than null, because only that lets the default of 138 in `later` apply.
      const reach = parts.body === 'ghost' ? 185 : undefined
      return [
        [id, later(pal, painter, reach)],
        [`${id}-gold`, later(wornPalette(gilded(pal), true), painter, reach)],
      ]
    }),
  ),
  ...Object.fromEntries(
    Object.entries(COSTUMES).map(([id, painter]) => [
      id,
      later(wornPalette(SPECIES.mopsi.pal, false, id), painter),
    ]),
  ),
}
