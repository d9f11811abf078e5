import type { Figure } from './types'

/** Everything that grows from the top of the head; it stands over the ears and behind the head. */
export function horns({ u, species, hR, hY }: Figure): string {
  if (species.parts.horns === 'none') return ''
  const y = hY - 0.92 * hR
  const horn = (x: number) =>
    `<path d="M${x - 7} ${y + 8}Q${x - 7} ${y - 5} ${x} ${y - 5}Q${x + 7} ${y - 5} ${x + 7} ${y + 8}Z" fill="url(#${u}-horng)"/>`
  return horn(100 - 0.38 * hR) + horn(100 + 0.38 * hR)
}
