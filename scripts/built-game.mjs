import { build } from 'vite'
import { phonePages, withApp } from './phone-pages.mjs'
import { sharedRules } from './rule-version.mjs'

const TYPES = { css: 'text/css', html: 'text/html', js: 'text/javascript' }

/** What `npm run build` writes. */
const game = () => build({ logLevel: 'warn', build: { write: false } })

/** The stand-ins for the phone app. They never ship: built together with the game, they would cut it otherwise. */
const apps = () =>
  build({
    configFile: false,
    logLevel: 'warn',
    plugins: [sharedRules()],
    build: {
      write: false,
      rolldownOptions: {
        input: ['host/phone.ts', 'host/companion.ts'],
        output: { entryFileNames: '[name].js' },
      },
    },
  })

/**
 * Serves the game as players get it, also on the phone. It is built from the sources at the start of each run and lies
 * nowhere on the disk, so no test can meet an old one.
 */
export function builtGame() {
  const files = new Map()
  const make = async () => {
    const sets = await Promise.all([game(), apps()])
    for (const file of sets.flatMap(({ output }) => output)) files.set(file.fileName, file)
    for (const { name, ships, app } of phonePages)
      files.set(name, { fileName: name, source: withApp(files.get(ships).source, `/${app}.js`) })
  }
  const serve = (request, response, next) => {
    const name = request.url.split('?')[0].slice(1)
    const file = files.get(name)
    if (!file && !name.startsWith('assets/')) return next()
    // What the game asks for and doesn't have is no page
    if (!file) response.statusCode = 404
    const type = TYPES[name.split('.').pop()] ?? 'application/octet-stream'
    response.setHeader('Content-Type', type)
    response.end(file?.code ?? file?.source)
  }
  return {
    name: 'built-game',
    async configureVitest({ vitest }) {
      await make()
      vitest.onTestsRerun(make)
    },
    configureServer: ({ middlewares }) => void middlewares.use(serve),
    async configurePreviewServer({ middlewares }) {
      await make()
      middlewares.use(serve)
    },
  }
}
