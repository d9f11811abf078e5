import { spawnSync } from 'node:child_process'
import { accessSync, constants } from 'node:fs'
import { delimiter, join } from 'node:path'

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome']

function runs(file) {
  try {
    accessSync(file, constants.X_OK)
    return true
  } catch {
    return false
  }
}

/** The browser named in CHROMIUM, else the first one on PATH, else nothing. */
export function findBrowser() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM
  for (const folder of (process.env.PATH ?? '').split(delimiter)) {
    const found = NAMES.map(name => join(folder, name)).find(runs)
    if (found) return found
  }
}

const run = (command, args) => spawnSync(command, args, { stdio: 'inherit' }).status === 0

/** Finds a browser for the tests, or installs one: Debian's package for root, the test tool's own otherwise. */
export async function needBrowser() {
  let found = findBrowser()
  if (found) return found
  console.log('No Chromium found: installing one for the tests.')
  if (process.getuid?.() === 0 && run('apt-get', ['update', '-qq'])) {
    run('apt-get', ['install', '-y', '-qq', 'chromium'])
    found = findBrowser()
  }
  if (found) return found
  run('npx', ['playwright', 'install', 'chromium'])
  const { chromium } = await import('playwright')
  return chromium.executablePath()
}
