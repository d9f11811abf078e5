/*
 * Keeps one guest pet at a time on the home screen, from its arrival to its way back. The guest
 * lives in S.visit: startVisit puts it there, saves and draws it, and each drawing first sends
 * home a guest whose time is up. Three variables beside the state remember what the element shows,
 * whether the guest still has to hop in, and whether one is hopping out. Wild guests come by
 * chance after a trip or a long absence, through the hooks that install sets up.
 */
import { ic } from '../art/icons/interface'
import { litForMirror } from '../art/pet/mirror'
import { petSVG } from '../art/pet/pet'
import { SPECIES } from '../art/species'
import { speechLines } from '../art/species-lines'
import { sfx } from '../audio/sound'
import { voice } from '../audio/voices'
import { PetIndex } from '../care/rules/pet-index'
import { addCoins } from '../care/rules/purse'
import {
  type Guest,
  normalizeVisitState,
  receive,
  VISIT_CLEAN_PENDING,
  visitStateShapeOk,
  wildVisitPool,
} from '../care/rules/visit'
import { $, DEBUG, esc, h } from '../core/dom'
import { wantsLessMotion } from '../core/motion'
import { draw, pick, ri } from '../core/random'
import { LANG, type Pair, tx } from '../core/texts'
import { fmtDur, HOUR, now } from '../core/time'
import { diary } from '../garden/diary'
import { tripEnded } from '../garden/expedition-dialog'
import { homeDrawn } from '../shell/home-refresh'
import { confetti, floaty } from '../shell/particles'
import { playerText } from '../shell/player-text'
import { cameBack, eachSecond } from '../shell/start'
import { toast } from '../shell/toasts'
import { scr } from '../shell/ui'
import { S } from '../state/game-state'
import { whenFree } from '../state/playing'
import type { Visit } from '../state/records'
import { during, markDirty, save } from '../state/save'
import './visitors.css'

const TEXTS = {
  friend: { de: 'Besuch', en: 'Visitor' },
  wild: { de: 'Wilder Besuch', en: 'Wild visitor' },
} satisfies Record<Visit['type'], Pair>

const arrived = (n: string) => tx({ de: `${n} ist zu Besuch gekommen!`, en: `${n} came to visit!` })
const gone = (n: string) => tx({ de: `${n} ist wieder nach Hause gehoppelt.`, en: `${n} hopped back home.` })
const remaining = (time: string) => tx({ de: `Noch ${time}`, en: `Leaves in ${time}` })
const leftCoins = (s: string, c: number) =>
  tx({
    de: `Über Nacht war ein wildes ${s} da und hat ${c} Münzen dagelassen!`,
    en: `A wild ${s} stopped by overnight and left ${c} coins!`,
  })

const LONG_AWAY = 4 * HOUR
const AFTER_TRIP = 0.3
const AFTER_ABSENCE = 0.5

const speciesName = (species: string) => tx(SPECIES[species].name)

/** Lets a guest in; a friend is greeted with a feast. */
export function startVisit(guest: Guest, friend: boolean): boolean {
  // When the guest isn't received, nothing is saved, drawn or announced, and the caller gets
  // false.
  if (!receive(S, guest, friend)) return false
  const { n } = S.visit!
  markDirty()
  PetIndex.sync()
  save()
  if (friend) {
    diary('visit', { n })
    sfx('fanfare')
    confetti(50)
  }
  toast(arrived(esc(n)), 'heart')
  arrives = true
  renderVisitor(true)
  return true
}

/**
 * The look that is in the element now, as a key; empty while nothing is drawn, which makes letGo
 * and clearVisitorDom return at once.
 */
let drawn = ''
/** Nobody has seen the guest come yet. */
let arrives = false
/**
 * Set while a guest hops out, so that further drawings don't start the way back anew.
 */
let leaving: Animation | null = null

/** A guest hops in from the side in four hops, or the same way back. */
function hopIn(element: HTMLElement, direction: PlaybackDirection = 'normal'): Animation {
  // Each hop gives two keyframes, on the ground and in the air: the first starts at 180% and peaks
  // at 158%, the last starts at 45% and peaks at 23%, before the guest lands at 0.
  const steps = [4, 3, 2, 1].flatMap(left => [
    { translate: `${left * 45}% 0`, easing: 'ease-out' },
    { translate: `${left * 45 - 22}% -16%`, easing: 'ease-in' },
  ])
  return element.animate([...steps, { translate: '0 0' }], { duration: 1500, direction, fill: 'backwards' })
}

/**
 * Takes the guest off the screen. It hops away only if it has really left, the home screen is
 * showing and motion is welcome; otherwise the element is emptied at once. A guest still in
 * S.visit gets here when another screen is open.
 */
function letGo(element: HTMLElement): void {
  if (leaving || !drawn) return
  if (S.visit || scr !== 'home' || wantsLessMotion()) {
    clearVisitorDom(element)
    return
  }
  element.classList.add('leaves')
  leaving = hopIn(element, 'reverse')
  leaving.onfinish = () => {
    leaving = null
    clearVisitorDom(element)
  }
}

function clearVisitorDom(element: HTMLElement): void {
  if (!drawn) return
  drawn = ''
  element.replaceChildren()
  element.onpointerdown = null
  element.removeAttribute('data-visit-type')
  element.removeAttribute('aria-label')
}

/** Sends home whose time is up; true when nobody is there to be seen. */
function cleanupVisitorState(showGone: boolean): boolean {
  // The guest is kept in a variable because the goodbye needs its name after S.visit has been
  // emptied.
  const { visit: before } = S
  // Deleting the mark also tells whether it was there, so a visit dropped earlier is saved as gone
  // one time and not at each drawing.
  const leftUnseen = VISIT_CLEAN_PENDING.delete(S)
  const isOver = visitStateShapeOk(before) && before.until <= now()
  const visit = normalizeVisitState(before)
  if (leftUnseen || (before && !visit)) {
    S.visit = null
    markDirty()
    save()
    if (isOver && showGone && scr === 'home')
      toast(gone(esc(before.n.trim() || speciesName(before.sp))), 'paw')
  }
  // A guest may well be there and the answer still true, when the player is on another screen.
  return !visit || scr !== 'home'
}

/** The guest's words stand over the guest, not over the own pet. */
function say(element: HTMLElement, line: string): void {
  // Older words make way first, so two lines never stand over the guest together. The timer holds
  // its own words and can't remove newer ones.
  element.querySelector('q')?.remove()
  const words = h('q')
  words.textContent = playerText(line)
  element.append(words)
  setTimeout(() => words.remove(), 2200)
}

function greet({ sp }: Visit, element: HTMLElement): void {
  const { left, width, top } = element.getBoundingClientRect()
  voice(sp, 'happy')
  const lines = speechLines(sp, LANG)
  if (lines.length) say(element, pick(lines))
  floaty(ic('fxheartbang'), left + width / 2, top + 10)
}

function renderVisitor(force = false): void {
  const element = $('#visitorwrap')
  if (!element) return
  if (cleanupVisitorState(true)) {
    letGo(element)
    return
  }
  // A new guest can arrive while the last one hops away. Cancelling keeps onfinish from running,
  // which would empty the element under the new guest.
  leaving?.cancel()
  leaving = null
  element.classList.remove('leaves')
  const visit = S.visit!
  const { type, sp, st, f, g, a, until } = visit
  const words = [tx(TEXTS[type]), remaining(fmtDur(Math.max(0, until - now())))]
  // The look alone decides about a new picture: a plain kid of flauschi without clothes gives
  // “flauschi|kid||0|”. Name and time are not in it, so startVisit forces the drawing for a guest
  // that looks like the one before.
  const key = [sp, st, f ?? '', Number(g), a.join()].join('|')
  // While the look stays the same, the picture and any words over it are left alone, and just the
  // texts below are renewed.
  if (force || key !== drawn) {
    drawn = key
    const pet = petSVG({ species: sp, stage: st, form: f, gold: g, acc: a, emotion: 'happy', uid: 'vis' })
    // It looks at the pet, as in a mirror
    element.innerHTML = `${litForMirror(pet)}<p><b></b><small></small></p>`
    element.onpointerdown = () => greet(visit, element)
    if (arrives && !wantsLessMotion()) hopIn(element)
    arrives = false
  }
  element.dataset.visitType = type
  element.setAttribute('aria-label', words.join(' · '))
  element.querySelector('p b')!.textContent = words[0]
  element.querySelector('p small')!.textContent = words[1]
}

/** Somebody comes out of the wild; answers who, unless a guest is there already. */
function spawnWildVisit(): string | undefined {
  const pool = wildVisitPool(S)
  if (S.visit || !pool.length) return
  const sp = pick(pool)
  startVisit({ sp }, false)
  diary('wild', { s: speciesName(sp) })
  return sp
}

function overnight(lastSeen: number): void {
  // Exactly four hours away is not yet enough. The draw comes last, so it is made only when a
  // guest could come at all.
  if (!lastSeen || now() - lastSeen <= LONG_AWAY || S.visit || draw() >= AFTER_ABSENCE) return
  whenFree('wild-return', () =>
    during({ action: 'wild-return', since: lastSeen }, () => {
      // This may run later than the check above, so a guest can have come meanwhile; then there
      // are no coins either.
      const sp = spawnWildVisit()
      if (!sp) return
      const coins = ri(8, 20)
      addCoins(coins)
      save()
      // The coins are added and saved before this, so leaving the game within the 1.5 seconds
      // costs the player the message but not the coins.
      setTimeout(() => toast(leftCoins(speciesName(sp), coins), 'coin'), 1500)
    }),
  )
}

export const published = {
  cleanupVisitorState,
  renderVisitor,
  spawnWildVisit,
  startVisit,
  ...(DEBUG && { PETDBG: { wild: spawnWildVisit } }),
}

export function install(): void {
  homeDrawn.on(renderVisitor)
  // Whose time is up while the player is elsewhere goes quietly, and makes room for others
  eachSecond.on(() => {
    // Away from home the cleanup says no goodbye, and letGo empties the element without a hop.
    if (scr !== 'home' && S.visit && S.visit.until <= now()) renderVisitor()
  })
  tripEnded.on(() => {
    if (draw() < AFTER_TRIP) spawnWildVisit()
  })
  cameBack.on(overnight)
}
