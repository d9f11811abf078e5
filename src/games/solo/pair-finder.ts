import { ic } from '../../art/icons/interface'
import { SPECIES_IDS } from '../../art/species'
import { sfx } from '../../audio/graph'
import { $, $$ } from '../../core/dom'
import { draw, fisherYates } from '../../core/random'
import { mulberry32 } from '../../core/seeded'
import { t } from '../../core/texts'
import { burst } from '../../shell/particles'
import { S } from '../../state/game-state'
import { plushPicture, preparePlush } from '../plush-pictures'
import { endRun, setScore } from '../result'
import { gameMemoryLabel006 } from '../rewards'
import { GAMEIMPL, type GameEngine, type GameRun, gameWait006 } from '../run'
import './pair-finder.css'

export interface MemoryCard {
  /** The species on it. */
  sp: string
  /** Its place before the cards were shuffled. */
  id: number
  open: boolean
  done: boolean
}

interface PairFinder {
  cards: MemoryCard[]
  /** The cards that lie open and are no pair yet. */
  open: number[]
  moves: number
  /** Two cards are being compared. */
  lock: boolean
  pairs: number
  found: number
  maxMoves: number
  perfect?: boolean
}

type Run = GameRun<PairFinder>

const PAIR_SEEN = 350
const MISS_SEEN = 700

/** The cards for a seed: the same ones, in the same order, every time. */
export function deck(seed: number, hard = S.mode === 'hard'): { cards: MemoryCard[]; pairs: number } {
  const random = mulberry32(seed >>> 0)
  const pairs = hard ? 8 : 6
  const species = fisherYates([...SPECIES_IDS], random).slice(0, pairs)
  const cards = species.flatMap(sp => [sp, sp]).map((sp, id) => ({ sp, id, open: false, done: false }))
  return { cards: fisherYates(cards, random), pairs }
}

const movesText = (moves: number) => `${moves} ${t(moves === 1 ? 'g_move1' : 'g_moves')}`

function init(run: Run, root: HTMLElement): void {
  const { cards, pairs } = deck(Math.floor(draw() * 4294967295))
  run.data = { cards, pairs, open: [], moves: 0, lock: false, found: 0, maxMoves: 2 * pairs + 6 }
  setScore(0, `<span id="g-mv">${movesText(0)}</span>`)
  const columns = pairs === 8 ? 4 : 3
  const buttons = cards.map(
    (card, i) =>
      `<button type="button" data-c="${i}" aria-label="${gameMemoryLabel006(i, card)}" style="--deal:${i * 35}ms"><span><i>${ic('paw')}</i><b></b></span></button>`,
  )
  root.innerHTML = `<div class="pair-finder" data-fg="frei" style="grid-template-columns:repeat(${columns},1fr)">${buttons.join('')}</div>`
  for (const button of $$('#gamedom [data-c]'))
    button.onclick = () => flip(run, Number(button.dataset.c), root)
}

/** The player turns a card. */
function flip(run: Run, i: number, root: HTMLElement): void {
  const { data } = run
  const card = data.cards[i]
  if (run.state !== 'play' || data.lock || !card || card.open || card.done) return
  sfx('pop')
  card.open = true
  data.open.push(i)
  render(run, root)
  if (data.open.length < 2) return
  data.moves++
  $('#g-mv')?.replaceChildren(movesText(data.moves))
  data.lock = true
  const [a, b] = data.open
  const isPair = data.cards[a].sp === data.cards[b].sp
  gameWait006(run, () => (isPair ? keep : turnBack)(run, root), isPair ? PAIR_SEEN : MISS_SEEN)
}

function settle(data: PairFinder, change: Partial<MemoryCard>): void {
  for (const i of data.open) Object.assign(data.cards[i], change)
  data.open = []
  data.lock = false
}

function keep(run: Run, root: HTMLElement): void {
  const { data } = run
  for (const i of data.open) cheer(i)
  settle(data, { done: true })
  data.found++
  sfx('catch')
  render(run, root)
  setScore(Math.max(0, 2 * (2 * data.pairs + 6 - data.moves)) + 2 * data.found)
  if (data.found === data.pairs) {
    data.perfect = data.moves <= data.pairs + 1
    endRun(true)
  } else if (data.moves >= data.maxMoves) endRun(false)
}

function turnBack(run: Run, root: HTMLElement): void {
  const { data } = run
  settle(data, { open: false })
  render(run, root)
  if (data.moves >= data.maxMoves) endRun(false)
}

/** Two friends have found each other. */
function cheer(i: number): void {
  const card = $(`#gamedom [data-c="${i}"]`)
  const { left, top, width, height } = card?.getBoundingClientRect() ?? new DOMRect()
  burst(left + width / 2, top + height / 2, '#FFD97D', 8)
}

function render({ data }: Run, root: HTMLElement): void {
  data.cards.forEach((card, i) => {
    const button = root.querySelector<HTMLElement>(`[data-c="${i}"]`)
    if (!button) return
    const face = button.querySelector('b')!
    if ((card.open || card.done) && !face.firstChild) {
      face.innerHTML = `<img src="${plushPicture(card.sp, 'happy')}" alt="" draggable="false">`
    }
    button.classList.toggle('faceup', card.open || card.done)
    button.classList.toggle('done', card.done)
    const label = gameMemoryLabel006(i, card)
    if (button.ariaLabel !== label) button.ariaLabel = label
  })
}

const engine: GameEngine<PairFinder> & Record<string, unknown> = {
  prepare: () => preparePlush('happy'),
  perfect: ({ data }) => Boolean(data.perfect),
  ...{ init, flip, render, deck },
}

export function install(): void {
  GAMEIMPL.memory = engine
}
