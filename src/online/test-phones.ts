import { vi } from 'vitest'
import { onlineClient } from '../../host/online'
import { OpenRoad } from '../../host/server/road'
import { GameServer } from '../../host/server/server'
import { PASSWORD, register } from '../../host/server/test-world'
import { Transport } from './channel'
import { Identity, type OnlineEvent } from './identity'
import { RULE_VERSION } from './rule-version'

/** Phones in one world with one game server; time goes by when the test says so. */
export function testPhones() {
  vi.useFakeTimers({ now: Date.UTC(2026, 0, 5, 12) })
  const server = new GameServer({ ruleVersion: RULE_VERSION })
  const road = new OpenRoad(server)

  const phone = (name: string) => {
    const cells = new Map<string, string>()
    const store = {
      getItem: (key: string) => cells.get(key) ?? null,
      setItem: (key: string, text: string) => void cells.set(key, text),
    }
    const profile = { id: `p-${name}`, epoch: 1 }
    const isActive = (id: string, epoch: number) => id === profile.id && epoch === profile.epoch
    const native = onlineClient({ name, store, road, isActive, wake() {} })
    const identity = new Identity(
      () => native,
      () => ({ ...profile }),
    )
    const channel = new Transport(identity)
    const events: OnlineEvent[] = []
    channel.on(event => events.push(event))
    return {
      identity,
      channel,
      native,
      /** What the channel has told. */
      events,
      kept: cells,
      /** Another profile plays on this phone from now on. */
      switchProfile: () => Object.assign(profile, { id: `q-${name}`, epoch: profile.epoch + 1 }),
      async signIn() {
        const email = `${name}@example.org`
        register(server, email)
        identity.enable(true)
        await answered(identity.login(email, PASSWORD))
        return answered(identity.bind(name))
      },
    }
  }

  return { server, road, phone }
}

/** Lets the phones ask for their answers until this one is there. */
export async function answered<T>(asked: Promise<T>): Promise<T> {
  let isOver = false
  const over = asked.finally(() => {
    isOver = true
  })
  over.catch(() => {})
  for (let i = 0; i < 400 && !isOver; i++) await vi.advanceTimersByTimeAsync(100)
  return over
}
