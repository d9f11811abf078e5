import { own } from '../../core/numbers'
import { type BuildingId, GORDER, type WorldPalette } from '../model/catalogue'
import { DORDER } from '../model/decorations'
import { building, deco } from './painted-layers'

/** Draws one thing with its foot at the origin; '' while it has no picture. */
type Drawer = () => string

/** The way of building that belongs to a landscape. */
const STYLES: Readonly<Record<string, string>> = {
  huegel: 'hof',
  baeume: 'wald',
  meer: 'strand',
  schnee: 'winter',
  himmel: 'wolke',
}

/** Who draws each building and each kind of decoration. The content catalogue adds its own. */
export const WELTBAU = {
  ZEICHNE: Object.fromEntries(GORDER.map(id => [id, () => building(id)])) as Record<BuildingId, Drawer>,
  ZDEKO: Object.fromEntries(DORDER.map(id => [id, () => deco(id)])) as Record<string, Drawer>,
  stil: ({ kulisse }: Partial<WorldPalette>): string => own(STYLES, kulisse) ?? 'hof',
  /** What a world's material adds to a decoration; the paintings have it all. */
  materialDetail: () => '',
}
