import { event } from '../core/seams'
import { audioState } from './levels'
import { createGraph, glide, SMOOTH, type SoundGraph } from './mixer'

interface Engine {
  ctx: AudioContext | null
  graph: SoundGraph | null
  /** A way into the effects of the interface. */
  fx: GainNode | null
  /** A quiet way into the music. */
  mus: GainNode | null
}

/** The sound of this page; it comes into being when it is first needed, and stays. */
export const engine: Engine = { ctx: null, graph: null, fx: null, mus: null }

const QUIET_MUSIC = 0.4

/** Creates the sound when there is none yet; false where the device has none. */
export function ensure(): boolean {
  if (engine.graph) return true
  try {
    const Context =
      window.AudioContext ?? (window as { webkitAudioContext?: typeof AudioContext }).webkitAudioContext
    if (!Context) return false
    engine.ctx ??= new Context()
    const graph = createGraph(engine.ctx, audioState())
    const way = (gain: number, into: AudioNode) => {
      const node = engine.ctx!.createGain()
      node.gain.value = gain
      node.connect(into)
      return node
    }
    engine.fx = way(1, graph.buses.ui)
    engine.mus = way(QUIET_MUSIC, graph.buses.music)
    engine.graph = graph
    return true
  } catch {
    // A device without sound plays on in silence
    return false
  }
}

/** The mix, created when there is none yet; null where the device has no sound. */
export const soundGraph = (): SoundGraph | null => (ensure() ? engine.graph : null)

/** Wakes a sound that the browser has put to rest. */
export function resume(): void {
  const { ctx } = engine
  if (ctx && ctx.state !== 'running' && !document.hidden) ctx.resume().catch(() => {})
}

/** The levels follow the player's settings; music that waited for them may begin. */
export const levelsApplied = event()

/** Takes over the sound settings of the state. */
export function applyVol(): void {
  if (!engine.graph) return
  engine.graph.levels(audioState())
  levelsApplied()
}

/** Lets the music step back to a part of its level, hold there, and be back after `back` seconds. */
export function duckMusic(part: number, hold: number, back: number): void {
  const { ctx, graph } = engine
  const { music, musicVol } = audioState()
  if (!ctx || !graph || !music || !musicVol) return
  const { gain } = graph.buses.music
  const low = part * musicVol
  glide(gain, low, ctx)
  gain.setValueAtTime(low, ctx.currentTime + Math.max(SMOOTH, hold))
  gain.linearRampToValueAtTime(musicVol, ctx.currentTime + back)
}
