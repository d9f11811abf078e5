import { app } from './app'
import { postman } from './contact'
import { phoneName, saveBridge, saved, store, trouble } from './device'
import { liveRadio, qrCamera } from './live'
import { nearbyRooms } from './nearby'
import { onlineClient } from './online'
import { statusReader } from './status'
import { releaseOf, updater } from './updates'
import { enterWorld } from './world-port'

/**
 * A stand-in for the phone app, to try the game as it runs there. Faults come by request, in the address
 * (`phone.html?fail=write&with=lost&late=2000`) or in the console: `phone.fail('write', 'storage_full')`,
 * `phone.late(2000)`, `phone.sound()`. Two windows are two phones that can meet when one has a name:
 * `phone.html?phone=ben`. All share one game server, with faults of its own: `phone.server({ late: 2000 })`.
 */

const asked = new URLSearchParams(location.search)
const edition = asked.get('edition') ?? ''

const { road, ...world } = enterWorld()

const online = onlineClient({
  name: phoneName,
  store,
  road,
  isActive(id, epoch) {
    const found = saved.read()
    return found.ok && found.profileId === id && found.epoch === epoch
  },
  wake: () => dispatchEvent(new Event('pet-online-native')),
})

const { camera, show } = qrCamera()

export const phone = {
  show,
  ...trouble,
  ...world,
  /** As when the player looks at another app for a while. */
  pause: () => dispatchEvent(new Event('pet-online-pause')),
  resume: () => dispatchEvent(new Event('pet-online-resume')),
}

Object.assign(window, {
  phone,
  // That it is there tells the game where it runs
  PetOnlineNative: trouble.wrap(online),
  PetServerStatusNative: trouble.wrap(statusReader(road)),
  PetContactNative: trouble.wrap(postman(road)),
  PetSaveBridge007: saveBridge(),
  PetBridge: trouble.wrap({
    ...app(),
    ...releaseOf(edition),
    ...(edition === 'velmo' && updater(asked.get('update') ?? '')),
    ...nearbyRooms(new BroadcastChannel('phones')),
    ...liveRadio(new BroadcastChannel('radio')),
    ...camera,
  }),
})

// Who touches one phone doesn't leave the game on the other, as with two windows of a browser
addEventListener('blur', event => event.stopImmediatePropagation())

const call = asked.get('fail')
if (call) phone.fail(call, asked.get('with') ?? undefined)
phone.late(Number(asked.get('late')) || 0)
