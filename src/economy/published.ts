/*
 * Hands out backgrounds, items and their icons under fixed names.
 */
import { BGS } from './backgrounds'
import { itemIcon } from './item-icon'
import { ITEMS } from './items'

export const published = { BGS, ITEMS, itemIcon }
