/*
 * Turns one event from a circle's room into the fields that change on that circle. The function
 * writes nothing itself: the caller merges the returned patch, so a key left out keeps its old
 * value while an empty string clears it.
 */
import type { UserInfo } from '@contract'
import { formatDate2, sameId } from '@/common/tool'

export interface KnownCircle { id: string, [field: string]: unknown }

/** Something happened in a circle's room. */
export interface CircleNews {
  type: string
  room_id: string
  message?: string
  /** Who wrote it. */
  user_id?: string
  unread_prompt?: string
  friend_remark?: string
  exhibition_chart?: unknown
  content_last?: string
  SelfUsr: Partial<UserInfo>
  /** The open conversation. */
  chat: { chatRoomId: string }
}

/** What the news change about a circle. Circles in a row show the last text and the marks only. */
export function newsFor(circle: Record<string, unknown>, news: CircleNews, inRow = false): Record<string, unknown> {
  // Outside a row, a circle whose `message_update` is 1 keeps its last text. Called without a
  // text, this empties the field.
  const text = (content_last = '') => !inRow && sameId(circle.message_update, 1) ? {} : { content_last }
  const count = (message_num: number | '') => inRow ? {} : { message_num }

  switch (news.type) {
    case 'roomPrompt': {
      const own = sameId(news.user_id, news.SelfUsr.user_id)
      const open = sameId(news.chat.chatRoomId, news.room_id)
      // Somebody's own message sets the count to 0. Another's adds 1 unless that conversation is
      // open, so 1 becomes 2, and an empty count starts from 0.
      const unread = own ? 0 : (Number(circle.message_num) || 0) + (open ? 0 : 1)
      return { ...text(news.message), ...count(unread), ...(inRow ? {} : { send_time: formatDate2(new Date(), 'hh:mm') }), unread_prompt: news.unread_prompt || '1' }
    }
    case 'roomAnte':
      return { ante: { code: '1' } }
    case 'gift_ante':
      return { gift_ante: { code: '' } }
    case 'revoke':
      return text(news.message)
    case 'clearChatHistory':
      return { ...text(), ...count('') }
    case 'EmptyMessages':
      return inRow ? {} : { message_num: '', unread_prompt: '', ante: '', gift_ante: '' }
    case 'remarkUp':
      return inRow ? {} : { friend_remark: news.friend_remark || '' }
    // Anything but an array becomes an empty list, so readers of the patch can rely on an array.
    case 'RoomExhibitionChart':
      return inRow ? {} : { exhibition_chart: Array.isArray(news.exhibition_chart) ? news.exhibition_chart : [], content_last: news.content_last || '' }
    default:
      return {}
  }
}
