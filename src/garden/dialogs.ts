/*
 * Turns taps on the garden's plots into dialogs, and the player's choices there into tasks for
 * perform. tapPlot decides by the state of the plot whether to offer the fifth spot, a choice of
 * seeds, the remaining time, bred seeds or a harvest, from which a crossing can be started.
 * Dialogs about a plot copy it when they open and send the copy along as expected, so the task can
 * be compared with what the player saw. Nothing here writes to the game state directly. install
 * must run once to connect these functions to the meadow and the buildings.
 */
import { $$ } from '../core/dom'
import { uuid } from '../core/ids'
import { own } from '../core/numbers'
import { type Pair, t, tx } from '../core/texts'
import { dayInWords, fmtDur, now } from '../core/time'
import { itemIcon } from '../economy/item-icon'
import { closeDlg, type DialogButton, dlg } from '../shell/dialog'
import { toast } from '../shell/toasts'
import { S } from '../state/game-state'
import { openKitchen, openSeedBank, waterGarden } from '../world/building-taps'
import { canPay, priceTag } from '../world/purchase'
import { PLOT_PRICE, stage } from './actions'
import { adjacentPairs, type Breeding, breedingRecipes, catalog, seedIds } from './catalogue'
import { nameOf, owner, perform, type Task } from './gardening'
import { acquisition, requirements } from './journal'
import * as kitchen from './kitchen'
import { plotTapped } from './meadow'
import type { GardenPlot } from './model'
import * as pictures from './pictures'
import * as bank from './seed-bank'
import './dialogs.css'

const TEXTS = {
  plant: { de: 'Beet bepflanzen', en: 'Plant a crop' },
  bank: { de: 'Samenbank', en: 'Seed bank' },
  breed: { de: 'Neue Sorte züchten', en: 'Breed a new crop' },
  both: {
    de: 'Beide reifen Pflanzen werden verbraucht. Diese zwei Plätze bleiben während der Zucht belegt.',
    en: 'Both ripe plants are consumed. These two spots remain occupied while breeding.',
  },
  result: { de: 'Ergebnis: 2 × ', en: 'Result: 2 × ' },
  cancel: { de: 'Abbrechen', en: 'Cancel' },
  begin: { de: 'Zucht starten', en: 'Start breeding' },
  fifth: { de: 'Fünftes Beetfeld', en: 'Fifth planting spot' },
  price: { de: 'Dauerhaft freischalten: 1.500 Münzen.', en: 'Unlock permanently: 1,500 coins.' },
  unlock: { de: 'Freischalten', en: 'Unlock' },
  breeding: { de: 'Zucht: ', en: 'Breeding: ' },
  growing: { de: 'Wächst noch: ', en: 'Growing: ' },
  bred: { de: 'Zucht bereit', en: 'Breeding ready' },
  collect: { de: 'Samen abholen', en: 'Collect seeds' },
  ripe: { de: 'Deine Ernte ist reif', en: 'Your crop is ripe' },
  choice: {
    de: 'Wähle Nahrung oder gewinne einen Samen. Dabei wird die Pflanze verbraucht.',
    en: 'Choose food or save one seed. The plant is consumed either way.',
  },
  neighbour: { de: 'Mit Nachbarfeld züchten: ', en: 'Breed with neighbour: ' },
  oneSeed: { de: '1 Samen gewinnen', en: 'Save 1 seed' },
  food: { de: 'Nahrung ernten', en: 'Harvest food' },
} satisfies Record<string, Pair>

/** The plot as the player sees it now: the rules refuse what was meant for another plant. */
const seen = (i: number): GardenPlot | null => structuredClone(S.plots![i])

/**
 * Has no callback, so pressing it sends no task. It accepts finished text from t as well as a pair
 * that still has to be put into the player's language.
 */
const closing = (label: Pair | string): DialogButton => ({
  label: typeof label === 'string' ? label : tx(label),
  cls: 'ghost',
})

/** Does a dialog's work under the name that the dialog was given, and closes it when it is done. */
function worker(by = owner()) {
  // Made once for each worker and not for each click, so pressing the same button twice sends the
  // same operation id. The owner, too, is fixed when the worker is made and not when the button is
  // pressed.
  const operation = uuid()
  return (task: Task) => {
    // If perform gives nothing truthy, the dialog stays open and the player can choose again.
    if (perform(task, by, operation)) closeDlg()
  }
}

/** What shall grow here? */
function planting(index: number): void {
  // Taken before the dialog opens, because the plot may change while the player is still choosing.
  const expected = seen(index)
  // Being in stock is not enough: the seed must also count as discovered.
  const seeds = seedIds.filter(id => (S.inv[id] ?? 0) > 0 && acquisition(S, id).discovered)
  // Without a seed to plant, the seed bank opens in place of an empty choice.
  if (!seeds.length) {
    bank.openSeedBank()
    return
  }
  const tiles = seeds.map(
    id =>
      `<button type="button" class="tile" data-plant044="${id}"><i>×${S.inv[id]}</i>${itemIcon(id, 48)}<b>${nameOf(id)}</b><small>${fmtDur(catalog[id].grow)}</small></button>`,
  )
  dlg({
    title: tx(TEXTS.plant),
    html: `<div class="tiles">${tiles.join('')}</div>`,
    btns: [
      { label: tx(TEXTS.bank), cls: 'ghost', keep: true, cb: () => bank.openSeedBank() },
      closing(t('close')),
    ],
  })
  // The owner is read once for all tiles, but each tile gets a worker and thereby an operation id
  // of its own. The tiles can only be found after dlg has put them on the page.
  const by = owner()
  for (const tile of $$('#dlg [data-plant044]')) {
    const work = worker(by)
    tile.onclick = () => work({ type: 'plant', index, seed: tile.dataset.plant044!, expected })
  }
}

/**
 * A plot with a breedId is part of a breeding, so it cannot be a parent even when its time is up.
 */
const isParent = (i: number) => {
  const plot = S.plots?.[i]
  return plot?.breedId === undefined && stage(plot, now()) === 'ready'
}

/**
 * Makes two lists comparable whatever their order: regenbohne with honigklee gives the same string
 * as honigklee with regenbohne. A missing seed adds an empty piece, which matches no recipe's
 * parents.
 */
const sorted = (seeds: readonly (string | undefined)[]) => [...seeds].sort().join()

/** With which neighbours the ripe plant of a plot can be crossed, and to what. */
export function breedChoices(index: number): { partner: number; recipe: Breeding }[] {
  if (!isParent(index)) return []
  // For index 1 the pairs [0, 1], [1, 2] and [1, 4] remain, which gives the partners 0, 2 and 4. A
  // partner must also be unlocked; those flags count from 1, so partner 4 is looked up as plot5.
  return adjacentPairs
    .filter(pair => pair.includes(index))
    .map(([a, b]) => (a === index ? b : a))
    .filter(partner => S[`plot${(partner + 1) as 1}`] && isParent(partner))
    .flatMap(partner => {
      const pair = sorted([index, partner].map(i => S.plots![i]?.seed))
      return Object.values(breedingRecipes)
        .filter(({ parents, output }) => {
          // The requirements are those of the seed to be bred, not of its parents, and every one
          // of them must be met. An unmet one hides the crossing from the harvest dialog.
          const met = requirements(S, output).every(({ value, need }) => value >= need)
          return sorted(parents) === pair && met
        })
        .map(recipe => ({ partner, recipe }))
    })
}

function startBreed(index: number, partner: number, { id, output, duration }: Breeding): void {
  // Both plots are copied anew here, since time has passed since the harvest dialog took its own
  // copy. The new worker likewise gives the crossing its own operation id.
  const [expected, expectedPartner] = [seen(index), seen(partner)]
  const work = worker()
  const parents = [expected, expectedPartner].map(
    plot => `<span>${itemIcon(plot!.seed, 54)}<small>${nameOf(plot!.seed)}</small></span>`,
  )
  dlg({
    title: tx(TEXTS.breed),
    html: `<div class="parents">${parents.join('<b>+</b>')}</div><p class="dlg-text">${tx(TEXTS.both)}</p><b>${tx(TEXTS.result)}${nameOf(output)}</b> · ${fmtDur(duration)}`,
    btns: [
      closing(TEXTS.cancel),
      {
        label: tx(TEXTS.begin),
        cls: 'mint',
        keep: true,
        cb: () => work({ type: 'breedStart', index, partner, recipe: id, expected, expectedPartner }),
      },
    ],
  })
}

function buyFifth(): void {
  const work = worker()
  dlg({
    title: tx(TEXTS.fifth),
    text: `${tx(TEXTS.price)}<p class="plot-price">${priceTag(PLOT_PRICE)}</p>`,
    btns: [
      closing(TEXTS.cancel),
      {
        label: tx(TEXTS.unlock),
        cls: 'mint',
        keep: true,
        // If canPay says no, no task is sent and nothing here closes the dialog. Index 4 is the
        // fifth plot, counted from 0.
        cb: () => canPay(PLOT_PRICE) && work({ type: 'unlockPlot', index: 4 }),
      },
    ],
  })
}

function bredSeeds(index: number): void {
  const expected = seen(index)
  const work = worker()
  // The plot must be occupied, which tapPlot has checked before it calls. For a finished breeding,
  // its seed is what the player receives.
  const { seed } = expected!
  dlg({
    title: tx(TEXTS.bred),
    html: `<div class="ripe">${itemIcon(seed, 76)}<b>2 × ${nameOf(seed)}</b></div>`,
    btns: [
      closing(t('close')),
      {
        label: tx(TEXTS.collect),
        cls: 'mint',
        keep: true,
        cb: () => work({ type: 'breedFinish', index, expected }),
      },
    ],
  })
}

function harvest(index: number): void {
  const expected = seen(index)
  const work = worker()
  const { seed } = expected!
  // Worked out when the dialog opens. The buttons below refer to this list by position.
  const choices = breedChoices(index)
  const crossings = choices.map(
    ({ partner, recipe }) =>
      `<button type="button" class="btn lilac" data-breed044="${partner}" data-recipe044="${recipe.id}">${itemIcon(recipe.output, 30)} ${tx(TEXTS.neighbour)}${nameOf(recipe.output)}</button>`,
  )
  const { yield: food } = catalog[seed]
  dlg({
    title: tx(TEXTS.ripe),
    html: `<div class="ripe"><span class="foods">${food.map(id => itemIcon(id, 76)).join('')}</span><b>${food.map(nameOf).join(', ')}</b><p class="dlg-text">${tx(TEXTS.choice)}</p>${crossings.join('')}</div>`,
    btns: [
      closing(t('close')),
      {
        label: tx(TEXTS.oneSeed),
        cls: 'ghost',
        keep: true,
        cb: () => work({ type: 'seed', index, expected }),
      },
      {
        label: tx(TEXTS.food),
        cls: 'mint',
        keep: true,
        cb: () => work({ type: 'harvest', index, expected }),
      },
    ],
  })
  // The buttons were written in the order of choices, so the i-th button belongs to the i-th
  // choice. Filtering or sorting only one of the two would start the wrong crossing.
  $$('#dlg [data-breed044]').forEach((button, i) => {
    button.onclick = () => startBreed(index, choices[i].partner, choices[i].recipe)
  })
}

function tapPlot(place: number | 'lock5'): void {
  if (place === 'lock5') {
    buyFifth()
    return
  }
  const plot = S.plots?.[place]
  if (!plot) {
    planting(place)
    return
  }
  // A stored readyAt wins; otherwise ripeness is the planting time plus the seed's growing time.
  // Carrots planted 10 minutes ago, with 30 minutes to grow, leave 20.
  const { breedId, readyAt = plot.at + (own(catalog, plot.seed)?.grow ?? 0) } = plot
  const left = readyAt - now()
  const bred = breedId !== undefined
  // Exactly 0 already counts as ripe. A growing plant or running breeding only gets a toast, and
  // no dialog opens.
  if (left > 0) toast(tx(bred ? TEXTS.breeding : TEXTS.growing) + fmtDur(left), 'sprout')
  else if (bred) bredSeeds(place)
  else harvest(place)
}

export function install(): void {
  pictures.install()
  plotTapped.fill(tapPlot)
  openSeedBank.fill(() => bank.openSeedBank())
  openKitchen.fill(kitchen.openKitchen)
  // Callers expect a result in any case, so a falsy answer from perform becomes one that reports
  // the garden as already watered, with no plots and no bonus. The default day is worked out anew
  // at each call.
  waterGarden.fill(
    (day = dayInWords()) => perform({ type: 'water', day }, owner()) || { already: true, plots: 0, bonus: 0 },
  )
}
