/*
 * Starts a development server and a browser, opens the game there and has its own audio engine
 * render each sound into samples. These come back as two channels and go through `note`, which
 * measures them, prints a line and collects a row. Music comes first, then two recordings, then
 * the lists in `sounds`, one after the other. At the end the rows with a fault are counted and
 * decide the exit code.
 */
import { chromium } from 'playwright'
import { createServer } from 'vite'
import { loudness } from '../music/loudness'
import { COMBAT_CUES } from '../src/audio/combat-cues'
import { EFFECT_IDS, effectNotes, softNotes } from '../src/audio/effects'
import { GARDEN_CUES } from '../src/audio/garden-cues'
import type { PreviewRequest } from '../src/audio/preview'
import type { published } from '../src/audio/published'
import type { published as later } from '../src/audio/published-later'
import { GAME_SCORES, WORLD_PROFILES } from '../src/audio/tracks'
import { findBrowser } from './browser.mjs'

// Plays all music, effects and surroundings of the game faster than they sound, and measures them:
// `npm run sounds`, or `npm run sounds -- world007` for those whose names begin so.

type Sound = typeof published & typeof later

/**
 * Samples per second; the lengths below are turned into seconds with it.
 */
const RATE = 48_000
const only = process.argv[2] ?? ''

/** The levels of a new player. */
const MIX = { vol: 0.6, musicVol: 0.72, ambienceVol: 0.68, fxVol: 0.82 }

/** What would be heard as a fault: too loud for the loudspeaker, a pause in the music, a sound that breaks off. */
const PEAK = 0.98
/**
 * In seconds.
 */
const PAUSE = 5
/**
 * A share of the sound's own peak, so quiet sounds are judged as strictly as loud ones.
 */
const EDGE = 0.15

/**
 * Port 0 lets the system choose a free one, which is why the address is read from the server
 * afterwards.
 */
const server = await createServer({ server: { port: 0 }, logLevel: 'error' })
await server.listen()
const browser = await chromium.launch({ executablePath: findBrowser() })
const page = await browser.newPage()
await page.goto(`${server.resolvedUrls!.local[0]}index.html?debug=1`)
// The functions below call this object in the page, so it has to exist first.
await page.waitForFunction(() => 'ZibboAudio004' in window)

type Sides = [Float32Array, Float32Array]

/**
 * Left and right alternate, two bytes each, so a moment takes four: the second right sample starts
 * at byte 4 + 2 = 6. Dividing by 32768 brings them into -1 to 1.
 */
function unpack(pcm16: string): Sides {
  const data = Buffer.from(pcm16, 'base64')
  const side = (from: number) =>
    Float32Array.from({ length: data.length / 4 }, (_, i) => data.readInt16LE(4 * i + from) / 32768)
  return [side(0), side(2)]
}

/**
 * The inner function runs in the page and can't see this script's variables, so they are handed
 * over as arguments.
 */
const render = async (request: PreviewRequest, seconds: number): Promise<Sides> =>
  unpack(
    await page.evaluate(
      async ([what, long, mix]) =>
        (await (window as unknown as Sound).ZibboAudio004.renderPreview(what, long, mix)).pcm16,
      [request, seconds, MIX] as const,
    ),
  )

/** Twenty seconds of a recording, through the same mix. */
const renderRecording = async (id: string): Promise<Sides> =>
  page.evaluate(
    async ([name, mix, rate]) => {
      const buffer = (await (window as unknown as Sound).ZibboMusic004.decodeForProbe(name))!
      // 20 seconds at 48,000 are 960,000 samples for each side.
      const ctx = new OfflineAudioContext(2, 20 * rate, rate)
      const settings = { on: true, music: true, mono: false, quiet: false, ...mix }
      const source = new AudioBufferSourceNode(ctx, { buffer })
      source.connect((window as unknown as Sound).ZibboAudio004.engine.createGraph(ctx, settings).buses.music)
      // Begins at once, but 30 seconds into the recording.
      source.start(0, 30)
      const sound = await ctx.startRendering()
      return [sound.getChannelData(0), sound.getChannelData(1)] as [Float32Array, Float32Array]
    },
    [id, MIX, RATE] as const,
  )

/**
 * Full level is 0 and half of it about -6.
 */
const decibel = (level: number) => (level ? 20 * Math.log10(level) : -Infinity)

/** The longest stretch that nobody would hear, in seconds. */
function longestSilence([left, right]: Sides): number {
  let longest = 0
  let since = 0
  for (let i = 0; i < left.length; i++) {
    // `since` is the last audible sample. The gap is measured at every step, so silence at the
    // very end counts too.
    if (Math.abs(left[i]) + Math.abs(right[i]) > 2e-4) since = i
    longest = Math.max(longest, i - since)
  }
  return longest / RATE
}

/** How hard a sound begins or breaks off: its first and its last quarter of a millisecond, beside its peak. */
function edge([left]: Sides, peak: number): number {
  const first = left.findIndex(sample => sample !== 0)
  const last = left.findLastIndex(sample => sample !== 0)
  // Twelve samples at 48,000 a second are a quarter of a millisecond. In a silent sound both
  // searches give -1, both pieces are empty and the result is 0.
  const moments = [left.subarray(first, first + 12), left.subarray(Math.max(0, last - 11), last + 1)]
  return Math.max(...moments.flatMap(moment => [...moment].map(Math.abs)), 0) / (peak || 1)
}

const rows: { kind: string; name: string; lufs: number; fault: string }[] = []

function note(kind: string, name: string, sides: Sides): void {
  // Goes through the samples with `reduce`, as a whole channel is too long to be spread into
  // arguments of `Math.max`.
  const peak = Math.max(
    ...sides.map(side => side.reduce((most, sample) => Math.max(most, Math.abs(sample)), 0)),
  )
  // Music is an excerpt, so its hard end is no fault and only pauses count. Other sounds are
  // checked at their edges: 0.1 beside a peak of 0.5 is 0.2, above `EDGE`, and so a click.
  const faults = {
    silent: peak < 1e-3,
    clipped: peak > PEAK,
    pause: kind === 'music' && longestSilence(sides) > PAUSE,
    click: kind !== 'music' && edge(sides, peak) > EDGE,
  }
  const fault = Object.entries(faults).flatMap(([what, found]) => (found ? [what] : []))
  rows.push({ kind, name, lufs: loudness(sides), fault: fault.join(', ') })
  console.log(
    `${kind.padEnd(9)}${name.padEnd(32)}${loudness(sides).toFixed(1).padStart(7)} LUFS${decibel(peak).toFixed(1).padStart(7)} dB  ${fault.join(', ')}`,
  )
}

const wanted = (name: string) => name.startsWith(only)
/** The limiter takes a moment until it lets everything through. */
const cue = (name: string, request: NonNullable<PreviewRequest['cues']>[0]): [string, PreviewRequest] => [
  name,
  { cues: [{ t: 0.5, ...request }] },
]

/**
 * Each entry is a name and what to render for it. Effects without notes are left out, as they
 * would be reported as silent; each world comes in two phases and five kinds of weather, so ten
 * times.
 */
const sounds: Record<string, [string, PreviewRequest][]> = {
  effects: EFFECT_IDS.flatMap(id => [
    cue(id, { role: 'ui', notes: effectNotes(id) }),
    cue(`${id} at home`, { role: 'ui', notes: softNotes(id) }),
  ]).filter(([, { cues }]) => cues![0].notes!.length),
  garden: GARDEN_CUES.map(kind => cue(kind, { role: 'garden', kind })),
  combat: COMBAT_CUES.flatMap(kind =>
    ['blatt', 'welle', 'glut', 'licht', 'schatten'].map(element =>
      cue(`${kind} ${element}`, { role: 'combat', kind, element }),
    ),
  ),
  games: Object.keys(GAME_SCORES).flatMap(id =>
    ['action', 'error', 'start', 'result'].map(kind => cue(`${id} ${kind}`, { role: 'minigames', id, kind })),
  ),
  worlds: Object.keys(WORLD_PROFILES).flatMap(world =>
    (['day', 'night'] as const).flatMap(phase =>
      (['sun', 'rain', 'storm', 'wind', 'snow'] as const).map((weather): [string, PreviewRequest] => [
        `${world} ${phase} ${weather}`,
        { environment: { world, phase, weather, garden: false } },
      ]),
    ),
  ),
}

try {
  // The names come from the running game, so a new track is measured without a change here.
  const tracks = await page.evaluate(() => Object.keys((window as unknown as Sound).AU.TRACKS))
  for (const name of tracks.filter(wanted)) note('music', name, await render({ track: name }, 20))
  for (const id of ['combat_drive', 'combat_warm'].filter(wanted))
    note('music', id, await renderRecording(id))
  for (const [kind, list] of Object.entries(sounds)) {
    // Cues start at 0.5 seconds, which leaves them two seconds to sound.
    for (const [name, request] of list)
      if (wanted(name)) note(kind, name, await render(request, kind === 'worlds' ? 9.5 : 2.5))
  }
  const faults = rows.filter(({ fault }) => fault)
  console.log(`\n${rows.length} sounds, ${faults.length} with a fault`)
  // Sets the code without ending the process, so that the browser and the server below are still
  // closed.
  process.exitCode = faults.length ? 1 : 0
} finally {
  // Also reached when a sound fails to render.
  await browser.close()
  await server.close()
}
