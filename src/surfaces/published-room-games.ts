/*
 * Adapts the room games and the snake to the signatures that outside callers use: how they are
 * drawn, steered and measured. Much of it leans on the shared look objects of the two games, so
 * whatever changes a look shows in the next drawing. published-later.ts puts the three objects on
 * window, the first as part of ZibboRules007.
 */
import { wantsLessMotion } from '../core/motion'
import { banks, type Looks, poseSVG } from '../games/gait-sprites'
import * as garden from '../games/rooms/bomb-garden'
import { boardOf, drawBombGarden, THEMES } from '../games/rooms/bomb-garden-drawing'
import type { BombState } from '../games/rooms/bomb-garden-rules'
import { HeldDirections } from '../games/rooms/held-directions'
import type { RoomAction } from '../games/rooms/kernel'
import { drawEgg } from '../games/rooms/pong-drawing'
import { preparePlayers } from '../games/rooms/room-games'
import type { GameRun, PointerKind } from '../games/run'
import * as snake from '../games/solo/snake'
import { drawSnake, pathOf, pointsOf } from '../games/solo/snake-drawing'
import { snakeHead } from '../games/solo/snake-head'
import type { SnakeState } from '../games/solo/snake-rules'

// How the room games look and are steered, by the names that others know.

type Ctx = CanvasRenderingContext2D

/**
 * Moves the origin to the middle of the egg, so that it sways about itself; save and restore keep
 * this from whatever is drawn next.
 */
function egg(ctx: Ctx, x: number, y: number, r: number, motif = 0, time = 0): void {
  ctx.save()
  ctx.translate(x, y)
  // Sways by at most 0.15 radians, about 9 degrees, to either side, and is back where it began
  // each time time has grown by pi. Without motion the egg stands upright.
  if (!wantsLessMotion()) ctx.rotate(0.15 * Math.sin(2 * time))
  drawEgg(ctx, motif, r)
  ctx.restore()
}

export const render007 = {
  poseSVG,
  cache: banks,
  // The snake has only its own head to prepare and gives back undefined; for other games the
  // result of preparePlayers is passed on.
  setupImages: (run: GameRun) => (run.id === 'pfotenschlange' ? void snake.ownHead() : preparePlayers(run)),
  // Draws nothing, without an error, as long as the run has no impl or that has no draw.
  draw: (run: GameRun, ctx: Ctx, canvas: HTMLCanvasElement) => run.impl?.draw?.(run, ctx, canvas),
  egg,
}

export const PetBombPresentation044 = {
  controls: (_run: GameRun, root: HTMLElement, send: (action: RoomAction) => boolean) =>
    garden.showControls(root, send),
  // Draws view in place of the run's own data if one is given. The spread makes a new object, so
  // the run itself keeps its data.
  draw: (run: GameRun<BombState>, ctx: Ctx, canvas: HTMLCanvasElement, _pet?: unknown, view = run.data) =>
    drawBombGarden({ ...run, data: view }, garden.look, ctx, canvas),
  /** In pixels of the page, while the game itself counts those of the canvas. */
  layout(width: number, height: number) {
    // At most 2, and 1 if the ratio is missing. With a ratio of 3 a width of 300 is measured as
    // 600, and the results are halved again.
    const u = Math.min(devicePixelRatio || 1, 2)
    const { x, y, cell } = boardOf(width * u, height * u)
    return { x: x / u, y: y / u, cell: cell / u }
  },
  HeldDirections,
  themes: THEMES,
}

export const PetSnakePresentation = {
  gesture: (kind: PointerKind, x: number, y: number, run: GameRun<SnakeState>) => snake.wipe(kind, x, y, run),
  controls: (run: GameRun<SnakeState>, root: HTMLElement) => snake.showControls(run, root),
  draw: (run: GameRun<SnakeState>, ctx: Ctx, canvas: HTMLCanvasElement) =>
    drawSnake(run, snake.look, ctx, canvas),
  points: ({ data }: GameRun<SnakeState>) => pointsOf(data, snake.look),
  path: ({ data }: GameRun<SnakeState>) => pathOf(pointsOf(data, snake.look), data.body),
  prepareHead(_run: GameRun, pet: Looks | null) {
    // The look is shared: draw, points and path use this head from now on. Without a pet it is
    // emptied, so the head of an earlier one does not remain.
    snake.look.head = pet ? snakeHead(pet) : {}
  },
}
