/*
 * Paints one 900 by 600 picture from back to front: sky and clouds, rainbow, a hazy far hill, the
 * near hill with two houses, then trees, bushes and flowers. The near hill's height function also
 * places houses and trees, so these follow when it changes; the rainbow's ends are fixed numbers
 * and do not.
 */
import {
  at,
  bush,
  cloud,
  farHouse,
  farTree,
  flowers,
  hazy,
  hill,
  Picture,
  sky,
  wisp,
  worlds,
} from '../../kit'

const { meadow } = worlds

/** Two homes on two hills, far from each other, and a rainbow from door to door. */
export function twoHills(): Picture {
  const p = new Picture(900, 600, 311)
  sky(p, meadow, 380)
  wisp(p, 450, 70, 500, 0.6)
  cloud(p, 230, 210, 260, 70, { opacity: 0.85 })
  cloud(p, 700, 160, 240, 60, { opacity: 0.8 })
  // A rainbow from door to door
  for (const [i, colour] of ['#e9a49a', '#f3cf8c', '#b9d9a8', '#a8cfe0', '#c4b4dc'].entries())
    p.line(
      `M${at(150 + i * 11, 392)}C${at(190 + i * 11, 60 + i * 13)} ${at(710 - i * 11, 60 + i * 13)} ${at(750 - i * 11, 392)}`,
      colour,
      12,
      {
        opacity: 0.6,
      },
    )
  const air = meadow.sky[2]
  hill(p, hazy(meadow.ground, air, 0.45), x => 400 - 26 * Math.sin(x / 90), {
    top: 0.7,
    foot: 0.7,
    dabs: 200,
    depth: 90,
  })
  // A smaller y lies higher, so the two bell curves are subtracted. At x 130 the ground is about
  // 470 - 110 = 360, and the house is placed at 372.
  const slopes = (x: number) =>
    470 - 110 * Math.exp(-(((x - 130) / 170) ** 2)) - 120 * Math.exp(-(((x - 780) / 180) ** 2))
  hill(p, meadow.ground, slopes, { top: 0.78, foot: 0.5, dabs: 500, depth: 170 })
  farHouse(p, 130, slopes(130) + 12, 4)
  farHouse(p, 778, slopes(778) + 12, 4, { roof: '#8fa9cc', roofShade: '#6d84ac' })
  p.touches(t => {
    for (const x of [26, 222, 690, 872]) farTree(t, x, slopes(x) + 10, 30)
    bush(t, 60, 560, 60)
    bush(t, 850, 566, 64)
    flowers(t, 170, 540, 90, 24, { size: 7 })
    flowers(t, 730, 540, 90, 24, { size: 7 })
  })
  return p
}
