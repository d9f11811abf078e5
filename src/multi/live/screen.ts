/*
 * Shows a match on two phones on the page: the offer dialog, a pill for passing states, the note
 * on the pause card and the result card. State lies in the page itself, apart from the result
 * shown last: data-match-id tells which offer a dialog belongs to, and data-cut marks a pause card
 * that hold() brought up. An offer runs from askHost() or askGuest() to closeOffer(). A match then
 * moves between hold() and clearCut() until showEnd() sets the run to over, after which hold()
 * refuses it.
 */
import { gameEnd } from '../../audio/sound'
import { PARTNER_RESTS } from '../../care/illness-guard'
import { $, esc, h } from '../../core/dom'
import { type Pair, t, tx } from '../../core/texts'
import { matchOutcome, type Outcome } from '../../economy/awards/matches'
import { GAMES } from '../../games/catalogue'
import { pauseCard, pauseRun, stopCountdown, stopLoop } from '../../games/lifecycle'
import { paidPill, setScore, showResult } from '../../games/result'
import { cur, type GameRun } from '../../games/run'
import { closeDlg, type DialogButton, dialogIsOpen, dlg } from '../../shell/dialog'
import { confetti } from '../../shell/particles'
import { toast } from '../../shell/toasts'
import type { LiveNotice, LivePhone, LivePulse } from './phone'
import type { LinkedGame, LiveOffer, LiveResult } from './types'
import './live.css'

const LIVE = { de: 'Live mit zwei Handys', en: 'Live on two phones' }
const TEXTS = {
  wait: { de: 'Warten auf Partner …', en: 'Waiting for partner …' },
  cancel: { de: 'Einladung abbrechen', en: 'Cancel invitation' },
  accept: { de: 'Bereit', en: 'Ready' },
  decline: { de: 'Ablehnen', en: 'Decline' },
  starts: { de: 'Der Host startet die Partie.', en: 'The host starts the match.' },
  cut: {
    de: 'Verbindung unterbrochen. Beende diese Partie über × und verbinde beide Handys erneut.',
    en: 'Connection interrupted. Close this match with × and connect both phones again.',
  },
  soon: {
    de: 'Verbindung unterbrochen. Gleich geht es weiter …',
    en: 'Connection interrupted. You can play on in a moment …',
  },
  leaving: { de: 'Du verlässt die Partie …', en: 'Leaving the match …' },
} satisfies Record<string, Pair>

const NOTICES: Readonly<Record<LiveNotice, readonly [Pair, icon: string]>> = {
  declined: [{ de: 'Die Einladung wurde abgelehnt.', en: 'The invitation was declined.' }, 'help'],
  expired: [{ de: 'Die Einladung ist abgelaufen.', en: 'The invitation expired.' }, 'help'],
  'no-line': [TEXTS.cut, 'help'],
  'peer-ill': [PARTNER_RESTS, 'med'],
}

const PULSES: Readonly<Record<LivePulse, Pair>> = {
  'wait-host': TEXTS.starts,
  'wait-peer': { de: 'Warten auf das zweite Handy …', en: 'Waiting for the second phone …' },
  'result-wait': { de: 'Partie wird synchronisiert …', en: 'Synchronizing match …' },
  'connection-lost': {
    de: 'Verbindung unterbrochen – die Partie ist pausiert.',
    en: 'Connection interrupted – the match is paused.',
  },
  'peer-paused': { de: 'Dein Partner hat pausiert.', en: 'Your partner paused.' },
  'no-result': {
    de: 'Kein bestätigtes Spielergebnis – keine Belohnung.',
    en: 'No confirmed result – no reward.',
  },
}

/**
 * An outcome may lack an entry here; showEnd() then takes the text of the draw, so that entry must
 * stay.
 */
const RESULTS: Readonly<Partial<Record<Outcome, Pair>>> = {
  win: { de: 'Du gewinnst!', en: 'You win!' },
  loss: { de: 'Du hast verloren.', en: 'You lost.' },
  draw: { de: 'Gleichstand!', en: 'Draw!' },
  coop: { de: 'Gemeinsam geschafft!', en: 'Completed together!' },
}

const nameOf = (game: LinkedGame) => t(GAMES[game].n)

// The offer

function showOffer({ matchId }: LiveOffer, inside: string, btns: DialogButton[]): void {
  // `inside` is put in as HTML, so callers must escape foreign text themselves, as askGuest() does
  // with the nickname.
  dlg({
    title: tx(LIVE),
    html: `<div id="live-match-offer005" data-match-id="${esc(matchId)}">${inside}</div>`,
    dismiss: false,
    btns: btns.map(button => ({ ...button, keep: true })),
  })
}

const waits = (text: Pair) => `<p class="note" role="status">${tx(text)}</p>`

const askHost: LivePhone['askHost'] = (offer, cancel) =>
  showOffer(offer, `${waits(TEXTS.wait)}<h3>${nameOf(offer.game)}</h3>`, [
    { label: tx(TEXTS.cancel), cls: 'ghost', cb: cancel },
  ])

/**
 * The class mint on the accept button is more than looks: showAccepted() finds the button by it.
 */
const askGuest: LivePhone['askGuest'] = (offer, accept, decline) => {
  const { playerNickname: name, game } = offer
  const question = tx({ de: `Bereit für ${nameOf(game)}?`, en: `Ready for ${nameOf(game)}?` })
  showOffer(offer, `<h3>${question}</h3>${name ? `<span class="pill">${esc(name)}</span>` : ''}`, [
    { label: tx(TEXTS.decline), cls: 'ghost', cb: decline },
    { label: tx(TEXTS.accept), cls: 'mint', cb: accept },
  ])
}

/** The dialog of this offer, or of any, while it is seen. */
function offerDialog(matchId?: string): HTMLElement | null {
  // An offer with another id counts as no dialog, so late news of an old match can't touch the
  // present one.
  const dialog = dialogIsOpen() ? $('#live-match-offer005') : null
  return dialog && (!matchId || dialog.dataset.matchId === matchId) ? dialog : null
}

/**
 * The guest has agreed: the question gives way to a waiting note and the accept button goes, while
 * decline stays as the way out. The buttons are searched from the parent, since they aren't part
 * of the offer's own element.
 */
function showAccepted(matchId: string): void {
  const dialog = offerDialog(matchId)
  if (!dialog) return
  dialog.innerHTML = waits(TEXTS.starts)
  for (const button of dialog.parentElement!.querySelectorAll<HTMLElement>('.dlg-btns .mint')) button.remove()
}

/**
 * Does nothing when the open dialog isn't an offer, so other dialogs stay.
 */
const closeOffer = (matchId?: string): void => {
  if (offerDialog(matchId)) closeDlg()
}

// The match

function pulse(what: LivePulse | null): void {
  // One pill is reused for all states, found by its id; null takes it away.
  const area = $('#gamearea')
  const before = $('#live-peer-state')
  if (!what || !area) {
    before?.remove()
    return
  }
  const pill = before ?? h('p', { id: 'live-peer-state', role: 'status' })
  if (!before) area.append(pill)
  pill.dataset.action = what
  pill.textContent = tx(PULSES[what])
  // The empty last keyframe stands for the pill's normal look. It plays on each call, even when
  // the text stays the same.
  pill.animate([{ scale: '0.92', opacity: 0.4 }, {}], 180)
}

/** Holds the game; why it can't go on now stands on the pause card. */
function hold(run: GameRun, reason: 'connection' | 'user', why: Pair): boolean {
  // Only the current run can be held, and only in play or paused. False can also come further
  // down, when the card or its button is missing; the countdown has been stopped by then.
  if (run !== cur || (run.state !== 'play' && run.state !== 'paused')) return false
  stopCountdown(run)
  if (run.state === 'play') pauseRun(reason)
  // Must be read before pauseCard(): a card that already stood there isn't marked, and clearCut()
  // will leave it standing.
  const isOwn = !$('#g-pcard')
  pauseCard()
  const card = $('#g-pcard')
  const resume = card?.querySelector<HTMLButtonElement>('#g-resume')
  if (!card || !resume) return false
  if (isOwn) card.dataset.cut = ''
  resume.disabled = true
  // A second cut replaces the first note instead of adding another below it.
  card.querySelector('.cut-note')?.remove()
  card.querySelector('h2')!.after(h('p', { cls: 'cut-note', role: 'status' }, tx(why)))
  pulse(null)
  return true
}

/** An arranged match goes on by itself when the line is back. */
const showCut = (run: GameRun, isArranged: boolean) =>
  hold(run, 'connection', isArranged ? TEXTS.soon : TEXTS.cut)
/**
 * The same words as on the pill, which hold() removes once the card carries them.
 */
export const showPartnerPause = (run: GameRun) => hold(run, 'user', PULSES['peer-paused'])

/** Whoever leaves can't go on any more, though the server may take a moment. */
export const showLeaving = () =>
  $('#g-pcard #g-resume')?.replaceWith(h('p', { role: 'status' }, tx(TEXTS.leaving)))

/**
 * Undoes hold() on the card. After showLeaving() there is no resume button left, so nothing is
 * enabled again.
 */
export function clearCut(): void {
  const card = $('#g-pcard')
  card?.querySelector('.cut-note')?.remove()
  const resume = card?.querySelector<HTMLButtonElement>('#g-resume')
  if (resume) resume.disabled = false
  // The mark is an empty string, so it is compared with undefined; a plain truth test would miss
  // it.
  if (card?.dataset.cut !== undefined && cur?.state === 'play') card.remove()
}

/** The result that is shown, and its card. */
let shown: { hash: string; card: Element | null } | null = null

function showEnd(run: GameRun, result: LiveResult, seat: 0 | 1, coins: number | null, seen?: number): void {
  // The same result may come repeatedly and is ignored while its card is still in the page. Once
  // that card is gone, it is shown anew.
  if (run !== cur || (shown?.hash === result.resultHash && shown.card?.isConnected)) return
  const outcome = matchOutcome(result, seat)
  // Three values: null for a draw, false for a loss, true for a win and also for a match completed
  // together.
  const win = outcome === 'draw' ? null : outcome !== 'loss'
  stopCountdown(run)
  stopLoop()
  Object.assign(run, { state: 'over', win })
  // A score of 0 for this seat counts; only a missing one falls back to the common score.
  if (run.id === 'race' || result.coop) setScore(result.scores[seat] ?? result.score)
  pulse(null)
  // Earlier cards go first, so that the searches below find the card of this result.
  for (const card of document.querySelectorAll('#g-pcard, #gamearea > .game-result')) card.remove()
  gameEnd(run.id, win ?? undefined)
  if (win) confetti(60)
  showResult(run, tx(RESULTS[outcome] ?? RESULTS.draw!), paidPill(coins), win === false, seen)
  // Another round needs both phones
  $('#gamearea > .game-result #g-ag')?.remove()
  // Has to come after showResult(), or the old card, already removed, would leave nothing to
  // remember.
  shown = { hash: result.resultHash, card: $('#gamearea > .game-result') }
}

export const liveScreen = {
  askHost,
  askGuest,
  showAccepted,
  closeOffer,
  pulse,
  showCut,
  clearCut,
  showEnd,
  notice(what: LiveNotice): void {
    const [text, icon] = NOTICES[what]
    toast(tx(text), icon)
  },
}
