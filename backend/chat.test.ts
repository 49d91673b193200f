/*
 * Plays two people, 1001 and 1002, who use the chat routes while their sockets listen, and checks
 * three things: what a request answers, which frames each side hears, and what the lists and the
 * history show afterwards. Lists are fetched anew for each check, so they show the state of the
 * backend at that moment. Frames pile up per app and are drained between steps. The tests rely on
 * the initial data being back each time: one deletes the friend that others write to.
 */
import type { ChatLists } from '../contract'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { messageKind } from '../contract'
import { useBackend } from './testClient'
import { feed } from './world/feed/feed'

const { call, dev, signIn, connect } = useBackend()

type Login = Awaited<ReturnType<typeof signIn>>
type App = Awaited<ReturnType<typeof connect>>
type Fields = Record<string, string>

let lin: Login, jie: Login
// Index 1 signs in user 1001 and index 2 user 1002. The numbers in the fields and frames below
// rest on this.
beforeEach(async () => {
  [lin, jie] = [await signIn(1), await signIn(2)]
})

const listsOf = async (login: Login): Promise<ChatLists> => (await call('/live-chat/chat', {}, login)).data
const namesOf = async (login: Login) => (await listsOf(login)).history.map(row => row.name)
/**
 * Gives undefined for a conversation that is not in the list, which is why callers that expect one
 * add an exclamation mark.
 */
const rowOf = async (login: Login, name: string) => (await listsOf(login)).history.find(row => row.name === name)

/** All that a person's app has heard so far. */
async function heard(user_id: string, app: App) {
  // The pushed frame is a marker. Once it has arrived, whatever was sent to this socket before it
  // has arrived too, so even an empty result can be checked without waiting for some fixed time.
  // `splice(0)` empties the app's frames, so the next call returns only what came since, and
  // `slice` drops the marker itself.
  const last = { type: 'VersionUpdate' }
  await dev('push', { user_id, frame: last })
  await vi.waitFor(() => expect(app.frames.at(-1)).toEqual(last))
  return app.frames.splice(0).slice(0, -1)
}

it('shows 小林 a lively list and 念念 an empty one', async () => {
  const { history, contacts, server } = await listsOf(lin)
  expect(history.slice(0, 8).map(row => [row.name, row.message_count])).toEqual([
    ['周三羽毛球夜场', 3],
    ['阿杰', 2],
    ['陈教练', 1],
    ['西湖晨跑团', 0],
    ['小米', 0],
    ['周末露营搭子', 1],
    ['雷子', 0],
    ['安安', 0],
  ])
  expect(history[0]).toMatchObject({ type: 'room', room_id: '201', time: '刚刚', ante: { code: '1' } })
  expect(contacts.friend.map(folder => folder.name)).toEqual(['我的好友', '球友'])
  expect(contacts.group.map(folder => folder.list.map(row => row.name))).toEqual([['周末骑行小队'], ['半马备赛群']])
  expect([contacts.system[0]?.list.length, contacts.room[0]?.list.length, server.length]).toEqual([2, 3, 1])

  // The first friend folder has to exist even here: without it the optional chaining would give
  // undefined, which does not equal an empty list.
  const nobody = await listsOf(await signIn(14))
  expect([nobody.history, nobody.server, nobody.contacts.friend[0]?.list]).toEqual([[], [], []])
})

/**
 * The `SignUrl` holds `&` and `=` and arrives whole only if the form is properly encoded. Whatever
 * is in `more` replaces the defaults, so a test can send another kind of message or add a mention.
 */
const text = (receiver_id: string, more: Fields = {}): Fields => ({ receiver_id, message: '出发', status: '0', bz: '', SignUrl: 'content=a&b&raiseID=x1', ...more })
/**
 * The numbered field comes back in the frames as an array, `['1002']`.
 */
const mention = { 'unite_id[0]': '1002', 'unite_type': '@' }
/**
 * Number and time differ from run to run, so only their form is checked: digits for the one,
 * something like 9:05 for the other.
 */
const said = { message: '出发', message_id: expect.stringMatching(/^\d+$/), SignUrl: 'content=a&b&raiseID=x1', send_time_group: expect.stringMatching(/^\d+:\d\d$/) }
/**
 * `name_` is who sent the message; in the frame of a group, `name` is the name of the group.
 */
const inGroup = { ...said, send_id_people: '1001', name_: '小林' }
const inRoom = { ...inGroup, type: 'room', room_id: '201', picture_arr: expect.any(Array) }
const inList = { type: 'roomPrompt', room_id: '201', message: '出发', user_id: '1001' }

// What 小林 asks for, what 小林 hears, and what 阿杰 does.
it.each<[string, Fields, object[], object[]]>([
  ['casual-chat', text('1002'), [{ type: 'SendBtnCallback', receive_id: '1002', name: '阿杰', message: '出发' }], [{ ...said, type: 'friend', send_id: '1001', friend_id: '1001', name: '小林' }]],
  ['system-chat', text('901'), [{ type: 'SendBtnCallbackSystem' }], []],
  ['group-chat', text('301', mention), ...both({ ...inGroup, type: 'group', group_id: '301', name: '周末骑行小队', unite_id: ['1002'], unite_type: '@', ante: { 1002: [{ code: '1' }] } })],
  ['server-chat', text('801', { objects: '全部' }), [{ ...inGroup, type: 'server', server_id: '801' }], []],
  ['room-chat', text('201', mention), [inRoom, inList], [inRoom, inList, { type: 'roomAnte', room_id: '201' }]],
  ['top-conversation', { id: '1003', type: 'friend', code: '1' }, [{ type: 'TopConversation', id: '1003', type_conversation: 'friend', code: '1' }], []],
  ['friends-group', { group_name: '跑友', code: 'friend' }, [{ type: 'FriendsGroupAdd', name: '跑友' }], []],
  ['friends-group', { id: '31', group_name: '球搭子', code: 'friend' }, [{ type: 'FriendsGroupUpdate', id: '31', name: '球搭子' }], []],
  ['friends-group-del', { id: '31' }, [{ type: 'FriendsGroupDel', id: '31' }], []],
  ['remarks', { friend_id: '1002', friend_remark: '杰哥' }, [{ type: 'remarks_modify', friend_id: '1002', friend_remark: '杰哥' }], []],
  ['del-friends', { friend_id: '1002' }, [{ type: 'DelFriends', friend_id: '1002' }], [{ type: 'DelFriends', friend_id: '1001' }]],
  ['create-group', { group_name: '夜跑', verification: '1', code: '1' }, [{ type: 'CreateGroup', param: { code: '1', name: '夜跑' } }], []],
  ['create-group', { id: '301', group_name: '夜跑', verification: '1', code: '2' }, ...both({ type: 'CreateGroup', param: { code: 'update', group_id: '301', name: '夜跑' } })],
  ['disbanded-group', { group_id: '301' }, ...both({ type: 'DelGroup', group_id: '301' })],
  ['quit-group-chat', { group_id: '302' }, [{ type: 'QuitGroupChat', group_id: '302' }], []],
])('tells the apps concerned of %s %o', async (path, fields, toLin, toJie) => {
  // All sockets are open before the request, so nothing is missed. The stranger is connected
  // without a login and must not hear anything.
  const [linApp, jieApp, stranger] = [await connect(lin), await connect(jie), await connect()]
  // The sender's own `client_id` goes along, as the sender's app also gets a frame for what it
  // did.
  expect((await call(`/live-chat/${path}`, { ...fields, client_id: linApp.client_id }, lin)).code).toBe('200')
  // Frames may have more fields than are listed, but their number and order must match, so one
  // frame too many fails here.
  expect(await heard('1001', linApp)).toMatchObject(toLin)
  expect(await heard('1002', jieApp)).toMatchObject(toJie)
  expect(stranger.frames).toEqual([])
})

/**
 * Must stay a function declaration: the table above calls it while the module loads, and only a
 * declaration is hoisted with its body. The pair it returns is spread there into the last two
 * columns, for when both sides hear the same.
 */
function both(frame: object): [object[], object[]] {
  return [[frame], [frame]]
}

it('refuses what is not for the user to do', async () => {
  const su = await signIn(10)
  await call('/live-chat/casual-chat', text('1002'), lin)
  // Rows without fields carry their query in the path. The `lastId` in the last row is awaited
  // while the array is built, so that message exists before the first refusal is checked.
  const refused: [Login, string, Fields?][] = [
    [su, 'group-chat', text('301')],
    [su, 'room-chat', text('201')],
    [su, 'group-chat', text('303')],
    [su, 'server-chat', text('801')],
    [lin, 'casual-chat', text('1001')],
    [lin, 'casual-chat', text('9999')],
    [su, 'group-members?group_id=301'],
    [su, 'feedback-group-members?server_id=801'],
    [su, 'clear-chat-history', { sid: '301', type: '2' }],
    [jie, 'create-group', { id: '301', group_name: '我的了', verification: '0', code: '2' }],
    [jie, 'disbanded-group', { group_id: '301' }],
    [lin, 'quit-group-chat', { group_id: '301' }],
    [jie, 'friends-group', { id: '31', group_name: '改名', code: 'friend' }],
    [jie, 'friends-group-del', { id: '31' }],
    [jie, 'message-operation', { id: '45', type: 'agree', type_: '0' }],
    [jie, 'withdraw', { id: await lastId('1002'), sid: '1001', code: 'friend' }],
  ]
  // The path is compared together with the code so that a failure tells which row it was.
  for (const [login, path, fields] of refused)
    expect([path, (await call(`/live-chat/${path}`, fields, login)).code]).toEqual([path, '2001'])
  // The refused requests must not leave traces either: after the attempts to rename and disband
  // group 301 it is still there under its old name.
  expect(await namesOf(jie)).toContain('周末骑行小队')
})

/** The number of the message that 小林 sends now. */
async function lastId(to: string) {
  // The number is read from the frame that the sender's app gets back, so a socket of its own is
  // needed. It is closed again so that it hears nothing of the rest of the test. The message is
  // really sent, and counts as unread for the receiver like any other.
  const app = await connect(lin)
  await call('/live-chat/casual-chat', text(to, { client_id: app.client_id }), lin)
  const [frame] = await heard('1001', app)
  app.socket.close()
  return (frame as unknown as { message_id: string }).message_id
}

it('counts what is unread until it is read', async () => {
  const unread = async () => (await rowOf(jie, '小林'))!.message_count
  await call('/live-chat/casual-chat', text('1002'), lin)
  await call('/live-chat/casual-chat', text('1002'), lin)
  expect(await unread()).toBe(2)
  // Answering does not count as reading, so the 2 stays.
  await call('/live-chat/casual-chat', text('1001'), jie)
  expect(await unread()).toBe(2)
  // Code 2 leaves the count alone; only code 1, below, sets it to 0.
  await call('/live-chat/empty-messages', { code: '2', sid: '1001' }, jie)
  expect(await unread()).toBe(2)
  await call('/live-chat/empty-messages', { code: '1', sid: '1001' }, jie)
  expect(await unread()).toBe(0)
  // This side began with 2 unread messages, and the answer above adds one.
  expect((await rowOf(lin, '阿杰'))!.message_count).toBe(3)
})

it('takes a message back for both', async () => {
  const id = await lastId('1002')
  // Connected only after the message was sent, so the revocation is the one frame to expect.
  const app = await connect(jie)
  await call('/live-chat/withdraw', { id, sid: '1002', code: 'friend' }, lin)
  expect(await heard('1002', app)).toMatchObject([{ type: 'revoke', id, code: 'friend', user_id: '1001' }])
  // The row stays in both lists, with a placeholder for the text.
  expect([await rowOf(lin, '阿杰'), await rowOf(jie, '小林')]).toMatchObject([{ message: '[撤回了一条消息]' }, { message: '[撤回了一条消息]' }])
})

it('clears a conversation for one side only', async () => {
  await call('/live-chat/clear-chat-history', { sid: '1002', type: '1' }, lin)
  // The conversation keeps its row for the one who cleared it, only without text, while the other
  // side still sees the old message.
  expect([(await rowOf(lin, '阿杰'))!.message, (await rowOf(jie, '小林'))!.message]).toEqual(['', '明天早上一起骑车吗？'])
})

it('keeps pinned conversations first, and puts unpinned ones back in their place', async () => {
  const app = await connect(lin)
  const before = await namesOf(lin)
  // Code 1 pins and code 2 unpins.
  const pin = (id: string, code: string) => call('/live-chat/top-conversation', { id, type: 'friend', code }, lin)
  await pin('1005', '1')
  await pin('1004', '1')
  await call('/live-chat/casual-chat', text('1001'), await signIn(3))
  // What was pinned last stands first, so 1004 comes before 1005. The new message lifts 1003 above
  // the other unpinned rows but not above the pinned ones.
  expect((await namesOf(lin)).slice(0, 3)).toEqual(['安安', '雷子', '陈教练'])
  await pin('1005', '2')
  await pin('1004', '2')
  expect(await namesOf(lin)).toEqual(['陈教练', ...before.filter(name => name !== '陈教练')])
  // The index counts from 0 and tells where the row lands. Pinning puts it at 0. When 1005 is
  // unpinned, 1004 is still pinned on top and six others come before it, which makes 7; then 1004
  // goes behind 1005 and lands at 7 as well.
  expect((await heard('1001', app)).filter(frame => frame.type === 'TopConversation').map(frame => frame.index)).toEqual([0, 0, 7, 7])
})

it('takes the list over from the phone, until a message brings a deleted conversation back', async () => {
  // The phone's list replaces the stored one, in the order it was sent: 1003 now stands before
  // room 201.
  await call('/live-chat/history-conversation', { 'historical[0][id]': '1003', 'historical[0][type]': 'friend', 'historical[1][id]': '201', 'historical[1][type]': 'room' }, lin)
  expect(await namesOf(lin)).toEqual(['陈教练', '周三羽毛球夜场'])
  await call('/live-chat/casual-chat', text('1001'), jie)
  // The conversation had 2 unread messages before it was deleted. Coming back it counts from 0
  // again, so the new message makes 1 and not 3.
  expect((await listsOf(lin)).history[0]).toMatchObject({ name: '阿杰', message_count: 1 })
  // No fields at all means an empty list, not an unchanged one.
  await call('/live-chat/history-conversation', {}, lin)
  expect(await namesOf(lin)).toEqual([])
  // The phone had heard something new while it deleted.
  await call('/live-chat/history-conversation', { 'historical[0][id]': '1002', 'historical[0][type]': 'friend' }, lin)
  expect(await namesOf(lin)).toEqual(['阿杰'])
  // What is taken back brings nothing back.
  const id = await lastId('1002')
  // The receiver empties the list after the message arrived, so the revocation concerns a
  // conversation that is no longer there.
  await call('/live-chat/history-conversation', {}, jie)
  await call('/live-chat/withdraw', { id, sid: '1002', code: 'friend' }, lin)
  expect(await namesOf(jie)).toEqual([])
})

/**
 * `folder` is the friend folder that the asker wants the new friend in; '31' is one of those 1001
 * has.
 */
const askFriend = (id: string, folder = '0'): Fields => ({ 'type': '0', 'receiver_id': id, 'content[type]': '0', 'content[from_group]': folder, 'content[from]': id, 'content[remark]': '一起打球', 'content[content]': '申请添加你为好友' })
const askGroup = (id: string): Fields => ({ 'type': '2', 'group_id': id, 'content[type]': '2', 'content[content]': '申请加入群', 'content[from]': '', 'content[remark]': '' })

/**
 * Answers the entry that stands first in the person's message box, so it needs at least one there.
 * The result is returned because a second answer to something settled is refused.
 */
async function answer(login: Login, type: 'agree' | 'refuse') {
  const { sql: [item] } = (await call('/live-chat/message?id=1&page=1&num=15', undefined, login)).data
  return call('/live-chat/message-operation', { id: item.id, type, type_: item.type }, login)
}

it('makes friends once the other side agrees', async () => {
  const han = await signIn(13)
  const [linApp, hanApp] = [await connect(lin), await connect(han)]
  expect((await call('/live-chat/search-user?keyword=韩&code=friend', undefined, lin)).data).toMatchObject([{ id: '1013', name: '韩队' }])
  await call('/live-chat/add', askFriend('1013', '31'), lin)
  // The first request is still open, so a second one is refused. It sends no frame either, as the
  // next line expects just one.
  expect((await call('/live-chat/add', askFriend('1013'), lin)).code).toBe('2001')
  expect(await heard('1013', hanApp)).toMatchObject([{ type: 'message_box', message_box_id: '1', message: '小林申请添加你为好友' }])
  expect(await rowOf(han, '验证消息')).toMatchObject({ message_count: 1 })

  // A refusal closes the request without barring another: the same two people ask again below.
  await answer(han, 'refuse')
  expect(await heard('1001', linApp)).toMatchObject([{ type: 'Msg_agree_friend_min', code: 'msg_friend_refuse', user_id: '1001' }])

  // Both ask now: one answer is enough.
  await call('/live-chat/add', askFriend('1013', '31'), lin)
  await call('/live-chat/add', askFriend('1001'), han)
  await answer(han, 'agree')
  // The agreement has settled both requests, so the one in the other box can no longer be
  // answered.
  expect((await answer(lin, 'agree')).code).toBe('2001')
  expect(await heard('1001', linApp)).toMatchObject([{ type: 'message_box' }, { type: 'Msg_agree_friend_other', user_id: '1013', name: '韩队' }])
  expect(await heard('1013', hanApp)).toMatchObject([{ type: 'message_box' }, { type: 'Msg_agree_friend_min', code: 'msg_friend_agree', user_id: '1001' }])
  // The second folder is '31', the one named in the request, so the choice made while asking
  // outlives the wait for an answer.
  expect((await listsOf(lin)).contacts.friend[1]?.list.map(row => row.name)).toContain('韩队')
  expect((await call('/live-chat/add', askFriend('1013'), lin)).code).toBe('2001')
})

it.each([
  ['at once', '303', false],
  ['when its owner agrees', '304', true],
])('lets people into a group %s', async (_, group_id, verified) => {
  const app = await connect(lin)
  if (verified)
    await call('/live-chat/create-group', { id: group_id, group_name: '夜骑西湖', verification: '1', code: '2' }, jie)
  await call('/live-chat/add', askGroup(group_id), lin)
  if (verified) {
    // Until the owner agrees, the one who asked hears nothing. The `data` of the later frame tells
    // the two ways apart: 1 after an agreement, 0 for an open group.
    expect(await heard('1001', app)).toEqual([])
    await answer(jie, 'agree')
  }
  expect(await heard('1001', app)).toMatchObject([{ type: 'add_in_group', group_id, data: verified ? '1' : '0' }])
  // The groups come in two folders. The first held 301, which 1001 may disband; a group that is
  // merely joined is found in the second.
  expect((await listsOf(lin)).contacts.group[1]?.list.map(row => row.id)).toContain(group_id)
})

it('has 小米 answer by herself', async () => {
  const app = await connect(lin)
  await call('/live-chat/casual-chat', text('1006', { client_id: app.client_id }), lin)
  // Waits because the second frame answers no request of the test; it follows by itself after the
  // message was sent.
  await vi.waitFor(() => expect(app.frames).toMatchObject([{ type: 'SendBtnCallback' }, { type: 'friend', send_id: '1006', name: '小米' }]))
})

describe('the history', () => {
  interface Row { id: string, content: string, status: string, bz: string, send_time_group?: string, quote?: string, SignUrl?: string }
  // Reads the first 20 messages of room 201 unless the fields say otherwise. The default `login`
  // is evaluated at each call, so it is the one that `beforeEach` has just signed in.
  const read = async (fields: Fields, login = lin) => {
    const query = new URLSearchParams({ id: '201', code: 'room', page: '1', num: '20', ...fields })
    return (await call(`/live-chat/chat-record?${query}`, undefined, login)).data as { sql: Row[], ante: { id: string, record_id: string }[] }
  }

  it('comes in pages, the newest first, without gaps', async () => {
    const pages = []
    // Goes on while the last page was full, so a total divisible by 20 ends with an empty page.
    // The test for page 1 comes first because there is no last page to look at yet.
    for (let page = 1; page === 1 || pages.at(-1)!.length === 20; page++)
      pages.push((await read({ page: String(page) })).sql)
    // Pages run from new to old, but the rows within a page from old to new. Turning only the
    // order of the pages therefore gives one ascending list.
    const ids = pages.reverse().flat().map(row => Number(row.id))
    expect(ids.length).toBeGreaterThan(300)
    // The set drops repeated numbers, so a row that came on two pages makes the right side shorter
    // and fails.
    expect(ids).toEqual([...new Set(ids)].sort((a, b) => a - b))
  })

  it('has every kind of message', async () => {
    const { sql } = await read({ num: '400' })
    // Both sides are compared whole: a kind without a message fails, and so does a status that is
    // no kind. The sort is numeric because as strings '10' would come before '2'.
    expect([...new Set(sql.map(row => row.status))].sort((a, b) => Number(a) - Number(b)).join()).toBe(Object.values(messageKind).sort((a, b) => Number(a) - Number(b)).join())
    // `bz` may be empty; otherwise it has to be JSON.
    sql.filter(row => row.bz).forEach(row => expect(JSON.parse(row.bz)).toBeTypeOf('object'))
  })

  it.each([
    ['words', { keyword: '豆浆' }, (row: Row) => row.content.includes('豆浆')],
    ['words of any kind', { keyword: '豆浆', label_id: '不限' }, (row: Row) => row.content.includes('豆浆')],
    ['activities in a city', { label_id: '1', city: '杭州市' }, (row: Row) => JSON.parse(row.bz).label_id === '1'],
    ['people of about that height', { label_id: '8', height: '161' }, (row: Row) => ['161', '162', '163', '164', '165'].includes(JSON.parse(row.bz).height)],
    ['a kind of content', { label_id: '4' }, (row: Row) => JSON.parse(row.bz).label_id === '4'],
    ['a mark of people', { label_id: '8', sex: '2' }, (row: Row) => JSON.parse(row.bz).sex === '2'],
  ])('finds %s', async (_, filter, fits) => {
    const { sql } = await read(filter)
    // `every` is true for an empty list, so without this line a filter that finds nothing would
    // pass. As for the heights, 161 stands for the five values from 161 to 165.
    expect(sql.length).toBeGreaterThan(0)
    expect(sql.every(fits)).toBe(true)
  })

  it('shows its cards with the likes of today', async () => {
    // Within a page the newest row is the last, so this takes the newest card and parses the JSON
    // in its `bz`.
    const card = async (login: Login) => JSON.parse((await read({ label_id: '4' }, login)).sql.at(-1)!.bz)
    const { id, label_id } = await card(lin)
    await call('/circle-love/collection', { id, label_id, room_id: '201' }, lin)
    const interaction_number = { like_num: '134' }
    // The number of likes is the same for both readers, but `is_like` depends on who reads, so the
    // card has to be completed for each reader.
    expect([await card(lin), await card(jie)]).toMatchObject([{ bz: { is_like: '1' }, interaction_number }, { bz: { is_like: '0' }, interaction_number }])
  })

  it('becomes one post when its messages are shared to the feed', async () => {
    const said: Fields[] = [{ message: '今晚打满三小时face[强] unite(1002_阿杰)' }, { status: '15', message: '[图片]', bz: '{"url":["a.png","b.png"],"remark":"场地"}' }]
    for (const words of said)
      await call('/live-chat/room-chat', text('201', words), lin)
    // Two rows, the older first, so the words come before the pictures.
    const [words, pictures] = (await read({ num: '2' })).sql.map(row => row.id) as [string, string]
    // The messages are named in reverse here, yet the post begins with the words: their order in
    // the room counts, not that of the request. The mention becomes `@` and a name, the remark of
    // the pictures a second line, and their `url` list the images.
    await call('/dynamic/room-share-to-dynamic', { 'room_id': '201', 'value[0][message_id]': pictures, 'value[1][message_id]': words }, lin)
    expect(feed[0]).toMatchObject({ content: '今晚打满三小时face[强]@阿杰\n场地', code: '1', img: ['a.png', 'b.png'], source_id: '201' })
  })

  it('keeps what was sent, and leads to mentions until they are seen', async () => {
    const sent = text('201', { ...mention, quote: '原话', quote_message_id: '3', status: '6', bz: '{"name":"球馆"}' })
    await call('/live-chat/room-chat', sent, lin)
    const { sql, ante } = await read({}, jie)
    expect(sql.at(-1)).toMatchObject({ content: '出发', status: '6', bz: sent.bz, SignUrl: sent.SignUrl, quote: '原话', quote_message_id: '3' })
    // A mention has its own `id`, used below to mark it as seen, and a `record_id` that points to
    // the message.
    expect(ante.at(-1)).toMatchObject({ record_id: sql.at(-1)!.id })
    await call('/live-chat/ante', { id: ante.at(-1)!.id }, jie)
    expect((await read({}, jie)).ante).toHaveLength(ante.length - 1)
  })
})
