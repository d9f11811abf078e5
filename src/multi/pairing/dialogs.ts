/*
 * Builds the dialogs through which two phones are paired: the hub with its choices, the host's
 * code with its picture, the guest's field for a code and a similar field for a room. Role, status
 * and errors are read from the shared live session at each repaint, and the parts of a dialog are
 * found by their element ids. After a change of the session, showSession repaints whichever of
 * these places is on the page; the host's dialog also repaints itself by a timer. Joining goes
 * through hosting for a live code, but through the nearby module for a room.
 */
import { sfx } from '../../audio/sound'
import { $, esc } from '../../core/dom'
import { bridge } from '../../core/host'
import { LANG, t } from '../../core/texts'
import { now } from '../../core/time'
import { copyText } from '../../shell/codes'
import { closeDlg, dialogIsOpen, dlg } from '../../shell/dialog'
import { toast } from '../../shell/toasts'
import { liveSession as session } from '../live/session'
import { join as joinRoom } from '../nearby'
import { fitHostQR, qrSVGAtLevel } from './host-qr'
import { host, join, refreshHostCode } from './hosting'
import { type LiveSetting, lineName, missingSettings, openLiveSetting } from './phone-settings'
import { readRoom } from './room-codes'
import { startScanner, stopScanner } from './scanner'
import { errorText, isJoining, stateText } from './state-texts'
import './pairing.css'

/**
 * Milliseconds between two repaints of the host's dialog.
 */
const EVERY = 350

/**
 * A value the app doesn't tell is undefined and gets the same dash as one that is false.
 */
const mark = (is: unknown) => (is ? '✓' : '–')

/** How the two phones are doing, and what this one lacks. */
function statusMarkup(): string {
  const { role, native, status } = session
  // Empty while the transport isn't known as a string, and then the dot before it is left out as
  // well.
  const line = role && lineName(native.transport)
  const part = role && `<p>${t(`multi_role_${role}`)}${line && ` · ${line}`}</p>`
  const { wifiEnabled, locationEnabled, bluetoothEnabled, nearbyGranted } = native
  const place = LANG === 'en' ? 'Location' : 'Standort'
  const radios =
    native.schema === 2
      ? `<small>Wi-Fi ${mark(wifiEnabled)} · ${place} ${mark(locationEnabled)} · Bluetooth ${mark(bluetoothEnabled)} · Nearby ${mark(nearbyGranted)}</small>`
      : ''
  return `<span class="pill" id="live-status-pill" data-state="${esc(status)}">${stateText()}</span>${part}${radios}${missingSettings()}`
}

/**
 * Takes null because showSession tries the places of several dialogs, though not all of them are
 * on the page. The markup is replaced as a whole, so the new buttons need their handlers again
 * each time.
 */
function showStatus(place: HTMLElement | null): void {
  if (!place) return
  place.innerHTML = statusMarkup()
  for (const button of place.querySelectorAll<HTMLElement>('[data-live-setting]'))
    button.onclick = () => openLiveSetting(button.dataset.liveSetting as LiveSetting)
  const check = place.querySelector<HTMLElement>('[data-live-check]')
  if (check) check.onclick = checkAgain
}

/** Sends the player to what is still missing, or tries once more. */
function checkAgain(): void {
  // Asked first, so that the choice below rests on what the radio says now.
  session.pollStatus()
  const { native, error } = session
  // Without schema 2 the missing values would read as switched off, and the player would be sent
  // to settings for nothing.
  const knows = native.schema === 2
  if (knows && native.nearbyGranted === false) openLiveSetting('permissions')
  else if (knows && !native.wifiEnabled && !native.bluetoothEnabled) openLiveSetting('wifi')
  else if (error === 'location_services_disabled' && !native.locationEnabled) openLiveSetting('location')
  else if (session.role === 'host' && session.sessionId) {
    // With force, as a running session would otherwise be kept unless it is lost or expired. A
    // guest gets no new attempt here, just a fresh status.
    host(true)
    refreshHost()
  } else showSession()
}

/** The session has changed: the open dialog says so. */
export function showSession(): void {
  // The room dialog uses the same field id but has nothing to do with the live session, whose
  // status would overwrite its messages.
  if ($('#live-code')?.dataset.room007) return
  showStatus($('#live-hub-state'))
  showStatus($('#live-host-state'))
  const status = $('#live-join-status')
  // While scanReady is set, the place holds a message that must outlast changes of the session;
  // typing or submitting removes the mark.
  if (status && status.dataset.scanReady !== 'true') showStatus(status)
  showJoinControls()
}

/** Ends the connection and offers a new one. */
function hangUp(): void {
  // The reset has to come first: pair reads role and session to decide which buttons it offers.
  session.reset()
  pair()
}

const hangUpButton = () => ({ label: t('multi_disconnect'), cls: 'ghost' as const, keep: true, cb: hangUp })

/** Where two phones beside each other find together. */
export function pair(): void {
  stopScanner()
  session.pollStatus()
  const { role, sessionId, lastJoinCode } = session
  const isActive = Boolean(role && sessionId)
  // Without a session the player may take either role. With one, the host gets back to the code
  // and the guest tries the last code again; changing roles from here takes a disconnect first.
  const ways = !isActive
    ? [
        { label: t('multi_host'), cls: 'mint' as const, cb: () => hostDialog() },
        { label: t('multi_join'), cls: 'lilac' as const, cb: () => joinDialog() },
      ]
    : [
        role === 'host'
          ? { label: t('multi_code'), cls: 'mint' as const, cb: () => hostDialog() }
          : { label: t('multi_retry'), cls: 'lilac' as const, cb: () => joinDialog(lastJoinCode) },
        hangUpButton(),
      ]
  dlg({
    title: t('multi_hub'),
    html: `<div id="live-hub-state"></div><p><b>${t('multi_pair_how')}</b><br><small>${t('multi_async')}</small></p>`,
    btns: [...ways, { label: t('close'), cls: 'ghost' }],
    setup: () => showStatus($('#live-hub-state')),
  })
}

/**
 * The timer of the next repaint; there is one for the whole module, so two chains can't run side
 * by side.
 */
let refresh = 0
/**
 * The code that was drawn last, by which drawHostCode knows whether the picture must be built
 * anew.
 */
let shown = ''

/** Waits for the second phone and shows it the way. */
export function hostDialog(force = false): void {
  // A host who opens the dialog again keeps the session, and with it the code a second phone may
  // already be reading.
  if (force || session.role !== 'host') host(force)
  const again = () => {
    host(true)
    refreshHost()
  }
  const copy = () => {
    const { value } = $<HTMLTextAreaElement>('#live-host-code')!
    if (value) copyText(value)
  }
  // The new dialog starts with an empty place for the picture. If the old code were still
  // remembered, the same code would count as drawn and the place would stay empty.
  shown = ''
  dlg({
    title: t('multi_code'),
    dismiss: false,
    html: `<div id="live-host-layout"><div id="live-host-state"></div><div id="live-host-qr" data-qr-ready="0"></div>
      <textarea id="live-host-code" class="code-field" rows="3" readonly aria-label="${t('multi_code')}"></textarea><small id="live-host-expiry"></small></div>`,
    btns: [
      { label: `📋 ${t('copy')}`, cls: 'mint', keep: true, cb: copy },
      { label: t('multi_new_session'), cls: 'lilac', keep: true, cb: again },
      hangUpButton(),
      { label: t('close'), cls: 'ghost' },
    ],
    setup() {
      const field = $<HTMLTextAreaElement>('#live-host-code')!
      field.onclick = () => field.select()
    },
  })
  // Needs the elements of the dialog, so it follows dlg; from here on it keeps itself going.
  refreshHost()
}

/**
 * Builds the picture only for a new code, but fits it on each call because the width of the place
 * may have changed. An empty code empties the place, since only null, the answer for a code that
 * is too long, brings the text instead.
 */
function drawHostCode(place: HTMLElement, code: string): void {
  if (code !== shown) {
    shown = code
    const picture = code && qrSVGAtLevel(code, 'M')
    place.innerHTML = picture ?? t('multi_qr_too_long')
    place.dataset.qrReady = picture ? '1' : '0'
  }
  fitHostQR(place)
}

/**
 * Rounds up, so 1500 ms left read as 2 s and a code that still counts never shows 0 s. Without a
 * code it tells whether the time has run out or how the session is doing.
 */
function validity(code: string): string {
  if (!code) {
    const isOver = session.expires > 0 && session.expires <= now()
    return isOver ? t('multi_code_expired_pending') : stateText()
  }
  const seconds = Math.max(0, Math.ceil((session.expires - now()) / 1000))
  return `${seconds} s · ${code.length} ${LANG === 'en' ? 'characters' : 'Zeichen'}`
}

/** The code and its time, for as long as the dialog is there. */
function refreshHost(): void {
  // Buttons call this besides the timer; without clearing, each such call would start another
  // chain.
  clearTimeout(refresh)
  const field = $<HTMLTextAreaElement>('#live-host-code')
  // Ends the chain: when the dialog is closed or the role has changed, no new timer is set.
  if (!field || session.role !== 'host' || !dialogIsOpen()) return
  const code = refreshHostCode()
  showStatus($('#live-host-state'))
  if (field.value !== code) field.value = code
  field.hidden = !code
  // Meant for the copy button, which must therefore stay the first one in hostDialog.
  $<HTMLButtonElement>('#dlg .dlg-btns button')!.disabled = !code
  drawHostCode($('#live-host-qr')!, code)
  $('#live-host-expiry')!.textContent = validity(code)
  refresh = window.setTimeout(refreshHost, EVERY)
}

/**
 * The ids are looked up by setUpField and showJoinControls, so both dialogs with a code field need
 * this markup; the extra button goes into the same row.
 */
const codeTools = (more = '') =>
  `<div class="button-row" id="live-tools"><button type="button" class="btn ghost" id="live-paste">${t('multi_paste')}</button>
    <button type="button" class="btn mint" id="live-scan">${t('qr_scan_btn')}</button>${more}</div><div id="live-scan-box"></div>`

/** The field of a code, with what brings one into it; the code itself never becomes markup. */
function setUpField(code: string): HTMLTextAreaElement {
  const field = $<HTMLTextAreaElement>('#live-code')!
  field.value = code
  $('#live-paste')!.onclick = () => pasteCode(field)
  $('#live-scan')!.onclick = () => startScanner()
  return field
}

const codeField = (marks = '') =>
  `<textarea id="live-code" class="code-field" rows="3" spellcheck="false" autocapitalize="off" ${marks} aria-label="${t('multi_code')}"></textarea>`

/** Goes to the phone that shows a code. */
export function joinDialog(code = ''): void {
  stopScanner()
  // Gives up an attempt that hasn't led to a connection. A session as host and an existing
  // connection are left as they are.
  const cancel = () => {
    stopScanner()
    if (session.role === 'guest' && !session.connected()) session.reset()
  }
  dlg({
    title: t('multi_join'),
    dismiss: false,
    html: `<div id="live-join-status"></div>${codeField()}
      ${codeTools(`<button type="button" class="btn lilac" id="live-switch-host">${t('multi_switch_host')}</button>`)}`,
    btns: [
      { label: t('conf_no'), cls: 'ghost', cb: cancel },
      { label: t('multi_join_now'), cls: 'mint', keep: true, cb: submitJoin },
    ],
    setup(dialog) {
      // showJoinControls finds the button by this id and does nothing without it, so joining must
      // stay the last button and get its id before the call below.
      dialog.querySelector('.dlg-btns button:last-child')!.id = 'live-join-now'
      setUpField(code).oninput = () => {
        // What was said about the former text no longer fits, so the status of the session may
        // take its place again.
        delete $('#live-join-status')!.dataset.scanReady
        showSession()
      }
      $('#live-switch-host')!.onclick = () => {
        stopScanner()
        hostDialog(true)
      }
      // A phone that is still host would show its host status here, which says nothing about
      // joining.
      if (session.role === 'host')
        $('#live-join-status')!.innerHTML = `<span class="pill">${t('multi_join')}</span>`
      else showStatus($('#live-join-status'))
      showJoinControls()
    },
  })
}

/**
 * Fits the dialog to the session: field and tools vanish while joining or connected, and the first
 * button turns from cancel to close. The room dialog has no button with this id and is left alone.
 */
function showJoinControls(): void {
  const field = $('#live-code')
  const button = $<HTMLButtonElement>('#live-join-now')
  if (!field || !button) return
  const isThere = session.connected()
  const isBusy = isThere || isJoining()
  field.hidden = isBusy
  $('#live-tools')!.hidden = isBusy
  button.disabled = isBusy
  button.hidden = isThere
  $('#dlg .dlg-btns button')!.textContent = t(isThere ? 'close' : 'conf_no')
}

/** Says in the open dialog why it can't go on. */
function refuse(text: string): false {
  const status = $('#live-join-status')
  if (status) status.innerHTML = `<span class="pill" data-state="error">${text}</span>`
  sfx('bad')
  return false
}

function submitJoin(): boolean {
  const field = $<HTMLTextAreaElement>('#live-code')
  if (!field || session.connected()) return false
  // Otherwise showSession would keep the old message instead of showing that the phone is joining.
  delete $('#live-join-status')?.dataset.scanReady
  field.value = field.value.trim()
  // A refused text leaves its reason in the session; the scanner keeps running, so the player can
  // go on trying.
  if (!join(field.value)) return refuse(errorText(session.error || 'invalid_code'))
  stopScanner()
  showSession()
  return true
}

/**
 * Counts the attempts to paste, so that an earlier one that answers late is dropped.
 */
let pastes = 0

/** What lies on the clipboard, unless the player has gone on meanwhile. */
async function pasteCode(field: HTMLTextAreaElement): Promise<void> {
  const before = field.value
  const paste = ++pastes
  // Reading may wait for the player's permission. Meanwhile the text may have been edited, the
  // dialog replaced by one with a new field, or paste tapped again; each of these makes the result
  // unwanted.
  const isWanted = () =>
    paste === pastes && field === $('#live-code') && field.value === before && dialogIsOpen()
  // The app's clipboard is asked only if the browser's gives nothing, be it missing, refused or
  // empty.
  const text =
    (await navigator.clipboard?.readText().catch(() => '')) || (isWanted() && clipboardOfApp()) || ''
  if (!isWanted()) return
  if (!text.trim()) {
    toast(t('multi_clipboard_empty'), 'help')
    return
  }
  field.value = text.trim()
  // Setting the value by script fires no event, so the handler that clears old messages has to be
  // called this way.
  field.dispatchEvent(new Event('input', { bubbles: true }))
  field.focus()
}

function clipboardOfApp(): string {
  try {
    return bridge()?.liveClipboardText?.() ?? ''
  } catch {
    return ''
  }
}

/** Goes into a room of phones in the same Wi-Fi. */
export function roomDialog(code = ''): void {
  stopScanner()
  const enter = () => {
    // Expiry is told apart from other faults before anything is sent. The room is joined with what
    // readRoom made of the text, not with the text itself.
    const room = readRoom($<HTMLTextAreaElement>('#live-code')!.value.trim())
    if (room && room.expiresAt <= now()) return refuse(t('multi_scan_expired'))
    if (!room || joinRoom(JSON.stringify(room)) !== true) return refuse(t('multi_bad'))
    stopScanner()
    closeDlg()
  }
  dlg({
    title: t('multi_join'),
    dismiss: false,
    html: `<div id="live-join-status"></div>${codeField('data-room007="true"')}${codeTools()}`,
    btns: [
      { label: t('conf_no'), cls: 'ghost', cb: () => stopScanner() },
      { label: t('multi_join_now'), cls: 'mint', keep: true, cb: enter },
    ],
    setup() {
      setUpField(code).oninput = () => {
        const status = $('#live-join-status')!
        delete status.dataset.scanReady
        status.replaceChildren()
      }
    },
  })
  // Starts at once, unlike in joinDialog, where the player taps for it; the dialog comes first
  // because it holds the scanner's box.
  startScanner()
}
