/*
 * Plays whole matches through the test world, from the search or invitation to the reward, and
 * checks what each phone hears. wish builds valid options in which a test changes single fields,
 * and playing takes two players through ticket, join, ready and countdown. Time moves only when a
 * test calls pass, so the limits of the server can be met to the millisecond.
 */
import { expect, test } from 'vitest'
import type { PlainMap } from '../../src/core/numbers'
import { envelopeHash } from '../../src/multi/live/session'
import { PASSWORD, type TestPlayer, testWorld } from './test-world'

/**
 * One digit short on purpose: wish adds the last one, which makes the 36 characters that readWish
 * asks for.
 */
const LINE = '00000000-0000-0000-0000-00000000000'

function wish(world: ReturnType<typeof testWorld>, more: PlainMap = {}, line = '1') {
  const pet = { species: 'mopsi', klv: 5, bondLvl: 1, bond: 0, kxp: 0, tal: { atk: 3, def: 3, spd: 3 } }
  const appearance = { name: 'Lotta', stage: 'adult', acc: [], gold: false, form: null }
  return {
    mode: 'c4',
    ranked: false,
    players: 2,
    variant: 0,
    selection: 'chosen',
    difficulty: 'standard',
    ruleVersion: world.server.ruleVersion,
    local: {
      protocol: 'local-save-04-v1',
      profileId: 'p1',
      lineId: LINE + line,
      petId: 'a',
      pet: { ...pet, appearance },
    },
    ...more,
  }
}

/** Two players in a match that has begun. */
function playing(more: PlainMap = {}) {
  const world = testWorld()
  // Mia is first and gets seat 0, Ben gets seat 1. Their place also becomes the last digit of the
  // line id, so Ben's save is the one ending in 1.
  const players = [world.join('Mia').connect(), world.join('Ben').connect()]
  const tickets = players.map((one, i) =>
    one.ask('POST', '/v1/matchmaking/tickets', wish(world, more, String(i))),
  )
  // Mia's ticket was still queued when she got its id; Ben's search is what matched it, so it has
  // to be asked for again to learn the match.
  const { ticket } = players[0].ask('GET', `/v1/matchmaking/tickets/${tickets[0].data.ticketId}`).data
  const matchId = String((ticket as PlainMap).match_id)
  const say = (one: TestPlayer, type: string, rest: PlainMap = {}) => one.send({ type, matchId, ...rest })
  // Both join before either is ready, because any other frame from a seat that hasn't joined is
  // refused.
  for (const one of players) say(one, 'join')
  for (const one of players) say(one, 'ready')
  // Exactly the countdown: at 3000 ms the match becomes active.
  world.pass(3000)
  const view = (one: TestPlayer) => one.events.findLast(({ type }) => type === 'snapshot') as PlainMap
  // Without a given seat the packet goes to the other player: from index 0 to 1 and from 1 to 0.
  const relay = (one: TestPlayer, type: string, payload: PlainMap, to = 1 - players.indexOf(one)) =>
    say(one, 'relay', { packets: [{ to, body: { type, payload } }] })
  return { ...world, players, matchId, say, view, relay }
}

test('two who look for the same game meet, and only their own phone learns whose save it is', () => {
  const { players, view } = playing()
  const [mia, ben] = players
  expect(view(mia)).toMatchObject({ status: 'active', seat: 0, paused: false, mode: 'c4' })
  const { relay } = view(ben).state as { relay: PlainMap }
  expect(relay).toEqual({ family: 'legacy', sid: expect.any(String), nonce: expect.any(String) })
  const roster = view(ben).roster as { nickname: string; pet: PlainMap }[]
  // Seen from Ben's phone, so only his own row carries _local04.
  expect(roster.map(({ nickname, pet }) => [nickname, '_local04' in pet])).toEqual([
    ['Mia', false],
    ['Ben', true],
  ])
})

test('both have to agree before anybody is paid, and each is paid once', () => {
  const { players, relay, matchId } = playing()
  const [mia, ben] = players
  // Seat 1 wins, which is Ben. The hash is made over these fields, before it is added to them
  // itself.
  const said = { game: 'c4', matchId: 'm-1', winner: 1, score: 3, scores: [1, 2] }
  const resultHash = envelopeHash(said)
  const result = { ...said, resultHash }
  // Ben agrees before anything has been proposed, so this must not count later on.
  relay(ben, 'game-result-commit-ack', { matchId: 'm-1', resultHash })
  // Not what was agreed on
  relay(mia, 'game-result', { ...result, winner: 0 })
  // The hash is the right one, but the result Mia sent with it names another winner, so agreeing
  // to it settles nothing either.
  relay(ben, 'game-result-commit-ack', { matchId: 'm-1', resultHash })
  relay(mia, 'game-result', result)
  expect(mia.events.at(-1)?.type).not.toBe('result')
  // Only now does the agreement follow the matching result, and the match ends.
  relay(ben, 'game-result-commit-ack', { matchId: 'm-1', resultHash })
  const told = {
    type: 'result',
    matchId,
    result: { aborted: false, winner: 1, relayResult: { proposal: result } },
  }
  expect(mia.events.findLast(({ type }) => type === 'result')).toMatchObject(told)

  const proofs = () => ben.ask('GET', `/v1/local04/awards/${LINE}1`).data.awards as PlainMap[]
  const [{ rewardId, seat }] = proofs()
  // The reward belongs to Ben's seat. Mia asks for the same line id and gets an empty list, since
  // the line alone opens nothing.
  expect([seat, mia.ask('GET', `/v1/local04/awards/${LINE}1`).data]).toEqual([1, { awards: [] }])
  const confirm = (one: TestPlayer) =>
    one.ask('POST', `/v1/local04/awards/${rewardId}/ack`, { lineId: `${LINE}1` })
  expect(confirm(mia).status).toBe(404)
  // A second confirmation is answered like the first, so a phone that lost the answer can simply
  // ask again. Afterwards the reward is gone from the list.
  expect([confirm(ben), confirm(ben)].map(({ data }) => data.acknowledged)).toEqual([true, true])
  expect(proofs()).toEqual([])
})

test('a broken line holds the match; who comes back within a minute goes on', () => {
  const { players, view, say, pass, matchId } = playing()
  const [mia, ben] = players
  ben.plug?.close()
  // Ten seconds short of the limit, so the match is held but not given up.
  pass(50_000)
  expect(view(mia)).toMatchObject({ paused: true, pauseReason: 'connection' })
  ben.connect()
  say(ben, 'join')
  expect(view(mia)).toMatchObject({ paused: false, status: 'active' })
  ben.plug?.close()
  // A tick writes down the loss, not the closing itself. The short step lets that happen first;
  // the minute is counted from there.
  pass(1)
  pass(60_000)
  expect(mia.events.findLast(({ type }) => type === 'result')).toMatchObject({
    result: { aborted: true, reason: 'connection' },
  })
  ben.connect()
  say(ben, 'join')
  expect(ben.events.at(-1)).toEqual({ type: 'error', code: 'MATCH_ENDED' })
  // The match is over for joining, but it can still be looked up.
  expect(ben.ask('GET', `/v1/online/matches/${matchId}`).data.match).toMatchObject({ status: 'aborted' })
})

test('a ranked fight is decided by the server, move by move', () => {
  const { players, view, say } = playing({ mode: 'arena', ranked: true })
  // Both are ready and the countdown is over, yet a ranked match stays held until each phone has
  // reported its view.
  expect(view(players[0])).toMatchObject({ paused: true, pauseReason: 'view', awaitingView: true })
  for (const one of players) say(one, 'view-ready')
  const isOver = () => players[0].events.some(({ type }) => type === 'result')
  // Each round reads the turn and the revision anew, because every accepted move raises the
  // revision by one.
  while (!isOver()) {
    const { turn, revision } = view(players[0]).state as { turn: string; revision: number }
    // Turn A belongs to seat 0, so on any other turn the pair is reversed and own is still the one
    // to move.
    const [own, other] = turn === 'A' ? players : [...players].reverse()
    // The wrong player tries first and with the current revision, so the turn is the only reason
    // left to refuse.
    say(other, 'input', { action: { revision, move: 'sammeln' } })
    expect(other.events.at(-1)).toEqual({ type: 'error', code: 'NOT_YOUR_TURN' })
    say(own, 'input', { action: { revision, move: 'sammeln', inputId: 'x' } })
    const { lastEvent } = view(own).state as { lastEvent: PlainMap }
    expect(lastEvent).toMatchObject({ revision: revision + 1, move: 'sammeln', before: { revision, turn } })
  }
  expect(players[0].events.findLast(({ type }) => type === 'result')).toMatchObject({
    result: { rated: true, relayResult: { family: 'legacy', proposal: { game: 'arena' } } },
  })
})

// Each row spoils one field of a valid wish for an unranked c4 for two. Three players fail because
// c4 is no room game, and ranked fails because only the arena has it.
test.each([
  ['UPDATE_REQUIRED', { ruleVersion: 'old' }],
  ['PLAYER_COUNT', { players: 3 }],
  ['RANKED_MODE', { ranked: true }],
  ['OPTIONS_INVALID', { mode: 'fruit' }],
  ['OPTIONS_INVALID', { local: {} }],
])('a search is refused: %s', (code, more) => {
  const world = testWorld()
  const mia = world.join('Mia')
  const answer = mia.ask('POST', '/v1/matchmaking/tickets', wish(world, more))
  expect(answer.data).toEqual({ error: { code } })
})

test('an invitation lasts a minute; accepted twice, it leads to one match', () => {
  const world = testWorld()
  const [mia, ben] = [world.join('Mia').connect(), world.join('Ben')]
  world.befriend(mia, ben)
  const invite = () =>
    mia.ask('POST', '/v1/online/challenges', { publicId: ben.publicId, options: wish(world) }).data
  // Ben has an account but no line yet, and an invitation needs a friend who is connected.
  expect(invite()).toEqual({ error: { code: 'FRIEND_OFFLINE' } })
  ben.connect()
  const answer = (id: unknown) =>
    ben.ask('POST', `/v1/online/challenges/${id}`, { action: 'accept', options: wish(world) }).data
  const late = invite().id
  // At exactly 60 seconds the invitation has already expired.
  world.pass(60_000)
  expect(answer(late)).toEqual({ error: { code: 'CHALLENGE_EXPIRED' } })
  const { id } = invite()
  expect(ben.ask('GET', '/v1/social/inbox').data.invitations).toMatchObject([
    { id, kind: 'pair', state: 'pending', outgoing: false, nickname: 'Mia', matchId: null },
  ])
  const accepted = answer(id)
  expect(accepted).toEqual({ state: 'accepted', matchId: expect.any(String) })
  // The same match id comes back, so a repeated press opens no second match. Mia is in it without
  // having answered anything herself.
  expect(answer(id)).toEqual(accepted)
  expect(mia.ask('GET', '/v1/local04/status').data).toEqual({ activeMatchId: accepted.matchId })
})

test('whoever deletes the account takes the own invitations along', () => {
  const world = testWorld()
  const [mia, ben] = [world.join('Mia').connect(), world.join('Ben').connect()]
  mia.ask('POST', '/v1/online/challenges', { publicId: ben.publicId, options: wish(world) })
  mia.ask('POST', '/v1/account/deletion-request', { password: PASSWORD })
  expect(ben.ask('GET', '/v1/social/inbox').data.invitations).toEqual([])
  // Nothing is expected after this step; it lets the clock run on past the deleted account, and
  // the test fails if that throws.
  world.pass(60_000)
})

test('a phone that says what nobody understands is told so', () => {
  const { players, say } = playing()
  const [mia] = players
  // The second name exists on every plain object by inheritance, so a careless lookup in the table
  // of frames would find a function there.
  for (const type of ['dance', 'toString']) {
    say(mia, type)
    expect(mia.events.at(-1)).toEqual({ type: 'error', code: 'FRAME_INVALID' })
  }
})

test('a group begins with those who come', () => {
  const world = testWorld()
  const [mia, ben, eva, tom] = ['Mia', 'Ben', 'Eva', 'Tom'].map(name => world.join(name).connect())
  for (const friend of [ben, eva, tom]) world.befriend(mia, friend)
  const options = wish(world, { mode: 'cards', players: 4 })
  const publicIds = [ben, eva, tom].map(({ publicId }) => publicId)
  const { id } = mia.ask('POST', '/v1/social/invitations', { publicIds, options }).data
  const answer = (one: TestPlayer, action: string) =>
    one.ask('POST', `/v1/social/invitations/${id}`, { action, options }).data
  // One yes of three doesn't start the group yet: it waits for the others or for the end of the
  // minute.
  expect(answer(ben, 'accept')).toEqual({ state: 'pending', matchId: null })
  answer(eva, 'decline')
  // Eva has declined and Tom has said nothing, so when time is up the match opens with Mia and Ben
  // alone.
  world.pass(60_000)
  const [match] = [...world.server.world.matches.values()]
  expect(match.seats).toHaveLength(2)
  // Ben learns the match by accepting again, while Tom's first yes comes too late.
  expect(answer(ben, 'accept')).toEqual({ state: 'accepted', matchId: match.id })
  expect(answer(tom, 'accept')).toEqual({ error: { code: 'CHALLENGE_EXPIRED' } })
})
