import { wantsLessMotion } from '../core/motion'
import { mulberry32 } from '../core/seeded'

/** What flies off when something is hit. Places are shares of the canvas, ways are shares of its shorter side. */
interface Spark {
  x: number
  y: number
  dx: number
  dy: number
  vx: number
  vy: number
  /** How fast it falls. */
  g: number
  size: number
  colour: string
  /** Seconds it has, and had. */
  left: number
  life: number
  text?: string
}

/** Not the game's own dice: how a hit looks must not change what comes next in the round. */
const random = mulberry32(7)
const between = (a: number, b: number) => a + random() * (b - a)

/** Little lights, drops and words over a game on the canvas. */
export class Sparks {
  list: Spark[] = []

  /** `count` bits fly off in all directions, mostly up, and fall by `g`; below 0 they rise like bubbles. */
  burst(x: number, y: number, colours: readonly string[], count = 10, speed = 0.5, g = 1.4): void {
    if (wantsLessMotion()) return
    for (let i = 0; i < count; i++) {
      const angle = between(0, 2 * Math.PI)
      const v = speed * between(0.35, 1)
      const life = between(0.35, 0.7)
      this.list.push({
        x,
        y,
        dx: 0,
        dy: 0,
        g,
        life,
        left: life,
        vx: Math.cos(angle) * v,
        vy: Math.sin(angle) * v - speed * 0.5,
        size: between(0.006, 0.014),
        colour: colours[i % colours.length],
      })
    }
  }

  /** A word that rises, such as the points of a catch. */
  say(x: number, y: number, text: string, colour: string, size = 0.06): void {
    const life = 0.75
    this.list.push({ x, y, dx: 0, dy: 0, vx: 0, vy: -0.3, g: 0.25, size, colour, text, life, left: life })
  }

  tick(dt: number): void {
    for (const spark of this.list) {
      spark.left -= dt
      spark.vy += spark.g * dt
      spark.dx += spark.vx * dt
      spark.dy += spark.vy * dt
    }
    if (this.list.some(({ left }) => left <= 0)) this.list = this.list.filter(({ left }) => left > 0)
  }

  draw(ctx: CanvasRenderingContext2D, W: number, H: number): void {
    if (!this.list.length) return
    const unit = Math.min(W, H)
    ctx.save()
    for (const { x, y, dx, dy, size, colour, text, left, life } of this.list) {
      const [px, py] = [x * W + dx * unit, y * H + dy * unit]
      ctx.globalAlpha = Math.min(1, (left / life) * 2)
      ctx.fillStyle = colour
      if (text) {
        // It jumps out, then settles
        const grown = Math.min(1, (life - left) * 9)
        const high = size * unit * (grown + 0.35 * Math.sin(grown * Math.PI))
        ctx.font = `bold ${4 * Math.ceil(high / 4)}px Comfortaa, sans-serif`
        ctx.textAlign = 'center'
        ctx.lineJoin = 'round'
        ctx.lineWidth = size * unit * 0.22
        ctx.strokeStyle = '#2a2637'
        ctx.strokeText(text, px, py)
        ctx.fillText(text, px, py)
      } else {
        ctx.beginPath()
        ctx.arc(px, py, size * unit * (0.4 + 0.6 * (left / life)), 0, 2 * Math.PI)
        ctx.fill()
      }
    }
    ctx.restore()
  }
}
