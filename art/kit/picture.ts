import { n, type Point } from './paths'
import { type Random, seeded } from './random'
import { snowCap } from './snow-cap'

export type Stop = readonly [offset: number, colour: string, opacity?: number]

/** How a piece lies on the picture. `clip` is a path: nothing shows outside of it. */
export interface Look {
  opacity?: number
  /** Not for dead straight lines: a filter needs some width and height. */
  blur?: number
  clip?: string
  move?: Point
  turn?: readonly [degrees: number, x: number, y: number]
  scale?: number
  blend?: 'soft-light' | 'multiply' | 'screen'
  /** A paint whose light parts show and whose black parts hide. */
  mask?: string
}

/** Collects thousands of brush touches and writes one path per depth and colour, the deepest first. */
export class Touches {
  private readonly heaps = new Map<string, { depth: number; colour: string; paths: string[] }>()
  readonly random: Random

  constructor(random: Random) {
    this.random = random
  }

  add(depth: number, colour: string, path: string): void {
    const key = `${depth}|${colour}`
    let heap = this.heaps.get(key)
    if (!heap) {
      heap = { depth, colour, paths: [] }
      this.heaps.set(key, heap)
    }
    heap.paths.push(path)
  }

  toString(): string {
    return [...this.heaps.values()]
      .sort((a, b) => a.depth - b.depth)
      .map(heap => `<path d="${heap.paths.join('')}" fill="${heap.colour}"/>`)
      .join('')
  }
}

/** A drawing in the making. Everything added lies over what was there before. */
export class Picture {
  readonly width: number
  readonly height: number
  readonly random: Random
  private readonly definitions = new Map<string, string>()
  private parts: string[] = []
  private skyParts = 0
  private landParts = Number.POSITIVE_INFINITY
  /** Thickness of the snow on every upper edge, in pixels. */
  cap = 0
  /** The picture whose outline tells how this one is cut: what sleeps below the snow must not make it larger. */
  outline: Picture = this

  constructor(width: number, height: number, seed = 1) {
    this.width = width
    this.height = height
    this.random = seeded(seed)
  }

  add(markup: string): void {
    this.parts.push(markup)
  }

  fill(path: string, paint: string, look?: Look): void {
    this.add(`<path d="${path}" fill="${paint}"${this.attributes(look)}/>`)
  }

  line(path: string, paint: string, width: number, look?: Look): void {
    this.add(
      `<path d="${path}" fill="none" stroke="${paint}" stroke-width="${n(width)}" stroke-linecap="round" stroke-linejoin="round"${this.attributes(look)}/>`,
    )
  }

  /** The whole picture, in one paint. */
  wash(paint: string, look?: Look): void {
    this.fill(`M0 0H${this.width}V${this.height}H0Z`, paint, look)
  }

  /** A soft spot of light or shade. */
  glow(x: number, y: number, rx: number, ry: number, colour: string, opacity = 0.3): void {
    const fade = [0, 0.35, 0.7, 1].map(
      (offset, i) => [offset, colour, opacity * [1, 0.78, 0.26, 0][i]] as const,
    )
    const paint = this.gradient('radialGradient', 'cx=".5" cy=".5" r=".5"', fade)
    this.add(`<ellipse cx="${n(x)}" cy="${n(y)}" rx="${n(rx)}" ry="${n(ry)}" fill="${paint}"/>`)
  }

  /** Brush touches, sorted by depth, as one piece. */
  touches(draw: (touches: Touches) => void, look?: Look): void {
    const touches = new Touches(this.random)
    draw(touches)
    this.add(look ? `<g${this.attributes(look)}>${touches}</g>` : String(touches))
  }

  /** Everything painted inside `draw`, as one piece. */
  group(look: Look, draw: () => void): void {
    const outside = this.parts
    this.parts = []
    draw()
    const inside = this.parts.join('')
    this.parts = outside
    this.add(`<g${this.attributes(look)}>${inside}</g>`)
  }

  /** A straight run of colours between two points of the picture. */
  linear(stops: readonly Stop[], [x1, y1]: Point = [0, 0], [x2, y2]: Point = [0, this.height]): string {
    const place = `gradientUnits="userSpaceOnUse" x1="${n(x1)}" y1="${n(y1)}" x2="${n(x2)}" y2="${n(y2)}"`
    return this.gradient('linearGradient', place, stops)
  }

  radial(stops: readonly Stop[], [x, y]: Point, radius: number): string {
    const place = `gradientUnits="userSpaceOnUse" cx="${n(x)}" cy="${n(y)}" r="${n(radius)}"`
    return this.gradient('radialGradient', place, stops)
  }

  /** A round gradient that fits itself to every shape filled with it, lit from the upper left. */
  ball(stops: readonly Stop[]): string {
    return this.gradient('radialGradient', 'cx=".36" cy=".26" r=".82"', stops)
  }

  /** Defines something once, however often it is asked for, and answers its reference. */
  define(body: (id: string) => string): string {
    const text = body('#')
    let id = this.definitions.get(text)
    if (!id) {
      id = `d${this.definitions.size.toString(36)}`
      this.definitions.set(text, id)
    }
    return `url(#${id})`
  }

  /** What was painted so far is sky: the build measures where the rest of a backdrop begins. */
  endSky(): void {
    this.skyParts = this.parts.length
  }

  /** What comes now lies over the whole picture, like grain. */
  endLand(): void {
    this.landParts = this.parts.length
  }

  get hasSky(): boolean {
    return this.skyParts > 0
  }

  /** The picture as SVG; `land` is only what stands between sky and grain. */
  toString(shown: 'all' | 'land' = 'all'): string {
    const definitions = () =>
      [...this.definitions].map(([text, id]) => text.replace('id="#"', `id="${id}"`)).join('')
    const shownParts = shown === 'land' ? this.parts.slice(this.skyParts, this.landParts) : this.parts
    const cap = this.cap && !this.hasSky ? this.define(id => snowCap(id, this.cap)) : ''
    const parts = cap ? `<g filter="${cap}">${shownParts.join('\n')}</g>` : shownParts.join('\n')
    return `<svg xmlns="http://www.w3.org/2000/svg" width="${this.width}" height="${this.height}" viewBox="0 0 ${this.width} ${this.height}"><defs>${definitions()}</defs>${parts}</svg>`
  }

  private gradient(kind: 'linearGradient' | 'radialGradient', place: string, stops: readonly Stop[]): string {
    const list = stops.map(([offset, colour, opacity]) => {
      const alpha = opacity === undefined ? '' : ` stop-opacity="${Number(opacity.toFixed(3))}"`
      return `<stop offset="${offset}" stop-color="${colour}"${alpha}/>`
    })
    return this.define(id => `<${kind} id="${id}" ${place}>${list.join('')}</${kind}>`)
  }

  private attributes(look: Look = {}): string {
    const { opacity, blur, clip, move, turn, scale, blend, mask } = look
    const list: string[] = []
    if (opacity !== undefined) list.push(`opacity="${Number(opacity.toFixed(3))}"`)
    if (clip) {
      const reference = this.define(id => `<clipPath id="${id}"><path d="${clip}"/></clipPath>`)
      list.push(`clip-path="${reference}"`)
    }
    if (mask) {
      const [w, h] = [this.width, this.height]
      const reference = this.define(
        id =>
          `<mask id="${id}" maskUnits="userSpaceOnUse" x="0" y="0" width="${w}" height="${h}"><rect width="${w}" height="${h}" fill="${mask}"/></mask>`,
      )
      list.push(`mask="${reference}"`)
    }
    if (blur) {
      const reference = this.define(
        id =>
          `<filter id="${id}" x="-40%" y="-40%" width="180%" height="180%" color-interpolation-filters="sRGB"><feGaussianBlur stdDeviation="${blur}"/></filter>`,
      )
      list.push(`filter="${reference}"`)
    }
    const moves = [
      move && `translate(${n(move[0])} ${n(move[1])})`,
      turn && `rotate(${n(turn[0])} ${n(turn[1])} ${n(turn[2])})`,
      scale && `scale(${scale})`,
    ].filter(Boolean)
    if (moves.length) list.push(`transform="${moves.join(' ')}"`)
    if (blend) list.push(`style="mix-blend-mode:${blend}"`)
    return list.length ? ` ${list.join(' ')}` : ''
  }
}
