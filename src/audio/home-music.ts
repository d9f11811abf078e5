import { homeDrawn } from '../shell/home-refresh'
import { scr } from '../shell/ui'
import { S } from '../state/game-state'
import { entered } from '../state/playing'
import { curA } from '../world/model/world-state'
import { startAmbience } from './ambience'
import { play } from './music'
import { environment, gameRuns, inTheDepths, isFarewell, openRun, worldOnScreen } from './surroundings'

/** The place whose music was asked for last. */
let scene = ''

const sceneNow = () => `${worldOnScreen()}:${curA()}`

/**
 * The music and the air of the world on the screen, by day or by night; false while a game or the depths are open, at
 * a farewell, and behind the title, which has a tune of its own.
 */
export function homeMusic(): boolean {
  if (!entered || isFarewell() || gameRuns() || inTheDepths()) return false
  const world = worldOnScreen()
  scene = sceneNow()
  play(`world004_${world}${environment(world).phase === 'night' ? '_night' : ''}`)
  startAmbience(world)
  return true
}

/** Another place has other music. */
function followScene(): void {
  const isHome = S?.onboarded && scr === 'home' && !openRun() && !inTheDepths()
  if (isHome && sceneNow() !== scene) homeMusic()
}

let isComing = false

/** First the picture, then its sounds. */
function followSoon(): void {
  if (isComing || sceneNow() === scene) return
  isComing = true
  requestAnimationFrame(() =>
    setTimeout(() => {
      isComing = false
      followScene()
    }),
  )
}

export function install(): void {
  homeDrawn.on(followSoon)
}
