/** So many looks of a second each; the quietest is the truest on a busy machine. */
const LOOKS = 5
const ROUNDS = 10
/** So many rounds come before, until the browser has got the game's code ready. */
const WARM_UP = 10

/** Opens a round as the hall does; friends' games with both sides on this phone. */
const open = id => {
  const { cat } = Games.defs[id]
  const mode = { vs: 'ai', koop: 'test-harness' }[cat] ?? 'solo'
  Object.assign(S.pets[0], { ene: 100, hp: 100 })
  UI.closeDlg()
  Games._nextMatchMode = mode
  Games.open(id)
  Games._nextMatchMode = ''
  Games.cur.matchMode = mode
}

/** Counts pictures while a finger touches this and that, as a child does that doesn't know the game yet. */
const play = async ms => {
  const run = Games.cur
  const canvas = document.querySelector('#gamecanvas')
  let touches = 0
  const touch = () => {
    if (Games.cur?.state !== 'play') return
    const buttons = document.querySelectorAll('#gamedom button:not(:disabled), #g-card button:last-child')
    const button = buttons[(touches++ * 7) % (buttons.length || 1)]
    if (button) {
      button.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true, isPrimary: true, pointerId: 1 }))
      button.click()
      return
    }
    const [x, y] = [canvas.clientWidth * (0.2 + 0.15 * (touches % 5)), canvas.clientHeight * 0.6]
    for (const [kind, at] of [
      ['down', x],
      ['move', x + 20],
      ['up', x + 40],
    ])
      run.impl.pointer?.(kind, at, y, run)
  }
  const finger = setInterval(touch, 450)
  const until = performance.now() + ms
  let drawn = 0
  while (performance.now() < until) {
    await new Promise(requestAnimationFrame)
    drawn++
  }
  clearInterval(finger)
  return drawn
}

/** Plays every game of the hall, or those that are named: how smooth it runs, and what ten rounds leave behind. */
export async function benchGames({ page, devtools, metrics, slower }, only = []) {
  const games = await page.evaluate(() =>
    Object.keys(GAMEIMPL).map(id => [id, Games.defs[id].orientation === 'landscape-only']),
  )
  const heap = async () => {
    await devtools.send('HeapProfiler.collectGarbage')
    return metrics()
  }
  const throttle = rate => devtools.send('Emulation.setCPUThrottlingRate', { rate })
  await page.evaluate(() => UI.show('games'))
  const rows = {}
  for (const [id, lies] of games) {
    if (only.length && !only.includes(id)) continue
    await page.setViewportSize(lies ? { width: 915, height: 412 } : { width: 412, height: 915 })
    await throttle(slower)
    await page.evaluate(open, id)
    await page.waitForTimeout(1500)
    await page.evaluate(() => Games.start())
    await page.evaluate(play, 600)
    for (let i = 0; i < LOOKS; i++) {
      const before = await metrics()
      const pictures = await page.evaluate(play, 1000)
      const after = await metrics()
      const each = (...keys) =>
        +(keys.reduce((sum, key) => sum + after[key] - before[key], 0) * (1000 / pictures)).toFixed(1)
      const look = {
        'pictures a second': pictures,
        'ms for each': each('TaskDuration'),
        script: each('ScriptDuration'),
        'style, layout': each('RecalcStyleDuration', 'LayoutDuration'),
      }
      // After the end there is little to draw
      if (rows[id] && (await page.evaluate(() => Games.cur?.state !== 'play'))) break
      if (!(look['ms for each'] > rows[id]?.['ms for each'])) rows[id] = look
    }
    await page.evaluate(() => Games.close())
    await throttle(1)
    const round = async () => {
      await page.evaluate(open, id)
      await page.evaluate(() => Games.start())
      await page.evaluate(play, 250)
      await page.evaluate(() => {
        Games.end(true)
        Games.close()
      })
    }
    // The sound remembers its last thousand notes; until they are full, that looks like a leak
    await page.evaluate(() => {
      S.sound.on = false
    })
    for (let i = 0; i < WARM_UP; i++) await round()
    const first = await heap()
    for (let i = 0; i < ROUNDS; i++) await round()
    await page.waitForTimeout(300)
    let last = await heap()
    // The browser itself holds drawings that it has read for some seconds more
    for (let i = 0; i < 10 && last.Nodes - first.Nodes > 100; i++) {
      await page.waitForTimeout(3000)
      last = await heap()
    }
    await page.evaluate(() => {
      S.sound.on = true
    })
    rows[id]['kB kept'] = Math.round((last.JSHeapUsedSize - first.JSHeapUsedSize) / 1024)
    rows[id]['elements kept'] = last.Nodes - first.Nodes
    rows[id]['listeners kept'] = last.JSEventListeners - first.JSEventListeners
  }
  await page.evaluate(() => UI.show('home'))
  await page.setViewportSize({ width: 412, height: 915 })
  await throttle(slower)
  console.log(
    `Each game at a processor ${slower} times slower (goal: 60), and what ${ROUNDS} rounds leave behind`,
  )
  console.table(rows)
}
