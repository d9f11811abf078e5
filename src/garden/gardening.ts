import type { GardenCueId } from '../audio/garden-cues'
import { gardenCue } from '../audio/sound'
import { uuid } from '../core/ids'
import { event, quietly } from '../core/seams'
import { type Pair, t, tx } from '../core/texts'
import { now } from '../core/time'
import { ITEMS } from '../economy/items'
import { sayAloud } from '../shell/aloud'
import { toast } from '../shell/toasts'
import { topbar } from '../shell/top-bar'
import { save } from '../state/save'
import { type SaveStamp, saveStore } from '../state/save-port'
import { atomic } from '../state/transactions'
import { type GardenAction, type GardenResults, mutate } from './actions'
import { questEvent } from './deeds'
import { diary } from './diary'

/** What went wrong, by a part of its code; the first that fits. */
const FAULTS: readonly [RegExp, Pair][] = [
  [
    /PROFILE|STALE/,
    {
      de: 'Die Auswahl hat sich geändert. Bitte erneut öffnen.',
      en: 'The selection changed. Please open it again.',
    },
  ],
  [
    /INGREDIENTS/,
    { de: 'Zutaten oder Münzen reichen noch nicht.', en: 'You need more ingredients or coins.' },
  ],
  [/NOT_READY/, { de: 'Diese Pflanze braucht noch Zeit.', en: 'This plant needs more time.' }],
  [
    /LOCKED|RECIPE/,
    { de: 'Die Voraussetzungen sind noch nicht erfüllt.', en: 'The requirements are not met yet.' },
  ],
]

const CUES: Partial<Record<GardenAction['type'], GardenCueId>> = {
  plant: 'plant',
  water: 'water',
  cook: 'moist',
}

/** Each kind of action, without the name that it gets when it is done. */
export type Task = GardenAction extends infer Action
  ? Action extends GardenAction
    ? Omit<Action, 'operationId'>
    : never
  : never

/** The profile whose garden a dialog shows. */
export type Owner = Pick<SaveStamp, 'profileId' | 'epoch'>

/** Whose garden it is now; nobody's while the save can't be read. */
export function owner(): Owner | null {
  const record = saveStore.readRecord()
  return record.ok ? { profileId: record.profileId, epoch: record.epoch } : null
}

/** Whether the profile of a dialog still plays. */
export function isStill(before: Owner | null): boolean {
  const current = owner()
  return before !== null && current !== null && saveStore.sameProfile(before, current)
}

/** Something was done in the garden, and is stored. */
export const gardened = event<(task: Task, result: GardenResults[Task['type']]) => void>()

export const nameOf = (id: string) => tx(ITEMS[id]?.name)

const HARVESTED = { de: 'Geerntet: ', en: 'Harvested: ' }

function noteHarvest({ items }: GardenResults['harvest']): void {
  sayAloud(tx(HARVESTED) + items.map(nameOf).join(', '))
  diary('harvest', { x: items.map(nameOf).join(', ') })
  questEvent('harvest')
  save()
}

/** Does one thing in the garden, wholly and once, or says why not. */
export function perform<T extends Task>(
  task: T,
  by: Owner | null,
  id = uuid(),
): GardenResults[T['type']] | false {
  try {
    if (!isStill(by)) throw new Error('PROFILE')
    const done = atomic(
      `garden044:${id}`,
      state => isStill(by) && mutate(state, { ...task, operationId: id } as GardenAction, now()),
      { action: 'garden044', kind: task.type, operationId: id },
    )
    if (!done.ok) throw new Error(done.reason)
    const result = done.result as GardenResults[T['type']]
    if (task.type === 'harvest') quietly(() => noteHarvest(result as GardenResults['harvest']))
    gardened(task, result)
    quietly(topbar)
    quietly(() => gardenCue(CUES[task.type] ?? 'harvest'))
    return result
  } catch (error) {
    const code = error instanceof Error ? error.message : String(error)
    const fault = FAULTS.find(([part]) => part.test(code))
    toast(fault ? tx(fault[1]) : t('unsaved'), 'help')
    return false
  }
}
