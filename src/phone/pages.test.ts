/*
 * Drives the page stack through a mounted Vue app and compares what its pages hear. Pages made by
 * `page` write their events to `said`, and `since` takes them out, so an expectation covers only
 * what came after the last call. Before each test the tabs are forgotten and `/home` is opened as
 * a guest, while page ids and `opened` carry over.
 */
import type { PageStyle } from './pages'
import { beforeEach, expect, it, vi } from 'vitest'
import { createApp, defineComponent, h } from 'vue'
import { pageUrl, readAddress } from './address'
import { showOverlay, topOverlay } from './overlay'
import { onBack, onHide, onLoad, onShow, onSignIn, onUnload, usePage } from './page'
import PageFrame from './PageFrame.vue'
import { livePages, pages } from './pages'

const said: string[] = []
/**
 * Opening `a` again overwrites its entry, so a test that needs the earlier page takes it out
 * first.
 */
const opened: Record<string, ReturnType<typeof usePage>> = {}
let stay = false
let user = ''

const style: PageStyle = { bar: 'none', title: '', button: '', overlay: false, tab: false, quit: false, native: false, animation: 'none' }
const table = { home: { ...style, tab: true, quit: true }, mine: { ...style, tab: true, quit: true }, a: style, b: style, dialog: { ...style, overlay: true } }

function page(name: string) {
  return defineComponent(() => {
    opened[name] = usePage()
    onLoad(query => said.push(`${name} load ${JSON.stringify(query)}`))
    onShow(() => said.push(`${name} show`))
    onHide(() => said.push(`${name} hide`))
    onUnload(() => said.push(`${name} unload`))
    onBack(() => stay)
    onSignIn(isNew => said.push(`${name} ${isNew ? 'new' : 'own'} signIn`))
    return () => h('p', name)
  })
}

// Without this app no new page would finish opening, since `go` waits until the page is drawn. It
// renders `livePages` and not the stack, which keeps hidden tabs mounted.
createApp(() => livePages.value.map(live => h(PageFrame, { key: live.id, page: live }))).mount(document.createElement('div'))

const routes = () => pages.stack.map(({ route }) => route)
const since = () => said.splice(0)

beforeEach(async () => {
  stay = false
  user = ''
  pages.forgetTabs()
  pages.setUp({ table, load: async route => page(route), quit: () => said.push('quit'), owner: () => user })
  await pages.relaunch('/home')
  since()
})

it('tells pages what happens to them, and keeps tabs alive', async () => {
  await pages.open('/a?x=1')
  // `a load` comes before `home hide`, as the page is built before `settle` tells anyone. Further
  // down, `b` hears `unload` but no `hide`: by then it is neither in the stack nor among the tabs.
  expect(since()).toEqual(['a load {"x":"1"}', 'home hide', 'a show'])
  await pages.open('/b')
  await pages.back()
  expect(since()).toEqual(['b load {}', 'a hide', 'b show', 'b unload', 'a show'])
  await pages.switchTab('/mine')
  expect(since()).toEqual(['a unload', 'mine load {}', 'mine show'])
  await pages.relaunch('/home?label=3')
  expect(since()).toEqual(['home load {"label":"3"}', 'mine hide', 'home show'])
})

it('leaves pages in their place among the others: a page that moves forgets where it was scrolled to', async () => {
  const places = () => livePages.value.map(({ route }) => route)
  await pages.switchTab('/mine')
  const before = places()
  await pages.switchTab('/home')
  expect(places()).toEqual(before)
})

it('begins tabs anew for another person', async () => {
  await pages.switchTab('/mine')
  since()
  pages.forgetTabs()
  expect(since()).toEqual([])
  await pages.relaunch('/mine')
  await pages.switchTab('/home')
  expect(since().filter(event => !event.endsWith('hide')).sort()).toEqual(['home load {}', 'home show', 'home unload', 'mine load {}', 'mine show', 'mine unload'])
})

it.each([
  ['a guest with what they see', '', ['home new signIn', 'mine new signIn', 'a new signIn', 'b new signIn']],
  ['the same person where they were', '小林', ['home new signIn', 'mine own signIn', 'a own signIn', 'b new signIn']],
  ['nobody among the pages of somebody else, whose tabs begin anew', '阿杰', ['mine load {}', 'home new signIn', 'b new signIn', 'mine unload', 'a unload']],
])('leaves %s', async (_, before, heard) => {
  // A page takes its owner when it is opened, so `user` changes between openings: `mine` and `a`
  // belong to `before`, `b` to a guest, and so does `home` from `beforeEach`.
  user = before
  await pages.switchTab('/mine')
  await pages.open('/a')
  user = ''
  await pages.open('/b')
  since()
  await pages.signIn('小林')
  expect(since().sort()).toEqual(heard.sort())
  expect(routes()).toEqual(before === '阿杰' ? ['mine', 'b'] : ['mine', 'a', 'b'])
  // Now they are this person's.
  await pages.signIn('陈教练')
  // The first sign-in left every remaining page with that owner, so a second person keeps none:
  // `a` or `b` go, and `mine` begins anew, comes to the top and hears `show`.
  expect([routes(), since().includes('mine show')]).toEqual([['mine'], true])
})

it('runs navigations in the order in which they were asked for', async () => {
  void pages.open('/a')
  void pages.open('/b')
  void pages.back()
  await pages.open('/a')
  expect(routes()).toEqual(['home', 'a', 'a'])
})

it('hears first what lies on top before it leaves a page', async () => {
  await pages.open('/a')
  const heard: string[] = []
  const listen = (name: string, stays: boolean) => pages.top!.backHandlers.add(() => {
    heard.push(name)
    return stays
  })
  listen('below', true)
  listen('above', true)
  await pages.back()
  // Handlers are asked from the last one added, and the first `true` ends the asking, so `below`
  // hears nothing.
  expect([heard, routes()]).toEqual([['above'], ['home', 'a']])
})

it('closes only the page that asks, also late', async () => {
  await pages.open('/a')
  const { a } = opened
  await pages.open('/b')
  await a!.close()
  expect(routes()).toEqual(['home', 'b'])
  await a!.close()
  expect(routes()).toEqual(['home', 'b'])
})

it('leaves a dialog the page that it stands on', async () => {
  // On the last page `void` yields undefined, which does not refuse; the relaunch is queued behind
  // the navigation that is running.
  const remove = pages.guard({ back: () => pages.stack.length > 1 || void pages.relaunch('/home') })
  await pages.relaunch('/a')
  const { a } = opened
  await pages.open('/dialog')
  await a!.close()
  expect(routes()).toEqual(['a', 'dialog'])
  await opened.dialog!.close()
  // `a` was only marked as ended while the dialog lay on it. Once the dialog is gone, `settle`
  // closes `a` without awaiting it, and the guard then relaunches, so the test has to wait for
  // both.
  await vi.waitFor(() => expect(routes()).toEqual(['home']))
  remove()
})

/** What somebody on the top page will hear, once the asked page stands. */
async function ask(url: string) {
  const answer = pages.ask<string>(url)
  await vi.waitFor(() => expect(pages.top!.url).toBe(url))
  // The promise is wrapped in an object: returned bare from an async function it would be awaited,
  // and the test would hang before it could answer.
  return { answer }
}

it('answers who asked, once their page shows again', async () => {
  const heard = ({ answer }: Awaited<ReturnType<typeof ask>>) => void answer.then(text => said.push(`heard ${text}`))
  heard(await ask('/a'))
  await opened.a!.answer('first')
  expect(since().slice(-2)).toEqual(['home show', 'heard first'])

  // A notification's page has come above the picker, which answers late.
  heard(await ask('/a'))
  await pages.open('/b')
  await opened.a!.answer('late')
  await opened.a!.answer('twice')
  // `late` is kept because the asker, `home`, still lies under `b`. `twice` cannot replace it, as
  // `a` has left the stack by then.
  expect([routes(), since().includes('heard late')]).toEqual([['home', 'b'], false])
  await pages.back()
  expect(since().slice(-2)).toEqual(['home show', 'heard late'])
})

it('answers a question that was given up with nothing, and not the next one', async () => {
  const left = await ask('/a')
  const { a } = opened
  await pages.back()
  expect(await left.answer).toBeUndefined()

  const next = await ask('/a')
  // Questions are kept by page object and not by route, so the old `a` finds none and closes
  // nothing, while the new `a` stays open.
  await a!.answer('old')
  expect(routes()).toEqual(['home', 'a'])
  // The stack on which somebody asked is gone, and with it the page that would hear.
  await pages.switchTab('/mine')
  await opened.a!.answer('too late')
  expect([await next.answer, routes()]).toEqual([undefined, ['mine']])
  expect(await pages.ask('/nowhere')).toBeUndefined()
})

it('refuses unknown addresses, guarded ones, and leaving where a page says so', async () => {
  // `constructor` is found on any plain object through its prototype, so a lookup in the table
  // alone would let it pass; `Object.hasOwn` refuses it.
  expect(await pages.open('/constructor')).toBe(false)
  const remove = pages.guard({ forward: url => url !== '/b' })
  expect([await pages.open('/a'), await pages.open('/b'), await pages.open('b/')]).toEqual([true, false, false])
  remove()
  stay = true
  expect(await pages.systemBack()).toBe(false)
  stay = false
  await pages.systemBack()
  since()
  await pages.systemBack()
  expect([routes(), since()]).toEqual([['home'], ['quit']])
})

it('carries every value of an address whole', () => {
  const query = { name: 'a&url=x', percent: '100%', empty: '', text: '你好 ?#+' }
  expect(readAddress(pageUrl('/pages/x', query))).toEqual({ route: 'pages/x', query })
  // Half a surrogate pair would make `encodeURIComponent` throw, so it becomes U+FFFD. Below,
  // escapes that cannot be decoded stay as they were written.
  expect(readAddress(pageUrl('/pages/x', { cut: '好\uD83D', whole: '👍' })).query).toEqual({ cut: '好\uFFFD', whole: '👍' })
  expect(readAddress('/pages/x?a=100%&b=%E4%BD')).toEqual({ route: 'pages/x', query: { a: '100%', b: '%E4%BD' } })
})

it('keeps a picture that lies over a page for when that page is seen again', async () => {
  const picture = showOverlay(async () => ({ default: defineComponent(() => () => h('img')) }), {})
  await vi.waitFor(() => expect(topOverlay.value).toBeDefined())
  await pages.open('/a')
  expect(topOverlay.value).toBeUndefined()
  await pages.back()
  expect(topOverlay.value).toBeDefined()
  // While `home` is a kept tab its picture stays open. Forgotten and then left, the page is no
  // longer live, so the picture closes and resolves with nothing.
  pages.forgetTabs()
  await pages.relaunch('/mine')
  expect(await picture).toBeUndefined()
})
