import { PetArt } from '../../art/painted/pictures'
import { drawPrepared, drawSolid, drawSprite } from '../sprites'
import { obstacleAt, TRACKS } from './paw-dash-rules'

type Ctx = CanvasRenderingContext2D

/** What the runners see of their course on this page. Heights are in pixels of the buffer. */
export interface View {
  W: number
  H: number
  /** The height on which they run. */
  ground: number
  /** Pixels of the buffer for a metre. */
  scale: number
  /** The metre at the left edge. */
  camera: number
  u: number
}

interface Scenery {
  /** The painting, how far down it shows what is far away, and from where on it is ground. */
  art: string
  far: number
  near: number
  /** The path that is run on, and its edge. */
  path: string
  edge: string
  haze: string
  /** Until the painting is there. */
  plain: [sky: string, ground: string]
  /** What stands beside the path, with its height in metres. */
  props: readonly [id: string, width: number, height: number][]
}

const SCENES: readonly Scenery[] = [
  {
    art: 'game-pfotenflitz-scene',
    far: 0.53,
    near: 0.79,
    path: '#D9C08FE6',
    edge: '#7FA554',
    haze: '#DCEBD03D',
    plain: ['#BFE0EE', '#7FA85C'],
    props: [
      ['deco-baum', 110, 150],
      ['deco-busch', 62, 54],
      ['map-detail044-fern-mushrooms', 52, 38],
      ['deco-baum', 92, 126],
      ['deco-vogelhaus', 34, 61],
    ],
  },
  {
    art: 'background-beach',
    far: 0.555,
    near: 0.76,
    path: '#F1DDB0E6',
    edge: '#CDB27C',
    haze: '#FFF4DC22',
    plain: ['#A9D9E8', '#E7D3A4'],
    props: [
      ['map-detail044-reef-shell', 50, 37],
      ['deco-busch', 60, 52],
      ['deco-fahne', 120, 65],
      ['deco-laterne', 34, 73],
    ],
  },
  {
    art: 'background-nightsky',
    far: 0.53,
    near: 0.76,
    path: '#8D84B8D9',
    edge: '#4E4A82',
    haze: '#4A457F33',
    plain: ['#2E3266', '#45427A'],
    props: [
      ['deco-laterne', 40, 86],
      ['map-detail044-moon-stones', 62, 49],
      ['deco-windspiel', 40, 72],
      ['map-detail044-lantern', 40, 74],
      ['map-detail044-moon-stones', 48, 38],
    ],
  },
]

const LOG = 'game-race-log-043'
const CUSHION = 'game-prop-cushion'
const FINISH = 'game-race-finish-043'

export const COURSE_ART = [
  ...SCENES.map(({ art }) => art),
  ...new Set(SCENES.flatMap(({ props }) => props.map(([id]) => id))),
  ...[LOG, CUSHION, FINISH],
]

/** How fast what is far away, what stands beside the path and what is right before us go by. */
const [FAR, BESIDE] = [0.035, 0.55]
const PROP_EVERY = 150

const loaded = (id: string) => {
  const image = PetArt.image(id)
  return image?.complete && image.naturalWidth ? image : null
}

function drawFar(ctx: Ctx, scene: Scenery, { W, ground, camera, scale }: View): void {
  const image = loaded(scene.art)
  if (!image) {
    ctx.fillStyle = scene.plain[0]
    ctx.fillRect(0, 0, W, ground)
    return
  }
  const { naturalWidth: wide, naturalHeight: high } = image
  // Wide enough to glide by during the whole race
  const k = Math.max((1.04 * W + FAR * 3400 * scale) / wide, ground / (scene.far * high))
  drawSolid(
    ctx,
    `far ${scene.art}`,
    -Math.round(Math.max(0, FAR * camera * scale)),
    0,
    Math.ceil(wide * k),
    ground,
    (paper, width) => {
      const height = ground / k
      paper.drawImage(image, 0, scene.far * high - height, wide, height, 0, 0, width, ground)
      return true
    },
  )
}

/** The ground repeats itself in turns as it is and mirrored, so that nobody sees where it begins anew. */
function drawGround(ctx: Ctx, scene: Scenery, { W, H, ground, camera, scale, u }: View): void {
  const deep = H - ground
  const image = loaded(scene.art)
  if (!image) {
    ctx.fillStyle = scene.plain[1]
    ctx.fillRect(0, ground, W, deep)
    return
  }
  const { naturalWidth: wide, naturalHeight: high } = image
  const k = Math.max(deep / ((1 - scene.near) * high), 0.4 * u)
  const part = Math.ceil(wide * k)
  const shift = Math.round(camera * scale)
  for (let i = Math.floor(shift / part); i * part < shift + W; i++) {
    const mirrored = i % 2 !== 0
    const paint = (paper: Ctx, width: number, height: number) => {
      // Turned round once here, it is only copied later
      if (mirrored) paper.setTransform(-1, 0, 0, 1, width, 0)
      paper.drawImage(image, 0, scene.near * high, wide, height / k, 0, 0, width, height)
      paintPath(paper, scene, width, u)
      return true
    }
    const name = `ground ${scene.art} ${mirrored}`
    drawSolid(ctx, name, i * part - shift, ground, part, deep, paint)
  }
}

/** The trodden path, with stones that show how fast one runs. */
function paintPath(ctx: Ctx, { path, edge }: Scenery, width: number, u: number): void {
  const high = 30 * u
  ctx.fillStyle = edge
  ctx.fillRect(0, 0, width, 3 * u)
  ctx.fillStyle = path
  ctx.fillRect(0, 2 * u, width, high)
  ctx.fillStyle = edge
  ctx.globalAlpha = 0.55
  const count = Math.round(width / (34 * u))
  for (let i = 0; i < count; i++) {
    const x = ((i + 0.5) * width) / count
    const y = (9 + 16 * ((i * 0.618) % 1)) * u
    ctx.beginPath()
    ctx.ellipse(x, y, (3 + (i % 3) * 2) * u, (1.4 + (i % 2)) * u, 0, 0, 2 * Math.PI)
    ctx.fill()
  }
  ctx.fillRect(0, high, width, 2.5 * u)
  ctx.globalAlpha = 1
}

function drawBeside(ctx: Ctx, { props, haze }: Scenery, { W, ground, camera, scale }: View): void {
  const shift = camera * BESIDE
  const first = Math.floor((shift - 80) / PROP_EVERY)
  const last = Math.ceil((shift + W / scale + 80) / PROP_EVERY)
  for (let i = first; i <= last; i++) {
    const [id, w, h] = props[((i % props.length) + props.length) % props.length]
    const x = (i * PROP_EVERY + 34 * Math.sin(i * 2.4) - shift) * scale
    const [width, height] = [Math.ceil(w * scale), Math.ceil(h * scale)]
    drawPrepared(
      ctx,
      `beside ${id}`,
      Math.round(x - width / 2),
      Math.round(ground - height - 7 * scale),
      width,
      height,
      (paper, pw, ph) => {
        if (!PetArt.cutout(paper, id, 0, 0, pw, ph)) return false
        // A little haze tells it from what stands in the way
        paper.globalCompositeOperation = 'source-atop'
        paper.fillStyle = haze
        paper.fillRect(0, 0, pw, ph)
        return true
      },
    )
  }
}

export function drawScenery(ctx: Ctx, variant: number, view: View): void {
  const scene = SCENES[variant]
  drawFar(ctx, scene, view)
  drawBeside(ctx, scene, view)
  drawGround(ctx, scene, view)
}

/** A pole with a pennant in the wind. */
function drawFlag(ctx: Ctx, x: number, { ground, scale, u }: View, time: number, passed: boolean): void {
  const top = ground - 80 * scale
  ctx.fillStyle = '#A9744A'
  ctx.fillRect(x - 2 * u, top, 4 * u, 80 * scale)
  ctx.fillStyle = passed ? '#8FD3B6' : '#F2B25E'
  const wave = 3 * scale * Math.sin(5 * time)
  ctx.beginPath()
  ctx.moveTo(x + 2 * u, top + 2 * scale)
  ctx.quadraticCurveTo(x + 18 * scale, top + 4 * scale + wave, x + 34 * scale, top + 13 * scale - wave)
  ctx.quadraticCurveTo(x + 18 * scale, top + 20 * scale + wave, x + 2 * u, top + 24 * scale)
  ctx.fill()
}

/** A stuffed bolster that hangs so low that one has to duck. */
function drawArch(ctx: Ctx, x: number, { ground, scale, u }: View): void {
  const [w, h] = [40 * scale, 62 * scale]
  const [left, top] = [x - w / 2, ground - 92 * scale]
  ctx.strokeStyle = '#A9744A'
  ctx.lineWidth = 3 * u
  ctx.beginPath()
  for (const side of [-0.3, 0.3]) {
    ctx.moveTo(x + side * w, top + 6 * u)
    ctx.lineTo(x + side * w, ground - 250 * scale)
  }
  ctx.stroke()
  drawPrepared(ctx, 'bolster', left, top, w, h, (paper, width, height) => {
    const soft = paper.createLinearGradient(0, 0, width, 0)
    soft.addColorStop(0, '#C78FD0')
    soft.addColorStop(0.4, '#E3B4E6')
    soft.addColorStop(1, '#A66FB5')
    paper.fillStyle = soft
    paper.strokeStyle = '#7A4C8C'
    paper.lineWidth = 2 * u
    paper.beginPath()
    paper.roundRect(u, u, width - 2 * u, height - 2 * u, 0.32 * width)
    paper.fill()
    paper.stroke()
    paper.strokeStyle = '#FFFFFFB0'
    paper.lineWidth = 1.6 * u
    paper.setLineDash([4 * u, 4 * u])
    paper.beginPath()
    paper.roundRect(5 * u, 5 * u, width - 10 * u, height - 10 * u, 0.24 * width)
    paper.stroke()
    paper.setLineDash([])
    paper.lineWidth = 4.5 * u
    paper.lineCap = paper.lineJoin = 'round'
    paper.strokeStyle = '#FFF6E8'
    paper.translate(width / 2, 0.54 * height)
    paper.beginPath()
    paper.moveTo(0, -0.2 * height)
    paper.lineTo(0, 0.18 * height)
    paper.moveTo(-0.2 * width, 0.05 * height)
    paper.lineTo(0, 0.18 * height)
    paper.lineTo(0.2 * width, 0.05 * height)
    paper.stroke()
    return true
  })
}

/** A cushion on a rope that swings to and fro. */
function drawSwing(ctx: Ctx, x: number, bottom: number, pivot: number, { ground, scale, u }: View): void {
  const size = 36 * scale
  const y = ground - (bottom + 15) * scale
  const top = ground - 190 * scale
  ctx.strokeStyle = '#A9744A'
  ctx.lineWidth = 3 * u
  ctx.beginPath()
  ctx.moveTo(pivot, top)
  ctx.lineTo(x, y)
  ctx.stroke()
  ctx.fillStyle = '#A9744A'
  ctx.beginPath()
  ctx.roundRect(pivot - 12 * scale, top - 4 * scale, 24 * scale, 7 * scale, 3 * scale)
  ctx.fill()
  ctx.save()
  ctx.translate(x, y)
  ctx.rotate(Math.atan2(pivot - x, y - top))
  if (!drawSprite(ctx, CUSHION, -size / 2, -size / 2, size, size)) {
    ctx.fillStyle = '#E9A79A'
    ctx.fillRect(-size / 2, -size / 2, size, size)
  }
  ctx.restore()
}

/** What stands or hangs over the path throws its shadow there. */
function drawShadow(ctx: Ctx, x: number, width: number, { ground, scale }: View): void {
  ctx.fillStyle = '#2A263747'
  ctx.beginPath()
  ctx.ellipse(x, ground + 11 * scale, width * scale, 4.5 * scale, 0, 0, 2 * Math.PI)
  ctx.fill()
}

function drawLog(ctx: Ctx, x: number, { ground, scale }: View): void {
  const [w, h] = [50 * scale, 38 * scale]
  if (drawSprite(ctx, LOG, x - w / 2, ground - h + 14 * scale, w, h)) return
  ctx.fillStyle = '#A9744A'
  ctx.fillRect(x - 12 * scale, ground - 30 * scale, 24 * scale, 30 * scale)
}

/** Everything on the course that is in sight: flags, obstacles and the finish. */
export function drawCourse(ctx: Ctx, variant: number, time: number, reached: number, view: View): void {
  const { W, ground, scale, camera, u } = view
  const { obstacles, length } = TRACKS[variant]
  const at = (metre: number) => (metre - camera) * scale
  const inSight = (x: number) => x > -90 * u && x < W + 90 * u
  for (let metre = 0; metre < length; metre += 700) {
    if (inSight(at(metre))) drawFlag(ctx, at(metre), view, time, reached >= metre)
  }
  const finish = at(length)
  if (inSight(finish)) {
    const [w, h] = [118 * scale, 120 * scale]
    drawSprite(ctx, FINISH, finish - w / 2, ground - h + 4 * scale, w, h)
  }
  obstacles.forEach((obstacle, index) => {
    const { x, bottom } = obstacleAt(obstacle, index, time)
    const middle = at(x + 12)
    if (!inSight(middle)) return
    drawShadow(ctx, middle, obstacle[1] === 'log' ? 27 : 20, view)
    if (obstacle[1] === 'log') drawLog(ctx, middle, view)
    else if (obstacle[1] === 'arch') drawArch(ctx, middle, view)
    else drawSwing(ctx, middle, bottom, at(obstacle[0] + 12), view)
  })
}
