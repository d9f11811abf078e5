import { readdirSync } from 'node:fs'
import type { Family } from './plans'

const SOURCES = new URL('../sources/', import.meta.url)

/** Every file directly in `art/sources` is a family of pictures. */
export const familyNames = () =>
  readdirSync(SOURCES)
    .filter(name => name.endsWith('.ts'))
    .map(name => name.slice(0, -3))
    .sort()

export async function readFamily(name: string): Promise<Family> {
  const module: { default: Family } = await import(new URL(`${name}.ts`, SOURCES).href)
  return module.default
}

/** Whether a plan is meant by one of the words: a part of its name, or its family's whole name. */
export const isMeant = (family: string, id: string, ids: readonly string[] = [], words: readonly string[]) =>
  !words.length || words.some(word => word === family || [id, ...ids].some(name => name.includes(word)))
