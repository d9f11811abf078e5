import { wantsLessMotion } from '../../core/motion'
import { tx } from '../../core/texts'
import type { GameRun } from '../run'
import { cardHTML, colourName } from './face'
import { fly } from './flight'
import { type Card, type Colour, isColour, isRainbow } from './rules'
import type { CardTable, Sight } from './table'
import { waitActive } from './wait'

/** An action that everybody at the table may see. */
export interface PublicAction {
  id: string
  actor: number
  kind: 'play' | 'draw'
  card: Card | null
  wish: Colour | null
  drawn: number
  /** Who acts, where the seat alone doesn't say it. */
  actorLabel?: string
}

/** When the card is seen, when its effect is, and when the next may act, in milliseconds. */
const STAGES = [330, 760, 1250] as const
const STAGES_QUIET = [80, 170, 600] as const
/** The own card flies at once: whoever threw it shouldn't wait for it. */
const OWN_FLIGHT = 520
const DRAWN_FLIGHT = 460
const BETWEEN_DRAWN = 70
const MOST_FLIGHTS = 8

const DEEDS = { play: { de: 'spielt', en: 'plays' }, draw: { de: 'zieht', en: 'draws' } }
const ROLLED = { de: 'Gewürfelt: ', en: 'Rolled: ' }
const CHOSEN = { de: 'Wunschfarbe: ', en: 'Chosen colour: ' }
const DRAWN = { de: ' Karten gezogen', en: ' cards drawn' }

export const deedText = (who: string, kind: PublicAction['kind']) => `${who} · ${tx(DEEDS[kind])}`

/** What the action has done, in words. */
export function effectText({ kind, card, wish, drawn }: PublicAction): string {
  if (isColour(wish)) return tx(card && isRainbow(card) ? ROLLED : CHOSEN) + colourName(wish)
  return kind === 'draw' && drawn > 0 ? drawn + tx(DRAWN) : ''
}

/** Shows one action in three stages, and the table as it is after it. */
export function presentAction(
  run: GameRun,
  table: CardTable,
  action: PublicAction,
  after: Sight,
  mine: boolean,
  done: () => void,
): void {
  const [reveal, resolve, end] = wantsLessMotion() ? STAGES_QUIET : STAGES
  const stage = (name: string) => {
    table.root.dataset.stage = name
  }
  stage('lift')
  if (action.kind === 'play' && action.card) play(table, action, after, mine, resolve)
  else draw(table, action, after, mine)
  waitActive(run, reveal, () => stage(action.kind === 'play' ? 'reveal' : 'draw'))
  waitActive(run, resolve, () => {
    stage('resolve')
    const effect = effectText(action)
    if (effect) table.say(effect, 'effect')
    if (isColour(action.wish) && action.card) table.bloom(action.wish)
  })
  waitActive(run, end, () => {
    delete table.root.dataset.stage
    done()
  })
}

function play(
  table: CardTable,
  { actor, card }: PublicAction,
  after: Sight,
  mine: boolean,
  resolve: number,
): void {
  const from = mine ? table.placeOfCard(card!) : table.placeOfRival(actor)
  const to = table.placeOfTop()
  table.show(after, 'top')
  fly(table.root, {
    ...{ from, to, front: cardHTML(card!, false, undefined, true), faceDown: !mine },
    ms: mine ? OWN_FLIGHT : resolve,
    lean: table.nextLean(card!),
    landed: () => table.land(card!),
  })
}

function draw(table: CardTable, { actor, drawn }: PublicAction, after: Sight, mine: boolean): void {
  const from = table.placeOfPile()
  const rival = mine ? null : table.placeOfRival(actor)
  table.show(after, 'new')
  const fresh = table.fresh()
  const cards = mine ? fresh : Array.from({ length: Math.min(drawn, MOST_FLIGHTS) }, () => null)
  cards.forEach((element, i) => {
    fly(table.root, {
      from,
      to: element?.getBoundingClientRect() ?? rival!,
      front: element?.outerHTML,
      faceDown: true,
      ms: DRAWN_FLIGHT,
      delay: Math.min(i, MOST_FLIGHTS) * BETWEEN_DRAWN,
      landed: () => element?.classList.remove('fresh'),
    })
  })
}
