/*
 * Opens, announces and closes the line to the online services as play, sign-in, network and the
 * social setting change. Requests go through resume, which lets one start run at a time, and start
 * looks again after its waits whether its result is still wanted. The sign for that is
 * services.generation: leaving the app or changing the player raises it, and a start that finds
 * another number gives up without a word. Failures nobody asked for go to tellOutage, while
 * setSocial passes its own on to the caller.
 */
import { quietly } from '../../core/seams'
import { PetOnlineTransport } from '../../online/channel'
import { OnlineFailure, PetOnlineIdentity } from '../../online/identity'
import * as online from '../../online/services'
import { isPlaying } from '../playing'
import { optionalServices as services } from './cloud-backup'
import { outageOver, tellOutage } from './online-toast'
import { checkProfile, playBegan, playLeft } from './play-mode'

/**
 * Twenty pauses of 100 ms, so about two seconds before the failure is passed on.
 */
const MOST_TRIES = 20
const AGAIN = 100

let running: Promise<void> | null = null
let again = false
/**
 * Kept between starts and set back only by a successful reading. After giving up at 20, the next
 * start fails at its first unsuccessful try instead of waiting two seconds again.
 */
let tries = 0

const pause = (ms: number) => new Promise(resolve => setTimeout(resolve, ms))
const isSeen = () => services.preferences().social
const beSeen = () => PetOnlineTransport.enqueue({ type: 'social-presence', visible: true })
/**
 * A match needs the line even when the player doesn't want to be seen by friends.
 */
const isWanted = () => Boolean(services.player) && (isSeen() || services.hasMatch)

/** The preferences may not be there yet when the page has just begun. */
async function untilReadable(): Promise<void> {
  for (; ; tries++) {
    try {
      services.preferences()
      tries = 0
      return
    } catch (failure) {
      if (tries >= MOST_TRIES || services.background) throw failure
      await pause(AGAIN)
    }
  }
}

async function start(): Promise<void> {
  PetOnlineIdentity.sync()
  // Taken after sync, because a change of identity raises the number and this start would then
  // look outdated to itself.
  const { generation } = services
  await untilReadable()
  const { cloud } = services.preferences()
  if (!services.player) {
    services.setStatus(cloud.enabled ? 'signed-out' : 'off')
    return
  }
  // Copies in the cloud don't depend on the social setting, so their timer and line are set up
  // before the channel is ruled out.
  services.schedule()
  if (cloud.enabled) services.followLine()
  if (!isWanted()) return
  const isStill = () => !services.background && generation === services.generation && isWanted()
  try {
    PetOnlineIdentity.start()
    await PetOnlineTransport.configure({ socialOnly: !services.hasMatch })
    if (!isStill()) return
    await PetOnlineTransport.openChannel()
  } catch (failure) {
    // An outdated start fails silently; its error concerns a player or a visit that is over.
    if (isStill()) throw failure
    return
  }
  // The wish may have been withdrawn while the channel was opening, so it is closed again. If only
  // the generation has changed, the channel stays but nothing is announced.
  if (!isWanted()) PetOnlineTransport.close(false)
  if (!isStill()) return
  if (isSeen()) beSeen()
  online.wentOnline()
}

/** Takes the services up again: after entering a profile, an absence, a break of the line or a new sign-in. */
export function resume(): Promise<void> {
  services.background = false
  if (running) {
    again = true
    return running
  }
  const { generation } = services
  running = start().finally(() => {
    running = null
    // Joining a running start is enough unless that start has become outdated. If the player
    // leaves and returns meanwhile, the generation goes from 3 to 4, the old start gives up, and a
    // new one is due.
    const isDue = again && generation !== services.generation && !services.background
    again = false
    if (isDue) queueMicrotask(resumeQuietly)
  })
  return running
}

const resumeQuietly = () => void resume().catch(tellOutage)

/** The player looks at another app: what runs is pointless now. */
function rest(): void {
  services.background = true
  services.generation++
  services.stopTimer()
}

export async function setSocial(enabled: boolean): Promise<void> {
  if (typeof enabled !== 'boolean') throw new OnlineFailure('SERVICE_PREFERENCES')
  if (enabled && !PetOnlineIdentity.identity.signedIn) throw new OnlineFailure('LOGIN_REQUIRED')
  // Changed before resume, which reads the setting to decide whether the line is wanted.
  services.change(preferences => {
    preferences.social = enabled
  })
  if (enabled) await resume()
  else if (services.hasMatch) PetOnlineTransport.enqueue({ type: 'social-presence', visible: false })
  else PetOnlineTransport.close(false)
}

/** Another player, or none, is signed in: nothing of the old one goes on. */
function follow(): void {
  const { context, identity } = PetOnlineIdentity
  const { player } = services
  // The same player in another profile, or in a later epoch of it, counts as somebody else. An
  // empty key means that nobody is signed in.
  const key = player && context ? [context.id, context.epoch, player].join(':') : ''
  if (key !== services.ownerKey) {
    services.generation++
    if (services.ownerKey) PetOnlineTransport.close()
    services.ownerKey = key
    if (key && !services.background) queueMicrotask(resumeQuietly)
  }
  if (identity.signedIn) return
  PetOnlineTransport.close(false)
  services.setStatus(services.preferences().cloud.enabled ? 'signed-out' : 'off')
}

export const published = { PetOptionalServices04: { resume, pause: rest, setSocial } }

export function install(): void {
  online.isSocial.fill(isSeen)
  online.setSocial.fill(setSocial)
  online.resumeServices.fill(resume)
  PetOnlineIdentity.on(({ type }) => {
    if (type === 'identity') follow()
    if (type === 'hello') outageOver()
    // A line that has come back by itself knows nothing of this player yet
    if (type === 'hello' && services.player && isSeen()) beSeen()
    if (type !== 'invalidated') return
    checkProfile()
    services.generation++
    // With the key emptied, the next identity counts as new and starts the services again, even if
    // it is the same one.
    services.ownerKey = ''
    services.stopTimer()
  })
  PetOnlineTransport.on(({ type, code }) => {
    if (type === 'match-ended' && !services.hasMatch && !isSeen()) PetOnlineTransport.close(false)
    // Codes beginning with RELAY_ aren't told here.
    if (type === 'error' && !String(code).startsWith('RELAY_')) tellOutage(new OnlineFailure(String(code)))
  })
  playLeft.on(rest)
  playBegan.on(resumeQuietly)
  addEventListener('pet-local-saved04', () => services.locallySaved())
  addEventListener('online', () => {
    // Without a profile nobody wants copies
    if (PetOnlineIdentity.context) quietly(() => services.networkIsBack())
    if (!document.hidden && isPlaying()) resumeQuietly()
  })
}

/** Play has begun before the services were there. */
export function late(): void {
  if (isPlaying()) resumeQuietly()
}
