/*
 * Draws the companion's settings card and keeps its two phone switches in step with what the phone
 * app reports. A tap reads the phone, works out both wishes and sends them together; the knobs
 * change only when the phone is read again, shortly after the request and then at a steady beat.
 * Without the permission a dialog explains the way instead, and without a bridge a toast says that
 * the app is needed. The quiet switch is separate and lives in the game state.
 */
import { sfx } from '../../audio/sound'
import { $ } from '../../core/dom'
import { bridge } from '../../core/host'
import { type Pair, t, tx } from '../../core/texts'
import { S } from '../../state/game-state'
import { dlg } from '../dialog'
import { toast } from '../toasts'
import { scr } from '../ui'
import { bindSwitch, settingRow, switchButton } from './setting-rows'

declare module '../../core/host' {
  interface Bridge {
    overlayEnabled?(): boolean
    lockEnabled?(): boolean
    buddyRunning?(): boolean
    canOverlay?(): boolean
    applyBuddyPrefs?(overlay: boolean, lock: boolean): void
    requestOverlay?(): void
    openAppDetails?(): void
  }
}

const TEXTS = {
  overlay: { de: 'Bildschirm-Buddy', en: 'Screen buddy' },
  overlayHint: {
    de: 'Dein Tier läuft & tanzt über andere Apps, solange Zibbo im Hintergrund offen ist.',
    en: 'Your pet walks & dances over other apps while Zibbo is open in the background.',
  },
  lock: { de: 'Sperrbildschirm-Pet', en: 'Lock screen pet' },
  lockHint: {
    de: 'Beim Aufwecken des Handys erscheint dein Tier mit Uhr ÜBER dem Sperrbildschirm, laufen, reden, füttern. Handy bleibt gesperrt.',
    en: 'When you wake the phone, your pet appears with a clock OVER the lock screen, walking, talking, feeding. Phone stays locked.',
  },
  note: {
    de: 'Läuft still weiter, auch wenn du die App wegwischst, beenden hier oder über „Beenden“ in der Benachrichtigung.',
    en: "Keeps running quietly even if you swipe the app away, stop it here or via 'Stop' in the notification.",
  },
  appOnly: { de: 'Gibt es nur in der installierten App.', en: 'Only available in the installed app.' },
  live: {
    de: 'Buddy läuft! Wechsle zu einer anderen App und schau nach unten',
    en: 'Buddy is live! Switch to another app and look down',
  },
  rests: { de: 'Buddy macht Pause.', en: 'Buddy is taking a break.' },
  allow: { de: 'Android-Berechtigung freischalten', en: 'Unlock the Android permission' },
  allowWhy: {
    de: 'Kommt Zibbo nicht aus dem Store, sperrt Android diesen Schalter manchmal. So geht er auf:',
    en: "When Zibbo wasn't installed from the store, Android may block this switch. Here is how to open it:",
  },
  details: { de: 'App-Info öffnen', en: 'Open App info' },
  permission: { de: '„Über anderen Apps“ öffnen', en: 'Open “Display over other apps”' },
} satisfies Record<string, Pair>

const STEPS: Pair[] = [
  { de: 'Öffne unten die App-Info.', en: 'Open the App info below.' },
  { de: 'Tippe oben rechts auf das Menü (⋮).', en: 'Tap the menu (⋮) at the top right.' },
  { de: 'Wähle „Eingeschränkte Einstellungen zulassen“.', en: 'Choose “Allow restricted settings”.' },
  {
    de: 'Komm zurück, öffne „Über anderen Apps“ und erlaube Zibbo.',
    en: 'Come back, open “Display over other apps” and allow Zibbo.',
  },
]

const say = (key: keyof typeof TEXTS) => tx(TEXTS[key])

/**
 * Milliseconds between two readings while the card is in view.
 */
const EACH = 1000
/** The phone needs a moment to start or stop the companion. */
const AFTER_REQUEST = [700, 2200]

interface Companion {
  overlay: boolean
  lock: boolean
  running: boolean
  allowed: boolean
}

/** What the phone app says; a call that fails leaves the rest as it is. */
function readHost(): Companion {
  // These values hold for whatever was not answered. With running and allowed at false, an early
  // failure makes both switches show off.
  const companion = { overlay: true, lock: false, running: false, allowed: false }
  const host = bridge()
  try {
    // The exclamation marks check nothing at run time: a missing bridge or method throws here and
    // ends in the catch. The order counts, since a failure also skips the calls after it.
    companion.overlay = Boolean(host!.overlayEnabled!())
    companion.lock = Boolean(host!.lockEnabled!())
    companion.running = Boolean(host!.buddyRunning!())
    companion.allowed = Boolean(host!.canOverlay!())
  } catch {
    // An older phone app knows fewer of them.
  }
  return companion
}

function tryHost(ask: () => void): void {
  try {
    ask()
  } catch {
    // The switches are read again anyway, and show what is true.
  }
}

const show = (id: string, on: boolean) => {
  // A delayed reading may come after the card has left the page, so a missing knob is passed over.
  const knob = $(id)
  if (knob && knob.classList.contains('on') !== on) knob.classList.toggle('on', on)
}

function showBoth(overlay: boolean, lock: boolean): void {
  show('#sw-overlay', overlay)
  show('#sw-lock', lock)
}

function refresh(): void {
  const { overlay, lock, running, allowed } = readHost()
  // A switch shows on only if it is wished for, permitted and the companion really runs; a wish
  // alone, with nothing running, shows off.
  showBoth(allowed && overlay && running, allowed && lock && running)
}

const refreshAfter = (waits: number[]) => {
  // Both waits count from now: 700 and 2200 give readings after 0.7 and 2.2 seconds, not one after
  // the other.
  for (const wait of waits) setTimeout(refresh, wait)
}

function explainPermission(): void {
  showBoth(false, false)
  const go = (ask: () => void) => () => {
    // Only the first, short wait follows; later changes are picked up by the steady reading in
    // follow.
    tryHost(ask)
    refreshAfter(AFTER_REQUEST.slice(0, 1))
  }
  dlg({
    title: say('allow'),
    html: `<p class="dlg-text">${say('allowWhy')}</p><ol class="help-steps">${STEPS.map(step => `<li>${tx(step)}</li>`).join('')}</ol>`,
    btns: [
      { label: say('details'), cls: 'lilac', cb: go(() => bridge()!.openAppDetails!()) },
      { label: say('permission'), cls: 'mint', cb: go(() => bridge()!.requestOverlay!()) },
    ],
  })
}

function request(overlay: boolean, lock: boolean, allowed: boolean): void {
  sfx('click')
  const wanted = overlay || lock
  // Turning everything off needs no permission, so that request goes through to the phone even
  // when allowed is false.
  if (wanted && !allowed) {
    explainPermission()
    return
  }
  // The phone takes both wishes in one call, so the switch that was not tapped has to be passed
  // along with its present value.
  tryHost(() => bridge()!.applyBuddyPrefs!(overlay, lock))
  toast(say(wanted ? 'live' : 'rests'), 'paw')
  refreshAfter(AFTER_REQUEST)
}

/** Reads the phone's switches as long as they can be seen. */
function follow(knob: HTMLElement): void {
  const timer = setInterval(() => {
    // The timer has no other end than this: once the knob is out of the page, the next beat stops
    // it. A card that is drawn and bound anew starts its own.
    if (!knob.isConnected) clearInterval(timer)
    else if (scr === 'more' && !document.hidden) refresh()
  }, EACH)
}

export function companionCard(): string {
  const there = Boolean(bridge())
  // Both phone switches are drawn off and get their true position from the refresh in
  // bindCompanion. A state without buddyQuiet counts as quiet, as only a stored false turns that
  // switch off.
  return `<section class="card setcard" data-settings="companion">
    ${settingRow(say('overlay'), switchButton('sw-overlay', false), { icon: 'paw', hint: say('overlayHint') })}
    ${settingRow(say('lock'), switchButton('sw-lock', false), { icon: 'moon', hint: say('lockHint') })}
    ${settingRow(t('set_quiet'), switchButton('sw-quiet', S.buddyQuiet !== false), { icon: 'fxzzz', hint: t('set_quiet_d') })}
    <p>${say(there ? 'note' : 'appOnly')}</p></section>`
}

/**
 * The card's markup must already be inside root, because the knobs are looked up at once and taken
 * to exist.
 */
export function bindCompanion(root: HTMLElement): void {
  bindSwitch(root, 'sw-quiet', on => {
    S.buddyQuiet = on
  })
  const overlaySwitch = root.querySelector<HTMLElement>('#sw-overlay')!
  const lockSwitch = root.querySelector<HTMLElement>('#sw-lock')!
  if (!bridge()) {
    for (const knob of [overlaySwitch, lockSwitch]) knob.classList.add('away')
    overlaySwitch.onclick = lockSwitch.onclick = () => {
      sfx('click')
      toast(say('appOnly'), 'help')
    }
    // Ends here, so a browser starts no timer and its switches stay as they were drawn.
    return
  }
  overlaySwitch.onclick = () => {
    // Read afresh on the tap, because the drawn knob can lag behind the phone by a beat.
    const { overlay, lock, running, allowed } = readHost()
    // Wished for but not running counts as off. With overlay and lock both true and running false,
    // this asks for overlay true and lock false, so a tap starts only the one that was touched.
    request(!(overlay && running), lock && running, allowed)
  }
  lockSwitch.onclick = () => {
    const { overlay, lock, running, allowed } = readHost()
    request(overlay && running, !(lock && running), allowed)
  }
  // Shows the true position right away; the timer's first reading comes a full beat later.
  refresh()
  follow(overlaySwitch)
}
