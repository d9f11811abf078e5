/*
 * Puts the guide's chapters in reading order and adds the one about updates only for a verified
 * release of the `velmo` line.
 */
import { releaseIdentityV1 } from '../shell/release'
import type { GuideChapter } from './guide-entry'
import { CARE, EGGS, FAMILY, FEEDING, PROFILES, SLEEP, START, VALUES } from './guide-texts/care'
import { FRIENDS, MULTIPLAYER } from './guide-texts/friends'
import { BUDDY, CLOUD, SAVE, UPDATES } from './guide-texts/phone'
import { GARDEN, KITCHEN, PHOTO, SHOP, WORLDS } from './guide-texts/places'
import { CLIMB, COMBAT, GAMES_CHAPTER, PROGRESS } from './guide-texts/play'

/**
 * The inner arrays only group the rows; the order itself is what `guideList` shows.
 */
const chapterData: readonly GuideChapter[] = [
  ...[START, PROFILES, VALUES, FEEDING, CARE, SLEEP, EGGS, FAMILY],
  ...[SHOP, KITCHEN, WORLDS, GARDEN],
  ...[GAMES_CHAPTER, CLIMB, FRIENDS, MULTIPLAYER, COMBAT, PROGRESS],
  ...[PHOTO, BUDDY, SAVE, CLOUD],
]

/** All chapters in their order; only the edition that updates itself explains that. */
export function chapters(): readonly GuideChapter[] {
  const { verified, line } = releaseIdentityV1()
  // Builds a new array, so the shared one never grows.
  return verified && line === 'velmo' ? [...chapterData, UPDATES] : chapterData
}
