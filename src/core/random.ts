/** Answers a number from 0 (inclusive) to 1; a site names the draw of a care rule, so that it can be replayed. */
export type RandomSource = (site?: string) => number

let source: RandomSource = () => Math.random()

/** One plain draw from 0 to 1, for rules that compare it with a chance. */
export const draw = (site?: string) => source(site)

/** Uniform from `a` (inclusive) to `b` (exclusive). */
export const rnd = (a: number, b: number, site?: string) => a + source(site) * (b - a)

/** A whole number from `a` to `b`, both inclusive. */
export const ri = (a: number, b: number, site?: string) => Math.floor(rnd(a, b + 1, site))

/** One element, chosen uniformly; an empty list gives nothing. */
export const pick = <T>(list: readonly T[], site?: string): T => list[ri(0, list.length - 1, site)]

/** One of these by its weight; none of an empty list. */
export function wpick<T>(list: readonly (readonly [T, weight: number])[]): T | undefined {
  const chances = list.filter(([, weight]) => weight > 0)
  let left = draw() * chances.reduce((sum, [, weight]) => sum + weight, 0)
  for (const [one, weight] of chances) {
    left -= weight
    if (left <= 0) return one
  }
  return chances[0]?.[0]
}

/** Runs `body` with all draws taken from `next` instead of the platform's generator. */
export function withRandom<T>(next: RandomSource, body: () => T): T {
  const before = source
  source = next
  try {
    return body()
  } finally {
    source = before
  }
}

/** The same list, shuffled in place. */
export function fisherYates<T>(list: T[], random: () => number = draw): T[] {
  for (let i = list.length - 1; i > 0; i--) {
    const j = Math.floor(random() * (i + 1))
    ;[list[i], list[j]] = [list[j], list[i]]
  }
  return list
}
