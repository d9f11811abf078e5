import { clamp, own } from '../core/numbers'
import { engine, ensure, levelsApplied } from './engine'
import { musicIsOn } from './levels'
import { glide } from './mixer'
import records from './recorded/records.json'
import { seq } from './sequencer'

/** The stored recordings, written by `npm run music`. */
export const recordings: Record<string, (typeof records)[keyof typeof records]> = records

/** Which music is a recording. */
export const BINDINGS: Record<string, string> = Object.freeze({
  mg004_arena: 'combat_drive',
  deep004: 'combat_warm',
})

/** Every pass fades into the next for so long; both carry the same music there, so nothing is heard of it. */
export const FADE = 0.6
const STOP_FADE = 0.035

/** One pass of a recording that sounds, or soon will. */
interface Pass {
  id: string
  buffer: AudioBuffer
  source: AudioBufferSourceNode
  gain: GainNode
  at: number
  end: number
  /** Where in the recording it began. */
  offset: number
  fade: number
  stopping: boolean
}

/** Lets a recording sound from `offset` on, to its end. */
export function makePass(
  ctx: BaseAudioContext,
  out: AudioNode,
  id: string,
  buffer: AudioBuffer,
  at: number,
  from = 0,
): Pass {
  const offset = clamp(from, 0, buffer.duration - 0.01)
  const end = at + buffer.duration - offset
  const fade = Math.min(FADE, (end - at) / 2)
  const source = ctx.createBufferSource()
  const gain = ctx.createGain()
  source.buffer = buffer
  gain.gain.setValueAtTime(0, at)
  gain.gain.linearRampToValueAtTime(1, at + fade)
  gain.gain.setValueAtTime(1, end - fade)
  gain.gain.linearRampToValueAtTime(0, end)
  source.connect(gain)
  gain.connect(out)
  source.start(at, offset)
  source.stop(end)
  return { id, buffer, source, gain, at, end, offset, fade, stopping: false }
}

type Status = 'idle' | 'loading' | 'playing' | 'muted' | 'error'

export const player = {
  status: 'idle' as Status,
  error: '',
  wanted: null as { id: string; name: string } | null,
  /** Every request and every stop raises it; whoever comes back with an older one is too late. */
  token: 0,
  ready: Promise.resolve(false),
  nextAt: 0,
  notBefore: 0,
  timer: 0,
}

export const passes = new Set<Pass>()
export const decoded = new Map<string, AudioBuffer>()
/** Where each recording stopped: the next fight goes on there. */
const positions = new Map<string, number>()
let decoding: Promise<unknown> = Promise.resolve()

function tell(status: Status): void {
  player.status = status
  const { wanted, error } = player
  dispatchEvent(new CustomEvent('zibbo-music004', { detail: { status, id: wanted?.id ?? null, error } }))
}

const mayPlay = () => musicIsOn() && !document.hidden && engine.graph !== null && !engine.graph.isPaused()

function record(id: string) {
  const found = own(recordings, id)
  const isWhole = Number.isInteger(found?.bytes) && found!.bytes > 0 && found!.durationSeconds > 0
  if (found?.mime !== 'audio/ogg' || !isWhole) throw new Error(`music_data_missing:${id}`)
  return found
}

async function unpack(id: string): Promise<AudioBuffer> {
  const { bytes, durationSeconds } = record(id)
  if (!ensure()) throw new Error('music_context_unavailable')
  const answer = await fetch(new URL(`./recorded/${id}.ogg`, import.meta.url))
  const file = await answer.arrayBuffer()
  if (file.byteLength !== bytes) throw new Error(`music_data_size:${id}`)
  if (String.fromCharCode(...new Uint8Array(file, 0, 4)) !== 'OggS')
    throw new Error(`music_data_header:${id}`)
  const buffer = await engine.ctx!.decodeAudioData(file)
  const isRight = Math.abs(buffer.duration - durationSeconds) <= 0.02 && buffer.numberOfChannels === 2
  if (!isRight) throw new Error(`music_decode_contract:${id}`)
  return buffer
}

/** The decoded recording; null when it is no longer wanted. One after another, to spare the memory. */
export function decode(id: string, ticket = player.token): Promise<AudioBuffer | null> {
  const turn = decoding.then(async () => {
    if (ticket !== player.token) return null
    const buffer = decoded.get(id) ?? (await unpack(id))
    if (ticket !== player.token) return null
    decoded.set(id, buffer)
    return buffer
  })
  decoding = turn.catch(() => {})
  return turn
}

const clock = () => engine.ctx?.currentTime ?? 0

/** Where the wanted recording is now. */
export function position(): number {
  const { wanted } = player
  if (!engine.ctx || !wanted) return 0
  const now = clock()
  const heard = [...passes].findLast(
    ({ id, stopping, at, end }) => id === wanted.id && !stopping && at <= now && end > now,
  )
  if (!heard) return positions.get(wanted.id) ?? 0
  return Math.min(heard.offset + now - heard.at, heard.buffer.duration - 0.01)
}

function addPass(id: string, buffer: AudioBuffer, at: number, from = 0): void {
  const pass = makePass(engine.ctx!, engine.graph!.buses.music, id, buffer, at, from)
  passes.add(pass)
  pass.source.onended = () => {
    passes.delete(pass)
    pass.source.disconnect()
    pass.gain.disconnect()
  }
  player.nextAt = pass.end - pass.fade
}

function stopPasses(): void {
  clearTimeout(player.timer)
  const now = clock()
  player.notBefore = now + STOP_FADE + 0.015
  for (const pass of passes) {
    if (pass.stopping) continue
    pass.stopping = true
    pass.end = Math.min(pass.end, now + STOP_FADE)
    glide(pass.gain.gain, 0, engine.ctx!, STOP_FADE)
    pass.source.stop(pass.end)
  }
}

/** Starts the next pass shortly before the present one fades. */
function keepLooping(id: string, buffer: AudioBuffer, ticket: number): void {
  const wait = clamp((player.nextAt - clock() - 1) * 1000, 50, 1000)
  player.timer = window.setTimeout(() => {
    if (ticket !== player.token) return
    if (player.nextAt <= clock() + 1) addPass(id, buffer, Math.max(clock() + 0.02, player.nextAt))
    keepLooping(id, buffer, ticket)
  }, wait)
}

async function begin(id: string, ticket: number): Promise<boolean> {
  try {
    const buffer = await decode(id, ticket)
    if (!buffer || ticket !== player.token) return false
    if (!mayPlay()) {
      tell('muted')
      return false
    }
    addPass(id, buffer, Math.max(clock() + 0.02, player.notBefore), positions.get(id))
    tell('playing')
    keepLooping(id, buffer, ticket)
    return true
  } catch (error) {
    if (ticket !== player.token) return false
    player.error = error instanceof Error ? error.message : String(error)
    stopPasses()
    tell('error')
    return false
  }
}

const keepPosition = () => {
  if (player.wanted) positions.set(player.wanted.id, position())
}

/** Plays the recording that belongs to a name; true once it sounds. */
export function playRecording(name: string): Promise<boolean> {
  const id = own(BINDINGS, name)
  if (!id) return Promise.resolve(false)
  const goesOn = player.wanted?.id === id && (player.status === 'loading' || player.status === 'playing')
  seq.track = name
  if (goesOn) {
    player.wanted!.name = name
    return player.ready
  }
  keepPosition()
  stopPasses()
  const ticket = ++player.token
  Object.assign(player, { wanted: { id, name }, error: '' })
  const can = mayPlay()
  tell(can ? 'loading' : 'muted')
  player.ready = can ? begin(id, ticket) : Promise.resolve(false)
  return player.ready
}

/** Ends the recording; it keeps its place for the next time. */
export function stopRecording(): void {
  if (!player.wanted) return
  keepPosition()
  stopPasses()
  player.token++
  Object.assign(player, { wanted: null, error: '' })
  tell('idle')
}

export const isRecordingWanted = (name: string) => player.wanted?.id === own(BINDINGS, name)

/** Forgets everything: what is decoded, and where it stopped. */
export function release(): Promise<unknown> {
  stopRecording()
  decoded.clear()
  positions.clear()
  return decoding
}

/** Goes on at another place; false when nothing is there to go on with. */
export function seek(seconds: number): Promise<boolean> | false {
  const { wanted } = player
  const buffer = wanted && decoded.get(wanted.id)
  if (!buffer) return false
  stopRecording()
  positions.set(wanted.id, clamp(seconds, 0, buffer.duration - 0.01))
  return playRecording(wanted.name)
}

/** A recording that was asked for while the music was silent begins when it may be heard. */
function catchUp(): void {
  if (player.status === 'muted' && player.wanted && mayPlay()) playRecording(player.wanted.name)
}

export function install(): void {
  levelsApplied.on(catchUp)
}
