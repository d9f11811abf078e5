import { petSVG } from '../art/pet/pet'
import { looksOf } from '../care/rules/looks'
import { S } from '../state/game-state'
import type { PetRecord } from '../state/records'
import { dialogPicture } from './postcard'

/** The pet that a dialog is about, on its own land. */
export const dialogPet = (pet: PetRecord, emotion = 'happy'): string =>
  dialogPicture(petSVG({ ...looksOf(pet), emotion, uid: 'asked' }), `background-${S.bg}`)
