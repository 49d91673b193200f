/*
 * Creates, changes and dissolves groups and lets members quit. Rights are demanded before anything
 * is touched, and for changing and dissolving own does this while fetching the group. Those
 * concerned are told by frames once the group or membership has changed.
 */
import type { ChatEndpoints, Right } from '../../../contract'
import type { Handlers } from '../../handler'
import type { Member } from '../../world/people/people'
import { refuse, reply } from '../../handler'
import { push } from '../../sockets'
import { groups } from '../../world/chat/groups'
import { entryOf, hide } from '../../world/chat/lists'
import { demand } from '../../world/chat/roles'
import { foundGroup, leave, showGroup } from '../../world/circles/belonging'
import { requests } from '../../world/people/friends'

export const groupLife = {
  'POST /live-chat/create-group': ({ user, params: { id, group_name: name, picture, verification } }) => {
    if (!name.trim())
      refuse(2001, '请输入群聊名称')
    // The picture is added only when one was sent; otherwise an edit would overwrite the present
    // picture with nothing.
    const about = { name, verification, ...picture && { picture } }
    if (id)
      showGroup(Object.assign(own('edit', user, id), about), 'update')
    else
      foundGroup(user.user_id, about)
    return reply(200, '', id ? '修改成功！' : '创建成功！')
  },
  'POST /live-chat/disbanded-group': ({ user, params: { group_id } }) => {
    const group = own('dissolve', user, group_id)
    // The group leaves the table first, but the constant still holds its members for the loop
    // below.
    groups.splice(groups.indexOf(group), 1)
    // Requests still waiting under '0' are closed, as there is no group left to answer for. Those
    // already answered keep their reply.
    requests.filter(request => request.group === group_id && request.reply === '0').forEach(request => request.reply = '3')
    group.members.forEach((member) => {
      hide(entryOf(member, 'group', group_id))
      push(member, { type: 'DelGroup', group_id })
    })
    return ''
  },
  'POST /live-chat/quit-group-chat': ({ user, params: { group_id } }) => {
    // Has to come before leave, while the user's role in the group can still be looked up.
    demand('leave', 'group', group_id, user)
    leave('group', group_id, user.user_id)
    push(user.user_id, { type: 'QuitGroupChat', group_id })
    return ''
  },
} satisfies Partial<Handlers<keyof ChatEndpoints>>

/**
 * The right is demanded before the lookup, and the sure result of find rests on demand refusing an
 * id without a group.
 */
function own(right: Right, user: Member, id: string) {
  demand(right, 'group', id, user)
  return groups.find(group => group.id === id)!
}
