/*
 * Builds the title page's scenery as SVG and HTML strings and touches no element itself. Three
 * ridge functions give the height of the ground at an x; the same function shapes a hill and sets
 * the trees or grass on it, so these follow when its curve is altered. The hills, the moon and the
 * friends' hill are put together once, while the module loads, so the constants they use must
 * stand above them. `titleLandscape` then joins the finished strings with clouds and fireflies.
 * Gradients are found by id, so those ids must be unique in the whole page.
 */
import { mulberry32 } from '../../core/seeded'

/** A round tree crown of overlapping puffs, lit from the upper left. */
function tree(x: number, foot: number, size: number, dark: string, lit: string): string {
  // Offset right, offset down and radius of a puff, as fractions of `size` measured from the foot;
  // negative is up. At size 50 the highest puff has its centre 47.5 above the foot and a radius of
  // 21, so the crown ends 68.5 above it.
  const puffs: [number, number, number][] = [
    [-0.34, -0.62, 0.36],
    [0.32, -0.6, 0.38],
    [0, -0.95, 0.42],
    [-0.1, -0.6, 0.42],
  ]
  const crown = (colour: string, shift: number, scale: number) =>
    puffs
      .map(([dx, dy, r]) => {
        // One `shift` serves both axes: -0.06 at size 50 moves a puff 3 to the left and 3 up,
        // which is where the light comes from.
        const at = (v: number, d: number) => (v + (d + shift) * size).toFixed(1)
        return `<circle cx="${at(x, dx)}" cy="${at(foot, dy)}" r="${(r * size * scale).toFixed(1)}" fill="${colour}"/>`
      })
      .join('')
  // Starts 4 below the foot and rises by half the size, so its top ends behind the crown.
  const trunk = `<path d="M${x - size * 0.07} ${foot + 4}q${size * 0.05} ${-size * 0.3} 0 ${-size * 0.5}h${size * 0.13}q${-size * 0.04} ${size * 0.26} ${size * 0.03} ${size * 0.5}z" fill="#2b2233"/>`
  // Later shapes cover earlier ones: the smaller lit crown must come last, and the dark one
  // remains as a rim at the lower right.
  return trunk + crown(dark, 0, 1) + crown(lit, -0.06, 0.72)
}

/**
 * Draws the blades along the line `y` as one path. The seed fixes the row of random numbers, so
 * the same arguments give the same meadow.
 */
function grass(seed: number, from: number, to: number, y: (x: number) => number, colour: string): string {
  const random = mulberry32(seed)
  let path = ''
  // Each blade takes its height, then its lean, then the gap of 7 to 16 to the next one. Another
  // random call in between would change all later blades.
  for (let x = from; x < to; x += 7 + random() * 9) {
    const height = 5 + random() * 8
    const lean = (random() - 0.5) * 7
    // The root sits 3 below the line, so a blade of 5 to 13 shows 2 to 10 above it and no gap
    // opens on a slope.
    path += `M${x.toFixed(1)} ${(y(x) + 3).toFixed(1)}q${(lean * 0.2).toFixed(1)} ${(-height * 0.6).toFixed(1)} ${lean.toFixed(1)} ${(-height).toFixed(1)}`
  }
  return `<path d="${path}" fill="none" stroke="${colour}" stroke-width="2" stroke-linecap="round"/>`
}

/**
 * Placed by hand, not by a ridge: the post ends at y 348, about 19 below the near ridge at x 318.
 * If `near` changes, this position has to be moved along.
 */
const LANTERN = `
  <g transform="translate(318 320)">
    <circle class="glow" cx="0" cy="-38" r="62" fill="url(#title-glow)"/>
    <path d="M-3 28q2-34 0-62h6q-1 30 1 62z" fill="#3a2c3a"/>
    <path d="M0-34q16 2 17-10" fill="none" stroke="#3a2c3a" stroke-width="4" stroke-linecap="round"/>
    <path d="M9-40h16l3 20q-11 6-22 0z" fill="#ffdc8f"/>
    <path d="M11-38h5l-1 18q-4 0-6-2z" fill="#fff4cf"/>
    <path d="M6-40q11-13 22 0zM5-20h24l-3 5h-18z" fill="#4a3644"/>
  </g>`

type Ridge = (x: number) => number

/**
 * The view box is 400 wide, but with `meet` a broader window also shows what lies beside it. The
 * land therefore reaches 1000 to both sides of the middle at x 200.
 */
const FROM = -800
const TO = 1200

/** The land below a ridge, wide enough for any window. */
function land(ridge: Ridge, fill: string): string {
  let path = `M${FROM} 430`
  // The span must be a multiple of the step of 20, so that the last point falls on `TO` and the
  // right edge drops straight down.
  for (let x = FROM; x <= TO; x += 20) path += `L${x} ${ridge(x).toFixed(1)}`
  return `<path d="${path}L${TO} 430z" fill="url(#${fill})"/>`
}

/**
 * SVG counts y downwards. The waves keep `far` within 112 to 188, `middle` within 204 to 268 and
 * `near` within 314 to 362, so no ridge can hide the one behind it completely.
 */
const far: Ridge = x => 150 - 26 * Math.sin(x / 92 + 0.6) - 12 * Math.sin(x / 41)
const middle: Ridge = x => 236 - 24 * Math.sin(x / 110 + 2.2) - 8 * Math.sin(x / 50 + 1)
const near: Ridge = x => 338 - 18 * Math.sin(x / 130 + 0.4) - 6 * Math.sin(x / 47 + 2)

/**
 * Sinks the foot 6 into the ground, so that a trunk does not hover where the ridge slopes.
 */
const trees = (ridge: Ridge, places: [number, number][], dark: string, lit: string) =>
  places.map(([x, size]) => tree(x, ridge(x) + 6, size, dark, lit)).join('')

/**
 * The order is the depth, from back to front. The grass comes after the lantern and so grows in
 * front of its post.
 */
const HILLS = `
  <svg class="title-hills" viewBox="0 0 400 420" preserveAspectRatio="xMidYMax meet" aria-hidden="true">
    <defs>
      <radialGradient id="title-glow"><stop stop-color="#ffd98a" stop-opacity=".62"/><stop offset=".4" stop-color="#ffc56a" stop-opacity=".2"/><stop offset="1" stop-color="#ffc56a" stop-opacity="0"/></radialGradient>
      <linearGradient id="title-far" gradientUnits="userSpaceOnUse" x2="0" y1="110" y2="300"><stop stop-color="#8a74a8"/><stop offset="1" stop-color="#5b5083"/></linearGradient>
      <linearGradient id="title-mid" gradientUnits="userSpaceOnUse" x2="0" y1="200" y2="380"><stop stop-color="#565889"/><stop offset="1" stop-color="#3d4a6d"/></linearGradient>
      <linearGradient id="title-near" gradientUnits="userSpaceOnUse" x2="0" y1="310" y2="420"><stop stop-color="#3f5a66"/><stop offset="1" stop-color="#23353f"/></linearGradient>
    </defs>
    ${land(far, 'title-far')}
    ${land(middle, 'title-mid')}
    ${trees(
      middle,
      [
        [-330, 44],
        [-210, 58],
        [-160, 36],
        [44, 52],
        [84, 34],
        [352, 46],
        [520, 56],
        [566, 34],
        [720, 48],
      ],
      '#343f5d',
      '#46557a',
    )}
    ${land(near, 'title-near')}
    ${LANTERN}
    ${grass(11, FROM, TO, near, '#4d6f74')}
    ${trees(
      near,
      [
        [-260, 92],
        [8, 84],
        [396, 74],
        [640, 96],
      ],
      '#1d2b38',
      '#2a4049',
    )}
  </svg>`

const cloud = (side: string) => `
  <svg class="title-cloud ${side}" viewBox="0 0 200 70" aria-hidden="true">
    <path d="M20 56c-16 0-18-20-2-23 0-18 26-22 34-9 8-20 44-22 52 0 12-12 36-4 32 12 18-2 30 20 8 20z" fill="#b9a3cf" opacity=".38"/>
  </svg>`

/**
 * The halo is brightest at 0.42 of its radius of 60, about 25, just inside the disc of 27, so the
 * glow seems to start at the moon's edge.
 */
const MOON = `
  <svg class="title-moon" viewBox="0 0 120 120" aria-hidden="true">
    <defs><radialGradient id="title-halo"><stop offset=".42" stop-color="#ffeec4" stop-opacity=".4"/><stop offset="1" stop-color="#ffeec4" stop-opacity="0"/></radialGradient></defs>
    <circle cx="60" cy="60" r="60" fill="url(#title-halo)"/>
    <circle cx="60" cy="60" r="27" fill="#ffefcb"/>
    <path d="M60 87a27 27 0 0 0 20-45 30 30 0 0 1-20 45z" fill="#e9cfa8" opacity=".7"/>
    <circle cx="51" cy="53" r="5" fill="#edd7b0"/><circle cx="64" cy="68" r="3.4" fill="#edd7b0"/><circle cx="68" cy="50" r="2.4" fill="#edd7b0"/>
  </svg>`

const firefly = (i: number) => {
  // Scattered by arithmetic, so the places are the same at each call: number 0 sits at 7% and 22%,
  // number 1 at 78% and 59%, number 2 at 53% and 24%.
  const place = `left:${(i * 71 + 7) % 96}%;top:${22 + ((i * 37) % 72)}%`
  return `<i class="firefly" style="${place};animation-delay:${(i * 0.83).toFixed(2)}s;animation-duration:${7 + (i % 5)}s"></i>`
}

/** The evening behind the title: moon, drifting clouds, hills, a lantern and twelve fireflies. */
export const titleLandscape = (): string =>
  `<div class="title-landscape" aria-hidden="true">${MOON}${cloud('left')}${cloud('right')}${HILLS}${Array.from({ length: 12 }, (_, i) => firefly(i)).join('')}</div>`

/** The small hill on which the three friends stand. */
export const TITLE_HILL = `
  <svg class="title-hill" viewBox="0 0 340 110" aria-hidden="true">
    <defs><linearGradient id="title-hill" x2="0" y2="1"><stop stop-color="#7fa57a"/><stop offset="1" stop-color="#4c7467"/></linearGradient></defs>
    <path d="M8 74C20 34 92 18 170 18s152 18 162 56c-28 26-96 32-162 32S34 100 8 74z" fill="url(#title-hill)"/>
    <path d="M26 62C52 34 108 26 170 26s120 8 146 36c-36-18-88-24-146-24S60 44 26 62z" fill="#a5c58e" opacity=".55"/>
    ${grass(5, 30, 310, x => 74 + 22 * Math.cos((x - 170) / 105), '#9cc08a')}
    <g fill="#ffe3a1"><circle cx="62" cy="70" r="3.4"/><circle cx="284" cy="66" r="3.4"/><circle cx="232" cy="92" r="3"/></g>
    <g fill="#f2b5a8"><circle cx="88" cy="88" r="3"/><circle cx="262" cy="84" r="2.6"/><circle cx="128" cy="94" r="2.6"/></g>
  </svg>`
