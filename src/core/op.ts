// biome-ignore lint/suspicious/noExplicitAny: an operation may have any signature; callers see the exact one.
type AnyFunction = (...args: any[]) => any

export type Op<F extends AnyFunction> = F & {
  /** Puts a layer around the operation: `make` gets the operation so far and answers the new one. */
  layer(make: (inner: F) => F): void
}

/** An operation that later modules may put layers around; the last one put on runs first. */
export function op<F extends AnyFunction>(base: F): Op<F> {
  let current = base
  const call = (...args: Parameters<F>): ReturnType<F> => current(...args)
  const layer = (make: (inner: F) => F) => {
    current = make(current)
  }
  return Object.assign(call, { layer }) as Op<F>
}
