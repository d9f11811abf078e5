let source: () => number = () => Math.random()

/** Uniform from `a` (inclusive) to `b` (exclusive). */
export const rnd = (a: number, b: number) => a + source() * (b - a)

/** A whole number from `a` to `b`, both inclusive. */
export const ri = (a: number, b: number) => Math.floor(rnd(a, b + 1))

/** One element, chosen uniformly; an empty list gives nothing. */
export const pick = <T>(list: readonly T[]): T => list[ri(0, list.length - 1)]

/** One plain draw from 0 to 1, for rules that compare it with a chance. */
export const draw = () => source()

/** Runs `body` with all draws taken from `next` instead of the platform's generator. */
export function withRandom<T>(next: () => number, body: () => T): T {
  const before = source
  source = next
  try {
    return body()
  } finally {
    source = before
  }
}
