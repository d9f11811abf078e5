/*
 * Builds the fight page once as markup and afterwards refreshes it in place. `fightPage` leaves
 * the speed button, health, badges, queue and log empty, so `drawSpeed` and `refreshFight` have to
 * follow once the markup is in the layer. Most updates go through `put`, which remembers for each
 * element what it last wrote; a newly drawn page has new elements and so starts afresh. The move
 * buttons are set directly at each refresh, because there the keyboard focus has to be kept as
 * well.
 */
import { ic } from '../../art/icons/interface'
import { esc } from '../../core/dom'
import { t, tx } from '../../core/texts'
import { gatherHeal } from './damage'
import { isOver } from './depth-battle'
import { STRONG } from './depth-fight-show'
import { depths, layer } from './depth-layer'
import { wayOut } from './depth-lobby'
import { elementMark, healthOf, levelText, ownFigure, way, wildFigure } from './depth-pieces'
import type { DepthFighter, DepthRun } from './depth-run'
import { weaknessFound } from './depth-words'
import { ELITEMODS } from './dungeons'
import { GATHER } from './exchange'
import { depthContactShadows } from './fight-layout'
import { ELICON, elMul, KLASSE } from './kernel'
import { type DepthMove, REMPLER } from './moves'
import { STATUS_T } from './statuses'
import { queueDots } from './turn-dots'
import { nextTurns } from './turns'
import './depth-fight.css'

/** Below this share of its health a wild pet looks sad. */
const SAD = 0.4

const moveName = ({ de, en }: DepthMove) => tx({ de, en })
const SPEED = { de: 'Tempo', en: 'Speed' }

const moveIcon = (fighter: DepthFighter, { id, heal }: DepthMove) =>
  ic(id === REMPLER.id ? 'fist' : heal ? 'heart' : ELICON[fighter.el])

/**
 * The name is escaped because this string ends up in `innerHTML`; `more` goes in as markup.
 */
const fighterCard = (fighter: DepthFighter, side: string, more = '') => `<div class="card tf-card ${side}">
    <b>${fighter.boss ? ic('crown') : ''}${esc(fighter.name)}</b><small>${more}${elementMark(fighter.el)} ${t(KLASSE[fighter.el])}</small>
    <div class="tf-hp"><i></i></div><span class="tf-points"></span></div>`

/**
 * A healing move shows its share and no arrow, whatever its power: 0.3 reads +30%. Other moves
 * show their power and how the elements match: 1.5 with a match above 1 reads ×1.50 ↑, and a match
 * of exactly 1 gets no arrow. A cooldown of 0 is left out.
 */
function moveButton({ me, foe }: DepthRun, move: DepthMove): string {
  const match = elMul(me.el, foe!.el)
  const arrow = match > 1 ? ' ↑' : match < 1 ? ' ↓' : ''
  const power = move.heal ? `+${Math.round(move.heal * 100)}%` : `×${move.pw.toFixed(2)}${arrow}`
  return `<button type="button" class="tf-move ${move.id === REMPLER.id ? 'shove' : me.el}" data-move="${move.id}">${moveIcon(me, move)}
    <b>${moveName(move)}</b><small>${power}${move.cd ? ` · CD ${move.cd}` : ''}</small><i class="tf-rest"></i></button>`
}

/**
 * Carries `data-move` like the other buttons, so `drawMoves` locks and frees it with them. It has
 * no rest counter, which is why that one is looked for before it is filled.
 */
function gatherButton({ me }: DepthRun): string {
  return `<button type="button" class="tf-move gather" data-move="${GATHER}">${ic('shield')}
    <b>${t('tf_sammeln')}</b><small>${t('tf_sammeln_d', { p: 45, h: gatherHeal(me) })}</small><i class="tf-focus"></i></button>`
}

/** The whole fight, as it begins. */
export function fightPage(run: DepthRun): string {
  // The run must have a foe by now; the assertions below don't check for it.
  const { me, foe } = run
  return `<header class="tf-head">${wayOut()}${way(run)}<button type="button" class="chip" data-act="speed"></button></header>
    <div class="tf-field">
      <div id="tf-foe" class="tf-fighter ${foe!.boss ? 'boss' : 'foe'}">${wildFigure(foe!.sp)}</div>
      <div id="tf-me" class="tf-fighter me">${ownFigure('excited')}</div>
      <div class="tf-says">${fighterCard(foe!, 'foe', `${levelText(foe!.lv ?? 1)} · `)}
        <p class="tf-intent"></p></div>
      <div class="tf-says mine"><p class="tf-log" aria-live="polite"></p>${fighterCard(me, 'me')}</div>
      <div id="tf-fx"></div>
    </div>
    <div class="tf-panel"><div class="tf-signs"><span class="tf-queue"></span><span class="tf-badges"></span></div>
      <div class="tf-moves">${me.mv.map(move => moveButton(run, move)).join('')}${gatherButton(run)}</div></div>`
}

function badges({ me, foe, mods }: DepthRun): string {
  const badge = (icon: string, text: string) => `<span class="pill">${ic(icon)}${text}</span>`
  const marks = (fighter: DepthFighter, sign: string) =>
    (fighter.status ?? []).map(({ id }) => badge(STATUS_T[id].icon, `${sign} ${tx(STATUS_T[id].name)}`))
  const rules = mods.map(id => badge(ELITEMODS[id].icon, tx(ELITEMODS[id].name)))
  return [...rules, ...marks(foe!, '▼'), ...marks(me, '▲')].join('')
}

/**
 * Gives an empty text when the foe is beaten or has no next move, so that `put` wipes the last
 * announcement.
 */
function intent({ next, hp }: DepthFighter): string {
  if (!next || hp <= 0) return ''
  const name = moveName(next)
  return next.pw >= STRONG
    ? tx({ de: `Gegner lädt auf: ${name}`, en: `Foe is charging up: ${name}` })
    : tx({ de: `Gegner: ${name}`, en: `Foe: ${name}` })
}

/**
 * A blow can take more than is left, so health below zero is shown as 0. Only a boss has a
 * weakness to tell of, and it stays ??? until it has been found.
 */
function points(run: DepthRun, fighter: DepthFighter): string {
  const text = `${Math.max(0, fighter.hp)}/${fighter.max}`
  if (!fighter.boss) return text
  const weakness =
    run.weakFound && run.weak ? weaknessFound(run.weak) : tx({ de: 'Schwäche: ???', en: 'Weakness: ???' })
  return `${text} · ${weakness}`
}

/** What a part of the page last showed: only what changed is written again. */
const shown = new WeakMap<Element, string>()

/**
 * Compares with what was last put, not with the page itself, so a part kept here mustn't be
 * changed elsewhere, or a repeated value would be skipped. With `write`, `value` is only the key
 * and `write` does the drawing. A new part is written even for an empty string.
 */
function put(selector: string, value: string, write?: (part: HTMLElement) => void): void {
  const part = layer()?.querySelector<HTMLElement>(selector)
  if (!part || shown.get(part) === value) return
  shown.set(part, value)
  if (write) write(part)
  else part.innerHTML = value
}

function drawHealth(side: 'me' | 'foe', fighter: DepthFighter): void {
  const { share, look } = healthOf(fighter)
  // Look and share form the key together, so a change of either redraws the bar.
  put(`.tf-card.${side} .tf-hp i`, `${look} ${share}`, bar => {
    bar.className = look
    bar.style.transform = `scaleX(${share})`
  })
}

/** The move that was pressed by key: there the keys go on, when it is one's turn again. */
let pressed = ''

function drawMoves(run: DepthRun): void {
  const { me, busy } = run
  // Read before the loop, because a focused button that gets disabled can lose the focus, and with
  // it the place to return to.
  const at = document.activeElement as HTMLElement | null
  // One turn refreshes several times while busy; once the focus is gone, the earlier move is kept.
  if (busy) pressed = at?.dataset.move ?? pressed
  for (const button of layer()?.querySelectorAll<HTMLButtonElement>('[data-move]') ?? []) {
    const rest = me.cd[button.dataset.move!] ?? 0
    button.disabled = busy || isOver(run) || rest > 0
    const pill = button.querySelector('.tf-rest')
    if (pill) pill.textContent = rest > 0 ? `${rest}` : ''
  }
  put('.tf-focus', t('tf_fokus', { f: me.fokus }))
  if (busy || !pressed) return
  // The pressed move may be resting now; then the first free one gets the focus. When the fight is
  // over all are disabled, and nothing is focused.
  const free = layer()?.querySelector<HTMLElement>(`[data-move="${pressed}"]:enabled`)
  ;(free ?? layer()?.querySelector<HTMLElement>('[data-move]:enabled'))?.focus({ preventScroll: true })
  pressed = ''
}

export function drawSpeed(): void {
  // Icon and label hang on the same flag as this text, so the text is enough as the key.
  const speed = depths.fast ? '2×' : '1×'
  put('[data-act=speed]', speed, button => {
    button.innerHTML = `${ic(depths.fast ? 'fastfwd' : 'play')}<b>${speed}</b>`
    button.ariaLabel = `${tx(SPEED)}: ${speed}`
  })
}

/** So much of what happened is shown at once: there is little room between two pets. */
const LATEST = 3
const lines = (log: readonly string[]) => log.map(line => `<span>${line}</span>`).join('')

/** Refreshes what changes in a fight; `log` is what just happened, line by line, as markup. */
export function refreshFight(log: readonly string[] = []): void {
  const { run } = depths
  const foe = run?.foe
  // Without a run, a foe and the fight page there is nothing to refresh, so such a call does
  // nothing.
  if (!run || !foe || layer()?.dataset.page !== 'fight') return
  for (const [side, fighter] of [['me', run.me] as const, ['foe', foe] as const]) {
    drawHealth(side, fighter)
    put(`.tf-card.${side} .tf-points`, points(run, fighter))
  }
  put('.tf-badges', badges(run))
  put('.tf-queue', queueDots(nextTurns(run, run.me.spd, foe.spd, 2)))
  put('.tf-log', lines(log.slice(-LATEST)))
  put('.tf-intent', intent(foe))
  layer()!
    .querySelector('.tf-intent')
    ?.classList.toggle('strong', (foe.next?.pw ?? 0) >= STRONG)
  drawMoves(run)
  // Between two turns there is time to draw it anew
  if (run.busy || foe.hp <= 0 || foe.hp >= foe.max * SAD) return
  // The value is the same each time, so this happens once for each drawn page, and a foe that
  // heals stays sad. The shadows follow because the figure in the box is a new one.
  put('#tf-foe', 'sad', box => {
    box.innerHTML = wildFigure(foe.sp, true)
    depthContactShadows()
  })
}
