import { ic } from '../../art/icons/interface'
import { addTexts, t } from '../../core/texts'
import type { GameRun } from '../run'
import { type Side, sideName } from '../sides'
import './match.css'

/** Says who comes next. Against the computer nobody passes the phone on. */
export const nextUp = (run: GameRun, side: Side): string =>
  t(run.matchMode === 'ai' ? 'c4_turn' : 'uno_pass', { n: sideName(side) })

/** Between two turns: the next player takes over, and begins when ready. On two phones nobody has to wait. */
export function passTo(run: GameRun, root: HTMLElement, side: Side, begin: () => void): void {
  if (run.matchMode === 'live') {
    begin()
    return
  }
  root.innerHTML = `<section class="gcard pass-card">${ic('handshake')}<h2>${nextUp(run, side)}</h2>
    <button type="button" class="btn mint" id="pm-go">${t('uno_ready')}</button></section>`
  const go = root.querySelector<HTMLElement>('#pm-go')!
  go.onclick = begin
  go.focus({ preventScroll: true })
}

export function install(): void {
  addTexts({
    de: { uno_pass: 'Weitergeben an {n}!', uno_ready: 'Bereit. Karten zeigen' },
    en: { uno_pass: 'Pass to {n}!', uno_ready: 'Ready, show cards' },
  })
}
