/*
 * Shows a contact form and passes the letter to the phone app through window.PetContactNative.
 * Sending turns the fields into JSON and gives them to submit() with a request id; collect() then
 * polls under that id until the app reports an end or time runs out, and finish() turns the result
 * into a message. The state of one sending, letter and timer, lives inside open(), while dialog is
 * shared so that a second opening and the back key can see it. Without both methods of the app,
 * the form appears with sending switched off.
 */
import { ic } from '../art/icons/interface'
import { sfx } from '../audio/sound'
import { tryAsk } from '../core/host'
import { uuid } from '../core/ids'
import { byteLength, isPlainMap } from '../core/numbers'
import { ZIBBO_PROVIDER } from '../core/publisher'
import { type Pair, tx } from '../core/texts'
import { closeOnBack } from '../shell/back-key'
import { openContact, privacyInformation } from './legal'
import { showOnTop, topDialog } from './top-dialog'

/** The phone app takes letters to the makers. */
interface Postman {
  /**
   * Just the value true starts the polling. Anything else is treated as a failed sending.
   */
  submit(requestId: string, text: string): unknown
  /**
   * A map whose state isn't 'done' means the letter is still on its way. At the end, status and
   * code tell how it went.
   */
  poll(requestId: string): unknown
}

declare global {
  interface Window {
    PetContactNative?: Partial<Postman>
  }
}

/**
 * Limits the bytes of the whole JSON text, which maxlength can't do because it counts characters.
 * A message of 6000 euro signs is allowed by its field but takes 18,000 bytes in UTF-8.
 */
const LARGEST = 16_384
const ASK_EVERY = 250
/**
 * Milliseconds, like the pause above. At one question every 250, that makes about 140 questions
 * before giving up.
 */
const ANSWER_WITHIN = 35_000

const { contactEmail } = ZIBBO_PROVIDER

const TEXTS = {
  title: { de: 'Kontaktformular', en: 'Contact form' },
  intro: {
    de: 'Schreibe direkt an Vortel Studio. Du brauchst dafür kein Spielkonto und kein E-Mail-Programm.',
    en: 'Write directly to Vortel Studio. No game account or email app is required.',
  },
  send: { de: 'Nachricht senden', en: 'Send message' },
  close: { de: 'Schließen', en: 'Close' },
  sending: { de: 'Deine Anfrage wird übermittelt …', en: 'Sending your enquiry …' },
  accepted: {
    de: 'Deine Anfrage wurde vom Versanddienst angenommen. Eine Antwort geht an deine angegebene E-Mail-Adresse.',
    en: 'Your enquiry was accepted by the delivery service. A reply will go to the email address you provided.',
  },
  invalid: {
    de: 'Bitte prüfe E-Mail-Adresse und Textlänge. Deine Eingaben bleiben erhalten.',
    en: 'Please check your email address and text length. Your entries are preserved.',
  },
  rate: {
    de: 'Bitte warte etwas vor einer weiteren Anfrage. Deine Eingaben bleiben erhalten.',
    en: 'Please wait before sending another enquiry. Your entries are preserved.',
  },
  failed: {
    de: `Die Übermittlung konnte nicht bestätigt werden. Deine Eingaben bleiben erhalten. Du kannst alternativ an ${contactEmail} schreiben.`,
    en: `Delivery could not be confirmed. Your entries are preserved. You can also write to ${contactEmail}.`,
  },
  unavailable: {
    de: `Das direkte Kontaktformular benötigt die aktuelle Android-App. Du erreichst uns auch unter ${contactEmail}.`,
    en: `The direct contact form needs the current Android app. You can also reach us at ${contactEmail}.`,
  },
  privacy: {
    de: 'Nur die hier eingegebenen Angaben werden mit deinem Klick an Vortel Studio übertragen. Name ist freiwillig. Bitte keine Passwörter oder privaten Spielinhalte eintragen. Es werden keine Spielstände, Kontotokens, Gerätekennungen oder Anhänge mitgesendet.',
    en: 'Only the details entered here are sent to Vortel Studio when you choose to send. Your name is optional. Do not enter passwords or private game content. No saves, account tokens, device identifiers or attachments are included.',
  },
} satisfies Record<string, Pair>

/**
 * The key becomes the field's name in the JSON and part of its id, and fieldOf() chooses the kind
 * of input by it. Renaming one changes what the app receives.
 */
const FIELDS: { key: string; most: number; label: Pair }[] = [
  { key: 'name', most: 80, label: { de: 'Name (freiwillig)', en: 'Name (optional)' } },
  {
    key: 'email',
    most: 254,
    label: { de: 'Deine E-Mail-Adresse für die Antwort', en: 'Your email address for our reply' },
  },
  { key: 'subject', most: 120, label: { de: 'Betreff', en: 'Subject' } },
  { key: 'message', most: 6000, label: { de: 'Deine Nachricht', en: 'Your message' } },
]

function fieldOf({ key, most, label }: (typeof FIELDS)[number]): string {
  const facts = `id="pet-contact-${key}" name="${key}" maxlength="${most}"${key === 'name' ? '' : ' required'}`
  const field =
    key === 'message'
      ? `<textarea ${facts}></textarea>`
      : `<input type="${key === 'email' ? 'email' : 'text'}" ${facts}>`
  return `<label for="pet-contact-${key}">${tx(label)}${field}</label>`
}

const content = () =>
  `<h2 id="pet-contact-title">${ic('mailcode', 'icx')} ${tx(TEXTS.title)}</h2><p>${tx(TEXTS.intro)}</p>
  <p class="small-print">${tx(TEXTS.privacy)}</p>
  <form autocomplete="off">${FIELDS.map(fieldOf).join('')}
    <div class="button-row"><button type="submit" class="btn mint">${tx(TEXTS.send)}</button>
    <button type="button" class="btn ghost">${tx(TEXTS.close)}</button></div>
    <p role="status"></p></form>`

/** How a letter ended, as the app tells it. */
function outcome(answer: unknown): keyof typeof TEXTS {
  // No answer, or one that isn't a map, leaves both values undefined and so ends as 'failed'.
  const { status, code } = isPlainMap(answer) ? answer : {}
  // Both must fit; a 202 with another code isn't reported as accepted.
  if (status === 202 && code === 'ACCEPTED') return 'accepted'
  if (code === 'RATE_LIMIT') return 'rate'
  return code === 'INVALID_FIELDS' ? 'invalid' : 'failed'
}

let dialog: HTMLDialogElement | null = null

function open(): void {
  if (dialog?.open) return
  const postman = window.PetContactNative
  const canSend = typeof postman?.submit === 'function' && typeof postman.poll === 'function'
  const sheet = topDialog('pet-contact-dialog', content())
  const form = sheet.querySelector('form')!
  const [send, close] = form.querySelectorAll('button')
  // before() moves the small print that is already in the sheet, so the privacy information lands
  // between the introduction and it.
  form.before(privacyInformation(false), sheet.querySelector('.small-print')!)
  let timer: ReturnType<typeof setTimeout> | undefined
  // The same letter keeps its number, so that it arrives once however often it is sent
  let letter = { id: '', text: '' }

  const status = form.querySelector('[role=status]')!

  const say = (words: keyof typeof TEXTS) => {
    status.textContent = tx(TEXTS[words])
    // The status line is the last thing in the form, so scrolling to the end brings it into view.
    sheet.scrollTop = sheet.scrollHeight
  }
  const rest = (isBusy: boolean) => {
    send.disabled = isBusy
    form.ariaBusy = String(isBusy)
  }
  // Called without an answer when submit() was refused or time ran out, which outcome() reads as
  // 'failed'. After success the fields and the letter are emptied, so the same words written again
  // go out under a new id. After a failure both stay for another try.
  const finish = (answer?: unknown) => {
    const end = outcome(answer)
    rest(false)
    if (end === 'accepted') {
      form.reset()
      letter = { id: '', text: '' }
    }
    // A button that rests loses the keys
    if (document.activeElement === document.body) send.focus({ preventScroll: true })
    say(end)
  }
  // since is the moment of sending, handed on through setTimeout. The time is checked after
  // asking, so an answer that arrives at the last moment still counts.
  const collect = (since: number) => {
    const answer = tryAsk(postman, 'poll', letter.id)
    const isOnItsWay = isPlainMap(answer) && answer.state !== 'done'
    if (!isOnItsWay) finish(answer)
    else if (performance.now() - since > ANSWER_WITHIN) finish()
    else timer = setTimeout(collect, ASK_EVERY, since)
  }
  form.onsubmit = event => {
    event.preventDefault()
    // The button is disabled while a letter is on its way, which makes it the guard against a
    // second sending as well.
    if (send.disabled) return
    const text = JSON.stringify({ ...Object.fromEntries(new FormData(form)), website: '' })
    if (byteLength(text) > LARGEST) {
      say('invalid')
      return
    }
    // Pressing send again after a failure finds the same text and keeps the id; changing a single
    // character makes a new one.
    if (text !== letter.text) letter = { id: uuid(), text }
    rest(true)
    say('sending')
    if (tryAsk(postman, 'submit', letter.id, text) === true) collect(performance.now())
    else finish()
  }
  close.onclick = () => {
    sfx('click')
    sheet.close()
  }
  // Stops the polling however the dialog was closed, so that no later answer writes into a sheet
  // that is gone.
  sheet.addEventListener('close', () => clearTimeout(timer))
  dialog = sheet
  showOnTop(sheet)
  if (canSend) return
  // Before somebody writes a long letter for nothing
  form.prepend(status)
  // Written directly, because say() would scroll to the end and away from the notice, which now
  // stands at the top of the form.
  status.textContent = tx(TEXTS.unavailable)
  send.disabled = true
}

export const published = { PetContactForm011: Object.freeze({ open }) }

export function install(): void {
  openContact.fill(open)
  // Both functions read the variable when called, so registering once covers dialogs opened later.
  closeOnBack('contact form', { isOpen: () => Boolean(dialog?.open), close: () => dialog?.close() })
}
