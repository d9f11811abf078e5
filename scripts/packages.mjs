import { spawnSync } from 'node:child_process'
import { copyFileSync, existsSync, readFileSync } from 'node:fs'

const LOCK = 'package-lock.json'
const INSTALLED = 'node_modules/.installed-lock'

/** Installs the packages when they are missing or older than the lock file. */
export function needPackages() {
  if (existsSync(INSTALLED) && readFileSync(INSTALLED, 'utf8') === readFileSync(LOCK, 'utf8')) return
  console.log('Installing packages …')
  run('npm', ['ci', '--no-audit', '--no-fund'])
  copyFileSync(LOCK, INSTALLED)
}

/** Runs a command in the foreground and ends this one where it fails. */
export function run(command, args, env = {}) {
  const { status } = spawnSync(command, args, { stdio: 'inherit', env: { ...process.env, ...env } })
  if (status !== 0) process.exit(status ?? 1)
}
