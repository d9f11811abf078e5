import { event, slot } from '../core/seams'

/** Draws the pet, its needs and its place; the home screen fills it. */
export const drawHome = slot((_force: boolean) => {})

/** The home screen was brought up to date: what else stands on it follows. */
export const homeDrawn = event<(force: boolean) => void>()

/** Lets somebody measure the scene as it lies at rest, also while it is seen close by. */
export const atRest = slot(<T>(measure: () => T): T => measure())

/** Brings the home screen up to date; `force` draws also what has not changed. */
export function homeRefresh(force = false): void {
  atRest(() => {
    drawHome(force)
    homeDrawn(force)
  })
}
