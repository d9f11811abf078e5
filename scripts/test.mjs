import { needBrowser } from './browser.mjs'
import { needPackages, run } from './packages.mjs'

needPackages()
const CHROMIUM = await needBrowser()
run('npx', ['tsc', '--noEmit'])
run('npx', ['biome', 'check', '--error-on-warnings', '.'])
run('npx', ['vitest', 'run', ...process.argv.slice(2)], { CHROMIUM })
