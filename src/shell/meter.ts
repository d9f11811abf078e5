/** Gives a bar its name and value, for everyone who listens to the page. */
export function nameMeter(bar: Element, name: string, value: number): void {
  bar.role = 'meter'
  bar.setAttribute('aria-label', name)
  bar.setAttribute('aria-valuemin', '0')
  bar.setAttribute('aria-valuemax', '100')
  bar.setAttribute('aria-valuenow', String(value))
}
