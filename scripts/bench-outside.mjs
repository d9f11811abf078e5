/*
 * Measures what the pet on the lock screen costs on a slowed, phone-sized page, and hands each
 * figure with its goal to say. It loads the page five times for script size and first picture,
 * then puts the last load through each scene, and at last makes it believe it is hidden. The
 * counters that watch plants in the page and the browser's own task time are read before and after
 * a wait, and the difference is the result.
 */
import { gzipSync } from 'node:zlib'

/** What the pet does on the lock screen while somebody looks, and what it may cost. */
const SCENES = [
  ['resting', 'idle'],
  ['strolling', 'walk'],
  ['asleep', 'sleep'],
  ['in the rain', 'rain'],
]

const SAVE = {
  v: 4,
  onboarded: true,
  extSeq: 1,
  lang: 'de',
  activeIdx: 0,
  buddyQuiet: false,
  coins: 100,
  inv: { apple: 3 },
  pets: [
    { id: 'a', species: 'mopsi', name: 'Lotta', stage: 'adult', sat: 80, joy: 80, cle: 80, ene: 80, hp: 100 },
  ],
}

/** Counts the pictures that a page asks for, and notes when its pet stands there. */
function watch(save) {
  // Runs inside the page before its own scripts, at each load, so every load starts from the same
  // save. It can't reach this module's variables; the save has to come in as an argument.
  localStorage.setItem('zibbo_save', JSON.stringify(save))
  window.pictures = 0
  const ask = window.requestAnimationFrame.bind(window)
  window.requestAnimationFrame = draw =>
    ask(time => {
      // Counts callbacks that run, so two requests in one frame count as two.
      window.pictures++
      draw(time)
    })
  // Looks once a frame through the unwrapped function, so its own looking isn't counted. Once the
  // rig exists it waits one frame more and notes the time since navigation began.
  const look = () => {
    if (document.querySelector('#bud-rig')) ask(() => (window.firstPicture ??= performance.now()))
    else ask(look)
  }
  ask(look)
}

/**
 * The pet outside the game, as on a phone so many times slower: how soon it is there, what a picture costs above an
 * empty page, how many it draws, and what it still does while nobody sees it.
 */
export async function benchOutside({ browser, address, slower, empty, say }) {
  const context = await browser.newContext({ viewport: { width: 412, height: 915 }, deviceScaleFactor: 2 })
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  // Task times then count the thread's processor time instead of time on the clock.
  await devtools.send('Performance.enable', { timeDomain: 'threadTicks' })
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: slower })
  const metrics = async () => {
    const { metrics: list } = await devtools.send('Performance.getMetrics')
    return Object.fromEntries(list.map(({ name, value }) => [name, value]))
  }
  await page.addInitScript(watch, SAVE)
  // A set, because the five loads ask for the same scripts again.
  const scripts = new Set()
  page.on('request', asked => asked.resourceType() === 'script' && scripts.add(asked.url()))

  const first = []
  for (let i = 0; i < 5; i++) {
    await page.goto(new URL('lock.html', address).href)
    first.push(await (await page.waitForFunction(() => window.firstPicture)).jsonValue())
  }
  let packed = 0
  for (const url of scripts) packed += gzipSync(await (await fetch(url)).text()).length
  say('the lock screen: script, packed', packed / 1000, 'kB', '< 150')
  say('  its first picture', Math.min(...first), 'ms', '< 400')

  const live = async seconds => {
    const drawn = () => page.evaluate(() => window.pictures)
    const [before, from] = [await metrics(), await drawn()]
    await page.waitForTimeout(seconds * 1000)
    const [after, to] = [await metrics(), await drawn()]
    // TaskDuration is in seconds; spent is milliseconds for the whole wait, not for one picture.
    return { pictures: to - from, spent: (after.TaskDuration - before.TaskDuration) * 1000 }
  }
  await page.waitForTimeout(4000)
  for (const [name, mode] of SCENES) {
    await page.evaluate(mode => {
      const state = JSON.parse(localStorage.zibbo_save)
      state.wx = { k: mode === 'rain' ? 'rain' : 'sun', until: Date.now() + 1e6, at: 0 }
      state.pets[0].sleeping = mode === 'sleep'
      state.pets[0].bedId = 'bed'
      localStorage.zibbo_save = JSON.stringify(state)
      // A browser sends no storage event to the window that made the change, so the page has to be
      // told by hand.
      dispatchEvent(new StorageEvent('storage', { key: 'zibbo_save' }))
      ENGINE.setMode(mode, 1e6)
    }, mode)
    await page.waitForTimeout(1500)
    const { pictures, spent } = await live(6)
    // With 900 ms spent on 150 pictures and 2 ms for an empty page, this says 6 - 2 = 4 ms.
    say(`  a picture of the pet ${name}`, spent / pictures - empty, 'ms', '< 3')
    say('    pictures a second', pictures / 6, '', mode === 'walk' ? '60' : '20 to 30')
  }
  const other = await context.newPage()
  await other.bringToFront()
  await page.evaluate(() => {
    // Shadows the browser's own value, so the page reads itself as hidden when the event arrives.
    Object.defineProperty(document, 'hidden', { value: true })
    document.dispatchEvent(new Event('visibilitychange'))
  })
  await page.waitForTimeout(500)
  const { pictures, spent } = await live(6)
  // Given per second, as there may be no pictures to divide by; the picture count covers all six
  // seconds.
  say('  what it does in a second while hidden', spent / 6, 'ms', `${pictures} pictures`)
  await context.close()
}
