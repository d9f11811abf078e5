import { Picture, type Point } from '../../kit'

/** The light of a window as it lies on a floor: four soft panes, brighter near the wall. */
export const sunbeam = () => {
  const p = new Picture(640, 380, 5)
  // the longer the way, the wider and softer
  const at = (u: number, v: number): Point => [70 + u * (250 + 120 * v) + 150 * v, 40 + 290 * v]
  const pane = (u: number, v: number, h: number) =>
    `M${at(u, v).join(' ')}L${at(u + 0.45, v).join(' ')}L${at(u + 0.45, v + h).join(' ')}L${at(u, v + h).join(' ')}Z`
  const fade = (near: number, far: number, colour: string) =>
    p.linear(
      [
        [0, colour, near],
        [1, colour, far],
      ],
      [0, 40],
      [0, 330],
    )
  const all = pane(0, 0, 0.43) + pane(0.55, 0, 0.43) + pane(0, 0.53, 0.47) + pane(0.55, 0.53, 0.47)
  p.fill(
    `M${at(-0.04, -0.04).join(' ')}L${at(1.04, -0.04).join(' ')}L${at(1.04, 1.04).join(' ')}L${at(-0.04, 1.04).join(' ')}Z`,
    fade(0.22, 0.1, '#ffdc94'),
    { blur: 12 },
  )
  p.fill(all, fade(0.62, 0.3, '#ffedbe'), { blur: 4 })
  p.fill(all, fade(0.14, 0.03, '#fffbe8'), { blur: 2 })
  return p
}
