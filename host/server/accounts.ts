/*
 * Creates accounts, signs people in and out, and sets passwords or new addresses through links
 * sent by letter. Registering makes an account without a password; openLink sets one, and from
 * then on login accepts it. Login hands out a random token and files the session under the token's
 * digest. Accounts, letters and sessions all lie in server.world, and sessions are ended through
 * server.endSessions.
 */
import { randomHex, uuid } from '../../src/core/ids'
import { sha256 } from '../digest'
import type { Ground } from './ground'
import { opens, sealPassword } from './passwords'
import type { Letter } from './records'
import { refuse, text } from './refusal'
import { type Ask, account, anyone, type Room, type SignedIn } from './routes'

const MOST_SESSIONS = 8
const MOST_LETTERS = 50
const LINK_LIVES = 24 * 3_600_000
const SHORTEST = 10
const LONGEST = 128

const addressOf = (value: unknown) => text(value, 254).trim().toLowerCase()

function emailOf(value: unknown): string {
  const email = addressOf(value)
  return /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(email) ? email : refuse('EMAIL_INVALID')
}

/**
 * Accounts are keyed by id, so an address has to be searched for. The comparison is exact, which
 * is why callers pass it through addressOf or emailOf first.
 */
const known = (server: Ground, email: string) =>
  [...server.world.accounts.values()].find(one => one.email === email)

function send(server: Ground, to: string, accountId: string, about: Letter['about']): void {
  // Paced by receiving address, and before the letter is filed: five an hour, whoever asks for
  // them.
  server.pace(`letter ${to}`, 5, 3_600_000)
  const { letters } = server.world
  letters.push({ to, accountId, about, link: randomHex(16), at: server.now() })
  // With 51 letters the oldest one goes; below 50 the count is negative, and splice then removes
  // nothing.
  letters.splice(0, letters.length - MOST_LETTERS)
}

/**
 * What the page behind a letter's link does: it sets the final password, or takes over the new address. All devices
 * sign in anew afterwards.
 */
export function openLink(server: Ground, link: string, password = ''): boolean {
  const { accounts, letters } = server.world
  const letter = letters.find(one => one.link === link && server.now() - one.at < LINK_LIVES)
  const owner = accounts.get(letter?.accountId ?? '')
  // A refusal here leaves the letter in place, so a password that was too short can be followed by
  // a better one. A change of address needs no password at this point.
  if (!letter || !owner || (letter.about !== 'change' && password.length < SHORTEST)) return false
  // Taken out before anything is changed, so each link works once.
  letters.splice(letters.indexOf(letter), 1)
  if (letter.about === 'change') owner.email = letter.to
  else owner.password = sealPassword(password)
  server.endSessions(one => one.accountId === owner.id)
  return true
}

const ACCEPTED = { accepted: true }

/** Nobody learns from the answer whether an address has an account. */
const letter =
  (about: Letter['about'], isConfirmed: boolean) =>
  ({ server, body }: Ask) => {
    const email = emailOf(body.email)
    const owner = known(server, email)
    // An account without a password is unconfirmed. Resending passes false and reaches only those,
    // a forgotten password passes true and reaches only the others; a mismatch sends nothing but
    // gets the same answer.
    if (owner && Boolean(owner.password) === isConfirmed) send(server, email, owner.id, about)
    return ACCEPTED
  }

/** What can't be taken back, or shows everything, needs the password once more. */
export function askPassword({ server, account: { id, password }, body }: SignedIn): void {
  // Tries are counted per account and before the check, so everything that asks for the password
  // again shares the same ten a minute.
  server.pace(`password ${id}`, 10, 60_000)
  if (!password || !opens(text(body.password, LONGEST), password)) refuse('PASSWORD_DENIED', 403)
}

export const accounts: Room = {
  'POST /v1/auth/register': anyone(({ server, body }) => {
    const email = emailOf(body.email)
    // Only the length is checked; this password is not stored, as the final one is set through the
    // letter.
    if (text(body.password, LONGEST).length < SHORTEST) refuse('PASSWORD_INVALID')
    let owner = known(server, email)
    if (!owner) {
      owner = { id: uuid(), email, password: null, createdAt: server.now() }
      server.world.accounts.set(owner.id, owner)
    }
    // Registering a confirmed address again sends a recovery letter and leaves the account as it
    // is.
    send(server, email, owner.id, owner.password ? 'recover' : 'confirm')
    return ACCEPTED
  }),
  'POST /v1/auth/resend-verification': anyone(letter('confirm', false)),
  'POST /v1/auth/forgot-password': anyone(letter('recover', true)),
  'POST /v1/auth/login': anyone(({ server, body }) => {
    // addressOf instead of emailOf: a malformed address simply finds no account and ends in
    // AUTH_INVALID like a wrong password.
    const email = addressOf(body.email)
    server.pace(`login ${email}`, 10, 60_000)
    const owner = known(server, email)
    if (!owner?.password || !opens(text(body.password, LONGEST), owner.password))
      return refuse('AUTH_INVALID', 401)
    const mine = [...server.world.sessions.values()].filter(one => one.accountId === owner.id)
    // A map keeps the order of insertion, so the oldest session comes first. With 8 sessions this
    // is index 0, which makes room for the new one; with 7 it is index -1, hence undefined.
    const oldest = mine[mine.length - MOST_SESSIONS]
    if (oldest) server.endSessions(one => one === oldest)
    const token = randomHex(32)
    server.world.sessions.set(sha256(token), {
      id: uuid(),
      accountId: owner.id,
      playerId: null,
      deviceName: text(body.deviceName, 80),
      createdAt: server.now(),
    })
    return { token }
  }),
  'POST /v1/auth/logout': account(({ server, session }) => {
    server.endSessions(one => one === session)
    return ACCEPTED
  }),

  'GET /v1/account': account(({ session }) => ({ playerId: session.playerId })),
  'GET /v1/account/sessions': account(({ server, account: { id }, session }) => ({
    currentSessionId: session.id,
    sessions: [...server.world.sessions.values()]
      .filter(one => one.accountId === id)
      .map(({ id, deviceName, createdAt }) => ({
        id,
        device_name: deviceName,
        created_at: new Date(createdAt).toISOString(),
      })),
  })),
  'DELETE /v1/account/sessions/*': account(({ server, account: { id }, ids: [wanted] }) => {
    // Both conditions in one test: the id of another account's session gets the same 404 as an
    // unknown one.
    const ended = server.endSessions(one => one.id === wanted && one.accountId === id)
    return ended ? ACCEPTED : refuse('NOT_FOUND', 404)
  }),
  'POST /v1/account/email-change': account(ask => {
    const email = emailOf(ask.body.email)
    askPassword(ask)
    // An address in use gets no letter, yet the answer is the same. A free one replaces the old
    // address only when its link is opened.
    if (!known(ask.server, email)) send(ask.server, email, ask.account.id, 'change')
    return ACCEPTED
  }),
}
