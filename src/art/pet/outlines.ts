import { path } from '../drawing'
import type { Point } from './types'

/** Outlines and measures that several parts of the pet share. */

/** The torso: widest at `bY`, `bH` above it and 0.42 `bH` below. */
export function bodyOutline(bW: number, bH: number, bY: number): string {
  const [left, right, top, bottom] = [100 - bW / 2, 100 + bW / 2, bY - bH, bY + 0.42 * bH]
  return (
    path`M${left} ${bY}Q${left} ${top} 100 ${top}Q${right} ${top} ${right} ${bY}` +
    path`Q${right} ${bottom} 100 ${bottom}Q${left} ${bottom} ${left} ${bY}Z`
  )
}

/** Half the ghost's width and the height of its shoulders. */
export const ghostSize = (hR: number, hY: number) => ({ G: 1.32 * hR, gy: hY + 14 })

/** A dome with straight sides over a wavy hem. */
export function ghostOutline(G: number, gy: number): string {
  const [left, right, top, hem] = [100 - G, 100 + G, gy - G, gy + 0.62 * G]
  let outline = path`M${left} ${hem}L${left} ${gy}Q${left} ${top} 100 ${top}Q${right} ${top} ${right} ${gy}L${right} ${hem}`
  let x = right
  for (let i = 0; i < 5; i++) {
    const hangs = i % 2 === 0
    const end = x - (hangs ? 0.34 : 0.32) * G
    outline += path`Q${x - (i ? 0.16 : 0.18) * G} ${hem + (hangs ? 14 : -11)} ${end} ${hem}`
    x = end
  }
  return outline + path`Q${left + 0.17 * G} ${hem - 11} ${left} ${hem}Z`
}

/** Where the arms hang; `side` is -1 for the left one and 1 for the right one. */
export function shoulder({ ghost, hR, hY, bW, bH, bY }: Body, side: number): Point {
  if (!ghost) return { x: 100 + side * 0.44 * bW, y: bY - 0.16 * bH }
  const { G, gy } = ghostSize(hR, hY)
  return { x: 100 + side * 0.86 * G, y: gy + 0.2 * G }
}

/** The line about which marks lie on the body. A ghost is head all over: there it runs below the face. */
export const marksLine = ({ ghost, hR, hY, bY }: Body) => (ghost ? hY + 0.5 * hR : bY)

interface Body {
  ghost: boolean
  hR: number
  hY: number
  bW: number
  bH: number
  bY: number
}
