/*
 * Plays sign-up, sign-in, password reset and the choice of a player against a test server whose
 * clock is moved on by hand. Requests return a status and data, and letters are read straight from
 * the server's world, so a test can open a link as the receiver would.
 */
import { expect, test } from 'vitest'
import { openLink } from './accounts'
import { PASSWORD, register, testWorld } from './test-world'

/**
 * A successful answer has no error, so its second item is undefined.
 */
const code = ({ status, data }: { status: number; data: object }) => [
  status,
  (data as { error?: { code: string } }).error?.code,
]

test('whoever opens the link in the letter signs in, and nobody else', () => {
  const { server, signIn } = testWorld()
  expect(code(signIn('mia@example.org'))).toEqual([401, 'AUTH_INVALID'])
  // The password sent along here opens nothing yet, as the next line shows. The capitals make no
  // difference: the server keeps addresses in lower case.
  server.ask('', 'POST', '/v1/auth/register', { email: 'Mia@Example.org', password: PASSWORD })
  expect(code(signIn('mia@example.org'))).toEqual([401, 'AUTH_INVALID'])
  register(server, 'mia@example.org')
  expect(signIn('mia@example.org').status).toBe(200)
  expect(code(signIn('mia@example.org', 'another long one'))).toEqual([401, 'AUTH_INVALID'])
})

test('no answer tells whether an address has an account, and nothing holds a password', () => {
  const { server, join } = testWorld()
  join('Mia')
  // After the register round the stranger has an account as well, but without a password, so the
  // later rounds compare a confirmed account with an unconfirmed one.
  for (const path of ['register', 'forgot-password', 'resend-verification']) {
    const ask = (email: string) =>
      server.ask('', 'POST', `/v1/auth/${path}`, { email, password: 'ten letters and more' })
    expect(ask('mia@example.org')).toEqual(ask('stranger@example.org'))
  }
  // Spreading the sessions map yields its keys too, so those are searched along with the values.
  const kept = JSON.stringify([...server.world.accounts.values(), ...server.world.sessions])
  expect(kept).not.toContain(PASSWORD)
})

test('guessing a password soon ends', () => {
  const { server, signIn, pass } = testWorld()
  register(server, 'mia@example.org')
  // Ten tries a minute are allowed, so the eleventh is turned away even with the right password.
  for (let i = 0; i < 10; i++) signIn('mia@example.org', `guess number ${i}`)
  expect(code(signIn('mia@example.org'))).toEqual([429, 'RATE_LIMITED'])
  pass(60_000)
  expect(signIn('mia@example.org').status).toBe(200)
})

test('a forgotten password is set anew by letter, which signs all devices out', () => {
  const { server, join, signIn } = testWorld()
  const mia = join('Mia').connect()
  server.ask('', 'POST', '/v1/auth/forgot-password', { email: 'mia@example.org' })
  // Five characters are too few, and the refusal does not use up the link: the next line opens the
  // same one.
  expect(openLink(server, server.world.letters[0].link, 'short')).toBe(false)
  expect(openLink(server, server.world.letters[0].link, 'a new long one')).toBe(true)
  expect(code(mia.ask('GET', '/v1/account'))).toEqual([401, 'AUTH_INVALID'])
  expect(mia.events.at(-1)).toMatchObject({ type: 'disconnected', code: 1008 })
  expect(signIn('mia@example.org', 'a new long one').status).toBe(200)
})

test('one press makes one player, and nobody plays as somebody else', () => {
  const { join } = testWorld()
  const [mia, ben] = [join('Mia'), join('Ben')]
  const bind = () => mia.ask('POST', '/v1/players/bind', { profileBinding: 'Mia', nickname: 'Mia' })
  expect(bind()).toEqual(bind())
  const { players } = mia.ask('GET', '/v1/players').data as { players: { id: string; public_id: string }[] }
  expect(players.map(one => one.public_id)).toEqual([mia.publicId])
  // Somebody else's player gets the answer NOT_FOUND, not a hint that it exists.
  expect(code(ben.ask('POST', '/v1/session/player', { playerId: players[0].id }))).toEqual([404, 'NOT_FOUND'])
})
