import type { ChatEndpoints } from '../../../contract'
import type { Handlers } from '../../handler'
import { refuse, reply } from '../../handler'
import { badge } from '../../pictures/address'
import { push } from '../../sockets'
import { requests } from '../../world/friends'
import { groups } from '../../world/groups'
import { entryOf, hide, raise } from '../../world/lists'
import { nextId } from '../../world/table'

export const groupLife = {
  'POST /live-chat/create-group': ({ user, params: { id, group_name: name, picture, verification } }) => {
    if (!name.trim())
      refuse(2001, '请输入群聊名称')
    const group = id ? ownGroup(user.user_id, id) : open(user.user_id)
    Object.assign(group, { name, verification, picture: picture || group.picture })
    const param = { code: id ? 'update' : '1', group_id: group.id, group_number: group.id, name, picture: group.picture }
    group.members.forEach(member => push(member, { type: 'CreateGroup', param }))
    return reply(200, '', id ? '修改成功！' : '创建成功！')
  },
  'POST /live-chat/disbanded-group': ({ user, params: { group_id } }) => {
    const group = ownGroup(user.user_id, group_id)
    groups.splice(groups.indexOf(group), 1)
    requests.filter(request => request.group === group_id && request.reply === '0').forEach(request => request.reply = '3')
    group.members.forEach(member => forget(member, 'DelGroup', group_id))
    return ''
  },
  'POST /live-chat/quit-group-chat': ({ user: { user_id }, params: { group_id } }) => {
    const group = groups.find(group => group.id === group_id && group.members.includes(user_id)) ?? refuse(2001, '您不在该群聊中')
    if (group.members[0] === user_id)
      refuse(2001, '群主不能退出群聊，只能解散')
    group.members = group.members.filter(member => member !== user_id)
    group.administrators = group.administrators.filter(member => member !== user_id)
    forget(user_id, 'QuitGroupChat', group_id)
    return ''
  },
} satisfies Partial<Handlers<keyof ChatEndpoints>>

function open(owner: string) {
  const group = { id: nextId(groups), name: '', picture: badge('green', 'busts-in-silhouette'), members: [owner], administrators: [], verification: '1' }
  groups.push(group)
  raise(owner, 'group', group.id)
  return group
}

function ownGroup(user_id: string, id: string) {
  const group = groups.find(group => group.id === id) ?? refuse(2001, '群聊不存在')
  return group.members[0] === user_id ? group : refuse(2001, '只有群主可以进行此操作')
}

function forget(member: string, type: 'DelGroup' | 'QuitGroupChat', group_id: string) {
  hide(entryOf(member, 'group', group_id))
  push(member, { type, group_id })
}
