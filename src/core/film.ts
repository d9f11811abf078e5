import { BEAT } from './motion'

/**
 * What goes its way undisturbed is drawn ahead of time: the browser then plays this film by itself, sixty pictures a
 * second, while the page does nothing.
 */

type Part = SVGElement | HTMLElement

/**
 * Milliseconds from one picture to the next. In a `lively` film the browser moves everything evenly from one to the
 * other; in the others all stands still in between, so that no more pictures are shown than these.
 */
const STEPS = { lively: 25, small: BEAT / 3, calm: BEAT / 2 } as const

export type Pace = keyof typeof STEPS

/** How many make a film. */
const LENGTH = 60
/** So many milliseconds before its end the next film begins. */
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
  from: number
  step: number
  /** All memories after each picture. */
  states: object[][]
  poses: Map<Part, string[]>
  /** The pictures from which it jumps to the next. */
  cuts: number[]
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
  shooting?.cuts.push(shooting.states.length - 1)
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

const pictureAt = ({ from, step, states }: Film, time: number) =>
  Math.max(0, Math.min(states.length - 1, Math.floor((time - from) / step)))

function recall(state: object[]): void {
  for (const [i, memory] of memories.entries()) Object.assign(memory, state[i])
}

export const filmPlays = () => film !== null
export const filmIsMade = () => shooting !== null

/** Whether the running film shows what it should, now and for a while. */
export function filmGoesOn(script: string, time: number): boolean {
  if (!film) return false
  recall(film.states[pictureAt(film, time)])
  return script === film.script && time < film.from + film.step * film.states.length - OVERLAP
}

/** Draws a film from now on and plays it. `draw` gets the milliseconds from now to each picture. */
export function shootFilm(script: string, from: number, pace: Pace, draw: (ahead: number) => void): void {
  const step = STEPS[pace]
  const made: Film = { script, from, step, states: [], poses: new Map(), cuts: [], playing: [] }
  shooting = made
  try {
    while (made.states.length < LENGTH) {
      draw(made.states.length * step)
      made.states.push(memories.map(memory => ({ ...memory })))
    }
  } finally {
    shooting = null
  }
  recall(made.states[0])
  const before = film
  film = made
  const easing = made.states.map((_, i) =>
    pace !== 'lively' || made.cuts.includes(i) ? 'steps(1)' : 'linear',
  )
  for (const [part, poses] of made.poses) {
    if (poses.every(one => one === poses[0])) {
      write(part, poses[0])
      continue
    }
    const transform = part instanceof HTMLElement ? poses : poses.map(inStyle)
    const playing = part.animate({ transform, easing }, { duration: step * (LENGTH - 1), fill: 'forwards' })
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
