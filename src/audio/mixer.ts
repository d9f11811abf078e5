import { hashText } from '../core/hash'
import { isFiniteNumber } from '../core/numbers'
import { BUS_NAMES, type BusName, busLevels, type SoundSettings } from './levels'
import { type BuiltNote, buildNote, type NoteSpec, shape } from './notes'

/** By bus: how many notes may sound at once, and how far apart the same cue must start. */
const LIMITS: Record<BusName, { voices: number; apart: number }> = {
  music: { voices: 32, apart: 0 },
  ambience: { voices: 10, apart: 0 },
  world: { voices: 12, apart: 0.02 },
  garden: { voices: 10, apart: 0.035 },
  combat: { voices: 16, apart: 0.02 },
  minigames: { voices: 12, apart: 0.018 },
  ui: { voices: 10, apart: 0.025 },
  pet: { voices: 14, apart: 0.045 },
}

/** The air of a world and its garden are quieter and louder together. */
const INSIDE: Partial<Record<BusName, BusName>> = { world: 'ambience', garden: 'ambience' }

const LOG_LENGTH = 1024

/** So long every level takes to change and every note to break off: a jump would be heard as a click. */
export const SMOOTH = 0.015

/** What was played, for who checks the sound. */
export interface NoteLogEntry {
  role: BusName
  key: string
  t: number
  end: number
  f: number | null
  f2: number | null
  type: string
  noise: boolean
  fq: number | null
  fq2: number | null
  v: number
  a: number
  h: number
  d: number
  pan: number | null
  pan2: number | null
  am: NoteSpec['am'] | null
  vibrato: NoteSpec['vibrato'] | null
  /** How many sources it started. */
  nodes: number
}

interface Voice extends BuiltNote {
  role: BusName
  key: string
  start: number
  end: number
}

export interface SoundGraph {
  ctx: BaseAudioContext
  master: GainNode
  limiter: DynamicsCompressorNode
  buses: Record<BusName, GainNode>
  connections: [from: string, to: string][]
  events: NoteLogEntry[]
  /** Plays one note; false when everything pauses or the bus is full. */
  note(role: string, key: string, spec: NoteSpec): boolean
  /** Plays notes that belong together; false when it pauses or the same cue has just begun, else how many sound. */
  cue(role: string, key: string, notes: readonly NoteSpec[], at?: number): number | false
  /** Ends what sounds or is about to, on one bus or on all, of all keys or of those that begin so. */
  stop(role?: string, prefix?: string): void
  levels(settings: SoundSettings): void
  setPaused(paused: boolean): void
  isPaused(): boolean
  snapshot(): { active: number; paused: boolean; events: NoteLogEntry[]; connections: [string, string][] }
  /** 1, 2, 3, … */
  unique(): number
}

const isBus = (name: string): name is BusName => Object.hasOwn(LIMITS, name)

/** Leads a level to its new value without a click. */
export function glide(param: AudioParam, value: number, ctx: BaseAudioContext, seconds = SMOOTH): void {
  const now = ctx.currentTime
  const present = param.value
  param.cancelScheduledValues(now)
  if (ctx.state !== 'running') {
    param.value = value
    return
  }
  param.setValueAtTime(present, now)
  param.linearRampToValueAtTime(value, now + seconds)
}

function logEntry(role: BusName, key: string, spec: NoteSpec, t: number, end: number, nodes: number) {
  const { a, h, d } = shape(spec)
  const { noise = false, filter, pan = null, pan2 = null, am = null, vibrato = null } = spec
  const isFiltered = noise || filter
  return {
    role,
    key,
    t,
    end,
    type: spec.type ?? 'sine',
    noise,
    a,
    h,
    d,
    pan,
    pan2,
    am,
    vibrato,
    nodes,
    f: noise ? null : (spec.f ?? 440),
    f2: spec.f2 ?? null,
    fq: isFiltered ? (spec.fq ?? 1200) : null,
    fq2: spec.fq2 ?? null,
    v: Math.max(0.0001, spec.v ?? 0.12),
  }
}

/** Eight buses into one master, and a limiter before the loudspeaker. */
function wire(ctx: BaseAudioContext) {
  const master = ctx.createGain()
  const limiter = ctx.createDynamicsCompressor()
  const buses = Object.fromEntries(BUS_NAMES.map(name => [name, ctx.createGain()])) as SoundGraph['buses']
  const nodes: Record<string, AudioNode> = { ...buses, master, limiter, destination: ctx.destination }
  const connections: [string, string][] = [
    ...BUS_NAMES.map((name): [string, string] => [name, INSIDE[name] ?? 'master']),
    ['master', 'limiter'],
    ['limiter', 'destination'],
  ]
  for (const [from, to] of connections) nodes[from].connect(nodes[to])
  limiter.threshold.value = -7
  limiter.knee.value = 12
  limiter.ratio.value = 8
  limiter.attack.value = 0.004
  limiter.release.value = 0.18
  master.channelCountMode = 'explicit'
  return { master, limiter, buses, connections }
}

/** The mix, with all that sounds in it. */
export function createGraph(ctx: BaseAudioContext, settings: SoundSettings): SoundGraph {
  const { master, limiter, buses, connections } = wire(ctx)
  const voices = new Set<Voice>()
  const begun = new Map<string, number>()
  const events: NoteLogEntry[] = []
  let current = settings
  let paused = false
  let serial = 0

  /** How many notes of a bus sound at some moment between these two. */
  const crowd = (role: BusName, start: number, end: number) => {
    const now = ctx.currentTime
    let count = 0
    for (const voice of voices) {
      if (voice.role === role && voice.end > now && voice.start < end && voice.end > start) count++
    }
    return count
  }

  function note(name: string, key: string, spec: NoteSpec): boolean {
    if (paused) return false
    const role = isBus(name) ? name : 'ui'
    const t = Math.max(ctx.currentTime, isFiniteNumber(spec.t) ? spec.t : 0)
    const end = t + shape(spec).length
    if (crowd(role, t, end) >= LIMITS[role].voices) return false
    const built = buildNote(ctx, spec, t, hashText(`${key}:${spec.seed ?? 0}`))
    const voice: Voice = { ...built, role, key, start: t, end }
    built.output.connect(spec.dest ?? buses[role])
    voices.add(voice)
    built.sources[0].onended = () => {
      voices.delete(voice)
      for (const node of voice.nodes) node.disconnect()
    }
    for (const source of built.sources) {
      source.start(t)
      source.stop(end)
    }
    events.push(logEntry(role, key, spec, t, end, built.sources.length))
    if (events.length > LOG_LENGTH) events.shift()
    return true
  }

  function cue(name: string, key: string, notes: readonly NoteSpec[], at = ctx.currentTime): number | false {
    if (paused) return false
    const role = isBus(name) ? name : 'ui'
    const { apart } = LIMITS[role]
    const tag = `${role}:${key}`
    const last = begun.get(tag)
    if (last !== undefined && at - last < apart) return false
    if (apart) {
      for (const [old, time] of begun) if (time + apart <= ctx.currentTime) begun.delete(old)
      begun.set(tag, at)
    }
    return notes.filter((spec, i) => note(role, `${key}:${i}`, { ...spec, t: at + (spec.at ?? 0) })).length
  }

  /** A note that sounds fades out in a moment; one that waits never begins. Its own end then frees its nodes. */
  function silence(voice: Voice): void {
    const now = ctx.currentTime
    voices.delete(voice)
    if (voice.start < now) glide(voice.envelope.gain, 0, ctx)
    for (const source of voice.sources) source.stop(voice.start < now ? now + SMOOTH : now)
  }

  function stop(role?: string, prefix = ''): void {
    for (const voice of [...voices]) {
      if ((!role || voice.role === role) && voice.key.startsWith(prefix)) silence(voice)
    }
    const tags = role ? `${role}:${prefix}` : ''
    for (const tag of [...begun.keys()]) if (tag.startsWith(tags)) begun.delete(tag)
  }

  function levels(next: SoundSettings): void {
    current = next
    glide(master.gain, paused || !next.on ? 0 : next.vol, ctx)
    for (const [name, level] of Object.entries(busLevels(next))) {
      glide(buses[name as BusName].gain, level, ctx)
    }
    master.channelCount = next.mono ? 1 : 2
  }

  function setPaused(flag: boolean): void {
    paused = flag
    if (paused) stop()
    levels(current)
  }

  levels(settings)
  return {
    ctx,
    master,
    limiter,
    buses,
    connections,
    events,
    note,
    cue,
    stop,
    levels,
    setPaused,
    isPaused: () => paused,
    snapshot: () => ({ active: voices.size, paused, events: [...events], connections: [...connections] }),
    unique: () => ++serial,
  }
}
