import { type Module, publish, startStep } from '../core/module'

/** The floor plan of what only the phone needs, before play begins. */
const modules: Module[] = []

export function start(): void {
  startStep(modules, 'install')
  startStep(modules, 'ready')
  startStep(modules, 'late')
  publish(modules)
}
