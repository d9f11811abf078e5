import './gallery.css'
import { $, esc } from '../core/dom'
import type { Ask, Part } from './gallery-tile'

// A part is loaded only when it is asked for, so that one that is being worked on can't break the others.
const parts = import.meta.glob<{ default: Part }>('./gallery/*.ts')
const names = Object.keys(parts).map(file => file.replace(/^.*\/|\.ts$/g, ''))

const search = new URLSearchParams(location.search)
const ask: Ask = {
  species: others => search.get('species')?.split(',') ?? others,
  size: usual => Number(search.get('size')) || usual,
  get: name => search.get(name),
}

const shown = search.get('part') ?? 'stages'
document.body.classList.toggle('night', search.has('night'))
$('#parts')!.innerHTML = names
  .map(name => `<a href="?part=${esc(name)}" ${name === shown ? 'aria-current="page"' : ''}>${esc(name)}</a>`)
  .join('')

const load = parts[`./gallery/${shown}.ts`]
if (load) $('#gallery')!.innerHTML = (await load()).default(ask)
