/*
 * Holds the rules of a quilt puzzle: which pieces there are, when one fits, and what placing and
 * taking back do to the board and the score. The page selects and turns pieces in run.data itself,
 * then calls place or undo and draws the result. When the last piece lies, ending006 stops further
 * play until the run ends a moment later.
 */
import { sfx } from '../../audio/sound'
import { endRun, setScore } from '../result'
import { cur, type GameRun, waitInPlay } from '../run'

/** A picture that is to be turned, and on the hardest level mirrored, until it matches its place. */
export interface Piece {
  id: number
  species: string
  target: number
  /** Quarter turns, clockwise. */
  targetRot: number
  rot: number
  targetFlip: boolean
  flip: boolean
  placed: boolean
}

export interface Patches {
  level: number
  pieces: Piece[]
  selected: number | null
  /**
   * The score is the one from before the piece was placed, so that undo can simply restore it.
   */
  history: { id: number; score: number }[]
  errors: number
  feedback: '' | 'wrongSlot' | 'wrongTurn' | 'placed' | 'undone' | 'complete'
  feedbackKind: 'good' | 'bad' | ''
  justPlaced: number | null
  ending006?: boolean
}

type Run = GameRun<Patches>

export const ANIMALS = ['mopsi', 'flauschi', 'glibbi', 'wuschel', 'funki', 'luni', 'prisma']
const PIECES = [3, 5, 7]
const LAST_LOOK = 150

/**
 * The id is also the index in the list, which undo relies on. Above level 0 a piece starts one to
 * three quarter turns off, never none: piece 4 has the target 13 % 4 = 1 and starts at (1 + 1 + 1)
 * % 4 = 3. On level 0 all fit from the start.
 */
export const piecesFor = (level: number): Piece[] =>
  ANIMALS.slice(0, PIECES[level]).map((species, i) => {
    const targetRot = (3 * i + 1) % 4
    const targetFlip = level === 2 && i % 2 === 0
    const rot = level ? (targetRot + 1 + (i % 3)) % 4 : targetRot
    return { id: i, species, target: i, targetRot, rot, targetFlip, flip: false, placed: false }
  })

export const fits = (piece?: Piece): boolean =>
  piece !== undefined && piece.rot === piece.targetRot && piece.flip === piece.targetFlip

export const playable = (run: Run) => run === cur && run.state === 'play' && !run.data.ending006
export const chosen = ({ pieces, selected }: Patches) =>
  pieces.find(({ id, placed }) => id === selected && !placed)

/** Tries to lay the selected piece into a place; a wrong attempt only costs the perfect round. */
export function place(run: Run, slot: number): boolean {
  const { data } = run
  const piece = chosen(data)
  // None of these cases counts as an error; a filled place is just refused.
  if (!playable(run) || !piece || data.pieces.some(({ placed, target }) => placed && target === slot))
    return false
  if (piece.target !== slot || !fits(piece)) {
    data.errors++
    // The wrong place is named first, even if the turn is wrong as well.
    const feedback = piece.target === slot ? 'wrongTurn' : 'wrongSlot'
    Object.assign(data, { feedback, feedbackKind: 'bad', justPlaced: null })
    sfx('bad')
    return false
  }
  data.history.push({ id: piece.id, score: run.score })
  piece.placed = true
  const all = data.pieces.every(({ placed }) => placed)
  const feedback = all ? 'complete' : 'placed'
  Object.assign(data, { selected: null, feedback, feedbackKind: 'good', justPlaced: piece.id })
  setScore(run.score + 4)
  sfx('pop')
  if (all) {
    data.ending006 = true
    waitInPlay(run, () => endRun(true), LAST_LOOK)
  }
  return true
}

export function undo(run: Run): void {
  const { data } = run
  const last = data.history.pop()
  if (!last) return
  // The piece keeps its turn and is selected again, so it fits at once. Errors made before stay
  // counted.
  data.pieces[last.id].placed = false
  Object.assign(data, { selected: last.id, feedback: 'undone', feedbackKind: '', justPlaced: null })
  setScore(last.score)
}
