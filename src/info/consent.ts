import { event, slot } from '../core/seams'

/** Whether the player has agreed to automatic looks at the makers' server; the privacy card fills it. */
export const autoCheckAllowed = slot((): boolean => false)

/** The player has just answered that question. */
export const autoCheckChosen = event<(choice: 'yes' | 'no') => void>()
