import { sfx } from '../../audio/graph'
import { $ } from '../../core/dom'
import { draw as dice } from '../../core/random'
import { addTexts } from '../../core/texts'
import { vib } from '../../shell/vibration'
import { gameCanvas } from '../canvas'
import { setScore } from '../result'
import { GAMEIMPL, type GameEngine, type GameRun, type PointerKind } from '../run'
import { mayMove, type Side } from '../sides'
import { answered, drawTandem, newLook, prepareTandem, swingTandem } from './cloud-tandem-drawing'
import { newTandem, stepTandem, type TandemState, tandemDuck, tandemJump } from './cloud-tandem-rules'
import { endTogether, movedSide } from './pack'

type Run = GameRun<TandemState>

const distance = ({ data }: Run) => `${Math.round(data.p.dist)} m`

function init(run: Run): void {
  run.data = newTandem(Math.trunc(dice() * 1e9) >>> 0)
  newLook()
  setScore(0, distance(run))
}

/** The pilot above lets the runner jump, the one below lets it duck. */
function steer(run: Run, side: Side): void {
  if (side === 0) {
    if (!tandemJump(run.data)) return
    sfx('jump')
    vib(8)
  } else {
    if (!tandemDuck(run.data)) return
    sfx('pop')
  }
  answered(side)
}

function pointer(kind: PointerKind, _x: number, y: number, run: Run): void {
  if (kind !== 'down') return
  const side = movedSide(run, y < (gameCanvas()?.clientHeight ?? 0) / 2 ? 0 : 1)
  if (side !== null) steer(run, side)
}

const KEYS: Readonly<Record<string, Side>> = {
  ...{ ArrowUp: 0, KeyW: 0, Space: 0 },
  ...{ ArrowDown: 1, KeyS: 1 },
}

function key(code: string, down: boolean, run: Run): boolean {
  const side = KEYS[code]
  if (side === undefined) return false
  if (down && mayMove(run, side)) steer(run, side)
  return true
}

function tick(run: Run, dt: number): void {
  const news = stepTandem(run.data, dt)
  swingTandem(run.data, dt)
  if (news === 'go') sfx('fanfare')
  if (news === 'crash') {
    sfx('bad')
    vib(50)
  }
  const extra = $('#g-extra')
  const shown = distance(run)
  if (extra && extra.textContent !== shown) extra.textContent = shown
  if (news === 'over') engine.finish(run)
}

const engine = {
  art: ['game-prop-cushion'],
  taps: true,
  prepare: prepareTandem,
  ...{ init, pointer, key, tick },
  finish: (run: Run) => endTogether(run, Math.round(run.data.p.dist)),
  epilogue: ({ data }: Run, dt: number) => swingTandem(data, dt),
  draw: drawTandem,
} satisfies GameEngine<TandemState> & Record<string, unknown>

export function install(): void {
  GAMEIMPL.cloudtandem = engine
  addTexts({
    de: {
      ct_host_jump: 'Host: Springen',
      ct_guest_duck: 'Gast: Ducken',
      ct_tap_live: 'Host: Springen · Gast: Ducken',
    },
    en: {
      ct_host_jump: 'Host: jump',
      ct_guest_duck: 'Guest: duck',
      ct_tap_live: 'Host: jump · Guest: duck',
    },
  })
}
