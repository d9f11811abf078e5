import { existsSync, readFileSync, rmSync } from 'node:fs'
import { needBrowser } from './browser.mjs'
import { goesWell, needPackages, run } from './packages.mjs'

needPackages()
const CHROMIUM = await needBrowser()
run('tsc', ['--noEmit'])
run('biome', ['check', '--error-on-warnings', '.'])

const REPORT = 'node_modules/.test-report.json'
// A run that crashes leaves none: an old one would speak for it
rmSync(REPORT, { force: true })
const reporters = ['--reporter=default', '--reporter=json', `--outputFile.json=${REPORT}`]
if (!goesWell('vitest', ['run', ...process.argv.slice(2), ...reporters], { CHROMIUM })) {
  if (!existsSync(REPORT)) process.exit(1)
  // Many games at once can keep a finger waiting too long: what failed is played again by itself, and must pass then
  const { testResults } = JSON.parse(readFileSync(REPORT, 'utf8'))
  const failed = testResults.filter(file => file.status === 'failed').map(file => file.name)
  if (!failed.length || failed.length > 8 || failed.some(name => !name.endsWith('.page.test.ts')))
    process.exit(1)
  console.log('\nOnce more, one after the other:')
  run('vitest', ['run', '--project', 'page', '--maxWorkers=1', ...failed], { CHROMIUM })
}
