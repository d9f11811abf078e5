/** A point over a fighter, in pixels from the upper left corner of what effects are drawn into. */
export interface Anchor {
  x: number
  y: number
}

export const rigOf = (root: ParentNode, prefix: string): Element | null =>
  root.querySelector(`#${CSS.escape(prefix)}-rig`)

/** Damage numbers stand over a fighter's head, effects on its chest; null while one of both isn't seen. */
export function effectAnchor(root: ParentNode, side: string, kind: 'effect' | 'number'): Anchor | null {
  const layer = root.querySelector('#ar-fx')?.getBoundingClientRect()
  const rig = rigOf(root, `ar${side}`)?.getBoundingClientRect()
  if (!layer?.width || !rig?.width) return null
  const down = kind === 'number' ? -10 : 0.38 * rig.height
  return { x: rig.left + rig.width / 2 - layer.left, y: rig.top + down - layer.top }
}
