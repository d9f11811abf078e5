import { slot } from '../core/seams'

export const SEASONS = ['winter', 'spring', 'summer', 'autumn'] as const

/** 0 winter, 1 spring, 2 summer, 3 autumn. */
export const season = () => Math.floor(((new Date().getMonth() + 1) % 12) / 3)

export type WeatherKind =
  'sun' | 'cloud' | 'rain' | 'storm' | 'snow' | 'fog' | 'wind' | 'heat' | 'starsky' | 'rainbow'

/** The weather outside; the weather model fills it. */
export const weatherKind = slot((): WeatherKind => 'sun')
