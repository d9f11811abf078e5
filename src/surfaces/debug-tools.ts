/*
 * Puts tools on `window.PETDBG` that change the running game by hand: its time, pets, purse, sky
 * and world. They work directly on the shared state `S`, mostly through the game's own rules, and
 * many then redraw the home screen. Those that reach for the active pet need one to exist. World
 * tools are there in every build, the rest only with `DEBUG`.
 */
import { homeMusic } from '../audio/home-music'
import { offlineSim } from '../care/rules/catch-up'
import { inWorkWin } from '../care/rules/daytime'
import { activeEgg, eggInventoryEnsure, hatchInventoryEgg, selectInventoryEgg } from '../care/rules/eggs'
import { grim, startGrim } from '../care/rules/farewell'
import { makeSick } from '../care/rules/needs'
import { addCoins, addStars } from '../care/rules/purse'
import { simTick } from '../care/rules/simulation'
import { DEBUG } from '../core/dom'
import { HOUR, MIN, now } from '../core/time'
import { eggTime } from '../economy/egg-types'
import { kstats } from '../games/combat/kernel'
import { homeRefresh } from '../shell/home-refresh'
import type { Emotion } from '../shell/moment'
import { show } from '../shell/screens'
import { setTransient } from '../shell/speech-bubble'
import { topbar } from '../shell/top-bar'
import { cancel, defs, start } from '../sky/idle/scenes'
import { applySky } from '../sky/sky'
import { SUN } from '../sky/sun'
import { md } from '../state/difficulty'
import { activePet, S } from '../state/game-state'
import { profileStore } from '../state/profiles'
import { markDirty, save } from '../state/save'
import { GORDER } from '../world/model/catalogue'
import { beginWorld, wstate } from '../world/model/world-state'
import { worldTools } from '../world/world-api'

/** Moves the whole game back in time, so that it catches up with the minutes in between. */
function warp(minutes: number): string {
  // All moments move by the same distance, so the gaps between them stay as they were. After
  // `warp(60)` a pet born two hours ago was born three hours ago.
  const back = minutes * MIN
  for (const pet of S.pets) {
    pet.born -= back
    // Zero or nothing means not sick. Subtracting from 0 would give a negative number, which
    // counts as true and would make a healthy pet look sick since then.
    if (pet.sickSince) pet.sickSince -= back
    if (pet.poopAt) pet.poopAt -= back
  }
  for (const egg of S.eggs) {
    egg.placedAt -= back
    // `at` is moved only while the incubation is running.
    if (egg.incubation.active) egg.incubation.at -= back
  }
  for (const plot of S.plots ?? []) {
    if (!plot) continue
    plot.at -= back
    if (plot.readyAt) plot.readyAt -= back
  }
  for (const plant of Object.values(S.gardens?.signature ?? {})) plant.at -= back
  // `lastSeen` goes back before `offlineSim`, which makes up for the gap, and is set to the
  // present before `simTick`, so that the tick starts from now.
  S.lastSeen -= back
  if (grim) grim.since -= back
  offlineSim()
  S.lastSeen = now()
  simTick()
  homeRefresh(true)
  topbar()
  return `warped ${minutes}min`
}

function hatchNow(): void {
  const egg = eggInventoryEnsure(S).eggs[0]
  if (!egg) return
  selectInventoryEgg(egg.id, false)
  // Selecting the egg first is what makes `activeEgg()` return one. The time is set a second past
  // what its type needs. It is hatched here only if there is no pet yet; otherwise it is merely
  // ready.
  activeEgg()!.incubation.elapsed = eggTime(egg.type) + 1000
  const pet = S.pets.length ? undefined : hatchInventoryEgg()
  if (pet) delete pet._offerActive
  homeRefresh(true)
  show('home')
}

function set(field: string, value: unknown): unknown {
  Object.assign(activePet()!, { [field]: value })
  homeRefresh(true)
  return value
}

/** Tools for trying things out, on a page opened with `debug=1`. */
const PETDBG = {
  S: () => S,
  save: () => save(),
  warp,
  coins(n: number) {
    addCoins(n)
    return S.coins
  },
  stars(n: number) {
    addStars(n)
    return S.stars
  },
  set,
  gold: () => set('gold', true),
  battleLevel(klv: number) {
    const pet = activePet()!
    pet.klv = klv
    markDirty()
    return kstats(pet.species, klv, pet.tal)
  },
  sick: () => makeSick(activePet()!),
  grimNow() {
    const pet = activePet()!
    // With a `sickH` of 24 the sickness began 24 hours and one second ago, so the limit is just
    // over when the tick looks.
    Object.assign(pet, { sick: true, sickSince: now() - md().sickH * HOUR - 1000 })
    simTick()
  },
  grimState: () => grim,
  hatchNow,
  die() {
    startGrim(activePet()!, now() - 16 * MIN)
    simTick()
  },
  reset: () => profileStore.resetCurrent(),
  wipe: () => profileStore.resetCurrent(),
  emotion: (emotion: Emotion) => setTransient(emotion, 4000),
  tick: simTick,
  /** Another time of day; nothing brings the real one back. */
  time(hour?: number) {
    // `??` keeps 0, so `time(0)` means midnight; without an hour null is stored. The sun must be
    // updated before sky and home are drawn from it.
    SUN._fake = hour ?? null
    const { phase, k, sunrise, sunset } = SUN.upd(true)
    applySky(true)
    homeRefresh(true)
    if (S.sound.music) homeMusic()
    const short = (value: number) => Number(value.toFixed(2))
    return { h: hour, phase, k: short(k), sunrise: short(sunrise), sunset: short(sunset) }
  },
  /** The hours at work, in halves since midnight. */
  work(on: boolean, von = S.work.von, bis = S.work.bis) {
    // `work(true)` keeps the hours as they are. A `von` of 18 is nine o'clock.
    S.work = { on, von, bis }
    save()
  },
  inWork: () => inWorkWin(),
  scenes: () => Object.keys(defs),
  scene(id: string) {
    cancel()
    start(id)
    return id
  },
  sun() {
    const { phase, k, az, alt, moon, sunrise, sunset } = SUN.upd()
    return { phase, k, az, alt, moon, sunrise, sunset }
  },
  world(id: string) {
    S.bg = id
    // `beginWorld` comes first, because the loop writes into the `built` entry of this world.
    beginWorld(id)
    for (const building of GORDER) wstate()!.built[id][building] = 1
    homeRefresh(true)
  },
}

/**
 * Spreading `false` adds nothing, so without `DEBUG` only the world tools remain. Where both have
 * a tool of the same name, the one from `PETDBG` wins.
 */
export function install(): void {
  // Building and travelling can be tried out in every build
  Object.assign(window, { PETDBG: { ...worldTools, ...(DEBUG && PETDBG) } })
}
