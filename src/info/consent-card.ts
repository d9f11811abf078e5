/*
 * Asks whether the app may check for updates and maintenance by itself, on a card laid over the
 * title and with a switch in the settings. Both end in answer(), which stores the choice; the
 * event autoCheckChosen then reaches the listener in install(), which removes the card and sets
 * the switch. The shared variable card tells whether the question is open. showCard() can be
 * called again at any time: it keeps the card it has, refills it after a change of language and
 * places it anew.
 */
import { sfx } from '../audio/sound'
import { $, $$, esc, h } from '../core/dom'
import { DOWNLOAD_HOST } from '../core/publisher'
import { LANG, type Pair, tx } from '../core/texts'
import { settingRow, switchButton } from '../shell/pages/setting-rows'
import { addSettingsCard } from '../shell/pages/settings'
import { restAtFirst } from '../shell/shy-answer'
import { autoCheckAllowed, autoCheckChosen, setChoice } from './consent'
import { showNotice } from './privacy-notice'
import { updatesItself } from './update-state'
import './consent-card.css'

const QUESTION = {
  updates: {
    de: 'Automatisch nach Updates und Wartungen schauen?',
    en: 'Check for updates and maintenance automatically?',
  },
  maintenance: { de: 'Automatisch nach Wartungen schauen?', en: 'Check for maintenance automatically?' },
} satisfies Record<string, Pair>

const EXPLANATION = {
  updates: {
    de: `Bei „Ja“ fragt die App beim Start und im Vordergrund regelmäßig ${DOWNLOAD_HOST} nach einer neuen Version und nach angekündigten Wartungen. Dabei sieht der Server deine IP-Adresse und technische Verbindungsangaben. Ohne „Ja“ prüfst du selbst über „Jetzt prüfen“ oder durch Antippen des Statuslichts. Ein Zugriffsprotokoll führt der Server nicht. Du kannst das in den Einstellungen jederzeit ändern; frühere Abfragen bleiben davon unberührt. Bist du unter 16, entscheide das zusammen mit deinen Eltern.`,
    en: `If you choose “Yes”, the app asks ${DOWNLOAD_HOST} at startup and regularly while open for a new version and for announced maintenance. The server sees your IP address and technical connection details. Without “Yes” you check yourself with “Check now” or by tapping the status light. The server keeps no access log. You can change this in Settings at any time; earlier checks are not affected. If you are under 16, decide this together with your parents.`,
  },
  maintenance: {
    de: `Bei „Ja“ fragt die App im Vordergrund regelmäßig ${DOWNLOAD_HOST} nach angekündigten Wartungen. Dabei sieht der Server deine IP-Adresse und technische Verbindungsangaben. Ohne „Ja“ prüfst du selbst durch Antippen des Statuslichts. Ein Zugriffsprotokoll führt der Server nicht. Du kannst das in den Einstellungen jederzeit ändern; frühere Abfragen bleiben davon unberührt. Bist du unter 16, entscheide das zusammen mit deinen Eltern.`,
    en: `If you choose “Yes”, the app regularly asks ${DOWNLOAD_HOST} for announced maintenance while open. The server sees your IP address and technical connection details. Without “Yes” you check yourself by tapping the status light. The server keeps no access log. You can change this in Settings at any time; earlier checks are not affected. If you are under 16, decide this together with your parents.`,
  },
} satisfies Record<string, Pair>

const NO = { de: 'Nein', en: 'No' }
const YES = { de: 'Ja', en: 'Yes' }
const READ = { de: 'Datenschutzhinweise lesen', en: 'Read privacy information' }

/** The edition that updates itself asks about that as well. */
const about = () => (updatesItself() ? 'updates' : 'maintenance')

let card: HTMLElement | null = null

export const isAsking = (): boolean => card !== null

export function hideCard(): void {
  card?.remove()
  // isAsking() goes by this variable, and the next showCard() builds a new card only if it is
  // null.
  card = null
}

export function answer(yes: boolean): void {
  sfx('click')
  // The card isn't hidden here. setChoice() raises autoCheckChosen even if storing fails, and the
  // listener in install() does the rest.
  setChoice(yes)
}

function fill(asked: HTMLElement): void {
  // Also serves as a mark: showCard() compares it with LANG to see whether the words are still
  // right. A new section has an empty lang and so gets filled.
  asked.lang = LANG
  asked.innerHTML = `<b id="autocheck063-title">${tx(QUESTION[about()])}</b><p>${esc(tx(EXPLANATION[about()]))}</p>
    <div class="button-row"><button type="button" class="btn lilac">${tx(NO)}</button>
    <button type="button" class="btn lilac">${tx(YES)}</button></div>
    <button type="button" class="read">${tx(READ)}</button>`
  // Taken in the order of the markup above, so moving a button there changes which handler it
  // gets.
  const [no, yes, read] = asked.querySelectorAll('button')
  no.onclick = () => answer(false)
  yes.onclick = () => answer(true)
  restAtFirst(yes)
  read.onclick = () => {
    sfx('click')
    showNotice(true)
  }
}

const MARGIN = 8
const px = (length: number) => `${length}px`

/** No button of the title may lie under the card. */
function place(asked: HTMLElement): void {
  const width = innerWidth
  const height = innerHeight
  // Buttons without width or outside the window's height take no room and must not push the card
  // around.
  const boxes = $$('#welcome007 :is(button, a)')
    .map(way => way.getBoundingClientRect())
    .filter(box => box.width > 0 && box.bottom > 0 && box.top < height)
  // Width left of the leftmost button, less 20 and at most 380. In a window of 800 by 400 with
  // that button at 420, it is min(380, 400) = 380 and the card goes beside. With the button at 210
  // only 190 remain, under the 200 needed.
  const column = Math.floor(Math.min(380, Math.min(width, ...boxes.map(box => box.left)) - 20))
  const isBeside = width > height && column >= 200
  asked.classList.toggle('beside', isBeside)
  if (isBeside) {
    Object.assign(asked.style, { top: '', width: px(column), maxHeight: px(height - 2 * MARGIN) })
    return
  }
  // Buttons that end in the top 30 percent count as above the card. In a window 800 high the limit
  // is 240, so a button ending at 60.4 puts the top of the card at 61 + 8 = 69.
  const above = boxes.filter(box => box.bottom <= 0.3 * height).map(box => Math.ceil(box.bottom) + MARGIN)
  const top = Math.max(MARGIN, ...above)
  // The nearest button below that top bounds the card, or else the window's edge. With top 69 and
  // a button at 500, the height may be 500 - 69 - 8 = 423. The card gets at least 120, however
  // small the gap.
  const bottom = Math.min(height, ...boxes.map(box => box.top).filter(edge => edge > top))
  // An empty string takes back the inline value of an earlier call, so the stylesheet applies
  // again, for example after the window was turned.
  Object.assign(asked.style, {
    width: '',
    top: above.length ? px(top) : '',
    maxHeight: above.length ? px(Math.max(120, bottom - top - MARGIN)) : '',
  })
}

/** Asks on the title, and keeps nobody from playing. */
export function showCard(): void {
  card ??= document.body.appendChild(
    h('section', {
      id: 'autocheck063',
      role: 'dialog',
      'aria-modal': 'false',
      'aria-labelledby': 'autocheck063-title',
    }),
  )
  if (card.lang !== LANG) fill(card)
  place(card)
}

const settingsCard = {
  html: () =>
    `<section class="card setcard" id="autocheck063-set">${settingRow(
      tx(QUESTION[about()]).replace(/\?$/, ''),
      switchButton('sw-autocheck', autoCheckAllowed()),
      { hint: esc(tx(EXPLANATION[about()])) },
    )}</section>`,
  bind(root: HTMLElement) {
    const button = root.querySelector<HTMLElement>('#sw-autocheck')!
    button.ariaLabel = tx(QUESTION[about()])
    // No answer yet counts as not allowed, so the first tap says yes.
    button.onclick = () => answer(!autoCheckAllowed())
  },
}

export function install(): void {
  addSettingsCard('consent', settingsCard)
  autoCheckChosen.on(() => {
    hideCard()
    // Looked up afresh since the settings page may not be there when the title's card is answered.
    // The switch shows what was really stored: if storing failed, it doesn't turn on.
    const button = $('#sw-autocheck')
    button?.classList.toggle('on', autoCheckAllowed())
    button?.setAttribute('aria-checked', String(autoCheckAllowed()))
  })
}
