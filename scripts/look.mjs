// Takes screenshots of a page of the running development server (npm run dev):
//   node scripts/look.mjs "gallery.html?part=eggs" eggs 412x915 1280x800
// writes shots/eggs-412x915.png and so on. A third kind of word, starting with "js:", runs in the page first.
import { mkdirSync } from 'node:fs'
import { chromium } from 'playwright'
import { findBrowser } from './browser.mjs'

const [path, name, ...words] = process.argv.slice(2)
const sizes = words.filter(word => /^\d+x\d+$/.test(word))
const steps = words.filter(word => word.startsWith('js:')).map(word => word.slice(3))
const whole = words.includes('full')

mkdirSync('shots', { recursive: true })
const browser = await chromium.launch({ executablePath: findBrowser() })
for (const size of sizes.length ? sizes : ['412x915']) {
  const [width, height] = size.split('x').map(Number)
  const page = await browser.newPage({ viewport: { width, height }, deviceScaleFactor: width < 1000 ? 2 : 1 })
  page.on('pageerror', error => console.log(`${size}: ${error.stack}`))
  page.on('console', message => message.type() === 'error' && console.log(`${size}: ${message.text()}`))
  await page.goto(new URL(path, process.env.SERVER ?? 'http://localhost:5173/').href, {
    waitUntil: 'networkidle',
  })
  for (const step of steps) await page.evaluate(step)
  if (steps.length) await page.waitForTimeout(500)
  const file = `shots/${name}-${size}.png`
  await page.screenshot({ path: file, fullPage: whole })
  console.log(file)
  await page.close()
}
await browser.close()
