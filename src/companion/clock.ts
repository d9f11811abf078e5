/*
 * Keeps the time, the date, the button labels and the battery level on the page up to date.
 * startClock shows the time at once, then every five seconds and whenever the page's visibility
 * changes, while the battery follows events of its own. The page must already hold the elements by
 * their ids, as a missing one throws.
 */
import { $ } from '../core/dom'
import { LANG, type Pair, pair, tx } from '../core/texts'
import { two } from '../core/time'
import { lightSky } from './lock-sky'
import { readSave } from './shared-save'
import { battery } from './signs'

/**
 * In the order of getDay, which counts from Sunday as 0.
 */
const DAYS = {
  de: ['Sonntag', 'Montag', 'Dienstag', 'Mittwoch', 'Donnerstag', 'Freitag', 'Samstag'],
  en: ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'],
}
const MONTHS = {
  de: 'Jan Feb Mär Apr Mai Jun Jul Aug Sep Okt Nov Dez'.split(' '),
  en: 'Jan Feb Mar Apr May Jun Jul Aug Sep Oct Nov Dec'.split(' '),
}

const LABELS: Readonly<Record<string, Pair>> = {
  toclose: pair('Sperrbildschirm schließen', 'Close lock screen'),
  tounlock: pair('App öffnen', 'Open app'),
}

const put = (id: string, text: string) => {
  const element = $(`#${id}`)!
  if (element.textContent !== text) element.textContent = text
}

/** Time, date and the names of the buttons, in the language that the game has stored. */
function showTime(): void {
  // A hidden page skips its turns; visibilitychange catches up at once when it shows again.
  if (document.hidden) return
  readSave()
  const date = new Date()
  put('time', `${two(date.getHours())}:${two(date.getMinutes())}`)
  put('date', `${DAYS[LANG][date.getDay()]}, ${date.getDate()}. ${MONTHS[LANG][date.getMonth()]}`)
  for (const [id, label] of Object.entries(LABELS)) {
    const button = $(`#${id}`)!
    button.title = tx(label)
    button.ariaLabel = tx(label)
  }
  lightSky()
}

interface Battery extends EventTarget {
  level: number
}

/** Where the phone tells how full it is. */
async function watchBattery(): Promise<void> {
  const { getBattery } = navigator as { getBattery?: () => Promise<Battery> }
  // Called on navigator, since the method taken off it would lose its receiver; where there is
  // none, found is undefined.
  const found = await getBattery?.call(navigator)
  if (!found) return
  const show = () => {
    $('#battery')!.innerHTML = `${battery(found.level)}${Math.round(100 * found.level)}%`
  }
  found.addEventListener('levelchange', show)
  show()
}

export function startClock(): void {
  showTime()
  setInterval(showTime, 5000)
  document.addEventListener('visibilitychange', showTime)
  // Without it the line stays empty
  watchBattery().catch(() => {})
}
