import { byteLength, isPlainMap, type PlainMap } from '../../core/numbers'
import { checkFields } from '../fields'
import { checkControls, PetOriginalStateImport } from '../projection'

/** What belongs to this phone or to an account, and never leaves with a copy. */
const STAYS = 'profiles007 photos files photoData auth identity account credentials'.split(' ')

/** What only a backup takes along, beside all that may leave the device. */
const ALSO = 'controls043 tx playerNickname _localSave04 _localAwards04 _localMatches04 _localDepth04'.split(
  ' ',
)

const SECRETS = '__proto__ constructor prototype accessToken refreshToken password passwordHash'.split(' ')
const DEEPEST = 48
const LARGEST = 2_097_152

const fail = (code: string): never => {
  throw new Error(code)
}

function checkInside(value: unknown, level: number): void {
  if (level > DEEPEST) fail('CLOUD_SCHEMA')
  if (typeof value !== 'object' || value === null) return
  for (const [key, inner] of Object.entries(value)) {
    if (SECRETS.includes(key)) fail('CLOUD_PRIVATE_FIELD')
    checkInside(inner, level + 1)
  }
}

/** The state as a backup, a restored copy and the phone's save code have it. */
export function backupSnapshot(state: object): string {
  const admitted = [...PetOriginalStateImport.fields, ...ALSO]
  const copy: PlainMap = {}
  for (const [key, value] of Object.entries(state)) {
    if (STAYS.includes(key) || key.startsWith('_online')) continue
    if (!admitted.includes(key)) fail('CLOUD_SCHEMA')
    copy[key] = value
  }
  if (isPlainMap(copy._localSave04)) {
    const { installationId: _phone, ...line } = copy._localSave04
    copy._localSave04 = line
  }
  checkFields(copy)
  if (copy.controls043 !== undefined && !checkControls(copy.controls043)) fail('CLOUD_CONTROLS043')
  checkInside(copy, 0)
  const text = JSON.stringify(copy)
  if (byteLength(text) > LARGEST) fail('CLOUD_SIZE')
  return text
}

export const published = { PetBackupSnapshot04: backupSnapshot }
