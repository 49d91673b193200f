// @vitest-environment node
import { icons } from '@iconify-json/ph'
import { createGenerator } from 'unocss'
import { expect, it } from 'vitest'
import config from '../../uno.config'
import { iconClass, iconsIn } from './icons'
import { ownIcons } from './ownIcons'

// The first three rows mean one letter: character, upper-case and lower-case code all end as
// `own-icon-E606`. The others get a code of the icon font, which counts up from F0000: index 10
// would be `f000a`, five digits with an f in front.
it.each([
  ['\uE606', 'e606'],
  ['E606', 'e606'],
  ['e606', 'e606'],
  ['icon-close', 'f[\\da-f]{4}'],
  ['icon-jigou_wushuju', 'f[\\da-f]{4}'],
  ['house', 'f[\\da-f]{4}'],
])('draws %s with a letter', async (name, code) => {
  const { css } = await (await createGenerator(config)).generate(new Set([iconClass(name)]), { preflights: false })
  // Four backslashes here are two in the pattern, which match the single one of the CSS escape.
  expect(css).toMatch(new RegExp(`\\.${iconClass(name)}\\{--icon:"\\\\${code}";\\}`))
})

it('draws every own icon with one that exists', () => {
  expect(Object.keys(ownIcons)).toHaveLength(58 + 4)
  expect(Object.values(ownIcons).filter(name => !icons.icons[name])).toEqual([])
})

// `filled` in the source asks for both looks, as its value is known only at run time. The compared
// `'1'` must not pass for an icon.
it.each([
  ['<zv-icon class="a" name="house" />', ['i-ph-house']],
  [`<zv-icon :name="count > 1 ? 'users' : 'user'" />`, ['i-ph-users', 'i-ph-user']],
  [`<zv-icon :name="sex === '1' ? 'gender-male' : 'gender-female'" />`, ['i-ph-gender-male', 'i-ph-gender-female']],
  ['<zv-icon name="heart" :filled="liked" />', ['i-ph-heart', 'i-ph-heart-fill']],
  [`const tabs = [{ icon: 'chat-circle-dots' }]`, ['i-ph-chat-circle-dots']],
  [`<zv-row title="a" :icon="open ? 'caret-up' : 'caret-down'" @click="x => y" />`, ['i-ph-caret-up', 'i-ph-caret-down']],
  [`const marks = { error: 'i-ph-warning' }`, ['i-ph-warning']],
  [`<zv-nav-bar name="house" />`, []],
])('finds the icons of %s', (source, classes) => {
  expect(iconsIn(source)).toEqual(classes)
})
