import { quietly } from './seams'

/** What a file does to others when the game starts. */
export interface Module {
  /** Adds rows, screens and listeners. */
  install?(): void
  /** What waits for the state and the finished page. */
  ready?(): void
  /** What comes after all of those. */
  late?(): void
  /**
   * What the phone app, another page or the browser's console calls by name. Several modules may bring members of the
   * same component; what others see changing has a getter. Nothing inside the game goes through these names.
   */
  published?: object
}

/** Takes one step of the start with all modules, in their order. One that fails stops none of the others. */
export function startStep(modules: readonly Module[], step: 'install' | 'ready' | 'late'): void {
  for (const module of modules) quietly(() => module[step]?.())
}

/** Fields that live in `owner`, where others read and write them under names of their own. */
export function aliases<Owner extends object>(
  owner: Owner,
  names: Readonly<Record<string, keyof Owner>>,
): PropertyDescriptorMap {
  const fields = Object.entries(names).map(([name, field]) => {
    const get = () => owner[field]
    const set = (value: Owner[keyof Owner]) => {
      owner[field] = value
    }
    return [name, { get, set, enumerable: true, configurable: true }]
  })
  return Object.fromEntries(fields)
}

/** Several objects under one name: whoever reads, writes or calls a member there does so where it lives. */
export function asOne(...parts: object[]): object {
  const fields = parts.flatMap(part => {
    const members = part as Record<string, unknown>
    const names = [...Object.keys(part), ...Object.getOwnPropertyNames(Object.getPrototypeOf(part))]
    return names.map(name => {
      const get = () => {
        const found = members[name]
        return typeof found === 'function' ? found.bind(part) : found
      }
      const set = (value: unknown) => {
        members[name] = value
      }
      return [name, { get, set, enumerable: true, configurable: true }]
    })
  })
  return Object.defineProperties({}, Object.fromEntries(fields))
}

const isComponent = (value: unknown): value is object => typeof value === 'object' && value !== null

/** Puts the published names of all modules together on the page. */
export function publish(modules: readonly Module[], page: object = window): void {
  for (const { published = {} } of modules) {
    for (const [name, found] of Object.entries(Object.getOwnPropertyDescriptors(published))) {
      const there: unknown = Object.getOwnPropertyDescriptor(page, name)?.value
      if (isComponent(there) && isComponent(found.value))
        Object.defineProperties(there, Object.getOwnPropertyDescriptors(found.value))
      else Object.defineProperty(page, name, { ...found, configurable: true })
    }
  }
}
