/** What stands in the backgrounds of the old shop, which some saves still have as their home. */
export function backgroundProps(_key: string, _night: boolean): string {
  return ''
}
