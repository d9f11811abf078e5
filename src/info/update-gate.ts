/*
 * Offers a newer version on a card over the game and announces with one event that the player may
 * pass. ready starts a check and then watch, which refreshes the shared `update` record every half
 * second and hands it to render. render releases the player, plans a retry or calls offer, and
 * offer draws the card now or waits for a quiet moment. release is final: it stops the timers, and
 * the other paths test isReleased.
 */
import { sfx } from '../audio/sound'
import { $, esc, h } from '../core/dom'
import { LANG, type Pair, tx } from '../core/texts'
import { closeOnBack } from '../shell/back-key'
import { isWelcomeOpen } from '../shell/pages/title'
import { whenQuiet } from '../shell/quiet'
import { clearOfFinger, restAtFirst } from '../shell/shy-answer'
import { isPlaying } from '../state/playing'
import { autoCheckAllowed } from './consent'
import { privacyInformation } from './legal'
import { renderNotes } from './notes-view'
import { stepOf, type UpdateAct, wordsOf } from './update-steps'
import { act, checkOnStart, notes, refresh, update } from './updater'
import { updatesAreOn } from './updates'
import './update-gate.css'

const EACH = 500
/**
 * Waits in milliseconds before each automatic retry; the length of the list is also the limit.
 * Three failures in a row wait 1000, 2500 and 5000, and a fourth plans nothing.
 */
const RETRIES = [1000, 2500, 5000]
/**
 * Faults that may pass by themselves. A code like manifest_android does not match, so it is not
 * retried automatically.
 */
const AGAIN = /^(network_.*|check_unavailable|check_incomplete)$/

const TEXTS = {
  foot: {
    de: 'Deine Pets warten auf dich. Download und Installation starten erst mit deinem Klick.',
    en: 'Your pets are waiting. Download and installation start only when you choose.',
  },
  read: { de: 'Patchnotes lesen', en: 'Read patch notes' },
  play: { de: 'Weiter spielen', en: 'Keep playing' },
  pause: { de: 'Download anhalten', en: 'Pause download' },
  notes: { de: 'Patchnotes', en: 'Patch notes' },
  back: { de: 'Zurück zum Update', en: 'Back to update' },
} satisfies Record<string, Pair>

/**
 * Null until the first draw and kept from then on, so a set gate also tells offer that the card
 * has had its turn.
 */
let gate: HTMLDialogElement | null = null
let reading: HTMLDialogElement | null = null
let isReleased = false
/** A game is never covered: there the offer waits for its turn. */
let turn: 'open' | 'awaited' | 'here' = 'open'
/**
 * When the latest check began, in milliseconds; render uses it to tell a fresh answer from an
 * older one.
 */
let asked = 0
let retries = 0
let tick: ReturnType<typeof setTimeout> | undefined
/**
 * Undefined also means that no retry is planned, so whoever clears the timer must reset it too.
 */
let retry: ReturnType<typeof setTimeout> | undefined

/** Lets the player into the game, for good. */
function release(): void {
  // Buttons, the back key and render can all lead here; the guard keeps the event to a single one.
  if (isReleased) return
  isReleased = true
  clearTimeout(tick)
  clearTimeout(retry)
  for (const dialog of [reading, gate]) {
    dialog?.close()
    dialog?.remove()
  }
  dispatchEvent(new Event('zibbo:update-ready'))
}

/** An offer that was put off stays away until the app is started again, though the page begins anew before. */
const LATER = 'zibbo_update_later'

const isPutOff = (): boolean => {
  try {
    // Tied to the version: after 700 was put off, an offer of 710 still appears.
    return sessionStorage.getItem(LATER) === String(update.availableVersionCode)
  } catch {
    return false
  }
}

function putOff(): void {
  try {
    sessionStorage.setItem(LATER, String(update.availableVersionCode))
  } catch {
    // Then it is offered once more
  }
  release()
}

function openNotes(): void {
  const found = notes()
  if (!found) return
  reading?.remove()
  const dialog = h('dialog', {
    id: 'pet-update-notes',
    'aria-labelledby': 'pet-update-notes-title',
  }) as HTMLDialogElement
  dialog.innerHTML = `<h2 id="pet-update-notes-title" tabindex="-1">${tx(TEXTS.notes)} · ${esc(found.version)}</h2><div></div><button type="button" class="btn mint">${tx(TEXTS.back)}</button>`
  renderNotes(dialog.querySelector('div')!, { ...found, language: LANG })
  // The button, Escape and the back key all end in the close event, so `reading` is cleared in one
  // place. Were it left set, the back key would keep closing notes that are gone instead of
  // putting off the card.
  const close = () => {
    dialog.remove()
    reading = null
    if (gate) restAtFirst(part('act'))
  }
  dialog.onclose = close
  dialog.querySelector('button')!.onclick = () => dialog.close()
  // showModal throws on a dialog that is not in the document, so it is appended first.
  document.body.append(dialog)
  reading = dialog
  dialog.showModal()
  dialog.querySelector('h2')!.focus({ preventScroll: true })
  dialog.scrollTop = 0
}

const MARKUP = `<section><b class="word-mark" aria-label="Zibbo">Zibbo</b><small>VORTEL STUDIO</small>
  <h1 id="pet-update-title">New Update Out!</h1><span class="pill" data-part="version"></span>
  <p data-part="message" aria-live="polite"></p>
  <span class="progress" role="progressbar" aria-valuemin="0" aria-valuemax="100" aria-labelledby="pet-update-title"><i></i></span>
  <div class="ways"><button type="button" class="btn mint" data-part="act"></button>
  <button type="button" class="btn ghost" data-part="pause"></button>
  <button type="button" class="btn lilac" data-part="notes"></button>
  <button type="button" class="btn ghost" data-part="play"></button></div>
  <small data-part="foot"></small></section>`

/** The card lies over whatever is shown, mostly the landscape of the title. */
function build(): HTMLDialogElement {
  const dialog = h('dialog', {
    id: 'pet-update-gate',
    'aria-labelledby': 'pet-update-title',
  }) as HTMLDialogElement
  dialog.innerHTML = MARKUP
  // The browser must not close the card by itself: putOff has to remember the version and release
  // the player, which closes it.
  dialog.oncancel = event => {
    event.preventDefault()
    putOff()
  }
  dialog.querySelector('section')!.append(privacyInformation())
  document.body.append(dialog)
  dialog.showModal()
  return dialog
}

/**
 * Needs the card to exist, so it may be used just after build has run. The names must match the
 * data-part values in MARKUP.
 */
const part = (name: string) => gate!.querySelector<HTMLButtonElement>(`[data-part=${name}]`)!

/** What the large button does; while the app is at work, it rests. */
function mainAct(): (() => void) | undefined {
  const { act: action } = stepOf(update)
  // Undefined makes draw disable the button. Idle has the act check, but here a check is already
  // meant to be under way; cancel has its own pause button.
  if (update.state === 'idle' || !action || action === 'cancel') return
  if (action !== 'check') return thenDraw(action)
  return () => {
    // A check by hand grants the full row of automatic retries again.
    retries = 0
    check()
  }
}

/**
 * Gives back a handler and does nothing yet. Once pressed, it renders at once instead of waiting
 * for the next tick.
 */
const thenDraw = (action: UpdateAct) => () => {
  act[action]()
  render()
}

function draw(): void {
  const isNew = !gate
  gate ??= build()
  const say = (name: string, text: string) => {
    // The message is a live region: writing the same text every half second could have it read
    // aloud again and again.
    if (part(name).textContent !== text) part(name).textContent = text
  }
  const { message, button } = stepOf(update)
  const main = mainAct()
  const isLoading = update.state === 'downloading'
  say('version', `Version ${update.availableVersionName}`)
  say('message', tx(wordsOf(message, update)))
  say('act', tx(button))
  say('pause', tx(TEXTS.pause))
  say('notes', tx(TEXTS.read))
  say('play', tx(TEXTS.play))
  say('foot', tx(TEXTS.foot))
  part('act').disabled = !main
  part('pause').hidden = !isLoading
  part('notes').hidden = !notes()
  const bar = gate.querySelector<HTMLElement>('.progress')!
  bar.hidden = !isLoading
  bar.setAttribute('aria-valuenow', String(update.progress))
  bar.querySelector('i')!.style.width = `${update.progress}%`
  // Bound anew on each draw, because what `main` does depends on the state.
  const press = (name: string, does?: () => void) => {
    part(name).onclick = () => {
      sfx('click')
      does?.()
    }
  }
  press('act', main)
  press('pause', thenDraw('cancel'))
  press('notes', openNotes)
  press('play', putOff)
  if (isNew) clearOfFinger(part('act'), gate)
  // What the large button does has changed: whoever still taps means what it did before
  if (main && gate.dataset.step !== update.state) restAtFirst(part('act'))
  // Stored after the comparison above. From downloading to ready the value differs, so the button
  // rests before it installs.
  gate.dataset.step = update.state
}

/** On the title an offer comes at once, in the game in a quiet moment. */
function offer(): void {
  if (isPutOff()) release()
  else if (gate || turn === 'here' || (isWelcomeOpen() && !$('dialog[open]'))) draw()
  else if (turn === 'open' && isPlaying()) {
    // Keeps later renders from queueing a second wait. Clearing the tick that watch has just set
    // pauses the polling until the callback starts watch again.
    turn = 'awaited'
    clearTimeout(tick)
    whenQuiet(() => {
      turn = 'here'
      watch()
      // 'here' holds just for that one watch. If the card was drawn, `gate` carries on; if not, a
      // later offer can wait for its own quiet moment.
      turn = 'open'
    })
  }
}

/** What is offered is shown; when nothing is, the player has passed before noticing anything. */
function render(): void {
  if (isReleased) return
  const { state: step, errorCode, lastSuccessfulCheckAt } = update
  // "Nothing new" counts if it is no older than the question: asked at 5000, a success at 4900 is
  // an old answer and one at 5000 lets the player in.
  if (step === 'current' && lastSuccessfulCheckAt >= asked) {
    release()
    return
  }
  const mayRetry = step === 'current' || (step === 'error' && AGAIN.test(errorCode))
  if (!mayRetry) {
    clearTimeout(retry)
    // render runs on every tick, so `!retry` below keeps one failure from using up several waits.
    retry = undefined
  } else if (!retry && retries < RETRIES.length) retry = setTimeout(check, RETRIES[retries++])
  if (update.availableVersionCode > update.currentVersionCode) offer()
  else if (step === 'error' || step === 'current') release()
}

function check(): void {
  clearTimeout(retry)
  retry = undefined
  // Set before asking, so that the time of the answer cannot lie before it.
  asked = Date.now()
  checkOnStart()
  render()
}

function watch(): void {
  if (isReleased) return
  // Set before render, because release and offer clear this very timer from within it.
  tick = setTimeout(watch, EACH)
  refresh()
  render()
}

const isOpen = () => Boolean(gate?.open) && !isReleased

export const published = { ZibboUpdateGate: Object.freeze({ blocked: () => false }) }

export function ready(): void {
  if (!updatesAreOn()) return
  // Notes lie above the card, so the back key closes them first and puts the offer off at the next
  // press.
  closeOnBack('update', { isOpen, close: () => (reading ? reading.close() : putOff()) })
  addEventListener('online', () => {
    if (!isReleased && autoCheckAllowed()) check()
  })
  if (!autoCheckAllowed()) {
    release()
    return
  }
  // Has to come before watch: while `asked` is still 0, any earlier "nothing new" would pass as
  // fresh.
  check()
  watch()
}
