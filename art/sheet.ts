// npm run art:sheet -- NAME …   renders what changed, then shows the pictures as they are used: shots/art-NAME.png
import { mkdirSync, writeFileSync } from 'node:fs'
import { resolve } from 'node:path'
import { pathToFileURL } from 'node:url'
import { chromium } from 'playwright'
import { findBrowser } from '../scripts/browser.mjs'
import { goesWell } from '../scripts/packages.mjs'
import type { ArtAsset, Rect } from '../src/art/painted/catalogue'
import { petSVG } from '../src/art/pet/pet'
import { SPECIES_IDS } from '../src/art/species'
import { readDelivered } from './build/delivery'
import { familyNames, isMeant } from './build/families'
import { values } from './build/measure'
import { houses, worlds } from './kit'

/**
 * The first two entries are the Node binary and the script; the names follow.
 */
const words = process.argv.slice(2)
const ROOT = resolve(import.meta.dirname, '..')

if (!words.length) {
  console.error('Say which pictures: npm run art:sheet -- background-meadow deco-bank')
  process.exit(1)
}
// Has to come before the rows are read below, as they are meant to describe the pictures just
// rendered.
goesWell('tsx', ['art/build.ts', ...words])

/**
 * Flattens family, id and rows into one list. Family and id stay beside each row because isMeant
 * asks for them.
 */
const delivered = familyNames().flatMap(family =>
  Object.entries(readDelivered(family)).flatMap(([id, { rows }]) => rows.map(row => ({ family, id, row }))),
)
/**
 * Holds every delivered row, not just the wanted ones, so a phone can show houses and a hero
 * nobody named. If two rows share an id, the later one wins.
 */
const all = new Map(delivered.map(({ row }) => [row.id, row]))
const shown = delivered
  .filter(({ family, id, row }) => isMeant(family, id, [row.id], words))
  .map(({ row }) => row)

/**
 * The page is opened from disk, so pictures are linked by absolute file URLs.
 */
const url = (file: string) => pathToFileURL(resolve(ROOT, 'public', file)).href

/**
 * Picks the part of the file to show: the frame's readyRect, else paintRect, else sourceRect, else
 * the whole image. The test against undefined matters, because frame 0 is a real frame.
 */
const cellOf = (row: ArtAsset, frame?: number): Rect =>
  (frame !== undefined && row.atlas?.cells[frame]?.readyRect) ||
  row.paintRect ||
  row.sourceRect || [0, 0, row.width, row.height]

/** A part of an image file in a box of the scene or the page. */
function image(row: ArtAsset, [x, y, w, h]: Rect, fit = 'xMidYMax meet', file = row.file, frame?: number) {
  // The inner viewBox does the cropping: the image lies at its full size and only the cell shows
  // through. With another file, such as a layer, the size and cell still come from the row.
  const [sx, sy, sw, sh] = cellOf(row, frame)
  return `<svg x="${x}" y="${y}" width="${w}" height="${h}" viewBox="${sx} ${sy} ${sw} ${sh}" preserveAspectRatio="${fit}"><image href="${url(file)}" width="${row.width}" height="${row.height}"/></svg>`
}

type WorldName = keyof typeof worlds
/**
 * Looks for a world as a whole word between hyphens, so building-dorf-haus gives dorf. An id that
 * names no world counts as meadow.
 */
const worldOf = (id: string) =>
  (Object.keys(worlds) as WorldName[]).find(world => id.split('-').includes(world)) ?? 'meadow'

/**
 * Numbers the pets so that each SVG on the shared page has its own uid.
 */
let serial = 0
const pet = (species: number, x: number, foot: number, width: number) => {
  const svg = petSVG({ species: SPECIES_IDS[species], stage: 'adult', uid: `s${serial++}` })
  // Sets the drawing by its foot: at width 200 and foot 524 it starts at y = 328, is 215 high and
  // reaches 19 below the foot line.
  const place = `x="${x - width / 2}" y="${foot - (width * 196) / 200}" width="${width}" height="${(width * 215) / 200}"`
  return `<ellipse cx="${x}" cy="${foot}" rx="${width * 0.28}" ry="${width * 0.045}" fill="#1f2a3a" opacity=".3"/>${svg.replace('<svg ', `<svg ${place} overflow="visible" `)}`
}

/** The stepping stones as the game lays them. */
function stones([tx, ty]: readonly [number, number]) {
  return Array.from({ length: 15 }, (_, i) => {
    const t = i / 14
    // Runs from (200, 744) at the bottom to six below the door point. Halfway, at t = 0.5, x has
    // gone a quarter of its way but y about 57 percent, so the path first climbs and then bends.
    // The stones shrink from 17 to 10.5 in radius.
    const [x, y] = [200 + (tx - 200) * t * t, 744 - (744 - ty - 6) * t ** 0.82]
    const [rx, ry] = [17 - 6.5 * t, 7.6 - 2.9 * t]
    return `<ellipse cx="${x}" cy="${y + 2.4}" rx="${rx}" ry="${ry}" fill="#1A2A14" opacity=".2"/><ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="#b9b5a2"/><ellipse cx="${x}" cy="${y - 1.2}" rx="${rx * 0.86}" ry="${ry * 0.76}" fill="#d3cfbe" opacity=".85"/>`
  }).join('')
}

function building(world: WorldName, kind: string, x: number, y: number, scale: number) {
  // A world without this building borrows the one from the meadow; if that is missing too, the
  // empty string drops out of the scene.
  const row = all.get(`building-${world}-${kind}`) ?? all.get(`building-meadow-${kind}`)
  if (!row) return ''
  const [, , w, h] = cellOf(row, 0)
  // Widths are in scene units: a haus at scale 1.08 is 155.52 wide. The height follows the cell's
  // proportions, so the fit 'none' distorts nothing, and y is the foot of the house.
  const width = (kind === 'haus' || kind === 'shop' ? 144 : kind === 'brunnen' ? 100 : 130) * scale
  return image(row, [x - width / 2, y - (width * h) / w, width, (width * h) / w], 'none', row.file, 0)
}

const chrome = `<rect x="33" y="12" width="92" height="24" rx="12" fill="#fffaf0" opacity=".92"/><rect x="276" y="12" width="92" height="24" rx="12" fill="#fffaf0" opacity=".92"/>
<rect x="33" y="690" width="334" height="56" rx="20" fill="#fffaf0" opacity=".92"/>${['#f2b4a4', '#b9d49a', '#a7cfdc', '#f3d478', '#cbb7e0'].map((colour, i) => `<circle cx="${66 + i * 67}" cy="718" r="14" fill="${colour}"/>`).join('')}`

/** One phone with a backdrop as the game shows it. */
function phone(row: ArtAsset, pets: string, filter = '', tint = '') {
  const world = worldOf(row.id)
  // Only the plain backdrop of a world gets houses and stepping stones; any other backdrop leaves
  // this list empty.
  const yard = row.id === `background-${world}`
  const garden = row.id.startsWith('garden-')
  const hero = all.get(`world-hero-${world}`)
  const [hx, hy] = houses[world]
  // Later entries cover earlier ones: the hero lies at the back, and the two lower buildings come
  // after the stones.
  const things = yard
    ? [
        hero && image(hero, [32.4, 305, 110, 145], 'xMidYMid meet'),
        building(world, 'haus', hx, hy, 1.08),
        building(world, 'shop', 322, 478, 0.82),
        stones(houses[world]),
        building(world, 'kueche', 71, 590, 0.7),
        building(world, 'spiel', 322, 590, 0.74),
      ]
    : []
  const bed = garden ? all.get('garden-bed-common044') : undefined
  if (bed) things.push(image(bed, [50, 500, 300, 200]))
  // The viewBox shows the middle 351.2 of a scene 400 wide, 24.4 being cut off on each side. The
  // tint covers backdrop, things and pets but not the controls, which are drawn after it; the
  // filter takes in everything.
  return `<svg class="phone" viewBox="24.4 0 351.2 760" style="filter:${filter || 'none'}">${image(row, [24.4, 0, 351.2, 760], 'xMidYMid slice')}${things.filter(Boolean).join('')}${pets}${tint && `<rect width="400" height="760" fill="${tint}"/>`}${chrome}</svg>`
}

async function backdrop(row: ArtAsset) {
  const one = pet(0, 200, 524, 200)
  // Puts the pets at x = 84, 162, 240 and 318, with every second one 60 lower.
  const four = [1, 0, 2, 14].map((species, i) => pet(species, 84 + i * 78, 524 + (i % 2) * 60, 105)).join('')
  const numbers = await values(resolve(ROOT, 'public', row.file))
  // Shows the backdrop four ways, plain, in grey, under a night tint and with four pets, then the
  // whole picture and a crop at its own pixel size.
  return `<h2>${row.id} <small>${numbers.join(' · ')}</small></h2><div class="row">
${phone(row, one)}${phone(row, one, 'grayscale(1)')}${phone(row, one, '', 'rgba(24,30,84,.55)')}${phone(row, four)}</div>
<div class="row"><img src="${url(row.file)}" style="height:560px"><div class="crop" style="background-image:url(${url(row.file)});background-position:50% 55%"></div></div>`
}

/** Units of the scene to pixels of the sheet: a phone shows about 1.1, so this is a close look. */
const CLOSE = 2.4

/** How wide a picture stands in the scene, in its units. */
function sceneWidth(row: ArtAsset): number {
  const [, , w] = cellOf(row, 0)
  // Must stand before the general building test, which would give these houses 130 instead of 144.
  // The widths match those in building before its scale.
  if (/^building-.*(haus|shop)$/.test(row.id)) return 144
  if (row.id.startsWith('building-')) return row.id.includes('brunnen') ? 100 : 130
  if (row.id.startsWith('deco-')) return w / 6
  if (row.id.startsWith('map-detail')) return 30
  return row.atlas ? 64 : Math.min(150, w / 4)
}

function piece(row: ArtAsset) {
  // Without an atlas a single undefined stands in for the frames, so the row still gets one view
  // per file. Two layers and three cells make nine views.
  const cells = row.atlas?.cells.map(cell => cell.index) ?? [undefined]
  const files = [row.file, ...row.layers.map(layer => layer.file)]
  const views = files.flatMap(file =>
    cells.map(frame => {
      const [, , w, h] = cellOf(row, frame)
      const width = sceneWidth(row) * CLOSE
      return `<svg width="${width}" height="${(width * h) / w}">${image(row, [0, 0, width, (width * h) / w], 'none', file, frame)}</svg>`
    }),
  )
  return `<figure>${views.join('')}<figcaption>${row.id}</figcaption></figure>`
}

const isScene = (row: ArtAsset) => /(^|-)background-|^game-.*-scene$/.test(row.id)
const props = shown.filter(row => !isScene(row))
/**
 * Familiar pieces to judge the new ones against. An id that was not delivered is dropped, and so
 * is a piece that is already among the props, which would otherwise show twice.
 */
const approved = ['deco-bank', 'building-meadow-haus']
  .flatMap(id => all.get(id) ?? [])
  .filter(row => !props.includes(row))

const strips = (Object.keys(worlds) as WorldName[]).map(world => {
  const rows = props.filter(row => worldOf(row.id) === world)
  if (!rows.length) return ''
  const { ground } = worlds[world]
  // One outdoor piece is enough to turn the whole strip into a meadow-like ground with the
  // approved pieces beside it; the room colours need all rows to be interior or ui.
  const indoors = rows.every(row => row.id.startsWith('interior-') || row.id.startsWith('ui-'))
  const paint = indoors
    ? 'linear-gradient(#f3e3c4 62%,#c79c6e 62%,#b5895d)'
    : `linear-gradient(${ground(0.75)},${ground(0.5)})`
  return `<div class="ground" style="background:${paint}">${[...rows, ...(indoors ? [] : approved)].map(piece).join('')}</div>`
})

/**
 * Promise.all keeps the order of shown, however long each backdrop takes to measure. The body's
 * 1568 plus twice 16 padding fills the 1600 of the viewport.
 */
const page = `<!doctype html><meta charset="utf-8"><style>
body{margin:0;padding:16px;width:1568px;background:#efe6d6;font:14px sans-serif;color:#5b5048}h2{font-size:16px;margin:10px 0}small{font-weight:400;margin-left:12px}
.row{display:flex;gap:14px;margin-bottom:14px}.phone{width:380px;height:822px;border-radius:10px}.crop{flex:1;height:560px}
.ground{display:flex;flex-wrap:wrap;gap:18px 26px;align-items:end;padding:24px;border-radius:12px;margin-bottom:14px}figure{margin:0;display:flex;flex-wrap:wrap;align-items:end;gap:8px}figcaption{width:100%;font-size:11px;opacity:.75}
</style>${(await Promise.all(shown.filter(isScene).map(backdrop))).join('')}${strips.join('')}`

/**
 * Keeps letters, digits, underscores and hyphens, so a slash in a word cannot lead the file to
 * another folder.
 */
const name = `shots/art-${words.join('-').replace(/[^\w-]/g, '')}`
mkdirSync(resolve(ROOT, 'shots'), { recursive: true })
writeFileSync(resolve(ROOT, `${name}.html`), page)
const browser = await chromium.launch({ executablePath: findBrowser() })
const tab = await browser.newPage({ viewport: { width: 1600, height: 900 } })
await tab.goto(pathToFileURL(resolve(ROOT, `${name}.html`)).href)
// fullPage lets the shot grow past the 900 pixels of the viewport. goto has by then waited for the
// page's load event, which includes the images.
await tab.screenshot({ path: resolve(ROOT, `${name}.png`), fullPage: true })
await browser.close()
console.log(`${name}.png`)
