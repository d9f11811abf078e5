/*
 * Ties the card game to the engine that all games share. Each call is handed on by the run's
 * matchMode: to the room view, to the live table of two phones, or else to the match against the
 * computer. install registers the engine, the texts and the two listeners that hold and release a
 * match together with its flying cards.
 */
import { $, $$ } from '../../core/dom'
import { addTexts } from '../../core/texts'
import { now } from '../../core/time'
import type { GameActions } from '../actions'
import { arrowFocus } from '../arrow-focus'
import { runPaused, runWentOn } from '../lifecycle'
import { GAMEIMPL, type GameEngine, type GameRun } from '../run'
import { addFaceTexts, cardHTML } from './face'
import { holdFlights } from './flight'
import * as live from './live-table'
import * as match from './match'
import * as roomView from './room-view'
import { type CardsState, setPaused } from './rules'

const isRoom = ({ matchMode }: GameRun) => matchMode === 'room007'
const isLive = ({ matchMode }: GameRun) => matchMode === 'live'

/** The arrows lead to what may be done: a colour, while one is to be chosen, else a card that fits, or the pile. */
function key(code: string, down: boolean): boolean {
  if (!down) return false
  const colours = $$('.card-table .passcard button')
  const cards = $$('.card-own-hand .fits, #uno-drawpile:enabled')
  // While colours are offered, the cards are out of reach for the arrows, so a wish can't be left
  // half made.
  return arrowFocus(code, colours.length ? colours : cards)
}

/** Who leads a match: the rules against the computer, a room, or two phones. */
const engine: GameEngine<CardsState, GameActions['cards']> & Record<string, unknown> = {
  prepare: match.prepare,
  key,
  init(run, root) {
    if (isRoom(run)) roomView.followRoom(run, root)
    else if (isLive(run)) live.begin(run)
    else match.begin(run, root)
  },
  tick(run, dt) {
    const root = $('#gamedom')
    // Without a root a room falls through to match.tick, which finds no root either and returns at
    // once.
    if (isRoom(run) && root) roomView.followRoom(run, root)
    else if (isLive(run)) live.tick(run, dt)
    else match.tick(run, dt)
  },
  move(run) {
    if (isLive(run)) live.show(run)
  },
  act: live.act,
  foresee: live.foresee,
  coast: live.coast,
  cardHTML,
  render: match.render,
  play: match.play,
  aiReady: match.aiReady,
  aiTurn: match.aiTurn,
  // A flight that is held would keep the whole table in memory
  dispose() {
    // Cancelling does not fire onfinish, so no landed callback runs for a table that is being
    // left.
    for (const flight of $('.card-table')?.getAnimations({ subtree: true }) ?? []) flight.cancel()
  },
}

/**
 * The id alone does not tell the shape of the data; setPaused needs the one that has pauseReasons.
 */
const isMatch = (run: GameRun): run is match.CardsRun => run.id === 'cards' && 'pauseReasons' in run.data

const holdTable = (hold: boolean) => {
  const table = document.querySelector('.card-table')
  if (table) holdFlights(table, hold)
}

export function install(): void {
  GAMEIMPL.cards = engine
  roomView.install()
  addFaceTexts()
  addTexts({
    de: {
      uno_timer: 'Noch {n} s',
      uno_penalty: 'Strafkette: {n} Karten',
      uno_take: '{n} Karten ziehen',
      uno_drawlbl: 'Ziehen',
      uno_wish: 'Wunschfarbe wählen:',
      multi_your_turn: 'Du bist dran',
      multi_partner_turn: 'Dein Partner ist dran …',
      ai_thinks: 'KI denkt …',
    },
    en: {
      uno_timer: '{n} s left',
      uno_penalty: 'Penalty chain: {n} cards',
      uno_take: 'Draw {n} cards',
      uno_drawlbl: 'Draw',
      uno_wish: 'Pick a wish color:',
      multi_your_turn: 'Your turn',
      multi_partner_turn: 'Your partner is playing …',
      ai_thinks: 'AI is thinking …',
    },
  })
  runPaused.on((run, reason) => {
    if (isMatch(run)) setPaused(run.data, reason, true)
    holdTable(true)
  })
  runWentOn.on(run => {
    // All reasons are dropped at once, whichever came first. The computer's thinking starts over:
    // with a delay of 900 ms, a pause after 400 ms still leaves the full 900 to wait.
    if (isMatch(run)) Object.assign(run.data, { pauseReasons: {}, _aiBusy004: false, aiReactionAt: now() })
    holdTable(false)
  })
}
