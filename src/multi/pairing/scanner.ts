/*
 * Runs one camera scan at a time and writes the first fitting code into the dialog's field.
 * Pictures come either from the browser's camera, which `look` samples in a loop, or from the
 * app's own camera, which calls `appFrame` and `appState` on the window; both ways meet in `take`.
 * `running` holds the scan in charge, and whatever was awaited has to ask `isCurrent` again before
 * it touches the page. Stopping aborts the scan's signal, which settles the waits made through
 * `within`.
 */
import { $ } from '../../core/dom'
import { bridge } from '../../core/host'
import { LANG, t } from '../../core/texts'
import { type Detector, detectorMaker } from '../../shell/codes'
import { dialogIsOpen } from '../../shell/dialog'
import { endStream, focus, isFarSighted, offerCameras, openCamera } from './cameras'
import { cropOf } from './crop'
import { parseDetailed } from './live-codes'
import { openLiveSetting } from './phone-settings'
import { scannedRoom } from './room-codes'
import { frame, lockDialog, onScanButton, scanArea, setScanStatus } from './scan-area'
import { within } from './waiting'

declare module '../../core/host' {
  interface Bridge {
    /** The app's own camera, for phones whose browser can't use theirs. Exactly true when it has started. */
    startQrCamera007?(id: string, language: string): unknown
    stopQrCamera007?(id: string): void
    /** A picture was looked at; the next one may come. */
    ackQrCamera007?(id: string): void
  }
}

/**
 * One run of the scanner. `ends` is aborted by `stopScanner` but not by `fail`, which leaves the
 * scan in charge so that its message and its retry button stay.
 */
interface Scan {
  field: HTMLTextAreaElement
  ends: AbortController
  canvas: OffscreenCanvas
  detector?: Detector
  stream?: MediaStream
  timer: number
  /** The name under which the app's own camera runs; empty without it. */
  appCamera: string
  isLooking: boolean
}

const PAUSE = 180
const ANSWERS = 5000
const PLAYS = 8000
const MOST_PIXELS = 600
/**
 * Counted in base64 characters, four for three bytes: 550,000 of them hold about 412,500 bytes of
 * JPEG.
 */
const LONGEST_FRAME = 550_000

let running: Scan | null = null
let scans = 0
/** Once the app's camera was needed, it comes first. */
let prefersApp = false

/**
 * Uses the browser's own error names, so that `reasonFor` treats failures from here and from the
 * browser alike.
 */
const failure = (name: string) => new DOMException('', name)

/** A scan lives as long as its field is before the player's eyes. */
const isCurrent = (scan: Scan) =>
  scan === running && $('#live-code') === scan.field && dialogIsOpen() && !document.hidden

/**
 * Gives up the browser's camera only. The signal stays as it is, because `useAppCamera` calls this
 * in the middle of a scan that goes on.
 */
function letGo(scan: Scan): void {
  clearTimeout(scan.timer)
  if (scan.stream) endStream(scan.stream)
  scan.stream = undefined
  const video = $<HTMLVideoElement>('#live-qr-video')
  if (video) video.srcObject = null
}

function endAppCamera(scan: Scan): void {
  const id = scan.appCamera
  // Cleared before the app is called, so that an answer it sends at once no longer finds this scan
  // through `byApp`.
  scan.appCamera = ''
  try {
    if (id) bridge()?.stopQrCamera007?.(id)
  } catch {
    // It is gone already
  }
}

/** Ends the scan; with a note the player reads why, and can go on. */
export function stopScanner(note?: string): void {
  const scan = running
  // Comes before the abort: the waits that now reject find their scan no longer current, and
  // `fail` stays silent instead of showing an error.
  running = null
  if (scan) {
    scan.ends.abort()
    endAppCamera(scan)
    letGo(scan)
  }
  lockDialog(false)
  const place = $('#live-scan-box')
  place?.replaceChildren()
  if (!note || !place) return
  place.append(scanArea())
  setScanStatus(note, 'error')
  onScanButton('retry', () => startScanner())
}

type Phase = 'camera' | 'decoder'

function reasonFor(error: string, phase: Phase): string {
  // Asked before the phase, so a detector that takes too long is a `timeout` as well. Other errors
  // of the decoder become `api_error`, even a `NotAllowedError`.
  if (error === 'TimeoutError') return 'timeout'
  if (phase === 'decoder' || error === 'NotSupportedError') return 'api_error'
  return error === 'NotAllowedError' || error === 'SecurityError' ? 'denied' : 'camera_error'
}

function fail(scan: Scan, { name }: Error, phase: Phase): void {
  if (!isCurrent(scan)) return
  endAppCamera(scan)
  letGo(scan)
  lockDialog(false)
  const reason = reasonFor(name, phase)
  setScanStatus(`multi_scan_${reason}`, 'error')
  onScanButton('retry', () => startScanner())
  if (reason === 'denied') onScanButton('permissions', () => openLiveSetting('permissions'))
}

const REFUSED: Readonly<Record<string, string>> = {
  expired: 'multi_scan_expired',
  update_required: 'multi_scan_old',
}

/** The text for the field, or the word for what is wrong with a code. */
function check(code: string, forRoom: boolean): { text: string } | { error: string } {
  if (forRoom) {
    const found = scannedRoom(code)
    // Written out anew as JSON, so the field gets the long form even when the picture held the
    // short one.
    return found.ok ? { text: JSON.stringify(found.room) } : found
  }
  const found = parseDetailed(code)
  return found.ok ? { text: code } : found
}

/** Puts the first code that fits into the field; true when there was one. */
function take(scan: Scan, codes: readonly { rawValue: string }[]): boolean {
  for (const { rawValue } of codes) {
    const found = check(rawValue.trim(), scan.field.dataset.room007 === 'true')
    if ('error' in found) {
      // A wrong code only changes the status; the remaining codes are tried, and the scan goes on.
      setScanStatus(REFUSED[found.error] ?? 'multi_scan_foreign')
      continue
    }
    scan.field.value = found.text
    // Setting `value` from a script fires no event, so listeners for typed text would miss the
    // code without this.
    scan.field.dispatchEvent(new Event('input', { bubbles: true }))
    stopScanner()
    const status = $('#live-join-status')
    if (status) {
      status.dataset.scanReady = 'true'
      status.innerHTML = `<span class="pill mint">${t('multi_scan_ready')}</span>`
    }
    return true
  }
  return false
}

/** Looks at the middle of the camera's picture, again and again. */
async function look(scan: Scan, readyBy: number): Promise<void> {
  if (!isCurrent(scan) || scan.appCamera) return
  try {
    const video = $<HTMLVideoElement>('#live-qr-video')!
    const hasPicture = video.videoWidth > 0 && video.readyState >= HTMLMediaElement.HAVE_CURRENT_DATA
    // The deadline counts only as long as there is no picture; once one is there, the loop may run
    // past `readyBy`.
    if (!hasPicture && performance.now() > readyBy) throw failure('TimeoutError')
    const crop = cropOf(video.videoWidth, video.videoHeight, video.clientWidth, video.clientHeight)
    if (hasPicture && crop) {
      frame(crop)
      const { x, y, side } = crop.source
      Object.assign(scan.canvas, { width: crop.canvas, height: crop.canvas })
      scan.canvas
        .getContext('2d', { alpha: false })!
        .drawImage(video, x, y, side, side, 0, 0, crop.canvas, crop.canvas)
      const codes = await within(scan.ends.signal, scan.detector!.detect(scan.canvas), ANSWERS)
      // While the detector worked, the scan may have ended or the app's camera may have taken
      // over; a late result is then dropped and no further round is planned.
      if (!isCurrent(scan) || scan.appCamera || take(scan, codes)) return
    }
    // Planned only after the round is done, so two looks of a scan never overlap, however slow the
    // detector is.
    scan.timer = window.setTimeout(look, PAUSE, scan, readyBy)
  } catch (error) {
    if (!scan.appCamera) fail(scan, error as Error, 'decoder')
  }
}

/** Lets the app's own camera look; false where there is none. */
function useAppCamera(scan: Scan): boolean {
  const app = bridge()
  if (!isCurrent(scan) || !app?.startQrCamera007) return false
  letGo(scan)
  prefersApp = true
  // Set before the start, because the app may report back during that very call and `byApp`
  // compares this name. The counter keeps names apart even within one millisecond.
  scan.appCamera = `scan007-${scans}-${Date.now()}`
  Object.assign(window, { __nativeQrFrame007: appFrame, __nativeQrState007: appState })
  setScanStatus('multi_scan_loading', 'loading')
  try {
    if (app.startQrCamera007(scan.appCamera, LANG) === true) return true
  } catch {
    // As if it had said no
  }
  fail(scan, failure('NotReadableError'), 'camera')
  // True although the start failed: the player has been told already, and a false would send
  // `open` on to the browser's camera.
  return true
}

const byApp = (id: string) => (running && running.appCamera === id && isCurrent(running) ? running : null)

async function readFrame(scan: Scan, jpeg: unknown): Promise<void> {
  // Only base64 may enter the data URL below. The length is checked first, so the pattern never
  // runs over an oversized text.
  if (typeof jpeg !== 'string' || jpeg.length > LONGEST_FRAME || !/^[A-Za-z0-9+/]+={0,2}$/.test(jpeg))
    throw failure('NotReadableError')
  const { signal } = scan.ends
  const image = new Image()
  image.src = `data:image/jpeg;base64,${jpeg}`
  await within(signal, image.decode(), ANSWERS)
  // A bitmap that arrives after the limit or the end of the scan is closed by the last argument,
  // since nobody else holds it.
  const picture = await within(signal, createImageBitmap(image), ANSWERS, late => late.close())
  try {
    if (Math.max(picture.width, picture.height) > MOST_PIXELS) throw failure('NotReadableError')
    const codes = await within(signal, scan.detector!.detect(picture), ANSWERS)
    if (isCurrent(scan)) take(scan, codes)
  } finally {
    picture.close()
  }
}

/** The app's camera has a picture. While one is looked at, others are let go. */
async function appFrame(id: string, jpeg: unknown): Promise<void> {
  const scan = byApp(id)
  if (!scan || scan.isLooking) return
  scan.isLooking = true
  // The `catch` makes sure that the lines below are reached: otherwise `isLooking` would stay true
  // and each later picture would be dropped. The app gets its answer after a failure or a hit,
  // too.
  await readFrame(scan, jpeg).catch((error: Error) => fail(scan, error, 'decoder'))
  scan.isLooking = false
  try {
    bridge()?.ackQrCamera007?.(id)
  } catch {
    // Then no further picture comes
  }
}

function appState(id: string, state: string): void {
  const scan = byApp(id)
  if (!scan) return
  if (state === 'closed') stopScanner()
  if (state === 'error') fail(scan, failure('NotReadableError'), 'camera')
  if (state === 'ready') setScanStatus('multi_scan_searching')
}

/**
 * Zero, a missing value and infinity become a dash; 29.97 becomes 30.
 */
const whole = (value?: number) => (value && Number.isFinite(value) ? Math.round(value) : '–')

async function open(scan: Scan, deviceId: string): Promise<void> {
  const { signal } = scan.ends
  const Maker = detectorMaker()
  if (!Maker || !navigator.mediaDevices) throw failure('NotSupportedError')
  const formats = await within(signal, Promise.resolve(Maker.getSupportedFormats?.() ?? ['qr_code']), ANSWERS)
  if (!formats.includes('qr_code')) throw failure('NotSupportedError')
  scan.detector = new Maker({ formats: ['qr_code'] })
  // Offered before the browser's camera is asked for, so the player can change over while that is
  // still pending.
  if (bridge()?.startQrCamera007) onScanButton('native', () => useAppCamera(scan))
  if (prefersApp && useAppCamera(scan)) return
  scan.stream = await openCamera(signal, deviceId)
  const [track] = scan.stream.getVideoTracks()
  // The stream is stored in the scan before this check, so that `fail` can end it when the camera
  // faces the player.
  if (!track || track.getSettings().facingMode === 'user') throw failure('NotReadableError')
  track.onended = () => fail(scan, failure('NotReadableError'), 'camera')
  if (isFarSighted(track) && useAppCamera(scan)) return
  const video = $<HTMLVideoElement>('#live-qr-video')!
  video.srcObject = scan.stream
  await within(signal, video.play(), PLAYS)
  const settings = await focus(signal, track)
  const { width, height, frameRate, focusMode } = settings
  $('#live-scan-settings')!.textContent = t('multi_scan_quality', {
    w: whole(width ?? video.videoWidth),
    h: whole(height ?? video.videoHeight),
    f: whole(frameRate),
  })
  $('#live-scan-near')!.textContent = t(`multi_scan_focus${focusMode === 'continuous' ? '' : '_auto'}`)
  setScanStatus('multi_scan_searching')
  // Not awaited, and errors are swallowed: without a list of cameras the scan still works.
  offerCameras(signal, settings, startScanner).catch(() => {})
  look(scan, performance.now() + ANSWERS)
}

/** Looks for a code with the camera and puts it into the open dialog's field. */
export async function startScanner(deviceId = ''): Promise<void> {
  const field = $<HTMLTextAreaElement>('#live-code')
  if (!field || !$('#live-scan-box')) return
  stopScanner()
  if (document.hidden) {
    stopScanner('multi_scan_paused')
    return
  }
  scans++
  const scan: Scan = {
    field,
    ends: new AbortController(),
    canvas: new OffscreenCanvas(1, 1),
    timer: 0,
    appCamera: '',
    isLooking: false,
  }
  // Has to be set before `open` runs, as `isCurrent` is false for a scan that isn't `running`.
  running = scan
  lockDialog(true)
  $('#live-scan-box')!.append(scanArea())
  setScanStatus('multi_scan_loading', 'loading')
  onScanButton('stop', () => stopScanner())
  // Ends the scan when the field is replaced or the dialog closes. The first test keeps a watcher
  // from stopping a scan that followed its own.
  const watch = new MutationObserver(() => running === scan && !isCurrent(scan) && stopScanner())
  watch.observe($('#dlg')!, { childList: true, subtree: true })
  watch.observe($('#ovl')!, { attributeFilter: ['class'] })
  scan.ends.signal.addEventListener('abort', () => watch.disconnect())
  await open(scan, deviceId).catch((error: Error) => fail(scan, error, 'camera'))
}

export function install(): void {
  document.addEventListener(
    'visibilitychange',
    () => document.hidden && running && stopScanner('multi_scan_paused'),
  )
  addEventListener('pagehide', () => stopScanner())
}
