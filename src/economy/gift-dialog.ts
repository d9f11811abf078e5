/*
 * Runs the dialogs for packing a gift into a code and for redeeming one. Packing goes from the
 * item tiles through an atomic change of the pantry to the code dialog, and the code stays in the
 * state until that dialog is closed. Redeeming reads the typed code, adds its items in a second
 * atomic change and celebrates only once that has succeeded. The rules for what makes a gift live
 * in the gifts module; install hangs the entry button into the family page.
 */
import { ic } from '../art/icons/interface'
import { sfx } from '../audio/sound'
import { familyDrawn } from '../care/family'
import { $$, esc, h } from '../core/dom'
import { type Pair, t, tx } from '../core/texts'
import { now } from '../core/time'
import { diary } from '../garden/diary'
import { bindCodeEntry, codeDialog, codeEntry } from '../shell/codes'
import { closeDlg, dlg } from '../shell/dialog'
import { confetti } from '../shell/particles'
import { toast } from '../shell/toasts'
import { vib } from '../shell/vibration'
import { activePet, type GameState, S } from '../state/game-state'
import { markDirty } from '../state/save'
import { atomic } from '../state/transactions'
import {
  GIFT_OK,
  giftCode,
  isUnpacked,
  itemNames,
  MOST_GIFTS,
  packGift,
  readGift,
  unpackGift,
  waitingGift,
} from './gifts'
import { itemIcon } from './item-icon'
import { ITEMS } from './items'

import './gift-dialog.css'

/** What the place for gifts is called. */
export const GIFT_CODE = { de: 'Geschenk-Code', en: 'Gift code' }

const TEXTS = {
  title: GIFT_CODE,
  hint: {
    de: 'Pack bis zu 3 Sachen aus deinem Vorrat ein und schick den Code deiner Liebsten, z. B. deine Garten-Ernte!',
    en: 'Pack up to 3 things from your pantry and send the code to your love, e.g. your garden harvest!',
  },
  pack: { de: 'Geschenk packen', en: 'Pack a gift' },
  redeem: { de: 'Geschenk einlösen', en: 'Redeem gift' },
  pick: { de: 'Was einpacken? (antippen, max. 3)', en: 'What to pack? (tap, max 3)' },
  code: { de: 'Dein Geschenk-Code:', en: 'Your gift code:' },
  used: { de: 'Dieses Geschenk wurde schon ausgepackt!', en: 'This gift was already unpacked!' },
  bad: { de: 'Diesen Geschenk-Code kenne ich nicht…', en: 'I do not know this gift code…' },
  empty: { de: 'Nichts eingepackt!', en: 'Nothing packed!' },
} satisfies Record<string, Pair>

const got = (n: string, x: string) => tx({ de: `Geschenk von ${n}: ${x}`, en: `Gift from ${n}: ${x}` })
const titled = (text: Pair) => `${ic('giftheart', 'icx')} ${tx(text)}`

/** Sending a gift, and unpacking one. */
function openGifts(): void {
  dlg({
    title: titled(TEXTS.title),
    text: tx(TEXTS.hint),
    btns: [
      { label: tx(TEXTS.pack), cls: 'mint', cb: openPacking },
      { label: tx(TEXTS.redeem), cls: 'lilac', cb: () => enterCode() },
      { label: t('close'), cls: 'ghost' },
    ],
  })
}

/**
 * Takes an optional text to fill the field with, which lets it serve as the callback of
 * bindCodeEntry as well.
 */
function enterCode(code = ''): void {
  dlg({
    title: titled(TEXTS.redeem),
    html: codeEntry('PETGIFT.…', code),
    btns: [
      { label: t('conf_no'), cls: 'ghost' },
      {
        label: t('ok'),
        cls: 'mint',
        keep: true,
        // The dialog closes only when redeemGift returns true, so a refused code stays in its
        // field and can be corrected.
        cb: () => {
          if (redeemGift(document.querySelector<HTMLTextAreaElement>('#codein')!.value)) closeDlg()
        },
      },
    ],
    setup: dialog => bindCodeEntry(dialog, enterCode),
  })
}

function showCode(code: string): void {
  // Until this runs, waitingGift finds the code again after a reload. The state is changed here
  // outside of atomic, so markDirty has to report it for saving.
  const putAway = () => {
    delete S.unlocks?.packedGift
    markDirty()
  }
  codeDialog(titled(TEXTS.title), tx(TEXTS.code), code, { precious: true, closed: putAway })
}

function openPacking(): void {
  // There is room for one packed code only. Packing a second gift would overwrite the first, whose
  // things have already left the pantry, so the waiting code is shown first.
  const waiting = waitingGift()
  if (waiting) {
    showCode(waiting)
    return
  }
  // An item without an entry in the pantry gives undefined > 0, which is false, so it drops out
  // like one with a count of 0.
  const candidates = GIFT_OK.filter(id => S.inv[id] > 0)
  if (!candidates.length) {
    toast(tx(TEXTS.empty), 'bag')
    return
  }
  // The tiles and the pack button share this one array, so it must be changed in place.
  const chosen: string[] = []
  const tile = (id: string) =>
    `<button type="button" class="tile" data-g="${id}" aria-pressed="false"><i>×${S.inv[id]}</i>${itemIcon(id, 44)}<b>${tx(ITEMS[id].name)}</b></button>`
  dlg({
    title: titled(TEXTS.pick),
    html: `<div id="giftgrid" class="tiles">${candidates.map(tile).join('')}</div>`,
    btns: [
      { label: t('conf_no'), cls: 'ghost' },
      { label: tx(TEXTS.pack), cls: 'mint', keep: true, cb: () => send(chosen) },
    ],
  })
  // The tiles can be found only after dlg has put its html into the page.
  for (const button of $$('#giftgrid [data-g]')) {
    button.onclick = () => {
      sfx('click')
      const id = button.dataset.g!
      const at = chosen.indexOf(id)
      // A chosen item is taken out even when the limit is reached. With three chosen, a tap on a
      // fourth adds nothing, and the two lines below leave it unpressed.
      if (at >= 0) chosen.splice(at, 1)
      else if (chosen.length < MOST_GIFTS) chosen.push(id)
      button.classList.toggle('equip', chosen.includes(id))
      button.setAttribute('aria-pressed', String(chosen.includes(id)))
    }
  }
}

function send(items: string[]): void {
  if (!items.length) {
    toast(tx(TEXTS.empty), 'bag')
    return
  }
  // Built once, outside the change, because giftCode takes in the current time: the code that
  // packGift stores must be the one that is shown.
  const code = giftCode(items, activePet()?.name ?? '?')
  // packGift checks the stock again, so counts that went stale while the dialog was open take
  // nothing that is gone.
  const change = (state: GameState) => packGift(state, items, code)
  const packed = atomic(`gift-pack:${now()}`, change, { action: 'gift-pack', items })
  if (packed.ok) showCode(code)
  else if (packed.reason !== 'rejected') toast(t('unsaved'), 'help')
}

function refuse(words: string): false {
  toast(words, 'help')
  sfx('bad')
  return false
}

/** Unpacks a gift, once. */
export function redeemGift(code: string): boolean {
  const gift = readGift(code)
  if (!gift) return refuse(tx(TEXTS.bad))
  if (isUnpacked(gift)) return refuse(tx(TEXTS.used))
  const change = (state: GameState) => unpackGift(state, gift)
  // The key comes from the mark of the code, so the same code gets the same key each time.
  // unpackGift repeats the check for used marks inside the change; when it fails, isUnpacked tells
  // a used gift from one that could not be saved.
  if (!atomic(`gift:${gift.mark}`, change, { action: 'gift-redeem', code: code.trim() }).ok)
    return refuse(isUnpacked(gift) ? tx(TEXTS.used) : t('unsaved'))
  sfx('fanfare')
  confetti(50)
  vib([15, 30, 15])
  // The name of the sender comes out of the code that was typed in, so it is escaped before it is
  // shown.
  toast(esc(got(gift.sender, itemNames(gift.items))), 'heart')
  diary('visit', { n: gift.sender })
  return true
}

export const published = { Gift: { dialog: openGifts, pack: openPacking, redeem: redeemGift } }

/**
 * Each drawing of the page gets a new button; without a visit card on it, nothing is added.
 */
export function install(): void {
  // Beside the other things that friends send each other
  familyDrawn.on(page => {
    const inside = `${ic('giftheart')}<b>${tx(TEXTS.title)}</b>`
    const button = h('button', { type: 'button', id: 'v-gift', cls: 'tile' }, inside)
    button.onclick = () => {
      sfx('pop')
      openGifts()
    }
    page.querySelector('#visitcard .button-row')?.append(button)
  })
}
