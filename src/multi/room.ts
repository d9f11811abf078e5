import { $ } from '../core/dom'
import { event, slot } from '../core/seams'
import { LANG } from '../core/texts'
import { closeGame, refusal } from '../games/games'
import { cur, type GameRun } from '../games/run'
import { toast } from '../shell/toasts'
import { activePet, S } from '../state/game-state'
import { isPlaying } from '../state/playing'
import { saveStore } from '../state/save-port'
import { RoomEngine } from './room-engine'
import type { RoomGame } from './room-protocol'
import { canShow } from './room-views'

/** Milliseconds between two looks at the match. */
const EVERY = 16

/** Whether this phone may get ready for a game; otherwise the player is told why not. */
function mayPlay(game: RoomGame): boolean {
  if (!isPlaying()) return false
  const reason = refusal(game)
  if (reason) toast(...reason)
  return !reason
}

/** What the others see of this phone's player. */
function ownProfile() {
  const pet = activePet()
  const { species = 'mopsi', stage = 'baby', acc = [], form, gold } = pet ?? {}
  const name = saveStore.nickname(S, LANG)
  return { name, species, stage, acc, form, gold: Boolean(gold), mode: S.mode }
}

/** The room of this phone. Whoever carries its texts puts its own way of sending into `io`. */
export const room = new RoomEngine(
  { send: () => false },
  { profile: ownProfile, allowed: mayPlay, shows: canShow },
)

/** Whether an online match has taken the room over. Online play fills it. */
export const onlineOwnsRoom = slot(() => false)

/** Leads from the room of an online match to where players meet. Online play fills it; until then the room only closes. */
export const leaveRoom = slot(() => closeRoom())

/** Hears what the phones around have sent, before each look at the match. */
export const roomNews = slot(() => {})

/** The room is gone; whoever connected its phones lets them go. */
export const roomClosed = event()

/** What the room is doing now. */
export const doing = {
  /** It opens the game of a match. */
  launching: false,
  /** It moves the open run itself: nobody asks it again whether that may be. */
  applying: false,
  /** The timer by which the match goes on; 0 while it stands still. */
  timer: 0,
}

/** The open run, when the match of this room is played in it and a player, not the room itself, does something. */
export const playedRoom = (): GameRun | null => (doing.applying ? null : roomRun())

export const roomRun = (): GameRun | null => (cur?.matchMode === 'room007' ? cur : null)

/** Does what the room itself decides. */
export function asRoom<T>(act: () => T, launching = false): T {
  const before = { applying: doing.applying, launching: doing.launching }
  Object.assign(doing, { applying: true, launching })
  try {
    return act()
  } finally {
    Object.assign(doing, before)
  }
}

let last = 0

/** The countdown lies over the game until play begins. */
export function showCountdown(): void {
  const shown = $('#room007-countdown')
  if (!roomRun() || room.state !== 'countdown') {
    shown?.remove()
    return
  }
  const count = String(Math.max(1, Math.ceil(room.countdown)))
  if (shown?.textContent === count) return
  shown?.remove()
  const number = document.createElement('div')
  number.id = 'room007-countdown'
  number.append(count)
  $('#gamearea')?.append(number)
}

/** From now on the match goes on by itself. */
export function beginRelay(): void {
  if (doing.timer) return
  last = performance.now()
  doing.timer = window.setInterval(() => {
    roomNews()
    const time = performance.now()
    room.tick((time - last) / 1000)
    last = time
    showCountdown()
  }, EVERY)
}

/** The room is gone, and the match in it. */
export function closeRoom(): void {
  clearInterval(doing.timer)
  doing.timer = 0
  if (roomRun()) asRoom(closeGame)
  $('#room007-panel')?.remove()
  room.reset()
  roomClosed()
}
