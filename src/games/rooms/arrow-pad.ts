import { h } from '../../core/dom'
import { tx } from '../../core/texts'

/** It points up; whoever needs another way turns it. */
export const ARROW =
  '<svg viewBox="0 0 24 24" aria-hidden="true"><path d="M12 4.5 19.5 13h-4.2v6.5H8.700V13H4.500z"/></svg>'

const NAMES = [
  { de: 'Nach oben', en: 'Up' },
  { de: 'Nach rechts', en: 'Right' },
  { de: 'Nach unten', en: 'Down' },
  { de: 'Nach links', en: 'Left' },
]
const MOVE = { de: 'Bewegen', en: 'Move' }

/** Around its middle a thumb rests; there the last direction holds. */
const REST = 0.09
/** A slanting thumb keeps its direction until the other one is clearly meant. */
const CLEARLY = 1.2

function directionAt(pad: HTMLElement, { clientX, clientY }: PointerEvent, before: number): number {
  const { left, top, width, height } = pad.getBoundingClientRect()
  const dx = (clientX - left) / width - 0.5
  const dy = (clientY - top) / height - 0.5
  if (before >= 0 && Math.max(Math.abs(dx), Math.abs(dy)) < REST) return before
  const upright = Math.abs(dy) * (before >= 0 && before % 2 === 0 ? CLEARLY : 1)
  const level = Math.abs(dx) * (before % 2 === 1 ? CLEARLY : 1)
  return upright >= level ? (dy < 0 ? 0 : 2) : dx > 0 ? 1 : 3
}

/**
 * Four arrows for one thumb. It may land between them and slide from one to the next: `press` hears every new
 * direction (up 0, right 1, down 2, left 3), `release` that the thumb is gone. A finger keeps its token.
 */
export function arrowPad(
  press: (token: string, dir: number) => void,
  release: (token: string) => void,
): HTMLElement {
  const pad = h('div', { cls: 'arrow-pad', role: 'group', 'aria-label': tx(MOVE) })
  const arrows = NAMES.map((name, dir) => {
    const arrow = h('button', { type: 'button', 'data-dir': dir, 'aria-label': tx(name) }, ARROW)
    // Keys press a button by a click without a finger
    arrow.onclick = ({ detail }) => {
      if (detail) return
      press('click', dir)
      release('click')
    }
    pad.append(arrow)
    return arrow
  })
  const fingers = new Map<number, number>()
  const show = () => {
    const held = [...fingers.values()]
    arrows.forEach((arrow, dir) => {
      arrow.classList.toggle('on', held.includes(dir))
    })
  }
  const follow = (event: PointerEvent) => {
    const before = fingers.get(event.pointerId) ?? -1
    const dir = directionAt(pad, event, before)
    if (dir === before) return
    fingers.set(event.pointerId, dir)
    press(`p${event.pointerId}`, dir)
    show()
  }
  pad.onpointerdown = event => {
    event.preventDefault()
    try {
      pad.setPointerCapture(event.pointerId)
    } catch {
      // The finger is gone already
    }
    follow(event)
  }
  pad.onpointermove = event => {
    if (fingers.has(event.pointerId)) follow(event)
  }
  pad.onpointerup =
    pad.onpointercancel =
    pad.onlostpointercapture =
      ({ pointerId }) => {
        if (!fingers.delete(pointerId)) return
        release(`p${pointerId}`)
        show()
      }
  return pad
}
