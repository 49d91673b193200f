import type { Gathering, LeadingEndpoints } from '../../../contract'
import type { Handlers } from '../../handler'
import type { Crowd } from '../../world/roles'
import { refuse } from '../../handler'
import { push } from '../../sockets'
import { circleOf } from '../../world/circles'
import { requests } from '../../world/friends'
import { groups } from '../../world/groups'
import { entryOf, hide } from '../../world/lists'
import { personOf } from '../../world/people'
import { setRemark } from '../../world/remarks'
import { crowdOf, demand, demandRank, roleOf } from '../../world/roles'
import { noticing } from './notices'
import { admit, join } from './requests'
import { silencing } from './silencing'
import { handingOver } from './transfers'

export const kindOf = (type: string): Gathering => type === '1' ? 'group' : 'room'

/** What people do with their groups and circles. */
export const leading: Handlers<keyof LeadingEndpoints> = {
  'POST /live-chat/group-notes': ({ user: { user_id }, params: { sid, type, friend_remark } }) => {
    const kind = kindOf(type)
    if (roleOf(kind, sid, user_id) === 'guest')
      refuse(2001, '您不在该会话中')
    setRemark(user_id, kind, sid, friend_remark)
    push(user_id, { type: 'remarkUp', friend_remark, param: { type, sid, friend_remark } })
    return ''
  },

  'POST /live-chat/add-in-group': ({ user, params: { group_id, user_id } }) => {
    demand('admit', 'group', group_id, user)
    const group = groups.find(({ id }) => id === group_id)!
    newcomers(group, user_id).forEach(person => join(group, person.user_id))
    return ''
  },
  'POST /live-chat/add-in-room': ({ user, params: { room_id, user_id } }) => {
    demand('admit', 'room', room_id, user)
    const circle = circleOf(room_id)!
    newcomers(circle, user_id).forEach(person => admit(circle, person))
    return ''
  },

  'POST /live-chat/kick-out-group-chat': ({ user, params: { group_id, user_id } }) => {
    demandRank('group', group_id, user, user_id)
    leave('group', group_id, user_id)
    push(user_id, { type: 'KickedOut', group_id })
    return 'success'
  },
  'POST /live-chat/move-out-room': ({ user, params: { room_id, user_id } }) => {
    demandRank('room', room_id, user, user_id)
    leave('room', room_id, user_id)
    push(user_id, { type: 'DelRoom' })
    return 'success'
  },
  'POST /live-chat/quit-room-chat': ({ user, params: { room_id } }) => {
    demand('leave', 'room', room_id, user)
    leave('room', room_id, user.user_id)
    push(user.user_id, { type: 'DelRoom' })
    return ''
  },

  'POST /live-chat/admin': ({ user, params: { sid, type, admin = [] } }) => {
    const crowd = demand('appoint', kindOf(type), sid, user)
    crowd.administrators = crowd.members.slice(1).filter(id => admin.includes(id))
    return ''
  },
  'POST /live-chat/blurred-avatar': ({ user, params: { sid, blurred_avatar } }) => {
    demand('hideMembers', 'room', sid, user)
    circleOf(sid)!.blurred_avatar = blurred_avatar === '1' ? '1' : '0'
    return ''
  },

  ...noticing,
  ...silencing,
  ...handingOver,
}

function newcomers({ members }: Crowd, ids: string[] = []) {
  const people = [...new Set(ids)].filter(id => !members.includes(id)).map(id => personOf(id) ?? refuse(2001, '用户不存在'))
  return people.length ? people : refuse(2001, '请选择要添加的成员')
}

/** Takes somebody out of a group or circle. */
export function leave(kind: Gathering, id: string, user_id: string) {
  const crowd = crowdOf(kind, id)!
  crowd.members = crowd.members.filter(member => member !== user_id)
  crowd.administrators = crowd.administrators.filter(member => member !== user_id)
  hide(entryOf(user_id, kind, id))
  requests.filter(request => request.handsOver === id && request.to === user_id && request.reply === '0').forEach(request => request.reply = '3')
}
