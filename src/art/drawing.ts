/** Small helpers of everything that is drawn as markup. */

/** Exactly one decimal. */
export const d1 = (value: number): string => value.toFixed(1)

/** At most two decimals, without idle zeros: for curves whose digits nobody reads. */
export const d2 = (value: number): number => Math.round(value * 100) / 100

/** Path data with its numbers shortened: path`M${x} ${y}L${a} ${b}`. */
export const path = (texts: TemplateStringsArray, ...numbers: number[]): string =>
  texts.reduce((whole, text, i) => `${whole}${d2(numbers[i - 1])}${text}`)
