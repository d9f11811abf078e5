import { isPlainMap, type PlainMap } from '../core/numbers'
import { load } from '../state/load'

/** Becomes an element as soon as it stands in markup unescaped. */
export const EVIL = `'"><img src=x onerror=alert(1)>`

/** What may stand anywhere in a save that was pasted, damaged or made up. */
const BENT: unknown[] = [
  null,
  true,
  '',
  EVIL,
  -1,
  0.5,
  1e300,
  -1e300,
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

type Path = string[]
const placeOf = (save: PlainMap, path: Path) => path.reduce((place, key) => place[key] as PlainMap, save)

/** Whether markup at this place of a save gets past the repair. */
function survives(text: string, path: Path, key: string): boolean {
  const save = JSON.parse(text) as PlainMap
  placeOf(save, path)[key] = key === EVIL ? 1 : EVIL
  return JSON.stringify(load(JSON.stringify(save))).includes(JSON.stringify(EVIL))
}

/**
 * The worst save that the game accepts: markup in every place where the repair leaves it, and as a key of every map.
 * Every second entry of a list stays as it was, and so does what `keeps` names: else there would be little to see.
 */
export function poisoned(save: PlainMap, keeps = /^$/): PlainMap {
  const text = JSON.stringify(save)
  const worst = JSON.parse(text) as PlainMap
  const visit = (place: PlainMap, path: Path) => {
    for (const [key, value] of Object.entries(place)) {
      if (typeof value === 'object' && value !== null) visit(value as PlainMap, [...path, key])
      else if (Array.isArray(place) && Number(key) % 2) continue
      else if (!keeps.test(key) && survives(text, path, key)) placeOf(worst, path)[key] = EVIL
    }
    if (isPlainMap(place) && survives(text, path, EVIL))
      placeOf(worst, path)[EVIL] = structuredClone(Object.values(place)[0] ?? 1)
  }
  visit(save, [])
  return worst
}
