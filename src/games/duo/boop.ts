import { $$, esc, h } from '../../core/dom'
import { GAMEIMPL } from '../run'
import { mayMove, type Side, sideName } from '../sides'
import { type BoopGame, boopParade } from '../solo/boop-parade'
import './boop.css'

/** The first four holes are the host's, the others the guest's. */
const ownerOf = (hole: number): Side => (hole < 4 ? 0 : 1)

/** One stage, two halves, one score. */
const engine: BoopGame = {
  ...boopParade,
  init(run, root) {
    boopParade.init(run, root)
    const stage = root.querySelector<HTMLElement>('.boop-parade')!
    stage.classList.add('for-two')
    for (const button of $$<HTMLButtonElement>('#gamedom [data-h]')) {
      const side = ownerOf(Number(button.dataset.h))
      button.dataset.side = String(side)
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
