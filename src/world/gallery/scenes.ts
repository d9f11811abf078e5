import { type Part, section, tile } from '../../art/gallery-tile'
import { SPECIES } from '../../art/species'
import { SUN } from '../../sky/sun'
import { S, setState } from '../../state/game-state'
import { defaultState } from '../../state/load'
import type { PetRecord } from '../../state/records'
import { AREAS, GORDER, WORDER } from '../model/catalogue'
import { GEO } from '../model/geometry'
import { install as installMigrations } from '../model/migrations'
import { saatWelt, wstate } from '../model/world-state'
import { bgSVG } from '../scene/backdrops'
import { svgWelt } from '../scene/layer-painting'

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

/** Every place: `&worlds=bucht,dorf&areas=hof&hour=21&shape=800x360&beds=5&size=300`. */
const scenes: Part = ask => {
  const list = (name: string, all: readonly string[]) => ask.get(name)?.split(',') ?? all
  const [width, height] = (ask.get('shape') ?? '412x915').split('x').map(Number)
  if (!S) {
    installMigrations()
    setState(defaultState())
  }
  S.pets = family(Number(ask.get('beds') ?? 1))
  const hour = ask.get('hour')
  SUN._fake = hour === null ? 13 : Number(hour)
  const night = SUN.upd(true).night
  GEO.mess(width, height)
  const tiles = list('worlds', WORDER).flatMap(world =>
    list(
      'areas',
      AREAS.map(({ id }) => id),
    ).map(area => {
      S.bg = world
      saatWelt(world)
      const w = wstate()!
      for (const building of GORDER) w.built[world][building] = 1
      w.area = area as typeof w.area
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
  return section('scenes', tiles)
}

export default scenes
