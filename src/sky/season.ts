import { now } from '../core/time'

export const SEASONS = ['winter', 'spring', 'summer', 'autumn'] as const

/** For trying things out: a month in place of the calendar's. */
export const calendar = { month: null as number | null }

/** 0 for January. */
export const month = (time = now()) => calendar.month ?? new Date(time).getMonth()

/** 0 winter, 1 spring, 2 summer, 3 autumn. */
export const season = (time?: number) => Math.floor(((month(time) + 1) % 12) / 3)

export const isSummer = (time?: number) => season(time) === 2
