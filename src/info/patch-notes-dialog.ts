/*
 * Tells the player what is new in the installed release, once by itself and later from a row in
 * the menu and the settings. The release identity gives a key, and the key stored in the save
 * decides whether the notes are unread. Screen changes and visibility changes arm a single timer,
 * which opens the dialog when the game is quiet. Closing the dialog stores the key, saves, and
 * takes away the badges. `install` hooks up the rows and listeners; `ready` has to run once the
 * state is loaded, because it looks at `S`.
 */
import { sfx } from '../audio/sound'
import { grim } from '../care/rules/farewell'
import { $, $$, esc } from '../core/dom'
import { own } from '../core/numbers'
import { LANG, type Pair, tx } from '../core/texts'
import { dialogClosed, dialogIsOpen, dlg } from '../shell/dialog'
import { type PageCard, rowPicture } from '../shell/pages/card-places'
import { addMenuRow } from '../shell/pages/more'
import { addSettingsCard } from '../shell/pages/settings'
import { isWelcomeOpen } from '../shell/pages/title'
import { isQuiet } from '../shell/quiet'
import { releaseIdentityV1 } from '../shell/release'
import { screenShown } from '../shell/screens'
import { S } from '../state/game-state'
import { markDirty, save } from '../state/save'
import { plain, renderNotes, sections } from './notes-view'
import { ZibboNotes007 } from './patch-notes'

/**
 * Milliseconds before the first try, and between tries while the game is busy: a busy moment at
 * 400 is looked at again at 1400, then at 2400.
 */
const SOON = 400
const AGAIN = 1000

const TEXTS = {
  title: { de: 'Patchnotes', en: 'Patch notes' },
  hint: { de: 'Was neu ist und was besser funktioniert', en: 'What’s new and what works better' },
  fresh: { de: 'Neu', en: 'New' },
  play: { de: 'Ab ins Spiel', en: 'Back to the game' },
} satisfies Record<string, Pair>

/** The installed release, when the game has notes of it. */
function installed(): { version: string; key: string; before?: string } | null {
  // Line `live` with version `0.6.3` gives the key `live:0.6.3`. An unverified identity or a
  // version without notes gives null, and then there is no row, no badge and no dialog.
  const { verified, line, versionName: version } = releaseIdentityV1()
  if (!verified || !sections(version)) return null
  return { version, key: `${line}:${version}`, before: own<string>(ZibboNotes007.previousByLine, line) }
}

/**
 * Keys are compared for equality, not for order, so a step back to an older release or a change of
 * line counts as unread too. Before onboarding nothing is unread.
 */
function isUnread(): boolean {
  const release = installed()
  return Boolean(release && S?.onboarded && S.presentation007?.lastSeenRelease !== release.key)
}

/**
 * Call it only while `isUnread` holds: without an installed release the stored key would become
 * undefined. The spread keeps the other fields of `presentation007`. Badges already on the page
 * are removed by hand, since the rows are not drawn again here.
 */
function markRead(): void {
  S.presentation007 = { ...S.presentation007, lastSeenRelease: installed()?.key }
  markDirty()
  save()
  for (const badge of $$('.notes007-new')) badge.remove()
}

const nameOf = (version: string) => `${tx(TEXTS.title)} · ${esc(version)}`

/** Shows what is new in a release, with ways to the others. By itself it never takes another dialog's place. */
export function openNotes(automatic = false, version = installed()?.version): boolean {
  // False means that nothing was opened. Only an automatic call gives way to an open dialog; a tap
  // goes ahead.
  const release = installed()
  if (!release || !version || !sections(version) || (automatic && dialogIsOpen())) return false
  // Seen from 0.6.3 the list is 0.6.3, 0.6.2, 0.6.3, 0.6.2, 0.6.1. The Set drops the repeats and
  // the filter drops the shown version, which leaves buttons for 0.6.2 and 0.6.1. The second
  // listed release steps in when the line names no predecessor.
  const [, second] = ZibboNotes007.releaseVersions
  const others = [release.version, release.before ?? second, ...ZibboNotes007.releaseVersions]
  dlg({
    title: nameOf(version),
    html: '<div id="patchnotes007-text"></div>',
    btns: [
      ...[...new Set(others)]
        .filter(other => other !== version && sections(other))
        .map(other => ({
          label: nameOf(other),
          cls: 'ghost' as const,
          // Passes false for `automatic`, so a dialog that is still open can't stop the change to
          // the other release.
          cb: () => void openNotes(false, other),
        })),
      { label: tx(TEXTS.play), cls: 'mint' },
    ],
    // Fills the empty holder from `html`. The close listener in `install` looks for the same id,
    // so both have to change together.
    setup: dialog => renderNotes(dialog.querySelector('#patchnotes007-text')!, { version, language: LANG }),
  })
  return true
}

let timer: ReturnType<typeof setTimeout> | undefined
/** Whoever begins to play now has an egg to look after, and no release before this one. */
let begins = false

/** A new release tells of itself once, as soon as nothing else is going on. */
function schedule(wait = SOON): void {
  // Clearing comes before the checks, so a pending opening is also dropped when the page gets
  // hidden or the welcome opens. Many events in a row leave one timer at most.
  clearTimeout(timer)
  if (begins || document.hidden || isWelcomeOpen() || !isUnread()) return
  // A busy game goes back through `schedule`, which repeats all its checks. Unread is asked again
  // because the player may have opened the notes during the wait. If `openNotes` declines, no new
  // timer is set; the next screen or visibility change tries again.
  timer = setTimeout(() => {
    if (!isQuiet() || grim) schedule(AGAIN)
    else if (isUnread()) openNotes(true)
  }, wait)
}

/** The same row stands in the menu and in the settings. */
const row: PageCard = {
  // Without notes for the installed release the row is an empty string. The badge carries the
  // class `notes007-new`, by which `markRead` finds it.
  html: () =>
    installed()
      ? `<button type="button" id="patchnotes007" class="rowbtn patchnotes007">${rowPicture('notes', 'book')}<span>${tx(TEXTS.title)}<small>${tx(TEXTS.hint)}</small></span>${isUnread() ? `<span class="pill mint notes007-new">${tx(TEXTS.fresh)}</span>` : ''}<i class="arr" aria-hidden="true">›</i></button>`
      : '',
  bind(root) {
    // The button is missing when `html` gave an empty string, hence the optional call.
    root.querySelector('#patchnotes007')?.addEventListener('click', () => {
      sfx('click')
      openNotes()
    })
  },
}

export const published = { Presentation007: { openNotes, notes: plain } }

export function install(): void {
  addMenuRow('notes', row)
  addSettingsCard('notes', row)
  // Runs for every dialog that closes; the holder's id tells whether it was the notes. Whichever
  // release was on show, the installed one is marked as read.
  dialogClosed.on(() => {
    if ($('#patchnotes007-text') && isUnread()) markRead()
  })
  screenShown.on(() => schedule())
  // Fires on hiding as well as on coming back: hiding only cancels the timer, coming back starts a
  // new wait.
  document.addEventListener('visibilitychange', () => schedule())
}

export function ready(): void {
  // Stays true for the whole session, even after onboarding is done. Such a player gets the badge
  // but no dialog that opens by itself. Called before `S` exists, it would hold the dialog back in
  // the same way.
  begins = !S?.onboarded
  schedule()
}
