import { makeInventoryEgg } from '../../care/rules/eggs'
import { isIll } from '../../care/rules/illness'
import { battleScar } from '../../care/rules/needs'
import { addBond, addCoins, addMarken } from '../../care/rules/purse'
import { clamp } from '../../core/numbers'
import { draw as chance } from '../../core/random'
import { tx } from '../../core/texts'
import { now } from '../../core/time'
import { festEvent } from '../../garden/festivals'
import { weekKey } from '../../garden/weekly-quests'
import { toast } from '../../shell/toasts'
import { S } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { markDirty, save } from '../../state/save'
import { ZibboStore007 } from '../../state/save-port'
import { grantKxp } from './battle-level'
import { checkpoint, complete, type DepthToken, isBooked, isCheckpoint } from './depth-checkpoint'
import { lootText } from './depth-pieces'
import { countRun, type DepthRun, type Harvest, harvest } from './depth-run'

// What a run brings home, and how its loot outlives a closed page.

const EGGS = {
  m: { de: 'Ein MYSTISCHES Ei liegt plötzlich im Nest!', en: 'A MYSTICAL egg suddenly appears in the nest!' },
  l: {
    de: 'Ein LEGENDÄRES Ei liegt plötzlich im Nest!',
    en: 'A LEGENDARY egg suddenly appears in the nest!',
  },
}

export function layEgg(forceRar: 'l' | 'm'): void {
  S.eggs.push(makeInventoryEgg({ type: 'legendary', forceRar, placedAt: now(), warmed: 0, bias: null }))
  markDirty()
}

function celebrate(pet: PetRecord | null, run: DepthRun, { tokens, egg }: Harvest): void {
  countRun(S.tiefen, run, weekKey())
  addMarken(tokens)
  if (egg) {
    layEgg(egg)
    S.tiefen.lmFound++
    toast(tx(EGGS[egg]), 'egg')
  }
  if (pet) pet.joy = clamp(pet.joy + 10, 0, 100)
  addBond(pet, 4)
  festEvent('kampf')
}

function store({ coins, kxp, mats }: Harvest, pet: PetRecord | null, won: boolean): void {
  addCoins(coins)
  grantKxp(pet, kxp)
  for (const id of mats) S.mats[id] = (S.mats[id] ?? 0) + 1
  battleScar(pet, won)
}

/** Books all that a run brings home, at once. */
export function bringHome(
  pet: PetRecord | null,
  run: DepthRun,
  { runId }: DepthToken,
  won: boolean,
): Harvest {
  const loot = harvest(run, won, chance)
  store(loot, pet, won)
  if (won) celebrate(pet, run, loot)
  complete(S, runId, now())
  markDirty()
  save()
  return loot
}

/** Keeps what a run has found so far in the save. */
export function keep(run: DepthRun, token: DepthToken): void {
  S._localDepth04 = checkpoint(run, token, now())
  markDirty()
  save()
}

/** A run that was cut off, because the page was closed or the phone went out, ends as a retreat. */
export function settleCutOff(): void {
  const found = S?._localDepth04
  if (!found || !S.onboarded || !ZibboStore007.ready()) return
  delete S._localDepth04
  markDirty()
  if (isCheckpoint(found) && !isBooked(S, found.runId)) {
    const pet = S.pets.find(({ id }) => id === found.petId)
    if (pet && !isIll(pet)) {
      const loot = harvest({ loot: found.loot, elite: found.elite }, false, chance)
      store(loot, pet, false)
      if (loot.coins) toast(lootText(loot), 'lantern')
    }
    complete(S, found.runId, now())
  }
  save()
}
