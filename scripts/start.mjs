/*
 * Rebuilds the site when a source is newer than dist/index.html, then runs the preview with the
 * arguments of the command line.
 */
import { statSync } from 'node:fs'
import { readdir } from 'node:fs/promises'
import { join } from 'node:path'
import { needPackages, run } from './packages.mjs'

const SOURCES = [
  'src',
  'public',
  'index.html',
  'lock.html',
  'overlay.html',
  'vite.config.ts',
  'package-lock.json',
]

async function newest(path) {
  const at = statSync(path)
  if (!at.isDirectory()) return at.mtimeMs
  const inside = await Promise.all((await readdir(path)).map(name => newest(join(path, name))))
  // The folder's own time counts too: deleting a file inside changes only that.
  return Math.max(at.mtimeMs, ...inside)
}

/**
 * statSync throws when the build or a source is missing; the catch answers false, which leads to a
 * build.
 */
async function buildIsFresh() {
  try {
    const built = statSync('dist/index.html').mtimeMs
    return (await Promise.all(SOURCES.map(newest))).every(time => time <= built)
  } catch {
    return false
  }
}

needPackages()
if (!(await buildIsFresh())) run('vite', ['build'])
run('vite', ['preview', ...process.argv.slice(2)])
