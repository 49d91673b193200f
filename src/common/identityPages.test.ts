/*
 * Runs one lead from identityPages per row against the page stack, with every page loaded as a
 * blank paragraph. A row relaunches the app with its first name, opens the others above it, calls
 * the lead and compares the stack, written as names from bottom to top, with the last column.
 */
import type { PageStyle } from '@/phone/pages'
import { expect, it, vi } from 'vitest'
import { createApp, h } from 'vue'
import PageFrame from '@/phone/PageFrame.vue'
import { livePages, pages } from '@/phone/pages'
import { completeProfile, PROFILE, proveName, REAL_NAME } from './identityPages'

const style: PageStyle = { bar: 'none', title: '', button: '', overlay: false, tab: false, quit: false, native: false, animation: 'none' }
const names: Record<string, string> = { home: '/home', form: '/form', profile: PROFILE, realName: REAL_NAME }
/**
 * The stack holds routes without the leading slash, the names hold addresses with it.
 */
const routes = () => pages.stack.map(({ route }) => Object.keys(names).find(name => names[name] === `/${route}`)).join(' > ')

createApp(() => livePages.value.map(live => h(PageFrame, { key: live.id, page: live }))).mount(document.createElement('div'))

it.each([
  ['the profile above a form', 'home form', completeProfile, true, 'home > form > profile'],
  ['the profile that is open below', 'home profile form', completeProfile, true, 'home > profile'],
  ['nothing without a line, and the form stays', 'home form', completeProfile, false, 'home > form'],
  ['the real name in the place of what asked for it', 'home form', () => proveName('redirect'), true, 'home > realName'],
  ['the real name that is open, with what was written there', 'home realName', () => proveName('redirect'), true, 'home > realName'],
])('shows %s', async (_, before, lead, online, after) => {
  const load = vi.fn(async () => ({ render: () => h('p') }))
  pages.setUp({ table: Object.fromEntries(Object.values(names).map(url => [url.slice(1), style])), load, quit() {}, owner: () => '' })
  const [first, ...above] = before.split(' ').map(name => names[name]!)
  await pages.relaunch(first!)
  for (const url of above)
    await pages.open(url)
  const top = pages.top
  // The pages below have loaded by now, so only the page that the lead wants to open gets nothing,
  // and the stack must stay as it was.
  if (!online)
    load.mockResolvedValue(undefined as never)
  await lead()
  // Equal names do not prove that the page was kept: a fresh copy of the real name would give the
  // same text and lose what was written. So the top must also be the same object.
  expect([routes(), before.endsWith('realName') && pages.top !== top]).toEqual([after, false])
})
