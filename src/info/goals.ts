/*
 * Draws the two lists of goals, milestones and achievements, and lets the player claim the rewards
 * of those that are ready. Both build their cards with `goalCard`, write them in one go and only
 * then hand their own claim function to `bindClaims`. A claim that succeeds calls `drawMore`, one
 * that fails leaves the page as it is. The state of milestones comes from `PetIndex`, that of
 * achievements from `S.ach`.
 */
import { ic } from '../art/icons/interface'
import { sfx } from '../audio/sound'
import { achVal } from '../care/rules/needs'
import { PetIndex } from '../care/rules/pet-index'
import { addCoins, addStars } from '../care/rules/purse'
import { $$, esc } from '../core/dom'
import { numberOr, own } from '../core/numbers'
import { t, tx } from '../core/texts'
import { ACH, type Achievement } from '../economy/achievements'
import { ackBadge, syncBadges } from '../shell/more-badges'
import { drawMore } from '../shell/pages/more'
import { confetti } from '../shell/particles'
import { unit } from '../shell/unit'
import { vib } from '../shell/vibration'
import { S } from '../state/game-state'
import { markDirty, save } from '../state/save'
import { heading } from './more-parts'

/**
 * A missing or zero part is dropped, so `{ coins: 50, stars: 0 }` names only the coins.
 */
const reward = ({ coins, stars }: { coins?: number; stars?: number }) =>
  [coins && `${coins} ${unit('coin')}`, stars && `${stars} ${unit('star')}`].filter(Boolean).join(' ')

type GoalState = 'ready' | 'done' | 'locked'

const GOAL_ICONS: Record<GoalState, string> = { done: 'check', ready: 'gift', locked: 'trophy' }

interface Goal {
  id: string
  state: GoalState
  name: string
  about: string
  /** How far it is, 0 to 1. */
  share?: number
}

/**
 * `name` and `about` go in as ready markup, only the id is escaped here. A `share` of 0.25 gives a
 * bar 25% wide; without one there is no bar.
 */
const goalCard = ({ id, state, name, about, share }: Goal) =>
  `<article class="card row goal ${state}">${ic(GOAL_ICONS[state])}<div><b>${name}</b><small>${about}</small>${
    share === undefined
      ? ''
      : `<span class="progress"><i style="width:${Math.round(share * 100)}%"></i></span>`
  }</div>${state === 'ready' ? `<button type="button" class="btn mint" data-claim="${esc(id)}" aria-label="${t('ach_claim')}: ${name}">${t('ach_claim')}</button>` : ''}</article>`

/**
 * Has to run after the markup is written, as it looks the buttons up on the page.
 */
function bindClaims(claim: (id: string) => boolean): void {
  for (const button of $$('#scr-more [data-claim]')) {
    button.onclick = () => {
      if (claim(button.dataset.claim!)) drawMore()
    }
  }
}

const MILESTONE_STATES: Record<GoalState, string> = {
  done: 'ach_done',
  ready: 'index_ready',
  locked: 'index_locked',
}

export function milestones(element: HTMLElement): void {
  PetIndex.sync()
  ackBadge('milestone')
  const cards = PetIndex.milestones().map(stone => {
    const about = [tx(stone.detail), t(MILESTONE_STATES[stone.state]), reward(stone.reward)].join(' · ')
    return goalCard({ id: stone.id, state: stone.state, name: esc(tx(stone.name)), about })
  })
  element.innerHTML = `${heading('trophy', t('index_title'), t('index_sub'))}${cards.join('')}`
  bindClaims(PetIndex.claim)
}

const ORDER: GoalState[] = ['ready', 'locked', 'done']
/**
 * A goal without an entry of its own counts as locked.
 */
const stateOf = ({ id }: Achievement): GoalState => own(S.ach, id) ?? 'locked'

function claimAchievement(id: string): boolean {
  const goal = ACH.find(other => other.id === id)
  // A second tap finds the goal 'done' and pays nothing.
  if (!goal || stateOf(goal) !== 'ready') return false
  S.ach[id] = 'done'
  if (goal.rw.coins) addCoins(goal.rw.coins)
  if (goal.rw.stars) addStars(goal.rw.stars)
  markDirty()
  save()
  sfx('win')
  confetti(50)
  vib([20, 40, 20])
  syncBadges()
  return true
}

export function achievements(element: HTMLElement): void {
  ackBadge('achievement')
  const sorted = ORDER.flatMap(state => ACH.filter(goal => stateOf(goal) === state))
  // Progress is held between 0 and `goal.c`: 3 of 12 gives 0.25, and 15 of 12 still gives 1.
  const cards = sorted.map(goal =>
    goalCard({
      id: goal.id,
      state: stateOf(goal),
      name: tx(goal.name),
      about: `${tx(goal.d)} · ${reward(goal.rw)}`,
      share: Math.max(0, Math.min(numberOr(achVal(goal), 0), goal.c)) / goal.c,
    }),
  )
  element.innerHTML = `${heading('trophy', t('ach_title'))}${cards.join('')}`
  bindClaims(claimAchievement)
}
