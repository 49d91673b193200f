import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import uno from 'unocss/vite'
import { defineConfig } from 'vitest/config'
import { backend } from './backend'
import { rpx } from './src/styles/rpx'

const path = (relative: string) => fileURLToPath(new URL(relative, import.meta.url))

export default defineConfig({
  // The phone app opens its files from its own package.
  base: './',
  plugins: [vue(), uno(), backend()],
  resolve: { alias: { '@contract': path('./contract'), '@': path('./src') } },
  css: { postcss: { plugins: [rpx()] } },
  server: { port: Number(process.env.PORT ?? 5173), host: true },
  preview: { port: Number(process.env.PORT ?? 5173), host: true },
  build: { target: 'es2022', chunkSizeWarningLimit: 900 },
  test: { environment: 'happy-dom', include: ['{src,backend,contract}/**/*.test.ts'] },
})
