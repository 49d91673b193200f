/*
 * Checks the index store together with the store of things, which shares the changing fields
 * between copies of the same content or circle. Events go in through the index store or a write to
 * one copy, and the expectations read the other copies. Signing in and out runs through the stored
 * user and the 'signedOut' event.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it } from 'vitest'
import { dated } from '@/common/asOf'
import { userInfo } from '@/common/storage'
import { events } from '@/phone/events'
import { useIndexStore } from '.'
import { useThingsStore } from './things'

beforeEach(() => setActivePinia(createPinia()))

it('resets what the filter holds, and leaves the chosen tab of home', () => {
  const index = useIndexStore()
  // `creator` is taken out because a reset must not add a key that the filter does not have.
  const { creator, ...without } = index.filterParams
  index.SET_FILTER_PARAMS({ ...without, keyword: '球', city: '杭州市', quick_filtering: '4', suggest: '1', navType: '2', label_id: '7', lat: '30' } as never)
  index.SET_RESET_PARAMS()
  // `keyword`, `city` and `quick_filtering` are back at their defaults, while the tab, label and
  // position stay.
  expect(index.filterParams).toEqual({ ...without, suggest: '1', navType: '2', label_id: '7', lat: '30' })
})

it('renews known circles in place and appends the others', () => {
  const index = useIndexStore()
  index.SET_INDEX_CIRCLE_DATA({ IsCode: 'Inits', IsList: [{ id: '1' }, { id: '2' }] })
  index.SET_INDEX_CIRCLE_DATA({ IsCode: 'Ajax', IsList: [{ id: '3' }, { id: '2', name: '新' }] })
  // Circle 2 is renewed where it stood, and the unknown 3 goes to the end although it came first
  // in the change.
  expect(index.indexCircleList).toEqual([{ id: '1' }, { id: '2', name: '新' }, { id: '3' }])
  // A change without a list counts as an empty one and removes nothing.
  index.SET_INDEX_CIRCLE_DATA({ IsCode: 'Ajax' })
  expect(index.indexCircleList).toHaveLength(3)
})

it('shows a change of one thing wherever it stands, and keeps the rest apart', () => {
  const things = useThingsStore()
  const card = things.content({ id: '7', label_id: '4', title: '封面', is_like: '0', like_num: 3 })
  // The number 7 and the text '7' are the same id. The third record has the same id under another
  // label and must stay apart.
  const page = things.content({ id: 7, label_id: 4, title: '全文', is_like: '0', like_num: 4 })
  const other = things.content({ id: '7', label_id: '1', title: '活动', is_like: '0', like_num: 0 })
  page.is_like = '1'
  page.like_num = 5
  expect([card, page, other]).toMatchObject([{ title: '封面', is_like: '1', like_num: 5 }, { title: '全文' }, { is_like: '0', like_num: 0 }])

  const listed = things.circle({ id: 'r', member: [], message_num: '', ante: '' })
  const shown = things.circle({ id: 'r', member: 12, message_num: 1 })
  useIndexStore().UPDATE_CIRCLE_DATA({ type: 'roomPrompt', room_id: 'r', message: '来吗', user_id: 'B', SelfUsr: { user_id: 'A' }, chat: { chatRoomId: '' } })
  // The count goes from 1 to 2 in both copies, but `member` remains what each was given.
  expect([listed, shown]).toMatchObject([{ member: [], message_num: 2, content_last: '来吗' }, { member: 12, message_num: 2 }])

  // A moment before the emptying, so that the record below counts as older than it.
  const before = performance.now() - 1
  useIndexStore().UPDATE_CIRCLE_DATA({ type: 'EmptyMessages', room_id: 'r', SelfUsr: {}, chat: { chatRoomId: '' } })
  // An answer that left before the emptying must not bring back the old count and mark. Its
  // `member` is still taken.
  const late = things.circle(dated({ id: 'r', member: 13, message_num: 2, ante: { code: '1' } }, before))
  expect([listed, late]).toMatchObject([{ message_num: '', ante: '' }, { member: 13, message_num: '', ante: '' }])
})

it('keeps the pages of whoever signs in again alive, and nothing of them for others', () => {
  const things = useThingsStore()
  const signIn = (user_id: string) => userInfo.set({ user_id })
  const signOut = () => {
    // The user is cleared first, so listeners to the event already find nobody signed in.
    userInfo.clear()
    events.emit('signedOut')
  }
  // Asks for the same post without `is_like`: whatever shows up there was remembered from
  // elsewhere.
  const post = () => things.content({ id: '7', label_id: '4' })
  signIn('1001')
  const row = things.content({ id: '7', label_id: '4', is_like: '0' })
  signOut()
  expect(post().is_like).toBeUndefined()
  signIn('1001')
  post().is_like = '1'
  // The row made before signing out follows again once the same person is back.
  expect(row.is_like).toBe('1')
  signOut()
  signIn('1002')
  expect(post().is_like).toBeUndefined()
  signOut()
})
