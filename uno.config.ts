import { defineConfig } from 'unocss'
import { classesIn } from './src/styles/classes.ts'
import { iconFont } from './src/styles/iconFont.ts'
import { iconsIn } from './src/styles/icons.ts'
import { ownIcons } from './src/styles/ownIcons.ts'
import { utilities } from './src/styles/utilities.ts'

/** Drawn before the first cards of home: they come with the app, all others right after its first page. */
const atOnce = /^i-ph-((?:caret-left|chat-circle-dots|check-circle|dots-three-bold|heart|house|magnifying-glass|plus-bold|sliders-horizontal|user|users-three|video-camera|warning-circle)(?:-fill)?)$/

const firstFont = iconFont('iconfont-first')
const font = iconFont('iconfont')
const draw = (letter?: string) => letter && { '--icon': letter }
const codeOf = (own: string) => /^E[\dA-F]{3}$/.test(own) ? Number.parseInt(own, 16) : undefined

export default defineConfig({
  // No utilities of a preset: a class always means what our own table says.
  presets: [],
  rules: [
    ...utilities,
    [/^i-ph-(.+)$/, ([, name = '']) => draw(font.letter(name)), { layer: 'later' }],
    [atOnce, ([, name = '']) => draw(firstFont.letter(name))],
    [/^own-icon-(.+)$/, ([, own = '']) => draw(font.letter(ownIcons[own] ?? '', codeOf(own))), { layer: 'later' }],
  ],
  safelist: Object.keys(ownIcons).map(own => `own-icon-${own}`),
  // Both know their letters once all classes are drawn.
  preflights: [{ layer: 'default', getCSS: () => firstFont.css() }, { layer: 'later', getCSS: () => font.css() }],
  // Merged rules would move in the sheet, and with them which of two classes wins.
  mergeSelectors: false,
  content: { pipeline: { include: [/\.(vue|ts)($|\?)/] } },
  // Ordinary words in scripts are no classes.
  extractorDefault: false,
  extractors: [
    { name: 'classes', extract: ({ code }) => classesIn(code) },
    { name: 'icons', extract: ({ code }) => iconsIn(code) },
  ],
})
