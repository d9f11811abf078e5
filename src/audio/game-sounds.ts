import { S } from '../state/game-state'
import { stopAmbience } from './ambience'
import { engine, ensure } from './engine'
import { minigameCue } from './game-cues'
import { homeMusic } from './home-music'
import { play } from './music'
import { pauseAudio, resumeAudio } from './pausing'
import { openRun } from './surroundings'

// The games say what happens; here it is heard.

/** The start card of a game is on the screen. */
export function gameOpened(): void {
  stopAmbience()
  if (ensure()) engine.graph!.setPaused(false)
}

export const gameMusic = (id: string) => play(`mg004_${id}`)

/** The game begins. */
export function gameStarted(id: string): void {
  gameMusic(id)
  minigameCue(id, 'start')
}

export const gamePaused = pauseAudio

/** The game goes on, after its countdown. */
export function gameWentOn(): void {
  if (!document.hidden && openRun()?.state === 'play' && engine.graph?.isPaused()) resumeAudio()
}

export function gameClosed(): void {
  engine.graph?.setPaused(false)
  if (S?.onboarded) homeMusic()
}

export function depthsOpened(): void {
  stopAmbience()
  play('deep004')
}

export const depthsClosed = homeMusic
