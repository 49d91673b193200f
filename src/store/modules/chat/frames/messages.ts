/*
 * Brings messages into the counts, the list and the open page, and takes revoked ones back. A
 * message first passes the check for repeats, then a possible earlier revocation is laid over it,
 * and only then is it counted, listed and sent to the page. `known` and `revoked` share one form
 * of key, type and id, and live as long as the handlers.
 */
import type { MessageFrame } from '@contract'
import type { Chat, Handlers } from './handlers'
import { messageKind } from '@contract'
import { isObject, listOf, parseRecord, sameId } from '@/common/tool'
import { events } from '@/phone/events'
import { pages } from '@/phone/pages'
import { useGiftStore } from '@/store/modules/gift'
import { storedPath } from '../entries'

const REVOKED = '[撤回了一条消息]'

/** Remembers the last five hundred names. */
function recent() {
  const names = new Set<string>()
  return {
    has: (name: string) => names.has(name),
    add(name: string) {
      names.add(name)
      // A Set keeps the order of insertion, so the first name is the oldest. Number 501 pushes out
      // number 1.
      if (names.size > 500)
        names.delete(names.values().next().value!)
    },
  }
}

/** Messages of the five kinds of conversation. */
export function messageFrames(chat: Chat) {
  /** A message that comes twice is one message. */
  const known = recent()
  /** Frames overtake each other: a message can be taken back before it comes. */
  const revoked = recent()

  function message(received: MessageFrame) {
    const { type, send_id: id, message_id } = received
    const name = `${type}_${message_id}`
    if (message_id && known.has(name))
      return
    // Messages without an id share one name here, which does no harm because the check above skips
    // them.
    known.add(name)
    // The revoked status and text come after the received ones and so replace them; spreading
    // false adds nothing. The last key turns `send_id` into `friend_id`, `group_id` and so on.
    const frame = { ...received, ...revoked.has(name) && { status: messageKind.revoked, message: REVOKED }, [`${type}_id`]: id }
    const sender = frame.send_id_people || id
    const open = chat.isRead(type, id)

    if (!open && !chat.isMe(sender))
      chat.setUnreadMessageCount(chat.unreadMessageCount.value + 1)
    const mentions = myMentions(frame)
    // A mention of the user hands on only the mark, a frame with other mentions nothing extra, and
    // a plain one its whole row with time and picture.
    chat.tellNews(frame, () => chat.receiveMessageUpDateHistory(frame, mentions ? { ante: { code: '1' } } : frame.ante ? {} : row(frame)))
    if (open) {
      if (mentions)
        events.emit('handleChatListFun', 'unite', { data: mentions })
      events.emit('chatListenMessage', frame)
      if (type === 'room' && sameId(frame.status, messageKind.memberTip))
        addMember(frame)
    }
    if (sameId(frame.status, messageKind.gift))
      showGift(frame, sender)
  }

  function myMentions({ type, ante, unite_type }: MessageFrame) {
    if (ante && unite_type === '@' && (type === 'group' || type === 'room'))
      return Object.entries(ante).find(([user_id]) => chat.isMe(user_id))?.[1]
  }

  /** The list's row takes the whole frame. */
  const row = ({ type, ante, ...frame }: MessageFrame) => ({ time: frame.send_time_group, ...frame, picture: storedPath(frame.picture) })

  function addMember({ send_id_people: user_id, name_: name, picture_: picture }: MessageFrame) {
    const members = listOf(chat.currentGroupData.value.sql)
    if (user_id && !members.some(member => sameId(member.user_id, user_id)))
      chat.EDIT_GROUP_DATA({ keyCode: 'sql', value: [...members, { user_id, name: name ?? '', picture: picture ?? '' }] })
  }

  function showGift({ type, bz }: MessageFrame, send_user: string) {
    const gift = parseRecord(bz) ?? {}
    // A gift in a group names its receiver in `bz`; one from a friend needs no name. Unreadable
    // `bz` becomes an empty record, which is nobody's gift in a group.
    const forMe = type === 'friend' || (type === 'group' && isObject(gift.name2) && chat.isMe(gift.name2.user_id))
    if (!forMe)
      return
    const route = pages.top?.route ?? ''
    const title = String(gift.title ?? '')
    useGiftStore().OPEN_SHOW_GIFT({
      giftUrl: String(gift.gift_url ?? ''),
      giftName: title,
      giftTitle: `收到礼物${title}`,
      showSeeOptType: route.includes('pages/chat/index') ? 'chatList' : route.includes('pages/subPack/chat/chat') ? '' : 'all',
      send_user,
    })
  }

  return {
    friend: message,
    group: message,
    system: message,
    server: message,
    room: message,

    revoke(frame) {
      // Noted first, so that a message still on its way is recognised: code 'group' and id 1 give
      // 'group_1', the name `message` builds.
      revoked.add(`${frame.code}_${frame.id}`)
      const entry = chat.historyList.value[chat.findConversation(frame.code, frame.user_id)]
      // It may have been the mention that the row speaks of. The open talk knows; of another one only the server does.
      if (sameId(entry?.ante?.code, 1) && !chat.isOpen(frame.code, frame.user_id))
        void chat.refreshChatData().catch(() => {})
      events.emit('onChatPageEvent', 'revoke', frame)
      chat.sendMessageUpDateHistory({ id: frame.user_id, type: frame.code, message: REVOKED })
      // Circle cards go by `room_id`; when the frame has none, the conversation's id in `user_id`
      // stands in.
      if (frame.code === 'room')
        chat.updateCircle({ ...frame, room_id: frame.room_id ?? frame.user_id })
    },
  } satisfies Partial<Handlers>
}
