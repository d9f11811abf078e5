import { $, $$, h } from '../core/dom'
import { isPlainMap, type PlainMap } from '../core/numbers'
import { addFields } from '../state/fields'
import { type BadgeSource, type GameState, S } from '../state/game-state'
import { markDirty, save } from '../state/save'
import { UI } from './ui'

const SOURCES: readonly BadgeSource[] = ['achievement', 'weekly', 'festival', 'album', 'milestone']

const blank = () => Object.fromEntries(SOURCES.map(source => [source, false])) as Record<BadgeSource, boolean>

/** Brings a state's badges into today's form; an older one kept them one level deeper. */
function ensure(state: GameState | null = S): Record<BadgeSource, boolean> | undefined {
  if (!state) return
  const old = (isPlainMap(state.moreBadges) ? state.moreBadges : {}) as PlainMap
  const unread: PlainMap = isPlainMap(old.unread) ? old.unread : {}
  const badges = blank()
  for (const source of SOURCES) badges[source] = old[source] === true || unread[source] === true
  state.moreBadges = badges
  return badges
}

const has = (source: BadgeSource) => S?.moreBadges?.[source] === true
const any = () => SOURCES.some(has)

/** Shows the dots: on the More entry of the navigation, and on its rows. */
function sync(): boolean {
  UI.navDot('more', any())
  for (const row of $$('#scr-more [data-badge-source]')) {
    const dot = row.querySelector('.badge-dot')
    const wanted = has(row.dataset.badgeSource as BadgeSource)
    if (wanted && !dot)
      row.querySelector('.arr')?.before(h('span', { cls: 'dot badge-dot', 'data-badge-dot': '' }))
    if (!wanted) dot?.remove()
  }
  return any()
}

function change(source: BadgeSource, value: boolean): boolean {
  if (!S || !SOURCES.includes(source)) return false
  const changes = has(source) !== value
  if (changes) {
    ensure()![source] = value
    markDirty()
  }
  sync()
  if (changes) save()
  return changes
}

/** Red dots that say where something new waits behind the More menu. */
export const MoreBadges = {
  sources: SOURCES,
  blank,
  ensure,
  has,
  any,
  raise: (source: BadgeSource) => change(source, true),
  ack: (source: BadgeSource) => change(source, false),
  sync,
}

export function install(): void {
  addFields({ moreBadges: { fresh: blank, repair: (_found, state) => ensure(state)!, shared: 37 } })
}

export function ready(): void {
  if ($('#nav')) sync()
}
