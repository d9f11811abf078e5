/*
 * Shows the server's state as a chip in the name pill, a row on the title, a row among the friends
 * and a banner on the home screen. Whenever status reports through statusChanged, draw creates
 * what is missing and updates the rest in place, so it may run again and again. A press on a light
 * or on the banner opens the sheet. Only two strings are kept here, for the notice put aside and
 * the one that has come back; the rest is read from status while drawing.
 */
import { ic } from '../../art/icons/interface'
import { sfx } from '../../audio/sound'
import { $, esc, h } from '../../core/dom'
import { type Pair, tx } from '../../core/texts'
import { screenShown } from '../../shell/screens'
import { scr } from '../../shell/ui'
import { newsLine } from '../news-line'
import { dayWord, filled, hm } from './clock'
import { status, statusChanged } from './server-status'
import { openSheet } from './sheet'
import { ANNOUNCED, VIEWS } from './texts'
import './status.css'

const TEXTS = {
  name: { de: 'Serverstatus: {s}', en: 'Server status: {s}' },
  row: { de: 'Server: {s}', en: 'Server: {s}' },
  left: {
    de: 'Noch {n} Min. · Partien vorher beenden, lokal spielst du immer weiter.',
    en: '{n} min left · finish matches first, you can always keep playing locally.',
  },
  soon: {
    de: 'Gleich · Partien jetzt beenden, lokal spielst du immer weiter.',
    en: 'Starting soon · finish matches now, you can always keep playing locally.',
  },
  runs: { de: 'Wartung läuft', en: 'Maintenance in progress' },
  runsUntil: {
    de: 'seit {a}, spätestens bis {b}. Freunde, Chat und Internetpartien sind kurz pausiert – lokal spielst du weiter.',
    en: 'since {a}, at the latest until {b}. Friends, chat and internet matches are briefly paused – you keep playing locally.',
  },
  runsSince: {
    de: 'seit {a}. Freunde, Chat und Internetpartien sind kurz pausiert – lokal spielst du weiter.',
    en: 'since {a}. Friends, chat and internet matches are briefly paused – you keep playing locally.',
  },
  over: { de: 'Wartung beendet', en: 'Maintenance finished' },
  works: { de: 'Alles läuft wieder.', en: 'Everything is running again.' },
  hide: { de: 'Hinweis ausblenden', en: 'Hide notice' },
} satisfies Record<string, Pair>

const MINUTE = 60_000

/** A colour alone says nothing to everybody. */
const SIGNS: Partial<Record<typeof status.view, string>> = {
  announced: '◷',
  ended: '✓',
  maintenance: '⚒',
  down: '!',
  offline: '⊘',
  unknown: '?',
  manual: '?',
}

const dot = '<i class="srv-dot" aria-hidden="true"></i>'

/**
 * Lights and banner lie inside other elements; if the event went on, click handlers further out
 * would run too.
 */
function explain(event: Event): void {
  event.stopPropagation()
  sfx('click')
  openSheet()
}

/** A button that shows the light and leads to the sheet. */
function light(attrs: Record<string, string>): HTMLElement {
  const element = h('button', { type: 'button', ...attrs }, `${dot}<span></span>`)
  element.onclick = explain
  return element
}

/** Answers the state in words. */
function write(element: HTMLElement, text: string): string {
  const { tone, title } = VIEWS[status.view]
  const label = element.querySelector('span')!
  if (label.textContent !== text) label.textContent = text
  element.dataset.tone = tone
  element.dataset.state = status.view
  return tx(title)
}

function drawChip(): void {
  const pill = $('#namechip')
  if (!pill) return
  const chip = $('#srvchip06') ?? light({ id: 'srvchip06' })
  const weather = $('#wxchip')
  // Without a weather chip both sides are null: the chip goes to the end of the pill and isn't
  // moved again at the next drawing.
  if (chip.parentElement !== pill || chip.nextElementSibling !== weather) pill.insertBefore(chip, weather)
  chip.title = write(chip, SIGNS[status.view] ?? '')
  // The visible sign is only a symbol or empty, so the state in words becomes the label for screen
  // readers.
  chip.setAttribute('aria-label', filled(TEXTS.name, { s: chip.title }))
}

function drawTitleRow(): void {
  const version = $('#title-version')
  if (!version) return
  let row = $('#srvtitle06')
  if (!row) {
    row = light({ id: 'srvtitle06', cls: 'welcome007-srv06' })
    version.after(row)
  }
  // Without a window this is the clock time of 0; filled uses it only where the short text
  // contains {t}.
  write(row, filled(VIEWS[status.view].short, { t: hm(status.doc?.window?.startsAt ?? 0) }))
}

function drawFriendsRow(): void {
  const heading = $('#scr-friends > .page > .h1')
  if (scr !== 'friends' || !heading) return
  let row = $('#srvfriends06')
  if (!row) {
    row = light({ id: 'srvfriends06' })
    heading.after(row)
  }
  const { title, about } = VIEWS[status.view]
  const plan = status.view === 'announced' ? `${announcement()}. ` : ''
  write(row, `${filled(TEXTS.row, { s: tx(title) })} · ${plan}${tx(about)}`)
}

/**
 * Needs a document with a window. The view is 'announced' only when both are there, so callers
 * check the view first.
 */
function announcement(): string {
  const { startsAt, endsAt } = status.doc!.window!
  const day = dayWord(startsAt, status.serverNow).toLowerCase()
  return filled(ANNOUNCED, { day, a: hm(startsAt), b: hm(endsAt) })
}

interface Notice {
  key: string
  icon: string
  head: string
  line: string
  /** It stays for as long as it is true. */
  stays?: boolean
}

/**
 * Each holds one key or nothing: putting a notice aside forgets the one before. Neither outlasts
 * the page.
 */
let hidden = ''
let reminded = ''

function announced(): Notice {
  const { id, startsAt } = status.doc!.window!
  // Rounded up, so 3 min 10 s read as 4. A redraw between two refreshes can come after the start
  // while the view is still 'announced'; the floor of 0 then picks the text without a number.
  const minutes = Math.max(0, Math.ceil((startsAt - status.serverNow) / MINUTE))
  const key = `a:${id}`
  // A notice put aside comes back once for the last five minutes. Hidden at 20 minutes, it shows
  // again at 4; reminded now holds its key, so if it is put aside again it stays away at 3.
  if (minutes <= 5 && hidden === key && reminded !== key) {
    hidden = ''
    reminded = key
  }
  const line = minutes ? filled(TEXTS.left, { n: minutes }) : tx(TEXTS.soon)
  return { key, icon: 'gear', head: announcement(), line }
}

function running(): Notice {
  const { doc, serverNow: now, maintSince } = status
  const since = maintSince || now
  const window = doc?.window
  // The window belongs to this maintenance from a minute before its start until ten minutes after
  // its end: 14:00 to 14:30 counts from 13:59 to 14:40. Otherwise the notice names no end.
  const isOurs = window && window.startsAt <= now + MINUTE && window.endsAt >= now - 10 * MINUTE
  // maintSince is when this page first saw the maintenance. If that was 14:10 and the window began
  // at 14:00, the earlier time is shown.
  const line = isOurs
    ? filled(TEXTS.runsUntil, { a: hm(Math.min(since, window.startsAt)), b: hm(window.endsAt) })
    : filled(TEXTS.runsSince, { a: hm(since) })
  // A notice that stays gets no close button, so hidden never becomes 'm' and one fixed key is
  // enough.
  return { key: 'm', icon: 'gear', head: tx(TEXTS.runs), line, stays: true }
}

function noticeNow(): Notice | null {
  const { view, doc } = status
  if (view === 'announced') return announced()
  if (view === 'maintenance') return running()
  if (view !== 'ended' || !doc?.last) return null
  // With the end time in the key, the end of a later maintenance shows even though an earlier one
  // was put aside.
  return { key: `e:${doc.last.endedAt}`, icon: 'party', head: tx(TEXTS.over), line: tx(TEXTS.works) }
}

/** What everybody should know is written under the top bar of the home screen. */
function drawBanner(): void {
  const notice = scr === 'home' ? noticeNow() : null
  const before = $('#srvbanner06')
  if (!notice || hidden === notice.key) {
    before?.remove()
    return
  }
  const { key, icon, head, line, stays } = notice
  const banner = before ?? h('div', { id: 'srvbanner06', role: 'status' })
  banner.onclick = explain
  const text = `${ic(icon)}<p><b>${esc(head)}</b> <span>${esc(line)}</span></p>`
  // The key counts along with the text: two finished repairs read the same, but the close button
  // holds the key it was made with and has to be made anew. If both are unchanged, markup and
  // button stay as they are.
  const drawn = key + text
  if (banner.dataset.drawn !== drawn) {
    banner.dataset.drawn = drawn
    banner.innerHTML = text
    if (!stays) {
      const close = h('button', { type: 'button', 'aria-label': tx(TEXTS.hide) }, '×')
      close.onclick = event => {
        // Otherwise the press would go on to the banner and open the sheet.
        event.stopPropagation()
        hidden = key
        // This leads through statusChanged back to drawBanner, which now finds the key hidden and
        // removes the banner.
        status.refresh()
      }
      banner.append(close)
    }
  }
  banner.dataset.state = status.view
  if (!before) newsLine().prepend(banner)
}

function draw(): void {
  drawChip()
  drawTitleRow()
  drawFriendsRow()
  drawBanner()
}

export function install(): void {
  statusChanged.on(draw)
  screenShown.on(() => {
    if (status.started) draw()
  })
}

export function ready(): void {
  const redraw = () => status.started && draw()
  // Only direct children are watched. The row that drawFriendsRow inserts lies one level deeper,
  // in .page, so drawing it doesn't set off this observer again.
  const friends = $('#scr-friends')
  // The friends screen is drawn anew whenever friends come and go
  if (friends) new MutationObserver(redraw).observe(friends, { childList: true })
  const language = { attributes: true, attributeFilter: ['lang'] }
  new MutationObserver(redraw).observe(document.documentElement, language)
  // The title comes back when a profile is left
  new MutationObserver(redraw).observe(document.body, { childList: true })
}
