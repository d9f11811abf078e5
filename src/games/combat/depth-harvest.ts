import { battleScar } from '../../care/rules/needs'
import { rewarded } from '../../care/rules/purse'
import { draw as chance } from '../../core/random'
import { tx } from '../../core/texts'
import { now } from '../../core/time'
import { bookDescent, type Harvest } from '../../economy/awards/eggs-depths'
import { festEvent } from '../../garden/festivals'
import { toast } from '../../shell/toasts'
import { activePet, S, setState } from '../../state/game-state'
import { markDirty, save } from '../../state/save'
import { saveStore } from '../../state/save-port'
import { checkpoint, complete, type DepthToken } from './depth-checkpoint'
import { recover, tellRecovery } from './depth-recovery'
import { type DepthRun, findEgg } from './depth-run'

// What a run brings home, and how its loot outlives a closed page.

const EGGS = {
  m: { de: 'Ein MYSTISCHES Ei liegt plötzlich im Nest!', en: 'A MYSTICAL egg suddenly appears in the nest!' },
  l: {
    de: 'Ein LEGENDÄRES Ei liegt plötzlich im Nest!',
    en: 'A LEGENDARY egg suddenly appears in the nest!',
  },
}

/** Books all that a run brings home, at once. */
export function bringHome(run: DepthRun, { runId }: DepthToken, won: boolean): Harvest {
  const { d, tier, elite, loot } = run
  const pet = activePet()
  const egg = won ? findEgg(chance) : null
  const time = now()
  const brought = rewarded([pet], () => {
    battleScar(pet, won, time)
    return bookDescent(S, { dungeon: d.id, tier, elite, loot }, won, egg, time)
  })
  if (egg) toast(tx(EGGS[egg]), 'egg')
  if (won) festEvent('kampf')
  complete(S, runId, time)
  markDirty()
  save()
  return brought
}

/** Keeps what a run has found so far in the save. */
export function keep(run: DepthRun, token: DepthToken): void {
  S._localDepth04 = checkpoint(run, token, now())
  markDirty()
  save()
}

/** A run that was cut off, because the page was closed or the phone went out, ends as a retreat. */
export function settleCutOff(): void {
  if (!S?.onboarded || !saveStore.ready()) return
  const ended = recover(S)
  if (!ended) return
  setState(ended.state)
  markDirty()
  save()
  tellRecovery(ended)
}
