import { type Instrument, RATE } from './studio'

const TURN = 2 * Math.PI

/** Always the same chance, so that every rendering is the same. */
function dice(seed: number): () => number {
  let value = seed >>> 0
  return () => {
    value = (Math.imul(value, 1664525) + 1013904223) >>> 0
    return value / 2 ** 31 - 1
  }
}

const make = (seconds: number, sample: (t: number, i: number) => number) =>
  Float32Array.from({ length: Math.ceil(seconds * RATE) }, (_, i) => sample(i / RATE, i))

/** Loudness of a note that is held and then let go. */
const held = (t: number, long: number, attack: number, release: number) =>
  Math.min(1, t / attack) * (t < long ? 1 : Math.max(0, 1 - (t - long) / release))

/** A sawtooth whose corner is rounded, so that high notes don't whistle. */
function saw(hertz: number, start = 0): (bend?: number) => number {
  let phase = start
  return (bend = 1) => {
    const step = (hertz * bend) / RATE
    phase = (phase + step) % 1
    const value = 2 * phase - 1
    if (phase < step) return value - (2 * phase) / step + (phase / step) ** 2 + 1
    if (phase > 1 - step) return value - ((phase - 1) / step) ** 2 - (2 * (phase - 1)) / step - 1
    return value
  }
}

/** A filter that lets the low part through; `cutoff` may move with every sample. */
function lowpass(resonance = 0.7): (value: number, cutoff: number) => number {
  let low = 0
  let band = 0
  return (value, cutoff) => {
    const g = Math.tan((Math.PI * Math.min(cutoff, RATE * 0.45)) / RATE)
    const high = (value - low - (g + 1 / resonance) * band) / (1 + g * (g + 1 / resonance))
    const middle = band + g * high
    band = middle + g * high
    const bottom = low + g * middle
    low = bottom + g * middle
    return bottom
  }
}

// Electric

/** The singing voice of the fight: two waves a hair apart, with a tremble on long notes. */
export const lead: Instrument = (hertz, long) => {
  const waves = [saw(hertz * 0.998), saw(hertz * 1.002, 0.4), saw(hertz / 2, 0.2)]
  const filter = lowpass(0.9)
  return make(long + 0.12, t => {
    const bend = 1 + 0.005 * Math.min(1, Math.max(0, t - 0.18) * 4) * Math.sin(TURN * 5.5 * t)
    const mix = 0.4 * waves[0](bend) + 0.4 * waves[1](bend) + 0.2 * waves[2](bend)
    return filter(mix, 900 + 2.2 * hertz + 2600 * Math.exp(-t * 7)) * held(t, long * 0.92, 0.008, 0.1)
  })
}

/** Short sparks for fast figures. */
export const spark: Instrument = hertz => {
  const waves = [saw(hertz), saw(hertz * 1.004, 0.3)]
  const filter = lowpass(1.6)
  return make(0.4, t => {
    const mix = 0.5 * (waves[0]() + waves[1]())
    return filter(mix, 500 + 4500 * Math.exp(-t * 22)) * held(t, 0.02, 0.003, 0.38) * Math.exp(-t * 9)
  })
}

export const pulseBass: Instrument = (hertz, long) => {
  const wave = saw(hertz)
  const filter = lowpass(1.1)
  return make(long + 0.05, t => {
    const growl = filter(wave(), 160 + 900 * Math.exp(-t * 14))
    return (0.7 * growl + 0.6 * Math.sin(TURN * hertz * t)) * held(t, long * 0.8, 0.005, 0.06)
  })
}

/** A wide carpet under everything. */
export const carpet: Instrument = (hertz, long) => {
  const waves = [0.994, 1, 1.006].map((factor, i) => saw(hertz * factor, 0.31 * i))
  const filter = lowpass(0.6)
  return make(long + 0.9, t => {
    const mix = waves.reduce((sum, wave) => sum + wave(), 0) / 3
    return filter(mix, 1100 + 500 * Math.sin(TURN * 0.11 * t)) * held(t, long, 0.35, 0.9)
  })
}

export const kick = () =>
  make(0.45, t => {
    const depth = 48 * t + 3.2 * (1 - Math.exp(-t * 34))
    return Math.sin(TURN * depth) * Math.exp(-t * 11) * Math.min(1, t / 0.002)
  })

export const snare = (seed = 7) => {
  const any = dice(seed)
  const filter = lowpass(0.7)
  return make(0.24, t => {
    const rattle = any()
    const bright = rattle - filter(rattle, 1400)
    return (
      (0.55 * bright * Math.exp(-t * 19) + 0.4 * Math.sin(TURN * 190 * t) * Math.exp(-t * 26)) *
      Math.min(1, t / 0.001)
    )
  })
}

export const hat = (long = 0.05, seed = 11) => {
  const any = dice(seed)
  const filter = lowpass(0.7)
  return make(long * 6, t => {
    const hiss = any()
    return (hiss - filter(hiss, 7500)) * Math.exp(-t / long) * Math.min(1, t / 0.001)
  })
}

// Of wood, strings and breath

/** A plucked gut string: a burst of noise that runs round and grows softer. */
export const guitar: Instrument = hertz => {
  const any = dice(Math.round(hertz * 100))
  const period = RATE / hertz - 0.5
  const size = Math.floor(period)
  const between = 1 - (period - size)
  const line = Array.from({ length: size + 1 }, any)
  // A soft finger, not a nail
  for (let pass = 0; pass < 3; pass++) for (let i = size; i > 0; i--) line[i] = (line[i] + line[i - 1]) / 2
  const middle = line.reduce((sum, value) => sum + value, 0) / line.length
  for (let i = 0; i <= size; i++) line[i] -= middle
  const stay = 0.5 * 0.001 ** (1 / (hertz * 2.6))
  let last = 0
  return make(2.4, (t, i) => {
    const here = i % (size + 1)
    const value = line[here] * (1 - between) + line[(here + 1) % (size + 1)] * between
    line[here] = (value + last) * stay
    last = value
    return value * held(t, 1.8, 0.002, 0.6)
  })
}

/** A small harp of metal tongues. */
export const kalimba: Instrument = hertz =>
  make(1.6, t => {
    const ring = (factor: number, fade: number) => Math.sin(TURN * hertz * factor * t) * Math.exp(-t * fade)
    return (0.8 * ring(1, 3.4) + 0.13 * ring(5.4, 16) + 0.06 * ring(2, 6)) * Math.min(1, t / 0.002)
  })

/** A bowed voice, somewhere between viola and cello. */
export const cello: Instrument = (hertz, long) => {
  const strings = [saw(hertz), saw(hertz * 1.003, 0.5)]
  const body = lowpass(0.8)
  const softer = lowpass(0.6)
  return make(long + 0.45, t => {
    const bend = 1 + 0.004 * Math.min(1, Math.max(0, t - 0.25) * 2.5) * Math.sin(TURN * 5.1 * t)
    const mix = 0.5 * (strings[0](bend) + strings[1](bend))
    return softer(body(mix, 700 + 1.6 * hertz), 2200) * held(t, long * 0.95, 0.14, 0.4)
  })
}

/** A wooden flute with a little breath. */
export const flute: Instrument = (hertz, long) => {
  const any = dice(Math.round(hertz))
  const filter = lowpass(2.5)
  let phase = 0
  return make(long + 0.16, t => {
    const tremble = Math.min(1, Math.max(0, t - 0.2) * 3) * Math.sin(TURN * 4.8 * t)
    phase += (TURN * hertz * (1 + 0.0035 * tremble)) / RATE
    const tone = Math.sin(phase) + 0.16 * Math.sin(2 * phase) + 0.07 * Math.sin(3 * phase)
    const breath = filter(any(), hertz * 2) * (0.012 + 0.06 * Math.exp(-t * 30))
    return (tone * (1 + 0.08 * tremble) + breath) * 0.8 * held(t, long * 0.94, 0.05, 0.14)
  })
}

/** Fingers on a hollow box. */
export const tap = (low = true) => {
  const any = dice(low ? 3 : 5)
  const filter = lowpass(1.2)
  const f = low ? 92 : 210
  return make(0.2, t => {
    const skin = filter(any(), low ? 500 : 1500) * Math.exp(-t * 60)
    return (
      (0.5 * skin + 0.7 * Math.sin(TURN * f * t) * Math.exp(-t * (low ? 20 : 34))) * Math.min(1, t / 0.002)
    )
  })
}
