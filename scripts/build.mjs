import { needPackages, run } from './packages.mjs'

needPackages()
run('npx', ['vite', 'build'])
run('npx', ['tsx', 'scripts/missing.ts'])
