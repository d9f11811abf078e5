/*
 * Shows the update step as a row in the menu and in the settings, and marks the way there with a
 * badge while an update is available. install registers one shared row for both places and ties
 * renewRows and markWay to updateRead. The rows on the page are found by their class and hold the
 * state they were drawn with.
 */
import { sfx } from '../audio/sound'
import { $ } from '../core/dom'
import { t, tx } from '../core/texts'
import { type PageCard, rowPicture } from '../shell/pages/card-places'
import { addMenuRow } from '../shell/pages/more'
import { addSettingsCard } from '../shell/pages/settings'
import { openUpdates, PRIVACY, progressBar, stepWords } from './update-dialog'
import { update, updateRead } from './updater'

const BADGE = { de: 'Update verfügbar!', en: 'Update available!' }

/**
 * Steps without a detail, such as idle, show the privacy sentence instead. stepWords has already
 * escaped its words.
 */
const inside = () => {
  const [title, detail] = stepWords()
  // The news alone is read aloud; the dialog tells the rest
  const unread = update.state === 'available' ? ' aria-hidden="true"' : ''
  return `${rowPicture('update', 'fxsparkle')}<span>${title}<small${unread}>${detail || tx(PRIVACY)}</small>${progressBar()}</span><i class="arr" aria-hidden="true">›</i>`
}

/** The same row stands in the menu and in the settings. */
const row: PageCard = {
  html: () =>
    `<button type="button" class="rowbtn velmo-update-surface" data-update="${update.state}">${inside()}</button>`,
  bind(root) {
    // The handler sits on the button itself, so it outlives renewRows, which replaces just the
    // contents.
    root.querySelector<HTMLElement>('.velmo-update-surface')!.onclick = () => {
      sfx('click')
      openUpdates()
    }
    markWay()
  },
}

function renewRows(): void {
  for (const button of document.querySelectorAll<HTMLElement>('.velmo-update-surface')) {
    // A row with the same state is left alone, except during a download: from 40 to 41 percent the
    // state stays but the bar must move.
    if (button.dataset.update === update.state && update.state !== 'downloading') continue
    button.dataset.update = update.state
    button.innerHTML = inside()
  }
}

/** The way to the rows says that there is an update. */
function markWay(): void {
  const way = $('#nav-more')
  const isOut = update.state === 'available'
  // The badge itself is the memory: if it is there exactly when it should be, nothing is touched,
  // and the status is not announced again.
  if (!way || Boolean($('#velmo-update-navbadge')) === isOut) return
  way.classList.toggle('velmo-update-attention', isOut)
  $('#velmo-update-navbadge')?.remove()
  if (!isOut) {
    way.removeAttribute('aria-label')
    way.removeAttribute('aria-describedby')
    return
  }
  way.insertAdjacentHTML(
    'beforeend',
    `<span id="velmo-update-navbadge" class="velmo-update-navbadge" role="status">${tx(BADGE)}</span>`,
  )
  // A label replaces the button's contents for screen readers, so it has to name both the menu and
  // the news.
  way.ariaLabel = `${t('nav_more')}. ${tx(BADGE)}`
  way.setAttribute('aria-describedby', 'velmo-update-navbadge')
}

export function install(): void {
  addMenuRow('update', row)
  addSettingsCard('update', row)
  updateRead.on(renewRows)
  updateRead.on(markWay)
}
