/*
 * Shows the login calendar: the day's gift within its week, the choice of an earned egg, and the
 * closing message. install puts offer into the start-up slot, and from there showDaily leads to
 * showCalendar, at once or when the screen has become quiet. showCalendar picks the dialog from
 * S.login120, with a waiting egg before anything else. claim and take book through atomic and
 * celebrate only when the booking went through. Taking an egg queues the daily offer again, since
 * the choice stood in the way of the gift.
 */
import { ic } from '../art/icons/interface'
import { petSVG } from '../art/pet/pet'
import { sfx } from '../audio/sound'
import { $, $$ } from '../core/dom'
import { event, slot } from '../core/seams'
import { type Pair, t, tx } from '../core/texts'
import { todayStr } from '../core/time'
import { sayAloud } from '../shell/aloud'
import { closeDlg, dlg } from '../shell/dialog'
import { confetti } from '../shell/particles'
import { fitPortrait } from '../shell/portrait-frame'
import { isQuiet, whenQuiet } from '../shell/quiet'
import { restAtFirst } from '../shell/shy-answer'
import { offerDaily } from '../shell/start'
import { toast } from '../shell/toasts'
import { topbar } from '../shell/top-bar'
import { UNITS, unit } from '../shell/unit'
import { S } from '../state/game-state'
import { atomic } from '../state/transactions'
import { clockBehind } from './clock-guard'
import { itemIcon } from './item-icon'
import {
  calendarReward,
  claimDay,
  dailyCheck,
  type EggOption,
  eggChoiceOptions,
  eggsWait,
  LAST_DAY,
  nextDay,
  takeEgg,
} from './login-calendar'
import { flyToPurse } from './to-purse'
import './calendar-dialog.css'

/**
 * The keys legendary and mystic are also looked up by the kind of a pending egg, so a new kind
 * needs a text of the same name. satisfies checks each pair and still keeps the exact keys for
 * that lookup.
 */
const TEXTS = {
  title: { de: '120-Tage-Dankeschön', en: '120-day thank-you' },
  body: {
    de: 'Zwei feste 60-Tage-Blöcke. Ein Stern an jedem 14. Anspruchstag pro Block. Ausgelassene Tage pausieren den Kalender; deine Tagesserie beginnt danach neu.',
    en: 'Two fixed 60-day blocks. One star every 14 claim days per block. Missed days pause the calendar; your daily streak then starts again.',
  },
  complete: {
    de: 'Dein 120-Tage-Kalender ist abgeschlossen. Danke, dass du Zibbo so lange begleitet hast!',
    en: 'Your 120-day calendar is complete. Thank you for staying with Zibbo!',
  },
  pending: {
    de: 'Deine Ei-Auswahl wartet, bis im Nest Platz ist.',
    en: 'Your egg choice waits until the nest has space.',
  },
  choose: { de: 'Ei auswählen', en: 'Choose egg' },
  legendary: { de: 'Wähle ein Ei bis Legendär', en: 'Choose any egg up to legendary' },
  mystic: { de: 'Wähle dein mystisches Pet-Ei', en: 'Choose your mystical pet egg' },
  jubilee: { de: 'Jubiläumsleuchten erhalten!', en: 'Anniversary glow unlocked!' },
  journal: { de: 'Aufgabenbuch', en: 'Challenge journal' },
  goals: { de: 'Ei-Ziele · Aufgabenbuch', en: 'Egg goals · Challenge journal' },
  clock: {
    de: 'Der Kalender geht weiter, sobald das Datum deines Geräts wieder stimmt.',
    en: 'The calendar continues once your device date is right again.',
  },
} satisfies Record<string, Pair>

const dayName = (day: number) => tx({ de: `Tag ${day}`, en: `Day ${day}` })
const claimLabel = (day: number) => tx({ de: `Tag ${day} abholen`, en: `Claim day ${day}` })

/** Opens the challenge journal. */
export const openJournal = slot(() => {})

/** A day of the calendar was paid; on its last one more opens than coins can buy. */
export const dayClaimed = event<(day: number) => void>()

function partsOf(day: number) {
  // The second item of each pair is both the icon name and the key into UNITS, so the two must
  // stay in step.
  const { coins, stars, marken } = calendarReward(day)
  const parts = [
    [coins, 'coin'],
    [stars, 'star'],
    [marken, 'ticket'],
  ] as const
  // Amounts of zero drop out: 20 coins, 0 stars and 1 ticket leave the coin and ticket pairs, so
  // neither the picture nor the spoken text mentions a zero.
  return parts.filter(([amount]) => amount)
}

/** What the day brings, large. */
function gift(day: number): string {
  const amounts = partsOf(day).map(([amount, icon]) => `<b>${amount} ${unit(icon)}</b>`)
  return `<p class="calendar-gift">${ic('presentbox')}<span>${amounts.join('')}</span></p>`
}

/** The week that holds the day, each with what it brings. */
function strip(today: number): string {
  // Weeks start at days 1, 8, 15 and so on. Day 10 gives floor(9 / 7) * 7 + 1 = 8; without the
  // minus 1, day 7 would already fall into the next week.
  const first = Math.floor((today - 1) / 7) * 7 + 1
  // The last week is cut at LAST_DAY. If that is 120, day 120 starts its own week at 17 * 7 + 1 =
  // 120 and the strip holds a single card.
  const days = Array.from({ length: Math.min(LAST_DAY, first + 6) - first + 1 }, (_, i) => first + i)
  const cards = days.map(day => {
    const { coins, stars, marken } = calendarReward(day)
    const state = day < today ? 'done' : day === today ? 'today' : ''
    // A card has room for one main prize, so a star hides the coins of that day; a ticket is added
    // beside it. The large gift above lists all amounts.
    const gift = stars || day === LAST_DAY ? ic('star') : `${ic('coin')}<b>${coins}</b>`
    return `<li class="${state}"${day === today ? ' aria-current="date"' : ''}><small>${day < today ? ic('check') : day}</small>${gift}${marken ? ic('ticket', 'token') : ''}</li>`
  })
  return `<ol class="calendar-week">${cards.join('')}</ol>`
}

function claim(day: number): void {
  const paid = atomic(`login-day:${day}`, state => claimDay(state, day), { action: 'daily-claim', day })
  // When the booking is refused, nothing may sound, fly or be announced, as no gift was paid.
  if (!paid.ok) return
  topbar()
  sayAloud(
    partsOf(day)
      .map(([amount, sign]) => `+${amount} ${UNITS[sign]()}`)
      .join(', '),
  )
  // The flight starts at the icon inside the gift dialog, which can be an svg or an img, hence
  // both selectors.
  flyToPurse($('#dlg .calendar-gift svg, #dlg .calendar-gift img'), calendarReward(day))
  sfx(day === LAST_DAY ? 'fanfare' : 'coin')
  dayClaimed(day)
  if (day !== LAST_DAY) return
  confetti(120)
  toast(tx(TEXTS.jubilee), 'star')
}

/** The gift isn't taken yet: it comes again when the book is closed. */
function lookAtGoals(): void {
  openJournal()
  whenQuiet(showDaily)
}

/**
 * Answers true when the gift, the closing message or the egg choice was opened, and false when the
 * journal came instead or the egg still has to wait. S.login120 must already exist.
 */
export function showCalendar(): boolean {
  const calendar = S.login120!
  // Checked before complete, so an egg still waiting at the end of the calendar is not hidden
  // behind the closing message.
  if (calendar.pendingEgg) return openEggChoice()
  if (calendar.complete) {
    dlg({
      title: tx(TEXTS.title),
      text: tx(TEXTS.complete),
      btns: [
        { label: tx(TEXTS.journal), cls: 'lilac', cb: openJournal },
        { label: t('close'), cls: 'ghost' },
      ],
    })
    return true
  }
  if (clockBehind()) toast(tx(TEXTS.clock), 'help')
  // With the clock behind, no claim is offered, even if the stored date differs from today. A day
  // already claimed ends in the journal too, but without the hint.
  if (clockBehind() || calendar.lastClaim === todayStr()) {
    openJournal()
    return false
  }
  const day = nextDay()
  dlg({
    title: `${tx(TEXTS.title)} · ${dayName(day)}`,
    html: gift(day) + strip(day),
    text: `<small>${tx(TEXTS.body)}</small>`,
    dismiss: false,
    btns: [
      { label: claimLabel(day), cls: 'mint', cb: () => claim(day) },
      { label: tx(TEXTS.goals), cls: 'lilac', cb: lookAtGoals },
    ],
  })
  return true
}

/** Offers today's gift, when there is one and nothing else is going on. */
const showDaily = (): boolean => dailyCheck() && isQuiet() && showCalendar()

/** What came first, such as the tale of a pet that is back from its trip, only puts the offer off. */
function offer(): void {
  // showDaily repeats its own checks when it runs later, so an offer that is no longer due by then
  // does not appear.
  if (isQuiet()) showDaily()
  else whenQuiet(showDaily)
}

/**
 * For a legendary choice the id names an egg item; otherwise it is used as a species and drawn as
 * a baby. The 'choice-' prefix is what openEggChoice searches for when it fits the portraits.
 */
const tile = ({ id, label }: EggOption, kind: string) =>
  `<button type="button" class="tile" data-egg="${id}">${
    kind === 'legendary'
      ? itemIcon(id, 52)
      : petSVG({ species: id, stage: 'baby', emotion: 'happy', uid: `choice-${id}` })
  }<b>${label}</b></button>`

/** Lets the player choose an egg that was earned. */
export function openEggChoice(): boolean {
  const pending = S.login120?.pendingEgg
  if (!pending) return false
  // The pending egg stays in the state, so the choice can be asked again once there is room.
  if (eggsWait()) {
    dlg({
      title: tx(TEXTS.choose),
      text: tx(TEXTS.pending),
      btns: [{ label: t('close'), cls: 'ghost' }],
    })
    return false
  }
  const options = eggChoiceOptions(pending.kind)
  dlg({
    title: tx(TEXTS[pending.kind]),
    html: `<div class="tiles egg-choice${options.length > 2 ? ' many' : ''}">${options.map(option => tile(option, pending.kind)).join('')}</div>`,
    dismiss: false,
    btns: [{ label: t('close'), cls: 'ghost' }],
    setup: dialog => {
      for (const svg of dialog.querySelectorAll<SVGSVGElement>('svg:has([id^=choice])')) fitPortrait(svg)
    },
  })
  // The tiles are part of the dialog's html, so they can only be wired after dlg has been called.
  for (const button of $$('#dlg [data-egg]')) {
    restAtFirst(button)
    // The lookup finds its option because the data-egg values were written from this same list.
    button.onclick = () => take(options.find(({ id }) => id === button.dataset.egg)!, pending.day)
  }
  return true
}

function take(option: EggOption, token: string): void {
  // On a refusal the dialog stays open and the choice can be made again.
  if (!atomic(`login-egg:${token}`, state => takeEgg(state, option)).ok) return
  closeDlg()
  sfx('fanfare')
  confetti(70)
  topbar()
  // The choice came in place of the day's gift
  whenQuiet(showDaily)
}

export const published = { showDaily, Zibbo003: { openEggChoice, showCalendar } }

export function install(): void {
  offerDaily.fill(offer)
}

/** An earned choice that was left open asks again when the player comes back; a day to claim leads to it, too. */
export function late(): void {
  // The egg choice is only tried when dailyCheck answers false, so a claimable day and the egg do
  // not both ask.
  whenQuiet(() => dailyCheck() || openEggChoice())
}
