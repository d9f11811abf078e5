import { PetArt, painting } from '../../art/painted/pictures'
import { depthsClosed } from '../../audio/sound'
import { inTheDepths } from '../../audio/surroundings'
import { resolvePendingForcedSleep } from '../../care/rules/energy'
import { isIll, refuseIll } from '../../care/rules/illness'
import { $, h } from '../../core/dom'
import { clamp } from '../../core/numbers'
import { now } from '../../core/time'
import type { VisitCode } from '../../multi/visit-codes'
import { cover, PLACES_BELOW, uncover } from '../../shell/cover'
import { homeRefresh } from '../../shell/home-refresh'
import { isUnderFinger, restAtFirst } from '../../shell/shy-answer'
import { topbar } from '../../shell/top-bar'
import { scr } from '../../shell/ui'
import { clearCross } from '../../state/difficulty'
import { activePet, S } from '../../state/game-state'
import { isHeld } from '../../state/playing'
import type { PetRecord } from '../../state/records'
import { markDirty, save } from '../../state/save'
import { restoreMainPet } from '../games'
import { drawHall } from '../hall'
import { complete, type DepthToken } from './depth-checkpoint'
import type { DepthRun } from './depth-run'
import { clear, depthOnScreen } from './effects'
import './depths.css'

/** The way down as long as the page lives; a save keeps only its loot. */
export const depths = {
  run: null as DepthRun | null,
  /** Who went, and when. */
  token: null as DepthToken | null,
  /** Fights go fast. */
  fast: false,
  /** A friend's pet that waits in the first room of the next run. */
  rival: null as VisitCode | null,
}

export const layer = () => $('#tiefen')
export const isOpen = () => layer()?.classList.contains('on') ?? false

const WALLS = 'ui-depths-scene'

/** The painted place of a dungeon; without one, where all ways down begin. */
export const placeOf = (dungeon?: string) => {
  const own = `depths-${dungeon}`
  return painting(PetArt.record(own) ? own : WALLS)
}

export function showLayer(): void {
  const page = layer() ?? h('main', { id: 'tiefen', tabindex: '-1' })
  if (!page.isConnected) $('#game')?.after(page)
  page.classList.add('on')
  document.body.classList.add('deep-open')
  cover('depths', PLACES_BELOW)
}

/** Shows a page of the depths, in the place of a dungeon. */
export function draw(markup: string, kind: string, dungeon?: string): HTMLElement {
  const page = layer()!
  page.dataset.page = kind
  page.style.setProperty('--place', placeOf(dungeon))
  page.innerHTML = markup
  page.scrollTop = 0
  const first = page.querySelector<HTMLElement>('[data-first]') ?? page
  first.focus({ preventScroll: true })
  // Whoever still taps a move doesn't leave a page that nobody has read
  if (first !== page && isUnderFinger(first)) restAtFirst(first)
  return page
}

/** Back home; whatever was under way has ended before. */
export function leave(): void {
  const page = layer()
  if (depths.run) clear(depths.run, 'depth-close')
  depths.run = null
  depths.token = null
  clearCross()
  if (!page || !isOpen()) return
  page.classList.remove('on')
  page.replaceChildren()
  document.body.classList.remove('deep-open')
  uncover('depths')
  resolvePendingForcedSleep()
  restoreMainPet()
  depthsClosed()
  homeRefresh(true)
  topbar()
  if (scr === 'games') drawHall()
}

/** The pet that is down there, or would go. */
export const explorer = (): PetRecord | null =>
  S.pets.find(pet => pet && pet.id === depths.token?.petId) ?? activePet()

/** A pet that has fallen ill takes no step further. */
export const isTooIll = (): boolean => isIll(explorer())

/** The way ends here for an ill pet, without loot. */
export function carryHome(): false {
  const pet = explorer()
  if (depths.run && depths.token) {
    complete(S, depths.token.runId, now())
    markDirty()
    save()
  }
  leave()
  refuseIll(pet)
  return false
}

/** The longest time that one look can count: a hidden page looks rarely, and its time doesn't count. */
const LONGEST_LOOK = 100

/** Does something after so much time on the screen, unless the run has ended by then; while the game is held, no time passes. */
export function wait(action: () => void, ms: number): void {
  const { run } = depths
  let left = ms
  let before = performance.now()
  const look = () => {
    if (!run || run !== depths.run) return
    const time = performance.now()
    if (!document.hidden && !isHeld()) left -= Math.min(time - before, LONGEST_LOOK)
    before = time
    if (left <= 0) action()
    else setTimeout(look, clamp(left, 8, 35))
  }
  setTimeout(look, clamp(left, 8, 35))
}

export function install(): void {
  inTheDepths.fill(isOpen)
  depthOnScreen.fill(() => (isOpen() ? depths.run : null))
}
