/*
 * Builds the small pictures of the games as strings of SVG elements without an outer svg, so
 * whoever shows one has to wrap it in a box of 24 by 24 units. A picture is its shapes joined in
 * painting order, where a later shape covers an earlier one: a plush head puts its ears first,
 * then the ball over their inner edges, and the eyes last. Shared helpers for heads, hearts,
 * baskets and cards take a position and derive the rest from it, and d2 rounds many of the derived
 * numbers. The strings are put together once, when the module loads.
 */
import { d2 } from '../../core/numbers'
import { starPath } from '../star'
import { ball, block, box, dot, edge, faint, form, gleam, line, oval, shape, turned, twinkle } from './shapes'

/** Fill and shade of the plush players: the first side is pink, the second blue. */
const PINK = ['#FFA3B1', '#EC8496'] as const
/**
 * `as const` keeps this a tuple of two, as `plush` asks for; a plain array of strings would not
 * fit its parameter. Other shapes take the two colours one by one, as `BLUE[0]` and `BLUE[1]`.
 */
const BLUE = ['#9AD0EC', '#74B4D8'] as const
/**
 * A colour for heads that belong to neither side, and for blocks. Changing it changes several
 * pictures at once.
 */
const GREEN = ['#9ADBAE', '#74BE8E'] as const
const LILAC = ['#C3B2F7', '#A28FE6'] as const
/**
 * Used for balls and blocks here, not for a head.
 */
const GOLD = ['#FFD97D', '#F0B850'] as const
/**
 * It has to be readonly, since the constant pairs can't be assigned to a tuple that may be
 * changed. `plush` also uses it for the ears, where the two places mean the left and the right
 * ear; without ears of their own, the left one takes the fill and the right one the shade.
 */
type Pair = readonly [fill: string, shade: string]

/** Two dark eyes, `gap` apart from the middle. */
const eyes = (x: number, y: number, gap: number, r = 0.75) =>
  oval(d2(x - gap), y, r, d2(r * 1.25), '#4A3A52') + oval(d2(x + gap), y, r, d2(r * 1.25), '#4A3A52')

/** A round plush head with ears. */
const plush = (x: number, y: number, r: number, [fill, shade]: Pair, ears: Pair = [fill, shade]) =>
  dot(d2(x - r * 0.68), d2(y - r * 0.72), d2(r * 0.42), ears[0]) +
  dot(d2(x + r * 0.68), d2(y - r * 0.72), d2(r * 0.42), ears[1]) +
  ball(x, y, r, fill, shade) +
  eyes(x, d2(y + r * 0.06), d2(r * 0.36), d2(r * 0.14))

/**
 * (x, y) is the lower tip, not the middle. From there the outline reaches 3.7 to either side and
 * returns to the tip, so a heart at (7, 14.6) spans 3.3 to 10.7 across and stands wholly above
 * 14.6.
 */
const heart = (x: number, y: number, fill: string) =>
  shape(
    `M${x} ${y}c-2.6-1.6-3.7-2.9-3.7-4.3 0-2.2 2.7-2.7 3.7-.7 1-2 3.7-1.5 3.7.7 0 1.4-1.1 2.7-3.7 4.3Z`,
    fill,
  )

/** A woven basket, `w` wide; (x, y) is the upper left corner below its rim. */
const basket = (x: number, y: number, w: number) => {
  // The upright strands stand at fifths of the width, leaving out both edges. All measures across
  // follow `w` while the height stays fixed, so a narrow basket is as deep as a wide one. The
  // outline below closes because its shares add up: 0.24 for each curved side and 0.52 for the
  // floor make 1. The rim is drawn after the weave and covers the top of the body, standing out by
  // 0.8 on either side.
  const weave = [0.2, 0.4, 0.6, 0.8].map(u => `M${d2(x + u * w)} ${y + 1}v5`).join('')
  return (
    shape(
      `M${x} ${y}h${w}c0 4.2-${d2(w * 0.14)} 6.8-${d2(w * 0.24)} 6.8h${d2(-w * 0.52)}c-${d2(w * 0.1)} 0-${d2(w * 0.24)}-2.6-${d2(w * 0.24)}-6.8Z`,
      '#E0B068',
    ) +
    line(`${weave}M${d2(x + 1.2)} ${y + 3.4}h${d2(w - 2.4)}`, '#B9803C', 0.9) +
    box(d2(x - 0.8), d2(y - 1.3), d2(w + 1.6), 2.6, 1.3, '#C8935C') +
    line(`M${x} ${d2(y - 0.4)}h${d2(w * 0.5)}`, '#F0CF98', 0.9)
  )
}

/**
 * The group is left open on purpose: the caller draws the card's symbol after it and must then add
 * `</g>`, or the rest of the picture would end up inside the card's group. The symbol is placed as
 * if the card stood upright. The turn is given the middle of the card of 10 by 14, which is x + 5
 * and y + 7: for the card at (2.4, 5.4) that is (7.4, 12.4).
 */
const card = (x: number, y: number, angle: number, fill: string, shade: string) =>
  `<g${turned(angle, x + 5, y + 7)}>${block(x, y, 10, 14, 2.2, fill, shade, 1)}`

/**
 * Short golden strokes beside a figure that show its speed; the caller gives the whole path, so
 * one call can hold several strokes.
 */
const pace = (d: string) => line(d, '#FFD97D', 1.5)
/**
 * A level track that leaves 2.4 units free at both ends, from 2.4 to 21.6. It is 1.5 thick around
 * `y`, so the one at 11.4 begins at 10.65; the head above it, at 7.4 with a radius of 3.5, reaches
 * down to 10.9 and so touches it. Moving a lane means moving its head as well.
 */
const lane = (y: number) => line(`M2.4 ${y}h19.2`, '#B8A88E', 1.5)

/** The games' own pictures by their id, inside a square of 24 units. */
export const GAMEICON: Readonly<Record<string, string>> = {
  fruit: `${ball(12, 7.4, 4.6, '#FF8A76', '#E86E5C')}${line('M12 3.4c0-1 .4-1.7 1.2-2.1', '#8A6440', 1.3)}${shape('M13 2.9c1-1.5 2.6-1.8 4-1-1 1.5-2.6 1.9-4 1Z', '#7FC466')}${basket(3.6, 14.8, 16.8)}`,
  bubble: `${dot(12, 12.4, 9, '#C4EAF8', faint(0.75))}<circle cx="12" cy="12.4" r="9" fill="none" stroke="#7EC3E8" stroke-width="1.4"/>${plush(12, 14, 4.9, PINK)}${gleam('M5.8 9.8c.7-1.8 1.9-3 3.6-3.6', 1.8, 0.95)}${dot(20.4, 3.6, 1.9, '#B8E4F5')}${dot(3.4, 3.6, 1.3, '#B8E4F5')}`,
  memory: `${card(11.6, 3.4, 10, '#B8A4F4', '#8E7BF0')}${shape(starPath(16.2, 10.2, 2.5), '#FFE29A', edge('#FFE29A', 1))}</g>${card(2.4, 5.4, -8, '#FFF6EC', '#E8D6C0')}${heart(7, 14.6, '#F591A8')}</g>`,
  simon: `${[
    [2.6, 4, 16, '#FF9AA2', '#E87E88'],
    [7.6, 6.2, 11.6, '#FFD97D', '#F0B850'],
    [12.6, 7.6, 8.8, '#A8E6CF', '#7CCBAC'],
    [17.6, 9, 6, '#9AD0EC', '#74B4D8'],
  ]
    .map(([x, y, h, fill, shade]) => block(+x, +y, 4.2, +h, 1.6, `${fill}`, `${shade}`, 0.9))
    .join('')}${line('M9.6 21.4 18.8 12', '#8A6440', 1.6)}${ball(8.4, 20.2, 2.5, '#FFF3E0', '#E8C8A0')}`,
  boop: `${oval(12, 18.6, 10, 3.9, '#7FC466')}${oval(12, 17.6, 7.8, 2.5, '#4A3438')}${plush(12, 11.8, 6.4, LILAC)}${oval(12, 14.2, 1.1, 0.8, '#F591A8')}${shape('M4.2 17.8c1.7 1.7 4.6 2.4 7.8 2.4s6.1-.7 7.8-2.4l2.1.8c-.8 2.9-4.9 4.1-9.9 4.1s-9.1-1.2-9.9-4.1Z', '#8FD470')}`,
  lr: `${box(10.8, 3, 2.6, 18.6, 1.2, '#A87444')}${form('M13.6 4.6H6L2.4 7.5 6 10.4h7.6Z', '#FF8A76', '#E0705E', 5, 5)}${form('M10.4 11.8H18l3.6 2.9L18 17.6h-7.6Z', '#8FD4A0', '#6CB882', 12, 12)}${line('M11 7.5H6.6M13 14.7h4.4', '#FFF6EC', 1.5)}${line('M7 22h10', '#7FC466', 1.9)}`,
  duel: `${twinkle(12, 12, 6.4, '#FFD97D')}${form('M1.8 7.8h4.6c2.8 0 4.4 1.8 4.4 4.2s-1.6 4.2-4.4 4.2H1.8Z', PINK[0], PINK[1], 3, 8.6)}${form('M22.2 7.8h-4.6c-2.8 0-4.4 1.8-4.4 4.2s1.6 4.2 4.4 4.2h4.6Z', BLUE[0], BLUE[1], 15, 8.6)}${line('M7.8 10.4h1.6M7.8 13.6h1.6M16.2 10.4h-1.6M16.2 13.6h-1.6', '#FFF6EC', 1.2)}`,
  arena: `${ball(12, 4, 2.4, GOLD[0], GOLD[1])}${form('M2.4 20.6c0-6 2.8-11.8 8-13.4 1.4 4.2 1.2 9 .6 13.4Z', PINK[0], PINK[1], 5, 10)}${form('M21.6 20.6c0-6-2.8-11.8-8-13.4-1.4 4.2-1.2 9-.6 13.4Z', BLUE[0], BLUE[1], 14, 10)}${eyes(7.4, 14.2, 1.6, 0.8)}${eyes(16.8, 14.2, 1.6, 0.8)}${line('M3 21.6h18', '#7FC466', 1.8)}`,
  c4: `${block(2.2, 3.4, 19.6, 17.6, 3.4, '#7CB9E4', '#5A96C4', 1.3)}${[0, 1, 2]
    .flatMap(row => [0, 1, 2].map(i => dot(6.4 + i * 5.3, 7.2 + row * 4.9, 1.9, '#D8EDFA')))
    .join(
      '',
    )}${ball(6.4, 17, 2.2, PINK[0], PINK[1])}${ball(11.7, 17, 2.2, GOLD[0], GOLD[1])}${ball(11.7, 12.1, 2.2, PINK[0], PINK[1])}`,
  race: `${lane(11.4)}${lane(21.4)}${plush(15.2, 7.4, 3.5, PINK)}${plush(10.6, 17.4, 3.5, BLUE)}${pace('M4.6 6h4.6M3 8.8h5.2M2.4 16h2.8M1.9 18.6h3')}`,
  cards: `${card(11.8, 3.6, 14, PINK[0], PINK[1])}${heart(16.4, 13, '#FFF6EC')}</g>${card(2.6, 5, -10, BLUE[0], BLUE[1])}${line('M5 9.2h4.8c-1.9 2.3-2.8 4.5-2.9 6.9', '#FFF', 1.9)}</g>`,
  starchain: `${block(2.6, 2.6, 8.8, 8.8, 2.8, PINK[0], PINK[1], 1)}${block(12.6, 2.6, 8.8, 8.8, 2.8, GOLD[0], GOLD[1], 1)}${block(2.6, 12.6, 8.8, 8.8, 2.8, GREEN[0], GREEN[1], 1)}${block(12.6, 12.6, 8.8, 8.8, 2.8, BLUE[0], BLUE[1], 1)}${line('M6.6 16.6 17 7M6.6 6.8 17 16.8', '#FFF', 1.5)}${shape(starPath(12, 12, 4.4), '#FFFFFF', edge('#FFFFFF', 2.6))}${shape(starPath(12, 12, 3.9), '#FFC64A', edge('#FFC64A', 1.2))}`,
  cloudtandem: `${shape('M4.6 21.4a3.7 3.7 0 0 1 .4-7.3 5.3 5.3 0 0 1 9.6-1.6 4.5 4.5 0 0 1 5.8 4.3 2.5 2.5 0 0 1-.6 4.6Z', '#C7DCEC')}${shape('M4.8 20.2a3 3 0 0 1 .8-5.3 4.8 4.8 0 0 1 8.7-1.3 3.9 3.9 0 0 1 4.9 3.5 2 2 0 0 1-.6 3.1Z', '#EDF5FB')}${plush(13.6, 8.4, 4.4, BLUE)}${pace('M2.6 5.6h4.2M3.6 8.8h3.4')}`,
  harvest2: `${line('M2.4 12h19.2', '#F0D9A8', 1.7)}${plush(7, 6.6, 3.7, PINK)}${plush(17, 18, 3.7, BLUE)}${ball(17, 5.8, 3.2, '#FF8A76', '#E86E5C')}${shape('M17.2 2.6c.7-1.2 1.9-1.5 3-.9-.7 1.2-1.9 1.6-3 .9Z', '#7FC466')}${ball(7, 17.6, 3.2, '#FFB35C', '#E8923C')}${shape('M7.2 14.4c.7-1.2 1.9-1.5 3-.9-.7 1.2-1.9 1.6-3 .9Z', '#7FC466')}`,
  boop2: `${plush(12, 6.8, 4.5, GREEN)}${plush(12, 18.2, 4.5, LILAC)}${line('M2.2 12h4.2M17.6 12h4.2', '#F0D9A8', 1.9)}`,
  lr2: `${form('M8.4 5.4 1.8 12l6.6 6.6Z', '#FF8A76', '#E0705E', 4, 9)}${form('M15.6 5.4 22.2 12l-6.6 6.6Z', '#7CCB92', '#58A872', 16, 9)}${plush(12, 12.4, 4.6, LILAC)}`,
  fangduell: `${ball(6.4, 6, 3.5, PINK[0], PINK[1])}${ball(17.6, 8, 3.5, BLUE[0], BLUE[1])}${shape('M6.6 2.7c.7-1.2 1.9-1.5 3-.9-.7 1.2-1.9 1.6-3 .9ZM17.8 4.7c.7-1.2 1.9-1.5 3-.9-.7 1.2-1.9 1.6-3 .9Z', '#7FC466')}${line('M12 2.6v18.8', '#F0D9A8', 1.5, ' stroke-dasharray="1.8 2.8"')}${basket(2.2, 15.2, 8.2)}${basket(13.6, 15.2, 8.2)}`,
  pairs2: `${[-9, 9]
    .map(
      (angle, i) =>
        `${card(i ? 12 : 2, 4.6, angle, i ? '#8E7BF0' : '#7C6AD8', i ? '#6C5AC8' : '#5C4AB4')}${shape(`M${i ? 13.6 : 3.6} 15.8v-4.4a3.1 3.1 0 0 1 6.2 0v4.4l-1.5-1.2-1.6 1.2-1.6-1.2Z`, '#F4EEFF')}${eyes(i ? 16.7 : 6.7, 11.6, 1.1, 0.55)}</g>`,
    )
    .join('')}`,
  wurfbude: `${dot(15.8, 8.2, 6.4, '#E87E92')}${dot(15.4, 7.8, 5.8, '#FFA3B1')}${dot(15.8, 8.2, 3.9, '#FFF6EC')}${dot(15.8, 8.2, 1.9, '#F0788E')}${line('M5.8 15.6c1.2-3.8 3.2-6 5.6-7', '#FFD97D', 1.6, ' stroke-dasharray=".1 2.7"')}${ball(5, 19, 3.2, BLUE[0], BLUE[1])}`,
  turmbau: `${block(2.6, 16.8, 18.8, 5, 1.4, '#FF9A88', '#E07A68', 0.9)}${block(5, 11.8, 14, 5, 1.4, '#FFD97D', '#F0B850', 0.9)}${block(7.4, 6.8, 9.6, 5, 1.4, GREEN[0], GREEN[1], 0.9)}${block(9.4, 1.8, 5.8, 5, 1.4, BLUE[0], BLUE[1], 0.9)}`,
  pfotenlotse: `${line('M4 20.6c6.8.6 8.6-2 6.2-5.4-2.6-3.6-.6-6.6 4-6.4', '#5E9A6E', 5)}${line('M4 20.2c6.8.6 8.6-2 6.2-5.4-2.6-3.6-.6-6.6 4-6.4', '#8FD4A0', 3.8)}${ball(7.2, 19.9, 1.5, '#FFC85C', '#E8A93C')}${ball(9.5, 13.2, 1.5, '#FFC85C', '#E8A93C')}${form('M14.2 3.6 21.4 8l-6.6 5.4Z', '#FF8A76', '#E0705E', 15.5, 6)}`,
  kuschelordnung: `${block(2.4, 2.6, 9.4, 9.4, 2.6, PINK[0], PINK[1], 1.1)}${form('M14.6 3.2h3.2v5.6h3.6v3.2h-6.8Z', LILAC[0], LILAC[1], 15, 4, { soft: 1.3 })}${block(2.4, 14.2, 19.2, 3.4, 1.7, '#A8E6CF', '#7CCBAC', 0.8)}${block(2.4, 18.8, 13, 3.4, 1.7, '#A8E6CF', '#7CCBAC', 0.8)}${eyes(6.9, 7.2, 1.7, 0.75)}`,
  gluehwuermchentakt: `${dot(12, 9.6, 8.2, '#FFE88A', faint(0.28))}<circle cx="12" cy="9.6" r="7" fill="none" stroke="#FFE29A" stroke-width="1.5" opacity=".75"/>${ball(12, 9.6, 3.9, '#FFE066', '#F0B83C')}${eyes(12, 9.8, 1.2, 0.55)}${line('M3.2 20.4c5-3.8 12.6-3.8 17.6 0', '#5E9A6E', 3)}${line('M3.2 20c5-3.8 12.6-3.8 17.6 0', '#8FD4A0', 1.9)}`,
  pfotenaufstieg: `${shape('M2.4 21.8v-4.4h5v-4.6h5V8.2h5V4.6h4.2v17.2Z', '#74B4D8', edge('#74B4D8', 1))}${shape('M3 20.8v-2.8h5v-4.6h5V8.8h5V5.4h2.6v15.4Z', '#B4DDF2')}${twinkle(17.4, 3.8, 3.3, '#FFD45E')}${plush(5.4, 13.4, 2.7, GREEN)}`,
  petpong: `${plush(8.2, 10.4, 5.6, GREEN, ['#F5A98A', '#C3B2F7'])}${line('M16.8 17.4 21 21.8', '#A87444', 2.4)}${ball(14.6, 15.8, 4.1, '#FF8A76', '#E0705E')}${oval(19.2, 5.4, 2.3, 2.9, '#F0C888')}${oval(18.9, 5.1, 1.9, 2.5, '#FFF3E0')}`,
  bombengarten: `${plush(8.2, 9, 5.6, GREEN, ['#F5A98A', '#C3B2F7'])}${line('M18.2 10.6c.3-1.5 1.1-2.2 2.4-2.2', '#E8C088', 1.5)}${ball(16, 16.2, 5.6, '#8670B0', '#5F4C8A')}${twinkle(21, 7.4, 2.7, '#FFC04E')}${eyes(16, 16.4, 1.9, 0.8)}`,
  pfotenflitz: `${plush(14.4, 9.2, 5.8, GREEN, ['#F5A98A', '#C3B2F7'])}${pace('M2.4 6.6h4.2M1.8 10h4.6M3.2 13.4h4')}${block(4.8, 18, 14.4, 3.8, 1.9, '#C8935C', '#A87444', 0.9)}${oval(17.4, 19.6, 1.2, 1.5, '#F0D9A8')}`,
  pfotenschlange: `${line('M4 19.6c5.4 2.6 8.8 1.4 8.6-2-.2-3.2-6.8-2.8-6.6-6.6.1-2 1.6-3.2 4-3.4', '#5E9A6E', 5.2)}${line('M4 19.2c5.4 2.6 8.8 1.4 8.6-2-.2-3.2-6.8-2.8-6.6-6.6.1-2 1.6-3.2 4-3.4', '#9ADBAE', 3.9)}${plush(13.6, 7, 4.7, GREEN, ['#F5A98A', '#C3B2F7'])}${ball(19.4, 17.2, 2.5, '#FF8A76', '#E86E5C')}${shape('M19.6 14.8c.6-1 1.6-1.3 2.6-.8-.6 1.1-1.6 1.4-2.6.8Z', '#7FC466')}`,
}
