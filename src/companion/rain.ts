/*
 * Draws falling rain or snow on a canvas that exists only while the weather asks for it. Each call
 * of `drawWeather` reads the weather, makes or removes the canvas, moves the shared `flakes` and
 * paints them as one path. Places and speeds are shares of the page, so a new size needs no new
 * flakes.
 */
import { draw, rnd } from '../core/random'
import { buddyWeather } from './weather'

/** What falls past the glass of the lock screen; places are shares of the page. */
interface Flake {
  x: number
  y: number
  v: number
  r: number
  w: number
}

let pane: HTMLCanvasElement | null = null
let flakes: Flake[] = []
let kind = ''

const flake = (): Flake => ({
  x: draw(),
  y: draw(),
  v: rnd(0.5, 1),
  r: rnd(1.5, 3.4),
  w: rnd(-0.3, 0.3),
})

function fall(one: Flake, step: number, top: number): void {
  one.y += step * one.v
  // Whatever leaves below starts again just above the upper edge at a new x, so the number of
  // flakes stays the same.
  if (one.y > 1) Object.assign(one, { x: draw(), y: top })
}

function drawSnow(glass: CanvasRenderingContext2D, pictures: number): void {
  const { width, height } = glass.canvas
  glass.fillStyle = 'rgba(255, 255, 255, 0.85)'
  for (const one of flakes) {
    one.x += 0.0014 * Math.sin(7 * one.y + 9 * one.w) * pictures
    fall(one, 0.0045 * pictures, -0.03)
    // Without this move to where the circle starts, the path would join each flake to the last one
    // with a line.
    glass.moveTo(one.x * width + one.r, one.y * height)
    glass.arc(one.x * width, one.y * height, one.r, 0, 2 * Math.PI)
  }
  glass.fill()
}

function drawRain(glass: CanvasRenderingContext2D, pictures: number): void {
  const { width, height } = glass.canvas
  const strokeStyle = kind === 'storm' ? 'rgba(170, 180, 220, 0.5)' : 'rgba(160, 190, 230, 0.42)'
  Object.assign(glass, { lineWidth: 1.8, lineCap: 'round', strokeStyle })
  for (const one of flakes) {
    fall(one, 0.018 * pictures, -0.04)
    glass.moveTo(one.x * width, one.y * height)
    glass.lineTo(one.x * width - 3, one.y * height + 14)
  }
  glass.stroke()
}

/**
 * Setting the size empties a canvas and resets its styles, which is why the drawing functions set
 * theirs in each picture.
 */
const fitPane = () => Object.assign(pane!, { width: innerWidth, height: innerHeight })

/** Rain and snow before the page, all in one stroke. They fall as far as in the pictures that were left out. */
export function drawWeather(dt: number): void {
  const now = buddyWeather()
  if (now !== 'rain' && now !== 'storm' && now !== 'snow') {
    pane?.remove()
    pane = null
    kind = ''
    return
  }
  if (!pane) {
    pane = document.createElement('canvas')
    pane.id = 'pane'
    fitPane()
    document.body.prepend(pane)
  }
  if (kind !== now) {
    kind = now
    flakes = Array.from({ length: now === 'storm' ? 90 : 60 }, flake)
  }
  const glass = pane.getContext('2d', { desynchronized: true })
  if (!glass) return
  glass.clearRect(0, 0, pane.width, pane.height)
  glass.beginPath()
  // Steps are measured in pictures of a 60 Hz screen: a `dt` of 1/120 s gives 0.5, half a step.
  const pictures = 60 * dt
  if (kind === 'snow') drawSnow(glass, pictures)
  else drawRain(glass, pictures)
}

/** The page has another size. */
export function fitRain(): void {
  if (pane) fitPane()
}
