import { bridge } from '../core/host'

/** Whether a page of this size is laid out sideways; on the phone its own orientation decides. */
export function PetLayoutLandscape(width: number, height: number): boolean {
  const type = bridge() ? screen.orientation?.type : undefined
  if (type?.startsWith('landscape')) return true
  if (type?.startsWith('portrait')) return false
  return width > height
}

/** Whether the page lies on its side now. */
export const sideways = () => document.body.classList.contains('quer')

export const published = { PetLayoutLandscape }

/** Must run before the first picture, so that a sideways start never flashes upright. */
export function install(): void {
  document.body.classList.toggle('quer', PetLayoutLandscape(innerWidth, innerHeight))
}
