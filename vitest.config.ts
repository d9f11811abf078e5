/*
 * Splits the tests into two projects: rules run in Node, page tests in headless Chromium with the
 * built-game plugin. The file name decides which one applies, and rules must exclude
 * *.page.test.ts because its own pattern matches those files too.
 */
import { playwright } from '@vitest/browser-playwright'
import { defineConfig } from 'vitest/config'
import { findBrowser } from './scripts/browser.mjs'
import { builtGame } from './scripts/built-game.mjs'
import { sharedRules } from './scripts/rule-version.mjs'

const viewport = { width: 412, height: 915 }
/**
 * Given to Node as TZ and to the browser context, so both projects reckon local days and hours
 * alike whatever the machine is set to.
 */
const timezoneId = 'Europe/Berlin'

export default defineConfig({
  test: {
    projects: [
      {
        plugins: [sharedRules()],
        test: {
          name: 'rules',
          environment: 'node',
          env: { TZ: timezoneId },
          setupFiles: 'src/core/test-day.ts',
          include: ['{src,art,host}/**/*.test.ts'],
          exclude: ['**/*.page.test.ts'],
          // A busy machine is no failure; what must be quick stands in the bench
          testTimeout: 60_000,
        },
      },
      {
        plugins: [builtGame(), sharedRules()],
        test: {
          name: 'page',
          include: ['{src,host}/**/*.page.test.ts'],
          setupFiles: 'src/core/test-day-in-frames.ts',
          // Whole games are played here, sometimes on a busy machine that loses a finger
          testTimeout: 180_000,
          retry: 2,
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            provider: playwright({
              launchOptions: { executablePath: findBrowser() },
              contextOptions: { viewport, timezoneId },
            }),
            instances: [{ browser: 'chromium', viewport }],
          },
        },
      },
    ],
  },
})
