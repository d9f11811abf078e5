/*
 * Leads the player to the phone settings that pairing needs. missingSettings works out from the
 * live session which buttons to show, and openLiveSetting opens the page behind one of them
 * through the app. The markup carries only data attributes; whoever inserts it has to attach the
 * handlers.
 */
import { esc } from '../../core/dom'
import { bridge } from '../../core/host'
import { t } from '../../core/texts'
import { toast } from '../../shell/toasts'
import { liveSession as session } from '../live/session'

export type LiveSetting = 'permissions' | 'wifi' | 'bluetooth' | 'location'

/** Opens a page of the phone's own settings. */
export function openLiveSetting(page: LiveSetting): boolean {
  const app = bridge()
  try {
    // Only an exact false counts as failure, so an app that answers nothing is taken to have
    // opened the page.
    if (app?.openLiveSettings) return app.openLiveSettings(page) !== false
    if (page === 'permissions' && app?.openAppDetails) {
      app.openAppDetails()
      return true
    }
  } catch {
    // Said below
  }
  // Reached when there is no app, no fitting call, a refusal or an exception.
  toast(t('multi_settings_unavailable'), 'help')
  return false
}

const button = (page: LiveSetting, cls = 'ghost') =>
  `<button type="button" class="btn ${cls}" data-live-setting="${page}">${t(`multi_open_${page}`)}</button>`

/** What the phone still has to switch on, with the way there; the app tells it from its second version on. */
export function missingSettings(): string {
  const { native, status, error } = session
  if (native.schema !== 2 || session.connected()) return ''
  const isDenied = native.nearbyGranted === false || status === 'permission' || status === 'denied'
  const permissions = isDenied || error === 'nearby_permission_denied' ? button('permissions') : ''
  // One radio is enough, so this asks for a switch only when both are off.
  if (!native.wifiEnabled && !native.bluetoothEnabled) {
    return `<div data-radio-required="1"><p><b>${t('multi_radio_required')}</b><br>${t('multi_settings_hint')}</p>
      <div class="button-row">${permissions}${button('wifi', 'mint')}${button('bluetooth', 'lilac')}</div></div>`
  }
  const location = error === 'location_services_disabled' && !native.locationEnabled ? button('location') : ''
  const buttons = permissions + location
  // After an error with no setting to blame, the player still gets the button to check again.
  if (!buttons && !['error', 'denied', 'permission'].includes(status)) return ''
  return `<div><p>${t('multi_settings_hint')}</p><div class="button-row">${buttons}
    <button type="button" class="btn mint" data-live-check="1">${t('multi_check_again')}</button></div></div>`
}

/**
 * A transport not listed here is shown by its own name, escaped because it becomes markup.
 */
const LINES: Readonly<Record<string, string>> = {
  'wifi-direct': 'Wi-Fi Direct',
  'bluetooth-le': 'Bluetooth LE',
  bluetooth: 'Bluetooth',
}

/** By which of the phone's radios the two hear each other. */
export const lineName = (transport: unknown): string =>
  typeof transport === 'string' ? esc(LINES[transport] ?? transport) : ''
