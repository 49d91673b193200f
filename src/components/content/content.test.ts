/*
 * Mounts a content page over a pretend server and checks what readers can do on it. `show` feeds
 * one record through `useContent` into `ContentFrame`, and the tests then tap its buttons or
 * change the stores. Editing and contacting the author are called directly, without a page. The
 * stores are new for each test and the server's log is emptied, so a test sees just its own
 * requests.
 */
import type { ContentDetails } from '@contract'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { createApp, h } from 'vue'
import { server } from '@/common/api/testing'
import { events } from '@/phone/events'
import { pageKey } from '@/phone/page'
import { pages } from '@/phone/pages'
import { useChatStore } from '@/store/modules/chat'
import { useThingsStore } from '@/store/modules/things'
import { useUserStore } from '@/store/modules/user'
import { useRootStore } from '@/store/store'
import { contactAuthor, editContent } from './actions'
import ContentFrame from './ContentFrame.vue'
import { useContent } from './useContent'

// Requests go to the pretend server, whose log `server.sentTo` reads.
vi.mock('@/common/api/api', () => import('@/common/api/testing'))
// The rest of the module stays real. The dialog answers yes at once, so a tap on delete or buy
// goes straight through its question.
vi.mock('@/phone/ui', async original => ({ ...await original<object>(), dialog: vi.fn(async () => true), toast: vi.fn() }))

/**
 * By default the reader is the author, as `user_id` is the one signed in below, and no member of
 * the circle. The joining test needs that '0' to start from.
 */
const content = {
  id: '9',
  label_id: '5',
  user_id: 'me',
  room_id: '201',
  message_id: '77',
  title: '陪练一小时',
  type_str: '羽毛球',
  file_arr: [],
  author_info: { name: '大鹏', picture: '' },
  card_info: { id: '77', user_id: 'me', content: '', status: '21', bz: { id: '9' } },
  room_info: { id: '201', name: '夜场', picture: '', member_count: 3, is_member: '0', is_like: '0', like_num: '喜欢' },
} satisfies ContentDetails

beforeEach(() => {
  setActivePinia(createPinia())
  useUserStore().SET_USER_INFO({ user_id: 'me' })
  server.reset()
})

/** The page of one thing, as it is drawn. */
async function show(record: Partial<ContentDetails> = {}) {
  // The merge is shallow: a test that changes one field of `room_info` has to spread the rest of
  // it itself.
  const load = vi.fn(async () => ({ data: { ...content, ...record } }))
  const place = document.createElement('div')
  // Set while `mount` runs `setup`, so it is there before anything is awaited.
  let from!: ReturnType<typeof useContent>
  createApp({
    setup() {
      // Called within `setup`, so that its watchers belong to this component.
      from = useContent(content, load)
      return () => h(ContentFrame as never, { from })
    },
  }).provide(pageKey, { listeners: {}, backHandlers: new Set() } as never).mount(place)
  await vi.waitFor(() => expect(place.querySelector('main')).toBeTruthy())
  // Buttons that show just an icon have no text and are left out. The list is taken once, and does
  // not follow later drawing.
  return { load, from, buttons: [...place.querySelectorAll('button')].filter(({ textContent }) => textContent.trim()) }
}

// The last column holds the labels in the order of the page, joined by spaces. A love card names
// neither author nor circle, so nothing is left to tap.
it.each([
  ['its author', {}, '编辑 删除 大鹏 夜场 关注 喜欢 评论 分享'],
  ['the author of a task', { label_id: '14' }, '删除 大鹏 夜场 关注 喜欢 评论 分享'],
  ['somebody else', { user_id: 'you' }, '大鹏 夜场 关注 喜欢 评论 分享'],
  ['who wants to buy', { user_id: 'you', label_id: '7' }, '大鹏 夜场 关注 喜欢 评价 分享'],
  ['who looks at a love card', { user_id: 'you', label_id: '8' }, ''],
])('offers %s what they can do', async (_, record, buttons) => {
  // The circle's button also counts its members, three in this record; that part is cut off to
  // compare the name alone.
  const shown = (await show(record)).buttons
  expect(shown.map(({ textContent }) => textContent.trim().replace('3成员', '')).join(' ')).toBe(buttons)
})

it('goes back once it is deleted, and tells the page below', async () => {
  const close = vi.spyOn(pages, 'close').mockResolvedValue(true)
  const refreshed = vi.fn()
  events.once('refreshData', refreshed)
  const { buttons } = await show()
  buttons.find(({ textContent }) => textContent.includes('删除'))!.click()
  await vi.waitFor(() => expect(refreshed).toHaveBeenCalled())
  // Exactly one request, with the kind beside the id.
  expect(server.sentTo('/circle/release')).toEqual([{ code: '3', id: '9', label: '5' }])
  expect(close).toHaveBeenCalledTimes(1)
})

// An empty `room_id` leads to the form's own page. With a circle, the chat opens instead and is
// told which content to edit.
it.each([['1', '', 'release/editActivity'], ['1', '201', 'room'], ['6', '201', 'room']])('edits kind %s of circle "%s" in its own form', async (label_id, room_id, where) => {
  const open = vi.spyOn(pages, 'open').mockResolvedValue(true)
  const enter = vi.spyOn(useChatStore(), 'openChatCircle').mockResolvedValue()
  await editContent({ id: '9', label_id, room_id })
  // Comparing all calls also proves that there was just one.
  expect(where === 'room' ? enter.mock.calls : open.mock.calls).toEqual([[where === 'room' ? { room_id, params: { roomActiveId: '9', labelCode: label_id } } : '/pages/subPack/release/editActivity?id=9']])
})

it('comes again when its reader has joined the circle elsewhere', async () => {
  const { load } = await show()
  // A number here, while the record said '0' as text: the watcher in `useContent` has to see the
  // change all the same.
  useThingsStore().circle({ id: '201', is_member: 1 })
  // Once for `show`, once for having joined.
  await vi.waitFor(() => expect(load).toHaveBeenCalledTimes(2))
})

it('loads again for whoever has joined and still cannot see it', async () => {
  // `gateOf` still answers 'follow' for a member as long as the record says 'yes', so the page
  // offers to try again.
  const { load, buttons } = await show({ user_id: 'you', visible_after_following: 'yes', room_info: { ...content.room_info, is_member: '1' } } as never)
  buttons.find(({ textContent }) => textContent.includes('点击重试'))!.click()
  await vi.waitFor(() => expect(load).toHaveBeenCalledTimes(2))
})

it('opens to members what is for them, and leaves the contact to be paid for', async () => {
  useRootStore().isLogin = true
  // Kind '5' does not unlock by its price, so `buy_static` '0' is no gate. What closes it is
  // `vip_money` 30 with `buy_vip` '0', and currency type '0' leaves one plan, for good.
  const gates = { user_id: 'you', buy_static: '0', buy_vip: '0', vip_money: '30', vip_zv_currency_type: '0' } as const
  const { load, from, buttons } = await show(gates)
  // Any later load fails, so the '1' expected below cannot have come with a new record.
  load.mockRejectedValue({ code: 500 })
  buttons.find(({ textContent }) => textContent.includes('开通永久会员'))!.click()
  await vi.waitFor(() => expect(from.data).toMatchObject({ buy_vip: '1', buy_static: '0' }))
})

it('hands its card to whoever is asked about it, without buttons', async () => {
  useRootStore().isLogin = true
  const open = vi.spyOn(useChatStore(), 'openChatPage').mockResolvedValue()
  // A broker, who answers for its author.
  await contactAuthor({ ...content, user_id: 'you' })
  // The card goes out under the author's id instead of its own 'me', and its `bz` keeps the id
  // while `button` is added.
  expect(open).toHaveBeenCalledWith(expect.objectContaining({ friend_id: 'you', ajax: 'active', active_source_room_id: '201', sendActiveCard: { item: { ...content.card_info, user_id: 'you', bz: { id: '9', button: 'close' } } } }))
})
