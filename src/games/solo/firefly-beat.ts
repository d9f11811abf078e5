/*
 * Runs a timing game: a light crosses a lane, and the player taps the marked field while the light
 * is near the middle. tick moves the phase and places the light; pointer, click and digit key all
 * end in press, which judges the attempt by that same phase, answers it, and then picks the next
 * target or sets the ending flag and waits for endRun. The state sits in run.data, so init must
 * fill it before next and build use it. draw brings the page in line after a change, and practice
 * takes the same path without scoring.
 */
import { painting } from '../../art/painted/pictures'
import { sfx } from '../../audio/sound'
import { $, h } from '../../core/dom'
import { wantsLessMotion } from '../../core/motion'
import { draw as dice } from '../../core/random'
import { type Pair, t, tx } from '../../core/texts'
import { burst } from '../../shell/particles'
import { closeGame, playAgain } from '../games'
import { modeSpec } from '../lifecycle'
import { endRun, setScore } from '../result'
import { holdResult } from '../result-hold'
import { cur, GAMEIMPL, type GameEngine, type GameRun, waitInPlay } from '../run'
import './firefly-beat.css'

/** By difficulty: fields, attempts, crossings of the lane a second, and how far from its middle still counts. */
export const LEVELS = [
  { fields: 3, total: 6, speed: 0.28, window: 0.22 },
  { fields: 4, total: 8, speed: 0.4, window: 0.17 },
  { fields: 5, total: 10, speed: 0.52, window: 0.13 },
] as const

export interface FireflyBeat {
  fields: number
  total: number
  speed: number
  window: number
  hits: number
  attempts: number
  /** Where on the lane the light is: 0 left, 1 right. */
  phase: number
  target: number
  practice: boolean
  symbols: readonly string[]
  /**
   * Set once the last attempt is made. From then on isPlayed refuses taps and the switch, and no
   * field carries the target class.
   */
  ending006?: boolean
}

type Run = GameRun<FireflyBeat>

const SYMBOLS = ['✦', '●', '▲', '◆', '♥']
const LAST_LOOK = 80

const TEXTS = {
  scored: { de: 'Wertungslauf', en: 'Scored run' },
  practice: { de: 'Ruhiger Übungsweg · ohne Belohnung', en: 'Calm practice path · no rewards' },
  toPractice: { de: 'Ohne Belohnung üben', en: 'Practise without rewards' },
  toScored: { de: 'Zur Wertung', en: 'Back to scoring' },
  done: { de: 'Übungsweg beendet · keine Belohnung', en: 'Practice complete · no rewards' },
} satisfies Record<string, Pair>

/**
 * Hits needed to win, rounded up: 6 attempts give 3.3 and so 4, 8 give 5, and 10 give 6.
 */
export const needed = ({ total }: { total: number }) => Math.ceil(total * 0.55)
/**
 * The comparison with cur keeps a button of an earlier run from changing anything.
 */
const isPlayed = (run: Run) => run === cur && run.state === 'play' && !run.data.ending006

/** Another field than before, each as likely; the light begins anew at the left. */
function next({ data }: Run): void {
  // The step is 1 to fields - 1, never a full turn, so the same field can't come twice running.
  // With 3 fields and target 2, a draw of 0.7 adds 1 + 1 and gives 4 % 3 = 1.
  data.target = (data.target + 1 + Math.floor(dice() * (data.fields - 1))) % data.fields
  data.phase = 0
}

/** The firefly flies on; while it is in the lantern's light, everything shines. */
function placeLight({ phase, window }: FireflyBeat): void {
  const lane = $('.firefly-lane')
  const light = $('.firefly-light')
  if (!lane || !light) return
  const height = Math.sin(phase * 6 * Math.PI) * 5
  light.style.transform = `translate(${(phase * lane.clientWidth).toFixed(1)}px, ${height.toFixed(1)}px)`
  // The same test as in press, so the lane shines just when a tap on the target would count. A
  // window of 0.22 means a phase from 0.28 to 0.72.
  const isMet = Math.abs(phase - 0.5) <= window
  const root = lane.parentElement!
  if (root.classList.contains('met') !== isMet) root.classList.toggle('met', isMet)
}

/** One attempt: it counts whenever and wherever one taps. */
export function press(run: Run, field: number): void {
  const { data } = run
  if (!isPlayed(run)) return
  const hit = field === data.target && Math.abs(data.phase - 0.5) <= data.window
  data.attempts++
  if (hit) {
    data.hits++
    if (!data.practice) setScore(run.score + 3)
  }
  sfx(!hit ? 'bad' : data.practice ? 'pop' : 'coin')
  // Must come before next and draw: it reads where the light is on screen, and those two put it
  // back at the left.
  answer(field, hit)
  if (data.attempts < data.total) {
    next(run)
    draw(run)
    return
  }
  // Set before draw so that the last target loses its mark, and before the wait so that no further
  // tap counts.
  data.ending006 = true
  draw(run)
  waitInPlay(run, () => endRun(data.hits >= needed(data)), LAST_LOOK)
}

const CAUGHT = [
  {},
  { translate: '0 -30px', scale: '1.5' },
  { translate: '0 -120px', scale: '0.4', opacity: 0.6 },
]
const AWAY = [
  {},
  { translate: '40px 16px', rotate: '40deg' },
  { translate: '110px -90px', rotate: '-30deg', opacity: 0 },
]

/** The field says at once how it went, and the firefly flies up into the lantern, or away. */
function answer(field: number, hit: boolean): void {
  const button = $(`.firefly-fields [data-field="${field}"]`)
  const light = $('.firefly-light')
  button?.animate(
    hit
      ? [{ scale: '1' }, { scale: '1.28', filter: 'brightness(1.5)' }, { scale: '1' }]
      : [{ translate: '-5px' }, { translate: '5px' }, { translate: '-3px' }, { translate: '0' }],
    hit ? 300 : 240,
  )
  if (!light) return
  const { x, y } = light.getBoundingClientRect()
  if (hit) burst(x + 11, y + 11, '#FFE27A', 14)
  if (wantsLessMotion()) return
  const lane = light.parentElement!
  const from = lane.getBoundingClientRect()
  // The real light starts over at the left at once, so a copy at the old place plays the flight
  // and is removed when that ends.
  const old = h('i', { cls: 'firefly-light', style: `left:${x - from.x}px;top:${y - from.y}px` }, '<b></b>')
  lane.append(old)
  old.animate(hit ? CAUGHT : AWAY, { duration: 480, easing: 'ease-in' }).onfinish = () => old.remove()
}

export function toggle(run: Run): void {
  const { data } = run
  if (!isPlayed(run)) return
  // Counts and score start again together, so nothing passes between practice and scoring. With
  // hits at 0, draw also empties the lantern.
  Object.assign(data, { practice: !data.practice, hits: 0, attempts: 0 })
  setScore(0)
  next(run)
  draw(run)
}

function draw({ data }: Run): void {
  const { practice, attempts, total, target, hits, ending006 } = data
  const mode = $('[data-glow-mode]')!
  mode.dataset.glowMode = practice ? 'practice' : 'scored'
  mode.textContent = tx(practice ? TEXTS.practice : TEXTS.scored)
  $('.firefly-switch')!.textContent = tx(practice ? TEXTS.toScored : TEXTS.toPractice)
  $('.firefly-count')!.textContent = `${attempts}/${total}`
  document.querySelectorAll('.firefly-fields button').forEach((button, i) => {
    button.classList.toggle('target', i === target && !ending006)
    button.setAttribute('aria-current', String(i === target))
  })
  // Whoever was met sits in the lantern from now on
  const lantern = $('.firefly-lantern')!
  if (!hits) lantern.replaceChildren()
  // Adds only the missing ones, so those already in the lantern keep their elements.
  for (let i = lantern.childElementCount; i < hits; i++) lantern.append(h('i', { style: `--i:${i}` }))
  placeLight(data)
}

function build(run: Run, root: HTMLElement): void {
  const { fields, symbols, window: near } = run.data
  const [lantern, parts] = ['game-lantern', 'game-firefly-film'].map(id => painting(id))
  const buttons = symbols
    .slice(0, fields)
    .map((symbol, i) => `<button type="button" data-field="${i}" aria-label="${i + 1}">${symbol}</button>`)
  root.innerHTML = `<div class="firefly" style="--near:${near};--lantern:${lantern};--parts:${parts}">
    <span class="pill mint" data-glow-mode role="status"></span><button type="button" class="btn ghost firefly-switch"></button>
    <div class="firefly-lane" aria-hidden="true"><i class="firefly-beam"></i><b class="firefly-lantern"></b><i class="firefly-window"></i><i class="firefly-light"><b></b></i></div>
    <div class="firefly-fields">${buttons.join('')}</div><span class="pill firefly-count" role="status"></span></div>`
  for (const button of root.querySelectorAll<HTMLElement>('[data-field]')) {
    // The beat is met when the finger comes down, not when it leaves
    button.onpointerdown = () => press(run, Number(button.dataset.field))
    button.onclick = event => {
      // A click made with the keyboard has detail 0. One from a pointer has 1 or more and was
      // already counted on pointerdown, so it is skipped here.
      if (event.detail === 0) press(run, Number(button.dataset.field))
    }
  }
  root.querySelector<HTMLElement>('.firefly-switch')!.onclick = () => toggle(run)
  draw(run)
}

/** A practice ends with a card that pays nothing and books nothing. */
function finishPractice(run: Run, win?: boolean | null): boolean {
  if (run.state === 'over') return false
  run.state = 'over'
  run.win = win
  const { hits, total } = run.data
  // Only an explicit false gives the losing card; null and undefined get the other one.
  const card = h(
    'div',
    { id: 'g-practice-result', cls: `gcard game-result ${win === false ? 'lose' : 'win'}`, tabindex: -1 },
    `<h2>${t(win === false ? 'g_fail' : 'g_over')}</h2><b class="final">${hits}/${total}</b><p>${tx(TEXTS.done)}</p>
    <div class="button-row"><button type="button" class="btn ghost" data-do="back">${t('g_back')}</button><button type="button" class="btn mint" data-do="again">${t('g_again')}</button></div>`,
  )
  card.querySelector<HTMLElement>('[data-do=back]')!.onclick = () => closeGame()
  card.querySelector<HTMLElement>('[data-do=again]')!.onclick = () => playAgain(run.id)
  $('#gamearea')?.append(card)
  holdResult(card, run)
  return true
}

const engine: GameEngine<FireflyBeat> = {
  init(run, root) {
    const rows = { hits: 0, attempts: 0, phase: 0, target: 0, practice: false, symbols: SYMBOLS }
    run.data = { ...LEVELS[modeSpec()], ...rows }
    setScore(0)
    // The target starts at 0 and next leaves the current field, so the first one marked is never
    // field 0.
    next(run)
    build(run, root)
  },
  tick(run, dt) {
    // Wraps to the left after a crossing, which takes about 3.6 seconds at speed 0.28. A crossing
    // without a tap costs no attempt.
    run.data.phase = (run.data.phase + dt * run.data.speed) % 1
    placeLight(run.data)
  },
  key(code, down, run) {
    const field = /^(?:Digit|Numpad)([1-5])$/.exec(code)
    // A digit beyond the fields stays unhandled: with 3 fields, 4 returns false.
    if (!field || Number(field[1]) > run.data.fields) return false
    if (down) press(run, Number(field[1]) - 1)
    return true
  },
  epilogue({ win }, _dt, passed) {
    if (!passed) $('.firefly')?.classList.add(win ? 'won' : 'lost')
  },
  finishPractice,
  facts: ({ hits, total }) => ({ hits, total }),
  terminal: ({ attempts, ending006 }) => ({ attempts, ending: Boolean(ending006) }),
}

export function install(): void {
  GAMEIMPL.gluehwuermchentakt = engine
}
