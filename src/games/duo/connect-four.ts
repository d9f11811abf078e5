import { SPECIES_IDS } from '../../art/species'
import { sfx } from '../../audio/sound'
import { $, $$, esc } from '../../core/dom'
import { clamp } from '../../core/numbers'
import { pick } from '../../core/random'
import { addTexts, t, tx } from '../../core/texts'
import { sayAloud } from '../../shell/aloud'
import { confetti } from '../../shell/particles'
import { vib } from '../../shell/vibration'
import { activePet } from '../../state/game-state'
import type { GameActions } from '../actions'
import { plushPicture, preparePlush } from '../plush-pictures'
import { afterPlay, cur, GAMEIMPL, type GameEngine, type GameRun, playTime } from '../run'
import { mayMove, ownSide, playMove, type Side, sideName } from '../sides'
import { fallOf, LYING, rackFront } from './connect-four-board'
import { COLS, check, dropChip, emptyBoard, type FourInARow, landing, ROWS } from './connect-four-rules'
import { endMatch, partnerPet } from './match'
import './connect-four.css'

interface Board extends FourInARow {
  /** The species on the chips of both sides. */
  spA: string
  spB: string
}

type Run = GameRun<Board>
type Drop = GameActions['c4']

const COLUMN = { de: 'Spalte', en: 'Column' }
const FREE = { de: 'frei', en: 'free' }
const MIDDLE = 3
/** The other side's chip is seen above its column first. */
const AIMING = 160
/** A chip lies still after so many milliseconds, and the other side has looked at the board. */
const RESTS = 900
/** So long the last chip falls, and then the row that has won is looked at, before the result comes. */
const [FALLS, SEEN] = [500, 2400]

const speciesOf = ({ spA, spB }: Board, side: number) => (side === 1 ? spA : spB)
const chip = (data: Board, side: number) =>
  `<span class="chip4" data-side="${side}"><img src="${plushPicture(speciesOf(data, side), 'happy')}" alt="" draggable="false"></span>`
const sideOf = (turn: number) => (turn - 1) as Side
const nameOf = (turn: number) => sideName(sideOf(turn))
const isMine = (run: Run) => run.state === 'play' && !run.data.over && mayMove(run, sideOf(run.data.turn))

/** When the last chip fell, and how many lay on the board then. */
let dropped = 0
let lying = 0
/** The pets on the chips as they were drawn. */
let pets = ''
const petsOf = ({ data }: Run) => `${data.spA} ${data.spB}`
/** The column over which the next chip is held. */
let held = MIDDLE
/** Hides the chip over the board while it falls. */
let letGo: Animation | undefined

function init(run: Run, root: HTMLElement): void {
  const spA = activePet()?.species ?? 'mopsi'
  const partner = partnerPet(run)?.species
  const spB = pick(SPECIES_IDS.filter(id => id !== spA))
  run.data = { ...emptyBoard(), spA, spB: partner && partner !== spA ? partner : spB }
  dropped = -RESTS
  build(run, root)
}

/** Sets up rack and seats for the pets on the chips; a second phone hears later who they are. */
function build(run: Run, root: HTMLElement): void {
  const cells = Array.from(
    { length: ROWS * COLS },
    (_, i) =>
      `<button type="button" data-col="${i % COLS}" data-v="0"${i < COLS ? '' : ' tabindex="-1"'}></button>`,
  )
  const seats = [1, 2].map(
    side => `<p class="seat" data-side="${side}">${esc(nameOf(side))}: ${chip(run.data, side)}</p>`,
  )
  root.innerHTML = `<div class="connect-four" style="--lying:${LYING}"><h2 id="c4-top" role="status"></h2>
    <div class="rack-place"><div class="next4" aria-hidden="true"><i></i></div><div id="c4-board">${cells.join('')}</div>${rackFront()}${rackFront(LYING)}</div>
    <div class="seats">${seats.join('')}</div></div>`
  pets = petsOf(run)
  lying = 0
  held = MIDDLE
  draw(run)
  tellTurn(run)
  listen(run, root)
}

/** A finger chooses while it lies on the board, and drops when it leaves; far off the board it takes nothing. */
function listen(run: Run, root: HTMLElement): void {
  const board = $('#c4-board')!
  let finger = 0
  const columnAt = ({ clientX, clientY }: PointerEvent) => {
    const { left, top, width, height, bottom } = board.getBoundingClientRect()
    const slack = (1.6 * height) / ROWS
    if (clientY < top - slack || clientY > bottom + slack) return -1
    return clamp(Math.floor(((clientX - left) / width) * COLS), 0, COLS - 1)
  }
  const follow = (event: PointerEvent) => {
    const column = columnAt(event)
    if (isMine(run)) hold(run, column)
    return column
  }
  board.onpointerdown = event => {
    if (!event.isPrimary || event.button > 0) return
    finger = event.pointerId
    board.setPointerCapture(finger)
    follow(event)
  }
  board.onpointermove = event => {
    if (event.pointerId === finger || event.pointerType === 'mouse') follow(event)
  }
  board.onpointerup = event => {
    if (event.pointerId !== finger) return
    finger = 0
    const column = follow(event)
    if (column >= 0) engine.drop(run, root, column)
  }
  board.onpointercancel = () => {
    finger = 0
    hold(run, -1)
  }
  // Without a pointer: the keyboard, or a reader of the screen
  board.onclick = event => {
    const cell = (event.target as HTMLElement).closest<HTMLElement>('[data-col]')
    if (!event.detail && cell) engine.drop(run, root, Number(cell.dataset.col))
  }
}

/** Holds the next chip over a column and shows where it would fall; -1 takes the mark away. */
function hold(run: Run, column: number): void {
  if (column >= 0) held = column
  $('.next4')?.style.setProperty('--column', String(held))
  const row = column < 0 ? -1 : landing(run.data, column)
  $$('#c4-board > *').forEach((cell, i) => {
    cell.classList.toggle('aim', i === row * COLS + column)
  })
}

/** The board as the data say; what has changed since the last time falls into its place. */
function draw(run: Run): void {
  const { data } = run
  const { g, lastR, lastC, winCells = [] } = data
  $$('#c4-board > *').forEach((cell, i) => {
    const [row, column] = [Math.floor(i / COLS), i % COLS]
    const side = g[row][column]
    if (cell.dataset.v !== String(side) || !cell.ariaLabel) {
      cell.dataset.v = String(side)
      cell.innerHTML = side ? chip(data, side) : ''
      cell.ariaLabel = `${tx(COLUMN)} ${column + 1}: ${side ? nameOf(side) : tx(FREE)}`
      if (side && row === lastR && column === lastC) fall(cell, row + 1, aimsAs(run, side))
    }
    const place = winCells.findIndex(([r, c]) => r === row && c === column)
    cell.classList.toggle('won', place >= 0)
    if (place >= 0) {
      const away = Math.max(Math.abs(row - lastR!), Math.abs(column - lastC!))
      cell.style.setProperty('--away', String(away))
    }
  })
}

/** So long is a chip of the other side seen above its column. */
const aimsAs = (run: Run, turn: number) => (sideOf(turn) === ownSide(run) ? 0 : AIMING)

/** A chip falls behind the rack, with its weight; the rack feels it. */
function fall(cell: HTMLElement, places: number, delay: number): void {
  const { frames, lands } = fallOf(places)
  const falling = cell.firstElementChild!
  falling.animate(frames, { duration: 500, delay, fill: 'backwards' })
  if (delay) falling.animate([{ opacity: 0 }, { opacity: 0 }], delay)
  const nudge = Math.min(3, 1 + places / 3)
  $('.rack-place')?.animate(
    [{ translate: '0 0' }, { translate: `0 ${nudge}px` }, { translate: '0 -0.5px' }, { translate: '0 0' }],
    { duration: 170, delay: delay + lands },
  )
  setTimeout(() => {
    sfx('plop')
    vib(8)
  }, delay + lands)
}

function say(words: string, side: number): void {
  const top = $('#c4-top')
  if (!top) return
  top.innerHTML = words
  top.dataset.side = String(side)
}

/** Who moves is seen at the header, at the seats, and by the chip over the board. */
function tellTurn(run: Run): void {
  const { data } = run
  const { turn } = data
  say(t('c4_turn', { n: nameOf(turn) }), turn)
  $('.connect-four')?.setAttribute('data-turn', String(turn))
  letGo?.cancel()
  const next = $('.next4 > i')
  if (next) next.innerHTML = chip(data, turn)
  const isOther = sideOf(turn) !== ownSide(run)
  $('.next4')?.classList.toggle('looks', isOther)
  if (isOther) held = MIDDLE
  hold(run, -1)
}

/** The player at this phone drops a chip; a full column shakes it off. */
function drop(run: Run, _root: HTMLElement, column: number): void {
  if (run !== cur || !isMine(run)) return
  hold(run, -1)
  if (landing(run.data, column) >= 0) {
    playMove(run, sideOf(run.data.turn), { kind: 'drop', col: column })
    return
  }
  sfx('bad')
  $('.next4 > i')?.animate(
    [{ translate: '-8px' }, { translate: '8px' }, { translate: '-5px' }, { translate: '0' }],
    280,
  )
}

const foresee = (data: Board, side: Side, { col }: Drop): boolean =>
  sideOf(data.turn) === side && dropChip(data, col)

function act(run: Run, side: Side, action: Drop): boolean {
  if (!foresee(run.data, side, action)) return false
  follow(run)
  // Whoever leaves before the chip lies has won all the same
  if (run.data.over) engine.end(run)
  return true
}

/** Another chip lies on the board: it falls, and then it is the other one's turn, or the end is told. */
function follow(run: Run): void {
  const { moves, lastC = MIDDLE, over, winCells, turn } = run.data
  if (petsOf(run) !== pets) build(run, $('#gamedom')!)
  if (moves === lying) return
  lying = moves
  dropped = playTime()
  held = lastC
  $('.next4')?.style.setProperty('--column', String(held))
  draw(run)
  const mover = over ? turn : 3 - turn
  if (sideOf(mover) !== ownSide(run)) sayAloud(`${nameOf(mover)}: ${tx(COLUMN)} ${lastC + 1}`)
  const aiming = aimsAs(run, mover)
  letGo = $('.next4 > i')?.animate([{ opacity: 1 }, { opacity: 1, offset: 0.99 }, { opacity: 0 }], {
    duration: aiming + 1,
    fill: 'forwards',
  })
  const isStill = () => run === cur && lying === moves
  if (over) {
    $('.connect-four')?.setAttribute('data-turn', winCells ? String(turn) : '')
    afterPlay(FALLS, isStill, () => tellEnd(run))
  } else afterPlay(aiming + 300, isStill, () => tellTurn(run))
}

/** The last chip lies: says who has won. */
function tellEnd(run: Run): void {
  const { turn, winCells } = run.data
  if (winCells) {
    say(t('c4_win', { n: nameOf(turn) }), turn)
    sfx('win')
    confetti(60)
  } else {
    say(t('c4_draw'), 0)
    sfx('lose')
  }
}

function end(run: Run): void {
  const { turn, winCells, moves } = run.data
  endMatch(run, {
    winner: winCells ? ((turn - 1) as Side) : null,
    scores: [moves, moves],
    draw: t('c4_draw'),
    seen: FALLS + SEEN,
  })
}

/** The arrows choose a column, a digit drops at once. */
function key(code: string, down: boolean, run: Run): boolean {
  const digit = /^(?:Digit|Numpad)([1-7])$/.exec(code)
  const step = { ArrowLeft: -1, ArrowRight: 1, KeyA: -1, KeyD: 1 }[code]
  const drops = digit || ['ArrowDown', 'Enter', 'Space'].includes(code)
  if (!step && !drops) return false
  if (!down || !isMine(run)) return true
  if (step) hold(run, clamp(held + step, 0, COLS - 1))
  else engine.drop(run, $('#gamedom')!, digit ? Number(digit[1]) - 1 : held)
  return true
}

const engine = {
  prepare: () => preparePlush('happy'),
  /** The last chip lies still, and one has seen it: a good moment for the computer. */
  rests: () => playTime() - dropped > RESTS,
  COLS,
  ROWS,
  init,
  draw,
  drop,
  act,
  follow,
  check,
  end,
  key,
  foresee: (data: Board, side: Side, action: Drop) => void foresee(data, side, action),
}

export function install(): void {
  addTexts({
    de: {
      c4_turn: '{n} ist dran',
      c4_win: '{n} gewinnt!',
      c4_draw: 'Unentschieden, das Brett ist voll!',
    },
    en: { c4_turn: "{n}'s turn", c4_win: '{n} wins!', c4_draw: 'Draw, the board is full!' },
  })
  GAMEIMPL.c4 = engine as GameEngine<Board>
}
