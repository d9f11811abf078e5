/*
 * Writes the result of a run to disk: images into public, one JSON catalogue per family, and a
 * manifest of digests over both. All writing happens under a lock file, because several builds
 * share these folders. Images go first, then the rows that name them; only when the catalogues are
 * up to date are images that no row names deleted and the manifest computed from what is left.
 * Files whose content is unchanged are not written again.
 */
import { createHash } from 'node:crypto'
import {
  closeSync,
  mkdirSync,
  openSync,
  readdirSync,
  readFileSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs'
import { join, resolve } from 'node:path'
import type { Delivered } from '../../src/art/painted/catalogue'
import type { ImageFile } from './raster'

const ROOT = resolve(import.meta.dirname, '../..')
const CATALOGUE = join(ROOT, 'src/art/painted/delivered')
const FILES = join(ROOT, 'public')
const MANIFEST = join(FILES, 'art_delivery.json')
const LOCK = join(ROOT, '.cache/art.lock')

export type FamilyRecord = Record<string, Delivered>

const sha256 = (bytes: string | Buffer) => createHash('sha256').update(bytes).digest('hex')

const sorted = <T>(record: Record<string, T>) => Object.entries(record).sort(([a], [b]) => (a < b ? -1 : 1))

export function readDelivered(family: string): FamilyRecord {
  try {
    return JSON.parse(readFileSync(join(CATALOGUE, `${family}.json`), 'utf8'))
  } catch (error) {
    // A family without a catalogue has delivered nothing yet. Other errors, broken JSON among
    // them, must go through: an empty record here would make deliver drop the family's stored
    // rows.
    if ((error as NodeJS.ErrnoException).code === 'ENOENT') return {}
    throw error
  }
}

/** Writes only what differs, so that a second run changes nothing. */
function keep(path: string, content: string | Buffer): void {
  try {
    if (readFileSync(path).equals(Buffer.from(content))) return
  } catch {
    // Not there yet
  }
  writeFileSync(path, content)
}

const STALE = 20_000

/** Several builds may run at once; only one of them writes. */
async function alone(work: () => void): Promise<void> {
  mkdirSync(join(ROOT, '.cache'), { recursive: true })
  for (;;) {
    try {
      // The wx flag creates the file or fails with EEXIST in one step, so two builds can't both
      // create the lock.
      closeSync(openSync(LOCK, 'wx'))
      break
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code !== 'EEXIST') throw error
      const since = statSync(LOCK, { throwIfNoEntry: false })?.mtimeMs ?? 0
      if (since && Date.now() - since > STALE) rmSync(LOCK, { force: true })
      else await new Promise(done => setTimeout(done, 50))
    }
  }
  try {
    // Must be synchronous: the promise of an async function would not be awaited, and the lock
    // would go while it still writes.
    work()
  } finally {
    rmSync(LOCK, { force: true })
  }
}

/** What one run found out about a family. */
export interface News {
  family: string
  rendered: FamilyRecord
  files: readonly ImageFile[]
  /** Delivered pictures that the family no longer has. */
  gone: readonly string[]
}

/** Stores new pictures with their rows, clears away what nobody names any more, and writes the manifest. */
export const deliver = (news: readonly News[], families: readonly string[]) =>
  alone(() => {
    mkdirSync(CATALOGUE, { recursive: true })
    for (const { family, rendered, files, gone } of news) {
      for (const { name, bytes } of files) keep(join(FILES, name), bytes)
      // Read again under the lock, so rows that another build stored since this run began are
      // kept; for the same id the new row wins.
      const all = { ...readDelivered(family), ...rendered }
      const lines = sorted(all)
        .filter(([id]) => !gone.includes(id))
        .map(([id, entry]) => `${JSON.stringify(id)}:${JSON.stringify(entry)}`)
      keep(join(CATALOGUE, `${family}.json`), `{\n${lines.join(',\n')}\n}\n`)
    }

    // The build passes the name of every source file, also of one that failed to load, so that
    // family's catalogue survives.
    for (const name of readdirSync(CATALOGUE))
      if (!families.includes(name.replace('.json', ''))) rmSync(join(CATALOGUE, name))
    const catalogue = readdirSync(CATALOGUE).sort()
    const rows = catalogue.flatMap(name =>
      Object.values(readDelivered(name.replace('.json', ''))).flatMap(entry => entry.rows),
    )
    // Gathered from all catalogues, not just this run's news; otherwise images of untouched
    // families would be deleted below.
    const named = new Set(
      rows.flatMap(row => [
        row.file,
        ...(row.snowFile ? [row.snowFile] : []),
        ...row.layers.map(layer => layer.file),
      ]),
    )
    for (const name of readdirSync(FILES))
      if (/^art_[0-9a-f]{24}\./.test(name) && !named.has(name)) rmSync(join(FILES, name))

    const digests = Object.fromEntries([
      ...[...named].sort().map(name => [name, sha256(readFileSync(join(FILES, name)))]),
      ...catalogue.map(name => [name, sha256(readFileSync(join(CATALOGUE, name)))]),
    ])
    const manifest = {
      schema: 1,
      contractSha256: sha256(readFileSync(join(ROOT, 'src/art/painted/catalogue.ts'))),
      selectionSha256: sha256(
        rows
          .map(row => row.id)
          .sort()
          .join('\n'),
      ),
      motifs: rows.reduce((sum, row) => sum + (row.atlas?.cells.length ?? 1) + row.layers.length, 0),
      files: digests,
    }
    keep(MANIFEST, `${JSON.stringify(manifest, null, 1)}\n`)
  })
