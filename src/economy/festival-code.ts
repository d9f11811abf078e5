/*
 * Makes and redeems the codes with which two players link up once a week. A code carries its week;
 * `link` compares that with the current one and books the tokens, `festEnter` wraps this in a
 * transaction, and the dialog turns the answer into a toast and a redraw.
 */
import { sfx } from '../audio/sound'
import { isPlainMap } from '../core/numbers'
import { ri } from '../core/random'
import { type Pair, t, tx } from '../core/texts'
import { now } from '../core/time'
import { weekKey } from '../garden/weekly-quests'
import { bindCodeEntry, codeDialog, codeEntry } from '../shell/codes'
import { closeDlg, dlg } from '../shell/dialog'
import { confetti } from '../shell/particles'
import { toast } from '../shell/toasts'
import type { GameState } from '../state/game-state'
import { atomic } from '../state/transactions'

const PREFIX = 'PETFEST.'
const TOKENS = 2

export const TEXTS = {
  title: { de: 'Fest-Partner', en: 'Festival partner' },
  about: {
    de: 'Tauscht einmal pro Woche Codes, beide bekommen 2 Marken.',
    en: 'Swap codes once a week, both get 2 tokens.',
  },
  mine: { de: 'Mein Partner-Code', en: 'My partner code' },
  enter: { de: 'Code eingeben', en: 'Enter code' },
} satisfies Record<string, Pair>

const ANSWERS = {
  ok: { de: 'Partner verbunden! +2 Marken', en: 'Partner linked! +2 tokens' },
  dupe: { de: 'Diese Woche schon verbunden.', en: 'Already linked this week.' },
  bad: {
    de: 'Kein gültiger Partner-Code dieser Woche.',
    en: 'Not a valid partner code for this week.',
  },
} satisfies Record<string, Pair>

/**
 * The number `r` varies from code to code, but nothing reads it on entry: `wk` alone decides.
 */
export const festCode = (): string => PREFIX + btoa(JSON.stringify({ wk: weekKey(), r: ri(1000, 9999) }))

/** The week for which a code was made, or nothing when it is none. */
function weekOf(code: string): unknown {
  if (!code.startsWith(PREFIX)) return null
  // `atob` throws on text that is not Base64 and `JSON.parse` on broken JSON; both simply mean
  // that this is no code.
  try {
    const read: unknown = JSON.parse(atob(code.slice(PREFIX.length)))
    return isPlainMap(read) ? read.wk : null
  } catch {
    return null
  }
}

/** Two players meet at the festival: once a week, whoever made the code. */
export function link(state: GameState, code: string): keyof typeof ANSWERS {
  const week = weekKey()
  // Comes before the check for a repeat, so an outdated code is called bad even when this week's
  // link is already made.
  if (weekOf(code) !== week) return 'bad'
  if (state.festWk === week) return 'dupe'
  state.festWk = week
  state.marken += TOKENS
  return 'ok'
}

export function festEnter(code: string): keyof typeof ANSWERS | 'unsaved' {
  // The transaction tells success or refusal but not which refusal, so the change leaves its
  // answer here.
  let answer = 'bad' as keyof typeof ANSWERS
  const change = (state: GameState) => {
    answer = link(state, code)
    return answer === 'ok'
  }
  const done = atomic(`festival-partner:${now()}`, change, { action: 'festival-partner', code })
  // After a refusal `answer` holds bad or dupe. If storing failed it may already say ok, and so it
  // must not be passed on.
  return done.ok || done.reason === 'rejected' ? answer : 'unsaved'
}

export const showPartnerCode = () => codeDialog(tx(TEXTS.title), tx(TEXTS.about), festCode())

export function enterPartnerCode(redraw: () => void, code = ''): void {
  dlg({
    title: tx(TEXTS.enter),
    html: codeEntry('PETFEST.…', code),
    btns: [
      { label: t('conf_no'), cls: 'ghost' },
      {
        label: t('conf_yes'),
        cls: 'mint',
        keep: true,
        // `keep` leaves the dialog open after the tap. When saving fails, the typed code is still
        // there for another try; every other answer closes the dialog by hand.
        cb: () => {
          const answer = festEnter(document.querySelector<HTMLTextAreaElement>('#codein')!.value.trim())
          if (answer === 'unsaved') {
            toast(t('unsaved'), 'help')
            return
          }
          closeDlg()
          toast(tx(ANSWERS[answer]), answer === 'ok' ? 'star' : 'egg')
          if (answer === 'ok') {
            sfx('fanfare')
            confetti(40)
          }
          redraw()
        },
      },
    ],
    // A scanned code opens this dialog anew with the field filled in; it is not redeemed until the
    // player confirms.
    setup: dialog => bindCodeEntry(dialog, scanned => enterPartnerCode(redraw, scanned)),
  })
}
