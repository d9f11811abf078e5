import { BEAT } from './motion'

/**
 * What goes its way undisturbed is drawn ahead of time: the browser then plays this film by itself, sixty pictures a
 * second, while the page does nothing.
 */

type Part = SVGElement | HTMLElement

/**
 * Milliseconds from one picture to the next. From a `lively` one the browser moves everything evenly to the next; after
 * the others all stands still, so that no more pictures are shown than these.
 */
const STEPS = { lively: BEAT / 3, small: BEAT / 3, calm: BEAT / 2 } as const

export type Pace = keyof typeof STEPS

/** In milliseconds. */
const LENGTH = 3000
/** So long before its end the next film begins. */
const OVERLAP = 150

/** What one picture owes to the one before it. */
const memories: object[] = []

/** Keeps what only pictures change: during a film it is always as the picture shown now has left it. */
export function filmed<T extends object>(memory: T): T {
  memories.push(memory)
  return memory
}

interface Film {
  /** What the film is about; another script asks for another film. */
  script: string
  /** When each picture is shown, and all memories after it. */
  times: number[]
  states: object[][]
  poses: Map<Part, string[]>
  /** How it goes from each picture to the next. */
  easing: ('linear' | 'steps(1)')[]
  playing: Animation[]
}

let film: Film | null = null
/** The film that is being made. */
let shooting: Film | null = null

/** What was written last. */
const written = new WeakMap<Part, string>()

function write(part: Part, transform: string): void {
  if (written.get(part) === transform) return
  written.set(part, transform)
  if (part instanceof HTMLElement) part.style.transform = transform
  else if (transform) part.setAttribute('transform', transform)
  else part.removeAttribute('transform')
}

/** Gives a part of a drawing its place in this picture; a film that shows it elsewhere is over. */
export function setTransform(part: Part, transform: string): void {
  if (!shooting) {
    if (film?.poses.has(part)) endFilm()
    write(part, transform)
    return
  }
  const { poses, states } = shooting
  if (!poses.has(part)) poses.set(part, [])
  poses.get(part)![states.length] = transform
}

/** Nothing lies between the last picture and this one. */
export function cutFilm(): void {
  if (shooting?.easing.length) shooting.easing[shooting.easing.length - 1] = 'steps(1)'
}

/** The transform of a drawn part as style sheets write it. */
const inStyle = (transform: string) =>
  transform.replace(/(\w+)\(([^)]+)\)/g, (_, kind, values) => {
    const [a, x, y] = values.split(/[ ,]+/).map(Number)
    if (kind === 'translate') return `translate(${a}px, ${x ?? 0}px)`
    if (kind === 'scale') return `scale(${a}, ${x ?? a})`
    return x === undefined
      ? `rotate(${a}deg)`
      : `translate(${x}px, ${y}px) rotate(${a}deg) translate(${-x}px, ${-y}px)`
  }) || 'none'

function pictureAt({ times }: Film, time: number): number {
  const next = times.findIndex(at => at > time)
  return next < 0 ? times.length - 1 : Math.max(0, next - 1)
}

function recall(state: object[]): void {
  for (const [i, memory] of memories.entries()) Object.assign(memory, state[i])
}

export const filmPlays = () => film !== null
export const filmIsMade = () => shooting !== null

/** Whether the running film shows what it should, now and for a while. */
export function filmGoesOn(script: string, time: number): boolean {
  if (!film) return false
  recall(film.states[pictureAt(film, time)])
  return script === film.script && time < film.times.at(-1)! - OVERLAP
}

/**
 * Draws a film from now on and plays it. `draw` gets the milliseconds from now to each picture and answers how lively
 * everything is then. All films change in the same moments: the browser shows the page once for all of them.
 */
export function shootFilm(script: string, now: number, draw: (ahead: number) => Pace): void {
  const made: Film = { script, times: [], states: [], poses: new Map(), easing: [], playing: [] }
  const { times, states, easing } = made
  shooting = made
  try {
    for (let at = now - (now % (BEAT / 2)); at < now + LENGTH; ) {
      const pace = draw(at - now)
      times.push(at)
      states.push(memories.map(memory => ({ ...memory })))
      easing.push(pace === 'lively' ? 'linear' : 'steps(1)')
      at += STEPS[pace] - (at % STEPS[pace])
    }
  } finally {
    shooting = null
  }
  recall(states[0])
  const before = film
  film = made
  const [from, duration] = [times[0], times.at(-1)! - times[0]]
  const offset = times.map(at => (at - from) / duration)
  for (const [part, poses] of made.poses) {
    if (poses.every(one => one === poses[0])) {
      write(part, poses[0])
      continue
    }
    const transform = part instanceof HTMLElement ? poses : poses.map(inStyle)
    const playing = part.animate({ transform, easing, offset }, { duration, fill: 'forwards' })
    playing.startTime = from
    made.playing.push(playing)
  }
  for (const old of before?.playing ?? []) old.cancel()
}

/** Stops the film at the picture shown now; what comes next is drawn picture by picture. */
export function endFilm(time = performance.now()): void {
  if (!film || shooting) return
  const { poses, playing } = film
  const at = pictureAt(film, time)
  recall(film.states[at])
  film = null
  for (const [part, list] of poses) write(part, list[at])
  for (const one of playing) one.cancel()
}
