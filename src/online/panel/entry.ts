import { slot } from '../../core/seams'
import type { OnlineProgress } from '../match-options'
import { views } from './frame'

/** Why the panel was opened: to play, or to bring a save back from the cloud. */
let purpose: 'restore' | null = null

/** The sign-in has run out; the account view says so until the next one. */
export let isExpired = false

export const setPurpose = (value: typeof purpose): void => {
  purpose = value
}

export const setExpired = (value: boolean): void => {
  isExpired = value
}

/** Closes the panel and shows the saves in the cloud; whoever keeps them fills it. */
export const showCloudCopies = slot(async (): Promise<void> => {})

/** Goes on once it is clear who plays. */
export async function continueEntry(known?: OnlineProgress, game?: string): Promise<void> {
  if (purpose !== 'restore') {
    await views.play(known, game)
    return
  }
  purpose = null
  await showCloudCopies()
}
