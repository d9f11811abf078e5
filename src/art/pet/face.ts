import type { Species } from '../species'
import type { StageShape } from '../stages'
import type { PetSVGOptions } from './types'

/** The face: cheeks, eyes, brows, mouth and what an emotion adds. */
export function faceSVG(
  u: string,
  { pal }: Species,
  { headR: hR, headY: hY }: StageShape,
  emotion: string,
  _options: PetSVGOptions,
  eS: number,
  eyeColour: string,
  _grumpy: boolean,
): string {
  const r = 10.5 * eS
  const eyeY = hY - 0.08 * hR
  const eyeX = 0.4 * hR
  const mY = hY + 0.33 * hR
  const cheek = (x: number) =>
    `<circle cx="${x}" cy="${eyeY + 1.05 * r}" r="${7.5 * eS}" fill="url(#${u}-blushg)"/>`
  const eye = (side: string, x: number) =>
    `<g id="${u}-eye${side}"><ellipse cx="${x}" cy="${eyeY}" rx="${r}" ry="${1.12 * r}" fill="${eyeColour}"/>` +
    `<g id="${u}-eye${side}p"><circle cx="${x - 0.28 * r}" cy="${eyeY - 0.34 * r}" r="${0.3 * r}" fill="#FFF"/></g></g>`
  const closed = [100 - eyeX, 100 + eyeX]
    .map(x => `M${x - 0.8 * r} ${eyeY}Q${x} ${eyeY + 0.7 * r} ${x + 0.8 * r} ${eyeY}`)
    .join('')
  const eyes =
    emotion === 'sleeping'
      ? `<path d="${closed}" stroke="${pal.accent}" stroke-width="3" stroke-linecap="round" fill="none"/>`
      : eye('L', 100 - eyeX) + eye('R', 100 + eyeX)
  return (
    cheek(100 - eyeX - 1.3 * r) +
    cheek(100 + eyeX + 1.3 * r) +
    `<g id="${u}-eyesg" data-px="100" data-py="${eyeY.toFixed(1)}">${eyes}</g>` +
    `<g id="${u}-mouthg" data-my="${mY}"><path d="M92 ${mY}Q100 ${mY + 7.5} 108 ${mY}" stroke="#5C3A38" stroke-width="3" stroke-linecap="round" fill="none"/></g>`
  )
}
