/*
 * Handles membership and leadership of groups and circles: remarks, adding, removing, quitting,
 * administrators and blurred avatars. Handlers first demand a right or a rank, then change the
 * crowd, then push a frame to the person concerned where there is one. Added people pass through
 * newcomers, which checks the whole list before anybody joins.
 */
import type { LeadingEndpoints } from '../../../contract'
import type { Handlers } from '../../handler'
import type { Crowd } from '../../world/chat/roles'
import type { Member } from '../../world/people/people'
import { refuse } from '../../handler'
import { push } from '../../sockets'
import { groups } from '../../world/chat/groups'
import { setRemark } from '../../world/chat/remarks'
import { demand, demandRank, gatheringOf, roleOf } from '../../world/chat/roles'
import { admit, join, leave } from '../../world/circles/belonging'
import { circleOf } from '../../world/circles/circles'
import { friendship } from '../../world/people/friends'
import { personOf } from '../../world/people/people'

/** What people do with their groups and circles. */
export const leading = {
  'POST /live-chat/group-notes': ({ user: { user_id }, params: { sid, type, friend_remark } }) => {
    const kind = gatheringOf(type)
    // A remark is private to the user, so belonging is enough and no special right is demanded.
    if (roleOf(kind, sid, user_id) === 'guest')
      refuse(2001, '您不在该会话中')
    setRemark(user_id, kind, sid, friend_remark)
    push(user_id, { type: 'remarkUp', friend_remark, param: { type, sid, friend_remark } })
    return ''
  },

  'POST /live-chat/add-in-group': ({ user, params: { group_id, user_id } }) => {
    demand('admit', 'group', group_id, user)
    // The lookup counts on demand having refused an id without a group.
    const group = groups.find(({ id }) => id === group_id)!
    // The list is complete before the first join, so one person who may not be added means that
    // nobody is.
    newcomers(group, user, user_id).forEach(person => join(group, person.user_id))
    return ''
  },
  'POST /live-chat/add-in-room': ({ user, params: { room_id, user_id } }) => {
    demand('admit', 'room', room_id, user)
    const circle = circleOf(room_id)!
    newcomers(circle, user, user_id).forEach(person => admit(circle, person))
    return ''
  },

  'POST /live-chat/kick-out-group-chat': ({ user, params: { group_id, user_id } }) => {
    // The rank of the user is weighed against that of the person to be removed, which has to
    // happen while both are still members.
    demandRank('group', group_id, user, user_id)
    leave('group', group_id, user_id)
    // Sent to the removed person directly, who is no longer among the members at this point.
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
    const crowd = demand('appoint', gatheringOf(type), sid, user)
    // The sent list replaces the old one instead of adding to it. The owner, as first member, is
    // skipped, and ids of outsiders fall away: members a, b, c with a, c, x sent leave only c. An
    // empty list removes all administrators.
    crowd.administrators = crowd.members.slice(1).filter(id => admin.includes(id))
    return ''
  },
  'POST /live-chat/blurred-avatar': ({ user, params: { sid, blurred_avatar } }) => {
    demand('hideMembers', 'room', sid, user)
    // Any value other than '1' is stored as '0'.
    circleOf(sid)!.blurred_avatar = blurred_avatar === '1' ? '1' : '0'
    return ''
  },
} satisfies Partial<Handlers<keyof LeadingEndpoints>>

/** Leaders bring their friends; everybody else asks to be let in. */
function newcomers({ members }: Crowd, leader: Member, ids: string[] = []) {
  // Repeated ids and present members are dropped silently, while an unknown id refuses the whole
  // request. With b already a member, b, c, c leaves just c.
  const people = [...new Set(ids)].filter(id => !members.includes(id)).map(id => personOf(id) ?? refuse(2001, '用户不存在'))
  if (people.some(({ user_id }) => !friendship(leader.user_id, user_id)))
    refuse(2001, '只能添加您的好友')
  // The list may also be empty because everybody named is a member already; that is refused as
  // well.
  return people.length ? people : refuse(2001, '请选择要添加的成员')
}
