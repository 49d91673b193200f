/*
 * Lets people find each other, become friends, join groups and sort friends into folders. A
 * request is made by ask, waits with reply '0', is shown by boxItem and is settled once by its
 * recipient, which ends in a friendship, a membership or a refusal. Changes are written to the
 * shared tables first; then raise brings up the chat entry and push tells the people concerned
 * through their sockets.
 */
import type { BoxItem } from '../../contract'
import type { Handlers } from '../handler'
import type { Request } from '../world/friends'
import type { Group } from '../world/groups'
import { refuse, reply } from '../handler'
import { badge } from '../pictures/address'
import { push } from '../sockets'
import { entries, portrait, raise } from '../world/chats'
import { listTime } from '../world/clock'
import { befriend, folders, friends, friendship, requests } from '../world/friends'
import { groups } from '../world/groups'
import { people } from '../world/people'
import { pageOf } from './page'

/**
 * Handlers is narrowed to these routes, so a route added here must also get its handler below.
 */
type Contacts = 'GET /live-chat/search-user' | 'POST /live-chat/add' | 'GET /live-chat/message' | 'POST /live-chat/message-operation'
  | 'POST /live-chat/friends-group' | 'POST /live-chat/friends-group-del' | 'POST /live-chat/create-group'

export const contacts: Handlers<Contacts> = {
  'GET /live-chat/search-user': ({ params: { keyword, code } }) => {
    // An empty keyword has to be ruled out, because includes would find it in every name. Ids must
    // match in full, names in part.
    const matches = (id: string, name: string) => !!keyword && (id === keyword || name.includes(keyword))
    return code === 'friend'
      ? people.filter(({ user_id, name }) => matches(user_id, name)).map(({ user_id, name, picture }) => ({ id: user_id, name, picture }))
      : groups.filter(({ id, name }) => matches(id, name)).map(({ id, name, picture, verification, members }) => ({ id, name, picture, verification, master_id: members[0] }))
  },
  'POST /live-chat/add': ({ user, params }) => {
    const { content, remark } = params.content
    // Type '0' asks a person; every other type is about a group.
    if (params.type === '0') {
      const other = people.find(person => person.user_id === params.receiver_id) ?? refuse(2001, '用户不存在')
      // One refusal covers both cases, and the text is chosen by which of them applies. Self is
      // recognised by being the same object, not by comparing ids.
      if (other === user || friendship(user.user_id, other.user_id))
        refuse(2001, other === user ? '不能添加自己为好友' : '对方已经是您的好友')
      // The folder is the sender's own choice for the new friend. It travels with the request and
      // is used only on acceptance.
      ask({ from: user.user_id, to: other.user_id, folder: params.content.from_group, content, remark })
      return ''
    }
    const group = groups.find(group => group.id === params.group_id) ?? refuse(2001, '群聊不存在')
    if (group.members.includes(user.user_id))
      refuse(2001, '您已经在该群聊中')
    // With verification '1' the first member of the group has to agree; otherwise the user joins
    // at once.
    if (group.verification === '1')
      ask({ from: user.user_id, to: group.members[0], group: group.id, content, remark })
    else
      join(group, user.user_id)
    return ''
  },
  'GET /live-chat/message': ({ user, params }) => {
    // Latest first. The reversal works on the filtered copy, so requests stays in order of
    // arrival.
    const mine = requests.filter(request => request.to === user.user_id).reverse()
    // Unread requests are counted over the whole box, not only over the page returned.
    return { sql: pageOf(mine, params).map(boxItem), message_box_count: mine.filter(request => !request.read).length }
  },
  'POST /live-chat/message-operation': ({ user, params }) => {
    // Only the recipient can answer; the sender gets the same refusal as for an unknown id.
    const request = requests.find(request => request.id === params.id && request.to === user.user_id) ?? refuse(2001, '申请不存在')
    // Answering twice would add the member or the friendship a second time.
    if (request.reply !== '0')
      refuse(2001, '该申请已处理')
    // Any type other than 'agree' counts as a refusal.
    request.reply = params.type === 'agree' ? '1' : '2'
    const group = groups.find(group => group.id === request.group)
    if (request.reply === '2') {
      push(request.from, { type: 'Msg_agree_friend_min', code: 'msg_friend_refuse', ...portraitOf(request.from) })
    }
    else if (group) {
      join(group, request.from)
    }
    else {
      // The folder is checked again now, because its owner may have deleted it while the request
      // waited. If it is gone or belongs to somebody else, the friend goes into folder '0'.
      befriend(request.from, user.user_id, folders.some(({ id, owner }) => id === request.folder && owner === request.from) ? request.folder! : '0')
      // Both sides get a chat with the other, and below each is sent the other's name and picture.
      raise(entries, user.user_id, 'friend', request.from, '')
      raise(entries, request.from, 'friend', user.user_id, '')
      push(user.user_id, { type: 'Msg_agree_friend_min', code: 'msg_friend_agree', ...portraitOf(request.from) })
      push(request.from, { type: 'Msg_agree_friend_other', ...portraitOf(user.user_id) })
    }
    return ''
  },

  'POST /live-chat/friends-group': ({ user, params: { id, group_name: name } }) => {
    if (!name.trim())
      refuse(2001, '请输入分组名称')
    // With an id the folder is renamed, without one a new folder is made. Renaming requires
    // ownership, so nobody can change another person's folder.
    if (id) {
      const folder = folders.find(folder => folder.id === id && folder.owner === user.user_id) ?? refuse(2001, '分组不存在')
      folder.name = name
      push(user.user_id, { type: 'FriendsGroupUpdate', id, name })
    }
    else {
      const folder = { id: newId(folders), owner: user.user_id, name }
      // New folders go to the front of the list.
      folders.unshift(folder)
      push(user.user_id, { type: 'FriendsGroupAdd', id: folder.id, name })
    }
    return ''
  },
  'POST /live-chat/friends-group-del': ({ user, params: { id } }) => {
    const index = folders.findIndex(folder => folder.id === id && folder.owner === user.user_id)
    if (index < 0)
      refuse(2001, '分组不存在')
    folders.splice(index, 1)
    // Friends in the deleted folder return to folder '0'. Without this they would point to a
    // folder that no longer exists, or to a later one that gets the same id from newId. Rows of
    // other owners are left alone.
    friends.filter(row => row.owner === user.user_id && row.folder === id).forEach(row => row.folder = '0')
    push(user.user_id, { type: 'FriendsGroupDel', id })
    return ''
  },
  'POST /live-chat/create-group': ({ user, params: { group_name: name, picture = badge('green', 'busts-in-silhouette'), verification } }) => {
    if (!name.trim())
      refuse(2001, '请输入群聊名称')
    const id = newId(groups)
    // The creator must be the first member: search results, join requests and the message on
    // joining all take members[0] as the group's master.
    groups.push({ id, name, picture, verification, members: [user.user_id], administrators: [] })
    raise(entries, user.user_id, 'group', id, '')
    push(user.user_id, { type: 'CreateGroup', param: { code: '1', group_id: id, group_number: id, name, picture } })
    return reply(200, '', '创建成功！')
  },
}

/**
 * One more than the highest id: '2' and '7' give '8', and an empty table gives '1' thanks to the
 * 0. All ids in the table must be numeric, as a single NaN would spoil the maximum. Once the
 * highest row is deleted, its id is given out again.
 */
const newId = (rows: { id: string }[]) => String(Math.max(0, ...rows.map(row => Number(row.id))) + 1)

function portraitOf(user_id: string) {
  const { name, picture } = portrait('friend', user_id, '')
  return { user_id, name, picture }
}

/** Puts a request into somebody's message box, once. */
function ask(request: Pick<Request, 'from' | 'to' | 'group' | 'folder' | 'content' | 'remark'>) {
  // Only a request still waiting blocks another; after an answer the same person may ask again.
  // The group is compared too, so a friend request and a group request between the same two people
  // do not get in each other's way.
  const { from, to, group, content } = request
  if (requests.some(other => other.reply === '0' && other.from === from && other.to === to && other.group === group))
    refuse(2001, '您已提交过申请，请等待对方处理')
  requests.push({ ...request, id: newId(requests), reply: '0', read: false, at: Date.now() })
  const message = portraitOf(from).name + content
  // The entry that raise returns has its counter increased here, so each new request adds one to
  // the recipient's message box.
  raise(entries, to, 'message_box', '1', message).message_count++
  push(to, { type: 'message_box', message_box_id: '1', ...portrait('message_box', '1', to), message, time: '刚刚', send_id: from })
}

/**
 * Callers must make sure that the user is not a member yet. The array taken from the group is the
 * group's own, so the push changes the group itself.
 */
function join({ id, name, picture, members, verification }: Group, user_id: string) {
  members.push(user_id)
  raise(entries, user_id, 'group', id, '')
  push(user_id, { type: 'Msg_agree_group_other', group_id: id, group_number: id, name, picture, master_id: members[0], verification })
}

/**
 * Shapes a request for the message box. The outer name and picture are the sender's; for a group,
 * the portrait inside content describes the group that the sender wants to enter.
 */
function boxItem({ id, from, group, content, remark, reply, read, at }: Request): BoxItem {
  const { name, picture } = portraitOf(from)
  return {
    id,
    type: group ? '2' : '0',
    name,
    picture,
    reply,
    read: read ? '1' : '0',
    time: listTime(at),
    content: { content, remark, ...group ? { type: 'group', group_id: group, ...portrait('group', group, '') } : { type: 'friend', friend_id: from } },
  }
}
