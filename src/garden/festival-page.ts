/*
 * Draws the page of festivals and connects the festivals with the rest of the game. On install it
 * registers the page, reports four kinds of deeds to festEvent and celebrates when a festival is
 * complete. The page is built as one string, a card for each month, and its buttons get their
 * handlers afterwards. A press leads through claim to claimFestival, which pays; then the page is
 * drawn again from the changed state.
 */
import { ic } from '../art/icons/interface'
import { PetArt } from '../art/painted/pictures'
import { sfx } from '../audio/sound'
import { $$ } from '../core/dom'
import { type Pair, t, tx } from '../core/texts'
import { ITEMS } from '../economy/items'
import { dlg } from '../shell/dialog'
import { ackBadge, raiseBadge } from '../shell/more-badges'
import { addPage, backRow, bindBack, drawMore } from '../shell/pages/more'
import { confetti } from '../shell/particles'
import { toast } from '../shell/toasts'
import { topbar } from '../shell/top-bar'
import { unit } from '../shell/unit'
import { vib } from '../shell/vibration'
import { S } from '../state/game-state'
import { during, save } from '../state/save'
import { wishGranted } from '../world/building-taps'
import { decorationPlaced } from '../world/decorating'
import { travelled } from '../world/travel'
import {
  claimFestival,
  eintrag,
  type Festival,
  festEvent,
  festivalMonths,
  festivalNow,
  festivalReady,
  festVon,
  isFestivalDone,
  type Prize,
  type Task,
} from './festivals'
import { studioOpened } from './photo-studio'
import './festival-page.css'

/**
 * The satisfies check asks for both languages in every entry and still keeps the exact keys, so a
 * misspelt one fails to compile.
 */
const TEXTS = {
  title: { de: 'Feste', en: 'Festivals' },
  sub: {
    de: 'Jeden Monat ein Fest · jährlich wiederkehrend',
    en: 'A festival every month · returning annually',
  },
  badges: { de: 'Festabzeichen', en: 'Festival badges' },
  all: {
    de: 'Alle drei Aufgaben schaffen und die Belohnung abholen.',
    en: 'Finish all three tasks and claim the reward.',
  },
  running: { de: 'Aktiv', en: 'Active' },
  archive: { de: 'Archiv', en: 'Archive' },
  claim: { de: 'Abholen', en: 'Claim' },
  claimed: { de: 'Schon abgeholt', en: 'Already claimed' },
  over: {
    de: 'Archiv – ansehen, bei der nächsten jährlichen Wiederkehr spielen',
    en: 'Archive – view now, play again on its annual return',
  },
  wait: {
    de: 'Dieses Fest kann erst bei seiner jährlichen Wiederkehr wieder gespielt werden.',
    en: 'This festival can only be played when it returns next year.',
  },
  bed: { de: 'Das 6. Beet ist frei!', en: 'The 6th bed is yours!' },
} satisfies Record<string, Pair>

/**
 * Split at the spaces and read by month from 0 to 11, so each language needs twelve words in
 * calendar order.
 */
const MONTHS: Pair = {
  de: 'Jan Feb Mär Apr Mai Jun Jul Aug Sep Okt Nov Dez',
  en: 'Jan Feb Mar Apr May Jun Jul Aug Sep Oct Nov Dec',
}

/** The painting that each festival is held in, month by month. */
const PLACES =
  'nightsky candyland lichtung meadow insel oasis beach space forest mushroom nightsky winter'.split(' ')

const completed = (name: string) => tx({ de: `${name} abgeschlossen!`, en: `${name} completed!` })

function taskLine({ name, ziel }: Task, steps: number): string {
  // Saved steps may exceed the goal; capped, the bar ends at 100% and the check mark appears. 4 of
  // 18 steps fill 22%.
  const at = Math.min(steps, ziel)
  return `<li>${at === ziel ? ic('check') : ''}<span>${name}</span><b>${at}/${ziel}</b>
    <span class="progress"><i style="width:${Math.round((100 * at) / ziel)}%"></i></span></li>`
}

function stateOf({ key }: Festival): string {
  // Must come first: isFestivalDone is also true for a claimed festival, which would otherwise
  // show its button again.
  if (eintrag(key).lohn) return `<span class="pill">${ic('check')} ${tx(TEXTS.claimed)}</span>`
  // A past month that was completed but not claimed gets the button too; claim then answers with
  // the hint to wait.
  if (isFestivalDone(key))
    return `<button type="button" class="btn mint" data-festival="${key}">${tx(TEXTS.claim)}</button>`
  return key === festivalNow() ? '' : `<small class="over">${tx(TEXTS.over)}</small>`
}

function karte(key: string): string {
  // Without a level given, the goals follow the player's present badges, on archive cards too:
  // with the fourth badge, feeding rises from 10 to 18.
  const festival = festVon(key)
  const { thema, mon, jahr, aufg } = festival
  // Creates an empty entry for a month that has none, so drawing a card can add to the state.
  const { p } = eintrag(key)
  const running = key === festivalNow() ? ` · ${tx(TEXTS.running)}` : ''
  return `<article class="card festival" style="--theme:${thema.c}"><header style="background-image:url('${PetArt.url(`background-${PLACES[mon]}`)}')">${ic(thema.i)}
    <div><b>${tx(thema.n)}</b><small>${tx(MONTHS).split(' ')[mon]} ${jahr}${running}</small></div>${stateOf(festival)}</header>
    <ul>${aufg.map((task, i) => taskLine(task, p[i])).join('')}</ul></article>`
}

function showPrize({ coins, tokens, item, potion, bed }: Prize, { n, i }: Festival['thema']): void {
  // Coins and tokens are always listed; the others are undefined or false when not given, and the
  // filter below drops them.
  const lines = [
    `+${coins} ${unit('coin')} · +${tokens} ${unit('ticket')}`,
    item && tx(ITEMS[item].name),
    potion && `${ic('verjuengung', 'icx')} ${tx(ITEMS.verjuengung.name)}`,
    bed && `${ic('sprout', 'icx')} ${tx(TEXTS.bed)}`,
  ]
  dlg({
    title: `${ic(i, 'icx')} ${tx(n)}`,
    html: `<p>${lines.filter(Boolean).join('<br>')}</p>`,
    btns: [{ label: t('close') }],
  })
}

function claim(key: string): void {
  // Asked before claimFestival, which would return null without a reason. This also covers a page
  // left open past the end of the month.
  if (key !== festivalNow()) {
    toast(tx(TEXTS.wait), 'star')
    return
  }
  const prize = claimFestival(key)
  // Already paid or not complete: no sound, no confetti and no second prize.
  if (!prize) return
  save()
  sfx('fanfare')
  confetti(90)
  vib([20, 40, 20])
  topbar()
  drawMore()
  // Shown from the returned prize, because the state no longer tells which parts were new.
  showPrize(prize, festVon(key).thema)
}

function festivalPage(element: HTMLElement): void {
  ackBadge('festival')
  const current = festivalNow()
  // If the clock stands before the first festival, the list lacks the current month; its card is
  // drawn separately, so it appears exactly once either way.
  const others = festivalMonths().filter(key => key !== current)
  const archive = others.length ? `<h2>${tx(TEXTS.archive)}</h2>${others.map(karte).join('')}` : ''
  // S.fest is sure to exist here because festivalMonths above creates it when missing.
  element.innerHTML = `${backRow()}<h1 class="h1">${ic('party', 'icx')} ${tx(TEXTS.title)}<small>${tx(TEXTS.sub)}</small></h1>
    <p>${tx(TEXTS.badges)}: <b>${S.fest!.abzeichen}</b> · ${tx(TEXTS.all)}</p>${karte(current)}${archive}`
  bindBack(element)
  // Setting innerHTML replaced the old buttons together with their handlers, so this has to follow
  // every drawing.
  for (const button of $$('#scr-more [data-festival]')) {
    const period = button.dataset.festival!
    button.onclick = () => void during({ action: 'festival-claim', period }, () => claim(period))
  }
}

export function install(): void {
  // The icon is given as a function, so it can follow the month.
  addPage('feste', festivalPage, () => festVon(festivalNow()).thema.i)
  // The arrow functions here pass on nothing from the event, so each one counts a single step.
  decorationPlaced.on(() => festEvent('bau'))
  travelled.on(() => festEvent('reise'))
  wishGranted.on(() => festEvent('brunnen'))
  studioOpened.on(() => festEvent('foto'))
  festivalReady.on(({ n, i }) => {
    raiseBadge('festival')
    save()
    sfx('fanfare')
    toast(`${ic(i, 'icx')} ${completed(tx(n))}`, 'star')
  })
}
