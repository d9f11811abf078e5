/*
 * Shows the privacy information in a dialog above everything else and notes that the player has
 * gone on from it. The markup comes without words; `fill` puts them in for the current language
 * and runs again after each language change. Pressing the button records the tick, closes the
 * dialog and then calls back. When the player asked for the information, nothing is recorded.
 */
import { sfx } from '../audio/sound'
import { $ } from '../core/dom'
import { LANG, type Language, type Pair, setLanguage, tx } from '../core/texts'
import { restAtFirst } from '../shell/shy-answer'
import { privacyInformation } from './legal'
import { recordNotice } from './privacy-record'
import { showOnTop, topDialog } from './top-dialog'
import './privacy-notice.css'

/**
 * The keys are the values of `data-words` in the markup, so a key and its attribute must be
 * renamed together.
 */
const TEXTS = {
  title: { de: 'Datenschutzhinweise', en: 'Privacy information' },
  intro: {
    de: 'Mit dieser Version zeigen wir dir die Datenschutzhinweise einmal. Bitte lies sie; du findest sie jederzeit unter Mehr → Über und im Konto.',
    en: 'With this version we show you the privacy information once. Please read it; you can find it any time under More → About and in your account.',
  },
  read: {
    de: 'Ich habe die Datenschutzhinweise gelesen (freiwillig)',
    en: 'I have read the privacy information (optional)',
  },
  go: { de: 'Weiter', en: 'Continue' },
} satisfies Record<string, Pair>

/**
 * The language buttons keep fixed names, so that each reader finds their own language whichever
 * one is set. `read` sits on a span and not on the label, because setting the label's text would
 * wipe out the checkbox.
 */
const MARKUP = `<div class="languages" role="group" aria-label="Sprache / Language">
    <button type="button" lang="de" data-notice-language="de">Deutsch</button>
    <button type="button" lang="en" data-notice-language="en">English</button></div>
  <h2 data-words="title"></h2><p data-words="intro"></p><div class="privacy-text"></div>
  <label class="tick"><input type="checkbox"><span data-words="read"></span></label>
  <div class="dlg-btns"><button type="button" class="btn mint" data-words="go"></button></div>`

/**
 * Keeps pointing to the last dialog after it closes, so `noticeIsOpen` asks for its `open` state
 * and not just whether there is one.
 */
let notice: HTMLDialogElement | null = null

export const noticeIsOpen = (): boolean => Boolean(notice?.open)

/**
 * Can run any number of times on an open dialog. The checkbox is left alone, so a tick survives a
 * change of language.
 */
function fill(dialog: HTMLElement): void {
  for (const part of dialog.querySelectorAll<HTMLElement>('[data-words]')) {
    part.textContent = tx(TEXTS[part.dataset.words as keyof typeof TEXTS])
  }
  for (const button of dialog.querySelectorAll<HTMLElement>('[data-notice-language]')) {
    button.ariaPressed = String(button.dataset.noticeLanguage === LANG)
  }
  // The card is built anew to get its words in the current language, and it replaces the old one
  // instead of piling up. It is a details element, so it has to be opened for the text to show.
  const card = privacyInformation(false) as HTMLDetailsElement
  card.open = true
  dialog.querySelector('.privacy-text')!.replaceChildren(card)
}

/** The title stores a language that is chosen there; without it, only the words change. */
function speak(language: Language): void {
  // `fill` runs right after this and reads `LANG`, so either way has to have changed the language
  // by the time it returns.
  const button = $(`#welcome007 [data-lang=${language}]`)
  if (button) button.click()
  else setLanguage(language)
}

/** Shows the privacy information; only its button closes it. For `review` it was asked for, and nothing is noted. */
export function showNotice(review = false, closed = () => {}): boolean {
  // A second call while the notice is open changes nothing, and its `closed` is never called.
  if (noticeIsOpen()) return false
  const dialog = topDialog('privacy-notice063', MARKUP)
  const tick = dialog.querySelector('input')!
  fill(dialog)
  for (const button of dialog.querySelectorAll<HTMLElement>('[data-notice-language]')) {
    button.onclick = () => {
      speak(button.dataset.noticeLanguage as Language)
      fill(dialog)
    }
  }
  // Asked for from elsewhere, the notice needs neither the sentence about showing it once nor the
  // tick.
  for (const part of dialog.querySelectorAll<HTMLElement>('[data-words=intro], .tick')) part.hidden = review
  dialog.setAttribute('closedby', 'none')
  // Covers browsers that don't know `closedby`: there the Escape key would otherwise close the
  // dialog without a record and without the callback.
  dialog.oncancel = event => event.preventDefault()
  const go = dialog.querySelector<HTMLElement>('[data-words=go]')!
  // The record comes first, while the tick can be read, and is made whether or not the box is
  // ticked. `closed` comes last, so that the callback finds the notice closed and may open
  // something else.
  go.onclick = () => {
    if (!review) recordNotice(tick.checked)
    sfx('click')
    dialog.close()
    closed()
  }
  notice = dialog
  showOnTop(dialog)
  // It comes while the title is shown: nobody is to press it without having seen it
  restAtFirst(go)
  // True means that the notice is now on the screen, not that it has been read; that is what
  // `closed` is for.
  return true
}
