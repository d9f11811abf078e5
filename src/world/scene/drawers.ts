import { type BuildingId, GORDER } from '../model/catalogue'
import { DORDER } from '../model/decorations'
import { building, deco } from './painted-layers'

/** Draws one thing with its foot at the origin; '' while it has no picture. */
export type Drawer = () => string

/** Who draws each building and each kind of decoration. The content catalogue adds its own. */
export const WELTBAU: { ZEICHNE: Record<BuildingId, Drawer>; ZDEKO: Record<string, Drawer> } = {
  ZEICHNE: Object.fromEntries(GORDER.map(id => [id, () => building(id)])) as Record<BuildingId, Drawer>,
  ZDEKO: Object.fromEntries(DORDER.map(id => [id, () => deco(id)])),
}
