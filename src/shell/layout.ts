import { bridge } from './host'

const CORE_HEIGHT = 760
const HORIZON = 428
const FOOT_LINE = 524

/** Whether a page of this size is laid out sideways; on the phone its own orientation decides. */
export function PetLayoutLandscape(width: number, height: number): boolean {
  const type = bridge() ? screen.orientation?.type : undefined
  if (type?.startsWith('landscape')) return true
  if (type?.startsWith('portrait')) return false
  return width > height
}

/** How far above the scene's bottom the pet stands, in percent, when a sideways page shows only a window of it. */
export function footLinePercent(width: number, height: number): number {
  const visible = Math.min(CORE_HEIGHT, height / (Math.max(width, height) / CORE_HEIGHT))
  const top = Math.max(0, Math.min(CORE_HEIGHT - visible, HORIZON - 0.34 * visible))
  return Math.round((1 - (FOOT_LINE - top) / visible) * 10_000) / 100
}

/** Must run before the first picture, so that a sideways start never flashes upright. */
export function install(): void {
  const sideways = PetLayoutLandscape(innerWidth, innerHeight)
  document.body.classList.toggle('quer', sideways)
  if (sideways) {
    document.documentElement.style.setProperty('--bodenpc', `${footLinePercent(innerWidth, innerHeight)}%`)
  }
}
