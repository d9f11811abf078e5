/*
 * Moves a climb on by fixed steps, free of drawing, sound and page. `newClimb` makes one object
 * that is then changed in place: the caller writes `input`, calls `jump` and `step`, and learns
 * what happened through `tell`, `score` and `won`. A step moves the platforms first, then the
 * player, then settles enemies, landing, lights and traps, and at last derives tempo, camera and
 * zone from the greatest height. Heights grow upwards, so a falling player has a negative `vy`.
 */
import { clamp } from '../../core/numbers'
import {
  type Course,
  type CourseParams,
  type Enemy,
  generate,
  newCourse,
  type Platform,
} from './climb-course'

export const FIXED = 1 / 60
export const GRAVITY = 900
/**
 * Carries 540² / (2 × 900) = 162 high in 0.6 seconds, more than twice the widest gap of 70.
 */
export const JUMP_V = 540
const SPRING_V = 540
const TOUCH_FORCE = 190
/**
 * Tilt steers by fractions, touch fully or not at all. Against `DRAG` a full tilt settles near 111
 * a second and a touch near 33, both below `FASTEST`.
 */
const TILT_FORCE = 641.25
export const MAX_HEARTS = 3

/** So many landings make a climb a success. */
export const ENOUGH = 8

const DRAG = 5.8
const FASTEST = 205
const COYOTE = 0.1
const PROTECTED = 1.1
const CONVEYOR = 46
const CRUMBLES_AFTER = 0.22
const ZONE = 520

interface Climber {
  x: number
  /** The height of its feet. */
  y: number
  w: number
  h: number
  vx: number
  vy: number
  dir: number
  grounded: boolean
  groundedId: number | null
  /** Seconds in which it may still jump after losing the ground. */
  coyote: number
  hearts: number
  /** Seconds in which nothing hurts. */
  invuln: number
}

export interface Shot {
  x: number
  y: number
  vx: number
  vy: number
  t: number
}

/** What a step has to say to who plays it: sounds, vibration and pictures. */
export type Moment = 'jump' | 'spring' | 'land' | 'hurt' | 'light' | 'stomp'

export interface Climb extends Course {
  time: number
  input: { touch: number; tilt: number }
  player: Climber
  shots: Shot[]
  maxY: number
  /** The height shown at 38 % of the picture from its top. */
  camera: number
  highestLandingY: number
  /** Landings higher than any before. */
  landings: number
  combo: number
  pick: number
  zone: number
  tempo: number
  failed: boolean
  /** Whether the end is a success; open until then. */
  won: boolean | null
  score: number
  tell(moment: Moment): void
}

/**
 * Grows evenly with height: 1.25 at 1800, and 1.5 from 3600 on. Below the start it stays 1.
 */
export const tempoFor = (height: number) => 1 + Math.min(0.5, (Math.max(0, height) / 3600) * 0.5)
const cameraFor = (height: number, tempo: number) => height + 110 + 18 * (tempo - 1)

export function newClimb(W: number, params: CourseParams, rng: () => number, tell: Climb['tell']): Climb {
  const climb: Climb = {
    ...newCourse(W, params, rng),
    time: 0,
    input: { touch: 0, tilt: 0 },
    shots: [],
    tell,
    maxY: 0,
    camera: cameraFor(0, 1),
    highestLandingY: 0,
    landings: 0,
    combo: 0,
    pick: 0,
    zone: 0,
    tempo: 1,
    failed: false,
    won: null,
    score: 0,
    player: {
      x: W / 2 - 14,
      y: 0,
      w: 28,
      h: 34,
      vx: 0,
      vy: 0,
      dir: 0,
      grounded: true,
      groundedId: 0,
      coyote: COYOTE,
      hearts: MAX_HEARTS,
      invuln: 0,
    },
  }
  // Reaches more than 680 above the first camera height of 110, so the first steps need not build
  // on.
  generate(climb, 850)
  return climb
}

/**
 * Half of the 28 by 34 body; change these with `w` and `h` in `newClimb`.
 */
const middleOf = ({ x, y }: Climber) => [x + 14, y + 17] as const
/**
 * A height of 257 and three lights give 25 + 6 = 31.
 */
const heightPoints = ({ maxY, pick }: Climb) => Math.floor(maxY / 10) + 2 * pick

/**
 * Keeps `grounded` and `groundedId` in step. Whoever passes no `coyote` forbids a late jump, which
 * is right after jumps, springs, hits and stomps.
 */
function leaveGround(player: Climber, coyote = 0): void {
  Object.assign(player, { grounded: false, groundedId: null, coyote })
}

/** Only from the ground, or a moment after it was lost. */
export function jump({ player, tell }: Climb): boolean {
  if (!player.grounded && player.coyote <= 0) return false
  leaveGround(player)
  player.vy = JUMP_V
  tell('jump')
  return true
}

/** A hit costs a heart and knocks the pet up and away. */
export function damage(climb: Climb, knock: number): boolean {
  const { player } = climb
  // True is answered just when a heart was taken. Stopping after the end also keeps `hearts` from
  // falling below 0.
  if (player.invuln > 0 || climb.failed) return false
  player.hearts--
  player.invuln = PROTECTED
  leaveGround(player)
  // A faster rise is kept; a fall is turned into a small hop.
  player.vy = Math.max(player.vy, 170)
  player.vx = knock * 110
  climb.combo = 0
  climb.tell('hurt')
  if (player.hearts <= 0) Object.assign(climb, { failed: true, won: false })
  return true
}

function platformSolid(platform: Platform, time: number): boolean {
  if (platform.broken) return false
  if (platform.type !== 'phase') return true
  // One round takes about 3.7 seconds, of which the platform carries for about 2.1. The warning
  // covers the waves from -0.2 to 0.15, on the way down as well as on the way up.
  const wave = Math.sin(1.7 * time + platform.phase)
  platform.warning = wave > -0.2 && wave < 0.15
  return wave >= -0.2
}

function updatePlatforms(climb: Climb): void {
  climb.time += FIXED
  const { time, tempo, W } = climb
  for (const platform of climb.platforms) {
    // Has to be noted before `x` changes: `moveSideways` carries the player by the difference.
    platform.prevX = platform.x
    if (platform.type === 'moving') {
      const swing = Math.sin(time * platform.speed! * tempo + platform.phase) * platform.amp
      platform.x = clamp(platform.baseX + swing, 8, W - platform.w - 8)
    }
    // Checked before `platformSolid`, so a platform stops carrying in the very step in which it
    // breaks.
    if (platform.breakAt !== undefined && time >= platform.breakAt) platform.broken = true
    platform.active = platformSolid(platform, time)
  }
}

const supported = ({ x, w }: Climber, platform: Platform) => x + w > platform.x && x < platform.x + platform.w

function moveSideways(climb: Climb): void {
  const { player, input, W, tempo, platforms } = climb
  // A held direction beats the tilt; if left and right cancel to 0, the tilt steers.
  const wish = input.touch || input.tilt
  player.dir = clamp(wish, -1, 1)
  player.vx += (player.dir * (input.touch ? TOUCH_FORCE : TILT_FORCE) - DRAG * player.vx) * FIXED
  player.vx = clamp(player.vx, -FASTEST, FASTEST)
  const ground = player.grounded ? platforms.find(({ id }) => id === player.groundedId) : undefined
  // Covers ground that broke, faded or was forgotten. The player keeps 0.1 seconds to jump all the
  // same.
  if (player.grounded && !ground?.active) leaveGround(player, COYOTE)
  else if (ground) {
    player.x += ground.x - ground.prevX
    if (ground.type === 'conveyor') player.x += ground.dir! * CONVEYOR * tempo * FIXED
    Object.assign(player, { y: ground.y, vy: 0 })
  }
  player.x = clamp(player.x + player.vx * FIXED, 0, W - player.w)
  // Asked after the sideways move, so walking over an edge counts at once.
  if (player.grounded && ground && !supported(player, ground)) leaveGround(player, COYOTE)
}

/** Where each kind of enemy is next. */
const ENEMY_MOVES: Record<Enemy['kind'], (enemy: Enemy, ground: Platform, climb: Climb) => void> = {
  patrol(enemy, { x, y, w }, { tempo }) {
    enemy.x += enemy.dir * 42 * tempo * FIXED
    // Sets the direction instead of flipping it, so an enemy still outside on the next step does
    // not turn back and forth.
    if (enemy.x < x + 10) enemy.dir = 1
    if (enemy.x > x + w - 10) enemy.dir = -1
    enemy.y = y + 18
  },
  blocker(enemy, { x, y, w }) {
    Object.assign(enemy, { x: x + w / 2, y: y + 18 })
  },
  thrower(enemy, { x, y, w }, { player, shots, tempo }) {
    Object.assign(enemy, { x: x + w / 2, y: y + 18 })
    enemy.cooldown -= tempo * FIXED
    // The cooldown stays used up while the player is too far above or below, so the throw follows
    // as soon as they come within 260.
    if (enemy.cooldown > 0 || Math.abs(player.y - enemy.y) > 260) return
    enemy.cooldown = 2.4
    const [px, py] = middleOf(player)
    const [dx, dy] = [px - enemy.x, py - enemy.y]
    // The 1 avoids dividing by zero if both are at the same point. With 30 across and 40 down the
    // distance is 50, and the shot flies at 57 and -76, together 95.
    const far = Math.hypot(dx, dy) || 1
    shots.push({ x: enemy.x, y: enemy.y, vx: (95 * dx) / far, vy: (95 * dy) / far, t: 4 })
  },
  flyer(enemy, { baseX, y, w }, { W }) {
    // Circles around where the platform rests, not around where it swings.
    enemy.x = clamp(baseX + w / 2 + 55 * Math.sin(1.4 * enemy.t), 12, W - 12)
    enemy.y = y + 60 + 18 * Math.sin(2.1 * enemy.t)
  },
}

const away = (from: number, x: number) => (x < from ? -1 : 1)

/** Whoever falls onto a head wins, whoever runs into one loses. Answers whether the enemy is still there. */
function meet(climb: Climb, enemy: Enemy, before: number): boolean {
  const { player } = climb
  const [px, py] = middleOf(player)
  const top = enemy.y + (enemy.kind === 'flyer' ? 13 : 22)
  // The feet must have passed the head within this step, from `before` down to `player.y`; the old
  // height alone or the new one would not tell a fall from a run into the side.
  const onHead = player.vy < 0 && before >= top && player.y <= top && Math.abs(px - enemy.x) <= 24
  if (!climb.failed && onHead) {
    leaveGround(player)
    // The short protection keeps the next contact from hurting during the bounce.
    Object.assign(player, { y: top, vy: 360, invuln: Math.max(player.invuln, 0.18) })
    climb.tell('stomp')
    return false
  }
  if (Math.abs(px - enemy.x) <= 18 && Math.abs(py - enemy.y) <= 22) damage(climb, away(enemy.x, px))
  return true
}

function updateEnemies(climb: Climb, before: number): void {
  const { tempo, W, player } = climb
  climb.enemies = climb.enemies.filter(enemy => {
    const ground = climb.platforms.find(({ id }) => id === enemy.platformId)
    // An enemy goes with its platform once `forget` has dropped that.
    if (!ground) return false
    enemy.t += tempo * FIXED
    ENEMY_MOVES[enemy.kind](enemy, ground, climb)
    return meet(climb, enemy, before)
  })
  // Read only after the enemies, because a stomp moves the player up to the head.
  const [px, py] = middleOf(player)
  climb.shots = climb.shots.filter(shot => {
    shot.t -= FIXED
    shot.x += shot.vx * tempo * FIXED
    shot.y += shot.vy * tempo * FIXED
    if (Math.abs(px - shot.x) <= 14 && Math.abs(py - shot.y) <= 18) {
      // The shot is used up even if the player is protected and loses nothing.
      damage(climb, Math.sign(shot.vx) || 1)
      return false
    }
    return shot.t > 0 && shot.x > -20 && shot.x < W + 20 && shot.y > climb.camera - 650
  })
}

function land(climb: Climb, before: number): void {
  const { player, platforms, time } = climb
  if (player.grounded || player.vy > 0) return
  // Looks at the tops passed in this step, with a little room. Falling from 102 to 96 accepts tops
  // from 93 to 103; of several the highest wins.
  const ground = platforms
    .filter(({ active, y }) => active && y >= player.y - 3 && y <= before + 1)
    .filter(({ x, w }) => player.x + player.w >= x && player.x <= x + w)
    .reduce<Platform | null>((best, one) => (best && best.y >= one.y ? best : one), null)
  if (!ground) return
  Object.assign(player, { y: ground.y, vy: 0, grounded: true, groundedId: ground.id, coyote: COYOTE })
  climb.tell('land')
  // Landing again on the same height, or lower, counts neither as a landing nor for the combo.
  const record = ground.y > climb.highestLandingY + 0.01
  if (record) {
    climb.highestLandingY = ground.y
    climb.landings++
    climb.combo++
  }
  if (ground.type === 'spring') {
    leaveGround(player)
    player.vy = SPRING_V
    climb.tell('spring')
  }
  // Further landings do not put off the break, since the first time stays.
  if (ground.type === 'crumble') ground.breakAt ??= time + CRUMBLES_AFTER
  if (ground.type === 'trap') {
    // On a platform 100 wide with spikes on the left, a middle at 30 gives 0.3 and hurts. The
    // knock then goes to the right, away from the spikes.
    const share = (middleOf(player)[0] - ground.x) / ground.w
    const spiked = ground.trapSide! < 0 ? share <= 0.38 : share >= 0.62
    if (spiked) damage(climb, -ground.trapSide!)
  }
  // Comes after the spikes, so a landing that hurts is scored with the combo already back at 0.
  if (record) climb.score = Math.max(climb.score, heightPoints(climb) + climb.combo)
}

function takeLights(climb: Climb): void {
  const [px, py] = middleOf(climb.player)
  for (const light of climb.pickups) {
    if (light.taken || Math.abs(light.x - px) > 23 || Math.abs(light.y - py) > 31) continue
    light.taken = true
    climb.pick++
    climb.tell('light')
  }
}

function updateTraps(climb: Climb): void {
  const { player, tempo, camera } = climb
  for (const trap of climb.traps) {
    const [px, py] = middleOf(player)
    trap.t += tempo * FIXED
    if (trap.kind === 'gust') {
      if (Math.abs(px - trap.x) > 26 || Math.abs(py - trap.y) > 42) continue
      const wave = Math.sin(3 * trap.t)
      player.vx += wave > 0 ? 6 : -6
      // The wind pushes throughout but hurts just near the peaks of its wave.
      if (Math.abs(wave) > 0.94) damage(climb, away(trap.x, px))
    } else {
      trap.y -= trap.vy * tempo * FIXED
      // Fallen 540 below the camera, the block starts again 220 above its first height.
      if (trap.y < camera - 540) trap.y = trap.baseY + 220
      if (Math.abs(px - trap.x) <= 15 && Math.abs(py - trap.y) <= 20) damage(climb, away(trap.x, px))
    }
  }
}

/** Keeps the lists short: what lies far below is gone. */
function forget(climb: Climb): void {
  const { camera } = climb
  // 850 lies well below the 540 at which a fall ends the climb, so no ground vanishes that the pet
  // could still land on.
  const near = ({ y }: { y: number }) => y > camera - 850
  climb.platforms = climb.platforms.filter(platform => platform.id === 0 || near(platform))
  climb.pickups = climb.pickups.filter(light => !light.taken && near(light))
  climb.enemies = climb.enemies.filter(near)
  // A block is judged by where it started, because its own height keeps falling and starting over.
  climb.traps = climb.traps.filter(trap => (trap.kind === 'gust' ? near(trap) : trap.baseY > camera - 1000))
}

/** One sixtieth of a second. */
export function step(climb: Climb): void {
  const { player } = climb
  updatePlatforms(climb)
  player.invuln = Math.max(0, player.invuln - FIXED)
  player.coyote = Math.max(0, player.coyote - FIXED)
  moveSideways(climb)
  // Taken after `moveSideways` has set the feet on moving ground and before gravity; `meet` and
  // `land` both measure the fall from it.
  const before = player.y
  if (!player.grounded) {
    player.vy -= GRAVITY * FIXED
    player.y += player.vy * FIXED
  }
  updateEnemies(climb, before)
  land(climb, before)
  takeLights(climb)
  updateTraps(climb)
  climb.maxY = Math.max(climb.maxY, player.y)
  climb.tempo = tempoFor(climb.maxY)
  // Never sinks, which is what lets a falling player drop out of the picture.
  climb.camera = Math.max(climb.camera, cameraFor(climb.maxY, climb.tempo))
  climb.zone = Math.min(4, Math.floor(climb.maxY / ZONE))
  // Keeps the course built ahead: once less than 680 lies above the camera, it grows to at least
  // 760.
  if (climb.platforms[climb.platforms.length - 1].y < climb.camera + 680) generate(climb, climb.camera + 760)
  forget(climb)
  // An end by lost hearts stays as it is; a fall counts as a success from eight landings on.
  if (player.y < climb.camera - 540 && !climb.failed) {
    climb.score = Math.max(climb.score, heightPoints(climb))
    Object.assign(climb, { failed: true, won: climb.landings >= ENOUGH })
  }
}
