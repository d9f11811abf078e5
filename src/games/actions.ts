import { op } from '../core/seams'
import type { GameRun, PointerKind } from './run'
import type { Side } from './sides'

/** What players can do in the games for two. Places are shares of the canvas, from 0 to 1. */
export interface GameActions {
  duel: { kind: 'press'; color: number }
  arena: { kind: 'move'; move: string }
  c4: { kind: 'drop'; col: number }
  race: { kind: 'jump' }
  cards: { kind: 'draw' } | { kind: 'play'; index: number; wish?: string }
  fangduell: { kind: 'basket'; x: number }
  pairs2: { kind: 'flip'; index: number }
  wurfbude: { kind: 'throw'; x0: number; y0: number; x: number; y: number }
  turmbau: { kind: 'drop' }
  starchain: { kind: 'pad'; index: number }
  cloudtandem: { kind: 'role-action'; type: PointerKind }
  harvest2: { kind: 'basket'; x: number }
  boop2: { kind: 'boop'; index: number }
  lr2: { kind: 'guess'; dir: number }
}

export type Action = GameActions[keyof GameActions]

/**
 * A player does something for a side: by finger, by key, through the computer or from a partner's phone. False when it
 * can't be done now. A match on two phones puts its layer around it.
 */
export const act = op(
  (run: GameRun, side: Side, action: Action): boolean => run.impl?.act?.(run, side, action) ?? false,
)
