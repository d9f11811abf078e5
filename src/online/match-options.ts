import { ENERGY } from '../care/rules/energy'
import { isIll } from '../care/rules/illness'
import { isCount, isPlainMap, own, type PlainMap } from '../core/numbers'
import { isAwayFor } from '../games/away-guard'
import { GAMES } from '../games/catalogue'
import { ArenaRules011 } from '../games/combat/online-rules'
import type { GameState, ModeId } from '../state/game-state'
import type { PetRecord } from '../state/records'
import { save } from '../state/save'
import { saveStore } from '../state/save-port'
import { type Identity, OnlineFailure, PetOnlineIdentity } from './identity'
import { RULE_VERSION } from './rule-version'

/** How others see a pet. */
interface Appearance {
  name: string
  stage: string
  acc: string[]
  gold: boolean
  form: string | null
}

/** A pet as the shared arena rules know it. */
interface OnlinePetState extends PlainMap {
  species: string
  klv: number
  appearance: Appearance
}

export type Selection = 'chosen' | 'versus' | 'coop'

/** What is asked for with every match; the pet is frozen as it is now. */
export interface MatchOptions {
  mode: string
  ranked: boolean
  players: number
  variant: number
  selection: Selection
  difficulty: ModeId
  ruleVersion: string
  local: {
    protocol: 'local-save-04-v1'
    profileId: string
    lineId: string
    petId: string
    pet: OnlinePetState | Pick<OnlinePetState, 'species' | 'appearance'>
  }
}

/** What the server says of this player, with the pets of this phone. */
export interface OnlineProgress extends PlainMap {
  activeMatchId?: unknown
  pets: { id: string; profilePetId: string; state: OnlinePetState }[]
}

/** Paths of a save on the server that isn't used any more. */
const LEGACY = /^\/v1\/online\/(care|original-state|progress|import|save)(\/|$)/

/** These show a pet so small that a baby looks best. */
const BABY_GAMES = ['petpong', 'cards', 'bombengarten', 'pfotenflitz']

export function importState(pet: unknown): OnlinePetState {
  if (!isPlainMap(pet)) throw new OnlineFailure('PET_REQUIRED')
  const { species, klv, kxp, tal, bond, bondLvl, name, stage, acc, gold, form } = pet
  return {
    ...ArenaRules011.normalizeLegacyPet({ species, klv, kxp, tal, bond, bondLvl }),
    appearance: {
      name: String(name ?? species),
      stage: String(stage ?? 'adult'),
      acc: Array.isArray(acc) ? [...acc] : [],
      gold: Boolean(gold),
      form: typeof form === 'string' ? form : null,
    },
  }
}

/** Stands in where a game is played without one's own pet, and there is none. */
const nobody = (mode: string) => ({
  id: '__petless__',
  species: 'mopsi',
  stage: BABY_GAMES.includes(mode) ? 'baby' : 'kid',
  name: '?',
})

function refuseUnfit(pet: PetRecord, mode: string): void {
  if (isAwayFor(pet, mode)) throw new OnlineFailure('PET_AWAY')
  if (pet.sleeping) throw new OnlineFailure('PET_SLEEPING')
  if (pet.ene <= ENERGY.CRITICAL) throw new OnlineFailure('PET_NEEDS_REST')
  if (isIll(pet)) throw new OnlineFailure('PET_ILL')
}

/** What this phone brings into a match: its stored pets, as they are when the match is asked for. */
export class Progress {
  readonly #identity: Identity
  value: OnlineProgress | undefined

  constructor(identity: Identity) {
    this.#identity = identity
    identity.on(({ type }) => {
      if (type === 'invalidated') this.value = undefined
    })
  }

  /** Asks the server in the name of one profile, and takes no answer for another. */
  async bound(method: string, path: string, body?: object): Promise<PlainMap> {
    if (LEGACY.test(path)) throw new OnlineFailure('LEGACY_SAVE_DISABLED')
    this.#identity.start()
    const { context } = this.#identity
    const answer = await this.#identity.request(method, path, body)
    if (!this.#identity.isCurrent(context)) throw new OnlineFailure('PROFILE_CHANGED')
    return answer
  }

  /** The stored state of the profile that is online. */
  #stored(): { profileId: string; state: GameState } {
    const record = saveStore.readRecord()
    if (!record.ok || record.raw === null) throw new OnlineFailure('PROFILE_CHANGED')
    const { profileId, epoch, raw } = record
    if (!this.#identity.isCurrent({ id: profileId, epoch })) throw new OnlineFailure('PROFILE_CHANGED')
    return { profileId, state: JSON.parse(raw) }
  }

  async read(): Promise<OnlineProgress> {
    const status = await this.bound('GET', '/v1/local04/status')
    const pets = (this.#stored().state.pets ?? []).map(pet => ({
      id: pet.id,
      profilePetId: pet.id,
      state: importState(pet),
    }))
    this.value = { ...status, local: true, pets }
    return this.value
  }

  /** What to ask for with a match; `localPet` and `petId` name the pet, else it is the active one. */
  options(
    mode: string,
    ranked: boolean,
    players: number,
    variant: number,
    localPet?: PetRecord | null,
    petId?: string | null,
    selection: Selection = 'chosen',
  ): MatchOptions {
    if (save() === false) throw new OnlineFailure('LOCAL_WRITE_FAILED')
    const { profileId, state } = this.#stored()
    const pets = state.pets ?? []
    const wanted = petId ?? localPet?.id ?? pets[isCount(state.activeIdx) ? state.activeIdx : 0]?.id
    const own = pets.find(({ id }) => id === wanted)
    const petBound = isPetBound(mode)
    if (!own && (petBound || mode === 'arena')) throw new OnlineFailure('PET_REQUIRED')
    if (own && petBound && selection === 'chosen') refuseUnfit(own, mode)
    const chosen = own ?? nobody(mode)
    const frozen = importState(chosen)
    const { species, appearance } = frozen
    return {
      mode,
      ranked,
      players,
      variant: ranked ? 0 : variant,
      selection,
      difficulty: state.mode,
      ruleVersion: RULE_VERSION,
      local: {
        protocol: 'local-save-04-v1',
        profileId,
        lineId: String(lineOf(state)),
        petId: chosen.id,
        pet: mode === 'arena' ? frozen : { species, appearance },
      },
    }
  }
}

const isPetBound = (mode: string): boolean => own(GAMES, mode)?.petBound === true

const lineOf = ({ _localSave04 }: GameState & { _localSave04?: { lineId?: unknown } }) =>
  _localSave04?.lineId ?? ''

export const PetOnlineProgress = new Progress(PetOnlineIdentity)

export const published = { PetOnlineProgress, PetOnlineProgressClass: Progress }
