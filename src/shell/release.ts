/*
 * Asks the phone app through the bridge which edition is installed and accepts the answer only if
 * every field passes. `verified` does the checking and gives null or throws on failure;
 * `releaseIdentityV1` turns both into one unverified identity, so callers need no error handling.
 * The footer and the `Zibbo003` contract both get their facts from it.
 */
import { ic } from '../art/icons/interface'
import { esc } from '../core/dom'
import { bridge } from '../core/host'
import { isPlainMap, own } from '../core/numbers'
import { EDITIONS } from '../core/publisher'
import { t } from '../core/texts'
import { Zibbo003 } from '../state/contract'
import { S } from '../state/game-state'

declare module '../core/host' {
  interface Bridge {
    getReleaseIdentityV1?(): unknown
  }
}

declare module '../state/contract' {
  interface Contract {
    release(): ReleaseIdentity
  }
}

type ReleaseLine = (typeof EDITIONS)[keyof typeof EDITIONS]['line']

/** The published editions by application id. */
const RELEASE_LINES_V1: Readonly<Record<string, { line: ReleaseLine; label: string }>> = EDITIONS

interface ReleaseIdentity {
  verified: boolean
  schema: 1
  /**
   * `unverified` goes with empty strings in the fields below, `versionCode` included.
   */
  line: ReleaseLine | 'unverified'
  packageName: string
  applicationLabel: string
  versionName: string
  versionCode: number | ''
  /** The installed version in words. */
  display: string
}

/**
 * In sorted order, because the report's keys are sorted and joined before the comparison; a
 * missing or additional key fails it.
 */
const KEYS = 'applicationLabel,ok,packageName,schema,versionCode,versionName'
export const isVersion = (value: unknown): value is string =>
  typeof value === 'string' && value.length <= 32 && /^\d+\.\d+(\.\d+)?$/.test(value)

function verified(): ReleaseIdentity | null {
  const text = bridge()?.getReleaseIdentityV1?.()
  // Checked before parsing, so an absent bridge, an answer that isn't text and an overlong one all
  // end here.
  if (typeof text !== 'string' || text.length < 2 || text.length > 1024) return null
  const report: unknown = JSON.parse(text)
  if (!isPlainMap(report) || Object.keys(report).sort().join() !== KEYS) return null
  const { schema, ok, packageName, applicationLabel, versionName, versionCode } = report
  // Looked up as an own entry, so an inherited name such as `toString` finds no edition.
  const release = own(RELEASE_LINES_V1, packageName)
  if (schema !== 1 || ok !== true || !release || applicationLabel !== release.label) return null
  // `isSafeInteger` rejects numeric strings, fractions and anything from 2 ** 53 on, but doesn't
  // narrow the type, hence the casts.
  if (!isVersion(versionName) || !Number.isSafeInteger(versionCode) || (versionCode as number) < 1)
    return null
  return {
    verified: true,
    schema,
    line: release.line,
    packageName: packageName as string,
    applicationLabel: release.label,
    versionName,
    versionCode: versionCode as number,
    display: `${release.label} ${versionName}`,
  }
}

/** Which edition is installed, as the phone app reports it. What it can't prove is plainly not verified. */
export function releaseIdentityV1(): ReleaseIdentity {
  try {
    const identity = verified()
    if (identity) return identity
  } catch {
    // A report that can't be read proves nothing.
  }
  return {
    verified: false,
    schema: 1,
    line: 'unverified',
    packageName: '',
    applicationLabel: '',
    versionName: '',
    versionCode: '',
    display: `Zibbo · ${t('version_unverified')}`,
  }
}

/** The last line of the More menu. */
export function releaseFooterHtml(): string {
  // Asked anew on each call; nothing is cached.
  const release = releaseIdentityV1()
  const facts = {
    schema: release.schema,
    verified: release.verified,
    line: release.line,
    package: release.packageName,
    label: release.applicationLabel,
    'version-name': release.versionName,
    'version-code': release.versionCode,
  }
  // Values are escaped as attributes; an unverified release still writes every attribute, some of
  // them empty.
  const data = Object.entries(facts).map(([name, value]) => `data-release-${name}="${esc(value)}"`)
  return `<div class="release-footer" ${data.join(' ')}><span data-release-display="true">${esc(release.display)}</span> · ${t('gen', { g: S.gen })} · ${ic('heart', 'icx')}</div>`
}

export function install(): void {
  Zibbo003.release = releaseIdentityV1
}
