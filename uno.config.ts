import { icons } from '@iconify-json/ph'
import { defineConfig, presetIcons, transformerDirectives } from 'unocss'
import { classesIn } from './src/styles/classes.ts'
import { iconsIn } from './src/styles/icons.ts'
import { utilities } from './src/styles/utilities.ts'

/** Drawn before the first cards of home: they come with the app, all others right after its first page. */
const atOnce = /^\.i-ph-(?:caret-left|chat-circle-dots|check-circle|dots-three-bold|heart|house|magnifying-glass|plus-bold|sliders-horizontal|user|users-three|video-camera|warning-circle)(?:-fill)?$/

export default defineConfig({
  // No utilities of a preset: a class always means what our own table says.
  presets: [presetIcons({ collections: { ph: () => icons } })],
  postprocess: (rule) => {
    if (rule.selector.startsWith('.i-ph-') && !atOnce.test(rule.selector))
      rule.layer = 'later'
  },
  rules: utilities,
  // Merged rules would move in the sheet, and with them which of two classes wins.
  mergeSelectors: false,
  content: { pipeline: { include: [/\.(vue|ts)($|\?)/] } },
  // Ordinary words in scripts are no classes.
  extractorDefault: false,
  extractors: [
    { name: 'classes', extract: ({ code }) => classesIn(code) },
    { name: 'icons', extract: ({ code }) => iconsIn(code) },
  ],
  // for icon() in style sheets
  transformers: [transformerDirectives()],
})
