// @vitest-environment node
import { readFileSync } from 'node:fs'
import { icons } from '@iconify-json/ph'
import { expect, it } from 'vitest'
import { iconClass, iconsIn } from './icons'

const own = [...readFileSync('src/styles/ownIcons.css', 'utf8').matchAll(/^\.(own-icon-\w+) \{ --icon: icon\("i-ph-([\w-]+)"\)/gm)]

it.each(['\uE606', 'E606', 'e606', 'icon-jiantoushang1', 'icon-jigou_wushuju', 'icon-close'])('has a picture for %s', (name) => {
  expect(own.map(([, className]) => className)).toContain(iconClass(name))
})

it('draws every own icon with one that exists', () => {
  expect(own).toHaveLength(58 + 4)
  expect(own.map(([,, name = '']) => name).filter(name => !icons.icons[name])).toEqual([])
})

it.each([
  ['<zv-icon class="a" name="house" />', ['i-ph-house']],
  [`<zv-icon :name="count > 1 ? 'users' : 'user'" />`, ['i-ph-users', 'i-ph-user']],
  ['<zv-icon name="heart" :filled="liked" />', ['i-ph-heart', 'i-ph-heart-fill']],
  [`const tabs = [{ icon: 'chat-circle-dots' }]`, ['i-ph-chat-circle-dots']],
  [`<zv-row title="a" :icon="open ? 'caret-up' : 'caret-down'" @click="x => y" />`, ['i-ph-caret-up', 'i-ph-caret-down']],
  [`const marks = { error: 'i-ph-warning' }`, ['i-ph-warning']],
  [`<zv-nav-bar name="house" />`, []],
])('finds the icons of %s', (source, classes) => {
  expect(iconsIn(source)).toEqual(classes)
})
