import { gameClosed, gameOpened } from '../../games/games'
import { dialogClosed } from '../../shell/dialog'
import { registerScreen, screenShown } from '../../shell/screens'
import { PetOnlineTransport } from '../channel'
import { PetOnlineIdentity } from '../identity'
import { isSocial, wentOnline } from '../services'
import { PetChat } from './chat-client'
import { readChat } from './chat-view'
import { drawFriends } from './friend-rows'
import { PetFriends, type SocialEventType } from './friends-client'
import { drawReopen } from './friends-list'
import { inboxClient } from './inbox-client'
import { drawInvitations } from './invitation-cards'
import { joinAcceptedInvitation } from './invitations'
import {
  begin,
  friendsAreShown,
  generation,
  run,
  status,
  statusRevision,
  view,
  viewBegun,
  views,
  watchView,
} from './screen'
import { paintInbox } from './signs'

/** What the status line says since the last look failed. */
let failedAt = -1
/** The view for which everything is being fetched. */
let refreshing = -1
let again = false

async function fetchFor(isShown: () => boolean): Promise<void> {
  await PetFriends.refresh()
  if (!isShown()) return
  if (view === 'chat') await readChat(isShown)
  else if (view === 'list') {
    drawFriends()
    await drawInvitations()
  }
}

/** Something among friends has changed: the view that is shown takes it up. */
async function changed(): Promise<void> {
  if (!friendsAreShown()) return
  if (refreshing === generation) {
    again = true
    return
  }
  const [isShown, current] = [watchView(), generation]
  refreshing = current
  let isDone = false
  await run(async () => {
    try {
      await fetchFor(isShown)
      isDone = true
    } catch (failure) {
      // Nobody waits any more for what an earlier view has asked; that the sign-in is over concerns every view
      if (isShown() || !PetOnlineIdentity.identity.signedIn) throw failure
    }
  })
  if (refreshing !== current) return
  refreshing = -1
  if (isDone && statusRevision === failedAt) status('')
  if (!isDone) {
    failedAt = statusRevision
    PetFriends.askAgain()
  }
  if (!again) return
  again = false
  await changed()
}

/** What was on the screen belonged to a connection or a player that is gone. */
function reset(): void {
  PetChat.clear()
  if (friendsAreShown()) drawReopen()
}

const ON: Partial<Record<SocialEventType, () => void>> = {
  cleared() {
    // Whoever has just signed in sees the friends at once
    if (PetFriends.key() && friendsAreShown()) void run(views.list)
    else reset()
  },
  'private-cache-clear': reset,
  'chat-reset': () => view === 'chat' && reset(),
  changed: () => void changed(),
  connected: () => void changed(),
  offline() {
    // Nobody can be asked, but that nobody is there is known
    drawFriends()
    void changed()
  },
}

function close(): void {
  begin('list')
  PetChat.clear()
}

/** What waits is shown, and whoever is awaited in a match is led there. */
const look = () =>
  queueMicrotask(() => {
    paintInbox()
    void joinAcceptedInvitation()
  })

/** The player doesn't want to be online for friends. */
function isAway(): boolean {
  try {
    return isSocial() === false
  } catch {
    return false
  }
}

export const published = { PetSocialUI: { open: () => views.list(), close } }

export function install(): void {
  PetFriends.on(({ type }) => ON[type]?.())
  registerScreen('friends', { open: () => void views.list(), leave: close })
  inboxClient.on((_total, added) => {
    paintInbox()
    void joinAcceptedInvitation()
    if (added.length && view === 'chat') void changed()
  })
  screenShown.on(look)
  dialogClosed.on(() => queueMicrotask(() => void joinAcceptedInvitation()))
  // A game lies over what waits
  for (const step of [gameOpened, gameClosed]) step.on(() => queueMicrotask(paintInbox))
  viewBegun.on(() => queueMicrotask(paintInbox))
  addEventListener('pet-services-changed', () => {
    if (PetFriends.connection && isAway()) PetFriends.rest()
  })
  // The line was open before anybody listened
  wentOnline.on(() => {
    const { epoch } = PetOnlineTransport
    if (epoch && epoch !== PetFriends.connection) PetFriends.greet(epoch)
  })
}
