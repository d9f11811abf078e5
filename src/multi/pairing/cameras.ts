import { $, h } from '../../core/dom'
import { t } from '../../core/texts'
import { within } from './waiting'

const SIZE = { width: { ideal: 1280 }, height: { ideal: 720 } }
/** How a camera is asked for, from the best one to any. */
const PROFILES: readonly MediaTrackConstraints[] = [
  { facingMode: { exact: 'environment' }, ...SIZE, frameRate: { min: 15, ideal: 24, max: 30 } },
  { facingMode: { ideal: 'environment' }, ...SIZE, frameRate: { ideal: 24, max: 30 } },
  { facingMode: { ideal: 'environment' }, frameRate: { max: 30 } },
]
const OPENS = 12_000
const ANSWERS = 5000

export const endStream = (stream: MediaStream) => {
  for (const track of stream.getTracks()) track.stop()
}

/** Opens the camera at the back, or the one that was chosen. */
export async function openCamera(signal: AbortSignal, deviceId: string): Promise<MediaStream> {
  for (const [i, { facingMode, ...profile }] of PROFILES.entries()) {
    const video = { ...profile, ...(deviceId ? { deviceId: { exact: deviceId } } : { facingMode }) }
    try {
      const asked = navigator.mediaDevices.getUserMedia({ audio: false, video })
      return await within(signal, asked, OPENS, endStream)
    } catch (error) {
      const isTooMuch = (error as Error).name === 'OverconstrainedError'
      if (!isTooMuch || i === PROFILES.length - 1) throw error
    }
  }
  throw new DOMException('', 'NotFoundError')
}

/** What browsers tell of a camera beyond the standard. */
type Focus = { focusMode?: string[]; focusDistance?: { min: number } }

/** Near things stay blurred with this camera: another one of the phone may do better. */
export const isFarSighted = (track: MediaStreamTrack): boolean =>
  ((track.getCapabilities?.() as Focus | undefined)?.focusDistance?.min ?? 0) > 0.3

/** Keeps the picture sharp where the camera can; answers how it is set then. */
export async function focus(
  signal: AbortSignal,
  track: MediaStreamTrack,
): Promise<MediaTrackSettings & { focusMode?: string }> {
  const modes = (track.getCapabilities?.() as Focus | undefined)?.focusMode
  if (modes?.includes('continuous')) {
    const wish = { advanced: [{ focusMode: 'continuous' } as MediaTrackConstraintSet] }
    await within(signal, track.applyConstraints(wish), ANSWERS).catch(() => signal.throwIfAborted())
  }
  return track.getSettings()
}

const BACK = /back|rear|environment|rück|rueck|hinten/i
const FRONT = /front|selfie|\buser\b|vorn/i

/** Lets the player choose where the phone has several cameras at its back. */
export async function offerCameras(
  signal: AbortSignal,
  used: MediaTrackSettings,
  choose: (deviceId: string) => void,
): Promise<void> {
  const devices = await within(signal, navigator.mediaDevices.enumerateDevices(), ANSWERS)
  const isBack = ({ kind, deviceId, label }: MediaDeviceInfo) =>
    kind === 'videoinput' &&
    deviceId !== '' &&
    ((deviceId === used.deviceId && used.facingMode === 'environment') ||
      (BACK.test(label) && !FRONT.test(label)))
  const cameras = devices.filter(isBack)
  const chooser = $<HTMLSelectElement>('#live-scan-camera')
  if (cameras.length < 2 || !chooser) return
  cameras.forEach(({ deviceId }, i) => {
    const option = h('option') as HTMLOptionElement
    Object.assign(option, { value: deviceId, textContent: `${t('multi_scan_camera')} ${i + 1}` })
    option.selected = deviceId === used.deviceId
    chooser.append(option)
  })
  chooser.hidden = false
  chooser.onchange = () => choose(chooser.value)
}
