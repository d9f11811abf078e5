import { readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { resolve } from 'node:path'
import { build } from 'vite'
import { careManifests, careRuleVersion, sha256 } from './care-rules.mjs'

const root = resolve(import.meta.dirname, '..')

/** The rules that phones and server share: both sides of a match have to run the same ones. */
const RULES = ['src/games/combat/online-rules.ts', 'src/games/rooms/room-rules.ts']

/** The rules by which two phones play, and what they tell each other of it. */
const LIVE = [
  ...['session', 'adapters'].map(name => `src/multi/live/${name}.ts`),
  ...readdirSync(resolve(root, 'src/games/duo'))
    .filter(name => name.endsWith('-rules.ts'))
    .map(name => `src/games/duo/${name}`),
]

/** How things look and what they are worth may differ between two phones. */
const isRule = id => /\/src\/(core|multi\/live|games\/(combat|rooms|cards|duo|solo|memory))/.test(id)

/** Which species there are: a phone refuses a board that shows one it doesn't know. */
const species = readFileSync(resolve(root, 'src/art/species.ts'), 'utf8').match(/^ {2}\w+(?=: \{$)/gm)

/** What phones and server speak with each other. */
const PROTOCOLS = {
  replayProtocol: 1,
  arenaVariants: ['raw', 'equal-lower-level'],
  handsetSave: { protocol: 1 },
  handsetRelay: { protocol: 1 },
  local04: { protocol: 'local-save-04-v1' },
}

/** Names all these rules: the same as long as they do the same, however they are laid out and commented. */
async function ruleVersion() {
  const sets = await build({
    root,
    configFile: false,
    logLevel: 'error',
    publicDir: false,
    build: {
      write: false,
      minify: true,
      rolldownOptions: { external: (id, _from, isResolved) => isResolved && !isRule(id) },
      lib: { entry: [...RULES, ...LIVE].map(file => resolve(root, file)), formats: ['es'] },
    },
  })
  const code = sets.flatMap(({ output }) => output.map(chunk => chunk.code ?? ''))
  return sha256([...code.sort(), ...species].join('\n'))
}

const hashesIn = folder =>
  Object.fromEntries(
    readdirSync(folder, { withFileTypes: true })
      .filter(entry => entry.isFile())
      .map(({ name }) => [name, sha256(readFileSync(resolve(folder, name)))]),
  )

/** What whoever sets up the server needs, to run the same rules as this very game. */
function binding(ruleVersion, folder) {
  const hashOf = file => sha256(readFileSync(resolve(root, file)))
  const [arena, roomGames] = RULES.map(hashOf)
  const files = { arena, roomGames, cards: hashOf('src/games/cards/room.ts') }
  const shipped = { ...hashesIn(folder), ...hashesIn(resolve(folder, 'assets')) }
  return {
    schema: 2,
    ruleVersion,
    clientExecution: 'handset-relay-v1',
    sourceFiles: { arena, roomGames, main: shipped['index.html'] },
    serverRuleFiles: files,
    ruleBinding: {
      files,
      ...PROTOCOLS,
      originalGameBinding: { originalBundleRuleVersion: careRuleVersion() },
    },
    handsetSources: shipped,
  }
}

/** Puts the versions of the rules into the game, and files about them beside it for whoever runs them elsewhere. */
export async function sharedRules() {
  const version = await ruleVersion()
  const inJson = value => JSON.stringify(value)
  return {
    name: 'shared-rules',
    config: () => ({
      define: { __RULE_VERSION__: inJson(version), __CARE_RULE_VERSION__: inJson(careRuleVersion()) },
    }),
    generateBundle() {
      for (const [fileName, manifest] of Object.entries(careManifests()))
        this.emitFile({ type: 'asset', fileName, source: inJson(manifest) })
    },
    // Only now all files are there
    writeBundle({ dir }) {
      writeFileSync(resolve(dir, 'online-binding.json'), inJson(binding(version, dir)))
    },
  }
}
