import { ic } from '../../art/icons/interface'
import { esc } from '../../core/dom'
import { t, tx } from '../../core/texts'
import { type ArenaRun, engineOf, fightOf, isBossFight } from './arena-engine'
import type { ArenaFight, ArenaPet } from './arena-fight'
import { isPlayable } from './arena-view'
import { type BossFight, bossPreview } from './boss'
import { GATHER } from './exchange'
import { MOVE_T, MOVES, type MoveTypeId, movesFor } from './moves'
import { queueDots } from './turn-dots'
import { nextTurns, type Side } from './turns'

const YOUR_TURN = { de: 'Du bist dran', en: 'Your turn' }
const passOn = (n: string) =>
  tx({ de: `${n} ist dran. Handy weitergeben`, en: `${n}'s turn, pass the phone` })

/** What a move does, at a glance. */
const SIGNS: Readonly<Record<MoveTypeId, string>> = {
  hit: 'fist',
  strong: 'fximpact',
  multi: 'fxpuff',
  heal: 'heart',
  charm: 'charm',
}

const AHEAD = 4

/** The sides of the next turns, without taking them. */
export const preview = (fight: ArenaFight | BossFight, n: number): Side[] =>
  isBossFight(fight) ? bossPreview(fight, n) : nextTurns(fight, fight.A.spd, fight.B.spd, n)

/** What a move can do, in numbers and signs. */
function facts(type: MoveTypeId): string {
  const { pw, acc, hits, heal, charm } = MOVE_T[type]
  if (heal) return `+${heal.join('-')} ${ic('heart', 'icx')}`
  const power = `${pw}${hits ? `×${hits}` : ''} ${ic('fximpact', 'icx')}`
  return `${power} · ${Math.round(100 * acc)} %${charm ? ` · ${ic('charm', 'icx')}` : ''}`
}

function moveButton({ cd }: ArenaPet, id: string): string {
  const { t: type, n } = MOVES[id]
  const rest = Math.max(0, cd[id] ?? 0)
  const pill = rest ? `<i class="move-rest">${ic('fxhourglass')}${rest}</i>` : ''
  return `<button type="button" class="fight-move is-${type}" data-move="${esc(id)}"${rest ? ' disabled' : ''}>
    ${ic(SIGNS[type])}<span><b>${tx(n)}</b><small>${facts(type)}</small></span>${pill}</button>`
}

const gatherButton = ({ fokus }: ArenaPet) =>
  `<button type="button" class="fight-move is-gather" data-gather>${ic('shield')}
    <span><b>${t('tf_sammeln')}</b><small>${t('tf_fokus', { f: fokus })}</small></span></button>`

/** Two players at one phone are told who plays. */
function heading({ turn, B }: ArenaFight): string {
  if (B.ai) return ''
  return `<p class="fight-heading side-${turn}">${turn === 'A' ? tx(YOUR_TURN) : esc(passOn(B.name))}</p>`
}

let byKeyboard = false

/** Draws who comes next, and what can be done now. */
export function renderMoves(run: ArenaRun, root: HTMLElement): void {
  const fight = fightOf(run)
  const queue = root.querySelector('#ar-queue')
  const grid = root.querySelector('#ar-moves')
  if (!fight || !queue || !grid) return
  const runs = fight.stage === 'fight'
  const scene = root.querySelector<HTMLElement>('.arena-fight-scene')!
  scene.dataset.turn = runs ? fight.turn : ''
  queue.innerHTML = runs ? queueDots([fight.turn, ...preview(fight, AHEAD)]) : ''
  grid.toggleAttribute('inert', fight.busy)
  if (!runs) {
    grid.replaceChildren()
    return
  }
  const fighter = fight[fight.turn]
  if (!isPlayable(fight)) {
    grid.innerHTML = `<p class="fight-waits side-${fight.turn}">${esc(fighter.name)} <i>…</i></p>`
    return
  }
  const moves = movesFor(fighter.species).map(id => moveButton(fighter, id))
  grid.innerHTML = heading(fight) + moves.join('') + gatherButton(fighter)
  // Who chose by keyboard goes on by keyboard
  if (byKeyboard) grid.querySelector<HTMLElement>('button:not(:disabled)')?.focus({ preventScroll: true })
  const { actions } = fight
  for (const button of grid.querySelectorAll<HTMLElement>('button')) {
    button.onclick = ({ detail }) => {
      byKeyboard = detail === 0
      if (fight.busy || fight.actions !== actions) return
      engineOf(run).doMove(run, root, button.dataset.move ?? GATHER)
    }
  }
}
