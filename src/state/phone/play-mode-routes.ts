import { tx } from '../../core/texts'
import { GAMES, type GameId, isGame } from '../../games/catalogue'
import { leave as leaveDepths } from '../../games/combat/depth-layer'
import { openMultiplayer } from '../../games/duo/partner'
import { closeGame, launchGame, openGame } from '../../games/games'
import { chooseGame } from '../../games/hall'
import { offerToGoOn, pauseRun } from '../../games/lifecycle'
import { cur, nextMatchMode } from '../../games/run'
import { meetingPlace } from '../../multi/nearby-entry'
import { dlg } from '../../shell/dialog'
import { gameHeld, isHolding } from './hold'
import { deedLost } from './save-failure'

const TEXTS = {
  choose: { de: 'Spielart wählen', en: 'Choose play mode' },
  how: {
    de: 'Allein gegen KI oder mit anderen im Internet spielen.',
    en: 'Play solo against AI or with others online.',
  },
  alone: { de: 'Allein gegen KI', en: 'Solo against AI' },
  online: { de: 'Mehrspieler im Internet', en: 'Internet multiplayer' },
}

/** Against whom? */
function choose(id: GameId): true {
  dlg({
    title: tx(TEXTS.choose),
    text: tx(TEXTS.how),
    btns: [
      { label: tx(TEXTS.alone), cls: 'mint', cb: () => void launchGame(id, 'ai') },
      { label: tx(TEXTS.online), cls: 'lilac', cb: () => openMultiplayer(id) },
    ],
  })
  return true
}

/** On the phone, who plays with others meets them on the Internet; all else is played as in a browser. */
export function install(): void {
  meetingPlace.fill(() => game => openMultiplayer(game as GameId))
  chooseGame.layer(_inner => id => {
    if (isHolding()) return false
    return GAMES[id].cat === 'vs' ? choose(id) : openGame(id)
  })
  openGame.layer(inner => id => {
    if (isHolding() || !isGame(id)) return false
    // Whoever launches a match says how it is played
    if (nextMatchMode || GAMES[id].cat === 'solo') return inner(id)
    openMultiplayer(id)
    return true
  })
  gameHeld.on(() => {
    // It may have been paused before: a partner still has to hear that nobody is here now
    pauseRun('background')
    offerToGoOn()
  })
  deedLost.on(() => {
    if (cur) closeGame()
    leaveDepths()
  })
}
