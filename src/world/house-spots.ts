import { ic } from '../art/icons/interface'
import { sfx } from '../audio/sound'
import { openDock } from '../care/home/dock'
import { bindPetTouch } from '../care/home/gestures'
import { addBond } from '../care/rules/purse'
import { expPetAway } from '../care/rules/trip'
import { $, $$, h } from '../core/dom'
import { wantsLessMotion } from '../core/motion'
import { own } from '../core/numbers'
import { draw } from '../core/random'
import { slot } from '../core/seams'
import { type Pair, tx } from '../core/texts'
import { homeDrawn } from '../shell/home-refresh'
import { floaty } from '../shell/particles'
import { eachSecond } from '../shell/start'
import { scr } from '../shell/ui'
import { counts } from '../state/fields'
import { activePet } from '../state/game-state'
import type { PetRecord } from '../state/records'
import { markDirty } from '../state/save'
import { isAway } from './away'
import { requestHouse } from './house-door'
import type { Point } from './model/geometry'
import { curA, housePets } from './model/world-state'
import { moveTo } from './roaming'
import { activePetInBed } from './scene/interior-scene'
import { type RoomLayout, roomLayout } from './scene/room-layout'
import './house-spots.css'

declare module '../state/records' {
  interface PetRecord {
    /** How often it was led to each spot of its house, and the one it likes best. */
    houseUses?: Record<string, number>
    favoriteSpot?: string
    houseFavorite?: string
    houseFavoriteRewarded?: boolean
  }
}

interface Spot {
  name: Pair
  /** Where the pet goes to be there. */
  at: (room: RoomLayout) => Point
}

const SPOTS: Readonly<Record<string, Spot>> = {
  sofa: { name: { de: 'Sofa', en: 'Sofa' }, at: ({ anchors }) => anchors.sofa },
  basket: { name: { de: 'Spielzeugkorb', en: 'Toy basket' }, at: ({ anchors }) => anchors.spielzeugkorb },
  window: {
    name: { de: 'Fenster', en: 'Window' },
    at: ({ window, floor }) => ({ x: window.x + window.w / 2, y: floor + 24 }),
  },
  memory: {
    name: { de: 'Erinnerungsbild', en: 'Memory picture' },
    at: ({ anchors, floor }) => ({ x: anchors.erinnerung.x, y: floor + 34 }),
  },
}

/** So often a spot must be used to become the favourite. */
const FAVOURITE = 3

function count(pet: PetRecord, spot: string): void {
  const uses = counts(pet.houseUses)
  pet.houseUses = { ...uses, [spot]: (own(uses, spot) ?? 0) + 1 }
  if (pet.houseUses[spot] >= FAVOURITE) {
    Object.assign(pet, { favoriteSpot: spot, houseFavorite: spot })
    if (!pet.houseFavoriteRewarded) {
      pet.houseFavoriteRewarded = true
      addBond(pet, 1)
    }
  }
  markDirty()
}

/** The spot that was chosen last. */
export let chosen = ''

/** Sends the pet to a spot of its house. */
function useAction(action: string, element?: Element): string | false {
  const pet = activePet()
  const spot = own(SPOTS, action)
  if (!pet || !spot || curA() !== 'innen') return false
  if (!pet.sleeping) moveTo(spot.at(roomLayout()), wantsLessMotion() ? 80 : 420, 'house')
  chosen = action
  $('#stage')!.dataset.housePetAction = action
  for (const other of $$<SVGElement>('#bgart [data-house-action]'))
    other.dataset.active = String(other === element)
  count(pet, action)
  sfx('pop')
  return action
}

/** Every pet of the house has its bed, and who sleeps does so there. */
export function syncBeds(): { petId: string; bedId: string; sleeping: boolean }[] {
  return housePets().map(pet => {
    const bedId = pet.bedId || pet.houseBed || `bed-${pet.id}`
    const room = pet.sleeping ? 'innen' : pet.room
    if (pet.bedId !== bedId || pet.houseBed !== bedId || pet.room !== room) {
      Object.assign(pet, { bedId, houseBed: bedId, room })
      markDirty()
    }
    return { petId: pet.id, bedId, sleeping: Boolean(pet.sleeping) }
  })
}

/** Whether the pet is being led to or from its bed, and is seen beside it. */
export const leavesBed = slot(() => false)

/** A pet that lies in its bed or is on a trip is not seen anywhere else. */
function syncPetVisibility(): boolean {
  const pet = activePet()
  // In the place of a pet on a trip stands a postcard from there
  const gone = pet && isAway(pet) && !expPetAway(pet)
  const hidden = Boolean(gone || (pet?.sleeping && !expPetAway(pet) && !leavesBed()))
  for (const id of ['#petwrap', '#shadowette']) $(id)!.style.visibility = hidden ? 'hidden' : ''
  if (hidden) $('#bubble')?.classList.remove('on')
  return !hidden
}

const FINGER = 44
const SMALLEST = 12

/** A button of at least a fingertip over something that is drawn in the room; without it the button goes. */
function cover(id: string, drawn: Element | null | undefined, label: string): HTMLElement | null {
  const stage = $('#stage')!
  const box = drawn?.getBoundingClientRect()
  let button = document.getElementById(id)
  if (!box || Math.min(box.width, box.height) < SMALLEST) {
    button?.remove()
    return null
  }
  if (!button) {
    button = h('button', { type: 'button', id, cls: 'house-hit' })
    stage.prepend(button)
  }
  const around = stage.getBoundingClientRect()
  const [w, high] = [Math.max(FINGER, box.width), Math.max(FINGER, box.height)]
  const place = {
    left: `${Math.round(box.x + box.width / 2 - w / 2 - around.x)}px`,
    top: `${Math.round(box.y + box.height / 2 - high / 2 - around.y)}px`,
    width: `${Math.round(w)}px`,
    height: `${Math.round(high)}px`,
  }
  for (const [name, value] of Object.entries(place))
    if (button.style.getPropertyValue(name) !== value) button.style.setProperty(name, value)
  if (button.getAttribute('aria-label') !== label) button.setAttribute('aria-label', label)
  return button
}

const LEAVE = { de: 'Haus verlassen', en: 'Leave house' }
const sleeps = (name: string): Pair => ({ de: `${name} schläft`, en: `Sleeping ${name}` })

/** The care buttons open above the bed of who is cared for. */
function keepInSight(bed: Element | null): void {
  const { style } = $('#dock')!
  const lift = bed ? `${Math.round(innerHeight - bed.getBoundingClientRect().top + 10)}px` : ''
  if (style.getPropertyValue('--above-bed') !== lift) style.setProperty('--above-bed', lift)
}

function bindBed(pet: PetRecord | null): void {
  const bed =
    pet?.sleeping &&
    !expPetAway(pet) &&
    $$<SVGElement>('#bgart .w6bed').find(({ dataset }) => dataset.ownerId === pet.id)
  keepInSight(bed || null)
  const sleeper = bed && (bed.querySelector('[data-bed-occupant]') ?? bed)
  const button = cover('house-sleep-hit', sleeper || null, tx(sleeps(pet?.name ?? '')))
  if (!button || button.onclick) return
  bindPetTouch(button)
  // A key sends a click without a finger
  button.onclick = ({ detail }) => {
    if (!detail && openDock()) $('#dock button')?.focus({ preventScroll: true })
  }
}

/** The furniture is reached by key as well. */
function nameSpots(): void {
  for (const spot of $$<SVGElement>('#bgart [data-house-action]:not([tabindex])')) {
    const known = own(SPOTS, spot.dataset.houseAction)
    if (!known) continue
    for (const [name, value] of Object.entries({
      tabindex: '0',
      role: 'button',
      'aria-label': tx(known.name),
    }))
      spot.setAttribute(name, value)
  }
}

/** The pet or its bed, while the keys are there. */
let keysAt: HTMLElement | null = null

/** The keys go to bed with the pet, and get up with it. */
function followPet(): void {
  if (!keysAt || (keysAt.isConnected && keysAt.style.visibility !== 'hidden')) return
  const pet = $('#petwrap')!
  const next = $('#house-sleep-hit') ?? (pet.style.visibility === 'hidden' ? null : pet)
  next?.focus({ preventScroll: true })
}

/** Brings everything that can be touched in the house to where it is drawn. */
export function bindHouse(): void {
  const at = document.activeElement as HTMLElement
  // While the pet is gone and its bed not yet there, the keys wait at the page or its screen
  if (!at.matches('body, #scr-home')) keysAt = at.matches('#petwrap, #house-sleep-hit') ? at : null
  const inside = curA() === 'innen'
  if (inside) nameSpots()
  bindBed(inside ? activePet() : null)
  const door = cover('house-exit-hit', inside ? $('#bgart .w6inside-door') : null, tx(LEAVE))
  if (door) door.onclick = () => void requestHouse('out')
  syncPetVisibility()
  followPet()
}

/** Now and then a sleeper is heard to sleep. */
function snore(): void {
  const bed = $('#house-sleep-hit')?.getBoundingClientRect()
  if (bed && scr === 'home' && !leavesBed() && draw() < 0.48)
    floaty(ic('fxzzz', 'fxic'), bed.left + 0.4 * bed.width, bed.top + 0.2 * bed.height)
}

function onSpot(event: Event): void {
  const spot = (event.target as Element).closest<SVGElement>('[data-house-action]')
  if (!spot || (event instanceof KeyboardEvent && event.key !== 'Enter' && event.key !== ' ')) return
  event.preventDefault()
  useAction(spot.dataset.houseAction!, spot)
}

const HouseFlow = {
  syncBeds,
  useAction,
  bind: bindHouse,
  get action() {
    return chosen
  },
  get petAction() {
    return chosen
  },
}

export const published = { House: HouseFlow, HouseFlow }

export function install(): void {
  activePetInBed.fill(() => Boolean(activePet()?.sleeping))
  homeDrawn.on(() => {
    syncBeds()
    bindHouse()
  })
  eachSecond.on(snore)
  $('#bgart')?.addEventListener('click', onSpot)
  $('#bgart')?.addEventListener('keydown', onSpot)
}
