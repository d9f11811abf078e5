/*
 * Builds the drawings for rewards and needs as SVG fragments without an svg element of their own;
 * the interface table spreads both in, and `ic` adds the frame of 24 units. A drawing is shapes
 * joined as text, so order is depth: what comes later covers what came before. Outlines that
 * return in other colours are functions, and finished drawings such as the bottle are strings that
 * an entry takes over as they are.
 */
import { starPath } from '../star'
import { ball, block, box, dot, edge, faint, form, gleam, line, oval, shape, twinkle } from './shapes'

/** Drawings made on a square of 28 units, brought into the icon's 24. */
export const from28 = (body: string) => `<g transform="scale(.857143)">${body}</g>`

/**
 * Symmetric about x = 12, from 2.6 on the left to 21.4 on the right. After the first curve the
 * steps are relative, so moving one point shifts all that follow, and the last curve has to land
 * on 12, 20.6 again.
 */
const HEART =
  'M12 20.6C6 16.4 2.6 12.8 2.6 8.7c0-3 2.3-5.2 5.1-5.2 1.8 0 3.4 1 4.3 2.6.9-1.6 2.5-2.6 4.3-2.6 2.8 0 5.1 2.2 5.1 5.2 0 4.1-3.4 7.7-9.4 11.9Z'

/**
 * The light falls at (5.2, 4.6), so `form` shrinks the lit part to 0.9 towards that point: the tip
 * at (12, 20.6) moves to (11.32, 19), and the shade shows below and to the right of it.
 */
export const heart = (fill: string, shade: string) =>
  form(HEART, fill, shade, 5.2, 4.6) + gleam('M5.1 9.2c0-1.8 1.1-3.1 2.7-3.3', 1.7)

/** A bow on top of a present, its knot at the height y. */
const bow = (y: number, fill: string, inside: string) =>
  shape(
    `M12 ${y}C10.8 ${y - 4.4} 7 ${y - 6.2} 5.6 ${y - 4.4}c-1.3 1.8 1.6 4.2 6.4 4.4 4.8-.2 7.7-2.6 6.4-4.4-1.4-1.8-5.2 0-6.4 4.4Z`,
    fill,
  ) +
  line(
    `M10.2 ${y - 1.5}C9.3 ${y - 2.9} 8.2 ${y - 3.5} 7.3 ${y - 3.5}M13.8 ${y - 1.5}c.9-1.4 2-2 2.9-2`,
    inside,
    1.2,
    faint(0.6),
  )

/**
 * The order matters: the lid spans 7.4 to 12 and is drawn after paper and ribbon, so it hides
 * their upper ends at 10 and 11. The ribbon is 3.2 wide from 10.4, which centres it on x = 12,
 * where `bow` has its knot. Callers add the bow last, at 7.9, so that it sits on the lid's upper
 * edge.
 */
const present = (paper: string, paperShade: string, lid: string, lidShade: string, ribbon: string) =>
  block(4, 10, 16, 11.2, 2.6, paper, paperShade) +
  box(10.4, 11, 3.2, 10.2, 0, ribbon) +
  block(2.7, 7.4, 18.6, 4.6, 1.9, lid, lidShade, 0.9) +
  gleam('M6.2 14.6v2.6', 1.5, 0.5)

/**
 * The centre is a share of the circle's bounding box: with radius 11.6 around 14 the box starts at
 * 2.4 and is 23.2 wide, which puts the light at about (10.5, 9.4), to the upper left. An id counts
 * for the whole page, so another element named `icg` with other colours could repaint the coin.
 */
const COIN_GRADIENT =
  '<defs><radialGradient id="icg" cx=".35" cy=".3" r=".9"><stop offset="0" stop-color="#FFE9A8"/><stop offset=".6" stop-color="#FFC85C"/><stop offset="1" stop-color="#E8A93C"/></radialGradient></defs>'

/**
 * The pair after the first point has no letter of its own and is drawn as a line. Keep the arc
 * flags apart with spaces: `smaller` reads numbers by pattern, and flags run together would count
 * as one number and shift the radii and end points.
 */
const BOLT =
  'M14.2 2.8 5.6 13a.8.8 0 0 0 .6 1.3h4.3l-1.3 6.4c-.1.7.6 1 1 .5l8.4-10.3a.8.8 0 0 0-.6-1.3h-4.2l1.5-6.3c.1-.7-.7-1-1.1-.5Z'

/**
 * The rim is a stroke of 0.5 + 2 × 1.3 = 3.1 centred on the outline, so 1.55 lies outside it. The
 * shade's own stroke covers 0.25 of that, which leaves the rim its 1.3.
 */
export const bolt = (fill: string, shade: string, rim: string) =>
  form(BOLT, fill, shade, 9.4, 8.4, { rim, soft: 0.5 }) + gleam('M12.2 7.2 9 11', 1.4)

/** The medicine bottle and the potion are also items, on a larger square. */
export const medicine =
  block(8, 2.2, 8, 5, 1.7, '#F591A8', '#E87894', 0.9) +
  box(5.2, 6, 13.6, 15.4, 4.4, '#FFF', edge('#F591A8', 1.6)) +
  line('M16.9 9.6v7.2c0 1.5-.9 2.4-2.4 2.4H9.6', '#FFE0E7', 1.8) +
  line('M12 10.1v7M8.5 13.6h7', '#F591A8', 2.6)

/**
 * Two bowls mirrored about y = 12, each with a neck from 10.9 to 13.1. The bars and the dot come
 * after them: the bars close the outer ends, and the dot, reaching from 10.4 to 13.6, hides the
 * joint.
 */
export const hourglass =
  form('M7.4 4.6h9.2c.5 3.4-1.5 5-3.5 7.4h-2.2C8.9 9.6 6.9 8 7.4 4.6Z', '#B8A4F4', '#A08CEC', 8, 5) +
  form('M7.4 19.4h9.2c.5-3.4-1.5-5-3.5-7.4h-2.2c-2 2.4-4 4-3.5 7.4Z', '#D8CCFA', '#C2B2F4', 8, 16) +
  line('M6.4 3.9h11.2M6.4 20.1h11.2', '#8E7BF0', 2.4) +
  gleam('M9 6.9c.2.9.6 1.6 1.2 2.4', 1.2) +
  dot(12, 12, 1.6, '#FFD97D') +
  twinkle(20, 7, 2.9, '#FFD97D') +
  twinkle(4.1, 16.4, 2.5, '#FFD97D')

/**
 * Entries inside `from28` use coordinates up to 28, so the coin's middle at 14 lands on 12; a
 * shape moved out of that wrapper would come out larger and off centre. The gift and the present
 * box differ only in colours, and `giftheart` lays its box and ribbon over the top of a plain
 * heart.
 */
export const REWARDS = {
  coin: from28(
    `${COIN_GRADIENT}<circle cx="14" cy="14" r="11.6" fill="url(#icg)"${edge('#D89830', 1.8)}/><circle cx="14" cy="14" r="8" fill="none" stroke="#D89830" stroke-width="1.4" opacity=".55"/>${shape(starPath(14, 14.3, 4.4), '#FFF1C2', edge('#E8A93C', 1.6))}${gleam('M5.8 11a8.8 8.8 0 0 1 5-5.2', 1.8, 0.75)}`,
  ),
  star: from28(
    `${form(starPath(14, 14.9, 10.6), '#B8A4F4', '#A08CEC', 9.4, 11, { soft: 2.2, rim: '#8E7BF0', rimWidth: 1.6 })}${gleam('M8.2 12.6l3.3-.5 1.4-2.9', 1.8, 0.75)}`,
  ),
  ticket: `${shape('M4 6.5h16a1.6 1.6 0 0 1 1.6 1.6v1.4a2.5 2.5 0 0 0 0 5v1.4a1.6 1.6 0 0 1-1.6 1.6H4a1.6 1.6 0 0 1-1.6-1.6v-1.4a2.5 2.5 0 0 0 0-5V8.1A1.6 1.6 0 0 1 4 6.5Z', '#B8A4F4', edge('#8E7BF0', 1.1))}${line('M4.2 16.2h6M13 16.2h6.8', '#A08CEC', 1.3)}<path d="M11.2 7.6v9" fill="none" stroke="#FFF6EC" stroke-width="1.4" stroke-dasharray="1.8 2"/>${shape(starPath(16.4, 12, 2.1), '#FFE29A', edge('#FFE29A', 0.9))}${gleam('M4.5 8.6h3.4', 1.3)}`,
  gift: present('#F5A0C0', '#E98BB0', '#E8768E', '#D9627E', '#E8768E') + bow(7.9, '#FF9AC0', '#D9627E'),
  presentbox: present('#9AD0EC', '#84C0E2', '#7EC3E8', '#66AEDA', '#FFF6EC') + bow(7.9, '#7EC3E8', '#4E97C8'),
  giftheart: `${heart('#F591A8', '#E87894')}${box(7.8, 3.2, 8.4, 6.2, 1.5, '#FFE29A', faint(0.9))}${line('M12 3.4v5.8M8 6h8', '#E8A93C', 1.4)}${line('M12 3.2c-.8-1.7-2.8-1.9-2.9-.8-.1.8 1.3 1 2.9.8 1.6.2 3 0 2.9-.8-.1-1.1-2.1-.9-2.9.8Z', '#E8A93C', 1.1)}`,
  trophy: from28(
    `${line('M7.6 6.6H4.3c-.5 4.5 1.4 7.4 5.1 7.8M20.4 6.6h3.3c.5 4.5-1.4 7.4-5.1 7.8', '#E8A93C', 2.2)}${shape('M12.5 16h3l1 5h-5z', '#E8A93C')}${form('M7.2 3.6h13.6c.5 7.6-1.7 12.9-6.8 12.9S6.7 11.2 7.2 3.6Z', '#FFC85C', '#EDB044', 8, 4.4)}${block(7.6, 20.4, 12.8, 4.4, 1.9, '#E8A93C', '#D89830', 1)}${gleam('M10 6.6c0 3 .5 5 1.6 6.5', 1.9)}${shape(starPath(15, 9.4, 2.5), '#FFF1C2', edge('#FFF1C2', 0.8))}`,
  ),
  shirt: `${form('M8.2 3.6 2.8 6.9l2.1 4.7 2.3-1v9.8h9.6v-9.8l2.3 1 2.1-4.7-5.4-3.3c-.6 1.5-2 2.4-3.8 2.4s-3.2-.9-3.8-2.4Z', '#A9E0F0', '#5FB0D0', 9, 6)}${gleam('M5.2 7.8 8 6.2', 1.2, 0.8)}`,
  crown: `${form('M3.4 7.8 7.8 11 12 4.8l4.2 6.2 4.4-3.2-1.7 10.6a1.4 1.4 0 0 1-1.4 1.2h-11a1.4 1.4 0 0 1-1.4-1.2Z', '#FFC85C', '#EDB044', 5, 10, { rim: '#D89830' })}${line('M6.6 16.7h10.8', '#E8A93C', 1.5)}${gleam('M6 11.4l.5 2.8', 1.3)}${dot(3.3, 7.2, 1.6, '#FFF')}${dot(12, 4, 1.8, '#FFF')}${dot(20.7, 7.2, 1.6, '#FFF')}`,
  check: `${ball(12, 12, 10, '#8FD4A0', '#76C08A')}${line('M7.4 12.5l3.2 3.2 6-6.8', '#FFF', 2.4)}`,
}

/**
 * The fork and the knife are drawn upright and then tilted by 7 degrees in opposite directions,
 * which moves the fork's top about one unit to the left. The blade needs both a line and a shape,
 * because `line` never fills. `hp` is the same heart as `heart` with a white pulse line on top, so
 * a change to the colours of one has to be made in the other too.
 */
export const NEEDS = {
  food: `<g transform="rotate(-7 7.4 12)">${line('M7.4 21V3.4M3.9 3.2v4.4c0 2.2 1.5 3.5 3.5 3.5s3.5-1.3 3.5-3.5V3.2', '#E8873C', 2)}</g><g transform="rotate(7 17 12)">${line('M16.6 21V4c2.9 1.4 3.9 4.6 3.5 8.2-.1 1-.7 1.5-1.6 1.5h-1.9', '#E8873C', 2.2)}${shape('M16.6 4c2.9 1.4 3.9 4.6 3.5 8.2-.1 1-.7 1.5-1.6 1.5h-1.9Z', '#E8873C')}</g>`,
  joy: `${ball(12, 12, 9.5, '#FFD97D', '#FFC85C')}${oval(8.8, 10.4, 1.25, 1.8, '#7A5C28')}${oval(15.2, 10.4, 1.25, 1.8, '#7A5C28')}${line('M7.8 14.2c1.8 3.2 6.6 3.2 8.4 0', '#7A5C28', 1.8)}${oval(5.9, 13.8, 1.6, 1.1, '#FF9AA2', faint(0.6))}${oval(18.1, 13.8, 1.6, 1.1, '#FF9AA2', faint(0.6))}`,
  energy: bolt('#8ECDF0', '#74BCE6', '#5CA8DC'),
  clean: `${dot(9.6, 13.4, 7.2, '#B8E4F5', faint(0.9))}${line('M14.6 14.8a5.3 5.3 0 0 1-3.6 3.6', '#FFF', 1.3, faint(0.6))}${gleam('M4.9 12.6a5 5 0 0 1 3.4-4', 1.9, 0.95)}${dot(17.8, 6.8, 3.8, '#D2EFFA')}${gleam('M15.7 6.4c.2-.8.7-1.4 1.5-1.6', 1.2, 0.95)}${dot(19.2, 16.4, 2.3, '#D2EFFA')}${dot(18.5, 15.7, 0.7, '#FFF')}`,
  hp: `${heart('#FF8A9A', '#F07286')}${line('M4.4 11.8h3.7l1.8-3.4 2.8 6.2 1.9-2.8h5', '#FFF', 1.8)}`,
  broom: `${line('M20.6 3.4 12.6 11.4', '#B98A5C', 2.5)}${gleam('M19.6 3.5l-4.4 4.4', 0.8, 0.45)}${form('M13.2 9.5l1.3 1.3c1.6 5.3-3 9.9-11 10.2C3.8 13 8 8 13.2 9.5Z', '#F0C888', '#E0B470', 6.4, 11.8)}${line('M12 12.8c-1.4 3-3.4 5.2-6 6.6M9.8 11.8c-2 1.8-3.4 4-4.2 6.6M14 14c-.7 2.3-2 4.1-3.8 5.6', '#D8A860', 1.2)}${line('M11.7 9.1l3.3 3.3', '#B98A5C', 2.2)}`,
  med: medicine,
  heart: heart('#FF8A9A', '#F07286'),
  verjuengung: hourglass,
  moon: `${shape('M14.4 3.3a9.2 9.2 0 1 0 6.5 12.3.6.6 0 0 0-.8-.7A8 8 0 0 1 14.8 4.2c.4-.4.1-.9-.4-.9Z', '#B8A4F4')}${line('M19 17.2A8.2 8.2 0 0 1 7.8 18.8', '#A08CEC', 1.6)}${gleam('M4.9 12.4c0-2.2.9-4.1 2.4-5.4', 1.6)}${dot(9.2, 14.6, 1.2, '#A08CEC', faint(0.6))}${dot(8.4, 10.6, 0.8, '#A08CEC', faint(0.6))}${twinkle(18.6, 5.2, 2.5, '#FFE29A')}${twinkle(20.8, 10.4, 1.6, '#FFE29A')}`,
  sun: `${line('M12 1.9v2.3M12 19.8v2.3M1.9 12h2.3M19.8 12h2.3M4.9 4.9l1.6 1.6M17.5 17.5l1.6 1.6M4.9 19.1l1.6-1.6M17.5 6.5l1.6-1.6', '#FFC85C', 2)}${ball(12, 12, 5, '#FFD97D', '#FFC85C')}`,
  help: `${ball(12, 12, 10, '#B8A4F4', '#A08CEC')}${line('M8.9 9.4c.2-3.8 6.3-3.7 6.2-.2-.1 2.4-3.1 2.4-3.1 4.7', '#FFF', 2.3)}${dot(12, 17.4, 1.5, '#FFF')}`,
}
