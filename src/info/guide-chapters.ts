import { releaseIdentityV1 } from '../shell/release'
import type { GuideChapter } from './guide-entry'
import { CARE, EGGS, FAMILY, FEEDING, PROFILES, SLEEP, START, VALUES } from './guide-texts/care'

const chapterData: readonly GuideChapter[] = [START, PROFILES, VALUES, FEEDING, CARE, SLEEP, EGGS, FAMILY]

/** All chapters in their order; only the edition that updates itself explains that. */
export function chapters(): readonly GuideChapter[] {
  const { verified, line } = releaseIdentityV1()
  return verified && line === 'velmo' ? chapterData : chapterData
}
