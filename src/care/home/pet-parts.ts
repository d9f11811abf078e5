import type { Species } from '../../art/species'
import type { StageShape } from '../../art/stages'
import { $ } from '../../core/dom'
import { setTransform } from '../../core/film'
import { d2 } from '../../core/numbers'
import type { Emotion } from '../../shell/moment'
import type { PetRecord } from '../../state/records'

/** What moves: the groups of the drawn pet by the end of their id. */
const groups = new Map<string, SVGElement | null>()

/** The pet was drawn anew. */
export const forgetParts = () => groups.clear()

export function group(name: string): SVGElement | null {
  let found = groups.get(name)
  if (found === undefined) {
    found = $<SVGElement & HTMLElement>(`#hm-${name}`)
    // A hand that holds nothing isn't there
    if (!found?.firstElementChild) found = null
    groups.set(name, found)
  }
  return found
}

/** Moves a part, unless this pet lacks it. */
export function move(name: string, transform: string): void {
  const part = group(name)
  if (part) setTransform(part, transform)
}

/** The point about which a part turns: its own, or one from the pet's build. */
export function pivot(name: string, x: number, y: number): string {
  const data = group(name)?.dataset
  return `${data?.px ?? d2(x)} ${data?.py ?? d2(y)}`
}

/** A tenth of a degree can't be seen, and what would turn by less needn't be drawn. */
export const turn = (angle: number, about: string) => `rotate(${angle.toFixed(1)} ${about})`

/** How the pet stands in one picture, as every step leaves it to the next. */
export interface Stance {
  pet: PetRecord
  species: Species
  shape: StageShape
  emotion: Emotion
  /** Seconds, for everything that swings by itself; milliseconds on the clock; seconds since the last picture. */
  T: number
  time: number
  dt: number
  age: number
  sx: number
  sy: number
  dx: number
  dy: number
  lean: number
}
