/*
 * Does what a thing is for when the player uses it: costumes are put on or off, toys played with,
 * decorations explained, backgrounds travelled to. The thing's category picks the handler from
 * USES, and a category without one does nothing. Costumes and toys change the active pet and mark
 * the state for saving; a toy then has to rest for five minutes.
 */
import { REGN } from '../art/accessories/catalogue'
import { ic } from '../art/icons/interface'
import { sfx } from '../audio/sound'
import { floatOverPet } from '../care/home/actions'
import { addBond } from '../care/rules/purse'
import { $ } from '../core/dom'
import { clamp, own } from '../core/numbers'
import { type Pair, tx } from '../core/texts'
import { MIN, now } from '../core/time'
import { festEvent } from '../garden/festivals'
import { open as chooseGarden } from '../garden/world-gardens'
import { homeRefresh } from '../shell/home-refresh'
import { confetti } from '../shell/particles'
import { show } from '../shell/screens'
import { setTransient, squish } from '../shell/speech-bubble'
import { toast } from '../shell/toasts'
import { activePet } from '../state/game-state'
import type { PetRecord } from '../state/records'
import { during, markDirty } from '../state/save'
import type { WorldId } from '../world/model/catalogue'
import { travelTo } from '../world/travel'
import { ITEMS } from './items'
import { isTooSmallFor, regionOf, wear } from './outfits'
import { TRIP_BG } from './retired-backgrounds'
import { playWithToy } from './toy-play'

const TEXTS = {
  teen: { de: 'Kostüme passen erst ab Teenager.', en: 'Costumes fit from teen stage.' },
  skin: {
    de: 'Der Voll-Skin braucht die ganze Figur. Rest abgelegt.',
    en: 'The full skin needs the whole body, rest removed.',
  },
  build: {
    de: 'Liegt im Deko-Lager. Stelle es draußen im Baumodus auf.',
    en: 'It is in decor storage. Place it outdoors in build mode.',
  },
  joy: { de: 'Freude', en: 'Joy' },
  clean: { de: 'Sauberkeit', en: 'Cleanliness' },
} satisfies Record<string, Pair>

const minutesLeft = (m: number) => tx({ de: `${m} min übrig`, en: `${m} min left` })
const madeWay = (a: string, r: string) =>
  tx({ de: `${a} abgelegt, beide wollen: ${r}`, en: `${a} removed, both want: ${r}` })

/** Until when a toy is tired of being played with. */
const toyCd: Record<string, number> = {}

export const wears = (id: string) => Boolean(activePet()?.acc.includes(id))

function dress(id: string): void {
  const pet = activePet()
  if (!pet) return
  festEvent('kost')
  // Size matters just for putting on, so a costume already worn can still be taken off.
  if (isTooSmallFor(id, pet) && !wears(id)) {
    toast(tx(TEXTS.teen), 'egg')
    return
  }
  // What comes back is taken as the pieces that had to make way. The toast names the first of
  // them, or shows the skin text if the new piece belongs to the region voll.
  const gone = wear(pet, id)
  const place = regionOf(id)
  if (gone.length) {
    const first = own(ITEMS, gone[0])
    toast(place === 'voll' || !first ? tx(TEXTS.skin) : madeWay(tx(first.name), tx(REGN[place])), 'shirt')
  }
  markDirty()
  // Whether it is worn afterwards tells putting on from taking off, since wear does both.
  if (wears(id)) {
    sfx('sparkle')
    confetti(20)
  } else sfx('click')
  homeRefresh(true)
}

function play(id: string): void {
  const pet = activePet()
  const { joy = 15, d, name } = ITEMS[id]
  // The blanket just shows its text, before rest or pet are looked at.
  if (id === 'blanket') {
    toast(tx(d ?? name), 'egg')
    return
  }
  // A toy not used yet counts as rested. The wait is rounded up, so 61 seconds show as 2 minutes
  // and a short remainder never as 0.
  const left = (toyCd[id] ?? 0) - now()
  if (left > 0) {
    toast(minutesLeft(Math.ceil(left / MIN)), 'joy')
    return
  }
  if (!pet) return
  during({ action: 'toy-use', item: id }, () => enjoy(id, pet, joy))
}

function enjoy(id: string, pet: PetRecord, joy: number): void {
  // Kept in memory alone, so the rest periods are gone after a reload.
  toyCd[id] = now() + 5 * MIN
  // Joy stays within 0 and 100: a pet at 95 that gains 15 ends at 100.
  pet.joy = clamp(pet.joy + joy, 0, 100)
  const brushed = id === 'brush'
  if (brushed) pet.cle = clamp(pet.cle + 6, 0, 100)
  addBond(pet, 2)
  markDirty()
  sfx(brushed ? 'purr' : 'giggle')
  toast(`+${joy} ${tx(TEXTS.joy)}${brushed ? ` · +6 ${tx(TEXTS.clean)}` : ''}`, 'joy')
  show('home')
  setTransient(brushed ? 'happy' : 'excited', 1400)
  squish()
  playWithToy(id)
  floatOverPet([ic('joy'), ic('fxsparkle')], 3, 140, 20, 60, 30)
}

/** A decoration waits in storage, a garden is chosen among the others. */
function place(id: string): void {
  if (ITEMS[id].gardenId) chooseGarden()
  else toast(tx(TEXTS.build), 'sprout')
}

function moveTo(id: string): void {
  show('home')
  // This id isn't travelled to: it presses the button #expbtn, as if the player had.
  if (id === TRIP_BG) {
    $('#expbtn')!.click()
    return
  }
  sfx('sparkle')
  travelTo(id as WorldId)
}

const USES: Partial<Record<(typeof ITEMS)[string]['cat'], (id: string) => void>> = {
  acc: dress,
  toys: play,
  bg: moveTo,
  deco: place,
}

/** Does with a thing that is owned what one has it for. */
export const use = (id: string): void => USES[ITEMS[id].cat]?.(id)
