/*
 * Finds people and groups, takes applications and settles them. Applying to a person, or to a
 * group that wants verification, stores a request for someone to answer; other groups take the
 * applicant in at once. The addressee reads requests in a box and answers there, and what the
 * request carries decides what agreeing does: a handover, a group, a circle or a friendship. A
 * reply other than '0' means settled, so a second answer is refused.
 */
import type { BoxItem, ChatEndpoints } from '../../../contract'
import type { Handlers } from '../../handler'
import type { Request } from '../../world/people/friends'
import { refuse } from '../../handler'
import { push } from '../../sockets'
import { portrait } from '../../world/chat/chats'
import { groups, services } from '../../world/chat/groups'
import { raise } from '../../world/chat/lists'
import { demandVoice } from '../../world/chat/mutes'
import { ask, settle, turnDown } from '../../world/chat/requests'
import { admit, join, takeOver } from '../../world/circles/belonging'
import { circles } from '../../world/circles/circles'
import { listTime } from '../../world/clock'
import { pageOf } from '../../world/pages'
import { befriend, folders, friendship, requests } from '../../world/people/friends'
import { isPerson } from '../../world/people/life'
import { people, personOf } from '../../world/people/people'

/** Finding people and groups, and asking to be let in. */
export const joining = {
  'GET /live-chat/search-user': ({ params: { keyword, code } }) => {
    // An id has to match in full, a name only in part. The test for a keyword is needed because
    // every name includes the empty string.
    const matches = (id: string, name: string) => !!keyword && (id === keyword || name.includes(keyword))
    return code === 'friend'
      ? people.filter(({ user_id, name }) => isPerson(user_id) && matches(user_id, name)).map(({ user_id, name, picture }) => ({ id: user_id, name, picture }))
      : groups.filter(({ id, name }) => matches(id, name)).map(({ id, name, picture, verification, members }) => ({ id, name, picture, verification, master_id: members[0] }))
  },

  'POST /live-chat/add': ({ user, params }) => {
    const { content, remark } = params.content
    if (params.type === '0') {
      const other = personOf(params.receiver_id) ?? refuse(2001, services.some(({ id }) => id === params.receiver_id) ? '官方账号无需添加，直接发消息就好' : '用户不存在')
      if (other === user || friendship(user.user_id, other.user_id))
        refuse(2001, other === user ? '不能添加自己为好友' : '对方已经是您的好友')
      // Comes before the request is stored, so someone who may not speak to this person leaves
      // nothing in their box.
      demandVoice('friend', other.user_id, user)
      ask({ from: user.user_id, to: other.user_id, folder: params.content.from_group, content, remark })
      return ''
    }
    const group = groups.find(group => group.id === params.group_id) ?? refuse(2001, '群聊不存在')
    if (group.members.includes(user.user_id))
      refuse(2001, '您已经在该群聊中')
    // The request goes to the first member, the same one that the search above gives out as
    // master_id.
    if (group.verification === '1')
      ask({ from: user.user_id, to: group.members[0]!, group: group.id, content, remark })
    else
      join(group, user.user_id)
    return ''
  },

  'GET /live-chat/message': ({ user, params }) => {
    // Newest first. The filter has made a new array, so turning it round leaves the shared list in
    // its order.
    const mine = requests.filter(request => request.to === user.user_id).reverse()
    // The count covers all unread requests of the reader, not just those on this page.
    return { sql: pageOf(mine, params).map(boxItem), message_box_count: mine.filter(request => !request.read).length }
  },

  'POST /live-chat/message-operation': ({ user, params: { id, type } }) => {
    // Only the person a request is addressed to can find it; for anyone else it does not exist.
    const request = requests.find(request => request.id === id && request.to === user.user_id) ?? refuse(2001, '申请不存在')
    if (request.reply !== '0')
      refuse(2001, '该申请已处理')
    const group = groups.find(group => group.id === request.group)
    const circle = circles.find(circle => circle.id === request.circle)
    // Anything but 'agree' declines. A handover is tested before group and circle, so a request
    // that carries one is never treated as an ordinary wish to join.
    if (type !== 'agree')
      decline(request)
    else if (request.handsOver)
      takeOver(request)
    else if (group)
      join(group, request.from)
    else if (circle)
      admit(circle, personOf(request.from)!)
    else
      makeFriends(request)
    return ''
  },
} satisfies Partial<Handlers<keyof ChatEndpoints>>

function personFrame(user_id: string) {
  // The person must be known, as the result is taken apart without a test.
  const { name, picture } = personOf(user_id)!
  return { user_id, name, picture }
}

function decline(request: Request) {
  // The outcome is recorded for every kind of request, but only a friend request also sends the
  // frame below.
  turnDown(request, '2', '未通过')
  if (!request.group && !request.circle && !request.handsOver)
    push(request.from, { type: 'Msg_agree_friend_min', code: 'msg_friend_refuse', ...personFrame(request.from) })
}

/**
 * The condition matches requests in both directions: for a and b it takes a to b and b to a, but
 * not a to c, since c is neither of them. Requests for a group, circle or handover between the
 * same two people stay open.
 */
function makeFriends({ from, to, folder }: Request) {
  // Both may have asked: one answer settles it.
  settle(request => !request.group && !request.circle && !request.handsOver && [request.from, request.to].every(id => id === from || id === to))
  // The folder is used only if it belongs to the one who asked; otherwise the friend lands in
  // folder '0'.
  befriend(from, to, folders.some(({ id, owner }) => id === folder && owner === from) ? folder! : '0')
  raise(to, 'friend', from)
  raise(from, 'friend', to)
  // Each side is sent the other's name and picture, after the friendship exists and the chat has
  // been raised in both lists.
  push(to, { type: 'Msg_agree_friend_min', code: 'msg_friend_agree', ...personFrame(from) })
  push(from, { type: 'Msg_agree_friend_other', ...personFrame(to) })
}

function boxItem({ id, from, group, circle: joined, handsOver, content, remark, reply, read, at }: Request): BoxItem {
  // A handover holds the id of the circle concerned, so it can stand in for the circle.
  const circle = handsOver ?? joined
  const { name, picture } = personFrame(from)
  const opens: BoxItem['content'] = circle
    ? { type: 'room', room_id: circle, ...portrait('room', circle, '') }
    : group ? { type: 'group', group_id: group, ...portrait('group', group, '') } : { type: 'friend', friend_id: from }
  // The handover is tested first because circle is set for it too and would give '3'. A request
  // with none of the three is for a friend, '0'.
  return {
    id,
    type: handsOver ? '4' : circle ? '3' : group ? '2' : '0',
    name,
    picture,
    reply,
    read: read ? '1' : '0',
    time: listTime(at),
    content: { content, remark, ...opens },
  }
}
