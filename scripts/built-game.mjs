import { build } from 'vite'
import game from '../vite.config.ts'

const TYPES = { css: 'text/css', html: 'text/html', js: 'text/javascript' }

/** The pet outside the game, inside the phone. */
const OUTSIDE = ['phone-lock.html', 'phone-overlay.html']

/** One set of built pages. The phone's is built apart: in a shared bundle its objects would come after the game. */
const built = async input => {
  const { output } = await build({
    ...game,
    configFile: false,
    logLevel: 'warn',
    // A test run has a mode of its own, which is none of the game's business
    define: { 'import.meta.env.DEV': 'false', 'import.meta.env.PROD': 'true' },
    build: { ...game.build, write: false, rollupOptions: { input } },
  })
  return output
}

/**
 * Serves the game to page tests as players get it. It is built from the sources at the start of each run and lies
 * nowhere on the disk, so no test can meet an old one.
 */
export function builtGame() {
  const files = new Map()
  const make = async () => {
    const sets = await Promise.all([
      built(game.build.rollupOptions.input),
      built('phone.html'),
      built(OUTSIDE),
    ])
    for (const file of sets.flat()) files.set(`/${file.fileName}`, file)
  }
  return {
    name: 'built-game',
    async configureVitest({ vitest }) {
      await make()
      vitest.onTestsRerun(make)
    },
    configureServer(server) {
      server.middlewares.use((request, response, next) => {
        const file = files.get(request.url.split('?')[0])
        if (!file) return next()
        const type = TYPES[file.fileName.split('.').pop()] ?? 'application/octet-stream'
        response.setHeader('Content-Type', type)
        response.end(file.code ?? file.source)
      })
    },
  }
}
