import { ic } from '../../art/icons/interface'
import { petSVG } from '../../art/pet/pet'
import { SPECIES } from '../../art/species'
import { Nutrition } from '../../care/rules/nutrition'
import { clamp } from '../../core/numbers'
import { t, tx } from '../../core/texts'
import type { Loot } from '../../economy/awards/eggs-depths'
import type { Emotion } from '../../shell/moment'
import { activePet } from '../../state/game-state'
import type { DepthFighter, DepthRoom, DepthRun } from './depth-run'
import { MATS } from './dungeons'
import { ELICON, type ElementId } from './kernel'

// What several pages of the depths show.

export const speciesName = (species: string) => tx(SPECIES[species].name)

export const levelText = (level: number) => tx({ de: `Stufe ${level}`, en: `Level ${level}` })

export const elementMark = (el: ElementId) =>
  `<span class="tf-el ${el}">${ic(ELICON[el])}${t(`el_${el}`)}</span>`

export const findIcons = (finds: readonly string[]) =>
  finds.map(id => `<i title="${tx(MATS[id].name)}">${ic(MATS[id].icon)}</i>`).join('')

export const lootText = ({ coins, kxp }: Pick<Loot, 'coins' | 'kxp'>, more = '') =>
  tx({ de: `Beute: ${coins} Münzen · ${kxp} EP${more}`, en: `Loot: ${coins} coins · ${kxp} XP${more}` })

/** Drawing ids of the own pet and of whoever it meets. */
export const [ME, FOE] = ['tfm', 'tff']

export function ownFigure(emotion: Emotion): string {
  const pet = activePet()
  if (!pet) return ''
  const { species, stage, form, acc, gold } = pet
  return petSVG({
    species,
    stage,
    form,
    acc,
    gold,
    emotion,
    weightState: Nutrition.weightState(pet),
    uid: ME,
  })
}

/** Whoever lives down there frowns at strangers, until it has had enough. */
export const wildFigure = (species: string, sad = false) =>
  petSVG({ species, stage: 'adult', ...(sad ? { emotion: 'sad' } : { form: 'grumpy' }), uid: FOE })

/** How much of its health a fighter has left, and how that looks. */
export function healthOf({ hp, max }: DepthFighter): { share: number; look: string } {
  const share = clamp(hp / max, 0, 1)
  return { share, look: share < 0.25 ? 'low' : share < 0.55 ? 'half' : '' }
}

/** The own pet as it stands before the next room. */
export function guest({ me }: DepthRun, emotion: Emotion): string {
  const { share, look } = healthOf(me)
  return `<div class="tf-guest">${ownFigure(emotion)}<div class="tf-hp" role="img" aria-label="${me.hp}/${me.max}"><i class="${look}" style="transform:scaleX(${share.toFixed(3)})"></i></div></div>`
}

const ROOM_ICONS = { kampf: 'swords', boss: 'crown', event: 'help' }

export const roomIcon = ({ t: type }: DepthRoom) => ic(ROOM_ICONS[type])

/** The five rooms of the way: what lies behind, where the pet is, and what is still to come. */
export function way({ rooms, at }: DepthRun): string {
  const station = (room: DepthRoom, i: number) => {
    const state = i < at ? 'done' : i === at ? 'here' : ''
    return `<li class="${state} ${room.t}">${i < at ? ic('check') : roomIcon(room)}</li>`
  }
  const where = tx({ de: `Raum ${at + 1} von 5`, en: `Room ${at + 1} of 5` })
  return `<ol class="tf-way" aria-label="${where}">${rooms.map(station).join('')}</ol>`
}
