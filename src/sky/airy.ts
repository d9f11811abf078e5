import { painting } from '../art/painted/pictures'

/**
 * A cloud or a bank of mist: it takes on the colours of weather and hour, and the layer around it only moves.
 * What drifts says how many seconds it takes.
 */
export const airy = (picture: string, cls: string, style = '', pace = 0): string =>
  `<div class="wxairy ${cls}" style="${style}"${pace ? ` data-pace="${pace}"` : ''}><i style="--shape:${painting(picture)}"></i></div>`
