import { startStep } from '../core/module'
import { owners } from '../surfaces/saved-fields'

/** Adds all saved fields, as the start of the game does. */
export const installFields = (): void => startStep(owners, 'install')
