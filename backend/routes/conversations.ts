/*
 * Answers the chat screens: contact folders, the conversation list, member lists and the settings
 * of single conversations. The central shared state is `entries`, which holds a row per owner and
 * conversation. Handlers that change a conversation find its row through `entryOf` and write to it
 * in place, so later reads of the list see the change. The helpers further down turn rows, groups
 * and circles into the shapes the app expects, and rely on the owner being `members[0]`. Several
 * routes answer with a fixed value and touch nothing.
 */
import type { ChatEndpoints, ChatMember, ContactGroup, ConversationId, EntryType, GroupData, HistoryItem } from '../../contract'
import type { Handlers } from '../handler'
import type { Entry } from '../world/chats'
import type { Member } from '../world/people'
import { refuse, reply } from '../handler'
import { bind, push } from '../sockets'
import { entries, entriesOf, portrait } from '../world/chats'
import { circles, circlesOf } from '../world/circles'
import { listTime } from '../world/clock'
import { folders, friends, requests } from '../world/friends'
import { feedbackGroups, groups, services } from '../world/groups'
import { people } from '../world/people'

type Conversations = 'POST /live-chat/bin-user' | 'POST /live-chat/bin-user-push' | 'GET /live-chat/chatting-app' | 'GET /live-chat/quit-chat-app'
  | 'POST /live-chat/chat' | 'POST /live-chat/top-conversation' | 'POST /live-chat/history-conversation' | 'POST /live-chat/empty-messages'
  | 'POST /live-chat/clear-chat-history' | 'POST /live-chat/chat-background' | 'POST /chat/contactarr' | 'GET /live-chat/group-members'
  | 'GET /live-chat/room-members' | 'GET /live-chat/feedback-group-members' | 'GET /live-chat/get-chat-money'
  | 'GET /circle/circle-entry-exit' | 'GET /circle-love/love-info' | 'POST /recruit/recruit-info-del'

export const conversations: Handlers<Conversations & keyof ChatEndpoints> = {
  'POST /live-chat/bin-user': ({ user, params }) => bind(params.client_id, user.user_id) ? '' : refuse(2001, '连接已断开'),
  'POST /live-chat/bin-user-push': () => '',
  'GET /live-chat/chatting-app': () => '',
  'GET /live-chat/quit-chat-app': () => '',

  'POST /live-chat/chat': ({ user }) => ({
    contacts: { friend: friendFolders(user), group: groupFolders(user), system: [serviceFolder()], room: [roomFolder(user)] },
    server: feedbackGroups.filter(group => [...group.asking, ...group.answering].includes(user.user_id)).map(({ id, name }) => ({ server_id: id, name })),
    history: entriesOf(user.user_id).map(historyItem),
  }),
  'POST /live-chat/top-conversation': ({ user, params: { type, id, code } }) => {
    // Pinning needs an existing row and refuses without one, whereas emptying, clearing and
    // changing the background pass over a missing row and still report success.
    const entry = entryOf(user, [type], id) ?? refuse(2001, '会话不存在')
    entry.top = code === '1'
    // Unpinning sets `raised` back to the row's own time `at`, so the moment it was pinned leaves
    // no trace.
    entry.raised = entry.top ? Date.now() : entry.at
    // Read after `top` and `raised` are set, so the index describes the list as it stands after
    // the change. `indexOf` compares by identity and therefore needs `entriesOf` to hand out the
    // stored rows themselves; with copies it would give -1.
    const index = entriesOf(user.user_id).indexOf(entry)
    push(user.user_id, { type: 'TopConversation', id, type_conversation: type, code: entry.top ? '1' : '2', index })
    return ''
  },
  'POST /live-chat/history-conversation': ({ user, params: { historical = [] } }) => {
    // `historical` names the conversations that stay, not those to delete. With rows for friend
    // 1002 and group 301, sending just group 301 drops the friend; sending nothing drops every row
    // of this user. Type and id must both match, since ids are looked up separately per type.
    const left = (entry: Entry) => historical.some(({ id, type }) => entry.type === type && entry.id === id)
    const others = entries.filter(entry => entry.owner !== user.user_id || left(entry))
    // Emptied and refilled in place because other modules hold the same array; an imported binding
    // could not be reassigned here anyway. Rows of other owners are carried over untouched.
    entries.splice(0, entries.length, ...others)
    return ''
  },
  'POST /live-chat/empty-messages': ({ user, params: { code, sid } }) => {
    // Code 4 stands for three types at once, so the first row of this user with that id and one of
    // those types is taken.
    const types = { 1: ['friend'], 2: ['group'], 3: ['server'], 4: ['system', 'room', 'message_box'] } satisfies Record<string, EntryType[]>
    const entry = entryOf(user, types[code], sid)
    if (entry)
      Object.assign(entry, { message_count: 0, mentioned: false })
    // Opening the message box also marks the friend requests addressed to this user as read.
    // Without a row for the box they stay unread.
    if (entry?.type === 'message_box')
      requests.filter(request => request.to === user.user_id).forEach(request => request.read = true)
    return ''
  },
  'POST /live-chat/clear-chat-history': ({ user, params: { type, sid } }) => {
    // The numbers differ from route to route: 3 means system here but server when messages are
    // emptied, and backgrounds count from 0. The tables can't be shared.
    const types = { 1: 'friend', 2: 'group', 3: 'system', 4: 'room' } satisfies Record<string, EntryType>
    const entry = entryOf(user, [types[type]], sid)
    // The row stays in the conversation list. Its preview and count are blanked, and `cleared`
    // keeps the moment of clearing.
    if (entry)
      Object.assign(entry, { message: '', message_count: 0, cleared: Date.now() })
    return reply(200, '', '聊天记录已清空')
  },
  'POST /live-chat/chat-background': ({ user, params: { type, sid, background } }) => {
    const types = { 0: 'friend', 1: 'group', 2: 'room' } satisfies Record<string, EntryType>
    const entry = entryOf(user, [types[type]], sid)
    if (entry)
      entry.background = background
    // An empty background is stored like any other value and is what the reply calls restored.
    return reply(200, '', background ? '背景已更换' : '背景已恢复')
  },

  'POST /chat/contactarr': ({ params }) => people.filter(person => person.user_id === params.u_id).map(({ name, picture }) => ({ name, picture })),
  'GET /live-chat/group-members': ({ user, params }) => {
    const group = groups.find(group => group.id === params.group_id)
    // An unknown group and a group the user doesn't belong to end in the same refusal, because
    // optional chaining makes both falsy.
    return group?.members.includes(user.user_id) ? groupData(group) : refuse(2001, '您不在该群聊中')
  },
  'GET /live-chat/room-members': ({ params }) => groupData(circles.find(circle => circle.id === params.room_id) ?? refuse(2001, '圈子不存在')),
  'GET /live-chat/feedback-group-members': ({ user, params }) => {
    const { id, asking, answering } = feedbackGroups.find(group => group.id === params.server_id) ?? refuse(2001, '反馈群不存在')
    // The answering side is tested first, so somebody on both lists counts as 's'.
    const camp = answering.includes(user.user_id) ? 's' : asking.includes(user.user_id) ? 'y' : refuse(2001, '您不在该反馈群中')
    return { camp, jurisdiction: '', master_id: answering[0], server_number: id, sql: { y: chatMembers(asking), s: chatMembers(answering) } }
  },
  'GET /live-chat/get-chat-money': () => ({ chat_money_gift_id: '0', chat_money_gift_title: '' }),
  'GET /circle/circle-entry-exit': () => '',
  'GET /circle-love/love-info': () => 'no',
  'POST /recruit/recruit-info-del': () => '',
}

/**
 * Returns the stored row, not a copy, which is what lets callers edit it. Undefined means this
 * user has no such conversation.
 */
function entryOf(user: Member, types: EntryType[], id: string) {
  return entries.find(entry => entry.owner === user.user_id && types.includes(entry.type) && entry.id === id)
}

/**
 * The id is sent twice, once as `id` and once under a key built from the type: a group 301 gets
 * `group_id: '301'`. Spreading false or undefined adds nothing, so the group and circle fields
 * appear just where they apply. Fields written after `portrait` win over its own.
 */
function historyItem({ owner, type, id, message, message_count, top, mentioned, at }: Entry): HistoryItem {
  const group = type === 'group' && groups.find(group => group.id === id)
  const circle = type === 'room' && circles.find(circle => circle.id === id)
  return {
    ...{ [`${type}_id`]: id } as ConversationId,
    ...portrait(type, id, owner),
    ...group && { master_id: group.members[0], group_number: group.id },
    ...circle && { master_id: circle.members[0], circle_type: '0', picture_arr: chatMembers(circle.members).map(({ picture }) => picture) },
    id,
    type,
    message,
    message_count,
    top: top ? 1 : 0,
    time: listTime(at),
    ante: { code: mentioned ? '1' : '0' },
  }
}

/**
 * Folder '0' isn't stored but put in front of the user's own folders. A friend is listed where
 * `row.folder` equals a folder's id, so a row pointing to a folder that is gone would show up
 * nowhere. The remark comes after `portrait` and overrides it.
 */
function friendFolders({ user_id }: Member) {
  const mine = friends.filter(row => row.owner === user_id)
  return [{ id: '0', name: '我的好友' }, ...folders.filter(folder => folder.owner === user_id)].map(({ id, name }) => ({
    id,
    name,
    list: mine.filter(row => row.folder === id).map(({ friend, remark }) =>
      ({ friend_id: friend, status: '0', ...portrait('friend', friend, user_id), friend_remark: remark })),
  }))
}

function groupFolders({ user_id }: Member) {
  // Comparing two booleans splits the user's groups: `rows(true)` keeps those where the user is
  // `members[0]`, `rows(false)` the remaining memberships. No group lands in both.
  const rows = (own: boolean) => groups
    .filter(({ members }) => members.includes(user_id) && (members[0] === user_id) === own)
    .map(({ id, name, picture, members, verification }) => ({ id, name, avatar: picture, group_number: id, master_id: members[0], verification }))
  return [{ id: '1', name: '我创建的群聊', list: rows(true) }, { id: '2', name: '我加入的群聊', list: rows(false) }]
}

/**
 * The id is fixed at '1', which suits sections that consist of a single folder.
 */
const folder = <Row>(name: string, list: Row[]): ContactGroup<Row> => ({ id: '1', name, list })
const serviceFolder = () => folder('官方客服', services.map(({ id, name, picture }) => ({ system_id: id, name, picture })))
function roomFolder({ user_id }: Member) {
  return folder('我的圈子', circlesOf(user_id).map(({ id, name, members }) =>
    ({ id, room_id: id, name, circle_type: '0', picture_arr: chatMembers(members).map(({ picture }) => picture) })))
}

/** The owner stands first. */
function chatMembers(ids: string[]): ChatMember[] {
  // Filtering `people` means the result follows the order of `people`, not of `ids`. Ids without a
  // person vanish and repeated ids yield one member.
  return people.filter(person => ids.includes(person.user_id)).map(({ user_id, name, picture }) => ({ user_id, name, picture }))
}

/**
 * Serves groups and circles alike; a circle without `administrators` gets an empty list. The
 * master is marked by comparing ids, not by position. `count_member` counts ids, so it can exceed
 * the length of `sql` when an id has no person.
 */
function groupData({ name, picture, members, administrators = [] }: { name: string, picture: string, members: string[], administrators?: string[] }): GroupData {
  const [master_id] = members
  return {
    sql: chatMembers(members).map(member => member.user_id === master_id ? { ...member, code: 'master' } : member),
    administrators: administrators.map(user_id => ({ user_id })),
    master_id,
    count_member: members.length,
    group_name: name,
    picture,
  }
}
