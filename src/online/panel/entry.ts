import { slot } from '../../core/seams'
import type { OnlineProgress } from '../match-options'
import { views } from './frame'

/** Why the panel was opened: to play, or to bring a save back from the cloud. */
let purpose: 'restore' | null = null

/** The game that the player has come for; the way to it may lead through a new account. */
let wished: string | undefined

/** The sign-in has run out; the account view says so until the next one. */
export let isExpired = false

export const setPurpose = (value: typeof purpose): void => {
  purpose = value
  wished = undefined
}

export const wishFor = (game: string): void => {
  wished = game
}

export const setExpired = (value: boolean): void => {
  isExpired = value
}

/** Closes the panel and shows the saves in the cloud; whoever keeps them fills it. */
export const showCloudCopies = slot(async (): Promise<void> => {})

/** Goes on once it is clear who plays. */
export async function continueEntry(known?: OnlineProgress): Promise<void> {
  if (purpose !== 'restore') {
    await views.play(known, wished)
    return
  }
  purpose = null
  await showCloudCopies()
}
