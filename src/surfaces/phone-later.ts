import { type Module, publish, startStep } from '../core/module'
import * as online from '../online/modules'
import * as routes from '../state/phone/play-mode-routes'

/** What only the phone needs, as soon as the games and all else that comes later are there. */
const modules: Module[] = [...online.modules, routes]

startStep(modules, 'install')
startStep(modules, 'ready')
startStep(modules, 'late')
publish(modules)
