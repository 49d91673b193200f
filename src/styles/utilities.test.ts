// @vitest-environment node
import { createGenerator } from 'unocss'
import { expect, it } from 'vitest'
import config from '../../uno.config'
import { withoutRpx } from './rpx'

/**
 * Without presets, only the configured rules themselves can decide which value wins.
 */
const uno = await createGenerator({ ...config, presets: [] })

/** What an element with these classes gets for a property: important first, then the later rule. */
async function applied(classes: string, property: string, kind = 'web') {
  // The classes go in as a set of tokens: what wins follows from the order of the rules, not from
  // that on the element.
  const { css } = await uno.generate(new Set(classes.split(' ')), { preflights: false })
  // Takes each one-line rule apart into selector and body. Hover and `::before` rules say nothing
  // of the element at rest, and native variants count only when asked for.
  const values = [...css.matchAll(/^([^{\n]*)\{(.*)\}$/gm)]
    .filter(([, selector = '']) => !/:(?:hover|:before)$/.test(selector) && (kind === 'native' || !selector.includes('native')))
    .flatMap(([,, body = '']) => body.split(';').map(declaration => declaration.split(/:(.*)/)))
    .filter(([name]) => name === property)
    .map(([, value = '']) => value)
  // The last important value beats even later plain ones: of `ml-1 ml-5` the marked 10rpx stays.
  // Without a value the result is undefined, which is how the rows show a class that sets nothing.
  return (values.findLast(value => value.endsWith('!important')) ?? values.at(-1))?.replace(' !important', '')
}
/**
 * Expected lengths take the same conversion as the rules: `rpx(26)` is `calc(26 * var(--rpx))`.
 */
const rpx = (size: number) => withoutRpx(`${size}rpx`)

// `he-12` is 12 × 62.5 = 750, whereas `he-12-5` has a size of its own. The ending `08` of a colour
// is 8 × 25.5 = 204, hex `cc`.
it.each([
  // members that leave their scale
  ['m-2-5', 'margin', rpx(26)],
  ['mt-2-5', 'margin-top', rpx(25)],
  ['m', 'margin', undefined],
  ['m-0', 'margin', undefined],
  ['p', 'padding', rpx(5)],
  ['mb-15', 'margin-bottom', rpx(15)],
  ['mb-1-5', 'margin-bottom', undefined],
  ['mr-0-1', 'margin-right', rpx(2)],
  ['px-10', 'padding-left', rpx(100)],
  ['he-12', 'height', rpx(750)],
  ['he-12-5', 'height', rpx(820)],
  ['border-width-0-5', 'border-width', rpx(5)],
  // colours by their code
  ['text-333333', 'color', '#333333'],
  ['text-00000008', 'color', '#000000cc'],
  ['bg-FF95B402', 'background-color', '#FF95B433'],
  ['bg-E5F7Fe', 'background-color', '#E5F7Fe'],
  ['text-123456', 'color', undefined],
  // the later one wins, whatever the order on the element
  ['w-50 flex-1-w-0', 'width', '50%'],
  ['mt-0 my-2', 'margin-top', '0px'],
  ['flex-column flex', 'flex-direction', 'column'],
  ['font-weight-300 font-weight-lighter', 'font-weight', '300'],
  ['border-main border', 'border-color', '#15DDC5'],
  // important ones win over later ones
  ['text-f90 text-F52F3E', 'color', '#15DDC5'],
  ['bg-main bg-F8F8F8', 'background-color', '#15DDC5'],
  ['ml-1 ml-5', 'margin-left', rpx(10)],
  ['rounded overflow-hidden', 'overflow', 'hidden'],
])('%s: %s is %s', async (classes, property, value) => {
  expect(await applied(classes, property)).toBe(value)
})

// The last row shows a class without a native variant: both kinds get 1 × 62.5rpx.
it.each([
  ['w-100', 'width', '100%', '100px'],
  ['he-100', 'height', '100%', '100px'],
  ['rounded-100', 'border-radius', '100%', '100px'],
  ['w-100 he-1', 'height', rpx(62.5), rpx(62.5)],
])('%s: %s is %s on web pages and %s on native ones', async (classes, property, web, native) => {
  expect([await applied(classes, property), await applied(classes, property, 'native')]).toEqual([web, native])
})

// The semicolon right after `flex` proves that no `!important` follows; a marked `display` would
// beat a plain `display: none`.
it('leaves a flex box hideable', async () => {
  expect((await uno.generate(new Set(['flex']))).css).toContain('display:flex;')
})

// In the last row `12rpx` follows a hyphen, so it is part of a name and stays.
it.each([
  ['0 -20rpx', '0 calc(-20 * var(--rpx))'],
  ['calc(100% - 62.5rpx)', 'calc(100% - calc(62.5 * var(--rpx)))'],
  ['0rpx', '0px'],
  ['var(--size-12rpx)', 'var(--size-12rpx)'],
])('turns %s into %s', (value, css) => {
  expect(withoutRpx(value)).toBe(css)
})
