import { expect, test, vi } from 'vitest'
import type { PlainMap } from '../../core/numbers'
import type { Transport } from '../channel'
import type { Identity, OnlineEvent } from '../identity'
import type { MatchLink } from './links'
import { MatchManager } from './manager'

/** A match that is being played, with what its player gets to see of the end. */
async function playing() {
  const told: string[] = []
  /** Whether the server can be told anything, and the match that it is about. */
  const line = { isThere: true, matchId: 'm' }
  const player = { signedIn: true, playerId: 'mia' }
  // The manager registers one listener with the transport and one with the identity. They are
  // caught here so that a case can play the server or the app.
  let hear: (event: OnlineEvent) => void = () => {}
  let learn = hear
  const link = {
    launching: false,
    pendingResult: null as PlainMap | null,
    start: () => true,
    control: () => true,
    connectionLost: () => told.push('cut'),
    approve: () => true,
    stop: () => told.push('stopped'),
  } satisfies MatchLink
  const manager = new MatchManager({
    identity: {
      context: { id: 'p1', epoch: 1 },
      identity: player,
      on(listener: typeof learn) {
        learn = listener
      },
    } as unknown as Identity,
    transport: {
      // Read anew each time, so a case can change the match of the line while the manager is at
      // work.
      get matchId() {
        return line.matchId
      },
      on(listener: typeof hear) {
        hear = listener
      },
      finishMatch() {},
      // Without a line leaving fails, and the word is written only when the message would have
      // gone out.
      async leave() {
        if (!line.isThere) throw new Error('MATCH_LEAVE_SEND')
        told.push('left')
      },
    } as unknown as Transport,
    check: async () => {},
    link: () => link,
    // Without a line the payment never comes to an end, neither well nor badly, so only a time
    // limit can free whoever waits for it.
    settle: async () => (line.isThere ? told.push('paid') : new Promise(() => {})),
    whenShown: () => undefined,
    openPanel: async () => told.push('lobby'),
    closePanel: async () => {},
    closeGame() {},
    tellAbort: reason => told.push(reason),
    tellEnd: () => told.push('over'),
    tellProblem: code => told.push(code),
  })
  const snapshot = { execution: 'handset-relay-v1', status: 'active', matchId: 'm', mode: 'petpong', seat: 0 }
  // The match has begun by the time a case gets hold of anything.
  await manager.snapshot(snapshot)
  const after = async (news: () => void) => {
    news()
    // A timer runs only after the promises that are ready have been worked off, so what the
    // manager does in answer to the news has happened by then.
    await new Promise(done => setTimeout(done))
    return told
  }
  const end = (result: PlainMap) => after(() => hear({ type: 'result', matchId: 'm', result }))
  /** The sign-in has ended: the app says so, or the line that has closed. */
  const signOut = (by: 'app' | 'line') =>
    after(() => {
      line.matchId = ''
      // When only the line closes, the app still believes that it is signed in, and the news comes
      // as an error of the transport instead.
      player.signedIn = by === 'line'
      if (by === 'app') learn({ type: 'identity' })
      else hear({ type: 'error', code: 'AUTH_INVALID' })
    })
  const replace = () => after(() => hear({ type: 'error', code: 'SESSION_REPLACED' }))
  return { link, end, line, manager, player, replace, signOut, snapshot, told }
}

/**
 * What both phones have agreed on. The player sits at seat 0, so the first row is the one compared
 * with the pending result.
 */
const AGREED = { family: 'room007', results: [{ score: 7, winner: 0 }] }

test('the server pays for what this phone has come to as well', async () => {
  const { link, end } = await playing()
  link.pendingResult = { winner: 0, score: 7 }
  expect(await end({ aborted: false, relayResult: AGREED })).toEqual(['paid'])
})

test('whoever was cut off at the end is led to where the reward comes in', async () => {
  const { end } = await playing()
  // Neither this phone nor the server's message has a result to compare, so nothing is paid here
  // and the player goes to the lobby.
  expect(await end({ aborted: false })).toEqual(['stopped', 'lobby', 'over'])
})

test('another result than this phone has come to is not paid', async () => {
  const { link, end } = await playing()
  // 6 points here against 7 in the agreed result are enough to refuse the payment.
  link.pendingResult = { winner: 0, score: 6 }
  expect(await end({ aborted: false, relayResult: AGREED })).toEqual(['cut', 'MATCH_RESULT_BINDING'])
})

test('whoever leaves right after the end takes no reward along', async () => {
  const { manager, link, end } = await playing()
  link.pendingResult = { winner: 0, score: 7 }
  // Not awaited yet, so the result arrives while the player is on the way out. The payment still
  // comes before the stop.
  const left = manager.openPanel()
  const told = await end({ aborted: false, relayResult: AGREED })
  await left
  expect(told).toEqual(['paid', 'stopped', 'lobby'])
})

test('nobody has to wait for a reward until the line is back', async () => {
  // The clock is replaced before the match begins, so that no timer runs on real time.
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout'] })
  const { line, manager, link, snapshot, end, told } = await playing()
  link.pendingResult = { winner: 0, score: 7 }
  const agreed = { aborted: false, relayResult: AGREED }
  line.isThere = false
  // Can't be awaited, as its own timer stands still until the clock is moved on below.
  void end(agreed)
  const left = manager.openPanel()
  await vi.advanceTimersByTimeAsync(5000)
  await left
  vi.useRealTimers()
  // Taking the words out empties the shared list, so the last check sees only what comes after the
  // line is back.
  expect(told.splice(0)).toEqual(['stopped', 'lobby', 'over'])
  line.isThere = true
  // Unlike a match that was left in the middle, this one may be entered again, and its reward is
  // paid then.
  await manager.snapshot(snapshot)
  expect(await end(agreed)).toEqual(['paid'])
})

test('a match that ends as soon as it begins is in nobody’s way', async () => {
  const { line, manager, snapshot } = await playing()
  manager.close()
  // The beginning is left running while the line loses its match, which makes it fail. The next
  // match must not be held up by that.
  const begins = manager.snapshot(snapshot)
  line.matchId = ''
  await expect(begins).rejects.toThrow('MATCH_PROFILE_CHANGED')
  line.matchId = 'n'
  expect(await manager.snapshot({ ...snapshot, matchId: 'n' })).toBe(true)
})

test.each(['app', 'line'] as const)(
  'who is signed out during a match (%s) is told, and can play the next one',
  async by => {
    const { line, manager, player, signOut, snapshot } = await playing()
    // Whether a cut is reported on the way is left open here; what counts is that the game stops
    // and the lobby opens.
    expect((await signOut(by)).filter(word => word !== 'cut')).toEqual(['stopped', 'lobby'])
    player.signedIn = true
    line.matchId = 'm'
    // The match from before the sign-out is refused even after signing in again, while one with a
    // new id begins.
    expect(await manager.snapshot(snapshot)).toBe(false)
    line.matchId = 'n'
    expect(await manager.snapshot({ ...snapshot, matchId: 'n' })).toBe(true)
  },
)

test('who takes the line to another phone during a match reads here that it is over, and keeps the line there', async () => {
  const { manager, replace, snapshot, told } = await playing()
  expect(await replace()).toEqual(['cut', 'stopped', 'SESSION_REPLACED'])
  // Back here, the player isn't taken into it again
  expect(await manager.snapshot(snapshot)).toBe(false)
  // The first three words were checked above. The leaving is sent only now, when the same match is
  // offered to this phone again.
  expect(told.slice(3)).toEqual(['left', 'lobby'])
})

test('who is signed out after a match looks at the result in peace, and can leave it', async () => {
  const { end, link, manager, signOut, told } = await playing()
  link.pendingResult = { winner: 0, score: 7 }
  await end({ aborted: false, relayResult: AGREED })
  // The result stays on show: signing out adds no word to the list. Only opening the panel stops
  // the game.
  expect(await signOut('app')).toEqual(['paid'])
  await manager.openPanel()
  expect(told).toEqual(['paid', 'stopped', 'lobby'])
})

test('nobody is taken back into a match that was left without a line, however often the line breaks', async () => {
  const { line, manager, snapshot, told } = await playing()
  line.isThere = false
  await manager.openPanel()
  // The leaving couldn't be sent before, so it is tried again with each snapshot of that match. It
  // fails while there is no line, and goes through once there is one.
  await expect(manager.snapshot(snapshot)).rejects.toThrow('MATCH_LEAVE_SEND')
  line.isThere = true
  expect(await manager.snapshot(snapshot)).toBe(false)
  expect(told).toEqual(['stopped', 'lobby', 'left', 'lobby'])
})
