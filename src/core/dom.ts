const ENTITIES: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
}

/** Makes any value safe inside markup and attribute values. */
export const esc = (value: unknown): string => String(value).replace(/[&<>"']/g, sign => ENTITIES[sign])

export const $ = <E extends Element = HTMLElement>(selector: string): E | null =>
  document.querySelector<E>(selector)

export const $$ = <E extends Element = HTMLElement>(selector: string): E[] => [
  ...document.querySelectorAll<E>(selector),
]

/** A new element; `cls` sets its class, every other key the attribute of that name. */
export function h(tag: string, attrs: Record<string, string | number> = {}, html?: string): HTMLElement {
  const element = document.createElement(tag)
  for (const [name, value] of Object.entries(attrs)) {
    if (name === 'cls') element.className = String(value)
    else element.setAttribute(name, String(value))
  }
  if (html !== undefined) element.innerHTML = html
  return element
}

/** True when the page was opened with `debug=1`. */
export const DEBUG = typeof location !== 'undefined' && /[?&]debug=1/.test(location.search)

const SIGNS: Record<string, string> = { '&amp;': '&', '&lt;': '<', '&gt;': '>', '&quot;': '"', '&#39;': "'" }

/** Turns a text of the table back into plain text, for places that never read markup. */
export const plain = (markup: string): string =>
  markup.replace(/&(?:amp|lt|gt|quot|#39);/g, entity => SIGNS[entity])
