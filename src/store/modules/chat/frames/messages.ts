import type { MessageFrame } from '@contract'
import type { Chat, Handlers } from './handlers'
import { isObject, parseRecord, sameId } from '@/common/tool'
import { events } from '@/phone/events'
import { pages } from '@/phone/pages'
import { useGiftStore } from '@/store/modules/gift'
import { storedPath } from '../entries'

const GIFT = '8'
const JOINED = '11'

/** Says whether a name has come before, as far back as the last so many. */
function recently(count: number) {
  const names = new Set<string>()
  return (name: string) => {
    const before = names.has(name)
    names.add(name)
    if (names.size > count)
      names.delete(names.values().next().value!)
    return before
  }
}

/** Messages of the five kinds of conversation. */
export function messageFrames(chat: Chat) {
  /** A message that comes twice is one message. */
  const known = recently(500)

  function message(received: MessageFrame) {
    const { type, send_id: id, message_id } = received
    if (message_id && known(`${type}_${message_id}`))
      return
    const frame = { ...received, [`${type}_id`]: id }
    const sender = frame.send_id_people || id
    const open = chat.isOpen(type, id)

    if (!open && !chat.isMe(sender))
      chat.setUnreadMessageCount(chat.unreadMessageCount.value + 1)
    const mentions = myMentions(frame)
    chat.tellNews(frame, () => chat.receiveMessageUpDateHistory(frame, mentions ? { ante: { code: '1' } } : frame.ante ? {} : row(frame)))
    if (open) {
      if (mentions)
        events.emit('handleChatListFun', 'unite', { data: mentions })
      events.emit('chatListenMessage', frame)
      if (type === 'room' && sameId(frame.status, JOINED))
        addMember(frame)
    }
    if (sameId(frame.status, GIFT))
      showGift(frame, sender)
  }

  function myMentions({ type, ante, unite_type }: MessageFrame) {
    if (ante && unite_type === '@' && (type === 'group' || type === 'room'))
      return Object.entries(ante).find(([user_id]) => chat.isMe(user_id))?.[1]
  }

  /** The list's row takes the whole frame. */
  const row = ({ type, ante, ...frame }: MessageFrame) => ({ time: frame.send_time_group, ...frame, picture: storedPath(frame.picture) })

  function addMember({ send_id_people: user_id, name_: name, picture_: picture }: MessageFrame) {
    const members = chat.currentGroupData.value.sql ?? []
    if (user_id && !members.some(member => sameId(member.user_id, user_id)))
      chat.EDIT_GROUP_DATA({ keyCode: 'sql', value: [...members, { user_id, name: name ?? '', picture: picture ?? '' }] })
  }

  function showGift({ type, bz }: MessageFrame, send_user: string) {
    const gift = parseRecord(bz) ?? {}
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

  return { friend: message, group: message, system: message, server: message, room: message } satisfies Partial<Handlers>
}
