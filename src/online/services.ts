import { event, slot } from '../core/seams'

/** Whether the player wants to be online for friends; null where nobody can choose. Throws while nobody knows. */
export const isSocial = slot((): boolean | null => null)

/** Goes online for friends, or away from them. */
export const setSocial = slot(async (_on: boolean): Promise<void> => {})

/** Opens whatever the player has switched on. */
export const resumeServices = slot(async (): Promise<void> => {})

/** The player is online, for friends or for a match: whoever has something to fetch from the server does it now. */
export const wentOnline = event()
