/*
 * Answers the two questions that need no account: how the server stands, and a letter to those who
 * run it. announce stores one window of repairs in the world, and the status is worked out from
 * that window and the clock on every request. Nothing has to switch it on or off.
 */
import { randomHex } from '../../src/core/ids'
import { isPlainMap } from '../../src/core/numbers'
import type { Ground } from './ground'
import { isMaintained } from './look-up'
import type { Enquiry } from './records'
import { refuse } from './refusal'
import { anyone, type Room } from './routes'

/**
 * Also the list of required fields, since FIELDS is taken from its keys: a new entry here is
 * demanded of every letter.
 */
const LONGEST = { name: 80, email: 254, subject: 120, message: 6000 }
const FIELDS = Object.keys(LONGEST) as (keyof Enquiry)[]

/** Announces repairs: they begin in so many minutes and last that long. */
export function announce(server: Ground, { inMinutes = 0, minutes = 10 } = {}): void {
  const announcedAt = server.now()
  // With 5 and 10 minutes, repairs begin 300,000 ms from now and end at 900,000 ms. A second call
  // replaces the window before.
  const startsAt = announcedAt + inMinutes * 60_000
  const endsAt = startsAt + minutes * 60_000
  server.world.maintenance = { id: randomHex(16), announcedAt, startsAt, endsAt, purpose: 'update' }
}

/**
 * Cuts the milliseconds off: 12:00:00.000Z becomes 12:00:00Z.
 */
const stamp = (time: number) => new Date(time).toISOString().replace(/\.\d+/, '')

function stateOf(server: Ground) {
  // Being down outweighs any planned repairs.
  if (server.isDown) return { state: 'down', reason: 'unknown' }
  const { maintenance } = server.world
  if (isMaintained(server)) return { state: 'maintenance', reason: 'planned' }
  return { state: maintenance && server.now() < maintenance.startsAt ? 'announced' : 'open', reason: null }
}

/** What everybody may know and ask without an account. */
export const notices: Room = {
  'GET /status': anyone(({ server }) => {
    const { maintenance } = server.world
    const isPast = maintenance && server.now() >= maintenance.endsAt
    // The zeros only keep stamp working without a window; the times made from them are never sent.
    const { startsAt = 0, endsAt = 0, announcedAt = 0, ...window } = maintenance ?? {}
    const times = { announcedAt: stamp(announcedAt), startsAt: stamp(startsAt), endsAt: stamp(endsAt) }
    return {
      schema: 1,
      productId: 'zibbo',
      generatedAt: stamp(server.now()),
      ...stateOf(server),
      window: maintenance && !isPast ? { ...window, ...times } : null,
      lastMaintenance: isPast
        ? { startedAt: times.startsAt, endedAt: times.endsAt, reason: 'planned', overrun: false }
        : null,
    }
  }),

  'POST /contact': anyone(({ server, body: { requestId, enquiry } }) => {
    const { enquiries } = server.world
    if (typeof requestId !== 'string' || !isPlainMap(enquiry)) return refuse('INVALID_FIELDS')
    const given = enquiry as unknown as Enquiry & { website: unknown }
    const fits = FIELDS.every(key => typeof given[key] === 'string' && given[key].length <= LONGEST[key])
    const isWhole = fits && /^\S+@\S+\.\S+$/.test(given.email) && given.subject && given.message
    // The four fields and website, nothing more: a sixth key is refused.
    if (!isWhole || Object.keys(enquiry).length !== FIELDS.length + 1) refuse('INVALID_FIELDS')
    // A letter sent again under the same id doesn't count towards the limit of three in ten
    // minutes.
    if (!enquiries.has(requestId)) server.pace('contact', 3, 600_000, 'RATE_LIMIT')
    const { website, ...letter } = given
    // No person fills the field that nobody sees; a machine is thanked, and that is all
    if (website === '') enquiries.set(requestId, letter)
    return { code: 'ACCEPTED' }
  }),
}
