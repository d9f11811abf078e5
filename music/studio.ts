import type { Note } from './notation'

export const RATE = 48_000

/** Long enough for the last echo of a loop. */
const TAIL = 7

export type Instrument = (hertz: number, seconds: number) => Float32Array

const hertz = (midi: number) => 440 * 2 ** ((midi - 69) / 12)

export interface Place {
  level: number
  /** From -1, left, to 1, right. */
  pan?: number
  /** How much of it goes into the room. */
  room?: number
}

/** Four echoes that never meet, twice: once for each ear. */
const ROOM = [
  [1557, 1617, 1491, 1422],
  [1580, 1640, 1514, 1445],
]
const DENSER = [225, 556, 441]

function echo(sound: Float32Array, delays: number[], stay: number, dull: number): Float32Array {
  const out = new Float32Array(sound.length)
  for (const delay of delays) {
    const line = new Float32Array(delay)
    let soft = 0
    for (let i = 0; i < sound.length; i++) {
      const heard = line[i % delay]
      soft = heard * (1 - dull) + soft * dull
      line[i % delay] = sound[i] + soft * stay
      out[i] += heard / delays.length
    }
  }
  for (const delay of DENSER) {
    const line = new Float32Array(delay)
    for (let i = 0; i < out.length; i++) {
      const heard = line[i % delay]
      const fresh = out[i]
      line[i % delay] = fresh + heard * 0.5
      out[i] = heard - fresh
    }
  }
  return out
}

/** What a whole piece is recorded on: a loop, whose last echoes ring on in its beginning. */
export class Tape {
  readonly sides: [Float32Array, Float32Array]
  private readonly room: Float32Array
  private readonly frames: number
  private readonly beat: number

  constructor(bpm: number, beats: number) {
    this.beat = 60 / bpm
    this.frames = Math.round(beats * this.beat * RATE)
    const length = this.frames + TAIL * RATE
    this.sides = [new Float32Array(length), new Float32Array(length)]
    this.room = new Float32Array(length)
  }

  /** Puts one sound on the tape; `at` counts beats. */
  put(sound: Float32Array, at: number, { level, pan = 0, room = 0.2 }: Place): void {
    const start = Math.round(at * this.beat * RATE)
    const left = level * Math.cos(((pan + 1) * Math.PI) / 4)
    const right = level * Math.sin(((pan + 1) * Math.PI) / 4)
    for (let i = 0; i < sound.length; i++) {
      this.sides[0][start + i] += left * sound[i]
      this.sides[1][start + i] += right * sound[i]
      this.room[start + i] += level * room * sound[i]
    }
  }

  play(notes: Note[], instrument: Instrument, place: Place): void {
    for (const { at, beats, midi } of notes) {
      for (const tone of midi) this.put(instrument(hertz(tone), beats * this.beat), at, place)
    }
  }

  /** Lets everything so far sink with each beat and rise again, as if the drum pushed it aside. */
  pump(depth: number): void {
    const period = this.beat * RATE
    for (const track of [...this.sides, this.room]) {
      for (let i = 0; i < track.length; i++)
        track[i] *= 1 - depth * (1 - Math.min(1, (i % period) / period / 0.6)) ** 2
    }
  }

  /** The finished loop, and a little more of the same, over which one pass fades into the next. */
  loop(overlap: number, stay = 0.8, dull = 0.35): [Float32Array, Float32Array] {
    const length = this.frames + Math.round(overlap * RATE)
    return this.sides.map((side, ear) => {
      const wet = echo(this.room, ROOM[ear], stay, dull)
      const out = new Float32Array(length)
      for (let i = 0; i < side.length; i++) out[i % this.frames] += side[i] + wet[i]
      out.copyWithin(this.frames, 0, length - this.frames)
      return out
    }) as [Float32Array, Float32Array]
  }
}
