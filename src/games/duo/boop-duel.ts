import { sfx } from '../../audio/sound'
import { $, $$, esc, plain } from '../../core/dom'
import { ri, rnd } from '../../core/random'
import { addTexts, type Pair, t, tx } from '../../core/texts'
import { diary } from '../../garden/diary'
import { burst } from '../../shell/particles'
import { vib } from '../../shell/vibration'
import type { GameActions } from '../actions'
import { ensurePetImg, type Mood, petPicture, rivalPicture } from '../pet-pictures'
import { endRun, setScore } from '../result'
import { afterPlay, cur, GAMEIMPL, type GameEngine, type GameRun, playTime, waitInPlay } from '../run'
import { ownSide, playMove, type Side, sideName, tellGuest } from '../sides'
import { type BoopDuel, decide, LATEST, other, type Player, takePress } from './boop-duel-rules'
import { prepareRival } from './match'
import './boop-duel.css'

type Run = GameRun<BoopDuel>
type Press = GameActions['duel']

export const ROUNDS = 10
const COLS = [
  { colour: '#FF9AA2', name: { de: 'rosa', en: 'pink' } },
  { colour: '#FFD97D', name: { de: 'gelb', en: 'yellow' } },
  { colour: '#9AD0EC', name: { de: 'blau', en: 'blue' } },
] satisfies { colour: string; name: Pair }[]

const nameOf = (player: Player) => sideName(player === 1 ? 0 : 1)

/** Who holds the phone sits below, on side 1 of the table. */
const sideOf = (run: Run, player: Player): Player => (ownSide(run) === 0 ? player : other(player))

/** One side of the table: its pet, its score and its three buttons. */
function panel(run: Run, player: Player): string {
  const side = sideOf(run, player)
  const isLocked = run.matchMode === 'live' && side === 2
  const buttons = COLS.map(
    ({ colour, name }, i) =>
      `<button type="button" data-du="${player}-${i}" aria-label="${tx(name)}" style="--colour:${colour}"${isLocked ? ' disabled' : ''}></button>`,
  )
  return `<section class="side" data-side="${side}"><div class="who"><canvas width="160" height="172"></canvas><b>${esc(nameOf(player))} · <span id="du-s${player}">0</span></b></div>
    <div class="colours">${buttons.join('')}</div></section>`
}

const faces: Record<Player, Mood> = { 1: 'happy', 2: 'happy' }

/** The pet of a side makes this face, as soon as it is drawn: on two phones a match begins at once. */
function showPet(run: Run, side: Player, mood: Mood): void {
  faces[side] = mood
  const pet = (side === 1 ? petPicture : rivalPicture)(mood)
  if (!pet) {
    const isWanted = () => run === cur && faces[side] === mood
    afterPlay(60, isWanted, () => showPet(run, side, mood))
    return
  }
  const paper = $<HTMLCanvasElement>(`.boop-duel [data-side="${side}"] canvas`)?.getContext('2d')
  paper?.clearRect(0, 0, 160, 172)
  paper?.drawImage(pet, 0, 0, 160, 172)
}

function showPets(run: Run, own: Mood, rival: Mood): void {
  showPet(run, 1, own)
  showPet(run, 2, rival)
}

function init(run: Run, root: HTMLElement): void {
  prepareRival(run)
  run.data = { round: 0, s1: 0, s2: 0, phase: 'idle', target: -1, shownAt: 0 }
  setScore(0, `<span id="du-r">${t('duel_round', { r: 1 })}</span>`)
  const faced = run.matchMode === 'ai' || run.matchMode === 'live' ? '' : ' faced'
  const [above, below] = ownSide(run) === 0 ? ([2, 1] as const) : ([1, 2] as const)
  root.innerHTML = `<div class="boop-duel${faced}">${panel(run, above)}<div id="du-mid" role="status">${t('duel_wait')}</div>${panel(run, below)}</div>`
  showPets(run, 'happy', 'happy')
  for (const button of $$('#gamedom [data-du]')) {
    const [player, colour] = button.dataset.du!.split('-').map(Number)
    const press = () => {
      if (!engine.press(run, player as Player, colour)) return
      // It answers before it is clear who was first
      button.animate([{ scale: '1' }, { scale: '0.86' }, { scale: '1' }], 180)
    }
    button.onpointerdown = press
    button.onclick = event => {
      if (!event.detail) press()
    }
  }
  shown = ''
  next(run)
}

function showMiddle(words: string, look: '' | 'shown' | 'told', target = -1): void {
  const middle = $('#du-mid')
  if (!middle) return
  middle.textContent = words
  middle.className = look
  middle.dataset.target = String(target)
  middle.style.setProperty('--colour', COLS[target]?.colour ?? '')
}

/** The next round, or the end. */
function next(run: Run): void {
  const { data } = run
  const round = ++data.round
  Object.assign(data, { phase: 'wait', target: -1, pressed: undefined })
  if (round > ROUNDS) {
    engine.finish(run)
    return
  }
  render(run)
  const showColour = () => {
    // Somebody was too early
    if (data.round !== round || data.phase !== 'wait') return
    Object.assign(data, { target: ri(0, 2), phase: 'go', shownAt: playTime() })
    render(run)
    tellGuest(run)
  }
  waitInPlay(run, showColour, rnd(900, 2200))
}

/** A colour is pressed. On two phones nobody knows at once who was first. */
function act(run: Run, side: Side, press: Press): boolean {
  const { data } = run
  if (!takePress(data, side ? 2 : 1, press, playTime(), run.matchMode === 'live')) return false
  const { first } = data
  if (!first) {
    tellPress(run)
    return true
  }
  const nobodyElse = () => {
    if (data.first !== first) return
    decide(data, first)
    tellPress(run)
    tellGuest(run)
  }
  waitInPlay(run, nobodyElse, LATEST)
  return true
}

/** The round is decided; soon comes the next. */
function tellPress(run: Run): void {
  setScore(Math.max(run.data.s1, run.data.s2))
  render(run)
  waitInPlay(run, () => next(run), 700)
}

/** What the page shows; a second phone is told the same several times. */
let shown = ''
/** Since when it shows the colour, by the clock of the game on this phone. */
let seenAt = 0

function render(run: Run): void {
  const { round, phase, target, pressed, s1, s2 } = run.data
  const now = `${round} ${phase}`
  if (now === shown) return
  shown = now
  const table = $('.boop-duel')
  $('#du-r')?.replaceChildren(t('duel_round', { r: Math.min(ROUNDS, round) }))
  $('#du-s1')?.replaceChildren(String(s1))
  $('#du-s2')?.replaceChildren(String(s2))
  table?.toggleAttribute('data-waits', phase === 'wait' && round <= ROUNDS)
  if (round > ROUNDS) tellEnd(run)
  else if (phase === 'go') {
    showMiddle('', 'shown', target)
    seenAt = playTime()
    sfx('tick')
  } else if (phase === 'cool' && pressed) showPress(run, pressed)
  else {
    table?.removeAttribute('data-won')
    showPets(run, 'happy', 'happy')
    showMiddle(t('duel_wait'), '')
  }
}

/** A paw lands in the middle, and both pets show what they think of it. */
function showPress(run: Run, { player, colour, isRight }: NonNullable<BoopDuel['pressed']>): void {
  const side = sideOf(run, player)
  const winner = isRight ? side : other(side)
  sfx(isRight ? 'catch' : 'bad')
  if (side === 1) vib(isRight ? 15 : 30)
  $('.boop-duel')?.setAttribute('data-won', String(winner))
  showPets(run, winner === 1 ? 'excited' : 'cry', winner === 2 ? 'excited' : 'cry')
  const middle = $('#du-mid')
  const button = $(`#gamedom [data-du="${player}-${colour}"]`)
  const push = side === 1 ? '-9px' : '9px'
  middle?.animate(
    [{ translate: '0 0' }, { translate: `0 ${push}`, scale: '1.04 0.9' }, { translate: '0 0' }],
    260,
  )
  button?.animate(
    isRight
      ? [{ scale: '1' }, { scale: '0.8' }, { scale: '1.16' }, { scale: '1' }]
      : [{ translate: '-7px' }, { translate: '7px' }, { translate: '-4px' }, { translate: '0' }],
    320,
  )
  const box = middle?.getBoundingClientRect()
  if (isRight && box) burst(box.left + box.width / 2, box.top + box.height / 2, COLS[colour].colour, 12)
}

/** Who is named at the end, with the points of both: on a draw player 1. */
function verdict({ s1, s2 }: BoopDuel) {
  return { p: nameOf(s1 >= s2 ? 1 : 2), a: Math.max(s1, s2), b: Math.min(s1, s2) }
}

function tellEnd(run: Run): void {
  const { s1, s2 } = run.data
  const won = s1 === s2 ? '' : sideOf(run, s1 > s2 ? 1 : 2)
  $('.boop-duel')?.setAttribute('data-won', String(won))
  showPets(run, won === 2 ? 'cry' : 'excited', won === 1 ? 'cry' : 'excited')
  showMiddle(plain(t(won ? 'duel_win' : 'duel_draw', verdict(run.data))), 'told')
}

/** Tells who has won, and pays, once: who leaves before the result card has come keeps the prize. */
function finish(run: Run): void {
  const { s1, s2 } = run.data
  render(run)
  if (endRun(s1 === s2 ? null : s1 > s2)) diary('duel', verdict(run.data))
}

/** The lower side by the first digits, the upper one by the row of letters below them. */
const KEYS: Record<string, [Player, number]> = {
  Digit1: [1, 0],
  Digit2: [1, 1],
  Digit3: [1, 2],
  KeyQ: [2, 0],
  KeyW: [2, 1],
  KeyE: [2, 2],
}

function key(code: string, down: boolean, run: Run): boolean {
  const pressed = KEYS[code]
  if (!pressed) return false
  if (down) engine.press(run, ...pressed)
  return true
}

const engine = {
  seen: 2200,
  prepare() {
    void ensurePetImg()
    prepareRival()
  },
  init,
  act,
  next,
  finish,
  key,
  COLS,
  follow: render,
  press(run: Run, player: Player, color: number): boolean {
    const { round, phase } = run.data
    const after = phase === 'go' ? playTime() - seenAt : -1
    return playMove(run, player === 1 ? 0 : 1, { kind: 'press', color, round, after })
  },
} satisfies GameEngine<BoopDuel, Press> & Record<string, unknown>

export function install(): void {
  addTexts({
    de: {
      duel_round: 'Runde {r}/10',
      duel_wait: 'Achtung…',
      duel_draw: 'Unentschieden {a}:{b}. Kuschel-Rematch?',
      duel_win: '{p} gewinnt {a}:{b}!',
    },
    en: {
      duel_round: 'Round {r}/10',
      duel_wait: 'Ready…',
      duel_draw: 'Draw {a}:{b}, cuddle rematch?',
      duel_win: '{p} wins {a}:{b}!',
    },
  })
  GAMEIMPL.duel = engine
}
