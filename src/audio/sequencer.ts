import { engine, soundGraph } from './engine'
import { instrument } from './instruments'
import { musicIsOn } from './levels'
import type { SoundGraph } from './mixer'
import { allTracks } from './scores'
import type { TrackEvent } from './tracks'

const STEP = 60
const AHEAD = 0.25

/** What plays the music, half a beat at a time. */
export const seq = {
  /** The name of what plays, null while nothing does. */
  track: null as string | null,
  timer: null as number | null,
  /** The next half beat, counted from the start of the music, and its time on the audio clock. */
  beat: 0,
  nextT: 0,
}

/** One event of a track, as notes on the music bus. */
export const scheduleEvent = (
  graph: SoundGraph,
  [, kind, midi, seconds]: TrackEvent,
  t: number,
  _beat: number,
  key: string,
) => graph.cue('music', key, instrument(kind, midi, seconds), t)

/** Hands over all notes of the next quarter second. */
export function _sched(): void {
  const graph = seq.track && soundGraph()
  if (!graph || graph.isPaused() || !musicIsOn()) return
  const track = allTracks()[seq.track!]
  if (!track) return
  const now = graph.ctx.currentTime
  const beat = 60 / track.bpm
  const step = beat / 2
  // After a standstill the music goes on where it would be now
  const missed = Math.max(0, Math.floor((now - seq.nextT) / step))
  seq.nextT += missed * step
  seq.beat += missed / 2
  while (seq.nextT < now + AHEAD) {
    const from = seq.beat % track.len
    for (const event of track.ev) {
      const [at, kind] = event
      if (at < from || at >= from + 0.5) continue
      scheduleEvent(
        graph,
        event,
        seq.nextT + (at - from) * beat,
        beat,
        `${seq.track}:${seq.beat}:${at}:${kind}`,
      )
    }
    seq.beat += 0.5
    seq.nextT += step
  }
}

/** Begins a track; the one that plays already goes on. */
export function startTrack(name: string): void {
  const graph = soundGraph()
  if (!graph) return
  Object.assign(seq, { track: name, beat: 0, nextT: graph.ctx.currentTime + 0.1 })
  seq.timer = window.setInterval(_sched, STEP)
}

/** Ends the track and whatever else sounds on the music bus. */
export function stopTrack(): void {
  if (seq.timer !== null) clearInterval(seq.timer)
  Object.assign(seq, { track: null, timer: null })
  engine.graph?.stop('music')
}
