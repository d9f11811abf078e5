import type { Colour, Phase } from './cards/rules'

/** What players can do in the games for two. Places are shares of the canvas, from 0 to 1. */
export interface GameActions {
  /** In which round it was pressed, and how many milliseconds after the colour was seen; below 0 before it. */
  duel: { kind: 'press'; color: number; round?: number; after?: number }
  arena: { kind: 'move'; move: string }
  c4: { kind: 'drop'; col: number }
  race: { kind: 'jump' }
  cards: ({ kind: 'draw' } | { kind: 'play'; index: number; wish?: Colour }) & {
    turnId: number
    phase: Phase
  }
  fangduell: { kind: 'basket'; x: number }
  pairs2: { kind: 'flip'; index: number }
  wurfbude: { kind: 'throw'; x0: number; y0: number; x: number; y: number }
  turmbau: { kind: 'drop' }
  starchain: { kind: 'pad'; index: number }
  cloudtandem: { kind: 'role-action' }
  harvest2: { kind: 'basket'; x: number }
  boop2: { kind: 'boop'; index: number }
  lr2: { kind: 'guess'; dir: number }
}

export type Action = GameActions[keyof GameActions]
