import { needPackages, run } from './packages.mjs'

needPackages()
run('vite', ['build'])
run('tsx', ['scripts/missing.ts'])
