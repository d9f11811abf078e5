import { addTexts } from '../../core/texts'
import { now } from '../../core/time'
import { runPaused, runWentOn } from '../lifecycle'
import { GAMEIMPL, type GameEngine, type GameRun } from '../run'
import { addFaceTexts, cardHTML, ensureSprites } from './face'
import { holdFlights } from './flight'
import * as match from './match'
import { type CardsState, setPaused } from './rules'

const engine: GameEngine<CardsState> & Record<string, unknown> = {
  prepare: ensureSprites,
  init: match.begin,
  tick: match.tick,
  ...{ cardHTML, render: match.render, play: match.play, aiReady: match.aiReady, aiTurn: match.aiTurn },
}

const isMatch = (run: GameRun): run is match.CardsRun => run.id === 'cards' && 'pauseReasons' in run.data

const holdTable = (hold: boolean) => {
  const table = document.querySelector('.card-table')
  if (table) holdFlights(table, hold)
}

export function install(): void {
  GAMEIMPL.cards = engine
  addFaceTexts()
  addTexts({
    de: {
      uno_turn: '{n} ist dran',
      uno_timer: 'Noch {n} s',
      uno_penalty: 'Strafkette: {n} Karten',
      uno_take: '{n} Karten ziehen',
      uno_drawlbl: 'Ziehen',
      uno_wish: 'Wunschfarbe wählen:',
      multi_your_turn: 'Du bist dran',
      multi_partner_turn: 'Dein Partner ist dran …',
      ai_thinks: 'KI denkt …',
      p1: 'Spieler 1',
      p2: 'Spieler 2',
    },
    en: {
      uno_turn: "{n}'s turn",
      uno_timer: '{n} s left',
      uno_penalty: 'Penalty chain: {n} cards',
      uno_take: 'Draw {n} cards',
      uno_drawlbl: 'Draw',
      uno_wish: 'Pick a wish color:',
      multi_your_turn: 'Your turn',
      multi_partner_turn: 'Your partner is playing …',
      ai_thinks: 'AI is thinking …',
      p1: 'Player 1',
      p2: 'Player 2',
    },
  })
  runPaused.on((run, reason) => {
    if (isMatch(run)) setPaused(run.data, reason, true)
    holdTable(true)
  })
  runWentOn.on(run => {
    if (isMatch(run)) Object.assign(run.data, { pauseReasons: {}, _aiBusy004: false, aiReactionAt: now() })
    holdTable(false)
  })
}
