import { poopSVG } from '../art/droppings'
import { eggSVG } from '../art/eggs'
import { ic } from '../art/icons/interface'
import { PetArt } from '../art/painted/pictures'
import { petSVG } from '../art/pet/pet'
import { looksOf } from '../care/rules/looks'
import { itemIcon } from '../economy/item-icon'
import { activePet } from '../state/game-state'
import { holdingStill } from './more-parts'

/** A picture of the guide: an interface icon by its name, or what draws it. */
export type Picture = string | (() => string)

let serial = 0

export const pet =
  (species: string, emotion = 'happy', stage = 'kid') =>
  () =>
    holdingStill(petSVG({ species, stage, emotion, uid: `guide${serial++}` }))

/** The player's own pet, as it plays. */
export const ownPet = () => {
  const active = activePet()
  const looks = active ? looksOf(active) : { species: 'mopsi', stage: 'kid' }
  return holdingStill(petSVG({ ...looks, emotion: 'excited', uid: `guide${serial++}` }))
}

export const egg =
  (type: string, crack = 0) =>
  () =>
    eggSVG(type, crack, `guide${serial++}`)

export const thing = (id: string) => () => itemIcon(id, 40)

export const dropping = () => poopSVG({})

/** A painted prop, as it stands in the game. */
export const prop = (id: string, frame?: number) => () =>
  `<svg viewBox="0 0 64 64">${PetArt.svg(id, 0, 0, 64, 64, { frame })}</svg>`

/** Figures in one of the game's painted places. */
export const scene =
  (place: string, ...figures: Picture[]) =>
  () =>
    `<span class="place" style="background-image:url('${PetArt.url(place)}')">${figures.map(draw).join('')}</span>`

export const draw = (picture: Picture): string => (typeof picture === 'string' ? ic(picture) : picture())
