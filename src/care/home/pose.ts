import { slot } from '../../core/seams'

export type Pose = 'atk' | 'hit' | 'heal'

/** Until when a pose holds head and limbs; breathing and blinking go on. */
export const poseEnds = { at: 0 }

/** Lets the home pet strike a pose for a moment; the arena's art of moving fills it. */
export const poseHomePet = slot((_pose: Pose, _big = false) => {})

/** What the whole drawn pet does besides, as a transform in units of its drawing; the scene that plays sets it. */
export const antic = { transform: '' }

/** Names what sets it from now on, or nothing if it can't be told ahead; and sets it for a picture yet to come. */
export const anticAhead = slot((): string => (antic.transform ? '' : 'none'))
export const setAntic = slot((_time: number, _timestamp: number) => {})
