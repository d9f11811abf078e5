import { d2 } from '../core/numbers'
/** Small helpers of everything that is drawn as markup. */

/** Exactly one decimal. */
export const d1 = (value: number): string => value.toFixed(1)

/** Path data with its numbers shortened: path`M${x} ${y}L${a} ${b}`. */
export const path = (texts: TemplateStringsArray, ...numbers: number[]): string =>
  texts.reduce((whole, text, i) => `${whole}${d2(numbers[i - 1])}${text}`)
