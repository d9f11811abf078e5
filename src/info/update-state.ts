/*
 * Stands between the app's bridge and the screens. askForUpdate fetches the raw answer and
 * readUpdate checks its frame, replaces fields of the wrong type and refuses contradictions; what
 * fails becomes an error state without an offer. In the other direction, request passes on an
 * order, and updatesItself tells whether the app can take them.
 */
import { bridge, callHost, tryAsk } from '../core/host'
import { isCount, isPlainMap, type PlainMap } from '../core/numbers'
import { isVersion, releaseIdentityV1 } from '../shell/release'
import { STEPS, stepOf, type UpdateState, type UpdateStep } from './update-steps'

/** The longest notes of a release that are shown. */
export const LONGEST_NOTES = 120_060

/**
 * Own keys alone count: with `in`, a state such as 'toString' would pass, and stepOf would return
 * a function instead of a step.
 */
const isStep = (value: unknown): value is UpdateStep =>
  typeof value === 'string' && Object.hasOwn(STEPS, value)

/**
 * A wrong type is replaced, not converted: the number 5 becomes '' here.
 */
const text = (value: unknown, other = '') => (typeof value === 'string' ? value : other)
const whole = (value: unknown, other = 0) => (isCount(value) ? value : other)

/** What is known while the app has said nothing yet, or nothing that can be believed. */
export function unknownUpdate(state: UpdateStep = 'idle', errorCode = ''): UpdateState {
  const { versionName, versionCode } = releaseIdentityV1()
  return {
    schema: 1,
    enabled: true,
    state,
    errorCode,
    currentVersionName: versionName,
    currentVersionCode: Number(versionCode),
    availableVersionName: '',
    availableVersionCode: 0,
    publishedDate: '',
    mandatory: false,
    lastSuccessfulCheckAt: 0,
    releaseNotesDe: '',
    releaseNotesEn: '',
    downloadedBytes: 0,
    totalBytes: 0,
    progress: 0,
  }
}

function read(found: PlainMap, state: UpdateStep): UpdateState {
  const own = unknownUpdate()
  // Built field by field, so nothing else the app sends gets through. A progress of 150 becomes
  // 100, and 12.5 is no count and becomes 0.
  return {
    schema: 1,
    enabled: true,
    state,
    errorCode: text(found.errorCode),
    currentVersionName: text(found.currentVersionName, own.currentVersionName),
    currentVersionCode: whole(found.currentVersionCode, own.currentVersionCode),
    availableVersionName: text(found.availableVersionName),
    availableVersionCode: whole(found.availableVersionCode),
    publishedDate: text(found.publishedDate),
    mandatory: found.mandatory === true,
    lastSuccessfulCheckAt: whole(found.lastSuccessfulCheckAt),
    releaseNotesDe: text(found.releaseNotesDe),
    releaseNotesEn: text(found.releaseNotesEn),
    downloadedBytes: whole(found.downloadedBytes),
    totalBytes: whole(found.totalBytes),
    progress: Math.min(whole(found.progress), 100),
  }
}

/** Whether the app contradicts itself: then nothing is offered. */
function isSound(update: UpdateState): boolean {
  const { state, errorCode, currentVersionName, currentVersionCode } = update
  const { availableVersionName, availableVersionCode, releaseNotesDe, releaseNotesEn } = update
  // Notes that are too long spoil the whole answer instead of being cut: 120,060 characters pass,
  // 120,061 do not.
  if (Math.max(releaseNotesDe.length, releaseNotesEn.length) > LONGEST_NOTES) return false
  if (!isVersion(currentVersionName) || currentVersionCode < 1) return false
  // Each step marked as an offer needs a really newer version: over 630, 700 passes and 630 does
  // not. Steps without the mark may carry any code.
  if (stepOf(update).offer && !(isVersion(availableVersionName) && availableVersionCode > currentVersionCode))
    return false
  return state !== 'available' || errorCode === ''
}

/** Turns the app's answer into what the screens show. */
export function readUpdate(found: unknown): UpdateState {
  // Strict comparisons, since read writes schema and enabled as fixed values. isStep also narrows
  // the state that read receives.
  if (isPlainMap(found) && found.schema === 1 && found.enabled === true && isStep(found.state)) {
    const update = read(found, found.state)
    if (isSound(update)) return update
  }
  // fault words this code as invalid information, and the gate does not retry it automatically.
  return unknownUpdate('error', 'bridge_contract')
}

type UpdateCall =
  | 'getVelmoUpdateStateV1'
  | 'requestVelmoUpdateCheckV1'
  | 'requestVelmoStartupUpdateCheckV1'
  | 'startVelmoUpdateDownloadV1'
  | 'cancelVelmoUpdateDownloadV1'
  | 'requestVelmoUpdateInstallV1'

declare module '../core/host' {
  // Partial, because an app may lack any of these calls; they have to be looked for before use.
  interface Bridge extends Partial<Record<UpdateCall, (...given: never[]) => unknown>> {}
}

export const askForUpdate = (): UpdateState => readUpdate(tryAsk(bridge(), 'getVelmoUpdateStateV1'))

/** Asks the app to do something; only a plain yes counts. */
export function request(call: UpdateCall, ...given: unknown[]): boolean {
  try {
    return callHost(bridge(), call, ...given) === true
  } catch {
    // A call that throws counts as a no, so callers need no catch of their own.
    return false
  }
}

/**
 * The startup check is left out: an app without it still counts as updating itself, so nobody may
 * take that call for granted.
 */
const NEEDED: readonly UpdateCall[] = [
  'requestVelmoUpdateCheckV1',
  'getVelmoUpdateStateV1',
  'startVelmoUpdateDownloadV1',
  'cancelVelmoUpdateDownloadV1',
  'requestVelmoUpdateInstallV1',
]

/** Only one edition of the app updates itself. */
export const updatesItself = (): boolean => {
  const { verified, line } = releaseIdentityV1()
  return verified && line === 'velmo' && NEEDED.every(call => typeof bridge()?.[call] === 'function')
}
