/** The server says no, with the word that the game turns into a sentence. */
export class Refusal extends Error {
  readonly status: number
  constructor(code: string, status: number) {
    super(code)
    this.status = status
  }
}

export function refuse(code: string, status = 400): never {
  throw new Refusal(code, status)
}

/** A text of the request, not longer than allowed. */
export function text(value: unknown, most: number, code = 'REQUEST_INVALID'): string {
  return typeof value === 'string' && value.length <= most ? value : refuse(code)
}
