import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import uno from 'unocss/vite'
import { defineConfig } from 'vitest/config'
import { backend } from './backend/index.ts'
import manifest from './package.json' with { type: 'json' }
import { iconCheck } from './src/styles/iconCheck.ts'
import { rpx } from './src/styles/rpx.ts'
import styles from './uno.config.ts'

const path = (relative: string) => fileURLToPath(new URL(relative, import.meta.url))

const port = Number(process.env.PORT ?? 5173)

/** A world per file, but no process: four times as fast. A busy machine is slow, not broken. */
const test = { pool: 'vmThreads', testTimeout: 180_000, setupFiles: './src/patient.ts' } as const

export default defineConfig({
  // The phone app opens its files from its own package.
  base: './',
  plugins: [vue(), iconCheck(), uno({ ...styles, configFile: false }), backend()],
  resolve: { alias: { '@contract': path('./contract'), '@': path('./src') } },
  css: { postcss: { plugins: [rpx()] } },
  // The local back end answers whoever asks: it stays on this machine.
  server: { port, host: '127.0.0.1', watch: { ignored: [path('./android/**'), path('./ios/**')] } },
  preview: { port, host: '127.0.0.1' },
  // Every package is made ready at the start: no page waits for one later, or has to load twice.
  optimizeDeps: { noDiscovery: true, include: Object.keys(manifest.dependencies) },
  build: {
    target: Object.entries(manifest.oldest).map(([name, version]) => name + version),
    chunkSizeWarningLimit: 900,
    modulePreload: { polyfill: false },
    rolldownOptions: {
      // Tables that nobody on the first page reads stay out of it.
      treeshake: { moduleSideEffects: [{ test: /\/contract\//, sideEffects: false }] },
      // What many pages share comes in two files: a page that opens waits for each one. Calls and payments, which load beside the first cards, need only the logic.
      output: {
        codeSplitting: {
          minShareCount: 6,
          maxModuleSize: 40_000,
          groups: [
            { name: 'start', tags: ['$initial'], priority: 2, minShareCount: 1, maxModuleSize: Infinity },
            { name: 'logic', test: /\/src\/(?:common|phone|services|store)\/.*\.ts$/, priority: 1 },
            { name: 'parts' },
          ],
        },
      },
    },
  },
  test: {
    projects: [
      { extends: true, test: { ...test, name: 'app', environment: 'happy-dom', server: { deps: { inline: ['vant'] } }, include: ['src/**/*.test.ts'] } },
      { extends: true, test: { ...test, name: 'back end and scripts', environment: 'node', include: ['{backend,contract,scripts}/**/*.test.ts'] } },
    ],
  },
})
