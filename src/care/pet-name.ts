import { $ } from '../core/dom'
import { PET_NAME_LENGTH } from './rules/pet'

/** What stands in the name field of the open dialog, no longer than a pet's name may be. */
export const typedName = (): string =>
  [...($<HTMLInputElement>('#nameinp')?.value.trim() ?? '')].slice(0, PET_NAME_LENGTH).join('')
