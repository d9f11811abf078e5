import { own } from '../core/numbers'
import { soundGraph } from './engine'
import { musicIsOn } from './levels'
import { BINDINGS, isRecordingWanted, playRecording, stopRecording } from './recordings'
import { composedScores } from './scores'
import { seq, startTrack, stopTrack } from './sequencer'
import { worldOnScreen } from './surroundings'

/** All music that can be asked for by name. */
export type MusicName =
  | 'day'
  | 'morning'
  | 'evening'
  | 'night'
  | 'game'
  | 'welcome007'
  | 'deep004'
  | `mg004_${string}`
  | `world004_${string}`
  | `world007_${string}`

/** A time of day, or any world's name, means the score of the world on the screen. */
function scoreFor(name: string): string {
  if (!/^(?:day|morning|evening|night|world004_.*)$/.test(name)) return name
  const score = `world007_${worldOnScreen()}`
  const night = name === 'night' || name.endsWith('_night') ? '_night' : ''
  return (own(composedScores(), score) ? score : 'world007_meadow') + night
}

/** Starts this music; what plays already goes on, and no name only ends it. */
export function play(name: MusicName | ''): Promise<boolean> | undefined {
  const score = scoreFor(name)
  const graph = soundGraph()
  if (own(BINDINGS, score)) {
    if (!graph) return Promise.resolve(false)
    if (!isRecordingWanted(score)) stopTrack()
    return playRecording(score)
  }
  stopRecording()
  if (!graph) return
  const canSound = musicIsOn() && !graph.isPaused()
  if (canSound && score === seq.track) return
  stopMusic()
  if (canSound && score) startTrack(score)
}

export function stopMusic(): void {
  stopRecording()
  stopTrack()
}
