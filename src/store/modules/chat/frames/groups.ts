import type { ChatFrame, JoinedGroup } from '@contract'
import type { Chat, Handlers } from './handlers'
import { chatInputNotSent, chatTextNotSent } from '@/common/storage'
import { sameId } from '@/common/tool'
import { events } from '@/phone/events'
import { dialog, toast } from '@/phone/ui'
import { calls } from '@/store/calls'
import { useUserStore } from '@/store/modules/user'
import { storedPath } from '../entries'

type Created = Extract<ChatFrame, { type: 'CreateGroup' }>['param']

const CREATED = 0
const JOINED = 1

/** Groups, circle rooms and feedback groups. */
export function groupFrames(chat: Chat) {
  function addGroup(folder: typeof CREATED | typeof JOINED, group: JoinedGroup, verification: string | number) {
    const { group_id, group_number, master_id, name } = group
    const picture = storedPath(group.picture)
    // Lists that were loaded a moment ago hold it already.
    if (!chat.groupRow(group_id))
      chat.groupList.value[folder]?.list.unshift({ id: group_id, name, avatar: picture, group_number, master_id, verification })
    chat.addUpdateHistoryList({ type: 'group', group_id, master_id, name, picture, message: '', message_count: 0, time: '刚刚' })
  }

  function joined(group: JoinedGroup, verification: string) {
    chatInputNotSent.clearOne('group', group.group_id)
    chatTextNotSent.clearOne('group', group.group_id)
    addGroup(JOINED, group, verification)
    // Whoever was out of it for a while has its talk still open, and has missed what was said.
    if (chat.isOpen('group', group.group_id))
      events.emit('handleChatListFun', 'refresh', {})
    events.emit('groupJoined')
  }

  function changeGroup({ group_id, name, picture }: Created) {
    chat.updateGroupInfo({ id: group_id, avatar: picture, picture, name, verification: chat.createGroupVerification.value })
    if (!chat.isOpen('group', group_id))
      return
    Object.assign(chat.currentGroupData.value, { group_name: name, picture })
    chat.currentData.value.name = name
  }

  /** Says whether its call has ended with it. */
  function removeGroup({ group_id: id }: { group_id: string }): boolean {
    void chat.removeTheListItem({ id, type: 'group' })
    return !!calls.now()?.LEAVE_GROUP(id)
  }

  /** Whoever is looking at its talk, or talks in its call, reads why nothing can be said there any more. */
  function groupGone(frame: { group_id: string }, content: string) {
    const isOpen = chat.isOpen('group', frame.group_id)
    if (removeGroup(frame) || isOpen)
      void dialog({ title: '提示', content, showCancel: false })
  }

  /** Another group may be the open one. */
  const isOwn = (id: string) => chat.isOpen('group', id) ? chat.isGroupMaster.value : chat.isMe(chat.groupRow(id)?.master_id)

  const reload = () => void chat.refreshChatData().catch(() => {})

  return {
    CreateGroup({ param }) {
      if (param.code === 'update')
        changeGroup(param)
      else
        addGroup(CREATED, { ...param, master_id: useUserStore().userInfo.user_id ?? '' }, chat.createGroupVerification.value)
    },

    add_in_group: frame => joined(frame, frame.data),
    Msg_agree_group_other: frame => joined(frame, frame.verification),
    /** The owner has done it themselves. */
    DelGroup: frame => isOwn(frame.group_id) ? void removeGroup(frame) : groupGone(frame, '该群聊已被解散！'),
    QuitGroupChat(frame) {
      if (removeGroup(frame))
        toast('您已退出该群聊，通话已结束')
    },
    KickedOut: frame => groupGone(frame, '您已被移除当前群聊！'),

    /** The user's own name for a group or a circle room. */
    remarkUp({ friend_remark: shown, param: { type, sid, friend_remark } }) {
      const kind = sameId(type, 2) ? 'room' : 'group'
      if (chat.isOpen(kind, sid))
        chat.currentData.value.friend_remark = shown
      if (kind === 'group')
        return chat.updateGroupInfo({ id: sid, friend_remark })
      chat.updateHistoryInfo({ id: sid, type: 'room', friend_remark })
      chat.updateCircle({ type: 'remarkUp', room_id: sid, friend_remark })
    },

    CreateRoom({ param: { data } }) {
      if (!sameId(data.code, 2) || !chat.concernsOpen('room', data.room_id))
        return
      chat.currentData.value.name = data.name
      chat.currentGroupData.value.group_name = data.name
    },

    DelRoom: reload,
    join_server: reload,
    leave_server: reload,
  } satisfies Partial<Handlers>
}
