import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'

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

/** Installs the packages when they are missing or others than the lock file names. */
export function needPackages() {
  if (isInstalled()) return
  console.log('Installing packages …')
  run('npm', ['ci', '--no-audit', '--no-fund'])
}

/** Runs a command in the foreground and ends this one where it fails. */
export function run(command, args, env = {}) {
  const { status } = spawnSync(command, args, { stdio: 'inherit', env: { ...process.env, ...env } })
  if (status !== 0) process.exit(status ?? 1)
}
