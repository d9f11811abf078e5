import { $$ } from '../../core/dom'
import { addTexts, t } from '../../core/texts'
import { GAMEIMPL } from '../run'
import { mayMove, sideName } from '../sides'
import { leftRight } from '../solo/left-right'
import { installLookCore, type LookGame } from '../solo/look-core'
import { passTo } from './pack-pass'
import './left-right.css'

const alone = leftRight(({ data }) => t('lr2_ask', { n: sideName(data.turn ?? 0) }))

/** Two guess in turns, for one score. */
const engine: LookGame = {
  ...alone,

  init(run, root) {
    alone.init(run, root)
    run.data.turn = 0
  },

  render(run, root) {
    alone.render(run, root)
    const turn = run.data.turn ?? 0
    root.querySelector<HTMLElement>('.left-right')!.dataset.turn = String(turn)
    for (const arrow of $$<HTMLButtonElement>('#gamedom [data-d]')) arrow.disabled = !mayMove(run, turn)
  },

  passScreen(run, root, player) {
    passTo(run, root, player, () => engine.render(run, root))
  },
}

export function install(): void {
  addTexts({
    de: { lr2_ask: '{n}, wohin schaue ich gleich?' },
    en: { lr2_ask: '{n}, where will I look?' },
  })
  installLookCore(engine, true)
  GAMEIMPL.lr2 = engine
}
