import { $ } from '../core/dom'

const LONGEST = 14

/** What stands in the name field of the open dialog, no longer than a pet's name may be. */
export const typedName = (): string =>
  [...($<HTMLInputElement>('#nameinp')?.value.trim() ?? '')].slice(0, LONGEST).join('')
