/*
 * Draws two dialogs as HTML strings, the list of dishes and the single recipe, and moves the
 * player between them. Stock and coins are read straight from S whenever text is built, so nothing
 * is cached here. In the recipe, each change of the quantity rebuilds the cost lines from the
 * field. Cooking is left to perform, and only its truthy answer leads to the toast and back to a
 * newly drawn list.
 */
import { ic } from '../art/icons/interface'
import { act } from '../care/home/actions'
import { $, $$ } from '../core/dom'
import { uuid } from '../core/ids'
import { own } from '../core/numbers'
import { LANG, type Pair, t, tx } from '../core/texts'
import { itemIcon } from '../economy/item-icon'
import { ITEMS } from '../economy/items'
import { dlg } from '../shell/dialog'
import { quantityRow } from '../shell/quantity'
import { toast } from '../shell/toasts'
import { lockSign } from '../shell/unit'
import { S } from '../state/game-state'
import { type Dish, recipes } from './catalogue'
import { nameOf, owner, perform } from './gardening'
import { contentAccess, contentLabel } from './journal'
import './kitchen.css'

const TEXTS = {
  title: { de: 'Deine Küche', en: 'Your kitchen' },
  intro: {
    de: 'Aus deiner Ernte werden besondere Mahlzeiten. Zutaten und eine kleine Gebühr ergeben jeweils eine Portion.',
    en: 'Turn your harvest into special meals. Ingredients and a small fee make one serving.',
  },
  feed: { de: 'Pet füttern · Vorrat öffnen', en: 'Feed pet · Open pantry' },
  fee: { de: 'Münzen pro Portion', en: 'coins per serving' },
  prepare: { de: 'Zubereiten', en: 'Prepare' },
  servings: { de: 'Portionen', en: 'Servings' },
  note: {
    de: 'Zutaten und Münzen werden erst beim bestätigten Zubereiten verbraucht. Vorhandene fertige Gerichte bleiben im Vorrat.',
    en: 'Ingredients and coins are used only when you confirm. Existing meals remain in your pantry.',
  },
  available: { de: 'vorhanden', en: 'available' },
  feeName: { de: 'Gebühr', en: 'Fee' },
  coins: { de: 'Münzen', en: 'coins' },
  result: { de: 'Ergebnis: ', en: 'Result: ' },
  number: { de: 'Bitte eine ganze Menge von 1 bis 99 wählen.', en: 'Choose a whole number from 1 to 99.' },
  back: { de: 'Zurück', en: 'Back' },
  now: { de: 'Jetzt zubereiten', en: 'Prepare now' },
  done: { de: 'Frisch zubereitet!', en: 'Freshly prepared!' },
} satisfies Record<string, Pair>

/**
 * Shared by the range check, the quantity row and the clamp of the step buttons, so the three
 * can't drift apart. The hint in TEXTS.number spells out the same limit as plain words and has to
 * be changed along with it.
 */
const MOST = 99
const isQuantity = (n: number) => Number.isInteger(n) && n >= 1 && n <= MOST
/**
 * An item without an entry in the inventory counts as none.
 */
const held = (id: string) => S.inv[id] ?? 0

/**
 * A locked dish keeps its card, with a lock and a disabled button. The marks on the ingredients
 * are for one serving and don't affect the button: a dish that is open but short of ingredients
 * can still be looked at.
 */
function card({ id, ingredients, fee }: Dish): string {
  const open = contentAccess(S, id)
  const needs = Object.entries(ingredients).map(
    ([item, n]) =>
      `<span class="${held(item) >= n ? 'met' : ''}">${itemIcon(item, 30)}${n} × ${nameOf(item)}</span>`,
  )
  return `<article class="dish${open ? '' : ' locked'}"><div class="row">${itemIcon(id, 52)}<span><b>${nameOf(id)}</b><small>${open ? '' : lockSign('icx')} ${contentLabel(S, id, LANG)}</small></span></div>
    <div class="needs">${needs.join('')}</div><small>${ic('coin', 'icx')} ${fee} ${tx(TEXTS.fee)}</small>
    <button type="button" class="btn ${open ? 'mint' : 'ghost'}" data-recipe044="${id}" aria-label="${tx(TEXTS.prepare)}: ${nameOf(id)}"${open ? '' : ' disabled'}>${tx(TEXTS.prepare)}</button></article>`
}

/** What can be cooked from the harvest; with a dish, straight to its recipe. */
export function openKitchen(dish?: string): void {
  // An unknown id falls through to the list instead of opening an empty recipe.
  if (dish && own(recipes, dish)) {
    openRecipe(dish)
    return
  }
  const dishes = Object.values(recipes).filter(({ id }) => own(ITEMS, id))
  dlg({
    title: tx(TEXTS.title),
    html: `<p class="dlg-text">${tx(TEXTS.intro)}</p><button type="button" id="garden044-feed" class="btn">${ic('food', 'icx')} ${tx(TEXTS.feed)}</button><div class="dishes">${dishes.map(card).join('')}</div>`,
    btns: [{ label: t('close'), cls: 'ghost' }],
  })
  // The elements exist only once dlg has put the html into the page, so the handlers have to come
  // after it.
  $('#garden044-feed')!.onclick = () => act('feed')
  for (const button of $$('#dlg [data-recipe044]'))
    button.onclick = () => openRecipe(button.dataset.recipe044!)
}

/**
 * Expects the need for all servings together, already multiplied. Coins pass through here too, so
 * the fee is marked as met or short just like an ingredient.
 */
function line(icon: string, name: string, need: number, has: number, word: Pair): string {
  return `<li class="${has >= need ? 'met' : 'short'}">${icon}<span>${name}: <b>${need}</b> / ${has} ${tx(word)}</span></li>`
}

/** What that many servings take, and what the player has of it. */
function cost({ id, ingredients, fee }: Dish, n: number): string {
  // Outside 1 to 99, or with a fraction, the hint takes the place of the list. Otherwise
  // everything scales with n: 3 servings at 2 apiece with 5 in stock read "6 / 5" and count as
  // short.
  if (!isQuantity(n)) return tx(TEXTS.number)
  const lines = Object.entries(ingredients).map(([item, each]) =>
    line(itemIcon(item, 30), nameOf(item), each * n, held(item), TEXTS.available),
  )
  lines.push(line(ic('coin'), tx(TEXTS.feeName), fee * n, S.coins, TEXTS.coins))
  return `<ul>${lines.join('')}</ul><b>${tx(TEXTS.result)}${n} × ${nameOf(id)}</b>`
}

function openRecipe(id: string): void {
  const by = owner()
  const dish = recipes[id]
  if (!by) return
  // Drawn once per opening, so repeated presses of the button send the same id. Coming back to the
  // recipe gives a new one.
  const operation = uuid()
  const field = () => $<HTMLInputElement>('#garden044-quantity')!
  const cook = () => {
    // When perform declines, the function ends here, without the toast and without leaving for the
    // list.
    if (!perform({ type: 'cook', recipe: id, quantity: Number(field().value) }, by, operation)) return
    toast(tx(TEXTS.done), 'food')
    openKitchen()
  }
  dlg({
    title: nameOf(id),
    html: `<div class="recipe">${itemIcon(id, 82)}<small>${contentLabel(S, id, LANG)}</small>
      ${quantityRow('garden044-quantity', tx(TEXTS.servings), MOST)}
      <div id="garden044-recipe-cost"></div><small>${tx(TEXTS.note)}</small></div>`,
    btns: [
      { label: tx(TEXTS.back), cls: 'ghost', keep: true, cb: () => openKitchen() },
      { label: tx(TEXTS.now), cls: 'mint', keep: true, cb: cook },
    ],
  })
  const input = field()
  const show = () => {
    // An empty field counts as 0, which is out of range, so the hint shows instead of a cost.
    $('#garden044-recipe-cost')!.innerHTML = cost(dish, input.value === '' ? 0 : Number(input.value))
  }
  input.oninput = show
  for (const button of $$('#dlg [data-more]')) {
    button.onclick = () => {
      // A typed fraction is rounded before the step is added, and the sum is then held within 1 to
      // 99: 2.5 and a step of 1 give 4. A value set by code fires no input event, which is why
      // show is called by hand afterwards.
      const wanted = Math.round(Number(input.value)) + Number(button.dataset.more)
      input.value = String(Math.min(MOST, Math.max(1, wanted)))
      show()
    }
  }
  show()
}
