/*
 * Puts the record of a turn into sentences, one string for each line. openingWords covers what
 * happens before anybody acts, stepWords what one side did. Both only read the run, so its values
 * must already be those after the event that is told.
 */
import { esc } from '../../core/dom'
import { t, tx } from '../../core/texts'
import { FULL_FOCUS } from './damage'
import type { DepthAction, DepthStep, DepthTurn } from './depth-battle'
import type { DepthFighter, DepthRun } from './depth-run'
import type { ElementId } from './kernel'
import { STATUS_T } from './statuses'

// What the record of a turn says. Names come from players.

const nameOf = ({ name }: DepthFighter) => esc(name)
const label = (id: keyof typeof STATUS_T) => tx(STATUS_T[id].name)

const heals = (fighter: DepthFighter, points: number) =>
  tx({
    de: `${nameOf(fighter)} heilt ${points} Punkte`,
    en: `${nameOf(fighter)} heals ${points} points`,
  })

export const weaknessFound = (el: ElementId) =>
  `${tx({ de: 'Schwäche entdeckt', en: 'Weakness found' })}: ${t(`el_${el}`)}!`

/** How a turn begins. */
export function openingWords(run: DepthRun, { poison, gathered }: DepthTurn): string[] {
  // Poison is told first. `gathered` is null when nobody gathered; a 0 still counts as gathering
  // and gets its line, and only then can the full focus be announced.
  const lines = poison.map(({ fighter, amount }) => `${nameOf(fighter)} -${amount} (${label('gift')})`)
  if (gathered === null) return lines
  lines.push(heals(run.me, gathered))
  if (run.me.fokus >= FULL_FOCUS) lines.push(t('tf_fokus_voll'))
  return lines
}

/**
 * Brings its own punctuation, as it is glued to the end of a sentence. A critical hit hides the
 * element: with mul 1.5 it only says critical, without crit 1.5 is very effective, 0.5 not very,
 * and 1 just ends the sentence.
 */
function howWell({ crit, mul }: Extract<DepthAction, { kind: 'hit' }>): string {
  if (crit) return tx({ de: '. Volltreffer!', en: ', critical!' })
  if (mul > 1) return tx({ de: ', sehr wirksam!', en: ', very effective!' })
  return mul < 1 ? tx({ de: ', kaum wirksam.', en: ', not very effective.' }) : '.'
}

function actionWords(run: DepthRun, { side, action, weakness }: DepthStep): string[] {
  // Side A is the own pet. There has to be a foe, so this can't be called outside a fight.
  const [actor, target] = side === 'A' ? [run.me, run.foe!] : [run.foe!, run.me]
  // A step without an action means that the fighter was stunned.
  if (!action) return [`${nameOf(actor)}: ${label('stun')}!`]
  if (action.kind === 'miss') {
    return [tx({ de: `${nameOf(target)} weicht aus!`, en: `${nameOf(target)} dodges!` })]
  }
  const lines: string[] = []
  if (action.kind === 'hit' && action.blocked) lines.push(t('tf_blocked', { n: target.name }))
  if (action.status) {
    // A status may land on the one who acts, so its bearer isn't always the target.
    const bearer = action.status.ziel === 'self' ? actor : target
    lines.push(`${nameOf(bearer)}: ${label(action.status.id)}!`)
  }
  if (action.kind === 'heal') return [...lines, heals(actor, action.amount)]
  const { total } = action
  lines.push(
    tx({
      de: `${nameOf(actor)} trifft für ${total} Schaden`,
      en: `${nameOf(actor)} hits for ${total} damage`,
    }) + howWell(action),
  )
  if (weakness && run.weak) lines.push(weaknessFound(run.weak))
  return lines
}

const getsAngry = (boss: DepthFighter) =>
  tx({ de: `${nameOf(boss)} wird wütend, neue Phase!`, en: `${nameOf(boss)} gets angry, new phase!` })

/** What somebody did, and what came of it. */
export function stepWords(run: DepthRun, step: DepthStep): string[] {
  // The anger comes last, after the blow that set it off.
  const lines = actionWords(run, step)
  return step.rage ? [...lines, getsAngry(run.foe!)] : lines
}
