import { own } from '../core/numbers'
import { scr } from '../shell/ui'
import { entered } from '../state/playing'
import { engine, ensure } from './engine'
import { audioState } from './levels'
import type { SoundGraph } from './mixer'
import { play } from './music'
import { seq } from './sequencer'
import { environment, openRun, type SoundEnvironment } from './surroundings'
import { WORLD_PROFILES } from './tracks'
import { gardenAir, visibleWorldNotes, worldNotes } from './world-notes'

const PULSE = 4800

export function scheduleEnvironment(
  graph: SoundGraph,
  env: SoundEnvironment,
  t: number,
  index: number,
): void {
  graph.cue('world', `amb:${index}`, worldNotes(env, index), t)
  if (env.garden) graph.cue('garden', `garden-air:${index}`, gardenAir(env, index), t)
}

const pulse = { timer: 0, world: '', index: 0, scene: '' }

function breathe(): void {
  const run = openRun()
  // Behind the title and the profiles it is still
  if (document.hidden || !entered || run?.state === 'paused' || !audioState().on || !ensure()) return
  // While the browser still holds the sound back, one breath may wait for the first touch, not a pile of them
  if (pulse.index && engine.ctx!.state !== 'running') return
  const env = environment(pulse.world)
  const scene = [env.world, env.phase, env.weather].join(':')
  if (pulse.scene && pulse.scene !== scene && seq.track && !run) {
    play(`world004_${env.world}${env.phase === 'night' ? '_night' : ''}`)
  }
  pulse.scene = scene
  scheduleEnvironment(engine.graph!, env, engine.ctx!.currentTime, pulse.index++)
}

/** The world that is heard now, or none. */
export const ambientWorld = () => pulse.world

/** The world outside is heard from now on. */
export function startAmbience(asked: string): void {
  const world = own(WORLD_PROFILES, asked) ? asked : 'meadow'
  if (pulse.timer && pulse.world === world) return
  stopAmbience()
  Object.assign(pulse, { world, index: 0, scene: '', timer: window.setInterval(breathe, PULSE) })
  breathe()
}

export function stopAmbience(): void {
  clearInterval(pulse.timer)
  Object.assign(pulse, { timer: 0, world: '' })
  engine.graph?.stop('world')
  engine.graph?.stop('garden')
}

/** What a creature does before the player's eyes; false when nobody could hear it. */
export function visibleWorldCue(kind: 'bird' | 'sip', world: string): number | false {
  const { on, vol, ambienceVol } = audioState()
  const isHeard = engine.ctx?.state === 'running' && on && vol > 0 && ambienceVol > 0
  if (document.hidden || scr !== 'home' || openRun() || !isHeard) return false
  return engine.graph?.cue('world', `visitor:${kind}`, visibleWorldNotes(kind, world)) ?? false
}

export const stopVisibleWorldCues = () => engine.graph?.stop('world', 'visitor:')
