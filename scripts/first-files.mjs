import { resolve } from 'node:path'
import { normalizePath } from 'vite'

const needed = new Map()

/** Whether a page needs a module before its first picture. */
function needs(page, module, graph) {
  if (!needed.has(page)) {
    const found = new Set([normalizePath(resolve(import.meta.dirname, `../src/surfaces/${page}.ts`))])
    for (const id of found) for (const next of graph.getModuleInfo(id)?.importedIds ?? []) found.add(next)
    needed.set(page, found)
  }
  return needed.get(page).has(module)
}

const group = (name, priority, belongs) => ({
  debugName: name,
  priority,
  name: (module, graph) => (belongs(module, graph) ? name : null),
})

/**
 * The game comes in two files: one that the companion's pages need too, and all else up to the first picture. Left
 * alone, the bundler cuts it into a dozen, by what is loaded later, and the phone app hands out each by itself.
 */
export const firstFiles = [
  group('shared', 2, (module, graph) => needs('index', module, graph) && needs('lock', module, graph)),
  group('home', 1, (module, graph) => needs('index', module, graph)),
]
