import { preview } from 'vite'
import { builtGame } from './built-game.mjs'

/** In letters; the largest save that there can be has two megabytes. */
const SAVES = [
  ['an ordinary save', 200_000, 50],
  ['the largest save', 1_950_000, 250],
]

/** What the player does again and again; on the phone each is stored before the next picture. */
const DEEDS = {
  'a coin': () => {
    S.coins++
    markDirty()
  },
  'a purchase': () => Zibbo003.atomic(`bench${Math.random()}`, state => void state.coins--),
  'a meal': () => {
    S.inv.apple = 9
    S.pets[0].sat = 30
    Actions.doFeed('apple')
  },
}

/** How long the page stands still for a deed: the middle one of several. */
const stillFor = (page, deed) =>
  page.evaluate(`(async () => {
    const times = []
    while (times.length < 9) {
      await new Promise(resolve => setTimeout(resolve, 50))
      const began = performance.now()
      ;(${deed})()
      // It is stored once the running step is over
      await new Promise(resolve => queueMicrotask(() => queueMicrotask(resolve)))
      times.push(performance.now() - began)
    }
    return times.sort((a, b) => a - b)[4]
  })()`)

/** The phone stores every deed at once: how long that holds the picture. */
export async function benchPhone({ page, port, begin, toHome, throttle, say }) {
  const server = await preview({
    configFile: false,
    plugins: [builtGame()],
    preview: { port, strictPort: true },
  })
  try {
    await throttle(false)
    // What a new app says first
    for (const last of ['#privacy-notice063 [data-words=go]', '#dlg:has(#patchnotes007-text) .btn.mint'])
      await page.addLocatorHandler(page.locator(last), button => button.click())
    await begin(page, `http://localhost:${port}/phone.html?debug=1`)
    await throttle(true)
    await toHome('on the phone')
    for (const [save, letters, goal] of SAVES) {
      await page.evaluate(letters => {
        const entry = { k: 'meal', n: 'Möhre und Apfelkuchen am Abend', d: [1, 2, 3] }
        const count = letters / JSON.stringify({ t: 12345, ...entry }).length
        S.diary = Array.from({ length: count }, (_, t) => ({ t, ...entry }))
      }, letters)
      for (const [name, deed] of Object.entries(DEEDS))
        say(`on the phone, ${name} in ${save}`, await stillFor(page, deed), 'ms', `< ${goal}`)
    }
  } finally {
    await server.close()
  }
}
