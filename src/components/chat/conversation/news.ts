/*
 * Subscribes to app events and turns those that concern one conversation into calls on its
 * history, which owns the message list and the info; no state is kept here. An incoming message is
 * matched by its number and against the outbox, so that a message and its echo end up as one
 * entry. Changes to what is already there go through `history.change` and `history.changeInfo`,
 * which also repeat them on an answer that was asked for before the event but arrives after it.
 */
import type { ChatFrame, GiftEnvelope, MentionEntry } from '@contract'
import type { History } from './history'
import type { Place } from './place'
import type { ChatMessage } from '@/common/chat/message'
import { messageKind } from '@contract'
import { reactive } from 'vue'
import { toMessage } from '@/common/chat/message'
import { findMessage } from '@/common/chat/timeline'
import { sameId } from '@/common/tool/data'
import { useEvent } from '@/phone/events'
import { useChatStore } from '@/store/modules/chat'
import { useUserStore } from '@/store/modules/user'
import { noteLikes } from '../content'

type Of<T extends ChatFrame['type']> = Extract<ChatFrame, { type: T }>
interface Bought { message_id: string }

/** What the server pushes about the messages that a page shows. */
export function useNews({ type, id, isOpen }: Place, history: History) {
  const chat = useChatStore()
  const find = (wanted: unknown) => findMessage(history.messages.value, wanted)
  // The merge is shallow: fields that `change` leaves out survive, but a nested object it returns
  // replaces the old one whole.
  const payload = (wanted: unknown, change: (bz: Record<string, any>) => object) =>
    history.change(wanted, message => message.bz = { ...message.bz, ...change(message.bz) })

  useEvent('chatListenMessage', (frame) => {
    if (frame.type !== type.value || !sameId(frame.send_id, id.value) || find(frame.message_id))
      return
    const fresh = toMessage(frame, { type: type.value, me: useUserStore().userInfo.user_id })
    // Written for everybody: it only tells who knows nothing yet.
    noteLikes(fresh, 0)
    // The outbox may know the record while the list does not hold it; then the frame is added as a
    // new message.
    const own = fresh.own ? chat.outbox.recognised(frame, id.value) : undefined
    if (own && history.messages.value.includes(own))
      history.settle(own)
    else
      history.add(reactive(fresh) as ChatMessage)
  })

  // Without a `receive_id` the event counts as meant for this conversation.
  useEvent('setMsgId', ({ id: named, type: kind, receive_id = id.value }) => {
    // It may stand anywhere: whatever was written after it may have got its number first.
    const message = history.messages.value.find(({ id }) => sameId(id, named))
    if (message)
      history.settle(message)
    // Written on another phone of the user's: here only its number is known.
    else if (kind === type.value && sameId(receive_id, id.value) && isOpen())
      void history.reload()
  })

  useEvent('onChatPageEvent', (kind, frame) => {
    if (kind !== 'revoke' || frame.code !== type.value || !sameId(frame.user_id, id.value))
      return
    history.change(frame.id, message => message.kind = messageKind.revoked)
    // The pinned copy is a record of its own, so revoking the message in the list would leave it
    // standing.
    history.changeInfo((info) => {
      if (info.mess_top && sameId(info.mess_top.mess_id, frame.id))
        info.mess_top = ''
    })
    history.forgetMention('ante', ({ record_id }) => sameId(record_id, frame.id))
  })

  /** Its echo may have come first. */
  useEvent('update_session_list', (message, to) => {
    if (message.type === type.value && sameId(to, id.value) && !find(message.id))
      history.add(message)
  })

  const inner = { buy_static: '1' }
  const commands: Record<string, (data: any) => void> = {
    refresh: () => void history.reload(),
    unite: ({ data }: { data: MentionEntry[] }) => history.changeInfo(info => info.ante = data),
    hasNotice: ({ notice, notice_count = 0 }: Of<'roomNoticeUp'>) => history.changeInfo(info => Object.assign(info, { notice, notice_count })),
    // Counts down from the record at hand: 5 left becomes 4, and a row fetched before the event,
    // still saying 5, also becomes 4.
    giftReceiveSuccess: (frame: { id: string }) => payload(frame.id, (bz: Partial<GiftEnvelope>) => ({ gift_collection: '1', surplus_num: Number(bz.surplus_num) - 1 })),
    giftReceiveSurplusNum: (frame: Of<'giftReceiveSurplusNum'>) => payload(frame.id, () => ({ surplus_num: frame.surplus_num })),
    messageTop({ res_record }: Of<'messageTop'>) {
      const { id: mess_id, bz, content, status, type } = res_record
      history.changeInfo(info => info.mess_top = { mess_id, bz, content, status, type })
    },
    unMessageTop: () => history.changeInfo(info => info.mess_top = ''),
    // `Object.assign` skips a falsy `integral`, so the message then keeps the one it had.
    ReceiveIntegral: ({ message_id, integral }: Of<'ReceiveIntegral'>) => { history.change(message_id, message => Object.assign(message, { integral_code: '1' }, integral && { integral })) },
    // The inner `bz` is spread here because `payload` copies only the outer one.
    KnowledgeRes: (frame: Bought) => payload(frame.message_id, bz => ({ bz: { ...bz.bz, ...inner } })),
    AboutOrderRes: (frame: Bought) => payload(frame.message_id, bz => ({ bz: { ...bz.bz, ...inner } })),
    BuyWeChatRes: ({ message_id, wechat }: Of<'BuyWeChatRes'>) => payload(message_id, () => ({ pay_status: '1', ...wechat && { wechat } })),
  }

  // What comes while the page is not open is dropped, not queued, and a command without an entry
  // above is ignored.
  useEvent('handleChatListFun', (command, data) => {
    if (isOpen())
      commands[command]?.(data)
  })
}
