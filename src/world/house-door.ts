import { $$ } from '../core/dom'
import { slot } from '../core/seams'
import { homeRefresh } from '../shell/home-refresh'
import { goToArea } from './areas'
import { DOOR_STATES } from './model/catalogue'
import { curA, curW, type DoorState, doorState } from './model/world-state'
import { layerPainted } from './scene/layer-painting'

/** Leads the pet through the front door; `false` refuses. */
export interface HouseFlow {
  enter?(request: object): unknown
  exit?(request: object): unknown
}

/** Who leads the pet through the door. Until someone does, the picture changes at once. */
export const houseFlow = slot((): HouseFlow | null => null)

const lower = (word: unknown) => String(word).toLowerCase()
const isDoorState = (state: unknown) => DOOR_STATES.some(known => known === lower(state))

/** Swings the door where it is drawn; nothing is painted anew for it. */
export function swingDoor(to: DoorState): DoorState {
  const state = doorState(to)
  for (const door of $$<SVGElement>('#stage :is(.w6haus, .w6inside-door)')) {
    door.classList.remove(...DOOR_STATES.map(other => `w6door-${other}`))
    door.classList.add(`w6door-${state}`)
    door.dataset.doorState = state
  }
  return state
}

/** Marks both sides of the door, and lets a finger on the inner one lead out. */
function bindHouseHits(): void {
  const state = doorState()
  for (const house of $$<SVGGElement>('#stage .w6haus')) {
    Object.assign(house.dataset, { houseEnter: 'true', doorState: state })
  }
  for (const door of $$<SVGGElement>('#stage .w6inside-door')) {
    Object.assign(door.dataset, { houseExit: 'true', doorState: state })
    if (door.dataset.houseAdapterBound) continue
    door.dataset.houseAdapterBound = 'true'
    door.addEventListener('click', event => {
      event.preventDefault()
      event.stopPropagation()
      requestHouse('out')
    })
    const { x, y, width, height } = door.getBBox()
    const hit = document.createElementNS(door.namespaceURI!, 'rect')
    const box = { x, y, width: Math.max(1, width), height: Math.max(1, height), 'pointer-events': 'all' }
    for (const [name, value] of Object.entries({ ...box, class: 'w6hit', fill: 'transparent' }))
      hit.setAttribute(name, String(value))
    door.append(hit)
  }
}

function switchArea(area: unknown): string | false {
  const next = lower(area)
  if (next !== 'hof' && next !== 'innen') return false
  if (curA() === next) bindHouseHits()
  else goToArea(next)
  return curA()
}

function setDoorState(state: unknown): string | false {
  if (!isDoorState(state)) return false
  bindHouseHits()
  return swingDoor(lower(state) as DoorState)
}

const snapshot = () => ({
  world: curW(),
  area: curA(),
  doorState: doorState(),
  enterHits: $$('[data-house-enter]').length,
  exitHits: $$('[data-house-exit]').length,
  flow: houseFlow() !== null,
  canEnter: Boolean(houseFlow()?.enter),
  canExit: Boolean(houseFlow()?.exit),
  states: [...DOOR_STATES],
})

/** Asks to go in or out. Whoever leads the pet decides; a refusal stays one. */
export function requestHouse(direction: string): unknown {
  const out = direction === 'out' || direction === 'exit' || curA() === 'innen'
  const flow = houseFlow()
  const request = { source: 'world', adapter: houseAdapter }
  if (out ? flow?.exit : flow?.enter) return out ? flow!.exit!(request) : flow!.enter!(request)
  return switchArea(out ? 'hof' : 'innen')
}

/** What whoever leads the pet through the door may do to door and picture. */
export const houseAdapter = Object.freeze({
  states: DOOR_STATES,
  isDoorState,
  getDoorState: () => doorState(),
  setDoorState,
  redraw() {
    homeRefresh(true)
    bindHouseHits()
    return snapshot()
  },
  switchArea,
  requestEnter: () => requestHouse('in'),
  requestExit: () => requestHouse('out'),
  tap: requestHouse,
  bindHits: bindHouseHits,
  snapshot,
})

export function install(): void {
  layerPainted.on(bindHouseHits)
}
