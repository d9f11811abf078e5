/*
 * Reports on the recordings: fixed facts, the present state of the player, and measurements of a
 * piece rendered offline. The probe shares decoding and the building of passes with live playback,
 * so its fades are those of the game. It uses a graph of its own and leaves the player's passes
 * alone, but it waits in the same decoding queue and obeys the same token.
 */
import { clamp } from '../core/numbers'
import type { SoundSettings } from './levels'
import { createGraph } from './mixer'
import { BINDINGS, decode, decoded, FADE, makePass, passes, player, position, recordings } from './recordings'

// What the recordings tell about themselves; the game itself never asks.

export const loopStatus =
  'The recordings of the fights fade from one pass into the next; the worlds have composed scores.'

/**
 * `decoded` is keyed by id, so it can hold at most one buffer for each recording.
 */
export const audit = () => ({
  dataVersion: 1,
  trackIds: Object.keys(recordings).sort(),
  bindings: BINDINGS,
  worldBindings: {},
  network: false,
  maxDecodedBuffers: Object.keys(recordings).length,
  loopCrossfadeSeconds: FADE,
  worldLoop: 'native-full-duration',
  worldCrossfadeSeconds: 0,
})

/**
 * Passes are reduced to plain values, without their buffers and audio nodes. Decoding accepts two
 * channels only, and a sample takes four bytes, hence 8 bytes a frame: one second at 48000 Hz
 * counts as 384000.
 */
export const snapshot = () => ({
  status: player.status,
  error: player.error,
  token: player.token,
  positionSeconds: position(),
  id: player.wanted?.id ?? null,
  name: player.wanted?.name ?? null,
  sources: [...passes].map(({ id, at, end, offset, stopping }) => ({ id, at, end, offset, stopping })),
  cacheIds: [...decoded.keys()],
  decodedBytes: [...decoded.values()].reduce((sum, { length }) => sum + 8 * length, 0),
})

interface ProbeOptions {
  /**
   * Seconds into the recording, 12 if left out; ignored when `loopBoundary` is set.
   */
  offset?: number
  /** Render the place where one pass fades into the next. */
  loopBoundary?: boolean
  settings?: Partial<SoundSettings>
}

const MIX: SoundSettings = {
  on: true,
  vol: 1,
  music: true,
  musicVol: 1,
  ambienceVol: 0,
  fxVol: 1,
  mono: false,
  quiet: false,
}

const RATE = 48_000

/** Renders a piece of a recording as the player hears it, and measures it. */
export async function renderProbe(id: string, seconds = 2, options: ProbeOptions = {}) {
  const buffer = await decode(id)
  // Null means that a play or stop raised the token while the decoding waited its turn.
  if (!buffer) throw new Error('music_probe_cancelled')
  const ctx = new OfflineAudioContext(2, Math.ceil(clamp(seconds || 2, 0.1, 8) * RATE), RATE)
  const { buses } = createGraph(ctx, { ...MIX, ...options.settings })
  const { loopBoundary = false, offset = 12 } = options
  // At the boundary the first pass has one second left. That shortens its fade to half of it, 0.5
  // instead of `FADE`, so the next pass enters at 0.5 and the first ends at 1.
  const from = loopBoundary ? buffer.duration - 1 : clamp(offset, 0, buffer.duration - 1)
  const first = makePass(ctx, buses.music, id, buffer, 0, from)
  if (loopBoundary) makePass(ctx, buses.music, id, buffer, first.end - first.fade)
  const sound = (await ctx.startRendering()).getChannelData(0)

  // Needs `i` of at least 1, since sample 0 has no predecessor.
  const step = (i: number) => Math.abs(sound[i] - sound[i - 1])
  let sum = 0
  let peak = 0
  let maxSampleDelta = 0
  for (let i = 0; i < sound.length; i++) {
    sum += sound[i] ** 2
    peak = Math.max(peak, Math.abs(sound[i]))
    if (i) maxSampleDelta = Math.max(maxSampleDelta, step(i))
  }
  // The boundary step is taken at sample 48000, one second in, where the first pass ends; a probe
  // no longer than that gives null. The loop period is shorter than the recording because passes
  // overlap: 60 seconds come round every 59.4.
  return {
    id,
    decodedDuration: buffer.duration,
    frames: sound.length,
    sampleRate: RATE,
    rms: Math.sqrt(sum / sound.length),
    peak,
    maxSampleDelta,
    nativeLoop: false,
    loopPeriodSeconds: buffer.duration - FADE,
    loopCrossfadeSeconds: loopBoundary ? first.fade : 0,
    boundarySampleDelta: loopBoundary && sound.length > RATE ? step(RATE) : null,
    source: 'The stored recording, through the mix of the game',
  }
}
