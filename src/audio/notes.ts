import { clamp, isFiniteNumber } from '../core/numbers'

/** One synthesized note: a tone or a burst of noise. All times in seconds, all pitches in hertz. */
export interface NoteSpec {
  /** When it starts on the audio clock; now when it isn't said or has passed. */
  t?: number
  /** How long after the beginning of its cue. */
  at?: number
  noise?: boolean
  /** The waveform of a tone, the filter of a noise. */
  type?: OscillatorType | BiquadFilterType
  f?: number
  /** Where the pitch glides to. */
  f2?: number
  /** A filter for a tone; a noise always has one. */
  filter?: BiquadFilterType
  fq?: number
  fq2?: number
  q?: number
  /** Attack, hold and decay. */
  a?: number
  h?: number
  d?: number
  /** The level at its loudest. */
  v?: number
  vibrato?: { rate?: number; depth?: number }
  /** Tremolo. */
  am?: { rate?: number; depth?: number }
  /** From -1, left, to 1, right. */
  pan?: number
  pan2?: number
  dest?: AudioNode
  /** Tells apart the noises of one key. */
  seed?: number
}

const SILENT = 0.0001
const TAIL = 0.04

export const frequency = (midi: number) => 440 * 2 ** ((midi - 69) / 12)

/** Attack, hold and decay of a note, and how long it lasts as a whole. */
export function shape({ a = 0.005, h = 0, d = 0.2 }: NoteSpec) {
  const hold = Math.max(0, h)
  return { a, h: hold, d, length: a + hold + d + TAIL }
}

/** Up to the peak in a line, then, after the hold, down in a curve. */
export function env(gain: AudioParam, start: number, attack: number, peak: number, decay: number, hold = 0) {
  const top = Math.max(SILENT, peak)
  gain.setValueAtTime(SILENT, start)
  gain.linearRampToValueAtTime(top, start + attack)
  if (hold) gain.setValueAtTime(top, start + attack + hold)
  gain.exponentialRampToValueAtTime(SILENT, start + attack + hold + decay)
}

/** Always the same noise for the same seed, so that nothing needs to be kept. */
function noiseBuffer(ctx: BaseAudioContext, seconds: number, seed: number): AudioBuffer {
  const buffer = ctx.createBuffer(1, Math.ceil(ctx.sampleRate * seconds), ctx.sampleRate)
  const samples = buffer.getChannelData(0)
  let value = seed
  for (let i = 0; i < samples.length; i++) {
    value = (Math.imul(value, 1664525) + 1013904223) >>> 0
    samples[i] = value / 2 ** 31 - 1
  }
  return buffer
}

/** A note as it hangs in the graph. */
export interface BuiltNote {
  sources: AudioScheduledSourceNode[]
  nodes: AudioNode[]
  /** The stage that shapes its loudness. */
  envelope: GainNode
  /** The end of the chain. */
  output: AudioNode
}

/** Builds the chain of a note that starts at `t`; it still has to be connected and started. */
export function buildNote(ctx: BaseAudioContext, spec: NoteSpec, t: number, noiseSeed: number): BuiltNote {
  const { a, h, d, length } = shape(spec)
  const end = t + a + h + d
  const sources: AudioScheduledSourceNode[] = []
  const nodes: AudioNode[] = []
  const chain = <N extends AudioNode>(node: N): N => {
    nodes.at(-1)?.connect(node)
    nodes.push(node)
    return node
  }
  const modulators: AudioNode[] = []
  const modulate = (rate: number, depth: number, param: AudioParam) => {
    const wave = ctx.createOscillator()
    const amount = ctx.createGain()
    wave.frequency.value = rate
    amount.gain.value = depth
    wave.connect(amount)
    amount.connect(param)
    sources.push(wave)
    modulators.push(wave, amount)
  }

  if (spec.noise) {
    const noise = chain(ctx.createBufferSource())
    noise.buffer = noiseBuffer(ctx, length, noiseSeed)
    sources.push(noise)
  } else {
    const tone = chain(ctx.createOscillator())
    tone.type = (spec.type as OscillatorType) ?? 'sine'
    tone.frequency.setValueAtTime(Math.max(20, spec.f || 440), t)
    if (spec.f2) tone.frequency.exponentialRampToValueAtTime(Math.max(20, spec.f2), end)
    sources.push(tone)
    if (spec.vibrato) {
      modulate(spec.vibrato.rate ?? 5, Math.max(0, spec.vibrato.depth ?? 0), tone.frequency)
    }
  }
  const filtered = spec.noise ? ((spec.type as BiquadFilterType) ?? 'lowpass') : spec.filter
  if (filtered) {
    const filter = chain(ctx.createBiquadFilter())
    filter.type = filtered
    filter.Q.value = spec.q ?? 1
    filter.frequency.setValueAtTime(spec.fq ?? 1200, t)
    if (spec.fq2) filter.frequency.exponentialRampToValueAtTime(Math.max(30, spec.fq2), end)
  }
  const envelope = chain(ctx.createGain())
  envelope.gain.value = 0
  env(envelope.gain, t, a, spec.v ?? 0.12, d, h)
  if (spec.am) {
    const depth = clamp(spec.am.depth ?? 0, 0, 0.95)
    const tremolo = chain(ctx.createGain())
    tremolo.gain.value = 1 - depth
    modulate(spec.am.rate ?? 12, depth, tremolo.gain)
  }
  if (isFiniteNumber(spec.pan) && ctx.createStereoPanner) {
    const { pan } = chain(ctx.createStereoPanner())
    pan.setValueAtTime(clamp(spec.pan, -1, 1), t)
    if (isFiniteNumber(spec.pan2)) pan.linearRampToValueAtTime(clamp(spec.pan2, -1, 1), end)
  }
  return { sources, nodes: [...nodes, ...modulators], envelope, output: nodes.at(-1)! }
}
