/*
 * Looks about once a minute whether the date brings a festival, a pet's birthday or a hidden egg,
 * and hands out what belongs to it. `install` hangs `checkDaily` on the tick of each second, and
 * that goes through `CALENDAR` in order. What was already given is remembered in the state, in
 * `S.evtSeen` or in the pet's `bdayCount`, so looking repeatedly is harmless. The egg alone needs
 * the player: it lies in the scene until it is taken, and only then is its day marked.
 */
import { eggSVG } from '../art/eggs'
import { sfx } from '../audio/sound'
import { addCoins } from '../care/rules/purse'
import { $, esc, h } from '../core/dom'
import { numberOr } from '../core/numbers'
import { draw, ri, rnd } from '../core/random'
import { quietly } from '../core/seams'
import { type Pair, pair, tx } from '../core/texts'
import { DAY, now, todayStr } from '../core/time'
import { ITEMS } from '../economy/items'
import { diary } from '../garden/diary'
import { burst, confetti } from '../shell/particles'
import { eachSecond } from '../shell/start'
import { toast } from '../shell/toasts'
import { scr } from '../shell/ui'
import { vib } from '../shell/vibration'
import { activePet, S } from '../state/game-state'
import { during, markDirty, save } from '../state/save'
import { isSummer, month } from './season'
import './calendar-events.css'

/** How far back a mark looks: to the same day, month or year, or for ever. */
const SPANS = { day: 10, month: 7, year: 4 } as const

interface Festival {
  /**
   * The key in `S.evtSeen`. It has to be unique, or two festivals would overwrite each other's
   * memory.
   */
  mark: string
  /**
   * Decides when the festival may return. On 2027-12-24 `year` remembers 2027, `month` 2027-12,
   * and `ever` simply true.
   */
  span: keyof typeof SPANS | 'ever'
  isNow: (date: string) => boolean
  text: Pair
  icon: string
  /** How many pieces of confetti fly, with a fanfare. */
  party?: number
  gift?: () => void
  sparkles?: true
}

/**
 * Months count from 0, so 11 is December.
 */
const inMonth = (which: number) => () => month() === which

/**
 * Placeholders are single letters; one that `more` doesn't hold becomes the name. With `m: 3`, {m}
 * turns into 3 and {n} into the pet's name. Values are escaped because `toast` takes markup.
 */
const named = (text: string, name: string, more: Record<string, number> = {}) =>
  text.replace(/\{(\w)\}/g, (_, key) => esc(more[key] ?? name))

function party(pieces: number): void {
  confetti(pieces)
  sfx('fanfare')
}

/**
 * Called once per festival when the calendar is built; the function it returns reads date and
 * state anew at each look.
 */
const once = (festival: Festival) => () => {
  const { mark, span, isNow, text, icon, party: pieces, gift, sparkles } = festival
  const date = todayStr()
  const seen = span === 'ever' || date.slice(0, SPANS[span])
  if (!isNow(date) || S.evtSeen[mark] === seen) return
  // Marked before the gift, so that a failure further down can't lead to the gift being given
  // again at the next look.
  S.evtSeen[mark] = seen
  gift?.()
  markDirty()
  if (pieces) party(pieces)
  if (sparkles) sfx('sparkle')
  const name = activePet()?.name
  // A text that names the pet isn't shown when there is none; one without a name appears anyway.
  if (name !== undefined || !text.de.includes('{n}')) toast(named(tx(text), name ?? ''), icon)
}

/**
 * A month of life is always 30 days, whatever the calendar says.
 */
const MONTH = 30 * DAY

const BIRTHDAY = pair(
  'Monats-Geburtstag! {n} ist heute {m} Monat(e) alt. Partyzeit!',
  'Month-birthday! {n} turns {m} month(s) old today, party time!',
)

/** One cake, however many months have gone by since the last one. */
function birthday(): void {
  const pet = activePet()
  if (!pet) return
  const months = Math.floor((now() - pet.born) / MONTH)
  // Turned round on purpose of the missing case: without a usable birth date `months` is NaN, the
  // comparison is false, and nothing is celebrated.
  if (!(months > numberOr(pet.bdayCount, 0))) return
  // Jumps to the current count instead of adding one. After 95 days it goes from 0 to 3 at once,
  // and the skipped months bring no further cakes.
  pet.bdayCount = months
  S.inv.cake = (S.inv.cake ?? 0) + 1
  markDirty()
  diary('bday', { n: pet.name, m: months })
  party(80)
  vib([30, 50, 30])
  toast(named(tx(BIRTHDAY), pet.name, { m: months }), 'heart')
}

/** What the year brings, in this order. */
const CALENDAR: readonly (() => void)[] = [
  once({
    mark: 'dec',
    span: 'ever',
    isNow: inMonth(11),
    icon: 'heart',
    sparkles: true,
    text: pair(
      'Winterzeit! Es schneit, und eine Wintermütze liegt als Geschenk bereit!',
      'Winter time! It is snowing, and a winter hat awaits as a gift!',
    ),
    gift: () => {
      // Set, not added: whoever owns the hat already still has one.
      S.owned.santahat = 1
    },
  }),
  once({
    mark: 'oct',
    span: 'month',
    isNow: inMonth(9),
    icon: 'paw',
    text: pair('Spuk-Saison! Die Wiese ist gruselig geschmückt.', 'Spooky season! The meadow is decorated.'),
  }),
  once({
    mark: 'jan',
    span: 'year',
    isNow: date => date.endsWith('-01-01'),
    icon: 'star',
    party: 120,
    text: pair(
      'Frohes neues Jahr!! {n} staunt über das Feuerwerk!',
      'Happy New Year!! {n} marvels at the fireworks!',
    ),
  }),
  birthday,
  once({
    mark: 'feb',
    span: 'month',
    isNow: inMonth(1),
    icon: 'heart',
    text: pair('Monat der Herzen! Besucher bleiben länger.', 'Month of hearts! Visitors stay longer.'),
  }),
  once({
    mark: 'sep',
    span: 'month',
    isNow: inMonth(8),
    icon: 'paw',
    text: pair('Herbstzeit, die Blätter tanzen.', 'Autumn, the leaves are dancing.'),
  }),
  once({
    mark: 'nov',
    span: 'month',
    isNow: inMonth(10),
    icon: 'lamp',
    text: pair(
      'Laternenzeit! Abends glüht die Wiese gemütlich.',
      'Lantern season! The meadow glows cozily at night.',
    ),
  }),
  once({
    mark: 'sum',
    span: 'month',
    // With a span of one month, the bonus is announced anew in each month of summer.
    isNow: () => isSummer(),
    icon: 'sun',
    text: pair('Sommer-Bonus: +10% Münzen in allen Spielen!', 'Summer bonus: +10% coins in all games!'),
  }),
  once({
    mark: 'aprIntro',
    span: 'year',
    isNow: inMonth(3),
    icon: 'egg',
    text: pair(
      'Oster-Eiersuche! Jeden Tag versteckt sich ein Ei auf der Wiese…',
      'Easter egg hunt! An egg hides on the meadow every day…',
    ),
  }),
  once({
    mark: 'xmas',
    span: 'year',
    isNow: date => date.endsWith('-12-24'),
    icon: 'star',
    party: 100,
    text: pair('Frohe Weihnachten!! +300 Münzen als Geschenk!', 'Merry Christmas!! +300 coins as a gift!'),
    gift: () => addCoins(300),
  }),
  hideEgg,
]

const FOUND = pair('Verstecktes Ei gefunden! +{c} Münzen', 'Hidden egg found! +{c} coins')
const EGG = pair('Verstecktes Ei', 'Hidden egg')

function findEgg(day: string, x: number, y: number): void {
  // Marks the day on which the egg was laid. One left lying past midnight uses up yesterday, and
  // today's can still come.
  S.evtSeen.eggday = day
  const coins = ri(15, 40)
  const hasSeed = draw() < 0.3
  if (hasSeed) S.inv.seed_berry = (S.inv.seed_berry ?? 0) + 1
  addCoins(coins)
  markDirty()
  save()
  sfx('coin')
  vib(15)
  burst(x, y, '#FFD97D', 14)
  const seed = hasSeed ? ` + ${tx(ITEMS.seed_berry.name)}` : ''
  toast(named(tx(FOUND), '', { c: coins }) + seed, 'egg')
  $('#hiddenegg')?.remove()
}

/** In April an egg lies somewhere in the scene every day. */
function hideEgg(): void {
  const day = todayStr()
  // At most one egg lies there, and only a look while the home screen is shown lays it; otherwise
  // a later look tries again.
  if (month() !== 3 || S.evtSeen.eggday === day || scr !== 'home' || $('#hiddenegg')) return
  const place = `left:${rnd(8, 80).toFixed(1)}%;bottom:${rnd(19, 30).toFixed(1)}%`
  const egg = h(
    'button',
    { type: 'button', id: 'hiddenegg', style: place, 'aria-label': tx(EGG) },
    eggSVG(draw() < 0.5 ? 'normal' : 'glitter', 0, 'hunt'),
  )
  const createdAt = now()
  const take = () => {
    // Measured before `findEgg` removes the egg, so the burst starts from its middle.
    const { left, top, width, height } = egg.getBoundingClientRect()
    const cause = { action: 'ambient-award', kind: 'easter', day, createdAt } as const
    during(cause, () => findEgg(day, left + width / 2, top + height / 2))
  }
  egg.onpointerdown = take
  // The pointer has already taken the egg on touching it. A click with detail 0 comes from the
  // keyboard or an assistive tool; others are ignored, so one tap doesn't pay twice.
  egg.onclick = event => event.detail === 0 && take()
  $('#shadowette')?.before(egg)
}

/** Looks what the calendar brings today. */
export function checkDaily(): void {
  if (!S?.onboarded) return
  during({ action: 'calendar-check' }, () => {
    for (const look of CALENDAR) look()
  })
}

const FIRST = 800
const PAUSE = 60_000

export function install(): void {
  // The first look comes with the first tick at least 800 ms after installing, and ticks come only
  // while the game is visible.
  let next = now() + FIRST
  eachSecond.on(() => {
    if (now() < next) return
    // Set before looking, so that a look that fails is repeated after a minute and not every
    // second.
    next = now() + PAUSE
    quietly(checkDaily)
  })
}
