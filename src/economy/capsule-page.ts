/*
 * Draws the capsule page and carries out what its buttons do. `drawCapsules` writes the HTML from
 * `S` and then ties the data attributes of the buttons to their actions. Whatever spends tokens,
 * stars or finds goes through `once`, which runs a change as a transaction; the signs of success
 * follow after it reports that this went well. Buttons are disabled by what `S` held while
 * drawing, so the changes check the state again before they take anything.
 */
import { EMOTES, type EmoteId } from '../art/emotes'
import { ic } from '../art/icons/interface'
import { painting } from '../art/painted/pictures'
import { sfx } from '../audio/sound'
import { playEmote } from '../care/home/emote-moments'
import { $$ } from '../core/dom'
import { own } from '../core/numbers'
import { type Pair, t, tx } from '../core/texts'
import { now } from '../core/time'
import { MATS } from '../games/combat/dungeons'
import { festEvent } from '../garden/festivals'
import { weekKey } from '../garden/weekly-quests'
import { confirmDlg, dlg } from '../shell/dialog'
import { breakable } from '../shell/long-words'
import { confetti } from '../shell/particles'
import { postcard } from '../shell/postcard'
import { show } from '../shell/screens'
import { toast } from '../shell/toasts'
import { topbar } from '../shell/top-bar'
import { unit } from '../shell/unit'
import { vib } from '../shell/vibration'
import type { SaveCause } from '../state/causes'
import { type GameState, S } from '../state/game-state'
import { atomic } from '../state/transactions'
import {
  KOSTIDS,
  openCapsules,
  type Pull,
  priceOfPulls,
  RARP,
  RARST,
  rankOf,
  SURE_LEGENDARY,
  starOffer,
} from './capsules'
import { enterPartnerCode, TEXTS as PARTNER, showPartnerCode } from './festival-code'
import { itemIcon } from './item-icon'
import { ITEMS } from './items'
import './capsule-page.css'

/**
 * Prices and odds stand here as plain words and are not computed: whoever changes `priceOfPulls`
 * or the chances in `drawCapsule` has to change them too.
 */
const TEXTS = {
  machine: { de: 'Kapsel-Automat', en: 'Capsule machine' },
  odds: {
    de: 'Grundchancen: 62 · 28 · 8 · 2 %. Durch die Garantien tatsächlich: 58 · 26 · 13 · 3 % (gemessen an 400.000 Zügen).',
    en: 'Base odds: 62 · 28 · 8 · 2 %. With guarantees actually: 58 · 26 · 13 · 3 % (measured over 400,000 pulls).',
  },
  one: { de: '1 Kapsel · 1 Marke', en: '1 capsule · 1 token' },
  ten: { de: '10er · 9 Marken', en: '10× · 9 tokens' },
  earn: {
    de: 'Marken verdienst du in den Tiefen, im Duell, an jedem 7. Kalendertag und beim Fest.',
    en: 'Earn tokens in the Depths, in duels, every 7th calendar day and at festivals.',
  },
  stars: { de: 'Sternenladen, gezielt statt ziehen', en: 'Star shop, pick instead of pull' },
  weekly: {
    de: 'Wechselt jede Woche. Dubletten zahlen hier ein.',
    en: 'Rotates weekly. Duplicates pay in here.',
  },
  finds: { de: 'Fundstücke aus den Tiefen', en: 'Finds from the Depths' },
  alike: { de: '5 gleiche = 1 Marke', en: '5 alike = 1 token' },
  moves: { de: 'Spezial-Animationen', en: 'Special animations' },
  moments: {
    de: 'Mit Sternen kaufen, jede hat ihren festen Moment.',
    en: 'Buy with stars, each has its own moment.',
  },
  moreStars: { de: 'Dafür brauchst du mehr Sterne.', en: 'You need more stars for that.' },
  owned: { de: 'Im Schrank', en: 'Owned' },
} satisfies Record<string, Pair>

/**
 * The index is the rank from 0 to 3, the same one that reads `RARST` and `RARP`, so the order must
 * stay.
 */
const RARN: readonly Pair[] = [
  { de: 'Gewöhnlich', en: 'Common' },
  { de: 'Selten', en: 'Rare' },
  { de: 'Episch', en: 'Epic' },
  { de: 'Legendär', en: 'Legendary' },
]

/** Each movement with the moment at which it plays by itself. */
const MOVES: Readonly<Record<EmoteId, { name: Pair; moment: Pair }>> = {
  gruss: {
    name: { de: 'Winken', en: 'Wave' },
    moment: { de: 'Begrüßt dich beim Öffnen', en: 'Greets you on launch' },
  },
  sprung: {
    name: { de: 'Freudensprung', en: 'Joy jump' },
    moment: { de: 'Beim Füttern', en: 'When feeding' },
  },
  tanz: {
    name: { de: 'Siegestanz', en: 'Victory dance' },
    moment: { de: 'Nach gewonnenen Spielen', en: 'After won games' },
  },
  pose: {
    name: { de: 'Kampfpose', en: 'Battle pose' },
    moment: { de: 'Beim Betreten der Tiefen', en: 'Entering the Depths' },
  },
  traum: {
    name: { de: 'Träumen', en: 'Dreaming' },
    moment: { de: 'Wenn dein Tier einschläft', en: 'When your pet falls asleep' },
  },
  wirbel: {
    name: { de: 'Wirbelwind', en: 'Whirlwind' },
    moment: { de: 'Beim Weltenwechsel', en: 'On world change' },
  },
}

/**
 * The text `alike` names this number as well and has to change with it.
 */
const FINDS_FOR_TOKEN = 5

/**
 * `p` counts the capsules since the last legendary. At 59 the next one is sure, because
 * `drawCapsule` raises the count to 60 before it compares.
 */
const pityLine = (p: number) =>
  tx({
    de: `${p} / ${SURE_LEGENDARY} bis zum sicheren Legendären · jede 10. mindestens Episch`,
    en: `${p} / ${SURE_LEGENDARY} until a guaranteed legendary · every 10th at least epic`,
  })
const isNew = (n: string) => tx({ de: `Neu: ${n}`, en: `New: ${n}` })
const isDouble = (n: string, s: number) =>
  tx({ de: `Doppelt! ${n} wird zu ${s} Sternen`, en: `Duplicate! ${n} turns into ${s} stars` })
const starPrice = (s: number) => tx({ de: `${s} Sterne`, en: `${s} stars` })

const nameOf = (id: string) => tx(ITEMS[id].name)

/**
 * A price that is met exactly is enough: with 120 stars a costume of rank 1 can be tapped, with
 * 119 it is disabled. The id in `data-star` is what the tap hands to the purchase.
 */
function offer(id: string): string {
  const rank = rankOf(id)
  const short = S.stars < RARP[rank]
  const words = `<b>${breakable(nameOf(id))}</b><small class="rank">${tx(RARN[rank])}</small><span class="price">${starPrice(RARP[rank])}</span>`
  return `<button type="button" class="tile postcard rank${rank}" data-star="${id}"${short ? ' disabled' : ''}>${postcard(itemIcon(id, 62), words)}</button>`
}

/**
 * Kinds that were never found count as 0 and are listed all the same, disabled. From five on the
 * button opens up and shows the token that it brings.
 */
function find([id, { name, icon }]: [string, (typeof MATS)[string]]): string {
  const count = own(S.mats, id) ?? 0
  const enough = count >= FINDS_FOR_TOKEN
  return `<button type="button" class="btn ghost" data-find="${id}"${enough ? '' : ' disabled'}>${ic(icon, 'icx')} ${tx(name)} ×${count}${enough ? ` → ${unit('ticket')}` : ''}</button>`
}

/**
 * Unlike the other offers this button stays enabled when stars are short, because the tap then
 * explains what is missing. A movement that is owned shows ▶ in place of its price.
 */
function move([id, { name, moment }]: [string, (typeof MOVES)[EmoteId]]): string {
  const price = S.anim[id] ? '▶' : `${EMOTES[id as EmoteId]} ${unit('star')}`
  return `<button type="button" class="rowbtn" data-move="${id}"><span>${tx(name)}<small>${tx(moment)}</small></span><b class="arr">${price}</b></button>`
}

const PAINTINGS = {
  machine: 'ui-capsule-machine',
  crank: 'ui-capsule-crank',
  capsules: 'ui-capsules',
  fair: 'hall-wurfbude',
}

/**
 * Makes one style text of custom properties, such as `--machine:…;--crank:…`. The page and the
 * dialog of the prizes both set it on their own element, so the stylesheet finds the pictures in
 * either place.
 */
const paintings = () =>
  Object.entries(PAINTINGS)
    .map(([name, art]) => `--${name}:${painting(art)}`)
    .join(';')

/**
 * The space before the dot becomes a non-breaking one, so that a narrow button never starts a line
 * with the dot.
 */
const pullButton = (count: 1 | 10, name: Pair) =>
  `<button type="button" class="btn mint" data-pull="${count}"${S.marken < priceOfPulls(count) ? ' disabled' : ''}>${tx(name).replace(' ·', '\u00a0·')}</button>`

/** Draws the machine, the star shop and the exchange of finds; `redraw` runs after whatever changes them. */
export function drawCapsules(place: HTMLElement, redraw: () => void): void {
  const all = () => {
    topbar()
    redraw()
  }
  // The offer is empty once no costume is lacking; then a tick fills the place of the tiles.
  const offers = starOffer(S, weekKey()).map(offer).join('') || '✓'
  place.innerHTML = `<section class="card note capsules"><div class="fair" style="${paintings()}"><h2>${ic('gift', 'icx')} ${tx(TEXTS.machine)}</h2>${pullButton(1, TEXTS.one)}${pullButton(10, TEXTS.ten)}<i class="machine" aria-hidden="true"></i></div>
      ${S.marken < 1 ? `<p>${tx(TEXTS.earn)}</p>` : ''}
      <p>${pityLine(S.pity)}</p><span class="progress"><i style="width:${(100 * S.pity) / SURE_LEGENDARY}%"></i></span><small>${tx(TEXTS.odds)}</small></section>
    <section class="card note"><h2>${ic('star', 'icx')} ${tx(TEXTS.stars)}</h2><p>${tx(TEXTS.weekly)}</p><div class="tiles">${offers}</div></section>
    <section class="card note"><h2>${ic('thread', 'icx')} ${tx(TEXTS.finds)}</h2><p>${tx(TEXTS.alike)}</p><div class="finds">${Object.entries(MATS).map(find).join('')}</div></section>
    <section class="card note"><h2>${ic('fxsparkle', 'icx')} ${tx(TEXTS.moves)}</h2><p>${tx(TEXTS.moments)}</p>${Object.entries(MOVES).map(move).join('')}</section>
    <section class="card note"><h2>${ic('lantern', 'icx')} ${tx(PARTNER.title)}</h2><p>${tx(PARTNER.about)}</p><div class="button-row"><button type="button" class="btn lilac" data-partner="show">${tx(PARTNER.mine)}</button><button type="button" class="btn ghost" data-partner="enter">${tx(PARTNER.enter)}</button></div></section>
    <p class="owned-costumes">${tx(TEXTS.owned)}: ${Object.keys(S.kost).length} / ${KOSTIDS.length}</p>`
  // Must run after the HTML is written, since new markup brings new buttons without handlers. It
  // searches in `#shopgrid` and not in `place`, so `place` has to lie within that element.
  const bind = (mark: string, tap: (value: string) => void) => {
    for (const button of $$(`#shopgrid [data-${mark}]`)) {
      button.onclick = () => {
        tap(button.dataset[mark]!)
        // Runs as soon as `tap` returns, also after a refusal. A tap that merely opened a dialog
        // has changed nothing by then, which is why the dialogs get a redraw of their own.
        all()
      }
    }
  }
  bind('pull', value => pull(value === '10' ? 10 : 1))
  /** Stars are rare: no quick finger spends them. */
  const ask = (name: string, stars: number, buy: () => void) =>
    confirmDlg(name, starPrice(stars), () => {
      // The player says yes long after the redraw in `bind`, so the new balance needs another one
      // after the purchase.
      buy()
      all()
    })
  bind('star', id => ask(nameOf(id), RARP[rankOf(id)], () => buyCostume(id)))
  bind('find', exchange)
  // Showing a code changes nothing on this page, whereas entering one can add tokens, so `all`
  // goes along for the moment when the dialog is answered.
  bind('partner', value => (value === 'show' ? showPartnerCode() : enterPartnerCode(all)))
  bind('move', name => {
    const id = name as EmoteId
    const learn = () => learnOrPlay(id)
    // Neither case spends stars, so there is nothing to confirm: an owned movement plays, and with
    // too few stars `learnOrPlay` says so.
    if (S.anim[id] || S.stars < EMOTES[id]) learn()
    else ask(tx(MOVES[id].name), EMOTES[id], learn)
  })
}

/**
 * Runs one change and tells whether it went through. A change refuses by returning false; that
 * stays silent here and is left to the caller, while any other failure tells the player that
 * nothing was saved.
 */
function once(cause: SaveCause, change: (state: GameState) => unknown): boolean {
  // Time and a random number make the name of each transaction its own, so two equal purchases in
  // the same millisecond are hardly ever taken for one.
  const done = atomic(`${cause.action}:${now()}:${Math.floor(Math.random() * 1e9)}`, change, cause)
  if (!done.ok && done.reason !== 'rejected') toast(t('unsaved'), 'help')
  return done.ok
}

/** The prize is in the cupboard before the capsule begins to shake. */
function pull(quantity: 1 | 10): void {
  // The transaction reports success but not the prizes, so the change leaves them in this variable
  // for the dialog.
  let pulls: Pull[] = []
  const change = (state: GameState) => {
    const got = openCapsules(state, quantity)
    if (got) pulls = got
    return got
  }
  if (!once({ action: 'capsule-open', quantity }, change)) return
  // The festival counts capsules and not taps: a pull of ten reports ten times.
  for (const _ of pulls) festEvent('kapsel')
  reveal(pulls)
}

/**
 * Made for `map`, whose third argument is the whole list: a capsule opened alone gets a picture of
 * 140, one among ten gets 72. `--i` gives the stylesheet the position in the list. A duplicate of
 * rank 3 reads as 15 stars.
 */
function prize({ id, rank, duplicate }: Pull, i: number, { length }: readonly Pull[]): string {
  const words = duplicate ? isDouble(nameOf(id), RARST[rank]) : isNew(nameOf(id))
  return `<li class="rank${rank}" style="--i:${i}"><i>${itemIcon(id, length > 1 ? 72 : 140)}</i><b>${words}</b><small class="rank">${tx(RARN[rank])}</small></li>`
}

const INSIDE = { de: 'Das war drin!', en: 'Look what was inside!' }

function reveal(pulls: Pull[]): void {
  // The best prize sets the look of the capsule, the sound and the confetti for the whole pull.
  // The list must not be empty, or `Math.max` gives -Infinity; `pull` comes here only after
  // capsules were opened.
  const best = Math.max(...pulls.map(({ rank }) => rank))
  sfx('crack')
  vib([20, 60, 20])
  dlg({
    title: tx(INSIDE),
    html: `<div class="capsule-moment" style="${paintings()}"><i class="machine" aria-hidden="true"></i><i class="capsule rank${best}" aria-hidden="true"></i><ul>${pulls.map(prize).join('')}</ul></div>`,
    btns: [{ label: t('ok'), cls: 'mint' }],
  })
  // The crack sounds at once and the sound of the prize 350 ms later. Rank 3 brings the fanfare,
  // rank 2 the sound of a win, and both bring confetti.
  setTimeout(() => {
    sfx(best === 3 ? 'fanfare' : best === 2 ? 'win' : 'sparkle')
    if (best >= 2) confetti(70)
  }, 350)
}

function buyCostume(item: string): void {
  const change = (state: GameState) => {
    const price = RARP[rankOf(item)]
    // Between drawing and the yes in the dialog the stars or the cupboard may have changed, so
    // everything is checked here once more. All checks come before the first write, so a refusal
    // leaves the state as it was.
    if (state.stars < price || own(state.kost, item) || !KOSTIDS.includes(item)) return false
    state.stars -= price
    state.kost[item] = 1
  }
  if (!once({ action: 'costume-buy', item }, change)) return
  sfx('buy')
  confetti(30)
  toast(isNew(nameOf(item)), 'star')
}

function exchange(kind: string): void {
  const change = (state: GameState) => {
    // Written as a negated comparison so that a count that is not a number is refused too; `count
    // < 5` would let NaN pass. One tap takes five: 12 finds become 7 and one token.
    if (!((own(state.mats, kind) ?? 0) >= FINDS_FOR_TOKEN)) return false
    state.mats[kind] -= FINDS_FOR_TOKEN
    state.marken++
  }
  if (!once({ action: 'material-exchange', item: kind }, change)) return
  sfx('coin')
  toast(`+1 ${unit('ticket')}`, 'ticket')
}

/** A movement is bought once; then the pet shows it at home. */
function learnOrPlay(id: EmoteId): void {
  // An owned movement skips the purchase and goes straight to playing.
  if (!S.anim[id]) {
    const change = (state: GameState) => {
      if (state.stars < EMOTES[id] || state.anim[id]) return false
      state.stars -= EMOTES[id]
      state.anim[id] = 1
    }
    if (!once({ action: 'emote-buy', item: id }, change)) {
      // `once` says nothing about a refusal, so the lack of stars gets its message here; without a
      // purchase the page stays open.
      if (S.stars < EMOTES[id]) toast(tx(TEXTS.moreStars), 'star')
      return
    }
    sfx('sparkle')
    confetti(30)
  } else sfx('pop')
  show('home')
  // The home screen comes first and the movement 300 ms after it; `setTimeout` hands `id` on to
  // `playEmote`.
  setTimeout(playEmote, 300, id)
}
