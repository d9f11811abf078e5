import { PetArt } from '../art/painted/pictures'

/** The whole address: in a variable it would be looked for beside the style sheet that uses it. */
const shape = (picture: string) => new URL(PetArt.url(picture), document.baseURI).href

/**
 * A cloud or a bank of mist: it takes on the colours of weather and hour, and the layer around it only moves.
 * What drifts says how many seconds it takes.
 */
export const airy = (picture: string, cls: string, style = '', pace = 0): string =>
  `<div class="wxairy ${cls}" style="${style}"${pace ? ` data-pace="${pace}"` : ''}><i style="--shape:url(${shape(picture)})"></i></div>`
