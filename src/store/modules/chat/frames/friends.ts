/*
 * Keeps friends, their folders and their conversations in step with the server. A new friend goes
 * into the first folder and the conversation list at once; where only the server knows the right
 * folder, the lists are loaded again afterwards. A failed reload is ignored and leaves the lists
 * as they are.
 */
import type { Person } from '@contract'
import type { Chat, Handlers } from './handlers'
import { sameId } from '@/common/tool'
import { push } from '@/phone/push'

/** Friends and their folders. */
export function friendFrames(chat: Chat) {
  /** The server knows in which folder friends are now. */
  const refile = () => void chat.refreshChatData().catch(() => {})

  function addFriend({ user_id: friend_id, name, picture }: Person) {
    chat.addUpdateHistoryList({ type: 'friend', friend_id, name, picture, message: '', message_count: 0, time: '刚刚' })
    // Lists that were loaded a moment ago hold them already.
    if (!chat.friendRow(friend_id))
      chat.friendList.value[0]?.list.unshift({ friend_id, friend_remark: '', name, picture, status: '0' })
  }

  return {
    Msg_agree_friend_min(frame) {
      if (frame.code === 'msg_friend_agree')
        addFriend(frame)
      else if (frame.code === 'msg_friend_refuse' && chat.isMe(frame.user_id))
        void push.notify('用户拒绝了你的好友申请')
    },

    Msg_agree_friend_other(frame) {
      addFriend(frame)
      refile()
    },

    DelFriends({ friend_id: id }) {
      void chat.removeTheListItem({ id, type: 'friend' })
    },

    remarks_modify({ friend_id: id, friend_remark }) {
      // Only the open conversation has its own copy of the remark; the lists are updated in either
      // case.
      if (chat.isOpen('friend', id))
        chat.currentData.value.friend_remark = friend_remark
      chat.updateFriendRemark({ id, value: friend_remark })
    },

    /** The default folder stays first. */
    FriendsGroupAdd({ id, name }) {
      // A folder that is known already is left alone, with the friends in it.
      if (!chat.friendList.value.some(folder => sameId(folder.id, id)))
        chat.friendList.value.splice(1, 0, { id, name, list: [] })
    },

    FriendsGroupUpdate({ id, name }) {
      const folder = chat.friendList.value.find(folder => sameId(folder.id, id))
      if (folder)
        folder.name = name
    },

    FriendsGroupDel({ id }) {
      const at = chat.friendList.value.findIndex(folder => sameId(folder.id, id))
      // Without the check an unknown id would give `splice(-1, 1)`, which removes the last folder.
      // An empty folder needs no reload.
      const [folder] = at < 0 ? [] : chat.friendList.value.splice(at, 1)
      if (folder?.list.length)
        refile()
    },
  } satisfies Partial<Handlers>
}
