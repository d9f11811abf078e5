/*
 * Gathers drawing, control and layout functions of the room games and the snake into one object,
 * `published`. Its wrappers mostly pass calls on, adding the `look` objects that the garden and
 * snake modules hold, so callers hand over only the run and the canvas.
 */
import { wantsLessMotion } from '../../core/motion'
import { banks, type Looks, poseSVG } from '../gait-sprites'
import type { GameRun, PointerKind } from '../run'
import * as snake from '../solo/snake'
import { drawSnake, pathOf, pointsOf } from '../solo/snake-drawing'
import { snakeHead } from '../solo/snake-head'
import type { SnakeState } from '../solo/snake-rules'
import * as garden from './bomb-garden'
import { boardOf, drawBombGarden, THEMES } from './bomb-garden-drawing'
import type { BombState } from './bomb-garden-rules'
import { HeldDirections } from './held-directions'
import type { RoomAction } from './kernel'
import { drawEgg } from './pong-drawing'
import { preparePlayers } from './room-games'
import { ZibboRules007 } from './room-rules'

// How the room games look and are steered, by the names that others know.

type Ctx = CanvasRenderingContext2D

/**
 * Turns about its own centre by at most 0.15 radians either way, and stands upright at time 0.
 * Saving and restoring keeps the shift and turn from whatever is drawn next.
 */
function egg(ctx: Ctx, x: number, y: number, r: number, motif = 0, time = 0): void {
  ctx.save()
  ctx.translate(x, y)
  if (!wantsLessMotion()) ctx.rotate(0.15 * Math.sin(2 * time))
  drawEgg(ctx, motif, r)
  ctx.restore()
}

const render007 = {
  poseSVG,
  cache: banks,
  setupImages: (run: GameRun) => (run.id === 'pfotenschlange' ? void snake.ownHead() : preparePlayers(run)),
  draw: (run: GameRun, ctx: Ctx, canvas: HTMLCanvasElement) => run.impl?.draw?.(run, ctx, canvas),
  egg,
}

const PetBombPresentation044 = {
  controls: (_run: GameRun, root: HTMLElement, send: (action: RoomAction) => boolean) =>
    garden.showControls(root, send),
  // A caller may pass another state as `view`; it goes into a shallow copy, so `run.data` itself
  // stays in place.
  draw: (run: GameRun<BombState>, ctx: Ctx, canvas: HTMLCanvasElement, _pet?: unknown, view = run.data) =>
    drawBombGarden({ ...run, data: view }, garden.look, ctx, canvas),
  /** In pixels of the page, while the game itself counts those of the canvas. */
  layout(width: number, height: number) {
    // The board is worked out in canvas pixels and divided back. At a device ratio of 3 the cap
    // gives 2, so a width of 400 is laid out as 800 and each result halved.
    const u = Math.min(devicePixelRatio || 1, 2)
    const { x, y, cell } = boardOf(width * u, height * u)
    return { x: x / u, y: y / u, cell: cell / u }
  },
  HeldDirections,
  themes: THEMES,
}

const PetSnakePresentation = {
  gesture: (kind: PointerKind, x: number, y: number, run: GameRun<SnakeState>) => snake.wipe(kind, x, y, run),
  controls: (run: GameRun<SnakeState>, root: HTMLElement) => snake.showControls(run, root),
  draw: (run: GameRun<SnakeState>, ctx: Ctx, canvas: HTMLCanvasElement) =>
    drawSnake(run, snake.look, ctx, canvas),
  points: ({ data }: GameRun<SnakeState>) => pointsOf(data, snake.look),
  path: ({ data }: GameRun<SnakeState>) => pathOf(pointsOf(data, snake.look), data.body),
  prepareHead(_run: GameRun, pet: Looks | null) {
    // Without a pet, an empty object replaces the head set before.
    snake.look.head = pet ? snakeHead(pet) : {}
  },
}

/**
 * The spread makes a new object, so `render007` is not added to the imported rules.
 */
export const published = {
  PetBombPresentation044,
  PetSnakePresentation,
  ZibboRules007: { ...ZibboRules007, render007 },
}
