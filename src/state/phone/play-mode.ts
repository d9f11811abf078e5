import { petActivityRunning } from '../../care/rules/energy'
import { event } from '../../core/seams'
import { setLanguage } from '../../core/texts'
import { type Recovery, recover, tellRecovery } from '../../games/combat/depth-recovery'
import { ensureWeek } from '../../garden/weekly-quests'
import { show } from '../../shell/screens'
import { whenReady } from '../../shell/start'
import { type GameState, S } from '../game-state'
import { load } from '../load'
import { entered } from '../playing'
import { adoptFresh, dirty, inStep, save, saveSoon } from '../save'
import { type SaveStamp, saveStore } from '../save-port'
import { adoptStored } from './adoption'
import { hold, isHolding } from './hold'
import { saveFailed } from './save-failure'
import { LocalSession } from './save-session'

/** A profile is being played from now on, or again after a while. */
export const playBegan = event()

/** The player looks at another app. */
export const playLeft = event()

/** The start that waits for a profile. */
let play: (() => void) | null = null

/** The profile entered last; it is entered once. */
let seen = ''

/** Whoever was in the depths when the phone went out is home again, before anything else happens. */
function comeHome(state: GameState, record: SaveStamp): Pick<Recovery, 'state' | 'brought'> {
  const ended = recover(state)
  if (!ended) return { state }
  ended.state.extSeq = record.revision + 1
  if (!saveStore.write(ended.state, record)) throw new Error('LOCAL_WRITE_FAILED')
  return ended
}

/** Enters the profile: from here on everything is stored at once. */
async function activate(screen: 'home' | 'games' = 'home'): Promise<void> {
  const record = saveStore.readRecord()
  const state = record.ok && record.raw !== null ? load(record.raw) : null
  if (!record.ok || !state) throw new Error('LOCAL_SAVE_REQUIRED')
  LocalSession.installed?.close()
  const home = comeHome(state, record)
  inStep(home.state)
  setLanguage(S.lang)
  new LocalSession().install({ failed: saveFailed, memoryState: () => S })
  hold(false)
  const begin = play
  play = null
  if (begin) begin()
  else adoptFresh()
  if (screen === 'games') show('games')
  playBegan()
  tellRecovery(home)
}

/** Enters, or tells the player why not; trying again enters anew. */
async function enter(screen?: 'home' | 'games'): Promise<void> {
  try {
    await activate(screen)
  } catch (error) {
    saveFailed(Object.assign(error as Error, { retry: () => void enter(screen) }))
  }
}

function check(): void {
  const { activeId, epoch } = S?.profiles007 ?? {}
  if (!entered || !activeId || seen === `${activeId}:${epoch}`) return
  seen = `${activeId}:${epoch}`
  void enter()
}

function leave(): void {
  if (LocalSession.installed && dirty) save()
  hold(true)
  playLeft()
}

function comeBack(): void {
  if (!entered || !seen) return
  if (!LocalSession.installed) {
    void enter()
    return
  }
  try {
    adoptStored()
    hold(false)
    // Who plays goes on playing; the time away is caught up with later
    if (!petActivityRunning()) adoptFresh()
    playBegan()
  } catch (error) {
    saveFailed(error as Error)
  }
}

/** Somebody else has been entered elsewhere on the phone: this page stores nothing any more. */
export function checkProfile(): void {
  const session = LocalSession.installed
  const record = saveStore.readRecord()
  if (!session || !record.ok || saveStore.sameProfile(record, session.binding)) return
  session.close()
  hold(true)
}

/** Before something else writes the record: no deed may wait in memory, and no goal of a past week for its prize. */
export function prepareWrite(): void {
  if (isHolding()) throw new Error('LOCAL_WRITE_REQUIRED')
  if (S.onboarded) ensureWeek()
  if (dirty && save() === false) throw new Error('LOCAL_WRITE_REQUIRED')
}

export const published = { PetPrepareLocalAward04: prepareWrite }

export function install(): void {
  whenReady.fill(begin => {
    play = begin
    check()
  })
  saveSoon.fill(() => {
    LocalSession.installed?.changed(() => (dirty ? save() : true), saveFailed)
  })
  addEventListener('zibbo:update-ready', check)
  addEventListener('pet-online-pause', leave)
  addEventListener('pet-online-resume', comeBack)
}
