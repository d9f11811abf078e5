import { spawn } from 'node:child_process'
import { chromium } from 'playwright'
import { benchDrawing } from './bench-drawing.mjs'
import { benchGames } from './bench-games.mjs'
import { benchOutside } from './bench-outside.mjs'
import { benchPhone } from './bench-phone.mjs'
import { findBrowser } from './browser.mjs'
import { fileOf, needPackages, run } from './packages.mjs'

// Drives the built game as on a phone four times slower than this machine, and prints what it costs.
// `npm run bench -- 10` plays for ten minutes before it looks at the memory; one minute otherwise.
// `npm run bench -- games` looks at the games of the hall alone, `npm run bench -- games fruit c4` at these two, and
// `npm run bench -- drawing` at what drawing the home screen costs, `npm run bench -- outside` at the lock screen,
// `npm run bench -- phone` at how long the phone app holds the game to store what one does.

const SLOWER = 4
// Another working copy may be measured at the same time
const PORT = 4200 + (process.pid % 700)
const [FIRST, ...NAMED] = process.argv.slice(2)
const MINUTES = Number(FIRST) || 1

needPackages()
run('vite', ['build', '--logLevel', 'warn'])
const preview = [fileOf('vite'), 'preview', '--port', PORT, '--strictPort']
const server = spawn(process.execPath, preview, { stdio: 'ignore' })
const address = `http://localhost:${PORT}/?debug=1`
for (let i = 0; i < 100 && !(await fetch(address).catch(() => null))?.ok; i++)
  await new Promise(resolve => setTimeout(resolve, 50))

const browser = await chromium.launch({ executablePath: findBrowser() })
const context = await browser.newContext({
  viewport: { width: 412, height: 915 },
  deviceScaleFactor: 2,
  hasTouch: true,
})
const page = await context.newPage()
page.setDefaultTimeout(20_000)
const devtools = await context.newCDPSession(page)
// Time that the processor has worked for the page, whatever else the machine does
await devtools.send('Performance.enable', { timeDomain: 'threadTicks' })

const metrics = async () => {
  const { metrics: list } = await devtools.send('Performance.getMetrics')
  return Object.fromEntries(list.map(({ name, value }) => [name, value]))
}
const lines = []
const say = (what, value, unit, goal) => lines.push({ what, value: `${value.toFixed(1)} ${unit}`, goal })

/** Answers as somebody who has read the question: at first a dialog takes no tap. */
async function answer(page, dialog = '#dlg') {
  const button = `${dialog} .dlg-btns button:last-child`
  await page.waitForSelector(button)
  await page.waitForTimeout(700)
  await page.click(button)
}

async function begin(page, address) {
  await page.goto(address)
  await page.click('#title-start')
  await page.click('[data-profile-slot="0"]')
  await page.fill('#profile007-name', 'Bench')
  await page.click('#profile007-save')
  await page.click('[data-md=standard]')
  await answer(page)
  await page.click('[data-starter=mopsi]')
  await answer(page)
  await page.waitForTimeout(300)
  await page.evaluate(() => PETDBG.warp(22))
  await answer(page, '#dlg:has(.hatch-card)')
  await page.waitForSelector('#hm-rig')
}

/** What a picture costs when nothing is on the page; the game's own work begins above it. */
let empty = 0

/** How many pictures the page draws while it lives by itself, and what each costs of what the browser counts. */
async function living(seconds) {
  await page.waitForTimeout(500)
  const before = await metrics()
  const count = await page.evaluate(
    ms =>
      new Promise(resolve => {
        let drawn = 0
        const until = performance.now() + ms
        const next = now => {
          if (now > until) return resolve(drawn)
          drawn++
          requestAnimationFrame(next)
        }
        requestAnimationFrame(next)
      }),
    seconds * 1000,
  )
  const after = await metrics()
  return { count, spent: key => ((after[key] - before[key]) * 1000) / count }
}

/** What one picture costs on average: script, style, layout and paint. */
async function frames(name, seconds = 6) {
  const { count, spent } = await living(seconds)
  if (!name) {
    empty = spent('TaskDuration')
    return
  }
  say(`a frame with ${name}: the game's own work`, spent('TaskDuration') - empty, 'ms', '< 4')
  say('  of it script', spent('ScriptDuration'), 'ms', '')
  say('  of it style and layout', spent('RecalcStyleDuration') + spent('LayoutDuration'), 'ms', '')
  say('  pictures a second', count / seconds, '', '60')
}

/**
 * What each weather adds to a picture of a sunny day. Counted is only the processor's own time, so that a busy machine
 * hardly matters; the quietest of several looks is the truest.
 */
async function weathers(rounds = 5) {
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  const least = {}
  // Who is cared for stays where it is: a walk costs more than most weathers
  await page.evaluate(() => document.querySelector('#dock').classList.add('show'))
  for (let i = 0; i < rounds; i++)
    for (const kind of ['sun', 'cloud', 'rain', 'storm', 'snow', 'fog', 'wind', 'heat']) {
      await page.evaluate(kind => {
        PETDBG.weather(kind)
        SCN.cancel()
        SCN.nextAt = Number.POSITIVE_INFINITY
      }, kind)
      const cost = (await living(1)).spent('TaskDuration') * SLOWER
      least[kind] = Math.min(least[kind] ?? cost, cost)
    }
  for (const kind in least)
    if (kind !== 'sun') say(`${kind} in a frame`, least[kind] - least.sun, 'ms', '< 1.5')
  await page.evaluate(() => {
    PETDBG.weather('sun')
    SCN.nextAt = 0
    document.querySelector('#dock').classList.remove('show')
  })
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER })
}

/** The fullest fight: two pets against a boss, one blow after another, and nobody ever falls. */
async function fight(seconds = 10) {
  await page.evaluate(() => {
    S.pets[0].ene = 100
    UI.closeDlg()
    UI.show('games')
    Games.open('arena')
    Games.start()
  })
  await page.click('[data-arena=boss]')
  await page.waitForSelector('.fight-move')
  const striking = await page.evaluateHandle(() =>
    setInterval(() => {
      const { A, B } = Games.cur.data
      for (const fighter of [A, B]) fighter.hp = fighter.max
      document.querySelector('#ar-moves:not([inert]) .fight-move:not(:disabled)')?.click()
    }, 100),
  )
  await frames('a fight against a boss', seconds)
  await page.evaluate(timer => clearInterval(timer), striking)
  await page.evaluate(() => Games.close())
}

/** The same in the depths, with the rules of the weekly boss. */
async function depthFight(seconds = 10) {
  await page.evaluate(() => {
    S.pets[0].ene = 100
    TIEFEN.open()
    TIEFEN.newRun('scheune', true)
  })
  await page.click('[data-act=enter]')
  const striking = await page.evaluateHandle(() =>
    setInterval(() => {
      const { run } = TIEFEN
      for (const fighter of [run.me, run.foe]) fighter.hp = fighter.max
      run.rd = 0
      document.querySelector('#tiefen [data-move]:not(:disabled)')?.click()
    }, 100),
  )
  await frames('a fight in the depths', seconds)
  await page.evaluate(timer => clearInterval(timer), striking)
  await page.evaluate(() => TIEFEN.close())
}

async function games() {
  await page.waitForFunction(() => window.GAMEIMPL)
  await benchGames({ page, devtools, metrics, slower: SLOWER }, NAMED)
}

/** From a cold start to the title, and from there home. */
async function toHome(where = 'in a browser') {
  await page.evaluate(() => ZibboProfiles007.openPicker())
  const since = () => page.evaluate(() => performance.now())
  await page.reload({ waitUntil: 'commit' })
  await page.waitForSelector('#title-start')
  say(`${where}, from the start to the title`, await since(), 'ms', '< 1000')
  await page.click('#title-start')
  await page.click('[data-profile-slot="0"]', { noWaitAfter: true })
  await page.waitForFunction(() => document.querySelector('#hm-rig'))
  say(`${where}, from a tap on the profile to the living home`, await since(), 'ms', '< 1000')
}

const throttle = on => devtools.send('Emulation.setCPUThrottlingRate', { rate: on ? SLOWER : 1 })

const onPhone = () => benchPhone({ page, port: PORT + 1, begin, toHome, throttle, say })

async function everything() {
  await toHome()
  await frames('one pet')
  await page.evaluate(() => PETDBG.world('meadow'))
  await frames('all buildings')
  await weathers()
  await games()
  await fight()
  await depthFight()

  // What the sound takes of a frame: the same seconds of script with it and without
  const script = async seconds => {
    const before = (await metrics()).ScriptDuration
    for (let i = 0; i < 2 * seconds; i++) {
      await page.evaluate(() => AU.sfx('sparkle'))
      await page.waitForTimeout(500)
    }
    return (((await metrics()).ScriptDuration - before) * 1000) / (60 * seconds)
  }
  const loud = await script(15)
  await page.evaluate(() => {
    S.sound.on = false
    AU.stopMusic()
    AU.stopWorldAmbience004()
  })
  say('the sound in a frame', loud - (await script(15)), 'ms', '< 0.5')

  const times = (work, count) =>
    page.evaluate(`{
      const work = ${work}
      const began = performance.now()
      for (let i = 0; i < ${count}; i++) work()
      ;(performance.now() - began) / ${count}
    }`)
  say('one second of life', await times(() => PETDBG.tick(), 50), 'ms', '< 4')
  say('a save', await times(() => save(), 20), 'ms', '< 8')
  say('the picture of a place', await times(() => bgSVG('meadow', true), 10), 'ms', '< 60')
  await page.evaluate(() => {
    const entry = { k: 'meal', n: 'Möhre und Apfelkuchen am Abend', d: [1, 2, 3] }
    S.diary = Array.from({ length: 27_000 }, (_, t) => ({ t, ...entry }))
  })
  say('a save of two megabytes', await times(() => save(), 5), 'ms', '< 240')
  await page.evaluate(() => {
    S.diary = []
  })
  say('a month away', await times(() => PETDBG.warp(30 * 24 * 60), 1), 'ms', '< 80')

  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  const heap = async () => {
    await devtools.send('HeapProfiler.collectGarbage')
    return (await metrics()).JSHeapUsedSize / 2 ** 20
  }
  const audioNodes = async () => {
    await page.waitForTimeout(500)
    await heap()
    return (await metrics()).AudioHandlers
  }
  const silent = await audioNodes()
  // As many notes as an hour of music has, in half a minute
  await page.evaluate(async () => {
    for (let played = 0; played < 25_000; await new Promise(resolve => setTimeout(resolve, 50))) {
      for (const bus of ZibboAudio004.busNames) {
        while (
          AU.graph004.note(bus, `${played}`, { d: 0.01, v: 0.001, pan: 0, am: {}, noise: played % 8 === 0 })
        )
          played++
      }
    }
  })
  say('audio nodes left by an hour of notes', (await audioNodes()) - silent, '', '0')
  await page.evaluate(() => {
    S.sound.on = true
    AU.homeMusic()
  })
  const first = await heap()
  const areas = ['garten', 'innen', 'hof']
  const until = Date.now() + MINUTES * 60_000
  for (let i = 0; Date.now() < until; i++) {
    await page.evaluate(area => document.querySelector(`.w6chip[data-a=${area}]`)?.click(), areas[i % 3])
    await page.waitForTimeout(1500)
  }
  say('memory after the first minute of play', first, 'MB', '')
  say(`memory after ${MINUTES} more`, await heap(), 'MB', 'no growth')
}

async function onSlowPhone() {
  if (FIRST === 'phone') return onPhone()
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER })
  await frames('')
  if (FIRST !== 'games') await benchOutside({ browser, address, slower: SLOWER, empty, say })
  if (FIRST === 'outside') return
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  await begin(page, address)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER })
  if (FIRST === 'games') return games()
  await everything()
  await onPhone()
}

try {
  if (!['games', 'outside', 'phone'].includes(FIRST)) await benchDrawing(address, begin)
  if (FIRST !== 'drawing') await onSlowPhone()
} finally {
  await browser.close()
  server.kill()
}
if (lines.length) console.table(lines)
