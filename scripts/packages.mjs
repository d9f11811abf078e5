import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { join } from 'node:path'

/** What npm has installed, as it notes it itself. */
const INSTALLED = 'node_modules/.package-lock.json'

const packagesOf = file => JSON.parse(readFileSync(file, 'utf8')).packages

/** Whether every package is there as the lock file names it; some are for other machines. */
function isInstalled() {
  if (!existsSync(INSTALLED)) return false
  const found = packagesOf(INSTALLED)
  const { '': _game, ...wanted } = packagesOf('package-lock.json')
  return Object.entries(wanted).every(([path, { integrity, optional }]) =>
    found[path] ? found[path].integrity === integrity : optional,
  )
}

/** The packages whose command has another name than they have. */
const PACKAGE_OF = { tsc: 'typescript', biome: '@biomejs/biome' }

/** The file behind a package's command. Node starts it on every system; Windows finds npx only through a shell. */
export function fileOf(command) {
  const folder = join('node_modules', PACKAGE_OF[command] ?? command)
  const { bin } = JSON.parse(readFileSync(join(folder, 'package.json'), 'utf8'))
  return join(folder, typeof bin === 'string' ? bin : bin[command])
}

/** Runs a package's command in the foreground and says whether it went well. */
export const goesWell = (command, args, env = {}) =>
  spawnSync(process.execPath, [fileOf(command), ...args], {
    stdio: 'inherit',
    env: { ...process.env, ...env },
  }).status === 0

/** Runs a package's command in the foreground and ends this one where it fails. */
export function run(command, args, env) {
  if (!goesWell(command, args, env)) process.exit(1)
}

/** The build's packages can't run on an older Node, and would not say so. */
function needNode() {
  const [major, minor] = process.versions.node.split('.').map(Number)
  if (major > 22 || (major === 22 && minor >= 12) || (major === 20 && minor >= 19)) return
  console.error(`Zibbo needs Node 22.12 or newer, or 20.19. This is ${process.versions.node}.`)
  process.exit(1)
}

/** Installs the packages when they are missing or others than the lock file names. */
export function needPackages() {
  needNode()
  if (isInstalled()) return
  console.log('Installing packages …')
  const { status } = spawnSync('npm ci --no-audit --no-fund', { stdio: 'inherit', shell: true })
  if (status !== 0) process.exit(1)
}
