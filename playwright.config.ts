import { defineConfig } from '@playwright/test'
import { findChromium, phone } from './scripts/browser.js'

export default defineConfig({
  testDir: 'tests',
  fullyParallel: true,
  reporter: 'list',
  use: {
    ...phone,
    actionTimeout: 10_000,
    screenshot: 'only-on-failure',
    launchOptions: { executablePath: findChromium() },
  },
  expect: { timeout: 10_000 },
})
