import { STAGEP } from '../art/stages'
import { type Pair, tx } from '../core/texts'
import { toast } from '../shell/toasts'
import { S } from '../state/game-state'
import { markDirty } from '../state/save'

type PlotFlag = `plot${1 | 2 | 3 | 4 | 5 | 6}`

interface Gate {
  flag: PlotFlag
  /** A pet of this stage opens the plot. */
  stage?: string
  opened?: Pair
  /** What a tap on the lock says. */
  hint: Pair
}

/** What opens each plot; the fifth is bought, the sixth comes from a festival. */
export const GATES: readonly Gate[] = [
  {
    flag: 'plot1',
    stage: 'teen',
    opened: {
      de: 'Dein Tier ist ein Teenie, das 1. Beet ist frei!',
      en: 'Your pet is a teen, the 1st bed is free!',
    },
    hint: {
      de: 'Das 1. Beet öffnet sich, wenn dein Tier ein Teenie ist',
      en: 'The 1st bed opens when your pet becomes a teen',
    },
  },
  {
    flag: 'plot2',
    stage: 'adult',
    opened: {
      de: 'Dein Tier ist erwachsen, das 2. Beet ist frei!',
      en: 'Your pet is grown up, the 2nd bed is free!',
    },
    hint: {
      de: 'Das 2. Beet öffnet sich, wenn dein Tier erwachsen ist',
      en: 'The 2nd bed opens when your pet is grown up',
    },
  },
  {
    flag: 'plot3',
    stage: 'mature',
    opened: {
      de: 'Dein Tier ist erfahren, das 3. Beet ist frei!',
      en: 'Your pet is mature, the 3rd bed is free!',
    },
    hint: {
      de: 'Das 3. Beet öffnet sich, wenn dein Tier erfahren ist',
      en: 'The 3rd bed opens when your pet is mature',
    },
  },
  {
    flag: 'plot4',
    stage: 'senior',
    opened: { de: 'Das 4. Beet ist frei!', en: 'The 4th bed is yours!' },
    hint: {
      de: 'Das 4. Beet öffnet sich, wenn dein Tier weise ist',
      en: 'The 4th bed opens when your pet becomes an elder',
    },
  },
  { flag: 'plot5', hint: { de: 'Noch gesperrt', en: 'Still locked' } },
  {
    flag: 'plot6',
    hint: {
      de: 'Das 6. Beet gibt es nur auf einem Fest, es kommt wieder',
      en: 'The 6th bed only comes from a festival, it will return',
    },
  },
]

const LIFE = Object.keys(STAGEP)

/** An unknown stage reaches none. */
export const stageAtLeast = (has: string, needed: string) => LIFE.indexOf(has) >= LIFE.indexOf(needed)

/** Opens every plot for which a pet of the family is old enough, however long ago it grew up. */
export function openPlots(): boolean {
  const due = GATES.filter(
    gate => gate.stage && !S[gate.flag] && S.pets.some(pet => stageAtLeast(pet.stage, gate.stage!)),
  )
  for (const { flag, opened } of due) {
    S[flag] = true
    toast(tx(opened), 'seed')
  }
  if (due.length) markDirty()
  return due.length > 0
}
