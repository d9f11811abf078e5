import { hasExactly, isFiniteNumber, isPlainMap, type PlainMap } from '../../core/numbers'
import { type DiaryEntry, MOST_MOMENTS } from '../../garden/diary'
import { type Change, PetSingleSaveCodec } from '../../state/projection'

// A reward as a list of small changes: whoever knows how many of them are stored can make the rest.

/** New moments in front of the diary. */
interface DiaryChange {
  op: 'diary'
  entries: DiaryEntry[]
}

export type AwardStep = (Change | DiaryChange)[]

const { encode, difference, applyPatch } = PetSingleSaveCodec
const MOST_NEW = 3

const isDiary = (change: Change | DiaryChange): change is DiaryChange => change?.op === 'diary'

const diaryOf = ({ diary }: { diary?: unknown }) => (Array.isArray(diary) ? (diary as DiaryEntry[]) : null)

/** The moments that stand in front of the old diary; null when that is not all that has changed. */
function newMoments(before: DiaryEntry[] | null, after: DiaryEntry[] | null): DiaryEntry[] | null {
  if (!before || !after || encode(before) === encode(after)) return null
  for (let n = 1; n <= Math.min(MOST_NEW, after.length); n++) {
    const old = before.slice(0, MOST_MOMENTS - n)
    if (encode(after.slice(n)) === encode(old)) return structuredClone(after.slice(0, n))
  }
  return null
}

/** The steps from one state to the next, and so on; where nothing has changed there is none. */
export function steps(before: object, snapshots: readonly object[]): AwardStep[] {
  let previous = before
  const all = snapshots.map((next): AwardStep => {
    const changes = difference(previous, next)
    const entries = newMoments(diaryOf(previous), diaryOf(next))
    previous = next
    return entries
      ? [...changes.filter(({ path }) => path[0] !== 'diary'), { op: 'diary', entries }]
      : changes
  })
  return all.filter(step => step.length > 0)
}

/** What was a number stays one: a purse that holds a word would be lost. */
function fits(old: unknown, value: unknown): boolean {
  if (typeof old === 'number') return isFiniteNumber(value)
  if (!isPlainMap(old) || !isPlainMap(value)) return true
  return Object.entries(value).every(([key, inner]) => !Object.hasOwn(old, key) || fits(old[key], inner))
}

const lookUp = (state: unknown, path: Change['path']): unknown =>
  path.reduce((place, key) => (place as PlainMap | undefined)?.[key], state)

/** A new state with one step made; a step that doesn't fit is refused as a whole. */
export function applyStep<T extends object>(state: T, step: AwardStep): T {
  if (!Array.isArray(step)) throw new Error('SYNC_JOURNAL')
  const changes = step.filter(change => !isDiary(change)) as Change[]
  const next = applyPatch(state, changes) as T & { diary?: DiaryEntry[] }
  if (!changes.every(({ op, path, value }) => op !== 'set' || fits(lookUp(state, path), value)))
    throw new Error('SYNC_JOURNAL')
  for (const change of step.filter(isDiary)) {
    const { entries } = change
    const sound = hasExactly(change as never, 'op', 'entries') && Array.isArray(entries) && entries.length > 0
    if (!sound || entries.length > MOST_NEW) throw new Error('AI_DIARY_STEP')
    next.diary = [...structuredClone(entries), ...(diaryOf(next) ?? [])].slice(0, MOST_MOMENTS)
  }
  return next
}
