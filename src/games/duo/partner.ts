import { sfx } from '../../audio/sound'
import { $, h } from '../../core/dom'
import { slot } from '../../core/seams'
import { addTexts, t, tx } from '../../core/texts'
import { toast } from '../../shell/toasts'
import { GAMES, type GameId } from '../catalogue'
import { closeGame, gameOpened, startRun } from '../games'
import { liveLine } from '../live-adapter'
import { cur, type GameRun, nextMatchMode } from '../run'
import './match.css'

const OPEN = { de: 'Mehrspieler öffnen', en: 'Open multiplayer' }
const ONLY_IN_APP = {
  de: 'Mehrspieler ist in der Android-App mit Konto verfügbar.',
  en: 'Multiplayer is available in the Android app with an account.',
}

/** Leads to those who play on the Internet, for one game when it is named; the online rooms fill it. */
export const openMultiplayer = slot((_game?: GameId): void => toast(tx(ONLY_IN_APP), 'help'))

/** A game for friends waits for the second phone. */
const needsPartner = ({ id, matchMode }: GameRun): boolean =>
  GAMES[id].cat === 'koop' && (matchMode || nextMatchMode) !== 'test-harness' && !liveLine()?.connected()

/** The start card leads to where a partner can be found. */
function sendToPartner(run: GameRun): void {
  const start = $('#g-start')
  if (!start || !needsPartner(run)) return
  start.before(h('span', { cls: 'pill game-coop-need', role: 'note' }, t('multi_needs_peer')))
  start.textContent = tx(OPEN)
  start.onclick = () => {
    sfx('pop')
    closeGame()
    openMultiplayer()
  }
}

export function install(): void {
  addTexts({
    de: {
      multi_needs_peer:
        'Für dieses Koop-Spiel brauchst du eine gemeinsame Internet-Partie mit Konto. Öffne Freunde oder Mehrspieler im Internet.',
    },
    en: {
      multi_needs_peer:
        'This co-op game needs a shared Internet match with an account. Open Friends or Internet multiplayer.',
    },
  })
  gameOpened.on(sendToPartner)
  startRun.layer(inner => () => {
    if (cur?.state !== 'intro' || !needsPartner(cur)) return inner()
    toast(t('multi_needs_peer'), 'help')
    return false
  })
}
