/*
 * Answers a press on a building. The id is looked up in one table, whose entries open a screen,
 * toggle build mode, ask for the house door or show one of the two dialogs made here, for the well
 * and the storage. Kitchen, seed bank and watering are slots with a fallback, so other code can
 * fill them without being imported here. install() connects the table to the painted buildings.
 */
import { PetArt } from '../art/painted/pictures'
import { sfx } from '../audio/sound'
import { act, openShop } from '../care/home/actions'
import { addCoins } from '../care/rules/purse'
import { own } from '../core/numbers'
import { draw } from '../core/random'
import { event, slot } from '../core/seams'
import { t, tx } from '../core/texts'
import { dayInWords } from '../core/time'
import { dlg } from '../shell/dialog'
import { confetti } from '../shell/particles'
import { show } from '../shell/screens'
import { toast } from '../shell/toasts'
import { unit } from '../shell/unit'
import { snowLies } from '../sky/snow-cover'
import { activePet, S } from '../state/game-state'
import { markDirty } from '../state/save'
import { editAn } from './build-mode'
import { requestHouse } from './house-door'
import { type BuildingId, GEB } from './model/catalogue'
import { buildingLevel, curA, curW, decorationRoom, placedPieces, wstate } from './model/world-state'
import { buildingPicture } from './pictures'
import { amount, buy } from './purchase'
import { shownWorld } from './scene/backdrops'
import { paintWorld, tapBuilding } from './scene/layer-painting'

/** The kitchen and the seed bank; the garden fills both. */
export const openKitchen = slot((_dish?: string): void => act('feed'))
export const openSeedBank = slot(() => openShop('seeds'))

export interface Watering {
  /** It was done already on this day. */
  already: boolean
  plots: number
  bonus: number
}

/** Waters every growing plot, once a day; the garden fills it. */
export const waterGarden = slot((_day: string): Watering => ({ already: true, plots: 0, bonus: 0 }))

/** Today's wish came true. */
export const wishGranted = event()

const NO_PET = {
  de: 'Deine Küche wartet auf dein erstes Tier.',
  en: 'Your kitchen is ready for your first pet.',
}
const WISH = {
  quiet: { de: 'Der Brunnen ist still. Komm morgen wieder.', en: 'The well is quiet. Come back tomorrow.' },
  coins: {
    de: 'Du wirfst ein Steinchen hinein. Etwas blinkt zurueck: ',
    en: 'You toss a pebble in. Something glints back: ',
  },
}
const WATER = {
  done: {
    de: ' Der Garten ist fuer heute einmal gegossen.',
    en: ' The garden has been watered once for today.',
  },
  already: {
    de: ' Der Garten wurde heute bereits gegossen.',
    en: ' The garden was already watered today.',
  },
  empty: { de: ' Zum Giessen ist noch nichts gepflanzt.', en: ' There is nothing planted to water yet.' },
}

const head = (id: BuildingId) => ({
  title: `<span class="sign">${GEB[id].i}</span> ${tx(GEB[id].n)}`,
  html: buildingPicture(id),
})

/** One wish a day, and water for the garden with every visit. */
export function visitWell(): { coins: number; water: Watering; already: boolean } {
  // Taken once, so watering, the comparison and both marks use the same day even if midnight
  // passes in between.
  const today = dayInWords()
  // Watering may put a new state in place of the old one
  const water = waterGarden(today)
  const w = wstate()!
  // Either mark is enough to refuse, so a state that has kept just one of them grants no second
  // wish.
  const already = S.wellWishDay === today || w.wunsch === today
  // A draw from 0 up to but not including 1 gives 20 to 59 coins; 0.5 gives 40. A repeated visit
  // makes no draw.
  const coins = already ? 0 : 20 + Math.floor(draw('care.world.well') * 40)
  if (!already) {
    S.wellWishDay = w.wunsch = today
    addCoins(coins)
    sfx('coin')
    confetti(16)
    wishGranted()
  }
  // The order matters: plots watered by this visit come first, and only a visit that watered none
  // tells whether it was done before or nothing is planted.
  const garden = water.plots > 0 ? WATER.done : water.already ? WATER.already : WATER.empty
  dlg({
    ...head('brunnen'),
    text: (already ? tx(WISH.quiet) : `${tx(WISH.coins)}<b>+${coins} ${unit('coin')}</b>`) + tx(garden),
    btns: [{ label: t('close'), cls: already ? 'ghost' : '' }],
  })
  // Also after a refused wish, since watering may have changed the state all the same.
  markDirty()
  return { coins, water, already }
}

/**
 * `level` is the one already reached. From level 0 the price is the plain cost, from level 1 it is
 * 2.1 times that, from level 2 it is 4.41 times, rounded to whole coins.
 */
const upgradePrice = (level: number) => Math.round(GEB.lager.cost * 2.1 ** level)

/**
 * `world` and `level` date from the opening of the dialog. If the storage has another level by the
 * time of the purchase, the change answers false; otherwise the price of level 2 could buy level
 * 3.
 */
function upgrade(world: string, level: number): void {
  const bought = buy(`storage:${world}:${level + 1}`, upgradePrice(level), ({ w }) => {
    const built = own(w!.built, world)
    if (!built || Number(built.lager ?? 0) !== level) return false
    built.lager = level + 1
  })
  if (!bought) return
  sfx('levelup')
  // decorationRoom() is asked after the purchase, so the message names the new capacity.
  toast(`${t('w_stufe')} ${level + 1} · ${decorationRoom()} ${t('w_platz')}`, 'star')
  paintWorld(true)
}

/** How much the storage holds, and how to enlarge it. */
function lagerInfo(): void {
  const { stufen } = GEB.lager
  const level = buildingLevel('lager')
  const world = curW()
  const full = level >= stufen
  const state = `${t('w_stufe')} ${level} · ${placedPieces().length}/${decorationRoom()} ${t('w_platz')}`
  // Else there would be no storage at all for a moment, until its new picture has come
  PetArt.load(`building-${shownWorld()}-lager-${level + 1}`, snowLies())
  // At the highest level this button is left out below and only the closing one remains.
  const more = { label: `${t('w_ausbau')} · ${amount(upgradePrice(level))}`, cb: () => upgrade(world, level) }
  dlg({
    ...head('lager'),
    text: state + (full ? `<br>${t('w_max')}` : ''),
    btns: [...(full ? [] : [more]), { label: t('close'), cls: 'ghost' }],
  })
}

/**
 * As a Record over BuildingId it must have an entry for each building; a new one in the catalogue
 * does not compile without it.
 */
const TAPS: Record<BuildingId, () => void> = {
  // The area is read at the moment of the press, so the same house leads in from outside and out
  // from inside.
  haus: () => requestHouse(curA() === 'innen' ? 'out' : 'in'),
  shop: () => show('shop'),
  kueche: () => (activePet() ? openKitchen() : toast(tx(NO_PET), 'food')),
  spiel: () => show('games'),
  beet: () => openSeedBank(),
  werk: () => editAn(!wstate()?.edit),
  brunnen: visitWell,
  lager: lagerInfo,
}

function tippGeb(id: string): void {
  const tap = own(TAPS, id)
  // An id without an entry ends here, before the sound, so nothing pretends to have answered.
  if (!tap) return
  sfx('pop')
  tap()
}

export function install(): void {
  tapBuilding.fill(tippGeb)
}
