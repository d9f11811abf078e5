import { esc } from '../../core/dom'
import { own } from '../../core/numbers'
import { paintedIcon } from '../sources'
import { FIGHTS, MATERIALS, SPARE } from './fights'
import { CONTROLS, EXTRA, MENU, MOMENTS } from './menu'
import { FESTIVALS, PLACES } from './places'
import { NEEDS, REWARDS } from './rewards'
import { edge, form, gleam, line, oval, shape } from './shapes'
import { EFFECTS, WEATHER } from './weather'

/** Every interface icon by name: what stands inside a square of 24 units. Later rooms add names. */
export const IC: Record<string, string> = {
  ...REWARDS,
  ...NEEDS,
  ...MENU,
  ...CONTROLS,
  ...MOMENTS,
  ...WEATHER,
  ...EFFECTS,
  ...FESTIVALS,
  ...PLACES,
  ...FIGHTS,
  ...MATERIALS,
  ...SPARE,
  nest004: `${form('M12 2.8c2.8 0 4.9 3.8 4.9 7.1 0 3.2-2.1 5.3-4.9 5.3s-4.9-2.1-4.9-5.3c0-3.3 2.1-7.1 4.9-7.1Z', '#FFF3E0', '#F8DDBE', 8.8, 5.4)}${oval(10.2, 9, 1.3, 1.5, '#FFD9B8')}${gleam('M9.3 6.6c.3-.8.8-1.4 1.3-1.8', 1.2, 0.95)}${shape('M2.9 12.2c2.6 1.9 5.7 2.7 9.1 2.7s6.5-.8 9.1-2.7c.5 5-3.5 8.6-9.1 8.6s-9.6-3.6-9.1-8.6Z', '#B98A5C', edge('#B98A5C', 1.2))}${line('M4 15.2c4.7 2.6 11.3 2.6 16 0M6.2 18.2c3.5 1.5 8.1 1.5 11.6 0M6 14.2l2.2 5M12 16.6v3.6M18 14.2l-2.2 5', '#8A6440', 1.2)}`,
}

/** One icon as a whole picture. The class, or the style around it, sets its size. */
export function ic(name: string, cls = ''): string {
  const painted = paintedIcon(name, cls)
  if (painted) return painted
  const body = own(IC, name) ?? own<string>(EXTRA, name) ?? ''
  return `<svg viewBox="0 0 24 24"${cls ? ` class="${esc(cls)}"` : ''}>${body}</svg>`
}
