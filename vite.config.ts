/*
 * Builds three HTML pages as entries of one bundle, with relative addresses so that the result
 * also runs from a subfolder.
 */
import { resolve } from 'node:path'
import { defineConfig } from 'vite'
import { firstFiles } from './scripts/first-files.mjs'
import { servePhone } from './scripts/phone-pages.mjs'
import { sharedRules } from './scripts/rule-version.mjs'
import { shippedPackages } from './scripts/shipped-packages.mjs'

/**
 * Resolved from the folder of this config, so the starting directory doesn't matter.
 */
const page = (name: string) => resolve(import.meta.dirname, name)

export default defineConfig({
  base: './',
  plugins: [sharedRules(), shippedPackages(), servePhone()],
  build: {
    target: 'es2022',
    assetsInlineLimit: 0,
    rollupOptions: {
      input: ['index.html', 'lock.html', 'overlay.html'].map(page),
      output: { codeSplitting: { groups: firstFiles } },
    },
  },
  server: { port: 5173, hmr: false },
})
