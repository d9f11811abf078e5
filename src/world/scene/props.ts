/** Something small that lives in a background: it fades or moves to and fro, forever. */
function mote(
  [x, y]: readonly [number, number],
  r: number,
  colour: string,
  seconds: number,
  { rise = 0, fade = '' }: { rise?: number; fade?: string } = {},
): string {
  // The motion ends where it began, so the endless loop shows no jump; a rise of 0 leaves the
  // element out.
  const moves = rise
    ? `<animateTransform attributeName="transform" type="translate" values="0 0;0 ${-rise};0 0" dur="${seconds}s" repeatCount="indefinite"/>`
    : ''
  const fades = fade
    ? `<animate attributeName="opacity" values="${fade}" dur="${seconds}s" repeatCount="indefinite"/>`
    : ''
  return `<circle cx="${x}" cy="${y}" r="${r}" fill="${colour}">${moves}${fades}</circle>`
}

const glowing = (content: string) => `<g class="nightglow">${content}</g>`

/**
 * The shape goes sideways by the given distance and back; a negative one sends it left first.
 */
function drifting(x: number, y: number, by: number, seconds: number): string {
  return `<g fill="#fff" opacity=".8"><animateTransform attributeName="transform" type="translate" values="0 0;${by} 0;0 0" dur="${seconds}s" repeatCount="indefinite"/><ellipse cx="${x}" cy="${y}" rx="38" ry="13"/><ellipse cx="${x - 12}" cy="${y - 10}" rx="19" ry="14"/><ellipse cx="${x + 14}" cy="${y - 7}" rx="16" ry="11"/></g>`
}

const SPORES = [70, 150, 230, 310, 190, 260]

/** What stirs in each background of the old shop; what stands still is in its painting. */
const LIFE: Readonly<Record<string, (night: boolean) => string>> = {
  meadow: () => drifting(90, 120, 24, 34) + drifting(300, 170, -30, 42),
  // By night the three motes fade in place, at heights 230, 290 and 230; by day they rise and sink
  // instead. Each has its own duration, so they fall out of step.
  forest: night =>
    [90, 200, 300]
      .map((x, i) =>
        night
          ? mote([x, 230 + (i % 2) * 60], 3, '#f5f0a0', 1.8 + 0.7 * i, { fade: '.1;1;.1' })
          : mote([x, 200 + 40 * i], 2.4, '#fffbe0', 3 + i, { rise: 10 }),
      )
      .join(''),
  nightsky: () =>
    [
      [80, 120, 2.6],
      [150, 70, 2],
      [230, 140, 2.3],
    ]
      .map(([x, y, r], i) => mote([x, y], r, '#fff', 2 + i, { fade: '.3;1;.3' }))
      .join(''),
  // The url(#warmglow) fill is a mere reference: the page must hold a gradient with that id for
  // the glow to show.
  lava: () =>
    mote([225, 218], 30, 'url(#warmglow)', 2.4, { fade: '.5;1;.5' }) +
    [60, 180, 320]
      .map((x, i) => mote([x, 456 + 30 * (i % 2)], 2.4, '#ffb45c', 2.6 + 0.8 * i, { rise: 30 }))
      .join(''),
  space: () => mote([200, 60], 2.6, '#fff', 2, { fade: '.2;1;.2' }),
  // The remainder scatters the heights without chance: for i from 0 to 5 they are 240, 293, 346,
  // 399, 272 and 325, the same at each call.
  mushroom: () =>
    glowing(
      SPORES.map((x, i) =>
        mote([x, 240 + ((53 * i) % 180)], 3, '#fff0b0', 5 + i, { rise: 25, fade: '.3;1;.3' }),
      ).join(''),
    ),
  cozy: () => glowing(mote([14, 414], 90, 'url(#warmglow)', 3, { fade: '.7;1;.7' })),
  winter: () =>
    glowing([36, 69].map(x => `<circle cx="${x}" cy="422" r="26" fill="url(#warmglow)"/>`).join('')),
  oasis: () =>
    `<path d="M160 470q30-6 60 0t60 0" fill="none" stroke="#fff" stroke-width="2" stroke-linecap="round"><animate attributeName="opacity" values=".1;.7;.1" dur="4s" repeatCount="indefinite"/></path>`,
}

/**
 * The check for an own key keeps an inherited name such as toString from being called as a
 * background; an unknown key gives an empty string.
 */
export const backgroundProps = (key: string, night: boolean): string =>
  Object.hasOwn(LIFE, key) ? LIFE[key](night) : ''
