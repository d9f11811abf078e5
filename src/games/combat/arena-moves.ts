/*
 * Draws the turn queue and the move buttons of an arena fight, and passes a chosen move on.
 * `renderMoves` reads the fight out of the run, asks the engine who plays the side in turn, and
 * fills the grid with a waiting line, locked buttons or live ones. A click doesn't change the
 * fight here: it goes to `playMove`, and the result shows at the next drawing. What was drawn last
 * is remembered on the grid itself, so repeated calls cost little.
 */
import { ic } from '../../art/icons/interface'
import { esc } from '../../core/dom'
import { type Pair, t, tx } from '../../core/texts'
import { playMove } from '../sides'
import { type ArenaRun, engineOf, fightOf, isBossFight, type Player, seenAs } from './arena-engine'
import type { ArenaFight, ArenaPet } from './arena-fight'
import { type BossFight, bossPreview } from './boss'
import { GATHER } from './exchange'
import { MOVE_T, MOVES, type MoveTypeId, movesFor } from './moves'
import { queueDots } from './turn-dots'
import { type FightSide, nextTurns } from './turns'

/** What stands over the moves where two players fight; against the computer nobody has to be told. */
const HEADINGS: Readonly<Record<Exclude<Player, 'computer'>, (name: string) => Pair>> = {
  own: () => ({ de: 'Du bist dran', en: 'Your turn' }),
  // The name goes in raw; `renderMoves` escapes the finished sentence.
  second: n => ({ de: `${n} ist dran. Handy weitergeben`, en: `${n}'s turn, pass the phone` }),
  partner: () => ({ de: 'Dein Partner ist dran …', en: 'Your partner is playing …' }),
}

/** What a move does, at a glance. */
const SIGNS: Readonly<Record<MoveTypeId, string>> = {
  hit: 'fist',
  strong: 'fximpact',
  multi: 'fxpuff',
  heal: 'heart',
  charm: 'charm',
}

/**
 * With the side in turn put in front, the queue gets five sides.
 */
const AHEAD = 4

/** The sides of the next turns, without taking them. */
export const preview = (fight: ArenaFight | BossFight, n: number): FightSide[] =>
  isBossFight(fight) ? bossPreview(fight, n) : nextTurns(fight, fight.A.spd, fight.B.spd, n)

/** What a move can do, in numbers and signs. */
function facts(type: MoveTypeId): string {
  // A healing move shows its range alone, without power or accuracy. With `pw` 12, `hits` 3 and
  // `acc` 0.9 the others read 12×3 and 90 %; rounding hides products such as 28.999999999999996.
  const { pw, acc, hits, heal, charm } = MOVE_T[type]
  if (heal) return `+${heal.join('-')} ${ic('heart', 'icx')}`
  const power = `${pw}${hits ? `×${hits}` : ''} ${ic('fximpact', 'icx')}`
  return `${power} · ${Math.round(100 * acc)} %${charm ? ` · ${ic('charm', 'icx')}` : ''}`
}

function moveButton({ cd }: ArenaPet, id: string): string {
  const { t: type, n } = MOVES[id]
  // A move without an entry in `cd` is ready, and so is one whose count fell below zero.
  const rest = Math.max(0, cd[id] ?? 0)
  const pill = rest ? `<i class="move-rest">${ic('fxhourglass')}${rest}</i>` : ''
  return `<button type="button" class="fight-move is-${type}" data-move="${esc(id)}"${rest ? ' disabled' : ''}>
    ${ic(SIGNS[type])}<span><b>${tx(n)}</b><small>${facts(type)}</small></span>${pill}</button>`
}

/**
 * Has no `data-move`, by which the click handler knows it and plays `GATHER`.
 */
const gatherButton = ({ fokus }: ArenaPet) =>
  `<button type="button" class="fight-move is-gather" data-gather>${ic('shield')}
    <span><b>${t('tf_sammeln')}</b><small>${t('tf_fokus', { f: fokus })}</small></span></button>`

/**
 * Outlives the buttons, which are replaced at a redraw and lose the focus with it.
 */
let byKeyboard = false

/** Draws who comes next, and what can be done now. */
export function renderMoves(run: ArenaRun, root: HTMLElement): void {
  const fight = fightOf(run)
  const queue = root.querySelector('#ar-queue')
  const grid = root.querySelector<HTMLElement>('#ar-moves')
  if (!fight || !queue || !grid) return
  const { turn, stage, actions, B } = fight
  const runs = stage === 'fight'
  const scene = root.querySelector<HTMLElement>('.arena-fight-scene')!
  scene.dataset.turn = runs ? seenAs(run, turn) : ''
  // Must come before the comparison below: `busy` isn't part of it, so a grid could otherwise stay
  // locked after a move.
  grid.toggleAttribute('inert', fight.busy)
  const fighter = fight[turn]
  // A partner's phone tells of the fight many times a second: buttons under a finger stay what they are
  const shown = JSON.stringify([turn, stage, actions, fighter.cd, fighter.fokus])
  if (grid.dataset.shown === shown) return
  grid.dataset.shown = shown
  queue.innerHTML = runs ? queueDots([turn, ...preview(fight, AHEAD)].map(side => seenAs(run, side))) : ''
  if (!runs) {
    grid.replaceChildren()
    return
  }
  const player = engineOf(run).playerOf(run, turn)
  if (player === 'computer') {
    grid.innerHTML = `<p class="fight-waits side-${seenAs(run, turn)}">${esc(fighter.name)} <i>…</i></p>`
    return
  }
  const words = esc(tx(HEADINGS[player](fighter.name)))
  const moves = movesFor(fighter.species).map(id => moveButton(fighter, id))
  const heading = B.ai ? '' : `<p class="fight-heading side-${seenAs(run, turn)}">${words}</p>`
  grid.innerHTML = heading + moves.join('') + gatherButton(fighter)
  const buttons = [...grid.querySelectorAll<HTMLButtonElement>('button')]
  // A partner's moves can be seen but not chosen, so they get neither focus nor handlers.
  if (player === 'partner') {
    for (const button of buttons) button.disabled = true
    return
  }
  // Who chose by keyboard goes on by keyboard
  if (byKeyboard) buttons.find(({ disabled }) => !disabled)?.focus({ preventScroll: true })
  for (const button of buttons) {
    button.onclick = ({ detail }) => {
      // A click made by keyboard has a `detail` of 0, one by finger or mouse counts from 1.
      byKeyboard = detail === 0
      // Read anew, since the fight may have moved on since the drawing. If 3 actions were counted
      // then and 4 now, the tap belongs to a past turn and is dropped.
      const now = fightOf(run)
      if (now?.busy || now?.actions !== actions) return
      playMove(run, turn === 'A' ? 0 : 1, { kind: 'move', move: button.dataset.move ?? GATHER })
    }
  }
}
