import type { BoxItem, ChatEndpoints } from '../../../contract'
import type { Handlers } from '../../handler'
import type { CircleOfPeople } from '../../world/circles'
import type { Request } from '../../world/friends'
import type { Group } from '../../world/groups'
import type { Member } from '../../world/people'
import { deliver } from '../../delivery'
import { refuse } from '../../handler'
import { push } from '../../sockets'
import { portrait } from '../../world/chats'
import { remember } from '../../world/circleLife'
import { circleOf, circles } from '../../world/circles'
import { listTime } from '../../world/clock'
import { stillOpen } from '../../world/entry'
import { befriend, folders, friendship, requests, requestText } from '../../world/friends'
import { groups } from '../../world/groups'
import { book, refund } from '../../world/ledger'
import { raise } from '../../world/lists'
import { pageOf } from '../../world/pages'
import { people, personOf } from '../../world/people'
import { renew } from '../../world/renewals'
import { entryFee } from '../../world/shares'
import { nextId } from '../../world/table'
import { takeOver } from './transfers'

/** Finding people and groups, and asking to be let in. */
export const joining = {
  'GET /live-chat/search-user': ({ params: { keyword, code } }) => {
    const matches = (id: string, name: string) => !!keyword && (id === keyword || name.includes(keyword))
    return code === 'friend'
      ? people.filter(({ user_id, name }) => matches(user_id, name)).map(({ user_id, name, picture }) => ({ id: user_id, name, picture }))
      : groups.filter(({ id, name }) => matches(id, name)).map(({ id, name, picture, verification, members }) => ({ id, name, picture, verification, master_id: members[0] }))
  },

  'POST /live-chat/add': ({ user, params }) => {
    const { content, remark } = params.content
    if (params.type === '0') {
      const other = personOf(params.receiver_id) ?? refuse(2001, '用户不存在')
      if (other === user || friendship(user.user_id, other.user_id))
        refuse(2001, other === user ? '不能添加自己为好友' : '对方已经是您的好友')
      ask({ from: user.user_id, to: other.user_id, folder: params.content.from_group, content, remark })
      return ''
    }
    const group = groups.find(group => group.id === params.group_id) ?? refuse(2001, '群聊不存在')
    if (group.members.includes(user.user_id))
      refuse(2001, '您已经在该群聊中')
    if (group.verification === '1')
      ask({ from: user.user_id, to: group.members[0]!, group: group.id, content, remark })
    else
      join(group, user.user_id)
    return ''
  },

  'GET /live-chat/message': ({ user, params }) => {
    const mine = requests.filter(request => request.to === user.user_id).reverse()
    return { sql: pageOf(mine, params).map(boxItem), message_box_count: mine.filter(request => !request.read).length }
  },

  'POST /live-chat/message-operation': ({ user, params: { id, type } }) => {
    const request = requests.find(request => request.id === id && request.to === user.user_id) ?? refuse(2001, '申请不存在')
    if (request.reply !== '0')
      refuse(2001, '该申请已处理')
    const group = groups.find(group => group.id === request.group)
    const circle = circles.find(circle => circle.id === request.circle)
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
  const { name, picture } = personOf(user_id)!
  return { user_id, name, picture }
}

/** Puts a request into somebody's message box, once. */
export function ask(asked: Pick<Request, 'from' | 'to' | 'group' | 'circle' | 'handsOver' | 'folder' | 'content' | 'remark' | 'paid' | 'coins'>) {
  const { from, to, group, circle, handsOver } = asked
  if (requests.some(other => other.reply === '0' && other.from === from && other.to === to && other.group === group && other.circle === circle && other.handsOver === handsOver))
    refuse(2001, '您已提交过申请，请等待对方处理')
  const request: Request = { ...asked, id: nextId(requests), reply: '0', read: false, at: Date.now() }
  requests.push(request)
  raise(to, 'message_box', '1').message_count++
  push(to, { type: 'message_box', message_box_id: '1', ...portrait('message_box', '1', to), message: requestText(request), time: '刚刚', send_id: from })
}

/** Whoever does not get in has paid nothing, and will not month by month. */
export function giveBack({ from, circle, paid }: Request) {
  if (!paid)
    return
  refund(paid, '圈子申请退款')
  renew(from, circleOf(circle!)!, 0)
}

function decline(request: Request) {
  request.reply = '2'
  giveBack(request)
  if (!request.group && !request.circle && !request.handsOver)
    push(request.from, { type: 'Msg_agree_friend_min', code: 'msg_friend_refuse', ...personFrame(request.from) })
}

function makeFriends({ from, to, folder }: Request) {
  // Both may have asked: one answer settles it.
  settle(request => !request.group && !request.circle && !request.handsOver && [request.from, request.to].every(id => id === from || id === to))
  befriend(from, to, folders.some(({ id, owner }) => id === folder && owner === from) ? folder! : '0')
  raise(to, 'friend', from)
  raise(from, 'friend', to)
  push(to, { type: 'Msg_agree_friend_min', code: 'msg_friend_agree', ...personFrame(from) })
  push(from, { type: 'Msg_agree_friend_other', ...personFrame(to) })
}

export function join({ id, name, picture, members, verification }: Group, user_id: string) {
  settle(request => request.group === id && request.from === user_id)
  members.push(user_id)
  raise(user_id, 'group', id)
  push(user_id, { type: 'add_in_group', group_id: id, group_number: id, name, picture, master_id: members[0]!, data: verification })
}

/** From now on somebody belongs to a circle, which hears of it. */
export function admit(circle: CircleOfPeople, user: Member) {
  stillOpen(circle.id)
  const asked = settle(request => request.circle === circle.id && request.from === user.user_id)
  book(...asked.map(({ coins = 0 }) => entryFee(circle, coins)))
  circle.members.push(user.user_id)
  remember('join', circle.id, user.user_id)
  raise(user.user_id, 'room', circle.id)
  deliver('room', user, circle.id, { status: '11', message: `${user.name} 关注了圈子` })
}

function settle(concerned: (request: Request) => boolean) {
  const settled = requests.filter(request => request.reply === '0' && concerned(request))
  settled.forEach(request => request.reply = '1')
  return settled
}

function boxItem({ id, from, group, circle: joined, handsOver, content, remark, reply, read, at }: Request): BoxItem {
  const circle = handsOver ?? joined
  const { name, picture } = personFrame(from)
  const opens: BoxItem['content'] = circle
    ? { type: 'room', room_id: circle, ...portrait('room', circle, '') }
    : group ? { type: 'group', group_id: group, ...portrait('group', group, '') } : { type: 'friend', friend_id: from }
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
