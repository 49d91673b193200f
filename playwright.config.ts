import { defineConfig } from '@playwright/test'
import { findChromium, phone } from './scripts/browser.js'

export default defineConfig({
  testDir: 'tests',
  globalSetup: './tests/build.ts',
  fullyParallel: true,
  workers: '100%',
  reporter: 'list',
  use: {
    ...phone,
    // Four times fewer points to draw than on a phone: nobody looks.
    deviceScaleFactor: 1,
    actionTimeout: 60_000,
    screenshot: 'only-on-failure',
    // With a microphone that beeps.
    launchOptions: { executablePath: findChromium(), args: ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'] },
  },
  // A busy machine is slow, not broken.
  timeout: 180_000,
  // What lands hangs on this run; `npm test` names each test that needed a second try.
  retries: process.env.CI ? 2 : 0,
  expect: { timeout: 60_000 },
})
