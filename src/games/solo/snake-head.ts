import { PetArt } from '../../art/painted/pictures'
import { petSVG } from '../../art/pet/pet'
import { h } from '../../core/dom'
import type { Looks } from '../gait-sprites'
import { prepared } from '../svg-image'

/** Pixels of a head's side. */
const SIDE = 160
const MOST = 12

export type Face = 'open' | 'blink' | 'hurt'
type Head = Partial<Record<Face, HTMLCanvasElement>>

/** By looks; the oldest go first. */
const heads = new Map<string, Head>()

/** Cuts everything but the head out of a drawing, and frames it; '' for a pet without one. */
function headOnly(svg: string, closed: boolean): string {
  const stand = h('div', { cls: 'measuring', 'aria-hidden': 'true' }, svg)
  document.body.append(stand)
  try {
    const drawing = stand.querySelector('svg')!
    const head = drawing.querySelector<SVGGraphicsElement>('[id$="-headg"]')
    const rig = drawing.querySelector<SVGGraphicsElement>('[id$="-rig"]')
    if (!head || !rig) return ''
    const worn = rig.querySelector('[id$="-headacc"]')
    const { left, right, top, bottom } = head.getBoundingClientRect()
    for (const part of [...rig.children]) {
      // What lies right below the things on its head are scars, or the head itself
      const stays = part === worn || part.nextElementSibling === worn || part.contains(head)
      if (!stays) part.remove()
    }
    for (const scar of rig.querySelectorAll(':scope > :not([id]) > path')) {
      const { x, y } = scar.getBoundingClientRect()
      if (x < left || x > right || y < top || y > bottom) scar.remove()
    }
    for (const moving of drawing.querySelectorAll('animate, animateTransform')) moving.remove()
    const eyes = drawing.querySelector<SVGElement>('[id$="-eyesg"]')
    const y = eyes?.dataset.py ?? '80'
    if (closed) eyes?.setAttribute('transform', `translate(0 ${y}) scale(1 .08) translate(0 -${y})`)
    const box = rig.getBBox()
    const side = 1.12 * Math.max(box.width, box.height)
    const corner = [box.x + (box.width - side) / 2, box.y + (box.height - side) / 2]
    drawing.setAttribute('viewBox', [...corner, side, side].map(value => value.toFixed(1)).join(' '))
    return drawing.outerHTML
  } finally {
    stand.remove()
  }
}

async function fill(head: Head, looks: Looks): Promise<void> {
  const faces: [Face, string, boolean][] = [
    ['open', 'happy', false],
    ['blink', 'happy', true],
    ['hurt', 'cry', false],
  ]
  for (const [face, emotion, closed] of faces) {
    const drawing = headOnly(petSVG({ ...looks, emotion, uid: `snake-${face}` }), closed)
    if (drawing) head[face] = await prepared(await PetArt.inline(drawing), SIDE, SIDE)
  }
}

/** The head of a pet from the front. Its pictures come one after another; without them the snake has no face. */
export function snakeHead({ species, stage, acc, form, gold, narben, weightState }: Looks): Head {
  const looks = { species, stage, acc, form, gold, narben, weightState }
  const key = JSON.stringify(looks)
  const known = heads.get(key)
  if (known) return known
  const head: Head = {}
  heads.set(key, head)
  if (heads.size > MOST) heads.delete(heads.keys().next().value!)
  fill(head, looks).catch(error => {
    heads.delete(key)
    console.warn('The head of the snake could not be drawn', error)
  })
  return head
}
