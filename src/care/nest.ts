/*
 * Shows the nest screen, where one egg incubates while the others wait in the inventory, and lets
 * the player place, store, tap, hatch or sell eggs. drawNest writes the whole page from the state
 * and binds its buttons; placeEggButton then fits nest, hint and touch area to the measured
 * layout. Once a second nestTick compares a signature with the one last drawn and redraws only on
 * a difference, otherwise it renews hint and positions. Each drawing cancels a running hatch, so a
 * hatch has to be started after it.
 */
import { ownEggSVG } from '../art/eggs'
import { ic } from '../art/icons/interface'
import { PetArt } from '../art/painted/pictures'
import { sfx } from '../audio/sound'
import { $, $$, esc } from '../core/dom'
import { wantsLessMotion } from '../core/motion'
import { own } from '../core/numbers'
import { LANG, type Pair, t, tx } from '../core/texts'
import { fmtDur, now } from '../core/time'
import { eggSellValue } from '../economy/egg-types'
import { ITEMS } from '../economy/items'
import { closeDlg, confirmDlg, dlg } from '../shell/dialog'
import { keepFocus } from '../shell/keep-focus'
import { floaty } from '../shell/particles'
import { dialogPicture } from '../shell/postcard'
import { registerScreen, show } from '../shell/screens'
import { eachSecond } from '../shell/start'
import { toast } from '../shell/toasts'
import { topbar } from '../shell/top-bar'
import { scr } from '../shell/ui'
import { vib } from '../shell/vibration'
import { earnCoins } from '../state/counters'
import { S } from '../state/game-state'
import type { InventoryEgg } from '../state/records'
import { atomic } from '../state/transactions'
import { nursery } from '../world/scene/nest-cave'
import { cancelEggHatch, eggAutoHatch, isHatching, nestChanged, sayBelowNest, triggerHatch } from './hatching'
import { familyIsFull } from './roles'
import {
  activeEgg,
  anyEggReady,
  eggCrack,
  eggElapsed,
  eggInventoryEnsure,
  eggInventoryIdentity,
  eggProgress,
  eggReady,
  eggRemain,
  eggStage,
  pauseInventoryEgg,
  selectInventoryEgg,
} from './rules/eggs'
import { tell } from './rules/events'
import './nest.css'

const TEXTS = {
  inventory: { de: 'Ei-Inventar', en: 'Egg inventory' },
  stored: { de: 'Im Inventar · Brutzeit pausiert', en: 'Stored · incubation paused' },
  start: { de: 'Ins Nest legen', en: 'Place in nest' },
  resume: { de: 'Weiterbrüten', en: 'Continue incubation' },
  active: { de: 'Im Nest', en: 'In the nest' },
  pause: { de: 'Ei zurücklegen', en: 'Store egg' },
  empty: { de: 'Wähle ein Ei für das Nest.', en: 'Choose an egg for the nest.' },
  none: {
    de: 'Deine Eier erscheinen hier. Du findest weitere im Shop.',
    en: 'Your eggs appear here. Find more in the shop.',
  },
  full: {
    de: 'Deine Familie ist voll. Das Ei bleibt sicher im Nest.',
    en: 'Your family is full. The egg stays safely in the nest.',
  },
} satisfies Record<string, Pair>

const say = (key: keyof typeof TEXTS) => tx(TEXTS[key])
/**
 * An unknown key comes back as itself instead of as a blank.
 */
export const eggInventoryText = (key: string) => tx(own<Pair>(TEXTS, key)) || key
/**
 * Entries without an id are left out, because buttons, selection and sale all find an egg by its
 * id.
 */
const eggs = () => eggInventoryEnsure(S).eggs.filter(egg => egg?.id)

function selectionLabel(egg: InventoryEgg): string {
  if (egg.incubation.active) return say('active')
  return eggElapsed(egg) > 0 ? say('resume') : say('start')
}

/**
 * The full family is only mentioned once the egg is ready; until then the remaining time matters
 * more.
 */
function hint(): string {
  const egg = activeEgg()
  if (!egg) return say('empty')
  if (!eggReady(egg)) return t('nest_wait', { t: fmtDur(eggRemain(egg)) })
  return familyIsFull() ? say('full') : t('nest_ready')
}

/** What the screen was drawn from. */
const nestSignature = () =>
  `${S.activeEggId}|${eggs().map(egg => `${egg.id}:${egg.type}:${eggStage(egg)}`)}|${LANG}`

/**
 * Remaining time is not part of the signature, only the egg's stage, so passing seconds alone
 * cause no redraw.
 */
let drawn = ''

/**
 * The drawing's id prefix differs by place: bpi here, bpq in the inventory dialog, bps in the sale
 * question. They can be in the page at the same time and must not share ids.
 */
const card = (egg: InventoryEgg, i: number) =>
  `<button type="button" class="tile egg-card${egg.incubation.active ? ' on' : ''}" data-bp-select="${esc(egg.id)}"${egg.incubation.active ? ' disabled' : ''}>${ownEggSVG(egg, eggCrack(egg), `bpi${i}`)}<b>${t(`egg_${egg.type}`)}</b><small>${selectionLabel(egg)}</small></button>`

const PAINTINGS = ['background-brutplatz', 'ui-incubator-nest']
/** Nobody has found the nest by then, and the first picture of the home screen is long there. */
const SOON = 3000
let isPainted = false

/** The cave comes in as a whole: no egg shakes in the dark before the painting around it is there. */
async function waitForPaintings(): Promise<void> {
  // Both pictures must have arrived before the flag is set; until then each drawNest asks again.
  // The class sits on the screen's root, so it survives the redraws, which replace only what is
  // inside.
  await Promise.all(PAINTINGS.map(id => PetArt.load(id)))
  isPainted = true
  $('#scr-brutplatz')?.classList.add('painted')
}

function drawNest(): void {
  cancelEggHatch()
  const root = $('#scr-brutplatz')
  if (!root) return
  if (!isPainted) waitForPaintings()
  drawn = nestSignature()
  const egg = activeEgg()
  const all = eggs()
  const page = `
    <div id="bp-art">${nursery()}</div>
    <header class="bp-header">
      <button type="button" id="bp-x" class="round" aria-label="${t('close')}">${ic('close')}</button>
      <h1>${tx(ITEMS.brutplatz.name)}</h1>
      <button type="button" id="bp-queue" class="chip" aria-label="${say('inventory')}: ${all.length}">${ic('egg')}<b>${all.length}</b></button>
    </header>
    ${egg ? `<button type="button" id="bp-egg" aria-label="${t(eggReady(egg) ? 'nest_ready' : 'nest_warm')}"></button>` : ''}
    <p id="bp-hint" role="status"><span>${hint()}</span></p>
    <section id="bp-inventory" class="card">
      <header><h2>${say('inventory')}</h2>${egg ? `<button type="button" id="bp-pause" class="btn ghost">${say('pause')}</button>` : ''}</header>
      <div class="egg-cards">${all.length ? all.map(card).join('') : `<p>${say('none')}</p>`}</div>
    </section>`
  const draw = () => {
    root.innerHTML = page
  }
  keepFocus(root, draw, '#bp-pause', '[data-bp-select]:enabled', '#bp-x')
  // Every drawing makes new buttons, so the handlers are bound afresh. Pause and egg buttons are
  // missing while the nest is empty, hence the check.
  const on = (id: string, act: () => void) => {
    const button = $(id)
    if (button) button.onclick = act
  }
  on('#bp-x', () => {
    sfx('click')
    show('home')
    // Back where one came from
    $('#nestbtn')?.focus({ preventScroll: true })
  })
  on('#bp-queue', () => {
    sfx('pop')
    openInventory()
  })
  on('#bp-egg', tapEgg)
  // Redraws only if the egg was really put back.
  on('#bp-pause', () => pauseInventoryEgg() && drawNest())
  for (const button of $$('#scr-brutplatz [data-bp-select]')) {
    button.onclick = () => {
      if (!selectInventoryEgg(button.dataset.bpSelect!)) return
      sfx('pop')
      drawNest()
    }
  }
  // At once, or the nest would drop for one picture; and again when all of the page has its place
  placeEggButton()
  requestAnimationFrame(placeEggButton)
}

/** Lifts the nest clear of the inventory, and lays hint and touch area where nest and egg are seen. */
function placeEggButton(): void {
  const root = $('#scr-brutplatz.on')
  const art = $<SVGElement>('#bp-art svg')
  const content = $<SVGElement>('[data-nursery-content]')
  const words = $('#bp-hint')
  const shelf = $('#bp-inventory')?.getBoundingClientRect()
  if (!root || !art || !content || !words || !shelf) return
  const page = root.getBoundingClientRect()
  // Nest and egg are measured by functions because their boxes change once the lift is applied
  // further down.
  const nestBox = () => $<SVGElement>('[data-nursery-nest]')!.getBoundingClientRect()
  const eggBox = () => $<SVGElement>('[data-brut-egg] [data-egg-body]')?.getBoundingClientRect()
  let nest = nestBox()
  // The hint is 56 pixels wider than the nest, at least 180, and keeps 8 pixels to each page edge.
  // With a nest of 200 centred on a page of 360 it is 256 wide and starts at 52.
  const width = Math.min(page.width - 16, Math.max(180, nest.width + 56))
  const middle = nest.left + nest.width / 2 - page.left
  words.style.width = `${width}px`
  words.style.left = `${Math.max(8, Math.min(page.width - width - 8, middle - width / 2))}px`
  // The inventory only limits the nest where both overlap sideways; beside it, the bottom of the
  // page is the limit.
  const meets = shelf.left < nest.right && shelf.right > nest.left
  const lowest = (meets ? shelf.top - 16 : page.bottom - 20) - words.offsetHeight
  // The measured boxes already contain the last lift, so it is subtracted to get the resting
  // position. Otherwise lifts would add up with every call.
  const before = Number(content.dataset.liftPx) || 0
  // Negative means upwards. With the shelf at 500 and a hint 40 high, the nest may reach down to
  // 444; resting at 500, it is lifted by -56.
  let lift = Math.min(0, lowest - (nest.bottom - before))
  const egg = eggBox()
  const header = $('.bp-header')!.getBoundingClientRect()
  // The header wins over the shelf: the egg's top stays 12 pixels below it. With the header ending
  // at 60 and the egg resting at 110, the lift of -56 is cut to -38. The nest is never pushed
  // below its resting place.
  if (egg?.height) lift = Math.min(0, Math.max(lift, header.bottom + 4 - (egg.top - before - 8)))
  // Pixels per unit of the drawing, counted as 760 units high. At 380 pixels that is 0.5, so a
  // lift of -38 pixels becomes a translation of -76.0.
  const unit = art.getBoundingClientRect().height / 760
  const lifted = (lift / unit).toFixed(1)
  // As it is drawn: else the nest would creep from one look to the next
  content.dataset.liftPx = `${Number(lifted) * unit}`
  content.setAttribute('transform', `translate(0 ${lifted})`)
  // Measured again, since the transform has just moved it.
  nest = nestBox()
  const below = nest.bottom - page.top + 8
  // Over the shelf the hint keeps at least 6 pixels above it, even if it then comes closer to the
  // nest.
  words.style.top = `${meets ? Math.min(below, shelf.top - page.top - words.offsetHeight - 6) : below}px`
  const target = $('#bp-egg')
  const shell = eggBox()
  if (!target || !shell) return
  // At least 52 pixels each way, so a small egg can still be hit: a shell of 30 by 40 gets an area
  // of 52 by 56 around the same centre.
  const [w, high] = [Math.max(52, shell.width + 16), Math.max(52, shell.height + 16)]
  const x = shell.left + shell.width / 2 - page.left
  const y = shell.top + shell.height / 2 - page.top
  target.style.cssText = `left:${x - w / 2}px;top:${y - high / 2}px;width:${w}px;height:${high}px`
}

const ANSWER_TIME = 2400
/** Until then the answer to a tap stays below the nest. */
let answeredUntil = 0

/** On its round foot, for 0.4 seconds; after a breath somebody inside knocks back, twice. */
const ROCKING: Keyframe[] = [
  { rotate: '0deg' },
  { rotate: '-9deg', offset: 0.07 },
  { rotate: '7deg', offset: 0.17 },
  { rotate: '-4deg', offset: 0.26 },
  { rotate: '0deg', offset: 0.33 },
  { rotate: '0deg', translate: '0 0', offset: 0.58, easing: 'ease-out' },
  { rotate: '5deg', translate: '0 -5px', offset: 0.63, easing: 'ease-in' },
  { rotate: '0deg', translate: '0 0', offset: 0.7 },
  { rotate: '0deg', translate: '0 0', offset: 0.76, easing: 'ease-out' },
  { rotate: '-5deg', translate: '0 -6px', offset: 0.81, easing: 'ease-in' },
  { rotate: '0deg', translate: '0 0', offset: 0.89 },
  { rotate: '0deg' },
]
const ROCKING_TIME = 1200
/**
 * Shares of ROCKING_TIME: the knocks sound after 708 and 924 ms, just as the two hops in ROCKING
 * set off at 696 and 912.
 */
const KNOCKS = [0.59, 0.77]
let knocks: number[] = []

function rockEgg(): void {
  const egg = $<SVGElement>('[data-brut-egg]')
  if (!egg) return
  // A quick second tap drops the knocks still waiting, so they don't pile up.
  knocks.forEach(clearTimeout)
  knocks = KNOCKS.map(share =>
    window.setTimeout(() => {
      // By the time of the knock the player may have left, the hatch may have begun or a redraw
      // may have replaced this egg; it then stays silent.
      if (scr !== 'brutplatz' || isHatching() || !egg.isConnected) return
      sfx('knock')
      vib(6)
    }, share * ROCKING_TIME),
  )
  for (const before of egg.getAnimations()) before.cancel()
  // Comes after the timers on purpose of order: with less motion the knocks are still heard and
  // felt, only the rocking is left out.
  if (wantsLessMotion()) return
  egg.animate(
    ROCKING.map(frame => ({ ...frame, transformOrigin: '50% 90%' })),
    ROCKING_TIME,
  )
}

function tapEgg(): void {
  const egg = activeEgg()
  if (!egg || isHatching()) return
  if (eggReady(egg)) {
    triggerHatch()
    return
  }
  rockEgg()
  sfx('pop')
  vib(8)
  const box = $('#bp-egg')!.getBoundingClientRect()
  floaty(ic('fxhourglass', 'fxic'), box.left + box.width / 2, box.top, $('#scr-brutplatz'))
  sayBelowNest(t('egg_warm_max'))
  // The new words can have another height, which moves the hint and the limit for the nest.
  placeEggButton()
  // Keeps nestTick from writing the usual hint over the answer; it returns with the first tick
  // after 2.4 seconds.
  answeredUntil = now() + ANSWER_TIME
}

function inventoryRow(egg: InventoryEgg, i: number): string {
  // The percentage is rounded down, so 99.9 still shows as 99% and 100% appears only when the
  // progress is full.
  const status = egg.incubation.active ? t('nest_wait', { t: fmtDur(eggRemain(egg)) }) : say('stored')
  return `<div class="row egg-row">${ownEggSVG(egg, eggCrack(egg), `bpq${i}`)}<div><b>${t(`egg_${egg.type}`)}</b><small>${status} · ${Math.floor(100 * eggProgress(egg))}%</small>
    <span><button type="button" class="btn mint" data-bp-front="${esc(egg.id)}" aria-label="${selectionLabel(egg)}: ${t(`egg_${egg.type}`)}"${egg.incubation.active ? ' disabled' : ''}>${selectionLabel(egg)}</button><button type="button" class="btn ghost" data-bp-sell="${esc(egg.id)}" aria-label="${t('sell_btn')}: ${t(`egg_${egg.type}`)}">${t('sell_btn')}</button></span></div></div>`
}

function openInventory(): void {
  cancelEggHatch()
  const all = eggs()
  dlg({
    title: `${ic('egg', 'icx')} ${say('inventory')}`,
    html: all.length ? all.map(inventoryRow).join('') : `<p class="dlg-text">${say('none')}</p>`,
    btns: [{ label: t('close'), cls: 'ghost' }],
    setup: () => {
      for (const button of $$('#dlg [data-bp-front]')) {
        button.onclick = () => {
          // A refused selection leaves the dialog open and the nest as it was.
          if (!selectInventoryEgg(button.dataset.bpFront!)) return
          closeDlg()
          drawNest()
        }
      }
      for (const button of $$('#dlg [data-bp-sell]')) {
        button.onclick = () => sellEgg(button.dataset.bpSell!)
      }
    },
  })
}

function sellEgg(id: string): void {
  const egg = eggs().find(other => other.id === id)
  if (!egg) return
  // Remembered when the question is asked and compared again on the answer, so that a yes can't
  // sell an egg that has changed in between.
  const identity = eggInventoryIdentity(egg)
  const { coins, stars } = eggSellValue(egg.type)
  // An amount of 0 drops out along with its unit: 30 coins and no stars read as the coins alone,
  // without a plus sign.
  const reward = [coins && `${coins} ${t('unit_coin')}`, stars && `${stars} ${t('unit_star')}`]
    .filter(Boolean)
    .join(' + ')
  const sell = () => {
    // Egg and payment change in one transaction on the `state` handed in, not on S. If the egg is
    // gone or another by now, it returns false and nothing is paid.
    const sold = atomic(`egg-sale:${id}`, state => {
      const mine = eggInventoryEnsure(state).eggs.find(other => other?.id === id)
      if (!mine || eggInventoryIdentity(mine) !== identity) return false
      state.eggs = state.eggs.filter(other => other !== mine)
      // An egg sold out of the nest must not remain the active one.
      if (state.activeEggId === id) state.activeEggId = ''
      earnCoins(state, coins)
      state.stars += stars
    })
    if (!sold.ok) return
    sfx('coin')
    topbar()
    toast(t('sell_egg_done'), 'coin')
    // Opens the current screen again, so that it is drawn without the egg.
    show(scr)
  }
  confirmDlg(
    t('sell_egg_title'),
    t('sell_egg_d', { r: reward }),
    sell,
    true,
    dialogPicture(ownEggSVG(egg, eggCrack(egg), 'bps'), 'background-brutplatz'),
  )
}

function nestTick(): void {
  // A running hatch is left alone, because a redraw would cancel it.
  if (scr !== 'brutplatz' || isHatching()) return
  if (nestSignature() !== drawn) drawNest()
  else if (activeEgg()) {
    if (now() >= answeredUntil) sayBelowNest(hint())
    placeEggButton()
  }
}

/** On the way to the nest one sees how warm the egg is by now, and that one wants to hatch. */
function markNestButton(): void {
  const button = $('#nestbtn')
  const egg = activeEgg()
  const warm = egg ? `${Math.floor(100 * eggProgress(egg))}%` : ''
  if (!button) return
  // The mark counts any ready egg, also one in the inventory, while the warmth is that of the egg
  // in the nest alone.
  button.classList.toggle('ready', anyEggReady())
  if (button.style.getPropertyValue('--warm') !== warm) button.style.setProperty('--warm', warm)
}

/** Straight to the hatch: what is ready in the nest begins at once, or the inventory opens. */
export function jumpToHatch(): void {
  // The screen has to open first: its drawing cancels hatches and would end one begun before.
  show('brutplatz')
  if (eggReady(activeEgg())) triggerHatch()
  else openInventory()
}

export function ready(): void {
  // Fetches the paintings ahead of the first visit; whoever opens the nest earlier starts the
  // loading through drawNest.
  setTimeout(waitForPaintings, SOON)
}

/**
 * Family.sellEgg takes a position in S.eggs instead of an id; a position without an egg finds
 * nothing and asks nothing.
 */
export const published = {
  Brutplatz: {
    sig: nestSignature,
    tick: nestTick,
    screen: drawNest,
    queue: openInventory,
    positionEggButton: placeEggButton,
    selectionLabel,
    tapEgg,
  },
  Family: { sellEgg: (place: number) => sellEgg(S.eggs[place]?.id) },
}

export function install(): void {
  registerScreen('brutplatz', { open: drawNest, leave: cancelEggHatch })
  $('#nestbtn')!.onclick = () => {
    sfx('pop')
    if (anyEggReady()) jumpToHatch()
    else show('brutplatz')
  }
  nestChanged.on(() => {
    if (scr === 'brutplatz') drawNest()
  })
  sayBelowNest.fill(text => {
    const words = $('#bp-hint span')
    // The same text is not written again, so the status line is only touched when its words
    // change.
    if (!words || words.textContent === text) return
    // The seconds of the last minute are seen, not called out
    words.parentElement!.ariaLive = /\ds(\W|$)/.test(text) ? 'off' : 'polite'
    words.textContent = text
  })
  tell.on(event => {
    if (event.what === 'nest-changes') cancelEggHatch()
  })
  // eggAutoHatch comes last, because nestTick may redraw and with that cancel a hatch.
  eachSecond.on(() => {
    nestTick()
    markNestButton()
    eggAutoHatch()
  })
  document.addEventListener('visibilitychange', () => document.hidden && cancelEggHatch())
  addEventListener('resize', () => {
    if (scr !== 'brutplatz') return
    // A new drawing would end the hatch; it comes right after
    if (isHatching()) placeEggButton()
    else drawNest()
  })
}
