// @vitest-environment node
import { createGenerator } from 'unocss'
import { expect, it } from 'vitest'
import config from '../../uno.config'

/**
 * With the presets dropped, none of their classes can slip into the matches.
 */
const uno = await createGenerator({ ...config, presets: [] })

// In the third row the file styles `row` and `text` itself; in the last there is no `class`
// attribute, so the same words count for nothing.
it.each([
  ['<p class="text-grey mt-2" />', ['mt-2', 'text-grey']],
  [`<p :class="[big ? 'font-lg' : 'font-sm', { 'rounded': text, row: isRow }]" />`, ['font-lg', 'font-sm', 'rounded', 'row']],
  ['<p class="text row" />\n<style scoped>.row > .text { color: red; }</style>', []],
  [`const row = { text: 'border' }`, []],
])('draws the short classes that %s asks for', async (source, names) => {
  const { matched } = await uno.generate(source, { preflights: false, safelist: false })
  expect([...matched].sort()).toEqual(names)
})
