/*
 * Draws the list of reviews and the filter above it in a real document, taps their controls and
 * compares what their listeners hear. `show` mounts a component and sets `place`, where `buttons`
 * and `tap` then look. Props never change after mounting, so a tap shows in the calls alone.
 */
import type { Appraisal } from './appraisal'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, h, nextTick } from 'vue'
import { useUserStore } from '@/store/modules/user'
import EvaluateList from './EvaluateList.vue'
import FilterHeader from './FilterHeader.vue'

// Ownership follows the user in the store, and opening a person does nothing. The store is
// imported inside, because this call is hoisted above the imports.
vi.mock('@/services/people', async () => {
  const { useUserStore } = await import('@/store/modules/user')
  return { isOwn: ({ user_id }: { user_id: string }) => user_id === useUserStore().userInfo.user_id, openPerson: vi.fn() }
})

const said = (id: string, user_id: string) => ({ id, user_id, name: `人${user_id}`, picture: '', review: `话${id}`, creation_time: '昨天' })
/**
 * Each level has fewer answers than it counts: 2 of 5 for the review, 1 of 2 for 'b', none of 3
 * for 'd'. These totals name the buttons tapped below. Only 'b' was written by user '1', the
 * reader.
 */
const review: Appraisal = {
  ...said('a', '2'),
  star: 4,
  like: 3,
  is_like: '1',
  reply_total_count: 5,
  reply: [{ ...said('b', '1'), reply_total_count: 2, reply: [{ ...said('c', '3'), name_: '人1' }] }, { ...said('d', '3'), reply_total_count: 3 }],
}

let place: HTMLElement
let app: ReturnType<typeof createApp>
function show(component: unknown, props: object) {
  place = document.body.appendChild(document.createElement('div'))
  app = createApp({ render: () => h(component as never, props) })
  app.mount(place)
}
const buttons = () => [...place.querySelectorAll('button')].map(it => (it.getAttribute('aria-label') ?? it.textContent).trim())
/**
 * A label goes before the text, and the beginning of the name is enough. `nth` chooses among equal
 * names in the order of the page, from 0.
 */
const tap = (name: string, nth = 0) => [...place.querySelectorAll('button')].filter(it => (it.getAttribute('aria-label') ?? it.textContent).trim().startsWith(name))[nth]!.click()

beforeEach(() => {
  setActivePinia(createPinia())
  useUserStore().SET_USER_INFO({ user_id: '1' })
})
// Every test has to call `show`, or there is nothing to take down here.
afterEach(() => {
  app.unmount()
  place.remove()
})

it('draws what a record has, and controls for those who listen', async () => {
  // Somebody listens for likes, yet the record has no number of them, so no button is drawn. Names
  // of people are buttons too and are filtered out.
  show(EvaluateList, { list: [{ ...review, star: undefined, like: undefined }], onLike: vi.fn() })
  expect([place.querySelectorAll('.stars').length, buttons().filter(name => !name.startsWith('人'))]).toEqual([0, []])
  app.unmount()

  const heard: unknown[] = []
  // Keeps the ids of the records passed and skips elements and undefined. The order shows the
  // path: review, answer, answer to it.
  const hear = (name: string) => (...records: (Appraisal | Element | undefined)[]) => heard.push([name, ...records.flatMap(record => record && 'review' in record ? record.id : [])])
  const names = ['onOpen', 'onLike', 'onComment', 'onRemove', 'onMore', 'onReply', 'onRemoveReply', 'onMoreReplies']
  show(EvaluateList, { list: [review], ...Object.fromEntries(names.map(name => [name, hear(name)])) })
  expect(place.querySelector('.stars')!.getAttribute('aria-label')).toBe('4星')
  tap('喜欢')
  tap('回复')
  tap('回复', 1)
  tap('回复', 2)
  // Only one of them is the reader's own.
  tap('删除')
  expect(buttons().filter(name => name === '删除')).toHaveLength(1)
  // Told apart by their totals: 2 belongs to 'b', 3 to 'd' and 5 to the review itself.
  tap('加载更多（2）')
  tap('加载更多（3）')
  tap('加载更多（5）')
  place.querySelector<HTMLElement>('.words')!.click()
  place.querySelector<HTMLElement>('.replies p')!.click()
  // In the order of the taps. The last two are the words of the review and of an answer: both open
  // the review.
  expect(heard).toEqual([['onLike', 'a'], ['onComment', 'a'], ['onReply', 'a', 'b'], ['onReply', 'a', 'b', 'c'], ['onRemoveReply', 'a', 'b'], ['onMoreReplies', 'a', 'b'], ['onMoreReplies', 'a', 'd'], ['onMore', 'a'], ['onOpen', 'a'], ['onOpen', 'a']])
})

it('takes a label back that is tapped again', async () => {
  const label = vi.fn()
  const nav = vi.fn()
  // Label '7' is chosen from the start, so tapping it asks for an empty one.
  show(FilterHeader, { 'nav': '1', 'label': '7', 'rate': '4', 'list': [{ id: '7', name: '耐心', total: 12 }], 'onUpdate:label': label, 'onUpdate:nav': nav })
  expect(place.querySelector('[aria-selected=true]')!.textContent.trim()).toBe('最新')
  tap('耐心 12')
  tap('晒图评价')
  await nextTick()
  expect([label.mock.calls, nav.mock.calls]).toEqual([[['']], [['2']]])
})
