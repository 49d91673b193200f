/*
 * Pushes frames into a signed-in chat store and checks what comes of them: rows and their order,
 * unread counts, events, dialogs, and requests to a fake server. Before each test the spies are
 * undone, the listeners are renewed and a new sign-in builds the same four conversations, so the
 * numbers and orders expected below start from there. Most tests push plain objects through
 * `app.push` and then read the stores. Where a handler starts work that it doesn't wait for, the
 * test polls with `vi.waitFor`.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { server } from '@/common/api/testing'
import { chatInputNotSent } from '@/common/storage'
import { events } from '@/phone/events'
import { pages } from '@/phone/pages'
import { phone } from '@/phone/simulate'
import { ui } from '@/phone/ui'
import { calls } from '@/store/calls'
import { useGiftStore } from '@/store/modules/gift'
import { useIndexStore } from '@/store/modules/index'
import { useOrderStore } from '@/store/modules/order'
import { entry, signIn } from '../testing'

// Vitest hoists this call above the imports, so the stores talk to the fake server from their
// first import on. `server` above comes from the same module.
vi.mock('@/common/api/api', () => import('@/common/api/testing'))

/**
 * Goes up with each built message and isn't reset between tests, so two built messages differ in
 * id unless a test sets one.
 */
let said = 0
/**
 * By default a plain text from friend B. `fields` comes last and can replace everything, the id as
 * well; without a fresh id a second message would be dropped as a repeat.
 */
const message = (fields: object = {}) => ({ type: 'friend', send_id: 'B', name: 'B', picture: '', message: '在吗', message_id: String(++said), status: '0', bz: '', send_time_group: '10:00', SignUrl: '', ...fields })
/**
 * In a group `send_id` is the conversation and `send_id_people` the one who wrote, which is what
 * decides whether the message is the user's own.
 */
const groupMessage = (fields: object = {}) => message({ type: 'group', send_id: 'g', send_id_people: 'B', name: '夜跑', ...fields })

/**
 * One spy for all the listened events. The event's name is its first argument, so a single
 * assertion covers both name and payload.
 */
const heard = vi.fn()
const names = ['chatListenMessage', 'handleChatListFun', 'setMsgId', 'verifyHandle', 'onChatPageEvent'] as const
let app: Awaited<ReturnType<typeof signIn>>

beforeEach(async () => {
  // Undoes what the last test spied on, such as `pages.top` or `calls.now`, before new spies are
  // set.
  vi.restoreAllMocks()
  heard.mockClear()
  names.forEach((name) => {
    // The event bus outlives a test. Without this, listeners would pile up and one event would be
    // heard several times.
    events.off(name)
    events.on(name, (...args) => heard(name, ...args))
  })
  vi.spyOn(pages, 'open').mockResolvedValue(true)
  // The start for every test: P is pinned, A has nothing unread, B has two unread messages and the
  // group g none, so the total is 2.
  app = await signIn([entry('P!'), entry('A'), entry('B', { message_count: 2 }), entry('夜跑', { type: 'group', group_id: 'g' })])
})

describe('messages', () => {
  // `total` is the unread count of all conversations, `own` that of the row. From 2 and 2, a
  // message of B gives 3 and 3; one that the user wrote elsewhere leaves the total at 2 and the
  // group at 0.
  it.each([
    ['from somebody else', message(), { total: 3, own: 3 }],
    ['from oneself on another phone', groupMessage({ send_id: 'g', send_id_people: 'me' }), { total: 2, own: 0 }],
    ['in a new conversation', message({ send_id: 'N', name: 'N' }), { total: 3, own: 1 }],
    ['with an id that is a number', message({ send_id: 'B', status: 0, message_id: 1 }), { total: 3, own: 3 }],
  ])('%s', (_, frame, { total, own }) => {
    app.push(frame)
    const row = app.chat.historyList.find(item => item.name === frame.name)!
    expect([app.chat.unreadMessageCount, row.message_count, row.message, row.time]).toEqual([total, own, '在吗', '10:00'])
  })

  // Both frames have the same `message_id`, so the second is dropped before it counts: 2 becomes
  // 3, not 4.
  it('counts a message once that comes twice', () => {
    const frame = message()
    app.push(frame)
    app.push(frame)
    expect([app.chat.unreadMessageCount, app.chat.historyList[1]!.message_count]).toEqual([3, 3])
  })

  // A conversation that isn't listed yet goes even above the pinned P. B, which is listed, moves
  // only to the place below P, and so does N with its second message.
  it('keeps new conversations at the very top until they move again', () => {
    app.push(message({ send_id: 'N', name: 'N' }))
    expect(app.names()).toBe('N P A B 夜跑')
    app.push(message())
    expect(app.names()).toBe('N P B A 夜跑')
    app.push(message({ send_id: 'N', name: 'N' }))
    expect(app.names()).toBe('P N B A 夜跑')
  })

  // A group may have the same id as a friend, so B alone doesn't make it the open conversation.
  it('goes to the open page and counts as read there, but only by type and id', () => {
    app.chat.setChatRoomType('friend')
    app.chat.setChatRoomId('B')
    app.push(groupMessage({ send_id: 'B', name: '同号的群' }))
    expect(heard).not.toHaveBeenCalled()
    app.push(message())
    expect(heard).toHaveBeenCalledWith('chatListenMessage', expect.objectContaining({ friend_id: 'B', message: '在吗' }))
    // B's two unread messages are gone since its conversation was opened, and its new one doesn't
    // count. What is left is the one of the group with the same id.
    expect(app.chat.unreadMessageCount).toBe(1)
    expect(server.sentTo('/live-chat/empty-messages')).toEqual([{ code: '1', sid: 'B', summary_id: undefined }])
  })

  // Five messages in a row cost one request. Closing the conversation sends one more, or the
  // server would go on counting the later ones as unread.
  it('tells the server of a lively conversation now and then, and of the rest before it closes', () => {
    app.chat.setChatRoomType('friend')
    app.chat.setChatRoomId('B')
    const told = () => server.sentTo('/live-chat/empty-messages').length
    Array.from({ length: 5 }, () => app.push(message()))
    expect(told()).toBe(1)
    app.chat.setChatRoomId('')
    expect(told()).toBe(2)
  })

  it('marks who was mentioned, and tells the open list', () => {
    // `ante` maps user ids to their mentions. Only the entry of the signed-in user matters; B's
    // empty list is there to be passed over.
    const mention = { unite_type: '@', unite_id: ['me'], ante: { me: [{ id: '1' }], B: [] } }
    app.push(groupMessage(mention))
    // The time is not the frame's 10:00, because a mention hands only its mark to the row and not
    // the fields of the frame.
    expect(app.chat.historyList[1]).toMatchObject({ name: '夜跑', ante: { code: '1' }, time: '刚刚' })
    expect(heard).not.toHaveBeenCalled()
    app.chat.setChatRoomType('group')
    app.chat.setChatRoomId('g')
    app.push(groupMessage(mention))
    expect(heard).toHaveBeenCalledWith('handleChatListFun', 'unite', { data: [{ id: '1' }] })
  })

  // Both pushes carry one `message_id`, so the second ends at the check for repeats. The member's
  // name and picture come from `name_` and `picture_`, as `name` and `picture` are already taken.
  it('adds who joins the open room to its members, once', () => {
    app.chat.setChatRoomType('room')
    app.chat.setChatRoomId('r')
    const joined = message({ type: 'room', send_id: 'r', send_id_people: 'N', name_: '新人', picture_: 'n.png', status: '11' })
    app.push(joined)
    app.push(joined)
    expect(app.chat.currentGroupData.sql).toEqual([{ user_id: 'N', name: '新人', picture: 'n.png' }])
  })

  // The last column is where the gift may be shown, which follows from the route of the top page;
  // undefined means that no gift is shown at all. `other` is read by the test alone, to address
  // the gift to B.
  it.each([
    ['a friend', message(), 'pages/index/index', 'all'],
    ['a group, on the messages tab', groupMessage(), 'pages/chat/index', 'chatList'],
    ['a group, inside a conversation', groupMessage(), 'pages/subPack/chat/chat', ''],
    ['a group, for somebody else', groupMessage({ other: true }), 'pages/index/index', undefined],
    ['a circle', message({ type: 'room' }), 'pages/index/index', undefined],
  ])('shows gifts from %s', (_, frame, route, showSeeOptType) => {
    // `top` is a getter, so it takes a spy on 'get'; a plain method spy wouldn't replace it.
    vi.spyOn(pages, 'top', 'get').mockReturnValue({ route } as never)
    const bz = JSON.stringify({ gift_url: 'rose.png', title: '玫瑰', name2: { user_id: 'other' in frame ? 'B' : 'me' } })
    app.push({ ...frame, status: '8', bz })
    expect(useGiftStore().giftOption).toEqual(showSeeOptType === undefined ? {} : { giftUrl: 'rose.png', giftName: '玫瑰', giftTitle: '收到礼物玫瑰', send_user: 'B', showSeeOptType })
  })

  // Covers text that isn't JSON, JSON that isn't a record, types without a handler and known types
  // without their fields. 'constructor' would be found on a plain object, but not in the Map of
  // handlers.
  it('outlives frames that are broken or unknown', () => {
    vi.spyOn(console, 'warn').mockReturnValue()
    const before = JSON.stringify(app.chat.$state)
    ;['no json', '[]', '7', '{}', '{"type":"constructor"}', '{"type":"msg_friend_agree"}', '{"type":"CreateGroup"}', '{"type":"messageTop"}'].forEach(app.chat.receiveMessage)
    // Comparing the whole state as text also catches a handler that changed something before it
    // threw.
    expect(JSON.stringify(app.chat.$state)).toBe(before)
    // `bz` can't be parsed here, yet the message has been counted before its gift is looked at: 2
    // becomes 3.
    app.push(message({ status: '8', bz: '{' }))
    expect(app.chat.unreadMessageCount).toBe(3)
  })
})

// The conversation moves up to index 1, right below the pinned P, and its unread count stays 0
// because the user wrote the message.
it('confirms what the user sent, and lists the conversation', () => {
  app.push({ type: 'SendBtnCallback', message_id: '9', bz: '{}', receive_id: 'A', name: 'A', picture: '', message: '你好', send_time_group: '11:00' })
  expect(heard).toHaveBeenCalledWith('setMsgId', { id: '9', bz: '{}', type: 'friend', receive_id: 'A' })
  expect(app.chat.historyList[1]).toMatchObject({ name: 'A', message: '你好', time: '11:00', message_count: 0 })
})

// One request adds to the requests and to the messages, and unlike a message it counts again when
// the same frame comes twice: 0 becomes 2, and 2 becomes 4.
it('counts a request twice over and notifies of it', async () => {
  const request = { type: 'message_box', message_box_id: '1', name: '验证消息', picture: '', message: '' }
  app.push(request)
  app.push(request)
  expect([app.chat.unreadAuthCount, app.chat.unreadMessageCount, app.chat.historyList[1]!.message_count]).toEqual([2, 4, 2])
  expect(phone.notifications.at(-1)).toBe('您有一条新的消息验证信息')
  // The badge is the sum of both counts, 4 + 2. It is set later than the counts, hence the wait.
  await vi.waitFor(() => expect(phone.badge).toBe(6))
  // Takes the row's two out of the messages, 4 - 2, and sets the requests to 0.
  app.chat.removeBarBadge({ type: 'message_box', message_box_id: '1' })
  expect([app.chat.unreadAuthCount, app.chat.unreadMessageCount]).toEqual([0, 2])
  // The server's count comes as text, and still one more request makes it the number 2 and not
  // '11'.
  app.push({ type: 'Messages_box_count', data: '1' })
  app.push({ type: 'Add' })
  expect(app.chat.unreadAuthCount).toBe(2)
})

describe('contacts', () => {
  // A is a friend already and must not be listed twice; N is new and goes first. The draft for h
  // is from an earlier membership and has to be gone after joining again.
  it('files new friends and groups, and forgets those that go', async () => {
    chatInputNotSent.setOne('group', 'h', { content: '旧草稿' })
    for (const user_id of ['A', 'N'])
      app.push({ type: 'Msg_agree_friend_min', code: 'msg_friend_agree', user_id, name: user_id === 'N' ? '新人' : 'A', picture: '' })
    app.push({ type: 'add_in_group', group_id: 'h', group_number: '8', name: '羽毛球', picture: '', master_id: 'B', data: '1' })
    expect(app.chat.friendList[0]!.list.map(row => row.name)).toEqual(['新人', 'A'])
    expect(app.chat.groupList[1]!.list[0]).toMatchObject({ id: 'h', verification: '1' })
    expect(app.names()).toBe('羽毛球 新人 P A B 夜跑')
    expect(chatInputNotSent.getOne('group', 'h')).toBeNull()

    app.push({ type: 'DelFriends', friend_id: 'N' })
    app.push({ type: 'QuitGroupChat', group_id: 'h' })
    // Leaving the list is not awaited by the handlers, so the rows may go a moment after the push.
    await vi.waitFor(() => expect(app.names()).toBe('P A B 夜跑'))
    expect(app.chat.friendList[0]!.list.map(row => row.name)).toEqual(['A'])
    expect(app.chat.groupList[1]!.list.map(row => row.id)).toEqual(['g'])
  })

  // A new folder goes to index 1, behind the default one, so the later of two comes first. The
  // rename sends the id as the number 5 and still finds the folder '5'.
  it('keeps the folders', () => {
    const folders = () => app.chat.friendList.map(folder => folder.name)
    app.push({ type: 'FriendsGroupAdd', id: '5', name: '球友' })
    app.push({ type: 'FriendsGroupAdd', id: '6', name: '同事' })
    app.push({ type: 'FriendsGroupUpdate', id: 5, name: '跑友' })
    expect(folders()).toEqual(['我的好友', '同事', '跑友'])
    app.push({ type: 'FriendsGroupDel', id: '6' })
    expect(folders()).toEqual(['我的好友', '跑友'])
    // The deleted folder was empty, so nobody has to be filed anew and no request goes out.
    expect(server.sent).toEqual([])
  })

  // A is in the folder that goes. Right after the push the default folder is still empty; only the
  // reloaded lists bring A back, which makes its length 1.
  it('asks the server where the friends of a deleted folder are now', async () => {
    app.chat.friendList[0]!.list = []
    app.chat.friendList.push({ id: '5', name: '球友', list: [{ friend_id: 'A', friend_remark: '', name: 'A', picture: '', status: '0' }] })
    app.push({ type: 'FriendsGroupDel', id: '5' })
    await vi.waitFor(() => expect(app.chat.friendList.map(({ list }) => list.length)).toEqual([1]))
  })

  // The frame has neither owner nor verification: the user becomes the owner, and the verification
  // is the one chosen before.
  it('gives a group that the user creates the chosen verification', () => {
    app.chat.setCreateGroupVerification('1')
    app.push({ type: 'CreateGroup', param: { code: '1', group_id: 'n', group_number: '9', name: '新群', picture: '' } })
    expect(app.chat.groupList[0]!.list).toEqual([{ id: 'n', name: '新群', avatar: '', group_number: '9', master_id: 'me', verification: '1' }])
    expect(app.chat.historyList[0]).toMatchObject({ type: 'group', group_id: 'n', master_id: 'me' })
  })

  // `told` lists the dialogs expected while the group is open. Its owner gets none, having
  // dissolved it themselves.
  it.each([
    ['KickedOut', 'A', ['您已被移除当前群聊！']],
    ['DelGroup', 'A', ['该群聊已被解散！']],
    ['DelGroup', 'me', []],
  ] as const)('%s of a group of %s: whoever is looking at it reads what has happened', (type, master_id, told) => {
    app.push({ type, group_id: 'g' })
    expect(ui.dialogs).toHaveLength(0)
    // The first push took the group off the list, so a message brings it back before it is opened.
    app.push(groupMessage())
    app.chat.setCurrentGroupData({ master_id })
    app.chat.setChatRoomType('group')
    app.chat.setChatRoomId('g')
    app.push({ type, group_id: 'g' })
    // `splice(0)` reads the dialogs and empties them, so that the next case again starts with
    // none.
    expect(ui.dialogs.splice(0).map(({ content }) => content)).toEqual(told)
  })

  // The open group belongs to the user, the dissolved one doesn't. Ownership has to be looked up
  // for g; taken from the open group, it would keep the dialog away.
  it('tells whoever talks in the call of a group why it has ended, also when their own group is open', () => {
    vi.spyOn(calls, 'now').mockReturnValue({ LEAVE_GROUP: () => true } as unknown as ReturnType<typeof calls.now>)
    app.chat.setCurrentGroupData({ master_id: 'me' })
    app.chat.setChatRoomType('group')
    app.chat.setChatRoomId('own')
    app.push({ type: 'DelGroup', group_id: 'g' })
    expect(ui.dialogs.splice(0).map(({ content }) => content)).toEqual(['该群聊已被解散！'])
  })
})

// Each frame is pushed with the same id under another type, with the right type and id, and with
// another id. Only the second may change the name.
describe('changes of names reach the open conversation only when they are about it', () => {
  const remark = (type: string, sid: string) => ({ type: 'remarkUp', friend_remark: '新名', param: { type, sid, friend_remark: '新名' } })
  const group = { type: 'CreateGroup', param: { code: 'update', group_id: 'g', group_number: '', name: '新名', picture: '' } }
  it.each([
    [{ type: 'remarks_modify', friend_id: 'A', friend_remark: '新名' }, 'friend', 'A', 'friend_remark'],
    [remark('1', 'g'), 'group', 'g', 'friend_remark'],
    [remark('2', 'r'), 'room', 'r', 'friend_remark'],
    [group, 'group', 'g', 'name'],
    [{ type: 'CreateRoom', param: { data: { code: '2', name: '新名', room_id: 'r' } } }, 'room', 'r', 'name'],
    [{ type: 'CreateRoom', param: { data: { code: '2', name: '新名' } } }, 'room', 'r', 'name'],
  ] as const)('%o', (frame, type, id, field) => {
    // Puts the old name back before each push, so one call can't pass on the strength of the one
    // before.
    const open = (type: 'friend' | 'group' | 'room' | 'system', id: string) => {
      app.chat.setCurrentData({ type, id, [field]: '旧名' })
      app.chat.setChatRoomType(type)
      app.chat.setChatRoomId(id)
      app.push(frame)
      return app.chat.currentData[field]
    }
    expect([open('system', id), open(type, id)]).toEqual(['旧名', '新名'])
    // A room frame without `room_id` is taken to mean the open room, whichever that is, so the
    // check with another id would not hold for it.
    if (!('param' in frame && 'data' in frame.param && !('room_id' in frame.param.data)))
      expect(open(type, 'x')).toBe('旧名')
  })

  // Neither conversation is open here, so the change has to reach the friend's row and the list by
  // itself, without moving anything.
  it('changes the list as well', () => {
    app.push({ type: 'remarks_modify', friend_id: 'A', friend_remark: '阿杰' })
    app.push({ ...group })
    expect(app.chat.friendList[0]!.list[0]!.friend_remark).toBe('阿杰')
    expect(app.chat.historyList.map(item => item.friend_remark ?? item.name)).toEqual(['P', '阿杰', 'B', '新名'])
  })
})

describe('conversations', () => {
  // Pinning goes to the top and ignores the index. Unpinning P to 2 leaves two rows above it; 9 is
  // beyond the four rows and ends above the last one; without an index P stays where it is.
  it.each([
    ['pin', { id: 'B', code: '1' }, 'B P A 夜跑', 1],
    ['unpin to a place', { id: 'P', code: '2', index: 2 }, 'A B P 夜跑', 0],
    ['unpin beyond the end', { id: 'P', code: '2', index: 9 }, 'A B P 夜跑', 0],
    ['unpin without a place', { id: 'P', code: '2' }, 'P A B 夜跑', 0],
    ['pin what is first already', { id: 'P', code: '1', index: 0 }, 'P A B 夜跑', 1],
  ])('%s', (_, frame, names, top) => {
    app.push({ type: 'TopConversation', type_conversation: 'friend', ...frame })
    expect(app.names()).toBe(names)
    expect(app.chat.historyList.find(item => item.friend_id === frame.id)!.top).toBe(top)
  })

  // The row knows only that there is a mention, not which message made it. So the mark stays '1'
  // after the revocation until the reloaded list answers '0'.
  it('asks whether anybody still mentions the user when a message of a closed talk is taken back', async () => {
    app.push(groupMessage({ message_id: 'm1', unite_type: '@', unite_id: ['me'], ante: { me: [{ id: 'm1', record_id: 'm1', code: '1' }] } }))
    const code = () => app.chat.historyList.find(({ name }) => name === '夜跑')!.ante?.code
    expect(code()).toBe('1')
    server.answers['/live-chat/chat'] = { history: [entry('夜跑', { type: 'group', group_id: 'g', ante: { code: '0' } })] }
    app.push({ type: 'revoke', id: 'm1', code: 'group', user_id: 'g' })
    await vi.waitFor(() => expect(code()).toBe('0'))
  })

  // The revocation overtakes its message. When message 1 arrives afterwards, its own text must not
  // show up, neither in the list nor on the open page.
  it('says what was revoked', () => {
    app.push({ type: 'revoke', id: '1', code: 'group', user_id: 'g' })
    expect(heard).toHaveBeenCalledWith('onChatPageEvent', 'revoke', expect.objectContaining({ id: '1' }))
    expect(app.chat.historyList[1]).toMatchObject({ name: '夜跑', message: '[撤回了一条消息]' })

    // Its message comes only now.
    app.chat.setChatRoomType('group')
    app.chat.setChatRoomId('g')
    app.push({ type: 'group', send_id: 'g', send_id_people: 'A', name: '夜跑', message: '说错了', message_id: '1', status: '0', picture: '' })
    expect(app.chat.historyList.find(({ name }) => name === '夜跑')!.message).toBe('[撤回了一条消息]')
    expect(heard).toHaveBeenCalledWith('chatListenMessage', expect.objectContaining({ status: '2' }))
  })

  it('passes pins and notices on when they are about the open conversation', () => {
    app.chat.setChatRoomType('group')
    app.chat.setChatRoomId('g')
    // With group g open, the pin for x, the room's notice and the notice for group x are dropped.
    // A group notice without an id counts as one for the open group, and `BuyWeChatRes` isn't
    // checked.
    const frames = [
      { type: 'messageTop', res_record: { receiver_id: 'x' } },
      { type: 'messageTop', res_record: { receiver_id: 'g' } },
      { type: 'roomNoticeUp', notice: '圈子公告' },
      { type: 'groupNoticeUp', notice: '别的群', group_id: 'x' },
      { type: 'groupNoticeUp', notice: '群公告' },
      { type: 'BuyWeChatRes', message_id: '1' },
    ]
    frames.forEach(app.push)
    // Frames travel as text and arrive as new objects, so they are matched by their JSON. The
    // index tells which of them came through.
    expect(heard.mock.calls.map(([, kind, frame]) => [kind, frames.findIndex(sent => JSON.stringify(sent) === JSON.stringify(frame))])).toEqual([['messageTop', 1], ['hasNotice', 4], ['BuyWeChatRes', 5]])
  })
})

// The record of the user is edited in place: '0' becomes '4', and no second entry appears.
it('answers the claim of a gift envelope', () => {
  useGiftStore().SET_GIFT_RECEIVE_RECORD({ type: 'add', list: { user_id: 'me', status: '0' } })
  app.push({ type: 'giftReceiveRepeat' })
  expect([ui.toast?.title, useGiftStore().giftReceiveRecordList]).toEqual(['该礼物红包已您已领取过啦！', [{ user_id: 'me', status: '4' }]])
})

it('fills the payment record when the server has made the order', () => {
  app.push({ type: 'venueOrderCreate', order_id: '3', money: '20', code: 'error' })
  expect(useOrderStore().order).toMatchObject({ id: '3', type: '1', money: '20', callCode: 'error' })
})

// The third entry is a list inside the list, and the card in it is updated too. It takes the new
// text but keeps its '1', while the outer card of r counts up to 2.
it('keeps the circle cards and the invitation current', () => {
  const index = useIndexStore()
  const card = (id: string, fields = {}) => ({ id, message_num: '1', content_last: '旧', ...fields })
  index.SET_CIRCLE_USER_PAGE_DATA({ IsCode: 'Inits', IsList: [card('r'), card('s', { message_update: '1' }), [card('r')]] as never })
  const news = (type: string, room_id: string, fields = {}) => app.push({ type, room_id, message: '新', ...fields })
  news('roomPrompt', 'r', { user_id: 'B' })
  news('roomPrompt', 's', { user_id: 'me' })
  expect(index.circleUserPageDataList).toMatchObject([
    { message_num: 2, content_last: '新', unread_prompt: '1' },
    { message_num: 0, content_last: '旧' },
    [{ message_num: '1', content_last: '新' }],
  ])
  app.push({ type: 'EmptyMessages', code: '1', sid: 'r' })
  app.push({ type: 'EmptyMessages', code: '4', sid: 'r' })
  expect(index.circleUserPageDataList[0]).toMatchObject({ message_num: '' })

  // The second frame has no `video`, and the '1' of the first remains, while the person changes to
  // A.
  app.push({ type: 'SpeedDatingIm', user_id: 'B', name: 'B', picture: '', message: '在线', video: '1' })
  app.push({ type: 'SpeedDatingIm', user_id: 'A', name: 'A', picture: '', message: '在线' })
  index.SET_TOGETHER_GO_ONLINE()
  expect(index.togetherGoOnline).toMatchObject({ show: false, user_id: 'A', video: '1' })
})
