import { wantsLessMotion } from '../../core/motion'
import { tx } from '../../core/texts'
import type { GameRun } from '../run'
import { cardHTML, colourName, signHTML, valueHTML } from './face'
import { fly } from './flight'
import { cardsText } from './hints'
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
const MOST_FLIGHTS = 8

/** Cards that hit the next player. */
const SPECIAL = ['⦸', '↺', '+2']

const DEEDS = { play: { de: 'spielt', en: 'plays' }, draw: { de: 'zieht', en: 'draws' } }
const ROLLED = { de: 'Gewürfelt: ', en: 'Rolled: ' }
const CHOSEN = { de: 'Wunschfarbe: ', en: 'Chosen colour: ' }
const DRAWN = { de: ' gezogen', en: ' drawn' }

export const deedText = (who: string, kind: PublicAction['kind']) => `${who} · ${tx(DEEDS[kind])}`

/** What the action has done, in words. */
function effectText({ kind, card, wish, drawn }: PublicAction): string {
  if (isColour(wish)) return tx(card && isRainbow(card) ? ROLLED : CHOSEN) + colourName(wish)
  return kind === 'draw' && drawn > 0 ? cardsText(drawn) + tx(DRAWN) : ''
}

/** What spreads from a card that does more than lie there: the colour it brings, or its own sign. */
function signOf({ v }: Card, wish: Colour | null): string {
  if (isColour(wish)) return signHTML(wish)
  return SPECIAL.includes(v) ? valueHTML(v) : ''
}

/** Shows one action in three stages, and the table as it is after it. */
export function presentAction(
  run: GameRun,
  table: CardTable,
  action: PublicAction,
  next: Sight,
  mine: boolean,
  done: () => void,
): void {
  // Until it has been seen, the turn is still the actor's
  const { actor, card } = action
  const after = { ...next, open: { ...next.open, cur: actor, top: card ?? next.open.top } }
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
    table.show(after, 'new')
    const effect = effectText(action)
    if (effect) table.say(effect, 'effect')
    if (action.card) table.bloom(signOf(action.card, action.wish))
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
  // What it does to the others shows when it lies there
  table.show({ ...after, open: { ...after.open, turnPhase: 'normal' } }, 'top')
  fly(table.root, {
    from,
    to,
    front: cardHTML(card!, false, undefined, true),
    faceDown: !mine,
    ms: mine ? OWN_FLIGHT : resolve - 60,
    lean: table.leanOf(card!),
    landed: () => table.land(card!),
  })
}

function draw(table: CardTable, { actor, drawn }: PublicAction, after: Sight, mine: boolean): void {
  table.show(after, 'new')
  if (mine) table.deal(table.fresh())
  else table.dealTo(actor, Math.min(drawn, MOST_FLIGHTS))
}
