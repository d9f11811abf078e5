/*
 * Builds the page, the keys and the pet's closing pose for a guessing game with two arrows.
 * leftRight takes the question as a function of the run, so the same build can serve another
 * question, and install passes the result through installLookCore before registering it. Taps and
 * keys share the arrow's click handler, which hands the chosen index to the engine's guess.
 */
import { ic } from '../../art/icons/interface'
import { painting } from '../../art/painted/pictures'
import { petSVG } from '../../art/pet/pet'
import { $, $$ } from '../../core/dom'
import { type Pair, t, tx } from '../../core/texts'
import { fitPortrait } from '../../shell/portrait-frame'
import { activePet } from '../../state/game-state'
import { setScore } from '../result'
import { GAMEIMPL, type GameRun } from '../run'
import { installLookCore, type LookGame } from './look-core'
import { type Look, newLook } from './look-rules'
import './left-right.css'

type Run = GameRun<Look>

const QUESTION = { de: 'Wohin schaue ich gleich?', en: 'Where will I look?' } satisfies Pair
const WAYS = [
  ['arrowleft', { de: 'Links', en: 'Left' }, 'left'],
  ['arrowright', { de: 'Rechts', en: 'Right' }, 'right'],
] as const

/** How the rounds went so far. */
const paws = (past: boolean[]) =>
  Array.from({ length: 5 }, (_, i) => {
    // An undefined entry is a round not yet played and gets no class: [true, false] gives one
    // right, one wrong and three plain paws.
    const how = past[i] === undefined ? '' : past[i] ? ' class="right"' : ' class="wrong"'
    return `<i${how}>${ic('paw')}</i>`
  }).join('')

const KEYS = ['ArrowLeft', 'ArrowRight']

function petDrawing(emotion: string): string {
  // Without an active pet, the defaults still give petSVG a species and a stage.
  const { species = 'mopsi', stage = 'baby', form, gold, acc = [] } = activePet() ?? {}
  return petSVG({ species, stage, form, gold, acc, emotion, uid: 'lr' })
}

/** The game with the question that the pet asks, as markup. */
export function leftRight(question: (run: Run) => string): LookGame {
  return {
    init(run) {
      run.data = newLook()
      setScore(0, `<span id="g-rd">${t('g_round', { r: 1 })}/5</span>`)
    },

    render(run, root) {
      const arrows = WAYS.map(
        ([icon, name, side], i) =>
          `<button type="button" class="round" data-d="${i}" aria-label="${tx(name)}" style="--board:${painting(`game-board-${run.id}-${side}`)}">${ic(icon)}</button>`,
      )
      root.innerHTML = `<div class="left-right"><div class="paws" aria-hidden="true">${paws(run.data.past ?? [])}</div>
    <div id="lr-pet">${petDrawing('happy')}</div><span class="pill" id="lr-msg" role="status">${question(run)}</span>
    <div class="ways">${arrows.join('')}</div></div>`
      fitPortrait($<SVGSVGElement>('#lr-pet svg')!)
      for (const arrow of $$('#gamedom [data-d]')) {
        arrow.onclick = () => {
          // The mark needs a run in play that isn't busy, while guess is called either way. It is
          // looked up on run.impl at the click, because the object built here has no guess of its
          // own.
          if (run.state === 'play' && !run.data.busy) arrow.classList.add('chosen')
          ;(run.impl as LookGame).guess?.(run, Number(arrow.dataset.d), root)
        }
      }
    },

    key(code, down) {
      const way = KEYS.indexOf(code)
      if (down && way >= 0) $(`#gamedom [data-d="${way}"]`)?.click()
      // Also true on release, so both halves of an arrow key press count as handled.
      return way >= 0
    },

    epilogue({ win }, _dt, passed) {
      const pet = $('#lr-pet')
      // Only the call with passed at 0 swaps the picture; later ones leave it alone.
      if (passed || !pet) return
      pet.innerHTML = petDrawing(win ? 'excited' : 'cry')
      pet.className = win ? 'wins' : ''
      fitPortrait(pet.querySelector('svg')!)
    },

    terminal: ({ round, wins, required }) => ({ round, wins, required }),
  }
}

export function install(): void {
  const engine = leftRight(() => tx(QUESTION))
  installLookCore(engine, false)
  GAMEIMPL.lr = engine
}
