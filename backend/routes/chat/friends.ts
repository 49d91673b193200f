/*
 * Lets people sort their friends into folders, give them remarks and remove them. Folders and
 * friendships are rows with an owner, and each change is looked up under the user's own id before
 * it is made. The user is told of the change by a pushed frame, since most replies are empty.
 */
import type { ChatEndpoints } from '../../../contract'
import type { Handlers } from '../../handler'
import { refuse, reply } from '../../handler'
import { push } from '../../sockets'
import { entryOf, hide } from '../../world/chat/lists'
import { folders, friends, friendship, unfriend } from '../../world/people/friends'
import { nextId } from '../../world/table'

/** How people file and name their friends. */
export const filing = {
  'POST /live-chat/friends-group': ({ user, params: { id, group_name: name } }) => {
    if (!name.trim())
      refuse(2001, '请输入分组名称')
    // With an id the folder is renamed, without one a new folder is made.
    if (id) {
      ownFolder(user.user_id, id).name = name
      push(user.user_id, { type: 'FriendsGroupUpdate', id, name })
    }
    else {
      const folder = { id: nextId(folders), owner: user.user_id, name }
      // The newest one follows the default folder.
      folders.unshift(folder)
      // The reply is empty, so this frame is what carries the new folder's id.
      push(user.user_id, { type: 'FriendsGroupAdd', id: folder.id, name })
    }
    return ''
  },
  /** The friends in it move to the default folder. */
  'POST /live-chat/friends-group-del': ({ user, params: { id } }) => {
    // A folder that is missing or belongs to somebody else is refused before splice runs, so the
    // index is a real one.
    folders.splice(folders.indexOf(ownFolder(user.user_id, id)), 1)
    // Without this step the rows would still name a folder that is gone.
    friends.filter(row => row.owner === user.user_id && row.folder === id).forEach(row => row.folder = '0')
    push(user.user_id, { type: 'FriendsGroupDel', id })
    return ''
  },

  'POST /live-chat/remarks': ({ user, params: { friend_id, friend_remark } }) => {
    // The remark is kept in the user's own row of the friendship, and only the user is told of it.
    const row = friendship(user.user_id, friend_id) ?? refuse(2001, '对方不是您的好友')
    row.remark = friend_remark
    push(user.user_id, { type: 'remarks_modify', friend_id, friend_remark })
    return ''
  },
  'POST /live-chat/del-friends': ({ user: { user_id }, params: { friend_id } }) => {
    if (!friendship(user_id, friend_id))
      refuse(2001, '对方不是您的好友')
    unfriend(user_id, friend_id)
    // Both sides lose the conversation from their list, and each is told the other's id: when a
    // removes b, a hears of b and b hears of a.
    for (const [one, other] of [[user_id, friend_id], [friend_id, user_id]] as const) {
      hide(entryOf(one, 'friend', other))
      push(one, { type: 'DelFriends', friend_id: other })
    }
    return reply(200, '', '已删除好友')
  },
} satisfies Partial<Handlers<keyof ChatEndpoints>>

/**
 * Id and owner must both match, so somebody else's folder is treated as missing.
 */
function ownFolder(owner: string, id: string) {
  return folders.find(folder => folder.id === id && folder.owner === owner) ?? refuse(2001, '分组不存在')
}
