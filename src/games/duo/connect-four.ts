import { SPECIES_IDS } from '../../art/species'
import { sfx } from '../../audio/graph'
import { $, $$, esc } from '../../core/dom'
import { clamp } from '../../core/numbers'
import { pick } from '../../core/random'
import { addTexts, t, tx } from '../../core/texts'
import { confetti } from '../../shell/particles'
import { vib } from '../../shell/vibration'
import { activePet } from '../../state/game-state'
import { plushPicture, preparePlush } from '../plush-pictures'
import { cur, GAMEIMPL, type GameEngine, type GameRun, gameWait006 } from '../run'
import { mayMove, type Side } from '../sides'
import { fallOf, LYING, rackFront } from './connect-four-board'
import { COLS, check, dropChip, emptyBoard, type FourInARow, landing, ROWS } from './connect-four-rules'
import { endMatch } from './pack'
import './connect-four.css'

interface Board extends FourInARow {
  /** The species on the chips of both sides. */
  spA: string
  spB: string
}

type Run = GameRun<Board>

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
const isMine = (run: Run) =>
  run.state === 'play' && !run.data.over && mayMove(run, (run.data.turn - 1) as Side)

/** When the last chip fell. */
let dropped = 0
/** The column over which the next chip is held. */
let held = MIDDLE
/** Hides the chip over the board while it falls. */
let letGo: Animation | undefined

function init(run: Run, root: HTMLElement): void {
  const spA = activePet()?.species ?? 'mopsi'
  run.data = { ...emptyBoard(), spA, spB: pick(SPECIES_IDS.filter(id => id !== spA)) }
  const cells = Array.from(
    { length: ROWS * COLS },
    (_, i) =>
      `<button type="button" data-col="${i % COLS}" data-v="0"${i < COLS ? '' : ' tabindex="-1"'}></button>`,
  )
  const seats = [1, 2].map(
    side => `<p class="seat" data-side="${side}">${esc(t(`p${side}`))}: ${chip(run.data, side)}</p>`,
  )
  root.innerHTML = `<div class="connect-four" style="--lying:${LYING}"><h2 id="c4-top" role="status"></h2>
    <div class="rack-place"><div class="next4" aria-hidden="true"><i></i></div><div id="c4-board">${cells.join('')}</div>${rackFront()}${rackFront(LYING)}</div>
    <div class="seats">${seats.join('')}</div></div>`
  dropped = -RESTS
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
      cell.ariaLabel = `${tx(COLUMN)} ${column + 1}: ${side ? t(`p${side}`) : tx(FREE)}`
      if (side && row === lastR && column === lastC) fall(cell, row + 1, side)
    }
    const place = winCells.findIndex(([r, c]) => r === row && c === column)
    cell.classList.toggle('won', place >= 0)
    if (place >= 0) {
      const away = Math.max(Math.abs(row - lastR!), Math.abs(column - lastC!))
      cell.style.setProperty('--away', String(away))
    }
  })
}

/** A chip falls behind the rack, with its weight; the rack feels it. */
function fall(cell: HTMLElement, places: number, side: number): void {
  const delay = side === 2 ? AIMING : 0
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
  say(t('c4_turn', { n: t(`p${turn}`) }), turn)
  $('.connect-four')?.setAttribute('data-turn', String(turn))
  letGo?.cancel()
  const next = $('.next4 > i')
  if (next) next.innerHTML = chip(data, turn)
  if (turn === 2) held = MIDDLE
  hold(run, -1)
}

/** A chip of the side whose turn it is goes into a column. */
function drop(run: Run, _root: HTMLElement, column: number): void {
  const { data } = run
  if (run !== cur || !isMine(run)) return
  hold(run, -1)
  const side = data.turn
  if (!dropChip(data, column)) {
    sfx('bad')
    $('.next4 > i')?.animate(
      [{ translate: '-8px' }, { translate: '8px' }, { translate: '-5px' }, { translate: '0' }],
      280,
    )
    return
  }
  dropped = performance.now()
  held = column
  $('.next4')?.style.setProperty('--column', String(column))
  draw(run)
  const aiming = side === 2 ? AIMING : 0
  letGo = $('.next4 > i')?.animate([{ opacity: 1 }, { opacity: 1, offset: 0.99 }, { opacity: 0 }], {
    duration: aiming + 1,
    fill: 'forwards',
  })
  if (!data.over) {
    gameWait006(run, () => tellTurn(run), aiming + 300)
    return
  }
  $('.connect-four')?.setAttribute('data-turn', data.winCells ? String(side) : '')
  // Whoever leaves before the chip lies has won all the same
  engine.end(run)
  setTimeout(() => run === cur && tellEnd(run), FALLS)
}

/** The last chip lies: says who has won. */
function tellEnd(run: Run): void {
  const { turn, winCells } = run.data
  if (winCells) {
    say(t('c4_win', { n: t(`p${turn}`) }), turn)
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
  rests: () => performance.now() - dropped > RESTS,
  ...{ COLS, ROWS, init, draw, drop, check, end, key },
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
