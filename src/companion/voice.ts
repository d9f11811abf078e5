import { SPECIES } from '../art/species'
import { clamp, numberOr, own } from '../core/numbers'
import { draw, rnd } from '../core/random'
import { S } from '../state/game-state'
import { isIll } from './health'
import { buddy, readSave } from './shared-save'
import { quietHours } from './sleep'

let ctx: AudioContext | null = null
let out: GainNode | null = null

const soundVolume = () => clamp(numberOr(Number(S?.sound?.vol ?? 1), 1), 0, 1)

/** The one way out for all sounds; none where the phone has no audio. */
function audioBus(): { ctx: AudioContext; out: GainNode } | null {
  if (typeof AudioContext === 'undefined') return null
  if (!ctx || !out) {
    ctx = new AudioContext()
    out = ctx.createGain()
    out.connect(ctx.destination)
  }
  out.gain.cancelScheduledValues(ctx.currentTime)
  out.gain.setValueAtTime(soundVolume(), ctx.currentTime)
  return { ctx, out }
}

interface Note {
  type: OscillatorType
  /** Where the tone begins and where it glides to, in hertz. */
  from: number
  to: number
  glide: number
  /** When it begins, how long it rises and how long it lasts, in seconds. */
  at: number
  rise: number
  long: number
  peak: number
}

function play({ type, from, to, glide, at, rise, long, peak }: Note): void {
  const bus = audioBus()
  if (!bus) return
  const begin = bus.ctx.currentTime + at
  const tone = new OscillatorNode(bus.ctx, { type, frequency: from })
  const loudness = new GainNode(bus.ctx, { gain: 0 })
  tone.frequency.setValueAtTime(from, begin)
  tone.frequency.exponentialRampToValueAtTime(Math.max(20, to), begin + glide)
  loudness.gain.setValueAtTime(0.0001, begin)
  loudness.gain.linearRampToValueAtTime(peak, begin + rise)
  loudness.gain.exponentialRampToValueAtTime(0.0001, begin + long)
  tone.connect(loudness).connect(bus.out)
  tone.start(begin)
  tone.stop(begin + long + 0.05)
}

function cough(at: number): void {
  const bus = audioBus()
  if (!bus) return
  const length = Math.ceil(0.12 * bus.ctx.sampleRate)
  const noise = bus.ctx.createBuffer(1, length, bus.ctx.sampleRate)
  const samples = noise.getChannelData(0)
  for (let i = 0; i < length; i++) samples[i] = rnd(-1, 1) * (1 - i / length)
  const source = new AudioBufferSourceNode(bus.ctx, { buffer: noise })
  source
    .connect(new BiquadFilterNode(bus.ctx, { type: 'lowpass', frequency: 700 }))
    .connect(new GainNode(bus.ctx, { gain: 0.12 }))
    .connect(bus.out)
  source.start(bus.ctx.currentTime + at)
}

let calls = 0

/**
 * Runs a sound where the player wants to hear any. A device that can't play it stays silent. Before its first touch a
 * page may make none: of all that have waited until then only the newest is heard.
 */
function audible(sound: () => void): void {
  readSave()
  if (S?.sound?.on !== true) return
  const call = ++calls
  try {
    const bus = audioBus()
    if (bus?.ctx.state !== 'suspended') sound()
    else
      bus.ctx
        .resume()
        .then(() => call === calls && sound())
        .catch(() => {})
  } catch {
    // No audio: everything else goes on
  }
}

export type Voice = 'happy' | 'sad'

/** Three notes in the pitch of its species; an ill pet's fall. */
export function chirp(mood: Voice = 'happy'): void {
  audible(() => {
    const species = own(SPECIES, buddy()?.species)
    const sad = mood === 'sad' || isIll()
    for (let i = 0; i < 3; i++) {
      const from = (species?.voice ?? 600) * (0.9 + 0.25 * draw()) * (sad ? 1 - 0.08 * i : 1)
      const wild = species?.wild
      const tone = { type: wild ? 'sawtooth' : 'triangle', from, to: from * (wild ? 0.85 : 1.15) } as const
      play({ ...tone, glide: 0.07, at: 0.08 * i, rise: 0.01, long: 0.08, peak: 0.08 })
    }
  })
}

export type Need = 'hunger' | 'sick' | 'sad'

const growl = (from: number, to: number, at: number, long: number, peak: number): Note => ({
  type: 'sawtooth',
  from,
  to,
  glide: long,
  at,
  rise: 0.02,
  long,
  peak,
})

/** A small call for care, never at night. */
export function needySound(kind: Need): void {
  audible(() => {
    if (quietHours()) return
    if (kind === 'hunger') {
      play(growl(95, 70, 0, 0.18, 0.045))
      play(growl(105, 75, 0.2, 0.18, 0.04))
      play(growl(90, 65, 0.42, 0.2, 0.045))
    } else if (kind === 'sick') {
      cough(0)
      cough(0.22)
    } else play({ ...growl(420, 300, 0, 0.3, 0.05), type: 'triangle' })
  })
}
