// biome-ignore lint/suspicious/noExplicitAny: an operation may have any signature; callers see the exact one.
type AnyFunction = (...args: any[]) => any
type Listener = (...args: never[]) => void

/** Tells the developer about a failure that must not stop the game. */
const report = (error: unknown) => (globalThis.reportError ?? console.error)(error)

/** Does a step whose failure must not end what comes after it. */
export function quietly(step: () => void): void {
  try {
    step()
  } catch (error) {
    report(error)
  }
}

type Told<F extends Listener> = ((...args: Parameters<F>) => void) & {
  /** Listens from now on, after all who listened before. */
  on(listener: F): void
}

/** Something happened; any number of files listen. One that fails stops neither the others nor the game. */
export function event<F extends Listener = () => void>(): Told<F> {
  const listeners: F[] = []
  const tell = (...args: Parameters<F>) => {
    for (const listener of listeners) quietly(() => listener(...args))
  }
  return Object.assign(tell, { on: (listener: F) => void listeners.push(listener) })
}

type Slot<F extends AnyFunction> = F & {
  fill(work: F): void
}

/** Exactly one file knows how; until it says so, the default holds. A second filling is a mistake and throws. */
export function slot<F extends AnyFunction>(fallback: F): Slot<F> {
  let work: F | null = null
  const call = (...args: Parameters<F>): ReturnType<F> => (work ?? fallback)(...args)
  const fill = (given: F) => {
    if (work) throw new Error('This slot is filled already')
    work = given
  }
  return Object.assign(call, { fill }) as Slot<F>
}

type Op<F extends AnyFunction> = F & {
  /** Puts a layer around the operation: `make` gets the operation so far and answers the new one. */
  layer(make: (inner: F) => F): void
}

/** A decision or a result that others may refuse or change; the last layer put on runs first. */
export function op<F extends AnyFunction>(base: F): Op<F> {
  let current = base
  const call = (...args: Parameters<F>): ReturnType<F> => current(...args)
  const layer = (make: (inner: F) => F) => {
    current = make(current)
  }
  return Object.assign(call, { layer }) as Op<F>
}
