import { chromium } from 'playwright'
import { findBrowser } from './browser.mjs'

const SECONDS = 6
/** The quietest of so many looks is the truest on a busy machine. */
const LOOKS = 3

/** What the home screen shows while it is looked at; each row begins with what the row before has left. */
const SCENES = [
  ['an empty page', () => document.body.classList.add('bench-empty')],
  [
    'the pet alone, standing',
    () => {
      document.body.classList.replace('bench-empty', 'bench-alone')
      // Who is cared for stays where it is
      document.querySelector('#dock').classList.add('show')
    },
  ],
  ['the pet alone, walking about', () => document.querySelector('#dock').classList.remove('show')],
  ['the home by day', () => document.body.classList.remove('bench-alone')],
  ['the home at night', () => PETDBG.time(23)],
  ['the home in the rain', () => PETDBG.weather('rain')],
]

const STYLE = `
  .bench-empty > *, .bench-alone > :not(#app), .bench-alone :is(#stage > :not(#petwrap), #stats, #corner, #areachips, #dock, #topbar, #nav) {
    display: none !important;
  }`

/**
 * What drawing costs: milliseconds that the whole browser works in a second, on a sharp screen and without a graphics
 * chip. Script is the least of it, so the page's own clock doesn't show it.
 */
export async function benchDrawing(address, begin) {
  // Only the browser's own switch makes it draw twice as fine
  const args = ['--force-device-scale-factor=2', '--window-size=500,915', '--hide-scrollbars']
  const browser = await chromium.launch({ executablePath: findBrowser(), args })
  const page = await (await browser.newContext({ viewport: null, locale: 'en-US' })).newPage()
  await begin(page, address)
  await page.addStyleTag({ content: STYLE })
  await page.evaluate(() => {
    PETDBG.time(12)
    PETDBG.weather('sun')
    Object.assign(S.pets[0], { stage: 'adult', ene: 100, sat: 90, joy: 90, cle: 90 })
    PETDBG.tick()
    UI.closeDlg()
  })
  const devtools = await browser.newBrowserCDPSession()
  const worked = async () => {
    const { processInfo } = await devtools.send('SystemInfo.getProcessInfo')
    return processInfo.reduce((sum, { cpuTime }) => sum + cpuTime * 1000, 0)
  }
  const rows = {}
  for (const [name, show] of SCENES) {
    await page.evaluate(show)
    await page.evaluate(() => {
      SCN.cancel()
      SCN.nextAt = Number.POSITIVE_INFINITY
    })
    await page.waitForTimeout(8000)
    let least = Number.POSITIVE_INFINITY
    for (let i = 0; i < LOOKS; i++) {
      const [before, began] = [await worked(), performance.now()]
      await page.waitForTimeout(SECONDS * 1000)
      least = Math.min(least, ((await worked()) - before) / ((performance.now() - began) / 1000))
    }
    rows[name] = { 'ms of work a second': Math.round(least) }
  }
  await browser.close()
  console.log('Drawing, on a screen twice as sharp and with no graphics chip (goal: the pet alone below 330)')
  console.table(rows)
}
