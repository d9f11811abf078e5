/*
 * Runs a walking puzzle on a square board: the pet must gather all markers before it steps on the
 * goal in the last corner, on higher levels within a budget of steps. The engine's init sets up
 * the data and has build make the page once; from then on clicks, arrow buttons and keys all end
 * in move or undo. These two check the step, change the data, the score and the history, and let
 * draw bring the existing elements up to date. The last entry of the history is the present state,
 * which undo relies on.
 */
import { ic } from '../../art/icons/interface'
import { painting } from '../../art/painted/pictures'
import { petSVG } from '../../art/pet/pet'
import { sfx } from '../../audio/sound'
import { $, $$, h } from '../../core/dom'
import { wantsLessMotion } from '../../core/motion'
import { seeded } from '../../core/seeded'
import { type Pair, tx } from '../../core/texts'
import { DAY, now } from '../../core/time'
import { closePortrait } from '../../shell/portrait-frame'
import { activePet } from '../../state/game-state'
import { modeSpec } from '../lifecycle'
import { endRun, setScore } from '../result'
import { cur, GAMEIMPL, type GameEngine, type GameRun, waitInPlay } from '../run'
import './route.css'

/**
 * The sets are kept as arrays, so that later steps can't change what was recorded.
 */
interface Snapshot {
  pos: number
  collects: number[]
  visited: number[]
  score: number
  steps: number
}

/** Cells are numbered row by row from the upper left corner. */
export interface Route {
  size: number
  pos: number
  goal: number
  blocks: Set<number>
  /** Where a marker still lies. */
  collects: Set<number>
  /**
   * Holds the start from the beginning, so walking back there pays nothing.
   */
  visited: Set<number>
  history: Snapshot[]
  steps: number
  /**
   * null means that there is no limit.
   */
  budget: number | null
  theme: keyof typeof THEMES
  level: number
  /** The round is about to end: nothing counts any more. */
  ending006?: boolean
}

type Run = GameRun<Route>

const THEMES = {
  wurzel: { de: 'Wurzelpfad', en: 'Root path' },
  trittstein: { de: 'Trittsteinweg', en: 'Stepping stones' },
  regenbogen: { de: 'Regenbogenweg', en: 'Rainbow path' },
} satisfies Record<string, Pair>

const UNDO = { de: 'Zurück', en: 'Undo' }
const GOAL = { de: 'Ziel', en: 'goal' }
const MARKER = { de: 'Zeichen', en: 'marker' }
/** How many steps one may take, by difficulty. */
export const BUDGETS = [null, 14, 18]
const LAST_LOOK = 120

const budgetText = (n: number) => tx({ de: `Wegbudget: ${n}`, en: `Route budget: ${n}` })

/** The markers lie on the diagonal, and beside each something is in the way. */
export function board(size: number): { collects: Set<number>; blocks: Set<number> } {
  // For size 5 the inner rows are 1, 2 and 3, which puts markers on 6, 12 and 18. The cells beside
  // them come out as 8, 11 and 18; 18 is a marker itself and drops out, so 8 and 11 are blocked.
  const inner = Array.from({ length: size - 2 }, (_, i) => i + 1)
  const collects = new Set(inner.map(i => i * (size + 1)))
  const beside = inner.map(i => i * size + (i % 2 ? size - 2 : 1))
  return { collects, blocks: new Set(beside.filter(cell => !collects.has(cell))) }
}

/** Everybody walks under the same sign on the same day. */
function themeOfDay(level: number): Route['theme'] {
  // Day and level make the seed, so the theme stays the same for a level all day, while another
  // level draws with a seed of its own.
  const random = seeded(Math.trunc(now() / DAY) + level * 97)
  // The 3 is the number of entries in THEMES and has to change along with them.
  return Object.keys(THEMES)[Math.floor(random() * 3)] as Route['theme']
}

const snapshot = ({ data, score }: Run): Snapshot => ({
  pos: data.pos,
  collects: [...data.collects],
  visited: [...data.visited],
  score: Number.isFinite(score) ? score : 0,
  steps: data.steps,
})

/**
 * The buttons keep the run they were built for, so a run that is no longer the current one must be
 * turned away here.
 */
const isPlayed = (run: Run) => run === cur && run.state === 'play' && !run.data.ending006

/** Steps between two cells. */
const distance = (a: number, b: number, size: number) =>
  Math.abs((a % size) - (b % size)) + Math.abs(Math.floor(a / size) - Math.floor(b / size))

/** One step to a neighbouring cell; false when it can't be taken. */
export function move(run: Run, cell: number): boolean {
  const { data } = run
  const { size, pos, goal, blocks, collects, visited, budget } = data
  // The goal is the last cell, so it serves as the upper bound too.
  if (!isPlayed(run) || !Number.isInteger(cell) || cell < 0 || cell > goal || blocks.has(cell)) return false
  if (budget !== null && data.steps >= budget) return false
  // This also keeps the pet from slipping round the edge: on size 5, right of cell 4 would be 5,
  // which is four columns and one row away.
  if (distance(cell, pos, size) !== 1) return false
  data.pos = cell
  data.steps++
  // delete tells whether a marker lay there. It must come before the next line, which needs the
  // set without it.
  const found = collects.delete(cell)
  const finished = cell === goal && !collects.size
  // A marker pays 3, a new cell 1, a known one nothing, and finishing 10 more. The cell may join
  // visited only afterwards, or no cell would count as new.
  setScore(run.score + (found ? 3 : visited.has(cell) ? 0 : 1) + (finished ? 10 : 0))
  visited.add(cell)
  sfx('pop')
  // Taken after score and sets have changed, so that the entry describes the state after this
  // step.
  data.history.push(snapshot(run))
  // Also true when the last permitted step reaches the goal; finished alone decides about the win,
  // so that step can still win.
  const lost = budget !== null && data.steps >= budget
  if (cell === goal || lost) {
    // Set before the wait, so that neither a step nor an undo can change the result in the
    // meantime.
    data.ending006 = true
    waitInPlay(run, () => endRun(finished), LAST_LOOK)
  }
  draw(run)
  if (found) lightStar(cell, goal)
  return true
}

/** What the pet has found flies on to the star, which wakes when all are there. */
function lightStar(from: number, goal: number): void {
  sfx('sparkle')
  if (wantsLessMotion()) return
  const [cell, star] = [from, goal].map(i => $(`#gamedom [data-cell="${i}"]`)!)
  // Both cells are measured against the same parent, so the difference is the way the light has to
  // fly.
  const [x, y] = [star.offsetLeft - cell.offsetLeft, star.offsetTop - cell.offsetTop]
  const light = h(
    'i',
    { cls: 'route-light', style: `left:${cell.offsetLeft}px;top:${cell.offsetTop}px` },
    ic('fxsparkle'),
  )
  // It hangs on the board and not in the cell, whose content draw replaces.
  cell.parentElement!.append(light)
  const way = [
    { translate: '0 0' },
    { translate: '0 -60%', scale: '1.5', offset: 0.4 },
    { translate: `${x}px ${y}px`, scale: '0.5' },
  ]
  light.animate(way, { duration: 760, easing: 'ease-in-out' }).onfinish = () => {
    light.remove()
    star.querySelector('svg')?.animate({ scale: [1, 1.4, 1], rotate: ['0deg', '36deg', '0deg'] }, 360)
  }
}

/** Takes the last step back, and gives its length back to the budget. */
export function undo(run: Run): boolean {
  const { data } = run
  // One entry is the start itself, and there is nothing before it.
  if (!isPlayed(run) || data.history.length < 2) return false
  // The entry dropped is the present state, and the one before it is restored. After cells 1 and 6
  // the scores in the history are 0, 1 and 4: one undo drops the 4 and brings back score 1 and the
  // marker on 6.
  data.history.pop()
  const { pos, collects, visited, score, steps } = data.history[data.history.length - 1]
  // The sets are made anew, so the entry stays intact for another undo. The data object itself
  // remains, because the buttons hold on to it.
  Object.assign(data, { pos, steps, collects: new Set(collects), visited: new Set(visited) })
  setScore(score)
  draw(run)
  return true
}

/**
 * The order here is the order of the buttons. The steps know nothing of edges; move refuses those
 * that lead off the board.
 */
const ARROWS: [sign: string, key: string, step: (size: number) => number][] = [
  ['←', 'ArrowLeft', () => -1],
  ['↑', 'ArrowUp', size => -size],
  ['↓', 'ArrowDown', size => size],
  ['→', 'ArrowRight', () => 1],
]

/** Where the pet stands, what is still there, and how far it may go. The stones stay, so that the pet can walk. */
function draw({ data }: Run): void {
  const { size, pos, goal, collects, visited, budget, steps } = data
  // The index is the number of the cell, as build creates the buttons in that order.
  $$('#gamedom .route-cell').forEach((cell, i) => {
    const sign = i === goal ? 'star' : collects.has(i) ? 'fxsparkle' : visited.has(i) ? 'paw' : ''
    cell.classList.toggle('here', i === pos)
    cell.classList.toggle('near', distance(i, pos, size) === 1)
    cell.classList.toggle('marker', collects.has(i))
    cell.classList.toggle('walked', visited.has(i))
    // An unchanged sign keeps its drawing. At first no sign is set at all, so even an empty one
    // passes once.
    if (cell.dataset.sign === sign) return
    cell.dataset.sign = sign
    cell.innerHTML = sign && ic(sign)
  })
  walk(pos, size)
  const left = document.querySelector('#route-budget')
  if (left && budget !== null) left.textContent = budgetText(Math.max(0, budget - steps))
}

/** The pet looks where it goes, and leaps onto the stone. */
function walk(to: number, size: number): void {
  const pet = $('#gamedom .route-pet')
  if (!pet) return
  // The page itself remembers where the pet stood before, so a step and an undo are animated
  // alike.
  const from = Number(pet.dataset.at)
  pet.dataset.at = String(to)
  // The percentages refer to the pet's own size, so it has to be as large as one cell.
  pet.style.translate = `${100 * (to % size)}% ${100 * Math.floor(to / size)}%`
  if (from === to) return
  // On size 5 the way from 1 to 6 is +5, which isn't in the table and so means down.
  pet.dataset.way = { [-1]: 'left', 1: 'right', [-size]: 'up' }[to - from] ?? 'down'
  pet.classList.remove('step')
  // Reading the width forces a layout between removing and adding the class; without it the
  // animation wouldn't start again.
  void pet.offsetWidth
  pet.classList.add('step')
}

function petDrawing(emotion: string): string {
  const { species = 'mopsi', stage = 'kid', form, gold, acc = [] } = activePet() ?? {}
  return petSVG({ species, stage, form, gold, acc, emotion, uid: 'route' })
}

/** The pet is glad to be there, or sad, and what it has missed on its way beckons. */
function epilogue({ win }: Run, _dt: number, passed: number): void {
  const pet = $('#gamedom .route-pet')
  // Acts only while no time has passed, so the drawing is exchanged once and not on every frame.
  if (passed || !pet) return
  pet.innerHTML = petDrawing(win ? 'excited' : 'cry')
  pet.className = `route-pet ${win ? 'glad' : 'sad'}`
  closePortrait(pet.querySelector('svg')!)
}

function label(i: number, { size, goal, collects }: Route): string {
  const what = i === goal ? ` ${tx(GOAL)}` : collects.has(i) ? ` ${tx(MARKER)}` : ''
  // Row before column, both from 1: cell 6 on size 5 is 2-2.
  return `${Math.floor(i / size) + 1}-${(i % size) + 1}${what}`
}

function build(run: Run, root: HTMLElement): void {
  const { data } = run
  const { size, goal, blocks, budget, theme } = data
  const cells = Array.from({ length: size * size }, (_, i) => {
    const kind = blocks.has(i) ? ' blocked' : i === goal ? ' goal' : ''
    // Stones 5 and 6 are for blocked cells, 4 is for the goal and 0 to 3 for the rest. The choice
    // hangs on the number alone: cell 2 gives 10 % 7 = 3, then 3 % 4 = 3.
    const stone = blocks.has(i) ? 5 + (i % 2) : i === goal ? 4 : ((i * 5) % 7) % 4
    return `<button type="button" class="route-cell${kind}" style="--stone:${stone}" data-cell="${i}" aria-label="${label(i, data)}"${blocks.has(i) ? ' disabled' : ''}></button>`
  })
  root.innerHTML = `<div class="route">
    <div class="route-board" style="--n:${size};--stones:${painting('game-stone-film')}">${cells.join('')}<div class="route-pet" data-at="0" aria-hidden="true">${petDrawing('happy')}</div></div>
    <div class="route-side"><div class="route-signs"><span class="pill mint">${tx(THEMES[theme])}</span>${budget === null ? '' : '<span id="route-budget" class="pill" role="status"></span>'}</div>
    <div class="route-keys"></div></div></div>`
  closePortrait(root.querySelector<SVGSVGElement>('.route-pet > svg')!)
  const keys = root.querySelector('.route-keys')!
  for (const [sign, key, step] of ARROWS) {
    const button = h('button', { type: 'button', cls: 'round', 'data-way': key, 'aria-label': sign }, sign)
    // The position is read at the click, not when the button is made.
    button.onclick = () => move(run, data.pos + step(size))
    keys.append(button)
  }
  const back = h('button', { type: 'button', cls: 'btn lilac route-undo' }, tx(UNDO))
  back.onclick = () => undo(run)
  keys.append(back)
  for (const cell of root.querySelectorAll<HTMLElement>('.route-cell')) {
    cell.onclick = () => {
      const to = Number(cell.dataset.cell)
      // A refused step shakes the cell, except the one the pet stands on.
      if (!move(run, to) && to !== run.data.pos) cell.animate({ translate: ['-3px', '3px', '0'] }, 160)
    }
  }
  draw(run)
}

const engine: GameEngine<Route> = {
  init(run, root) {
    // The level is also the index into BUDGETS; level 1 makes a board of five with 14 steps, of
    // which the shortest way needs 8.
    const level = modeSpec()
    const size = 4 + level
    run.data = {
      size,
      level,
      pos: 0,
      steps: 0,
      goal: size * size - 1,
      history: [],
      ...board(size),
      visited: new Set([0]),
      budget: BUDGETS[level],
      theme: themeOfDay(level),
    }
    // The start has to be the first entry, or the first step couldn't be taken back.
    run.data.history.push(snapshot(run))
    setScore(0)
    build(run, root)
  },
  key(code, down, run) {
    const way = ARROWS.find(([, key]) => key === code)
    if (!way && code !== 'Backspace') return false
    // Acts on pressing only, but the release is reported as handled too.
    if (down) way ? move(run, run.data.pos + way[2](run.data.size)) : undo(run)
    return true
  },
  epilogue,
  facts: ({ collects }) => ({ collectsRemaining: collects.size }),
  terminal: ({ size, pos, goal, steps, budget, collects }) => ({
    size,
    pos,
    goal,
    steps,
    budget,
    remaining: collects.size,
  }),
}

export function install(): void {
  GAMEIMPL.pfotenlotse = engine
}
