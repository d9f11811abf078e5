/*
 * Keeps a flag for each source of news in the game state and mirrors the flags as dots on the
 * page. Raising and acknowledging share one path: change the flag, mark the state dirty, redraw
 * the dots, then save. Reading copes with a state that has no badges yet, while writing first
 * brings the map into shape.
 */
import { $, $$, h } from '../core/dom'
import { isPlainMap, type PlainMap } from '../core/numbers'
import { addFields } from '../state/fields'
import { type BadgeSource, type GameState, S } from '../state/game-state'
import { markDirty, saveWithDeed } from '../state/save'
import { navDot } from './screens'

export const SOURCES: readonly BadgeSource[] = ['achievement', 'weekly', 'festival', 'album', 'milestone']

const blankBadges = () =>
  Object.fromEntries(SOURCES.map(source => [source, false])) as Record<BadgeSource, boolean>

/** Brings a state's badges into today's form; an older one kept them one level deeper. */
function ensureBadges(state: GameState | null = S): Record<BadgeSource, boolean> | undefined {
  if (!state) return
  const old = (isPlainMap(state.moreBadges) ? state.moreBadges : {}) as PlainMap
  const unread: PlainMap = isPlainMap(old.unread) ? old.unread : {}
  const badges = blankBadges()
  // Only a strict true counts, on either level: { unread: { album: true } } becomes album true and
  // the others false. Keys outside SOURCES are dropped, and a second run changes nothing.
  for (const source of SOURCES) badges[source] = old[source] === true || unread[source] === true
  // The map is replaced, not edited, so a reference taken earlier goes stale.
  state.moreBadges = badges
  return badges
}

const hasBadge = (source: BadgeSource) => S?.moreBadges?.[source] === true
const anyBadge = () => SOURCES.some(hasBadge)

/** Shows the red dots that say where something new waits: on the More entry of the navigation, and on its rows. */
export function syncBadges(): boolean {
  navDot('more', anyBadge())
  for (const row of $$('#scr-more [data-badge-source]')) {
    const dot = row.querySelector('.badge-dot')
    const wanted = hasBadge(row.dataset.badgeSource as BadgeSource)
    // Added only where missing, so repeated syncs don't pile up dots in a row.
    if (wanted && !dot)
      row.querySelector('.arr')?.before(h('span', { cls: 'dot badge-dot', 'data-badge-dot': '' }))
    if (!wanted) dot?.remove()
  }
  return anyBadge()
}

function setBadge(source: BadgeSource, value: boolean): boolean {
  if (!S || !SOURCES.includes(source)) return false
  const changes = hasBadge(source) !== value
  if (changes) {
    // S was checked above, so a map comes back here, even if the state had none.
    ensureBadges()![source] = value
    markDirty()
  }
  // Runs without a change too, so rows that were drawn anew get their dots back.
  syncBadges()
  if (changes) saveWithDeed()
  return changes
}

export const raiseBadge = (source: BadgeSource) => setBadge(source, true)
export const ackBadge = (source: BadgeSource) => setBadge(source, false)

export const published = {
  MoreBadges: {
    sources: SOURCES,
    blank: blankBadges,
    ensure: ensureBadges,
    has: hasBadge,
    any: anyBadge,
    raise: raiseBadge,
    ack: ackBadge,
    sync: syncBadges,
  },
}

export function install(): void {
  // The repair ignores the value it finds, because ensureBadges reads and rewrites the field on
  // the state itself.
  addFields({
    moreBadges: { fresh: blankBadges, repair: (_found, state) => ensureBadges(state)!, shared: 37 },
  })
}

export function ready(): void {
  if ($('#nav')) syncBadges()
}
