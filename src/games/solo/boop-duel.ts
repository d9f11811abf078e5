/*
 * Runs a reaction duel of ten rounds between two sides of one table. Each round waits a random
 * while, shows a colour, and gives its point to whoever presses that colour first; a wrong or
 * early press gives it to the other side. Buttons and keys both end in the same press function,
 * which closes the round and schedules the next, until the count passes ten and the result is
 * told. The phase in the run's data decides which presses count, and the texts must be installed
 * before a round is drawn.
 */
import { SPECIES_IDS } from '../../art/species'
import { sfx } from '../../audio/graph'
import { $, $$ } from '../../core/dom'
import { hashText } from '../../core/hash'
import { ri, rnd } from '../../core/random'
import { addTexts, type Pair, t, tx } from '../../core/texts'
import { diary } from '../../garden/diary'
import { burst } from '../../shell/particles'
import { vib } from '../../shell/vibration'
import { activePet } from '../../state/game-state'
import { ensurePetImg, type Mood, petPicture } from '../pet-pictures'
import { plushPicture } from '../plush-pictures'
import { endRun, setScore } from '../result'
import { cur, GAMEIMPL, type GameEngine, type GameRun, gameWait006 } from '../run'
import { mayMove } from '../sides'
import './boop-duel.css'

type Player = 1 | 2

export interface BoopDuel {
  /** 0 before the first, 11 after the last. */
  round: number
  /** Points of the lower side, which is the player's, and of the upper one. */
  s1: number
  s2: number
  /**
   * Goes from 'idle' to 'wait', then to 'go' when the colour appears, and to 'cool' at the first
   * press that counts. An early press goes straight from 'wait' to 'cool'.
   */
  phase: 'idle' | 'wait' | 'go' | 'cool'
  /** The colour to press; -1 while none is shown. */
  target: number
  /** When it appeared. */
  shownAt?: number
  /** The colour that is still to come. */
  t?: { cancel(): void }
}

/**
 * Adds the flag to the shared run type, since it belongs to the run and not to the duel's data.
 */
declare module '../run' {
  interface GameRun {
    _finishScheduled?: boolean
  }
}

type Run = GameRun<BoopDuel>

const ROUNDS = 10
const COLS = [
  { colour: '#FF9AA2', name: { de: 'rosa', en: 'pink' } },
  { colour: '#FFD97D', name: { de: 'gelb', en: 'yellow' } },
  { colour: '#9AD0EC', name: { de: 'blau', en: 'blue' } },
] satisfies { colour: string; name: Pair }[]

const nameOf = (player: Player) => t(`duel_p${player}`)

/** One side of the table: its pet, its score and its three buttons. */
function panel(player: Player, rival: string): string {
  // The index in `data-du` is the colour's place in COLS, the same number that `target` holds:
  // "2-1" is yellow on the upper side.
  const buttons = COLS.map(
    ({ colour, name }, i) =>
      `<button type="button" data-du="${player}-${i}" aria-label="${tx(name)}" style="--colour:${colour}"></button>`,
  )
  const face =
    player === 1
      ? '<canvas width="160" height="172"></canvas>'
      : `<img src="${rival}" alt="" draggable="false">`
  return `<section class="side" data-side="${player}"><div class="who">${face}<b>${nameOf(player)} · <span id="du-s${player}">0</span></b></div>
    <div class="colours">${buttons.join('')}</div></section>`
}

function showPet(mood: Mood): void {
  // Just the lower side has a canvas, as its pet changes its mood; the rival stays one still
  // image. Without a canvas or a picture the old drawing is left alone.
  const paper = $<HTMLCanvasElement>('.boop-duel canvas')?.getContext('2d')
  const pet = petPicture(mood)
  if (!paper || !pet) return
  paper.clearRect(0, 0, 160, 172)
  paper.drawImage(pet, 0, 0, 160, 172)
}

function init(run: Run, root: HTMLElement): void {
  run.data = { round: 0, s1: 0, s2: 0, phase: 'idle', target: -1 }
  setScore(0, `<span id="du-r">${t('duel_round', { r: 1 })}</span>`)
  // Nobody should take the other side for their own pet
  const others = SPECIES_IDS.filter(species => species !== activePet()?.species)
  // Picked by the run's id and not by chance, so the same run shows the same rival for the same
  // active pet.
  const rival = plushPicture(others[hashText(run.runId) % others.length], 'happy')
  const faced = run.matchMode === 'ai' || run.matchMode === 'live' ? '' : ' faced'
  root.innerHTML = `<div class="boop-duel${faced}">${panel(2, rival)}<div id="du-mid" role="status">${t('duel_wait')}</div>${panel(1, rival)}</div>`
  showPet('happy')
  for (const button of $$('#gamedom [data-du]')) {
    const [player, colour] = button.dataset.du!.split('-').map(Number)
    const act = () => press(run, player as Player, colour, root)
    // Acts as the finger comes down, since speed decides the round. The click that follows a
    // finger has a detail of 1 or more and is ignored; one from the keyboard has 0 and still
    // counts.
    button.onpointerdown = act
    button.onclick = event => {
      if (!event.detail) act()
    }
  }
  next(run, root)
}

function showMiddle(words: string, look: '' | 'shown' | 'told', target = -1): void {
  const middle = $('#du-mid')
  if (!middle) return
  middle.textContent = words
  middle.className = look
  middle.dataset.target = String(target)
  // A target of -1 finds no colour, and the empty string then removes the property from the
  // element.
  middle.style.setProperty('--colour', COLS[target]?.colour ?? '')
}

/** The next round, or the end. */
function next(run: Run, root: HTMLElement): void {
  const { data } = run
  // Counts up before the check, so the tenth round is still played and the eleventh call ends the
  // duel.
  data.round++
  if (data.round > ROUNDS) {
    finish(run)
    return
  }
  $('#du-r')?.replaceChildren(t('duel_round', { r: data.round }))
  Object.assign(data, { phase: 'wait', target: -1 })
  const table = root.querySelector<HTMLElement>('.boop-duel')
  table?.removeAttribute('data-won')
  table?.setAttribute('data-waits', '')
  showPet('happy')
  showMiddle(t('duel_wait'), '')
  // The handle is kept so that an early press can cancel the colour; otherwise it would still
  // appear and reopen a round already decided.
  data.t = gameWait006(
    run,
    () => {
      Object.assign(data, { target: ri(0, 2), phase: 'go', shownAt: performance.now() })
      table?.removeAttribute('data-waits')
      showMiddle('', 'shown', data.target)
      sfx('tick')
    },
    rnd(900, 2200),
  )
}

/** A colour is pressed: the first press of a round that counts decides it. */
function press(run: Run, player: Player, colour: number, root: HTMLElement): void {
  const { data } = run
  // A press counts only in the current run, while it is being played, and for a side that may
  // move. Sides are numbered from 0 there, players from 1.
  if (run !== cur || run.state !== 'play' || !mayMove(run, player === 1 ? 0 : 1)) return
  if (data.phase !== 'go' && data.phase !== 'wait') return
  // With `target` 2, player 1 scores by pressing 2, while pressing 0 gives the point to player 2.
  // During 'wait' no colour is right.
  const isRight = data.phase === 'go' && colour === data.target
  if (isRight) vib(15)
  else if (data.phase === 'wait') vib(30)
  sfx(isRight ? 'catch' : 'bad')
  data.t?.cancel()
  // Set before anything is shown, so a second press in the same round is turned away above.
  data.phase = 'cool'
  const winner = isRight ? player : player === 1 ? 2 : 1
  data[`s${winner}`]++
  show(root, player, colour, winner, isRight)
  for (const side of [1, 2] as const) $(`#du-s${side}`)?.replaceChildren(String(data[`s${side}`]))
  // The run's score is that of the leading side, whichever it is; the two counts stay separate in
  // the data.
  setScore(Math.max(data.s1, data.s2))
  // Leaves 700 ms to see who won the point before the next wait begins.
  gameWait006(run, () => next(run, root), 700)
}

/** A paw lands in the middle, and both pets show what they think of it. */
function show(root: HTMLElement, player: Player, colour: number, winner: Player, isRight: boolean): void {
  root.querySelector<HTMLElement>('.boop-duel')?.setAttribute('data-won', String(winner))
  showPet(winner === 1 ? 'excited' : 'cry')
  const middle = $('#du-mid')
  const button = root.querySelector(`[data-du="${player}-${colour}"]`)
  // The middle is pushed away from whoever pressed: up from the lower side, down from the upper.
  const push = player === 1 ? '-9px' : '9px'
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

/** Tells who has won, and pays, once: who leaves before the result card has come keeps the prize. */
function finish(run: Run): void {
  // The flag makes a second call do nothing, so the diary entry and the result come once per run.
  if (run._finishScheduled) return
  run._finishScheduled = true
  const { s1, s2 } = run.data
  // The higher score comes first whoever holds it, so 4 to 6 is told as 6:4.
  const [a, b] = [Math.max(s1, s2), Math.min(s1, s2)]
  const p = nameOf(s1 >= s2 ? 1 : 2)
  diary('duel', { p, a, b })
  const table = $('.boop-duel')
  table?.removeAttribute('data-waits')
  table?.setAttribute('data-won', s1 === s2 ? '' : s1 > s2 ? '1' : '2')
  showPet(s1 >= s2 ? 'excited' : 'cry')
  showMiddle(s1 === s2 ? t('duel_draw', { a, b }) : t('duel_win', { p, a, b }), 'told')
  // Null stands for a draw; otherwise it is a win when the lower side has more points.
  endRun(s1 === s2 ? null : s1 > s2)
}

/** The lower side by the first digits, the upper one by the row of letters below them. */
const KEYS: Record<string, [Player, number]> = {
  ...{ Digit1: [1, 0], Digit2: [1, 1], Digit3: [1, 2] },
  ...{ KeyQ: [2, 0], KeyW: [2, 1], KeyE: [2, 2] },
}

function key(code: string, down: boolean, run: Run): boolean {
  const pressed = KEYS[code]
  // False leaves a foreign key alone. The duel's own keys answer true on release as well, though
  // they act only on the way down.
  if (!pressed) return false
  if (down) press(run, ...pressed, $('#gamedom')!)
  return true
}

const engine: GameEngine<BoopDuel> & Record<string, unknown> = {
  seen: 2200,
  prepare: () => void ensurePetImg(),
  ...{ init, next, press, finish, key, COLS },
}

export function install(): void {
  addTexts({
    de: {
      duel_round: 'Runde {r}/10',
      duel_wait: 'Achtung…',
      duel_p1: 'Spieler 1',
      duel_p2: 'Spieler 2',
      duel_draw: 'Unentschieden {a}:{b}. Kuschel-Rematch?',
      duel_win: '{p} gewinnt {a}:{b}!',
    },
    en: {
      duel_round: 'Round {r}/10',
      duel_wait: 'Ready…',
      duel_p1: 'Player 1',
      duel_p2: 'Player 2',
      duel_draw: 'Draw {a}:{b}, cuddle rematch?',
      duel_win: '{p} wins {a}:{b}!',
    },
  })
  GAMEIMPL.duel = engine
}
