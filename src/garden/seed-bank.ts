/*
 * Builds the dialog that lists the seeds as cards with their source, growth, harvest and goals.
 * openSeedBank filters the ids, acquisition judges each seed, and the cards are joined into one
 * HTML string for dlg. Handlers can be attached only after that, found again through the data
 * attributes. A new filter or a successful claim draws the whole dialog anew, while view keeps the
 * filter and the owner it belongs to.
 */
import { ic } from '../art/icons/interface'
import { $, $$ } from '../core/dom'
import { uuid } from '../core/ids'
import { type Pair, t, tx } from '../core/texts'
import { fmtDur } from '../core/time'
import { itemIcon } from '../economy/item-icon'
import { openPurchase } from '../economy/shop'
import { dlg } from '../shell/dialog'
import { S } from '../state/game-state'
import { catalog, seedIds } from './catalogue'
import { isStill, nameOf, type Owner, owner, perform } from './gardening'
import { acquisition, type GardenGoal, type SeedAcquisition } from './journal'
import { growthStrip, square } from './pictures'
import './seed-bank.css'

const TEXTS = {
  title: { de: 'Samenbank', en: 'Seed bank' },
  intro: {
    de: 'Ein Beet, viele Entdeckungen. Herkunft und Fortschritt bleiben erhalten.',
    en: 'One bed, many discoveries. Your sources and progress are kept.',
  },
  hint: {
    de: 'Gießen unterstützt das Wachstum deiner Pflanzen.',
    en: 'Watering helps your plants grow.',
  },
  filter: { de: 'Samen filtern', en: 'Filter seeds' },
  stock: { de: 'Vorrat', en: 'Stock' },
  harvest: { de: 'Ernte: ', en: 'Harvest: ' },
  claim: { de: '2 Samen abholen', en: 'Claim 2 seeds' },
  discover: { de: 'Entdecken · 2 Samen', en: 'Discover · 2 seeds' },
  buy: { de: 'Münzen · Kaufen', en: 'coins · Buy' },
  breed: {
    de: 'Im Beet zwei passende reife Nachbarn wählen.',
    en: 'Choose two matching ripe neighbours in the bed.',
  },
  supply: { de: 'Nächster Nachschub: ', en: 'Next seed supply: ' },
} satisfies Record<string, Pair>

/**
 * The keys serve as filter ids in the buttons, and their order is the order of the tabs.
 */
const FILTERS = {
  all: { de: 'Alle', en: 'All' },
  known: { de: 'Entdeckt', en: 'Discovered' },
  locked: { de: 'Noch offen', en: 'To discover' },
} satisfies Record<string, Pair>

const SOURCES: Readonly<Record<SeedAcquisition['source'], Pair>> = {
  shop: { de: 'Samen im Laden kaufen', en: 'Buy seeds in the shop' },
  breed: { de: 'Aus zwei reifen Nachbarpflanzen züchten', en: 'Breed from two ripe neighbouring crops' },
  coop: { de: 'Gemeinsam online · echte Mitspieler', en: 'Online co-op · human partners' },
  activity: { de: 'Durch Pflege, Ernten oder Abenteuer', en: 'Through care, harvests or adventures' },
}

type Filter = keyof typeof FILTERS

/** What was looked at last, and by whom. */
const view: { filter: Filter; by: Owner | null } = { filter: 'all', by: null }

function goalLine({ name, value, need }: GardenGoal): string {
  // Capped, so 14 of 10 shows as 10 / 10 with a full bar, and 3 of 10 fills 30%. need must be
  // above zero, or the width is not a number.
  const reached = Math.min(value, need)
  return `<li class="${reached >= need ? 'met' : ''}">${tx(name)}: <b>${reached} / ${need}</b><span class="progress"><i style="width:${(100 * reached) / need}%"></i></span></li>`
}

/** The one thing to do with a seed, or what it waits for. */
function control(id: string, { claimable, discovered, source, ...rest }: SeedAcquisition): string {
  // A waiting claim goes before everything else: a shop seed that can be claimed shows this button
  // and not its price.
  if (claimable) {
    // The operation id is made when the button is drawn, not when it is tapped. Repeated taps on
    // one button thus hand perform the same id, and only a redraw brings a new one.
    return `<button type="button" class="btn mint" data-seedclaim044="${id}" data-operation044="${uuid()}">${tx(discovered ? TEXTS.claim : TEXTS.discover)}</button>`
  }
  if (source === 'shop') {
    return `<button type="button" class="btn ghost" data-seedbuy044="${id}" aria-label="${catalog[id].pr} ${tx(TEXTS.buy)}: ${nameOf(id)}"${discovered ? '' : ' disabled'}>${ic('coin', 'icx')} ${catalog[id].pr} ${tx(TEXTS.buy)}</button>`
  }
  if (source === 'breed') return `<small>${tx(TEXTS.breed)}</small>`
  // Only co-op and activity seeds get this far. Before their discovery the goals on the card have
  // to say what is missing.
  if (!discovered) return ''
  const { supplyProgress, supplyEvery } = rest
  return `<small>${tx(TEXTS.supply)}${Math.min(supplyProgress, supplyEvery)} / ${supplyEvery}</small>`
}

function card(id: string): string {
  const seed = acquisition(S, id)
  const { grow, yield: harvest } = catalog[id]
  // Both classes can apply at once: a seed not yet discovered may already be claimable.
  const look = [seed.discovered ? '' : 'locked', seed.claimable ? 'claim' : ''].join(' ')
  // Drawn anew, a card out of sight stays as high as it was: else those in view would shift
  const height = $(`#dlg [data-seed044="${id}"]`)?.offsetHeight
  // On the first opening there is no earlier card to measure, so the style is left out.
  return `<article class="seed ${look}" data-seed044="${id}"${height ? ` style="--height:${height}px"` : ''}>
    <div class="row">${itemIcon(id, 52)}<span><b>${nameOf(id)}</b><small>${tx(TEXTS.stock)}: ${S.inv[id] ?? 0} · ${fmtDur(grow)}</small><small>${tx(SOURCES[seed.source])}</small></span></div>
    ${growthStrip(id)}
    <p>${harvest.map(food => itemIcon(food, 24)).join('')} <small>${tx(TEXTS.harvest)}${harvest.map(nameOf).join(', ')}</small></p>
    ${seed.goals.length ? `<ul>${seed.goals.map(goalLine).join('')}</ul>` : ''}${control(id, seed)}</article>`
}

function isShown(id: string): boolean {
  if (view.filter === 'all') return true
  // For 'locked' the right side is false, which keeps just the seeds not yet discovered.
  return acquisition(S, id).discovered === (view.filter === 'known')
}

/** Every seed: how it is come by, how it grows and what it gives. */
export function openSeedBank(preserve = false): void {
  const by = owner()
  if (!by) return
  if (!isStill(view.by)) Object.assign(view, { by, filter: 'all' })
  // Has to be read before dlg replaces the content, and is written back after it. preserve
  // therefore needs a dialog that is already there.
  const scrolled = preserve ? $('#dlg')!.scrollTop : 0
  const filters = Object.entries(FILTERS).map(
    ([id, name]) =>
      `<button type="button" class="tab${id === view.filter ? ' on' : ''}" data-filter="${id}" aria-pressed="${id === view.filter}">${tx(name)}</button>`,
  )
  dlg({
    title: tx(TEXTS.title),
    html: `<div class="row bank-intro">${square('map-detail044-seed-bank', 68)}<span>${tx(TEXTS.intro)}</span></div>
      <div class="row bank-hint">${square('map-detail044-garden-sign', 28)}${square('map-detail044-watering-can', 28)}<small>${tx(TEXTS.hint)}</small></div>
      <div class="tabs" role="group" aria-label="${tx(TEXTS.filter)}">${filters.join('')}</div>
      <div class="seeds">${seedIds.filter(isShown).map(card).join('')}</div>`,
    btns: [{ label: t('close'), cls: 'ghost' }],
  })
  $('#dlg')!.scrollTop = scrolled
  for (const button of $$('#dlg [data-filter]')) {
    // Called without preserve, so the newly filtered list starts at the top.
    button.onclick = () => {
      view.filter = button.dataset.filter as Filter
      openSeedBank()
    }
  }
  for (const button of $$('#dlg [data-seedclaim044]')) {
    const { seedclaim044: seed, operation044 } = button.dataset
    button.onclick = () => {
      // by is the owner for whom the dialog was drawn, not whoever plays at the time of the tap.
      // Only a claim that went through redraws the cards, and the list then stays where it was
      // scrolled.
      if (perform({ type: 'claim', seed: seed! }, by, operation044)) openSeedBank(true)
    }
  }
  for (const button of $$('#dlg [data-seedbuy044]')) {
    button.onclick = () => {
      // The dialog can outlast its owner, so this is asked again at the tap.
      if (isStill(by)) openPurchase(button.dataset.seedbuy044!)
    }
  }
}
