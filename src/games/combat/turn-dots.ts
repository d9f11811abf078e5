import { tx } from '../../core/texts'
import type { FightSide } from './turns'
import './turn-dots.css'

const ORDER = { de: 'Zugfolge:', en: 'Turn order:' }

/** Who acts next, in the colours of both sides: the first dot is the one whose turn it is. */
export function queueDots(sides: readonly FightSide[]): string {
  if (sides.length < 2) return ''
  const dots = sides.map((side, i) => `<i class="turn-dot side-${side}" style="opacity:${1 - 0.16 * i}"></i>`)
  return `<span class="turn-dots"><small>${tx(ORDER)}</small>${dots.join('')}</span>`
}
