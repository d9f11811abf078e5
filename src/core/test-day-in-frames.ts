import { afterAll } from 'vitest'
import { cdp } from 'vitest/browser'
import './test-day'

// A game in a frame goes by the clock of the test around it, before any of its own scripts runs
const source = 'if (parent !== top) Date = class extends parent.Date {}'
await cdp().send('Page.enable')
const script = await cdp().send('Page.addScriptToEvaluateOnNewDocument', { source })
afterAll(() => cdp().send('Page.removeScriptToEvaluateOnNewDocument', script))
