/*
 * Draws the pages between the fights as HTML strings: the room ahead, what was met at the
 * crossroads, and the result. They share one build, with the way on top, a stage with the other
 * side and the own pet, and a plate with text and buttons. The functions change nothing in the
 * run; they show what has been decided before they are called.
 */
import { ic } from '../../art/icons/interface'
import { PetArt } from '../../art/painted/pictures'
import { esc } from '../../core/dom'
import { tx } from '../../core/texts'
import type { Harvest, Loot } from '../../economy/awards/eggs-depths'
import {
  elementMark,
  findIcons,
  guest,
  levelText,
  lootText,
  roomIcon,
  speciesName,
  way,
  wildFigure,
} from './depth-pieces'
import type { Crossroads, DepthRoom, DepthRun } from './depth-run'
import { petEl } from './kernel'

const NEXT = { de: 'Weiter', en: 'Continue' }
export const GIVES_UP = { de: 'Gegner gibt auf!', en: 'The foe gives up!' }

/**
 * `act` tells the page's listener where to go on: into the room, on from the crossroads, or back
 * to the lobby.
 */
const next = (act: string) =>
  `<button type="button" class="btn mint" data-act="${act}" data-first>${tx(NEXT)}</button>`

/**
 * The crossroads must be handled first, because only rooms with a fight have a species.
 */
function roomName(room: DepthRoom): string {
  if (room.t === 'event') return tx({ de: 'Weggabelung', en: 'Crossroads' })
  const name = speciesName(room.sp)
  return room.t === 'boss' ? `Boss: ${name}` : `${tx({ de: 'Wilder', en: 'Wild' })} ${name}`
}

const lootLine = (loot: Loot) => `<p class="tf-loot">${lootText(loot)} ${findIcons(loot.mats)}</p>`

/** What waits in the next room. */
export function roomPage(run: DepthRun): string {
  // Needs a room that is still ahead, so `at` from 0 to 4. Winning against the boss raises it to
  // 5, where there is no room left to draw.
  const room = run.rooms[run.at]
  const who = room.t === 'event' ? metPicture('sign') : wildFigure(room.sp)
  const about = room.t === 'event' ? '' : `<p>${levelText(room.lv)} · ${elementMark(petEl(room.sp))}</p>`
  const title = `${tx({ de: 'Raum', en: 'Room' })} ${run.at + 1}: ${roomName(room)}`
  return `${way(run)}<div class="tf-stage"><div class="tf-who ${room.t}">${who}</div>${guest(run, 'happy')}</div>
    <div class="card tf-plate"><h1>${roomIcon(room)} ${title}</h1>${about}${lootLine(run.loot)}
    <div class="button-row"><button type="button" class="btn ghost" data-act="retreat">${tx({ de: 'Verlassen', en: 'Leave' })}</button>${next('enter')}</div></div>`
}

const metPicture = (what: string) => `<img src="${PetArt.url(`depths-met-${what}`)}" alt="">`

const CROSSROADS = {
  chest: { icon: 'presentbox', mood: 'excited' },
  rest: { icon: 'fxflame', mood: 'happy' },
  trap: { icon: 'hole', mood: 'surprised' },
} as const

/**
 * The name goes into the markup as it is, so the caller has to escape it. The chest is dealt with
 * first because it alone has coins instead of points.
 */
function crossroadsText(met: Crossroads, name: string): string {
  if (met.what === 'chest') {
    const { coins } = met
    return tx({
      de: `Eine alte Truhe! ${coins} Münzen und ein Fundstück.`,
      en: `An old chest! ${coins} coins and a find.`,
    })
  }
  const { points } = met
  return met.what === 'rest'
    ? tx({
        de: `Eine warme Ecke. ${name} erholt sich um ${points} Punkte.`,
        en: `A warm corner. ${name} recovers ${points} points.`,
      })
    : tx({
        de: `Eine morsche Diele! ${name} verliert ${points} Punkte, steht aber wieder auf.`,
        en: `A rotten plank! ${name} loses ${points} points, but gets back up.`,
      })
}

/** What the pet came upon where the ways part. */
export function crossroadsPage(run: DepthRun, met: Crossroads): string {
  const { icon, mood } = CROSSROADS[met.what]
  // Shows just the new find, not all the loot so far. passCrossroads has already raised run.at
  // when it returns `met`, so the way above ticks this room off.
  const found = met.what === 'chest' ? `<p class="tf-loot">${findIcons([met.find])}</p>` : ''
  return `${way(run)}<div class="tf-stage"><div class="tf-who met ${met.what}">${metPicture(met.what)}</div>${guest(run, mood)}</div>
    <div class="card tf-plate"><h1>${ic(icon)} ${crossroadsText(met, esc(run.me.name))}</h1>${found}${next('on')}</div>`
}

/** What the pet brings home. */
export function resultPage(run: DepthRun, won: boolean, { coins, kxp, mats, tokens }: Harvest): string {
  // The amounts below come from the harvest that is passed in, not from run.loot, which still
  // holds the whole loot after a retreat.
  const name = esc(run.me.name)
  const text = won
    ? tx(GIVES_UP)
    : tx({
        de: `${name} ist erschöpft. Ihr zieht euch zurück, die halbe Beute bleibt.`,
        en: `${name} is exhausted. You retreat, half the loot stays.`,
      })
  // Tokens follow the experience, with the ticket as their unit: 90 coins, 200 XP and 1 token read
  // "Loot: 90 coins · 200 XP · 1" and then the icon. With 0 tokens both the number and the icon
  // are left out.
  const loot = `${lootText({ coins, kxp }, tokens ? ` · ${tokens}` : '')}${tokens ? ic('ticket') : ''}`
  return `${way(run)}<div class="tf-stage"><div class="tf-who met ${won ? 'won' : 'lost'}">${ic(won ? 'trophy' : 'fog')}</div>
    ${guest(run, won ? 'excited' : 'sad')}</div>
    <div class="card tf-plate"><h1>${text}</h1><p class="tf-loot">${loot} ${findIcons(mats)}</p>${next('lobby')}</div>`
}
