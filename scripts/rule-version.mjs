import { createHash } from 'node:crypto'
import { resolve } from 'node:path'
import { build } from 'vite'

/** The rules that phones and server share: both sides of a match have to run the same ones. */
const RULES = ['src/games/combat/online-rules.ts', 'src/games/duo/room-rules.ts']

/** Names the shared rules: the same as long as they do the same, however they are laid out and commented. */
async function ruleVersion() {
  const root = resolve(import.meta.dirname, '..')
  const sets = await build({
    root,
    configFile: false,
    logLevel: 'error',
    publicDir: false,
    build: {
      write: false,
      minify: true,
      lib: { entry: RULES.map(file => resolve(root, file)), formats: ['es'] },
    },
  })
  const code = sets.flatMap(({ output }) => output.map(chunk => chunk.code ?? ''))
  return createHash('sha256').update(code.sort().join('\n')).digest('hex')
}

/** Puts the version of the shared rules into the game, and into a file for whoever sets up the server. */
export async function sharedRules() {
  const version = await ruleVersion()
  return {
    name: 'shared-rules',
    config: () => ({ define: { __RULE_VERSION__: JSON.stringify(version) } }),
    generateBundle() {
      const source = `${JSON.stringify({ ruleVersion: version })}\n`
      this.emitFile({ type: 'asset', fileName: 'online-binding.json', source })
    },
  }
}
