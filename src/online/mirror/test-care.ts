/*
 * Gives care tests a phone without a device or a server: a real Identity on top of a made-up
 * native app. Frames that the code sends are collected in frames, and say plays the server's part
 * by emitting events. The timers are Vitest's fake ones from the call of careLine on, so time
 * passes only when a test moves it.
 */
import { vi } from 'vitest'
import type { PlainMap } from '../../core/numbers'
import { Identity, type OnlineEvent } from '../identity'
import { CARE_RULE_VERSION, RULE_VERSION } from '../rule-version'
import type { CareFrame, GuestHost } from './care-stream'

export const care = (revision: number, more: PlainMap = {}) => ({
  state: { pets: [{ id: 'a' }], activeIdx: 0, revision },
  rule_version: CARE_RULE_VERSION,
  revision,
  ...more,
})

/** A phone whose app writes down what goes out; the test is the server. */
export function careLine() {
  vi.useFakeTimers()
  const frames: CareFrame[] = []
  const kept: { record: unknown } = { record: null }
  // Set takes to false and the app is busy: send answers false and notes nothing down.
  const line = { takes: true, connected: 0 }
  const native = {
    status: () =>
      JSON.stringify({
        enabled: true,
        signedIn: true,
        playerId: 'me',
        playMode: 'guest',
        importRequest: 'r',
      }),
    poll: () => '[]',
    // Counts the connections and answers true each time.
    connect: () => ++line.connected > 0,
    connectGuest: () => ++line.connected > 0,
    disconnect: vi.fn(),
    send(_id: string, _epoch: number, text: string) {
      if (line.takes) frames.push(JSON.parse(text))
      return line.takes
    },
    // With nothing kept this gives the text 'null', not an empty one.
    guestRead: () => JSON.stringify(kept.record),
    guestWrite(_id: string, _epoch: number, text: string) {
      kept.record = JSON.parse(text)
      return true
    },
  }
  const profile = { id: 'p1', epoch: 1 }
  const identity = new Identity(
    () => native as unknown as GuestHost,
    () => ({ ...profile }),
  )
  identity.start()
  /** The server says something, and everybody has heard it. */
  const say = async (type: string, more: PlainMap = {}) => {
    identity.emit({ type, ...more } as OnlineEvent)
    // Lets timers due within 30 ms run, and the promises between them, before the test looks.
    await vi.advanceTimersByTimeAsync(30)
  }
  const greet = () => say('hello', { protocol: 1, ruleVersion: RULE_VERSION, epoch: 'e1' })
  return { identity, native, frames, line, kept, profile, say, greet }
}
