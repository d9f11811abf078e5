import { spawnSync } from 'node:child_process'
import { accessSync, constants } from 'node:fs'
import { delimiter, join } from 'node:path'
import { goesWell } from './packages.mjs'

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

const apt = (...args) => spawnSync('apt-get', args, { stdio: 'inherit' }).status === 0

/** Finds a browser for the tests, or installs one: Debian's package for root, the test tool's own otherwise. */
export async function needBrowser() {
  let found = findBrowser()
  if (found) return found
  console.log('No Chromium found: installing one for the tests.')
  if (process.getuid?.() === 0 && apt('update', '-qq')) {
    apt('install', '-y', '-qq', 'chromium')
    found = findBrowser()
  }
  if (found) return found
  goesWell('playwright', ['install', 'chromium'])
  const { chromium } = await import('playwright')
  return chromium.executablePath()
}
