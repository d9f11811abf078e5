/*
 * Turns the boop parade for one into a match for two, where each side may hit only its own four
 * holes but both share one score. The engine takes over everything from boopParade and replaces
 * what depends on the side. A hit goes through playMove, and act then checks the owner of the hole
 * again before the parade's own act runs.
 */
import { $$, esc, h } from '../../core/dom'
import type { GameActions } from '../actions'
import { GAMEIMPL } from '../run'
import { mayMove, playMove, type Side, sideName } from '../sides'
import { type BoopGame, boopParade } from '../solo/boop-parade'
import { boopPoints } from '../solo/boop-rules'
import './boop.css'

/** The first four holes are the host's, the others the guest's. */
const ownerOf = (hole: number): Side => (hole < 4 ? 0 : 1)

type Boop = GameActions['boop2']

/** One stage, two halves, one score. */
const engine: BoopGame = {
  ...boopParade,
  hit: (run, index) => playMove(run, ownerOf(index), { kind: 'boop', index }),
  act: (run, side, boop) => ownerOf(boop.index) === side && boopParade.act!(run, side, boop),
  // Applies only boopPoints, not the parade's act, and leaves a hole of the other side alone.
  foresee(data, side, { index }: Boop) {
    if (ownerOf(index) === side) boopPoints(data, index)
  },
  // On a second phone
  coast(data, dt) {
    data.timeLeft = Math.max(0, data.timeLeft - dt)
  },
  init(run, root) {
    // Must come first: it builds the stage and the buttons that are looked up and marked below.
    boopParade.init(run, root)
    const stage = root.querySelector<HTMLElement>('.boop-parade')!
    stage.classList.add('for-two')
    for (const button of $$<HTMLButtonElement>('#gamedom [data-h]')) {
      const side = ownerOf(Number(button.dataset.h))
      button.dataset.side = String(side)
      // On a phone that may not move for a side, the holes of that side can't be pressed.
      button.disabled = !mayMove(run, side)
    }
    for (const side of [0, 1] as const) {
      const name = h('span', { cls: 'pill', 'data-side': side }, esc(sideName(side)))
      stage.append(name)
    }
  },
}

export function install(): void {
  GAMEIMPL.boop2 = engine
}
