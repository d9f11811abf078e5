import type { PlainMap } from '../core/numbers'

/** Becomes an element as soon as it stands in markup unescaped. */
export const EVIL = '"><img src=x onerror=alert(1)>'

/** What may stand anywhere in a save that was pasted, damaged or made up. */
const BENT: unknown[] = [
  null,
  true,
  '',
  EVIL,
  -1,
  0.5,
  1e300,
  '12',
  [],
  {},
  [null],
  [[[]]],
  { id: EVIL },
  'constructor',
  '__proto__',
  { toString: 1, valueOf: 1 },
]

/** Replaces, removes or adds a few values, each at a random place. */
export function bend(save: PlainMap, random: () => number, most = 6, values = BENT): void {
  const any = <T>(list: readonly T[]) => list[Math.floor(random() * list.length)]
  for (let n = 1 + Math.floor(random() * most); n > 0; n--) {
    let place: PlainMap = save
    while (random() < 0.7) {
      const inner = Object.values(place).filter(value => typeof value === 'object' && value !== null)
      if (!inner.length) break
      place = any(inner) as PlainMap
    }
    const key = any([...Object.keys(place), 'unknown'])
    if (random() < 0.15) delete place[key]
    else place[key] = structuredClone(any(values))
  }
}
