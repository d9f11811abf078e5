/*
 * Gives a game its backdrop twice over: as markup that lies below the canvas, and as what the
 * canvas itself shows. With a finished picture the canvas is cleared, so the element below shows
 * through; until then a scene is drawn on the canvas from a few shapes. That drawing goes from
 * back to front: dusk, the colours of the sides, the scene, then the sparkles. Painters work
 * through a brush that turns shares into pixels, so one scene fits a canvas of any size.
 */
import { PetArt, painting } from '../art/painted/pictures'
import { esc } from '../core/dom'
import { own } from '../core/numbers'
import { GAMES, gameArt } from './catalogue'

type Ctx = CanvasRenderingContext2D

/** The card table is drawn by its own style. */
const sceneOf = (id: string) => (id === 'cards' ? '' : `game-${id}-scene`)

export function gameBackdropMarkup(id: string): string {
  const art = sceneOf(id)
  // The element is mere decoration, so screen readers skip it.
  const scene = `data-scene="${esc(gameArt(id).scene)}" aria-hidden="true"`
  if (PetArt.record(art)) {
    return `<div class="gamebackdrop art-gamebackdrop" ${scene} data-art="${art}" style="background-image:${painting(art)}"></div>`
  }
  // Without a record of a picture there are six empty layers, which the style sheet can fill by
  // their class names.
  const layers = ['gb-far', 'gb-mid', 'gb-near', 'gb-spark s1', 'gb-spark s2', 'gb-spark s3']
  return `<div class="gamebackdrop" ${scene}>${layers.map(name => `<i class="${name}"></i>`).join('')}</div>`
}

/** Draws in shares of the canvas: x of its width, y of its height, radii and lines of its width. */
function brush(ctx: Ctx, W: number, H: number) {
  const line = (width: number, colour: string) => {
    // Never thinner than 2 pixels of the buffer, or fine lines would fade on a small canvas: a
    // width of 0.004 gives 1.6 at 400 pixels and is raised to 2.
    ctx.lineWidth = Math.max(2, width * W)
    ctx.strokeStyle = colour
  }
  return {
    box(colour: string, x: number, y: number, w: number, h: number) {
      ctx.fillStyle = colour
      ctx.fillRect(x * W, y * H, w * W, h * H)
    },
    // Without ry the dot is round: ry is a share of the height, so r * W / H times H gives the
    // same pixels as r times W.
    dot(colour: string, x: number, y: number, r: number, ry = (r * W) / H) {
      ctx.fillStyle = colour
      ctx.beginPath()
      ctx.ellipse(x * W, y * H, r * W, ry * H, 0, 0, 2 * Math.PI)
      ctx.fill()
    },
    ring(colour: string, x: number, y: number, r: number, width: number) {
      line(width, colour)
      ctx.beginPath()
      ctx.arc(x * W, y * H, r * W, 0, 2 * Math.PI)
      ctx.stroke()
    },
    // All ways go into one path with one stroke, so half-transparent lines do not grow darker
    // where they cross.
    lines(colour: string, width: number, ...ways: [x0: number, y0: number, x1: number, y1: number][]) {
      line(width, colour)
      ctx.beginPath()
      for (const [x0, y0, x1, y1] of ways) {
        ctx.moveTo(x0 * W, y0 * H)
        ctx.lineTo(x1 * W, y1 * H)
      }
      ctx.stroke()
    },
    /** A curve through bends to their ends, closed along the bottom when it is filled. */
    curve(start: [number, number], ...bends: [cx: number, cy: number, x: number, y: number][]) {
      // Only lays the path; land or stroke must follow before another shape begins a new one.
      ctx.beginPath()
      ctx.moveTo(start[0] * W, start[1] * H)
      for (const [cx, cy, x, y] of bends) ctx.quadraticCurveTo(cx * W, cy * H, x * W, y * H)
    },
    land(colour: string) {
      ctx.lineTo(W, H)
      ctx.lineTo(0, H)
      ctx.closePath()
      ctx.fillStyle = colour
      ctx.fill()
    },
    stroke(colour: string, width: number) {
      line(width, colour)
      ctx.stroke()
    },
  }
}

type Brush = ReturnType<typeof brush>
/**
 * The colours a and c are the game's own pair. They get two hex digits of opacity appended, so
 * they must be written as six digits: with 66 a colour covers 40 percent.
 */
type Painter = (b: Brush, a: string, c: string, ctx: Ctx, W: number) => void

const range = (count: number) => Array.from({ length: count }, (_, i) => i)

function orchard(b: Brush): void {
  b.curve([0, 0.46], [0.25, 0.35, 0.5, 0.46], [0.76, 0.32, 1, 0.44])
  b.land('#303A2F')
  for (const i of range(5)) {
    // Five trees from x 0.08 to 0.96, every second one 0.04 lower; the trunk is centred on x, and
    // the crown covers its top.
    const [x, y] = [0.08 + 0.22 * i, 0.37 + 0.04 * (i % 2)]
    b.box('#5F4937', x - 0.012, y, 0.024, 0.22)
    b.dot('#4E553D', x, y, 0.09)
  }
}

/** Stands in until the painted picture is there. */
const SCENES: Readonly<Record<string, Painter>> = {
  orchard,
  market(b) {
    orchard(b)
    const posts = [0.22, 0.36, 0.5, 0.64, 0.78].map(
      x => [x, 0.2, x, 0.66] as [number, number, number, number],
    )
    const frame: typeof posts = [
      [0.12, 0.2, 0.88, 0.2],
      [0.88, 0.2, 0.88, 0.66],
      [0.88, 0.66, 0.12, 0.66],
      [0.12, 0.66, 0.12, 0.2],
    ]
    b.lines('#D6C28A55', 0.005, ...frame, ...posts)
  },
  reef(b, a) {
    b.box('#203646', 0, 0.54, 1, 0.46)
    const rings = [
      [0.14, 0.28, 0.08],
      [0.78, 0.22, 0.12],
      [0.57, 0.48, 0.06],
      [0.27, 0.62, 0.1],
    ]
    for (const [x, y, r] of rings) b.ring(`${a}66`, x, y, r, 0.004)
    b.curve([0, 1], [0.22, 0.67, 0.4, 1], [0.74, 0.69, 1, 1])
    b.land('#315564')
  },
  racetrack(b, _a, _c, ctx, W) {
    b.box('#30283D', 0, 0.55, 1, 0.45)
    // The dashes bypass the brush, so they are scaled to the width by hand.
    ctx.setLineDash([0.04 * W, 0.035 * W])
    b.lines('#EADCAF77', 0.004, [0, 0.25, 1, 0.25], [0, 0.5, 1, 0.5], [0, 0.75, 1, 0.75])
    ctx.setLineDash([])
  },
  clouds(b) {
    b.box('#31415A', 0, 0.55, 1, 0.45)
    b.dot('#D9E2EF35', 0.18, 0.3, 0.18, 0.07)
    b.dot('#D9E2EF35', 0.68, 0.22, 0.22, 0.08)
    b.dot('#D9E2EF35', 0.48, 0.58, 0.25, 0.09)
  },
  carnival(b, a, c) {
    b.box('#402B3B', 0, 0.45, 1, 0.55)
    b.lines('#E7C46988', 0.004, [0.08, 0.2, 0.5, 0.08], [0.5, 0.08, 0.92, 0.2])
    for (const i of range(9)) b.dot(i % 2 ? a : c, 0.1 + 0.1 * i, 0.195 - 0.022 * Math.abs(4 - i), 0.008)
  },
  workshop(b) {
    b.box('#2C211F', 0, 0.5, 1, 0.5)
    // Each plank leans 0.08 to the left on its way down; the first ends at -0.08, outside the
    // canvas, where it is cut off.
    const planks = range(9).map(i => [0.12 * i, 0, 0.12 * i - 0.08, 1] as [number, number, number, number])
    b.lines('#B98B5B55', 0.006, ...planks)
    b.box('#15101699', 0, 0.82, 1, 0.18)
  },
}

/**
 * For scenes that have no painter of their own.
 */
const hills: Painter = b => {
  b.curve([0, 0.58], [0.3, 0.42, 0.56, 0.59], [0.78, 0.46, 1, 0.55])
  b.land('#2C2238')
}

/** Two sides for rivals, one bow for friends. */
function sides(b: Brush, category: string, a: string, c: string, ctx: Ctx, W: number, H: number): void {
  if (category === 'vs') {
    b.box(`${a}24`, 0, 0, 0.495, 1)
    b.box(`${c}24`, 0.505, 0, 0.495, 1)
    ctx.fillStyle = '#F3E3B866'
    // Lies in the gap of 0.01 between the halves, from 0.498 to 0.502 when the canvas is wide
    // enough.
    ctx.fillRect(0.498 * W, 0, Math.max(2, 0.004 * W), H)
  }
  if (category !== 'koop') return
  const wash = ctx.createLinearGradient(0, 0, W, 0)
  wash.addColorStop(0, `${a}22`)
  wash.addColorStop(0.5, '#F4E9C828')
  wash.addColorStop(1, `${c}22`)
  ctx.fillStyle = wash
  ctx.fillRect(0, 0, W, H)
  // The bend at 0.35 only pulls the curve: the top of the bow lies at 0.5 * 0.74 + 0.5 * 0.35 =
  // 0.545 of the height.
  b.curve([0.18, 0.74], [0.5, 0.35, 0.82, 0.74])
  b.stroke('#F4E9C84D', 0.006)
}

/** The same lights for a game each time. */
function sparkles(b: Brush, id: string, a: string, c: string, W: number): void {
  let seed = 0
  // Turns the id into a seed, kept to 32 bits without a sign by >>> 0. For "c4" it goes from 99 to
  // 99 * 33 + 52 = 3319. Math.random would make the lights jump with each frame.
  for (let i = 0; i < id.length; i++) seed = (Math.imul(seed, 33) + id.charCodeAt(i)) >>> 0
  const next = () => {
    seed = (Math.imul(seed, 1664525) + 1013904223) >>> 0
    // The low 16 bits give a share from 0 to 1, both ends included.
    return (seed & 65535) / 65535
  }
  for (const i of range(8)) {
    const [x, y] = [next(), next()]
    // Heights stay between 0.08 and 0.8 of the canvas. The radius is at least 2 pixels, since 2 /
    // W is multiplied by W again in dot.
    b.dot(i % 2 ? `${a}70` : `${c}68`, x, 0.08 + 0.72 * y, Math.max(2 / W, 0.003 + 0.002 * (i % 3)))
  }
}

function paintStandIn(ctx: Ctx, W: number, H: number, id: string): void {
  const { scene, a, b: c } = gameArt(id)
  const b = brush(ctx, W, H)
  // Painters change fill, stroke and dashes; restore hands the context back to the game as it was.
  ctx.save()
  const dusk = ctx.createLinearGradient(0, 0, 0, H)
  dusk.addColorStop(0, '#282038')
  dusk.addColorStop(0.58, '#201A2B')
  dusk.addColorStop(1, '#15101C')
  ctx.fillStyle = dusk
  ctx.fillRect(0, 0, W, H)
  // An unknown game counts as solo and gets no sides. They come before the scene, whose ground may
  // cover them.
  sides(b, own(GAMES, id)?.cat ?? 'solo', a, c, ctx, W, H)
  const paint = own(SCENES, scene) ?? hills
  paint(b, a, c, ctx, W)
  sparkles(b, id, a, c, W)
  ctx.restore()
}

/**
 * Clears the whole canvas, so that one sees the place of the game that lies below it: no frame has to paint or copy it.
 * Until its picture is there, a simple one stands in.
 */
export function drawGameBackdrop(ctx: Ctx, W: number, H: number, id: string): void {
  const place = PetArt.image(sceneOf(id))
  // A picture that failed to load is complete as well, but has no width; without the second check
  // the canvas would be cleared above nothing.
  if (place?.complete && place.naturalWidth) ctx.clearRect(0, 0, W, H)
  else paintStandIn(ctx, W, H, id)
}
