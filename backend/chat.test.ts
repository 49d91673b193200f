// @vitest-environment node
import type { ChatLists, EntryType } from '../contract'
import { expect, it, vi } from 'vitest'
import { useBackend } from './testClient'

const { call, signIn, connect } = useBackend()

const listsOf = async (login: { auth: string }): Promise<ChatLists> => (await call('/live-chat/chat', {}, login)).data
async function rowOf(login: { auth: string }, type: EntryType, id: string) {
  return (await listsOf(login)).history.find(row => row.type === type && row.id === id)
}

it('gives a user the conversations and contacts', async () => {
  const { history, contacts, server } = await listsOf(await signIn())
  expect(history[0]).toMatchObject({ type: 'room', room_id: '201', name: '周三羽毛球夜场', message: '今晚八点老地方，还差两个人', message_count: 3 })
  expect(history.map(row => row.type)).toEqual(expect.arrayContaining(['friend', 'group', 'system', 'server', 'room', 'message_box']))
  expect(contacts.friend[1]).toMatchObject({ name: '球友', list: [{ friend_id: '1002', name: '阿杰' }, { friend_id: '1004' }, { friend_id: '1008' }] })
  expect(contacts.group.map(folder => folder.list.length)).toEqual([1, 1])
  expect(server).toHaveLength(1)
})

it('delivers a message between two, and counts it until it is read', async () => {
  const [lin, jie] = [await signIn(1), await signIn(2)]
  const [linApp, jieApp] = [await connect(lin), await connect(jie)]
  await call('/live-chat/casual-chat', { receiver_id: '1002', message: '到了吗face[ok]', code: '1', status: '0', bz: '', SignUrl: 'a=1' }, lin)

  await vi.waitFor(() => expect(jieApp.frames).toMatchObject([{ type: 'friend', send_id: '1001', friend_id: '1001', name: '小林', message: '到了吗face[ok]', SignUrl: 'a=1' }]))
  await vi.waitFor(() => expect(linApp.frames).toMatchObject([{ type: 'SendBtnCallback', receive_id: '1002', name: '阿杰' }]))
  const before = (await rowOf(jie, 'friend', '1001'))!
  expect(before).toMatchObject({ message: '到了吗face[ok]', time: '刚刚' })
  expect(before.message_count).toBeGreaterThan(0)
  await call('/live-chat/empty-messages', { code: '1', sid: '1001' }, jie)
  expect(await rowOf(jie, 'friend', '1001')).toMatchObject({ message_count: 0 })
})

it('brings a group message back to its writer, and marks who is mentioned', async () => {
  const [lin, jie] = [await signIn(1), await signIn(2)]
  const app = await connect(lin)
  const text = { 'receiver_id': '301', 'message': '出发', 'unite_id[0]': '1002', 'unite_type': '@' }
  await call('/live-chat/group-chat', text, lin)
  await vi.waitFor(() => expect(app.frames).toMatchObject([{ type: 'group', group_id: '301', name: '周末骑行小队', name_: '小林', send_id_people: '1001', unite_id: ['1002'] }]))
  expect(await rowOf(jie, 'group', '301')).toMatchObject({ ante: { code: '1' } })

  const outsider = await signIn(10)
  expect((await call('/live-chat/group-chat', text, outsider)).code).toBe('2001')
  expect((await call('/live-chat/group-members?group_id=301', undefined, outsider)).code).toBe('2001')
})

it('pins a conversation and tells where it lies after unpinning', async () => {
  const lin = await signIn()
  const app = await connect(lin)
  const pin = (code: string) => call('/live-chat/top-conversation', { id: '901', type: 'system', code }, lin)
  await pin('1')
  expect((await listsOf(lin)).history[0]).toMatchObject({ system_id: '901', top: 1 })
  await pin('2')
  const index = (await listsOf(lin)).history.findIndex(row => row.id === '901')
  expect(index).toBeGreaterThan(0)
  await vi.waitFor(() => expect(app.frames).toMatchObject([{ type: 'TopConversation', code: '1', index: 0 }, { code: '2', index }]))
})

it('makes friends once the other side agrees', async () => {
  const [lin, han] = [await signIn(1), await signIn(13)]
  const hanApp = await connect(han)
  const linApp = await connect(lin)
  const request = { 'type': '0', 'receiver_id': '1013', 'content[type]': '0', 'content[from_group]': '31', 'content[from]': '1013', 'content[remark]': '一起打球', 'content[content]': '申请添加你为好友' }
  await call('/live-chat/add', request, lin)
  expect((await call('/live-chat/add', request, lin)).code).toBe('2001')
  await vi.waitFor(() => expect(hanApp.frames).toMatchObject([{ type: 'message_box', message: '小林申请添加你为好友' }]))

  const { sql: [item] } = (await call('/live-chat/message?id=1&page=1&num=15', undefined, han)).data
  const answer = { id: item.id, type: 'agree', type_: item.type }
  expect((await call('/live-chat/message-operation', answer, lin)).code).toBe('2001')
  await call('/live-chat/message-operation', answer, han)
  await vi.waitFor(() => expect(linApp.frames).toMatchObject([{ type: 'Msg_agree_friend_other', user_id: '1013' }]))
  expect((await listsOf(lin)).contacts.friend[1].list.map(row => row.friend_id)).toContain('1013')
  expect((await call('/live-chat/message-operation', answer, han)).code).toBe('2001')
})
