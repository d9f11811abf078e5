const SVG = 'http://www.w3.org/2000/svg'

type Marks = Readonly<Record<string, string | number>>

/** An element of a drawing: its attributes, and the words or shapes in it. */
export interface Shape {
  tag: string
  marks: Marks
  inside: string | readonly Shape[]
}

export const shape = (tag: string, marks: Marks, inside: Shape['inside'] = []): Shape => ({
  tag,
  marks,
  inside,
})

const written = new WeakMap<Element, Map<string, string>>()

const short = (value: string | number) => (typeof value === 'number' ? `${Number(value.toFixed(2))}` : value)

function write(element: Element, marks: Marks): void {
  const before = written.get(element)
  const now = new Map(Object.entries(marks).map(([name, value]) => [name, short(value)]))
  written.set(element, now)
  for (const [name, value] of now) if (before?.get(name) !== value) element.setAttribute(name, value)
  for (const name of before?.keys() ?? []) if (!now.has(name)) element.removeAttribute(name)
}

/** Draws into an element. What stands there is changed, not made anew: this happens in every picture. */
export function drawShapes(parent: Element, shapes: readonly Shape[]): void {
  const there = [...parent.children]
  shapes.forEach(({ tag, marks, inside }, i) => {
    const old = there[i]?.tagName === tag ? there[i] : null
    const element = old ?? document.createElementNS(SVG, tag)
    write(element, marks)
    if (typeof inside !== 'string') drawShapes(element, inside)
    else if (element.textContent !== inside) element.textContent = inside
    if (old) return
    if (there[i]) there[i].replaceWith(element)
    else parent.append(element)
  })
  for (const left of there.slice(shapes.length)) left.remove()
}
