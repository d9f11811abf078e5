/*
 * Draws every chosen world and area as a gallery tile, under a form that picks what is shown. The
 * choices come from the address; pets, hour and shape are set once for all tiles, then each tile
 * switches the shared game state to its own world and area and draws it into a string at once. The
 * order matters, because the next tile overwrites the same state.
 */
import { type Ask, type Part, section, tile } from '../../art/gallery-tile'
import { SPECIES } from '../../art/species'
import { SUN } from '../../sky/sun'
import { S, setState } from '../../state/game-state'
import { defaultState } from '../../state/load'
import type { PetRecord } from '../../state/records'
import { AREAS, GORDER, WORDER } from '../model/catalogue'
import { GEO } from '../model/geometry'
import { install as installMigrations } from '../model/migrations'
import { beginWorld, wstate } from '../model/world-state'
import { bgSVG } from '../scene/backdrops'
import { svgWelt } from '../scene/layer-painting'

/**
 * Takes the first species in their listed order, alternately asleep and awake beginning with
 * asleep; a count beyond the list gives all of them. The cast is needed because only some fields
 * of a record are filled.
 */
function family(count: number): PetRecord[] {
  return Object.keys(SPECIES)
    .slice(0, count)
    .map(
      (species, i) =>
        ({
          id: `p${i}`,
          name: species,
          species,
          stage: 'adult',
          sleeping: i % 2 === 0,
          acc: [],
          narben: [],
          cle: 90,
        }) as unknown as PetRecord,
    )
}

/**
 * The first value of each list matches what applies when the address doesn't name that choice,
 * since a select without a selected option shows its first one.
 */
const CHOICES: Readonly<Record<string, readonly (string | number)[]>> = {
  worlds: ['', ...WORDER],
  areas: ['', ...AREAS.map(({ id }) => id)],
  hour: [13, 7, 17, 19, 22],
  shape: ['412x915', '360x640', '390x844', '800x360', '1280x800'],
  beds: [1, 0, 2, 3, 5, 8],
  size: [260, 180, 400, 700],
}

/** What to look at: each choice is a part of the address, which also takes lists (`&worlds=bucht,dorf`). */
function choices(ask: Ask): string {
  const selects = Object.entries(CHOICES).map(([name, values]) => {
    const options = values.map(
      value =>
        `<option value="${value}"${ask.get(name) === String(value) ? ' selected' : ''}>${value || 'all'}</option>`,
    )
    return `<label>${name} <select name="${name}" onchange="this.form.submit()">${options.join('')}</select></label> `
  })
  // Submitting replaces the query with the fields of the form, so the hidden one keeps this part
  // of the gallery open.
  return `<form><input type="hidden" name="part" value="scenes">${selects.join('')}</form>`
}

/** Every place of every world, in a frame of the asked shape. */
const scenes: Part = ask => {
  // A missing and an empty value both mean the whole list; 'bucht,dorf' gives just those two.
  const list = (name: string, all: readonly string[]) => (ask.get(name) ? ask.get(name)!.split(',') : all)
  const [width, height] = (ask.get('shape') ?? '412x915').split('x').map(Number)
  if (!S) {
    installMigrations()
    setState(defaultState())
  }
  S.pets = family(Number(ask.get('beds') ?? 1))
  const hour = ask.get('hour')
  // The hour has to be set before SUN.upd, whose night and k then light all tiles alike.
  SUN._fake = hour === null ? 13 : Number(hour)
  const { night, k } = SUN.upd(true)
  document.documentElement.classList.toggle('lamps-on', night)
  document.documentElement.style.setProperty('--glow', String(1 - k))
  GEO.mess(width, height)
  const tiles = list('worlds', WORDER).flatMap(world =>
    list(
      'areas',
      AREAS.map(({ id }) => id),
    ).map(area => {
      S.bg = world
      // Follows S.bg and comes before wstate() is read, so that the buildings and the area are
      // written for this world.
      beginWorld(world)
      const w = wstate()!
      for (const building of GORDER) w.built[world][building] = 1
      w.area = area as typeof w.area
      // Times only the making of the SVG text; the browser parses and paints it later.
      const began = performance.now()
      const picture = bgSVG(world, night) + svgWelt()
      const took = (performance.now() - began).toFixed(1)
      return tile(
        `<div class="scene" style="aspect-ratio:${width}/${height}">${picture}</div>`,
        `${world} ${area}, ${took} ms`,
        ask.size(260),
      )
    }),
  )
  return choices(ask) + section('scenes', tiles)
}

export default scenes
