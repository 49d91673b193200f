/*
 * Handles the server's receipts for sent messages and the arrival of requests. A receipt first
 * settles the message in the outbox, then gives its id to the pages through `setMsgId`, and for a
 * friend also updates the conversation list. Requests change the unread totals.
 */
import type { Chat, Handlers } from './handlers'
import { events } from '@/phone/events'
import { push } from '@/phone/push'
import { useRootStore } from '@/store/store'
import { count } from '../entries'

/** What the server has of the user's own messages, and requests of others. */
export function requestFrames(chat: Chat) {
  // Read anew for each receipt, because the socket can change after the handlers are built;
  // without one it is ''.
  const line = () => useRootStore().webSocket?.client_id ?? ''

  return ({
    SendBtnCallback({ message_id: id, bz, receive_id, name, picture, message, send_time_group }) {
      chat.outbox.acknowledged({ message_id: id, bz, receive_id, message }, line())
      events.emit('setMsgId', { id, bz, type: 'friend', receive_id })
      chat.addUpdateHistoryList({ type: 'friend', friend_id: receive_id, name, picture, message, message_count: 0, time: '刚刚' })
      chat.updateHistoryInfo({ id: receive_id, type: 'friend', time: send_time_group })
    },

    SendBtnCallbackSystem({ message_id: id }) {
      chat.outbox.acknowledged({ message_id: id }, line())
      events.emit('setMsgId', { id, type: 'system' })
    },

    message_box(frame) {
      events.emit('verifyHandle', 'refresh')
      chat.setUnreadAuthCount(chat.unreadAuthCount.value + 1)
      chat.setUnreadMessageCount(chat.unreadMessageCount.value + 1)
      // The totals are raised outside this callback, because `tellNews` may run it again after a
      // list load, which would count the request twice.
      chat.tellNews(frame, () => chat.receiveMessageUpDateHistory(frame))
      void push.notify(frame.message || '您有一条新的消息验证信息')
    },

    Messages_box_count({ data }) {
      // Sets the total, whereas `Add` raises it: 3 followed by one `Add` gives 4.
      chat.setUnreadAuthCount(count(data))
    },

    Add() {
      chat.setUnreadAuthCount(chat.unreadAuthCount.value + 1)
    },
  }) satisfies Partial<Handlers>
}
