import { ic } from '../../art/icons/interface'
import { SPECIES_IDS } from '../../art/species'
import { sfx } from '../../audio/sound'
import { $, $$ } from '../../core/dom'
import { type Pair, tx } from '../../core/texts'
import { burst, floaty } from '../../shell/particles'
import { vib } from '../../shell/vibration'
import { gmode } from '../../state/difficulty'
import type { GameActions } from '../actions'
import { type PlushPose, plushPicture, preparePlush } from '../plush-pictures'
import { endRun, setScore } from '../result'
import { GAMEIMPL, type GameEngine, type GameRun } from '../run'
import { playMove, type Side } from '../sides'
import {
  type BoopParade,
  type BoopSlot,
  boopPoints,
  clockOf,
  newParade,
  playParade,
  pointsOf,
  scoreAfter,
} from './boop-rules'
import './boop-parade.css'

type Run = GameRun<BoopParade>
type Boop = GameActions['boop2']

export interface BoopGame extends GameEngine<BoopParade, Boop> {
  hit(run: GameRun<BoopParade>, index: number): boolean
}

const NAMES = {
  empty: { de: 'Leer', en: 'Empty' },
  awake: { de: 'Wach', en: 'Awake' },
  asleep: { de: 'Schläft', en: 'Asleep' },
} satisfies Record<string, Pair>

const hole = (index: number) => $<HTMLButtonElement>(`#gamedom [data-h="${index}"]`)
const time = (left: number) => `${Math.max(0, Math.ceil(left))}s`

function init(run: Run, root: HTMLElement): void {
  run.data = newParade(gmode().speed)
  setScore(0, `<b id="g-tm">${time(run.data.timeLeft)}</b>`)
  const holes = run.data.slots.map(
    (_, i) =>
      `<button type="button" data-h="${i}" aria-label="${i + 1}: ${tx(NAMES.empty)}"><span class="plush"><img alt="" draggable="false"></span><i></i></button>`,
  )
  shown = { ups: run.data.slots.map(() => 0), left: '' }
  root.innerHTML = `<div class="boop-parade" data-fg="fest" style="grid-template-columns:repeat(3,1fr)">${holes.join('')}</div>`
  for (const button of $$('#gamedom [data-h]')) {
    const index = Number(button.dataset.h)
    button.onpointerdown = () => boop(run, index)
    // Keys and helpers click without a finger
    button.onclick = event => {
      if (!event.detail) boop(run, index)
    }
  }
}

function boop(run: Run, index: number): void {
  const button = hole(index)
  if (!button?.disabled) (run.impl as BoopGame).hit(run, index)
}

/** Who looks out of a hole. */
function show(button: HTMLElement, species: string, pose: PlushPose, gold = false): void {
  button.querySelector('img')!.src = plushPicture(species, pose, gold)
}

/** A pet looks out of a hole of the parade that `area` shows. */
export function rise({ sp, sleep, gold }: BoopSlot, index: number, area: ParentNode = document): void {
  const button = area.querySelector<HTMLElement>(`[data-h="${index}"]`)
  if (!button) return
  show(button, sp, sleep ? 'sleeping' : 'happy', gold)
  button.querySelector('i')!.innerHTML = sleep ? ic('fxzzz') : gold ? ic('star') : ''
  button.className = `up${sleep ? ' asleep' : ''}${gold ? ' gold' : ''}`
  button.ariaLabel = `${index + 1}: ${tx(sleep ? NAMES.asleep : NAMES.awake)}`
}

function sink(index: number, how = ''): void {
  const button = hole(index)
  if (!button) return
  button.className = how
  button.ariaLabel = `${index + 1}: ${tx(NAMES.empty)}`
}

function act(run: Run, _side: Side, { index }: Boop): boolean {
  const points = boopPoints(run.data, index)
  if (!points) return false
  setScore(scoreAfter(run.score, points))
  // At the moment the finger comes down, not with the next picture
  move(run)
  return true
}

/** Whoever was booped goes down before its time. */
function tellBoop(index: number, points: number): void {
  const { left, top, width } = hole(index)?.getBoundingClientRect() ?? new DOMRect()
  const say = (words: string) => floaty(words, left + width / 2, top + width * 0.2, $('#gamearea'))
  if (points < 0) {
    sfx('bad')
    vib(50)
    say(`−${-points}`)
    sink(index, 'woken')
    return
  }
  const isGold = points > 1
  sfx(isGold ? 'coin' : 'squeak')
  vib(10)
  say(`+${points}`)
  burst(left + width / 2, top + width / 2, isGold ? '#FFD97D' : '#FFC7D1', isGold ? 16 : 8)
  sink(index, 'booped')
}

function tick(run: Run, dt: number): void {
  if (!playParade(run.data, dt, clockOf(run.data) + 1000 * dt)) endRun(run.score > 0)
}

/** Nobody aims during a pause: who looked out of a hole then is gone when play goes on, on both phones at once. */
function release({ data }: Run): void {
  const until = clockOf(data) - 1
  for (const slot of data.slots) if (slot.st === 'up') Object.assign(slot, { st: 'empty', until })
}

/** Who looked out of the holes, until when, and the time left, as the page shows them. */
let shown: { ups: number[]; left: string } = { ups: [], left: '' }

/** Whoever has risen or sunk since the picture before does so on the page. */
function move({ data, state }: Run): void {
  if (state === 'over') return
  const left = time(data.timeLeft)
  if (left !== shown.left) $('#g-tm')?.replaceChildren(left)
  const before = shown.ups
  shown = { ups: data.slots.map(({ st, until }) => (st === 'up' ? until : 0)), left }
  data.slots.forEach((slot, index) => {
    if (shown.ups[index] === before[index]) return
    if (slot.st === 'up') rise(slot, index)
    else if (slot.until > clockOf(data)) tellBoop(index, pointsOf(slot))
    else sink(index)
  })
}

/** The holes lie like the digits of a phone, and of a number pad from above. */
function key(code: string, down: boolean, run: Run): boolean {
  const [, pad, digit] = /^(Digit|Numpad)([1-9])$/.exec(code) ?? []
  if (!digit) return false
  const place = Number(digit) - 1
  if (down) boop(run, pad === 'Digit' ? place : 6 - 3 * Math.floor(place / 3) + (place % 3))
  return true
}

/** The whole cast takes a bow. */
function epilogue({ win }: Run, _dt: number, passed: number): void {
  if (passed) return
  for (const button of $$('#gamedom [data-h]')) {
    const index = Number(button.dataset.h)
    const sp = SPECIES_IDS[(index * 5 + 1) % SPECIES_IDS.length]
    button.style.setProperty('--late', `${index * 45}ms`)
    show(button, sp, win ? 'happy' : 'sleeping')
    button.className = 'up bows'
    // What rose from it in the round is over
    button.querySelector('i')?.replaceChildren()
  }
}

export const boopParade: BoopGame = {
  prepare: () => preparePlush('happy', 'sleeping'),
  init,
  act,
  tick,
  move,
  key,
  release,
  epilogue,
  terminal: ({ timeLeft }) => ({ timeLeft }),
  hit: (run, index) => playMove(run, 0, { kind: 'boop', index }),
}

export function install(): void {
  GAMEIMPL.boop = boopParade
}
