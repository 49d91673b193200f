/*
 * Runs the chat store against a fake server: `server.answers` sets what a path answers,
 * `server.sentTo` shows what was sent there, and `app.push` brings in a message as if from
 * outside. Each test begins signed in with P, A with 4 unread messages and B with 6, so the total
 * starts at 10 and later sums are counted from there. Many tests are about order: `later` holds an
 * answer back, so that messages, removals or a sign-out can happen while a request is under way.
 */
import type { Conversation } from './current'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { server } from '@/common/api/testing'
import { customModal } from '@/common/customModal'
import { token } from '@/common/storage'
import { events } from '@/phone/events'
import { pages } from '@/phone/pages'
import { phone } from '@/phone/simulate'
import { ui } from '@/phone/ui'
import { useGiftStore } from '@/store/modules/gift'
import { useRootStore } from '@/store/store'
import { entry, signIn } from './testing'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))

const CHAT = '/live-chat/chat'
const LEFT = '/live-chat/history-conversation'

/** An answer that comes when the test says so. */
function later(path: string) {
  let arrive = (_: unknown) => {}
  // A new call puts another promise under the path, while a request that has already begun goes on
  // waiting for the former one. Two calls around two loads therefore let the test choose which
  // answer comes first.
  server.answers[path] = new Promise(resolve => arrive = resolve)
  return (data: unknown) => {
    // A promise may be passed as well: `resolve` follows it, so a rejected one makes the request
    // fail.
    arrive(data)
    // Waits for a real timer, by which time the promise steps that hang on the answer have run.
    // Under fake timers this would not end by itself.
    return new Promise(resolve => setTimeout(resolve))
  }
}

let app: Awaited<ReturnType<typeof signIn>>

beforeEach(async () => {
  // Has to come before the spies below, which it would otherwise take away again.
  vi.restoreAllMocks()
  // True means that the page was opened; a refused page answers false.
  vi.spyOn(pages, 'open').mockResolvedValue(true)
  vi.spyOn(pages, 'relaunch').mockResolvedValue(true)
  app = await signIn([entry('P!'), entry('A', { message_count: 4 }), entry('B', { message_count: 6 })])
})

// Stands here and not in the test, so that a failed test does not leave its fake timers to the
// next one.
afterEach(() => vi.useRealTimers())

describe('lists', () => {
  // 4 + 6 = 10, with P adding nothing. `historyLoading` is expected to be true once the list is
  // there.
  it('sums the unread messages of what it loads', () => {
    expect([app.chat.unreadMessageCount, app.chat.historyUnreadCount, app.chat.historyLoading]).toEqual([10, 10, true])
  })

  it('drops an answer for somebody who has signed out, and one that is older than the list', async () => {
    const first = later(CHAT)
    const loads = [app.chat.refreshChatData()]
    const second = later(CHAT)
    loads.push(app.chat.refreshChatData())
    // The load that began last is answered first, so the older answer that follows must not
    // overwrite it.
    await second({ history: [entry('新')] })
    await first({ history: [entry('旧')] })
    await Promise.all(loads)
    expect(app.names()).toBe('新')

    const late = later(CHAT)
    void app.chat.refreshChatData()
    // The request began with a token and is answered without one; its list belongs to nobody who
    // is still here.
    token.clear()
    app.chat.CLEAR_CHAT_OPTION()
    await late({ history: [entry('别人')] })
    expect([app.names(), app.chat.friendList]).toEqual(['', []])
  })

  it('keeps news that came while an older answer was on its way', async () => {
    const arrive = later(CHAT)
    const load = app.chat.refreshChatData()
    app.push({ type: 'friend', send_id: 'N', name: '新', message: '在吗', picture: '' })
    // Serves loads that begin from here on. The one on its way still gets the list without 新,
    // which must not push the new conversation out.
    server.answers[CHAT] = { history: [entry('新'), entry('A')] }
    await arrive({ history: [entry('A')] })
    await load
    expect(app.names()).toBe('新 A')
  })

  it('loses none of the messages that come while the lists are being loaded', async () => {
    const say = (number: number, send_id = 'A') => app.push({ type: 'friend', send_id, name: send_id, message: `第${number}条`, message_id: `${send_id}${number}`, picture: '' })
    const arrive = later(CHAT)
    const load = app.chat.refreshChatData()
    for (const number of [1, 2, 3])
      say(number)
    say(1, '新')
    // The server had got as far as the second one.
    await arrive({ history: [entry('A', { message: '第2条', message_count: 6 }), entry('B')] })
    await load
    // A had 4 unread. The answer includes two of the three messages, 4 + 2 = 6, so only the third
    // is added: 7. With the one from 新 the total is 8. The single request shows that the messages
    // were fitted in without loading again.
    expect(app.chat.historyList.map(row => [row.name, row.message, row.message_count])).toEqual([['新', '第1条', 1], ['A', '第3条', 7], ['B', '', 0]])
    expect([app.chat.unreadMessageCount, server.sentTo(CHAT).length]).toEqual([8, 1])
  })

  it('counts everything when somebody repeats their words while the lists are being loaded', async () => {
    const say = (id: number) => app.push({ type: 'friend', send_id: 'A', name: 'A', message: '在吗', message_id: String(id), picture: '' })
    say(1)
    const arrive = later(CHAT)
    const load = app.chat.refreshChatData()
    say(2)
    // Whether it has heard the second one, this answer does not say.
    server.answers[CHAT] = { history: [entry('A', { message: '在吗', message_count: 6 })] }
    // Both messages have the same text, so the text cannot tell whether the second is included in
    // these 5. The right count, 4 + 2 = 6, comes from the next load.
    await arrive({ history: [entry('A', { message: '在吗', message_count: 5 })] })
    await load
    expect(app.chat.unreadMessageCount).toBe(6)
  })

  it('counts everything also when they go on repeating them, a moment later', async () => {
    vi.useFakeTimers()
    let said = 4
    let silent = false
    const say = () => app.push({ type: 'friend', send_id: 'A', name: 'A', message: '在吗', message_id: String(++said), picture: '' })
    say()
    // A getter, so that each request meets another message: the list is made first and the message
    // sent after it, which leaves the answer one behind. The first request gets 5 while 6 have
    // been said, the second gets 6 while 7 have been said.
    Object.defineProperty(server.answers, CHAT, { get() {
      const history = [entry('A', { message: '在吗', message_count: said })]
      if (!silent)
        say()
      return { history }
    } })
    await app.chat.refreshChatData()
    // After two answers that were overtaken the load ends all the same and the list counts as
    // loaded, instead of asking on without a pause.
    expect([app.chat.historyLoading, server.sentTo(CHAT).length]).toEqual([true, 2])
    silent = true
    // Nobody speaks any more, so the third request, which waited for a timer, gets the final 7.
    await vi.runAllTimersAsync()
    expect([app.chat.unreadMessageCount, server.sentTo(CHAT).length]).toEqual([7, 3])
  })

  it('shows the open conversation what came while the line was down', async () => {
    const heard = vi.fn()
    events.on('handleChatListFun', heard)
    app.chat.setChatRoomType('friend')
    app.chat.setChatRoomId('A')
    await app.chat.refreshChatData()
    // The 4 messages of A count as read because A is open: 10 - 4 = 6. The open page is told to
    // refresh, as it may have missed some of them.
    expect([heard.mock.calls, app.chat.unreadMessageCount]).toEqual([[['refresh', {}]], 6])
    app.chat.setChatRoomId('P')
    await app.chat.refreshChatData()
    // With P open the same answer counts in full again, and P is told in its turn.
    expect([heard.mock.calls.length, app.chat.unreadMessageCount]).toEqual([2, 10])
    // `events` is shared by the tests of this file, so the listener would go on hearing them.
    events.off('handleChatListFun', heard)
  })

  it('removes a conversation here and on the server', async () => {
    await app.chat.removeHistoryItem({ id: 'A', type: 'friend' })
    // The second removal finds no such conversation and must not post again.
    await app.chat.removeHistoryItem({ id: 'A', type: 'friend' })
    expect([app.names(), app.chat.unreadMessageCount]).toEqual(['P B', 6])
    // What is posted is the list of conversations that stay, not the one that goes. A list that is
    // too short would therefore delete more than was meant.
    expect(server.sentTo(LEFT)).toEqual([{ historical: [{ id: 'P', type: 'friend' }, { id: 'B', type: 'friend' }] }])
  })

  it('does not delete on the server what was only emptied here', async () => {
    app.chat.emptyhistoryList()
    app.push({ type: 'friend', send_id: 'A', name: 'A', message: '在吗', picture: '' })
    expect(app.names()).toBe('A')
    // Only A is known here now. Posting the rest of this list would post nothing to keep and cost
    // P and B, so the full list has to be fetched first.
    await app.chat.removeHistoryItem({ id: 'A', type: 'friend' })
    expect(app.names()).toBe('P B')
    expect(server.sentTo(LEFT)).toMatchObject([{ historical: [{ id: 'P' }, { id: 'B' }] }])
  })

  it('removes at once and for good, and nothing that another phone of the person has begun', async () => {
    const answer = { history: [entry('大鹏', { message_count: 1 }), entry('P!'), entry('A', { message_count: 4 }), entry('B', { message_count: 6 })] }
    const first = later(CHAT)
    const removed = [app.chat.removeHistoryItem({ id: 'A', type: 'friend' })]
    // The row and its 4 messages are gone before the server has answered anything.
    expect([app.names(), app.chat.unreadMessageCount]).toEqual(['P B', 6])
    const second = later(CHAT)
    removed.push(app.chat.removeHistoryItem({ id: 'B', type: 'friend' }))
    // This answer still contains A and B. Both stay hidden, B too, though the load for its own
    // removal is still open; 大鹏, unknown here until now, is taken in with its one message.
    await first(answer)
    expect([app.names(), app.chat.unreadMessageCount]).toEqual(['大鹏 P', 1])
    await second(answer)
    await Promise.all(removed)
    expect(app.names()).toBe('大鹏 P')
    // The last post keeps 大鹏 as well; a list made only from what this phone knew would have
    // deleted it.
    expect(server.sentTo(LEFT).at(-1)).toEqual({ historical: [{ id: '大鹏', type: 'friend' }, { id: 'P', type: 'friend' }] })
    // From now on the server knows better.
    server.answers[CHAT] = answer
    // Removed conversations are held back only until their removal is done. If the server lists
    // them afterwards, they are shown again.
    await app.chat.refreshChatData()
    expect(app.names()).toBe('大鹏 P A B')
  })

  it('deletes nothing when it hears that somebody is a friend no more: the server has done so', async () => {
    server.answers[CHAT] = { history: [entry('大鹏'), entry('B')] }
    app.push({ type: 'DelFriends', friend_id: 'A' })
    // The push gives nothing to await, so the test waits until the reloaded list shows.
    await vi.waitFor(() => expect(app.names()).toBe('大鹏 B'))
    expect(server.sentTo(LEFT)).toEqual([])
  })

  it('keeps what somebody says in a conversation that is being removed', async () => {
    const arrive = later(CHAT)
    const removed = app.chat.removeHistoryItem({ id: 'A', type: 'friend' })
    // Comes before anything was posted, so the removal is given up: A stays, and the server is not
    // asked to delete.
    app.push({ type: 'friend', send_id: 'A', name: 'A', message: '等等', message_id: '9', picture: '' })
    await arrive({ history: [entry('A', { message: '等等', message_count: 5 }), entry('P!'), entry('B')] })
    await removed
    expect([app.names(), server.sentTo(LEFT)]).toEqual(['A P B', []])
  })

  it('brings back what somebody says while the server deletes it', async () => {
    const arrive = later(LEFT)
    const removed = app.chat.removeHistoryItem({ id: 'A', type: 'friend' })
    // Makes sure that the deletion has been sent before A speaks; without this line the message
    // could come earlier, which is the case of the test above.
    await vi.waitFor(() => expect(server.sentTo(LEFT)).toHaveLength(1))
    app.push({ type: 'friend', send_id: 'A', name: 'A', message: '等等', message_id: '9', picture: '' })
    await arrive('')
    await removed
    // The first post left A out. The second names it again, so that the server keeps the
    // conversation too.
    expect(server.sentTo(LEFT).map(({ historical }: any) => historical.map(({ id }: any) => id).join(' '))).toEqual(['P B', 'A P B'])
  })

  // The answers are functions, so that the rejected promise is made only when its test hands it
  // over, not while the tests are being collected.
  it.each([
    ['has come', () => ({ history: [] })],
    ['has failed', () => Promise.reject(new Error('offline'))],
  ])('changes nothing of somebody who has signed in before the list %s', async (_, answer) => {
    // This removal is completed and accounts for the one post expected at the end.
    await app.chat.removeHistoryItem({ id: 'A', type: 'friend' })
    const arrive = later(CHAT)
    // The removal may fail after its person has gone; without the `catch` the rejection would be
    // reported as unhandled.
    app.chat.removeHistoryItem({ id: 'B', type: 'friend' }).catch(() => {})
    // From here on another person is signed in. The removal of B must neither fill their list nor
    // post to their account.
    token.set('another')
    app.chat.CLEAR_CHAT_OPTION()
    await arrive(answer())
    expect([app.names(), server.sentTo(LEFT).length]).toEqual(['', 1])
  })

  it('removes while the lists are being loaded, in whatever order they come', async () => {
    const answer = { history: [entry('A'), entry('B')] }
    const first = later(CHAT)
    void app.chat.refreshChatData()
    const second = later(CHAT)
    void app.chat.refreshChatData()
    void app.chat.removeHistoryItem({ id: 'A', type: 'friend' })
    const third = later(CHAT)
    await second(answer)
    // The function it returns is dropped, so a load that begins after this line gets no answer and
    // cannot be what makes the test pass.
    later(CHAT)
    await first(answer)
    await third(answer)
    // Both older answers still contain A, yet it stays away, and the two loads beside the removal
    // do not cause a second post.
    expect([app.names(), server.sentTo(LEFT)]).toEqual(['B', [{ historical: [{ id: 'B', type: 'friend' }] }]])
  })

  it('brings a conversation back that the server would not delete', async () => {
    server.answers[LEFT] = Promise.reject({ msg: '会话不能删除' })
    // The row had already been taken out; the refusal puts it back with its 4 messages and also
    // reaches the caller.
    await expect(app.chat.removeHistoryItem({ id: 'A', type: 'friend' })).rejects.toEqual({ msg: '会话不能删除' })
    expect([app.names(), app.chat.unreadMessageCount]).toEqual(['P A B', 10])
  })

  it('posts nothing when the full list cannot be had', async () => {
    app.chat.emptyhistoryList()
    app.push({ type: 'friend', send_id: 'A', name: 'A', message: '在吗', picture: '' })
    server.answers[CHAT] = Promise.reject(new Error('offline'))
    // Without the full list nobody can say which conversations to keep, so the removal fails
    // before posting and A is listed again.
    await expect(app.chat.removeHistoryItem({ id: 'A', type: 'friend' })).rejects.toThrow('offline')
    expect([app.names(), server.sentTo(LEFT)]).toEqual(['A', []])
  })
})

// A negative count is raised to 0 before the sum: -4 and 3 give 3, not -1 or 0. NaN counts as 0
// too.
it.each([
  [{ messages: 5, requests: 3 }, 8],
  [{ messages: -4, requests: 3 }, 3],
  [{ messages: Number.NaN, requests: 0 }, 0],
])('shows %o as %i on the icon', async ({ messages, requests }, badge) => {
  app.chat.setUnreadMessageCount(messages)
  app.chat.setUnreadAuthCount(requests)
  // The icon follows the counts with the next tick, not within the setters.
  await nextTick()
  expect(phone.badge).toBe(badge)
})

describe('opening', () => {
  it('marks the conversation read and hands everything to its page', async () => {
    const row = app.chat.historyList[1]!
    await app.chat.openChatPage({ ...row, matching: '1' })
    expect(app.chat.currentData).toMatchObject({ id: 'A', friend_id: 'A', message_count: 0, matching: '1' })
    expect([app.chat.chatRoomType, app.chat.chatRoomId, app.chat.unreadMessageCount]).toEqual(['friend', 'A', 6])
    // The code for a friend is 1; the sums drop by the 4 messages of A, from 10 to 6.
    expect(server.sentTo('/live-chat/empty-messages')).toEqual([{ code: '1', sid: 'A', summary_id: undefined }])
    expect(pages.open).toHaveBeenCalledWith('/pages/subPack/chat/chat')
    // The object taken from the list before the call is left as it was; reading the count afresh
    // needs a new look at the list.
    expect(row.message_count).toBe(4)
  })

  it('replaces all pages when nobody returns to where it was opened', async () => {
    // `from` decides between the two ways: with `activeDetails` the stack is replaced instead of
    // added to.
    await app.chat.openChatPage({ type: 'friend', id: 'A', from: 'activeDetails' })
    expect([vi.mocked(pages.open).mock.calls.length, vi.mocked(pages.relaunch).mock.calls]).toEqual([0, [['/pages/subPack/chat/chat']]])
  })

  it('counts messages again when the page was refused', async () => {
    vi.mocked(pages.open).mockResolvedValue(false)
    await app.chat.openChatCircle({ room_id: 'r' })
    // An open conversation has its messages read as they come. If the id stayed set after a
    // refusal, messages nobody sees would not be counted.
    expect([app.chat.chatRoomId, app.chat.chatRoomType]).toEqual(['', ''])
  })

  it('orders the members, and keeps none of a conversation that was left', async () => {
    const arrive = later('/live-chat/group-members')
    await app.chat.openChatPage({ type: 'group', id: 'g' })
    // The same id with another type is another conversation, so the members that arrive for the
    // group must not be kept here.
    await app.chat.openChatPage({ type: 'room', id: 'g' })
    await arrive({ sql: [{ user_id: '1' }] })
    expect(app.chat.currentGroupData).toEqual({})

    const members = ['A', 'B', 'C', 'D', 'E'].map(user_id => ({ user_id, code: user_id === 'C' ? 'master' : '' }))
    server.answers['/live-chat/group-members'] = { sql: members, administrators: [{ user_id: 'B' }, { user_id: 'E' }] }
    await app.chat.openChatPage({ type: 'group', id: 'g' })
    // Opening the page does not wait for the members, so the test has to.
    await app.chat.membersLoaded()
    // The master C comes first, then the administrators B and E, then A and D in the order in
    // which they were sent.
    expect(app.chat.currentGroupData.sql!.map(member => member.user_id).join('')).toBe('CBEAD')
  })

  it('lists a new conversation with its first message, and only then', async () => {
    server.answers['/chat/contactarr'] = [{ name: '阿杰', picture: 'a.png' }]
    await app.chat.navFriend('N')
    expect(app.names()).toBe('P A B')
    // Kept by hand, because `currentData` changes with the next conversation that is opened.
    const conversation = app.chat.currentData as Conversation
    // Whatever has been opened since.
    await app.chat.openChatPage({ type: 'friend', id: 'A', name: 'A' })
    // The message goes to the conversation handed along, although A is open by now.
    const sent = await app.chat.dispatchSendMessageEvent({ message: '你好', conversation })
    expect(app.chat.historyList[0]).toMatchObject({ type: 'friend', friend_id: 'N', name: '阿杰', message: '你好' })
    // Until this call the new row stands at the very top; afterwards P has its first place back.
    sent()
    expect(app.names()).toBe('P 阿杰 A B')
    await app.chat.dispatchSendMessageEvent({ message: '还在吗', conversation })
    // Three at the start and one new: a further message finds the row and adds none.
    expect(app.chat.historyList).toHaveLength(4)
  })

  it('has read the first message of a conversation that is open', () => {
    app.chat.setChatRoomType('friend')
    app.chat.setChatRoomId('N')
    app.push({ type: 'friend', send_id: 'N', name: '新', message: '在吗', message_id: '1', picture: '' })
    expect([app.chat.historyList[0]!.message_count, app.chat.unreadMessageCount]).toEqual([0, 10])
    // The server is told that the message was read, otherwise it would count it with the next
    // load.
    expect(server.sentTo('/live-chat/empty-messages')).toHaveLength(1)
  })

  it('leaves a circle unread for whoever opens it only to publish', async () => {
    const room = { type: 'room', send_id: 'R', name: '夜骑', picture: '' } as const
    app.push({ ...room, message: '几点出发', message_id: '1' })
    // With `roomOpen` the circle is opened but not read: the message before it and the one after
    // it both count, 10 + 2 = 12.
    await app.chat.openChatCircle({ room_id: 'R', params: { roomOpen: '1' } })
    app.push({ ...room, message: '八点', message_id: '2' })
    // The circle is at index 1 because P keeps the first place.
    expect([app.chat.historyList[1]!.message_count, app.chat.unreadMessageCount]).toEqual([2, 12])
    await app.chat.openChatCircle({ room_id: 'R' })
    expect([app.chat.historyList[1]!.message_count, app.chat.unreadMessageCount]).toEqual([0, 10])
  })

  it('finds customer service', async () => {
    await app.chat.navService('s2')
    expect(app.chat.currentData).toMatchObject({ system_id: 's2', type: 'system' })
    // An id that is not found leads to `s1` instead of failing.
    await app.chat.navService('gone')
    expect(app.chat.currentData).toMatchObject({ system_id: 's1' })
  })

  it('leaves it to the way there to ask a guest for the login', async () => {
    useRootStore().SET_IS_LOGIN(false)
    await app.chat.openChatCircle({ room_id: '201' })
    expect(pages.open).toHaveBeenCalledWith('/pages/subPack/chat/chat')
    // The page lies in a folder that needs a login, so trying to open it is enough. No
    // conversation may be marked as open and nothing may be sent for a guest.
    expect([server.sent, app.chat.chatRoomId]).toEqual([[], ''])
  })

  it.each(['navFriend', 'navService'] as const)('asks for the login before %s', async (open) => {
    useRootStore().SET_IS_LOGIN(false)
    vi.spyOn(customModal, 'showModal').mockResolvedValue()
    await app.chat[open]('N')
    // The way to the login page goes on after the call has returned, hence the wait.
    await vi.waitFor(() => expect(pages.open).toHaveBeenCalledWith('/pages/login/login'))
    expect(server.sent).toEqual([])
  })
})

describe('what the server is told', () => {
  it('is where the user is now, not where they were when it last answered', async () => {
    const arrive = later('/live-chat/chatting-app')
    void app.chat.imPushColse()
    // Called while the first request is unanswered. Both have to go out in this order, and the
    // late answer to the first must not set the state back.
    void app.chat.imPushOpen()
    await arrive('')
    expect(server.sent.map(([path]) => path)).toEqual(['/live-chat/chatting-app', '/live-chat/quit-chat-app'])
    expect(app.chat.imPushState).toBe(true)
  })

  it('has type codes of its own for each request', async () => {
    vi.spyOn(customModal, 'showModal').mockResolvedValue()
    for (const chatType of ['friend', 'group', 'system', 'server', 'room'] as const) {
      app.chat.removeBarBadge({ type: chatType, id: '1' })
      await app.chat.clearChatHistory({ chatId: '1', chatType })
      await app.chat.setChatBackgroundImage({ chatId: '1', chatType, src: '' })
    }
    // `join` turns undefined into nothing, so a type without a code leaves no gap in the string,
    // just like one without a request.
    const codes = (path: string, field: string) => server.sentTo(path).map(params => (params as Record<string, string>)[field]).join('')
    // In the first string the five digits follow the five types: friend 1, group 2, system 4,
    // server 3, room 4. The shorter strings show that the other two requests do not have a code
    // for each type.
    expect([codes('/live-chat/empty-messages', 'code'), codes('/live-chat/clear-chat-history', 'type'), codes('/live-chat/chat-background', 'type')]).toEqual(['12434', '1234', '012'])
  })

  it('fails aloud', async () => {
    server.answers['/live-chat/top-conversation'] = Promise.reject({ msg: '置顶已满' })
    // Does not reject: the refusal is caught in the store, and the toast is the only sign of it.
    await app.chat.historyItemToTopping({ id: 'A', type: 'friend', code: 1 })
    expect(ui.toast?.title).toBe('置顶已满')
  })
})

describe('hand-offs', () => {
  it.each([
    ['opens', [{ name: '阿杰', picture: '' }], undefined],
    ['cannot open, which is told', [], '该用户不存在或已注销'],
  ])('wait for the next conversation, and no longer when it %s', async (_, people, told) => {
    // `ui` is shared, so a toast from an earlier test would be taken for one of this test.
    Object.assign(ui, { toast: undefined })
    const arrive = later('/chat/contactarr')
    const wishes = () => [useGiftStore().isOpenGiftBox, app.chat.activeChatSendMsg.msg]
    useGiftStore().SET_IS_OPEN_GIFT_BOX(true)
    app.chat.SET_CHAT_MSG({ msg: '你好' })
    // While the page is opening, the gift box and the message have to be there still, as the new
    // page is to find them. In the second case nobody is found and this is not called.
    vi.mocked(pages.open).mockImplementationOnce(async () => {
      expect(wishes()).toEqual([true, '你好'])
      return true
    })
    const opened = app.chat.navFriend('N')
    await arrive(people)
    await opened
    // Both wishes are used up either way; after a failure they would otherwise turn up in
    // whichever conversation is opened next.
    expect([...wishes(), ui.toast?.title]).toEqual([false, undefined, told])
  })

  it('keeps the price of the friend who is open', async () => {
    server.answers['/live-chat/get-chat-money'] = { chat_money_gift_id: '3', chat_money_gift_title: '玫瑰' }
    const asked = app.chat.getChatMoney('A')
    // B is opened before the price of A has come, so that answer must not make B cost anything.
    app.chat.setChatRoomId('B')
    await asked
    expect(app.chat.isUserChatCharge).toBe(false)
    await app.chat.getChatMoney('B')
    expect([app.chat.isUserChatCharge, app.chat.chatMoneyOption.chat_money_gift_title]).toEqual([true, '玫瑰'])
  })

  it('lets the user pick ten messages, all in one conversation', async () => {
    app.chat.SET_IS_CHECK_CHAT_LIST({ show: true, type: 'shareCircle' })
    for (let id = 0; id < 11; id++)
      app.chat.SET_CHECK_CHAT_LIST({ id: String(id) })
    // Eleven are tried, ids 0 to 10; the last one is refused with a toast.
    expect([app.chat.checkChatList.length, ui.toast?.title]).toEqual([10, '一次最多只能勾选10条'])
    // Choosing a message again takes it out, which leaves 9.
    app.chat.SET_CHECK_CHAT_LIST({ id: '0' })
    expect(app.chat.checkChatList).toHaveLength(9)
    // Without an argument the picking ends, and both the list and its type are emptied.
    app.chat.SET_IS_CHECK_CHAT_LIST()
    expect([app.chat.checkChatList, app.chat.checkChatListType]).toEqual([[], ''])

    await app.chat.openChatPage({ type: 'room', id: 'r' })
    app.chat.SET_IS_CHECK_CHAT_LIST({ show: true, type: 'shareDynamic' })
    app.chat.SET_CHECK_CHAT_LIST({ id: '0' })
    // Opening another conversation ends the picking, so that messages of two conversations cannot
    // be mixed.
    await app.chat.openChatPage({ type: 'friend', id: 'A' })
    expect([app.chat.isCheckChatList, app.chat.checkChatList]).toEqual([false, []])
  })
})
