/*
 * Tries out who may do what in circle 201: writing notices, muting, adding and putting out people,
 * handing the circle on. Requests go out with somebody's login, and `went` reduces the answer to
 * yes or no; what a step did to others is read back with further requests or from the frames of a
 * connected app. Steps within a test build on each other, so their order counts. Person n of
 * `signIn` has the user id 1000 + n.
 */
import { expect, it } from 'vitest'
import { useBackend } from './testClient'

const { call, signIn, connect, dev } = useBackend()
type Login = Awaited<ReturnType<typeof signIn>>

/**
 * A refusal is an answer too: only its `code` tells. `Number` lets 200 and '200' count alike, and
 * anything else is a no, for whatever reason.
 */
const went = async (path: string, fields: Record<string, string> | undefined, login: Login) => Number((await call(path, fields, login)).code) === 200
const say = (login: Login, room = '201') => went('/live-chat/room-chat', { receiver_id: room, message: '在' }, login)
const membersOf = async (login: Login) => (await call('/live-chat/room-members?room_id=201', undefined, login)).data

const place = { sid: '201', type: '2' }
/**
 * Code '2' mutes one person for `forbidden_speech` minutes, where '0' lifts it again; the whole
 * circle goes by code '1' and `mute_switch`.
 */
const mute = (user_id: string, forbidden_speech = '10') => ({ ...place, code: '2', user_id, forbidden_speech })
const putOut = (user_id: string) => ({ room_id: '201', client_id: '', user_id })

// In circle 201: 小林 owns it, 安安 is its administrator, 阿杰 a member, 念念 a stranger.
it.each<[string, string, Record<string, string> | undefined, string]>([
  ['read notices', '/live-chat/notice?code=0&sid=201&type=2', undefined, 'owner administrator member'],
  ['write a notice', '/live-chat/notice', { ...place, code: '1', content: '下雨取消' }, 'owner administrator'],
  ['delete a notice', '/live-chat/notice', { ...place, code: '3', id: '1' }, 'owner administrator'],
  ['read who is muted', '/live-chat/forbidden-speech?sid=201&type=2', undefined, 'owner administrator'],
  ['mute a member', '/live-chat/forbidden-speech', mute('1003'), 'owner administrator'],
  ['mute an administrator', '/live-chat/forbidden-speech', mute('1004'), 'owner'],
  ['mute the owner', '/live-chat/forbidden-speech', mute('1001'), ''],
  ['mute everybody', '/live-chat/forbidden-speech', { ...place, code: '1', mute_switch: '1' }, 'owner administrator'],
  ['add their friends', '/live-chat/add-in-room', { 'room_id': '201', 'user_id[0]': '1006' }, 'owner administrator'],
  ['add others', '/live-chat/add-in-room', { 'room_id': '201', 'user_id[0]': '1009' }, ''],
  ['put out a member', '/live-chat/move-out-room', putOut('1003'), 'owner administrator'],
  ['put out an administrator', '/live-chat/move-out-room', putOut('1004'), 'owner'],
  ['put out the owner', '/live-chat/move-out-room', putOut('1001'), ''],
  ['appoint administrators', '/live-chat/admin', { ...place, 'admin[0]': '1002' }, 'owner'],
  ['hide the members', '/live-chat/blurred-avatar', { sid: '201', blurred_avatar: '1' }, 'owner'],
  ['offer the circle', '/live-chat/circle-transfer', { sid: '201', receiver_id: '1003' }, 'owner'],
  ['dissolve the circle', '/circle/operate', { code: '3', id: '201' }, 'owner'],
  ['leave', '/live-chat/quit-room-chat', { room_id: '201' }, 'administrator member'],
  ['give it a name of their own', '/live-chat/group-notes', { ...place, friend_remark: '周三' }, 'owner administrator member'],
])('who may %s', async (_, path, fields, allowed) => {
  // Roles are pushed in the order of the object below, so the table has to name them in that order
  // as well: the strings are compared as a whole.
  const able: string[] = []
  for (const [role, person] of Object.entries({ owner: 1, administrator: 4, member: 2, stranger: 14 })) {
    // Each role starts afresh, as a request that goes through changes the circle: once the owner
    // has dissolved it, the next roles would fail for want of a circle and not of a right.
    await dev('reset')
    if (await went(path, fields, await signIn(person)))
      able.push(role)
  }
  expect(able.join(' ')).toBe(allowed)
})

it('keeps silent who is muted, and for how long', async () => {
  const [lin, jie, an] = [await signIn(1), await signIn(2), await signIn(4)]
  const speech = (fields: Record<string, string>) => went('/live-chat/forbidden-speech', fields, lin)
  await speech(mute('1002'))
  expect([await say(jie), await say(an)]).toEqual([false, true])
  const { data } = await call('/live-chat/forbidden-speech?sid=201&type=2', undefined, lin)
  // One person muted leaves the switch for all at '0'. The end is given for reading, as in 6月3日
  // 19:05.
  expect(data).toMatchObject({ mute_switch: '0', list: [{ user_id: '1002', release_time: expect.stringMatching(/^\d+月\d+日 \d+:\d\d$/) }] })
  await speech(mute('1002', '0'))
  expect(await say(jie)).toBe(true)
  await speech({ ...place, code: '1', mute_switch: '1' })
  expect([await say(jie), await say(an)]).toEqual([false, true])
  // Nor do they share what others have said, or publish.
  for (const [path, fields] of [
    ['/live-chat/send-card-information', { message_id: '1', room_id: '201' }],
    ['/circle/idea', { code: '1', room_id: '201', title: '夜场', cover: 'Im/a.png', number: '8', address: '滨江体育馆' }],
    ['/circle/release', { code: '1', label: '6', room_id: '201', title: '夜场', content: '八点', type_str: '双打', file: 'Im/a.png', SignUrl: '' }],
  ] as const)
    expect([await went(path, fields, jie), await went(path, fields, an)], path).toEqual([false, true])
  // Minutes are whole and not negative. The empty string matters most, since `Number('')` is 0 and
  // 0 lifts a mute.
  for (const minutes of ['', '-5', '1.5', 'x'])
    expect(await speech(mute('1002', minutes)), minutes).toBe(false)
})

it('an administrator who leaves and comes back is a plain member', async () => {
  const an = await signIn(4)
  const announce = () => went('/live-chat/notice', { ...place, code: '1', content: '下雨取消' }, an)
  expect(await announce()).toBe(true)
  await call('/live-chat/quit-room-chat', { room_id: '201' }, an)
  // Coming back is an ordinary follow, so the rank must have gone with the membership; otherwise
  // the next notice would still go through.
  expect((await call('/circle/follow-circle', { id: '201' }, an)).data).toEqual({ res: 'follow' })
  expect(await announce()).toBe(false)
})

it('opens new groups without the talk of those that are gone', async () => {
  const jie = await signIn(2)
  // The old group goes first: should the new one get its number, messages left behind would turn
  // up in its record.
  await call('/live-chat/disbanded-group', { group_id: '304' }, jie)
  await call('/live-chat/create-group', { group_name: '新群', picture: '', verification: '1' }, jie)
  const found = (await call('/live-chat/search-user?keyword=新群&code=group', undefined, jie)).data
  const { sql } = (await call(`/live-chat/chat-record?code=group&page=1&num=20&id=${found[0].id}`, undefined, jie)).data
  expect(sql).toEqual([])
})

it('tells members of a notice at once, and of the next one when it goes', async () => {
  const [lin, jie] = [await signIn(1), await signIn(2)]
  // Connected before the first notice, since the frames are compared as a complete list:
  // `toMatchObject` wants exactly two.
  const app = await connect(jie)
  const notice = (fields: Record<string, string>) => went('/live-chat/notice', { ...place, ...fields }, lin)
  await notice({ code: '1', content: '下雨取消' })
  const { list: [newest] } = (await call('/live-chat/notice?code=0&sid=201&type=2', undefined, lin)).data
  await notice({ code: '3', id: newest.id })
  // The circle starts with one notice, so the new one makes two; once it is deleted the older one
  // is sent again, with a count of 1.
  expect(app.frames).toMatchObject([
    { type: 'roomNoticeUp', room_id: '201', notice: { content: '下雨取消' }, notice_count: 2 },
    { type: 'roomNoticeUp', notice: { content: '本周三改到 3 号场，停车走西门' }, notice_count: 1 },
  ])
  // One notice is left, nine more make ten, and the eleventh is turned away.
  for (let written = 1; written < 10; written++)
    await notice({ code: '1', content: `第${written}条` })
  expect(await notice({ code: '1', content: '第十一条' })).toBe(false)
})

it('hands a circle on to whom it was offered, when they agree, and to nobody else', async () => {
  const [lin, jie, an] = [await signIn(1), await signIn(2), await signIn(4)]
  const offer = (receiver_id: string) => went('/live-chat/circle-transfer', { sid: '201', receiver_id }, lin)
  const records = async () => (await call('/live-chat/circle-transfer-list?sid=201', undefined, lin)).data
  // Takes the first request among the person's own messages. One that was withdrawn or overtaken
  // still lies there, so it is the backend that has to refuse it.
  const agree = async (login: Login) => {
    const { sql: [request] } = (await call('/live-chat/message?id=1&page=1&num=15', undefined, login)).data
    return went('/live-chat/message-operation', { id: request.id, type: 'agree', type_: request.type }, login)
  }
  expect(await offer('1014')).toBe(false)
  await offer('1004')
  await call('/live-chat/circle-transfer-cancel', { sid: (await records())[0].id }, lin)
  expect(await agree(an)).toBe(false)
  await offer('1004')
  await offer('1002')
  expect(await agree(jie)).toBe(true)
  expect(await agree(an)).toBe(false)
  // Newest first: the offer that was agreed to ('1'), the one it overtook ('3'), and the one
  // withdrawn before ('2').
  expect((await records()).map(({ recipient, reply }: { recipient: { name: string }, reply: string }) => [recipient.name, reply])).toEqual([['阿杰', '1'], ['安安', '3'], ['安安', '2']])
  // The new owner leads the list, the old one stays in it, and the administrator keeps the post.
  // The empty objects count for the length: six members are required.
  expect(await membersOf(lin)).toMatchObject({ master_id: '1002', administrators: [{ user_id: '1004' }], sql: [{ user_id: '1002', code: 'master' }, { user_id: '1001' }, {}, {}, {}, {}] })
  expect([await went('/live-chat/admin', place, lin), await went('/live-chat/admin', place, jie)]).toEqual([false, true])
  // A body without `admin` leaves no administrators.
  expect((await membersOf(lin)).administrators).toEqual([])
})

it('shows plain members of a circle that hides them only who leads it', async () => {
  const [lin, jie, an] = [await signIn(1), await signIn(2), await signIn(4)]
  await call('/live-chat/blurred-avatar', { sid: '201', blurred_avatar: '1' }, lin)
  const names = async (login: Login) => (await membersOf(login)).sql.map(({ name }: { name: string }) => name).join(' ')
  // A plain member gets the owner, the administrator and their own entry; the other three are
  // missing altogether, and from the ranking too.
  expect(await names(jie)).toBe('小林 阿杰 安安')
  expect(await names(an)).toBe('小林 阿杰 陈教练 安安 佳佳 周舟')
  const ranked = async (login: Login) => (await call('/live-chat/room-ranking?room_id=201', undefined, login)).data.length
  expect([await ranked(jie), await ranked(an)]).toEqual([3, 6])
})
