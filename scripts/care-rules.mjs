import { createHash } from 'node:crypto'
import { readdirSync, readFileSync } from 'node:fs'
import { resolve } from 'node:path'

const root = resolve(import.meta.dirname, '..')

/** The rules by which pets live, and all chance in them. */
const RULES = [
  ...readdirSync(resolve(root, 'src/care/rules')).map(name => `care/rules/${name}`),
  ...['art/rarity.ts', 'economy/capsules.ts', 'garden/expeditions.ts', 'multi/visitors.ts'],
  ...['depths', 'depth-fight', 'kernel'].map(name => `games/combat/${name}.ts`),
  ...['asking', 'encounters', 'outings', 'questions', 'scenes'].map(name => `sky/idle/${name}.ts`),
  ...['sky/weather.ts', 'sky/calendar-events.ts', 'world/building-taps.ts', 'world/decorating.ts'],
]
  .filter(name => name.endsWith('.ts') && !name.includes('test'))
  .map(name => `src/${name}`)
  .sort()

export const sha256 = content => createHash('sha256').update(content).digest('hex')

const read = name => readFileSync(resolve(root, name), 'utf8')
const hashes = files => Object.fromEntries(files.map(name => [name, sha256(read(name))]))

/** Names the rules by which pets live. */
export const careRuleVersion = () => sha256(JSON.stringify(hashes(RULES)))

/** How whoever plays recorded chance again asks for it, by the name of its place. */
const DRAWS = { draw: 'ruleRandom', rnd: 'ruleRandom', ri: 'ruleInt', pick: 'rulePick', wpick: 'rulePick' }
const DRAW = /(?<![\w.'])(draw|rnd|ri|pick|wpick)\(/g
const NAMED = /^[^()]*(?:\([^()]*\)[^()]*)*'(care[\w.]+)'\)/
const OWNER = /^(?:export )?(?:async )?(?:function|const) (\w+)/gm

function sitesOf(file) {
  const text = read(file)
  const owners = [...text.matchAll(OWNER)]
  return [...text.matchAll(DRAW)].map(({ 0: from, 1: call, index: start }) => {
    const end = start + from.length
    // A draw without a name of its own is called after its place
    const named = text.slice(end).match(NAMED)?.[1]
    const site = named ?? `care.${file.split('/').at(-1).replace('.', '_')}.${start}`
    const owner = owners.findLast(({ index }) => index < start)?.[1] ?? ''
    const line = text.slice(0, start).split('\n').length
    return { file, start, end, owner, line, from, to: `${DRAWS[call]}("${site}", `, site }
  })
}

/** What others need who let pets live by the same rules elsewhere; the game itself reads none of it. */
export function careManifests() {
  const edits = RULES.flatMap(sitesOf)
  return {
    'care-source-binding.json': { sourceHashes: hashes(RULES), ruleVersion: careRuleVersion() },
    'care-rng-sites.json': {
      schema: 1,
      indexType: 'utf16',
      sourceSha256: hashes([...new Set(edits.map(({ file }) => file))]),
      edits,
      privateSites: [],
    },
  }
}
