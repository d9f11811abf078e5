import { numberOr } from '../../core/numbers'
import { event, slot } from '../../core/seams'
import { type Pair, tx } from '../../core/texts'
import type { PetRecord } from '../../state/records'

const SICK = {
  de: 'Ich fühle mich krank… Ich brauche Medizin und Ruhe.',
  en: 'I feel sick… I need medicine and rest.',
} satisfies Pair
const NAUSEOUS = {
  de: 'Mir ist übel… Ich brauche Medizin und Ruhe.',
  en: 'I feel nauseous… I need medicine and rest.',
} satisfies Pair

type Patient = Partial<Pick<PetRecord, 'sick' | 'nutrition'>> & { dead?: unknown }

export const nausea = (pet?: Patient | null): number =>
  Math.max(0, numberOr(Number(pet?.nutrition?.nauseaLevel), 0))

/** An ill pet rests: it takes part in nothing until it has had medicine. */
export const isIll = (pet?: Patient | null): boolean =>
  Boolean(pet && !pet.dead && (pet.sick || nausea(pet) > 0))

/** What an ill pet says. */
export const symptom = (pet?: Patient | null): string => tx(nausea(pet) > 0 ? NAUSEOUS : SICK)

/** A pet has fallen ill in the middle of something: who leads it there ends it, without a result. */
export const mustRest = event<(pet: PetRecord) => void>()

/** True when this pet has to rest, which it then says; ask before it is led into anything. The illness guard fills it. */
export const refuseIll = slot((pet: PetRecord | null): boolean => isIll(pet))
