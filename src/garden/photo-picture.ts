/*
 * Composes the photo on a canvas from the choices in a Shot. The layers go down in a fixed order:
 * land, shadow, pet, frame, sticker, text and signature, each over the ones before. Nearly all
 * positions and sizes are shares of the picture's width and height, so one set of numbers serves
 * every format. The pet's box is worked out apart from the drawing, so it can be checked without a
 * canvas.
 */
import { clamp } from '../core/numbers'
import { shortened } from '../core/texts'

/**
 * Width and height in pixels.
 */
export const FORMATS = { '9:16': [1080, 1920], '4:5': [1080, 1350], '1:1': [1080, 1080] } as const
export type Format = keyof typeof FORMATS

/** What the player has chosen for the picture. */
export interface Shot {
  format: Format
  zoom: number
  /** From -100 to 100: to the right, and down. */
  x: number
  y: number
  pose: 'neutral' | 'sit' | 'leap'
  emotion: string
  frame: 'none' | 'blossom' | 'mint' | 'night'
  sticker: 'none' | 'paw' | 'heart' | 'star' | 'weather'
  text: string
}

type Ctx = CanvasRenderingContext2D
export const LONGEST_TEXT = 24

/** Where the pet stands; whatever is chosen, it stays in the picture. */
export function petBox({ format, zoom, x, y, pose }: Shot) {
  const [W, H] = FORMATS[format]
  // At zoom 1 the pet is 604.8 wide in a picture of 1080.
  const w = 0.56 * W * zoom
  const h = 1.075 * w * (pose === 'sit' ? 0.9 : 1)
  const margin = 0.035 * W
  const left = W / 2 - w / 2 + (x / 100) * 0.18 * W
  // Both offsets reach their full length at 100: sideways 194.4 pixels, and downwards 268.8 in
  // 9:16. Dragging in the studio divides by the same two reaches, so a change here has to be made
  // there too.
  const top = (format === '9:16' ? 0.55 : 0.51) * H - h / 2 + (y / 100) * Math.min(0.14 * H, 0.28 * W)
  return {
    x: clamp(left, margin, W - margin - w),
    y: clamp(top, margin, H - margin - h),
    w,
    h,
  }
}

function discs(ctx: Ctx, colour: string, ...list: [x: number, y: number, r: number][]): void {
  ctx.fillStyle = colour
  ctx.beginPath()
  for (const [x, y, r] of list) {
    // Moving to the circle's first point starts a new subpath; otherwise a line would join it to
    // the circle before.
    ctx.moveTo(x + r, y)
    ctx.arc(x, y, r, 0, 2 * Math.PI)
  }
  // One fill for all the discs keeps a translucent colour even where they overlap, as in the
  // clouds.
  ctx.fill()
}

function star(ctx: Ctx, x: number, y: number, r: number, colour: string): void {
  ctx.fillStyle = colour
  ctx.beginPath()
  for (let k = 0; k < 10; k++) {
    const angle = ((-90 + 36 * k) * Math.PI) / 180
    const reach = k % 2 ? r : 0.43 * r
    // The first call on an empty path only sets the starting point, and fill closes the outline.
    ctx.lineTo(x + reach * Math.cos(angle), y + reach * Math.sin(angle))
  }
  ctx.fill()
}

/** Stands in for a world without a painting. */
function paintLand(ctx: Ctx, W: number, H: number): void {
  const sky = ctx.createLinearGradient(0, 0, 0, H)
  for (const [at, colour] of [
    [0, '#BFE8F3'],
    [0.46, '#E9F4E7'],
    [1, '#F5DCCB'],
  ] as const)
    sky.addColorStop(at, colour)
  ctx.fillStyle = sky
  ctx.fillRect(0, 0, W, H)
  discs(ctx, 'rgba(255,240,188,.92)', [0.77 * W, 0.17 * H, 0.105 * W])
  // A ridge starts at the left edge and runs through its bends, each a control point and an end,
  // all as shares of the picture. The two lower corners then close it, so everything beneath is
  // filled.
  const hills = (colour: string, y: number, ...bends: [number, number, number, number][]) => {
    ctx.fillStyle = colour
    ctx.beginPath()
    ctx.moveTo(0, y * H)
    for (const [cx, cy, x, end] of bends) ctx.quadraticCurveTo(cx * W, cy * H, x * W, end * H)
    ctx.lineTo(W, H)
    ctx.lineTo(0, H)
    ctx.fill()
  }
  // The far ridge comes first, so that the nearer one covers its foot.
  hills('#BDDDBD', 0.58, [0.22, 0.38, 0.48, 0.58], [0.72, 0.39, 1, 0.58])
  hills('#91C8A7', 0.68, [0.25, 0.52, 0.55, 0.69], [0.78, 0.55, 1, 0.66])
  for (const [x, y, s] of [
    [0.18, 0.16, 0.12],
    [0.42, 0.25, 0.09],
    [0.72, 0.32, 0.11],
  ])
    discs(
      ctx,
      'rgba(255,255,255,.62)',
      [x * W, y * H, 0.45 * s * W],
      [(x + 0.34 * s) * W, (y - 0.012) * H, 0.36 * s * W],
      [(x + 0.68 * s) * W, y * H, 0.42 * s * W],
    )
}

const FRAMES = { blossom: '#E98B91', mint: '#72BFA4', night: '#63558C' }

function drawFrame(ctx: Ctx, frame: Shot['frame'], W: number, H: number): void {
  if (frame === 'none') return
  const line = (colour: string, width: number, x: number, y: number) => {
    ctx.strokeStyle = colour
    ctx.lineWidth = width
    // Taking the inset off twice leaves the same gap on both sides.
    ctx.strokeRect(x * W, y * H, (1 - 2 * x) * W, (1 - 2 * y) * H)
  }
  // At 1080 wide the share wins, with 29.16 pixels; the 24 would matter only in a narrower
  // picture.
  line(FRAMES[frame], Math.max(24, 0.027 * W), 0.025, 0.018)
  line('rgba(255,255,255,.82)', Math.max(7, 0.008 * W), 0.047, 0.033)
  if (frame === 'blossom')
    for (let i = 0; i < 8; i++)
      discs(ctx, i % 2 ? '#FFD5CC' : '#FFF0B8', [W * (0.1 + 0.115 * i), 0.055 * H, 0.018 * W])
  if (frame === 'night')
    for (let i = 0; i < 9; i++)
      star(ctx, W * (0.08 + 0.105 * i), (i % 2 ? 0.055 : 0.035) * H, 0.018 * W, '#FFE59A')
}

/**
 * The sticker is placed around x and y, with s as its measure; W is there for line widths.
 */
type Sticker = (ctx: Ctx, x: number, y: number, s: number, W: number) => void

const STICKERS: Record<Exclude<Shot['sticker'], 'none'>, Sticker> = {
  paw(ctx, x, y, s) {
    const toes = [
      [-0.55, -0.45],
      [-0.18, -0.72],
      [0.22, -0.72],
      [0.58, -0.42],
    ]
    discs(
      ctx,
      '#795D71',
      ...toes.map(([dx, dy]): [number, number, number] => [x + dx * s, y + dy * s, 0.24 * s]),
    )
    // The pad takes the fill colour that the toes have left behind.
    ctx.beginPath()
    ctx.ellipse(x, y + 0.26 * s, 0.66 * s, 0.54 * s, 0, 0, 2 * Math.PI)
    ctx.fill()
  },
  heart(ctx, x, y, s) {
    ctx.fillStyle = '#EF7882'
    ctx.beginPath()
    ctx.moveTo(x, y + 0.75 * s)
    // The first curve climbs from the lower tip to the notch, and the second mirrors it back down.
    ctx.bezierCurveTo(x - 1.25 * s, y - 0.12 * s, x - 0.68 * s, y - s, x, y - 0.32 * s)
    ctx.bezierCurveTo(x + 0.68 * s, y - s, x + 1.25 * s, y - 0.12 * s, x, y + 0.75 * s)
    ctx.fill()
  },
  star: (ctx, x, y, s) => star(ctx, x, y, s, '#FFC85C'),
  weather(ctx, x, y, s, W) {
    discs(
      ctx,
      '#FFFFFF',
      [x - 0.35 * s, y, 0.42 * s],
      [x, y - 0.18 * s, 0.55 * s],
      [x + 0.48 * s, y, 0.4 * s],
    )
    ctx.strokeStyle = '#8ECDF0'
    ctx.lineWidth = 0.012 * W
    ctx.lineCap = 'round'
    for (const dx of [-0.45, 0, 0.45]) {
      ctx.beginPath()
      ctx.moveTo(x + dx * s, y + 0.72 * s)
      ctx.lineTo(x + (dx - 0.18) * s, y + 1.08 * s)
      ctx.stroke()
    }
  },
}

function write(ctx: Ctx, text: string, W: number, H: number): void {
  const words = shortened(text, LONGEST_TEXT)
  ctx.textAlign = 'center'
  ctx.textBaseline = 'middle'
  ctx.lineJoin = 'round'
  let size = Math.round(0.058 * W)
  ctx.font = `800 ${size}px sans-serif`
  const wide = ctx.measureText(words).width
  // Long words shrink to 86% of the width: if they measure 1200 at size 63, the limit of 928.8
  // gives size 48.
  if (wide > 0.86 * W) size = Math.floor((size * 0.86 * W) / wide)
  ctx.font = `800 ${size}px sans-serif`
  ctx.strokeStyle = 'rgba(255,255,255,.92)'
  ctx.lineWidth = 0.012 * W
  // The outline goes first, so that the letters lie whole on top of it.
  ctx.strokeText(words, W / 2, 0.89 * H)
  ctx.fillStyle = '#5B4650'
  ctx.fillText(words, W / 2, 0.89 * H)
}

/** Fills the whole picture; what is too much hangs over its edges. */
function cover(ctx: Ctx, painting: HTMLImageElement, W: number, H: number): void {
  const { naturalWidth, naturalHeight } = painting
  // The larger scale leaves no gap. A painting of 1000 by 1000 in 1080 by 1920 is scaled by 1.92
  // and loses 420 pixels on the left and on the right.
  const scale = Math.max(W / naturalWidth, H / naturalHeight)
  const [w, h] = [naturalWidth * scale, naturalHeight * scale]
  ctx.drawImage(painting, (W - w) / 2, (H - h) / 2, w, h)
}

/** Draws the whole picture in its full size. */
export function drawPhoto(ctx: Ctx, shot: Shot, land: HTMLImageElement | null, pet: CanvasImageSource): void {
  const [W, H] = FORMATS[shot.format]
  if (land) cover(ctx, land, W, H)
  else paintLand(ctx, W, H)
  const { x, y, w, h } = petBox(shot)
  // The shadow is drawn before the pet, whose feet then cover it.
  ctx.fillStyle = 'rgba(63,73,68,.24)'
  ctx.beginPath()
  ctx.ellipse(x + w / 2, y + 0.92 * h, 0.31 * w, 0.055 * h, 0, 0, 2 * Math.PI)
  ctx.fill()
  ctx.save()
  // With the origin in the pet's middle, the leap tilts it about its own centre, by 4 degrees. The
  // restore below keeps the tilt away from the frame and all that follows.
  ctx.translate(x + w / 2, y + h / 2)
  if (shot.pose === 'leap') ctx.rotate(-0.07)
  ctx.drawImage(pet, -w / 2, -h / 2, w, h)
  ctx.restore()
  drawFrame(ctx, shot.frame, W, H)
  if (shot.sticker !== 'none') STICKERS[shot.sticker](ctx, 0.82 * W, 0.2 * H, 0.075 * W, W)
  if (shot.text) write(ctx, shot.text, W, H)
  ctx.font = `700 ${Math.round(0.026 * W)}px sans-serif`
  // The text may have left its centred alignment behind, so alignment and baseline are set again.
  ctx.textAlign = 'right'
  ctx.textBaseline = 'alphabetic'
  ctx.fillStyle = 'rgba(74,59,54,.7)'
  ctx.fillText('Zibbo', 0.95 * W, 0.965 * H)
}
