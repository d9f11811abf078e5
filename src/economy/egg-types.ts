import { own } from '../core/numbers'
import { MIN } from '../core/time'
import type { EggType } from '../state/records'
import { ITEMS } from './items'

/** How long an egg lies in the nest. */
export const EGG_TIME: Record<EggType, number> = {
  normal: 20 * MIN,
  glitter: 60 * MIN,
  rainbow: 180 * MIN,
  legendary: 540 * MIN,
  mythic: 720 * MIN,
}

export const eggTime = (type: string): number => own(EGG_TIME, type) ?? EGG_TIME.normal

/** The shop row that sets what an egg sells for; mythic eggs are never sold in the shop. */
const EGG_SELL_ITEM: Record<EggType, string> = {
  normal: 'egg_n',
  glitter: 'egg_g',
  rainbow: 'egg_r',
  legendary: 'egg_l',
  mythic: 'egg_l',
}

/** Half of the price in effect, in coins and in stars. */
export function eggSellValue(type: string): { coins: number; stars: number } {
  const row = own(ITEMS, own(EGG_SELL_ITEM, type))
  return { coins: Math.round((row?.pr ?? 0) / 2), stars: Math.round((row?.prStars ?? 0) / 2) }
}
