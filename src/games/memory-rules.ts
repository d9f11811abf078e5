export interface MemoryCard {
  /** The species on it. */
  sp: string
  /** Its place before the cards were shuffled. */
  id: number
  open: boolean
  done: boolean
}

export interface MemoryBoard {
  cards: MemoryCard[]
  /** The cards that lie open and are no pair yet. */
  open: number[]
  /** Two cards turned are one move. */
  moves: number
  /** Two cards are being compared. */
  lock: boolean
  pairs: number
  found: number
}

/** For how many milliseconds two cards are seen before they stay, or turn back. */
export const [PAIR_SEEN, MISS_SEEN] = [350, 700]

export const newCards = (species: readonly string[]): MemoryCard[] =>
  species.map((sp, id) => ({ sp, id, open: false, done: false }))

/** A card as whoever hasn't turned it may see it. */
export const seenCard = ({ sp, id, open, done }: MemoryCard) => ({
  sp: open || done ? sp : null,
  id,
  open,
  done,
})

/** Turns a card face up; false, and nothing changes, where that can't be. */
export function turnCard(board: MemoryBoard, i: number): boolean {
  const card = board.cards[i]
  if (board.lock || !card || card.open || card.done) return false
  card.open = true
  board.open.push(i)
  board.lock = board.open.length === 2
  if (board.lock) board.moves++
  return true
}

export const isPair = ({ cards, open: [a, b] }: MemoryBoard): boolean => cards[a].sp === cards[b].sp

/** The two cards that were compared stay open, or turn back. */
export function settleCards(board: MemoryBoard): void {
  const found = isPair(board)
  for (const i of board.open) Object.assign(board.cards[i], found ? { done: true } : { open: false })
  if (found) board.found++
  board.open = []
  board.lock = false
}
