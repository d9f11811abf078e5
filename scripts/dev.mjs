import { needPackages, run } from './packages.mjs'

needPackages()
run('vite', process.argv.slice(2))
