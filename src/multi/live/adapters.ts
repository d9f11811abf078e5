import { arenaRow } from './arena-row'
import { canvasRows } from './canvas-rows'
import { tableRows } from './table-rows'
import type { LinkedGame, LiveGame } from './types'

/** What each game answers to the match that plays it. */
export const LIVE_GAMES: Readonly<Record<LinkedGame, LiveGame>> = {
  arena: arenaRow,
  ...canvasRows,
  ...tableRows,
}
