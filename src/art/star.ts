import { d1 } from './drawing'

/** The outline of a star, its first point straight up. */
export function starPath(cx: number, cy: number, r: number, pts?: number): string {
  const points = pts || 5
  let path = ''
  for (let i = 0; i < 2 * points; i++) {
    const angle = (Math.PI * i) / points - Math.PI / 2
    const reach = i % 2 ? 0.45 * r : r
    path += `${i ? 'L' : 'M'}${d1(cx + Math.cos(angle) * reach)} ${d1(cy + Math.sin(angle) * reach)}`
  }
  return `${path}Z`
}
