/** These take more than two. */
export const GROUP_GAMES: readonly string[] = ['cards', 'bombengarten', 'pfotenflitz']

/** So many friends come along at most. */
export const MOST_GUESTS = 3
