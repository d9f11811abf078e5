/*
 * Lays the active pet's droppings on the visible ground as buttons, each as near as possible to
 * the spot its record asks for. `drawDroppings` measures the ground and stops if nothing in its
 * signature changed; otherwise it gathers what is in the way and places one dropping after
 * another, each becoming an obstacle for the next. Other code fills the slots for the scene's
 * matrix and the area. Places are measured on the page, so a close-up has to be lifted by `atRest`
 * while drawing.
 */
import { poopSVG } from '../../art/droppings'
import { $, $$, h } from '../../core/dom'
import { clamp } from '../../core/numbers'
import { slot } from '../../core/seams'
import { LANG, tx } from '../../core/texts'
import { activePet } from '../../state/game-state'
import type { PoopRecord } from '../../state/records'
import { normalizePoop, POOP_GROUND } from '../rules/droppings'
import { scoop } from './actions'
import { drawnPet } from './boxes'

/**
 * Edges in pixels from the stage's upper left corner, not the page's.
 */
interface GroundBox {
  left: number
  top: number
  right: number
  bottom: number
  /** Brings a point of the world scene onto the page; null while no scene is painted. */
  m: DOMMatrix | null
}

/**
 * Counted from the stage's corner too, but with a size instead of the far edges.
 */
interface Box {
  left: number
  top: number
  width: number
  height: number
}

/** Where the world scene stands on the page, and in which part of a place the pet is; the worlds fill both. */
export const sceneMatrix = slot((): DOMMatrix | null => null)
export const currentArea = slot(() => 'hof')

const LABEL = { de: 'Kot entfernen', en: 'Remove poop' }
const SMALLEST_TARGET = 44

/**
 * The matrix leads to the page, so the stage's own corner is taken off again.
 */
const project = (m: DOMMatrix, x: number, y: number, stage: DOMRect): [number, number] => [
  m.a * x + m.c * y + m.e - stage.left,
  m.b * x + m.d * y + m.f - stage.top,
]

/** The ground that can be seen and is not covered by the bars. */
function groundBox(): GroundBox | null {
  const stage = $('#stage')?.getBoundingClientRect()
  if (!stage?.width) return null
  const m = sceneMatrix()
  // Without a painted scene, its 400 by 700 units are stretched over the stage: x 200 becomes 195
  // on a stage 390 wide.
  const corner = (x: number, y: number): [number, number] =>
    m ? project(m, x, y, stage) : [(x / 400) * stage.width, (y / 700) * stage.height]
  const [ax, ay] = corner(POOP_GROUND.left, POOP_GROUND.top)
  const [bx, by] = corner(POOP_GROUND.right, POOP_GROUND.bottom)
  // Min and max keep left below right even if the matrix swaps the corners.
  let left = Math.max(8, Math.min(ax, bx))
  let right = Math.min(stage.width - 8, Math.max(ax, bx))
  let top = Math.max(0.4 * stage.height, Math.min(ay, by))
  let bottom = Math.min(stage.height - 8, Math.max(ay, by))
  for (const id of ['#areachips', '#nav']) {
    const bar = $(id)?.getBoundingClientRect()
    if (!bar?.width || !bar.height) continue
    const barTop = bar.top - stage.top
    // A wide bar low on the stage cuts the ground from below, a tall narrow one at the left cuts
    // it from there. On a stage of 400 by 700, a full-width bar starting at 620 leaves the ground
    // ending at 612 at the lowest.
    if (bar.width > 0.45 * stage.width && barTop > 0.45 * stage.height) bottom = Math.min(bottom, barTop - 8)
    else if (
      bar.height > 0.45 * stage.height &&
      bar.width < 0.25 * stage.width &&
      bar.left < stage.left + stage.width / 4
    ) {
      left = Math.max(left, bar.right - stage.left + 8)
    }
  }
  if (right - left < 150) right = Math.max(left + 150, stage.width - 8)
  // Also mends edges that have crossed: with top 620 and bottom 612, top moves up to 540.
  if (bottom - top < 72) top = Math.max(8, bottom - 72)
  return { left, top, right, bottom, m }
}

/**
 * The shared area in square pixels. Each side stops at 0, or two negative sides would multiply to
 * a positive area for boxes that lie apart.
 */
const overlap = (a: Box, b: Box) =>
  Math.max(0, Math.min(a.left + a.width, b.left + b.width) - Math.max(a.left, b.left)) *
  Math.max(0, Math.min(a.top + a.height, b.top + b.height) - Math.max(a.top, b.top))

/** Of a building its own box: its picture may be a small part of a large sheet. */
const COVERS = [
  ...['#bauwsvg .w6art [data-art-bounds]', '#stage .w6deko', '[data-world-detail044]'],
  ...['#bubble.on', '#qachips button', '#carecall:not(.hidden)'],
].join(',')

/** What a dropping must not lie under or in: the pet's middle, what stands in the yard, what is said and asked. */
function blocks(stage: DOMRect): Box[] {
  const grown = ({ left, top, width, height }: DOMRect, grow = 3): Box => ({
    left: left - stage.left - grow,
    top: top - stage.top - grow,
    width: width + 2 * grow,
    height: height + 2 * grow,
  })
  const pet = drawnPet()
  // Only the middle three fifths count: of a pet from 100 to 200, the part from 120 to 180.
  const middle = pet && new DOMRect(pet.left + 0.2 * pet.width, pet.top, 0.6 * pet.width, pet.height)
  const shown = $$(COVERS).map(cover => cover.getBoundingClientRect())
  // Hidden elements measure 0 wide and go before the margin is added, or each would become a block
  // of 6 by 6 pixels.
  return [middle, ...shown].filter(box => box?.width).map(box => grown(box as DOMRect))
}

interface Placement extends Box {
  artWidth: number
  artHeight: number
}

function place(poop: PoopRecord, ground: GroundBox, taken: Box[], stage: DOMRect): Placement {
  // A size of 0 or none becomes 0.96.
  const size = clamp(poop.size || 0.96, 0.45, 1.65)
  const angle = (poop.rotation * Math.PI) / 180
  const [cos, sin] = [Math.abs(Math.cos(angle)), Math.abs(Math.sin(angle))]
  const [w, hgt] = [52 * size, 44 * size]
  // The upright box around the turned drawing: at size 1 and 90 degrees, 52 by 44 becomes 44 by
  // 52.
  const [ex, ey] = [w * cos + hgt * sin, w * sin + hgt * cos]
  const [wide, high] = [ground.right - ground.left, ground.bottom - ground.top]
  const fit = Math.min(1, wide / Math.max(1, ex), high / Math.max(1, ey))
  // The target keeps 44 pixels for the finger though the drawing may be smaller: at size 0.45,
  // unturned, the art is 23.4 by 19.8 inside a button of 44 by 44.
  const width = Math.max(SMALLEST_TARGET, ex * fit)
  const height = Math.max(SMALLEST_TARGET, ey * fit)
  const at = (x: number, y: number): Box => ({
    left: clamp(x - width / 2, ground.left, Math.max(ground.left, ground.right - width)),
    top: clamp(y - height / 2, ground.top, Math.max(ground.top, ground.bottom - height)),
    width,
    height,
  })
  const sx = POOP_GROUND.left + poop.x * (POOP_GROUND.right - POOP_GROUND.left)
  const sy = POOP_GROUND.top + poop.y * (POOP_GROUND.bottom - POOP_GROUND.top)
  const [x, y] = ground.m
    ? project(ground.m, sx, sy, stage)
    : [ground.left + poop.x * wide, ground.top + poop.y * high]
  // In a painted scene the point is the foot of the drawing, so its centre lies half the drawn
  // height above it.
  const wished = at(x, ground.m ? y - (hgt * fit) / 2 : y)
  const places = [wished]
  // Nine columns and seven rows, reaching from edge to edge, give 63 more places beside the wished
  // one.
  for (let row = 0; row <= 6; row++) {
    for (let column = 0; column <= 8; column++) {
      places.push(
        at(
          ground.left + width / 2 + ((wide - width) * column) / 8,
          ground.top + height / 2 + ((high - height) * row) / 6,
        ),
      )
    }
  }
  // Covering weighs far more than distance: 5 square pixels of overlap cost 500, a free place 120
  // pixels away only 120. On crowded ground the least covered place wins.
  const cost = (box: Box) =>
    100 * taken.reduce((sum, other) => sum + overlap(box, other), 0) +
    Math.hypot(box.left - wished.left, box.top - wished.top)
  // On a tie the earlier place stays, and the wished one comes first; free, it costs 0 and is
  // kept.
  const best = places.reduce((least, box) => (cost(box) < cost(least) ? box : least))
  return { ...best, artWidth: w * fit, artHeight: hgt * fit }
}

/**
 * The signature of the last drawing. Empty stands for no droppings, which is how the layer starts;
 * null equals no signature and so forces a redraw.
 */
let drawn: string | null = ''

/** What else stands on the ground has changed: with the next look at the pet they find free ground anew. */
export function moveDroppings(): void {
  drawn = null
}

/** Lays the pet's droppings on the ground; they are only redrawn when something about them changed. */
export function drawDroppings(): void {
  const layer = $('#poops')
  const pet = activePet()
  if (!layer) return
  const ground = pet?.poops.length && currentArea() === 'hof' ? groundBox() : null
  // Obstacles are not part of it, so whoever moves them has to call `moveDroppings`.
  const signature = ground ? JSON.stringify([LANG, pet!.id, ground, pet!.poops]) : ''
  if (signature === drawn) return
  drawn = signature
  if (!ground || !pet) {
    layer.replaceChildren()
    return
  }
  const stage = $('#stage')!.getBoundingClientRect()
  const taken = blocks(stage)
  layer.replaceChildren(
    ...pet.poops.map((record, i) => {
      const poop = normalizePoop(pet, record, i)
      const box = place(poop, ground, taken, stage)
      // Records earlier in the list choose first; later ones make way for them.
      taken.push(box)
      const button = h(
        'button',
        {
          type: 'button',
          cls: 'poop',
          'data-i': i,
          'data-variant': poop.variant,
          'data-style-id': poop.styleId,
          'data-condition-id': poop.conditionId,
          'aria-label': tx(LABEL),
          style: `left:${box.left}px;top:${box.top}px;width:${box.width}px;height:${box.height}px;z-index:${2 + i}`,
        },
        `<span style="width:${box.artWidth}px;height:${box.artHeight}px;transform:rotate(${poop.rotation}deg)">${poopSVG(poop)}</span>`,
      )
      button.onclick = event => {
        // The tap belongs to the dropping alone and must not reach handlers further up the page.
        event.stopPropagation()
        scoop(i, event)
      }
      return button
    }),
  )
}
