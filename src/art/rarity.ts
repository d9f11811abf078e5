import { own } from '../core/numbers'
import { draw } from '../core/random'
import type { EggType } from '../state/records'
import { type Rarity, SPECIES, SPECIES_IDS } from './species'

interface RarityClass {
  /** Colour of the class; the rarest two follow the theme. */
  col: string
  /** Weight of one species of the class in each kind of egg. */
  w: Readonly<Record<EggType, number>>
}

const weights = (normal: number, glitter: number, rainbow: number, legendary: number, mythic: number) => ({
  normal,
  glitter,
  rainbow,
  legendary,
  mythic,
})

export const RARITY: Readonly<Record<Rarity, RarityClass>> = {
  c: { col: '#9CBE9C', w: weights(70, 25, 0, 0, 0) },
  u: { col: '#7FB8E8', w: weights(26, 45, 25, 0, 0) },
  r: { col: '#C9A0E8', w: weights(4, 27, 50, 0, 0) },
  e: { col: '#F59A7A', w: weights(0, 3, 25, 0, 0) },
  l: { col: 'var(--butter)', w: weights(0, 0, 0, 100, 0) },
  m: { col: 'var(--lilacD)', w: weights(0, 0, 0, 0, 100) },
}

/** What a class is worth; whoever gives a pet away gets half of it. */
export const RARITY_SELL: Readonly<Record<Rarity, number>> = {
  c: 80,
  u: 230,
  r: 750,
  e: 6500,
  l: 6500,
  m: 6500,
}

const BIAS = 2.2

/** The species of a hatching egg, by the weights of its kind; an unknown kind gives the first species. */
export function rollSpecies(eggType: string, bias?: string | null): string {
  const weighted = SPECIES_IDS.map(id => {
    const { rar, wild } = SPECIES[id]
    const favoured = bias === (wild ? 'wild' : 'plush')
    return { id, weight: (own(RARITY[rar].w, eggType) ?? 0) * (favoured ? BIAS : 1) }
  }).filter(({ weight }) => weight > 0)
  let rest = draw('care.index_html.204535') * weighted.reduce((sum, { weight }) => sum + weight, 0)
  for (const { id, weight } of weighted) {
    rest -= weight
    if (rest <= 0) return id
  }
  return SPECIES_IDS[0]
}

export function rollSpeciesByRarity(rar: string): string | null {
  const pool = SPECIES_IDS.filter(id => SPECIES[id].rar === rar)
  return pool.length ? pool[Math.floor(draw('care.index_html.204780') * pool.length)] : null
}
