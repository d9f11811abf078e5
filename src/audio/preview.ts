/*
 * Schedules a track, an environment and single cues on one mixer graph in an offline context,
 * renders them to two channels and returns the samples with figures measured from them. Callers
 * ask by track name or by a request object, and whatever the request leaves out stays silent. All
 * scheduling comes before the rendering starts, because the measuring and the base64 packing both
 * read the finished buffer. The settings given by the caller are laid over a fixed mix, so a
 * preview does not depend on the player's own levels.
 */
import { scheduleEnvironment } from './ambience'
import { combatNotes } from './combat-cues'
import { type GameCueKind, gameNotes } from './game-cues'
import { gardenNotes } from './garden-cues'
import type { SoundSettings } from './levels'
import { createGraph, type NoteLogEntry } from './mixer'
import type { NoteSpec } from './notes'
import { allTracks } from './scores'
import { scheduleEvent } from './sequencer'
import type { SoundEnvironment } from './surroundings'

const RATE = 48_000
/**
 * Seconds between two calls for the environment: a preview of ten seconds gets three, at 0, 4.8
 * and 9.6.
 */
const PULSE = 4.8

const MIX: SoundSettings = {
  on: true,
  vol: 0.72,
  music: true,
  musicVol: 0.72,
  ambienceVol: 0.68,
  fxVol: 0.82,
  mono: false,
  quiet: false,
}

interface CueRequest {
  role: string
  kind?: string
  /** When it starts, in seconds. */
  t?: number
  element?: string
  variant?: number
  id?: string
  actionName?: string
  notes?: NoteSpec[]
}

export interface PreviewRequest {
  track?: string
  paused?: boolean
  environment?: SoundEnvironment
  cues?: CueRequest[]
}

interface PreviewResult {
  track: string
  sampleRate: number
  channels: number
  frames: number
  peak: number
  rms: number
  /** The largest step from one sample to the next, and the one from the last back to the first. */
  maxDelta: number
  seam: number
  events: NoteLogEntry[]
  connections: [string, string][]
  /** The sound itself: 16 bits, left and right in turn, as base64. */
  pcm16: string
}

/**
 * The role decides where the notes come from, and for the three named roles the cue's own `notes`
 * are ignored. Any other role plays `notes`, or nothing when there are none.
 */
function cueNotes({
  role,
  kind = '',
  element = '',
  variant,
  id = '',
  actionName,
  notes,
}: CueRequest): NoteSpec[] {
  if (role === 'garden') return gardenNotes(kind)
  if (role === 'combat') return combatNotes(kind, element, variant)
  if (role === 'minigames') return gameNotes(id, kind as GameCueKind, actionName)
  return notes ?? []
}

/**
 * Both sides must be equally long and not empty; with no samples the rms would be 0 / 0, which is
 * NaN.
 */
function measure(left: Float32Array, right: Float32Array) {
  let peak = 0
  let sum = 0
  let maxDelta = 0
  for (let i = 0; i < left.length; i++) {
    peak = Math.max(peak, Math.abs(left[i]), Math.abs(right[i]))
    sum += left[i] ** 2 + right[i] ** 2
    if (i) maxDelta = Math.max(maxDelta, Math.abs(left[i] - left[i - 1]))
  }
  // How far the sound would jump if it were looped: ending at 0.3 and beginning at -0.1 gives 0.4.
  const jump = (side: Float32Array) => Math.abs(side[0] - side[side.length - 1])
  // `sum` holds the squares of both sides, hence twice the length.
  const rms = Math.sqrt(sum / (2 * left.length))
  return { peak, rms, maxDelta, seam: Math.max(jump(left), jump(right)) }
}

function toBase64(left: Float32Array, right: Float32Array): string {
  const data = new DataView(new ArrayBuffer(4 * left.length))
  const write = (sample: number, at: number) => {
    // Without the clamp a sample above 1 would wrap: 1.1 becomes 36044, which setInt16 stores as
    // -29492.
    const held = Math.max(-1, Math.min(1, sample))
    // The negative range reaches one further, so -1 becomes -32768 and 1 becomes 32767. The last
    // argument asks for little-endian order.
    data.setInt16(at, Math.round(held * (held < 0 ? 32768 : 32767)), true)
  }
  for (let i = 0; i < left.length; i++) {
    write(left[i], 4 * i)
    write(right[i], 4 * i + 2)
  }
  const bytes = new Uint8Array(data.buffer)
  const parts: string[] = []
  // Each byte becomes an argument of its own, and too many arguments in one call throw, so they go
  // in blocks of 32768. The blocks are joined before btoa: 32768 is no multiple of three, and
  // encoding them singly would put padding in the middle.
  for (let i = 0; i < bytes.length; i += 0x8000)
    parts.push(String.fromCharCode(...bytes.subarray(i, i + 0x8000)))
  return btoa(parts.join(''))
}

/** Renders music, surroundings and cues faster than they sound, to measure them. */
export async function renderPreview(
  input: string | PreviewRequest = {},
  seconds = 4,
  settings: Partial<SoundSettings> = {},
): Promise<PreviewResult> {
  const request = typeof input === 'string' ? { track: input } : input
  // Zero and NaN become 4 seconds; everything else is held between 1 and 60.
  const duration = Math.max(1, Math.min(60, seconds || 4))
  if (!window.OfflineAudioContext) throw new Error('offline_audio_unavailable')
  const frames = Math.ceil(RATE * duration)
  const ctx = new OfflineAudioContext(2, frames, RATE)
  const graph = createGraph(ctx, { ...MIX, ...settings })
  if (request.paused) graph.setPaused(true)

  const track = request.track ? allTracks()[request.track] : undefined
  if (track) {
    const beat = 60 / track.bpm
    // Repeats the track until the time is filled: 32 beats at 120 bpm last 16 seconds, so a
    // preview of 20 seconds starts passes at 0 and 16. Events of the last pass that fall beyond
    // the end are left out below.
    for (let loop = 0; loop * track.len * beat < duration; loop++) {
      for (const event of track.ev) {
        const t = (loop * track.len + event[0]) * beat
        if (t < duration) scheduleEvent(graph, event, t, beat, `preview:${loop}:${event[0]}:${event[1]}`)
      }
    }
  }
  if (request.environment) {
    for (let index = 0; index * PULSE < duration; index++) {
      scheduleEnvironment(graph, request.environment, index * PULSE, index)
    }
  }
  for (const cue of request.cues ?? []) graph.cue(cue.role, cue.kind ?? 'preview', cueNotes(cue), cue.t ?? 0)

  const sound = await ctx.startRendering()
  const [left, right] = [sound.getChannelData(0), sound.getChannelData(1)]
  return {
    track: request.track ?? '',
    sampleRate: RATE,
    channels: 2,
    frames,
    ...measure(left, right),
    events: graph.events,
    connections: graph.connections,
    pcm16: toBase64(left, right),
  }
}
