/*
 * Holds the delivered pictures against the catalogue that describes them: names, digests, sizes,
 * margins and the ids that the worlds need. `install` fills the shared `PetArtData` first; `rows`
 * and `files` are then gathered from it once, and the tests compare them with the directories and
 * the manifest on disk. Nothing here changes the catalogue afterwards, so the tests don't depend
 * on their order.
 */
import { createHash } from 'node:crypto'
import { readdirSync, readFileSync } from 'node:fs'
import { describe, expect, test } from 'vitest'
import { install } from './all-pictures'
import { PetArtData, skylines } from './catalogue'
import { itemPictures } from './item-pictures'

// Has to run before `rows` is read below: that list is a snapshot, and from an empty catalogue the
// loops over it would check nothing.
install()

const ROOT = new URL('../../../', import.meta.url)
const read = (path: string) => readFileSync(new URL(path, ROOT))
const sha256 = (bytes: Buffer) => createHash('sha256').update(bytes).digest('hex')

const rows = Object.values(PetArtData.assets)
/**
 * A set, since cells of one sheet name the same file. A row without a snow picture repeats its own
 * file instead of adding undefined.
 */
const files = new Set(
  rows.flatMap(row => [row.file, row.snowFile ?? row.file, ...row.layers.map(layer => layer.file)]),
)
const manifest: { schema: number; files: Record<string, string> } = JSON.parse(
  read('public/art_delivery.json').toString(),
)

describe('the delivered pictures', () => {
  test('ship exactly the files that the catalogue names', () => {
    const shipped = readdirSync(new URL('public/', ROOT)).filter(name => /^art_[0-9a-f]{24}\./.test(name))
    expect(shipped.sort()).toEqual([...files].sort())
  })

  test('carry the digest of their content in name, row and manifest', () => {
    for (const file of files) {
      const digest = sha256(read(`public/${file}`))
      // The name carries the first 24 of the digest's 64 hex digits, the manifest all of them, so
      // changed content needs a new name as well as a new entry.
      expect(file).toBe(`art_${digest.slice(0, 24)}.webp`)
      expect(manifest.files[file], file).toBe(digest)
    }
    for (const row of rows) expect(row.file, row.id).toContain(row.sourceHash.slice(0, 24))
  })

  test('the manifest also vouches for the catalogue, and for nothing else', () => {
    const catalogue = readdirSync(new URL('src/art/painted/delivered/', ROOT))
    expect(Object.keys(manifest.files).sort()).toEqual([...files, ...catalogue].sort())
    for (const name of catalogue)
      expect(manifest.files[name], name).toBe(sha256(read(`src/art/painted/delivered/${name}`)))
  })

  test('keep their painted parts inside the image, 16 pixels from the edge', () => {
    for (const { id, width, height, paintRect, sourceRect, atlas } of rows) {
      // For a file 512 wide the painted part is 480. Cells of a sheet are left out, because their
      // width and height are those of the whole file.
      if (paintRect && !sourceRect) expect(paintRect, id).toEqual([16, 16, width - 32, height - 32])
      for (const cell of atlas?.cells ?? []) {
        const [x0, y0, x1, y1] = cell.paintedBounds
        expect(Math.min(x0, y0), cell.motifId).toBeGreaterThanOrEqual(16)
        // The right edge may stop anywhere up to 240, as the maximum then stays 240; the lower
        // edge is compared as it is and must be exactly 240.
        expect([Math.max(x1, 240), y1], cell.motifId).toEqual([240, 240])
      }
    }
  })

  test('stay light enough for a phone', () => {
    const sizes = [...files].map(file => read(`public/${file}`).length)
    expect(Math.max(...sizes)).toBeLessThan(250 * 1024)
    expect(sizes.reduce((a, b) => a + b, 0)).toBeLessThan(20 * 1024 * 1024)
  })
})

test('a backdrop with a sky has its skyline in 33 columns', () => {
  for (const line of Object.values(skylines)) expect(line).toHaveLength(33)
  // Column 16 is the middle one, counted from 0 to 32.
  expect(skylines['background-meadow'][16]).toBeGreaterThan(0.26)
})

test('an item gets another picture only where that picture exists', () => {
  // `addPictures` sets an alias only for a picture in the catalogue, so for a missing one the
  // lookup has to give undefined.
  for (const [item, picture] of Object.entries(itemPictures))
    expect(PetArtData.aliases[item]).toBe(Object.hasOwn(PetArtData.assets, picture) ? picture : undefined)
})

const WORLDS = ['meadow', 'lichtung', 'bucht', 'dorf', 'insel']
const FAR = WORLDS.slice(1)
const FURNITURE =
  'standardbett pillow window vorhang door-frame door-leaf laufmatte sofa pouf tisch regal erinnerung spielzeugkorb stehlampe garderobe teppich blanket-standard blanket-cozy blanket-festival blanket-bond blanket-senior blanket-login'

test.each([
  [
    'a place of each kind',
    WORLDS,
    'background garden-background interior-background world-hero garden-bed garden-signature',
  ],
  ['houses with all their furniture', WORLDS.map(world => `interior-${world}`), FURNITURE],
  [
    'all buildings',
    WORLDS.map(world => `building-${world}`),
    'haus shop kueche spiel brunnen werk beet lager',
  ],
  ['bigger stores', FAR.map(world => `building-${world}-lager`), '2 3 4'],
])('every world has %s', (_, stems, parts) => {
  // A bare world goes last, as in `garden-bed-meadow`; a longer stem such as `interior-meadow`
  // goes first, as in `interior-meadow-sofa`.
  const ids = stems.flatMap(stem =>
    parts.split(' ').map(part => (WORLDS.includes(stem) ? `${part}-${stem}` : `${stem}-${part}`)),
  )
  // Comparing the list of missing ids with an empty one makes a failure name them.
  expect(ids.filter(id => !Object.hasOwn(PetArtData.assets, id))).toEqual([])
})

test('the far worlds share one image each, in cells that stay where they are', () => {
  const { assets } = PetArtData
  for (const world of FAR) {
    const cells = ['haus', 'shop', 'kueche', 'spiel', 'brunnen', 'werk'].map(
      kind => assets[`building-${world}-${kind}`],
    )
    // Three cells to a row: `brunnen` has index 4, so it starts at 256 across and 256 down.
    expect(cells.map(cell => cell.sourceRect)).toEqual(
      cells.map((_, i) => [(i % 3) * 256, Math.floor(i / 3) * 256, 256, 256]),
    )
    const bed = assets[`garden-bed-${world}`]
    expect([bed.file, bed.sourceRect, bed.readyAnchor]).toEqual([
      cells[0].file,
      [512, 768, 256, 256],
      [128, 128],
    ])
  }
  expect(assets['building-lichtung-lager'].paintRect).toBeUndefined()
})

test('the same picture under two names is one file', () => {
  const { assets } = PetArtData
  expect(assets['background-cozy'].file).toBe(assets['interior-background-meadow'].file)
})
