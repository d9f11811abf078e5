import type { GameId } from '../games/catalogue'
import type { GameHelp } from './guide-entry'

export const gameHelp: Partial<Record<GameId, GameHelp>> = {}
