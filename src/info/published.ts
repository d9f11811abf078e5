import { pages } from '../shell/pages/more'

const More: Record<string, unknown> = {}

export const published = { More }

/** By now every room has added its pages to the menu. */
export function late(): void {
  for (const [name, draw] of Object.entries(pages)) More[`pg_${name}`] = draw
}
