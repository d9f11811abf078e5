import { SPECIES_IDS } from '../../art/species'
import { sfx } from '../../audio/sound'
import { Nutrition } from '../../care/rules/nutrition'
import { $, h } from '../../core/dom'
import { slot } from '../../core/seams'
import { tx } from '../../core/texts'
import { now } from '../../core/time'
import { activePet, S } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { AI_IDS043, BotController } from '../bots'
import { type Looks, prepareGait } from '../gait-sprites'
import { endRun, setScore } from '../result'
import { cur, type GameRun, nextMatchMode } from '../run'
import { isWholeWithin, type Kernel, type RoomAction, type RoomState } from './kernel'
import './room-games.css'

declare module '../run' {
  interface GameRun {
    /** The computer at seat 1. */
    _bot043?: BotController
  }
}

/** Who sits at a seat, as everybody sees it. */
interface Seated extends Looks {
  name: string
}

/** A match that several phones play together. */
interface RoomLine {
  /** What this phone's player may see of it now. */
  readonly view: RoomState | null
  readonly seat: number
  readonly players: readonly Seated[]
  input(action: RoomAction): boolean
}

/** The room in which the open game is played; the room panel fills it. */
export const roomLine = slot((): RoomLine | null => null)

const FRIEND = { de: 'Kuschelfreund', en: 'Cuddle friend' }
const COMPUTER = { de: 'KI', en: 'AI' }

export const roomOf = (run: GameRun): RoomLine | null =>
  (run.matchMode ?? nextMatchMode) === 'room007' ? roomLine() : null

export const ownSeat = (run: GameRun): number => roomOf(run)?.seat ?? 0

const seated = (pet: PetRecord, name: string): Seated => ({
  ...pet,
  name,
  weightState: Nutrition.weightState(pet),
})

/** The player's own pet; null without one. */
export function ownPlayer(): Seated | null {
  const pet = activePet()
  return pet && seated(pet, pet.name)
}

/** The computer plays with another pet of the family, or with a friend from elsewhere. */
function rival(pet: PetRecord | null): Seated {
  const other = S.pets.find(found => found && found !== pet && found.species)
  if (other) return seated(other, `${tx(COMPUTER)} · ${other.name}`)
  const species = SPECIES_IDS.find(id => id !== pet?.species) ?? SPECIES_IDS[0]
  return { species, stage: pet?.stage ?? 'adult', name: `${tx(COMPUTER)} · ${tx(FRIEND)}` }
}

/** Who sits where in the open round. */
export let roster: readonly Seated[] = []

/** Draws the pets that will play, while the start card is read. */
export function preparePlayers(run = cur): void {
  if (!run) return
  const own = ownPlayer()
  roster = roomOf(run)?.players ?? [...(own ? [own] : []), rival(activePet())]
  prepareGait(roster)
}

/** Sets up a round: against the computer with rules of its own, in a room as the room shows it. */
export function beginRound<State extends RoomState>(
  run: GameRun<State>,
  kernel: Kernel<State>,
  seats = 2,
): void {
  const room = roomOf(run)
  if (room) run.data = room.view as State
  else {
    const seed = now() % 2 ** 32
    const variant = isWholeWithin(run.variant043, 0, 2) ? run.variant043 : 0
    run.data = kernel.create(seats, seed, variant, S.mode)
    if (seats === 2 && (AI_IDS043 as readonly string[]).includes(run.id)) {
      run._bot043 = new BotController(run.id, S.mode, seed ^ 0x43a19)
    }
  }
  setScore(0)
}

/** Moves the round on by `dt` seconds; in a room it only follows. */
export function playOn<State extends RoomState>(
  run: GameRun<State>,
  dt: number,
  tick: (s: State, dt: number) => void,
): void {
  const room = roomOf(run)
  if (room) {
    run.data = (room.view as State | null) ?? run.data
    return
  }
  run._bot043?.step(run.data as never)
  tick(run.data, dt)
}

/** Shows the score, and ends the round when its rules say so. A room ends its rounds itself. */
export function settleRound<State extends RoomState>(run: GameRun<State>, kernel: Kernel<State>): void {
  const room = roomOf(run)
  const points = kernel.score(run.data, ownSeat(run))
  if (points !== run.score) setScore(points)
  if (room || !run.data.over) return
  const { winner } = run.data
  endRun(run._bot043 && winner === null ? null : winner === 0)
}

/** What the player at this phone does; false when it doesn't count. */
export function submit<State extends RoomState>(
  run: GameRun<State>,
  kernel: Kernel<State>,
  action: RoomAction,
): boolean {
  if (run !== cur || run.state !== 'play') return false
  const accepted = roomOf(run)?.input(action) ?? kernel.input(run.data, 0, action)
  if (accepted && action.kind !== 'paddle' && action.kind !== 'move') {
    sfx(action.kind === 'bomb' ? 'pop' : 'click')
  }
  return accepted
}

/** The round pauses: at both seats lets go what is held. */
export function letGo<State extends RoomState>(
  run: GameRun<State>,
  kernel: Kernel<State>,
  action: RoomAction,
): void {
  submit(run, kernel, action)
  if (run._bot043) kernel.input(run.data, 1, action)
}

/** The line above the playfield. */
export function addStatus(root: HTMLElement): void {
  root.append(h('div', { id: 'game007-status' }))
}

export function writeStatus(run: GameRun, text: string, between = ' · '): void {
  const status = $('#game007-status')
  const name = roomOf(run) && roster[ownSeat(run)]?.name
  const line = name ? `${name}${between}${text}` : text
  if (status && status.textContent !== line) status.textContent = line
}
