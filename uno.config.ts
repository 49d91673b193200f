import { icons } from '@iconify-json/ph'
import { defineConfig, presetIcons, transformerDirectives } from 'unocss'
import { iconsIn } from './src/styles/icons.ts'
import { utilities } from './src/styles/utilities.ts'

export default defineConfig({
  // No utilities of a preset: a class always means what our own table says.
  presets: [presetIcons({ collections: { ph: () => icons } })],
  rules: utilities,
  // Merged rules would move in the sheet, and with them which of two classes wins.
  mergeSelectors: false,
  content: { pipeline: { include: [/\.(vue|ts)($|\?)/] } },
  extractors: [{ name: 'icons', extract: ({ code }) => iconsIn(code) }],
  // for icon() in style sheets
  transformers: [transformerDirectives()],
})
