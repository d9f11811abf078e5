/*
 * Builds the markup around the camera's picture and changes it while a scan goes on. The elements
 * are looked up by id at the moment of use, so what `scanArea` returns has to be in the document
 * before a button, the status or the frame is touched. The scan's own state stays with the caller.
 */
import { $, h } from '../../core/dom'
import { t, tx } from '../../core/texts'
import type { Crop } from './crop'

const BACK_CAMERA = { de: 'Rückkamera auswählen', en: 'Choose rear camera' }

/**
 * Hidden until `onScanButton` gives it something to do, so that no button without an action is
 * seen.
 */
const button = (id: string, text: string, cls = 'ghost') =>
  `<button type="button" class="btn ${cls}" id="live-scan-${id}" hidden>${text}</button>`

/** What the player sees of the camera, and the ways on when it can't be had. */
export function scanArea(): HTMLElement {
  return h(
    'section',
    { cls: 'qr-scanner', 'aria-label': t('multi_scan_title') },
    `<h3>${t('multi_scan_title')}</h3><p id="live-scan-status" role="status"></p>
    <div class="view"><video id="live-qr-video" playsinline muted></video><i id="live-scan-target"></i></div>
    <small>${t('multi_scan_hint')}</small><small id="live-scan-settings"></small><small id="live-scan-near"></small>
    <select id="live-scan-camera" aria-label="${t('multi_scan_camera')}" hidden></select>
    <div class="button-row">${button('native', tx(BACK_CAMERA))}${button('stop', t('multi_scan_stop'))}
      ${button('retry', t('multi_scan_retry'), 'mint')}${button('permissions', t('multi_open_permissions'))}</div>
    <small>${t('multi_scan_local')}</small>`,
  )
}

export function onScanButton(name: 'native' | 'stop' | 'retry' | 'permissions', act: () => void): void {
  const found = $(`#live-scan-${name}`)!
  found.hidden = false
  // Assigned, not added: a second call for the same button replaces the action instead of running
  // both.
  found.onclick = act
}

type ScanState = 'loading' | 'searching' | 'error'

export function setScanStatus(key: string, state: ScanState = 'searching'): void {
  const status = $('#live-scan-status')
  if (!status) return
  status.textContent = t(key)
  status.parentElement!.classList.toggle('qr-looks', state !== 'error')
  status.parentElement!.dataset.state = state
}

/** Frames the part of the picture that is searched. */
export function frame({ shown: { x, y, side } }: Crop): void {
  // `shown` counts in pixels of the page, `source` in those of the camera: 162 against 576 for a
  // picture of 1280 × 720 in a view of 360 × 300.
  const target = $('#live-scan-target')
  if (target)
    Object.assign(target.style, { left: `${x}px`, top: `${y}px`, width: `${side}px`, height: `${side}px` })
}

/** While the camera looks, nothing else leads away. */
export function lockDialog(scanning: boolean): void {
  const scan = $<HTMLButtonElement>('#live-scan')
  if (scan) scan.disabled = scanning
  const host = $('#live-switch-host')
  if (host) host.hidden = scanning
}
