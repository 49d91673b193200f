import { defineConfig, presetIcons } from 'unocss'

export default defineConfig({
  presets: [presetIcons()],
  content: { pipeline: { include: [/\.(vue|ts)($|\?)/] } },
})
