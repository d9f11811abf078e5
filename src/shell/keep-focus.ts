/** What tells a control apart from its neighbours: its id, or the data that it carries. */
export function markOf(control: Element): string {
  if (control.id) return `#${CSS.escape(control.id)}`
  const data = [...control.attributes].find(({ name }) => name.startsWith('data-'))
  return data ? `[${data.name}="${CSS.escape(data.value)}"]` : ''
}

/**
 * Draws a part of the page anew. Whoever walks there by keyboard goes on at the same control; where that is gone or
 * has nothing more to do, at the first of the others that is there.
 */
export function keepFocus(root: HTMLElement, draw: () => void, ...others: string[]): void {
  const before = root.contains(document.activeElement) && document.activeElement
  const mark = before && before !== root ? markOf(before) : ''
  draw()
  if (!before || before.isConnected) return
  for (const selector of [mark, ...others]) {
    const next = selector && root.querySelector<HTMLElement>(selector)
    if (next && !next.matches(':disabled')) {
      next.focus({ preventScroll: true })
      return
    }
  }
}
