export type FightSide = 'A' | 'B'

/** The charge that one action costs. */
export const CTB_TH = 100
/** So many times the slower one's speed the faster one counts at most. */
export const CTB_CAP = 3

const STOCK = 6

/** Who is how near to the next action, and who has one coming. */
export interface TurnOrder {
  ctb?: { a: number; b: number }
  queue?: FightSide[]
  /** Who acts first when both are ready at once; side A, unless it says otherwise. */
  firstOnTie?: FightSide
}

export const other = (side: FightSide): FightSide => (side === 'A' ? 'B' : 'A')

export function ctbEffPair(speedA: number, speedB: number): [number, number] {
  const a = Math.max(1, speedA)
  const b = Math.max(1, speedB)
  return [Math.min(a, CTB_CAP * b), Math.min(b, CTB_CAP * a)]
}

/** The next `n` to act, or one more when both are ready at once; it changes nothing. */
export function ctbQueue(
  chargeA: number,
  chargeB: number,
  speedA: number,
  speedB: number,
  n: number,
  firstOnTie: FightSide = 'A',
): { q: FightSide[]; a: number; b: number } {
  const [stepA, stepB] = ctbEffPair(speedA, speedB)
  const q: FightSide[] = []
  let a = chargeA
  let b = chargeB
  while (q.length < n) {
    a += stepA
    b += stepB
    const ready: FightSide[] = []
    if (a >= CTB_TH) ready.push('A')
    if (b >= CTB_TH) ready.push('B')
    if (ready.includes('A')) a -= CTB_TH
    if (ready.includes('B')) b -= CTB_TH
    q.push(...(firstOnTie === 'B' ? ready.reverse() : ready))
  }
  return { q, a, b }
}

/** Takes the next one from the stock; speeds count when the stock is filled. */
export function nextActor(order: TurnOrder, speedA: number, speedB: number, fallback: FightSide): FightSide {
  if (!speedA || !speedB) return fallback
  order.ctb ??= { a: 0, b: 0 }
  if (!order.queue?.length) {
    const { q, a, b } = ctbQueue(order.ctb.a, order.ctb.b, speedA, speedB, STOCK, order.firstOnTie)
    order.ctb = { a, b }
    order.queue = q
  }
  return order.queue.shift() ?? fallback
}

/** Who acts in the next `n` turns, without taking them. */
export function nextTurns(order: TurnOrder, speedA: number, speedB: number, n: number): FightSide[] {
  if (!speedA || !speedB) return []
  const waiting = order.queue ?? []
  const missing = n - waiting.length
  if (missing <= 0) return waiting.slice(0, n)
  const { a, b } = order.ctb ?? { a: 0, b: 0 }
  return [...waiting, ...ctbQueue(a, b, speedA, speedB, missing, order.firstOnTie).q].slice(0, n)
}
