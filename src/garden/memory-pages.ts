/*
 * Draws the diary page and the weekly quests page, and turns what happens in the game into diary
 * entries and quest progress. The install function registers both pages and hooks up the
 * listeners; from then on events drive the code. Rewards go through one function, pay, reached
 * either by the claim button or when a week ends with finished quests. Diary and quests are kept
 * elsewhere, so a page is simply rebuilt from them whenever it is drawn.
 */
import { ic } from '../art/icons/interface'
import { SPECIES } from '../art/species'
import { sfx } from '../audio/sound'
import { petRehomed } from '../care/family'
import { petHatched } from '../care/hatching'
import { cleaned } from '../care/home/actions'
import { mealEaten } from '../care/home/feeding'
import { gestureDone } from '../care/home/strokes'
import { tell } from '../care/rules/events'
import { ageDays } from '../care/rules/needs'
import { addCoins, addStars } from '../care/rules/purse'
import { $$ } from '../core/dom'
import { own } from '../core/numbers'
import { dTxt, LANG, type Pair, t, tx } from '../core/texts'
import { two } from '../core/time'
import { ackBadge, raiseBadge } from '../shell/more-badges'
import { addPage, backRow, bindBack, drawMore } from '../shell/pages/more'
import { confetti } from '../shell/particles'
import { eachSecond } from '../shell/start'
import { toast } from '../shell/toasts'
import { topbar } from '../shell/top-bar'
import { unit } from '../shell/unit'
import { vib } from '../shell/vibration'
import { S } from '../state/game-state'
import { during, save } from '../state/save'
import { questEvent } from './deeds'
import { DIARY_T, type DiaryEntry, diary, diaryTxt } from './diary'
import {
  claimQuest,
  ensureWeek,
  isComplete,
  QUEST_COINS,
  type Quest,
  questDef,
  questReady,
  weekBegan,
} from './weekly-quests'
import './memory-pages.css'

const TEXTS = {
  diary: { de: 'Tagebuch', en: 'Diary' },
  empty: {
    de: 'Noch keine Einträge, erlebt was zusammen!',
    en: 'No entries yet, go make memories!',
  },
  quests: { de: 'Wochen-Aufgaben', en: 'Weekly quests' },
  three: {
    de: 'Jede Woche 3 neue. Belohnung: Sterne!',
    en: '3 new ones every week, reward: stars!',
  },
  claim: { de: 'Abholen', en: 'Claim' },
  done: { de: 'Erledigt', en: 'Done' },
} satisfies Record<string, Pair>

const credited = (n: number) =>
  tx({ de: `Fertige Wochenaufgaben gutgeschrieben: ${n}`, en: `Finished weekly tasks credited: ${n}` })

/** 7.3.2026 · 09:05 */
function moment(time: number): string {
  // Parts are read in local time. getMonth counts from 0, so March comes back as 2 and needs the
  // added 1.
  const date = new Date(time)
  const day = `${date.getDate()}.${date.getMonth() + 1}.${date.getFullYear()}`
  return `${day} · ${two(date.getHours())}:${two(date.getMinutes())}`
}

const monthOf = (time: number) =>
  new Date(time).toLocaleDateString(LANG === 'en' ? 'en' : 'de', { month: 'long', year: 'numeric' })

/** Pages of a keepsake: each month begins with its name, and every moment is glued in a little askew. */
function diaryPage(element: HTMLElement): void {
  // Lives outside the callback so that it survives from one entry to the next. Entries of one
  // month must stand side by side in S.diary, or their heading would appear again.
  let month = ''
  const memory = (entry: DiaryEntry) => {
    const title = monthOf(entry.t)
    const heading = title === month ? '' : `<h2>${title}</h2>`
    month = title
    // A kind that DIARY_T does not know still gets drawn, with the book as its icon.
    const icon = own<{ icon: string }>(DIARY_T, entry.k)?.icon ?? 'book'
    return `${heading}<article class="memory-note">${ic(icon)}<div><small>${moment(entry.t)}</small><p>${diaryTxt(entry)}</p></div></article>`
  }
  // An empty diary joins to an empty string, which is falsy and lets the placeholder through.
  const notes = S.diary.map(memory).join('') || `<p class="memory-note empty">${tx(TEXTS.empty)}</p>`
  element.innerHTML = `${backRow()}<h1 class="h1">${ic('book', 'icx')} ${tx(TEXTS.diary)}</h1><div class="diary">${notes}</div>`
  bindBack(element)
}

function questCard(entry: Quest, i: number): string {
  const def = questDef(entry)
  // A quest without a definition draws nothing, yet the others keep their index, because the list
  // itself is not filtered.
  if (!def) return ''
  const ready = isComplete(entry)
  const icon = entry.claimed ? 'check' : ready ? 'gift' : 'target'
  const end = ready
    ? `<button type="button" class="btn mint" data-q="${i}">${tx(TEXTS.claim)}</button>`
    : entry.claimed
      ? `<span class="pill mint">${tx(TEXTS.done)}</span>`
      : ''
  // Progress 2 with a goal of 5 gives a bar 40% wide; 1 of 3 rounds to 33%.
  return `<article class="card row goal ${ready ? 'ready' : entry.claimed ? 'done' : ''}">${ic(icon)}<div><b>${tx(def)}</b>
    <span class="progress"><i style="width:${Math.round((100 * entry.prog) / def.goal)}%"></i></span>
    <small>${entry.prog}/${def.goal} · ${def.rw} ${unit('star')}</small></div>${end}</article>`
}

/**
 * Expects a quest whose definition exists, as the assertion skips the check. It neither marks the
 * quest as claimed nor saves; that is left to the callers.
 */
function pay(quest: Quest): void {
  const def = questDef(quest)!
  addStars(def.rw)
  addCoins(QUEST_COINS)
  diary('quest', { q: tx(def), r: def.rw })
}

function claim(index: number): void {
  // This result is the gate for the payment: on false nothing is added and the page is only drawn
  // anew.
  if (!claimQuest(index)) {
    // A new week may have begun since the page was drawn
    drawMore()
    return
  }
  pay(ensureWeek()[index])
  // Comes after pay, so stars, coins and the diary entry go into the same write.
  save()
  sfx('win')
  confetti(40)
  vib([20, 40, 20])
  topbar()
  drawMore()
}

function questsPage(element: HTMLElement): void {
  // Asked for before drawing, so the cards and their indexes belong to the current week.
  const quests = ensureWeek()
  ackBadge('weekly')
  element.innerHTML = `${backRow()}<h1 class="h1">${ic('target', 'icx')} ${tx(TEXTS.quests)}<small>${tx(TEXTS.three)}</small></h1>${quests.map(questCard).join('')}`
  bindBack(element)
  // The buttons exist only once innerHTML is set, and each redraw replaces them, so they are bound
  // here every time.
  for (const button of $$('#scr-more [data-q]')) {
    const index = Number(button.dataset.q)
    // The save inside claim runs within this call, which carries the action and the index along.
    button.onclick = () => void during({ action: 'weekly-claim', index }, () => claim(index))
  }
}

/** What happens in the family is written down by itself. */
function keepMoments(): void {
  petHatched.on(({ name, species, gold }) => {
    const kind = tx(SPECIES[species].name)
    diary('hatch', { n: name, s: kind, g: gold ? ' ✨GOLD✨' : '' })
    // A golden pet gets two entries, first the hatching and then the gold.
    if (gold) diary('gold', { s: kind, n: name })
  })
  petRehomed.on(name => diary('sellpet', { n: name }))
  tell.on(told => {
    if (told.what === 'stage') diary('evolve', { n: told.pet.name, st: t(`stage_${told.stage}`) })
    if (told.what === 'bond-level') diary('lvl', { n: told.pet.name, l: told.level })
    // A pet that died on its first day is written down with 1 day instead of 0.
    if (told.what === 'died') diary('death', { n: told.pet.name, t: dTxt(Math.max(1, ageDays(told.pet))) })
  })
}

export function install(): void {
  addPage('diary', diaryPage)
  addPage('quests', questsPage)
  keepMoments()
  mealEaten.on(() => questEvent('feed'))
  cleaned.on(() => questEvent('clean'))
  // Unlike the two lines above, the gesture's own value is handed on as the quest event.
  gestureDone.on(questEvent)
  questReady.on(() => {
    raiseBadge('weekly')
    save()
  })
  weekBegan.on(finished => {
    // Rewards nobody collected are paid here without a click; an empty list pays nothing and shows
    // no toast.
    finished.forEach(pay)
    ackBadge('weekly')
    if (finished.length) setTimeout(() => toast(credited(finished.length), 'star'), 1500)
  })
  // A week may end while somebody plays, and before that nobody's state is in place
  eachSecond.on(() => void ensureWeek())
}
