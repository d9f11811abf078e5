import { randomHex } from '../../src/core/ids'
import { isPlainMap } from '../../src/core/numbers'
import { anyone, type Room, refuse } from './routes'
import type { GameServer } from './server'

/** Repairs that were announced; their times decide what the server does and says. */
export interface Maintenance {
  id: string
  announcedAt: number
  startsAt: number
  endsAt: number
  purpose: 'update' | 'backup' | 'server'
}

/** A letter to the makers, from the form in the game. */
export interface Enquiry {
  name: string
  email: string
  subject: string
  message: string
}

const LONGEST = { name: 80, email: 254, subject: 120, message: 6000 }
const FIELDS = Object.keys(LONGEST) as (keyof Enquiry)[]

/** Announces repairs: they begin in so many minutes and last that long. */
export function announce(server: GameServer, { inMinutes = 0, minutes = 10 } = {}): void {
  const announcedAt = server.now()
  const startsAt = announcedAt + inMinutes * 60_000
  const endsAt = startsAt + minutes * 60_000
  server.world.maintenance = { id: randomHex(16), announcedAt, startsAt, endsAt, purpose: 'update' }
}

export function isMaintained(server: GameServer): boolean {
  const { startsAt = 0, endsAt = 0 } = server.world.maintenance ?? {}
  return server.now() >= startsAt && server.now() < endsAt
}

const stamp = (time: number) => new Date(time).toISOString().replace(/\.\d+/, '')

function stateOf(server: GameServer) {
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
    if (!isWhole || Object.keys(enquiry).length !== FIELDS.length + 1) refuse('INVALID_FIELDS')
    if (!enquiries.has(requestId)) server.pace('contact', 3, 600_000, 'RATE_LIMIT')
    const { website, ...letter } = given
    // No person fills the field that nobody sees; a machine is thanked, and that is all
    if (website === '') enquiries.set(requestId, letter)
    return { code: 'ACCEPTED' }
  }),
}
