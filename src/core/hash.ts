const PRIME = 16777619

/** FNV-1a by character: one outside the basic plane counts once, with its first half. */
export function hashText(text: unknown): number {
  let value = 2166136261
  for (const character of String(text ?? '')) value = Math.imul(value ^ character.charCodeAt(0), PRIME)
  return value >>> 0
}

/** FNV-1a over the text's 16-bit units, one by one. */
export function hashUnits(text: string): number {
  let value = 2166136261
  for (let i = 0; i < text.length; i++) value = Math.imul(value ^ text.charCodeAt(i), PRIME)
  return value >>> 0
}
