import { quietly } from '../core/seams'

type Listener<E> = (event: E) => void

/** Tells its listeners what happens, in the order in which they came. One that fails stops none of the others. */
export class Speaker<E> {
  readonly #listeners = new Set<Listener<E>>()

  /** Listens from now on; answers how to stop. */
  on(listener: Listener<E>): () => void {
    this.#listeners.add(listener)
    return () => {
      this.#listeners.delete(listener)
    }
  }

  emit(event: E): void {
    for (const listener of this.#listeners) quietly(() => listener(event))
  }
}
