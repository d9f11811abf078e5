import { bridge } from '../core/host'
import { own } from '../core/numbers'
import { t } from '../core/texts'
import { GAMES, type Orientation } from './catalogue'

declare module '../core/host' {
  interface Bridge {
    /** Turns the screen for a game; only exactly false refuses. */
    requestGameOrientation?(mode: Orientation): unknown
    restoreGameOrientation?(): void
  }
}

/** The shape that a game's area keeps when the phone doesn't turn. */
const FRAMES: Partial<Record<Orientation, string>> = {
  'portrait-only': 'game-force-portrait',
  'landscape-only': 'game-force-landscape',
}

const LABELS: Partial<Record<Orientation, string>> = {
  'portrait-only': 'orientation_portrait',
  'landscape-only': 'orientation_landscape',
}

/** Gives the game area the shape that the game needs; the screen itself stays as it is. */
export const frame = (mode: Orientation | null) => {
  for (const [of, name] of Object.entries(FRAMES)) document.body.classList.toggle(name, of === mode)
}

/** How the screen has to be held for the open game. */
export const gameOrientation = {
  active: null as Orientation | null,

  label: (mode: Orientation): string => t(own(LABELS, mode) ?? 'orientation_adaptive'),

  prepare(id: string): Orientation {
    gameOrientation.active = own(GAMES, id)?.orientation ?? 'adaptive-both'
    return gameOrientation.active
  },

  /** False while the phone has not turned yet. */
  enter(): boolean {
    const mode = gameOrientation.active ?? 'adaptive-both'
    frame(mode)
    try {
      return bridge()?.requestGameOrientation?.(mode) !== false
    } catch {
      return true
    }
  },

  restore(): void {
    try {
      bridge()?.restoreGameOrientation?.()
    } catch {
      // A phone that can't turn back stays as it is
    }
    frame(null)
    gameOrientation.active = null
  },
}
