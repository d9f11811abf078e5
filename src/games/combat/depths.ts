/*
 * Leads the player through the depths, from the tile in the hall to the result page. A run goes
 * from startRun to drawRoom and enterRoom, then to the crossroads or a fight, and back to drawRoom
 * until the rooms are used up and finishRun books the loot. `depths.run` and `depths.token` are
 * the shared state: they are set together, and the steps on the way do nothing without them. After
 * each booked step both are handed to `keep`. Most steps first ask whether the pet is too ill, and
 * then carry it home instead.
 */
import { ic } from '../../art/icons/interface'
import { depthsOpened, sfx, stopMusic } from '../../audio/sound'
import { playEmote } from '../../care/home/emote-moments'
import { ENERGY } from '../../care/rules/energy'
import { tell } from '../../care/rules/events'
import { mustRest } from '../../care/rules/illness'
import { h } from '../../core/dom'
import { uuid } from '../../core/ids'
import { clamp } from '../../core/numbers'
import { draw as chance } from '../../core/random'
import { quietly } from '../../core/seams'
import { t, tx } from '../../core/texts'
import { now } from '../../core/time'
import { festEvent } from '../../garden/festivals'
import { weekKey } from '../../garden/weekly-quests'
import { closeOnBack } from '../../shell/back-key'
import { confirmDlg } from '../../shell/dialog'
import { confetti } from '../../shell/particles'
import { fitPortrait } from '../../shell/portrait-frame'
import { postcard } from '../../shell/postcard'
import { toast } from '../../shell/toasts'
import { gmode, setCross } from '../../state/difficulty'
import { activePet, S } from '../../state/game-state'
import { conclude } from '../../state/save'
import { hallDrawn } from '../hall'
import { depthFight, fightDecided, playTurn, switchSpeed } from './depth-fight'
import { bringHome, keep, settleCutOff } from './depth-harvest'
import { carryHome, depths, draw, explorer, isOpen, isTooIll, leave, showLayer, wait } from './depth-layer'
import { depthsTitle, lobbyPage, weeklyBoss, weeklyDone } from './depth-lobby'
import { enterRival } from './depth-rival'
import { crossroadsPage, resultPage, roomPage } from './depth-rooms'
import { DEPTH_ENERGY, newRun, passCrossroads, rewardRoom } from './depth-run'
import { DGS, eliteDungeon, eliteMods, nextDepth } from './dungeons'

/** How long a won fight is enjoyed before the next room. */
const REST = 1000
const REST_FAST = 60

const TURN_BACK = {
  title: { de: 'Umkehren?', en: 'Turn back?' },
  text: { de: 'Die halbe Beute bleibt.', en: 'Half the loot stays.' },
}

/** Why nobody can go down now: what is said, and its icon. */
function refusal(): [string, string] | undefined {
  // The first reason that fits is told, so a pet that is both worn out and asleep is called too
  // tired. Undefined means that nothing stands in the way.
  const pet = activePet()
  if (!pet) return [tx({ de: 'Dafür brauchst du erst ein Tier.', en: 'You need a pet first.' }), 'egg']
  if (pet.ene <= ENERGY.CRITICAL) {
    const tired = {
      de: 'Zu müde für die Tiefen, erst ausruhen.',
      en: 'Too tired for the Depths, rest first.',
    }
    return [tx(tired), 'moon']
  }
  if (pet.sleeping) return [t('sleep_now', { n: pet.name }), 'moon']
}

/** Opens the depths where the ways down begin. */
export function openDepths(): boolean {
  if (isTooIll()) return carryHome()
  const reason = refusal()
  if (reason) {
    toast(...reason)
    return false
  }
  settleCutOff()
  showLayer()
  // The saved choice wins; if none was ever saved, the present speed stays.
  depths.fast = S.tfFast ?? depths.fast
  playEmote('pose')
  drawLobby()
  depthsOpened()
  return true
}

/** Leaves the depths; whoever is on the way turns back first. */
export function closeDepths(): void {
  // Must come before leave(), because ending the run still draws a result page into the layer.
  if (depths.run) quietly(() => finishRun(false))
  leave()
}

export function drawLobby(): void {
  const pet = activePet()
  if (!pet) return void closeDepths()
  const portrait = draw(lobbyPage(pet), 'lobby').querySelector<SVGSVGElement>('.tf-portrait > svg')
  if (portrait) fitPortrait(portrait)
}

/** Sends the pet down into a dungeon, or to the boss of the week. */
export function startRun(id: string, elite = false): boolean {
  const pet = activePet()
  const dungeon = DGS.find(row => row.id === id)
  // A run under way blocks a new one, so a second click can't overwrite its loot or cost energy
  // twice.
  if (!pet || !dungeon || depths.run) return false
  if (isTooIll()) return carryHome()
  const { rival } = depths
  const mods = elite ? eliteMods(weekKey()) : undefined
  // The depth follows from the record: with a best of 4 the run goes to 5, and a weekly boss to 2
  // at least.
  depths.run = newRun(pet, { dungeon, tier: nextDepth(dungeon, S.tiefen, elite), mods, rival }, chance)
  depths.token = { runId: uuid(), petId: pet.id, startedAt: now(), mode: S.mode }
  // A rival counts for one run only. The local constant still holds it for the line below.
  depths.rival = null
  if (rival) setCross(rival.m)
  // The price is paid at the start, whatever comes of the run, and never takes energy below 0.
  pet.ene = clamp(pet.ene - DEPTH_ENERGY, 0, 100)
  keep(depths.run, depths.token)
  drawRoom()
  return true
}

/** Shows what waits in the next room; after the last one the run is won. */
export function drawRoom(): void {
  const { run } = depths
  if (!run) return
  if (isTooIll()) {
    carryHome()
    return
  }
  // `at` counts from 0, so with five rooms the run is won once it reaches 5.
  if (run.at >= run.rooms.length) {
    finishRun(true)
    return
  }
  draw(roomPage(run), 'room', run.d.id)
}

/** Where the ways part. */
export function meetCrossroads(): boolean {
  const { run, token } = depths
  if (!run || !token) return false
  if (isTooIll()) return carryHome()
  const met = passCrossroads(run, chance)
  if (!met) return false
  // What was met is booked before it is shown; the page only tells of it, and going on simply
  // draws the next room.
  keep(run, token)
  draw(crossroadsPage(run, met), 'event', run.d.id)
  sfx(met.what === 'chest' ? 'coin' : met.what === 'rest' ? 'purr' : 'bad')
  return true
}

function enterRoom(): void {
  // Without a run, or past the last room, this is undefined and pressing the button does nothing.
  const room = depths.run?.rooms[depths.run.at]
  if (room?.t === 'event') meetCrossroads()
  else if (room) depthFight(room)
}

/** The foe has given up: books what its room holds, and goes on. */
export function winRoom(): boolean {
  const { run, token } = depths
  // Only a foe at 0 health or less counts as beaten. A second call finds `foe` already cleared and
  // stops here.
  if (!run?.foe || run.foe.hp > 0 || !token) return false
  if (isTooIll()) return carryHome()
  // Refuses a room that has been paid, so neither sound nor festival count follows twice.
  if (!rewardRoom(run, gmode().pay, chance)) return false
  run.foe = null
  sfx('win')
  festEvent('raum')
  keep(run, token)
  wait(drawRoom, depths.fast ? REST_FAST : REST)
  return true
}

/** Ends the way: everything is brought home after the last room, else half. */
export function finishRun(won: boolean): boolean {
  const { run, token } = depths
  if (!run || !token) {
    leave()
    return false
  }
  if (isTooIll()) return carryHome()
  // Handed to conclude instead of being run directly. Clearing the run comes last, since the
  // harvest and the page still need it.
  const end = () => {
    const loot = bringHome(run, token, won)
    draw(resultPage(run, won, loot), 'result', run.d.id)
    sfx(won ? 'fanfare' : 'lose')
    if (won) confetti(50)
    depths.run = null
  }
  // The last argument lets the booking go ahead only for the run that is still the current one.
  conclude({ action: 'depth-finish', runId: token.runId }, end, () => run === depths.run)
  // `end` clears the run as its final step, so null here means that it went through.
  return depths.run === null
}

/** Turning back halves the loot: before the way ends, the player is asked. */
function askToLeave(): void {
  // With no run there is nothing to lose and no question. The run is looked up again on the
  // answer, as it may have ended while the dialog stood open.
  if (!depths.run) closeDepths()
  else confirmDlg(tx(TURN_BACK.title), tx(TURN_BACK.text), () => depths.run && finishRun(false))
}

const ACTIONS: Record<string, () => void> = {
  close: askToLeave,
  lobby: drawLobby,
  elite: () => startRun(eliteDungeon(S.tiefen).id, true),
  retreat: askToLeave,
  enter: enterRoom,
  on: drawRoom,
  rival: () => enterRival(drawLobby),
  speed: switchSpeed,
}

function pressed(event: Event): void {
  // One listener on the document serves every page of the layer, so redrawn buttons need none of
  // their own. The `?.` covers targets that have no `closest`, such as the document itself.
  const button = (event.target as Element).closest?.<HTMLElement>(
    '#tiefen :is([data-act], [data-dungeon], [data-move])',
  )
  const { act, dungeon, move } = button?.dataset ?? {}
  // A move goes straight to the fight, without the click sound of the other buttons.
  if (move) playTurn(move)
  if (!act && !dungeon) return
  sfx('pop')
  // A dungeon goes before an action if a button carries both.
  if (dungeon) startRun(dungeon)
  else ACTIONS[act!]?.()
}

/** The tile in the hall. */
function hangTile(above: HTMLElement): void {
  // A tick once this week's boss is beaten, a crown until then.
  const mark = weeklyDone() ? '✓' : ic('crown', 'icx')
  const tile = h(
    'button',
    { type: 'button', cls: 'tile postcard', 'data-game-route': 'tiefen' },
    postcard(ic('lantern'), `<b>${depthsTitle()}</b><small>${mark} ${weeklyBoss()}</small>`, 'hall-tiefen'),
  )
  tile.onclick = () => {
    sfx('pop')
    openDepths()
  }
  above.prepend(tile)
}

export function install(): void {
  hallDrawn.on(hangTile)
  closeOnBack('depths', { isOpen, close: askToLeave })
  // A lost fight ends the whole run, and half of the loot comes home.
  fightDecided.on(won => void (won ? winRoom() : finishRun(false)))
  // Only the illness of the pet that is down there ends the run; other pets don't matter.
  mustRest.on(pet => void (depths.run && pet.id === explorer()?.id && carryHome()))
  tell.on(({ what }) => {
    // After a death the layer closes without finishRun: no result page, no fanfare.
    if (what !== 'died' || !isOpen()) return
    leave()
    // The farewell is as quiet here as at home
    stopMusic()
  })
}

export function ready(): void {
  // Comes before clicks are heard, so that no new run can start ahead of it.
  settleCutOff()
  document.addEventListener('click', pressed)
}
