import { needPackages, run } from './packages.mjs'

needPackages()
run('npx', ['vite', ...process.argv.slice(2)])
