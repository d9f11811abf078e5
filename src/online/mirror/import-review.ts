/*
 * Shows a player what an import of local progress would bring and settles the conflicts between
 * online and local placements. The account computes a preview, the helpers turn it into escaped
 * HTML in German or English, and the dialog's buttons lead on. New selections lead to a new
 * preview by calling reviewOriginal again, so the dialog is rebuilt with each round until the
 * player cancels or confirms unchanged selections. The promise of the first call follows the whole
 * chain and yields what the commit gives, or null.
 */
import { $$, esc } from '../../core/dom'
import { isPlainMap, own, type PlainMap } from '../../core/numbers'
import { ITEMS } from '../../economy/items'
import { dlg } from '../../shell/dialog'
import { toast } from '../../shell/toasts'
import type { AccountCare, Choices, Decision, ImportReview, Side } from './account-care'

type Words = readonly [de: string, en: string]

const TEXTS = {
  title: ['Originalen Fortschritt einmalig übernehmen', 'Import original progress once'],
  counts: [
    'Pets / Eier / Inventararten / bepflanzte Beete: ',
    'Pets / eggs / inventory types / planted plots: ',
  ],
  about: [
    '. Bestätigte Onlinepflege und Kampfwerte bleiben erhalten. Das ursprüngliche lokale Alter wird übernommen. Lokale Münzen und Gegenstände werden einmalig ergänzt, Freischaltungen vereinigt. Private Profile, Fotos, Dateien und Zugangsdaten bleiben ausgeschlossen.',
    '. Confirmed online care and combat progress stays. Original local age is restored. Local coins and items are added once; unlocks are combined. Private profiles, photos, files and credentials are excluded.',
  ],
  coins: ['Münzen zusätzlich / danach: ', 'Coins added / after import: '],
  marks: ['Marken zusätzlich / danach: ', 'Tokens added / after import: '],
  bed: ['Gartenbeet ', 'Garden bed '],
  decorations: ['Dekoration in ', 'Decorations in '],
  eggs: ['Ei-Inventar', 'Egg inventory'],
  empty: ['Leer', 'Empty'],
  objects: [' Objekte', ' objects'],
  progress: ['Vorhandener Fortschritt', 'Existing progress'],
  local: ['Lokal', 'Local'],
  keep: ['Diese Belegung behalten: ', 'Keep this placement: '],
  choose: ['Bitte wählen…', 'Choose…'],
  chooseAll: ['Bitte für jeden Konflikt eine Belegung wählen.', 'Choose a placement for every conflict.'],
  cancel: ['Abbrechen', 'Cancel'],
  check: ['Auswahl prüfen', 'Review selections'],
  confirm: ['Einmalige Übernahme bestätigen', 'Confirm one-time import'],
} satisfies Record<string, Words>

type Say = (name: keyof typeof TEXTS) => string

/**
 * An id that ITEMS does not have itself is shown as it is, so an unknown thing still has a label.
 */
const nameOf = (id: unknown, isEnglish: boolean): string =>
  own(ITEMS, String(id))?.name[isEnglish ? 'en' : 'de'] ?? String(id)

/** What lies at one of the two places, in a few words. */
function summaryOf(value: unknown, isEnglish: boolean): string {
  const say: Say = name => TEXTS[name][isEnglish ? 1 : 0]
  if (value === null) return say('empty')
  // Anything that is not a plain map becomes an empty one and ends up as existing progress. Null
  // alone counts as an empty place.
  const { entries, count, seed, type, at }: PlainMap = isPlainMap(value) ? value : {}
  if (Array.isArray(entries)) {
    const things = (entries as PlainMap[]).map(({ t, type: kind, seed: grown, x, y }) => {
      // Entries name their kind under different keys, and the first that is neither null nor
      // undefined wins.
      const name = nameOf(t ?? kind ?? grown, isEnglish)
      return typeof x === 'number' ? `${name} (${x}, ${y})` : name
    })
    // The list may be shorter than the count. With a count of 12 and 8 entries, the text starts
    // with 12, names 8 things and ends in an ellipsis.
    const more = Number(count) > things.length ? ' …' : ''
    return `${count}${say('objects')}: ${things.join(', ')}${more}`
  }
  if (seed) {
    const sown = new Date(Number(at)).toLocaleString(isEnglish ? 'en-GB' : 'de-DE')
    return `${nameOf(seed, isEnglish)} · ${sown}`
  }
  return type ? nameOf(type, isEnglish) : say('progress')
}

const [PLOTS, PLACES] = ['state.plots.', 'state.w.place.']

/**
 * Beds are counted from 0 in the path and from 1 on screen: state.plots.0 becomes Garden bed 1. In
 * a place, the first upright bar becomes a dot. A path with neither prefix is taken for the egg
 * inventory.
 */
function placeOf(path: string, say: Say): string {
  if (path.startsWith(PLOTS)) return say('bed') + (Number(path.slice(PLOTS.length)) + 1)
  if (path.startsWith(PLACES)) return say('decorations') + path.slice(PLACES.length).replace('|', ' · ')
  return say('eggs')
}

function decisionCard({ path, online, local, selected }: Decision, isEnglish: boolean, say: Say): string {
  // When nothing is selected yet, no option is marked and the browser shows the first one, whose
  // empty value means undecided. The words go in unescaped because they come from TEXTS, unlike
  // the path and the summaries below.
  const option = (value: string, words: string) =>
    `<option value="${value}"${value === selected ? ' selected' : ''}>${words}</option>`
  return `<section class="card"><b>${esc(placeOf(path, say))}</b>
    <p>Online: ${esc(summaryOf(online, isEnglish))}</p>
    <p>${say('local')}: ${esc(summaryOf(local, isEnglish))}</p>
    <label>${say('keep')}<select data-import="${esc(path)}">
      ${option('', say('choose'))}${option('online', 'Online')}${option('local', say('local'))}</select></label></section>`
}

function reviewHtml({ counts, balances, decisions }: ImportReview, isEnglish: boolean, say: Say): string {
  const { pets, eggs, inventoryItems, plots } = counts
  const sums = [pets, eggs, inventoryItems, plots].join(' / ')
  // Called only when there are balances; without them the whole card is left out.
  const line = (name: 'coins' | 'marks') =>
    `<p>${say(name)}${esc(`${balances?.[name].added} / ${balances?.[name].total}`)}</p>`
  return `<p>${say('counts')}${esc(sums)}${say('about')}</p>
    ${balances ? `<section class="card">${line('coins')}${line('marks')}</section>` : ''}
    ${decisions.map(decision => decisionCard(decision, isEnglish, say)).join('')}`
}

/** Shows what would come of it, lets the player choose, and does it when nothing is open any more; null: not now. */
export async function reviewOriginal(
  account: Pick<AccountCare, 'previewOriginal' | 'commitOriginal'>,
  state: PlainMap,
  isCurrent = () => true,
  mergeChoices: Choices = {},
): Promise<PlainMap | null> {
  const review = await account.previewOriginal(state, mergeChoices)
  // The profile may have changed while the preview was made, and then no dialog may appear for it.
  if (!isCurrent()) return null
  const isEnglish = state.lang === 'en'
  const say: Say = name => TEXTS[name][isEnglish ? 1 : 0]
  const again = (choices: Choices) => reviewOriginal(account, state, isCurrent, choices)
  // Reads the selects at the moment of the click, in the order in which reviewHtml wrote the
  // decisions. The confirm step relies on that order when it compares by index.
  const chosen = () =>
    $$<HTMLSelectElement>('#dlg select[data-import]').map(
      ({ dataset, value }) => [dataset.import!, value as Side | ''] as const,
    )
  // Undecided conflicts are left out, so Choices holds just online or local.
  const made = (choices: ReturnType<typeof chosen>): Choices =>
    Object.fromEntries(choices.filter((choice): choice is [string, Side] => choice[1] !== ''))

  const check = (choices: ReturnType<typeof chosen>) => {
    // With an open conflict left, the review comes back with the choices that this round began
    // with.
    if (choices.every(([, side]) => side)) return again(made(choices))
    toast(say('chooseAll'), 'help')
    return again(mergeChoices)
  }
  const confirm = (choices: ReturnType<typeof chosen>) => {
    // The commit is handed no choices, so what is on screen must be what was last previewed. If
    // one select differs from its decision, a new preview comes first. Without decisions there is
    // nothing to differ and the commit follows directly.
    const isChanged = choices.some(([, side], i) => side !== review.decisions[i].selected)
    return isChanged ? again(made(choices)) : account.commitOriginal()
  }

  return new Promise(resolve => {
    // The dialog may have been open for long, so isCurrent is asked again at the click. Resolving
    // with the promise of the next step makes this one wait for it and fail with it.
    const go = (next: typeof check | typeof confirm) => () => resolve(isCurrent() ? next(chosen()) : null)
    dlg({
      title: say('title'),
      html: reviewHtml(review, isEnglish, say),
      dismiss: false,
      // A promise settles once, so a dismissal that follows a button's resolve changes nothing.
      onDismiss: () => resolve(null),
      btns: [
        { label: say('cancel'), cls: 'ghost', cb: () => resolve(null) },
        ...(review.decisions.length ? [{ label: say('check'), cb: go(check) }] : []),
        ...(review.compatible ? [{ label: say('confirm'), cls: 'mint' as const, cb: go(confirm) }] : []),
      ],
    })
  })
}
