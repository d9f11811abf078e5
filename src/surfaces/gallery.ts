import './gallery.css'
import type { Ask, Part } from '../art/gallery-tile'
import { install as fetchPictures } from '../art/painted/all-pictures'
import { install as hangPictures } from '../art/painted/pictures'
import { $, esc } from '../core/dom'

// A part is loaded only when it is asked for, so that one that is being worked on can't break the others.
const parts = import.meta.glob<{ default: Part }>('../*/gallery/*.ts')
const nameOf = (file: string) => file.replace(/^.*\/|\.ts$/g, '')
const names = Object.keys(parts).map(nameOf)

const search = new URLSearchParams(location.search)
const ask: Ask = {
  species: others => search.get('species')?.split(',') ?? others,
  size: usual => Number(search.get('size')) || usual,
  get: name => search.get(name),
}

fetchPictures()
hangPictures()
const shown = search.get('part') ?? 'stages'
document.body.classList.toggle('night', search.has('night'))
$('#parts')!.innerHTML = names
  .map(name => `<a href="?part=${esc(name)}" ${name === shown ? 'aria-current="page"' : ''}>${esc(name)}</a>`)
  .join('')

const file = Object.keys(parts).find(name => nameOf(name) === shown)
if (file) $('#gallery')!.innerHTML = (await parts[file]()).default(ask)
