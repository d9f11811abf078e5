import { slot } from '../core/seams'

/** Where drawings ask for better ones first. Each answers '' when it has none; whoever owns them fills these. */

/**
 * The painted head of a species, as a pattern with the id `<uid>-headbg`; `skin` is the worn costume.
 * The uid comes as it was given and must be escaped.
 */
export const paintedHead = slot(
  (_uid: string, _species: string, _skin: string | undefined, _gold: boolean, _hR: number, _hY: number) => '',
)

export const paintedAccessory = slot((_id: string, _hR: number, _hY: number) => '')

/** The file with the light, shade and strokes of a species' fur, scales or feathers. */
export const paintedCoat = slot((_species: string) => '')

/** The painted picture of an interface icon, with that class. */
export const paintedIcon = slot((_name: string, _cls: string) => '')

/** The painted shell of a kind of egg, in its place inside the egg picture. */
export const paintedEgg = slot((_type: string) => '')

/** The painted picture of an item, `size` pixels wide. */
export const paintedItem = slot((_id: string, _size: number) => '')
